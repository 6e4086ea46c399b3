#pragma once

#include "websocket.h"

namespace Transport {

/// Has the server forget the token, over the connection that is signed in, and closes it after the answer.
class SignOut final : public WebSocket::Listener
{
public:
    SignOut(EventLoop& loop, std::unique_ptr<WebSocket> socket, std::function<void(SignOut*)> done);

private:
    void onOpened() override {}
    void onMessage(std::string_view message, bool isBinary) override;
    void onClosed(const std::string& reason) override;
    void finish();

    const std::unique_ptr<WebSocket> m_socket;
    LoopTimer m_limit;
    const std::function<void(SignOut*)> m_done;
};

} // namespace Transport
