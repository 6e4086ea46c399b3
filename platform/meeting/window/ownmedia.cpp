/*
 * Keeps the own microphone and camera in step with what the SDK says of the own user. follow()
 * opens the selected device while he is heard or seen and closes it otherwise; when one fails,
 * giveUp() keeps a message for the window and mutes it in the SDK.
 */
#include "ownmedia.h"

#include "showing.h"

namespace {

QString selected(const std::vector<MeetingSdkDeviceInfo>& devices)
{
    // The first selected one counts. Without any, the empty name means "off" to listen(), which
    // isn't a failure.
    for (const MeetingSdkDeviceInfo& device : devices) {
        if (device.isSelectedDevice()) {
            return QString::fromStdString(device.getDeviceID());
        }
    }
    return {};
}

} // namespace

OwnMedia::OwnMedia(MeetingSdk& sdk, const Look::Style& style, Media& media)
    : microphone(media)
    , camera(media)
    , m_sdk(sdk)
    , m_style(style)
{
    m_troubleShown.setSingleShot(true);
    m_troubleShown.setInterval(std::chrono::seconds(8));
    connect(&m_troubleShown, &QTimer::timeout, this, &OwnMedia::troubleEnded);
    connect(&camera, &Camera::failed, this, [this] { giveUp(true); });
    connect(&microphone, &Microphone::talkingChanged, this,
            [&sdk](bool talking) { sdk.getWindowService()->setTalking(talking); });
}

void OwnMedia::giveUp(bool isCamera)
{
    m_trouble = m_style.say(isCamera ? "The camera could not be opened. Another program may be using it."
                                     : "The microphone could not be opened. Another program may be using it.");
    m_troubleShown.start();
    // Muting also ends the retries: listen() keeps failing for the same device until follow()
    // passes an empty name.
    ask(ask(m_sdk.getMeetingService(), &MeetingSdkMeetingService::getMeetingActionController),
        &MeetingSdkMeetingActionController::actionMeetingWithCmd,
        isCamera ? MeetingSdkActionMeetingCmd_MuteVideo : MeetingSdkActionMeetingCmd_MuteAudio, 0U, false);
}

void OwnMedia::follow(const std::optional<MeetingSdkUserInfo>& self)
{
    auto* audio = ask(m_sdk.getSettingService(), &MeetingSdkSettingService::getAudioSetting);
    auto* video = ask(m_sdk.getSettingService(), &MeetingSdkSettingService::getVideoSetting);
    if (audio) {
        // From 0 to 255 there, from 0 to 1 here: 51 becomes 0.2.
        microphone.setVolume(audio->getAudioDeviceVolume(MeetingSdkDeviceKind_Microphone) / 255.0);
    }
    microphone.setAutoAdjust(audio && audio->isAutoAdjustMicOn());
    camera.setHd(video && video->isHDVideoOn());
    // May run at every refresh, since listen() leaves an unchanged device alone.
    if (!microphone.listen(Showing::isHeard(self) && audio ? selected(audio->getAudioDeviceList(true)) : QString())) {
        giveUp(false);
    }
    if (!camera.film(self && self->isVideoOn() && video ? selected(video->getCameraList()) : QString())) {
        giveUp(true);
    }
}
