#include "avsdk_common_logic.h"

#include "avengine_meetingsdk_macos.h"
#include "qorjson.h"
#include "qorlogger.h"

namespace QORCLOUD {

namespace {

constexpr int NOT_AUTHENTICATED = 1004;

/// What this program's own clients are told apart by.
constexpr char PARTICIPANT_ID[] = "Tarvex";

} // namespace

AVSDK_Common_Logic::AVSDK_Common_Logic(const std::string& engineType)
{
    QOR_DEBUG("AVSDK_Common_Logic::ctor enter , type={}", engineType);
    engine_ = std::make_unique<AVEngine_MeetingSdk_Macos>(
        [this](const std::string& group, const std::string& type, const std::string& data) {
            _internal_cb_notify(group, type, data);
        });
}

AVSDK_Common_Logic::~AVSDK_Common_Logic()
{
    notifier_.set(nullptr);
    engine_->stop();
}

void AVSDK_Common_Logic::setNotifier(Listener* listener)
{
    notifier_.set(listener);
}

void AVSDK_Common_Logic::setQorLogger(std::shared_ptr<spdlog::logger> logger)
{
    setQorLoggerInstance(std::move(logger));
}

// ---- Signing in ----

int AVSDK_Common_Logic::init(const std::string& initPara)
{
    QOR_DEBUG("AVSDK_Common_Logic::init enter");
    {
        const std::lock_guard lock(mutex_);
        const bool isSame = std::exchange(init_para_, initPara) == initPara;
        if (isSame && (auth_state_ == AV_AUTH_STATE_OK || auth_state_ == AV_AUTH_STATE_AUTHENTICATING)) {
            QOR_WARN("_inited=true, do nothing;\n");
            return 0;
        }
        auth_state_ = AV_AUTH_STATE_AUTHENTICATING;
    }
    const int result = engine_->init(initPara);
    if (result != 0) {
        const std::lock_guard lock(mutex_);
        auth_state_ = AV_AUTH_STATE_FAILED;
    }
    return result;
}

int AVSDK_Common_Logic::cleanup()
{
    engine_->leave();
    logout();
    return 0;
}

int AVSDK_Common_Logic::login(const std::string& user, const std::string& password)
{
    QOR_DEBUG("AVSDK_Common_Logic::login enter, user={}", user);
    std::unique_lock lock(mutex_);
    is_login_waiting_ = auth_state_ == AV_AUTH_STATE_FAILED || auth_state_ == AV_AUTH_STATE_AUTHENTICATING;
    username_ = is_login_waiting_ ? user : std::string();
    password_ = is_login_waiting_ ? password : std::string();
    if (auth_state_ == AV_AUTH_STATE_FAILED) {
        QOR_ERROR("AVSDK_Common_Logic::login - Error: AV_AUTH_STATE_FAILED, do nothing");
        return NOT_AUTHENTICATED;
    }
    if (auth_state_ == AV_AUTH_STATE_AUTHENTICATING) {
        QOR_WARN("AVSDK_Common_Logic::login - The authentication is in progress, login will be called automaticlly "
                 "later.");
        return 0;
    }
    is_guest_ = user.empty();
    lock.unlock();
    if (user.empty()) {
        QOR_WARN("AVSDK_Common_Logic::login - username is null, do nothing");
        engine_->logout(); // whoever was in
        return 0;
    }
    return engine_->login(user, password);
}

int AVSDK_Common_Logic::logout()
{
    {
        // A login that still waits for the authentication ends here, too.
        const std::lock_guard lock(mutex_);
        is_login_waiting_ = false;
        username_.clear();
        password_.clear();
    }
    return engine_->logout();
}

// ---- Joining ----

void AVSDK_Common_Logic::setZak(const std::string& zak)
{
    const std::lock_guard lock(mutex_);
    zak_ = zak;
}

int AVSDK_Common_Logic::join(const std::string& number, const std::string& password, const std::string& displayName)
{
    std::unique_lock lock(mutex_);
    const AuthState state = auth_state_;
    const AVEngine_Interface::Entry entry{number, password, displayName, PARTICIPANT_ID, zak_, is_guest_};
    lock.unlock();
    QOR_DEBUG("AVSDK_Common_Logic::join enter, auth_state_={}", static_cast<int>(state));
    if (state == AV_AUTH_STATE_AUTHENTICATING) {
        QOR_ERROR("{} - Error: The AV engine authentication is in progress", "join");
        return NOT_AUTHENTICATED;
    }
    if (state != AV_AUTH_STATE_OK) {
        QOR_ERROR("{} - Error: AV_AUTH_STATE_FAILED", "join");
        return NOT_AUTHENTICATED;
    }
    return engine_->join(entry);
}

void AVSDK_Common_Logic::setCustomUIOption(CustomUIType type, bool flag)
{
    using Operation = int (AVEngine_Interface::*)(bool);
    static const std::map<CustomUIType, std::vector<Operation>> OPERATIONS = {
        {CustomUI_MeetingPanel, {&AVEngine_Interface::showMeetingPanel}},
        {CustomUI_InviteButton, {&AVEngine_Interface::showInviteButtom}},
        {CustomUI_ShareButton, {&AVEngine_Interface::showShareButtom}},
        {CustomUI_RecordButton, {&AVEngine_Interface::showRecordButton}},
        {CustomUI_ChatButton, {&AVEngine_Interface::showChatButtom}},
        {CustomUI_DisableInviteSMS, {&AVEngine_Interface::setDisableInviteSMS}},
        {CustomUI_DisableInviteEmail, {&AVEngine_Interface::setDisableInviteEmail}},
        {CustomUI_DisableCopyURL, {&AVEngine_Interface::setDisableCopyURL}},
        {CustomUI_HideRoomSystem,
         {&AVEngine_Interface::setCallinRoomSystemHidden, &AVEngine_Interface::setCalloutRoomSystemHidden}},
    };
    QOR_DEBUG("AVSDK_Common_Logic::setCustomUIOption, ui_type={}, visible={}", static_cast<int>(type), flag);
    const auto found = OPERATIONS.find(type);
    if (found == OPERATIONS.end()) {
        QOR_ERROR("Error: AVSDK_Common_Logic::setCustomUIOption - invalid ui type!");
        return;
    }
    for (const Operation operation : found->second) {
        (engine_.get()->*operation)(flag);
    }
}

// ---- What the engine tells ----

void AVSDK_Common_Logic::_internal_cb_notify(const std::string& group, const std::string& type, const std::string& data)
{
    using Handler = void (AVSDK_Common_Logic::*)(bool);
    static const std::map<std::string, Handler> HANDLERS = {
        {"onSdkReady", &AVSDK_Common_Logic::onSdkReady},
        {"onAuthIdentityExpired", &AVSDK_Common_Logic::onAuthIdentityExpired},
    };
    if (const auto handler = HANDLERS.find(type); handler != HANDLERS.end()) {
        QOR_DEBUG("{}: type={}, data={}", __func__, type, data);
        (this->*handler->second)(Qor::Json::number(Qor::Json::parse(data), "result", -1) == 0);
    }
    if (!notifier_.reach([&](Listener& listener) { listener.onNotify(group, type, data); })) {
        QOR_ERROR("AVSDK_Common_Logic::_internal_cb_notify - notifier_ is null!");
    }
}

void AVSDK_Common_Logic::onSdkReady(bool isGood)
{
    std::unique_lock lock(mutex_);
    auth_state_ = isGood ? AV_AUTH_STATE_OK : AV_AUTH_STATE_FAILED;
    if (!isGood || !is_login_waiting_) {
        return;
    }
    const std::string user = username_;
    const std::string password = password_;
    lock.unlock();
    login(user, password);
}

void AVSDK_Common_Logic::onAuthIdentityExpired(bool)
{
    const std::lock_guard lock(mutex_);
    auth_state_ = AV_AUTH_STATE_FAILED; // so that init() tries again
}

} // namespace QORCLOUD
