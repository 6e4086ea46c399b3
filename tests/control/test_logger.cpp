/*
 * Checks the file logger on a real folder: a second request keeps the first logger, the log's
 * descriptor is closed on exec, and a path that cannot be created still leaves a usable logger.
 * The logger is global, so the fixture drops it after each test.
 */
#include "qorlogger.h"

#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>

namespace fs = std::filesystem;

namespace {

class LoggerFile : public testing::Test
{
protected:
    LoggerFile() { fs::create_directories(folder); }
    ~LoggerFile() override
    {
        setQorLoggerInstance(nullptr);
        spdlog::drop(QOR_LOGGER_NAME);
        fs::remove_all(folder);
    }

    std::string written() const
    {
        std::string text;
        for (const auto& entry : fs::recursive_directory_iterator(folder)) {
            if (entry.is_regular_file()) {
                // The temporary stream lives until the end of the whole expression, so its buffer
                // is still open while it is read.
                text += std::string(std::istreambuf_iterator<char>(std::ifstream(entry.path()).rdbuf()), {});
            }
        }
        return text;
    }

    const fs::path folder = fs::path(testing::TempDir()) / ("log" + std::to_string(getpid()));
};

TEST_F(LoggerFile, isTheFirstOneAskedFor)
{
    createQorLoggerExt(folder / "sdk" / "first.log");
    createQorLoggerExt(folder / "sdk" / "second.log");
    EXPECT_EQ(spdlog::get(QOR_LOGGER_NAME), getQorLoggerInstance());
    QOR_DEBUG("a line for {}", "anna");
    EXPECT_THAT(written(), testing::HasSubstr("a line for anna\n"));
    EXPECT_EQ(std::distance(fs::directory_iterator(folder / "sdk"), {}), 1);
}

/// A client that starts itself anew would hand it on each time.
TEST_F(LoggerFile, isNotOpenInWhatTheProgramStarts)
{
    createQorLoggerExt(folder / "sdk.log");
    int logs = 0;
    for (const auto& file : fs::directory_iterator("/proc/self/fd")) {
        // A descriptor may be gone by the time it is read; the error code gives an empty path
        // instead of an exception.
        std::error_code gone;
        if (fs::read_symlink(file, gone).parent_path() == folder) {
            ++logs;
            EXPECT_TRUE(fcntl(std::stoi(file.path().filename()), F_GETFD) & FD_CLOEXEC);
        }
    }
    EXPECT_EQ(logs, 1);
}

TEST_F(LoggerFile, mayBeImpossibleToWrite)
{
    // A plain file stands where the log's folder would have to be.
    std::ofstream(folder / "file") << "x";
    createQorLoggerExt(folder / "file" / "sdk.log");
    QOR_INFO("to the console");
    EXPECT_EQ(getQorLoggerInstance()->name(), QOR_LOGGER_NAME);
}

} // namespace
