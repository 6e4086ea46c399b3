#pragma once

#include "dataDef/wqconference.h"

namespace QorConfSDKWrapper {

/// How the next meeting starts.
struct StartConfSetting
{
    bool useSavedSettings = true; ///< Take camera and microphone from the user's settings.
    bool cameraOn = true;
    bool micOn = true;
};

} // namespace QorConfSDKWrapper

/// What started a join: a page, or a number typed into the join dialog.
enum class JoinWay { Page = 0, Number = 1 };

/// All that is known of a conference that is joined by its number.
inline WqConference conferenceByNumber(const QString& number, const QString& passcode)
{
    WqConference conference;
    conference.setExternalDialNumber(number);
    conference.setConferenceDialNumber(number);
    conference.setPassCode(passcode);
    return conference;
}

/// Lets the passcode prompt repeat a join.
struct QuickJoinData
{
    QString displayName;
    QorConfSDKWrapper::StartConfSetting startSetting;
    JoinWay joinWay = JoinWay::Page;
    WqConference conference;
    // What a link has brought.
    QString zak = {};
    QString extension = {};
};
