#include "media.h"

#include "sound.h"

#include <QAudioInput>
#include <QAudioOutput>
#include <QAudioSystemPlugin>
#include <QCamera>
#include <QCameraInfo>
#include <QPluginLoader>

namespace {

std::vector<MeetingSdkDeviceInfo> audioDevices(QAudio::Mode mode, const QAudioDeviceInfo& standard)
{
    const auto all = QAudioDeviceInfo::availableDevices(mode);
    // Where there is a sound server, it names each device once; the system below it would name them all again.
    const auto isServed = [](const QAudioDeviceInfo& device) {
        return device.realm() != "alsa" && !device.deviceName().isEmpty();
    };
    const bool hasServer = std::any_of(all.begin(), all.end(), isServed);
    std::vector<MeetingSdkDeviceInfo> found;
    for (const QAudioDeviceInfo& device : all) {
        const std::string name = device.deviceName().toStdString();
        if (!name.empty() && hasServer == isServed(device)) {
            found.push_back({name, name, device == standard});
        }
    }
    return found;
}

std::vector<MeetingSdkDeviceInfo> cameras()
{
    std::vector<MeetingSdkDeviceInfo> found;
    for (const QCameraInfo& camera : QCameraInfo::availableCameras()) {
        found.push_back({camera.deviceName().toStdString(), camera.description().toStdString(),
                         camera == QCameraInfo::defaultCamera()});
    }
    return found;
}

template<class Stream>
Media::Running open(QAudio::Mode mode, const QString& device, QIODevice& end)
{
    for (const QAudioDeviceInfo& info : QAudioDeviceInfo::availableDevices(mode)) {
        if (info.deviceName() != device || !info.isFormatSupported(Sound::format())) {
            continue;
        }
        auto stream = std::make_unique<Stream>(info, Sound::format());
        stream->start(&end);
        if (stream->error() == QAudio::NoError || stream->error() == QAudio::UnderrunError) {
            // Its destructor runs all events that wait, such as the start of the next call.
            return {stream.release(), [](Stream* ended) {
                        ended->stop();
                        ended->deleteLater();
                    }};
        }
    }
    return nullptr;
}

/// A camera tells its sizes only once it is open, and fails with any other.
void chooseSize(QCamera& camera, const QSize& wanted)
{
    const QList<QSize> sizes = camera.supportedViewfinderResolutions();
    const auto distance = [&wanted](const QSize& size) {
        return qAbs(size.width() - wanted.width()) + qAbs(size.height() - wanted.height());
    };
    const auto nearest = std::min_element(sizes.begin(), sizes.end(),
                                          [&](const QSize& a, const QSize& b) { return distance(a) < distance(b); });
    if (nearest == sizes.end()) {
        return;
    }
    QObject::disconnect(&camera, &QCamera::statusChanged, &camera, nullptr);
    QCameraViewfinderSettings settings;
    settings.setResolution(*nearest);
    camera.setViewfinderSettings(settings);
}

class RealMedia final : public Media
{
public:
    std::vector<MeetingSdkDeviceInfo> devices(MeetingSdkDeviceKind kind) override
    {
        switch (kind) {
        case MeetingSdkDeviceKind_Camera:
            return cameras();
        case MeetingSdkDeviceKind_Microphone:
            return audioDevices(QAudio::AudioInput, QAudioDeviceInfo::defaultInputDevice());
        case MeetingSdkDeviceKind_Speaker:
            break;
        }
        return audioDevices(QAudio::AudioOutput, QAudioDeviceInfo::defaultOutputDevice());
    }

    /// From Qt's plugin for the sound server, which keeps the list by itself. QAudioDeviceInfo would ask all plugins.
    QList<QByteArray> served() const override
    {
        static const auto* const server =
            qobject_cast<QAudioSystemFactoryInterface*>(QPluginLoader("audio/qtmedia_pulse").instance());
        return server ? server->availableDevices(QAudio::AudioInput) + server->availableDevices(QAudio::AudioOutput)
                      : QList<QByteArray>();
    }

    Running record(const QString& microphone, QIODevice& listener) override
    {
        return open<QAudioInput>(QAudio::AudioInput, microphone, listener);
    }

    Running play(const QString& loudspeaker, QIODevice& source) override
    {
        return open<QAudioOutput>(QAudio::AudioOutput, loudspeaker, source);
    }

    Running film(const QString& camera, const QSize& size, QAbstractVideoSurface& screen) override
    {
        auto running = std::make_unique<QCamera>(camera.toUtf8());
        running->setViewfinder(&screen);
        QObject::connect(
            running.get(), &QCamera::statusChanged, running.get(),
            [&opened = *running, size] { chooseSize(opened, size); }, Qt::QueuedConnection);
        running->start();
        return running->error() == QCamera::NoError ? std::move(running) : nullptr;
    }
};

} // namespace

Media& Media::real()
{
    static RealMedia media;
    return media;
}
