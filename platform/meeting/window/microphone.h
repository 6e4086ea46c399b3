#pragma once

#include "media.h"
#include "sound.h"

#include <QElapsedTimer>

/// Listens to a microphone. What is heard stays on this computer.
class Microphone : public QIODevice
{
    Q_OBJECT
public:
    explicit Microphone(Media& media, QObject* parent = nullptr);
    ~Microphone() override;

    /// Listens to this device; an empty name ends it. False when it can't be opened.
    bool listen(const QString& device);
    /// From 0 to 1.
    void setVolume(double volume) { m_volume = volume; }
    /// Brings quiet and loud voices to the same level, before the volume applies.
    void setAutoAdjust(bool adjusts) { m_adjusts = adjusts; }

signals:
    void heard(const Sound::Samples& sound);
    void levelChanged(double level); ///< 0 to 1
    void talkingChanged(bool talking);

protected:
    qint64 readData(char*, qint64) override { return -1; }
    qint64 writeData(const char* bytes, qint64 size) override;

private:
    double gainFor(const Sound::Samples& sound);
    void setTalking(bool talking);

    Media& m_media;
    QString m_device;
    double m_volume = 1;
    bool m_adjusts = false;
    double m_gain = 1;
    Media::Running m_input;
    QElapsedTimer m_lastHeard;
    bool m_isTalking = false;
};
