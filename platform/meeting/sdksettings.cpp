#include "sdksettings.h"

#include <algorithm>
#include <utility>

namespace {

using DeviceList = std::vector<MeetingSdkDeviceInfo>;

DeviceList::const_iterator find(const DeviceList& devices, const std::string& id)
{
    return std::find_if(devices.begin(), devices.end(), [&id](const auto& device) { return device.deviceID == id; });
}

std::string selected(const DeviceList& devices)
{
    const auto found = std::find_if(devices.begin(), devices.end(), [](const auto& device) { return device.selected; });
    return found == devices.end() ? std::string() : found->deviceID;
}

void select(DeviceList& devices, const std::string& id)
{
    for (MeetingSdkDeviceInfo& device : devices) {
        device.selected = device.deviceID == id;
    }
}

bool hasMore(const DeviceList& devices, const DeviceList& before)
{
    return std::any_of(devices.begin(), devices.end(),
                       [&before](const auto& device) { return find(before, device.deviceID) == before.end(); });
}

} // namespace

SdkSettings::SdkSettings(MainQueue& queue)
    : m_queue(queue)
{
}

void SdkSettings::setDevices(MeetingSdkDeviceKind kind, const DeviceList& devices)
{
    std::unique_lock lock(m_mutex);
    Devices& known = m_devices[kind];
    const DeviceList before = std::exchange(known.list, devices);
    const bool isFirst = !std::exchange(known.isKnown, true);

    // The user's choice stays as long as the device does.
    const std::string oldChoice = selected(before);
    std::string choice = find(devices, oldChoice) != devices.end() ? oldChoice : selected(devices);
    if (choice.empty() && !devices.empty()) {
        choice = devices.front().deviceID;
    }
    select(known.list, choice);
    lock.unlock();

    if (isFirst) {
        return;
    }
    if (hasMore(devices, before)) {
        m_queue.post(statusReport(kind, MeetingSdkDeviceStatus_NewFound));
    } else if (hasMore(before, devices)) {
        m_queue.post(
            statusReport(kind, devices.empty() ? MeetingSdkDeviceStatus_NoDevice : MeetingSdkDeviceStatus_Removed));
    }
    if (choice != oldChoice) {
        m_queue.post(selectionReport(kind, choice));
    }
    m_queue.wake();
}

MeetingSdkError SdkSettings::selectDevice(MeetingSdkDeviceKind kind, const std::string& deviceID)
{
    std::unique_lock lock(m_mutex);
    DeviceList& devices = m_devices[kind].list;
    if (find(devices, deviceID) == devices.end()) {
        return MeetingSdkError_InvalidParameter;
    }
    if (selected(devices) == deviceID) {
        return MeetingSdkError_Success;
    }
    select(devices, deviceID);
    lock.unlock();
    m_queue.post(selectionReport(kind, deviceID));
    m_queue.wake();
    return MeetingSdkError_Success;
}

Report SdkSettings::statusReport(MeetingSdkDeviceKind kind, MeetingSdkDeviceStatus status) const
{
    switch (kind) {
    case MeetingSdkDeviceKind_Camera:
        return report(m_videoDelegate, &MeetingSdkSettingVideoDelegate::onCameraStatusChanged, status);
    case MeetingSdkDeviceKind_Microphone:
        return report(m_audioDelegate, &MeetingSdkSettingAudioDeviceDelegate::onMicDeviceStatusChanged, status);
    case MeetingSdkDeviceKind_Speaker:
        break;
    }
    return report(m_audioDelegate, &MeetingSdkSettingAudioDeviceDelegate::onSpeakerDeviceStatusChanged, status);
}

Report SdkSettings::selectionReport(MeetingSdkDeviceKind kind, const std::string& deviceID) const
{
    switch (kind) {
    case MeetingSdkDeviceKind_Camera:
        return report(m_videoDelegate, &MeetingSdkSettingVideoDelegate::onSelectedCameraChanged, deviceID);
    case MeetingSdkDeviceKind_Microphone:
        return report(m_audioDelegate, &MeetingSdkSettingAudioDeviceDelegate::onSelectedMicDeviceChanged);
    case MeetingSdkDeviceKind_Speaker:
        break;
    }
    return report(m_audioDelegate, &MeetingSdkSettingAudioDeviceDelegate::onSelectedSpeakerDeviceChanged);
}

DeviceList SdkSettings::devices(MeetingSdkDeviceKind kind) const
{
    const std::lock_guard lock(m_mutex);
    return m_devices[kind].list;
}

DeviceList SdkSettings::getAudioDeviceList(bool microphones) const
{
    return devices(microphones ? MeetingSdkDeviceKind_Microphone : MeetingSdkDeviceKind_Speaker);
}

DeviceList SdkSettings::getCameraList() const
{
    return devices(MeetingSdkDeviceKind_Camera);
}

/// The settings window may be open and show it, and a running device follows.
template<class Value>
MeetingSdkError SdkSettings::change(std::atomic<Value>& setting, Value value)
{
    if (setting.exchange(value) != value) {
        m_queue.post([] {});
        m_queue.wake();
    }
    return MeetingSdkError_Success;
}

MeetingSdkError SdkSettings::setAudioDeviceVolume(MeetingSdkDeviceKind kind, int volume)
{
    if (kind == MeetingSdkDeviceKind_Camera || volume < 0 || volume > 255) {
        return MeetingSdkError_InvalidParameter;
    }
    return change(m_volumes[kind], volume);
}

int SdkSettings::getAudioDeviceVolume(MeetingSdkDeviceKind kind) const
{
    return kind == MeetingSdkDeviceKind_Camera ? 0 : m_volumes[kind].load();
}

MeetingSdkError SdkSettings::enableAutoJoinVoip(bool enable)
{
    return change(m_joinsAudio, enable);
}

MeetingSdkError SdkSettings::enableMuteMicJoinVoip(bool enable)
{
    return change(m_mutesMicrophone, enable);
}

MeetingSdkError SdkSettings::disableVideoJoinMeeting(bool disable)
{
    return change(m_mutesVideo, disable);
}

MeetingSdkError SdkSettings::enableAutoAdjustMic(bool enable)
{
    return change(m_adjustsMicrophone, enable);
}

MeetingSdkError SdkSettings::enableHDVideo(bool enable)
{
    return change(m_filmsHd, enable);
}

// ---- Trying devices out ----

MeetingSdkError SdkSettings::start(Test::Kind kind, std::string deviceID, void* window, const MeetingSdkRect& frame)
{
    const DeviceList devices = this->devices(kind == Test::CameraPreview  ? MeetingSdkDeviceKind_Camera
                                             : kind == Test::MicRecording ? MeetingSdkDeviceKind_Microphone
                                                                          : MeetingSdkDeviceKind_Speaker);
    if (deviceID.empty()) {
        deviceID = selected(devices);
    }
    if (m_queue.frontEnd.get() && find(devices, deviceID) == devices.end()) {
        return MeetingSdkError_NoDevice;
    }
    const Test test{kind, deviceID, window, frame};
    return m_queue.withFrontEnd([test](MeetingSdkFrontEnd& frontEnd) { return frontEnd.startTest(test); });
}

MeetingSdkError SdkSettings::stop(Test::Kind kind)
{
    return m_queue.withFrontEnd([kind](MeetingSdkFrontEnd& frontEnd) { return frontEnd.stopTest(kind); });
}

void SdkSettings::setTestLevel(MeetingSdkDeviceKind kind, unsigned level)
{
    using Delegate = MeetingSdkSettingTestAudioDelegate;
    const bool isMicrophone = kind == MeetingSdkDeviceKind_Microphone;
    m_queue.post(
        report(m_testDelegate, isMicrophone ? &Delegate::onMicLevelChanged : &Delegate::onSpeakerLevelChanged, level));
    m_queue.wake();
}

// ---- Delegates ----

void SdkSettings::setDelegate(std::shared_ptr<MeetingSdkSettingTestAudioDelegate> delegate)
{
    m_testDelegate.set(std::move(delegate));
}

void SdkSettings::setDelegate(std::shared_ptr<MeetingSdkSettingAudioDeviceDelegate> delegate)
{
    m_audioDelegate.set(std::move(delegate));
}

void SdkSettings::setDelegate(std::shared_ptr<MeetingSdkSettingVideoDelegate> delegate)
{
    m_videoDelegate.set(std::move(delegate));
}
