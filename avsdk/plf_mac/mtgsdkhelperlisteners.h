#pragma once

#include "mtgsdkdelegate.h"

namespace QORCLOUD {

class MtgSdkASControllerListener final : public MtgSdkDelegate<MeetingSdkASControllerDelegate>
{
public:
    using MtgSdkDelegate::MtgSdkDelegate;
    void onSharingStatus(MeetingSdkShareStatus status, std::uint32_t userID) override;
};

class MtgSdkMeetingRecordListener final : public MtgSdkDelegate<MeetingSdkMeetingRecordDelegate>
{
public:
    using MtgSdkDelegate::MtgSdkDelegate;
    void onRecordStatus(MeetingSdkRecordingStatus status) override;
};

/// Calls to room devices.
class MtgSdkH323HelperListener final : public MtgSdkDelegate<MeetingSdkH323HelperDelegate>
{
public:
    using MtgSdkDelegate::MtgSdkDelegate;
    void onCalloutStatusReceived(MeetingSdkH323CalloutStatus status) override;
    void onPairCodeResult(MeetingSdkH323PairingResult result, std::int64_t meetingNumber) override;
};

/// Calls to telephones are only logged.
class MtgSdkPhoneHelperListener final : public MeetingSdkPhoneHelperDelegate
{
public:
    void onInviteCalloutUserStatus(PhoneStatus status, PhoneFailedReason reason) override;
    void onCallMeStatus(PhoneStatus status, PhoneFailedReason reason) override;
};

} // namespace QORCLOUD
