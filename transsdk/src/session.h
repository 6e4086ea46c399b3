#pragma once

#include "dispatcher.h"
#include "framereader.h"
#include "networkwatch.h"
#include "signin.h"
#include "signout.h"
#include "websocket.h"

#include <atomic>
#include <list>

namespace Transport {

/// What other threads may ask about the session.
struct SessionStatus
{
    using Clock = std::chrono::steady_clock;

    std::atomic<bool> isSignedIn{false};
    std::atomic<bool> isGuest{false};
    std::atomic<bool> hasToken{false};
    std::atomic<Clock::time_point> lastPong{Clock::time_point()};
};

/// Signs in, keeps the connection, comes back with the token when it breaks, and signs out. Used on the loop's thread.
class Session final : public WebSocket::Listener
{
public:
    using Clock = SessionStatus::Clock;

    Session(EventLoop& loop, Dispatcher& dispatcher, SessionStatus& status);

    /// Sent with each sign-in, beside the time zone.
    void setDevice(nlohmann::json device) { m_device = std::move(device); }

    /// Takes the place of any other sign-in. Its outcome is reported by `end`.
    void signIn(const WebAddress& server, SignIn request, Clock::time_point end);
    void signOut();
    /// Ends everything but what signOut() has begun, and calls `done` when that has ended too.
    void finish(std::function<void()> done);

    void send(const std::string& text);
    void ping();
    void setNetwork(bool isConnected);

private:
    enum class State { Idle, SigningIn, SignedIn, Pausing };

    void onOpened() override;
    void onMessage(std::string_view message, bool isBinary) override;
    void onClosed(const std::string& reason) override;

    void onConnected(nlohmann::json& frame, std::string& text);
    void onPing(nlohmann::json& frame, std::string& text);
    void onPong(nlohmann::json& frame, std::string& text);
    void onResult(nlohmann::json& frame, std::string& text);
    void onChanged(nlohmann::json& frame, std::string& text);
    void onLoginAnswer(const nlohmann::json& answer);

    void connect(std::chrono::milliseconds limit);
    void sendLogin();
    void accept(const nlohmann::json& data);
    void fail(nlohmann::json answer);
    void leave();

    void expectLife(std::chrono::milliseconds limit);
    void awaitPong(std::chrono::milliseconds limit);
    void keepAlive();
    void watchNetwork();
    void lose(const std::string& reason);
    void reportClosed(const std::string& type);
    void pause();
    void comeBack();

    void report(const char* type, nlohmann::json content);

    EventLoop& m_loop;
    Dispatcher& m_dispatcher;
    SessionStatus& m_status;
    nlohmann::json m_device;
    std::string m_timeZone; ///< as the service was told

    State m_state = State::Idle;
    bool m_isReturning = false; ///< by itself, after the connection broke: failures are not reported
    WebAddress m_server;
    SignIn m_request;
    std::string m_loginType; ///< of the sign-in that the user made
    std::unique_ptr<WebSocket> m_socket;
    std::list<std::unique_ptr<SignOut>> m_signOuts;
    std::function<void()> m_whenSignedOut;
    FrameReader m_reader;

    LoopTimer m_limit;     ///< of the sign-in under way
    LoopTimer m_pause;     ///< before the next attempt to come back
    LoopTimer m_keepAlive; ///< until the next ping
    LoopTimer m_silence;   ///< until the connection counts as dead
    LoopTimer m_watch;
    NetworkWatch m_network;
    unsigned m_attempts = 0;  ///< to come back, all failed
    bool m_isOffline = false; ///< as the application was told by the system
};

} // namespace Transport
