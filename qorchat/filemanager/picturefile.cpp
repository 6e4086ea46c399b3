#include "filemanager/picturefile.h"

#include "tools/limits.h"

#include <cstdio>
#include <QDir>
#include <QFileInfo>
#include <QTemporaryFile>

namespace {

qint64 pixelsOf(const QSize& size)
{
    return qint64(size.width()) * size.height();
}

/// Each scan of a JPEG takes a few bytes and goes over the whole picture. Real ones have about ten.
bool hasManyScans(QIODevice& jpeg)
{
    constexpr int most = 50;
    const qint64 position = jpeg.pos();
    jpeg.seek(0);
    int scans = 0;
    for (QByteArray part = jpeg.read(1 << 20); !part.isEmpty() && scans <= most; part = jpeg.read(1 << 20)) {
        scans += part.count("\xff\xda");
    }
    jpeg.seek(position);
    return scans > most;
}

} // namespace

PictureReader::PictureReader(const QString& path)
    : QImageReader(path)
{
    setDecideFormatFromContent(true);
    setAutoTransform(true);
}

PictureReader::PictureReader(QIODevice* device)
    : QImageReader(device)
{
    setAutoTransform(true);
}

bool PictureReader::isHarmless()
{
    return canRead() && !format().startsWith("svg") && !size().isEmpty() &&
           pixelsOf(size()) <= Limits::PICTURE_PIXELS && !(format() == "jpeg" && hasManyScans(*device()));
}

QSize PictureReader::uprightSize() const
{
    return isOnItsSide() ? size().transposed() : size();
}

void PictureReader::shrinkTo(const QSize& box, Qt::AspectRatioMode mode)
{
    const QSize wanted = size().scaled(isOnItsSide() ? box.transposed() : box, mode).expandedTo({1, 1});
    if (pixelsOf(wanted) < pixelsOf(size())) {
        setScaledSize(wanted);
    }
}

bool isPictureFile(const QString& path)
{
    return PictureReader(path).isHarmless();
}

QImage readPictureFile(const QString& path)
{
    PictureReader reader(path);
    return path.startsWith(':') || (!path.isEmpty() && reader.isHarmless()) ? reader.read() : QImage();
}

bool writePictureFile(const QString& path, const QByteArray& picture)
{
    QDir().mkpath(QFileInfo(path).absolutePath());
    QTemporaryFile file(path + ".XXXXXX");
    if (!file.open() || file.write(picture) != picture.size() || !file.flush()) {
        return false;
    }
    // Qt's own renaming doesn't replace a file.
    const bool replaced =
        std::rename(QFile::encodeName(file.fileName()).constData(), QFile::encodeName(path).constData()) == 0;
    file.setAutoRemove(!replaced);
    return replaced;
}
