#pragma once

#include "eventloop.h"
#include "webaddress.h"

#include <deque>
#include <string>
#include <string_view>

namespace Transport {

/// One encrypted websocket connection, used on its loop's thread only. Destroying it closes the connection, and the
/// listener hears nothing of it any more; the listener may do that from any of its functions.
class WebSocket
{
public:
    class Listener
    {
    public:
        virtual void onOpened() = 0;
        virtual void onMessage(std::string_view message, bool isBinary) = 0;
        /// Comes once, also when the connection was never made.
        virtual void onClosed(const std::string& reason) = 0;

    protected:
        ~Listener() = default;
    };

    WebSocket(EventLoop& loop, const WebAddress& address, Listener& listener);
    ~WebSocket();
    WebSocket(const WebSocket&) = delete;
    WebSocket& operator=(const WebSocket&) = delete;

    void setListener(Listener& listener) { m_listener = &listener; }
    void send(const std::string& text);

    /// Whether anything came since the last listen(), be it a part of a message.
    bool hasHeard() const { return m_hasHeard; }
    void listen() { m_hasHeard = false; }

    /// libwebsockets reports here what happens on any connection.
    static int onEvent(lws* connection, lws_callback_reasons reason, void* user, void* data, std::size_t size);

private:
    static int handle(lws* connection, lws_callback_reasons reason, void* user, void* data, std::size_t size);
    void tryNext(const std::string& reason);
    void abandon();
    void receive(std::string_view piece);
    bool writeNext();
    void noteCertificate(X509_STORE_CTX* check);
    void end(const std::string& reason);

    EventLoop& m_loop;
    const WebAddress m_address;
    Listener* m_listener;
    const std::shared_ptr<WebSocket*> m_self; ///< the look-up's way back, as long as this object lives
    std::vector<std::string> m_untried;       ///< numeric addresses of the host, the next one last
    LoopTimer m_retry;
    lws* m_connection = nullptr;
    bool m_isStarting = false;
    bool m_isOpen = false;
    bool m_hasHeard = false;
    std::string m_certificateFault;

    std::string m_incoming;             ///< a message of which pieces are missing
    bool m_isTooLarge = false;          ///< that message, which is being dropped
    std::deque<std::string> m_outgoing; ///< each with room in front for the frame's head
    std::size_t m_backlog = 0;          ///< their bytes
};

} // namespace Transport
