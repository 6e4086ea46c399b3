/*
 * Describes endpoints as JSON and sends their changes two ways: to the server as a report on the
 * whole conference, and to an application with its own meeting window as a notification. Callers
 * first gather changes in an array with addChange() and then pass it to announce(), report() or
 * both. The people and the options come from the agent, and the conference id is read from the
 * core at the time of sending.
 */
#include "portalreporter.h"

#include "ccmanager_internal.h"
#include "qorconfsdkprivate.h"
#include "qorjson.h"

using namespace Qor;
using namespace QORCLOUD;
using nlohmann::json;

// The role is a single value, so "isHost" and "isCohost" are never both true; either of them makes
// an operator.
json buildSingleNotifyEp(const CC_AGENT::EPStatus& endpoint)
{
    const bool isHost = endpoint.role == CC_AGENT::HOST;
    const bool isCohost = endpoint.role == CC_AGENT::COHOST;
    return {{"externalDeviceId", endpoint.epId},
            {"isOperator", isHost || isCohost},
            {"adminMute", endpoint.AudioStatus.muted},
            {"videoMute", endpoint.VideoStatus.muted},
            {"isHost", isHost},
            {"isCohost", isCohost}};
}

PortalReporter::PortalReporter(QorConfSDKPrivate& core)
    : m_core(core)
{
}

json PortalReporter::buildWholeReport(const json& endpoints) const
{
    auto* agent = m_core.getCCAgentService();
    if (!agent) {
        return nullptr;
    }
    const std::string& confid = m_core._conf.confid;
    auto options = agent->getConfOption(confid);
    // When the agent has no options under this id, those under an empty id are tried. If these are
    // missing too, "muteAll" and "locked" are false.
    if (!options) {
        options = agent->getConfOption({});
    }
    json list = endpoints;
    if (list.empty()) {
        list = json::array();
        for (const auto& endpoint : agent->getEPStatus(confid)) {
            list.push_back(buildSingleNotifyEp(endpoint));
        }
    }
    return {{"conferenceId", confid},
            {"allowUnmute", true},
            {"muteAll", options && options->muteOnEntry},
            {"locked", options && options->locked},
            {"endpoints", std::move(list)}};
}

bool PortalReporter::addChange(json& changes, const std::string& avUserId, const char* action, bool value) const
{
    auto* agent = m_core.getCCAgentService();
    const auto endpoint = agent ? agent->getEPStatusByExternalId(avUserId) : std::nullopt;
    if (!endpoint) {
        QOR_WARN("getEPStatusByExternalId return invalid ep");
        return false;
    }
    json change = buildSingleNotifyEp(*endpoint);
    change["action"] = action;
    // Overwrites the member with the engine's value, because the agent's record may not have
    // caught up. With "adminMute" and true, an endpoint still recorded as unmuted goes out as
    // muted.
    change[action] = value;
    changes.push_back(std::move(change));
    return true;
}

void PortalReporter::report(const json& changes)
{
    // The check for an empty list matters: buildWholeReport() takes one to mean everybody, so a
    // change of nobody known would otherwise send the entire conference.
    if (!changes.empty() && !m_core._conf.confid.empty()) {
        m_core.channel.sendOwnRequest(CONF::SYNCCONTROLPANEL, buildWholeReport(changes));
    }
}

bool PortalReporter::isSyncing() const
{
    return m_core._conf.is_syncing && m_core.checkIsHost();
}

void PortalReporter::announce(const json& changes)
{
    if (!changes.empty()) {
        post({{"endpoints", changes}});
    }
}

void PortalReporter::announceLock(bool isLocked)
{
    post({{"action", "meetingLocked"}, {"isLock", isLocked}});
}

// Takes the message by value and adds the conference id to its own copy. Without a custom window
// nothing is posted.
void PortalReporter::post(json message)
{
    if (m_core.hasCustomUi()) {
        message["conferenceId"] = m_core._conf.confid;
        m_core.post_lsn_onNotify("CONF", CONFNOTIFY::ENPOINTCHANGED, Json::dump(message));
    }
}

void PortalReporter::onServerJoin(const json& endpoint)
{
    const auto known = m_core.getCCAgentService()->getEPStatusByEpId(Json::text(endpoint, "deviceId"));
    if (!known) {
        return;
    }
    json state = buildSingleNotifyEp(*known);
    json missed = json::array();
    // Each member in which the agent differs from the server's record becomes a change of its own.
    // If only "adminMute" differs, one entry is announced; if "isHost" differs too, there are two.
    // Every push stores a copy, so the next "action" doesn't touch the earlier entries.
    for (const char* action : {"adminMute", "videoMute", "isHost", "isCohost"}) {
        if (Json::flag(state, action) != Json::flag(endpoint, action)) {
            state["action"] = action;
            missed.push_back(state);
        }
    }
    announce(missed);
    // The report goes out even if nothing was missed, and carries the person's full state whatever
    // the action says.
    if (isSyncing()) {
        state["action"] = "adminMute";
        report(json::array({state}));
    }
}
