#include "tools/wqfiletool.h"

#include "tools/savefile.h"

#include <QDataStream>
#include <QDebug>
#include <QDir>
#include <QSaveFile>

WqFileTool::WqFileTool(QObject* parent)
    : QObject(parent)
{
}

WqFileTool* WqFileTool::Instance()
{
    static auto& tool = *new WqFileTool; // Threads may use it to the very end.
    return &tool;
}

void WqFileTool::writeFileByBin(const QString& path, const QString& text)
{
    QDir().mkdir(QFileInfo(path).path());
    QSaveFile file(path);
    if (!file.open(QIODevice::WriteOnly)) {
        qCritical() << "file open failed!"
                    << "path:" << path;
        return;
    }
    QDataStream stream(&file);
    stream << text;
    if (!commitWhole(file)) {
        qCritical() << "can't write" << path << file.errorString();
    }
}

QString WqFileTool::readFileByBin(const QString& path)
{
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly)) {
        qCritical() << file.errorString();
        return {};
    }
    QString text;
    QDataStream stream(&file);
    stream >> text;
    return text;
}

void WqFileTool::appendDataByBin(const QString& path, const QString& entry, int most)
{
    if (entry.isEmpty()) {
        qCritical() << "data is empty:" << entry;
        return;
    }
    if (QFile::exists(path) && !QFile(path).open(QIODevice::ReadOnly)) {
        qCritical() << "can't read" << path;
        return; // What it holds would be lost.
    }
    QStringList entries = readFileByBin(path).split(',', Qt::SkipEmptyParts);
    if (entries.contains(entry)) {
        qDebug() << "this content is already exists" << entry;
        return;
    }
    if (!entries.isEmpty() && entries.size() >= most) {
        entries.removeFirst();
    }
    entries.append(entry);
    writeFileByBin(path, entries.join(','));
}

bool WqFileTool::deleteDirectory(const QString& path)
{
    if (path.isEmpty()) {
        return false;
    }
    const QFileInfo folder(QDir::cleanPath(path));
    if (folder.isSymLink()) {
        return QFile::remove(folder.filePath());
    }
    if (!folder.isDir()) {
        return true;
    }
    const QDir dir(folder.filePath());
    for (const QFileInfo& entry : dir.entryInfoList(QDir::Files | QDir::Dirs | QDir::NoDotAndDotDot)) {
        if (entry.isDir() && !entry.isSymLink()) {
            deleteDirectory(entry.filePath());
        } else {
            QFile::remove(entry.filePath());
        }
    }
    return QDir().rmdir(dir.absolutePath());
}
