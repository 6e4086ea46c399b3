#pragma once

#include <QObject>

class WqHttpDownloader;

/// The client's one queue for single files from the web. Without force, a file that is there counts as downloaded; with
/// it, the file is replaced once the new one is whole. Nothing in the client asks it for a file.
class WqDownloadMgr : public QObject
{
    Q_OBJECT

public:
    /// To be called first on the GUI thread. It lives until the process ends.
    static WqDownloadMgr* Instance();

    void asynDownloadFile(const QString& url, const QString& path, const QString& fileName, bool force,
                          const QString& unused = {});
    /// Waits for the end: never to be called on the GUI thread.
    static void syncDownloadFile(const QString& url, const QString& path, const QString& fileName, bool force);

signals:
    void sig_downloadProgress(qlonglong bytesReceived, qlonglong bytesTotal);
    void sig_onDownLoadFinished(bool ret, QString sName);

private:
    WqDownloadMgr();

    WqHttpDownloader* const m_downloader;
};
