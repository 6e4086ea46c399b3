#pragma once

#include "sdkmanager.h"
#include "stopwatcher.h"

#include <string>

namespace QORCLOUD {

/// Fetches the address into "FILE.part" and renames that to the file; blocks. Only a 2xx answer is a success. The last
/// report is always (1, 100) or (-1, 0).
bool download_file_with_progress(const std::string& url, const std::string& file, UTILS::ProgressFunction progress_fn,
                                 const StopWatcher& watcher = {});

/// Breaks the running download off and waits for its end, unless the caller is its own progress function.
void stopDownload();

} // namespace QORCLOUD
