/*
 * Builds the process-wide logger, which writes to the console and to a file per day, and publishes
 * it through one shared pointer that is read and replaced atomically. createQorLoggerExt finishes
 * sinks, format and levels before it publishes, so another thread gets either nothing or a
 * complete logger. While nothing is published, getQorLoggerInstance hands out what
 * fallbackQorLogger returns.
 */
#include "qorlogger.h"

#include "qorurl.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <iostream>
#include <spdlog/details/file_helper.h>
#include <spdlog/pattern_formatter.h>
#include <spdlog/sinks/daily_file_sink.h>
#include <spdlog/sinks/stdout_color_sinks.h>
#include <sys/stat.h>

namespace {

// Threads may still log while the process ends, so the handle is never destroyed.
std::shared_ptr<spdlog::logger>& handle()
{
    static auto* logger = new std::shared_ptr<spdlog::logger>;
    return *logger;
}

std::vector<spdlog::sink_ptr> sinksFor(const std::string& fileName)
{
    using DailyFile = spdlog::sinks::daily_file_sink<std::mutex, qor_daily_filename_calculator>;
    std::vector<spdlog::sink_ptr> sinks{std::make_shared<spdlog::sinks::stdout_color_sink_mt>()};
    spdlog::file_event_handlers forTheOwner;
    // Called for each file the sink opens, so the next day's file gets the same mode and flag as
    // the first.
    forTheOwner.after_open = [](const std::string&, std::FILE* file) {
        fchmod(fileno(file), S_IRUSR | S_IWUSR);
        fcntl(fileno(file), F_SETFD, FD_CLOEXEC); // A client that starts itself anew would hand it on each time.
    };
    // The sink opens its file in the constructor and throws if that fails; the logger then goes on
    // with the console alone.
    try {
        sinks.push_back(std::make_shared<DailyFile>(fileName, 23, 59, false, 0, forTheOwner));
    } catch (const std::exception& error) {
        std::cerr << "createQorLoggerExt: no log file: " << error.what() << std::endl;
    }
    return sinks;
}

/// The line's text: whoever writes it, no link is whole.
class Message : public spdlog::custom_flag_formatter
{
public:
    void format(const spdlog::details::log_msg& line, const tm&, spdlog::memory_buf_t& written) override
    {
        const auto text = Qor::Url::withoutLinks({line.payload.data(), line.payload.size()});
        written.append(text.data(), text.data() + text.size());
    }
    std::unique_ptr<custom_flag_formatter> clone() const override { return std::make_unique<Message>(); }
};

std::unique_ptr<spdlog::formatter> lineFormat()
{
    auto format = std::make_unique<spdlog::pattern_formatter>();
    // The flag has to be added before set_pattern, which compiles the pattern with the flags known
    // at that time.
    format->add_flag<Message>('*').set_pattern("%^[%m%d %H:%M:%S.%e][%t][%l][%@]%$ %*");
    return format;
}

} // namespace

// Given logs/qor.log on 5 March 2024 the result is logs/qor_20240305_1.log; tm_year counts from
// 1900 and tm_mon from 0.
std::string qor_daily_filename_calculator::calc_filename(const std::string& fileName, const tm& date)
{
    const auto [base, extension] = spdlog::details::file_helper::split_by_extension(fileName);
    return fmt::format("{}_{:04d}{:02d}{:02d}_1{}", base, date.tm_year + 1900, date.tm_mon + 1, date.tm_mday,
                       extension);
}

void setQorLoggerInstance(std::shared_ptr<spdlog::logger> logger)
{
    std::atomic_store(&handle(), std::move(logger));
}

std::shared_ptr<spdlog::logger> getQorLoggerInstance()
{
    auto logger = std::atomic_load(&handle());
    return logger ? logger : fallbackQorLogger();
}

void createQorLoggerExt(const std::string& fileName, unsigned fileSize, unsigned fileCount)
{
    std::cout << "createQorLoggerExt: filename " << fileName << ", file_size=" << fileSize
              << ", file_count=" << fileCount << std::endl;
    // This only saves opening the file again; the exchange below decides which of two simultaneous
    // callers wins.
    if (std::atomic_load(&handle())) {
        return;
    }
    const auto sinks = sinksFor(fileName);
    auto logger = std::make_shared<spdlog::logger>(QOR_LOGGER_NAME, sinks.begin(), sinks.end());
    logger->set_formatter(lineFormat());
    logger->set_level(spdlog::level::trace);
    logger->flush_on(spdlog::level::debug);
    std::shared_ptr<spdlog::logger> none;
    // The loser's logger is released here without ever being registered.
    if (!std::atomic_compare_exchange_strong(&handle(), &none, logger)) {
        return;
    }
    // register_logger throws if the name is taken, so an earlier holder has to go first.
    spdlog::drop(QOR_LOGGER_NAME);
    spdlog::register_logger(logger);
    logger->warn("qorlogger: CREATE global logger\n");
}
