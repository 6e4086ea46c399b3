/*
 * Works through a queue of calls to room devices, whose front entry is the call in progress. A
 * status report, a joining device or the timeout ends that call, and advance then removes it and
 * starts the next. The server's command is answered through respond, while failures are also told
 * to the application.
 */
#include "h323callout.h"

#include "qorconfsdkprivate.h"
#include "qorjson.h"

using namespace std::chrono_literals;

namespace {

constexpr auto CANCEL_TIME = 2s; ///< for an engine that says nothing of a cancelled call

} // namespace

H323Callout::H323Callout(QorConfSDKPrivate& core)
    : m_core(core)
{
}

void H323Callout::callH323device(H323DeviceInfo device)
{
    if (!m_core.isRunning() || !m_core.engine()) {
        return respond(device.cmdId, "FAILED", "H323Callout_Failed");
    }
    device_vector.push_back(std::move(device));
    // With others ahead of it, the device waits until advance reaches it.
    if (device_vector.size() == 1) {
        trueCallH323device();
    }
}

void H323Callout::onStatus(const std::string& status)
{
    if (status == "H323Callout_Ring" || status == "H323Callout_Success") {
        return;
    }
    // While cancelling, the timeout has already answered for this call, so the report merely moves
    // the queue on.
    if (!m_isCancelling) {
        fail(status);
    }
    advance();
}

bool H323Callout::onDeviceJoin(std::int64_t userid)
{
    if (std::exchange(last_h323_userid, userid) == userid) {
        return false;
    }
    if (device_vector.empty() || m_isCancelling) {
        return true;
    }
    // A copy, because advance removes the front entry and may already call the next device.
    const H323DeviceInfo device = device_vector.front();
    advance();
    // No server command waits for this call, so the join is reported as news instead.
    if (device.cmdId.empty()) {
        return true;
    }
    m_core.engine()->changeUserName(std::to_string(userid), device.deviceName, false);
    respond(device.cmdId, "OK", userid);
    return false;
}

void H323Callout::respond(const std::string& cmdId, const char* retCode, const nlohmann::json& retData)
{
    if (!cmdId.empty()) {
        m_core.channel.sendCommandResponse("MQ_CALLMASTER_CMD_RESP", cmdId, retCode, retData);
    }
}

void H323Callout::reset()
{
    // Emptied first, so that advance stops the timer and clears the flag without starting another
    // call.
    device_vector.clear();
    last_h323_userid = 0;
    advance();
}

void H323Callout::trueCallH323device()
{
    const H323DeviceInfo& device = device_vector.front();
    m_core.engine()->callH323device(device.deviceName, device.deviceIp, device.deviceType, device.cmdId);
    time_id = m_core.timers.timeout([this] { callh323timeoutFunc(); }, timeout);
}

void H323Callout::callh323timeoutFunc()
{
    m_core.engine()->cancelCallH323device();
    fail("H323Callout_Timeout");
    // The given-up device stays at the front, so new calls wait until the engine reports or
    // CANCEL_TIME has passed.
    m_isCancelling = true;
    time_id = m_core.timers.timeout([this] { advance(); }, CANCEL_TIME);
}

void H323Callout::fail(const std::string& status)
{
    if (!device_vector.empty()) {
        respond(device_vector.front().cmdId, "FAILED", status);
    }
    auto text = QORCLOUD::getErrMsgFromId(status);
    // An id that comes back unchanged counts as having no text, and the general failure text takes
    // its place.
    if (text == status) {
        text = QORCLOUD::getErrMsgFromId("H323Callout_Failed");
    }
    m_core.post_lsn_onNotify("AV", "onH323CalloutStatusNotify", Qor::Json::dump({{"status", text}}));
}

void H323Callout::advance()
{
    m_core.timers.cancel(std::exchange(time_id, timer::NONE));
    m_isCancelling = false;
    if (!device_vector.empty()) {
        device_vector.pop_front();
    }
    if (!device_vector.empty()) {
        trueCallH323device();
    }
}
