#pragma once

#include "wqnetfile.h"

#include <array>
#include <atomic>
#include <condition_variable>
#include <list>
#include <map>
#include <mutex>
#include <thread>

namespace QORCLOUD::IM {

/// Moves files in the background: uploads, downloads and thumbnails of the chat, at most five of each at once, and the
/// update's package.
class FileManager
{
public:
    /// Called on the transfers' threads, several at once. Each transfer ends with exactly one "finished" or "error".
    class Listener
    {
    public:
        virtual ~Listener() = default;
        virtual void downloadFinished(const std::string& /*msgId*/, const std::string& /*localPath*/) {}
        virtual void downloadProgress(const std::string& /*msgId*/, std::int64_t /*now*/, std::int64_t /*total*/) {}
        virtual void downloadError(const std::string& /*msgId*/, const std::string& /*type*/,
                                   const std::string& /*msg*/)
        {
        }
        virtual void downloadThumbnailPicFinished(const std::string& /*msgId*/, const std::string& /*localPath*/) {}
        virtual void downloadThumbNailPicError(const std::string& /*msgId*/, const std::string& /*type*/,
                                               const std::string& /*msg*/)
        {
        }
        virtual void uploadFinished(const std::string& /*msgId*/, const std::string& /*fileId*/,
                                    const std::string& /*fileKey*/)
        {
        }
        virtual void uploadProgress(const std::string& /*msgId*/, std::int64_t /*now*/, std::int64_t /*total*/) {}
        virtual void uploadError(const std::string& /*msgId*/, const std::string& /*type*/, const std::string& /*msg*/)
        {
        }
    };

    explicit FileManager(Listener& listener);
    ~FileManager(); ///< as stop()
    FileManager(const FileManager&) = delete;
    FileManager& operator=(const FileManager&) = delete;

    /// Names the file server and who is signed in, for the transfers asked for from now on.
    void updateAuth(const std::string& serverUrl, const std::string& userId, const std::string& token);
    bool isInfoOK() const; ///< server, user and token are known
    bool isRunning() const { return !m_stopped; }

    // Each does nothing while a transfer of its kind waits under this message id. One that runs is finished first.
    void uploadFile(const std::string& filePath, const std::string& roomId, const std::string& msgId, bool encrypt);
    void downloadFile(const std::string& fileId, const std::string& localPath, const std::string& msgId,
                      const std::string& roomId, const std::string& fileKey);
    void downloadThumbnailPic(const std::string& fileId, const std::string& localPath, const std::string& msgId);

    /// Breaks off the package that is on its way. The new one must come over HTTPS and have this MD5 digest. Its end is
    /// the progress report of the whole file; a failure is reported as a download's, with empty texts.
    void downloadPackage(const std::string& url, const std::string& digest, const std::string& localPath,
                         const std::string& msgId);

    /// Takes back an upload that still waits. Nothing is reported.
    void cancelTask(const std::string& msgId);

    /// Drops what waits, breaks off what runs and joins every thread. No report comes after it. May be called from
    /// inside a report, whose thread still needs this object until it has ended.
    void stop();

private:
    enum Kind { Upload, Download, Thumbnail, Package };

    struct Transfer
    {
        Kind kind;
        WqNETFile file;
        std::thread thread;
        bool ended = false;
    };

    void add(Kind kind, WqNETFile file);
    void schedule();
    bool hasWork() const;
    void startNext(Kind kind);
    bool isBusy(Kind kind, const WqNETFile& file) const;

    void run(Transfer& transfer);
    static bool carryOut(Kind kind, WqNETFile& file);
    static bool upload(WqNETFile& file);
    static bool download(const WqNETFile& file);
    static bool downloadPackage(WqNETFile& file);
    void report(Kind kind, const WqNETFile& file, bool finished);

    static bool encryptFile(WqNETFile& file);
    static bool decryptFile(const WqNETFile& file, const std::string& path);

    Listener& m_listener;
    std::atomic<bool> m_stopped = false;
    std::atomic<int> m_package = 0; ///< the number of the latest

    mutable std::mutex queueMutex; ///< guards all that follows
    std::condition_variable m_changed;
    std::string m_serverUrl;
    std::string m_userId;
    std::string m_token;
    std::array<std::map<std::string, WqNETFile>, 4> m_waiting; ///< of each kind, by message id
    std::list<Transfer> m_running;
    std::thread m_scheduler;
};

} // namespace QORCLOUD::IM
