#include "transsdk.h"

#include "httprequest.h"
#include "qorjson.h"
#include "qorlogger.h"
#include "sdkauth.h"
#include "sdkresult.h"
#include "session.h"
#include "transsettings.h"

#include <future>

using namespace Transport;
using namespace std::chrono_literals;

namespace QORCLOUD {

namespace {

constexpr auto FRESH_PONG = 3s;

/// The event loop, and the session that lives on it.
class Engine
{
public:
    Engine(Dispatcher& dispatcher, SessionStatus& status)
        : m_session(std::make_unique<Session>(m_loop, dispatcher, status))
    {
    }

    ~Engine()
    {
        m_loop.post([this] { m_session.reset(); });
    }

    /// False when the loop has ended.
    template<class Work>
    bool post(Work work)
    {
        return m_loop.post([this, work = std::move(work)] { work(*m_session); });
    }

    /// Ends the session. A sign-out on its way is completed first, which takes half a second at most.
    void finish()
    {
        std::promise<void> done;
        if (post([&done](Session& session) { session.finish([&done] { done.set_value(); }); })) {
            done.get_future().wait();
        }
    }

private:
    std::unique_ptr<Session> m_session;
    EventLoop m_loop; // the last member, so that its thread ends before the session's place is gone
};

} // namespace

class TransSDK::Private
{
public:
    template<class Work>
    bool post(Work work) const;
    int signIn(const std::string& server, SignIn request) const;
    void describeDevice();

    mutable std::mutex mutex; ///< guards the next four
    TRANSINFO info;
    std::string deviceName;
    std::shared_ptr<Engine> engine; ///< between init() and stop()

    SessionStatus status;
    Dispatcher dispatcher;
};

/// Has the session do a piece of work on its thread; false when there is none.
template<class Work>
bool TransSDK::Private::post(Work work) const
{
    std::unique_lock lock(mutex);
    const auto current = engine;
    lock.unlock();
    return current && current->post(std::move(work));
}

int TransSDK::Private::signIn(const std::string& server, SignIn request) const
{
    const auto end = Session::Clock::now() + transSettings().signInLimit;
    QOR_DEBUG("sign-in to {} by {}", server, request.loginType);
    auto address = WebAddress::parse(server);
    if (!address) {
        return SDK_PARAMETER_ERROR;
    }
    address->path = "/websocket";
    const bool isStarted = post([address = *address, request = std::move(request), end](Session& session) {
        session.signIn(address, request, end);
    });
    return isStarted ? SDK_OK : SDK_UNINITIALIZED;
}

void TransSDK::Private::describeDevice()
{
    std::unique_lock lock(mutex);
    nlohmann::json device{{"serialNumber", info.serialNumber},
                          {"deviceType", info.deviceType},
                          {"model", info.deviceModel},
                          {"OSVersion", info.osVersion},
                          {"softVersion", info.softVersion}};
    if (!deviceName.empty()) {
        device["deviceName"] = deviceName;
    }
    lock.unlock();
    post([device = std::move(device)](Session& session) { session.setDevice(device); });
}

TransSDK::TransSDK()
    : d(std::make_unique<Private>())
{
    QOR_INFO("TransSDK Ctor, ver={}", QOR_TRANS_VERSION);
}

TransSDK::~TransSDK()
{
    stop();
}

void TransSDK::init(const TRANSINFO& info)
{
    QOR_DEBUG("{}() enter", __func__);
    setErrMsgLanguage(info.language);
    try {
        const std::lock_guard lock(d->mutex);
        d->info = info;
        d->dispatcher.start();
        if (!d->engine) {
            d->engine = std::make_shared<Engine>(d->dispatcher, d->status);
        }
    } catch (const std::exception& error) { // no threads or sockets left: signing in will be refused
        QOR_ERROR("the transport can't start: {}", error.what());
    }
    d->describeDevice();
}

void TransSDK::stop()
{
    QOR_DEBUG("{}() enter", __func__);
    BlockingCall::endAll();
    d->dispatcher.stop();
    std::unique_lock lock(d->mutex);
    const auto engine = std::move(d->engine);
    d->engine.reset();
    lock.unlock();
    if (engine) {
        engine->finish();
    }
}

void TransSDK::setQorLogger(std::shared_ptr<spdlog::logger> logger)
{
    setQorLoggerInstance(std::move(logger));
}

void TransSDK::setAppListener(Listener* listener)
{
    d->dispatcher.setListener(listener);
}

void TransSDK::addQorProcess(Process* process)
{
    d->dispatcher.addProcess(process);
}

void TransSDK::removeQorProcess(Process* process)
{
    d->dispatcher.removeProcess(process);
}

int TransSDK::sdkAuth()
{
    QOR_DEBUG("{}() enter", __func__);
    std::unique_lock lock(d->mutex);
    const auto info = d->info;
    lock.unlock();
    return proveSdkKey(info.serverUrl, info.sdkKey, info.sdkSecret);
}

int TransSDK::loginBytoken(const std::string& server, const std::string& tenantId, const std::string& token,
                           bool is_guest, const std::string& mobileId)
{
    return d->signIn(server, SignIn::byToken(token, is_guest).with(tenantId, mobileId));
}

int TransSDK::loginByBindcode(const std::string& server, const std::string& tenantId, const std::string& bindCode,
                              const std::string& ipaddress)
{
    return d->signIn(server, SignIn::byBindCode(bindCode, ipaddress).with(tenantId));
}

int TransSDK::loginByPassword(const std::string& server, const std::string& tenantId, const std::string& username,
                              const std::string& password, const std::string& mobileId)
{
    return d->signIn(server, SignIn::byPassword(username, password).with(tenantId, mobileId));
}

int TransSDK::loginByGuest(const std::string& server, const std::string& tenantId, const std::string& display_name,
                           const std::string& dial, const std::string& extension)
{
    return d->signIn(server, SignIn::asGuest(display_name, dial, extension).with(tenantId));
}

int TransSDK::loginByOAuth(const std::string& server, const std::string& credential_token,
                           const std::string& credential_secret)
{
    return d->signIn(server, SignIn::byOAuth(credential_token, credential_secret));
}

int TransSDK::loginBySAML(const std::string& server, const std::string& token)
{
    return d->signIn(server, SignIn::bySaml(token));
}

int TransSDK::logout()
{
    QOR_DEBUG("{}() enter", __func__);
    return d->post([](Session& session) { session.signOut(); }) ? SDK_OK : SDK_UNINITIALIZED;
}

int TransSDK::sendTextMessage(const std::string& text)
{
    if (canSend() && d->post([text](Session& session) { session.send(text); })) {
        return 1;
    }
    QOR_ERROR("sendMsg: _established == false, websocket is disconnected, do nothing");
    return 0;
}

bool TransSDK::canSend() const
{
    return d->status.isSignedIn;
}

void TransSDK::sendPingMsg()
{
    d->post([](Session& session) { session.ping(); });
}

bool TransSDK::hasPongMsg() const
{
    return Session::Clock::now() - d->status.lastPong.load() < FRESH_PONG;
}

bool TransSDK::isRetryConnStopped() const
{
    return !d->status.hasToken;
}

bool TransSDK::isGuestLogined() const
{
    return d->status.isGuest;
}

void TransSDK::directRetryConn()
{
    QOR_WARN("{}: this func is deprecated", __func__);
}

void TransSDK::setOSNetworkStatus(bool is_connected)
{
    QOR_DEBUG("{}() enter, is_connected={}", __func__, is_connected);
    d->post([is_connected](Session& session) { session.setNetwork(is_connected); });
}

void TransSDK::setAppInForeground(bool is_foreground)
{
    QOR_WARN("{}() enter, is_foreground={}. This interface is not enabled, ignore it", __func__, is_foreground);
}

void TransSDK::setDeviceName(const std::string& name)
{
    QOR_DEBUG("name={}", name);
    {
        const std::lock_guard lock(d->mutex);
        d->deviceName = name;
    }
    d->describeDevice();
}

std::string TransSDK::getDeviceType() const
{
    const std::lock_guard lock(d->mutex);
    return d->info.deviceType;
}

std::string TransSDK::getDeviceModel() const
{
    const std::lock_guard lock(d->mutex);
    return d->info.deviceModel;
}

std::string TransSDK::HttpGet(const std::string& url, long* status)
{
    auto reply = httpGet(url, BlockingCall(transSettings().requestLimit));
    if (status) {
        *status = reply.status;
    }
    return reply.isGood() ? std::move(reply.body) : std::string();
}

std::string TransSDK::HttpPost(const std::string& url, const std::string& body)
{
    auto reply = httpPost(url, body, BlockingCall(transSettings().requestLimit));
    return reply.isGood() ? std::move(reply.body) : std::string();
}

} // namespace QORCLOUD
