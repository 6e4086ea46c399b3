#pragma once

#include <deque>
#include <functional>
#include <mutex>

/// Lets one event at a time work on the library's state, and keeps what it has to tell until it is over.
class Gate
{
public:
    /// Holds the gate while it lives. Events may be nested on one thread; the outermost one counts.
    class Event
    {
    public:
        explicit Event(Gate& gate);
        ~Event();
        Event(const Event&) = delete;
        Event& operator=(const Event&) = delete;

    private:
        Gate& m_gate;
    };

    /// Runs the message once the event is over, with the gate open. Messages run one at a time and in the order of
    /// these calls: on this thread, or on one that is already busy with earlier messages.
    void afterwards(std::function<void()> message);

    /// Drops the messages that wait.
    void clear();

private:
    void leave();

    std::recursive_mutex m_mutex;
    int m_depth = 0;
    bool m_isTelling = false;
    std::deque<std::function<void()>> m_messages;
};
