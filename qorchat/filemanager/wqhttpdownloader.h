#pragma once

#include <atomic>
#include <QObject>
#include <QThread>

class WqFileDownloader;

/// Whether the file begins with "<svg".
bool isSVG(const QString& path);
/// Paints the picture that stands in for an avatar.
bool nameToPng(const QString& name, const QString& path);

/// Fetches files over HTTP or HTTPS into folders. A file replaces its target only when it has come whole. One that is
/// an SVG drawing gives way to a picture painted from the paint name, if there is one.
///
/// It works on the thread that it lives on. The calls that wait are not for the GUI thread: nothing else runs on the
/// calling thread meanwhile, and its requestInterruption() ends the wait.
///
/// Nothing in the client gives it a file: people's pictures come through WqAvatarManager, installers through
/// UpgradeCtrl.
class WqHttpDownloader : public QObject
{
    Q_OBJECT

public:
    explicit WqHttpDownloader(QObject* parent = nullptr);

    // A list, fetched one file after the other.
    void addFile(const QString& url, const QString& path, const QString& fileName, const QString& paintName);
    /// False while the list is being fetched: what was added follows by itself.
    bool startListDownLoad();
    /// Gives up the file under way; the list goes on.
    void cancelDownload();

    // These wait, and tell whether the file is there. Without force, one that is there already is kept.
    /// Where none has come, one is painted.
    bool syncDownload(const QString& url, const QString& path, const QString& fileName, const QString& paintName,
                      bool force);
    bool syncDownloadDirect(const QString& url, const QString& path, const QString& fileName, const QString& paintName,
                            bool force);
    bool isDownloadExternalFinish() const { return m_isExternalFinished; }

public slots:
    /// Tells its progress and its end by signals, and paints nothing.
    bool slot_syncDownloadExternal(const QString& url, const QString& path, const QString& fileName,
                                   const QString& paintName, bool forecDown = false);

signals:
    /// For each file of the list that failed, and for the last one if it came.
    void sig_downloadFinished(bool ok, QString fileName);
    void sig_downloadExternalFinished();
    void sig_downloadProgress(qint64 bytesReceived, qint64 bytesTotal);

private:
    struct Entry
    {
        QString url;
        QString path;
        QString fileName;
        QString paintName;

        QString target() const { return path + '/' + fileName; }
        bool isComplete() const { return !url.isEmpty() && !path.isEmpty() && !fileName.isEmpty(); }
    };

    void continueDownLoad();
    void startDownLoad(const Entry& entry);
    void endEntry(const Entry& entry, bool ok);
    static void start(WqFileDownloader& downloader, const Entry& entry);
    /// Whether a file has come and stands in its place.
    static bool place(const Entry& entry);
    bool fetch(const Entry& entry, bool force, bool isExternal);

    QList<Entry> m_queue;
    WqFileDownloader* m_running = nullptr;
    bool m_isBusy = false;
    std::atomic<bool> m_isExternalFinished{false}; ///< Other threads ask.
};

/// A thread for a downloader whose waiting calls are reached through signals. Nothing in the client uses it.
class HttpDownloadThread : public QThread
{
    Q_OBJECT

public:
    using QThread::QThread;
};
