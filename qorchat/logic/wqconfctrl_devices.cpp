// Devices and options of the meeting engine.

#include "logic/wqconfctrl.h"

#include <QDebug>

using QORCLOUD::AVSDK;
using QORCLOUD::DeviceInfo;

namespace {

/// Asks the engine, and logs what it answered.
template<class Result, class Ask>
Result ask(AVSDK* media, const char* operation, Result withoutEngine, Ask question)
{
    if (!media) {
        return withoutEngine;
    }
    const Result result = question(*media);
    qDebug() << operation << " Ret =" << result;
    return result;
}

template<class Ask>
int command(AVSDK* media, const char* operation, Ask question)
{
    return ask(media, operation, -1, question);
}

using List = std::vector<DeviceInfo> (AVSDK::*)();

QList<DeviceInfo> devices(AVSDK* media, List list)
{
    const auto found = media ? (media->*list)() : std::vector<DeviceInfo>();
    return {found.begin(), found.end()};
}

DeviceInfo selected(AVSDK* media, List list)
{
    const auto all = devices(media, list);
    const auto found = std::find_if(all.begin(), all.end(), [](const DeviceInfo& device) { return device.selected; });
    return found == all.end() ? DeviceInfo() : *found;
}

QORCLOUD::QorRECT scaled(const QRect& area, double scale)
{
    const auto edge = [scale](int value) { return static_cast<long>(value * scale); };
    return {edge(area.left()), edge(area.top()), edge(area.right()), edge(area.bottom())};
}

} // namespace

void WqConfCtrl::setMuteAudioOnEntry(bool& mute)
{
    command(m_media, "SetAudioMuteOnEntry", [&](AVSDK& media) { return media.muteAudioOnEntry(mute); });
}

void WqConfCtrl::getMuteAudioOnEntry(bool& muted) const
{
    muted = ask(m_media, "GetAudioMuteOnEntry", muted, [](AVSDK& media) { return media.isMuteAudioOnEntry(); });
}

void WqConfCtrl::setMuteVideoOnEntry(bool& mute)
{
    command(m_media, "SetVideoMuteOnEntry", [&](AVSDK& media) { return media.muteVideoOnEntry(mute); });
}

void WqConfCtrl::getMuteVideoOnEntry(bool& muted) const
{
    muted = ask(m_media, "GetVideoMuteOnEntry", muted, [](AVSDK& media) { return media.isMuteVideoOnEntry(); });
}

void WqConfCtrl::setEnableAutoJoinAudio(bool& enable)
{
    command(m_media, "setEnableAutoJoinAudio", [&](AVSDK& media) { return media.enableAutoJoinAudio(enable); });
}

void WqConfCtrl::getEnableAutoJoinAudio(bool& enabled) const
{
    enabled =
        ask(m_media, "getEnableAutoJoinAudio", enabled, [](AVSDK& media) { return media.isAutoJoinAudioEnabled(); });
}

QList<DeviceInfo> WqConfCtrl::getMicphoneList() const
{
    return devices(m_media, &AVSDK::getMicList);
}

DeviceInfo WqConfCtrl::getSelectedMicphone() const
{
    return selected(m_media, &AVSDK::getMicList);
}

int WqConfCtrl::selectMicphone(std::string id, std::string name)
{
    return command(m_media, "selectMicphone", [&](AVSDK& media) { return media.selectMic(id, name); });
}

int WqConfCtrl::getMicphoneVol(float& volume) const
{
    return command(m_media, "getMicphoneVol", [&](AVSDK& media) { return media.getMicVol(volume); });
}

int WqConfCtrl::setMicphoneVol(float volume)
{
    return command(m_media, "setMicphoneVol", [&](AVSDK& media) { return media.setMicVol(volume); });
}

int WqConfCtrl::testMicphoneRecording(bool start)
{
    return command(m_media, "testMicphoneRecording", [&](AVSDK& media) {
        return start ? media.TestMicStartRecording(getSelectedMicphone().id) : media.TestMicStopTesting();
    });
}

int WqConfCtrl::testMicphonePlaying(bool start)
{
    return command(m_media, "testMicphonePlaying", [&](AVSDK& media) {
        return start ? media.TestMicPlayRecording() : media.TestMicStopPlayingRecording();
    });
}

QList<DeviceInfo> WqConfCtrl::getSpeakerList() const
{
    return devices(m_media, &AVSDK::getSpeakerList);
}

DeviceInfo WqConfCtrl::getSelectedSpeaker() const
{
    return selected(m_media, &AVSDK::getSpeakerList);
}

int WqConfCtrl::selectSpeaker(std::string id, std::string name)
{
    return command(m_media, "selectSpeaker", [&](AVSDK& media) { return media.selectSpeaker(id, name); });
}

int WqConfCtrl::getSpeakerVol(float& volume) const
{
    return command(m_media, "getSpeakerVol", [&](AVSDK& media) { return media.getSpeakerVol(volume); });
}

int WqConfCtrl::setSpeakerVol(float volume)
{
    return command(m_media, "setSpeakerVol", [&](AVSDK& media) { return media.setSpeakerVol(volume); });
}

int WqConfCtrl::testSpeakerPlaying(bool start)
{
    return command(m_media, "testSpeakerPlaying", [&](AVSDK& media) {
        return start ? media.TestSpeakerStartPlaying(getSelectedSpeaker().id) : media.TestSpeakerStopPlaying();
    });
}

QList<DeviceInfo> WqConfCtrl::getCameraList() const
{
    return devices(m_media, &AVSDK::getCameraList);
}

DeviceInfo WqConfCtrl::getSelectedCamera() const
{
    return selected(m_media, &AVSDK::getCameraList);
}

int WqConfCtrl::selectCamera(std::string id, const std::string&)
{
    return command(m_media, "selectCamera", [&](AVSDK& media) { return media.selectCamera(id); });
}

int WqConfCtrl::testCameraPreview(bool start)
{
    return command(m_media, "testCameraPreview", [&](AVSDK& media) {
        return start ? media.StartSettingVideoPreview(getSelectedCamera().id) : media.StopSettingVideoPreview();
    });
}

int WqConfCtrl::setVideoPreviewParentWnd(void* handle, QRect area)
{
    return command(m_media, "setVideoPreviewParentWnd",
                   [&](AVSDK& media) { return media.SetVideoPreviewParentWnd(handle, scaled(area, 1)); });
}

bool WqConfCtrl::getEnableAutoAdjustMic() const
{
    return ask(m_media, "getEnableAutoAdjustMic", true, [](AVSDK& media) { return media.isAutoAdjustMicEnabled(); });
}

int WqConfCtrl::setEnableAutoAdjustMic(bool on)
{
    return command(m_media, "setEnableAutoAdjustMic", [&](AVSDK& media) { return media.enableAutoAdjustMic(on); });
}

bool WqConfCtrl::getEnableHDVideo() const
{
    return ask(m_media, "getEnableHDVideo", true, [](AVSDK& media) { return media.isHdVideoEnabled(); });
}

int WqConfCtrl::setEnableHDVideo(bool on)
{
    if (getCameraList().isEmpty()) {
        return -1;
    }
    return command(m_media, "setEnableHDVideo", [&](AVSDK& media) { return media.enableHDVideo(on); });
}

bool WqConfCtrl::getEnableHardwareEncode() const
{
    return ask(m_media, "getEnableHardwareEncode", true, [](AVSDK& media) { return media.isHardwareEncodeEnabled(); });
}

int WqConfCtrl::setEnableHardwareEncode(bool on)
{
    return command(m_media, "setEnableHardwareEncode", [&](AVSDK& media) { return media.enableHardwareEncode(on); });
}

int WqConfCtrl::setEnableCamera(bool enable)
{
    return ask(m_media, "setEnableCamera", 0, [&](AVSDK& media) {
        return media.isVideoOn() == enable ? 0 : enable ? media.unmuteVideo() : media.muteVideo();
    });
}

int WqConfCtrl::setEnableMic(bool enable)
{
    return ask(m_media, "setEnableMic", 0, [&](AVSDK& media) {
        return media.isAudioMuted() != enable ? 0 : enable ? media.unmuteAudioLocal() : media.muteAudioLocal();
    });
}

int WqConfCtrl::setEnableShare(bool enable, void* source)
{
    constexpr qintptr lastScreen = 10;
    return command(m_media, "setEnableShare", [&](AVSDK& media) {
        if (!enable) {
            return media.StopShare();
        }
        const auto number = reinterpret_cast<qintptr>(source);
        return number > lastScreen ? media.startAppShare(source) : media.startMonitorShare(int(number));
    });
}

void WqConfCtrl::setShareContainerHandle(void* handle)
{
    if (auto* media = m_media.load()) {
        media->setShareContainerHandle(handle, 0);
    }
}

int WqConfCtrl::setShareContainerSize(QRect area, double scale)
{
    return command(m_media, "setShareContainerSize",
                   [&](AVSDK& media) { return media.shareContainerResize(scaled(area, scale), 0); });
}
