#include "filemanager/wqfilemanager.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "filemanager/wqdownloadfile.h"
#include "filemanager/wquploadfile.h"
#include "tools/limits.h"
#include "tools/savefile.h"

#include <algorithm>
#include <QCoreApplication>

namespace {

/// What one user has fetched is no other user's.
QString keyOf(const WqDownloadFile& task)
{
    return (appContext() ? appContext()->myTenantPath() : QString()) + '/' + task.fileId();
}

} // namespace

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
    , m_network(new QNetworkAccessManager(this))
{
}

void WqFileManager::dropAll()
{
    for (Downloads* downloads : {&m_downloads, &m_thumbnails}) {
        downloads->tasks.clear();
        downloads->waiting.clear();
        downloads->running.clear();
    }
    m_uploads.clear();
    m_waitingUploads.clear();
    qDeleteAll(findChildren<StorageTask*>());
    delete std::exchange(m_network, nullptr);
}

void WqFileManager::uploadFile(const QString& filePath, const QString& roomId, const QString& msgId, bool encrypted,
                               bool isUrgent)
{
    if (m_uploads.contains(msgId)) {
        return;
    }
    auto* task = new WqUploadFile(filePath, roomId, msgId, this);
    task->setEncryped(encrypted);
    task->setUrgent(isUrgent);
    m_uploads.insert(msgId, task);
    m_waitingUploads.append(task);
    connect(task, &WqUploadFile::sig_uploadProgress, this, &WqFileManager::sig_uploadProgress);
    connect(task, &WqUploadFile::sig_uploadFinished, this, &WqFileManager::slot_uploadFinished);
    connect(task, &WqUploadFile::sig_uploadError, this, &WqFileManager::slot_uploadError);
    connect(task, &WqUploadFile::sig_onStopUpload, task, &QObject::deleteLater);
    connect(task, &WqUploadFile::sig_stopUploadError, task, &QObject::deleteLater);
    startUploadsLater();
}

void WqFileManager::startUploadsLater()
{
    const auto start = [this] {
        QHash<QString, int> running; // by room: a large file holds up no other room's
        for (WqUploadFile* task : qAsConst(m_uploads)) {
            running[task->roomId()] += m_waitingUploads.contains(task) ? 0 : 1;
        }
        for (WqUploadFile* task : QList<WqUploadFile*>(m_waitingUploads)) {
            // One that fails at once may take others along.
            if ((task->isUrgent() || running[task->roomId()] < MOST_UPLOADS) && m_waitingUploads.removeOne(task)) {
                ++running[task->roomId()];
                task->start();
            }
        }
    };
    QMetaObject::invokeMethod(this, start, Qt::QueuedConnection);
}

WqUploadFile* WqFileManager::takeUpload(const QString& msgId)
{
    WqUploadFile* task = m_uploads.take(msgId);
    m_waitingUploads.removeOne(task);
    startUploadsLater();
    return task;
}

void WqFileManager::slot_uploadFinished(const QString& msgId, const QString& url)
{
    WqUploadFile* task = takeUpload(msgId);
    task->deleteLater();
    emit sig_uploadFinished(msgId, url, task->gfilekey());
}

/// A task that was stopped lives until the service knows.
void WqFileManager::slot_uploadError(const QString& msgId, const QString& errorType, const QString& msg)
{
    if (WqUploadFile* task = takeUpload(msgId); !task->isStopping()) {
        task->deleteLater();
    }
    emit sig_uploadError(msgId, errorType, msg);
}

WqDownloadFile* WqFileManager::addDownload(Downloads& downloads, const QString& msgId)
{
    auto* task = new WqDownloadFile(m_network, this);
    downloads.tasks.insert(msgId, task);
    downloads.waiting.append(task);
    const auto release = [this, &downloads, task, msgId] {
        downloads.tasks.remove(msgId);
        downloads.waiting.removeOne(task);
        downloads.running.removeOne(task);
        task->deleteLater();
        QMetaObject::invokeMethod(this, [this, &downloads] { startWaiting(downloads); }, Qt::QueuedConnection);
    };
    connect(task, &WqDownloadFile::sig_downloadFinished, this,
            [&downloads, task, release](const QString&, const QString& path) {
                downloads.stored.insert(keyOf(*task), path);
                release();
            });
    connect(task, &WqDownloadFile::sig_downloadError, this, release);
    return task;
}

void WqFileManager::startWaiting(Downloads& downloads)
{
    for (int at = downloads.waiting.size() - 1; at >= 0 && downloads.running.size() < downloads.mostAtATime; --at) {
        WqDownloadFile* const task = downloads.waiting[at];
        const auto isSame = [task](const WqDownloadFile* other) { return other->fileId() == task->fileId(); };
        if (std::any_of(downloads.running.cbegin(), downloads.running.cend(), isSame)) {
            continue; // It will be there soon.
        }
        downloads.waiting.removeAt(at);
        downloads.running.append(task);
        const QString stored = downloads.stored.value(keyOf(*task));
        isUntouched(stored) ? task->takeFrom(stored) : task->start();
    }
}

void WqFileManager::downloadFile(const QString& fileId, const QString& localPath, const QString& msgId,
                                 const QString& roomId, const QString& fileKey, std::optional<qint64> limit)
{
    if (WqDownloadFile* known = m_downloads.tasks.value(msgId)) {
        if (!limit) {
            known->setLimit({});
        }
        return;
    }
    WqDownloadFile* task = addDownload(m_downloads, msgId);
    connect(task, &WqDownloadFile::sig_downloadProgress, this, &WqFileManager::sig_downloadProgress);
    connect(task, &WqDownloadFile::sig_downloadFinished, this, &WqFileManager::sig_downloadFinished);
    connect(task, &WqDownloadFile::sig_downloadError, this, &WqFileManager::sig_downloadError);
    task->setRoomid(roomId);
    task->setDeFileKey(fileKey);
    task->setLimit(limit);
    task->downloadFile(fileId, localPath, msgId);
    startWaiting(m_downloads);
}

void WqFileManager::downloadThumbnailPic(const QString& fileId, const QString& localPath, const QString& msgId)
{
    if (m_thumbnails.tasks.contains(msgId)) {
        return;
    }
    WqDownloadFile* task = addDownload(m_thumbnails, msgId);
    connect(task, &WqDownloadFile::sig_downloadFinished, this, &WqFileManager::sig_downloadThumbnailPicFinished);
    connect(task, &WqDownloadFile::sig_downloadError, this, &WqFileManager::sig_downloadThumbNailPicError);
    task->setLimit(Limits::UNASKED_BYTES);
    task->downloadThumbnailPic(fileId, localPath, msgId);
    startWaiting(m_thumbnails);
}

void WqFileManager::stopUpload(const QString& msgId)
{
    if (WqUploadFile* task = m_uploads.value(msgId)) {
        task->stopUpload();
    }
}

void WqFileManager::stopDownload(const QString& msgId)
{
    if (WqDownloadFile* task = m_downloads.tasks.value(msgId)) {
        task->stopDownload();
    }
}
