/*
 * Makes, scales and measures mono sound of signed 16-bit samples. chime() strings together struck
 * notes, while amplify() and level() work on any block of samples.
 */
#include "sound.h"

#include <cmath>
#include <QtMath>

namespace {

constexpr double QUIETEST = -50; // decibels that show as nothing

/// Fades away like a bell.
void strike(Sound::Samples& samples, double frequency)
{
    constexpr double SECONDS = 0.45;
    for (int i = 0; i < SECONDS * Sound::RATE; ++i) {
        const double time = double(i) / Sound::RATE;
        // Rises for 10 ms, since a sudden start would click, and then decays to about 7 % at the
        // end of the note. The peak of 12000 stays well within 16 bits.
        const double loudness = std::min(time / 0.01, 1.0) * std::exp(-6 * time);
        samples.append(qint16(12000 * loudness * std::sin(2 * M_PI * frequency * time)));
    }
}

} // namespace

QAudioFormat Sound::format()
{
    QAudioFormat format;
    format.setSampleRate(RATE);
    format.setChannelCount(1);
    format.setSampleSize(16);
    format.setSampleType(QAudioFormat::SignedInt);
    format.setByteOrder(QAudioFormat::LittleEndian);
    format.setCodec("audio/pcm");
    return format;
}

void Sound::amplify(Samples& samples, double volume)
{
    for (qint16& sample : samples) {
        sample = qint16(sample * volume);
    }
}

double Sound::level(const Samples& samples)
{
    double power = 0;
    for (const qint16 sample : samples) {
        power += double(sample) * sample;
    }
    // The root mean square as a part of full scale.
    const double loudness = samples.isEmpty() ? 0 : std::sqrt(power / samples.size()) / 32768;
    // A tenth of full scale is -20 decibels and gives 1 - 20 / 50 = 0.6. Silence is kept apart,
    // having no logarithm.
    return loudness > 0 ? qBound(0.0, 1 - 20 * std::log10(loudness) / QUIETEST, 1.0) : 0;
}

Sound::Samples Sound::chime()
{
    Samples samples;
    strike(samples, 659.3);
    strike(samples, 523.3);
    // The new samples are zero: half a second of silence.
    samples.resize(samples.size() + RATE / 2);
    return samples;
}
