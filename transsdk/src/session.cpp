#include "session.h"

#include "qorjson.h"
#include "qorlogger.h"
#include "transsettings.h"

#include <cstdlib>
#include <filesystem>
#include <random>

using QORCLOUD::getErrMsgFromId;
using std::chrono::milliseconds;
namespace Json = Qor::Json;
namespace TRANS = QORCLOUD::TRANS;

namespace Transport {

namespace {

constexpr char LOGIN_ID[] = "trans_login";
constexpr char UNREACHABLE[] = "CONNECT_SERVER_FAILED";

bool endsToken(const std::string& type)
{
    return type == "LOGIN_EXPIRED" || type == "BE_LOGOUT";
}

/// Doubled after each failure; up to a fifth shorter, so that not everybody comes back at once after an outage.
milliseconds pauseAfter(unsigned failures)
{
    static thread_local std::minstd_rand random(std::random_device{}());
    const auto& settings = transSettings();
    const auto full = std::min(settings.firstPause * (1 << std::min(failures, 16u)), settings.longestPause);
    return full - full * std::uniform_int_distribution(0, 20)(random) / 100;
}

/// This computer's, such as "Europe/Berlin"; empty when it has no name.
std::string timeZone()
{
    const char* chosen = std::getenv("TZ");
    std::error_code error;
    const std::string name =
        chosen && *chosen ? chosen : std::filesystem::read_symlink("/etc/localtime", error).string();
    const std::string folder = "zoneinfo/";
    const auto place = name.find(folder);
    return place == std::string::npos ? std::string(chosen ? chosen : "") : name.substr(place + folder.size());
}

} // namespace

Session::Session(EventLoop& loop, Dispatcher& dispatcher, SessionStatus& status)
    : m_loop(loop)
    , m_dispatcher(dispatcher)
    , m_status(status)
    , m_limit(loop)
    , m_pause(loop)
    , m_keepAlive(loop)
    , m_silence(loop)
    , m_watch(loop)
{
}

void Session::signIn(const WebAddress& server, SignIn request, Clock::time_point end)
{
    leave();
    m_server = server;
    m_request = std::move(request);
    m_loginType = m_request.loginType;
    m_isReturning = false;
    m_network.reset();
    watchNetwork();
    connect(std::chrono::ceil<milliseconds>(end - Clock::now()));
}

void Session::connect(milliseconds limit)
{
    m_state = State::SigningIn;
    m_limit.start(limit, [this] { fail({{"type", "LOGIN_TIMEOUT"}}); });
    m_socket = std::make_unique<WebSocket>(m_loop, m_server, *this);
}

void Session::onOpened()
{
    m_socket->send(Json::dump({{"msg", "connect"}, {"version", "1"}, {"support", {"1"}}}));
}

void Session::onClosed(const std::string& reason)
{
    if (m_state == State::SignedIn) {
        return lose(reason);
    }
    QOR_WARN("no connection to {}: {}", m_server.hostAndPort(), reason);
    fail({{"type", UNREACHABLE}});
}

void Session::onMessage(std::string_view message, bool isBinary)
{
    using Handler = void (Session::*)(nlohmann::json&, std::string&);
    static constexpr std::pair<std::string_view, Handler> HANDLERS[] = {
        {"changed", &Session::onChanged}, {"result", &Session::onResult},       {"pong", &Session::onPong},
        {"ping", &Session::onPing},       {"connected", &Session::onConnected},
    };
    std::string text(m_reader.read(message, isBinary));
    if (text.empty()) {
        return;
    }
    auto frame = Json::parse(text);
    const auto& kind = Json::member(frame, "msg");
    if (!kind.is_string()) {
        return QOR_ERROR("a message of {} bytes was dropped: it is no frame", message.size());
    }
    for (const auto& [name, handler] : HANDLERS) {
        if (kind.get_ref<const std::string&>() == name) {
            return (this->*handler)(frame, text);
        }
    }
}

void Session::onConnected(nlohmann::json&, std::string&)
{
    if (m_state == State::SigningIn) {
        sendLogin();
    }
}

void Session::sendLogin()
{
    m_timeZone = timeZone();
    auto device = m_device;
    if (!m_timeZone.empty()) {
        device["timeZone"] = m_timeZone;
    }
    m_socket->send(Json::dump({{"msg", "method"},
                               {"id", LOGIN_ID},
                               {"method", "login"},
                               {"params", nlohmann::json::array({m_request.parameter(device)})}}));
}

void Session::onPing(nlohmann::json& frame, std::string&)
{
    nlohmann::json pong{{"msg", "pong"}};
    if (frame.contains("id")) {
        pong["id"] = frame["id"];
    }
    m_socket->send(Json::dump(pong));
}

void Session::onPong(nlohmann::json&, std::string&)
{
    m_status.lastPong = Clock::now();
    m_silence.stop();
}

void Session::onChanged(nlohmann::json&, std::string& text)
{
    m_dispatcher.callProcesses(std::move(text));
}

void Session::onResult(nlohmann::json& frame, std::string& text)
{
    if (Json::text(frame, "id") == LOGIN_ID) {
        return onLoginAnswer(frame);
    }
    const auto& type = Json::member(frame, "type");
    if (!type.is_string() || !frame.contains("id")) {
        return;
    }
    // An answer may have megabytes, so it isn't written anew. Of two members with one name the last counts.
    text.insert(text.rfind('}'), ",\"errMsg\":" + Json::dump(getErrMsgFromId(type.get<std::string>())));
    m_dispatcher.callProcesses(std::move(text));
}

void Session::onLoginAnswer(const nlohmann::json& answer)
{
    if (m_state != State::SigningIn) {
        return;
    }
    const auto& data = Json::object(answer, "data");
    if (Json::text(answer, "type") != "SUCCESS") {
        return fail(answer);
    }
    if (Json::text(data, "userId").empty() || Json::text(data, "token").empty()) {
        return fail({{"type", "SDK_JSON_FORMAT_ERROR"}});
    }
    accept(data);
}

void Session::accept(const nlohmann::json& data)
{
    const auto userId = Json::text(data, "userId");
    const auto token = Json::text(data, "token");
    const auto tenantId = Json::text(data, "tenantId", m_request.tenantId);
    QOR_INFO("signed in as {}", userId);
    // From now on the token does it.
    m_request = SignIn::byToken(token, m_request.isGuest).with(tenantId, m_request.mobileId);
    m_state = State::SignedIn;
    m_limit.stop();
    m_attempts = 0;
    m_isOffline = false;
    m_status.hasToken = true;
    m_status.isGuest = m_request.isGuest;
    m_status.isSignedIn = true;
    keepAlive();

    report(TRANS::SERVERSTATUS_CONNECTED, {{"msg", "connected"}, {"type", "SUCCESS"}});
    const nlohmann::json information{{"msg", "internal_info"},
                                     {"userid", userId},
                                     {"token", token},
                                     {"fileserver", ""},
                                     {"loginServer", "https://" + m_server.hostAndPort()},
                                     {"loginType", m_loginType},
                                     {"tenantId", tenantId}};
    m_dispatcher.callProcesses(Json::dump(information)); // first, for what the listener asks them to send
    report(TRANS::LOGINSTATUS_OK, information);
}

/// The sign-in under way has failed; `answer` is the server's, or says what there was in its place.
void Session::fail(nlohmann::json answer)
{
    const auto type = Json::text(answer, "type");
    QOR_WARN("the sign-in to {} failed: {}", m_server.hostAndPort(), type);
    m_limit.stop();
    m_socket.reset();
    if (m_isReturning && !endsToken(type)) {
        return pause();
    }
    leave();
    report(endsToken(type) ? TRANS::LOGINSTATUS_FAILED_TOKEN_NO_LONGER_VALID : TRANS::LOGINSTATUS_FAILED,
           std::move(answer));
}

/// Back to the beginning, with nothing left of a sign-in.
void Session::leave()
{
    for (auto* timer : {&m_limit, &m_pause, &m_keepAlive, &m_silence, &m_watch}) {
        timer->stop();
    }
    m_socket.reset();
    const bool wasSignedIn = m_state == State::SignedIn;
    m_state = State::Idle;
    m_attempts = 0;
    m_request = {};
    m_status.isSignedIn = false;
    m_status.isGuest = false;
    m_status.hasToken = false;
    if (wasSignedIn) { // without "errMsg": nothing went wrong
        reportClosed("SUCCESS");
    }
}

void Session::signOut()
{
    if (m_state == State::SignedIn) {
        m_signOuts.push_back(std::make_unique<SignOut>(m_loop, std::move(m_socket), [this](SignOut* ended) {
            m_signOuts.remove_if([ended](const auto& one) { return one.get() == ended; });
            if (m_signOuts.empty() && m_whenSignedOut) {
                m_whenSignedOut();
            }
        }));
    }
    leave();
}

void Session::finish(std::function<void()> done)
{
    leave();
    if (m_signOuts.empty()) {
        done();
    } else {
        m_whenSignedOut = std::move(done);
    }
}

void Session::send(const std::string& text)
{
    if (m_state != State::SignedIn) {
        return;
    }
    if (timeZone() != m_timeZone) { // The service reads the times of a series by the zone that it was told last.
        sendLogin();
    }
    m_socket->send(text);
}

void Session::ping()
{
    if (m_state == State::SignedIn) {
        expectLife(transSettings().pongLimit);
    }
}

/// Sends a ping and gives the connection up when the answer doesn't come.
void Session::expectLife(milliseconds limit)
{
    m_socket->send(Json::dump({{"msg", "ping"}}));
    if (!m_silence.isDueWithin(limit)) {
        awaitPong(limit);
    }
}

void Session::awaitPong(milliseconds limit)
{
    m_socket->listen();
    m_silence.start(limit, [this, limit] {
        // The answer may stand behind a long message. What came may also be older than the silence, so it isn't enough.
        if (m_socket->hasHeard()) {
            awaitPong(limit);
        } else {
            lose("the server is silent");
        }
    });
}

void Session::keepAlive()
{
    m_keepAlive.start(transSettings().keepAlive, [this] {
        expectLife(transSettings().pongLimit);
        keepAlive();
    });
}

void Session::watchNetwork()
{
    m_watch.start(transSettings().watchInterval, [this] {
        watchNetwork();
        const char* change = m_network.look();
        if (!change) {
            return;
        }
        QOR_INFO("{}", change);
        if (m_state == State::SignedIn) {
            expectLife(transSettings().probeLimit);
        } else if (m_isReturning) {
            comeBack();
        }
    });
}

/// The connection of a signed-in user is gone.
void Session::lose(const std::string& reason)
{
    QOR_WARN("the connection to {} is lost: {}", m_server.hostAndPort(), reason);
    m_keepAlive.stop();
    m_silence.stop();
    m_socket.reset();
    m_status.isSignedIn = false;
    m_isReturning = true;
    reportClosed(UNREACHABLE);
    pause();
}

void Session::reportClosed(const std::string& type)
{
    const nlohmann::json message{{"msg", "connect_closed"}, {"type", type}};
    m_dispatcher.callProcesses(Json::dump(message));
    report(TRANS::SERVERSTATUS_DISCONNECTD, message);
}

void Session::pause()
{
    m_state = State::Pausing;
    if (m_isOffline) {
        return;
    }
    const auto time = pauseAfter(m_attempts++);
    QOR_INFO("trying again in {} ms", time.count());
    m_pause.start(time, [this] { connect(transSettings().signInLimit); });
}

/// At once, whatever went wrong before.
void Session::comeBack()
{
    m_pause.stop();
    m_attempts = 0;
    if (!m_isOffline) {
        connect(transSettings().signInLimit);
    }
}

void Session::setNetwork(bool isConnected)
{
    m_isOffline = !isConnected;
    if (isConnected && m_state == State::Pausing) {
        return comeBack();
    }
    if (isConnected || m_state == State::Idle) {
        return;
    }
    m_pause.stop();
    if (m_state != State::Pausing) {
        onClosed("the network is gone");
    }
}

/// A failure carries its text for the user.
void Session::report(const char* type, nlohmann::json content)
{
    const auto code = Json::text(content, "type");
    if (!code.empty() && code != "SUCCESS") {
        content["errMsg"] = getErrMsgFromId(code);
    }
    content["loginType"] = m_loginType;
    m_dispatcher.notifyListener(type, Json::dump(content));
}

} // namespace Transport
