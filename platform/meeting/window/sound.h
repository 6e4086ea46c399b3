#pragma once

#include <QAudioFormat>
#include <QVector>

/// Sound as it is recorded and played here.
namespace Sound {

using Samples = QVector<qint16>;

constexpr int RATE = 16000; // samples a second

QAudioFormat format();
/// 1 leaves it as it is. The loudest sample must still fit.
void amplify(Samples& samples, double volume);
/// How loud it seems, from 0 to 1.
double level(const Samples& samples);
/// Two notes and a pause, for trying a loudspeaker out.
Samples chime();

} // namespace Sound
