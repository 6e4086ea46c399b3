// A chat with one person: each line that you type goes to them, and what they write appears here, also what they wrote
// while you were away. The SDK logs to standard output, therefore the chat is on standard error.
//
//     example https://localhost:8443 anna@harbour.test harbour u-ben > /dev/null
#include "sdkmanager.h"

#include <atomic>
#include <future>
#include <iostream>
#include <nlohmann/json.hpp>

using nlohmann::json;
auto& sdk = *QORCLOUD::SDKManager::getInstance();

struct Chat : QORCLOUD::SDKManager::Listener
{
    void onReply(const std::string&, const std::string& command, const std::string& data) override
    {
        if (command == "chat_sendMessage") {
            sent.set_value(json::parse(data)["result"]["type"] == "SUCCESS");
        }
    }

    void onNotify(const std::string& module, const std::string& type, const std::string& data) override
    {
        if (type == QORCLOUD::LOGINSTATUS_OK) { // at the start, and each time that a broken connection is back
            sdk.sendCommand("IM", "chat_getOfflineMessage", json{{"msgobj", {{"lsMsgTs", newest.load()}}}}.dump());
        }
        if ((type == QORCLOUD::LOGINSTATUS_OK || type == QORCLOUD::LOGINSTATUS_FAILED) && !answered.exchange(true)) {
            userId.set_value(json::parse(data).value("userid", ""));
        }
        for (const json& event : module == "IM" ? json::parse(data) : json()) {
            const bool missed = event.value("event", "") == "get-offline-messages";
            for (const json& message : missed ? event["data"] : json::array({event})) {
                if (!message.contains("u") || message.value("rid", "").find(partner) == std::string::npos) {
                    continue;
                }
                newest = message["ts"].get<std::int64_t>();
                std::cerr << message["u"].value("senderName", "") + ": " + message.value("msg", "") + '\n';
            }
        }
    }

    std::string partner;
    std::promise<std::string> userId;
    std::promise<bool> sent;
    std::atomic<bool> answered{false};
    std::atomic<std::int64_t> newest{0};
};

int main(int argc, char** argv)
{
    if (argc != 5) {
        return 2;
    }
    Chat chat;
    chat.partner = argv[4];
    sdk.setSDKListener(&chat);
    QORCLOUD::SDKINFO info;
    info.server = argv[1];
    info.writable_data_path = "/tmp/example-" + std::string(argv[2]);
    info.key = "demo-key";
    info.secret = "demo-secret";
    if (const int code = sdk.SDKInit(info)) {
        std::cerr << QORCLOUD::UTILS::getErrMsgFromId(code) << std::endl;
        return 1;
    }
    sdk.loginByPassword(info.server, "", argv[2], argv[3], "");
    const std::string me = chat.userId.get_future().get();
    for (std::string line; !me.empty() && std::getline(std::cin, line);) {
        const auto id = std::to_string(std::chrono::system_clock::now().time_since_epoch().count());
        const auto room = std::min(me, chat.partner) + std::max(me, chat.partner);
        chat.sent = {};
        sdk.sendCommand("IM", "chat_sendMessage", json{{"msgobj", {{"_id", id}, {"rid", room}, {"msg", line}}}}.dump());
        if (!chat.sent.get_future().get()) {
            std::cerr << "not sent: " << line << std::endl;
        }
    }
    return sdk.deinit();
}
