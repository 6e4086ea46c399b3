/*
 * Talks to the local service over TLS, with plain HTTP requests or a websocket that carries JSON.
 * Bytes rise through layers: fill() appends what arrives to one buffer, read() and readUntil() cut
 * pieces from it, receiveBytes() joins frames into a message, and receive() unpacks that into
 * JSON. call() waits for the result with its own id and queues the frames that come before it;
 * event() takes from that queue first, then from the connection. A lost connection shows as an
 * empty string below, and as a null value above.
 */
#include "support/plainclient.h"

#include "localservice.h"

#include <openssl/evp.h>
#include <openssl/x509v3.h>
#include <poll.h>
#include <stdexcept>
#include <sys/socket.h>
#include <zlib.h>

using nlohmann::json;

namespace {

constexpr int PATIENCE = 10000; // ms; a test that waits so long has failed

std::string sha256(const std::string& text)
{
    unsigned char digest[32];
    EVP_Digest(text.data(), text.size(), digest, nullptr, EVP_sha256(), nullptr);
    std::string hex;
    for (const unsigned char byte : digest) {
        char pair[3];
        std::snprintf(pair, sizeof pair, "%02x", byte);
        hex += pair;
    }
    return hex;
}

// Each turn yields up to 16384 bytes. Input that is cut short or damaged stops the loop with
// another state than Z_STREAM_END, and gives an empty string instead of half a text.
std::string inflateWhole(const std::string& packed)
{
    z_stream stream = {};
    inflateInit(&stream);
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
    stream.avail_in = static_cast<uInt>(packed.size());
    std::string text;
    int state = Z_OK;
    while (state == Z_OK) {
        char piece[16384];
        stream.next_out = reinterpret_cast<Bytef*>(piece);
        stream.avail_out = sizeof piece;
        state = inflate(&stream, Z_NO_FLUSH);
        text.append(piece, sizeof piece - stream.avail_out);
    }
    inflateEnd(&stream);
    return state == Z_STREAM_END ? text : std::string();
}

} // namespace

PlainConnection::PlainConnection(unsigned short port, const std::string& authorityFile, const std::string& host)
    : m_context(SSL_CTX_new(TLS_client_method()))
{
    SSL_CTX_load_verify_locations(m_context.get(), authorityFile.c_str(), nullptr);
    SSL_CTX_set_verify(m_context.get(), SSL_VERIFY_PEER, nullptr);
    m_bio.reset(BIO_new_ssl_connect(m_context.get()));
    BIO_set_conn_hostname(m_bio.get(), ("127.0.0.1:" + std::to_string(port)).c_str());
    SSL* tls = nullptr;
    BIO_get_ssl(m_bio.get(), &tls);
    // The connection goes to an address, so the name must be given apart: once to tell the server
    // which host is meant, once to check its certificate against.
    SSL_set_tlsext_host_name(tls, host.c_str());
    SSL_set1_host(tls, host.c_str());
    m_isOpen = BIO_do_connect(m_bio.get()) == 1 && SSL_get_verify_result(tls) == X509_V_OK;
}

void PlainConnection::write(const std::string& bytes)
{
    if (BIO_write(m_bio.get(), bytes.data(), static_cast<int>(bytes.size())) != static_cast<int>(bytes.size())) {
        m_isOpen = false;
    }
}

bool PlainConnection::hasData(int milliseconds)
{
    // Bytes that TLS has already taken from the socket are invisible to poll(), which would wait
    // for them in vain.
    if (!m_buffer.empty() || BIO_pending(m_bio.get()) > 0) {
        return true;
    }
    pollfd waiting{static_cast<int>(BIO_get_fd(m_bio.get(), nullptr)), POLLIN, 0};
    return poll(&waiting, 1, milliseconds) == 1;
}

bool PlainConnection::fill()
{
    char piece[16384];
    int size = 0;
    do { // what arrives isn't always for us: TLS has messages of its own
        size = m_isOpen && hasData(PATIENCE) ? BIO_read(m_bio.get(), piece, sizeof piece) : 0;
    } while (size < 0 && BIO_should_retry(m_bio.get()));
    // A closed connection stays closed: later calls fail at once, though read() still hands out
    // what the buffer holds.
    if (size <= 0) {
        m_isOpen = false;
        return false;
    }
    m_buffer.append(piece, static_cast<std::size_t>(size));
    return true;
}

// Gives exactly that many bytes, or none if the connection ends before; those that did arrive stay
// in the buffer. A count of 0 gives an empty string too, without a failure.
std::string PlainConnection::read(std::size_t count)
{
    while (m_buffer.size() < count) {
        if (!fill()) {
            return {};
        }
    }
    const std::string bytes = m_buffer.substr(0, count);
    m_buffer.erase(0, count);
    return bytes;
}

std::string PlainConnection::readUntil(const std::string& mark)
{
    std::size_t end;
    while ((end = m_buffer.find(mark)) == std::string::npos) {
        if (!fill()) {
            return {};
        }
    }
    // The mark is part of the result, and what follows it stays buffered: for a blank line found
    // at 40, 44 bytes are taken and the body is left for the next read.
    return read(end + mark.size());
}

PlainResponse request(const LocalService& service, const std::string& verb, const std::string& path,
                      const std::string& body, const std::string& headers)
{
    PlainConnection connection(service.port(), service.authorityFile());
    // Each of the caller's headers must end with its own line break, as Content-Length follows
    // them directly.
    connection.write(verb + " " + path + " HTTP/1.1\r\nHost: localhost\r\nConnection: close\r\n" + headers +
                     "Content-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body);
    PlainResponse response;
    response.headers = connection.readUntil("\r\n\r\n");
    // "HTTP/1.1 200" has 12 characters, with the status in the last three. Anything shorter has
    // none to parse.
    if (response.headers.size() < 12) {
        return response;
    }
    response.status = std::stoi(response.headers.substr(9, 3));
    const auto length = response.headers.find("Content-Length: ");
    if (length != std::string::npos) {
        response.body = connection.read(std::stoul(response.headers.substr(length + 16)));
    }
    return response;
}

PlainClient::PlainClient(const LocalService& service)
    : m_connection(service.port(), service.authorityFile())
{
    // The key is fixed, so the one right answer to it is fixed as well and can be compared as
    // text.
    m_connection.write("GET /websocket HTTP/1.1\r\nHost: localhost\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n"
                       "Sec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\nSec-WebSocket-Version: 13\r\n\r\n");
    const std::string answer = m_connection.readUntil("\r\n\r\n");
    if (answer.find(" 101 ") == std::string::npos || answer.find("s3pPLMBiTxaQ9kYGzzhZRbK+xOo=") == std::string::npos) {
        throw std::runtime_error("no websocket: " + answer);
    }
    send({{"msg", "connect"}, {"version", "1"}, {"support", {"1"}}});
    if (receive().value("msg", "") != "connected") {
        throw std::runtime_error("not connected");
    }
}

// A refusal leaves userId and token as they were; the caller learns of it from the result.
json PlainClient::login(const std::string& account, const std::string& tenantId)
{
    const json result =
        call("login", json::array({{{"loginType", "PASSWORD"},
                                    {"user", account},
                                    {"tenantId", tenantId},
                                    {"password", {{"digest", sha256("harbour")}, {"algorithm", "sha-256"}}},
                                    {"extend", {{"serialNumber", "serial of " + account}}}}}));
    if (result["type"] == "SUCCESS") {
        userId = result["data"]["userId"];
        token = result["data"]["token"];
    }
    return result;
}

void PlainClient::send(const json& frame)
{
    const std::string text = frame.dump();
    // The length in one byte, or after a mark in two or eight.
    const int more = text.size() < 126 ? 0 : text.size() < 65536 ? 2 : 8;
    std::string header = "\x81";
    // The high bit says that a mask follows, as a client's frames need. For 300 bytes, this byte
    // is 0x80 | 126, and the loop then writes 0x01 and 0x2C, the high byte first.
    header += static_cast<char>(0x80 | (more == 0 ? text.size() : more == 2 ? 126 : 127));
    for (int byte = more - 1; byte >= 0; --byte) {
        header += static_cast<char>(text.size() >> 8 * byte);
    }
    const std::string mask = "\x11\x22\x33\x44";
    std::string masked = text;
    for (std::size_t i = 0; i < masked.size(); ++i) {
        masked[i] = static_cast<char>(masked[i] ^ mask[i % 4]);
    }
    m_connection.write(header + mask + masked);
}

std::string PlainClient::receiveBytes()
{
    std::string message;
    for (bool isLast = false; !isLast;) {
        const std::string head = m_connection.read(2);
        if (head.empty()) {
            return {};
        }
        // The server's frames have no mask, so this byte is the length itself, or 126 or 127 for a
        // longer one that follows. The bytes 0x01 and 0x2C make 1 << 8 | 44 = 300.
        std::uint64_t size = static_cast<unsigned char>(head[1]);
        if (size > 125) {
            const std::string longSize = m_connection.read(size == 126 ? 2 : 8);
            size = 0;
            for (const unsigned char byte : longSize) {
                size = size << 8 | byte;
            }
        }
        message += m_connection.read(size);
        isLast = (head[0] & 0x80) != 0;
    }
    return message;
}

json PlainClient::receive()
{
    const std::string bytes = receiveBytes();
    // What can't be parsed becomes a discarded value rather than an exception. Like null, it is no
    // object, which is what call() and event() test for.
    return bytes.empty() ? json() : json::parse(inflateWhole(bytes), nullptr, false);
}

bool PlainClient::isSilent(int milliseconds)
{
    return m_events.empty() && !m_connection.hasData(milliseconds);
}

json PlainClient::call(const std::string& method, const json& params)
{
    const std::string id = std::to_string(++m_lastId);
    send({{"msg", "method"}, {"id", id}, {"method", method}, {"params", params}});
    for (json frame = receive(); frame.is_object(); frame = receive()) {
        if (frame["msg"] == "result" && frame["id"] == id) {
            return frame;
        }
        // Events may overtake the result; they are kept in order for event().
        m_events.push_back(frame);
    }
    return {};
}

json PlainClient::rest(const std::string& verb, const std::string& url, const json& body)
{
    return call("quivvel", json::array({{{"type", verb}, {"url", url}, {"payload", body.dump()}}}));
}

json PlainClient::chat(const std::string& method, const std::string& answer, const json& params)
{
    call("quivvel",
         json::array({{{"type", "MQ_CHAT"}, {"payload", json{{"method", method}, {"params", params}}.dump()}}}));
    // The result only ends the call. The answer is an event, and is found even if it came first.
    return event(answer);
}

// Frames that don't match are dropped, so events must be asked for in the order in which they
// arrive.
json PlainClient::event(const std::string& name)
{
    while (true) {
        if (m_events.empty()) {
            m_events.push_back(receive());
        }
        const json frame = m_events.front();
        m_events.pop_front();
        if (!frame.is_object()) {
            return {};
        }
        const std::string full = frame["fields"]["eventName"];
        for (const json& event : frame["fields"]["args"]) {
            // The name may stand after the slash, as in "u1/state" for "state", or in the argument
            // itself. Without a slash, npos + 1 wraps to 0 and the whole name is compared.
            if (full.substr(full.find('/') + 1) == name || event.value("event", "") == name) {
                return event;
            }
        }
    }
}
