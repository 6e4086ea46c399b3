#include "mediadevices.h"

#include <QFileInfo>

MediaDevices::MediaDevices(MeetingSdkWindowService& sdk, Media& media, QObject* parent)
    : QObject(parent)
    , m_sdk(sdk)
    , m_media(media)
{
    // A device needs a moment between its file and its readiness.
    m_soon.setSingleShot(true);
    m_soon.setInterval(1000);
    connect(&m_soon, &QTimer::timeout, this, &MediaDevices::look);
    connect(&m_watcher, &QFileSystemWatcher::directoryChanged, &m_soon, qOverload<>(&QTimer::start));
    m_watcher.addPath("/dev");
    if (QFileInfo::exists("/dev/snd")) {
        m_watcher.addPath("/dev/snd");
    }
    QTimer::singleShot(0, this, &MediaDevices::look);

    // A wireless headset has no file: only the sound server knows it.
    auto* often = new QTimer(this);
    connect(often, &QTimer::timeout, this, [this] {
        if (m_media.served() != m_served) {
            m_soon.start();
        }
    });
    often->start(3000);
}

void MediaDevices::look()
{
    m_served = m_media.served();
    for (const auto kind :
         {MeetingSdkDeviceKind_Camera, MeetingSdkDeviceKind_Microphone, MeetingSdkDeviceKind_Speaker}) {
        m_sdk.setDevices(kind, m_media.devices(kind));
    }
}
