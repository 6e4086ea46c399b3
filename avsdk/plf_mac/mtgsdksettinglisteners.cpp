#include "mtgsdksettinglisteners.h"

namespace QORCLOUD {

namespace {

constexpr char VIDEO[] = "VideoSettingListener"; // also of microphones
constexpr char AUDIO[] = "TestAudioDeviceHelperEvent";

bool isTold(MeetingSdkDeviceStatus status)
{
    return status == MeetingSdkDeviceStatus_NewFound || status == MeetingSdkDeviceStatus_NoDevice;
}

} // namespace

void MtgSdkSettingTestAudioListener::onMicLevelChanged(unsigned level)
{
    m_microphone = level;
    tell();
}

void MtgSdkSettingTestAudioListener::onSpeakerLevelChanged(unsigned level)
{
    m_speaker = level;
    tell();
}

/// Always both, since a missing one counts as 0.
void MtgSdkSettingTestAudioListener::tell()
{
    notify(AUDIO, "OnMicSpkVolumnChanged", {{"micVolume", m_microphone}, {"spkVolume", m_speaker}});
}

void MtgSdkSettingVideoListener::onCameraStatusChanged(MeetingSdkDeviceStatus status)
{
    if (isTold(status)) {
        notify(VIDEO, "onComputerCamDeviceChanged", {{"camera", status == MeetingSdkDeviceStatus_NewFound}});
    }
}

void MtgSdkSettingAudioDeviceListener::onMicDeviceStatusChanged(MeetingSdkDeviceStatus status)
{
    if (isTold(status)) {
        notify(VIDEO, "onComputerMicDeviceChanged", {{"microphone", status == MeetingSdkDeviceStatus_NewFound}});
    }
}

void MtgSdkSettingAudioDeviceListener::onSelectedMicDeviceChanged()
{
    notify(AUDIO, "OnSelectedAudioDeviceIsChanged", {{"result", 0}});
}

void MtgSdkSettingAudioDeviceListener::onSelectedSpeakerDeviceChanged()
{
    notify(AUDIO, "OnSelectedAudioDeviceIsChanged", {{"result", 0}});
}

} // namespace QORCLOUD
