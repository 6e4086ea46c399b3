/*
 * Hands the SDK fresh lists of all three kinds of devices at the start, whenever the media report
 * a change, and shortly after something changes in the device directories.
 */
#include "mediadevices.h"

#include <QFileInfo>

MediaDevices::MediaDevices(MeetingSdkWindowService& sdk, Media& media, QObject* parent)
    : QObject(parent)
    , m_sdk(sdk)
    , m_media(media)
{
    // A device needs a moment between its file and its readiness.
    m_soon.setSingleShot(true);
    // Each event starts the second anew: changes at 0 and 0.6 seconds lead to one look, at 1.6.
    m_soon.setInterval(1000);
    connect(&m_soon, &QTimer::timeout, this, &MediaDevices::look);
    connect(&m_watcher, &QFileSystemWatcher::directoryChanged, &m_soon, qOverload<>(&QTimer::start));
    m_watcher.addPath("/dev");
    if (QFileInfo::exists("/dev/snd")) {
        m_watcher.addPath("/dev/snd");
    }
    QTimer::singleShot(0, this, &MediaDevices::look);
    connect(&media, &Media::changed, this, &MediaDevices::look);
}

void MediaDevices::look()
{
    for (const auto kind :
         {MeetingSdkDeviceKind_Camera, MeetingSdkDeviceKind_Microphone, MeetingSdkDeviceKind_Speaker}) {
        m_sdk.setDevices(kind, m_media.devices(kind));
    }
}
