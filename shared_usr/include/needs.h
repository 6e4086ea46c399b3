#pragma once

#include <algorithm>
#include <chrono>
#include <functional>
#include <map>
#include <optional>
#include <vector>

namespace Qor {

enum class NeedState {
    Had,     ///< It may be renewed meanwhile.
    Asked,   ///< On its way.
    Missing, ///< The last request for it, or for what it waits for, has failed. It is asked for again after a pause.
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

    struct Pauses
    {
        Clock::duration first = std::chrono::seconds(2);
        Clock::duration longest = std::chrono::seconds(60);
        Clock::duration silence = std::chrono::seconds(30); ///< An answer that is later than that doesn't come.
    };
    Pauses pauses;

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

    /// It stays the same for a whole session: a new connection doesn't have it renewed.
    void keep(Thing thing) { m_entries[thing].isKept = true; }

    /// There is a session, or its connection is back: all is asked for, also what may have changed meanwhile.
    void begin()
    {
        m_isOpen = true;
        for (auto& [thing, entry] : m_entries) {
            entry.isCurrent = entry.isKept && entry.isHad;
            entry.isAsked = entry.hasFailed = false;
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

    /// Some of it has come. The rest may take as long again.
    void onPart(Thing thing)
    {
        if (const auto found = m_entries.find(thing); found != m_entries.end() && found->second.isAsked) {
            found->second.due = m_now() + pauses.silence;
        }
    }

    /// How often in a row it was refused.
    int failures(Thing thing) const
    {
        const auto found = m_entries.find(thing);
        return found == m_entries.end() ? 0 : found->second.failures;
    }

    bool isAsked(Thing thing) const
    {
        const auto found = m_entries.find(thing);
        return found != m_entries.end() && found->second.isAsked;
    }

    /// Whether it is on its way after a refusal.
    bool isRepeated(Thing thing) const { return failures(thing) > 0 && isAsked(thing); }

    /// What was there is gone or has changed: it is asked for at once.
    void renew(Thing thing)
    {
        if (const auto found = m_entries.find(thing); found != m_entries.end()) {
            found->second.isCurrent = found->second.isAsked = false;
            found->second.failures = 0;
            want(thing);
        }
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
        bool isKept = false;
        bool isHad = false;     ///< In this session.
        bool isCurrent = false; ///< Since the last connection.
        bool isAsked = false;
        bool hasFailed = false;
        int failures = 0;        ///< in a row
        Clock::time_point due{}; ///< When it is asked for, or, while it is asked for, given up.
    };

    Clock::duration pauseAfter(int failures) const
    {
        constexpr int DOUBLINGS = 5;
        return std::min(pauses.longest, pauses.first * (1 << std::min(failures, DOUBLINGS)));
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
        entry.due = m_now() + pauses.silence;
        entry.request();
    }

    std::map<Thing, Entry> m_entries;
    Wake m_wake;
    Now m_now;
    bool m_isOpen = false;
};

} // namespace Qor
