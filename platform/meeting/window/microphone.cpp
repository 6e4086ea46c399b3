#include "microphone.h"

#include <algorithm>
#include <cstring>

namespace {

constexpr double SPEECH = 0.35; // level from which somebody speaks
constexpr int SILENCE = 1500;   // milliseconds until he has stopped

// The automatic level, in peaks of samples.
constexpr double WANTED_PEAK = 16000;
constexpr int QUIETEST_VOICE = 1000;
constexpr double HIGHEST_GAIN = 4;
constexpr double RISE = 2; // of the gain, in a second

} // namespace

Microphone::Microphone(Media& media, QObject* parent)
    : QIODevice(parent)
    , m_media(media)
{
    open(QIODevice::WriteOnly);
}

Microphone::~Microphone()
{
    m_input.reset();
}

bool Microphone::listen(const QString& device)
{
    if (device != m_device) {
        m_device = device;
        m_input.reset();
        emit levelChanged(0);
        setTalking(false);
        if (!device.isEmpty()) {
            m_input = m_media.record(device, *this);
        }
    }
    return device.isEmpty() || m_input;
}

qint64 Microphone::writeData(const char* bytes, qint64 size)
{
    Sound::Samples sound(int(size / 2));
    std::memcpy(sound.data(), bytes, std::size_t(sound.size()) * 2);
    Sound::amplify(sound, m_adjusts ? gainFor(sound) * m_volume : m_volume);
    emit heard(sound);
    const double level = Sound::level(sound);
    emit levelChanged(level);
    if (level >= SPEECH) {
        m_lastHeard.start();
        setTalking(true);
    } else if (m_isTalking && m_lastHeard.hasExpired(SILENCE)) {
        setTalking(false);
    }
    return size;
}

/// Falls at once, so that nothing clips, and rises slowly. The noise between the words isn't raised.
double Microphone::gainFor(const Sound::Samples& sound)
{
    int peak = 0;
    for (const qint16 sample : sound) {
        peak = std::max(peak, std::abs(sample));
    }
    if (peak < QUIETEST_VOICE) {
        return std::min(m_gain, 1.0);
    }
    m_gain = std::min({m_gain + RISE * sound.size() / Sound::RATE, WANTED_PEAK / peak, HIGHEST_GAIN});
    return m_gain;
}

void Microphone::setTalking(bool talking)
{
    if (talking == m_isTalking) {
        return;
    }
    m_isTalking = talking;
    emit talkingChanged(talking);
}
