#pragma once

#include "avsdk.h"
#include "ccrecords.h"

#include <optional>

/// The records as the store keeps them, with the rules by which they change. None of them locks.
namespace AGENT_INTERNAL {

using Devices = std::vector<QORCLOUD::DeviceInfo>;
/// A copy of the whole record with the bit of the change, or nothing when nothing changed.
using Report = std::optional<CC_AGENT::EPStatus>;

std::int64_t now();

class EPStatus
{
public:
    /// Joins now.
    explicit EPStatus(CC_AGENT::EPStatus record);

    Report updateName(const std::string& name);
    Report updateRole(CC_AGENT::Role role);
    Report muteAudio(bool muted);
    Report muteVideo(bool muted);
    Report updateShareStatus(bool sharing);
    void updateRecordStatus(CC_AGENT::RecordStatus recording) { status.recordStatus = recording; }

    // The device becomes the only selected one.
    Report selectMicrophone(const std::string& id);
    Report selectSpeaker(const std::string& id);
    Report selectCarema(const std::string& id);
    // The same for a device that the engine has named, so an unknown one is logged.
    Report switchMicrophone(const std::string& id);
    Report switchSpeaker(const std::string& id);
    Report switchCarema(const std::string& id);
    // Of the selected device.
    Report setMicrophoneVol(float volume);
    Report setSpeakerVol(float volume);
    // Another order or another selection is no change.
    Report updateMicrophones(const Devices& devices);
    Report updateSpeakers(const Devices& devices);
    Report updateCameras(const Devices& devices);
    void updateLocalDevice(const Devices& cameras, const Devices& microphones, const Devices& speakers);

    CC_AGENT::EPStatus status;

private:
    Report report(bool changed, CC_AGENT::Change change) const;
};

/// Adds an endpoint to those that share, or takes it out.
void changeEPList(CC_AGENT::ConfOptions& options, const std::string& epId, bool add);

std::uint64_t to_integer(const CC_AGENT::ConfPermissions& permissions);
/// Without the flags 18 and 21.
std::uint64_t to_integer(const CC_AGENT::EPPermissions& permissions);

/// The rights in one conference as masks.
class Permissions
{
public:
    void update(const CC_AGENT::Permissions& permissions);
    void update(const CC_AGENT::ConfPermissions& permissions) { m_conference = to_integer(permissions); }
    void update(const CC_AGENT::EPPermissions& permissions);
    void updateParticipants(CC_AGENT::EPPermissionsApplyTo applyTo, bool on, std::uint64_t mask);

    std::uint64_t conference() const { return m_conference; }
    std::uint64_t participant(CC_AGENT::EPPermissionsApplyTo applyTo) const { return m_participant.at(applyTo); }

private:
    std::uint64_t m_conference = 0;
    std::array<std::uint64_t, 4> m_participant{};
};

} // namespace AGENT_INTERNAL
