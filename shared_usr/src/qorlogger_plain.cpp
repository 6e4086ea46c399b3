/*
 * Adopts a logger registered under the shared name and publishes it, or returns spdlog's default.
 */
#include "qorlogger.h"

#include <iostream>

std::shared_ptr<spdlog::logger> fallbackQorLogger()
{
    if (auto logger = spdlog::get(QOR_LOGGER_NAME)) {
        setQorLoggerInstance(logger);
        logger->warn("qorlogger: get global logger");
        return logger;
    }
    std::cout << "Logger ERROR: can NOT find " << QOR_LOGGER_NAME << ", return default log" << std::endl;
    return spdlog::default_logger();
}
