#include "filemanager/wqfilemanager.h"

#include "filemanager/wqdownloadfile.h"
#include "filemanager/wquploadfile.h"

#include <QCoreApplication>

WqFileManager* WqFileManager::Instance()
{
    // Never destroyed: the facade reports until the process ends. Its own transfers end with the application.
    static auto* const instance = [] {
        qAddPostRoutine([] { Instance()->dropAll(); });
        return new WqFileManager;
    }();
    return instance;
}

WqFileManager::WqFileManager(QObject* parent)
    : QObject(parent)
{
}

void WqFileManager::dropAll()
{
    m_downloads.clear();
    m_thumbnails.clear();
    m_uploads.clear();
    qDeleteAll(findChildren<StorageTask*>());
}

void WqFileManager::uploadFile(const QString& filePath, const QString& roomId, const QString& msgId, bool encrypted)
{
    if (m_uploads.contains(msgId)) {
        return;
    }
    auto* task = new WqUploadFile(filePath, roomId, msgId, this);
    task->setEncryped(encrypted);
    m_uploads.insert(msgId, task);
    connect(task, &WqUploadFile::sig_uploadProgress, this, &WqFileManager::sig_uploadProgress);
    connect(task, &WqUploadFile::sig_uploadFinished, this, &WqFileManager::slot_uploadFinished);
    connect(task, &WqUploadFile::sig_uploadError, this, &WqFileManager::slot_uploadError);
    connect(task, &WqUploadFile::sig_onStopUpload, task, &QObject::deleteLater);
    connect(task, &WqUploadFile::sig_stopUploadError, task, &QObject::deleteLater);
}

void WqFileManager::slot_uploadFinished(const QString& msgId, const QString& url)
{
    WqUploadFile* task = m_uploads.take(msgId);
    task->deleteLater();
    emit sig_uploadFinished(msgId, url, task->gfilekey());
}

/// A task that was stopped lives until the service knows.
void WqFileManager::slot_uploadError(const QString& msgId, const QString& errorType, const QString& msg)
{
    if (WqUploadFile* task = m_uploads.take(msgId); !task->isStopping()) {
        task->deleteLater();
    }
    emit sig_uploadError(msgId, errorType, msg);
}

WqDownloadFile* WqFileManager::addDownload(Downloads& running, const QString& msgId)
{
    auto* task = new WqDownloadFile(this);
    running.insert(msgId, task);
    const auto release = [&running, msgId] { running.take(msgId)->deleteLater(); };
    connect(task, &WqDownloadFile::sig_downloadFinished, this, release);
    connect(task, &WqDownloadFile::sig_downloadError, this, release);
    return task;
}

void WqFileManager::downloadFile(const QString& fileId, const QString& localPath, const QString& msgId,
                                 const QString& roomId, const QString& fileKey)
{
    if (m_downloads.contains(msgId)) {
        return;
    }
    WqDownloadFile* task = addDownload(m_downloads, msgId);
    connect(task, &WqDownloadFile::sig_downloadProgress, this, &WqFileManager::sig_downloadProgress);
    connect(task, &WqDownloadFile::sig_downloadFinished, this, &WqFileManager::sig_downloadFinished);
    connect(task, &WqDownloadFile::sig_downloadError, this, &WqFileManager::sig_downloadError);
    task->setRoomid(roomId);
    task->setDeFileKey(fileKey);
    task->downloadFile(fileId, localPath, msgId);
}

void WqFileManager::downloadThumbnailPic(const QString& fileId, const QString& localPath, const QString& msgId)
{
    if (m_thumbnails.contains(msgId)) {
        return;
    }
    WqDownloadFile* task = addDownload(m_thumbnails, msgId);
    connect(task, &WqDownloadFile::sig_downloadFinished, this, &WqFileManager::sig_downloadThumbnailPicFinished);
    connect(task, &WqDownloadFile::sig_downloadError, this, &WqFileManager::sig_downloadThumbNailPicError);
    task->downloadThumbnailPic(fileId, localPath, msgId);
}

void WqFileManager::stopUpload(const QString& msgId)
{
    if (WqUploadFile* task = m_uploads.value(msgId)) {
        task->stopUpload();
    }
}

void WqFileManager::stopDownload(const QString& msgId)
{
    if (WqDownloadFile* task = m_downloads.value(msgId)) {
        task->stopDownload();
    }
}
