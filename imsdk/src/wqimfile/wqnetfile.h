#pragma once

#include <cstdint>
#include <functional>
#include <string>

namespace QORCLOUD::IM {

/// One transfer of a file.
struct WqNETFile
{
    std::string serverUrl; ///< "https://" and the host; empty while no file server is known
    std::string userId;
    std::string token;

    std::string msgId; ///< the chat message that the file belongs to: names the transfer in every report
    std::string roomId;
    std::string fileId;     ///< the service's id; an upload is given one
    std::string url;        ///< of a package, which comes from elsewhere: nobody is signed in there
    std::string digest;     ///< MD5 that a package must have
    std::string fileKey;    ///< of an encrypted file
    std::string localPath;  ///< where a download goes
    std::string uploadPath; ///< what an upload sends
    std::string encryptedPath;
    bool encrypt = false;

    std::string fileName;
    std::int64_t fileSize = 0;
    std::string errorType; ///< why the service refused an upload
    std::string errorMsg;

    int timeoutMs = 10000; ///< to connect

    /// Called whenever the whole percentage has changed, with the bytes done and the bytes in all.
    std::function<void(const std::string& msgId, std::int64_t now, std::int64_t total)> progress;
    int lastPercent = 0;
    void report(std::int64_t now, std::int64_t total);

    /// Asked several times a second: true breaks the transfer off.
    std::function<bool()> cancelled;
};

} // namespace QORCLOUD::IM
