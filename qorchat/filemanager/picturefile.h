#pragma once

#include <QBuffer>
#include <QImageReader>

/// Reads a picture that somebody else has chosen, whatever its name says it is. No decoder sees more of the file than
/// what makes up the picture: texts, profiles and other kinds of files could unfold to gigabytes, name other files, or
/// take minutes.
class PictureReader
{
public:
    explicit PictureReader(const QString& path);
    explicit PictureReader(const QByteArray& file);

    /// Whether the file is shown as a picture. All else is only for those that are.
    bool isHarmless() const { return !m_size.isEmpty(); }
    /// Whether only its size speaks against it: it isn't damaged.
    bool isTooLarge() const { return m_isTooLarge; }
    QByteArray format() const { return m_reader.format(); }
    QSize size() const { return m_size; }
    /// As it is shown: some lie on their side in the file.
    QSize uprightSize() const;
    /// Has the picture read at the size at which it fits the box, unless it is smaller.
    void shrinkTo(const QSize& box, Qt::AspectRatioMode mode = Qt::KeepAspectRatio);
    QImage read();

private:
    bool isOnItsSide() const { return m_reader.transformation().testFlag(QImageIOHandler::TransformationRotate90); }

    QBuffer m_picture;
    QImageReader m_reader;
    QSize m_size;
    bool m_isTooLarge = false;
};

/// As much of the file as tells a reader the picture's size and how it lies: quickly read, however large the rest is.
QByteArray pictureBeginning(const QString& path);
/// Whether the file holds a picture that can be shown.
bool isPictureFile(const QString& path);
/// Whether a file of that name is expected to hold one. Drawings and icons, for example, are files like any other.
bool isPictureName(const QString& name);

/// Null for a file that is missing or holds no such picture. The program's own pictures may be drawings.
QImage readPictureFile(const QString& path);

/// Replaces the file whole. The disk isn't waited for, since thousands of pictures may come at once, and one that a
/// power failure destroys is simply made again.
bool writePictureFile(const QString& path, const QByteArray& picture);
