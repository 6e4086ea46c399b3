#pragma once

#include "objectstorage.h"
#include "stopwatcher.h"

#include <string>
#include <vector>

namespace QORCLOUD {

/// Files of one extension in one folder; an empty extension means all of them.
struct LogFolder
{
    std::string folder;
    std::string ext;
};

/// Where an upload comes from; the parts of its name in the bucket.
struct UploadSource
{
    std::string devType;
    std::string devModel;
    std::string appVer;
    std::string serial;
};

/// Packs the files of the folders in workDir, asks the server for its log storage and uploads the archive there;
/// blocks. The results are those of UTILS::UploadLogfile().
int uploadLogs(const std::vector<LogFolder>& folders, const std::string& mode, const std::string& workDir,
               const std::string& server, const UploadSource& source);

/// 0 uploaded, 5 failed. The object is named "DATE/TYPE/MODEL/VERSION/SERIAL-TIME".
int ali_oss_upload_file(const OSS_Info& info, const std::string& file, const UploadSource& source,
                        const StopWatcher& watcher);

} // namespace QORCLOUD
