#include "base64.h"
#include "qorlogger.h"
#include "wqimsdk_private.h"
#include "wqimsdkutils.h"

#include <algorithm>
#include <array>
#include <utility>

using namespace QORCLOUD;
using nlohmann::json;
using Qor::Json::text;

namespace {

bool startsWith(const std::string& text, const std::string& start)
{
    return text.compare(0, start.size(), start) == 0;
}

bool endsWith(const std::string& text, const std::string& end)
{
    return text.size() >= end.size() && text.compare(text.size() - end.size(), end.size(), end) == 0;
}

std::optional<std::string> decoded(const std::string& text)
{
    try {
        return base64_decode(text);
    } catch (const std::runtime_error&) {
        return {};
    }
}

const json& listOf(const json& element)
{
    return Qor::Json::array(element, "data");
}

bool carriesMessages(const json& element)
{
    static constexpr std::array events{"receive-message", "get-offline-messages", "load-missed-messages"};
    return std::find(events.begin(), events.end(), text(element, "event")) != events.end();
}

} // namespace

void WqIMSDK_private::onProcess(const std::string& type, const std::string& json)
{
    if (type != TRANS::TEXTMESSAGE_PROCESS) {
        return;
    }
    try {
        auto frame = Qor::Json::parse(json);
        const auto kind = text(frame, "msg");
        if (kind == "internal_info") {
            onSignedIn(frame);
        } else if (kind == "connect_closed") {
            onConnectionClosed();
        } else if (kind == "result" && m_listener) {
            onAnswer(std::move(frame));
        } else if (kind == "changed" && m_listener) {
            onEvent(frame);
        }
    } catch (const std::exception& error) {
        QOR_ERROR("a server message of {} bytes was dropped: {}", json.size(), error.what());
    }
}

void WqIMSDK_private::onSignedIn(const json& frame)
{
    const auto userId = text(frame, "userid");
    auto server = text(frame, "fileserver");
    if (server.empty()) {
        server = text(frame, "loginServer");
    }
    if (startsWith(server, "wss://")) {
        server.replace(0, 3, "https");
    }
    if (!server.empty() && !startsWith(server, "https://")) {
        QOR_ERROR("the file server has no TLS: nothing is sent there");
        server.clear();
    }
    {
        const std::lock_guard lock(m_lock);
        m_userId = userId;
    }
    m_files.updateAuth(server, userId, text(frame, "token"));
}

/// No answer comes any more. A request that went on waiting would take the answer to the next one with its id.
void WqIMSDK_private::onConnectionClosed()
{
    std::map<std::uint64_t, std::pair<std::string, std::string>> lost; // by ticket: as they were asked
    {
        const std::lock_guard lock(m_lock);
        for (auto& [id, request] : std::exchange(m_reqdata, {})) {
            lost[request.ticket] = {id, std::move(request.data)};
        }
    }
    for (const auto& [ticket, request] : lost) {
        fail(request.first, request.second, "SDK_SERVICE_NOT_REACHABLE");
    }
}

void WqIMSDK_private::fail(const std::string& id, const std::string& data, const std::string& error)
{
    answer(id, data, {{"msg", "result"}, {"id", id}, {"type", error}, {"errMsg", getErrMsgFromId(error)}});
}

void WqIMSDK_private::onAnswer(json frame)
{
    const auto id = text(frame, "id");
    if (const auto data = takeRequest(id)) {
        answer(id, *data, std::move(frame));
    }
}

void WqIMSDK_private::answer(const std::string& id, const std::string& data, json frame)
{
    const auto command = WqIMSDKUtils::isWhiteboard(id) ? id : id.substr(0, id.find('@'));
    QOR_DEBUG("id={}, type={}", id, text(frame, "type"));
    if (command != IM::USER::GETENCRYPTOAUTHCODE) { // which concerns the encryption library alone
        notifyCommand(command, {{"reqdata", data}, {"result", resultOf(command, data, std::move(frame))}});
    }
}

json WqIMSDK_private::resultOf(const std::string& command, const std::string& data, json frame)
{
    const bool success = text(frame, "type") == "SUCCESS";
    if (command == IM::USER::GETUPDATEINFO) {
        return success ? updateInfo(frame) : "";
    }
    if (command == IM::USER::GETPROVISION) {
        return success ? provision(frame) : "";
    }
    if (command == IM::USER::GETADVOPTION) {
        return success ? getOptsEditable(Qor::Json::dump(Qor::Json::member(frame, "data")),
                                         text(Qor::Json::parse(data), "optionsFile"))
                       : "";
    }
    if (WqIMSDKUtils::isWhiteboard(command) && Qor::Json::member(frame, "result").is_string()) {
        return frame["result"];
    }
    return frame;
}

void WqIMSDK_private::onEvent(json& frame)
{
    // Conference, device and session events are reported by the libraries that they concern.
    static constexpr std::array elsewhere{"confmanager_event", "devicemgr_event", "trans_server_autonomy"};
    if (text(frame, "collection") != "stream-quivvel-notify-user") {
        return;
    }
    const auto& fields = Qor::Json::member(frame, "fields");
    const auto name = text(fields, "eventName");
    const auto ends = [&](const char* end) { return endsWith(name, end); };
    if (name.empty() || !Qor::Json::member(fields, "args").is_array() ||
        std::any_of(elsewhere.begin(), elsewhere.end(), ends)) {
        return;
    }
    auto& elements = frame["fields"]["args"];
    QOR_DEBUG("event={}, {} elements", name, elements.size());
    if (endsWith(name, "chatmanager_event") && std::any_of(elements.begin(), elements.end(), carriesMessages)) {
        onChatEvent(name, elements);
    } else {
        notifyEvent(name, elements);
    }
}

void WqIMSDK_private::onChatEvent(const std::string& name, json& elements)
{
    for (auto& element : elements) {
        if (carriesMessages(element)) {
            decode(element);
            if (!listOf(element).empty()) {
                for (auto& message : element["data"]) {
                    decode(message);
                }
            }
        }
        notifyEvent(name, json::array({element}));
    }
}

/// Opens the texts that were packed for the way. What can't be opened stays as it came.
void WqIMSDK_private::decode(json& message)
{
    constexpr std::size_t marker = 5;
    for (const char* name : {"msg", "userData"}) {
        const auto packed = text(message, name);
        if (startsWith(packed, "%_$_#")) {
            if (const auto plain = decoded(packed.substr(marker))) {
                message[name] = *plain;
            }
        } else if (startsWith(packed, "#_$_%")) {
            const auto bytes = decoded(packed.substr(marker)).value_or("");
            const auto plain = m_crypto.decrypt(text(message, "rid").substr(0, 14), bytes);
            message[name] = plain;
            if (plain.empty()) {
                message["msgType"] = 444; // "couldn't be decrypted"
            }
        }
    }
}
