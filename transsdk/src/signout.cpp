#include "signout.h"

#include "framereader.h"
#include "qorjson.h"
#include "transsettings.h"

namespace Transport {

namespace {

constexpr char LOGOUT_ID[] = "trans_logout";

} // namespace

SignOut::SignOut(EventLoop& loop, std::unique_ptr<WebSocket> socket, std::function<void(SignOut*)> done)
    : m_socket(std::move(socket))
    , m_limit(loop)
    , m_done(std::move(done))
{
    m_socket->setListener(*this);
    m_socket->send(Qor::Json::dump(
        {{"msg", "method"}, {"id", LOGOUT_ID}, {"method", "logout"}, {"params", nlohmann::json::array()}}));
    m_limit.start(transSettings().signOutLimit, [this] { finish(); });
}

void SignOut::onMessage(std::string_view message, bool isBinary)
{
    FrameReader reader;
    const auto frame = Qor::Json::parse(std::string(reader.read(message, isBinary)));
    if (Qor::Json::text(frame, "id") == LOGOUT_ID) {
        finish();
    }
}

void SignOut::onClosed(const std::string&)
{
    finish();
}

void SignOut::finish()
{
    const auto done = m_done;
    done(this); // destroys this object
}

} // namespace Transport
