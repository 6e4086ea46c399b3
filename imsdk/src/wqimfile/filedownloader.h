#pragma once

#include "wqnetfile.h"

namespace QORCLOUD::IM {

/// One download into file.localPath. The bytes gather beside it, in a file ending in ".part", which replaces the old
/// file only when it is complete; whatever fails, the old file stays.
class FileDownloader
{
public:
    FileDownloader() = default;
    explicit FileDownloader(const WqNETFile& record);
    FileDownloader(const std::string& userId, const std::string& token, const std::string& serverUrl,
                   const std::string& fileId, const std::string& localPath);

    void setDownURL(const std::string& url) { m_downloadUrl = url; }

    /// Looks at the complete bytes, in the file at this path, and may rework them; false keeps the old file.
    std::function<bool(const std::string& path)> accept;

    /// Asks for the file's size first, and takes nothing shorter.
    bool getFile();
    bool getFileWithoutCheckFileLength();                          ///< broken off, too, by the cancel marker
    static std::string cancelMarker(const std::string& localPath); ///< a file in the same folder
    bool getthumbPic();

    std::int64_t getDownloadFileLength(const std::string& url);      ///< -1 when the service doesn't tell
    static std::int64_t getLocalFileLength(const std::string& path); ///< -1 when it isn't there

    bool couldNotWrite() const { return m_couldNotWrite; } ///< the download failed for the disk's sake

    WqNETFile file;

private:
    bool fetch(const std::string& url, long slowest = 1);
    bool save(const std::string& url, const std::string& path, long slowest);
    bool isComplete(const std::string& path) const;

    std::string m_searchUrl;
    std::string m_downloadUrl;
    std::string m_thumbUrl;
    bool m_couldNotWrite = false;
};

} // namespace QORCLOUD::IM
