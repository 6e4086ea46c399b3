#pragma once

#include "avsdk.h"

#include <deque>
#include <functional>
#include <mutex>
#include <tuple>

/// Engine calls that wait for the application's UI thread, oldest first.
class FnTaskQueue
{
public:
    static FnTaskQueue* getInstance();

    /// Keeps the call with copies of its arguments; what the engine answers is dropped.
    template<typename Result, typename... Parameters, typename... Arguments>
    void enqueue(Result (QORCLOUD::AVSDK::*operation)(Parameters...), QORCLOUD::AVSDK* engine, Arguments&&... arguments)
    {
        std::tuple<std::decay_t<Parameters>...> copies(std::forward<Arguments>(arguments)...);
        append([operation, engine, copies = std::move(copies)]() mutable {
            std::apply([&](auto&... copy) { (engine->*operation)(copy...); }, copies);
        });
    }

    void append(std::function<void()> task);

    /// Runs the oldest call, if there is one.
    void runTask();

    std::size_t size();
    void clear();

private:
    std::mutex m_mutex;
    std::deque<std::function<void()>> m_tasks;
};
