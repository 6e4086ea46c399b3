#pragma once

#include <memory>
#include <QAudioInput>
#include <QElapsedTimer>
#include <QIODevice>

/// Listens to the own microphone for its level. Nothing is kept or sent.
class Microphone : public QIODevice
{
    Q_OBJECT
public:
    explicit Microphone(QObject* parent = nullptr);
    ~Microphone() override;

    /// Listens to this device; an empty name ends it. The volume goes from 0 to 1.
    void listen(const QString& device, double volume);

signals:
    void levelChanged(double level); ///< 0 to 1
    void talkingChanged(bool talking);

protected:
    qint64 readData(char*, qint64) override { return -1; }
    qint64 writeData(const char* bytes, qint64 size) override;

private:
    void setTalking(bool talking);

    QString m_device;
    std::unique_ptr<QAudioInput> m_input;
    QElapsedTimer m_lastHeard;
    bool m_isTalking = false;
};
