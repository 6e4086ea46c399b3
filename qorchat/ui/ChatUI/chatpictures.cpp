/*
 * Turns the paths of local pictures into addresses that QML can request, and answers those
 * requests with scaled, rounded images. urlOf() packs the radius, the fill mode, the path and the
 * time of change into the id, and requestImage() takes the first three apart again by position, so
 * both must keep the same order. Decoding for a request goes through read(), which refuses what
 * PictureReader doesn't find harmless. The class has no fields, so requests on loading threads
 * share nothing through it.
 */
#include "ui/ChatUI/chatpictures.h"

#include "filemanager/picturefile.h"

#include <QDateTime>
#include <QFileInfo>
#include <QPainter>
#include <QUrl>

namespace {

constexpr qint64 MAX_ANIMATED_PIXELS = 1'000'000; // QML plays animations on the GUI thread.

// Relative paths, resource paths and URLs fail at the leading slash, directories and missing files
// at isFile().
bool isLocalFile(const QString& path)
{
    return path.startsWith('/') && QFileInfo(path).isFile();
}

QImage rounded(const QImage& picture, qreal radius)
{
    QImage result(picture.size(), QImage::Format_ARGB32_Premultiplied);
    result.fill(Qt::transparent);
    QPainter painter(&result);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(picture);
    painter.drawRoundedRect(result.rect(), radius, radius);
    return result;
}

} // namespace

ChatPictures::ChatPictures()
    : QQuickImageProvider(Image, ForceAsynchronousImageLoading)
{
}

// The path goes as hex because requestImage() splits the id at '/': for "/a" with radius 8 and
// filling, the id is 8/1/2f61/ and the time.
QString ChatPictures::urlOf(const QString& path, int radius, bool fills)
{
    if (!isLocalFile(path)) {
        return {};
    }
    // With the time, a file that was replaced is read again.
    const QStringList fields{QString::number(radius), QString::number(fills),
                             QString::fromLatin1(path.toUtf8().toHex()),
                             QString::number(QFileInfo(path).lastModified().toMSecsSinceEpoch())};
    return QString("image://%1/%2").arg(NAME, fields.join('/'));
}

QString ChatPictures::animationUrlOf(const QString& path)
{
    if (!path.endsWith(".gif", Qt::CaseInsensitive) || !isLocalFile(path)) {
        return {};
    }
    const PictureReader reader(path);
    // The name alone isn't trusted: the content must be a GIF too. Widening to qint64 before
    // multiplying keeps huge dimensions from overflowing.
    const bool plays = reader.isHarmless() && reader.format() == "gif" &&
                       qint64(reader.size().width()) * reader.size().height() <= MAX_ANIMATED_PIXELS;
    return plays ? QUrl::fromLocalFile(path).toString(QUrl::FullyEncoded) : QString();
}

QSize ChatPictures::sizeOf(const QString& path)
{
    const PictureReader reader(isLocalFile(path) ? pictureBeginning(path) : QByteArray());
    return reader.isHarmless() ? reader.uprightSize() : QSize();
}

QImage ChatPictures::read(const QString& path, const QSize& box, Qt::AspectRatioMode mode)
{
    PictureReader reader(isLocalFile(path) ? path : QString());
    if (!reader.isHarmless()) {
        return {};
    }
    reader.shrinkTo(box, mode);
    return reader.read();
}

QImage ChatPictures::requestImage(const QString& id, QSize* size, const QSize& requestedSize)
{
    // A missing field reads as empty: radius 0, no filling, and a path that read() answers with a
    // null image.
    const QStringList fields = id.split('/');
    const bool fills = fields.value(1).toInt();
    const QString path = QString::fromUtf8(QByteArray::fromHex(fields.value(2).toLatin1()));
    QImage picture = read(path, requestedSize, fills ? Qt::KeepAspectRatioByExpanding : Qt::KeepAspectRatio);
    if (picture.isNull()) {
        // One clear pixel tells the view so; no picture at all would be a warning in the log.
        picture = QImage(1, 1, QImage::Format_ARGB32_Premultiplied);
        picture.fill(Qt::transparent);
    } else {
        if (picture.size() == QSize(1, 1)) {
            picture = picture.scaled(2, 2); // Not to be taken for a failure.
        }
        if (fills) {
            // The largest centred part with the proportions asked for: of a 100x50 picture for a
            // 50x50 request, the middle 50x50. At least one pixel remains of a very thin picture.
            QRect middle({}, requestedSize.scaled(picture.size(), Qt::KeepAspectRatio).expandedTo({1, 1}));
            middle.moveCenter(picture.rect().center());
            picture = picture.copy(middle).scaled(requestedSize, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
        }
        // Rounded after all scaling, so the radius counts in pixels of the delivered image.
        picture = rounded(picture, fields.value(0).toInt());
    }
    *size = picture.size();
    return picture;
}
