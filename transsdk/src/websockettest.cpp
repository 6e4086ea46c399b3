#include "websocket.h"
#include "httprequest.h"
#include "qorjson.h"
#include "qorlogger.h"
#include "serviceurl.h"
#include "transsdk.h"
#include "transsettings.h"

using namespace Transport;

namespace {

/// Opens a websocket, tells whether that worked, and nothing else.
class Probe : public WebSocket::Listener
{
public:
    explicit Probe(const WebAddress& address)
    {
        m_loop.post([this, address] { m_socket = std::make_unique<WebSocket>(m_loop, address, *this); });
    }

    ~Probe()
    {
        m_loop.post([this] { m_socket.reset(); });
    }

    std::future<bool> outcome() { return m_outcome.get_future(); }

private:
    void onOpened() override { tell(true); }
    void onMessage(std::string_view, bool) override {}
    void onClosed(const std::string& reason) override
    {
        QOR_INFO("the websocket test failed: {}", reason);
        tell(false);
    }

    void tell(bool isOpen)
    {
        if (!std::exchange(m_isTold, true)) {
            m_outcome.set_value(isOpen);
        }
    }

    std::promise<bool> m_outcome;
    bool m_isTold = false;
    std::unique_ptr<WebSocket> m_socket;
    EventLoop m_loop; // the last member, so that its thread ends first
};

} // namespace

namespace QORCLOUD {

bool TransSDK::websocketTest(const std::string& server)
{
    const BlockingCall call(transSettings().socketTestLimit);
    const auto reply = httpGet(serviceUrl(server, "api/quivvel/directory/1.0/ops/privacy/url"), call);
    if (!reply.isGood()) {
        return false;
    }
    const auto answer = Qor::Json::parse(reply.body);
    const auto address = WebAddress::parse(Qor::Json::text(Qor::Json::object(answer, "data"), "websocket"));
    if (!address) {
        return false;
    }
    Probe probe(*address);
    auto outcome = probe.outcome();
    return call.wait(outcome) && outcome.get();
}

} // namespace QORCLOUD
