/*
 * Runs the engine against a local service and collects what it tells as lines of text. Tests call
 * the engine, change the service's side through steer, and then deliver reports on their own
 * thread until the awaited note turns up. The notes pile up until take() empties them, so an old
 * note can satisfy a later expect. At the end the log of the whole test is searched for the token
 * and the password.
 */
#pragma once

#include "avsdk.h"
#include "localservice.h"
#include "meetings.h"
#include "meetingsdkwindow.h"
#include "qorjson.h"
#include "state.h"

#include <gmock/gmock.h>
#include <mutex>
#include <spdlog/sinks/ostream_sink.h>
#include <spdlog/spdlog.h>
#include <sstream>

constexpr std::int64_t NUMBER = 987654321;

/// Notes what the engine tells, as "onLogin {"result":0}".
class Notes final : public QORCLOUD::AVSDK::Listener
{
public:
    void onNotify(std::string, std::string type, std::string data) override
    {
        const std::lock_guard lock(m_mutex);
        m_notes.push_back(type + ' ' + data);
    }

    /// And forgets it.
    std::vector<std::string> take()
    {
        const std::lock_guard lock(m_mutex);
        // Reading and emptying happen under one lock, so a note that comes in meanwhile is kept
        // for the next take.
        return std::exchange(m_notes, {});
    }

    int count(const std::string& beginning) const
    {
        const std::lock_guard lock(m_mutex);
        return static_cast<int>(std::count_if(m_notes.begin(), m_notes.end(),
                                              [&](const std::string& note) { return note.rfind(beginning, 0) == 0; }));
    }

private:
    mutable std::mutex m_mutex;
    std::vector<std::string> m_notes;
};

/// A program with the engine, and the service that it speaks with. The test's thread is the program's main thread.
class EngineTest : public testing::Test
{
protected:
    EngineTest()
        : engine(create(log))
    {
        engine.setNotifier(&notes);
    }

    ~EngineTest() override
    {
        QORCLOUD::AVSDK_Factory::releaseInstance();
        // The first logger's sink writes into log, which ends with this fixture, so a logger
        // without sinks takes its place.
        QORCLOUD::AVSDK_Factory::setQorLogger(std::make_shared<spdlog::logger>("silent"));
        steer([this](State& state) {
            for (const std::string& secret : {meetingToken(state), meetingAccount(state, "u-anna").password}) {
                EXPECT_EQ(log.str().find(secret), std::string::npos) << "a secret in the log";
            }
        });
    }

    static QORCLOUD::AVSDK& create(std::ostream& log)
    {
        const auto sink = std::make_shared<spdlog::sinks::ostream_sink_mt>(log);
        const auto logger = std::make_shared<spdlog::logger>("engine", sink);
        // At trace level even the finest messages reach the stream, and with it the destructor's
        // search for secrets.
        logger->set_level(spdlog::level::trace);
        QORCLOUD::AVSDK_Factory::setQorLogger(logger);
        return *QORCLOUD::AVSDK_Factory::createInstance("QV", "");
    }

    void steer(const std::function<void(State&)>& work) { service.run(work); }

    std::string initParameters(const std::string& token = {})
    {
        std::string good;
        steer([&](State& state) { good = meetingToken(state); });
        return Qor::Json::dump(
            {{"domain", service.address()}, {"jwtoken", token.empty() ? good : token}, {"applang", 0}});
    }

    void authenticate()
    {
        EXPECT_EQ(engine.init(initParameters()), 0);
        expect(R"(onSdkReady {"result":0})");
    }

    int login(const std::string& userId)
    {
        MeetingAccount account;
        steer([&](State& state) { account = meetingAccount(state, userId); });
        return engine.login(account.user, account.password);
    }

    /// Signed in and in the meeting; the notes are forgotten.
    void enter(const std::string& userId = "u-anna")
    {
        authenticate();
        EXPECT_EQ(login(userId), 0);
        // An empty user id still goes through login, but no onLogin is awaited for it.
        if (!userId.empty()) {
            expect(R"(onLogin {"result":0})");
        }
        EXPECT_EQ(engine.join(std::to_string(NUMBER), "1234", "Anna"), 0);
        // This is the last of the four notes that a join gives here, so the take below leaves none
        // behind.
        expect("onUserAudioStatusChange");
        notes.take();
    }

    template<class Condition>
    bool deliverUntil(Condition condition)
    {
        // The condition is tried before the first delivery and once more after the ten seconds, so
        // one that already holds delivers nothing.
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
        while (!condition() && std::chrono::steady_clock::now() < end) {
            MeetingSdk::sharedSDK()->deliverReports(20);
        }
        return condition();
    }

    /// Delivers reports until something that begins like this has been told.
    void expect(const std::string& beginning, int times = 1)
    {
        // Counts since the last take: with times = 2, one older note and one new note are enough.
        // The message empties the notes, but only on failure.
        EXPECT_TRUE(deliverUntil([&] { return notes.count(beginning) >= times; }))
            << "never told: " << beginning << " but " << testing::PrintToString(notes.take());
    }

    // Members are built in this order, and create(log) needs the stream to exist before engine is
    // bound.
    std::ostringstream log;
    LocalService service;
    Notes notes;
    QORCLOUD::AVSDK& engine;
};
