#include "ccmanager_internal.h"

#include "qorlogger.h"

#include <algorithm>

using namespace CC_AGENT;
using QORCLOUD::AVSDK;

namespace {

std::optional<EPStatus> copyOf(const EndpointIndex::Record& record)
{
    return record ? std::optional(record->status) : std::nullopt;
}

enum Group { LOCAL, HOSTS, COHOSTS, HEARD, SHARING, SILENT };

Group groupOf(const EPStatus& endpoint)
{
    if (endpoint.role == HOST || endpoint.role == COHOST) {
        return endpoint.role == HOST ? HOSTS : COHOSTS;
    }
    if (!isAudioMute(endpoint)) {
        return HEARD;
    }
    return endpoint.ShareStatus.sharing ? SHARING : SILENT;
}

} // namespace

CCManagerInternal::CCManagerInternal(ConfContext& context, std::shared_ptr<CCManagerEventQueue> queue)
    : m_context(context)
    , m_queue(std::move(queue))
    , m_local(std::make_shared<AGENT_INTERNAL::EPStatus>(EPStatus()))
{
}

void CCManagerInternal::init(AgentInitData&& data)
{
    {
        const std::lock_guard lock(m_mutex);
        m_initData = std::move(data);
    }
    if (const auto engine = m_context.engine()) {
        const auto microphones = engine->getMicList();
        const auto speakers = engine->getSpeakerList();
        const auto cameras = engine->getCameraList();
        const std::lock_guard lock(m_mutex);
        m_local->updateLocalDevice(cameras, microphones, speakers);
    }
    readVolumes();
}

void CCManagerInternal::readVolumes()
{
    float volume = 0;
    if (callEngine(&AVSDK::getSpeakerVol, volume) == 0) {
        editLocal([volume](auto& local) { return local.setSpeakerVol(volume); });
    }
    if (callEngine(&AVSDK::getMicVol, volume) == 0) {
        editLocal([volume](auto& local) { return local.setMicrophoneVol(volume); });
    }
}

int CCManagerInternal::connectServer(const std::string&, const std::string& token)
{
    const std::lock_guard lock(m_mutex);
    m_initData.token = token;
    return 0;
}

void CCManagerInternal::disconnectServer()
{
    connectServer({}, {});
}

void CCManagerInternal::passThroughNotification(const std::string& group, const std::string& type, std::string& data)
{
    m_context.runInGate([&] {
        for (const auto listener : m_listeners) {
            listener->passThroughNotify(group, type, data);
        }
    });
}

void CCManagerInternal::addListener(Listener* listener)
{
    m_context.runInGate([&] { m_listeners.push_back(listener); });
}

std::optional<EPStatus> CCManagerInternal::getEPStatusByEpId(Id epId)
{
    const std::lock_guard lock(m_mutex);
    return copyOf(m_endpoints.byEpId(epId));
}

std::optional<EPStatus> CCManagerInternal::getEPStatusByExternalId(Id externalId)
{
    const std::lock_guard lock(m_mutex);
    return copyOf(m_endpoints.byExternalId(externalId));
}

std::optional<EPStatus> CCManagerInternal::getEPStatusByDispname(const std::string& name)
{
    const std::lock_guard lock(m_mutex);
    return copyOf(m_endpoints.byDisplayName(name));
}

std::vector<EPStatus> CCManagerInternal::getEPStatusByUserId(Id userId)
{
    const std::lock_guard lock(m_mutex);
    return m_endpoints.byUserId(userId);
}

std::vector<std::string> CCManagerInternal::hosts()
{
    std::vector<std::string> ids;
    for (const auto& endpoint : getLayoutEPStatus()) {
        if (endpoint.role == HOST) {
            ids.push_back(endpoint.externalId);
        }
    }
    return ids;
}

std::string CCManagerInternal::getAvUserid(Id epId)
{
    const auto endpoint = getEPStatusByEpId(epId);
    return endpoint ? endpoint->externalId : std::string();
}

std::vector<EPStatus> CCManagerInternal::getLayoutEPStatus(std::size_t first, std::size_t count)
{
    const std::lock_guard lock(m_mutex);
    return m_endpoints.inOrder(first, count);
}

std::size_t CCManagerInternal::endpointCount()
{
    const std::lock_guard lock(m_mutex);
    return m_endpoints.size();
}

EPStatus CCManagerInternal::localEndpoint()
{
    const std::lock_guard lock(m_mutex);
    return m_local->status;
}

std::unique_ptr<ConfOptions> CCManagerInternal::getConfOption(Id confId)
{
    const std::lock_guard lock(m_mutex);
    const auto found = m_options.find(confId);
    return found == m_options.end() ? nullptr : std::make_unique<ConfOptions>(found->second);
}

std::vector<EPStatus> CCManagerInternal::getEPStatus(Id)
{
    auto endpoints = getLayoutEPStatus();
    const auto local = localEndpoint();
    if (endpoints.empty()) {
        return {local};
    }
    const auto group = [&local](const EPStatus& each) {
        return each.externalId == local.externalId ? LOCAL : groupOf(each);
    };
    std::stable_sort(endpoints.begin(), endpoints.end(), [&group](const EPStatus& a, const EPStatus& b) {
        return group(a) != group(b) ? group(a) < group(b) : group(a) == SILENT && a.displayName < b.displayName;
    });
    return endpoints;
}

int CCManagerInternal::getLocalEPInfo(EPStatus& endpoint, long long& permissions)
{
    readVolumes();
    endpoint = localEndpoint();
    permissions = localPermission();
    return 0;
}

long long CCManagerInternal::getEPPermission(Id id)
{
    const std::lock_guard lock(m_mutex);
    if (namesLocal(id)) {
        return GetEPPermissions(APPLY_LOCAL);
    }
    auto endpoint = m_endpoints.byEpId(id);
    if (!endpoint) {
        endpoint = m_endpoints.byExternalId(id);
    }
    if (!endpoint) {
        QOR_ERROR("don't find epinfo-{} in conference-{}", id, m_initData.confId);
        return 0;
    }
    const auto role = endpoint->status.role;
    return GetEPPermissions(role == HOST ? APPLY_HOST : role == COHOST ? APPLY_COHOST : APPLY_PARTICIPANT);
}

long long CCManagerInternal::localPermission()
{
    const std::lock_guard lock(m_mutex);
    return GetEPPermissions(APPLY_LOCAL);
}

long long CCManagerInternal::GetEPPermissions(EPPermissionsApplyTo applyTo) const
{
    const auto found = m_permissions.find(m_initData.confId);
    return found == m_permissions.end() ? 0 : found->second.participant(applyTo);
}

long long CCManagerInternal::getConfPermission(Id confId)
{
    const std::lock_guard lock(m_mutex);
    const auto found = m_permissions.find(confId);
    return found == m_permissions.end() ? 0 : found->second.conference();
}

AgentInitData CCManagerInternal::initData()
{
    const std::lock_guard lock(m_mutex);
    return m_initData;
}

bool CCManagerInternal::isLocal(Id id)
{
    const std::lock_guard lock(m_mutex);
    return namesLocal(id);
}

bool CCManagerInternal::namesLocal(Id id) const
{
    return !id.empty() && (id == m_initData.deviceId || id == m_localExternalId);
}

CCManagerInternal::Report CCManagerInternal::editLocal(const Edit& edit)
{
    const std::lock_guard lock(m_mutex);
    return edit(*m_local);
}

int CCManagerInternal::testMicStartRecording(Id deviceId)
{
    return callEngine(&AVSDK::TestMicStartRecording, deviceId);
}

int CCManagerInternal::testMicStopPlayingRecording()
{
    return callEngine(&AVSDK::TestMicStopPlayingRecording);
}

int CCManagerInternal::testMicPlayRecording()
{
    return callEngine(&AVSDK::TestMicPlayRecording);
}

int CCManagerInternal::testMicStopTesting()
{
    return callEngine(&AVSDK::TestMicStopTesting);
}

int CCManagerInternal::testSpeakerStartPlaying(Id deviceId)
{
    return callEngine(&AVSDK::TestSpeakerStartPlaying, deviceId);
}

int CCManagerInternal::testSpeakerStopPlaying()
{
    return callEngine(&AVSDK::TestSpeakerStopPlaying);
}
