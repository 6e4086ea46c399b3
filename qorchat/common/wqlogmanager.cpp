/*
 * Announces the times for a new log and a new start, and clears old logs and crash dumps from the
 * disk. A timer drives the announcements through slot_checkDayPassed(); the deletions run only
 * when called. Both deletions get bare file names from GetStlFileNameList() and judge age by the
 * name, not by the file's own times.
 */
#include "common/wqlogmanager.h"

#include <QCoreApplication>
#include <QDateTime>
#include <QDebug>
#include <QStandardPaths>

WqLogManager::WqLogManager(QObject* parent)
    : QObject(parent)
    , m_folder(QStandardPaths::writableLocation(QStandardPaths::CacheLocation))
{
    QDir().mkpath(m_folder);
    connect(&m_timer, &QTimer::timeout, this, &WqLogManager::slot_checkDayPassed);
    m_timer.start(60'000);
}

WqLogManager* WqLogManager::Instance()
{
    // Never destroyed. The timer belongs to the thread of the first call, which needs an event
    // loop for it to tick.
    static auto& manager = *new WqLogManager;
    return &manager;
}

void WqLogManager::slot_checkDayPassed()
{
    const QTime now = QTime::currentTime();
    // Goes with the one-minute timer: a shorter interval could emit twice within this minute, a
    // longer one could miss it.
    if (now.minute() != 0) {
        return;
    }
    if (now.hour() == 0) {
        qDebug() << "emit sig_generateNewLog() start";
        emit sig_generateNewLog();
        qDebug() << "emit sig_generateNewLog() finish";
    } else if (now.hour() == 3) {
        emit sig_timetoNewStart();
    }
}

void WqLogManager::deleteLogFile(int days)
{
    // Days count forward, so callers pass a negative number: with -7 on the 20th, logs from the
    // 13th on stay and that of the 12th goes.
    const QDate keptSince = QDate::currentDate().addDays(days);
    QStringList files;
    GetStlFileNameList(m_folder, files);
    for (const QString& file : files) {
        const QStringList pieces = file.split('.');
        if (pieces.last() != "log") {
            continue;
        }
        for (const QString& piece : pieces) {
            // The first piece that reads as a time decides; a name without one is left alone.
            const QDateTime started = QDateTime::fromString(piece, "yyyy-MM-dd-hh-mm-ss-zzz");
            if (started.isValid()) {
                if (started.date() < keptSince) {
                    QFile::remove(m_folder + QDir::separator() + file);
                }
                break;
            }
        }
    }
}

void WqLogManager::deleteDmpFile(int keep)
{
    if (keep <= 0) {
        return;
    }
    const QDir folder(QCoreApplication::applicationDirPath());
    QStringList files;
    GetStlFileNameList(folder, files);
    // In the order of the times that stand in their names.
    QMultiMap<QString, QString> dumps;
    for (const QString& file : files) {
        if (QFileInfo(file).suffix() != "dmp") {
            continue;
        }
        for (QString piece : file.split('_')) {
            if (piece.startsWith('t')) {
                // The map sorts its keys as text, so the oldest come first as long as the times
                // are equally long.
                dumps.insert(piece.remove('t'), folder.filePath(file));
            }
        }
    }
    const QStringList paths = dumps.values();
    // With five dumps and keep = 2, indexes 0 to 2 are deleted; with fewer than `keep`, the limit
    // is negative and nothing is.
    for (int i = 0; i < paths.size() - keep; ++i) {
        const bool isRemoved = QFile::remove(paths.at(i));
        qDebug() << "Delete_Dmp Index =" << i << " Path =" << paths.at(i) << " Ret =" << isRemoved;
    }
}

void deleteLogFile(int days)
{
    WqLogManager().deleteLogFile(days);
}

void GetStlFileNameList(const QDir& dir, QStringList& list, const QString&)
{
    // Replaces the list's contents; for a missing folder it stays as it was.
    if (dir.exists()) {
        list = dir.entryList(QDir::Files | QDir::Hidden, QDir::Unsorted);
    }
}

qint64 calculate_size(const QString& path)
{
    const QFileInfo info(path);
    if (!info.isDir()) {
        return info.size();
    }
    qint64 size = 0;
    for (const QFileInfo& entry : QDir(path).entryInfoList(QDir::AllEntries | QDir::NoDotAndDotDot)) {
        if (!entry.isSymLink()) { // It may lead back here.
            size += calculate_size(entry.filePath());
        }
    }
    return size;
}
