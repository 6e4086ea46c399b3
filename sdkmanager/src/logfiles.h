#pragma once

#include "stopwatcher.h"

#include <ctime>
#include <filesystem>
#include <string>
#include <vector>

namespace QORCLOUD {

/// How long log files and crash dumps stay.
constexpr int KEPT_DAYS = 7;

// Days and times are local ones.
std::time_t get_cur_time();
std::string get_cur_time_str(std::time_t time); ///< "20240305"
std::string _getCurrentTimeString_YYMMDD();     ///< "20240305"
std::string _getCurrentTimeString_HMS();        ///< "093000"
std::time_t to_time_t(std::filesystem::file_time_type time);

/// Deletes the folder's own files of this extension that are older than so many days, and from then on, every 24 hours,
/// those older than 7. A missing folder is left alone.
void delete_file_sevenday_ex(const std::string& dir, int days, const std::string& ext);

/// The folder's own files; an empty extension takes them all.
std::vector<std::filesystem::path> getAllFilePathList(const std::string& dir, const std::string& ext);

/// As absolute paths: for "NEW" those named after today ("20240305_…"), and all for every other mode.
std::vector<std::filesystem::path> select_file_by_mode(const std::vector<std::filesystem::path>& paths,
                                                       const std::string& mode);
/// Those changed today for "NEW", and all for every other mode.
std::vector<std::filesystem::path> select_file_by_mode_ex(const std::vector<std::filesystem::path>& paths,
                                                          const std::string& mode);

/// Packs the files, by their bare names, into a new tar archive under zstd that only its owner can read. 0, or 5 when a
/// file can't be read, the archive can't be written whole or the SDK is stopped; then there is no archive.
int compress_multiple_file(const std::vector<std::filesystem::path>& paths, const std::string& archive,
                           const StopWatcher& watcher = {});

} // namespace QORCLOUD
