#pragma once

#include "mtgsdkdelegate.h"

namespace QORCLOUD {

/// The levels of a microphone and a speaker that are tried out.
class MtgSdkSettingTestAudioListener final : public MtgSdkDelegate<MeetingSdkSettingTestAudioDelegate>
{
public:
    using MtgSdkDelegate::MtgSdkDelegate;
    void onMicLevelChanged(unsigned level) override;
    void onSpeakerLevelChanged(unsigned level) override;

private:
    void tell();

    unsigned m_microphone = 0;
    unsigned m_speaker = 0;
};

/// Cameras that come and go.
class MtgSdkSettingVideoListener final : public MtgSdkDelegate<MeetingSdkSettingVideoDelegate>
{
public:
    using MtgSdkDelegate::MtgSdkDelegate;
    void onCameraStatusChanged(MeetingSdkDeviceStatus status) override;
};

/// Microphones that come and go, and which microphone and speaker are in use.
class MtgSdkSettingAudioDeviceListener final : public MtgSdkDelegate<MeetingSdkSettingAudioDeviceDelegate>
{
public:
    using MtgSdkDelegate::MtgSdkDelegate;
    void onMicDeviceStatusChanged(MeetingSdkDeviceStatus status) override;
    void onSelectedMicDeviceChanged() override;
    void onSelectedSpeakerDeviceChanged() override;
};

} // namespace QORCLOUD
