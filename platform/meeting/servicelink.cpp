/*
 * Keeps a websocket going on a thread of its own, driven by the event loop in run(). Calls from
 * other threads leave their wishes in fields under the mutex and call wake(); the loop then runs
 * tick(), which picks them up and closes, writes or takes a step of connecting. A broken
 * connection and a failed attempt both end in onClosed(), which sets the pause before the next
 * look-up. The listener is called with the mutex released, so it may call send() or want() from
 * there.
 */
#include "servicelink.h"

#include "qorjson.h"
#include "qorlogger.h"

#include <libwebsockets.h>
#include <netdb.h>
#include <openssl/ssl.h>
#include <system_error>
#include <zlib.h>

using namespace std::chrono_literals;
using Clock = std::chrono::steady_clock;
using nlohmann::json;

namespace {

constexpr char PATH[] = "/websocket";
constexpr auto TICK = 200ms;
constexpr auto QUICK_TICK = 20ms; ///< while a host name is looked up, or has addresses left to try
constexpr auto LONGEST_PAUSE = 3s;
// Bounds a message twice: as it is gathered from its pieces, and again as it is unpacked, since a
// small packed message can grow enormously.
constexpr std::size_t LARGEST_FRAME = 16 * 1024 * 1024;

/// A connection on which nothing is heard is pinged after 5 s and given up after 12 s: before a join gives up.
const lws_retry_bo_t KEEP_ALIVE = {nullptr, 0, 0, 5, 12, 0};

/// An empty text when the bytes are damaged or too many.
std::string inflated(const std::string& packed)
{
    std::string text;
    z_stream stream = {};
    if (inflateInit(&stream) != Z_OK) {
        return {};
    }
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
    stream.avail_in = static_cast<uInt>(packed.size());
    int result = Z_OK;
    // Input that breaks off makes inflate() answer Z_BUF_ERROR once nothing is left to read. That
    // ends the loop, and without Z_STREAM_END the part unpacked so far is dropped.
    while (result == Z_OK && text.size() < LARGEST_FRAME) {
        char piece[16 * 1024];
        stream.next_out = reinterpret_cast<Bytef*>(piece);
        stream.avail_out = sizeof piece;
        result = inflate(&stream, Z_NO_FLUSH);
        text.append(piece, sizeof piece - stream.avail_out);
    }
    inflateEnd(&stream);
    return result == Z_STREAM_END ? text : std::string();
}

std::unique_ptr<SSL_CTX, decltype(&SSL_CTX_free)> trustedAuthorities()
{
    std::unique_ptr<SSL_CTX, decltype(&SSL_CTX_free)> tls(SSL_CTX_new(TLS_client_method()), SSL_CTX_free);
    // A write that has to be repeated may come from another buffer than at first; without this
    // mode OpenSSL refuses it as a bad retry.
    SSL_CTX_set_mode(tls.get(), SSL_MODE_ACCEPT_MOVING_WRITE_BUFFER);
    SSL_CTX_set_default_verify_paths(tls.get()); // the system's, with the file that SSL_CERT_FILE names
    return tls;
}

/// The numeric addresses of a host, the best one first. May block for minutes.
std::vector<std::string> addressesOf(const std::string& host)
{
    addrinfo wanted = {};
    wanted.ai_family = AF_INET; // As all other requests: where IPv6 leads nowhere, nobody would get in.
    // Without a socket type, each address would be listed once for every type and then be tried
    // several times.
    wanted.ai_socktype = SOCK_STREAM;
    addrinfo* found = nullptr;
    std::vector<std::string> addresses;
    if (getaddrinfo(host.c_str(), nullptr, &wanted, &found) != 0) {
        return addresses;
    }
    for (const addrinfo* entry = found; entry; entry = entry->ai_next) {
        char text[NI_MAXHOST] = "";
        if (getnameinfo(entry->ai_addr, entry->ai_addrlen, text, sizeof text, nullptr, 0, NI_NUMERICHOST) == 0) {
            addresses.emplace_back(text);
        }
    }
    freeaddrinfo(found);
    return addresses;
}

} // namespace

struct ServiceLink::Timer
{
    lws_sorted_usec_list_t entry = {}; // first, so that its address is the timer's
    ServiceLink* link;
};

struct ServiceLink::Callbacks
{
    static int onEvent(lws* connection, lws_callback_reasons reason, void*, void* bytes, std::size_t size)
    {
        auto* link = static_cast<ServiceLink*>(lws_context_user(lws_get_context(connection)));
        const auto* text = static_cast<const char*>(bytes);
        switch (reason) {
        // The answer to lws_cancel_service(), and so the way from wake() on any thread to tick()
        // on this one.
        case LWS_CALLBACK_EVENT_WAIT_CANCELLED:
            link->tick();
            return 0;
        case LWS_CALLBACK_CLIENT_ESTABLISHED:
            link->onOpened();
            return 0;
        case LWS_CALLBACK_CLIENT_RECEIVE:
            // A frame larger than the 16 KB receive buffer arrives in pieces, and a message may
            // also span several frames. It is complete when the last frame has no bytes left to
            // come.
            link->onReceived(text, size, lws_frame_is_binary(connection),
                             lws_is_final_fragment(connection) && lws_remaining_packet_payload(connection) == 0);
            return 0;
        case LWS_CALLBACK_CLIENT_WRITEABLE:
            return link->onWritable() ? 0 : -1;
        case LWS_CALLBACK_CLIENT_CONNECTION_ERROR:
            link->onClosed(text ? std::string(text, size) : "no connection");
            return 0;
        case LWS_CALLBACK_CLIENT_CLOSED:
            link->onClosed("closed");
            return 0;
        default:
            return 0;
        }
    }

    static void onTimer(lws_sorted_usec_list_t* entry) { reinterpret_cast<Timer*>(entry)->link->tick(); }
};

ServiceLink::Address ServiceLink::Address::parse(const std::string& text)
{
    constexpr char SCHEME[] = "https://";
    std::string rest = text.rfind(SCHEME, 0) == 0 ? text.substr(sizeof SCHEME - 1) : text;
    if (!rest.empty() && rest.back() == '/') {
        rest.pop_back();
    }
    Address address;
    const auto colon = rest.find(':');
    if (colon != std::string::npos) {
        const std::string port = rest.substr(colon + 1);
        if (port.empty() || port.size() > 5 || port.find_first_not_of("0123456789") != std::string::npos) {
            return {};
        }
        address.port = std::stoi(port);
        rest.resize(colon);
    }
    const bool isGood = rest.find_first_of("/?#@ ") == std::string::npos && address.port > 0 && address.port < 65536;
    address.host = isGood ? rest : "";
    return address;
}

ServiceLink::ServiceLink(Listener& listener)
    : m_listener(listener)
{
}

ServiceLink::~ServiceLink()
{
    stop();
}

void ServiceLink::setAddress(const Address& address)
{
    const std::lock_guard lock(m_mutex);
    // Setting the same address again must not break a working connection.
    if (address == m_address) {
        return;
    }
    m_address = address;
    m_mustClose = true;
    wake();
}

void ServiceLink::want()
{
    const std::lock_guard lock(m_mutex);
    if (m_stopping) {
        return;
    }
    // On the first call there is no context to wake yet; the flag stays set until run() makes its
    // first tick().
    m_wanted = true;
    if (!m_thread.joinable()) {
        m_thread = std::thread([this] { run(); });
    }
    wake();
}

void ServiceLink::send(const json& frame)
{
    const std::lock_guard lock(m_mutex);
    // Only what is queued after the connection has opened gets sent: onOpened() empties the queue
    // first.
    m_outgoing.push_back(Qor::Json::dump(frame));
    wake();
}

/// Under the lock, so that the context can't go away meanwhile.
void ServiceLink::wake()
{
    if (m_context) {
        lws_cancel_service(m_context);
    }
}

void ServiceLink::stop()
{
    {
        const std::lock_guard lock(m_mutex);
        if (m_stopping || !m_thread.joinable()) {
            return;
        }
        m_stopping = true;
        wake();
    }
    // Joined without the lock, because the thread needs it to finish. Meanwhile m_stopping keeps
    // want() away from m_thread; once it is reset, want() can start a new thread.
    m_thread.join();
    const std::lock_guard lock(m_mutex);
    m_stopping = m_wanted = false;
}

void ServiceLink::run()
{
    const lws_protocols protocols[] = {{"meeting", Callbacks::onEvent, 0, 16 * 1024, 0, nullptr, 0},
                                       {nullptr, nullptr, 0, 0, 0, nullptr, 0}};
    const auto tls = trustedAuthorities();
    lws_set_log_level(LLL_ERR | LLL_WARN, nullptr);
    lws_context_creation_info info = {};
    info.port = CONTEXT_PORT_NO_LISTEN;
    info.protocols = protocols;
    info.options = LWS_SERVER_OPTION_EXPLICIT_VHOSTS;
    info.http_proxy_address = ":0"; // none; else it would take one from the environment
    info.retry_and_idle_policy = &KEEP_ALIVE;
    info.timeout_secs = 10;
    info.user = this;
    lws_context* context = lws_create_context(&info);
    // TLS is switched on for the host alone. For a context, it would change what the library notes in the TLS objects
    // of the whole process, and break handshakes that another context has begun.
    info.options |= LWS_SERVER_OPTION_DO_SSL_GLOBAL_INIT;
    // The library doesn't free a TLS context handed to it. This one lives until run() returns,
    // after the library's context is destroyed.
    info.provided_client_ssl_ctx = tls.get();
    m_host = context ? lws_create_vhost(context, &info) : nullptr;
    if (!m_host) {
        QOR_ERROR("The link to the meeting service can't be set up");
        lws_context_destroy(context);
        return;
    }
    m_timer = std::make_unique<Timer>();
    m_timer->link = this;
    // A thread started after stop() begins afresh, without the pause left by the last one. The
    // farewell at its maximum means that no tick has seen m_stopping yet.
    m_nextAttempt = {};
    m_pause = 0ms;
    m_farewell = Clock::time_point::max();
    {
        const std::lock_guard lock(m_mutex);
        m_context = context;
    }
    tick();
    const auto isOver = [this] {
        const std::lock_guard lock(m_mutex);
        // Without an open connection there is nothing to send, so stopping doesn't wait for the
        // farewell.
        return m_stopping && (!m_isOpen || Clock::now() >= m_farewell);
    };
    while (!isOver() && lws_service(context, 0) >= 0) {
    }
    {
        // Cleared under the lock before the context is destroyed, so that a late wake() finds null
        // and leaves it alone.
        const std::lock_guard lock(m_mutex);
        m_context = nullptr;
    }
    lws_sul_cancel(&m_timer->entry);
    lws_context_destroy(context);
    m_connection = nullptr;
    m_isOpen = false;
    forgetAddresses();
}

/// Looks at everything that may have changed: it runs after each wake() and on the timer.
void ServiceLink::tick()
{
    std::unique_lock lock(m_mutex);
    if (m_stopping && m_farewell == Clock::time_point::max()) {
        m_farewell = Clock::now() + 500ms;
    }
    const bool mustClose = std::exchange(m_mustClose, false);
    const bool hasWork = m_stopping || !m_outgoing.empty();
    const bool isStopping = m_stopping;
    bool isWanted = std::exchange(m_wanted, false) && !isStopping; // a want() from now on brings another tick
    lock.unlock();

    if (mustClose) {
        forgetAddresses();
    }
    if (mustClose && m_connection) {
        // The connection is only marked here and closed later by the loop. m_connection stays set
        // until onClosed(), so this tick can't start a second one beside it.
        lws_set_timeout(m_connection, PENDING_TIMEOUT_USER_OK, LWS_TO_KILL_ASYNC);
    }
    if (m_isOpen && hasWork) {
        lws_callback_on_writable(m_connection);
    }
    isWanted = isWanted && m_listener.onLinkTick();
    if (isWanted && !m_connection && Clock::now() >= m_nextAttempt) {
        connect();
    }
    lock.lock();
    // A want() may have come in while the listener was asked; its flag must not be overwritten by
    // a refusal.
    m_wanted = m_wanted || isWanted;
    const std::chrono::microseconds pause = m_lookUp.valid() || !m_untried.empty() ? QUICK_TICK : TICK;
    if (isWanted || isStopping) {
        lws_sul_schedule(m_context, 0, &m_timer->entry, Callbacks::onTimer, pause.count());
    }
}

/// One step towards a connection: begins to look the name up, or tries the next of its addresses.
void ServiceLink::connect()
{
    // With two addresses, one tick begins the look-up, a later one takes the result and tries the
    // first address, and if that fails the next tick tries the second. A new look-up begins once
    // none is left.
    if (m_lookUp.valid()) {
        if (m_lookUp.wait_for(0s) != std::future_status::ready) {
            return;
        }
        // get() also makes the future invalid, so the following steps go on to the addresses.
        m_untried = m_lookUp.get();
        if (m_untried.empty()) {
            return onClosed("the host name was not found");
        }
    }
    if (m_untried.empty()) {
        return lookUp();
    }
    const std::string numeric = m_untried.front();
    // Taken off before the attempt, since onClosed() may run within the call below and decides on
    // the pause by what is left.
    m_untried.erase(m_untried.begin());
    const std::string host = m_target.host + ':' + std::to_string(m_target.port);
    lws_client_connect_info info = {};
    info.context = m_context; // which this thread alone changes
    info.vhost = m_host;
    info.address = numeric.c_str();
    info.port = m_target.port;
    info.host = host.c_str(); // the certificate is checked against it
    info.origin = host.c_str();
    info.path = PATH;
    info.alpn = "http/1.1";
    info.ssl_connection = LCCSCF_USE_SSL;
    info.local_protocol_name = "meeting";
    // Filled in early, so that onClosed() can clear it even during the call. While it is set,
    // tick() starts no other attempt.
    info.pwsi = &m_connection;
    lws_client_connect_via_info(&info); // a failure is told by the callback
}

/// On a thread that nobody waits for: the system's look-up can't be ended.
void ServiceLink::lookUp()
{
    {
        const std::lock_guard lock(m_mutex);
        // A copy, so that all addresses of one look-up are tried with the host and port they
        // belong to, even if setAddress() is called in between.
        m_target = m_address;
    }
    if (m_target.host.empty()) {
        return onClosed("no address");
    }
    std::promise<std::vector<std::string>> addresses;
    auto result = addresses.get_future();
    try {
        // The thread owns its host name and its promise and doesn't touch the link, so it may
        // outlive it.
        std::thread([host = m_target.host, addresses = std::move(addresses)]() mutable {
            addresses.set_value(addressesOf(host));
        }).detach();
    } catch (const std::system_error& error) {
        return onClosed(error.what());
    }
    m_lookUp = std::move(result);
}

void ServiceLink::forgetAddresses()
{
    // Dropping this future doesn't block, as it comes from a promise and not from std::async; a
    // result that arrives later is simply lost.
    m_lookUp = {};
    m_untried.clear();
}

void ServiceLink::onOpened()
{
    forgetAddresses();
    {
        const std::lock_guard lock(m_mutex);
        // Must precede onLinkOpened(): what the listener sends there has to survive, while frames
        // meant for an earlier connection go.
        m_outgoing.clear();
    }
    m_isOpen = true;
    m_pause = 0ms;
    m_incoming.clear();
    m_listener.onLinkOpened();
}

void ServiceLink::onReceived(const char* bytes, std::size_t size, bool binary, bool complete)
{
    if (m_incoming.size() + size <= LARGEST_FRAME) {
        m_incoming.append(bytes, size);
    }
    if (!complete) {
        return;
    }
    const std::string message = std::exchange(m_incoming, {});
    // Binary messages are zlib-packed JSON, text messages are plain JSON. Damaged packing gives an
    // empty text.
    const json frame = Qor::Json::parse(binary ? inflated(message) : message);
    if (frame.is_object()) {
        m_listener.onLinkFrame(frame);
    } else {
        QOR_WARN("A frame of {} bytes from the meeting service is no JSON object", message.size());
    }
}

/// False ends the connection.
bool ServiceLink::onWritable()
{
    std::unique_lock lock(m_mutex);
    if (m_outgoing.empty()) {
        // The queue has drained while stopping: a normal close is sent, and the resulting
        // onClosed() lets run() end.
        if (m_stopping) {
            lws_close_reason(m_connection, LWS_CLOSE_STATUS_NORMAL, nullptr, 0);
        }
        return !m_stopping;
    }
    // The library writes the frame's header into the LWS_PRE bytes before the text, so they must
    // exist. One frame goes out per callback; the next one asks for another.
    std::string text = std::string(LWS_PRE, '\0') + m_outgoing.front();
    m_outgoing.erase(m_outgoing.begin());
    const bool hasMore = !m_outgoing.empty() || m_stopping;
    lock.unlock();
    const std::size_t size = text.size() - LWS_PRE;
    auto* bytes = reinterpret_cast<unsigned char*>(text.data()) + LWS_PRE;
    if (lws_write(m_connection, bytes, size, LWS_WRITE_TEXT) < static_cast<int>(size)) {
        return false;
    }
    if (hasMore) {
        lws_callback_on_writable(m_connection);
    }
    return true;
}

void ServiceLink::onClosed(const std::string& why)
{
    QOR_INFO("No link to the meeting service: {}", why);
    m_connection = nullptr;
    m_isOpen = false;
    if (m_untried.empty()) {
        // Failures in a row wait 200, 400, 800 and 1600 ms, then 3 s each time, until onOpened()
        // resets the pause. While addresses are left, there is no wait.
        m_pause = m_pause == 0ms ? 200ms : std::min<std::chrono::milliseconds>(m_pause * 2, LONGEST_PAUSE);
        m_nextAttempt = Clock::now() + m_pause;
    }
    m_listener.onLinkClosed();
}
