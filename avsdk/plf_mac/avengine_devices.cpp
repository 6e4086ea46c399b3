/*
 * Lists and selects cameras, microphones and speakers, and converts volumes between the engine's
 * scale and the service's. Lists and volumes go through the audio and video settings, but
 * selection goes through the window service. The public methods merely pick a device kind for the
 * shared helpers, and nothing is cached between calls.
 */
#include "avengine_meetingsdk_macos.h"
#include "meetingsdkwindow.h"
#include "qorlogger.h"
#include "sdkaccess.h"

namespace QORCLOUD {

namespace {

// The engine's users count volumes to 100, the service to 255.
constexpr double FULL_HERE = 100;
// Both limits are floating point, so the scaling keeps fractions until the final cast.
constexpr double FULL_THERE = 255;

// Keeps the service's order, and an empty list stays empty.
std::vector<DeviceInfo> describe(const std::vector<MeetingSdkDeviceInfo>& devices)
{
    std::vector<DeviceInfo> list;
    for (const MeetingSdkDeviceInfo& device : devices) {
        list.push_back({device.getDeviceID(), device.getDeviceName(), device.isSelectedDevice()});
    }
    return list;
}

// The id isn't compared with the lists here; the service's code tells whether it was accepted.
int select(MeetingSdkDeviceKind kind, const std::string& id)
{
    auto* devices = ask(MeetingSdk::sharedSDK(), &MeetingSdk::getWindowService);
    const int result = devices ? devices->selectDevice(kind, id) : -1;
    QOR_DEBUG("Device of kind {} chosen: {}", static_cast<int>(kind), result);
    return result;
}

int setVolume(MeetingSdkDeviceKind kind, float volume)
{
    auto* setting = Sdk::audioSetting();
    if (!setting) {
        return -1;
    }
    // Written as a negation so that NaN is refused as well: every comparison with it is false, and
    // casting it to int would be undefined.
    if (!(volume >= 0 && volume <= FULL_HERE)) {
        return MeetingSdkError_InvalidParameter;
    }
    // The cast drops the fraction: 100 becomes 255, but 50 gives 127.5 and is sent as 127.
    const int result = setting->setAudioDeviceVolume(kind, static_cast<int>(volume * FULL_THERE / FULL_HERE));
    QOR_DEBUG("Volume of device kind {} set to {}: {}", static_cast<int>(kind), volume, result);
    return result;
}

int getVolume(MeetingSdkDeviceKind kind, float& volume)
{
    const auto* setting = Sdk::audioSetting();
    if (!setting) {
        return -1;
    }
    // Written only on success, so the caller's variable is unchanged after -1. A volume set as 50
    // and stored as 127 reads back as about 49.8.
    volume = static_cast<float>(setting->getAudioDeviceVolume(kind) * FULL_HERE / FULL_THERE);
    return 0;
}

} // namespace

std::vector<DeviceInfo> AVEngine_MeetingSdk_Macos::getCameraList()
{
    return describe(ask(Sdk::videoSetting(), &MeetingSdkVideoSetting::getCameraList));
}

std::vector<DeviceInfo> AVEngine_MeetingSdk_Macos::getMicList()
{
    // The flag chooses the kind of list: true for microphones, false for speakers.
    return describe(ask(Sdk::audioSetting(), &MeetingSdkAudioSetting::getAudioDeviceList, true));
}

std::vector<DeviceInfo> AVEngine_MeetingSdk_Macos::getSpeakerList()
{
    return describe(ask(Sdk::audioSetting(), &MeetingSdkAudioSetting::getAudioDeviceList, false));
}

int AVEngine_MeetingSdk_Macos::selectCamera(const std::string& id)
{
    return select(MeetingSdkDeviceKind_Camera, id);
}

int AVEngine_MeetingSdk_Macos::selectMic(const std::string& id)
{
    return select(MeetingSdkDeviceKind_Microphone, id);
}

int AVEngine_MeetingSdk_Macos::selectSpeaker(const std::string& id)
{
    return select(MeetingSdkDeviceKind_Speaker, id);
}

int AVEngine_MeetingSdk_Macos::setSpeakerVol(float& volume)
{
    return setVolume(MeetingSdkDeviceKind_Speaker, volume);
}

int AVEngine_MeetingSdk_Macos::getSpeakerVol(float& volume)
{
    return getVolume(MeetingSdkDeviceKind_Speaker, volume);
}

int AVEngine_MeetingSdk_Macos::setMicVol(float& volume)
{
    return setVolume(MeetingSdkDeviceKind_Microphone, volume);
}

int AVEngine_MeetingSdk_Macos::getMicVol(float& volume)
{
    return getVolume(MeetingSdkDeviceKind_Microphone, volume);
}

} // namespace QORCLOUD
