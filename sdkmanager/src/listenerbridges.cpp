/*
 * Passes the libraries' answers to the manager's reply() and their events to its notify(), and
 * picks out those that change the sign-in, the readiness flags or the device name. The conference
 * and media bridges update the manager before the application hears of it, while the transfer
 * bridge notifies first. Some events end here: the call-signal registration only sets a flag, and
 * a device-name or media event without the value it should carry is logged and dropped.
 */
#include "listenerbridges.h"

#include "qorjson.h"
#include "qorlogger.h"
#include "sdkmanagerprivate.h"

namespace QORCLOUD {

namespace {

using Qor::Json::json;

/// The server's answer to "getappinfo" without its envelope, or as it came when there is none.
std::string updateInfoOf(const std::string& reply)
{
    const auto envelope = Qor::Json::parse(reply);
    const auto& result = Qor::Json::member(envelope, "result");
    // An answer without a usable result goes to the application unchanged. A result of {"data":
    // {"a": 1}} gives {"a":1}.
    if (!result.is_object() || result.empty()) {
        QOR_ERROR("--- onCtrlCommand : Extract data field error! ---");
        return reply;
    }
    return Qor::Json::dump(Qor::Json::member(result, "data"));
}

} // namespace

void ListenerTransfer::onTransCommand(const std::string& type, const std::string& json)
{
    m_manager.reply("TRANSFER", type, json);
}

void ListenerTransfer::onTransNotify(const std::string& type, const std::string& json)
{
    m_manager.notify("TRANSFER", type, json);
    if (type == TRANS::LOGINSTATUS_OK) {
        m_manager.signedIn();
    } else if (type == TRANS::LOGINSTATUS_FAILED || type == TRANS::SERVERSTATUS_DISCONNECTD) {
        // A lost server connection counts as a sign-out, just like a failed login.
        m_manager.signedOut();
    } else if (type == TRANS::LOGINSTATUS_FAILED_TOKEN_NO_LONGER_VALID) {
        m_manager.forgetDeviceName();
    }
}

void ListenerConf::onCtrlCommand(const std::string& type, const std::string& data)
{
    QOR_DEBUG("-----onCtrlCommand : type {}, {} bytes------", type, data.size());
    if (type == CONF::GET_APP_INFO) {
        m_manager.reply("CONF", type, updateInfoOf(data));
        return;
    }
    if (type == CONF::UPDATEDEVICENAME) {
        const auto reply = Qor::Json::parse(data);
        const auto& name =
            Qor::Json::member(Qor::Json::object(Qor::Json::object(reply, "result"), "data"), "deviceName");
        if (name.is_string()) { // a refusal has none, and is an answer all the same
            // Stored before the reply goes out, so the manager has the new name when the
            // application gets the answer.
            m_manager.storeDeviceName(name.get<std::string>());
        }
    }
    m_manager.reply("CONF", type, data);
}

void ListenerConf::onCtrlNotify(const std::string& type, const std::string& data)
{
    if (type == CONFNOTIFY::CALLSIGNAL_OK) {
        m_manager.changeReadiness([](ReadyFlags& flags) { flags.callsignal_reg_ok = true; });
        return;
    }
    if (type == CONFNOTIFY::DEVICE_NAME_CHANGED) {
        const auto& name = Qor::Json::text(Qor::Json::parse(data), "deviceName");
        if (name.empty()) {
            QOR_ERROR("json ERROR! confsdk:{}, no deviceName, {} bytes", __func__, data.size());
            return;
        }
        m_manager.storeDeviceName(name);
    }
    m_manager.notify("CONF", type, data);
}

void ListenerIM::onIMCommand(const std::string& command, const std::string& json)
{
    m_manager.reply("IM", command, json);
}

void ListenerIM::onIMNotify(const std::string& event, const std::string& json)
{
    m_manager.notify("IM", event, json);
}

void ListenerAV::onNotify(std::string, std::string type, std::string data)
{
    if (type == "onLogin" || type == "onSdkReady") {
        const auto event = Qor::Json::parse(data);
        if (!Qor::Json::member(event, "result").is_number()) {
            QOR_ERROR("json ERROR! confsdk:{}, {} without a result, {} bytes", __func__, type, data.size());
            return;
        }
        // One path serves both flags: onLogin with result 0 sets av_login_ok, and with another
        // number clears it; onSdkReady does the same to av_init_ok.
        const auto flag = type == "onLogin" ? &ReadyFlags::av_login_ok : &ReadyFlags::av_init_ok;
        const bool good = Qor::Json::number(event, "result") == 0;
        m_manager.changeReadiness([=](ReadyFlags& flags) { flags.*flag = good; });
        // After a failed start, mediaServiceFailed() decides whether the application hears of it;
        // on false the event ends here.
        if (type == "onSdkReady" && good) {
            m_manager.mediaServiceReady();
        } else if (type == "onSdkReady" && !m_manager.mediaServiceFailed()) {
            return;
        }
    } else if (type == "onSdkInitFailed") {
        if (!m_manager.mediaServiceFailed()) {
            return;
        }
    } else if (type == "onLogout" || type == "onIdentityExpired") {
        // Only the login flag falls here; onAuthIdentityExpired below clears av_init_ok instead
        // and also tells the manager that the service has expired.
        m_manager.changeReadiness([](ReadyFlags& flags) { flags.av_login_ok = false; });
    } else if (type == "onAuthIdentityExpired") {
        m_manager.changeReadiness([](ReadyFlags& flags) { flags.av_init_ok = false; });
        m_manager.mediaServiceExpired();
    }
    // Types that aren't named above arrive here with nothing changed in the manager.
    m_manager.notify("AV", type, data);
}

void ListenerGUI::onGuiSdkNotify(const std::string&, const std::string& type, const std::string& data)
{
    m_manager.notify("GUI", type, data);
}

} // namespace QORCLOUD
