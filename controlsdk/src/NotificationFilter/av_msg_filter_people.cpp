/*
 * Follows who enters, leaves, waits or is renamed, and hands it to the agent, to the server as an
 * event about a device, or to the running H.323 callout. The engine's user id links these: the
 * agent looks up its endpoint by it, and the callout and the server's events take it as a number.
 * Most of these notifications end here, and only those about the waiting room and about names can
 * go on to the application.
 */
#include "av_msg_filter.h"
#include "h323callout.h"
#include "qorconfsdkprivate.h"
#include "qorjson.h"
#include "qvagent.h"

#include <strings.h>

using namespace Qor;
using Filter = AvNotificationFilter;

// The whole id has to match, but case doesn't matter: "Tarvex" counts, "tarvex2" doesn't.
bool isOwnClient(const std::string& participantId)
{
    return strcasecmp(participantId.c_str(), "tarvex") == 0;
}

/// The server knows those who came with one of its own clients. Of all the others the host tells it.
bool Filter::avfilter_onUserJoin(Notification& notification)
{
    const json& user = notification.members;
    const auto userid = notification.userid();
    if (auto* agent = m_core.getQVAgent()) {
        agent->avUserJoin(user);
    }
    // The agent has been told by now, since every client keeps its own list of people; the event
    // for the server is left to the host.
    if (!m_core.checkIsHost()) {
        return false;
    }
    const bool isPhone = Json::flag(user, "isPurePhoneUser");
    const bool isH323 = Json::flag(user, "isH323User");
    json fields = {{"deviceName", Json::text(user, "username")},
                   {"joinPassword", m_core._conf.passcode},
                   {"purePhoneUser", isPhone},
                   {"h323User", isH323},
                   {"interpreter", Json::flag(user, "isInterpreter")},
                   {"inWaitingRoom", Json::flag(user, "isInWaitingRoom")}};
    // Only somebody who is neither a phone nor an H.323 device is checked for an own client, and
    // "participantID" must be there for him. The callout is asked only about an H.323 device, and
    // its refusal stops the event. Somebody flagged as both counts as a phone, so the callout
    // isn't asked.
    if (!isPhone && !isH323) {
        if (isOwnClient(notification.text("participantID"))) {
            return false;
        }
        fields["qvUser"] = true;
    } else if (!isPhone && !m_core.callout->onDeviceJoin(userid)) {
        return false;
    }
    sendLegacyEvent("JOIN", userid, std::move(fields));
    return false;
}

bool Filter::avfilter_onUserLeft(Notification& notification)
{
    if (auto* agent = m_core.getQVAgent()) {
        agent->avUserLeft(notification.members);
    }
    sendLegacyEvent("LEAVE", notification.userid(), json::object());
    return false;
}

void Filter::sendLegacyEvent(const char* kind, std::int64_t userid, json fields)
{
    // The event is wrapped twice: the outer "params" holds the kind, such as "JOIN", and an inner
    // "params" with these fields. The id goes out as a number, not as the engine's text.
    fields["sdkUserId"] = userid;
    fields["conferenceDialNumber"] = m_core._conf.dialnum;
    m_core.channel.sendEvent("MQ_CALLMASTER_DEVICE_EVENT",
                             {{"event", "legacy_device_event"}, {"params", {{"event", kind}, {"params", fields}}}});
}

bool Filter::avfilter_onWatingRoomUser(Notification& notification)
{
    auto* agent = m_core.getCCAgentService();
    const auto userid = notification.text("userid");
    const auto endpoint = agent ? agent->getEPStatusByExternalId(userid) : std::nullopt;
    // Also catches a missing agent, so the pointer can be used below without another check.
    if (!endpoint) {
        QOR_ERROR("No user with externalGuid-{}", userid);
        return false;
    }
    // The listeners get a text of their own, with the endpoint's id and display name in place of
    // the engine's.
    auto named = Json::dump({{"userid", endpoint->epId}, {"name", endpoint->displayName}});
    agent->passThroughNotification(notification.group, notification.type, named);
    return true;
}

bool Filter::avfilter_onUserNameChanged(Notification& notification)
{
    const auto userid = Json::text(notification.members, "userid");
    const auto name = Json::text(notification.members, "name");
    // These two are read without throwing, so an incomplete notification is caught here, before an
    // empty name can replace a known one in the agent.
    if (userid.empty() || name.empty()) {
        QOR_ERROR("invalid msg. av_uid={}, new_name={}", userid, name);
        return false;
    }
    if (auto* agent = m_core.getQVAgent()) {
        agent->userNameChanged(userid, name);
    }
    return true;
}

bool Filter::avfilter_onH323DeviceJoin(Notification& notification)
{
    // Answers the callout command that "cmdId" names with the id that the device has in the
    // engine.
    m_core.callout->respond(notification.text("cmdId"), "OK", notification.userid());
    return false;
}

bool Filter::onH323CalloutStatusNotifyConfSdk(Notification& notification)
{
    m_core.callout->onStatus(notification.text("status"));
    return false;
}
