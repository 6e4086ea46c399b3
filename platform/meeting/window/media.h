#pragma once

#include "meetingsdktypes.h"

#include <memory>
#include <QAbstractVideoSurface>
#include <QIODevice>
#include <vector>

/// The cameras, microphones and loudspeakers, and what comes from them and goes to them. Tests bring their own.
class Media : public QObject
{
    Q_OBJECT
public:
    virtual std::vector<MeetingSdkDeviceInfo> devices(MeetingSdkDeviceKind kind) = 0;

    /// Keeps a device open. Nothing when it couldn't be opened.
    using Running = std::shared_ptr<QObject>;
    // Sound is written and read as Sound::format() says, all on the main thread.
    virtual Running record(const QString& microphone, QIODevice& listener) = 0;
    virtual Running play(const QString& loudspeaker, QIODevice& source) = 0;
    /// In the size of the camera's that comes nearest.
    virtual Running film(const QString& camera, const QSize& size, QAbstractVideoSurface& screen) = 0;

    /// Those of this computer.
    static Media& real();

signals:
    void changed(); ///< the sound server's devices, such as a wireless headset, which has no file
};
