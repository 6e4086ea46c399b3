#include "camera.h"

#include <QCamera>

namespace {

constexpr QSize PLAIN(640, 360);
constexpr QSize HD(1280, 720);

} // namespace

Camera::Camera(Media& media, QObject* parent)
    : QAbstractVideoSurface(parent)
    , m_media(media)
{
}

Camera::~Camera()
{
    m_camera.reset();
}

bool Camera::film(const QString& device)
{
    if (device != m_device) {
        m_device = device;
        reopen();
    }
    return device.isEmpty() || m_camera;
}

void Camera::setHd(bool isHd)
{
    if (isHd != m_isHd) {
        m_isHd = isHd;
        reopen();
    }
}

void Camera::reopen()
{
    m_camera.reset();
    emit pictureChanged({});
    if (!m_device.isEmpty()) {
        m_camera = m_media.film(m_device, m_isHd ? HD : PLAIN, *this);
    }
    if (const auto* real = qobject_cast<QCamera*>(m_camera.get())) {
        connect(real, &QCamera::errorOccurred, this, &Camera::failed);
    }
}

QList<QVideoFrame::PixelFormat> Camera::supportedPixelFormats(QAbstractVideoBuffer::HandleType type) const
{
    if (type != QAbstractVideoBuffer::NoHandle) {
        return {};
    }
    return {QVideoFrame::Format_RGB32, QVideoFrame::Format_ARGB32, QVideoFrame::Format_RGB24,
            QVideoFrame::Format_YUYV,  QVideoFrame::Format_UYVY,   QVideoFrame::Format_YUV420P,
            QVideoFrame::Format_YV12,  QVideoFrame::Format_NV12,   QVideoFrame::Format_Jpeg};
}

bool Camera::present(const QVideoFrame& frame)
{
    const QImage picture = frame.image();
    if (!picture.isNull()) {
        emit pictureChanged(picture.mirrored(true, false));
    }
    return true;
}
