#pragma once

#include "camera.h"
#include "look.h"
#include "meetingsdkwindow.h"
#include "microphone.h"

#include <QTimer>

/// The own microphone and camera in a meeting. The others are told when the microphone hears somebody.
/// One that can't be opened is switched off, so that switching it on tries again.
class OwnMedia : public QObject
{
    Q_OBJECT
public:
    OwnMedia(MeetingSdk& sdk, const Look::Style& style, Media& media);

    /// Each is open, as the settings say, while the local user has it on.
    void follow(const std::optional<MeetingSdkUserInfo>& self);
    /// For a while after one has been switched off: why.
    QString trouble() const { return m_troubleShown.isActive() ? m_trouble : QString(); }

    Microphone microphone;
    Camera camera;

signals:
    void troubleEnded();

private:
    void giveUp(bool isCamera);

    MeetingSdk& m_sdk;
    const Look::Style& m_style;
    QString m_trouble;
    QTimer m_troubleShown;
};
