#pragma once

#include "imsdk.h"
#include "qorlogger.h"
#include "recordingtransport.h"

#include <chrono>
#include <condition_variable>
#include <gtest/gtest.h>
#include <mutex>
#include <spdlog/sinks/ostream_sink.h>
#include <sstream>

/// Keeps what the library reports.
class Recorder : public QORCLOUD::IMSDK::Listener
{
public:
    struct Report
    {
        std::string name;
        nlohmann::json content;
    };

    void onIMCommand(const std::string& command, const std::string& json) override { add(m_commands, command, json); }
    void onIMNotify(const std::string& event, const std::string& json) override { add(m_events, event, json); }

    std::vector<Report> commands() const { return copy(m_commands); }
    std::vector<Report> events() const { return copy(m_events); }

    /// The commands' reports, as soon as there are so many; fewer after ten seconds.
    std::vector<Report> waitForCommands(std::size_t count)
    {
        waitUntil([&] { return m_commands.size() >= count; });
        return commands();
    }

    /// The first report of a command that has all these members; null after ten seconds.
    nlohmann::json waitFor(const std::string& command, const nlohmann::json& members)
    {
        const auto fits = [&](const Report& report) {
            auto updated = report.content;
            updated.update(members);
            return report.name == command && updated == report.content;
        };
        nlohmann::json found;
        waitUntil([&] {
            const auto report = std::find_if(m_commands.begin(), m_commands.end(), fits);
            if (report != m_commands.end())
                found = report->content;
            return report != m_commands.end();
        });
        return found;
    }

private:
    void add(std::vector<Report>& reports, const std::string& name, const std::string& json)
    {
        const std::lock_guard lock(m_mutex);
        reports.push_back({name, nlohmann::json::parse(json)});
        m_changed.notify_all();
    }

    std::vector<Report> copy(const std::vector<Report>& reports) const
    {
        const std::lock_guard lock(m_mutex);
        return reports;
    }

    template<class Condition>
    void waitUntil(Condition condition)
    {
        std::unique_lock lock(m_mutex);
        m_changed.wait_for(lock, std::chrono::seconds(10), condition);
    }

    mutable std::mutex m_mutex;
    std::condition_variable m_changed;
    std::vector<Report> m_commands;
    std::vector<Report> m_events;
};

/// Keeps the library's log. In these tests, what must never get there has the word "confidential".
class Log
{
public:
    Log()
    {
        auto logger = std::make_shared<spdlog::logger>("", std::make_shared<spdlog::sinks::ostream_sink_mt>(m_text));
        logger->set_level(spdlog::level::trace);
        setQorLoggerInstance(logger);
    }

    ~Log()
    {
        setQorLoggerInstance(spdlog::default_logger());
        EXPECT_EQ(m_text.str().find("confidential"), std::string::npos) << m_text.str();
    }

private:
    std::ostringstream m_text;
};

/// The library over the recording transport.
class Messaging : public testing::Test
{
protected:
    Messaging()
    {
        Wire::reset();
        im.setQorTrans(&transport);
        im.setListener(&listener);
    }

    Log log;
    QORCLOUD::TransSDK transport;
    Recorder listener;
    QORCLOUD::IMSDK im{{"Debian 12", "1.0", "serial", "en_us"}};
};
