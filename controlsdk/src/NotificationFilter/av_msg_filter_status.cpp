/*
 * Carries the engine's reports on sound, picture, roles, sharing, recording and locking to the
 * agent, the application and the server. A handler usually tells the agent first, then collects
 * changes through the reporter, which looks people up in the agent, and publishes them together.
 * Whether the server hears of a change is decided for each kind separately. Where the application
 * gets the notification itself, the engine's user id may first be translated into a device id.
 */
#include "av_msg_filter.h"
#include "portalreporter.h"
#include "qorconfsdkprivate.h"
#include "qorjson.h"
#include "qvagent.h"

using namespace Qor;
using namespace QORCLOUD;
using namespace CC_AGENT;
using Filter = AvNotificationFilter;

namespace {

/// What a status of the engine means: who has switched what, and with which control.
struct Switch
{
    const char* status;
    // The state after the switch, not the one before it.
    bool isMuted;
    Role by;
    Command command;
};

// The first of each stands for every status that isn't listed.
constexpr Switch AUDIO[] = {
    {"Audio_UnMuted", false, PARTICIPANT, CMD_MUTE_AUDIO},  {"Audio_Muted", true, PARTICIPANT, CMD_MUTE_AUDIO},
    {"Audio_UnMuted_ByHost", false, HOST, CMD_MUTE_AUDIO},  {"Audio_Muted_ByHost", true, HOST, CMD_MUTE_AUDIO},
    {"Audio_UnMutedAll_ByHost", false, HOST, CMD_MUTE_ALL}, {"Audio_MutedAll_ByHost", true, HOST, CMD_MUTE_ALL},
};
// The host has no entry for switching a picture on, so such a status would fall back to the first,
// a participant's own unmuting.
constexpr Switch VIDEO[] = {
    {"Video_UnMute", false, PARTICIPANT, CMD_MUTE_VIDEO},
    {"Video_Mute", true, PARTICIPANT, CMD_MUTE_VIDEO},
    {"Video_Mute_ByHost", true, HOST, CMD_MUTE_VIDEO},
};

// The size is deduced, so that tables of different length can share the search. The result refers
// to an entry of the table itself and stays valid. "Audio_Muted_ByHost" finds the fourth entry of
// AUDIO: muted, by HOST, with CMD_MUTE_AUDIO.
template<std::size_t Count>
const Switch& switchOf(const std::string& status, const Switch (&table)[Count])
{
    for (const Switch& known : table) {
        if (status == known.status) {
            return known;
        }
    }
    return table[0];
}

} // namespace

bool Filter::avfilter_onUserAudioStatusChange(Notification& notification)
{
    json changes = json::array();
    // One notification can carry many people. The agent hears of each in turn, but the changes are
    // gathered and published once, so muting three known people makes one message with three
    // endpoints. An entry without its members throws, and then nothing is published.
    for (const json& change : notification.members.at("change_list")) {
        const auto userid = change.at("userid").get<std::string>();
        const Switch& audio = switchOf(change.at("audio_status").get<std::string>(), AUDIO);
        if (auto* agent = m_core.getQVAgent()) {
            agent->muteStatusChanged("audio", userid, audio.isMuted, audio.by, audio.command);
        }
        m_core.reporter->addChange(changes, userid, "adminMute", audio.isMuted);
    }
    publish(changes, m_core.reporter->isSyncing());
    return false;
}

bool Filter::avfilter_onUserVideoStatusChange(Notification& notification)
{
    const auto userid = notification.text("userid");
    // Despite its name, "muted" holds a status text such as "Video_Mute" and not a boolean.
    const Switch& video = switchOf(notification.text("muted"), VIDEO);
    if (auto* agent = m_core.getQVAgent()) {
        agent->muteStatusChanged("video", userid, video.isMuted, video.by, video.command);
    }
    json changes = json::array();
    m_core.reporter->addChange(changes, userid, "videoMute", video.isMuted);
    publish(changes, m_core.reporter->isSyncing());
    return false;
}

bool Filter::avfilter_onHostChangeNotification(Notification& notification)
{
    const auto host = notification.text("new_host_userid");
    auto* store = m_core.getCCAgentService();
    // Taken before hostStatusChanged(), after which the store may no longer name the former hosts.
    const auto formerHosts = store ? store->hosts() : std::vector<std::string>();
    // The local user has become the host himself.
    if (host == m_core._conf.av_userid) {
        if (!m_core.hasCustomUi()) {
            m_core.requestEndpoints();
        }
        m_core.turnAsController();
    }
    if (auto* agent = m_core.getQVAgent()) {
        agent->hostStatusChanged(host);
    }
    json changes = json::array();
    m_core.reporter->addChange(changes, host, "isHost", true);
    // If the host passes from A to B, B gets "isHost" true and A gets false. When the engine names
    // the same host again, he is skipped here, so that he isn't reported as host and non-host at
    // once.
    for (const auto& former : formerHosts) {
        if (former != host) {
            m_core.reporter->addChange(changes, former, "isHost", false);
        }
    }
    // Goes to the server whether or not it has asked for changes, unlike sound and picture.
    publish(changes, true);
    return true;
}

bool Filter::avfilter_onCoHostChangeNotification(Notification& notification)
{
    const auto userid = notification.text("userid");
    const bool isCohost = notification.flag("is_cohost");
    if (auto* agent = m_core.getQVAgent()) {
        agent->cohostStatusChanged(userid, isCohost);
    }
    json changes = json::array();
    m_core.reporter->addChange(changes, userid, "isCohost", isCohost);
    // Being the host is enough here; isSyncing() would also want the server to have asked.
    publish(changes, m_core.checkIsHost());
    return false;
}

// The reporter ignores an empty list on both ways, so callers needn't check whether anybody was
// known.
void Filter::publish(const json& changes, bool toServer)
{
    m_core.reporter->announce(changes);
    if (toServer) {
        m_core.reporter->report(changes);
    }
}

// The application gets the library's own message instead of the engine's, while the agent's
// listeners still get the original.
bool Filter::avfilter_onHostRequest(Notification& notification)
{
    const char* action = notification.type == "onHostRequestStartAudio" ? "requestStartAudio" : "requestStartVideo";
    m_core.post_lsn_onNotify("CONF", CONFNOTIFY::HOSTREQUEST, Json::dump({{"action", action}}));
    tellAgentListeners(notification);
    return false;
}

bool Filter::avfilter_onActiveSpeakerVideoUserChanged(Notification& notification)
{
    if (auto* agent = m_core.getQVAgent()) {
        agent->activeSpeakerChanged(notification.members);
    }
    const auto deviceId = deviceIdOf(notification.text("userid"));
    notification.members["deviceId"] = deviceId;
    notification.data = Json::dump(notification.members);
    // Somebody unknown to the agent has an empty device id, which an application drawing the
    // meeting itself couldn't match with anybody.
    return m_core.hasCustomUi() && !deviceId.empty();
}

bool Filter::avfilter_onSharingStatus(Notification& notification)
{
    const auto status = notification.text("status");
    const auto userid = notification.text("userid");
    if (auto* agent = m_core.getQVAgent()) {
        // Stands before the search for the device, so that the agent hears of the share even if
        // the notification is given up below.
        agent->shareStatusChanged(userid, status == "Sharing_View_Other_Sharing");
    }
    // Who comes back after a long break is somebody new, and hears of the end of the share that he had as his old self.
    const bool isOwn = status.rfind("Sharing_Self_", 0) == 0;
    // The own device id is taken from _myInfo and needs no lookup, so it is found even for an id
    // that the agent no longer knows.
    const auto deviceId = isOwn ? m_core._myInfo.device_id : deviceIdOf(userid);
    if (deviceId.empty()) {
        QOR_ERROR("avfilter_onSharingStatus error, userid={}, can NOT find devid", userid);
        return false;
    }
    notification.data = Json::dump({{"deviceid", deviceId}, {"result", 0}, {"status", status}});
    return true;
}

std::string Filter::deviceIdOf(const std::string& userid)
{
    auto* agent = m_core.getCCAgentService();
    const auto endpoint = agent ? agent->getEPStatusByExternalId(userid) : std::nullopt;
    return endpoint ? endpoint->epId : std::string();
}

bool Filter::avfilter_onCloudRecordingStatus(Notification& notification)
{
    syncConference("recordStatus", notification.flag("is_cloud_record"));
    return true;
}

bool Filter::avfilter_onMeetingLockedStatus(Notification& notification)
{
    const bool isLocked = notification.flag("lock");
    syncConference("isLock", isLocked);
    if (auto* agent = m_core.getQVAgent()) {
        agent->lockStatusChanged(m_core._conf.confid, isLocked);
    }
    m_core.reporter->announceLock(isLocked);
    return false;
}

// The name becomes a key of the request beside the fixed ones: "isLock" with true is sent as
// "isLock": true.
void Filter::syncConference(const char* name, bool value)
{
    m_core.channel.sendOwnRequest(CONF::SYNCDATA,
                                  {{"synctype", "conference"}, {"conferenceid", m_core._conf.confid}, {name, value}});
}

bool Filter::avfilter_onRecordPriviligeChanged(Notification& notification)
{
    if (auto* agent = m_core.getQVAgent()) {
        agent->localRecordPermissionsChanged(Json::flag(notification.members, "bCanRec"));
    }
    return tellAgentListeners(notification);
}
