#include "websocket.h"

#include "namelookup.h"
#include "qorlogger.h"
#include "transsettings.h"

using namespace std::chrono_literals;

namespace Transport {

namespace {

constexpr auto PATIENCE_WITH_AN_ADDRESS = 3s; ///< while there are others to try

std::string text(const void* data, std::size_t size)
{
    const std::string all(static_cast<const char*>(data), data ? size : 0);
    return all.c_str(); // some sizes count the final zero
}

} // namespace

WebSocket::WebSocket(EventLoop& loop, const WebAddress& address, Listener& listener)
    : m_loop(loop)
    , m_address(address)
    , m_listener(&listener)
    , m_self(std::make_shared<WebSocket*>(this))
    , m_retry(loop)
{
    const std::weak_ptr<WebSocket*> weak = m_self;
    lookUpName(address.host, [weak, inbox = loop.inbox()](const std::vector<std::string>& addresses) {
        inbox->post([weak, addresses] {
            const auto self = weak.lock();
            if (!self) {
                return;
            }
            (*self)->m_untried.assign(addresses.rbegin(), addresses.rend());
            (*self)->tryNext("the host name was not found");
        });
    });
}

WebSocket::~WebSocket()
{
    abandon();
}

/// From here on the connection ends by itself and is no longer ours.
void WebSocket::abandon()
{
    if (!m_connection) {
        return;
    }
    lws_set_opaque_user_data(m_connection, nullptr);
    if (m_isOpen) {
        lws_callback_on_writable(m_connection); // says farewell there
    }
    lws_set_timeout(m_connection, PENDING_TIMEOUT_CLOSE_SEND, m_isOpen ? 1 : LWS_TO_KILL_ASYNC);
    m_connection = nullptr;
}

void WebSocket::tryNext(const std::string& reason)
{
    abandon();
    if (m_untried.empty()) {
        return end(reason);
    }
    const std::string host = m_address.hostAndPort();
    const std::string numeric = std::move(m_untried.back());
    m_untried.pop_back();
    lws_client_connect_info info{};
    info.context = m_loop.context();
    info.vhost = m_loop.host();
    info.address = numeric.c_str();
    info.port = m_address.port;
    info.path = m_address.path.c_str();
    info.host = host.c_str(); // the certificate is checked against it
    info.ssl_connection = LCCSCF_USE_SSL | LCCSCF_HTTP_NO_FOLLOW_REDIRECT;
    info.alpn = "http/1.1";
    info.opaque_user_data = this;
    m_isStarting = true;
    m_connection = lws_client_connect_via_info(&info);
    m_isStarting = false;
    if (!m_connection) {
        m_retry.start(0s, [this] { tryNext("no connection could be started"); });
    } else if (!m_untried.empty()) {
        m_retry.start(PATIENCE_WITH_AN_ADDRESS, [this] { tryNext({}); });
    }
}

void WebSocket::send(const std::string& text)
{
    if (!m_connection || text.empty()) {
        return;
    }
    if (m_backlog > transSettings().largestBacklog) {
        abandon();
        m_outgoing.clear();
        return m_retry.start(0s, [this] { end("the server doesn't read"); });
    }
    m_outgoing.push_back(std::string(LWS_PRE, '\0') + text);
    m_backlog += m_outgoing.back().size();
    lws_callback_on_writable(m_connection);
}

int WebSocket::onEvent(lws* connection, lws_callback_reasons reason, void* user, void* data, std::size_t size)
{
    int result = 0;
    EventLoop::runSafely([&] { result = handle(connection, reason, user, data, size); });
    return result;
}

int WebSocket::handle(lws* connection, lws_callback_reasons reason, void* user, void* data, std::size_t size)
{
    // The other reasons may come without a real connection.
    const auto self = [&] { return static_cast<WebSocket*>(lws_get_opaque_user_data(connection)); };
    switch (reason) {
    case LWS_CALLBACK_OPENSSL_PERFORM_SERVER_CERT_VERIFICATION:
        if (!size && self()) {
            self()->noteCertificate(static_cast<X509_STORE_CTX*>(user));
        }
        return 0;
    case LWS_CALLBACK_CLIENT_ESTABLISHED:
        if (!self()) {
            return -1;
        }
        self()->m_isOpen = true;
        self()->m_retry.stop();
        self()->m_listener->onOpened();
        return 0;
    case LWS_CALLBACK_CLIENT_RECEIVE:
        if (self()) {
            self()->receive({static_cast<const char*>(data), size});
        }
        return 0;
    case LWS_CALLBACK_CLIENT_WRITEABLE:
        if (self()) {
            return self()->writeNext() ? 0 : -1;
        }
        lws_close_reason(connection, LWS_CLOSE_STATUS_NORMAL, nullptr, 0);
        return -1;
    case LWS_CALLBACK_CLIENT_CONNECTION_ERROR:
        if (self()) {
            self()->end(text(data, size));
        }
        return 0;
    case LWS_CALLBACK_WS_PEER_INITIATED_CLOSE:
    case LWS_CALLBACK_CLIENT_CLOSED:
    case LWS_CALLBACK_WSI_DESTROY:
        if (self()) {
            self()->end("the connection was broken");
        }
        return 0;
    default:
        return 0;
    }
}

void WebSocket::receive(std::string_view piece)
{
    m_hasHeard = true;
    const bool isWhole = lws_is_final_fragment(m_connection) && !lws_remaining_packet_payload(m_connection);
    const bool isBinary = lws_frame_is_binary(m_connection);
    if (isWhole && m_incoming.empty() && !m_isTooLarge) {
        return m_listener->onMessage(piece, isBinary);
    }

    m_isTooLarge = m_isTooLarge || m_incoming.size() + piece.size() > transSettings().largestMessage;
    if (!m_isTooLarge) {
        m_incoming.append(piece);
    } else {
        std::string().swap(m_incoming);
    }
    if (!isWhole) {
        return;
    }
    if (m_isTooLarge) {
        m_isTooLarge = false;
        QOR_ERROR("a message of more than {} bytes was dropped", transSettings().largestMessage);
        return;
    }
    const std::string message = std::move(m_incoming); // the listener may destroy this object
    m_incoming.clear();
    m_listener->onMessage(message, isBinary);
}

bool WebSocket::writeNext()
{
    if (m_outgoing.empty()) {
        return true;
    }
    auto frame = std::move(m_outgoing.front());
    m_outgoing.pop_front();
    m_backlog -= frame.size();
    const auto size = frame.size() - LWS_PRE;
    auto* content = reinterpret_cast<unsigned char*>(frame.data()) + LWS_PRE;
    if (lws_write(m_connection, content, size, LWS_WRITE_TEXT) < static_cast<int>(size)) {
        return false;
    }
    if (!m_outgoing.empty()) {
        lws_callback_on_writable(m_connection);
    }
    return true;
}

void WebSocket::noteCertificate(X509_STORE_CTX* check)
{
    m_certificateFault = X509_verify_cert_error_string(X509_STORE_CTX_get_error(check));
}

/// Called once libwebsockets is done with the connection, or never had one.
void WebSocket::end(const std::string& reason)
{
    if (m_isStarting) {
        return; // the start tells it by its result
    }
    if (m_connection) {
        lws_set_opaque_user_data(m_connection, nullptr);
    }
    m_connection = nullptr;
    if (!m_isOpen && !m_untried.empty()) {
        return m_retry.start(0s, [this] { tryNext({}); });
    }
    m_retry.stop();
    if (m_certificateFault.empty()) {
        return m_listener->onClosed(reason);
    }
    QOR_ERROR("the certificate of {} is refused: {}", m_address.hostAndPort(), m_certificateFault);
    m_listener->onClosed("its certificate is refused");
}

} // namespace Transport
