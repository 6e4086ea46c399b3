#pragma once

#include "meetingsdkwindow.h"

#include <atomic>
#include <condition_variable>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

/// The one delegate of a service.
template<class Delegate>
class DelegateSlot
{
public:
    void set(std::shared_ptr<Delegate> delegate)
    {
        const std::lock_guard lock(m_mutex);
        m_delegate.swap(delegate); // the old one goes after the lock
    }

    std::shared_ptr<Delegate> get() const
    {
        const std::lock_guard lock(m_mutex);
        return m_delegate;
    }

private:
    mutable std::mutex m_mutex;
    std::shared_ptr<Delegate> m_delegate;
};

using Report = std::function<void()>;

/// Calls the delegate that is there when the report's turn comes. The slot must outlive the queue.
template<class Delegate, class... Parameters, class... Arguments>
Report report(const DelegateSlot<Delegate>& slot, void (Delegate::*method)(Parameters...), Arguments... arguments)
{
    return [&slot, method, arguments...] {
        if (const auto delegate = slot.get()) {
            (delegate.get()->*method)(arguments...);
        }
    };
}

/// What the main thread is to do, one after another.
class MainQueue
{
public:
    /// Good under a lock; wake() follows without one.
    void post(Report report);
    void wake();
    /// Before everything that waits, for reports that one report turns into.
    void postFirst(std::vector<Report> reports);

    int deliver(int waitMilliseconds);
    void clear();
    /// The thread that delivers.
    bool isMainThread() const { return m_mainThread == std::this_thread::get_id(); }

    DelegateSlot<MeetingSdkFrontEnd> frontEnd;

    /// Does it with the Qt part: now on the main thread, else in its turn, and then the answer is Success.
    template<class Work>
    MeetingSdkError withFrontEnd(Work work)
    {
        const auto now = frontEnd.get();
        if (!now) {
            return MeetingSdkError_NoWindow;
        }
        if (isMainThread()) {
            return work(*now);
        }
        post([this, work] {
            if (const auto later = frontEnd.get()) {
                work(*later);
            }
        });
        wake();
        return MeetingSdkError_Success;
    }

private:
    std::mutex m_mutex;
    std::condition_variable m_arrived;
    std::deque<Report> m_reports;
    std::atomic<std::thread::id> m_mainThread;
};
