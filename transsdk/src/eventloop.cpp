/*
 * Runs one libwebsockets context on a thread of its own and lets other threads hand it work. The
 * first task of a batch interrupts the service call; the loop then takes the whole batch out of
 * the inbox and runs it in order. Timers sit in the context's own schedule, so their actions run
 * on the same thread. The destructor posts the end as a task as well, behind those posted before
 * it, and the loop's thread destroys the context.
 */
#include "eventloop.h"

#include "authorities.h"
#include "websocket.h"

#include <pthread.h>
#include <stdexcept>

namespace Transport {

namespace {

constexpr char PROTOCOL_NAME[] = "qorcloud";
constexpr std::size_t READ_SIZE = 32 * 1024;

const lws_protocols PROTOCOLS[] = {
    {PROTOCOL_NAME, WebSocket::onEvent, 0, READ_SIZE, 0, nullptr, 0},
    {nullptr, nullptr, 0, 0, 0, nullptr, 0},
};

lws_context_creation_info creationInfo()
{
    lws_context_creation_info info{};
    info.port = CONTEXT_PORT_NO_LISTEN;
    info.protocols = PROTOCOLS;
    // With explicit vhosts the context comes without one of its own, so the constructor creates it
    // in a second step.
    info.options = LWS_SERVER_OPTION_EXPLICIT_VHOSTS | LWS_SERVER_OPTION_DISABLE_IPV6;
    info.uid = info.gid = -1;
    info.fd_limit_per_thread = 32;
    info.pt_serv_buf_size = READ_SIZE;
    info.timeout_secs = 20;         // for whoever waits; those who use a connection have shorter limits of their own
    info.http_proxy_address = ":0"; // none; else it would take one from the environment
    return info;
}

void log(int level, const char* line)
{
    std::string text = line;
    while (!text.empty() && text.back() == '\n') {
        text.pop_back();
    }
    if (level == LLL_ERR) {
        QOR_WARN("websockets: {}", text);
    } else {
        QOR_DEBUG("websockets: {}", text);
    }
}

} // namespace

bool EventLoop::Inbox::post(Task task)
{
    const std::lock_guard lock(m_mutex);
    if (!m_context) {
        return false;
    }
    m_tasks.push_back(std::move(task));
    // Later tasks need no wake-up, since the first has asked for one and the list is emptied only
    // after the service call returns.
    if (m_tasks.size() == 1) {
        lws_cancel_service(m_context);
    }
    return true;
}

EventLoop::EventLoop()
    : m_tls(SSL_CTX_new(TLS_client_method()), SSL_CTX_free)
{
    trustAuthorities(m_tls.get());
    lws_set_log_level(LLL_ERR | LLL_WARN, log);
    auto info = creationInfo();
    m_context = lws_create_context(&info);
    // TLS is set up for the host alone: for a context, libwebsockets would number its data in OpenSSL's objects anew,
    // which breaks the handshakes of every other context in the process.
    info.options |= LWS_SERVER_OPTION_DO_SSL_GLOBAL_INIT;
    info.provided_client_ssl_ctx = m_tls.get();
    m_host = m_context ? lws_create_vhost(m_context, &info) : nullptr;
    if (!m_host) {
        throw std::runtime_error("libwebsockets could not be started");
    }
    // Set before the thread starts, since post() refuses every task while this is null.
    m_inbox->m_context = m_context;
    m_thread = std::thread([this] { run(); });
}

EventLoop::~EventLoop()
{
    post([this] { m_ended = true; });
    m_thread.join();
}

void EventLoop::run()
{
    pthread_setname_np(pthread_self(), "trans-loop");
    std::vector<Task> tasks;
    while (!m_ended) {
        lws_service(m_context, 0);
        {
            const std::lock_guard lock(m_inbox->m_mutex);
            // The tasks run from a local list with the mutex free, because a task may itself post
            // and would otherwise block for ever.
            tasks.swap(m_inbox->m_tasks);
        }
        for (auto& task : tasks) {
            runSafely(task);
        }
        tasks.clear();
    }
    {
        const std::lock_guard lock(m_inbox->m_mutex);
        // From here on post() refuses, and as it uses the context only under this mutex, no
        // posting thread can touch it during the destruction below.
        m_inbox->m_context = nullptr;
        tasks.swap(m_inbox->m_tasks);
    }
    lws_context_destroy(m_context);
}

LoopTimer::LoopTimer(EventLoop& loop)
    : m_loop(loop)
{
    m_entry.timer = this;
}

void LoopTimer::start(std::chrono::milliseconds delay, std::function<void()> action)
{
    m_action = std::move(action);
    lws_sul_schedule(m_loop.context(), 0, &m_entry.place, onTime,
                     std::chrono::duration_cast<std::chrono::microseconds>(delay).count());
}

void LoopTimer::stop()
{
    lws_sul_cancel(&m_entry.place);
}

bool LoopTimer::isDueWithin(std::chrono::milliseconds time) const
{
    const auto left = std::chrono::microseconds(m_entry.place.us - lws_now_usecs());
    // An entry without an owner isn't scheduled, and its time then means nothing. An action that
    // is overdue has a negative time left and counts as due.
    return m_entry.place.list.owner && left <= time;
}

// The library hands back only the list node; as the entry's first member it has the entry's
// address, which leads to the timer. Since the action is moved out before it runs, it may also
// start the same timer anew.
void LoopTimer::onTime(lws_sorted_usec_list_t* place)
{
    // The action may destroy the timer.
    const auto action = std::move(reinterpret_cast<Entry*>(place)->timer->m_action);
    EventLoop::runSafely(action);
}

} // namespace Transport
