#pragma once

#include <deque>
#include <memory>
#include <nlohmann/json.hpp>
#include <openssl/ssl.h>
#include <string>

class LocalService;

/// A TLS connection that reads and writes bytes, written apart from the service so that both can't share a mistake.
class PlainConnection
{
public:
    /// Trusts the authority of this file alone, and wants this host name in the certificate.
    PlainConnection(unsigned short port, const std::string& authorityFile, const std::string& host = "localhost");

    bool isOpen() const { return m_isOpen; }
    void write(const std::string& bytes);
    std::string read(std::size_t count);            ///< exactly so many; empty when the connection ends first
    std::string readUntil(const std::string& mark); ///< with the mark
    bool hasData(int milliseconds);                 ///< false also stands for silence

private:
    bool fill();

    struct Release
    {
        void operator()(SSL* tls) const { SSL_free(tls); }
        void operator()(SSL_CTX* context) const { SSL_CTX_free(context); }
        void operator()(BIO* bio) const { BIO_free_all(bio); }
    };
    std::unique_ptr<SSL_CTX, Release> m_context;
    std::unique_ptr<BIO, Release> m_bio;
    std::string m_buffer;
    bool m_isOpen = false;
};

struct PlainResponse
{
    int status = 0; ///< 0 when no answer came
    std::string headers;
    std::string body;

    nlohmann::json json() const { return nlohmann::json::parse(body, nullptr, false); }
};

/// One HTTPS request on a connection of its own. Header lines end in "\r\n".
PlainResponse request(const LocalService& service, const std::string& verb, const std::string& path,
                      const std::string& body = {}, const std::string& headers = {});

/// The websocket as the protocol describes it.
class PlainClient
{
public:
    explicit PlainClient(const LocalService& service);

    /// Signs in with the demonstration password; gives the answer.
    nlohmann::json login(const std::string& account, const std::string& tenantId = {});

    void send(const nlohmann::json& frame);
    nlohmann::json receive();        ///< the next frame; null when the connection ended
    std::string receiveBytes();      ///< the next message as it came
    bool isSilent(int milliseconds); ///< nothing arrives for so long

    /// Calls a method and gives its result; events that come before are kept for event().
    nlohmann::json call(const std::string& method, const nlohmann::json& params);
    nlohmann::json rest(const std::string& verb, const std::string& url, const nlohmann::json& body = nullptr);

    /// A chat method; gives the event that answers it.
    nlohmann::json chat(const std::string& method, const std::string& answer, const nlohmann::json& params);

    /// The next event of this family, or of this name within a family; others before it are dropped.
    nlohmann::json event(const std::string& name);

    std::string userId;
    std::string token;

private:
    PlainConnection m_connection;
    std::deque<nlohmann::json> m_events;
    int m_lastId = 0;
};
