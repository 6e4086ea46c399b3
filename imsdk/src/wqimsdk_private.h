#pragma once

#include "cryptosdk.h"
#include "delayedqueue.h"
#include "imsdk.h"
#include "qorjson.h"
#include "transsdk.h"
#include "wqimfile/filemanager.h"

#include <atomic>
#include <chrono>
#include <map>
#include <mutex>
#include <optional>
#include <thread>

/// The core of the library: turns commands into requests, answers and events into calls of the listener.
class WqIMSDK_private final : public QORCLOUD::TransSDK::Process, public QORCLOUD::IM::FileManager::Listener
{
public:
    explicit WqIMSDK_private(QORCLOUD::IMSDK::INFO info);
    ~WqIMSDK_private() override;

    void setTrans(QORCLOUD::TransSDK* trans);
    void setListener(QORCLOUD::IMSDK::Listener* listener) { m_listener = listener; }
    QORCLOUD::IMSDK::INFO getAppinfo() const { return m_info; }

    static std::string getosname() { return "MAC"; } ///< as the service knows this kind of desktop
    void sendCommand(const std::string& type, const std::string& data);
    void onProcess(const std::string& type, const std::string& json) override;

    void stop();

    // How long the service may take to answer. To be set before the first command.
    std::chrono::milliseconds answerTimeout = std::chrono::seconds(30);
    std::chrono::milliseconds messageTimeout = std::chrono::seconds(10); ///< of a chat message

    // Provisioning
    static std::string mergeSchema(const std::string& serverData, const std::string& clientSchema,
                                   const std::string& translation);
    static std::string translateSchema(std::string schema, const std::string& translation);
    static void setJsonValueByKeyAPath(nlohmann::json& schema, const std::string& keyPath, const nlohmann::json& value);
    static bool constrantsVerify(const nlohmann::json& item, const nlohmann::json& value);
    static std::string getOptsEditable(const std::string& serverData, const std::string& localOptions);

    // Update
    std::string updateNecessity(const nlohmann::json& verdict);
    std::string updateResources(bool& needDownload);

    // Results of transfers
    void downloadFinished(const std::string& msgId, const std::string& localPath) override;
    void downloadProgress(const std::string& msgId, std::int64_t now, std::int64_t total) override;
    void downloadError(const std::string& msgId, const std::string& type, const std::string& msg) override;
    void downloadThumbnailPicFinished(const std::string& msgId, const std::string& localPath) override;
    void downloadThumbNailPicError(const std::string& msgId, const std::string& type, const std::string& msg) override;
    void uploadFinished(const std::string& msgId, const std::string& fileId, const std::string& fileKey) override;
    void uploadProgress(const std::string& msgId, std::int64_t now, std::int64_t total) override;
    void uploadError(const std::string& msgId, const std::string& type, const std::string& msg) override;

private:
    using json = nlohmann::json;

    struct Request
    {
        std::uint64_t ticket;
        std::string data;
    };

    /// The end of the wait for an answer.
    struct Deadline
    {
        std::string id;
        std::uint64_t ticket = 0;
        const char* error = nullptr; ///< the name of an SDK error
    };

    /// The update package, as far as it is known.
    struct Update
    {
        std::string path;     ///< of the package file
        std::string address;  ///< where the service offers it
        std::string platform; ///< of the client
    };

    using Handler = void (WqIMSDK_private::*)(const std::string& type, const std::string& data);
    static Handler handlerOf(const std::string& type);

    // Commands
    void Command_createEncryptoSDK(const std::string& type, const std::string& data);
    void getEncryptAuthCode(const std::string& type, const std::string& data);
    void sendMessage(const std::string& type, const std::string& data);
    void getUpdateInfo(const std::string& type, const std::string& data);
    void getUpdateInfoBeforeLogin(const std::string& type, const std::string& data);
    void getUpdateResources(const std::string& type, const std::string& data);
    void cancelUpdate(const std::string& type, const std::string& data);
    void uploadFile(const std::string& type, const std::string& data);
    void downloadFile(const std::string& type, const std::string& data);
    void downloadThumbnail(const std::string& type, const std::string& data);

    // Requests and their answers
    void request(const std::string& type, const std::string& data);
    std::string nextId(const std::string& type);
    Deadline expect(const std::string& id, const std::string& data);
    void giveUp(Deadline deadline, const char* error, std::chrono::milliseconds wait = {});
    void refuse(const std::string& id, const std::string& data, const char* error);
    std::optional<std::string> takeRequest(const std::string& id, std::uint64_t ticket = 0);
    void watchDeadlines();
    void onConnectionClosed();
    void fail(const std::string& id, const std::string& data, const std::string& error);
    void onAnswer(json frame);
    void answer(const std::string& id, const std::string& data, json frame);

    // Calls of the listener. What it throws ends here.
    using Report = void (QORCLOUD::IMSDK::Listener::*)(const std::string& name, const std::string& json);
    void tell(Report report, const std::string& name, const std::string& json);
    void notifyCommand(const std::string& command, const json& record);
    void notifyEvent(const std::string& event, const json& elements);

    json resultOf(const std::string& command, const std::string& data, json frame);
    json provision(const json& frame) const;
    std::string updateInfo(const json& frame);

    // Events
    void onSignedIn(const json& frame);
    void onEvent(json& frame);
    void onChatEvent(const std::string& name, json& elements);
    void decode(json& message);

    void noteUpdate(const json& input);

    const QORCLOUD::IMSDK::INFO m_info;
    std::atomic<QORCLOUD::TransSDK*> m_trans = nullptr;
    std::atomic<QORCLOUD::IMSDK::Listener*> m_listener = nullptr;
    cryptoSDK m_crypto{{}};

    std::mutex m_lock; ///< guards all up to the next blank line
    std::string m_userId;
    std::string m_clientId;
    std::multimap<std::string, Request> m_reqdata; ///< by request id; of several with one id, the oldest is first
    std::int32_t m_counter = 0;
    std::uint64_t m_ticket = 0;
    Update m_update;

    Qor::Utils::DelayedQueue<Deadline> m_deadlines;
    std::thread m_clock;
    QORCLOUD::IM::FileManager m_files{*this};
};
