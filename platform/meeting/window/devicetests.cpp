/*
 * Runs four device tests side by side, at most one of each kind: recording, playing the recording,
 * a chime and a camera preview. start() ends the test of the same kind, takes over the current
 * settings and opens the device. What the microphone hears is gathered by keep() for the later
 * playback, levels go to the window service through tellLevel(), and camera pictures go to the
 * view.
 */
#include "devicetests.h"

using namespace std::chrono_literals;

namespace {

constexpr int LONGEST_RECORDING = 20 * Sound::RATE; // samples
constexpr auto TELL_EVERY = 100ms;

} // namespace

DeviceTests::DeviceTests(MeetingSdk& sdk, Media& media)
    : m_sdk(sdk)
    , m_microphone(media)
    , m_playback(media)
    , m_chime(media)
    , m_camera(media)
{
    connect(&m_microphone, &Microphone::heard, this, &DeviceTests::keep);
    connect(&m_microphone, &Microphone::levelChanged, this,
            [this](double level) { tellLevel(MeetingSdkDeviceKind_Microphone, level); });
    for (const Speaker* speaker : {&m_playback, &m_chime}) {
        connect(speaker, &Speaker::levelChanged, this,
                [this](double level) { tellLevel(MeetingSdkDeviceKind_Speaker, level); });
    }
    connect(&m_camera, &Camera::pictureChanged, this, [this](const QImage& picture) {
        if (m_view) {
            m_view->show(picture);
        }
    });
    connect(&m_camera, &Camera::failed, this, [this] { stop(Test::CameraPreview); });
}

DeviceTests::~DeviceTests()
{
    end();
}

MeetingSdkError DeviceTests::start(const Test& test)
{
    stop(test.kind);
    refresh();
    const QString device = QString::fromStdString(test.deviceID);
    bool isRunning = false;
    switch (test.kind) {
    case Test::MicRecording:
        m_recording.clear();
        isRunning = m_microphone.listen(device);
        break;
    case Test::MicPlayback:
        // Playback needs an earlier recording, which stopping the microphone leaves in place; a
        // new recording or end() clears it.
        if (m_recording.isEmpty()) {
            return MeetingSdkError_Failed;
        }
        isRunning = m_playback.play(device, m_recording, Speaker::Once);
        break;
    case Test::SpeakerTone:
        isRunning = m_chime.play(device, Sound::chime(), Speaker::Endlessly);
        break;
    case Test::CameraPreview:
        return show(test);
    }
    if (!isRunning) {
        stop(test.kind);
    }
    return isRunning ? MeetingSdkError_Success : MeetingSdkError_NoDevice;
}

MeetingSdkError DeviceTests::show(const Test& test)
{
    const MeetingSdkRect& frame = test.frame;
    m_view = CameraView::open(WId(test.window), QRectF(frame.x, frame.y, frame.width, frame.height).toRect());
    if (!m_view) {
        return MeetingSdkError_InvalidParameter;
    }
    // The view can vanish with the window it lies in; the camera must not go on filming unseen.
    connect(m_view, &QObject::destroyed, &m_camera, [this] { m_camera.film({}); });
    if (m_camera.film(QString::fromStdString(test.deviceID))) {
        return MeetingSdkError_Success;
    }
    stop(test.kind);
    return MeetingSdkError_NoDevice;
}

void DeviceTests::stop(Test::Kind kind)
{
    switch (kind) {
    case Test::MicRecording:
        m_microphone.listen({});
        break;
    case Test::MicPlayback:
        m_playback.stop();
        break;
    case Test::SpeakerTone:
        m_chime.stop();
        break;
    case Test::CameraPreview:
        // The camera ends first, since its last, null picture still goes to the view.
        m_camera.film({});
        delete m_view;
        break;
    }
}

void DeviceTests::end()
{
    for (const auto kind : {Test::MicRecording, Test::MicPlayback, Test::SpeakerTone, Test::CameraPreview}) {
        stop(kind);
    }
    m_recording.clear();
}

void DeviceTests::refresh()
{
    const auto* audio = ask(m_sdk.getSettingService(), &MeetingSdkSettingService::getAudioSetting);
    const auto* video = ask(m_sdk.getSettingService(), &MeetingSdkSettingService::getVideoSetting);
    // Without settings the devices keep the values they had.
    if (!audio || !video) {
        return;
    }
    m_camera.setHd(video->isHDVideoOn());
    m_microphone.setAutoAdjust(audio->isAutoAdjustMicOn());
    // Scales the volume to a fraction: 255 becomes 1.0 and 51 becomes 0.2.
    m_microphone.setVolume(audio->getAudioDeviceVolume(MeetingSdkDeviceKind_Microphone) / 255.0);
    for (Speaker* speaker : {&m_playback, &m_chime}) {
        speaker->setVolume(audio->getAudioDeviceVolume(MeetingSdkDeviceKind_Speaker) / 255.0);
    }
}

/// Not what the loudspeaker plays of it.
void DeviceTests::keep(const Sound::Samples& sound)
{
    if (m_playback.isPlaying()) {
        return;
    }
    m_recording += sound;
    // Drops the oldest samples, so the last 20 seconds remain: a full recording that gains 480
    // samples loses its first 480.
    m_recording.remove(0, std::max(0, m_recording.size() - LONGEST_RECORDING));
}

void DeviceTests::tellLevel(MeetingSdkDeviceKind kind, double level)
{
    const int value = qRound(level * 100);
    const auto now = std::chrono::steady_clock::now();
    Level& told = m_told[kind];
    // After 42, a 45 that comes 50 ms later is skipped, but a 0 is told at once, so that the
    // display doesn't stick at the last level when the sound ends. Both speakers share one entry,
    // as they are of the same kind.
    if (value == told.value || (value != 0 && now - told.time < TELL_EVERY)) {
        return;
    }
    told = {value, now};
    m_sdk.getWindowService()->setTestLevel(kind, unsigned(value));
}
