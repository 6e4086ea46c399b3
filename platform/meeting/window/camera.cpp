/*
 * Acts as the video surface that a camera films into, and passes each readable picture on,
 * mirrored. A change of device or size goes through reopen(), which ends the old camera before it
 * opens the new one; errors of a running camera lead back there for a few more tries.
 */
#include "camera.h"

#include <QCamera>
#include <QPointer>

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
    // The camera films into this object, so it has to end while the object is still whole.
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
        // Qt may also end it when a picture has waited for the main thread for 0.3 s.
        const auto tryAgain = [this, broken = QPointer(real)] {
            if (!broken) {
                return; // It has ended since.
            }
            m_pictures = 0;
            // Emptying m_device first makes film() see a change and reopen. Four errors in a row
            // are retried, the fifth emits failed(); more than 30 pictures in between start the
            // count anew.
            if (++m_failures > 4 || !film(std::exchange(m_device, {}))) {
                m_failures = 0;
                emit failed();
            }
        };
        // Queued, because reopening destroys the camera, which must not happen inside its own
        // signal.
        connect(real, &QCamera::errorOccurred, this, tryAgain, Qt::QueuedConnection);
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
        if (++m_pictures > 30) {
            m_failures = 0; // It is steady.
        }
        emit pictureChanged(picture.mirrored(true, false));
    }
    return true;
}
