#pragma once

#include "confguiservice.h"
#include "qorexport.h"

#include <memory>
#include <string>
#include <vector>

namespace QORCLOUD {

class AVSDK;
class ConfSDK;
class IMSDK;
class SDKManagerPrivate;

// What the transport reports under the module "TRANSFER".
QOR_EXPORT extern const char* const LOGINSTATUS_OK;
QOR_EXPORT extern const char* const LOGINSTATUS_FAILED;
QOR_EXPORT extern const char* const LOGINSTATUS_FAILED_TOKEN_NO_LONGER_VALID;
QOR_EXPORT extern const char* const SERVERSTATUS_CONNECTED;
QOR_EXPORT extern const char* const SERVERSTATUS_DISCONNECTD;

/// Who the application is. Empty fields get defaults at start-up.
struct APPINFO
{
    std::string dev_type; ///< with dev_model the key of the product table: "QCD" and "MAC" for the desktop client
    std::string dev_model;
    std::string app_ver;
    std::string app_id;
    std::string os_ver;
    std::string mobile_imei; ///< stable identity of the device
    std::string profile;     ///< server profile, sent with the request for the privacy information
    std::string reserved;    ///< JSON text of extension options
};

struct SDKINFO
{
    std::string server;             ///< https://HOST[:PORT]
    std::string lang;               ///< "zh_cn", "zh_tw" or "en_us"
    std::string writable_data_path; ///< the SDK keeps its log and settings in "sdk" below it
    std::string key;                ///< empty for guests alone: a service that they visit doesn't know it
    std::string secret;
    std::string proxy_addr;
    int proxy_port = 0;
    std::string proxy_user;
    std::string proxy_passwd;
};

/// Elements of the meeting window that can be hidden.
enum UICustomizationType : int { MEETING_PANEL = 0, INVITE_BUTTON, SHARE_BUTTON, RECORD_BUTTON, CHAT_BUTTON };

/// The one facade over the transport, messaging, conference and audio/video libraries.
/// Integer results are SDK result numbers: 0 is good, 10 means that the SDK isn't started.
class QOR_EXPORT SDKManager
{
public:
    /// Called on the libraries' threads, several at a time. Modules are "TRANSFER", "CONF", "IM", "AV" and "GUI".
    class Listener
    {
    public:
        /// The result of a command sent earlier.
        virtual void onReply(const std::string& module, const std::string& type, const std::string& data) = 0;
        /// An event. "CONF" "onMeetingReady" and "onMeetingUnready" tell, once a change, whether meetings can start.
        virtual void onNotify(const std::string& module, const std::string& type, const std::string& data) = 0;

    protected:
        ~Listener() = default;
    };

    enum NetStateQuery : int { CAN_SEND = 0, HAS_PONG_MSG, IS_RETRY_CONN_STOPPED };
    enum NetCmmd : int { SEND_PING_MSG = 0, DIRECT_RETRY_CONN };

    /// The one object of the process; it lives until the process ends.
    static SDKManager* getInstance();
    virtual ~SDKManager();
    SDKManager(const SDKManager&) = delete;
    SDKManager& operator=(const SDKManager&) = delete;

    // Start-up. It blocks on requests to the server. When the SDK key is refused or the media service can't start, the
    // result is 0 all the same and the listener hears "AV" "onSdkReady" with the code as "result". Both are tried again
    // until they succeed, which it hears in the same way.
    int APPInit(const APPINFO& appinfo, const SDKINFO& sdkinfo);
    int SDKInit(const SDKINFO& sdkinfo);
    /// Leaves a running meeting, ends the connection and every thread; no call to the listener comes after it. The
    /// sign-in's token stays good. SDKInit() starts everything again. An application with windows calls this before it
    /// leaves main(); otherwise it happens while the process ends.
    int deinit();

    /// One listener, not owned; null takes it away, and then no call to the old one is running any more
    /// (unless the caller is that call).
    void setSDKListener(Listener* listener);

    // The libraries' objects: null while the SDK isn't started. A pointer stays good until the process ends, but after
    // deinit() there is nothing behind it.
    AVSDK* getMediaService();
    ConfSDK* getConfService();
    IMSDK* getIMService();
    ConfGUIService* getConfGUIService();

    std::string getAVEngine(); ///< "QV", "JC" or "QC"; empty before start-up chose one
    std::string getUIType();   ///< "STANDARD" or "CUSTOMIZE"
    std::string getSDKVersion();
    std::string getBiosSerialNumber(); ///< the same placeholder everywhere

    // Signing in. 0 means that it was started; the outcome comes as a "TRANSFER" notification.
    int loginByToken(const std::string& server, const std::string& tenantId, const std::string& token, bool is_guest,
                     const std::string& mobileId);
    int loginByBindcode(const std::string& server, const std::string& tenantId, const std::string& bindCode,
                        const std::string& ipaddress);
    int loginByPassword(const std::string& server, const std::string& tenantId, const std::string& username,
                        const std::string& password, const std::string& mobileId);
    int loginByGuestWithTid(const std::string& server, const std::string& tenantId, const std::string& display_name,
                            const std::string& dial, const std::string& extension);
    /// Signs in at the tenant that the last getSSOLoginUrl() or loginThirdByOAuth() found, or at server before these.
    int loginByOAuth(const std::string& server, const std::string& credential_token,
                     const std::string& credential_secret);
    int loginBySAML(const std::string& server, const std::string& token);
    /// Finishes a sign-in from what an identity provider handed back; blocks.
    void loginThirdByOAuth(const std::string& server, const std::string& tenant_type, const std::string& domain,
                           const std::string& oauth_type, const std::string& code, const std::string& state);
    int logout();

    // Blocking look-ups; an empty server means the one given at start-up.
    int getTenantInfo(const std::string& server, const std::string& type, const std::string& data,
                      std::string& tenantId, std::string& clientAddress, std::string& errMsg);
    int getTenantDetailInfo(const std::string& server, const std::string& type, const std::string& data,
                            std::string& detail, std::string& errMsg);
    /// The address at which a tenant's people sign in with their browser.
    int getSSOLoginUrl(const std::string& domain_or_account, std::string schema, std::string& url);

    /// Hands a command to the module "IM" or "CONF"; the result comes as onReply(module, command, …).
    int sendCommand(const std::string& module, const std::string& command, const std::string& json);

    int joinMeeting(const std::string& conferenceDialNumber, const std::string& dispname, const std::string& passcode,
                    bool force, const std::string& zak);
    int leaveMeeting();
    int endMeeting();
    /// A call waits for "onMeetingReady": what is missing for it is asked for at once, and not after a pause.
    void wantMeeting();

    void setUICustomization(UICustomizationType type, bool visible);
    bool getUICustomization(UICustomizationType type);
    void setMeetingPanel(const std::string& meeting_panel);
    std::string getMeetingPanel();

    bool getNetState(NetStateQuery query);
    void execNetCmd(NetCmmd command);
    void setOSNetworkStatus(bool is_connected);
    void setAppInForeground(bool is_foreground);

    bool isMeetingRoomDevice();
    std::string getUniformUserID();
    std::string getUniformUserName();

    /// After sign-in the server decides; the outcome comes as the reply "confUpdatedevicename" of "CONF".
    void setDeviceName(const std::string& device_name);
    std::string getDeviceName();

    int getPrivacyInfo(std::string& privacy_info);
    /// Whether there is a newer application. Signed in, the answer comes as the reply "getappinfo" of "CONF".
    int getAppUpdateInfo(const std::string& version, const std::string& packageName, std::string& update_info);

    int proxyEnable(const std::string& proxy_addr, int proxy_port, const std::string& proxy_user,
                    const std::string& proxy_passwd);
    int proxyDisable();
    /// Whether the server answers over HTTPS and websocket.
    bool proxyTest(const std::string& proxy_addr, int proxy_port, const std::string& proxy_user,
                   const std::string& proxy_passwd);

    /// Registers a folder under a kind ("LOG", "DMP", …) for UploadLogfile(), and from now on deletes its files older
    /// than 7 days: ".log" for "LOG", ".dmp" for every other kind.
    int setFilePath(const std::string& dir, const std::string& kind);
    /// Packs and uploads the SDK's log and the registered folders; "NEW" takes today's files alone.
    int UploadLogfile(const std::string& mode);
    const std::string& getReportUrl();

    // Kept for older applications: these log that they are obsolete and do nothing.
    void createSDKLogger(const std::string& path, unsigned int size, unsigned int count);
    void sendTextMessage(const std::string& text);
    void setDeviceModel(const std::string& model);
    std::string getTenantLoginInfo(const std::string& server, const std::string& type, const std::string& data);

private:
    SDKManager();
    std::unique_ptr<SDKManagerPrivate> d_ptr_;
};

/// What needs no started SDK. Everything that asks a server blocks.
class QOR_EXPORT UTILS
{
public:
    /// 0 when the SDK can work with the server, 9 when it can't or the server doesn't answer, 1 for an unknown device.
    static int checkIfServerIsSuitable(const std::string& server, const std::string& dev_type,
                                       const std::string& dev_model, const std::string& profile,
                                       std::string* server_mode);
    static int getServerPrivacyInfo(const std::string& server, const std::string& profile, std::string& privacy_info);
    static int getDiagnosticInfo(const std::string& server, std::string& diagnostics, const std::string& profile);
    static int getAppUpdateInfo(const std::string& server, const std::string& dev_type, const std::string& dev_model,
                                const std::string& app_ver, const std::string& app_package, std::string& update_info);

    static int getTenantInfo(const std::string& server, const std::string& type, const std::string& data,
                             std::string& tenantId, std::string& clientAddress, std::string& errMsg);
    static int getTenantDetailInfo(const std::string& server, const std::string& type, const std::string& data,
                                   std::string& detail, std::string& errMsg);

    static int setErrMsgLanguage(const std::string& lang);
    static std::string getErrMsgFromId(const std::string& code);
    static std::string getErrMsgFromId(int code);

    // The device name before start-up.
    static std::string preGetDeviceName(const std::string& device_type, const std::string& device_model,
                                        const std::string& app_writable_data_path);
    static int preSetDeviceName(const std::string& app_writable_data_path, const std::string& device_name);

    /// Packs the ".log" files of the log folders and the ".dmp" files of the dump folders and uploads them; "NEW" takes
    /// today's alone. 0 uploaded, 1 no file or no right to write to workDir, 5 not packed or refused, else the code of
    /// the request for the storage's address.
    static int UploadLogfile(const std::vector<std::string>& logDirs, const std::vector<std::string>& dumpDirs,
                             const std::string& mode, const std::string& workDir, const std::string& server,
                             const std::string& devType, const std::string& devModel, const std::string& appVer,
                             const std::string& serial);

    /// Receives the state (0 running, 1 done, -1 failed) and the percentage on the download's thread; anything but 0
    /// aborts the download.
    using ProgressFunction = int (*)(int state, int percentage);
    /// One download at a time: a second waits for the first. -1 when it can't start.
    static int beginDownloadFile(const std::string& url, const std::string& file, ProgressFunction progress_fn);
};

} // namespace QORCLOUD
