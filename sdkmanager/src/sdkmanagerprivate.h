#pragma once

#include "listenerbridges.h"
#include "listenerslot.h"
#include "needs.h"
#include "rozazaipc.h"
#include "sdkmanager.h"
#include "xtimer.h"

#include <atomic>
#include <deque>
#include <functional>
#include <map>
#include <mutex>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>

namespace QORCLOUD {

constexpr char SDK_VERSION[] = "3.2.1.2545";

/// What a meeting needs before it can start.
struct ReadyFlags
{
    bool login_ok = false;
    bool av_init_ok = false;
    bool av_login_ok = false;
    bool callsignal_reg_ok = false;
    bool is_guest_login = false; ///< guests need no sign-in at the engine

    bool ready() const { return av_init_ok && callsignal_reg_ok && login_ok && (is_guest_login || av_login_ok); }
};

/// The visible elements of the meeting window, in the order of UICustomizationType.
struct UIParamSetting
{
    bool meeting_panel_visible = true;
    bool invite_button_visible = true;
    bool share_button_visible = true;
    bool record_button_visible = true;
    bool chat_button_visible = true;
};

/// The SDK manager's state and what its parts share. Like the libraries' threads that use it, it lives until the
/// process ends.
class SDKManagerPrivate
{
public:
    SDKManagerPrivate();

    // Start-up
    int APPInit(const APPINFO& appinfo, const SDKINFO& sdkinfo);
    int SDKInit(const SDKINFO& sdkinfo);
    int deinit();

    // To the application
    void setSDKListener(SDKManager::Listener* listener);
    void reply(const std::string& module, const std::string& type, const std::string& data);
    void notify(const std::string& module, const std::string& type, const std::string& data);

    /// Changes the flags, and tells the application when that changes whether meetings can start.
    void changeReadiness(const std::function<void(ReadyFlags&)>& change);
    void signedIn();
    void signedOut();

    // The engine's authentication, which is repeated until it holds
    void mediaServiceReady();
    /// Returns whether the application is to hear of it: once a start-up, however often it is tried again.
    bool mediaServiceFailed();
    void mediaServiceExpired();
    /// A call waits: what is missing for it is asked for at once.
    void wantMeeting();

    // The library that a call needs; null, and a line in the log, when the SDK isn't started.
    TransSDK* transport() const;
    ConfSDK* conference(const char* caller) const;

    int sendCommand(const std::string& module, const std::string& command, const std::string& json);
    void leaveMeeting();
    void endMeeting();
    AVSDK* getMediaService();

    /// Starts a sign-in at the transport; the state of the former one is forgotten.
    int signIn(bool guest, const std::function<int(TransSDK&)>& login);

    struct Tenant
    {
        std::string id;
        std::string clientAddress;
    };
    /// Blocks. The tenant found is where loginByOAuth() signs in.
    int lookUpTenant(const std::string& server, const std::string& type, const std::string& value, Tenant& tenant);

    /// Keeps the name, also for the next start, and gives it to the transport for the next sign-in.
    void storeDeviceName(const std::string& name);
    /// It was the former user's; the service names the next one's device. A room's device keeps its name.
    void forgetDeviceName();

    /// A member that other threads may change.
    template<typename T>
    T copy(const T& member) const
    {
        const std::lock_guard lock(mutex_);
        return member;
    }

    // The libraries' objects: null while the SDK isn't started. They are never destroyed, so a pointer stays good.
    std::atomic<TransSDK*> sdk_transfer_{nullptr};
    std::atomic<IMSDK*> sdk_im_{nullptr};
    std::atomic<ConfSDK*> sdk_conf_{nullptr};
    std::atomic<ConfGUIService*> gui_service_{nullptr};         ///< of an application that brings one
    std::atomic<RozAza_Commu_Interface*> rozaza_link_{nullptr}; ///< likewise

    ListenerSlot<SDKManager::Listener> sdk_listener_;

    mutable std::mutex mutex_; ///< guards what follows; never held across a call to anybody else
    std::string device_type_;
    std::string device_model_;
    std::string language_;
    std::string app_id_;
    std::string server_url_;
    std::string sdk_key_;
    std::string sdk_secret_;
    std::string app_version_;
    std::string os_version_;
    std::string mobile_imei_;
    std::string profile_;
    std::string writable_data_path_;
    std::string reserved_;
    std::string proxy_addr_;
    int proxy_port_ = 0;
    std::string proxy_user_;
    std::string proxy_pwd_;
    std::string av_engine_;
    bool is_customize_ = false;
    bool use_rozaza_sdkui_ = false; ///< for the enterprise application's own user interface
    nlohmann::json server_privacy_;
    std::string device_name_;
    std::string wss_for_oauth; ///< the client address of the tenant that was looked up last for a sign-in
    std::string meeting_panel_;
    UIParamSetting ui_param_;
    std::map<std::string, std::string> file_paths_; ///< folders by kind
    ReadyFlags ready_flags_;
    bool provision_pending_ = true;

private:
    int start(const SDKINFO& sdkinfo, int& mediaResult);
    void takeSettings(const SDKINFO& sdkinfo);
    void readReservedOptions();
    int checkServer(nlohmann::json& privacy);
    int startTransport();
    void startMessaging();
    /// To the service. Whoever has none is a guest.
    int proveKey();
    void startConference();
    int _select_av_engine_by_devtype(const nlohmann::json& privacy);
    void initDeviceName(const nlohmann::json& product);
    int initMediaService(const nlohmann::json& privacy);
    void renewMediaService();
    int authenticateMediaService();
    void forgetSession();
    void notifyMeetingReadyStatus();

    ListenerTransfer listener_transfer_{*this};
    ListenerConf listener_conf_{*this};
    ListenerIM listener_im_{*this};
    ListenerAV listener_av_{*this};
    ListenerGUI listener_gui_{*this};

    std::mutex start_mutex_;                        ///< one start-up or stop at a time
    std::atomic<TransSDK*> transport_{nullptr};     ///< exists from the first start-up on
    std::vector<std::unique_ptr<IMSDK>> messaging_; ///< one for each start-up
    std::atomic<bool> media_started_{false};

    enum class Need { MediaService };
    Qor::Needs<Need> needs_{[this](auto pause) { needs_alarm_.set(pause); }}; ///< guarded by mutex_
    Qor::Utils::Alarm needs_alarm_{[this] {
        const std::lock_guard lock(mutex_);
        needs_.askDue();
    }};
    std::atomic<bool> is_start_told_{false}; ///< how the engine's start ended

    std::optional<bool> reported_ready_;
    std::deque<bool> reports_;
    bool reporting_ = false;
};

} // namespace QORCLOUD
