/*
 * Fetches files with libcurl, one background download at a time. beginDownloadFile() waits for the
 * previous thread, clears what an earlier download left and starts a new thread, which runs
 * download_file_with_progress(); called directly, that function blocks its caller. The shared
 * worker's mutex covers both the join and the start, and a StopWatcher carries a stop into
 * libcurl's progress callback.
 */
#include "filedownload.h"

#include "qorcurl.h"
#include "qorlogger.h"

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <mutex>
#include <thread>

namespace fs = std::filesystem;

namespace QORCLOUD {

namespace {

struct Worker
{
    std::mutex mutex; ///< held while a download is waited for: only one can start
    std::thread thread;
};

// A download may still run while the process ends, so it's never destroyed.
Worker& g_thread_ptr = *new Worker;

// Set in the thread that beginDownloadFile() starts, where the progress function runs too. It
// keeps that thread from waiting for its own end.
thread_local bool isDownloadThread = false;

struct Progress
{
    UTILS::ProgressFunction report;
    StopWatcher watcher;
};

int _progress_callback_http(void* clientp, curl_off_t dltotal, curl_off_t dlnow, curl_off_t, curl_off_t)
{
    const auto& progress = *static_cast<const Progress*>(clientp);
    if (progress.watcher.stopped()) {
        return 1;
    }
    // The total is 0 while the length is unknown, which reports 0 percent. With 300 of 1200 bytes
    // it's 30000 / 1200 = 25.
    const auto percentage = dltotal > 0 ? std::clamp<curl_off_t>(dlnow * 100 / dltotal, 0, 100) : 0;
    return progress.report(0, int(percentage));
}

bool fetch(const std::string& url, std::FILE* target, Progress& progress)
{
    const auto request = Qor::Curl::request(url);
    if (!request) {
        QOR_ERROR("curl_easy_init error");
        return false;
    }
    // curl_easy_setopt() is variadic and converts nothing, so the numbers must be long already. No
    // limit is set here on the whole transfer: it's given up when it stays below 10000 bytes a
    // second for 120 seconds.
    const auto set = [&](CURLoption option, auto value) { curl_easy_setopt(request.get(), option, value); };
    set(CURLOPT_CONNECTTIMEOUT_MS, 5000L);
    set(CURLOPT_LOW_SPEED_LIMIT, 10000L);
    set(CURLOPT_LOW_SPEED_TIME, 120L);
    set(CURLOPT_FAILONERROR, 1L);
    set(CURLOPT_WRITEDATA, target);
    set(CURLOPT_NOPROGRESS, 0L);
    set(CURLOPT_XFERINFOFUNCTION, _progress_callback_http);
    set(CURLOPT_XFERINFODATA, &progress);
    const auto transfer = curl_easy_perform(request.get());
    const long status = Qor::Curl::status(request.get());
    // CURLOPT_FAILONERROR catches only answers from 400 up; a 304, say, comes as CURLE_OK and is
    // refused here.
    if (transfer == CURLE_OK && status >= 200 && status < 300) {
        return true;
    }
    QOR_ERROR("--- Failed to download file : {} ---", curl_easy_strerror(transfer));
    QOR_ERROR("--- Http error code {} ---", status);
    return false;
}

bool fetchInto(const std::string& part, const std::string& url, Progress& progress)
{
    std::FILE* target = std::fopen(part.c_str(), "wb");
    if (!target) {
        QOR_ERROR("--- Open file error for download --- {}", std::strerror(errno));
        return false;
    }
    const bool fetched = fetch(url, target, progress);
    // Closing comes first so that it happens after a failed fetch too, and its result counts
    // because buffered bytes may be written only now.
    return std::fclose(target) == 0 && fetched;
}

} // namespace

bool download_file_with_progress(const std::string& url, const std::string& file, UTILS::ProgressFunction progress_fn,
                                 const StopWatcher& watcher)
{
    QOR_DEBUG("--- download_file_with_progress : file name {} ---", file);
    const auto part = file + ".part";
    Progress progress{progress_fn, watcher};
    const bool done = fetchInto(part, url, progress) && std::rename(part.c_str(), file.c_str()) == 0;
    if (done) {
        progress_fn(1, 100);
    } else {
        progress_fn(-1, 0);
    }
    return done;
}

void stopDownload()
{
    // Before the lock, because beginDownloadFile() may hold it while it waits for the running
    // download, which has to be told to end.
    StopWatcher::stopAll();
    if (isDownloadThread) {
        return;
    }
    const std::lock_guard lock(g_thread_ptr.mutex);
    StopWatcher::stopAll(); // for one that was started meanwhile
    if (g_thread_ptr.thread.joinable()) {
        g_thread_ptr.thread.join();
    }
}

int UTILS::beginDownloadFile(const std::string& url, const std::string& file, ProgressFunction progress_fn)
{
    QOR_DEBUG("--- beginDownloadFile : file name {} ---", file);
    const fs::path target = file;
    if (!target.has_filename()) {
        QOR_ERROR("---beginDownloadFile : File name must be specified!---");
        return -1;
    }
    if (isDownloadThread) {
        QOR_ERROR("beginDownloadFile: a download's progress function can't start the next one");
        return -1;
    }
    const std::lock_guard lock(g_thread_ptr.mutex);
    // A thread that has finished stays joinable, and assigning to a joinable std::thread ends the
    // process.
    if (g_thread_ptr.thread.joinable()) {
        g_thread_ptr.thread.join();
    }
    std::error_code error;
    // create_directories() also returns false when the folder is there already, so only the error
    // tells a failure.
    if (target.has_parent_path() && !fs::create_directories(target.parent_path(), error) && error) {
        QOR_ERROR("--- Make dir : {} {} ---", target.parent_path().string(), error.message());
        return -1;
    }
    fs::remove(target, error);
    fs::remove(file + ".part", error);
    try {
        g_thread_ptr.thread = std::thread([=, watcher = StopWatcher()] {
            isDownloadThread = true;
            download_file_with_progress(url, file, progress_fn, watcher);
        });
    } catch (const std::system_error& failure) {
        QOR_ERROR("beginDownloadFile: {}", failure.what());
        return -1;
    }
    return 0;
}

} // namespace QORCLOUD
