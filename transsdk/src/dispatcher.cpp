/*
 * Takes items from any thread and passes them, on one worker thread, to a listener or to the
 * registered processes. Producers append to a shared list and wake the worker only when the list
 * was empty; the worker swaps the whole list out and makes the calls one by one with the mutex
 * released. That mutex guards all of the state, and a run number tells a worker that its time has
 * passed. Taking a receiver away waits for its calls on other threads to end.
 */
#include "dispatcher.h"

#include "qorlogger.h"

#include <algorithm>
#include <condition_variable>
#include <mutex>
#include <pthread.h>
#include <vector>

namespace Transport {

namespace {

using Clock = std::chrono::steady_clock;
// Waking the thread costs more than a message: when it was woken within RUSH, it lets some gather first.
constexpr std::chrono::microseconds RUSH{1000};
constexpr std::chrono::microseconds GATHERING{200};

constexpr std::size_t MOST_WAITING = 64 * 1024 * 1024; ///< bytes

struct Item
{
    const char* type; ///< of a notification; null for a message to the processes
    std::string json;
};

} // namespace

struct Dispatcher::State
{
    struct Call
    {
        const void* receiver;
        std::thread::id thread;
    };
    using Lock = std::unique_lock<std::mutex>;

    std::mutex mutex;
    std::condition_variable arrived; ///< for the thread that calls
    std::condition_variable changed; ///< for those who wait for room or for the end of a call
    std::vector<Item> waiting;
    std::size_t waitingBytes = 0;
    unsigned run = 0; ///< counts starts and stops: a thread ends when its number has passed
    bool isRunning = false;
    Listener* listener = nullptr;
    std::vector<Process*> processes; ///< null where one was removed, so that the places stand
    std::vector<Call> calls;         ///< more than one only after a stop and a start from inside a call

    void put(Item item);
    void deliverAll(unsigned ownRun);
    void deliver(Lock& lock, unsigned ownRun, const Item& item);
    template<class Function>
    void call(Lock& lock, const void* receiver, Function function);
    void waitForCalls(Lock& lock, const void* receiver);
};

void Dispatcher::State::put(Item item)
{
    Lock lock(mutex);
    // The limit is tested before the item is added, so one item may carry the sum beyond it. A
    // stop ends the wait too, and an item that finds nothing running is dropped.
    changed.wait(lock, [this] { return waitingBytes < MOST_WAITING || !isRunning; });
    if (!isRunning) {
        return;
    }
    waitingBytes += item.json.size();
    waiting.push_back(std::move(item));
    const bool isFirst = waiting.size() == 1;
    lock.unlock();
    // Only the first item needs a signal: while the list holds something, the worker is awake or
    // already has a signal on its way.
    if (isFirst) {
        arrived.notify_one();
    }
}

void Dispatcher::State::deliverAll(unsigned ownRun)
{
    pthread_setname_np(pthread_self(), "trans-calls");
    std::vector<Item> items;
    // Dated back, so that the first look at an empty list waits for a signal at once instead of
    // gathering.
    auto lastWaking = Clock::now() - RUSH;
    Lock lock(mutex);
    while (run == ownRun) {
        if (waiting.empty()) {
            // Woken at 0 and finished at 300 microseconds, the worker sleeps 200 more with the
            // lock open, and what arrives meanwhile goes out as one batch. Finished at 1500, it
            // waits for the next signal directly.
            if (Clock::now() - lastWaking < RUSH) {
                lock.unlock();
                std::this_thread::sleep_for(GATHERING);
                lock.lock();
            }
            arrived.wait(lock, [&] { return !waiting.empty() || run != ownRun; });
            lastWaking = Clock::now();
        }
        if (run != ownRun) {
            return;
        }
        // The swap also gives the emptied vector back with its memory. The bytes count as gone
        // from here, so producers may fill the list anew while this batch is delivered.
        items.swap(waiting);
        waitingBytes = 0;
        changed.notify_all();
        // The lock is held again after each deliver(), so the number can be read here; a stop
        // during a call drops the rest of the batch.
        for (auto item = items.begin(); item != items.end() && run == ownRun; ++item) {
            deliver(lock, ownRun, *item);
        }
        items.clear();
    }
}

void Dispatcher::State::deliver(Lock& lock, unsigned ownRun, const Item& item)
{
    if (item.type) {
        if (!listener) {
            QOR_WARN("-----Cannot pass message due to m_callback is null!------");
        } else {
            // The pointer is copied, since setListener() may change the member as soon as call()
            // opens the lock.
            call(lock, listener, [&, to = listener] { to->onTransNotify(item.type, item.json); });
        }
        return;
    }
    static const auto& type = *new std::string(QORCLOUD::TRANS::TEXTMESSAGE_PROCESS); // used until the process is gone
    // Goes by index and reads the size anew each time, since a call may register another process
    // and make the vector move its elements.
    for (std::size_t i = 0; i < processes.size() && run == ownRun; ++i) {
        if (auto* process = processes[i]) {
            call(lock, process, [&] { process->onProcess(type, item.json); });
        }
    }
}

// Expects the lock held and returns with it held. The call is recorded before the lock opens, so
// that waitForCalls() can see it, and the record goes even when the function threw a
// std::exception.
template<class Function>
void Dispatcher::State::call(Lock& lock, const void* receiver, Function function)
{
    calls.push_back({receiver, std::this_thread::get_id()});
    lock.unlock();
    try {
        function();
    } catch (const std::exception& error) {
        QOR_ERROR("an exception came out of a transport callback: {}", error.what());
    }
    lock.lock();
    const auto own = [](const Call& call) { return call.thread == std::this_thread::get_id(); };
    // Searched by thread, not by a remembered place: another thread may have erased its own record
    // meanwhile. A thread has one record at most.
    calls.erase(std::find_if(calls.begin(), calls.end(), own));
    changed.notify_all();
}

/// Null stands for every receiver.
void Dispatcher::State::waitForCalls(Lock& lock, const void* receiver)
{
    // Calls on the asking thread don't count: a receiver that removes itself from inside its call
    // would otherwise wait for itself for ever.
    changed.wait(lock, [&] {
        return std::none_of(calls.begin(), calls.end(), [&](const Call& call) {
            return (!receiver || call.receiver == receiver) && call.thread != std::this_thread::get_id();
        });
    });
}

Dispatcher::Dispatcher()
    : m_state(std::make_shared<State>())
{
}

Dispatcher::~Dispatcher()
{
    stop();
}

void Dispatcher::start()
{
    const State::Lock lock(m_state->mutex);
    if (m_state->isRunning) {
        return;
    }
    // The thread holds its own share of the state and its own run number. It can't begin its work
    // before this function releases the mutex.
    m_thread = std::thread([state = m_state, run = ++m_state->run] { state->deliverAll(run); });
    m_state->isRunning = true;
}

void Dispatcher::stop()
{
    State::Lock lock(m_state->mutex);
    if (!m_state->isRunning) {
        return;
    }
    m_state->isRunning = false;
    // The new number ends the old worker even when start() follows before it looks; isRunning
    // would be true again by then.
    ++m_state->run;
    m_state->waiting.clear();
    m_state->waitingBytes = 0;
    m_state->arrived.notify_all();
    m_state->changed.notify_all();
    // Moved out under the lock, so that a start() that follows finds m_thread empty: assigning to
    // a joinable std::thread ends the process.
    auto thread = std::move(m_thread);
    // The worker needs the mutex to finish, so a join() with the lock held would never return.
    lock.unlock();
    // A thread can't join itself. After a stop from inside a call it goes on alone and leaves
    // deliverAll() once that call has returned.
    if (thread.get_id() == std::this_thread::get_id()) {
        thread.detach();
    } else {
        thread.join();
    }
}

void Dispatcher::setListener(Listener* listener)
{
    State::Lock lock(m_state->mutex);
    // The new listener is in place before the wait opens the lock, so no further call to the old
    // one can begin.
    const auto* old = std::exchange(m_state->listener, listener);
    if (old && old != listener) {
        m_state->waitForCalls(lock, old);
    }
}

void Dispatcher::addProcess(Process* process)
{
    const State::Lock lock(m_state->mutex);
    m_state->processes.push_back(process);
}

void Dispatcher::removeProcess(Process* process)
{
    State::Lock lock(m_state->mutex);
    std::replace(m_state->processes.begin(), m_state->processes.end(), process, static_cast<Process*>(nullptr));
    m_state->waitForCalls(lock, process);
}

void Dispatcher::notifyListener(const char* type, std::string json)
{
    m_state->put({type, std::move(json)});
}

void Dispatcher::callProcesses(std::string message)
{
    m_state->put({nullptr, std::move(message)});
}

} // namespace Transport
