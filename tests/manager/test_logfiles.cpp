/*
 * Tests the helpers that delete, list, select and pack log files, each test in a temporary folder
 * of its own. The fixture creates files with a chosen age and lists what is left, so a test can
 * compare the folder's content with what a call should have kept. Archives are read back with
 * libarchive to compare entries and content. A failed packing has to return an error and leave no
 * archive behind.
 */
#include "logfiles.h"

#include <algorithm>
#include <archive.h>
#include <archive_entry.h>
#include <csignal>
#include <fstream>
#include <gmock/gmock.h>
#include <random>
#include <sys/resource.h>
#include <sys/stat.h>

namespace fs = std::filesystem;
using namespace QORCLOUD;
using testing::ElementsAre;
using testing::UnorderedElementsAre;

class LogFilesTest : public testing::Test
{
protected:
    LogFilesTest()
    {
        // mkdtemp overwrites the six X in place, so it needs a writable string that ends with
        // them.
        std::string name = fs::temp_directory_path() / "logfiles-XXXXXX";
        folder = mkdtemp(name.data());
    }
    ~LogFilesTest() override { fs::remove_all(folder); }

    fs::path write(const std::string& name, const std::string& content = "text", std::chrono::seconds age = {}) const
    {
        std::ofstream(folder / name) << content;
        // Must follow the writing, which would set the time to now again.
        fs::last_write_time(folder / name, fs::file_time_type::clock::now() - age);
        return folder / name;
    }

    std::vector<std::string> names() const
    {
        std::vector<std::string> found;
        for (const auto& entry : fs::directory_iterator(folder)) {
            found.push_back(entry.path().filename());
        }
        return found;
    }

    fs::path folder;
};

TEST_F(LogFilesTest, deletesOldFilesOfTheOneExtension)
{
    using std::chrono::hours;
    // One minute on either side of the seven days leaves room for the time that the test itself
    // takes. The other two files are far older but have another extension: case counts, and only
    // the end of the name does.
    write("old.log", "", hours(7 * 24) + std::chrono::minutes(1));
    write("young.log", "", hours(7 * 24) - std::chrono::minutes(1));
    write("old.LOG", "", hours(900));
    write("old.log.1", "", hours(900));
    delete_file_sevenday_ex(folder / "missing", 7, ".log"); // must not reach its parent
    EXPECT_EQ(names().size(), 4u);
    delete_file_sevenday_ex(folder, 7, ".log");
    EXPECT_THAT(names(), UnorderedElementsAre("young.log", "old.LOG", "old.log.1"));
}

TEST_F(LogFilesTest, takesTodaysFilesAlone)
{
    const auto today = write("a.log");
    const auto before = write("b.log", "", std::chrono::hours(24));
    write("c.dmp");
    auto listed = getAllFilePathList(folder, ".log");
    std::sort(listed.begin(), listed.end());
    EXPECT_THAT(listed, ElementsAre(today, before));
    // Here the modification time decides: b.log is 24 hours old and drops out.
    EXPECT_THAT(select_file_by_mode_ex(listed, "NEW"), ElementsAre(today));
    EXPECT_THAT(select_file_by_mode_ex(listed, "ALL"), ElementsAre(today, before));
    const auto named = folder / (_getCurrentTimeString_YYMMDD() + "_a.log");
    // Here the date in the name decides. a.log was written today but carries no date and is left
    // out, while the chosen file doesn't even exist on disk.
    EXPECT_THAT(select_file_by_mode({today, named, folder / "20000101_a.log"}, "NEW"), ElementsAre(named));
}

TEST_F(LogFilesTest, packsFilesWholeAndForTheirOwnerAlone)
{
    const std::string content(100'000, 'x');
    const std::string target = folder / "archive";
    fs::create_symlink("/dev/null", target); // prepared by somebody else
    // A file that is gone is skipped without an error, so the result is 0 and the archive has two
    // entries.
    EXPECT_EQ(compress_multiple_file({write("a.log", content), folder / "gone.log", write("b.log", "b")}, target), 0);
    struct stat status = {};
    // lstat doesn't follow links, so the comparison fails if the link is still there. It covers
    // the file type and the permissions in one go.
    ASSERT_EQ(lstat(target.c_str(), &status), 0);
    EXPECT_EQ(status.st_mode, mode_t(S_IFREG | 0600));

    auto* reader = archive_read_new();
    archive_read_support_filter_zstd(reader);
    archive_read_support_format_tar(reader);
    ASSERT_EQ(archive_read_open_filename(reader, target.c_str(), 4096), ARCHIVE_OK);
    std::vector<std::string> entries;
    std::string first(content.size(), '\0');
    for (archive_entry* entry = nullptr; archive_read_next_header(reader, &entry) == ARCHIVE_OK;) {
        entries.emplace_back(archive_entry_pathname(entry));
        if (entries.size() == 1) {
            archive_read_data(reader, first.data(), first.size());
        }
    }
    archive_read_free(reader);
    EXPECT_THAT(entries, ElementsAre("a.log", "b.log"));
    EXPECT_EQ(first, content);
}

TEST_F(LogFilesTest, saysWhenAFileCannotBeReadOrTheDiskIsFull)
{
    const std::string target = folder / "archive";
    // Unlike a missing file, a directory in place of a file fails the whole packing, though a.log
    // could be read.
    fs::create_directory(folder / "unreadable.log");
    EXPECT_EQ(compress_multiple_file({write("a.log"), folder / "unreadable.log"}, target), 5);
    EXPECT_FALSE(fs::exists(target));

    std::mt19937 random(1);
    std::string noise(300'000, '\0');
    // Random bytes hardly compress, so 300,000 of them can't fit under the limit of 100,000 below.
    // The fixed seed gives the same bytes in each run.
    std::generate(noise.begin(), noise.end(), [&] { return char(random()); });
    const auto large = write("large.log", noise);
    // Writing past the size limit raises SIGXFSZ, which ends the process by default. When it is
    // ignored, the write fails with an error instead, much as on a full disk.
    const auto ignored = std::signal(SIGXFSZ, SIG_IGN);
    rlimit before = {};
    getrlimit(RLIMIT_FSIZE, &before);
    // Only the soft limit is lowered; with the hard limit unchanged, the old value can be set
    // again without special rights.
    const rlimit full{100'000, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    const int result = compress_multiple_file({large}, target);
    // Limit and signal handling belong to the whole process, so both are put back before a check
    // can print or end the test.
    setrlimit(RLIMIT_FSIZE, &before);
    std::signal(SIGXFSZ, ignored);
    EXPECT_EQ(result, 5);
    EXPECT_FALSE(fs::exists(target));
}
