/*
 * Queues file transfers and runs each on a thread of its own. The public calls put a record into
 * m_waiting, by kind and message id; the scheduler thread moves it to m_running and starts a
 * thread, which carries the transfer out, reports to the listener and marks it ended, so that the
 * scheduler can join and drop it. queueMutex guards both containers, and no report is made while
 * it is held.
 */
#include "filemanager.h"

#include "../cryptosdk.h"
#include "../endthread.h"
#include "../md5.h"
#include "filedownloader.h"
#include "fileuploader.h"
#include "imsdk.h"
#include "qorlogger.h"

#include <algorithm>
#include <cstdio>
#include <curl/curl.h>

namespace QORCLOUD::IM {

namespace {

constexpr std::ptrdiff_t mostAtOnce = 5; // of each kind

} // namespace

FileManager::FileManager(Listener& listener)
    : m_listener(listener)
{
    static std::once_flag once;
    std::call_once(once, [] { curl_global_init(CURL_GLOBAL_ALL); }); // for the life of the process
    // Started in the body, when every member the thread uses has been constructed.
    m_scheduler = std::thread([this] { schedule(); });
}

FileManager::~FileManager()
{
    stop();
}

// All three change under one lock, so add() can't copy a new user with an old token. Records
// already waiting keep what they copied.
void FileManager::updateAuth(const std::string& serverUrl, const std::string& userId, const std::string& token)
{
    const std::lock_guard lock(queueMutex);
    m_serverUrl = serverUrl;
    m_userId = userId;
    m_token = token;
}

bool FileManager::isInfoOK() const
{
    const std::lock_guard lock(queueMutex);
    return !m_serverUrl.empty() && !m_userId.empty() && !m_token.empty();
}

void FileManager::uploadFile(const std::string& filePath, const std::string& roomId, const std::string& msgId,
                             bool encrypt)
{
    WqNETFile file;
    file.uploadPath = filePath;
    file.roomId = roomId;
    file.msgId = msgId;
    file.encrypt = encrypt;
    file.progress = [this](const std::string& id, std::int64_t now, std::int64_t total) {
        m_listener.uploadProgress(id, now, total);
    };
    add(Upload, std::move(file));
}

void FileManager::downloadFile(const std::string& fileId, const std::string& localPath, const std::string& msgId,
                               const std::string& roomId, const std::string& fileKey)
{
    WqNETFile file;
    file.fileId = fileId;
    file.localPath = localPath;
    file.msgId = msgId;
    file.roomId = roomId;
    file.fileKey = fileKey;
    file.progress = [this](const std::string& id, std::int64_t now, std::int64_t total) {
        m_listener.downloadProgress(id, now, total);
    };
    add(Download, std::move(file));
}

void FileManager::downloadThumbnailPic(const std::string& fileId, const std::string& localPath,
                                       const std::string& msgId)
{
    WqNETFile file;
    file.fileId = fileId;
    file.localPath = localPath;
    file.msgId = msgId;
    add(Thumbnail, std::move(file));
}

// Bypasses add(): the record gets no user or token, and has its own rule for cancelling.
void FileManager::downloadPackage(const std::string& url, const std::string& digest, const std::string& localPath,
                                  const std::string& msgId)
{
    WqNETFile file;
    file.url = url;
    file.digest = digest;
    file.localPath = localPath;
    file.msgId = msgId;
    file.progress = [this](const std::string& id, std::int64_t now, std::int64_t total) {
        m_listener.downloadProgress(id, now, total);
    };
    // The first package gets number 1; the next call raises m_package to 2, and the first one's
    // test 2 != 1 then tells it to break off.
    file.cancelled = [this, number = ++m_package] { return m_stopped || m_package != number; };
    const std::lock_guard lock(queueMutex);
    m_waiting[Package][msgId] = std::move(file);
    m_changed.notify_all();
}

void FileManager::add(Kind kind, WqNETFile file)
{
    file.cancelled = [this] { return m_stopped.load(); };
    const std::lock_guard lock(queueMutex);
    file.serverUrl = m_serverUrl;
    file.userId = m_userId;
    file.token = m_token;
    // emplace() leaves an entry already waiting under this id as it is. The key is copied before
    // the record is moved, since a pair builds its first member first.
    m_waiting[kind].emplace(file.msgId, std::move(file));
    m_changed.notify_all();
}

void FileManager::cancelTask(const std::string& msgId)
{
    const std::lock_guard lock(queueMutex);
    m_waiting[Upload].erase(msgId);
}

void FileManager::stop()
{
    {
        // Without the lock the scheduler could test its condition, miss the notice and go to
        // sleep.
        const std::lock_guard lock(queueMutex);
        m_stopped = true;
        m_changed.notify_all();
    }
    endThread(m_scheduler);
    // Not under the lock: run() needs it to mark its transfer ended, so joining while holding it
    // would never return.
    for (auto& transfer : m_running) { // nobody else starts or removes one any more
        endThread(transfer.thread);
    }
    const std::lock_guard lock(queueMutex);
    m_running.remove_if([](const Transfer& transfer) { return transfer.ended; }); // all but the caller's own
}

void FileManager::schedule()
{
    // Held throughout except during the two waits; hasWork(), startNext() and isBusy() rely on it.
    std::unique_lock lock(queueMutex);
    while (!m_stopped) {
        // While an entry waits for a free place or a busy file, hasWork() stays true and the loop
        // comes round about every 100 ms.
        m_changed.wait(lock, [this] { return m_stopped || hasWork(); });
        m_running.remove_if([](Transfer& transfer) {
            if (transfer.ended) {
                // Destroying a joinable thread would end the process. The join is short, as
                // setting ended is among the last things run() does.
                transfer.thread.join();
            }
            return transfer.ended;
        });
        // One of each kind a round: five uploads asked for together start over about 400 ms.
        for (const Kind kind : {Upload, Download, Thumbnail, Package}) {
            startNext(kind);
        }
        // A burst of requests starts step by step.
        m_changed.wait_for(lock, std::chrono::milliseconds(100), [this] { return m_stopped.load(); });
    }
}

bool FileManager::hasWork() const
{
    return std::any_of(m_waiting.begin(), m_waiting.end(), [](const auto& files) { return !files.empty(); }) ||
           std::any_of(m_running.begin(), m_running.end(), [](const auto& transfer) { return transfer.ended; });
}

void FileManager::startNext(Kind kind)
{
    const auto ofKind = [kind](const Transfer& transfer) { return transfer.kind == kind; };
    if (std::count_if(m_running.begin(), m_running.end(), ofKind) >= mostAtOnce) {
        return;
    }
    auto& waiting = m_waiting[kind];
    // Takes the first in the text order of message ids, not the oldest request: "10" goes before
    // "9". Busy entries are passed over and don't hold up the rest.
    const auto next =
        std::find_if(waiting.begin(), waiting.end(), [&](const auto& entry) { return !isBusy(kind, entry.second); });
    if (next == waiting.end()) {
        return;
    }
    // A list keeps this reference valid for the thread while others come and go. The record is
    // copied, so the waiting one is intact if no thread can be started.
    auto& transfer = m_running.emplace_back(Transfer{kind, next->second, {}});
    try {
        transfer.thread = std::thread([this, &transfer] { run(transfer); });
        waiting.erase(next);
    } catch (const std::system_error& error) { // it stays waiting
        QOR_ERROR("no thread for a file transfer: {}", error.what());
        m_running.pop_back();
    }
}

/// A transfer of the same message, or into the same file, has to end first.
bool FileManager::isBusy(Kind kind, const WqNETFile& file) const
{
    // Uploads have an empty localPath; without the test for it they would block each other. A
    // download and a thumbnail of one message may run together if their paths differ.
    return std::any_of(m_running.begin(), m_running.end(), [&](const Transfer& other) {
        return (other.kind == kind && other.file.msgId == file.msgId) ||
               (!file.localPath.empty() && other.file.localPath == file.localPath);
    });
}

void FileManager::run(Transfer& transfer)
{
    bool finished = false;
    // A copy to write results into, because isBusy() may read transfer.file on the scheduler's
    // thread meanwhile.
    WqNETFile file = transfer.file;
    // An exception leaving the thread would end the process; here it counts as a failed transfer.
    try {
        finished = carryOut(transfer.kind, file);
    } catch (const std::exception& error) {
        QOR_ERROR("file transfer: {}", error.what());
    }
    if (!m_stopped) {
        // Called without the lock, so that the listener may call back into this object.
        report(transfer.kind, file, finished);
    }
    // Once the lock is released the scheduler may destroy transfer, so nothing may use it after
    // this block.
    const std::lock_guard lock(queueMutex);
    transfer.ended = true;
    m_changed.notify_all();
}

bool FileManager::carryOut(Kind kind, WqNETFile& file)
{
    switch (kind) {
    case Upload:
        return upload(file);
    case Download:
        return download(file);
    case Thumbnail:
        return FileDownloader(file).getthumbPic();
    case Package:
        return downloadPackage(file);
    }
    return false;
}

bool FileManager::upload(WqNETFile& file)
{
    if (file.encrypt && !encryptFile(file)) {
        return false;
    }
    FileUploader uploader(file);
    const bool finished = uploader.start();
    // The uploader worked on its own copy; report() needs the file id or error texts from it.
    file = uploader.file;
    if (!file.encryptedPath.empty()) {
        std::remove(file.encryptedPath.c_str());
    }
    return finished;
}

bool FileManager::download(const WqNETFile& file)
{
    FileDownloader downloader(file);
    if (!file.fileKey.empty()) {
        downloader.accept = [&](const std::string& path) { return decryptFile(file, path); };
    }
    return downloader.getFile();
}

bool FileManager::downloadPackage(WqNETFile& file)
{
    FileDownloader downloader(file);
    downloader.setDownURL(file.url);
    downloader.accept = [&](const std::string& path) {
        const bool isWhole = md5file(path.c_str()) == file.digest;
        file.errorMsg = isWhole ? "" : USER::PACKAGE_DAMAGED;
        return isWhole;
    };
    const bool finished =
        file.url.rfind("https://", 0) == 0 && !file.digest.empty() && downloader.getFileWithoutCheckFileLength();
    if (downloader.couldNotWrite()) {
        file.errorMsg = USER::PACKAGE_NOT_WRITTEN;
    }
    return finished;
}

void FileManager::report(Kind kind, const WqNETFile& file, bool finished)
{
    switch (kind) {
    case Upload:
        return finished ? m_listener.uploadFinished(file.msgId, file.fileId, file.fileKey)
                        : m_listener.uploadError(file.msgId, file.errorType, file.errorMsg);
    case Download:
        return finished ? m_listener.downloadFinished(file.msgId, file.localPath)
                        : m_listener.downloadError(file.msgId, "download_failed", "download_failed");
    case Thumbnail:
        return finished ? m_listener.downloadThumbnailPicFinished(file.msgId, file.localPath)
                        : m_listener.downloadThumbNailPicError(file.msgId, "upload_failed", "upload_failed");
    case Package:
        return finished ? void() : m_listener.downloadError(file.msgId, "", file.errorMsg);
    }
}

bool FileManager::encryptFile(WqNETFile& file)
{
    if (WqEncryptFile(file.uploadPath, file.roomId, file.encryptedPath, file.fileKey) != 0) {
        return false;
    }
    // From here on name, size and content come from the encrypted copy. When encryption fails,
    // upload() stops, so the plain file isn't sent in its place.
    file.uploadPath = file.encryptedPath;
    return true;
}

bool FileManager::decryptFile(const WqNETFile& file, const std::string& path)
{
    std::string plain;
    // Puts the decrypted file over the downloaded one, at the path the downloader goes on with,
    // and only if decryption returned 0.
    return WqDecryptFile(path, file.roomId, file.msgId, file.fileKey, plain) == 0 &&
           std::rename(plain.c_str(), path.c_str()) == 0;
}

} // namespace QORCLOUD::IM
