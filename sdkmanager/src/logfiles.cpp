/*
 * Finds, chooses, packs and expires log files. The list from getAllFilePathList() can be narrowed
 * to today's files with one of the select functions, and compress_multiple_file() writes such a
 * list into a tar archive compressed with zstd. Logs may grow, shrink or vanish while they are
 * packed, and the helpers go on in these cases. delete_file_sevenday_ex() works on its own and
 * books its next run with the timer.
 */
#include "logfiles.h"

#include "qorlogger.h"
#include "sdkresult.h"
#include "texthelpers.h"
#include "xtimer.h"

#include <archive.h>
#include <archive_entry.h>
#include <array>
#include <cerrno>
#include <chrono>
#include <cstring>
#include <fcntl.h>
#include <fmt/chrono.h>
#include <memory>
#include <sys/stat.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace QORCLOUD {

namespace {

constexpr std::time_t DAY = 24 * 60 * 60;

/// The folder's own regular files. What can't be read is skipped.
std::vector<fs::path> filesOf(const fs::path& folder)
{
    std::vector<fs::path> files;
    std::error_code error;
    for (fs::directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error)) {
        // Has its own error: a file that vanished since the listing is skipped, while an error in
        // the outer one ends the loop.
        std::error_code vanished;
        if (entry->is_regular_file(vanished)) {
            files.push_back(entry->path());
        }
    }
    if (error) {
        QOR_ERROR("  Error : {}, {} can't be listed", error.message(), folder.string());
    }
    return files;
}

/// When the file was changed last; 0 when it's gone.
std::time_t changedAt(const fs::path& file)
{
    std::error_code error;
    const auto time = fs::last_write_time(file, error);
    return error ? 0 : to_time_t(time);
}

// Closes the file descriptor at the end of the scope. It can't be copied, since two copies would
// close the same number twice; a negative number, from a failed open(), is left alone.
class Descriptor
{
public:
    explicit Descriptor(int number)
        : m_number(number)
    {
    }
    ~Descriptor()
    {
        if (m_number >= 0) {
            close(m_number);
        }
    }
    Descriptor(const Descriptor&) = delete;
    Descriptor& operator=(const Descriptor&) = delete;
    operator int() const { return m_number; }

private:
    int m_number;
};

using Archive = std::unique_ptr<archive, int (*)(archive*)>;
using Entry = std::unique_ptr<archive_entry, void (*)(archive_entry*)>;

// Logs the reason and returns false in every case, so callers can return it directly or put it
// after an "or".
bool fail(const fs::path& file, const std::string& reason)
{
    QOR_ERROR("compress_multiple_file: {}: {}", file.string(), reason);
    return false;
}

/// Copies as many bytes as the entry was announced with: a log may grow meanwhile.
bool packContent(archive* target, int file, std::int64_t size, const fs::path& path)
{
    std::array<char, 32768> buffer;
    while (size > 0) {
        // For 40000 announced bytes this asks for 32768 and, once they are read, for the remaining
        // 7232; what was appended after fstat() stays out.
        const auto count = read(file, buffer.data(), std::min<std::size_t>(buffer.size(), std::size_t(size)));
        if (count < 0 && errno == EINTR) {
            continue;
        }
        if (count < 0) {
            return fail(path, std::strerror(errno));
        }
        if (count == 0) { // cut meanwhile; the archive fills the rest with zeros
            break;
        }
        if (archive_write_data(target, buffer.data(), std::size_t(count)) != count) {
            return fail(path, archive_error_string(target));
        }
        size -= count;
    }
    return true;
}

bool packFile(archive* target, const fs::path& path)
{
    const Descriptor file(open(path.c_str(), O_RDONLY | O_CLOEXEC));
    // A log may be removed between listing and packing; the archive is then made without it.
    if (file < 0 && errno == ENOENT) {
        QOR_WARN("compress_multiple_file: {} is gone, left out", path.string());
        return true;
    }
    struct stat status = {};
    if (file < 0 || fstat(file, &status) != 0) {
        return fail(path, std::strerror(errno));
    }
    const Entry entry(archive_entry_new(), archive_entry_free);
    archive_entry_copy_stat(entry.get(), &status);
    // Only the file's own name goes in, so the archive holds no folders.
    archive_entry_set_pathname(entry.get(), path.filename().c_str());
    archive_entry_set_filetype(entry.get(), AE_IFREG);
    if (archive_write_header(target, entry.get()) != ARCHIVE_OK) {
        return fail(path, archive_error_string(target));
    }
    if (!packContent(target, file, status.st_size, path)) {
        return false;
    }
    return archive_write_finish_entry(target) == ARCHIVE_OK || fail(path, archive_error_string(target));
}

bool pack(const std::vector<fs::path>& paths, int file, const std::string& name, const StopWatcher& watcher)
{
    const Archive target(archive_write_new(), archive_write_free);
    // Filter and format come before the options that are meant for them, and all of it before the
    // archive is opened.
    const bool ready = archive_write_add_filter_zstd(target.get()) == ARCHIVE_OK &&
                       archive_write_set_format_gnutar(target.get()) == ARCHIVE_OK &&
                       archive_write_set_options(target.get(), "compression-level=8") == ARCHIVE_OK &&
                       archive_write_open_fd(target.get(), file) == ARCHIVE_OK;
    if (!ready) {
        return fail(name, archive_error_string(target.get()));
    }
    for (const auto& path : paths) {
        // Looked at between files only, so a file that was begun is finished first.
        if (watcher.stopped()) {
            return fail(name, "the SDK is stopped");
        }
        if (!packFile(target.get(), path)) {
            return false;
        }
    }
    // Closing writes the buffered rest and can fail, so it's done here and not left to
    // archive_write_free(), whose result is lost.
    return archive_write_close(target.get()) == ARCHIVE_OK || fail(name, archive_error_string(target.get()));
}

} // namespace

std::time_t get_cur_time()
{
    return std::time(nullptr);
}

std::string get_cur_time_str(std::time_t time)
{
    // Eight digits in local time with the year first; equal texts mean the same day, which the
    // select functions rely on.
    return fmt::format("{:%Y%m%d}", fmt::localtime(time));
}

std::string _getCurrentTimeString_YYMMDD()
{
    return get_cur_time_str(get_cur_time());
}

std::string _getCurrentTimeString_HMS()
{
    return fmt::format("{:%H%M%S}", fmt::localtime(get_cur_time()));
}

std::time_t to_time_t(fs::file_time_type time)
{
    using namespace std::chrono;
    // The clocks lie whole seconds apart; rounding takes out what passed between the two readings.
    const auto distance =
        round<seconds>(system_clock::now().time_since_epoch() - fs::file_time_type::clock::now().time_since_epoch());
    // floor() also rounds down before the file clock's epoch: -100.3 seconds become -101, and with
    // a distance of 500 that gives 399. Cutting the fraction off would give 400, a second too
    // late.
    return (floor<seconds>(time.time_since_epoch()) + distance).count();
}

void delete_file_sevenday_ex(const std::string& dir, int days, const std::string& ext)
{
    std::error_code error;
    const auto status = fs::status(dir, error);
    if (!fs::exists(status)) {
        QOR_ERROR("  Error : {}, {} is NOT exist!", error.message(), dir);
        return;
    }
    fs::path folder = dir;
    if (!fs::is_directory(status)) {
        QOR_ERROR("  Error, {} is NOT is_directory!", dir);
        folder = folder.parent_path();
    }
    const auto oldest = get_cur_time() - days * DAY;
    for (const auto& file : filesOf(folder)) {
        const auto changed = changedAt(file);
        // The extension is compared with its dot. A time of 0 means unreadable and would otherwise
        // pass for very old; remove() stands last, so it runs only for files that meet the other
        // conditions.
        if (file.extension() == ext && changed != 0 && changed < oldest && fs::remove(file, error)) {
            QOR_DEBUG("Deleted file, filename={}", file.string());
        }
    }
    // Copies both texts, as the references may be gone when the timer fires. Later runs keep files
    // for KEPT_DAYS, whatever number the first one was given.
    const auto again = [dir, ext](const std::string&) { delete_file_sevenday_ex(dir, KEPT_DAYS, ext); };
    Qor::Utils::XTimer::add_timer_task(DAY * 1000, again);
}

std::vector<fs::path> getAllFilePathList(const std::string& dir, const std::string& ext)
{
    std::error_code error;
    if (!fs::is_directory(dir, error)) {
        QOR_ERROR("  Error, {} is NOT {}!", dir, fs::exists(dir, error) ? "directory" : "exist");
        return {};
    }
    auto files = filesOf(dir);
    // An empty extension lets every file through.
    const auto other = [&](const fs::path& file) { return !ext.empty() && file.extension() != ext; };
    files.erase(std::remove_if(files.begin(), files.end(), other), files.end());
    QOR_DEBUG("found [{}] files:", files.size());
    return files;
}

std::vector<fs::path> select_file_by_mode(const std::vector<fs::path>& paths, const std::string& mode)
{
    std::vector<fs::path> selected;
    const auto today = _getCurrentTimeString_YYMMDD();
    for (const auto& path : paths) {
        // "NEW" goes by the part of the name before the first underscore, which must be today's
        // eight digits; another mode takes all files.
        if (mode != "NEW" || qor_split(path.filename(), '_').front() == today) {
            selected.push_back(fs::absolute(path));
        }
    }
    return selected;
}

std::vector<fs::path> select_file_by_mode_ex(const std::vector<fs::path>& paths, const std::string& mode)
{
    if (mode != "NEW") {
        return paths;
    }
    std::vector<fs::path> selected;
    const auto today = _getCurrentTimeString_YYMMDD();
    // Goes by the time of the last change instead of the name. A file that is gone has the time 0
    // and so isn't from today.
    const auto changedToday = [&](const fs::path& file) { return get_cur_time_str(changedAt(file)) == today; };
    std::copy_if(paths.begin(), paths.end(), std::back_inserter(selected), changedToday);
    return selected;
}

int compress_multiple_file(const std::vector<fs::path>& paths, const std::string& archive, const StopWatcher& watcher)
{
    QOR_DEBUG("compress_multiple_file: {} files into {}", paths.size(), archive);
    // Makes way for O_EXCL, with which open() creates the file but refuses one that exists; 0600
    // leaves reading and writing to the owner.
    unlink(archive.c_str());
    const Descriptor file(open(archive.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_NOFOLLOW | O_CLOEXEC, 0600));
    if (file < 0) {
        fail(archive, std::strerror(errno));
        return SDK_INTERNAL_ERROR;
    }
    if (pack(paths, file, archive, watcher)) {
        return SDK_OK;
    }
    // A half-written archive isn't left behind, so after an error there is no file under this
    // name.
    unlink(archive.c_str());
    return SDK_INTERNAL_ERROR;
}

} // namespace QORCLOUD
