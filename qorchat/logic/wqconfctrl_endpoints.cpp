// Who is in the running meeting, and who is brought in.

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/wqconfctrl.h"
#include "tools/jsonreader.h"

namespace {

/// One kind of change in the conference library's message, and how the windows hear of it.
struct Change
{
    const char* action;
    const char* operation;
    void (WqConfCtrl::*signal)(WqConfChange);
    /// For a change of the whole conference: the message's member with the new value, and its place in the notice.
    const char* member = nullptr;
    // Filled together with member in each row of CONFERENCE_CHANGES, since
    // announceConferenceChange uses both for the row it matches; endpoint rows leave them null.
    void (WqConfChange::*set)(bool) = nullptr;
};

// An action and the member that holds its value can differ: meetingLocked is read from isLock. A
// muteAll concerns the whole conference, yet it goes out through the endpoint signal.
const Change CONFERENCE_CHANGES[] = {
    {"allowUnmute", "confmgr_conference_change_allow_unmute", &WqConfCtrl::sig_onConfmgrConferenceChange, "allowUnmute",
     &WqConfChange::setAllowUnmute},
    {"meetingLocked", "confmgr_conference_change_lock", &WqConfCtrl::sig_onConfmgrConferenceChange, "isLock",
     &WqConfChange::setLockStatus},
    {"muteAll", "confmgr_endpoint_mute_all", &WqConfCtrl::sig_onConfmgrEndpointChange, "muteAll",
     &WqConfChange::setMuteAll},
};

// Each action here is also the name of a flag that personOf reads. The row tells which flag
// changed, while the notice carries all four.
const Change ENDPOINT_CHANGES[] = {
    {"adminMute", "confmgr_endpoint_audio_mute", &WqConfCtrl::sig_onConfmgrEndpointChange},
    {"videoMute", "confmgr_endpoint_video_mute", &WqConfCtrl::sig_onConfmgrEndpointChange},
    {"isHost", "confmgr_participant_update_host", &WqConfCtrl::sig_onConfmgrParticipantChange},
    {"isCohost", "confmgr_participant_update_cohost", &WqConfCtrl::sig_onConfmgrParticipantChange},
};

WqPerson personOf(const JsonReader& endpoint)
{
    WqPerson person;
    person.setExternalDeviceid(endpoint.text("externalDeviceId"));
    person.setLocalMuteAudio(endpoint.flag("adminMute"));
    person.setAudioMute(endpoint.flag("adminMute"));
    person.setVideoMute(endpoint.flag("videoMute"));
    person.setIsHost(endpoint.flag("isHost"));
    person.setIsCohost(endpoint.flag("isCohost"));
    return person;
}

} // namespace

// The purpose travels with the request, and slot_onEndpoints picks the signal for the answer by
// it.
void WqConfCtrl::reqEndpoints(const QString& conferenceId, ReqEndpointOp purpose)
{
    emit sig_endpoints(conferenceId, purpose);
}

// Display listeners get the list alone. A purpose outside the three cases ends here without a
// signal.
void WqConfCtrl::slot_onEndpoints(const WqConfChange& confchange, const WqUserList& endpoints, uint purpose)
{
    switch (purpose) {
    case ENDPOINTS_FOR_LIST:
        emit sig_onEndpoints(confchange, endpoints);
        break;
    case ENDPOINTS_FOR_INVITE:
        emit sig_onEndpointsForInvite(confchange, endpoints);
        break;
    case ENDPOINTS_FOR_DISPLAY:
        emit sig_onEndpointsForDisp(endpoints);
    }
}

// The conference's change goes out before those of its endpoints, and one notice serves the whole
// message. The signals take it by value, so filling it again for the next endpoint doesn't touch
// what was sent before.
void WqConfCtrl::slot_onSdkNotifyEnpointChange(const std::string& data)
{
    const auto message = JsonReader::fromText(QString::fromStdString(data));
    WqConfChange notice;
    notice.setConfId(message.text("conferenceId", appContext()->getCurConf().getId()));
    announceConferenceChange(message, notice);
    for (const QJsonValue& endpoint : message.array("endpoints")) {
        announceEndpointChange(endpoint.toObject(), notice);
    }
}

void WqConfCtrl::announceConferenceChange(const JsonReader& message, WqConfChange& notice)
{
    for (const Change& change : CONFERENCE_CHANGES) {
        // A member that is absent or no JSON boolean announces nothing, instead of passing for
        // false. With action meetingLocked and isLock true, setLockStatus(true) runs and
        // confmgr_conference_change_lock goes out by sig_onConfmgrConferenceChange.
        if (message.text("action") == change.action && message.toObject().value(change.member).isBool()) {
            (notice.*change.set)(message.flag(change.member));
            notice.setOperation(change.operation);
            emit(this->*change.signal)(notice);
        }
    }
}

void WqConfCtrl::announceEndpointChange(const JsonReader& endpoint, WqConfChange& notice)
{
    for (const Change& change : ENDPOINT_CHANGES) {
        if (endpoint.text("action") == change.action) {
            // Replaces the person of the endpoint before. The conference id, and a flag set by
            // announceConferenceChange, stay in the notice.
            notice.setPerson(personOf(endpoint));
            notice.setOperation(change.operation);
            emit(this->*change.signal)(notice);
        }
    }
}

// The name is looked up in the context instead of being taken from the signal; an unknown user
// gives an empty one.
void WqConfCtrl::slot_onUserNameChange(const QString& userid, const QString&)
{
    const auto person = appContext()->getPersonByID(userid);
    emit sig_onUserNameChange(userid, person ? person->getDisplayName() : QString());
}

// The pointer is loaded once, so the test and the call use the same engine. Without an engine the
// request is dropped silently, as in the hang-up and invitation slots below.
void WqConfCtrl::slot_confCallH323Device(const QString& deviceName, const QString& deviceIp, const QString& deviceType,
                                         const QString& cmdId)
{
    if (auto* media = m_media.load()) {
        media->callH323device(deviceName.toStdString(), deviceIp.toStdString(), deviceType.toStdString(),
                              cmdId.toStdString());
    }
}

void WqConfCtrl::slot_confHangupH323Device(const QString& userId, const QString& cmdId)
{
    if (auto* media = m_media.load()) {
        media->hangupH323device(userId.toStdString(), cmdId.toStdString());
    }
}

void WqConfCtrl::slot_phoneInvitate(const QString& countryCode, const QString& name, const QString& number)
{
    if (auto* media = m_media.load()) {
        // The engine takes the number before the name, the reverse of this slot's order. All three
        // are strings, so the compiler wouldn't notice a swap.
        media->inviteUserbyPhone(countryCode.toStdString(), number.toStdString(), name.toStdString());
    }
}

// Goes out as an H.323 call, with the number in the address's place and its format in the device
// type's.
void WqConfCtrl::slot_dialout(const QString& numberFormat, const QString& number)
{
    slot_confCallH323Device({}, number, numberFormat, {});
}

void WqConfCtrl::slot_pairCodeInvite(const QString& confNumber, const QString& pairNumber)
{
    if (auto* media = m_media.load()) {
        media->inviteUserByPairingCode(confNumber.toStdString(), pairNumber.toStdString());
    }
}

// Without an engine both outputs stay as the caller passed them. Addresses are appended to what
// the list holds, while the number is overwritten.
void WqConfCtrl::slot_getCallInH323AddressInfo(QStringList& aAddress_list, QString& aAeeting_num)
{
    auto* media = m_media.load();
    if (!media) {
        return;
    }
    std::vector<std::string> addresses;
    std::string number;
    media->getCallInH323AddressInfo(addresses, number);
    for (const std::string& address : addresses) {
        aAddress_list.append(QString::fromStdString(address));
    }
    aAeeting_num = QString::fromStdString(number);
}
