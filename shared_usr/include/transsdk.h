#pragma once

#include "qorexport.h"

#include <memory>
#include <spdlog/logger.h>
#include <string>

namespace QORCLOUD {

/// The transport's settings.
struct TRANSINFO
{
    std::string serverUrl;
    std::string osVersion;
    std::string softVersion;
    std::string serialNumber;
    std::string deviceType;
    std::string deviceModel;
    std::string language;
    std::string sdkKey;
    std::string sdkSecret;
};

namespace TRANS {
constexpr char TEXTMESSAGE_PROCESS[] = "textmessage_process";

// What the listener is told. A failure carries its code as "type" and the text for the user as "errMsg".
// SERVERSTATUS_CONNECTED comes once messages can be sent, right before LOGINSTATUS_OK, and SERVERSTATUS_DISCONNECTD
// when that is over: without "errMsg" when it was meant to be, as after logout(). After a break both come again by
// themselves.
constexpr char LOGINSTATUS_OK[] = "loginstatus_ok";
constexpr char LOGINSTATUS_FAILED[] = "loginStatus_failed";
constexpr char LOGINSTATUS_FAILED_TOKEN_NO_LONGER_VALID[] = "loginStatus_failed_token_no_longer_valid";
constexpr char SERVERSTATUS_CONNECTED[] = "serverstatus_connected";
constexpr char SERVERSTATUS_DISCONNECTD[] = "serverstatus_disconnectd";
} // namespace TRANS

/// Signs in to the service over one websocket, keeps the connection, and carries every message to and from the server.
class QOR_EXPORT TransSDK
{
public:
    /// The application's view: the outcome of each sign-in and the state of the connection.
    /// Called on the transport's threads, without any lock held.
    class Listener
    {
    public:
        virtual void onTransCommand(const std::string& type, const std::string& json) = 0;
        virtual void onTransNotify(const std::string& type, const std::string& json) = 0;

    protected:
        ~Listener() = default;
    };

    /// Receives every server message, on the transport's service thread. A sign-in comes as a message whose "msg" is
    /// "internal_info", and the end of its connection, after which no answer will come, as "connect_closed".
    class Process
    {
    public:
        virtual void onProcess(const std::string& type, const std::string& json) = 0;

    protected:
        ~Process() = default;
    };

    TransSDK();
    ~TransSDK();
    TransSDK(const TransSDK&) = delete;
    TransSDK& operator=(const TransSDK&) = delete;

    void init(const TRANSINFO& info);

    /// Closes the connection and joins the transport's threads; cancels blocking requests. No callback comes after it.
    /// init() makes the object usable again.
    void stop();

    void setQorLogger(std::shared_ptr<spdlog::logger> logger);

    /// One listener, not owned; null takes it away, and then no call to the old one is running any more
    /// (unless the caller is that call).
    void setAppListener(Listener* listener);

    /// Processes are called in the order in which they were added. Not owned.
    void addQorProcess(Process* process);
    /// After it returns the process is not called any more.
    void removeQorProcess(Process* process);

    /// Proves the SDK key to the service; blocks. 0 is good, otherwise an SDK result number.
    int sdkAuth();

    // Each starts a sign-in and returns 0, or an SDK result number when it could not be started.
    // The outcome comes as one of the status notifications, exactly once, within 10 s, unless another sign-in takes its
    // place or logout() ends it.
    int loginBytoken(const std::string& server, const std::string& tenantId, const std::string& token, bool is_guest,
                     const std::string& mobileId);
    int loginByBindcode(const std::string& server, const std::string& tenantId, const std::string& bindCode,
                        const std::string& ipaddress);
    int loginByPassword(const std::string& server, const std::string& tenantId, const std::string& username,
                        const std::string& password, const std::string& mobileId);
    int loginByGuest(const std::string& server, const std::string& tenantId, const std::string& display_name,
                     const std::string& dial, const std::string& extension);
    int loginByOAuth(const std::string& server, const std::string& credential_token,
                     const std::string& credential_secret);
    int loginBySAML(const std::string& server, const std::string& token);
    int logout();

    /// Returns 1 when the text was queued, 0 when there is no connection and the text is dropped.
    int sendTextMessage(const std::string& text);
    bool canSend() const;

    void sendPingMsg();
    /// The last answer to a ping is less than 3 s old.
    bool hasPongMsg() const;
    /// There is no token to come back with.
    bool isRetryConnStopped() const;
    bool isGuestLogined() const;
    void directRetryConn();

    void setOSNetworkStatus(bool is_connected);
    void setAppInForeground(bool is_foreground);

    void setDeviceName(const std::string& name);
    std::string getDeviceType() const;
    std::string getDeviceModel() const;

    // Blocking HTTPS requests of 10 s at most. They give the body, or an empty text when the transfer failed or its
    // status is no success. Without any answer, the status is 0.
    static std::string HttpGet(const std::string& url, long* status = nullptr);
    static std::string HttpPost(const std::string& url, const std::string& body);
    /// Whether a websocket to the server can be opened; blocks for at most 5 s.
    static bool websocketTest(const std::string& server);

    // Blocking look-ups. They return 0 or an SDK result number with errMsg as the text for the user.
    static int getTenantInfo(const std::string& server, const std::string& type, const std::string& data,
                             std::string& tenantId, std::string& clientAddress, std::string& errMsg);
    static int getTenantDetailInfo(const std::string& server, const std::string& type, const std::string& data,
                                   std::string& detail, std::string& errMsg);

private:
    class Private;
    std::unique_ptr<Private> d;
};

/// "zh_cn", "zh_tw" or "en_us"; any other text changes nothing and returns -1.
QOR_EXPORT int setErrMsgLanguage(const std::string& lang);

/// The text for a code in the current language: empty for "SUCCESS", the code itself when it is unknown.
QOR_EXPORT std::string getErrMsgFromId(const std::string& code);
/// The text for an SDK result number: empty for 0 and unknown numbers.
QOR_EXPORT std::string getErrMsgFromId(int code);

} // namespace QORCLOUD
