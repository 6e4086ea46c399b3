#include "ownmedia.h"

#include "showing.h"

namespace {

QString selected(const std::vector<MeetingSdkDeviceInfo>& devices)
{
    for (const MeetingSdkDeviceInfo& device : devices) {
        if (device.isSelectedDevice()) {
            return QString::fromStdString(device.getDeviceID());
        }
    }
    return {};
}

} // namespace

OwnMedia::OwnMedia(MeetingSdk& sdk, Media& media)
    : microphone(media)
    , camera(media)
    , m_sdk(sdk)
{
    QObject::connect(&microphone, &Microphone::talkingChanged,
                     [&sdk](bool talking) { sdk.getWindowService()->setTalking(talking); });
}

void OwnMedia::follow(const std::optional<MeetingSdkUserInfo>& self)
{
    auto* audio = ask(m_sdk.getSettingService(), &MeetingSdkSettingService::getAudioSetting);
    auto* video = ask(m_sdk.getSettingService(), &MeetingSdkSettingService::getVideoSetting);
    if (audio) {
        microphone.setVolume(audio->getAudioDeviceVolume(MeetingSdkDeviceKind_Microphone) / 255.0);
    }
    microphone.setAutoAdjust(audio && audio->isAutoAdjustMicOn());
    camera.setHd(video && video->isHDVideoOn());
    microphone.listen(Showing::isHeard(self) && audio ? selected(audio->getAudioDeviceList(true)) : QString());
    camera.film(self && self->isVideoOn() && video ? selected(video->getCameraList()) : QString());
}
