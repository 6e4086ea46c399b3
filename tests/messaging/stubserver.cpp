/*
 * Serves HTTPS on a free local port, with a certificate from an authority made for this run. One
 * thread accepts connections and starts another for each, which reads a request up to the end of
 * its head, calls the test's answer function and writes the returned bytes. The destructor ends
 * the accepting first and then joins the connection threads.
 */
#include "stubserver.h"

#include "certificates.h"

#include <arpa/inet.h>
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <stdexcept>
#include <sys/socket.h>
#include <unistd.h>

namespace {

/// One authority for the life of the program, named to the clients.
const Authority& authority()
{
    struct Folder
    {
        Folder()
        {
            // The path already holds its template, since member initialisers run before the
            // constructor's body; mkdtemp completes it in place.
            if (!mkdtemp(path.data())) {
                throw std::runtime_error("no temporary folder");
            }
        }
        ~Folder() { std::filesystem::remove_all(path); }
        std::string path = std::filesystem::temp_directory_path().string() + "/stubserver-XXXXXX";
    };
    // Made before the authority and so removed after it.
    static const Folder folder;
    static const Authority authority = [] {
        Authority made(folder.path);
        // OpenSSL takes its default certificates from here, so this has to be set before a client
        // loads them.
        setenv("SSL_CERT_FILE", made.file().c_str(), 1);
        return made;
    }();
    return authority;
}

template<class Type, class Read>
auto fromPem(const std::string& pem, Read read)
{
    // The BIO reads from pem without a copy, so pem must outlive it.
    const std::unique_ptr<BIO, decltype(&BIO_free)> source(BIO_new_mem_buf(pem.data(), int(pem.size())), BIO_free);
    return read(source.get(), nullptr, nullptr, nullptr);
}

} // namespace

struct StubServer::Context
{
    Context()
    {
        // Must match the name in host(), or clients refuse the certificate.
        const auto issued = authority().issue("DNS:localhost");
        X509* certificate = fromPem<X509>(issued.certificatePem, PEM_read_bio_X509);
        EVP_PKEY* key = fromPem<EVP_PKEY>(issued.keyPem, PEM_read_bio_PrivateKey);
        SSL_CTX_use_certificate(ssl.get(), certificate);
        SSL_CTX_use_PrivateKey(ssl.get(), key);
        // The SSL_CTX holds its own references; these two are ours to release.
        X509_free(certificate);
        EVP_PKEY_free(key);
    }

    std::unique_ptr<SSL_CTX, decltype(&SSL_CTX_free)> ssl{SSL_CTX_new(TLS_server_method()), SSL_CTX_free};
};

StubServer::StubServer(Answer answer)
    : m_answer(std::move(answer))
    , m_context(std::make_unique<Context>())
    , m_listener(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0))
{
    // Writing to a client that has gone would otherwise end the whole program.
    std::signal(SIGPIPE, SIG_IGN);
    // The port stays 0, so the system picks a free one and getsockname tells which.
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t length = sizeof address;
    if (bind(m_listener, reinterpret_cast<sockaddr*>(&address), length) || listen(m_listener, 100) ||
        getsockname(m_listener, reinterpret_cast<sockaddr*>(&address), &length)) {
        throw std::runtime_error("no port for the stub server");
    }
    m_port = ntohs(address.sin_port);
    m_thread = std::thread([this] { accept(); });
}

StubServer::~StubServer()
{
    // Wakes the blocked accept with an error. The descriptor is closed only after the join, so
    // that its number can't be reused under the thread; after the join nobody adds to
    // m_connections either.
    shutdown(m_listener, SHUT_RDWR);
    m_thread.join();
    close(m_listener);
    for (auto& connection : m_connections) {
        connection.join();
    }
}

std::string StubServer::page(const std::string& body, const std::string& status)
{
    return "HTTP/1.1 " + status + "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
}

void StubServer::accept()
{
    for (int socket; (socket = ::accept(m_listener, nullptr, nullptr)) >= 0;) {
        m_connections.emplace_back([this, socket] { serve(socket); });
    }
}

void StubServer::serve(int socket)
{
    const std::unique_ptr<SSL, decltype(&SSL_free)> ssl(SSL_new(m_context->ssl.get()), SSL_free);
    SSL_set_fd(ssl.get(), socket);
    std::string text;
    char block[16384];
    // A failed handshake gives 0 or less, which skips the reading and the answer.
    int length = SSL_accept(ssl.get());
    auto end = std::string::npos;
    while (length > 0 && end == std::string::npos) {
        length = SSL_read(ssl.get(), block, sizeof block);
        text.append(block, std::size_t(std::max(0, length)));
        end = text.find("\r\n\r\n");
    }
    if (end != std::string::npos) {
        // For "GET /a?b HTTP/1.1" the first space is at 3 and the next at 8, so the path is the 8
        // - 3 - 1 = 4 characters from 4 on: "/a?b".
        const auto verb = text.find(' ');
        const std::string answer = m_answer(
            {text.substr(verb + 1, text.find(' ', verb + 1) - verb - 1), text.substr(0, end), text.substr(end + 4)});
        SSL_write(ssl.get(), answer.data(), int(answer.size()));
    }
    close(socket);
}
