// Devices and options of the meeting engine.

#include "logic/wqconfctrl.h"

#include <QDebug>

using QORCLOUD::AVSDK;
using QORCLOUD::DeviceInfo;

namespace {

template<class... Items>
void note(const Items&... items)
{
    QDebug line = qDebug().nospace().noquote();
    (line << ... << items);
}

/// Has the engine do something, and logs its answer. The details are read after the call.
template<class Call, class... Details>
int command(AVSDK* media, const char* operation, Call call, const Details&... details)
{
    if (!media) {
        return -1;
    }
    const int result = call(*media);
    note(operation, " Ret = ", result, details...);
    return result;
}

void setChoice(AVSDK* media, const char* label, int (AVSDK::*set)(bool), bool value)
{
    if (media) {
        note(label, value, " Ret = ", (media->*set)(value));
    }
}

void getChoice(AVSDK* media, const char* label, bool (AVSDK::*get)(), bool& value)
{
    if (media) {
        value = (media->*get)();
        note(label, value);
    }
}

int setOption(AVSDK* media, const char* operation, int (AVSDK::*set)(bool), bool on)
{
    return command(media, operation, [&](AVSDK& engine) { return (engine.*set)(on); }, " Enabel = ", int(on));
}

bool getOption(AVSDK* media, const char* operation, bool (AVSDK::*get)())
{
    if (!media) {
        return true;
    }
    const bool on = (media->*get)();
    note(operation, " Enabel = ", int(on));
    return on;
}

int passVolume(AVSDK* media, const char* operation, int (AVSDK::*pass)(float&), float& volume)
{
    return command(media, operation, [&](AVSDK& engine) { return (engine.*pass)(volume); }, " Value = ", volume);
}

template<class Call>
int choose(AVSDK* media, const char* operation, const std::string& id, const std::string& name, Call call)
{
    return command(media, operation, call, " Dev_Id = ", QString::fromStdString(id),
                   " Dev_Name = ", QString::fromStdString(name));
}

template<class Call>
int tryOut(AVSDK* media, const char* operation, bool start, Call call)
{
    return command(media, operation, call, " Flag = ", int(start));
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

QString describe(const QORCLOUD::QorRECT& rect)
{
    return QString(" Rect {%1, %2, %3, %4}").arg(rect.top).arg(rect.bottom).arg(rect.left).arg(rect.right);
}

} // namespace

void WqConfCtrl::setMuteAudioOnEntry(bool& mute)
{
    setChoice(m_media, "SetAudioMuteOnEntry = ", &AVSDK::muteAudioOnEntry, mute);
}

void WqConfCtrl::getMuteAudioOnEntry(bool& muted) const
{
    getChoice(m_media, "GetAudioMuteOnEntry = ", &AVSDK::isMuteAudioOnEntry, muted);
}

void WqConfCtrl::setMuteVideoOnEntry(bool& mute)
{
    setChoice(m_media, "SetVideoMuteOnEntry = ", &AVSDK::muteVideoOnEntry, mute);
}

void WqConfCtrl::getMuteVideoOnEntry(bool& muted) const
{
    getChoice(m_media, "GetVideoMuteOnEntry = ", &AVSDK::isMuteVideoOnEntry, muted);
}

void WqConfCtrl::setEnableAutoJoinAudio(bool& enable)
{
    setChoice(m_media, "setEnableAutoJoinAudio = ", &AVSDK::enableAutoJoinAudio, enable);
}

void WqConfCtrl::getEnableAutoJoinAudio(bool& enabled) const
{
    getChoice(m_media, "getEnableAutoJoinAudio = ", &AVSDK::isAutoJoinAudioEnabled, enabled);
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
    return choose(m_media, "selectMicphone", id, name, [&](AVSDK& media) { return media.selectMic(id, name); });
}

int WqConfCtrl::getMicphoneVol(float& volume) const
{
    return passVolume(m_media, "getMicphoneVol", &AVSDK::getMicVol, volume);
}

int WqConfCtrl::setMicphoneVol(float volume)
{
    return passVolume(m_media, "setMicphoneVol", &AVSDK::setMicVol, volume);
}

int WqConfCtrl::testMicphoneRecording(bool start)
{
    return tryOut(m_media, "testMicphoneRecording", start, [&](AVSDK& media) {
        return start ? media.TestMicStartRecording(getSelectedMicphone().id) : media.TestMicStopTesting();
    });
}

int WqConfCtrl::testMicphonePlaying(bool start)
{
    return tryOut(m_media, "testMicphonePlaying", start, [&](AVSDK& media) {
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
    return choose(m_media, "selectSpeaker", id, name, [&](AVSDK& media) { return media.selectSpeaker(id, name); });
}

int WqConfCtrl::getSpeakerVol(float& volume) const
{
    return passVolume(m_media, "getSpeakerVol", &AVSDK::getSpeakerVol, volume);
}

int WqConfCtrl::setSpeakerVol(float volume)
{
    return passVolume(m_media, "setSpeakerVol", &AVSDK::setSpeakerVol, volume);
}

int WqConfCtrl::testSpeakerPlaying(bool start)
{
    return tryOut(m_media, "testSpeakerPlaying", start, [&](AVSDK& media) {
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

int WqConfCtrl::selectCamera(std::string id, const std::string& name)
{
    return choose(m_media, "selectCamera", id, name, [&](AVSDK& media) { return media.selectCamera(id); });
}

int WqConfCtrl::testCameraPreview(bool start)
{
    return tryOut(m_media, "testCameraPreview", start, [&](AVSDK& media) {
        return start ? media.StartSettingVideoPreview(getSelectedCamera().id) : media.StopSettingVideoPreview();
    });
}

int WqConfCtrl::setVideoPreviewParentWnd(void* handle, QRect area)
{
    const auto rect = scaled(area, 1);
    return command(
        m_media, "setVideoPreviewParentWnd", [&](AVSDK& media) { return media.SetVideoPreviewParentWnd(handle, rect); },
        " HWND = ", quintptr(handle), describe(rect));
}

bool WqConfCtrl::getEnableAutoAdjustMic() const
{
    return getOption(m_media, "getEnableAutoAdjustMic", &AVSDK::isAutoAdjustMicEnabled);
}

int WqConfCtrl::setEnableAutoAdjustMic(bool on)
{
    return setOption(m_media, "setEnableAutoAdjustMic", &AVSDK::enableAutoAdjustMic, on);
}

bool WqConfCtrl::getEnableHDVideo() const
{
    return getOption(m_media, "getEnableHDVideo", &AVSDK::isHdVideoEnabled);
}

int WqConfCtrl::setEnableHDVideo(bool on)
{
    if (getCameraList().isEmpty()) {
        return -1;
    }
    return setOption(m_media, "setEnableHDVideo", &AVSDK::enableHDVideo, on);
}

bool WqConfCtrl::getEnableHardwareEncode() const
{
    return getOption(m_media, "getEnableHardwareEncode", &AVSDK::isHardwareEncodeEnabled);
}

int WqConfCtrl::setEnableHardwareEncode(bool on)
{
    return setOption(m_media, "setEnableHardwareEncode", &AVSDK::enableHardwareEncode, on);
}

int WqConfCtrl::setEnableCamera(bool enable)
{
    AVSDK* const media = m_media;
    if (!media) {
        return 0;
    }
    const int result = media->isVideoOn() == enable ? 0 : enable ? media->unmuteVideo() : media->muteVideo();
    note("setEnableCamera ", "IsEnable = ", media->isVideoOn(), " Enable = ", enable, " Ret  = ", result);
    return result;
}

int WqConfCtrl::setEnableMic(bool enable)
{
    AVSDK* const media = m_media;
    if (!media) {
        return 0;
    }
    const int result = media->isAudioMuted() != enable ? 0
                       : enable                        ? media->unmuteAudioLocal()
                                                       : media->muteAudioLocal();
    note("setEnableMic ", "IsEnable = ", !media->isAudioMuted(), " Enable = ", enable, " Ret  = ", result);
    return result;
}

int WqConfCtrl::setEnableShare(bool enable, void* source)
{
    constexpr qintptr lastScreen = 10;
    return command(
        m_media, "setEnableShare",
        [&](AVSDK& media) {
            if (!enable) {
                return media.StopShare();
            }
            note("Shared_WinId = ", source);
            const auto number = reinterpret_cast<qintptr>(source);
            return number > lastScreen ? media.startAppShare(source) : media.startMonitorShare(int(number));
        },
        " Enable = ", enable);
}

void WqConfCtrl::setShareContainerHandle(void* handle)
{
    if (AVSDK* const media = m_media) {
        media->setShareContainerHandle(handle, 0);
        note("setShareContainerHandle", " HWND = ", quintptr(handle));
    }
}

int WqConfCtrl::setShareContainerSize(QRect area, double scale)
{
    const auto rect = scaled(area, scale);
    return command(
        m_media, "setShareContainerSize", [&](AVSDK& media) { return media.shareContainerResize(rect, 0); },
        describe(rect));
}
