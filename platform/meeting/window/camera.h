#pragma once

#include <memory>
#include <QAbstractVideoSurface>
#include <QCamera>
#include <QImage>

/// The picture of the own camera, as in a mirror. It stays on this computer.
class Camera : public QAbstractVideoSurface
{
    Q_OBJECT
public:
    explicit Camera(QObject* parent = nullptr);
    ~Camera() override;

    /// Films with this device; an empty name ends it.
    void film(const QString& device);

    QList<QVideoFrame::PixelFormat> supportedPixelFormats(QAbstractVideoBuffer::HandleType type) const override;
    bool present(const QVideoFrame& frame) override;

signals:
    void pictureChanged(const QImage& picture); ///< null when there is none any more

private:
    QString m_device;
    std::unique_ptr<QCamera> m_camera;
};
