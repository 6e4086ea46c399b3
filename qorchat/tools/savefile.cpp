#include "tools/savefile.h"

#include <QFileInfo>
#include <QImage>
#include <QImageWriter>
#include <QSaveFile>

namespace {

constexpr qint64 COPY_PIECE = 1 << 20;

} // namespace

bool commitWhole(QSaveFile& file)
{
    return file.flush() && file.commit();
}

bool copyWhole(const QString& source, const QString& target)
{
    QFile from(source);
    QSaveFile to(target);
    if (!from.open(QIODevice::ReadOnly) || !to.open(QIODevice::WriteOnly)) {
        return false;
    }
    while (!from.atEnd()) {
        if (to.write(from.read(COPY_PIECE)) <= 0) {
            return false;
        }
    }
    return commitWhole(to);
}

bool isBeginningOf(const QString& path, const QString& whole)
{
    QFile part(path);
    QFile all(whole);
    bool isSame = part.open(QIODevice::ReadOnly) && all.open(QIODevice::ReadOnly) && part.size() <= all.size();
    while (isSame && !part.atEnd()) {
        const QByteArray piece = part.read(COPY_PIECE);
        isSame = !piece.isEmpty() && piece == all.read(piece.size());
    }
    return isSame;
}

QString freePath(const QString& path)
{
    const QFileInfo file(path);
    QString candidate = path;
    for (int number = 1; QFile::exists(candidate); ++number) {
        candidate = QStringLiteral("%1/%2(%3).%4")
                        .arg(file.path(), file.baseName(), QString::number(number), file.completeSuffix());
    }
    return candidate;
}

bool savePicture(const QImage& picture, const QString& target)
{
    const QString format = pictureFormatOf(target);
    QSaveFile file(target);
    return file.open(QIODevice::WriteOnly) && picture.save(&file, format.isEmpty() ? "png" : qPrintable(format)) &&
           commitWhole(file);
}

QString pictureFormatOf(const QString& path)
{
    const QString suffix = QFileInfo(path).suffix().toLower();
    return QImageWriter::supportedImageFormats().contains(suffix.toLatin1()) ? suffix : QString();
}
