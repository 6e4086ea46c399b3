/*
 * Falls back to spdlog's default logger, lowered to debug level on each call.
 */
#include "qorlogger.h"

#include <iostream>

std::shared_ptr<spdlog::logger> fallbackQorLogger()
{
    spdlog::default_logger()->set_level(spdlog::level::debug);
    std::cout << "Logger ERROR: can NOT find " << QOR_LOGGER_NAME << ", return default log\n";
    return spdlog::default_logger();
}
