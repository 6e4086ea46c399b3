/*
 * Turns what the engine and the server report into events for the store. A handler builds its
 * payload and gives it to post(), which queues it and has the store deal with it at once, so code
 * after a post() may read the new state. What the server says about an engine id is kept in
 * m_serverIds, and endpointOf() merges it into each endpoint built later, so either side may speak
 * first. Rights and options aren't kept here; they are asked from the engine each time they are
 * needed.
 */
#include "qvagent.h"

#include "avsdkwrapper_qv.h"
#include "featuresetting.h"
#include "qorjson.h"
#include "qorlogger.h"

#include <unordered_set>

using namespace CC_AGENT;
using namespace Qor;
using namespace QORCLOUD;
using Event = CCManagerEvent;

namespace {

// The host flag is tested first, so an attendee with both flags counts as HOST, and one with
// neither as PARTICIPANT.
Role GetRoleFromAttendeeStatus(const _st_AttendeeStatus& attendee)
{
    return attendee.isHost ? HOST : attendee.isCohost ? COHOST : PARTICIPANT;
}

// An empty result means that the id is missing; the callers then drop the message.
std::string useridOf(const nlohmann::json& user)
{
    const auto id = Json::text(user, "userid");
    if (id.empty()) {
        QOR_ERROR("Don't contain userid in json. {}", Json::masked(user));
    }
    return id;
}

/// What the engine answers at once; false or empty when there is none.
template<typename Result, typename... Parameters, typename... Arguments>
Result ask(ConfContext& context, Result (AVSDK::*question)(Parameters...), Arguments&&... arguments)
{
    // Result() is value-initialised, so a bool becomes false and a list empty. Out parameters
    // among the arguments then stay as the caller set them.
    const auto wrapper = context.engineWrapper();
    return wrapper ? wrapper->syncForward(question, std::forward<Arguments>(arguments)...) : Result();
}

std::optional<_st_AttendeeStatus> attendeeOf(ConfContext& context, const std::string& avUserId)
{
    _st_AttendeeStatus attendee;
    const auto engine = context.engine();
    // Without an engine, -1 takes the place of its answer, so both failures are logged alike and
    // end in an empty optional.
    if (const int result = engine ? engine->getAttendeeStatusByUserid(attendee, avUserId) : -1; result != 0) {
        QOR_ERROR("getAttendeeStatusByUserid failed, ret: {}", result);
        return {};
    }
    return attendee;
}

} // namespace

QVAgent::QVAgent(ConfContext& context, CCManagerInternal& store, std::shared_ptr<CCManagerEventQueue> queue)
    : m_context(context)
    , m_store(store)
    , m_queue(std::move(queue))
{
}

// The event has to be in the queue before the store is told to deal with it. postRoleChange()
// relies on the change being applied when this returns.
void QVAgent::post(Event::Kind kind, std::any payload, Id conferenceId)
{
    m_queue->push({kind, conferenceId, std::move(payload)});
    m_store.dealEventThread();
}

// Keyed by the engine's user id. Without an engine the map stays empty and the callers' loops do
// nothing.
std::map<std::string, _st_AttendeeStatus> QVAgent::attendees()
{
    std::map<std::string, _st_AttendeeStatus> all;
    ask(m_context, &AVSDK::getAllAttendeeStatus, all);
    return all;
}

// Until the server has named the device, the engine's id serves as epId, too. For the engine id
// "A" with the server's ids "7" and "9", externalId is "A", epId "7" and userId "9"; with no
// entry, epId is "A" and userId isn't set.
EPStatus QVAgent::endpointOf(const _st_AttendeeStatus& attendee, Id avUserId, Id conferenceId)
{
    EPStatus endpoint;
    endpoint.confId = conferenceId;
    endpoint.epId = endpoint.externalId = avUserId;
    endpoint.displayName = attendee.name;
    endpoint.role = GetRoleFromAttendeeStatus(attendee);
    endpoint.AudioStatus.muted = attendee.a_mute;
    endpoint.VideoStatus.muted = attendee.v_mute;
    if (const auto known = m_serverIds.find(avUserId); known != m_serverIds.end()) {
        endpoint.epId = known->second.deviceId;
        endpoint.userId = known->second.userId;
    }
    return endpoint;
}

// From the engine

void QVAgent::avInMeeting(Id conferenceId, Id localAvUserId, Id localDeviceId, Id localUserId)
{
    // Comes before the loop so that endpointOf() finds the local user's ids. An empty device id
    // isn't noted, as it would replace the epId with nothing.
    if (!localDeviceId.empty()) {
        m_serverIds[localAvUserId] = {localDeviceId, localUserId};
    }
    // Stays so if the engine's list lacks the local user, who then gets the smaller set of rights.
    auto localRole = PARTICIPANT;
    std::vector<EPStatus> endpoints;
    for (const auto& [id, attendee] : attendees()) {
        endpoints.push_back(endpointOf(attendee, id, conferenceId));
        if (id == localAvUserId) {
            // Needed even after endpointOf(), because without a device id nothing was noted in
            // m_serverIds.
            endpoints.back().userId = localUserId;
            localRole = endpoints.back().role;
        }
    }
    ConfOptions options;
    if (m_context.hasCustomUi()) {
        options = GenerateConfOptions(conferenceId);
    } else {
        options.confId = conferenceId;
        options.locked = ask(m_context, &AVSDK::isMeetingLocked);
    }
    // The role is passed as a copy, so moving the endpoints in the same call doesn't disturb it.
    post(Event::INIT_MEETING, Event::Meeting(std::move(endpoints), localAvUserId, localDeviceId, std::move(options),
                                             GeneratePermission(conferenceId, localAvUserId, localRole)));
}

void QVAgent::avUserJoin(const nlohmann::json& user)
{
    const auto id = useridOf(user);
    // Whoever is stored already isn't added twice; qorcloudEPListResponse() may have taken him
    // from the engine's list before this message came.
    if (id.empty() || m_store.getEPStatusByExternalId(id)) {
        return;
    }
    if (auto attendee = attendeeOf(m_context, id)) {
        // A name in the message goes before the one that the engine's attendee has.
        if (const auto name = Json::text(user, "username"); !name.empty()) {
            attendee->name = name;
        }
        post(Event::ADD_EP, endpointOf(*attendee, id, m_store.localEndpoint().confId));
    }
}

// The entry in m_serverIds stays, so someone who returns under the same engine id in this meeting
// has his device and account at once.
void QVAgent::avUserLeft(const nlohmann::json& user)
{
    if (const auto id = useridOf(user); !id.empty()) {
        post(Event::DEL_EP, id);
    }
}

void QVAgent::activeSpeakerChanged(const nlohmann::json& user)
{
    if (const auto id = useridOf(user); !id.empty()) {
        post(Event::ACTIVE_SPEAKER, id);
    }
}

void QVAgent::lockStatusChanged(Id conferenceId, bool locked)
{
    post(Event::LOCK_STATUS, locked, conferenceId);
}

void QVAgent::leaveConference()
{
    // Ids of this meeting mustn't be merged into the endpoints of the next.
    m_serverIds.clear();
    post(Event::CLEAR_ALL);
}

void QVAgent::muteStatusChanged(const std::string& type, Id avUserId, bool muted, Role role, Command command)
{
    post(Event::MUTE_STATUS, Event::Mute(type, avUserId, muted, role, command));
}

void QVAgent::localMediaDeviceChanged(const std::string& kind)
{
    post(Event::LOCAL_DEVICE_LIST, kind);
}

void QVAgent::localDefaultDeviceChanged(const std::string& kind, Id deviceId)
{
    post(Event::LOCAL_DEFAULT_DEVICE, Event::Text(kind, deviceId));
}

void QVAgent::hostStatusChanged(Id avUserId)
{
    postRoleChange(Event::HOST_CHANGED, avUserId);
}

void QVAgent::cohostStatusChanged(Id avUserId, bool isCohost)
{
    postRoleChange(Event::COHOST_CHANGED, Event::Switch(avUserId, isCohost));
}

// The local user's rights follow his role.
void QVAgent::postRoleChange(Event::Kind kind, std::any payload)
{
    // Read before post(), which applies the change. Comparing the stored role before and after
    // makes it unimportant whom the event names: the rights are built again only if the local
    // user's role has really moved.
    const auto before = m_store.localEndpoint().role;
    post(kind, std::move(payload));
    if (const auto local = m_store.localEndpoint(); local.role != before) {
        updatePermission(local.confId, local.externalId);
    }
}

void QVAgent::userNameChanged(Id avUserId, const std::string& name)
{
    post(Event::USER_NAME_CHANGED, Event::Text(avUserId, name));
}

void QVAgent::shareStatusChanged(Id avUserId, bool sharing)
{
    post(Event::SHARE_STATUS, Event::Switch(avUserId, sharing));
}

void QVAgent::localRecordPermissionsChanged(bool allowed)
{
    post(Event::LOCAL_RECORD_PERMISSION, allowed);
}

// From the server

void QVAgent::qorcloudEPListResponse(const nlohmann::json& endpoints)
{
    std::unordered_set<std::string> seen;
    if (endpoints.is_array()) {
        for (const auto& endpoint : endpoints) {
            // Of the ids A, B, A the first A counts and the second is skipped. Entries without an
            // id share the empty string, so just the first of them gets as far as the error log.
            if (seen.insert(Json::text(endpoint, "externalGuid")).second) {
                qorcloudPJoin(endpoint);
            }
        }
    }
    const auto conferenceId = m_store.localEndpoint().confId;
    // Runs after the server's ids are noted, so that whoever is added here from the engine's list
    // carries them from the start.
    for (const auto& [id, attendee] : attendees()) {
        if (!m_store.getEPStatusByExternalId(id)) {
            post(Event::ADD_EP, endpointOf(attendee, id, conferenceId));
        }
    }
}

// Adds nobody to the store. For someone the engine hasn't reported yet the ids wait in
// m_serverIds; for someone stored they are sent on as an update.
void QVAgent::qorcloudPJoin(const nlohmann::json& endpoint)
{
    const auto avUserId = Json::text(endpoint, "externalGuid");
    const ServerIds ids{Json::text(endpoint, "deviceId"), Json::text(endpoint, "userId")};
    if (avUserId.empty() || ids.deviceId.empty()) {
        QOR_ERROR("externalDeviceId is empty.");
        return;
    }
    m_serverIds[avUserId] = ids;
    // A repeated message with the same device id posts nothing.
    if (const auto stored = m_store.getEPStatusByExternalId(avUserId); stored && stored->epId != ids.deviceId) {
        post(Event::UPDATE_EP_IDS, Event::Ids(avUserId, ids.deviceId, ids.userId));
    }
}

// Rights and options

Permissions QVAgent::GeneratePermission(Id conferenceId, Id avUserId, Role role)
{
    // Host and cohost get every flag without a question to the engine. Anyone else gets flags in
    // the APPLY_LOCAL set alone: some fixed ones, and four that depend on the engine's answers.
    Permissions permissions(conferenceId);
    if (role == HOST || role == COHOST) {
        permissions.conference.flags.set();
        for (auto& set : permissions.participant) {
            set.flags.set();
        }
        return permissions;
    }
    auto& own = permissions.participant[APPLY_LOCAL].flags;
    for (const int everybodys : {10, 14, 15, 19, 20, 21, 22, 23, 24, 28}) { // hand, devices and camera
        own.set(everybodys);
    }
    // Without an engine ask() answers false, so these four rights are withheld.
    own[EPPermissions::RENAME] = ask(m_context, &AVSDK::IsParticipantsRenameAllowed);
    own[EPPermissions::SHARE] = ask(m_context, &AVSDK::CanStartShare);
    own[EPPermissions::LOCAL_RECORDING] = ask(m_context, &AVSDK::CanStartLocalRecording, avUserId);
    own[EPPermissions::UNMUTE_AUDIO] = ask(m_context, &AVSDK::IsParticipantsUnmuteSelfAllowed);
    return permissions;
}

ConfOptions QVAgent::GenerateConfOptions(Id conferenceId)
{
    ConfOptions options;
    options.confId = conferenceId;
    options.locked = ask(m_context, &AVSDK::isMeetingLocked);
    options.waitingRoomOnEntry = ask(m_context, &AVSDK::isWaitingRoomOnEntryFlagOn);
    bool enabled = false;
    options.joinBeforeHost = ask(m_context, &AVSDK::IsJoinBeforeHostEnabled, enabled);
    // Host and cohost may rename in any case; the list has two entries while participants may not,
    // and three when they may.
    options.renameAuthList = {{ROLE_AuthType, "HOST"}, {ROLE_AuthType, "COHOST"}};
    if (ask(m_context, &AVSDK::IsParticipantsRenameAllowed)) {
        options.renameAuthList.push_back({ROLE_AuthType, "PARTICIPANT"});
    }
    // With an engine that lacks these switches shareOption keeps its default.
    if (const auto features = MeetingFeatureSettingInterface::of(m_context.engine())) {
        options.ConfShareStatus.shareOption = features->isShareOptionOn();
    }
    return options;
}

void QVAgent::updatePermission(Id conferenceId, Id avUserId)
{
    // The role comes from the engine, not from the store. If the engine can't tell, nothing is
    // posted and the store keeps the rights it has.
    if (const auto attendee = attendeeOf(m_context, avUserId)) {
        post(Event::UPDATE_PERMISSIONS,
             GeneratePermission(conferenceId, avUserId, GetRoleFromAttendeeStatus(*attendee)));
    }
}

void QVAgent::updateConfOption(Id conferenceId)
{
    auto options = GenerateConfOptions(conferenceId);
    // GenerateConfOptions() starts from blank options and doesn't ask who is sharing, so the
    // sources are entered here before the options are posted. A source that isn't stored goes by
    // its engine id, as in endpointOf().
    for (const auto& source : ask(m_context, &AVSDK::GetViewableShareSourceList)) {
        const auto endpoint = m_store.getEPStatusByExternalId(source);
        AGENT_INTERNAL::changeEPList(options, endpoint ? endpoint->epId : source, true);
    }
    post(Event::UPDATE_CONF_OPTIONS, std::move(options));
}
