#pragma once

#include "mtgsdkdelegate.h"

namespace QORCLOUD {

/// Clicks in the meeting window that the program answers itself.
class MtgSdkMeetingUiListener final : public MtgSdkDelegate<MeetingSdkMeetingUIControllerDelegate>
{
public:
    using MtgSdkDelegate::MtgSdkDelegate;
    void onToolbarInviteButtonClick() override;
    void onClickLeaveMeeting(std::uint32_t participantID) override;
    void onCustomLiveButtonClicked() override;
};

/// Registers for webinars without asking anybody.
class MtgSdkWebinarControllerListener final : public MtgSdkDelegate<MeetingSdkWebinarControllerDelegate>
{
public:
    using MtgSdkDelegate::MtgSdkDelegate;
    MeetingSdkError onWebinarNeedRegisterResponse(MeetingSdkWebinarRegisterHelper* helper) override;
};

} // namespace QORCLOUD
