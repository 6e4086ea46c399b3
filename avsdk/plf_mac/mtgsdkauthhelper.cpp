#include "mtgsdkauthhelper.h"

#include "qorlogger.h"

namespace QORCLOUD {

namespace {

constexpr char GROUP[] = "AuthServiceEvent";

} // namespace

void MtgSdkAuthHelper::onMeetingSdkAuthReturn(MeetingSdkAuthError result)
{
    QOR_DEBUG("The meeting service answers the authentication with {}", static_cast<int>(result));
    if (result == MeetingSdkAuthError_Success) {
        withEngine([](Engine& engine) { engine.onAuthenticated(); });
    }
    notify(GROUP, "onSdkReady", {{"result", result}});
}

void MtgSdkAuthHelper::onMeetingSdkAuthIdentityExpired()
{
    notify(GROUP, "onAuthIdentityExpired", {{"result", 0}});
}

void MtgSdkAuthHelper::onMeetingSdkLogin(MeetingSdkLoginStatus status, const std::string& failReason)
{
    QOR_DEBUG("Login to the meeting service: status={}, {}", static_cast<int>(status), failReason);
    if (status == MeetingSdkLoginStatus_Success || status == MeetingSdkLoginStatus_Failed) {
        notify(GROUP, "onLogin", {{"result", status == MeetingSdkLoginStatus_Success ? 0 : -1}});
    }
}

void MtgSdkAuthHelper::onMeetingSdkLogout()
{
    notify(GROUP, "onLogout", {{"result", 0}});
}

void MtgSdkAuthHelper::onMeetingSdkIdentityExpired()
{
    notify(GROUP, "onIdentityExpired", {{"result", 0}});
}

} // namespace QORCLOUD
