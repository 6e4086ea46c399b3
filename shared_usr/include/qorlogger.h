#pragma once

#include <memory>
#include <spdlog/spdlog.h>
#include <string>

// Every library compiles this in, so each has a handle of its own on the one logger of the process.

/// The library's logger: the one handed to it, else what fallbackQorLogger() gives. Never empty.
std::shared_ptr<spdlog::logger> getQorLoggerInstance();

void setQorLoggerInstance(std::shared_ptr<spdlog::logger> logger);

/// Defined once in each library, since they differ in what they log to before they are given a logger:
/// qorlogger_plain.cpp, qorlogger_default.cpp or qorlogger_console.cpp.
std::shared_ptr<spdlog::logger> fallbackQorLogger();

/// Creates the logger "QorGlobalLogger" over the console and a daily file, unless this library has one already.
/// Where the file can't be written, the console stands alone.
void createQorLoggerExt(const std::string& fileName, unsigned fileSize = 0, unsigned fileCount = 0);

/// Names the daily files: base_20240305_1.log
struct qor_daily_filename_calculator
{
    static std::string calc_filename(const std::string& fileName, const tm& date);
};

constexpr char QOR_LOGGER_NAME[] = "QorGlobalLogger";

// spdlog's own macros take a logger twice, and these take it once.
#define QOR_LOG(severity, ...)                                                                                         \
    getQorLoggerInstance()->log(spdlog::source_loc{__FILE__, __LINE__, __func__}, spdlog::level::severity, __VA_ARGS__)
#define QOR_DEBUG(...) QOR_LOG(debug, __VA_ARGS__)
#define QOR_INFO(...) QOR_LOG(info, __VA_ARGS__)
#define QOR_WARN(...) QOR_LOG(warn, __VA_ARGS__)
#define QOR_ERROR(...) QOR_LOG(err, __VA_ARGS__)
