/*
 * Reads pictures by their content and writes them by replacement. Both PictureReader constructors
 * lead to one that reduces the bytes with plainPicture, then sets a size only if the picture may
 * be shown; the other methods build on that size. shrinkTo has to come before read to have an
 * effect.
 */
#include "filemanager/picturefile.h"

#include "filemanager/plainpicture.h"
#include "tools/limits.h"

#include <cstdio>
#include <QDir>
#include <QFileInfo>
#include <QMimeDatabase>
#include <QTemporaryFile>

namespace {

qint64 pixelsOf(const QSize& size)
{
    // Widened first: 50000 by 50000 is more than an int holds.
    return qint64(size.width()) * size.height();
}

constexpr qint64 MOST_READ = 256 << 20;

/// Nothing of a file that is no picture.
QByteArray contentOf(const QString& path, qint64 most = MOST_READ)
{
    // Enough for the longest signature, WebP's, which ends at byte 12. Peeking leaves the position
    // at the start for the read below.
    constexpr int beginning = 12;
    QFile file(path);
    return QFileInfo(path).isFile() && file.open(QIODevice::ReadOnly) &&
                   !pictureFormatIn(file.peek(beginning)).isEmpty()
               ? file.read(qMin(most, file.size()))
               : QByteArray();
}

} // namespace

PictureReader::PictureReader(const QString& path)
    : PictureReader(contentOf(path))
{
}

PictureReader::PictureReader(const QByteArray& file)
{
    m_picture.setData(plainPicture(file));
    if (m_picture.data().isEmpty()) {
        return;
    }
    m_reader.setAutoDetectImageFormat(false);
    m_reader.setFormat(pictureFormatIn(file));
    m_reader.setDevice(&m_picture);
    m_reader.setAutoTransform(true);
    QSize size = animationSize(file);
    if (size.isEmpty()) {
        // A side of 0 gives way to the decoder's: 0 by 100 and 80 by 100 make 80 by 100.
        size = m_reader.size().expandedTo(size); // One side may be known.
    }
    m_isTooLarge = pixelsOf(size) > Limits::PICTURE_PIXELS;
    if (!m_isTooLarge) {
        m_size = size;
    }
}

QSize PictureReader::uprightSize() const
{
    return isOnItsSide() ? m_size.transposed() : m_size;
}

void PictureReader::shrinkTo(const QSize& box, Qt::AspectRatioMode mode)
{
    // The size is the one before rotation, so the box is turned to match. A picture of 10000 by 10
    // in a box of 100 by 100 would get the height 0, which is raised to 1.
    const QSize wanted = m_size.scaled(isOnItsSide() ? box.transposed() : box, mode).expandedTo({1, 1});
    if (pixelsOf(wanted) < pixelsOf(m_size)) {
        m_reader.setScaledSize(wanted);
    }
}

QImage PictureReader::read()
{
    return isHarmless() && !(format() == "png" && isOverfullPng(m_picture.data())) ? m_reader.read() : QImage();
}

QByteArray pictureBeginning(const QString& path)
{
    // What stands before the pixels is seldom longer than the first piece.
    for (qint64 most = 1 << 16;; most = qMin(16 * most, MOST_READ)) {
        // The pieces grow from 64 KiB through 1 and 16 to 256 MiB. A result shorter than asked for
        // means the file has no more to give.
        const QByteArray beginning = contentOf(path, most);
        const PictureReader picture(beginning);
        if (picture.isHarmless() || picture.isTooLarge() || beginning.size() < most || most == MOST_READ) {
            return beginning;
        }
    }
}

bool isPictureFile(const QString& path)
{
    return PictureReader(path).isHarmless();
}

bool isPictureName(const QString& name)
{
    const QString kind = QMimeDatabase().mimeTypeForFile(name, QMimeDatabase::MatchExtension).name();
    const QStringList shown{"image/png", "image/jpeg", "image/gif", "image/bmp", "image/webp"};
    return !kind.startsWith("image/") || shown.contains(kind);
}

QImage readPictureFile(const QString& path)
{
    return path.startsWith(':') ? QImage(path) : PictureReader(path).read();
}

bool writePictureFile(const QString& path, const QByteArray& picture)
{
    QDir().mkpath(QFileInfo(path).absolutePath());
    // Beside the target, since a rename can't cross file systems.
    QTemporaryFile file(path + ".XXXXXX");
    if (!file.open() || file.write(picture) != picture.size() || !file.flush()) {
        return false;
    }
    // Qt's own renaming doesn't replace a file.
    const bool replaced =
        std::rename(QFile::encodeName(file.fileName()).constData(), QFile::encodeName(path).constData()) == 0;
    // After a successful rename the temporary name is gone; otherwise the leftover is removed.
    file.setAutoRemove(!replaced);
    return replaced;
}
