#pragma once

#include "soundserver.h"

#include <QIODevice>

struct pa_stream;

/// Writes what a microphone of the sound server hears, or reads what a loudspeaker is to play: one channel of signed 16
/// bits. If the server or the device goes and comes back, so does the sound.
class SoundStream : public QObject
{
    Q_OBJECT
public:
    SoundStream(SoundServer::Kind kind, const QString& device, int rate, QIODevice& end);
    ~SoundStream() override;

    /// False when the device isn't there.
    bool isOpen() const;

private:
    void open();
    void close();
    void record();
    void play(int size);

    const SoundServer::Kind m_kind;
    const QString m_device;
    const int m_rate;
    QIODevice& m_end;
    pa_stream* m_stream = nullptr;
};
