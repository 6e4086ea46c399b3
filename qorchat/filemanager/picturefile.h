#pragma once

#include <QByteArray>
#include <QImageReader>

/// Reads a picture that somebody else has chosen, whatever its name says it is. A drawing could name other files, or
/// take a minute to draw, and a few bytes could unfold into gigabytes.
class PictureReader : public QImageReader
{
public:
    explicit PictureReader(const QString& path);
    explicit PictureReader(QIODevice* device);

    /// To be asked before it reads.
    bool isHarmless();
    /// As it is shown: some lie on their side in the file.
    QSize uprightSize() const;
    /// Has the picture read at the size at which it fits the box, unless it is smaller.
    void shrinkTo(const QSize& box, Qt::AspectRatioMode mode = Qt::KeepAspectRatio);

private:
    bool isOnItsSide() const { return transformation().testFlag(QImageIOHandler::TransformationRotate90); }
};

/// Whether the file holds a picture that can be shown.
bool isPictureFile(const QString& path);

/// Null for a file that is missing or holds no such picture. The program's own pictures may be drawings.
QImage readPictureFile(const QString& path);

/// Replaces the file whole. The disk isn't waited for, since thousands of pictures may come at once, and one that a
/// power failure destroys is simply made again.
bool writePictureFile(const QString& path, const QByteArray& picture);
