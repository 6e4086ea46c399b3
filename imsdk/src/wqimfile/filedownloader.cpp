#include "filedownloader.h"

#include "filerequest.h"
#include "qorjson.h"
#include "qorlogger.h"
#include "qorurl.h"
#include "wqfileutils.h"

#include <cstdio>
#include <fstream>

namespace QORCLOUD::IM {

FileDownloader::FileDownloader(const WqNETFile& record)
    : file(record)
{
    const std::string service = file.serverUrl + "/api/quivvel/storemgr/1.0/file/";
    const std::string id = Qor::Url::encode(file.fileId);
    m_searchUrl = service + "search/" + id;
    m_downloadUrl = service + "download/stream/" + id;
    m_thumbUrl = service + "download/thumbnail/" + id;
}

FileDownloader::FileDownloader(const std::string& userId, const std::string& token, const std::string& serverUrl,
                               const std::string& fileId, const std::string& localPath)
    : FileDownloader([&] {
        WqNETFile record;
        record.userId = userId;
        record.token = token;
        record.serverUrl = serverUrl;
        record.fileId = fileId;
        record.localPath = localPath;
        return record;
    }())
{
}

std::int64_t FileDownloader::getDownloadFileLength(const std::string& url)
{
    FileRequest request(file, url);
    if (!request.perform()) {
        return -1;
    }
    const auto answer = Qor::Json::parse(request.reply);
    if (Qor::Json::text(answer, "type") != "SUCCESS") {
        return -1;
    }
    return Qor::Json::number(Qor::Json::member(answer, "data"), "size", -1);
}

std::int64_t FileDownloader::getLocalFileLength(const std::string& path)
{
    return WqFileUtilsLinuxImpl(path).filesize();
}

bool FileDownloader::getFile()
{
    file.fileSize = getDownloadFileLength(m_searchUrl);
    if (file.fileSize < 0) {
        QOR_ERROR("getDownloadFileLength error");
        return false;
    }
    return fetch(m_downloadUrl);
}

std::string FileDownloader::cancelMarker(const std::string& localPath)
{
    return WqFileUtilsLinuxImpl(localPath).parentPath() + "cancelupdate";
}

bool FileDownloader::getFileWithoutCheckFileLength()
{
    const std::string marker = cancelMarker(file.localPath);
    const auto cancelled = file.cancelled;
    file.cancelled = [=] { return (cancelled && cancelled()) || std::remove(marker.c_str()) == 0; };
    return fetch(m_downloadUrl, 10000);
}

bool FileDownloader::getthumbPic()
{
    file.progress = nullptr;
    return fetch(m_thumbUrl);
}

bool FileDownloader::fetch(const std::string& url, long slowest)
{
    if (file.localPath.empty()) {
        return false;
    }
    const std::string part = file.localPath + ".part";
    const bool fetched =
        save(url, part, slowest) && isComplete(part) && std::rename(part.c_str(), file.localPath.c_str()) == 0;
    if (!fetched) {
        std::remove(part.c_str());
        return false;
    }
    // Whoever sees the whole file reported may open it, so this comes after the checks.
    const auto size = getLocalFileLength(file.localPath);
    file.report(size, size);
    return true;
}

bool FileDownloader::save(const std::string& url, const std::string& path, long slowest)
{
    std::ofstream out(path, std::ios::binary | std::ios::trunc);
    if (!out) {
        QOR_ERROR("a download can't write to its folder");
        m_couldNotWrite = true;
        return false;
    }
    FileRequest request(file, url);
    request.setSlowest(slowest);
    request.write = [&](const char* data, std::size_t length) {
        return bool(out.write(data, std::streamsize(length)));
    };
    request.progress = [&](std::int64_t now, std::int64_t total) {
        total = file.fileSize > 0 ? file.fileSize : total;
        if (now < total) {
            file.report(now, total);
        }
    };
    const bool whole = request.perform() && request.isGood();
    out.close(); // a full disk may show only here
    m_couldNotWrite = !out;
    return whole && out;
}

bool FileDownloader::isComplete(const std::string& path) const
{
    return getLocalFileLength(path) >= file.fileSize && (!accept || accept(path));
}

} // namespace QORCLOUD::IM
