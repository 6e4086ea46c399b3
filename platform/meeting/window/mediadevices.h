#pragma once

#include "media.h"
#include "meetingsdkwindow.h"

#include <QFileSystemWatcher>
#include <QObject>
#include <QTimer>

/// Tells the SDK which cameras, microphones and loudspeakers there are, now and whenever one comes or goes.
class MediaDevices : public QObject
{
    Q_OBJECT
public:
    MediaDevices(MeetingSdkWindowService& sdk, Media& media, QObject* parent = nullptr);

private:
    void look();

    MeetingSdkWindowService& m_sdk;
    Media& m_media;
    QFileSystemWatcher m_watcher;
    QTimer m_soon;
};
