/*
 * Lists the cameras, microphones and loudspeakers of this computer and opens them. Sound goes
 * through the sound server unless that is absent, else through Qt's ALSA plugin; cameras go
 * through Qt Multimedia. Whoever opens a device gets a shared pointer that stands for its running,
 * or null when opening failed.
 */
#include "media.h"

#include "sound.h"
#include "soundstream.h"

#include <map>
#include <QAudioSystemPlugin>
#include <QCamera>
#include <QCameraInfo>
#include <QPluginLoader>

namespace {

/// Qt's plugin for the system below the sound server. The one for the server waits for it, and QAudioDeviceInfo loads
/// both.
QAudioSystemFactoryInterface* alsa()
{
    // Looked up once; if the plugin is missing, the null stays for the rest of the run and callers
    // have to check for it. The plugin remains loaded though its loader goes at once.
    static auto* const plugin =
        qobject_cast<QAudioSystemFactoryInterface*>(QPluginLoader("audio/qtaudio_alsa").instance());
    return plugin;
}

std::vector<MeetingSdkDeviceInfo> unservedDevices(QAudio::Mode mode)
{
    std::vector<MeetingSdkDeviceInfo> found;
    // Without the plugin the list is empty. The name serves as id and as label, and no device is
    // marked as the standard one.
    for (const QByteArray& name : alsa() ? alsa()->availableDevices(mode) : QList<QByteArray>()) {
        found.push_back({name.toStdString(), name.toStdString(), false});
    }
    return found;
}

std::vector<MeetingSdkDeviceInfo> servedDevices(SoundServer::Kind kind)
{
    std::vector<MeetingSdkDeviceInfo> found;
    std::map<QString, int> alike;
    for (const SoundServer::Device& device : SoundServer::instance().devices(kind)) {
        // Devices of the same name are numbered from the second on: "Headset", then "Headset (2)".
        // Their ids stay as they are.
        const int number = ++alike[device.name];
        const QString name = number == 1 ? device.name : QString("%1 (%2)").arg(device.name).arg(number);
        found.push_back({device.id.toStdString(), name.toStdString(), device.isStandard});
    }
    return found;
}

std::vector<MeetingSdkDeviceInfo> cameras()
{
    std::vector<MeetingSdkDeviceInfo> found;
    for (const QCameraInfo& camera : QCameraInfo::availableCameras()) {
        // QCamera opens a camera by its deviceName(), so this is the id film() works with.
        found.push_back({camera.deviceName().toStdString(), camera.description().toStdString(),
                         camera == QCameraInfo::defaultCamera()});
    }
    return found;
}

// Input and output differ just in the factory method, which is passed as create.
template<class Stream>
Media::Running openUnserved(QAudio::Mode mode, Stream* (QAudioSystemFactoryInterface::*create)(const QByteArray&),
                            const QString& device, QIODevice& end)
{
    const QByteArray id = device.toUtf8();
    // The plugin is checked first, as the rest of the condition calls it. The device info belongs
    // to the caller, so the unique_ptr deletes it right after the question.
    if (!alsa() || !std::unique_ptr<QAbstractAudioDeviceInfo>(alsa()->createDeviceInfo(id, mode))
                        ->isFormatSupported(Sound::format())) {
        return nullptr;
    }
    // Its destructor runs all events that wait, such as the start of the next call.
    const std::shared_ptr<Stream> stream((alsa()->*create)(id), [](Stream* ended) {
        // Stopping right away ends the use of the listener or source, which may not live until the
        // event loop deletes the stream.
        ended->stop();
        ended->deleteLater();
    });
    stream->setFormat(Sound::format());
    stream->start(&end);
    // An underrun just means that the source had no sound ready yet. With any other error the last
    // pointer goes here, which stops the stream.
    return stream->error() == QAudio::NoError || stream->error() == QAudio::UnderrunError ? stream : nullptr;
}

Media::Running openServed(SoundServer::Kind kind, const QString& device, QIODevice& end)
{
    auto stream = std::make_shared<SoundStream>(kind, device, Sound::RATE, end);
    return stream->isOpen() ? stream : nullptr;
}

/// Also as long as the server has yet to answer, though there are no devices then.
bool isServed()
{
    return SoundServer::instance().state() != SoundServer::Absent;
}

/// A camera tells its sizes only once it is open, fails with any other, and starts right after that. Most give large
/// pictures only a few times a second.
void chooseSize(QCamera& camera, const QSize& wanted)
{
    constexpr double SMOOTH = 15; // pictures a second
    const QList<QCameraViewfinderSettings> offers = camera.supportedViewfinderSettings();
    const auto rank = [&wanted](const QCameraViewfinderSettings& offer) {
        const QSize difference = offer.resolution() - wanted;
        // Pairs compare their first part first, so speed goes before size. For a wanted 1280x720,
        // an offer of 640x480 at 30 ranks (false, 880) and beats 1280x720 at 10 with (true, 0). If
        // all are slow, the nearest size wins.
        return std::pair(offer.maximumFrameRate() < SMOOTH, qAbs(difference.width()) + qAbs(difference.height()));
    };
    const auto best = std::min_element(offers.begin(), offers.end(),
                                       [&rank](const auto& a, const auto& b) { return rank(a) < rank(b); });
    if (best == offers.end()) {
        // Nothing is offered before the camera is loaded. The connection stays, so the next change
        // of status tries again.
        return;
    }
    // Comes before the new settings, because these can change the status again and would lead back
    // here.
    QObject::disconnect(&camera, &QCamera::statusChanged, &camera, nullptr);
    QCameraViewfinderSettings settings;
    settings.setResolution(best->resolution());
    camera.setViewfinderSettings(settings);
}

class RealMedia final : public Media
{
public:
    RealMedia() { connect(&SoundServer::instance(), &SoundServer::changed, this, &Media::changed); }

    std::vector<MeetingSdkDeviceInfo> devices(MeetingSdkDeviceKind kind) override
    {
        if (kind == MeetingSdkDeviceKind_Camera) {
            return cameras();
        }
        const bool isMicrophone = kind == MeetingSdkDeviceKind_Microphone;
        // Decided at each call, so listing and opening both go by the server's present state.
        return isServed() ? servedDevices(isMicrophone ? SoundServer::Microphone : SoundServer::Loudspeaker)
                          : unservedDevices(isMicrophone ? QAudio::AudioInput : QAudio::AudioOutput);
    }

    Running record(const QString& microphone, QIODevice& listener) override
    {
        return isServed()
                   ? openServed(SoundServer::Microphone, microphone, listener)
                   : openUnserved(QAudio::AudioInput, &QAudioSystemFactoryInterface::createInput, microphone, listener);
    }

    Running play(const QString& loudspeaker, QIODevice& source) override
    {
        return isServed() ? openServed(SoundServer::Loudspeaker, loudspeaker, source)
                          : openUnserved(QAudio::AudioOutput, &QAudioSystemFactoryInterface::createOutput, loudspeaker,
                                         source);
    }

    Running film(const QString& camera, const QSize& size, QAbstractVideoSurface& screen) override
    {
        auto running = std::make_unique<QCamera>(camera.toUtf8());
        running->setViewfinder(&screen);
        // Connected before start(), so that no change of status is missed. The size is copied
        // because the handler runs after film() has returned, and the camera as context ends the
        // connection with itself.
        QObject::connect(running.get(), &QCamera::statusChanged, running.get(),
                         [&opened = *running, size] { chooseSize(opened, size); });
        running->start();
        // Catches what fails at once; the unique_ptr then deletes the camera. Later errors don't
        // show here.
        return running->error() == QCamera::NoError ? std::move(running) : nullptr;
    }
};

} // namespace

Media& Media::real()
{
    // Made on first use and kept until the program ends, so references to it stay good.
    static RealMedia media;
    return media;
}
