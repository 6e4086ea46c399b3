#pragma once

#include <QDir>
#include <QObject>
#include <QTimer>

/// Tells when a new log file is due, and removes old files.
class WqLogManager : public QObject
{
    Q_OBJECT

public:
    explicit WqLogManager(QObject* parent = nullptr);
    static WqLogManager* Instance();

    // Not used by the client itself.
    QString cacheLocation() const { return m_folder; }
    /// Deletes the log files that began before today plus this many days: -7 keeps a week.
    void deleteLogFile(int days);
    /// Keeps the newest crash dumps beside the program; 0 keeps all.
    void deleteDmpFile(int keep);

signals:
    /// At midnight.
    void sig_generateNewLog();
    /// At three in the morning.
    void sig_timetoNewStart();

public slots:
    void slot_checkDayPassed();

private:
    QTimer m_timer;
    QString m_folder;
};

/// WqLogManager::deleteLogFile() for the user's cache folder.
void deleteLogFile(int days);
/// The files of the folder. The list stays as it is when there is no such folder; the filter isn't used.
void GetStlFileNameList(const QDir& dir, QStringList& list, const QString& filter = {});
/// The size of a file, or of all that a folder holds.
qint64 calculate_size(const QString& path);
