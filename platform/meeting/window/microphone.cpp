#include "microphone.h"

#include <cmath>

namespace {

constexpr double SPEECH = 0.35;  // level from which somebody speaks
constexpr int SILENCE = 1500;    // milliseconds until he has stopped
constexpr double QUIETEST = -50; // decibels that show as nothing

QAudioFormat speechFormat()
{
    QAudioFormat format;
    format.setSampleRate(16000);
    format.setChannelCount(1);
    format.setSampleSize(16);
    format.setSampleType(QAudioFormat::SignedInt);
    format.setByteOrder(QAudioFormat::LittleEndian);
    format.setCodec("audio/pcm");
    return format;
}

} // namespace

Microphone::Microphone(QObject* parent)
    : QIODevice(parent)
{
    open(QIODevice::WriteOnly);
}

Microphone::~Microphone()
{
    m_input.reset();
}

void Microphone::listen(const QString& device, double volume)
{
    if (device != m_device) {
        m_device = device;
        m_input.reset();
        emit levelChanged(0);
        setTalking(false);
        for (const QAudioDeviceInfo& info : QAudioDeviceInfo::availableDevices(QAudio::AudioInput)) {
            if (info.deviceName() != device || !info.isFormatSupported(speechFormat()))
                continue;
            m_input = std::make_unique<QAudioInput>(info, speechFormat());
            m_input->start(this);
            break;
        }
    }
    if (m_input)
        m_input->setVolume(volume);
}

qint64 Microphone::writeData(const char* bytes, qint64 size)
{
    const auto* samples = reinterpret_cast<const qint16*>(bytes);
    const qint64 count = size / 2;
    double power = 0;
    for (qint64 i = 0; i < count; ++i)
        power += double(samples[i]) * samples[i];
    const double loudness = count > 0 ? std::sqrt(power / count) / 32768 : 0;
    const double level = loudness > 0 ? qBound(0.0, 1 - 20 * std::log10(loudness) / QUIETEST, 1.0) : 0;
    emit levelChanged(level);
    if (level >= SPEECH) {
        m_lastHeard.start();
        setTalking(true);
    } else if (m_isTalking && m_lastHeard.hasExpired(SILENCE)) {
        setTalking(false);
    }
    return size;
}

void Microphone::setTalking(bool talking)
{
    if (talking == m_isTalking)
        return;
    m_isTalking = talking;
    emit talkingChanged(talking);
}
