#pragma once

#include "localservice.h"

#include <condition_variable>
#include <deque>
#include <mutex>

/// What a test wants to happen to the next request of one kind.
struct Plan
{
    enum Kind { Script, Delay, Ignore, Rubbish, LoseAnswer, Cut };

    Kind kind;
    std::string what;
    std::chrono::milliseconds delay{0};
    nlohmann::json answer = nullptr;
    int status = 200;
    LocalService::Rubbish rubbish = LocalService::Rubbish::Damaged;
};

/// Remembers what came, and what tests have planned for what will come.
class Steering
{
public:
    using Received = LocalService::Received;

    explicit Steering(bool keepsRequests)
        : m_keepsRequests(keepsRequests)
    {
    }

    void add(Plan plan);

    /// Notes the request and gives the plan made for it, if any.
    std::optional<Plan> receive(Received request);

    std::vector<Received> received(const std::string& what) const;
    void forgetReceived();
    std::optional<Received> waitFor(const std::string& what, std::size_t count,
                                    std::chrono::milliseconds timeout) const;

private:
    std::vector<Received> receivedLocked(const std::string& what) const;

    const bool m_keepsRequests;
    mutable std::mutex m_mutex;
    mutable std::condition_variable m_came;
    std::vector<Received> m_received;
    std::deque<Plan> m_plans;
};
