/*
 * Acts as the device from which an audio output fetches its samples. play() sets sound and
 * position and starts the output, which then calls readData() for block after block until stop()
 * or the end.
 */
#include "speaker.h"

#include <cstring>

Speaker::Speaker(Media& media, QObject* parent)
    : QIODevice(parent)
    , m_media(media)
{
    open(QIODevice::ReadOnly | QIODevice::Unbuffered);
}

Speaker::~Speaker()
{
    // The output reads from this object, so it goes while readData() can still be called.
    m_output.reset();
}

bool Speaker::play(const QString& device, const Sound::Samples& sound, Times times)
{
    // Ends the old output before the samples that it reads are replaced.
    m_output.reset();
    m_position = 0;
    m_times = times;
    m_sound = sound;
    if (times == Once) { // the silence covers the time in which the device plays what it has taken
        m_sound.resize(m_sound.size() + Sound::RATE / 2);
    }
    m_output = m_media.play(device, *this);
    return isPlaying();
}

void Speaker::stop()
{
    if (!isPlaying()) {
        return;
    }
    m_output.reset();
    emit levelChanged(0);
}

void Speaker::stopAtEnd()
{
    if (m_position == m_sound.size()) { // else something else is played by now
        stop();
    }
}

qint64 Speaker::readData(char* bytes, qint64 size)
{
    if (m_position == m_sound.size() && m_times == Endlessly) {
        m_position = 0;
    }
    // size is in bytes, two a sample. Near the end the block is shorter.
    Sound::Samples sound = m_sound.mid(m_position, int(size / 2));
    m_position += sound.size();
    if (m_position == m_sound.size() && m_times == Once) {
        QMetaObject::invokeMethod(this, &Speaker::stopAtEnd, Qt::QueuedConnection); // not from inside the device
    }
    // Works on the copy, so m_sound stays as it was and a new volume applies from the next block.
    Sound::amplify(sound, m_volume);
    emit levelChanged(Sound::level(sound));
    std::memcpy(bytes, sound.constData(), std::size_t(sound.size()) * 2);
    return sound.size() * 2;
}
