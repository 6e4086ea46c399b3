#pragma once

#include <QAudioFormat>
#include <QVector>

/// Sound as it is recorded and played here.
namespace Sound {

using Samples = QVector<qint16>;

constexpr int RATE = 16000; // samples a second

QAudioFormat format();
/// The volume goes from 0 to 1.
void amplify(Samples& samples, double volume);
/// How loud it seems, from 0 to 1.
double level(const Samples& samples);
/// Two notes and a pause, for trying a loudspeaker out.
Samples chime();

} // namespace Sound
