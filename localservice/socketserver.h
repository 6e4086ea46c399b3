#pragma once

#include "content.h"

#include <chrono>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>

struct HttpRequest
{
    std::string verb; ///< lower case
    std::string target;
    std::map<std::string, std::string> headers; ///< names in lower case
    std::string body;
};

struct HttpResponse
{
    int status = 200;
    std::map<std::string, std::string> headers;
    Content body;
    bool breaksOff = false; ///< the connection ends after half of the body
};

/// HTTPS and websocket on one port of the loopback, and the sign-on page without TLS. The listener is called on the
/// server's one thread; everything else may be called from any thread, and returns at once.
class SocketServer
{
public:
    using Peer = std::uint64_t; ///< one websocket connection

    struct Listener
    {
        virtual ~Listener() = default;
        virtual void onHttp(const HttpRequest& request, std::function<void(HttpResponse)> answer) = 0;
        virtual void onText(Peer peer, const std::string& text) = 0;
        virtual void onClosed(Peer peer) = 0;
    };

    /// Takes the port (0: a free one) and keeps it until the end, whether started or not.
    SocketServer(Listener& listener, unsigned short port);
    ~SocketServer();

    unsigned short port() const;
    void setCertificate(const std::string& certificatePem, const std::string& keyPem); ///< before start(), and any time
    void start();
    void stop(); ///< when it returns, the listener is called no more

    void send(Peer peer, std::string bytes, bool binary);
    void closeAll();
    void close(Peer peer); ///< after what is on its way
    void setSilent(bool silent);
    void setPieceSize(std::size_t bytes);
    void later(std::chrono::milliseconds delay, std::function<void()> work);

private:
    struct Run;
    struct Settings;
    void inRun(std::function<void(Run&)> work);
    Listener& m_listener;
    std::unique_ptr<Settings> m_settings;
    std::shared_ptr<Run> m_run;
};
