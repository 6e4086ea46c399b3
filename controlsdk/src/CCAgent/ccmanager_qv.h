#pragma once

#include "ccmanager_internal.h"

#include <chrono>

/// The agent of the platform "QV": tests the local user's rights and carries requests out through the engine or the
/// server. Any thread may call.
class CCManagerQVImpl final : public CCManagerInternal
{
public:
    using CCManagerInternal::CCManagerInternal;

    int setBoolConfOption(Command command, Id confId, bool value) override;
    int setIntConfOption(Command, Id, int) override { return NOT_SUPPORTED; }
    int setAuthListConfOption(Command command, Id confId, const std::vector<CC_AGENT::Auth>& list) override;
    int setChatTypeConfOption(Command, Id, CC_AGENT::ChatType) override { return NOT_SUPPORTED; }
    int setLayoutConfOption(Command, Id, const std::vector<CC_AGENT::Screen>&) override { return NOT_SUPPORTED; }
    int setRecordStatusConfOption(Command command, Id confId, CC_AGENT::RecordStatus status,
                                  const std::map<std::string, std::string>&) override;
    int setLiveStatusConfOption(Command command, Id confId, CC_AGENT::LiveStatus live) override;
    int setBoolConfAction(Command command, Id confId, bool) override;

    int setBoolEPCCStatus(Command, Id, Id, bool) override { return NOT_SUPPORTED; }
    int setStringEPCCStatus(Command command, Id, Id epId, const std::string& value) override;
    int setRoleEPCCStatus(Command command, Id, Id epId, CC_AGENT::Role) override;
    int setBoolEPCCAction(Command command, Id, Id epId, bool) override;
    int setMoveToEPCCAction(Command command, Id, Id epId, const std::string& destination) override;

    int setBoolEPLocalStatus(Command command, Id, bool) override;
    int setBoolEPAudioStatus(Command command, Id, Id epId, bool value) override;
    int setBoolEPAudioDeviceStatus(Command command, Id, Id epId, Id deviceId, bool) override;
    int switchBoolEPAudioDeviceStatus(Command command, Id, Id epId, Id deviceId, bool) override;
    int setIntEPAudioDeviceStatus(Command command, Id, Id epId, Id, int value) override;
    int setBoolEPVideoStatus(Command command, Id, Id epId, bool value) override;
    int setBoolEPVideoDeviceStatus(Command command, Id, Id epId, Id deviceId, bool) override;
    int switchBoolEPVideoDeviceStatus(Command command, Id, Id epId, Id deviceId, bool) override;
    int setLocalRecordStatus(Command command, Id, Id epId, CC_AGENT::RecordStatus status,
                             const std::string& path) override;
    int setShareEPLocalStatus(Command command, Id, CC_AGENT::ShareType type, long long source) override;

private:
    /// Takes a double click on the microphone or the camera for one.
    class SwitchGuard
    {
    public:
        /// False when the last switch began less than half a second ago.
        bool begin();

    private:
        std::mutex m_mutex;
        std::chrono::steady_clock::time_point m_closedUntil;
    };

    /// Runs the action with the endpoint, when the local user may give it this command.
    int withTarget(Command command, Id epId, const std::function<int(const CC_AGENT::EPStatus&)>& action);
    bool hasLocalDevices(Id epId);
    int revokeRole(const CC_AGENT::EPStatus& target);
    int allowRecording(const std::vector<CC_AGENT::Auth>& list);
    int selectAudioDevice(bool microphone, std::string deviceId);
    int selectCamera(Command command, Command expected, Id epId, std::string deviceId);
    int handleLocalAudio(bool mute);
    int handleLocalVideo(bool mute);
    int handleRemoteAudio(Id epId, bool mute);
    int handleRemoteVideo(Id epId, bool mute);

    SwitchGuard m_microphoneGuard;
    SwitchGuard m_cameraGuard;
};
