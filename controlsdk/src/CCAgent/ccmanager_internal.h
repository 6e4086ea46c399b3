#pragma once

#include "ccmanagerevent.h"
#include "ccmanagerinterface.h"
#include "confcontext.h"
#include "endpointindex.h"

#include <atomic>
#include <limits>

/// The agent's store: endpoints, options and rights of the running conference. It changes through events alone and
/// hands out copies.
///
/// Any thread may ask. One mutex guards the data and is never held while a listener, the engine or the core is called.
/// Events are applied and listeners are added and told inside the core's gate, on which the layout manager relies.
class CCManagerInternal : public CCManagerInterface
{
public:
    CCManagerInternal(ConfContext& context, std::shared_ptr<CCManagerEventQueue> queue);

    /// Also reads the local devices and their volumes from the engine.
    void init(CC_AGENT::AgentInitData&& data);
    /// The agent has no connection of its own: these keep and forget the token. Always 0.
    int connectServer(const std::string& address, const std::string& token);
    void disconnectServer();
    void setQVProMeeting(bool pro) { m_qvProMeeting = pro; }
    bool isQVProMeeting() const { return m_qvProMeeting; }

    /// Applies what is queued, in order; it is in the store when this returns.
    void dealEventThread();
    /// Replaces the stored records that have these external ids, and tells the listeners; they keep their places.
    void UpdateEPStatus(const std::vector<CC_AGENT::EPStatus>& endpoints);
    void passThroughNotification(const std::string& group, const std::string& type, std::string& data);

    std::optional<CC_AGENT::EPStatus> getEPStatusByEpId(Id epId);
    std::optional<CC_AGENT::EPStatus> getEPStatusByExternalId(Id externalId);
    std::optional<CC_AGENT::EPStatus> getEPStatusByDispname(const std::string& name);
    std::vector<CC_AGENT::EPStatus> getEPStatusByUserId(Id userId);
    /// The engine's id of a device; empty when it isn't in the conference.
    std::string getAvUserid(Id epId);
    /// By the engine's ids. There are two when a new host has joined and the former one isn't told of yet.
    std::vector<std::string> hosts();
    /// The gallery's order or a page of it: the latest speakers first, then the others as they joined.
    std::vector<CC_AGENT::EPStatus> getLayoutEPStatus(std::size_t first = 0,
                                                      std::size_t count = std::numeric_limits<std::size_t>::max());
    std::size_t endpointCount();
    /// Its `confId` is the running conference.
    CC_AGENT::EPStatus localEndpoint();

    std::unique_ptr<CC_AGENT::ConfOptions> getConfOption(Id confId) override;
    std::vector<CC_AGENT::EPStatus> getEPStatus(Id confId) override;
    int getLocalEPInfo(CC_AGENT::EPStatus& endpoint, long long& permissions) override;
    long long getEPPermission(Id id) override;
    long long getConfPermission(Id confId) override;
    void addListener(Listener* listener) override;

    int testMicStartRecording(Id deviceId) override;
    int testMicStopPlayingRecording() override;
    int testMicPlayRecording() override;
    int testMicStopTesting() override;
    int testSpeakerStartPlaying(Id deviceId) override;
    int testSpeakerStopPlaying() override;

protected:
    using Report = AGENT_INTERNAL::Report;
    using Edit = std::function<Report(AGENT_INTERNAL::EPStatus&)>;

    /// Calls the engine, which may queue the call; UNKNOWN_COMMAND when there is none.
    template<typename Operation, typename... Arguments>
    int callEngine(Operation operation, Arguments&&... arguments)
    {
        const auto engine = m_context.engine();
        return engine ? int((engine->*operation)(std::forward<Arguments>(arguments)...)) : int(UNKNOWN_COMMAND);
    }

    CC_AGENT::AgentInitData initData();
    bool isLocal(Id id);
    long long localPermission();
    /// Tells nobody.
    Report editLocal(const Edit& edit);

    ConfContext& m_context;

private:
    void dispatch(const CCManagerEvent& event);
    void initMeeting(const std::vector<CC_AGENT::EPStatus>& endpoints, Id localExternalId, Id localDeviceId,
                     const CC_AGENT::ConfOptions& options, const CC_AGENT::Permissions& permissions);
    void resetEPList(const std::vector<CC_AGENT::EPStatus>& endpoints);
    void AddEPStatus(const std::vector<CC_AGENT::EPStatus>& endpoints);
    void replaceEndpoints(const std::vector<CC_AGENT::EPStatus>& endpoints);
    void updateEPIds(Id externalId, Id epId, Id userId);
    void DelEPStatus(Id externalId);
    void UpdateActiveTime(Id externalId);
    void ClearAll();
    void UpdateConfOptions(const CC_AGENT::ConfOptions& options);
    void editOptions(Id confId, const std::function<void(CC_AGENT::ConfOptions&)>& edit);
    void UpdatePermissionList(const CC_AGENT::Permissions& permissions);
    void UpdateConfPermissions(const CC_AGENT::ConfPermissions& permissions);
    void UpdateEPPermissions(Id confId, const std::vector<CC_AGENT::EPPermissions>& list);
    void localRecordPermissionsChanged(bool allowed);
    void editPermissions(Id confId, const std::function<void(AGENT_INTERNAL::Permissions&)>& edit);
    void muteStatusChanged(const std::string& type, Id externalId, bool muted, CC_AGENT::Role role, Command command);
    void localDeviceStatusChanged(const std::string& type);
    void localdefaultDeviceChanged(const std::string& type, Id deviceId);
    void hostStatusChanged(Id externalId);
    void cohostStatusChanged(Id externalId, bool isCohost);
    void userNameChanged(Id externalId, const std::string& name);
    void shareStatusChanged(Id externalId, bool sharing);

    void readVolumes();
    /// Changes an endpoint and tells the listeners.
    void editEndpoint(Id externalId, const Edit& edit, CC_AGENT::Role role = CC_AGENT::NO_ROLE,
                      Command command = CC_AGENT::NO_COMMAND);
    void notifyEPStatus(const Report& report, bool local, CC_AGENT::Role role = CC_AGENT::NO_ROLE,
                        Command command = CC_AGENT::NO_COMMAND);
    template<typename Operation, typename... Arguments>
    void tell(Operation operation, const Arguments&... arguments)
    {
        for (const auto listener : m_listeners) {
            (listener->*operation)(arguments...);
        }
    }

    // With m_mutex held
    bool namesLocal(Id id) const;
    long long GetEPPermissions(CC_AGENT::EPPermissionsApplyTo applyTo) const;
    void renewLocal(CC_AGENT::EPStatus endpoint);

    std::vector<Listener*> m_listeners;
    const std::shared_ptr<CCManagerEventQueue> m_queue;
    std::atomic<bool> m_qvProMeeting{false};

    std::mutex m_mutex; // guards what follows
    CC_AGENT::AgentInitData m_initData;
    std::map<std::string, CC_AGENT::ConfOptions> m_options;
    std::map<std::string, AGENT_INTERNAL::Permissions> m_permissions;
    EndpointIndex m_endpoints;
    const EndpointIndex::Record m_local; ///< keeps its devices from meeting to meeting
    std::string m_localExternalId;
};
