#include "controlsdk.h"

#include "confsdk_names.h"
#include "qorjson.h"
#include "qorlogger.h"
#include "wqconfsignaltojson.h"

#include <algorithm>
#include <cstring>

std::vector<std::string> ControlSDKTools::split(const std::string& text, char delimiter)
{
    std::vector<std::string> pieces(1);
    for (const char letter : text) {
        if (letter == delimiter) {
            pieces.emplace_back();
        } else {
            pieces.back() += letter;
        }
    }
    return pieces;
}

namespace QORCLOUD {

using namespace Qor;
using CtrlSDKUtils::WqCmdToJson;
using nlohmann::json;

namespace {

constexpr char UNREACHABLE[] = "SDK_SERVICE_NOT_REACHABLE";
constexpr std::size_t LARGE_MESSAGE = 4096; ///< bytes

} // namespace

ControlSDK::ControlSDK(Listner& listener, Gate& gate, timer::manager& timers)
    : m_listener(listener)
    , m_gate(gate)
    , m_timers(timers)
{
}

void ControlSDK::setQorTrans(TransSDK* trans)
{
    TransSDK* former = nullptr;
    {
        const Gate::Event event(m_gate);
        former = std::exchange(m_trans, trans);
        while (former != trans && !m_requests.empty()) {
            take(m_requests.begin());
        }
    }
    if (former == trans) {
        return;
    }
    if (former) {
        former->removeQorProcess(this);
    }
    if (trans) {
        trans->addQorProcess(this);
    }
}

void ControlSDK::setUserinfo(const CtrlSDKUtils::Identity& identity)
{
    m_identity = identity;
}

bool ControlSDK::isGuestLogined()
{
    return m_trans && m_trans->isGuestLogined();
}

// ---- Sending ----

bool ControlSDK::sendCommand(const std::string& type, const std::string& data)
{
    const Gate::Event event(m_gate);
    if (type == CONF::CONTROLCOMMANDRESP) {
        return send(data);
    }
    if (WqConfSignalToJson::isSignal(type)) {
        QOR_DEBUG("Confsdk - CallSignal dump={}", Json::masked(data));
        return send(WqConfSignalToJson::commonSend(type, data));
    }
    return ask({type, data});
}

void ControlSDK::sendOwnRequest(const char* type, const json& data)
{
    ask({type, Json::dump(data), true});
}

void ControlSDK::sendEvent(const char* queue, const json& payload)
{
    QOR_DEBUG("Client SDK ControlCommandResp:= {} {}", queue, Json::masked(payload));
    sendCommand(CONF::CONTROLCOMMANDRESP,
                WqConfSignalToJson::rabbitmqWrapper("id", {{"type", queue}, {"payload", payload}}));
}

void ControlSDK::sendCommandResponse(const char* queue, const std::string& cmdId, const char* retCode,
                                     const json& retData)
{
    sendEvent(queue, {{"cmdId", cmdId}, {"operator", "123"}, {"retCode", retCode}, {"retData", retData}});
}

bool ControlSDK::send(const std::string& frame)
{
    if (!m_trans) {
        QOR_ERROR("ControlSDK::sendCommand: there is no transport");
    }
    return m_trans && !frame.empty() && m_trans->sendTextMessage(frame) != 0;
}

bool ControlSDK::ask(const Request& request)
{
    const auto refuse = [&](const char* error) {
        m_timers.timeout([this, request, error] { fail(request, error); }, {});
        return false;
    };
    if (!WqCmdToJson::isRequest(request.type)) {
        return refuse("SDK_UNIMPLEMENT");
    }
    const auto frame = WqCmdToJson::build(request.type, request.data, m_identity);
    if (frame.empty()) {
        return refuse("SDK_PARAMETER_ERROR");
    }
    if (!send(frame)) {
        return refuse(UNREACHABLE);
    }
    const auto sent = m_requests.insert(m_requests.end(), request);
    sent->deadline = m_timers.timeout([this, sent] { fail(take(sent), "SDK_NETWORK_TIMEOUT"); }, answerTimeout);
    return true;
}

// ---- Answering ----

ControlSDK::Request ControlSDK::take(Requests::iterator request)
{
    m_timers.cancel(request->deadline);
    Request taken = std::move(*request);
    m_requests.erase(request);
    return taken;
}

void ControlSDK::answer(const Request& request, const json& result)
{
    if (const auto outcome = Json::text(result, "type"); outcome != "SUCCESS") {
        QOR_WARN("{} ends with {}", request.type, outcome);
        if (request.isOwn) {
            return;
        }
    }
    m_listener.onCtrlCommand(request.type, Json::dump({{"reqdata", request.data}, {"result", result}}));
}

void ControlSDK::fail(const Request& request, const std::string& error)
{
    answer(request, {{"msg", "result"}, {"id", request.type}, {"type", error}, {"errMsg", getErrMsgFromId(error)}});
}

// ---- Receiving ----

/// The messaging library's answers come by here too, and may have megabytes. Searching is far cheaper than parsing.
bool ControlSDK::isForeignAnswer(const std::string& text)
{
    const auto names = [&text](const std::string& word) {
        const auto quoted = '"' + word + '"';
        return memmem(text.data(), text.size(), quoted.data(), quoted.size()) != nullptr;
    };
    if (text.size() < LARGE_MESSAGE || names("changed") || names("internal_info")) {
        return false;
    }
    const Gate::Event event(m_gate);
    return std::none_of(m_requests.begin(), m_requests.end(),
                        [&names](const Request& request) { return names(request.type); });
}

void ControlSDK::onProcess(const std::string& type, const std::string& text)
{
    if (type != TRANS::TEXTMESSAGE_PROCESS || isForeignAnswer(text)) {
        return;
    }
    const auto message = Json::parse(text);
    const auto kind = Json::text(message, "msg");
    const Gate::Event event(m_gate);
    if (!m_trans) {
        return;
    }
    try {
        if (kind.empty()) {
            QOR_ERROR("ControlSDK::onProcess - data does NOT contain msg key! data={}", Json::masked(text));
        } else if (kind == "result") {
            onResult(message);
        } else if (kind == "changed") {
            onChanged(message);
        } else if (kind == "internal_info") {
            m_listener.onCtrlCommand("login_info", text);
        } else if (kind == "connect_closed") {
            failRequests();
            m_listener.onDisconnected(Json::text(message, "type") == "SUCCESS");
        }
    } catch (const std::exception& error) {
        QOR_ERROR("json ERROR! confsdk:{}, json error={}, data={}", __func__, error.what(), Json::masked(message));
    }
}

void ControlSDK::onResult(const json& message)
{
    const auto id = Json::text(message, "id");
    const auto oldest =
        std::find_if(m_requests.begin(), m_requests.end(), [&](const Request& request) { return request.type == id; });
    if (oldest != m_requests.end()) {
        answer(take(oldest), message);
    } else if (const auto method = WqConfSignalToJson::methodOf(id); !method.empty()) {
        m_listener.onSignalResult(method, Json::text(message, "type") == "SUCCESS");
    }
}

void ControlSDK::onChanged(const json& message)
{
    const auto collection = Json::text(message, "collection");
    if (collection != "stream-quivvel-notify-user" && collection != "stream-quivvel-notify-device") {
        QOR_ERROR("Unknown collection type: {}", collection);
        return;
    }
    const auto& fields = Json::object(message, "fields");
    if (fields.contains("eventName") && fields.contains("args")) {
        m_listener.onCtrlNotify(Json::text(fields, "eventName"), Json::dump(fields["args"]));
    }
}

void ControlSDK::failRequests()
{
    std::vector<Request> lost;
    while (!m_requests.empty()) {
        lost.push_back(take(m_requests.begin()));
    }
    for (const Request& request : lost) {
        fail(request, UNREACHABLE);
    }
}

} // namespace QORCLOUD
