#include "tools/savefile.h"

#include <ctime>
#include <fcntl.h>
#include <QFileInfo>
#include <QImage>
#include <QImageWriter>
#include <QSaveFile>
#include <sys/stat.h>

namespace {

constexpr qint64 COPY_PIECE = 1 << 20;

/// The part of a file's time below the second by which the client knows its own: whoever writes it again gives it
/// another one. It follows from the file's place, so that nobody else's file brings it along. On a disk that stores
/// only seconds, no file has the mark.
long markOf(const QString& path)
{
    const QByteArray place = path.section('/', -2).toUtf8();
    return 100 * (1L + qChecksum(place.constData(), uint(place.size())));
}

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
        const QByteArray piece = from.read(COPY_PIECE);
        if (piece.isEmpty() || to.write(piece) != piece.size()) { // A full disk takes a part, and that is no error.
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

void markUntouched(const QString& path)
{
    const timespec times[] = {{0, UTIME_OMIT}, {std::time(nullptr), markOf(path)}};
    utimensat(AT_FDCWD, QFile::encodeName(path).constData(), times, 0);
}

bool isUntouched(const QString& path)
{
    struct stat file = {};
    return stat(QFile::encodeName(path).constData(), &file) == 0 && file.st_mtim.tv_nsec == markOf(path);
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
