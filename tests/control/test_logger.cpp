#include "qorlogger.h"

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

TEST_F(LoggerFile, mayBeImpossibleToWrite)
{
    std::ofstream(folder / "file") << "x";
    createQorLoggerExt(folder / "file" / "sdk.log");
    QOR_INFO("to the console");
    EXPECT_EQ(getQorLoggerInstance()->name(), QOR_LOGGER_NAME);
}

} // namespace
