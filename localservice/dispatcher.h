#pragma once

#include "router.h"
#include "socketserver.h"
#include "state.h"
#include "steering.h"

#include <condition_variable>

/// Stands between the sockets and the router: reads requests and frames, lets the router answer them under the state's
/// mutex, and sends the answers and what was pushed meanwhile.
class Dispatcher : private SocketServer::Listener
{
public:
    Dispatcher(State& state, const Router& router, Steering& steering, unsigned short port);

    SocketServer& server() { return m_server; }

    /// Work outside a request; what it pushes leaves at once.
    void run(const std::function<void()>& work);

    void sendRaw(const std::string& userId, const std::string& bytes, bool binary);
    bool waitForUser(const std::string& userId, bool online, std::chrono::milliseconds timeout);

private:
    struct Frame;
    struct Push
    {
        SocketServer::Peer peer;
        std::string bytes;
    };

    void onHttp(const HttpRequest& http, std::function<void(HttpResponse)> respond) override;
    void onText(SocketServer::Peer peer, const std::string& text) override;
    void onClosed(SocketServer::Peer peer) override;

    void identify(Request& request) const;
    Answer answer(Session& session, Frame& frame);
    void push(SocketServer::Peer peer, const std::string& collection, const std::string& eventName,
              const nlohmann::json& args);
    void sendAll(const std::vector<Push>& pushes);
    void finish(const std::optional<Plan>& plan, std::function<void()> work);

    State& m_state;
    const Router& m_router;
    Steering& m_steering;
    std::vector<Push> m_pushes; ///< of the handler that runs; guarded by the state's mutex
    std::condition_variable m_changed;
    SocketServer m_server; ///< the last member, so that its thread ends first
};
