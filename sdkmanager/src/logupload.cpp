#include "logupload.h"

#include "logfiles.h"
#include "qorjson.h"
#include "qorlogger.h"
#include "sdkmanager.h"
#include "sdkresult.h"
#include "serverprivacy.h"

#include <cerrno>
#include <chrono>
#include <cstring>
#include <mutex>
#include <sys/stat.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace QORCLOUD {

namespace {

constexpr char TMPFILENAME[] = "compress_tmp_file";

/// Takes the archive away again, however the upload went.
struct TemporaryArchive
{
    const std::string path;
    ~TemporaryArchive() { unlink(path.c_str()); }
};

/// In somebody else's folder, or behind his link, the archive could be exchanged for another file of ours before it is
/// sent.
bool isOurs(std::string folder)
{
    while (folder.size() > 1 && folder.back() == '/') { // With it, lstat() would follow the link.
        folder.pop_back();
    }
    const auto isOwned = [&folder](auto examine) {
        struct stat status = {};
        return examine(folder.c_str(), &status) == 0 && (status.st_uid == geteuid() || status.st_uid == 0);
    };
    return isOwned(lstat) && isOwned(stat);
}

bool canWriteTo(const std::string& folder)
{
    const auto probe = folder + "/test";
    return isOurs(folder) && mkdir(probe.c_str(), 0700) == 0 && rmdir(probe.c_str()) == 0;
}

std::vector<fs::path> filesToUpload(const std::vector<LogFolder>& folders, const std::string& mode)
{
    std::vector<fs::path> files;
    for (const auto& [folder, ext] : folders) {
        const auto selected = select_file_by_mode_ex(getAllFilePathList(folder, ext), mode);
        files.insert(files.end(), selected.begin(), selected.end());
    }
    return files;
}

int storageOf(const std::string& server, OSS_Info& info)
{
    nlohmann::json privacy;
    if (const int ret = _get_server_privacy_info(server, {}, privacy); ret != SDK_OK) {
        QOR_ERROR("UploadLogfile: _get_server_privacy_info failed, ret={}", ret);
        return ret;
    }
    const auto text = [&](const char* key) { return Qor::Json::text(privacy, key); };
    info = {text("epLogBucket"), text("epLogAccessSecret"), text("epLogEndpoint"), text("epLogAccessId")};
    if (info.bucket.empty() || info.accessSecret.empty() || info.endpoint.empty() || info.accessId.empty()) {
        QOR_ERROR("Json Error: UploadLogfile get wrong privacy from server");
        return SDK_SERVICE_RESPONSE_ERROR;
    }
    return SDK_OK;
}

} // namespace

int ali_oss_upload_file(const OSS_Info& info, const std::string& file, const UploadSource& source,
                        const StopWatcher& watcher)
{
    const auto key = fmt::format("{}/{}/{}/{}/{}-{}", _getCurrentTimeString_YYMMDD(), source.devType, source.devModel,
                                 source.appVer, source.serial, _getCurrentTimeString_HMS());
    QOR_DEBUG("  bucket={}, endpoint={}, accessId={}, file={}, oss_file_name={}", info.bucket, info.endpoint,
              info.accessId, file, key);
    const auto result = putObject(info, file, key, [&] { return watcher.stopped(); });
    if (!result.ok) {
        QOR_ERROR("OSS PutObject failed, code={}, msg={}, requestId={}", result.code, result.message, result.requestId);
        return SDK_INTERNAL_ERROR;
    }
    QOR_DEBUG("ali_oss_upload_file ok");
    return SDK_OK;
}

int uploadLogs(const std::vector<LogFolder>& folders, const std::string& mode, const std::string& workDir,
               const std::string& server, const UploadSource& source)
{
    const StopWatcher watcher;
    static auto& oneAtATime = *new std::mutex; // uploads share the archive's name
    const std::lock_guard lock(oneAtATime);

    QOR_DEBUG("UploadLogfile mode={}", mode);
    if (!canWriteTo(workDir)) {
        QOR_ERROR("No permission to write to path: {}", workDir);
        return SDK_PARAMETER_ERROR;
    }
    const auto start = std::chrono::steady_clock::now();
    const auto files = filesToUpload(folders, mode);
    if (files.empty()) {
        QOR_WARN("UploadLogfile. No file to upload");
        return SDK_PARAMETER_ERROR;
    }
    const TemporaryArchive archive{fs::absolute(fs::path(workDir) / TMPFILENAME).string()};
    if (const int ret = compress_multiple_file(files, archive.path, watcher); ret != SDK_OK) {
        return ret;
    }
    OSS_Info info;
    if (const int ret = storageOf(server, info); ret != SDK_OK) {
        return ret;
    }
    if (const int ret = ali_oss_upload_file(info, archive.path, source, watcher); ret != SDK_OK) {
        return ret;
    }
    using std::chrono::milliseconds;
    const auto elapsed = std::chrono::duration_cast<milliseconds>(std::chrono::steady_clock::now() - start);
    QOR_DEBUG("Compress & upload ok, elapse={}ms", elapsed.count());
    return SDK_OK;
}

int UTILS::UploadLogfile(const std::vector<std::string>& logDirs, const std::vector<std::string>& dumpDirs,
                         const std::string& mode, const std::string& workDir, const std::string& server,
                         const std::string& devType, const std::string& devModel, const std::string& appVer,
                         const std::string& serial)
{
    std::vector<LogFolder> folders;
    for (const auto& folder : logDirs) {
        folders.push_back({folder, ".log"});
    }
    for (const auto& folder : dumpDirs) {
        folders.push_back({folder, ".dmp"});
    }
    return uploadLogs(folders, mode, workDir, server, {devType, devModel, appVer, serial});
}

} // namespace QORCLOUD
