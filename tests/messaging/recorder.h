/*
 * Collects what the library reports and logs, so that tests can wait for it and look at it
 * afterwards. Reports may come from another thread: each is parsed and stored under a mutex, and
 * whoever waits is woken to check his condition again. Callers get copies, so later reports don't
 * change what they hold. The log is kept apart and searched when its owner is destroyed.
 */
#pragma once

#include "imsdk.h"
#include "qorlogger.h"

#include <chrono>
#include <condition_variable>
#include <gtest/gtest.h>
#include <mutex>
#include <nlohmann/json.hpp>
#include <spdlog/sinks/base_sink.h>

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

    /// The first chat event of this kind; null after ten seconds.
    nlohmann::json waitForEvent(const std::string& kind)
    {
        nlohmann::json found;
        waitUntil([&] {
            for (const auto& report : m_events) {
                // A report is a list of chat events. Elements that aren't objects are skipped,
                // since value() would throw on them.
                for (const auto& element : report.content) {
                    if (found.is_null() && element.is_object() && element.value("event", "") == kind) {
                        found = element;
                    }
                }
            }
            return !found.is_null();
        });
        return found;
    }

    /// The first report of a command that has all these members; null after ten seconds.
    nlohmann::json waitFor(const std::string& command, const nlohmann::json& members)
    {
        const auto fits = [&](const Report& report) {
            // Merging the members in changes nothing exactly if the report has them all:
            // {"a":1,"b":2} stays equal with {"b":2}, but not with {"b":3} or {"c":1}.
            auto updated = report.content;
            updated.update(members);
            return report.name == command && updated == report.content;
        };
        nlohmann::json found;
        waitUntil([&] {
            const auto report = std::find_if(m_commands.begin(), m_commands.end(), fits);
            if (report != m_commands.end()) {
                found = report->content;
            }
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
        // The condition runs with the mutex held, so it must read the members directly; commands()
        // or events() would lock it a second time.
        m_changed.wait_for(lock, std::chrono::seconds(10), condition);
    }

    mutable std::mutex m_mutex;
    std::condition_variable m_changed;
    std::vector<Report> m_commands;
    std::vector<Report> m_events;
};

/// Keeps what is logged.
class LogSink : public spdlog::sinks::base_sink<std::mutex>
{
public:
    std::string text()
    {
        const std::lock_guard lock(mutex_);
        return m_text;
    }

private:
    // The base class calls this with its mutex held, the same that text() takes, so nothing is
    // locked here.
    void sink_it_(const spdlog::details::log_msg& message) override
    {
        m_text.append(message.payload.data(), message.payload.size()).append("\n");
    }
    void flush_() override {}

    std::string m_text;
};

/// The library's log. In these tests, what must never get there has the word "confidential".
class Log
{
public:
    Log()
    {
        auto logger = std::make_shared<spdlog::logger>("", m_sink);
        // The lowest level lets everything through, so that the search below also covers trace
        // messages.
        logger->set_level(spdlog::level::trace);
        setQorLoggerInstance(logger);
    }

    // As the first member of the fixture this is destroyed last, so what the library logs while it
    // ends is searched too.
    ~Log() { EXPECT_EQ(m_sink->text().find("confidential"), std::string::npos) << m_sink->text(); }

private:
    const std::shared_ptr<LogSink> m_sink = std::make_shared<LogSink>();
};
