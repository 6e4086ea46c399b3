#pragma once

#include <algorithm>
#include <chrono>
#include <functional>
#include <map>
#include <optional>
#include <vector>

namespace Qor {

enum class NeedState {
    Missing, ///< The last request for it, or for what it waits for, has failed. It is asked for again after a pause.
    Asked,   ///< On its way.
    Had,     ///< It may be renewed meanwhile.
};

/// What a session stands on: each thing is named once, with the request that brings it and the things that it waits
/// for. What is missing is asked for again and again, after a pause that grows, so that no refusal is the last word.
///
/// It has no thread, no lock and no timer. Its owner calls it on one thread or under one lock, and calls askDue() when
/// the time that it gave to wake() is over. A request may be answered before its ask() returns.
template<typename Thing>
class Needs
{
public:
    using Clock = std::chrono::steady_clock;
    using Wake = std::function<void(Clock::duration)>; ///< Each call replaces the one before.
    using Now = std::function<Clock::time_point()>;

    static constexpr std::chrono::seconds FIRST_PAUSE{2};
    static constexpr std::chrono::seconds LONGEST_PAUSE{60};
    /// An answer that is later than that doesn't come.
    static constexpr std::chrono::seconds SILENCE{30};

    explicit Needs(Wake wake, Now now = Clock::now)
        : m_wake(std::move(wake))
        , m_now(std::move(now))
    {
    }

    void add(Thing thing, std::function<void()> ask, std::vector<Thing> after = {})
    {
        Entry& entry = m_entries[thing];
        entry.request = std::move(ask);
        entry.after = std::move(after);
    }

    /// There is a session, or its connection is back: all is asked for, also what may have changed meanwhile.
    void begin()
    {
        m_isOpen = true;
        for (auto& [thing, entry] : m_entries) {
            entry.isCurrent = entry.isAsked = entry.hasFailed = false;
            entry.failures = 0;
            entry.due = m_now();
        }
        askDue();
    }

    /// The connection has gone, and with it the answers that were on their way.
    void pause()
    {
        m_isOpen = false;
        for (auto& [thing, entry] : m_entries) {
            entry.isAsked = false;
        }
    }

    /// The session is over.
    void forget()
    {
        pause();
        for (auto& [thing, entry] : m_entries) {
            entry.isHad = entry.isCurrent = entry.hasFailed = false;
        }
    }

    /// Also for an answer to somebody else's request for the same thing.
    void onAnswer(Thing thing, bool isGood)
    {
        const auto found = m_entries.find(thing);
        if (found == m_entries.end()) {
            return;
        }
        Entry& entry = found->second;
        entry.isAsked = false;
        entry.isCurrent = isGood;
        entry.isHad = entry.isHad || isGood;
        entry.hasFailed = !isGood;
        entry.due = m_now() + pauseAfter(entry.failures);
        entry.failures = isGood ? 0 : entry.failures + 1;
        askDue();
    }

    /// The user opens what needs it.
    void want(Thing thing)
    {
        const auto found = m_entries.find(thing);
        if (found == m_entries.end() || found->second.isCurrent) {
            return;
        }
        for (const Thing& other : found->second.after) {
            want(other);
        }
        if (!found->second.isAsked) {
            found->second.due = m_now();
            askDue();
        }
    }

    NeedState state(Thing thing) const
    {
        const auto found = m_entries.find(thing);
        if (found == m_entries.end() || found->second.isHad) {
            return NeedState::Had;
        }
        const auto isMissing = [this](const Thing& other) { return state(other) == NeedState::Missing; };
        const auto& after = found->second.after;
        return found->second.hasFailed || std::any_of(after.begin(), after.end(), isMissing) ? NeedState::Missing
                                                                                             : NeedState::Asked;
    }

    void askDue()
    {
        for (auto& [thing, entry] : m_entries) {
            if (isWaiting(entry) && entry.due <= m_now()) {
                ask(entry);
            }
        }
        std::optional<Clock::time_point> next;
        for (const auto& [thing, entry] : m_entries) {
            if (isWaiting(entry)) {
                next = std::min(next.value_or(entry.due), entry.due);
            }
        }
        if (next) {
            m_wake(std::max(*next - m_now(), Clock::duration::zero()));
        }
    }

private:
    struct Entry
    {
        std::function<void()> request;
        std::vector<Thing> after;
        bool isHad = false;     ///< In this session.
        bool isCurrent = false; ///< Since the last connection.
        bool isAsked = false;
        bool hasFailed = false;
        int failures = 0;        ///< in a row
        Clock::time_point due{}; ///< When it is asked for, or, while it is asked for, given up.
    };

    static Clock::duration pauseAfter(int failures)
    {
        constexpr int DOUBLINGS = 5;
        return std::min<Clock::duration>(LONGEST_PAUSE, FIRST_PAUSE * (1 << std::min(failures, DOUBLINGS)));
    }

    bool isWaiting(const Entry& entry) const
    {
        return m_isOpen && !entry.isCurrent &&
               std::all_of(entry.after.begin(), entry.after.end(),
                           [this](const Thing& other) { return state(other) == NeedState::Had; });
    }

    /// Whoever has been silent is asked again at once.
    void ask(Entry& entry)
    {
        entry.hasFailed = entry.isAsked;
        entry.isAsked = true;
        entry.due = m_now() + SILENCE;
        entry.request();
    }

    std::map<Thing, Entry> m_entries;
    Wake m_wake;
    Now m_now;
    bool m_isOpen = false;
};

} // namespace Qor
