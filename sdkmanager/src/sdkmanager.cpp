/*
 * Implements the public entry points of the SDK, most of which hand over to the private object
 * behind d_ptr_ or to one of the services it points to. Services can be absent, so calls load the
 * pointer once, test it, and fall back to a fixed answer or do nothing. Settings for the meeting
 * window take two steps: they are stored under the private object's mutex, then passed to the
 * service if there is one. Getters for those settings read the stored copy and so work without a
 * service.
 */
#include "sdkmanager.h"

#include "qorjson.h"
#include "qorlogger.h"
#include "sdkmanagerprivate.h"
#include "sdkresult.h"

#include <array>

namespace QORCLOUD {

const char* const LOGINSTATUS_OK = TRANS::LOGINSTATUS_OK;
const char* const LOGINSTATUS_FAILED = TRANS::LOGINSTATUS_FAILED;
const char* const LOGINSTATUS_FAILED_TOKEN_NO_LONGER_VALID = TRANS::LOGINSTATUS_FAILED_TOKEN_NO_LONGER_VALID;
const char* const SERVERSTATUS_CONNECTED = TRANS::SERVERSTATUS_CONNECTED;
const char* const SERVERSTATUS_DISCONNECTD = TRANS::SERVERSTATUS_DISCONNECTD;

namespace {

/// What can be hidden in the meeting window, in the order of UICustomizationType.
struct Element
{
    // The stored flag and the service call that applies it, paired so that one table lookup serves
    // both the setter and the getter.
    bool UIParamSetting::* visible;
    void (ConfSDK::*show)(bool);
};
// The enum value is the index here, so a new element must take the same position in both. Value 2,
// for instance, selects the share button.
constexpr std::array<Element, 5> ELEMENTS{{
    {&UIParamSetting::meeting_panel_visible, &ConfSDK::setMeetingPanelVisible},
    {&UIParamSetting::invite_button_visible, &ConfSDK::setInviteButtonVisible},
    {&UIParamSetting::share_button_visible, &ConfSDK::setShareButtonVisible},
    {&UIParamSetting::record_button_visible, &ConfSDK::setRecordButtonVisible},
    {&UIParamSetting::chat_button_visible, &ConfSDK::setChatButtonVisible},
}};

const Element* elementOf(UICustomizationType type)
{
    // Values outside the table, such as -1 or 5, give null, which both callers must handle.
    return type >= 0 && std::size_t(type) < ELEMENTS.size() ? &ELEMENTS[std::size_t(type)] : nullptr;
}

void logObsolete(const char* operation)
{
    QOR_ERROR("Error, the deprecated interface is called: {}", operation);
}

} // namespace

SDKManager* SDKManager::getInstance()
{
    // The libraries' threads report to it until the process ends, so it's never destroyed.
    static auto* instance = new SDKManager;
    return instance;
}

SDKManager::SDKManager()
    : d_ptr_(std::make_unique<SDKManagerPrivate>())
{
}

// Defined here because the unique_ptr needs the complete SDKManagerPrivate to delete it.
SDKManager::~SDKManager() = default;

int SDKManager::APPInit(const APPINFO& appinfo, const SDKINFO& sdkinfo)
{
    return d_ptr_->APPInit(appinfo, sdkinfo);
}

int SDKManager::SDKInit(const SDKINFO& sdkinfo)
{
    return d_ptr_->SDKInit(sdkinfo);
}

int SDKManager::deinit()
{
    return d_ptr_->deinit();
}

void SDKManager::setSDKListener(Listener* listener)
{
    d_ptr_->setSDKListener(listener);
}

AVSDK* SDKManager::getMediaService()
{
    return d_ptr_->getMediaService();
}

// The private object keeps the pointer, which is null while there is no conference service; the
// same goes for the messaging and window services below.
ConfSDK* SDKManager::getConfService()
{
    return d_ptr_->sdk_conf_;
}

IMSDK* SDKManager::getIMService()
{
    return d_ptr_->sdk_im_;
}

ConfGUIService* SDKManager::getConfGUIService()
{
    return d_ptr_->gui_service_;
}

std::string SDKManager::getAVEngine()
{
    return d_ptr_->copy(d_ptr_->av_engine_);
}

std::string SDKManager::getUIType()
{
    return d_ptr_->copy(d_ptr_->is_customize_) ? "CUSTOMIZE" : "STANDARD";
}

std::string SDKManager::getSDKVersion()
{
    return SDK_VERSION;
}

std::string SDKManager::getBiosSerialNumber()
{
    return "QORCLDX001";
}

int SDKManager::sendCommand(const std::string& module, const std::string& command, const std::string& json)
{
    return d_ptr_->sendCommand(module, command, json);
}

int SDKManager::joinMeeting(const std::string& conferenceDialNumber, const std::string& dispname,
                            const std::string& passcode, bool force, const std::string& zak)
{
    // The passcode and zak are left out of the log line on purpose; keep them out when extending
    // it.
    QOR_DEBUG("{}() enter, dial number {}, name {}, force={}", __func__, conferenceDialNumber, dispname, force);
    const nlohmann::json request{{"conferenceDialNumber", conferenceDialNumber},
                                 {"dispname", dispname},
                                 {"passcode", passcode},
                                 {"force", force},
                                 {"zak", zak}};
    d_ptr_->sendCommand("CONF", CONF::STARTCONF, Qor::Json::dump(request));
    return SDK_OK;
}

int SDKManager::leaveMeeting()
{
    d_ptr_->leaveMeeting();
    return SDK_OK;
}

void SDKManager::wantMeeting()
{
    d_ptr_->wantMeeting();
}

int SDKManager::endMeeting()
{
    d_ptr_->endMeeting();
    return SDK_OK;
}

void SDKManager::setUICustomization(UICustomizationType type, bool visible)
{
    const auto* element = elementOf(type);
    if (!element) {
        return;
    }
    {
        // The lock ends before the service is called, so a service that calls back into this
        // object doesn't wait for a mutex its own thread holds.
        const std::lock_guard lock(d_ptr_->mutex_);
        d_ptr_->ui_param_.*element->visible = visible;
    }
    // Loaded into a local, so that the test and the call use the same pointer even if another
    // thread changes the member in between.
    if (auto* conference = d_ptr_->sdk_conf_.load()) {
        (conference->*element->show)(visible);
    }
}

bool SDKManager::getUICustomization(UICustomizationType type)
{
    const auto* element = elementOf(type);
    // An unknown type counts as visible. For a known one, element->visible is resolved first and
    // then applied to the copied settings, which live until the end of the expression.
    return !element || d_ptr_->copy(d_ptr_->ui_param_).*element->visible;
}

void SDKManager::setMeetingPanel(const std::string& meeting_panel)
{
    // The panel text is masked for the log but stored and passed on unchanged.
    QOR_DEBUG("{}() enter, meeting_panel={}", __func__, Qor::Json::masked(meeting_panel));
    {
        // Stored even without a window service, so getMeetingPanel() returns the latest text
        // either way.
        const std::lock_guard lock(d_ptr_->mutex_);
        d_ptr_->meeting_panel_ = meeting_panel;
    }
    if (auto* service = d_ptr_->gui_service_.load()) {
        service->setMeetingPanel(meeting_panel);
    }
}

std::string SDKManager::getMeetingPanel()
{
    return d_ptr_->copy(d_ptr_->meeting_panel_);
}

// False is also the answer when there is no transport or the query is unknown, so a caller can't
// tell those cases from a real "no".
bool SDKManager::getNetState(NetStateQuery query)
{
    const auto* transport = d_ptr_->sdk_transfer_.load();
    if (!transport) {
        QOR_ERROR("---sdk_transfer_ pointer is null---");
        return false;
    }
    switch (query) {
    case CAN_SEND:
        return transport->canSend();
    case HAS_PONG_MSG:
        return transport->hasPongMsg();
    case IS_RETRY_CONN_STOPPED:
        return transport->isRetryConnStopped();
    }
    return false;
}

void SDKManager::execNetCmd(NetCmmd command)
{
    auto* transport = d_ptr_->sdk_transfer_.load();
    if (!transport) {
        QOR_ERROR("---sdk_transfer_ pointer is null---");
    } else if (command == SEND_PING_MSG) {
        transport->sendPingMsg();
    } else if (command == DIRECT_RETRY_CONN) {
        transport->directRetryConn();
    } else {
        QOR_ERROR("------- execNetCmd : Illegal argument {} !--------", int(command));
    }
}

void SDKManager::setOSNetworkStatus(bool is_connected)
{
    QOR_DEBUG("{}() enter, is_connected={}", __func__, is_connected);
    // transport() logs the missing case itself. The status isn't stored here, so without a
    // transport it goes no further.
    if (auto* transport = d_ptr_->transport()) {
        transport->setOSNetworkStatus(is_connected);
    }
}

void SDKManager::setAppInForeground(bool is_foreground)
{
    QOR_DEBUG("{}() enter, is_foreground={}", __func__, is_foreground);
    if (auto* transport = d_ptr_->transport()) {
        transport->setAppInForeground(is_foreground);
    }
}

bool SDKManager::isMeetingRoomDevice()
{
    auto* conference = d_ptr_->conference(__func__);
    // Passing __func__ lets conference() name this method in its error message.
    return conference && conference->isMeetingRoomDevice();
}

std::string SDKManager::getUniformUserID()
{
    auto* conference = d_ptr_->conference(__func__);
    // Eight zeros mean that there is no conference service to ask, not that a user has this ID.
    return conference ? conference->getUniformUserID() : "00000000";
}

std::string SDKManager::getUniformUserName()
{
    auto* conference = d_ptr_->conference(__func__);
    // This fixed name likewise marks the case without a conference service.
    return conference ? conference->getUniformUserName() : "user_of_standalone_mode";
}

void SDKManager::createSDKLogger(const std::string&, unsigned int, unsigned int)
{
    QOR_WARN("createSDKLogger: This function is deprecated, you don't need to call this function in the future.");
}

void SDKManager::sendTextMessage(const std::string&)
{
    logObsolete(__func__);
}

void SDKManager::setDeviceModel(const std::string&)
{
    logObsolete(__func__);
}

std::string SDKManager::getTenantLoginInfo(const std::string&, const std::string&, const std::string&)
{
    // Callers get an empty text back, and the arguments are ignored.
    QOR_ERROR("getTenantLoginInfo: Error, this interface is deprecated.");
    return {};
}

} // namespace QORCLOUD
