#pragma once

#include "media.h"

#include <QImage>

/// The picture of the own camera, as in a mirror. It stays on this computer.
class Camera : public QAbstractVideoSurface
{
    Q_OBJECT
public:
    explicit Camera(Media& media, QObject* parent = nullptr);
    ~Camera() override;

    /// Films with this device; an empty name ends it. False when it can't be opened.
    bool film(const QString& device);
    /// A running camera begins anew with the other size.
    void setHd(bool isHd);

    QList<QVideoFrame::PixelFormat> supportedPixelFormats(QAbstractVideoBuffer::HandleType type) const override;
    bool present(const QVideoFrame& frame) override;

signals:
    void pictureChanged(const QImage& picture); ///< null when there is none any more
    void failed();                              ///< after it seemed to have opened

private:
    void reopen();

    Media& m_media;
    QString m_device;
    bool m_isHd = false;
    int m_pictures = 0; ///< since it last failed
    int m_failures = 0; ///< in a row
    Media::Running m_camera;
};
