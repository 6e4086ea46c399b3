#pragma once

#include "ccrecords.h"

#include <map>
#include <memory>

/// The conference-control agent: knows who is in the running conference, and changes it for those who may.
class CCManagerInterface
{
public:
    using Command = CC_AGENT::Command;
    using Id = const std::string&;

    /// What the set operations answer besides the engine's own results.
    enum Result {
        UNKNOWN_COMMAND = -1,
        DONE = 0, ///< or queued for the UI thread
        NO_ENGINE_CALL = 1,
        NOT_SUPPORTED = 11,
        NO_RIGHT = 12,
        NO_SUCH_ENDPOINT = 13
    };

    /// Called on the thread of the event, in the order of registration; a listener may ask the agent.
    class Listener
    {
    public:
        virtual void OnConfOptionChanged(const std::vector<CC_AGENT::ConfOptions>&) {}
        virtual void OnEPJoin(const std::vector<CC_AGENT::EPStatus>&) {}
        virtual void OnLocalEPJoin(Id /*confId*/, Id /*epId*/) {}
        virtual void OnEPChanged(const std::vector<CC_AGENT::EPStatus>&) {}
        virtual void OnLocalEPChanged(const CC_AGENT::EPStatus&, CC_AGENT::Role, Command) {}
        virtual void OnEPLeave(Id /*externalId*/) {}
        virtual void OnActiveSpeakerChanged(Id /*externalId*/) {}
        virtual void OnConfPermissionChanged() {}
        virtual void OnEPPermissionChanged() {}
        /// A notification of the engine.
        virtual void passThroughNotify(const std::string& /*group*/, const std::string& /*type*/, std::string& /*data*/)
        {
        }

    protected:
        ~Listener() = default;
    };

    virtual ~CCManagerInterface() = default;

    /// Null when none are stored.
    virtual std::unique_ptr<CC_AGENT::ConfOptions> getConfOption(Id confId) = 0;
    /// The local endpoint, hosts, co-hosts, who can be heard, who shares, and the rest by name. Never empty.
    virtual std::vector<CC_AGENT::EPStatus> getEPStatus(Id confId) = 0;
    virtual int getLocalEPInfo(CC_AGENT::EPStatus& endpoint, long long& permissions) = 0;
    /// What the local user may do to the endpoint with this endpoint id or external id.
    virtual long long getEPPermission(Id id) = 0;
    virtual long long getConfPermission(Id confId) = 0;
    /// Not from within a listener. The listener stays as long as the agent.
    virtual void addListener(Listener* listener) = 0;

    // The conference
    virtual int setBoolConfOption(Command command, Id confId, bool value) = 0;
    virtual int setIntConfOption(Command command, Id confId, int value) = 0;
    virtual int setAuthListConfOption(Command command, Id confId, const std::vector<CC_AGENT::Auth>& list) = 0;
    virtual int setChatTypeConfOption(Command command, Id confId, CC_AGENT::ChatType type) = 0;
    virtual int setLayoutConfOption(Command command, Id confId, const std::vector<CC_AGENT::Screen>& screens) = 0;
    virtual int setRecordStatusConfOption(Command command, Id confId, CC_AGENT::RecordStatus status,
                                          const std::map<std::string, std::string>& attributes) = 0;
    virtual int setLiveStatusConfOption(Command command, Id confId, CC_AGENT::LiveStatus live) = 0;
    virtual int setBoolConfAction(Command command, Id confId, bool value) = 0;

    // An endpoint
    virtual int setBoolEPCCStatus(Command command, Id confId, Id epId, bool value) = 0;
    virtual int setStringEPCCStatus(Command command, Id confId, Id epId, const std::string& value) = 0;
    virtual int setRoleEPCCStatus(Command command, Id confId, Id epId, CC_AGENT::Role role) = 0;
    virtual int setBoolEPCCAction(Command command, Id confId, Id epId, bool value) = 0;
    /// The destination is "waitroom" or "conference".
    virtual int setMoveToEPCCAction(Command command, Id confId, Id epId, const std::string& destination) = 0;

    // Sound, picture and devices; an empty endpoint id names the local devices
    virtual int setBoolEPLocalStatus(Command command, Id confId, bool value) = 0;
    virtual int setBoolEPAudioStatus(Command command, Id confId, Id epId, bool value) = 0;
    virtual int setBoolEPAudioDeviceStatus(Command command, Id confId, Id epId, Id deviceId, bool value) = 0;
    virtual int switchBoolEPAudioDeviceStatus(Command command, Id confId, Id epId, Id deviceId, bool value) = 0;
    virtual int setIntEPAudioDeviceStatus(Command command, Id confId, Id epId, Id deviceId, int value) = 0;
    virtual int setBoolEPVideoStatus(Command command, Id confId, Id epId, bool value) = 0;
    virtual int setBoolEPVideoDeviceStatus(Command command, Id confId, Id epId, Id deviceId, bool value) = 0;
    virtual int switchBoolEPVideoDeviceStatus(Command command, Id confId, Id epId, Id deviceId, bool value) = 0;
    virtual int setLocalRecordStatus(Command command, Id confId, Id epId, CC_AGENT::RecordStatus status,
                                     const std::string& path) = 0;
    /// The source is a screen's number or a window's handle.
    virtual int setShareEPLocalStatus(Command command, Id confId, CC_AGENT::ShareType type, long long source) = 0;

    // Trying devices out
    virtual int testMicStartRecording(Id deviceId) = 0;
    virtual int testMicStopPlayingRecording() = 0;
    virtual int testMicPlayRecording() = 0;
    virtual int testMicStopTesting() = 0;
    virtual int testSpeakerStartPlaying(Id deviceId) = 0;
    virtual int testSpeakerStopPlaying() = 0;
};
