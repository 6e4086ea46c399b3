#pragma once

#include "mtgsdkdelegate.h"

namespace QORCLOUD {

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
