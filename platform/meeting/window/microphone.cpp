#include "microphone.h"

#include <cstring>

namespace {

constexpr double SPEECH = 0.35; // level from which somebody speaks
constexpr int SILENCE = 1500;   // milliseconds until he has stopped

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
        if (!device.isEmpty())
            m_input = m_media.record(device, *this);
    }
    return device.isEmpty() || m_input;
}

qint64 Microphone::writeData(const char* bytes, qint64 size)
{
    Sound::Samples sound(int(size / 2));
    std::memcpy(sound.data(), bytes, std::size_t(sound.size()) * 2);
    Sound::amplify(sound, m_volume);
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

void Microphone::setTalking(bool talking)
{
    if (talking == m_isTalking)
        return;
    m_isTalking = talking;
    emit talkingChanged(talking);
}
