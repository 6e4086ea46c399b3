/*
 * Serves HTTPS and websocket on one loopback port, plus plain HTTP for signing on. Each start
 * creates a Run with its own io_context and thread. That run sorts an accepted socket by its first
 * byte into a Connection or a SignOnConnection, which hands requests to the listener and writes
 * back the answers. Calls from other threads reach the connections as work posted to the run's
 * thread, so the connections need no locks; the mutex guards what outlives a run and which run is
 * current. A certificate must be set before the first TLS client arrives.
 */
#ifdef __SANITIZE_THREAD__
#define BOOST_ASIO_DISABLE_FENCED_BLOCK // the thread sanitizer doesn't know fences; the locks around them it does
#endif

#include "socketserver.h"

#include <atomic>
#include <boost/asio/post.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/write.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <deque>
#include <fcntl.h>
#include <locale>
#include <mutex>
#include <optional>
#include <sstream>
#include <thread>

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
namespace websocket = beast::websocket;
using boost::system::error_code;
using tcp = asio::ip::tcp;

namespace {

constexpr std::size_t READ_SIZE = 64 * 1024;
// 268435456 bytes, for an HTTP body and a websocket message alike; Beast's own defaults are much
// smaller.
constexpr std::uint64_t LARGEST_BODY = 256 * 1024 * 1024;

/// While it is shut, whatever wants to leave the server waits.
class Gate
{
public:
    // The timer is set to a moment that never comes, so a waiter wakes only when setShut(false)
    // cancels the wait.
    explicit Gate(asio::io_context& io)
        : m_timer(io, asio::steady_timer::time_point::max())
    {
    }

    bool isShut() const { return m_shut; }

    // Opening cancels the timer, which wakes all waiters; they run afterwards from the io_context,
    // not inside this call. The flag is a plain bool, so this belongs on the run's thread, or
    // before that thread starts.
    void setShut(bool shut)
    {
        m_shut = shut;
        if (!shut) {
            m_timer.cancel();
        }
    }

    // The error code is ignored because cancellation is the expected way to wake. If the run ends
    // first, the work is destroyed without being called.
    template<class Work>
    void whenOpen(Work work)
    {
        m_timer.async_wait([work = std::move(work)](error_code) mutable { work(); });
    }

private:
    asio::steady_timer m_timer;
    bool m_shut = false;
};

/// A TCP socket whose writing the gate holds back, below TLS, so that a silent server is silent in every way.
class GatedSocket
{
public:
    using next_layer_type = tcp::socket;
    using lowest_layer_type = tcp::socket::lowest_layer_type;
    using executor_type = tcp::socket::executor_type;

    GatedSocket(tcp::socket&& socket, Gate& gate)
        : m_socket(std::move(socket))
        , m_gate(&gate)
    {
    }

    executor_type get_executor() { return m_socket.get_executor(); }
    next_layer_type& next_layer() { return m_socket; }
    const next_layer_type& next_layer() const { return m_socket; }
    lowest_layer_type& lowest_layer() { return m_socket.lowest_layer(); }

    // Reading isn't held back: a silent server still takes in what its open connections send.
    template<class Buffers, class Handler>
    void async_read_some(const Buffers& buffers, Handler&& handler)
    {
        m_socket.async_read_some(buffers, std::forward<Handler>(handler));
    }

    // The gate is asked at each partial write, so a long message can stop midway. A waiting write
    // holds its handler, and through it the connection, so "this" stays valid until the gate
    // opens. If the connection has ended by then, the write fails on the closed socket and the
    // handler gets the error.
    template<class Buffers, class Handler>
    void async_write_some(const Buffers& buffers, Handler&& handler)
    {
        if (!m_gate->isShut()) {
            return (void)m_socket.async_write_some(buffers, std::forward<Handler>(handler));
        }
        m_gate->whenOpen([this, buffers, handler = std::forward<Handler>(handler)]() mutable {
            m_socket.async_write_some(buffers, std::move(handler));
        });
    }

    /// What ends a websocket looks for this.
    template<class Handler>
    friend void async_teardown(beast::role_type role, GatedSocket& socket, Handler&& handler)
    {
        websocket::async_teardown(role, socket.m_socket, std::forward<Handler>(handler));
    }

private:
    tcp::socket m_socket;
    Gate* m_gate;
};

using Stream = websocket::stream<beast::ssl_stream<GatedSocket>>;

std::string lowerCase(beast::string_view text)
{
    std::string lower(text);
    for (char& letter : lower) {
        letter = std::tolower(letter, std::locale::classic()); // In Turkish, "I" isn't the capital of "i".
    }
    return lower;
}

// The verb and the header names are lowered so that the listener can compare them directly: "GET"
// becomes "get". When a header comes twice, the later value replaces the earlier one.
HttpRequest plainRequest(http::request<http::string_body>&& message)
{
    HttpRequest request;
    request.verb = lowerCase(message.method_string());
    request.target = std::string(message.target());
    for (const auto& field : message) {
        request.headers[lowerCase(field.name_string())] = std::string(field.value());
    }
    request.body = std::move(message.body());
    return request;
}

/// A response as it leaves. Copies share its bytes.
class Outgoing
{
public:
    // The header announces the full length, and only then is the size halved for a response that
    // breaks off. A body of 10 bytes goes out as 5 under a Content-Length of 10, so the client can
    // tell that it is incomplete.
    Outgoing(const HttpResponse& response, bool keepAlive)
        : m_body(response.body)
        , m_size(m_body.size())
    {
        http::response<http::empty_body> message{static_cast<http::status>(response.status), 11};
        for (const auto& [name, value] : response.headers) {
            message.set(name, value);
        }
        message.keep_alive(keepAlive);
        message.content_length(m_size);
        std::ostringstream text;
        text << message.base();
        m_header = std::make_shared<const std::string>(text.str());
        m_size /= response.breaksOff ? 2 : 1;
    }

    // Each buffer gets the smaller of the piece's size and what is left. With 5 bytes to send and
    // pieces of 4 and 6, the buffers hold 4 and 1; a later piece would add an empty one. The
    // buffers only point at the shared bytes, so a copy of this object must live until the write
    // is done.
    std::vector<asio::const_buffer> buffers() const
    {
        std::vector<asio::const_buffer> all{asio::buffer(*m_header)};
        std::size_t left = m_size;
        for (const auto& piece : m_body.pieces) {
            all.push_back(asio::buffer(*piece, left));
            left -= all.back().size();
        }
        return all;
    }

private:
    std::shared_ptr<const std::string> m_header;
    Content m_body;
    std::size_t m_size; ///< of what leaves of the body
};

// One TLS client, from the handshake to the end. It reads a request, waits for the answer and
// reads the next, until a request for /websocket turns it into a message stream for good. Pending
// operations hold a shared_ptr to it; while an answer is awaited and nothing is pending, the run's
// table keeps it alive.
class Connection : public std::enable_shared_from_this<Connection>
{
public:
    struct Message
    {
        enum Kind { Text, Binary, Farewell } kind;
        std::string bytes;
    };

    Connection(tcp::socket&& socket, Gate& gate, std::shared_ptr<asio::ssl::context> certificate,
               SocketServer::Listener& listener, SocketServer::Peer peer, std::function<void()> onEnd)
        : m_certificate(std::move(certificate))
        , m_stream(GatedSocket(std::move(socket), gate), *m_certificate)
        , m_listener(listener)
        , m_peer(peer)
        , m_onEnd(std::move(onEnd))
    {
    }

    void start()
    {
        m_stream.next_layer().async_handshake(asio::ssl::stream_base::server,
                                              [self = shared_from_this()](error_code error) {
                                                  if (error) {
                                                      return self->end();
                                                  }
                                                  self->readRequest();
                                              });
    }

    // A message stays at the front of the queue until its write is done. A size of 1 after the
    // push therefore means that no write is under way and this call must start one; otherwise the
    // running write goes on to the next message. Beast allows only one write at a time. Before the
    // upgrade, messages just wait.
    void send(Message message, std::size_t pieceSize)
    {
        m_pieceSize = pieceSize;
        m_queue.push_back(std::move(message));
        if (m_queue.size() == 1 && m_isWebsocket) {
            writeNext();
        }
    }

    /// Breaks the connection; what waits on it comes back with an error and lets it go.
    void end()
    {
        // A read and a write may both fail at the same break, and each calls this. The flag lets
        // only the first through, so onClosed and onEnd run once.
        if (m_ended) {
            return;
        }
        m_ended = true;
        error_code ignored;
        // A program that a test has started meanwhile holds the socket too, so closing alone would tell nobody.
        beast::get_lowest_layer(m_stream).shutdown(tcp::socket::shutdown_both, ignored);
        beast::get_lowest_layer(m_stream).close(ignored);
        if (m_isWebsocket) {
            m_listener.onClosed(m_peer);
        }
        // This takes the connection out of the run's table, so the caller must hold a reference of
        // its own until end() returns.
        m_onEnd();
    }

private:
    void readRequest()
    {
        // A parser serves a single message, so each request gets a fresh one. The buffer is kept,
        // since it may already hold the first bytes of the next request.
        m_parser.emplace();
        m_parser->body_limit(LARGEST_BODY);
        http::async_read_header(m_stream.next_layer(), m_buffer, *m_parser,
                                [self = shared_from_this()](error_code error, std::size_t) {
                                    if (error) {
                                        return self->end();
                                    }
                                    if (beast::iequals(self->m_parser->get()[http::field::expect], "100-continue")) {
                                        self->askForBody();
                                    } else {
                                        self->readBody();
                                    }
                                });
    }

    /// Some clients send a large body only once it is asked for.
    void askForBody()
    {
        // Static, because the write still reads from it after this method has returned.
        static const std::string go = "HTTP/1.1 100 Continue\r\n\r\n";
        asio::async_write(m_stream.next_layer(), asio::buffer(go),
                          [self = shared_from_this()](error_code error, std::size_t) {
                              if (error) {
                                  return self->end();
                              }
                              self->readBody();
                          });
    }

    void readBody()
    {
        m_buffer.reserve(READ_SIZE); // Beast reads no more at once than the buffer has room for.
        http::async_read(m_stream.next_layer(), m_buffer, *m_parser,
                         [self = shared_from_this()](error_code error, std::size_t) {
                             if (error) {
                                 return self->end();
                             }
                             self->handleRequest();
                         });
    }

    void handleRequest()
    {
        auto message = m_parser->release();
        if (websocket::is_upgrade(message) && message.target() == "/websocket") {
            return upgrade(std::move(message));
        }
        const bool keepAlive = message.keep_alive();
        // The answer may come at once or later; the weak pointer drops it if the connection is
        // gone by then. It must be given on the run's thread, as respond() uses the stream without
        // a lock. No further request is read meanwhile, so answers leave in the order of the
        // requests.
        m_listener.onHttp(plainRequest(std::move(message)),
                          [weak = weak_from_this(), keepAlive](const HttpResponse& response) {
                              if (auto self = weak.lock()) {
                                  self->respond(response, keepAlive);
                              }
                          });
    }

    void respond(const HttpResponse& response, bool keepAlive)
    {
        const Outgoing message(response, keepAlive);
        // After a body cut short the connection must end even if the client wanted to keep it, or
        // the client would take the next response for the rest of this body. The captured message
        // keeps the bytes alive during the write.
        asio::async_write(m_stream.next_layer(), message.buffers(),
                          [self = shared_from_this(), message,
                           goesOn = keepAlive && !response.breaksOff](error_code error, std::size_t) {
                              if (error || !goesOn) {
                                  return self->end();
                              }
                              self->readRequest();
                          });
    }

    void upgrade(http::request<http::string_body>&& message)
    {
        m_stream.read_message_max(LARGEST_BODY);
        auto kept = std::make_shared<http::request<http::string_body>>(std::move(message));
        m_stream.async_accept(*kept, [self = shared_from_this(), kept](error_code error) {
            if (error) {
                return self->end();
            }
            self->m_isWebsocket = true;
            // The peer number exists before the handshake, so messages may have been queued
            // already. send() didn't write them, as this wasn't a websocket yet.
            if (!self->m_queue.empty()) {
                self->writeNext();
            }
            self->readFrame();
        });
    }

    void readFrame()
    {
        m_stream.async_read(m_buffer, [self = shared_from_this()](error_code error, std::size_t) {
            if (error) {
                return self->end();
            }
            const std::string text = beast::buffers_to_string(self->m_buffer.data());
            // Without this, the next message would be appended to the one just handled.
            self->m_buffer.consume(self->m_buffer.size());
            self->m_listener.onText(self->m_peer, text);
            if (!self->m_ended) {
                self->readFrame();
            }
        });
    }

    void writeNext()
    {
        // The reference stays valid while further messages are queued, since push_back on a deque
        // moves no elements. The write reads these bytes until its handler pops them.
        const Message& message = m_queue.front();
        // A farewell isn't popped, so whatever is queued behind it never leaves. The connection
        // ends whether or not the closing handshake succeeds.
        if (message.kind == Message::Farewell) {
            m_stream.async_close(websocket::close_code::normal,
                                 [self = shared_from_this()](error_code) { self->end(); });
            return;
        }
        m_stream.auto_fragment(m_pieceSize > 0);
        // Beast accepts no write buffer below 8 bytes, so a piece size of 3 is raised to 8. With
        // 100, a message of 250 bytes leaves in frames of 100, 100 and 50. Zero means no splitting
        // and Beast's default of 4096.
        m_stream.write_buffer_bytes(m_pieceSize > 0 ? std::max<std::size_t>(m_pieceSize, 8) : 4096);
        m_stream.binary(message.kind == Message::Binary);
        m_stream.async_write(asio::buffer(message.bytes), [self = shared_from_this()](error_code error, std::size_t) {
            if (error) {
                return self->end();
            }
            self->m_queue.pop_front();
            if (!self->m_queue.empty()) {
                self->writeNext();
            }
        });
    }

    // Declared before the stream, which is built from it and must be destroyed first.
    std::shared_ptr<asio::ssl::context> m_certificate;
    Stream m_stream;
    SocketServer::Listener& m_listener;
    const SocketServer::Peer m_peer;
    std::function<void()> m_onEnd;
    beast::flat_buffer m_buffer;
    std::optional<http::request_parser<http::string_body>> m_parser;
    std::deque<Message> m_queue;
    std::size_t m_pieceSize = 0;
    bool m_isWebsocket = false;
    bool m_ended = false;
};

/// One request without TLS. A browser doesn't know our authority, so the page on which people sign in comes this way;
/// nothing else does.
class SignOnConnection : public std::enable_shared_from_this<SignOnConnection>
{
public:
    SignOnConnection(tcp::socket&& socket, SocketServer::Listener& listener)
        : m_socket(std::move(socket))
        , m_listener(listener)
    {
    }

    void start()
    {
        http::async_read(m_socket, m_buffer, m_request, [self = shared_from_this()](error_code error, std::size_t) {
            if (error) {
                return;
            }
            if (!self->m_request.target().starts_with("/sso/")) {
                return self->respond({403, {}, "Only with https."});
            }
            // The answer holds a strong pointer, unlike that of a Connection: no table lists this
            // object, so only the callbacks keep it alive until the response is written.
            self->m_listener.onHttp(plainRequest(std::move(self->m_request)),
                                    [self](const HttpResponse& response) { self->respond(response); });
        });
    }

private:
    void respond(const HttpResponse& response)
    {
        const Outgoing message(response, false);
        asio::async_write(m_socket, message.buffers(), [self = shared_from_this(), message](error_code, std::size_t) {
            error_code ignored;
            self->m_socket.shutdown(tcp::socket::shutdown_send, ignored);
        });
    }

    tcp::socket m_socket;
    SocketServer::Listener& m_listener;
    beast::flat_buffer m_buffer;
    http::request<http::string_body> m_request;
};

} // namespace

struct SocketServer::Settings
{
    std::mutex mutex; ///< guards what follows, and which run is the current one
    unsigned short port = 0;
    std::shared_ptr<asio::ssl::context> certificate;
    bool silent = false;
    // Atomic because posted work reads it on the run's thread without taking the mutex.
    std::atomic<std::size_t> pieceSize = 0;
    // Counts on across runs, so a number from an earlier run doesn't name a new connection: after
    // peers 1 to 3, a restarted server goes on with 4. Zero is never given out.
    Peer lastPeer = 0;

    /// Bound and never listening: keeps the port ours while the server is stopped.
    asio::io_context io;
    tcp::acceptor reservation{io};
};

/// From a start to a stop. Everything but the context is touched by the run's own thread alone.
struct SocketServer::Run
{
    // start() holds the mutex meanwhile, so the settings can be read here. Everything is set up
    // before the thread exists and needs no posting. If the port can't be bound, this throws
    // before there is a thread to join.
    Run(Settings& settings, Listener& listener)
        : settings(settings)
        , listener(listener)
        , gate(io)
        , acceptor(io)
    {
        acceptor.open(tcp::v4());
        fcntl(acceptor.native_handle(), F_SETFD, FD_CLOEXEC); // A program started from here must not keep the port.
        // The reservation is bound to the same address and port, which both sockets have to allow.
        acceptor.set_option(tcp::acceptor::reuse_address(true));
        acceptor.bind({asio::ip::address_v4::loopback(), settings.port});
        acceptor.listen();
        gate.setShut(settings.silent);
        accept();
        thread = std::thread([this] { io.run(); });
    }

    // The closing is posted so that it happens on the run's thread, after work posted earlier. The
    // join then waits for a handler still running. A thread can't join itself, so the last
    // reference must not be dropped from a listener's callback.
    ~Run()
    {
        asio::post(io, [this] {
            error_code ignored;
            acceptor.close(ignored);
            endAll();
            io.stop();
        });
        thread.join();
    }

    void accept()
    {
        acceptor.async_accept([this](error_code error, tcp::socket socket) {
            // Closing the acceptor ends the loop; after another error it goes on to the next
            // client.
            if (error == asio::error::operation_aborted || !acceptor.is_open()) {
                return;
            }
            if (!error) {
                open(std::move(socket));
            }
            accept();
        });
    }

    /// The first byte tells whether the client speaks TLS.
    void open(tcp::socket&& socket)
    {
        constexpr char TLS_HANDSHAKE = 0x16;
        auto fresh = std::make_shared<tcp::socket>(std::move(socket));
        // Peeking leaves the byte in the socket for the TLS handshake or the HTTP parser to read.
        // A plain request starts with a letter, such as the G (0x47) of GET, and so goes to the
        // sign-on side. A client that hangs up without sending anything is dropped here.
        fresh->async_wait(tcp::socket::wait_read, [this, fresh](error_code error) {
            char first = 0;
            if (!error) {
                fresh->receive(asio::buffer(&first, 1), tcp::socket::message_peek, error);
            }
            if (error) {
                return;
            }
            if (first == TLS_HANDSHAKE) {
                openSecure(std::move(*fresh));
            } else {
                std::make_shared<SignOnConnection>(std::move(*fresh), listener)->start();
            }
        });
    }

    void openSecure(tcp::socket&& socket)
    {
        error_code ignored;
        socket.set_option(tcp::no_delay(true), ignored);
        // The lock covers just the number and the certificate. The connection keeps its own
        // reference to the certificate, so replacing it later affects new connections alone. It
        // must not be null, as the constructor of Connection dereferences it.
        std::unique_lock lock(settings.mutex);
        const Peer peer = ++settings.lastPeer;
        auto certificate = settings.certificate;
        lock.unlock();
        auto connection = std::make_shared<Connection>(std::move(socket), gate, std::move(certificate), listener, peer,
                                                       [this, peer] { connections.erase(peer); });
        connections[peer] = connection;
        connection->start();
    }

    void endAll()
    {
        // A copy, because end() erases the connection from the table, which would invalidate the
        // loop's iterator. The copy also keeps each connection alive during its end().
        const auto ending = connections;
        for (const auto& [peer, connection] : ending) {
            connection->end();
        }
    }

    Settings& settings;
    Listener& listener;
    // One thread runs this context, which the hint tells Asio. It is declared before the gate, the
    // acceptor and the connections, which use it and must be destroyed first.
    asio::io_context io{1};
    Gate gate;
    tcp::acceptor acceptor;
    std::map<Peer, std::shared_ptr<Connection>> connections;
    std::thread thread;
};

SocketServer::SocketServer(Listener& listener, unsigned short port)
    : m_listener(listener)
    , m_settings(std::make_unique<Settings>())
{
    auto& reservation = m_settings->reservation;
    reservation.open(tcp::v4());
    reservation.set_option(tcp::acceptor::reuse_address(true));
    reservation.bind({asio::ip::address_v4::loopback(), port});
    // With port 0 the system has chosen one. Storing the real number makes every run bind that
    // same port.
    m_settings->port = reservation.local_endpoint().port();
}

SocketServer::~SocketServer()
{
    stop();
}

unsigned short SocketServer::port() const
{
    // Needs no lock, since the port is set in the constructor alone.
    return m_settings->port;
}

void SocketServer::setCertificate(const std::string& certificatePem, const std::string& keyPem)
{
    // The context is built before the lock is taken. If the PEM text is bad, this throws and the
    // former certificate stays in use.
    auto context = std::make_shared<asio::ssl::context>(asio::ssl::context::tls_server);
    context->use_certificate_chain(asio::buffer(certificatePem));
    context->use_private_key(asio::buffer(keyPem), asio::ssl::context::pem);
    std::lock_guard lock(m_settings->mutex);
    m_settings->certificate = std::move(context);
}

void SocketServer::start()
{
    std::lock_guard lock(m_settings->mutex);
    if (!m_run) {
        m_run = std::make_shared<Run>(*m_settings, m_listener);
    }
}

void SocketServer::stop()
{
    // The run is taken out under the lock but destroyed after it is released. Its destructor waits
    // for the run's thread, which may itself need the mutex in openSecure() or inRun(); holding it
    // here would block both for good. Without a run, nothing happens.
    std::unique_lock lock(m_settings->mutex);
    auto ending = std::move(m_run);
    m_run.reset();
    lock.unlock();
    ending.reset();
}

// Without a current run the work is dropped. The raw pointer is enough: the work can only execute
// on the run's thread, and the run's destructor joins that thread before anything is destroyed.
// The mutex keeps stop() from taking the run away between the check and the post.
void SocketServer::inRun(std::function<void(Run&)> work)
{
    std::lock_guard lock(m_settings->mutex);
    if (m_run) {
        asio::post(m_run->io, [run = m_run.get(), work = std::move(work)] { work(*run); });
    }
}

void SocketServer::send(Peer peer, std::string bytes, bool binary)
{
    inRun([peer, bytes = std::move(bytes), binary, this](Run& run) {
        const auto found = run.connections.find(peer);
        // A peer that has ended meanwhile is no error; the message is dropped.
        if (found != run.connections.end()) {
            found->second->send({binary ? Connection::Message::Binary : Connection::Message::Text, bytes},
                                m_settings->pieceSize);
        }
    });
}

void SocketServer::close(Peer peer)
{
    inRun([peer](Run& run) {
        const auto found = run.connections.find(peer);
        if (found != run.connections.end()) {
            // Queued like a message, so what was sent earlier leaves before the closing handshake
            // starts.
            found->second->send({Connection::Message::Farewell, {}}, 0);
        }
    });
}

void SocketServer::closeAll()
{
    // Breaks the connections at once, without a closing handshake and without waiting for queued
    // messages.
    inRun([](Run& run) { run.endAll(); });
}

void SocketServer::setSilent(bool silent)
{
    {
        // Stored for later runs, then applied to the current one. The inner block releases the
        // mutex before inRun() locks it again, since it isn't recursive.
        std::lock_guard lock(m_settings->mutex);
        m_settings->silent = silent;
    }
    inRun([silent](Run& run) { run.gate.setShut(silent); });
}

void SocketServer::setPieceSize(std::size_t bytes)
{
    m_settings->pieceSize = bytes;
}

void SocketServer::later(std::chrono::milliseconds delay, std::function<void()> work)
{
    inRun([delay, work = std::move(work)](Run& run) {
        // The handler holds the timer, which would otherwise be destroyed, and its wait cancelled,
        // as soon as this returns. Work still waiting when the run stops isn't done.
        auto timer = std::make_shared<asio::steady_timer>(run.io, delay);
        timer->async_wait([timer, work](error_code error) {
            if (!error) {
                work();
            }
        });
    });
}
