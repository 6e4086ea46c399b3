#include "mediadevices.h"

#include <QAudioDeviceInfo>
#include <QCameraInfo>
#include <QFileInfo>

namespace {

std::vector<MeetingSdkDeviceInfo> audioDevices(QAudio::Mode mode, const QAudioDeviceInfo& standard)
{
    const auto all = QAudioDeviceInfo::availableDevices(mode);
    // Where there is a sound server, it names each device once; the system below it would name them all again.
    const auto isServed = [](const QAudioDeviceInfo& device) { return device.realm() == "pulseaudio"; };
    const bool hasServer = std::any_of(all.begin(), all.end(), isServed);
    std::vector<MeetingSdkDeviceInfo> found;
    for (const QAudioDeviceInfo& device : all) {
        const std::string name = device.deviceName().toStdString();
        if (!name.empty() && hasServer == isServed(device))
            found.push_back({name, name, device == standard});
    }
    return found;
}

std::vector<MeetingSdkDeviceInfo> cameras()
{
    std::vector<MeetingSdkDeviceInfo> found;
    for (const QCameraInfo& camera : QCameraInfo::availableCameras())
        found.push_back({camera.deviceName().toStdString(), camera.description().toStdString(),
                         camera == QCameraInfo::defaultCamera()});
    return found;
}

} // namespace

MediaDevices::MediaDevices(MeetingSdkWindowService& sdk, QObject* parent)
    : QObject(parent)
    , m_sdk(sdk)
{
    // A device needs a moment between its file and its readiness.
    m_soon.setSingleShot(true);
    m_soon.setInterval(1000);
    connect(&m_soon, &QTimer::timeout, this, &MediaDevices::look);
    connect(&m_watcher, &QFileSystemWatcher::directoryChanged, &m_soon, qOverload<>(&QTimer::start));
    m_watcher.addPath("/dev");
    if (QFileInfo::exists("/dev/snd"))
        m_watcher.addPath("/dev/snd");
    QTimer::singleShot(0, this, &MediaDevices::look);
}

void MediaDevices::look()
{
    m_sdk.setDevices(MeetingSdkDeviceKind_Camera, cameras());
    m_sdk.setDevices(MeetingSdkDeviceKind_Microphone,
                     audioDevices(QAudio::AudioInput, QAudioDeviceInfo::defaultInputDevice()));
    m_sdk.setDevices(MeetingSdkDeviceKind_Speaker,
                     audioDevices(QAudio::AudioOutput, QAudioDeviceInfo::defaultOutputDevice()));
}
