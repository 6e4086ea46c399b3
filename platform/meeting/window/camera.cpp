#include "camera.h"

#include <QCameraInfo>

Camera::Camera(QObject* parent)
    : QAbstractVideoSurface(parent)
{
}

Camera::~Camera()
{
    m_camera.reset();
}

void Camera::film(const QString& device)
{
    if (device == m_device)
        return;
    m_device = device;
    m_camera.reset();
    emit pictureChanged({});
    if (device.isEmpty())
        return;
    m_camera = std::make_unique<QCamera>(device.toUtf8());
    m_camera->setViewfinder(this);
    m_camera->start();
}

QList<QVideoFrame::PixelFormat> Camera::supportedPixelFormats(QAbstractVideoBuffer::HandleType type) const
{
    if (type != QAbstractVideoBuffer::NoHandle)
        return {};
    return {QVideoFrame::Format_RGB32, QVideoFrame::Format_ARGB32, QVideoFrame::Format_RGB24,
            QVideoFrame::Format_YUYV,  QVideoFrame::Format_UYVY,   QVideoFrame::Format_YUV420P,
            QVideoFrame::Format_YV12,  QVideoFrame::Format_NV12,   QVideoFrame::Format_Jpeg};
}

bool Camera::present(const QVideoFrame& frame)
{
    const QImage picture = frame.image();
    if (!picture.isNull())
        emit pictureChanged(picture.mirrored(true, false));
    return true;
}
