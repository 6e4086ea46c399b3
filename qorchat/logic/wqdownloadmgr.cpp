/*
 * Passes downloads to WqHttpDownloader: asynchronous ones share one instance, whose progress and
 * end come out as this object's signals, while each synchronous one gets an instance of its own.
 */
#include "logic/wqdownloadmgr.h"

#include "filemanager/wqhttpdownloader.h"

#include <QFile>

WqDownloadMgr* WqDownloadMgr::Instance()
{
    static auto* const instance = new WqDownloadMgr;
    return instance;
}

WqDownloadMgr::WqDownloadMgr()
    : m_downloader(new WqHttpDownloader(this))
{
    connect(m_downloader, &WqHttpDownloader::sig_downloadProgress, this, &WqDownloadMgr::sig_downloadProgress);
    connect(m_downloader, &WqHttpDownloader::sig_downloadFinished, this, &WqDownloadMgr::sig_onDownLoadFinished);
}

void WqDownloadMgr::asynDownloadFile(const QString& url, const QString& path, const QString& fileName, bool force,
                                     const QString&)
{
    if (!force && QFile::exists(path + '/' + fileName)) {
        // Emitted before this function returns, so a receiver has to be connected before the call.
        emit sig_onDownLoadFinished(true, fileName);
        return;
    }
    m_downloader->addFile(url, path, fileName, {});
    m_downloader->startListDownLoad();
}

void WqDownloadMgr::syncDownloadFile(const QString& url, const QString& path, const QString& fileName, bool force)
{
    // This downloader isn't connected to the manager's signals, so they stay silent about it.
    WqHttpDownloader().syncDownload(url, path, fileName, {}, force);
}
