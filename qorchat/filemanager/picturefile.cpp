#include "filemanager/picturefile.h"

#include <cstdio>
#include <QDir>
#include <QFileInfo>
#include <QImageReader>
#include <QTemporaryFile>

bool isPictureFile(const QString& path)
{
    return QImageReader(path).canRead();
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
