#include "qorconfsdkprivate.h"

#include "qorjson.h"
#include "xtimer.h"

using namespace Qor;
using namespace QORCLOUD;

void QorConfSDKPrivate::sendCommand(const std::string& type, const std::string& data)
{
    QOR_INFO("ConfSDK::sendCommand, type={}, data={}", type, Json::masked(data));
    const auto engine = _avsdk.load();
    if (type == CONF::STARTCONF) {
        Utils::XTimer::add_timer_task(0, [this](const std::string&) { failCall(); });
    } else if (type == CONF::REJECTCONF) {
        QOR_WARN("Warning: invalid op in current state!");
    } else if (type == CONF::LEAVECONF && engine) {
        engine->leave();
    } else if (type == CONF::ENDCONF && engine) {
        engine->endMeeting();
    } else if (type != CONF::LEAVECONF && type != CONF::ENDCONF) {
        m_channel.sendCommand(type, data);
    }
}

// Calls can't be placed yet: the application hears what it hears of any call that fails.
void QorConfSDKPrivate::failCall()
{
    const std::string reason = CONFNOTIFY::EXCPT_REASON_JOIN_MEETING_FAILED;
    post_lsn_onNotify("CONF", CONFNOTIFY::INTERNAL_EXCEPTION_IN_MEETING,
                      Json::dump({{"type", reason},
                                  {"errMsg", getErrMsgFromId(reason)},
                                  {"result", 999},
                                  {"reason", nlohmann::json::array()}}));
    post_lsn_onNotify("AV", "onCallEnd", Json::dump({{"result", 0}}));
}

void QorConfSDKPrivate::onCtrlCommand(const std::string& type, const std::string& data)
{
    QOR_DEBUG("onCtrlCommand type={}", type);
    if (type != "login_info") {
        post_lsn_onReply("CONF", type, data);
        return;
    }
    const auto login = Json::parse(data);
    {
        const std::lock_guard lock(m_mutex);
        m_myInfo.user_id = Json::text(login, "userid", m_myInfo.user_id);
        m_myInfo.tenant_id = Json::text(login, "tenantId", m_myInfo.tenant_id);
    }
    // There is no call server to register with yet, so nothing has to be waited for.
    post_lsn_onNotify("CONF", CONFNOTIFY::CALLSIGNAL_OK, {});
}
