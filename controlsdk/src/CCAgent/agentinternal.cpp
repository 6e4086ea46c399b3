#include "agentinternal.h"

#include "qorlogger.h"

#include <algorithm>
#include <chrono>
#include <utility>

using namespace CC_AGENT;

namespace AGENT_INTERNAL {

namespace {

template<typename Value>
bool assign(Value& field, const Value& value)
{
    return std::exchange(field, value) != value;
}

/// The former choice ends, or a volume would go on being stored with it.
template<typename Device>
bool selectDevice(std::vector<Device>& devices, const std::string& id)
{
    if (std::none_of(devices.begin(), devices.end(), [&id](const Device& device) { return device.id == id; })) {
        return false;
    }
    for (auto& device : devices) {
        device.selected = device.id == id;
    }
    return true;
}

template<typename Device>
bool switchDevice(std::vector<Device>& devices, const std::string& id)
{
    const bool isKnown = selectDevice(devices, id);
    if (!isKnown) {
        QOR_ERROR("don't find devcie with id: {}", id);
    }
    return isKnown;
}

bool setVolume(std::vector<Microphone>& devices, float volume)
{
    const auto selected = std::find_if(devices.begin(), devices.end(), [](const auto& each) { return each.selected; });
    if (selected == devices.end()) {
        return false;
    }
    selected->volume = int(volume);
    return true;
}

template<typename Device>
void replaceDevices(std::vector<Device>& stored, const Devices& devices)
{
    stored.clear();
    for (const auto& device : devices) {
        stored.push_back({device.name, device.selected, device.id});
    }
}

template<typename Device>
bool updateDevices(std::vector<Device>& stored, const Devices& devices)
{
    const auto isStored = [&stored](const QORCLOUD::DeviceInfo& device) {
        return std::any_of(stored.begin(), stored.end(),
                           [&device](const Device& each) { return each.id == device.id && each.name == device.name; });
    };
    if (stored.size() == devices.size() && std::all_of(devices.begin(), devices.end(), isStored)) {
        return false;
    }
    replaceDevices(stored, devices);
    return true;
}

} // namespace

std::int64_t now()
{
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

EPStatus::EPStatus(CC_AGENT::EPStatus record)
    : status(std::move(record))
{
    status.joinTime = now();
}

Report EPStatus::report(bool changed, Change change) const
{
    if (!changed) {
        return {};
    }
    auto copy = status;
    copy.changeMask.set(change);
    return copy;
}

Report EPStatus::updateName(const std::string& name)
{
    return report(assign(status.displayName, name), CHANGED_NAME);
}

Report EPStatus::updateRole(Role role)
{
    return report(assign(status.role, role), CHANGED_ROLE);
}

Report EPStatus::muteAudio(bool muted)
{
    return report(assign(status.AudioStatus.muted, muted), CHANGED_AUDIO);
}

Report EPStatus::muteVideo(bool muted)
{
    return report(assign(status.VideoStatus.muted, muted), CHANGED_VIDEO);
}

Report EPStatus::updateShareStatus(bool sharing)
{
    return assign(status.ShareStatus.sharing, sharing) ? Report(status) : Report();
}

Report EPStatus::selectMicrophone(const std::string& id)
{
    return report(selectDevice(status.AudioStatus.microphones, id), CHANGED_AUDIO);
}

Report EPStatus::selectSpeaker(const std::string& id)
{
    return report(selectDevice(status.AudioStatus.speakers, id), CHANGED_AUDIO);
}

Report EPStatus::selectCarema(const std::string& id)
{
    return report(selectDevice(status.VideoStatus.cameras, id), CHANGED_VIDEO);
}

Report EPStatus::switchMicrophone(const std::string& id)
{
    return report(switchDevice(status.AudioStatus.microphones, id), CHANGED_AUDIO);
}

Report EPStatus::switchSpeaker(const std::string& id)
{
    return report(switchDevice(status.AudioStatus.speakers, id), CHANGED_AUDIO);
}

Report EPStatus::switchCarema(const std::string& id)
{
    return report(switchDevice(status.VideoStatus.cameras, id), CHANGED_VIDEO);
}

Report EPStatus::setMicrophoneVol(float volume)
{
    return report(setVolume(status.AudioStatus.microphones, volume), CHANGED_AUDIO);
}

Report EPStatus::setSpeakerVol(float volume)
{
    return report(setVolume(status.AudioStatus.speakers, volume), CHANGED_AUDIO);
}

Report EPStatus::updateMicrophones(const Devices& devices)
{
    return report(updateDevices(status.AudioStatus.microphones, devices), CHANGED_AUDIO);
}

Report EPStatus::updateSpeakers(const Devices& devices)
{
    return report(updateDevices(status.AudioStatus.speakers, devices), CHANGED_AUDIO);
}

Report EPStatus::updateCameras(const Devices& devices)
{
    return report(updateDevices(status.VideoStatus.cameras, devices), CHANGED_VIDEO);
}

void EPStatus::updateLocalDevice(const Devices& cameras, const Devices& microphones, const Devices& speakers)
{
    replaceDevices(status.VideoStatus.cameras, cameras);
    replaceDevices(status.AudioStatus.microphones, microphones);
    replaceDevices(status.AudioStatus.speakers, speakers);
}

void changeEPList(ConfOptions& options, const std::string& epId, bool add)
{
    auto& ids = options.ConfShareStatus.sharingEpIds;
    const auto found = std::find(ids.begin(), ids.end(), epId);
    if (add && found == ids.end()) {
        ids.push_back(epId);
    } else if (!add && found != ids.end()) {
        ids.erase(found);
    }
    options.ConfShareStatus.sharing = !ids.empty();
}

std::uint64_t to_integer(const ConfPermissions& permissions)
{
    return permissions.flags.to_ullong();
}

std::uint64_t to_integer(const EPPermissions& permissions)
{
    auto flags = permissions.flags;
    return flags.reset(18).reset(21).to_ullong();
}

void Permissions::update(const CC_AGENT::Permissions& permissions)
{
    update(permissions.conference);
    for (const auto& set : permissions.participant) {
        update(set);
    }
}

void Permissions::update(const EPPermissions& permissions)
{
    if (std::size_t(permissions.applyTo) < m_participant.size()) {
        m_participant[permissions.applyTo] = to_integer(permissions);
    }
}

void Permissions::updateParticipants(EPPermissionsApplyTo applyTo, bool on, std::uint64_t mask)
{
    auto& word = m_participant.at(applyTo);
    word = on ? word | mask : word & ~mask;
}

} // namespace AGENT_INTERNAL
