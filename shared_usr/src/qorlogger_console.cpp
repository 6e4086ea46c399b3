/*
 * Finds or creates a console logger in spdlog's registry while none is published, and makes a new
 * one spdlog's default.
 */
#include "qorlogger.h"

#include <iostream>
#include <mutex>
#include <spdlog/sinks/stdout_color_sinks.h>

std::shared_ptr<spdlog::logger> fallbackQorLogger()
{
    // Never destroyed, for threads that still log at exit.
    static auto& guard = *new std::mutex;
    const std::lock_guard lock(guard);
    auto logger = spdlog::get("tmp_console_log");
    if (!logger) {
        try {
            logger = spdlog::stdout_color_mt("tmp_console_log");
        } catch (const spdlog::spdlog_ex&) { // another library was quicker
            logger = spdlog::get("tmp_console_log");
        }
        spdlog::set_default_logger(logger);
    }
    std::cout << "Logger ERROR: can NOT find " << QOR_LOGGER_NAME << ", return default log\n";
    return logger;
}
