#include "crypto.h"
#include "filedownload.h"
#include "localservice.h"
#include "sdkmanager.h"
#include "settings.h"

#include <condition_variable>
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <mutex>

namespace fs = std::filesystem;
using namespace QORCLOUD;

namespace {

/// A download's progress function is a plain one, so what it is told stands here.
struct Reports
{
    static int take(int state, int percentage)
    {
        const std::lock_guard lock(mutex);
        if (state != 0) {
            ends.emplace_back(state, percentage);
        }
        changed.notify_all();
        return 0;
    }

    static int abort(int state, int percentage)
    {
        take(state, percentage);
        return 1;
    }

    static int startAnother(int state, int percentage)
    {
        EXPECT_EQ(UTILS::beginDownloadFile("https://localhost/", "/tmp/never", take), -1);
        return take(state, percentage);
    }

    /// How the downloads have ended, once there are so many.
    static std::vector<std::pair<int, int>> wait(std::size_t count)
    {
        std::unique_lock lock(mutex);
        changed.wait_for(lock, std::chrono::seconds(20), [&] { return ends.size() >= count; });
        return std::exchange(ends, {});
    }

    static inline std::mutex mutex;
    static inline std::condition_variable changed;
    static inline std::vector<std::pair<int, int>> ends;
};

} // namespace

class DownloadTest : public testing::Test
{
protected:
    DownloadTest()
    {
        std::string name = fs::temp_directory_path() / "download-XXXXXX";
        folder = mkdtemp(name.data());
        service.run([this](State& state) { state.part<Settings>().update = {"2", "weak", "package", content}; });
        address = service.address() + "/updates/" + md5Hex(content) + "-package";
    }

    ~DownloadTest() override
    {
        stopDownload();
        fs::remove_all(folder);
    }

    static std::string read(const fs::path& path)
    {
        std::ifstream file(path, std::ios::binary);
        return {std::istreambuf_iterator<char>(file), {}};
    }

    const std::string content = std::string(3'000'000, 'x') + "end";
    LocalService service;
    std::string address;
    fs::path folder;
    const std::pair<int, int> done{1, 100}, failed{-1, 0};
};

TEST_F(DownloadTest, bringsTheWholeFileOneDownloadAfterTheOther)
{
    const auto target = folder / "new" / "folder" / "file";
    EXPECT_EQ(UTILS::beginDownloadFile(address, target, Reports::startAnother), 0);
    EXPECT_EQ(UTILS::beginDownloadFile(address, target, Reports::take), 0);
    EXPECT_THAT(Reports::wait(2), testing::ElementsAre(done, done));
    EXPECT_EQ(read(target), content);
    EXPECT_FALSE(fs::exists(target.string() + ".part"));
    EXPECT_EQ(UTILS::beginDownloadFile(address, folder.string() + '/', Reports::take), -1);
}

TEST_F(DownloadTest, leavesNoFileAfterAFailure)
{
    const auto target = folder / "file";
    for (const int status : {302, 404, 500}) {
        std::ofstream(target) << "older";
        service.answerNext("/updates/", {{"type", "other"}}, status);
        EXPECT_EQ(UTILS::beginDownloadFile(address, target, Reports::take), 0);
        EXPECT_THAT(Reports::wait(1), testing::ElementsAre(failed)) << status;
        EXPECT_FALSE(fs::exists(target));
    }
    EXPECT_EQ(UTILS::beginDownloadFile(address, target, Reports::abort), 0);
    EXPECT_THAT(Reports::wait(1), testing::ElementsAre(failed));
    EXPECT_FALSE(fs::exists(target));
    fs::create_directories(folder / "blocked.part" / "in the way");
    EXPECT_EQ(UTILS::beginDownloadFile(address, folder / "blocked", Reports::take), 0);
    EXPECT_THAT(Reports::wait(1), testing::ElementsAre(failed));
}

TEST_F(DownloadTest, endsWhenTheSdkIsStopped)
{
    service.ignoreNext("/updates/");
    EXPECT_EQ(UTILS::beginDownloadFile(address, folder / "file", Reports::take), 0);
    ASSERT_TRUE(service.waitFor("/updates/"));
    stopDownload();
    EXPECT_THAT(Reports::wait(1), testing::ElementsAre(failed));
}
