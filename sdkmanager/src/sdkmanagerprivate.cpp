/*
 * Brings the SDK up and down as one sequence: settings are taken, the server is asked what it
 * offers, then the transport, messaging, the conference library and the engine's authentication
 * follow, each using what came before. The server's answer travels through that sequence as one
 * JSON object and decides which engine is used. Start-up, renewal of the authentication and stop
 * exclude each other through start_mutex_, while mutex_ covers short reads and writes of the
 * settings. A failed engine doesn't fail the start-up: its result goes to the application as an
 * event, and the authentication can be renewed later on a timer.
 */
#include "sdkmanagerprivate.h"

#include "filedownload.h"
#include "platforminfo.h"
#include "productdefinition.h"
#include "qorjson.h"
#include "qorlogger.h"
#include "sdkconfigmanager.h"
#include "sdkresult.h"
#include "serverprivacy.h"
#include "stopwatcher.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <thread>

namespace QORCLOUD {

using Qor::Json::json;

namespace {

std::string orElse(const std::string& value, const std::string& fallback)
{
    return value.empty() ? fallback : value;
}

/// The engine under which the conference library is made; the one that really runs is chosen with the server.
std::string engineOf(const std::string& device_type)
{
    static const std::map<std::string, std::string> engines{
        {"JCD", "JC"}, {"JCM", "JC"}, {"JDKS", "JC"}, {"JMKS", "JC"}, {"YCD", "QC"}};
    // "JCM" gives "JC"; a type that isn't in the table, such as "QDKS", gives "QV".
    const auto found = engines.find(device_type);
    return found == engines.end() ? "QV" : found->second;
}

// The match is exact, so "en" and "zh_CN" both give English. An empty language has become "zh_cn"
// in takeSettings() before it gets here.
int languageNumber(const std::string& language)
{
    return language == "zh_cn"   ? AVSDK_Language_SimplifiedChinese
           : language == "zh_tw" ? AVSDK_Language_TraditionalChinese
                                 : AVSDK_Language_English;
}

/// Threads of the libraries must not outlive what the process destroys at its end, above all the TLS library's state.
void stopAtExit()
{
    static std::once_flag once;
    // Exit handlers run in reverse order of registration. Registered after the first start(), this
    // one runs before the destruction of statics that were complete by then. The flag keeps
    // repeated calls of SDKInit() from registering it again.
    std::call_once(once, [] {
        std::atexit([] {
            auto* manager = SDKManager::getInstance();
            manager->setSDKListener(nullptr);
            manager->deinit();
        });
    });
}

} // namespace

SDKManagerPrivate::SDKManagerPrivate()
{
    // Goes through a timer of no delay instead of a direct call: needs_ is used with mutex_ held,
    // and renewMediaService() locks mutex_ itself.
    needs_.add(Need::MediaService,
               [this] { Qor::Utils::XTimer::add_timer_task(0, [this](const std::string&) { renewMediaService(); }); });
}

int SDKManagerPrivate::APPInit(const APPINFO& appinfo, const SDKINFO& sdkinfo)
{
    QOR_DEBUG("{}() enter", __func__);
    QOR_DEBUG("dev_type={}, dev_model={}, app_ver={}, app_id={}, os_ver={}, mobile_imei={}, profile_={}, reserved={}",
              appinfo.dev_type, appinfo.dev_model, appinfo.app_ver, appinfo.app_id, appinfo.os_ver, appinfo.mobile_imei,
              appinfo.profile, Qor::Json::masked(appinfo.reserved));
    {
        // Stored before SDKInit(), whose takeSettings() fills in only what is still empty here.
        const std::lock_guard lock(mutex_);
        device_type_ = appinfo.dev_type;
        device_model_ = appinfo.dev_model;
        app_version_ = appinfo.app_ver;
        app_id_ = appinfo.app_id;
        os_version_ = appinfo.os_ver;
        mobile_imei_ = appinfo.mobile_imei;
        profile_ = appinfo.profile;
        reserved_ = appinfo.reserved;
    }
    return SDKInit(sdkinfo);
}

int SDKManagerPrivate::SDKInit(const SDKINFO& sdkinfo)
{
    QOR_DEBUG("{}() enter", __func__);
    int mediaResult = SDK_OK;
    int ret = SDK_OK;
    bool isEngineMissing = false;
    {
        // Ends before the notification below: an application that calls deinit() from its callback
        // would otherwise wait for a lock that its own thread holds.
        const std::lock_guard lock(start_mutex_);
        ret = start(sdkinfo, mediaResult);
        // mediaServiceFailed() comes last because it has effects: it records the failure and uses
        // up the one report for this start-up. If the engine has already reported its failure
        // during the call, it returns false and nothing is told twice.
        isEngineMissing = ret == SDK_OK && mediaResult != SDK_OK && mediaServiceFailed();
    }
    stopAtExit();
    // No engine was started, so nobody else tells the application that there will be none.
    if (isEngineMissing) {
        notify("AV", "onSdkReady", Qor::Json::dump({{"result", mediaResult}}));
    }
    return ret;
}

// Returns SDK_OK even when the engine failed; that result is in mediaResult alone. Runs with
// start_mutex_ held.
int SDKManagerPrivate::start(const SDKINFO& sdkinfo, int& mediaResult)
{
    // Made before anything else, so that a deinit() called at any later point of this start-up is
    // noticed.
    const StopWatcher watcher;
    Qor::Utils::XTimer::start();
    createQorLoggerExt(sdkinfo.writable_data_path + "/sdk/sdklog.log");
    takeSettings(sdkinfo);
    readReservedOptions();
    // Made once and used again by later start-ups, since deinit() stops it but keeps the object.
    if (!transport_) {
        transport_ = new TransSDK;
    }

    json privacy;
    // Comes before the libraries are set up, so an unsuitable server leaves them untouched. The
    // answer is passed on below, which saves a second request.
    if (const int ret = checkServer(privacy); ret != SDK_OK) {
        QOR_ERROR("checkIfServerIsSuitable failed, ret={}: {}", ret, getErrMsgFromId(ret));
        return ret;
    }
    // A refused key doesn't end the start-up. The code is kept and becomes the engine's result
    // further down, while messaging and conference still start.
    const int authentication = startTransport();
    if (watcher.stopped()) { // deinit() waits to stop what has been started
        return SDK_UNINITIALIZED;
    }
    startMessaging();
    startConference();
    // Needs startConference() before it, because it uses sdk_conf_ without a test for null.
    if (const int ret = _select_av_engine_by_devtype(privacy); ret != SDK_OK) {
        QOR_ERROR("  Error: select av engine failed, ret={}: {}", ret, getErrMsgFromId(ret));
        return ret;
    }
    // A second SDKInit() without deinit() leaves a running engine alone. Otherwise both states are
    // reset before the engine is called, since its answer may arrive during the call and would be
    // wiped out by a later reset.
    if (!media_started_) {
        is_start_told_ = false;
        {
            const std::lock_guard lock(mutex_);
            needs_.begin();
        }
        mediaResult = authentication == SDK_OK ? initMediaService(privacy) : authentication;
    }
    if (mediaResult != SDK_OK) {
        QOR_ERROR("  Error: initMediaService failed, ret={}", mediaResult);
    }
    return SDK_OK;
}

void SDKManagerPrivate::takeSettings(const SDKINFO& sdkinfo)
{
    QOR_DEBUG("server={}, lang={}, writable_data_path={}, proxy_addr={}, proxy_port={}, proxy_user={}", sdkinfo.server,
              sdkinfo.lang, sdkinfo.writable_data_path, sdkinfo.proxy_addr, sdkinfo.proxy_port, sdkinfo.proxy_user);
    if (sdkinfo.server.empty()) {
        QOR_ERROR("  Error: ServerUrl is null!, set default server url={}", QOR_DEFAULT_SERVER);
    }
    const auto os = get_os_name();
    const bool isPhone = os == "ANDROID" || os == "IOS";

    const std::lock_guard lock(mutex_);
    writable_data_path_ = sdkinfo.writable_data_path;
    language_ = orElse(sdkinfo.lang, "zh_cn");
    // The member itself is the first choice, so a value from APPInit() or an earlier start-up
    // stays. Left empty, it becomes "QMKS" on Android and iOS and "QDKS" elsewhere.
    device_type_ = orElse(device_type_, isPhone ? "QMKS" : "QDKS");
    app_version_ = orElse(app_version_, SDK_VERSION);
    device_model_ = orElse(device_model_, os);
    os_version_ = orElse(os_version_, MacOsInfo().getOsVersion());
    // Three choices in turn: the application's value, the system's identifier, 16 random
    // characters. The result stays in the member, so later calls of SDKInit() use the same one
    // until APPInit() overwrites it.
    mobile_imei_ = orElse(orElse(mobile_imei_, get_unique_id_from_os()), generate_random_string(16));
    server_url_ = orElse(sdkinfo.server, QOR_DEFAULT_SERVER);
    sdk_key_ = sdkinfo.key;
    sdk_secret_ = sdkinfo.secret;
    proxy_addr_ = sdkinfo.proxy_addr;
    proxy_port_ = sdkinfo.proxy_port;
    proxy_user_ = sdkinfo.proxy_user;
    proxy_pwd_ = sdkinfo.proxy_passwd;
}

void SDKManagerPrivate::readReservedOptions()
{
    const auto text = copy(reserved_);
    // With false as the last argument the parser returns a discarded value instead of throwing.
    // Empty text is discarded too, but is a normal case and gives no warning.
    const auto options = json::parse(text, nullptr, false);
    if (!text.empty() && options.is_discarded()) {
        QOR_WARN("Warning: sdkinfo.reserved is not empty, but it is not json format");
    }
    const std::lock_guard lock(mutex_);
    // The present value is the fallback, so a missing option changes nothing.
    use_rozaza_sdkui_ = Qor::Json::flag(options, "useRozazaSDKUI", use_rozaza_sdkui_);
}

/// As UTILS::checkIfServerIsSuitable(), but it keeps what the server answered and tells a server that doesn't answer
/// from one that can't be used.
int SDKManagerPrivate::checkServer(json& privacy)
{
    setErrMsgLanguage(copy(language_));
    const int ret = _get_server_privacy_info(copy(server_url_), copy(profile_), privacy);
    if (ret != SDK_OK) {
        // Other failures are merged: a server that answers 404 without a body gives
        // SDK_PARAMETER_ERROR in curlGetJsonData() and SDK_UNSUITABLE_SERVER here.
        return ret == SDK_SERVICE_NOT_REACHABLE ? ret : SDK_UNSUITABLE_SERVER;
    }
    return checkPrivacyInfo(privacy, copy(device_type_), copy(device_model_));
}

/// Returns whether the service accepts the SDK's key.
int SDKManagerPrivate::startTransport()
{
    auto& transport = *transport_.load();
    TRANSINFO info;
    {
        // One lock for all fields, so that they belong to the same set of settings. The values are
        // matched to the members of TRANSINFO by position.
        const std::lock_guard lock(mutex_);
        info = {server_url_,   os_version_, app_version_, mobile_imei_, device_type_,
                device_model_, language_,   sdk_key_,     sdk_secret_};
    }
    transport.setQorLogger(getQorLoggerInstance());
    transport.init(info);
    transport.setAppListener(&listener_transfer_);
    // Published only after init() and with its listener in place: whoever finds the pointer set
    // may use it at once.
    sdk_transfer_ = &transport;
    const int ret = proveKey();
    if (ret != SDK_OK) {
        QOR_ERROR("  Error: sdkAuth failed, ret={}", ret);
    }
    return ret;
}

int SDKManagerPrivate::proveKey()
{
    return copy(sdk_key_).empty() ? SDK_OK : transport_.load()->sdkAuth();
}

void SDKManagerPrivate::startMessaging()
{
    // Still there when SDKInit() is called again without deinit(), which is what sets it to null.
    if (sdk_im_) {
        return;
    }
    // A new one each time, since it takes its settings only when it is made.
    auto messaging = std::make_unique<IMSDK>(
        IMSDK::INFO{copy(os_version_), copy(app_version_), copy(mobile_imei_), copy(language_)});
    messaging->setQorLogger(getQorLoggerInstance());
    messaging->setQorTrans(transport_);
    messaging->setListener(&listener_im_);
    sdk_im_ = messaging.get();
    // The vector owns it from here on and keeps those of former start-ups, as other threads may
    // still hold a pointer to them. Growing moves the owners, not the objects.
    messaging_.push_back(std::move(messaging));
}

void SDKManagerPrivate::startConference()
{
    json settings;
    {
        const std::lock_guard lock(mutex_);
        settings = {{"ServerUrl", server_url_},
                    {"OSVersion", os_version_},
                    {"APPVersion", app_version_},
                    {"MobileIMEI", mobile_imei_},
                    {"DeviceType", device_type_},
                    {"DeviceModel", device_model_},
                    {"Language", language_},
                    {"AppID", app_id_},
                    {"SdkKey", sdk_key_},
                    {"SdkSecret", sdk_secret_},
                    {"AppWritableDataPath", writable_data_path_},
                    {"proxy_addr", proxy_addr_},
                    {"proxy_port", proxy_port_},
                    {"proxy_user", proxy_user_},
                    {"proxy_pwd", proxy_pwd_}};
    }
    // Listeners and transport are set before the pointer is published. An existing library is
    // kept, and gets just the new settings below.
    if (!sdk_conf_) {
        auto* conference = QorConfSDK_Factory::createInstance(engineOf(copy(device_type_)), copy(language_));
        conference->setQorLogger(getQorLoggerInstance());
        conference->setListener(&listener_conf_);
        conference->setMediaServiceListener(&listener_av_);
        conference->setQorTrans(transport_);
        sdk_conf_ = conference;
    }
    sdk_conf_.load()->setInternal(Qor::Json::dump(settings));
}

int SDKManagerPrivate::_select_av_engine_by_devtype(const json& privacy)
{
    const auto product = getProductJson(copy(device_type_), copy(device_model_));
    QOR_DEBUG("Found product={}", Qor::Json::dump(product));
    const auto& engines = Qor::Json::array(product, "AVEngine");
    // A server with the engine QV is used with that one alone, even where the product could run both.
    const std::string engine = privacy.contains("qvaddr") ? "QV" : "JC";
    // With "qvaddr" in the answer, a product that lists both "JC" and "QV" gets "QV"; with
    // "avaddr" alone it gets "JC".
    if (std::find(engines.begin(), engines.end(), engine) == engines.end()) {
        QOR_ERROR("  Error: Do NOT find suitable AVEngine in server_privacy!");
        return SDK_UNSUITABLE_SERVER;
    }
    const auto uiType = Qor::Json::text(product, "UIType");
    {
        const std::lock_guard lock(mutex_);
        av_engine_ = engine;
        is_customize_ = uiType == "CUSTOMIZE";
        server_privacy_ = privacy;
    }
    QOR_DEBUG("init: select AV Engine={}, UIType={}", engine, uiType);
    initDeviceName(product);
    sdk_conf_.load()->setMediaServiceUIType(uiType);
    return SDK_OK;
}

void SDKManagerPrivate::initDeviceName(const json& product)
{
    const auto folder = copy(writable_data_path_) + "/sdk";
    std::error_code error;
    // The settings are kept in this folder, so it has to exist first. The error code keeps a
    // failure from throwing.
    std::filesystem::create_directories(folder, error);
    // Other devices begin without a name, and the service gives them one.
    const auto defaultName =
        isRoomDevice(copy(device_type_)) ? Qor::Json::text(product, "DefaultDeviceName", "QR710E Room") : std::string();
    const auto name = configManager(folder, defaultName)->getValue("DeviceName");
    {
        const std::lock_guard lock(mutex_);
        device_name_ = name;
    }
    QOR_DEBUG("-----Get device name from config : {}-----", name);
    transport_.load()->setDeviceName(name);
}

int SDKManagerPrivate::initMediaService(const json& privacy)
{
    QOR_DEBUG("{}() enter", __func__);
    std::unique_lock lock(mutex_);
    const auto engine = av_engine_;
    // The engine chosen at start-up decides where to look: "JC" takes "avaddr" and an empty token,
    // "QV" takes "qvaddr" and "jwt". A missing member comes back as null, fails the test for a
    // string and ends the method before the engine is touched.
    const auto& domain = Qor::Json::member(privacy, engine == "JC" ? "avaddr" : "qvaddr");
    const auto& token = engine == "JC" ? json("") : Qor::Json::member(privacy, "jwt");
    if (!domain.is_string() || !token.is_string()) {
        QOR_ERROR("  SDKManagerPrivate::initMediaService : server_privacy_ json ERROR! {}", Qor::Json::masked(privacy));
        return SDK_SERVICE_RESPONSE_ERROR;
    }
    const json settings{{"domain", domain},
                        {"jwtoken", token},
                        {"is_customui", is_customize_},
                        {"applang", languageNumber(language_)},
                        {"appid", app_id_},
                        {"proxy_addr", proxy_addr_},
                        {"proxy_port", proxy_port_},
                        {"proxy_user", proxy_user_},
                        {"proxy_pwd", proxy_pwd_}};
    // The engine may call back during initMediaService(), and mediaServiceReady() and
    // mediaServiceFailed() lock mutex_, which can't be locked twice by one thread.
    lock.unlock();
    media_started_ = true; // before the call: the engine may report its failure at once
    const int ret = sdk_conf_.load()->initMediaService(engine, Qor::Json::dump(settings));
    QOR_DEBUG("  SDKManagerPrivate::initMediaService : initMediaService ret={}", ret);
    if (ret == 0) {
        return SDK_OK;
    }
    // Otherwise renewMediaService() and the next start-up would take the engine for running and
    // skip it.
    media_started_ = false;
    return SDK_INTERNAL_ERROR;
}

void SDKManagerPrivate::mediaServiceReady()
{
    // The start has ended well, so a later failure is no longer reported as its outcome.
    is_start_told_ = true;
    const std::lock_guard lock(mutex_);
    needs_.onAnswer(Need::MediaService, true);
}

bool SDKManagerPrivate::mediaServiceFailed()
{
    media_started_ = false;
    const std::lock_guard lock(mutex_);
    needs_.onAnswer(Need::MediaService, false);
    // The exchange hands back the former value: the first failure after a start-up finds false and
    // returns true, the second finds true and returns false.
    return !is_start_told_.exchange(true);
}

void SDKManagerPrivate::mediaServiceExpired()
{
    // Cleared before the renewal is requested, because renewMediaService() does nothing while it
    // is set.
    media_started_ = false;
    const std::lock_guard lock(mutex_);
    needs_.renew(Need::MediaService);
}

void SDKManagerPrivate::wantMeeting()
{
    {
        const std::lock_guard lock(mutex_);
        needs_.want(Need::MediaService);
    }
    if (auto* conference = sdk_conf_.load()) {
        conference->wantCall();
    }
}

void SDKManagerPrivate::renewMediaService()
{
    // Never waits for the lock: a start-up does the same as this, and deinit() waits for this thread.
    const std::unique_lock lock(start_mutex_, std::try_to_lock);
    // Ends quietly when another thread is starting or stopping the SDK, when the engine already
    // runs, or when the SDK is stopped.
    if (!lock || media_started_ || !sdk_conf_) {
        return;
    }
    {
        const std::lock_guard guard(mutex_);
        if (!needs_.isAsked(Need::MediaService)) { // A start-up has come before, and failed.
            return;
        }
    }
    if (const int ret = authenticateMediaService(); ret != SDK_OK) {
        QOR_ERROR("  Error: the engine isn't authenticated, ret={}", ret);
        // Records the failure, so that the need can be asked again. Success is recorded by
        // mediaServiceReady() instead, once the engine reports it.
        mediaServiceFailed();
    }
}

/// With what the server says now.
int SDKManagerPrivate::authenticateMediaService()
{
    if (const int ret = proveKey(); ret != SDK_OK) {
        return ret;
    }
    json privacy;
    if (const int ret = _get_server_privacy_info(copy(server_url_), copy(profile_), privacy); ret != SDK_OK) {
        return ret;
    }
    {
        const std::lock_guard guard(mutex_);
        server_privacy_ = privacy;
    }
    // The engine stays the one chosen at start-up. If the new answer lacks that engine's address,
    // this returns SDK_SERVICE_RESPONSE_ERROR.
    return initMediaService(privacy);
}

int SDKManagerPrivate::deinit()
{
    QOR_DEBUG("{}() enter", __func__);
    // Comes before the wait for the lock, so that a start-up under way sees it and gives up after
    // its request.
    StopWatcher::stopAll();
    std::unique_lock lock(start_mutex_, std::defer_lock);
    // Another thread's start-up may be waiting for the server; its requests are ended until it has given up.
    while (!lock.try_lock()) {
        if (auto* transport = transport_.load()) {
            // Repeated every 5 ms, since the start-up may begin another request after the last
            // stop. The pointer is null until start() has made the transport.
            transport->stop();
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    // The pointers are cleared before the libraries stop, so other threads already find the SDK
    // not started. The local copies serve for stopping.
    auto* conference = sdk_conf_.exchange(nullptr);
    auto* messaging = sdk_im_.exchange(nullptr);
    sdk_transfer_ = nullptr;
    Qor::Utils::XTimer::stop();
    stopDownload();
    if (conference) {
        conference->stop();
    }
    if (messaging) {
        messaging->stop();
    }
    if (auto* transport = transport_.load()) {
        transport->stop();
    }
    // With all flags false, an application that was last told onMeetingReady now hears
    // onMeetingUnready.
    changeReadiness([](ReadyFlags& flags) { flags = {}; });
    forgetSession();
    return SDK_OK;
}

// Clears what belongs to one start-up. The application's settings stay, so SDKInit() alone can
// start again.
void SDKManagerPrivate::forgetSession()
{
    media_started_ = false;
    forgetConfigManager();
    const std::lock_guard lock(mutex_);
    needs_.forget();
    av_engine_.clear();
    is_customize_ = false;
    server_privacy_ = nullptr;
    provision_pending_ = true;
}

AVSDK* SDKManagerPrivate::getMediaService()
{
    // Read once into a local, because deinit() may set the member to null between the test and the
    // call.
    auto* conference = sdk_conf_.load();
    return conference ? conference->getMediaService() : nullptr;
}

} // namespace QORCLOUD
