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

bool isSameFile(const QString& one, const QString& other)
{
    QFile first(one);
    QFile second(other);
    bool isSame = first.open(QIODevice::ReadOnly) && second.open(QIODevice::ReadOnly) && first.size() == second.size();
    while (isSame && !first.atEnd()) {
        const QByteArray piece = first.read(COPY_PIECE);
        isSame = !piece.isEmpty() && piece == second.read(COPY_PIECE);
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
