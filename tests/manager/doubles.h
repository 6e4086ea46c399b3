#pragma once

#include "confsdk.h"
#include "imsdk.h"
#include "sdkmanager.h"
#include "transsdk.h"

#include <condition_variable>
#include <filesystem>
#include <functional>
#include <gmock/gmock.h>
#include <map>
#include <mutex>
#include <nlohmann/json.hpp>

/// The libraries below the SDK manager: they write down what they are asked, and answer what a test lays down.
struct Libraries
{
    std::vector<std::string> calls; ///< "IM update_getprovision", "transport stop", in their order
    QORCLOUD::TRANSINFO info;       ///< the transport's latest settings
    std::string mediaSettings;
    std::string deviceName;

    QORCLOUD::TransSDK::Listener* transport = nullptr;
    QORCLOUD::IMSDK::Listener* messaging = nullptr;
    QORCLOUD::ConfSDK::Listener* conference = nullptr;
    QORCLOUD::AVSDK::Listener* media = nullptr;

    int authentication = 0;
    int mediaService = 0;
    bool hasWebsocket = true;
    std::string lastGet;
    std::string lastPost;
    /// The body that a GET of this address brings back.
    std::function<std::string(const std::string& url)> get;
    std::string post;

    void called(const std::string& call);
    std::size_t count(const std::string& call);

    std::mutex mutex; ///< guards the calls
};
extern Libraries libraries;

/// The service's envelope around the encrypted text.
std::string encrypted(const std::string& text);
std::string encrypted(const nlohmann::json& privacy);

/// What the application hears: "notify CONF onMeetingReady", "reply IM chat_sendMessage".
class Application : public QORCLOUD::SDKManager::Listener
{
public:
    void onReply(const std::string& module, const std::string& type, const std::string& data) override;
    void onNotify(const std::string& module, const std::string& type, const std::string& data) override;

    std::vector<std::string> heard();
    std::string dataOf(const std::string& call); ///< of the latest call of this name
    void forget();

    std::function<void(const std::string& call)> onCall;

private:
    void hear(const std::string& call, const std::string& data);

    std::mutex m_mutex;
    std::vector<std::pair<std::string, std::string>> m_calls;
};

/// The SDK manager with a folder of its own and a server that suits the desktop client.
class ManagerTest : public testing::Test
{
protected:
    ManagerTest();
    ~ManagerTest() override;

    int start();
    /// Everything that a user's meeting needs.
    void becomeReady();

    QORCLOUD::SDKManager& manager = *QORCLOUD::SDKManager::getInstance();
    Application application;
    nlohmann::json privacy{{"websocket", "wss://server.test/websocket"}, {"qvaddr", "qv.test"}, {"jwt", "token-qv"}};
    QORCLOUD::APPINFO appinfo;
    QORCLOUD::SDKINFO sdkinfo;
    std::filesystem::path folder;
};
