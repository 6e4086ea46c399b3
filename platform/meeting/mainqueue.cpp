/*
 * Carries reports from any thread to the one that calls deliver(), which runs them in order. The
 * mutex guards only the queue and is free while a report or the window runs, so both may post
 * again.
 */
#include "mainqueue.h"

#include "qorlogger.h"

void MainQueue::post(Report report)
{
    const std::lock_guard lock(m_mutex);
    m_reports.push_back(std::move(report));
    m_arrived.notify_all();
}

void MainQueue::wake()
{
    std::unique_lock lock(m_mutex);
    const bool isWaiting = !m_reports.empty();
    lock.unlock();
    // The shared pointer keeps the window alive during the call, even if it is replaced meanwhile.
    const auto window = frontEnd.get();
    if (isWaiting && window) {
        window->reportsWaiting();
    }
}

void MainQueue::postFirst(std::vector<Report> reports)
{
    const std::lock_guard lock(m_mutex);
    // Keeps their order: A and B before a waiting C give A, B, C. Nobody is notified; a running
    // deliver() finds them in its next round.
    m_reports.insert(m_reports.begin(), std::make_move_iterator(reports.begin()),
                     std::make_move_iterator(reports.end()));
}

int MainQueue::deliver(int waitMilliseconds)
{
    m_mainThread = std::this_thread::get_id();
    std::unique_lock lock(m_mutex);
    if (waitMilliseconds > 0) {
        m_arrived.wait_for(lock, std::chrono::milliseconds(waitMilliseconds), [this] { return !m_reports.empty(); });
    }
    int count = 0;
    // One at a time: a report may open a dialog, whose event loop is to deliver those that follow.
    for (; !m_reports.empty(); ++count) {
        const Report next = std::move(m_reports.front());
        m_reports.pop_front();
        lock.unlock();
        wake();
        try {
            next();
        } catch (const std::exception& error) {
            QOR_ERROR("A report of the meeting service was not taken: {}", error.what());
        }
        if (const auto window = frontEnd.get()) {
            window->stateChanged();
        }
        lock.lock();
    }
    // Reports that threw count, too; those delivered by a nested call don't.
    return count;
}

void MainQueue::clear()
{
    std::deque<Report> dropped; // ends after the lock
    const std::lock_guard lock(m_mutex);
    m_reports.swap(dropped);
}
