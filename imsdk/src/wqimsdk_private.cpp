#include "wqimsdk_private.h"

#include "endthread.h"
#include "qorlogger.h"
#include "wqimsdkutils.h"

#include <algorithm>

using namespace QORCLOUD;
using namespace std::chrono_literals;
using Qor::Json::text;

WqIMSDK_private::WqIMSDK_private(IMSDK::INFO info)
    : m_info{info.OSVersion, info.APPVersion, info.MobileIMEI, info.Language.empty() ? "zh_cn" : info.Language}
    , m_clock([this] { watchDeadlines(); })
{
}

WqIMSDK_private::~WqIMSDK_private()
{
    stop();
}

void WqIMSDK_private::setTrans(TransSDK* trans)
{
    if (auto* former = m_trans.exchange(trans)) {
        former->removeQorProcess(this);
    }
    if (trans) {
        trans->addQorProcess(this);
    }
}

void WqIMSDK_private::stop()
{
    setTrans(nullptr);
    m_files.stop();
    m_deadlines.stop();
    IM::endThread(m_clock);
    m_listener = nullptr;
}

WqIMSDK_private::Handler WqIMSDK_private::handlerOf(const std::string& type)
{
    static const auto& handlers = *new std::map<std::string, Handler>{
        {IM::USER::CREATEENCRYPTESDK, &WqIMSDK_private::Command_createEncryptoSDK},
        {IM::USER::GETENCRYPTOAUTHCODE, &WqIMSDK_private::getEncryptAuthCode},
        {IM::USER::GETUPDATEINFO, &WqIMSDK_private::getUpdateInfo},
        {IM::USER::GETUPDATEINFOBEFORELOGIN, &WqIMSDK_private::getUpdateInfoBeforeLogin},
        {IM::USER::GETUPDATERESOURCES, &WqIMSDK_private::getUpdateResources},
        {IM::USER::SETUPDATECANCEL, &WqIMSDK_private::cancelUpdate},
        {IM::CHAT::SENDMESSAGE, &WqIMSDK_private::sendMessage},
        {IM::CHAT::UPLOADFILE, &WqIMSDK_private::uploadFile},
        {IM::CHAT::DOWNLOADFILE, &WqIMSDK_private::downloadFile},
        {IM::CHAT::DOWNLOADThumbnailPIC, &WqIMSDK_private::downloadThumbnail},
    };
    const auto found = handlers.find(type);
    return found == handlers.end() ? &WqIMSDK_private::request : found->second;
}

void WqIMSDK_private::sendCommand(const std::string& type, const std::string& data)
{
    if (!m_trans) {
        return;
    }
    QOR_DEBUG("WqIMSDK_private::sendCommand : type={}, {} bytes", type, data.size());
    (this->*handlerOf(type))(type, data);
}

void WqIMSDK_private::Command_createEncryptoSDK(const std::string&, const std::string&)
{
    json input;
    {
        const std::lock_guard lock(m_lock);
        input = {{"client_id", m_clientId}, {"userid", m_userId}};
    }
    request(IM::USER::GETENCRYPTOAUTHCODE, Qor::Json::dump(input));
}

void WqIMSDK_private::getEncryptAuthCode(const std::string& type, const std::string& data)
{
    const auto clientId = text(Qor::Json::parse(data), "client_id");
    if (!clientId.empty()) {
        const std::lock_guard lock(m_lock);
        m_clientId = clientId;
    }
    request(type, data);
}

void WqIMSDK_private::sendMessage(const std::string& type, const std::string& data)
{
    // What is meant to be encrypted never leaves as plain text.
    const bool encrypt = Qor::Json::flag(Qor::Json::parse(data), "encrypto");
    encrypt ? refuse(nextId(type), data, "SDK_UNIMPLEMENT") : request(type, data);
}

void WqIMSDK_private::request(const std::string& type, const std::string& data)
{
    const std::string id = WqIMSDKUtils::isWhiteboard(type) ? type : nextId(type);
    const auto build = WqIMSDKUtils::builderOf(type);
    const std::string frame = build ? build(id, data) : std::string();
    if (frame.empty()) {
        return refuse(id, data, build ? "SDK_PARAMETER_ERROR" : "SDK_UNIMPLEMENT");
    }
    const auto deadline = expect(id, data); // before the sending: the answer may be quicker than this thread
    TransSDK* trans = m_trans;
    if (trans && trans->sendTextMessage(frame)) {
        giveUp(deadline, "SDK_NETWORK_TIMEOUT", type == IM::CHAT::SENDMESSAGE ? messageTimeout : answerTimeout);
    } else {
        giveUp(deadline, "SDK_SERVICE_NOT_REACHABLE");
    }
}

void WqIMSDK_private::refuse(const std::string& id, const std::string& data, const char* error)
{
    QOR_WARN("{} isn't sent: {}", id, error);
    giveUp(expect(id, data), error);
}

std::string WqIMSDK_private::nextId(const std::string& type)
{
    const std::lock_guard lock(m_lock);
    m_counter = m_counter == INT32_MAX ? 0 : m_counter + 1;
    return type + "@" + std::to_string(m_counter);
}

WqIMSDK_private::Deadline WqIMSDK_private::expect(const std::string& id, const std::string& data)
{
    const std::lock_guard lock(m_lock);
    m_reqdata.emplace(id, Request{++m_ticket, data});
    return {id, m_ticket};
}

/// Answers with an error after this time, unless the service has answered.
void WqIMSDK_private::giveUp(Deadline deadline, const char* error, std::chrono::milliseconds wait)
{
    deadline.error = error;
    m_deadlines.put(std::move(deadline), Qor::Utils::DQClock::now() + wait);
}

void WqIMSDK_private::watchDeadlines()
{
    for (Deadline deadline; m_deadlines.take(deadline);) {
        if (const auto data = takeRequest(deadline.id, deadline.ticket)) {
            fail(deadline.id, *data, deadline.error);
        }
    }
}

/// The request with this ticket, or the oldest with this id.
std::optional<std::string> WqIMSDK_private::takeRequest(const std::string& id, std::uint64_t ticket)
{
    const std::lock_guard lock(m_lock);
    const auto [first, last] = m_reqdata.equal_range(id);
    const auto found =
        std::find_if(first, last, [ticket](const auto& request) { return !ticket || request.second.ticket == ticket; });
    if (found == last) {
        return {};
    }
    auto data = std::move(found->second.data);
    m_reqdata.erase(found);
    return data;
}

void WqIMSDK_private::tell(Report report, const std::string& name, const std::string& json)
{
    IMSDK::Listener* listener = m_listener;
    if (!listener) {
        return;
    }
    try {
        (listener->*report)(name, json);
    } catch (const std::exception& error) {
        QOR_ERROR("the listener failed at {}: {}", name, error.what());
    }
}

void WqIMSDK_private::notifyCommand(const std::string& command, const json& record)
{
    tell(&IMSDK::Listener::onIMCommand, command, Qor::Json::dump(record));
}

void WqIMSDK_private::notifyEvent(const std::string& event, const json& elements)
{
    tell(&IMSDK::Listener::onIMNotify, event, Qor::Json::dump(elements));
}
