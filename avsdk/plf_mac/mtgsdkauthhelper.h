#pragma once

#include "mtgsdkdelegate.h"

namespace QORCLOUD {

/// How the two steps of signing in ended: the program's, then the account's.
class MtgSdkAuthHelper final : public MtgSdkDelegate<MeetingSdkAuthDelegate>
{
public:
    using MtgSdkDelegate::MtgSdkDelegate;

    void onMeetingSdkAuthReturn(MeetingSdkAuthError result) override;
    void onMeetingSdkAuthIdentityExpired() override;
    void onMeetingSdkLogin(MeetingSdkLoginStatus status, const std::string& failReason) override;
    void onMeetingSdkLogout() override;
    void onMeetingSdkIdentityExpired() override;
};

} // namespace QORCLOUD
