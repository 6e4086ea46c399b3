#pragma once

#include "ccmanager_internal.h"

/// Turns what the engine and the server say about a meeting into the agent's events; each is in the store when the
/// call returns. Called inside the core's gate.
///
/// The engine names people by its user id, the server by device and account, and either may speak first: what the
/// server said is kept until the meeting ends.
class QVAgent
{
public:
    using Id = const std::string&;

    QVAgent(ConfContext& context, CCManagerInternal& store, std::shared_ptr<CCManagerEventQueue> queue);

    // From the engine
    /// Fills the store anew from the engine's attendees.
    void avInMeeting(Id conferenceId, Id localAvUserId, Id localDeviceId, Id localUserId);
    /// Each takes an object with "userid"; the first reads "username", too.
    void avUserJoin(const nlohmann::json& user);
    void avUserLeft(const nlohmann::json& user);
    void activeSpeakerChanged(const nlohmann::json& user);
    void lockStatusChanged(Id conferenceId, bool locked);
    /// At every end of a call, also of one that failed.
    void leaveConference();
    /// The type is "audio" or "video".
    void muteStatusChanged(const std::string& type, Id avUserId, bool muted, CC_AGENT::Role role = CC_AGENT::NO_ROLE,
                           CC_AGENT::Command command = CC_AGENT::NO_COMMAND);
    /// The kind is "camera", "microphone" or "speaker".
    void localMediaDeviceChanged(const std::string& kind);
    void localDefaultDeviceChanged(const std::string& kind, Id deviceId);
    void hostStatusChanged(Id avUserId);
    void cohostStatusChanged(Id avUserId, bool isCohost);
    void userNameChanged(Id avUserId, const std::string& name);
    void shareStatusChanged(Id avUserId, bool sharing);
    void localRecordPermissionsChanged(bool allowed);

    // From the server: its endpoint objects with "externalGuid", "deviceId" and "userId"
    void qorcloudEPListResponse(const nlohmann::json& endpoints);
    void qorcloudPJoin(const nlohmann::json& endpoint);

    // Asks the engine again
    void updatePermission(Id conferenceId, Id avUserId);
    void updateConfOption(Id conferenceId);

private:
    struct ServerIds
    {
        std::string deviceId;
        std::string userId;
    };

    void post(CCManagerEvent::Kind kind, std::any payload = {}, Id conferenceId = {});
    void postRoleChange(CCManagerEvent::Kind kind, std::any payload);
    std::map<std::string, QORCLOUD::_st_AttendeeStatus> attendees();
    CC_AGENT::EPStatus endpointOf(const QORCLOUD::_st_AttendeeStatus& attendee, Id avUserId, Id conferenceId);
    CC_AGENT::Permissions GeneratePermission(Id conferenceId, Id avUserId, CC_AGENT::Role role);
    CC_AGENT::ConfOptions GenerateConfOptions(Id conferenceId);

    ConfContext& m_context;
    CCManagerInternal& m_store;
    const std::shared_ptr<CCManagerEventQueue> m_queue;
    std::unordered_map<std::string, ServerIds> m_serverIds; ///< by the engine's id
};
