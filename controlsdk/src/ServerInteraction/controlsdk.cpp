#include "controlsdk.h"

#include "confsdk_names.h"
#include "qorjson.h"
#include "qorlogger.h"
#include "xtimer.h"

namespace QORCLOUD {

using namespace Qor;

ControlSDK::ControlSDK(Listner& listener)
    : m_listener(listener)
{
}

void ControlSDK::setQorTrans(TransSDK* trans)
{
    const auto former = m_trans.exchange(trans);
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

// No request is built yet, so each command is refused: later and on another thread, as an answer of the server comes.
void ControlSDK::sendCommand(const std::string& type, const std::string& data)
{
    if (!m_trans) {
        QOR_ERROR("ControlSDK::sendCommand: there is no transport, {} is dropped", type);
        return;
    }
    if (type == CONF::CONTROLCOMMANDRESP) { // is itself an answer
        return;
    }
    constexpr char REFUSAL[] = "SDK_UNIMPLEMENT";
    const nlohmann::json result{
        {"msg", "result"}, {"id", type}, {"type", REFUSAL}, {"errMsg", getErrMsgFromId(std::string(REFUSAL))}};
    Utils::XTimer::add_timer_task(
        0, [this, type](const std::string& reply) { m_listener.onCtrlCommand(type, reply); },
        Json::dump({{"reqdata", data}, {"result", result}}));
}

void ControlSDK::onProcess(const std::string& type, const std::string& json)
{
    if (type != TRANS::TEXTMESSAGE_PROCESS) {
        return;
    }
    const auto message = Json::parse(json);
    const auto kind = Json::text(message, "msg");
    if (kind.empty()) {
        QOR_ERROR("ControlSDK::onProcess - data does NOT contain msg key! data={}", Json::masked(json));
    } else if (kind == "internal_info") {
        m_listener.onCtrlCommand("login_info", json);
    } else if (kind == "changed") {
        onChanged(message);
    }
}

void ControlSDK::onChanged(const nlohmann::json& message)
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

} // namespace QORCLOUD
