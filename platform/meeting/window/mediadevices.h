#pragma once

#include "meetingsdkwindow.h"

#include <QFileSystemWatcher>
#include <QObject>
#include <QTimer>

/// Tells the SDK which cameras, microphones and loudspeakers there are, now and whenever one comes or goes.
class MediaDevices : public QObject
{
    Q_OBJECT
public:
    explicit MediaDevices(MeetingSdkWindowService& sdk, QObject* parent = nullptr);

private:
    void look();

    MeetingSdkWindowService& m_sdk;
    QFileSystemWatcher m_watcher;
    QTimer m_soon;
};
