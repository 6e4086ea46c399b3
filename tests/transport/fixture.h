#pragma once

#include "localservice.h"
#include "qorjson.h"
#include "transsdk.h"
#include "transsettings.h"

#include <condition_variable>
#include <deque>
#include <future>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <spdlog/sinks/base_sink.h>

using namespace QORCLOUD;
using namespace Transport;
using namespace std::chrono_literals;
using nlohmann::json;

/// Things that another thread hands over, taken in their order.
template<class Item>
class Arrivals
{
public:
    void put(Item item)
    {
        const std::lock_guard lock(m_mutex);
        m_items.push_back(std::move(item));
        m_arrived.notify_all();
    }

    /// An empty one when nothing comes.
    Item next(std::chrono::milliseconds patience = 10s)
    {
        std::unique_lock lock(m_mutex);
        if (!m_arrived.wait_for(lock, patience, [this] { return !m_items.empty(); })) {
            return {};
        }
        auto item = std::move(m_items.front());
        m_items.pop_front();
        return item;
    }

    bool isEmpty() const
    {
        const std::lock_guard lock(m_mutex);
        return m_items.empty();
    }

private:
    mutable std::mutex m_mutex;
    std::condition_variable m_arrived;
    std::deque<Item> m_items;
};

struct Status
{
    std::string type;
    json data;
};

/// Keeps what is logged.
class LogKeeper : public spdlog::sinks::base_sink<std::mutex>
{
public:
    std::string text()
    {
        const std::lock_guard lock(mutex_);
        return m_text;
    }

private:
    void sink_it_(const spdlog::details::log_msg& message) override
    {
        m_text.append(message.payload.data(), message.payload.size()).append("\n");
    }
    void flush_() override {}

    std::string m_text;
};

/// What the application and a library hear of the transport.
struct Ears : TransSDK::Listener, TransSDK::Process
{
    void onTransCommand(const std::string&, const std::string&) override;
    void onTransNotify(const std::string& type, const std::string& text) override;
    void onProcess(const std::string& type, const std::string& text) override;

    Arrivals<Status> statuses;
    Arrivals<json> messages; ///< without what the service pushes by itself to the user's device
};

/// A transport with the application's ears, against a service of its own, with short times. What the transport logs is
/// kept, and may hold no secret at the end.
class TransportTest : public testing::Test
{
protected:
    TransportTest();
    ~TransportTest() override;

    TRANSINFO info() const;
    int signIn(const std::string& password = "harbour");

    /// Takes the next status and gives its data.
    json expectStatus(const std::string& type);
    /// Takes the two statuses of a good sign-in, and the message that the processes get of it; gives its data.
    json expectSignedIn();
    void signInWell();

    const TransSettings usualSettings = transSettings(); // put back at the end
    const std::shared_ptr<LogKeeper> log = std::make_shared<LogKeeper>();
    LocalService service;
    Ears ears;
    Arrivals<Status>& statuses = ears.statuses;
    Arrivals<json>& messages = ears.messages;
    TransSDK trans; // the last member, so that it ends before what it calls
};
