/*
 * Changes the store in answer to events and tells the listeners what changed. dealEventThread
 * takes a batch from the queue inside the core's gate, and dispatch unpacks each payload for its
 * handler. Handlers edit under m_mutex, copy what they need, release it and then call the
 * listeners, so a listener may query the store from its callback. Changes to one endpoint go
 * through editEndpoint and notifyEPStatus, where an empty report means nothing to tell.
 * UpdateEPStatus passes the queue by and enters the gate itself.
 */
#include "ccmanager_internal.h"

#include "qorlogger.h"

#include <algorithm>

using namespace CC_AGENT;

namespace {

// The cast refers into the event without a copy. The type asked for must be exactly the one that
// was stored, otherwise std::bad_any_cast is thrown: a payload queued as a string literal, for
// example, is not a std::string.
template<typename Payload>
const Payload& payloadOf(const CCManagerEvent& event)
{
    return std::any_cast<const Payload&>(event.payload);
}

// Works on its own copy, so the stored record's mask stays as it was while the listeners see every
// field marked as changed.
EPStatus asNew(EPStatus endpoint)
{
    endpoint.changeMask.set();
    return endpoint;
}

} // namespace

void CCManagerInternal::dealEventThread()
{
    // Popping happens inside the gate too. If two threads popped first and entered afterwards, the
    // later batch could be applied before the earlier one.
    m_context.runInGate([this] {
        for (const auto& event : m_queue->popAll()) {
            dispatch(event);
        }
    });
}

void CCManagerInternal::dispatch(const CCManagerEvent& event)
{
    using Event = CCManagerEvent;
    // Spreads a tuple payload over the handler's parameters, so the tuple's elements must be in
    // the order of these parameters. Two swapped strings, such as the ids of updateEPIds, would
    // still compile.
    const auto unpack = [this](auto handler, const auto& values) {
        std::apply([this, handler](const auto&... value) { (this->*handler)(value...); }, values);
    };
    switch (event.kind) {
    case Event::INIT_MEETING:
        return unpack(&CCManagerInternal::initMeeting, payloadOf<Event::Meeting>(event));
    case Event::RESET_EP_LIST:
        return resetEPList(payloadOf<std::vector<EPStatus>>(event));
    case Event::ADD_EP:
        return AddEPStatus({payloadOf<EPStatus>(event)});
    case Event::UPDATE_EP_IDS:
        return unpack(&CCManagerInternal::updateEPIds, payloadOf<Event::Ids>(event));
    case Event::DEL_EP:
        return DelEPStatus(payloadOf<std::string>(event));
    case Event::UPDATE_CONF_OPTIONS:
        return UpdateConfOptions(payloadOf<ConfOptions>(event));
    case Event::UPDATE_PERMISSIONS:
        return UpdatePermissionList(payloadOf<Permissions>(event));
    case Event::UPDATE_CONF_PERMISSIONS:
        return UpdateConfPermissions(payloadOf<ConfPermissions>(event));
    case Event::UPDATE_EP_PERMISSIONS:
        return UpdateEPPermissions(event.confId, payloadOf<std::vector<EPPermissions>>(event));
    case Event::ACTIVE_SPEAKER:
        return UpdateActiveTime(payloadOf<std::string>(event));
    case Event::LOCK_STATUS:
        // The conference comes from the event itself, the payload is just the flag. Nothing
        // happens when no options are stored for that conference.
        return editOptions(event.confId, [&event](ConfOptions& options) { options.locked = payloadOf<bool>(event); });
    case Event::CLEAR_ALL:
        return ClearAll();
    case Event::MUTE_STATUS:
        return unpack(&CCManagerInternal::muteStatusChanged, payloadOf<Event::Mute>(event));
    case Event::LOCAL_DEVICE_LIST:
        return localDeviceStatusChanged(payloadOf<std::string>(event));
    case Event::LOCAL_DEFAULT_DEVICE:
        return unpack(&CCManagerInternal::localdefaultDeviceChanged, payloadOf<Event::Text>(event));
    case Event::HOST_CHANGED:
        return hostStatusChanged(payloadOf<std::string>(event));
    case Event::COHOST_CHANGED:
        return unpack(&CCManagerInternal::cohostStatusChanged, payloadOf<Event::Switch>(event));
    case Event::USER_NAME_CHANGED:
        return unpack(&CCManagerInternal::userNameChanged, payloadOf<Event::Text>(event));
    case Event::SHARE_STATUS:
        return unpack(&CCManagerInternal::shareStatusChanged, payloadOf<Event::Switch>(event));
    case Event::LOCAL_RECORD_PERMISSION:
        return localRecordPermissionsChanged(payloadOf<bool>(event));
    }
}

// The meeting and its people

void CCManagerInternal::initMeeting(const std::vector<EPStatus>& endpoints, Id localExternalId, Id localDeviceId,
                                    const ConfOptions& options, const Permissions& permissions)
{
    QOR_DEBUG("externalId={}, deviceId={}", localExternalId, localDeviceId);
    {
        // The local ids go in before the list is added, because AddEPStatus asks isLocal about
        // each endpoint. The lock ends with this block since the calls below take the same mutex,
        // which is not recursive.
        const std::lock_guard lock(m_mutex);
        m_localExternalId = localExternalId;
        m_initData.deviceId = localDeviceId;
        m_initData.confId = m_local->status.confId = permissions.conference.confId;
    }
    // Listeners hear of the endpoints first, then of the options, then of the rights. One that
    // asks for rights while it is told of a join doesn't get those passed here yet.
    resetEPList(endpoints);
    UpdateConfOptions(options);
    UpdatePermissionList(permissions);
}

void CCManagerInternal::resetEPList(const std::vector<EPStatus>& endpoints)
{
    {
        const std::lock_guard lock(m_mutex);
        // The former endpoints go without an OnEPLeave; listeners are told just of the joins that
        // follow.
        m_endpoints.clear();
    }
    AddEPStatus(endpoints);
}

// Overwrites the local record in place, so that m_local and the index go on sharing one object.
// The device lists are moved across first, as an incoming endpoint would otherwise replace them
// with its own.
void CCManagerInternal::renewLocal(EPStatus endpoint)
{
    auto& local = m_local->status;
    endpoint.AudioStatus.microphones = std::move(local.AudioStatus.microphones);
    endpoint.AudioStatus.speakers = std::move(local.AudioStatus.speakers);
    endpoint.VideoStatus.cameras = std::move(local.VideoStatus.cameras);
    *m_local = AGENT_INTERNAL::EPStatus(std::move(endpoint));
}

void CCManagerInternal::AddEPStatus(const std::vector<EPStatus>& endpoints)
{
    Report local;
    std::vector<EPStatus> joined;
    for (auto endpoint : endpoints) {
        // By the engine's id: a former session of this device may still be in the meeting.
        const bool own = isLocal(endpoint.externalId);
        // For the own endpoint the engine's present state outranks what the event says. It is
        // asked before the lock is taken, and without an engine the event's values stay.
        if (const auto engine = own ? m_context.engine() : nullptr) {
            endpoint.AudioStatus.muted = engine->isAudioMuted();
            endpoint.VideoStatus.muted = !engine->isVideoOn();
        }
        // Locked anew for each endpoint, because the next round may call the engine again.
        const std::lock_guard lock(m_mutex);
        if (own) {
            // The record leaves the index before its contents change and is added again with the
            // new ids.
            m_endpoints.remove(endpoint.externalId);
            renewLocal(std::move(endpoint));
            m_endpoints.add(m_local);
            local = asNew(m_local->status);
        } else if (const auto record = std::make_shared<AGENT_INTERNAL::EPStatus>(std::move(endpoint));
                   m_endpoints.add(record)) {
            // Reached just for records the index accepted, so a refused one is never announced.
            // The copy comes from the record, as the endpoint itself has been moved from.
            joined.push_back(asNew(record->status));
        }
    }
    // The own endpoint is told first wherever it stood in the list: for A, own, B the listeners
    // hear of own, then of A and B in one call.
    if (local) {
        for (const auto listener : m_listeners) {
            listener->OnEPJoin({*local});
            listener->OnLocalEPJoin(local->confId, local->epId);
        }
    }
    if (!joined.empty()) {
        tell(&Listener::OnEPJoin, joined);
    }
}

void CCManagerInternal::UpdateEPStatus(const std::vector<EPStatus>& endpoints)
{
    m_context.runInGate([&] { replaceEndpoints(endpoints); });
}

void CCManagerInternal::replaceEndpoints(const std::vector<EPStatus>& endpoints)
{
    std::vector<EPStatus> changed;
    for (const auto& endpoint : endpoints) {
        const std::lock_guard lock(m_mutex);
        // An external id the index doesn't know is skipped, not added.
        if (const auto record = m_endpoints.byExternalId(endpoint.externalId)) {
            // The index is told of the new ids while the record still has the former ones; after
            // the assignment below they would be gone.
            m_endpoints.setIds(record, endpoint.epId, endpoint.userId);
            record->status = endpoint;
            // The stored mask is emptied while the copy for the listeners keeps the caller's, so
            // these changes don't show up again in a later report.
            record->status.changeMask.reset();
            changed.push_back(endpoint);
        }
    }
    if (!changed.empty()) {
        tell(&Listener::OnEPChanged, changed);
    }
}

void CCManagerInternal::updateEPIds(Id externalId, Id epId, Id userId)
{
    QOR_DEBUG("externalId={}, deviceId={}, userId={}", externalId, epId, userId);
    std::unique_lock lock(m_mutex);
    const auto record = m_endpoints.byExternalId(externalId);
    if (!record) {
        return;
    }
    // Must be read before setIds, as the share list below still holds this id.
    const auto formerId = record->status.epId;
    m_endpoints.setIds(record, epId, userId);
    if (const auto options = m_options.find(m_initData.confId); options != m_options.end()) {
        auto& sharing = options->second.ConfShareStatus.sharingEpIds;
        // Shares are listed by epId and have to follow the change: with 16 becoming 31, a list of
        // 16, 20 turns into 31, 20. No OnConfOptionChanged is sent for this.
        std::replace(sharing.begin(), sharing.end(), formerId, epId);
    }
    auto copy = record->status;
    lock.unlock();
    copy.changeMask.set(CHANGED_IDS);
    // For the local endpoint every field is marked as changed, for others CHANGED_IDS is added to
    // the stored mask.
    notifyEPStatus(record == m_local ? asNew(copy) : copy, record == m_local);
}

void CCManagerInternal::DelEPStatus(Id externalId)
{
    const auto endpoint = getEPStatusByExternalId(externalId);
    if (!endpoint) {
        return;
    }
    // The share must end while the endpoint is still stored, because shareStatusChanged looks up
    // its epId there to take it off the options' list. After the removal it would find nothing and
    // the id would stay listed.
    if (endpoint->ShareStatus.sharing) {
        shareStatusChanged(externalId, false);
    }
    {
        const std::lock_guard lock(m_mutex);
        m_endpoints.remove(externalId);
    }
    tell(&Listener::OnEPLeave, externalId);
}

void CCManagerInternal::UpdateActiveTime(Id externalId)
{
    {
        const std::lock_guard lock(m_mutex);
        m_endpoints.markActive(externalId);
    }
    // Told even when the index has no such endpoint.
    tell(&Listener::OnActiveSpeakerChanged, externalId);
}

void CCManagerInternal::ClearAll()
{
    // One lock spans the whole reset, so no other thread sees half of it. Listeners are not told.
    // The local record loses its ids and state but keeps its device lists.
    const std::lock_guard lock(m_mutex);
    m_endpoints.clear();
    m_options.clear();
    m_permissions.clear();
    m_localExternalId.clear();
    m_qvProMeeting = false;
    renewLocal({});
}

// Options and rights

void CCManagerInternal::UpdateConfOptions(const ConfOptions& options)
{
    {
        const std::lock_guard lock(m_mutex);
        m_options[options.confId] = options;
    }
    tell(&Listener::OnConfOptionChanged, std::vector{options});
}

void CCManagerInternal::editOptions(Id confId, const std::function<void(ConfOptions&)>& edit)
{
    // The edit works on a copy and without the mutex; the result is then stored whole. Between
    // reading and storing it is the gate, not the mutex, that keeps another event out.
    if (const auto options = getConfOption(confId)) {
        edit(*options);
        UpdateConfOptions(*options);
    }
}

void CCManagerInternal::UpdatePermissionList(const Permissions& permissions)
{
    {
        const std::lock_guard lock(m_mutex);
        // Creates the entry when the conference is new. The partial updates below go through
        // editPermissions, which ignores a conference without an entry.
        m_permissions[permissions.conference.confId].update(permissions);
    }
    for (const auto listener : m_listeners) {
        listener->OnConfPermissionChanged();
        listener->OnEPPermissionChanged();
    }
}

void CCManagerInternal::editPermissions(Id confId, const std::function<void(AGENT_INTERNAL::Permissions&)>& edit)
{
    // The edit runs with the mutex held, so it must not call a method that locks it again.
    const std::lock_guard lock(m_mutex);
    if (const auto found = m_permissions.find(confId); found != m_permissions.end()) {
        edit(found->second);
    }
}

void CCManagerInternal::UpdateConfPermissions(const ConfPermissions& permissions)
{
    editPermissions(permissions.confId, [&permissions](auto& stored) { stored.update(permissions); });
    tell(&Listener::OnConfPermissionChanged);
}

void CCManagerInternal::UpdateEPPermissions(Id confId, const std::vector<EPPermissions>& list)
{
    editPermissions(confId, [&list](auto& stored) {
        for (const auto& permissions : list) {
            stored.update(permissions);
        }
    });
    tell(&Listener::OnEPPermissionChanged);
}

void CCManagerInternal::localRecordPermissionsChanged(bool allowed)
{
    editPermissions(initData().confId, [allowed](auto& stored) {
        // The mask has the single bit of LOCAL_RECORDING set.
        stored.updateParticipants(APPLY_LOCAL, allowed, 1U << EPPermissions::LOCAL_RECORDING);
    });
    tell(&Listener::OnEPPermissionChanged);
}

// One endpoint

void CCManagerInternal::editEndpoint(Id externalId, const Edit& edit, Role role, Command command)
{
    std::unique_lock lock(m_mutex);
    const auto record = m_endpoints.byExternalId(externalId);
    if (!record) {
        QOR_ERROR("unknown externalId={}", externalId);
        return;
    }
    // Runs under the mutex, so an edit may touch the record but must not call the store's locking
    // methods. Its report is a copy that outlives the lock.
    const auto report = edit(*record);
    lock.unlock();
    notifyEPStatus(report, record == m_local, role, command);
}

void CCManagerInternal::notifyEPStatus(const Report& report, bool local, Role role, Command command)
{
    if (!report) {
        return;
    }
    for (const auto listener : m_listeners) {
        // A listener hears of a local change twice, first here with role and command, then as of
        // any endpoint.
        if (local) {
            listener->OnLocalEPChanged(*report, role, command);
        }
        listener->OnEPChanged({*report});
    }
}

void CCManagerInternal::muteStatusChanged(const std::string& type, Id externalId, bool muted, Role role,
                                          Command command)
{
    // Checked up front because the edit below takes whatever isn't "audio" for video.
    if (type != "audio" && type != "video") {
        QOR_ERROR("Unknown command: {}", type);
        return;
    }
    editEndpoint(
        externalId,
        [&](auto& endpoint) { return type == "audio" ? endpoint.muteAudio(muted) : endpoint.muteVideo(muted); }, role,
        command);
}

void CCManagerInternal::hostStatusChanged(Id externalId)
{
    // Former hosts step down before the new one is set, so listeners never hear of a second host
    // from here. With hosts 16 and 20 and 20 as the new one, 16 becomes participant and 20 is
    // skipped, which spares it a step down and up again.
    for (const auto& former : hosts()) {
        if (former != externalId) {
            editEndpoint(former, [](auto& endpoint) { return endpoint.updateRole(PARTICIPANT); });
        }
    }
    editEndpoint(externalId, [](auto& endpoint) { return endpoint.updateRole(HOST); });
}

void CCManagerInternal::cohostStatusChanged(Id externalId, bool isCohost)
{
    // A co-host who has just been made host is "no co-host" too, and stays host.
    editEndpoint(externalId, [isCohost](auto& endpoint) {
        if (isCohost) {
            return endpoint.updateRole(COHOST);
        }
        // The empty report leaves the listeners untold.
        return endpoint.status.role == COHOST ? endpoint.updateRole(PARTICIPANT) : Report();
    });
}

void CCManagerInternal::userNameChanged(Id externalId, const std::string& name)
{
    editEndpoint(externalId, [&name](auto& endpoint) { return endpoint.updateName(name); });
}

void CCManagerInternal::shareStatusChanged(Id externalId, bool sharing)
{
    editEndpoint(externalId, [sharing](auto& endpoint) { return endpoint.updateShareStatus(sharing); });
    // The event names the external id, the options list shares by epId, hence the lookup. An
    // unknown endpoint leaves the options alone.
    if (const auto endpoint = getEPStatusByExternalId(externalId)) {
        editOptions(initData().confId,
                    [&](ConfOptions& options) { AGENT_INTERNAL::changeEPList(options, endpoint->epId, sharing); });
    }
}

// The local devices

void CCManagerInternal::localDeviceStatusChanged(const std::string& type)
{
    const auto engine = m_context.engine();
    if (!engine) {
        return;
    }
    Edit edit;
    if (type == "camera") {
        // The list is read from the engine here, when the edit is made, and not when editLocal
        // runs it.
        edit = [devices = engine->getCameraList()](auto& local) { return local.updateCameras(devices); };
    } else if (type == "microphone") {
        edit = [devices = engine->getMicList()](auto& local) { return local.updateMicrophones(devices); };
    } else if (type == "speaker") {
        edit = [devices = engine->getSpeakerList()](auto& local) { return local.updateSpeakers(devices); };
    } else {
        QOR_ERROR("Unknown device type: {}", type);
        return;
    }
    notifyEPStatus(editLocal(edit), true);
}

void CCManagerInternal::localdefaultDeviceChanged(const std::string& type, Id deviceId)
{
    Report report;
    if (type == "camera") {
        report = editLocal([&deviceId](auto& local) { return local.switchCarema(deviceId); });
    } else if (type == "microphone" || type == "speaker") {
        report = editLocal([&](auto& local) {
            return type == "speaker" ? local.switchSpeaker(deviceId) : local.switchMicrophone(deviceId);
        });
        if (report) {
            // Another default device has its own volume. The report was made before the volumes
            // were read again, so its audio part is replaced with the fresh one.
            readVolumes();
            report->AudioStatus = localEndpoint().AudioStatus;
        }
    } else {
        QOR_ERROR("Unknown device type: {}", type);
    }
    notifyEPStatus(report, true);
}
