#pragma once

#include "mtgsdkdelegate.h"

namespace QORCLOUD {

/// How joining and the meeting itself go on, from the first connection to the end.
class MtgSdkMeetingStatusMgr final : public MtgSdkDelegate<MeetingSdkMeetingServiceDelegate>
{
public:
    using MtgSdkDelegate::MtgSdkDelegate;

    void onMeetingStatusChange(MeetingSdkMeetingStatus status, MeetingSdkMeetingError error,
                               EndMeetingReason reason) override;

    static std::string getReasonFromErrCode(MeetingSdkMeetingError code);

private:
    static void changeEngine(Engine& engine, MeetingSdkMeetingStatus status);
    static void prepareWindow(const Engine& engine);
    void onEntered();
};

} // namespace QORCLOUD
