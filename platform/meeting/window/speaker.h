#pragma once

#include "media.h"
#include "sound.h"

/// Plays a sound on a loudspeaker.
class Speaker : public QIODevice
{
    Q_OBJECT
public:
    explicit Speaker(Media& media, QObject* parent = nullptr);
    ~Speaker() override;

    enum Times { Once, Endlessly };
    /// From its beginning, in place of what was played. False when the device can't be opened.
    bool play(const QString& device, const Sound::Samples& sound, Times times);
    void stop();
    bool isPlaying() const { return m_output != nullptr; }
    /// From 0 to 1.
    void setVolume(double volume) { m_volume = volume; }

    bool isSequential() const override { return true; }

signals:
    void levelChanged(double level); ///< 0 to 1; 0 at the end

protected:
    qint64 readData(char* bytes, qint64 size) override;
    qint64 writeData(const char*, qint64) override { return -1; }

private:
    void stopAtEnd();

    Media& m_media;
    double m_volume = 1;
    Sound::Samples m_sound;
    Times m_times = Once;
    int m_position = 0;
    Media::Running m_output;
};
