#include "avengine_meetingsdk_macos.h"

#include "meetinginfobutton.h"
#include "mtgsdkauthhelper.h"
#include "mtgsdkhelperlisteners.h"
#include "mtgsdkmeetingactionlistener.h"
#include "mtgsdkmeetingstatusmgr.h"
#include "mtgsdkmeetinguilistener.h"
#include "mtgsdksettinglisteners.h"
#include "qorlogger.h"
#include "sdkaccess.h"

using nlohmann::json;
namespace Json = Qor::Json;

namespace QORCLOUD {

namespace {

constexpr char AUTH_GROUP[] = "AuthServiceEvent";

} // namespace

AVEngine_MeetingSdk_Macos::AVEngine_MeetingSdk_Macos(NotifyCallback callback)
    : AVEngine_Interface(std::move(callback))
    , _link(std::make_shared<Reachable<AVEngine_MeetingSdk_Macos>>(this))
{
}

AVEngine_MeetingSdk_Macos::~AVEngine_MeetingSdk_Macos() = default;

int AVEngine_MeetingSdk_Macos::init(const std::string& initPara)
{
    const json parameters = Json::parse(initPara);
    _applang = static_cast<int>(Json::number(parameters, "applang", _applang));
    {
        const std::lock_guard lock(_mutex);
        _webinar_email = Json::text(parameters, "webinar_email", QOR_WEBINAR_EMAIL);
    }

    MeetingSdk* sdk = MeetingSdk::sharedSDK();
    MeetingSdkInitParams options;
    options.enableLog = true;
    options.preferedLanguage = _applang == 0 ? "en" : _applang == 1 ? "zh-Hans" : "";
    sdk->initSDKWithParams(options);
    registerDelegates();

    int result = sdk->setMeetingSdkDomain(Json::text(parameters, "domain"));
    if (result == 0) {
        auto* service = Sdk::authService();
        const MeetingSdkAuthContext context{Json::text(parameters, "jwtoken")};
        result = service ? service->sdkAuth(context) : MeetingSdkError_ServiceMissing;
    }
    QOR_DEBUG("Authentication with the meeting service asked for: {}", result);
    if (result != 0) {
        notifyLater(AUTH_GROUP, "onSdkInitFailed", {{"result", result}});
    }
    return result;
}

/// Once for the life of the service: a delegate does nothing that depends on the meeting or the account.
void AVEngine_MeetingSdk_Macos::registerDelegates()
{
    auto* meeting = Sdk::meetingService();
    ask(Sdk::authService(), &MeetingSdkAuthService::setDelegate, std::make_shared<MtgSdkAuthHelper>(_link));
    ask(meeting, &MeetingSdkMeetingService::setDelegate, std::make_shared<MtgSdkMeetingStatusMgr>(_link));
    ask(Sdk::actionController(), &MeetingSdkMeetingActionController::setDelegate,
        std::make_shared<MtgSdkMeetingActionListener>(_link));
    ask(Sdk::uiController(), &MeetingSdkMeetingUIController::setDelegate,
        std::make_shared<MtgSdkMeetingUiListener>(_link));
    ask(ask(meeting, &MeetingSdkMeetingService::getASController), &MeetingSdkASController::setDelegate,
        std::make_shared<MtgSdkASControllerListener>(_link));
    ask(ask(meeting, &MeetingSdkMeetingService::getRecordController), &MeetingSdkMeetingRecordController::setDelegate,
        std::make_shared<MtgSdkMeetingRecordListener>(_link));
    ask(ask(meeting, &MeetingSdkMeetingService::getH323Helper), &MeetingSdkH323Helper::setDelegate,
        std::make_shared<MtgSdkH323HelperListener>(_link));
    ask(ask(meeting, &MeetingSdkMeetingService::getPhoneHelper), &MeetingSdkPhoneHelper::setDelegate,
        std::make_shared<MtgSdkPhoneHelperListener>());
    ask(ask(meeting, &MeetingSdkMeetingService::getWebinarController), &MeetingSdkWebinarController::setDelegate,
        std::make_shared<MtgSdkWebinarControllerListener>(_link));
}

void AVEngine_MeetingSdk_Macos::onAuthenticated()
{
    ask(Sdk::audioSetting(), &MeetingSdkAudioSetting::setDelegate,
        std::make_shared<MtgSdkSettingAudioDeviceListener>(_link));
    const auto levels = std::make_shared<MtgSdkSettingTestAudioListener>(_link);
    for (const auto helper : {&MeetingSdkAudioSetting::getSettingMicrophoneTestHelper,
                              &MeetingSdkAudioSetting::getSettingSpeakerTestHelper}) {
        ask(ask(Sdk::audioSetting(), helper), &MeetingSdkSettingTestAudioHelper::setDelegate, levels);
    }
    ask(ask(Sdk::videoSetting(), &MeetingSdkVideoSetting::getSettingVideoTestHelper),
        &MeetingSdkSettingTestVideoHelper::setDelegate, std::make_shared<MtgSdkSettingVideoListener>(_link));
}

void AVEngine_MeetingSdk_Macos::stop()
{
    _link->set(nullptr);
    MeetingSdk* sdk = MeetingSdk::sharedSDK();
    sdk->stop();
    if (_info_button) { // may go on the main thread alone
        sdk->runOnMainThread([button = std::move(_info_button)]() mutable { button.reset(); });
    }
}

int AVEngine_MeetingSdk_Macos::login(const std::string& user, const std::string& password)
{
    if (user.empty()) {
        return -1;
    }
    auto* service = Sdk::authService();
    const int result = service ? service->login(user, password, false) : MeetingSdkError_ServiceMissing;
    QOR_DEBUG("Login to the meeting service asked for: user={}, {}", user, result);
    if (result != 0) {
        notifyLater(AUTH_GROUP, "onSdkInitFailed", {{"result", result}});
    }
    return result;
}

int AVEngine_MeetingSdk_Macos::logout()
{
    auto* service = Sdk::authService();
    const int result = service ? service->logout() : -1;
    QOR_DEBUG("Logout from the meeting service asked for: {}", result);
    return result;
}

void AVEngine_MeetingSdk_Macos::notifyLater(const char* group, const char* type, const json& data)
{
    MeetingSdk::sharedSDK()->runOnMainThread([link = _link, group, type, text = Json::dump(data)] {
        link->reach([&](AVEngine_MeetingSdk_Macos& engine) { engine.sendNotify(group, type, text); });
    });
}

} // namespace QORCLOUD
