#pragma once

#include <chrono>
#include <future>
#include <memory>
#include <mutex>
#include <nlohmann/json.hpp>
#include <string>
#include <thread>
#include <vector>

struct lws;
struct lws_context;
struct lws_vhost;

/// The websocket to the meeting service, on a thread of its own. While it is wanted, it connects again and again.
class ServiceLink
{
public:
    /// Called on the link's thread, without any lock held.
    class Listener
    {
    public:
        virtual void onLinkOpened() = 0;
        virtual void onLinkFrame(const nlohmann::json& frame) = 0;
        /// The connection broke, or an attempt to connect failed.
        virtual void onLinkClosed() = 0;
        /// Several times a second while the link is wanted. Tells whether it still is.
        virtual bool onLinkTick() = 0;

    protected:
        ~Listener() = default;
    };

    explicit ServiceLink(Listener& listener);
    ~ServiceLink();

    struct Address
    {
        std::string host;
        int port = 443;

        /// "https://HOST[:PORT][/]" or "HOST[:PORT]"; an empty host when the text is anything else.
        static Address parse(const std::string& text);
        bool operator==(const Address& other) const { return host == other.host && port == other.port; }
    };

    // None but stop() waits for anything. All may be called on any thread, stop() on any but the link's own.

    /// Takes effect with the next connection; an open one to another address is broken off.
    void setAddress(const Address& address);
    /// Connects unless connected, and ticks until the listener has had enough.
    void want();
    /// Queued for the open connection; forgotten when it breaks.
    void send(const nlohmann::json& frame);
    /// Ends the connection once what is queued has left, within half a second, and joins the thread.
    void stop();

private:
    struct Callbacks;
    struct Timer;
    void run();
    void wake();
    void tick();
    void connect();
    void lookUp();
    void forgetAddresses();
    void onOpened();
    void onReceived(const char* bytes, std::size_t size, bool binary, bool complete);
    bool onWritable();
    void onClosed(const std::string& why);

    Listener& m_listener;

    std::mutex m_mutex; ///< guards what follows
    Address m_address;
    std::vector<std::string> m_outgoing;
    lws_context* m_context = nullptr;
    bool m_wanted = false;
    bool m_mustClose = false;
    bool m_stopping = false;
    std::thread m_thread; ///< left alone while stopping

    // The link's thread alone.
    std::unique_ptr<Timer> m_timer;
    lws_vhost* m_host = nullptr;
    Address m_target;                               ///< whose name was looked up last
    std::future<std::vector<std::string>> m_lookUp; ///< valid while the name is looked up
    std::vector<std::string> m_untried;             ///< numeric addresses of the target
    lws* m_connection = nullptr;
    bool m_isOpen = false;
    std::string m_incoming;
    std::chrono::steady_clock::time_point m_nextAttempt;
    std::chrono::steady_clock::time_point m_farewell; ///< when stop() gives up on what is queued
    std::chrono::milliseconds m_pause{0};
};
