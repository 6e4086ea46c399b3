/*
 * Runs an HTTPS and websocket service inside the process and lets a test steer and observe it.
 * Each request is recorded, may use up one waiting Plan, and is otherwise answered by the Router;
 * the answer leaves first, then the pushes its handler queued. Requests come in on the server's
 * thread while tests call from others, so sessions, plans, records and queued pushes are all
 * guarded by the State mutex. Waiting tests sleep on m_changed, which is notified after changes.
 * LocalService itself only forwards to its Implementation.
 */
#include "localservice.h"

#include "certificates.h"
#include "qorjson.h"
#include "router.h"
#include "socketserver.h"
#include "state.h"

#include <condition_variable>
#include <cstdlib>
#include <deque>
#include <filesystem>
#include <mutex>
#include <utility>
#include <zlib.h>

using nlohmann::json;
using std::chrono::milliseconds;
namespace Json = Qor::Json;

namespace {

/// One authority serves every service of a process, since some clients read SSL_CERT_FILE only once.
class ProcessFolder
{
public:
    static const std::string& path()
    {
        // Made at the first call and removed when the process ends, so the path stays the same for
        // every service in between.
        static const ProcessFolder folder;
        return folder.m_path;
    }

private:
    ProcessFolder()
    {
        // mkdtemp replaces the six X in place, so m_path holds the real name afterwards.
        m_path = std::filesystem::temp_directory_path().string() + "/localservice-XXXXXX";
        if (!mkdtemp(m_path.data()))
            throw std::runtime_error("no temporary folder for the local service");
    }

    ~ProcessFolder()
    {
        // With an error code remove_all reports a failure there, where otherwise it would throw
        // out of a destructor.
        std::error_code ignored;
        std::filesystem::remove_all(m_path, ignored);
    }

    std::string m_path;
};

std::string compress(const std::string& text)
{
    // The size is the room available on the way in and the bytes written on the way out, hence the
    // resize below. The leading "::" reaches zlib's function, which this one hides.
    uLongf size = compressBound(text.size());
    std::string packed(size, '\0');
    ::compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(text.data()),
               text.size());
    packed.resize(size);
    return packed;
}

/// What a test wants to happen to the next request of one kind.
struct Plan
{
    // The steering methods at the end fill a Plan by position, so new fields belong at the end and
    // the order must stay.
    enum Kind { Refuse, Delay, Ignore, Script, Rubbish } kind = Delay;
    std::string what;
    milliseconds delay{0};
    json answer = {};
    int status = 200;
    LocalService::Rubbish rubbish = LocalService::Rubbish::Damaged;
};

// An empty text fits everything, and one that starts with a slash fits any name containing it:
// "/sdk/auth" fits "/api/quivvelpub/authmgr/1.0/sdk/auth". Other texts must match whole, so
// "login" does not fit a path ending in "tenantlogin".
bool fits(const std::string& what, const std::string& name)
{
    return what.empty() || what == name || (what.front() == '/' && name.find(what) != std::string::npos);
}

} // namespace

class LocalService::Implementation : public SocketServer::Listener
{
public:
    explicit Implementation(const Options& options)
        : m_authority(options.folder.empty() ? ProcessFolder::path() : options.folder)
        , m_server(*this, options.port)
    {
        // The port is read from the server before it starts, since handlers build their addresses
        // from this text.
        m_state.address = "https://localhost:" + std::to_string(m_server.port());
        m_state.push = [this](const std::string& userId, const std::string& eventName, const json& args,
                              const std::string& collection) { pushLocked(userId, eventName, args, collection); };
        m_state.later = [this](milliseconds delay, std::function<void()> work) {
            // The work runs through runLocked, so it holds the mutex like a handler and its pushes
            // are sent without a request to carry them.
            m_server.later(delay, [this, work = std::move(work)] { runLocked(work); });
        };
        // Data, routes and certificate are all in place before the server starts, so the first
        // request cannot meet a half-built service.
        seed(m_state);
        addAccountRoutes(m_router, m_state);
#ifdef QOR_HAS_MEETINGS
        addMeetingRoutes(m_router, m_state);
#endif
        setCertificate(options.certificate);
        m_server.start();
    }

    void setCertificate(Certificate kind)
    {
        const std::string names = kind == Certificate::WrongHost ? "DNS:elsewhere.test" : "DNS:localhost,IP:127.0.0.1";
        // A lifetime of -1 days puts the end of the certificate in the past.
        const int days = kind == Certificate::Expired ? -1 : 365;
        Authority::Issued issued;
        if (kind == Certificate::UnknownAuthority) {
            // A second authority in its own folder signs here, so the certificate does not lead
            // back to the one that authorityFile() names.
            const std::string folder = ProcessFolder::path() + "/unknown";
            issued = Authority(folder).issue(names, days);
        } else {
            issued = m_authority.issue(names, days);
        }
        m_server.setCertificate(issued.certificatePem, issued.keyPem);
    }

    // Requests, on the server's thread

    void onHttp(const HttpRequest& http, std::function<void(HttpResponse)> respond) override
    {
        Request request;
        request.verb = http.verb;
        request.path = http.target;
        request.headers = http.headers;
        request.content = http.body;
        // Parsed before the lock is taken, so a large body does not hold up other threads. The raw
        // text stays in content.
        request.body = Json::parse(http.body);

        std::unique_lock lock(m_state.mutex);
        // The user must be known before the request is recorded, and recording comes before the
        // plan, so that ignored and refused requests still show up in received().
        identify(request);
        record({http.target, http.verb, request.body, http.body, http.headers, request.userId, false});
        const auto plan = takePlan(http.target);
        // The respond function is dropped without a call, so the client gets no answer from here.
        if (plan && plan->kind == Plan::Ignore)
            return;
        // The router is skipped, so a request answered with rubbish changes no state.
        if (plan && plan->kind == Plan::Rubbish)
            return respond({200, {{"Content-Type", "application/json"}}, rubbishText(plan->rubbish)});
        // A scripted answer keeps the handler from running. With a delay the handler runs now and
        // only its answer waits.
        const HttpResponse response = httpResponse(plannedAnswer(plan, [&] { return m_router.answer(request); }));
        // Taken while the lock is held, which leaves the queue empty for the next request. After
        // the unlock another thread could add pushes of its own.
        auto pushes = std::exchange(m_pushes, {});
        lock.unlock();
        const auto finish = [this, respond = std::move(respond), response, pushes = std::move(pushes)] {
            respond(response);
            sendAll(pushes);
        };
        soonOrLater(plan, finish);
    }

    void onText(SocketServer::Peer peer, const std::string& text) override
    {
        const json frame = Json::parse(text);
        const std::string kind = Json::text(frame, "msg");
        std::unique_lock lock(m_state.mutex);
        // The first frame of a connection creates its session. The reference stays good while
        // others are added, as std::map does not move its entries.
        Session& session = m_state.sessions[peer];
        session.peer = peer;
        // A tunnelled call goes by its URL, so the same plan fits it over the websocket and over
        // HTTPS. Frames other than methods go by their "msg", such as "ping".
        const std::string name = kind == "method" ? methodName(frame) : kind;
        const bool isTunnel = kind == "method" && Json::text(frame, "method") == "quivvel";
        Request request;
        if (isTunnel)
            request = tunnelledRequest(session, frame);
        // Recorded before the handler runs, so the first login of a connection appears with an
        // empty user.
        record({name,
                request.verb,
                isTunnel           ? request.body
                : kind == "method" ? Json::array(frame, "params")
                                   : frame,
                isTunnel ? request.content : text,
                {},
                session.userId,
                true});
        const auto plan = takePlan(name);
        if (plan && plan->kind == Plan::Ignore)
            return;

        json reply;
        if (kind == "connect")
            reply = {{"msg", "connected"}, {"session", randomHex(8)}};
        else if (kind == "ping")
            reply = {{"msg", "pong"}};
        else if (kind == "method")
            reply = plannedAnswer(plan, [&] {
                        return isTunnel ? m_router.answer(request)
                                        : m_router.call(session, name, Json::array(frame, "params"));
                    }).body;
        else
            return;
        // The body of the answer itself becomes the result frame, so its fields sit beside "msg"
        // and "id".
        if (kind == "method") {
            reply["msg"] = "result";
            reply.erase("status");
        }
        // The id is echoed so that the client can match the result to its call; a frame without
        // one gets none back.
        if (frame.contains("id"))
            reply["id"] = frame["id"];
        auto pushes = std::exchange(m_pushes, {});
        // A login or logout may have changed who is online, which waitForUser checks again on this
        // signal.
        m_changed.notify_all();
        lock.unlock();
        // The peer number is captured and not the session, which may be gone by the time a delayed
        // answer is sent.
        soonOrLater(plan, [this, peer, reply, plan, pushes = std::move(pushes)] {
            // Here the handler has already run and its changes stand, unlike over HTTPS; only the
            // frame is spoilt.
            if (plan && plan->kind == Plan::Rubbish)
                m_server.send(peer, rubbishFrame(plan->rubbish, reply), plan->rubbish != Rubbish::Text);
            else
                m_server.send(peer, compress(Json::dump(reply)), true);
            sendAll(pushes);
        });
    }

    void onClosed(SocketServer::Peer peer) override
    {
        // The session leaves the map before the listeners run, so isOnline no longer counts this
        // connection. A connection that never sent a frame has no session, and one that logged out
        // has no user left to sign out.
        runLocked([this, peer] {
            const auto found = m_state.sessions.find(peer);
            if (found == m_state.sessions.end())
                return;
            Session session = std::move(found->second);
            m_state.sessions.erase(found);
            if (!session.userId.empty())
                m_state.signedOut(session);
        });
    }

    // Steering, from any thread

    void push(const std::string& userId, const std::string& eventName, const json& args, const std::string& collection)
    {
        runLocked([&] { pushLocked(userId, eventName, args, collection); });
    }

    void pushRaw(const std::string& userId, const std::string& bytes, bool binary)
    {
        std::lock_guard lock(m_state.mutex);
        // The bytes go out as given, without compression or a frame around them. An empty userId
        // reaches every session, signed in or not.
        for (const auto& [peer, session] : m_state.sessions) {
            if (userId.empty() || session.userId == userId)
                m_server.send(peer, bytes, binary);
        }
    }

    void plan(Plan plan)
    {
        std::lock_guard lock(m_state.mutex);
        m_plans.push_back(std::move(plan));
    }

    std::vector<Received> received(const std::string& what)
    {
        std::lock_guard lock(m_state.mutex);
        return receivedLocked(what);
    }

    void forgetReceived()
    {
        std::lock_guard lock(m_state.mutex);
        m_received.clear();
    }

    std::optional<Received> waitFor(const std::string& what, std::size_t count, milliseconds timeout)
    {
        std::unique_lock lock(m_state.mutex);
        std::vector<Received> found;
        // The predicate fills found each time it is tested, the last time included, so the list is
        // current after a timeout too. Requests recorded before the call count as well, unless
        // forgetReceived() has dropped them.
        m_changed.wait_for(lock, timeout, [&] { return (found = receivedLocked(what)).size() >= count; });
        if (found.size() < count)
            return std::nullopt;
        // The count starts at 1: with 2 the second match is returned, even if more have arrived.
        return found[count - 1];
    }

    bool waitForUser(const std::string& userId, bool online, milliseconds timeout)
    {
        std::unique_lock lock(m_state.mutex);
        // Only websocket sessions count, and one of several is enough to be online. Waiting for
        // offline therefore ends only when the user's last connection is closed or logged out.
        return m_changed.wait_for(lock, timeout, [&] {
            bool found = false;
            for (const auto& [peer, session] : m_state.sessions)
                found = found || session.userId == userId;
            return found == online;
        });
    }

    const Authority& authority() const
    {
        return m_authority;
    }
    SocketServer& server()
    {
        return m_server;
    }

private:
    struct Push
    {
        SocketServer::Peer peer;
        // Compressed already when queued, so it holds the arguments as they were at the push.
        std::string frame;
    };

    static std::string methodName(const json& frame)
    {
        const std::string method = Json::text(frame, "method");
        if (method != "quivvel")
            return method;
        return Json::text(tunnel(frame), "url");
    }

    static json tunnel(const json& frame)
    {
        // Missing params give a null value, since an empty array must not be indexed.
        const json& params = Json::array(frame, "params");
        return params.empty() ? json() : params[0];
    }

    static Request tunnelledRequest(Session& session, const json& frame)
    {
        const json call = tunnel(frame);
        Request request;
        request.verb = Json::text(call, "type");
        request.path = Json::text(call, "url");
        request.content = Json::text(call, "payload");
        // The payload is JSON written as text inside the frame, so it needs a parse of its own.
        request.body = Json::parse(request.content);
        request.userId = session.userId;
        request.tenantId = session.tenantId;
        // Points into the sessions map, so it is good only while the request is handled under the
        // mutex.
        request.session = &session;
        return request;
    }

    /// An HTTPS call names its user and shows the sign-in token.
    void identify(Request& request) const
    {
        // Any mismatch returns quietly and leaves userId empty; whether the route needs a user is
        // left to the router. The token must belong to the very user named in the header.
        const auto token = request.headers.find("x-auth-token");
        const auto user = request.headers.find("x-user-id");
        if (token == request.headers.end() || user == request.headers.end())
            return;
        const auto ticket = m_state.tickets.find(token->second);
        if (ticket == m_state.tickets.end() || ticket->second.userId != user->second)
            return;
        request.userId = ticket->second.userId;
        request.tenantId = ticket->second.tenantId;
    }

    /// Work outside a request: what it pushes leaves at once.
    void runLocked(const std::function<void()>& work)
    {
        // The mutex is not recursive, so code that already holds it, such as a handler, must not
        // call this.
        std::lock_guard lock(m_state.mutex);
        work();
        sendAll(std::exchange(m_pushes, {}));
        m_changed.notify_all();
    }

    // Only queues the frames; the caller holds the mutex, and sendAll sends them later. One
    // compressed frame is built and copied for each connection of the user.
    void pushLocked(const std::string& userId, const std::string& eventName, const json& args,
                    const std::string& collection)
    {
        const std::string fullName = eventName.find('/') == std::string::npos ? userId + "/" + eventName : eventName;
        const std::string frame = compress(Json::dump({{"msg", "changed"},
                                                       {"collection", collection},
                                                       {"id", "id"},
                                                       {"fields", {{"eventName", fullName}, {"args", args}}}}));
        for (const auto& [peer, session] : m_state.sessions) {
            if (session.userId == userId)
                m_pushes.push_back({peer, frame});
        }
    }

    void sendAll(const std::vector<Push>& pushes)
    {
        for (const Push& push : pushes)
            m_server.send(push.peer, push.frame, true);
    }

    // The caller holds the mutex. The signal wakes waitFor, which can look at the list only once
    // that lock is released.
    void record(Received request)
    {
        m_received.push_back(std::move(request));
        m_changed.notify_all();
    }

    std::vector<Received> receivedLocked(const std::string& what) const
    {
        // Returns copies, so a test can read them after the lock is gone.
        std::vector<Received> found;
        for (const Received& request : m_received) {
            if (fits(what, request.name))
                found.push_back(request);
        }
        return found;
    }

    // The oldest fitting plan is used up, and others keep their place. With plans for "login" and
    // then "", a logout takes the second and the next login still gets the first.
    std::optional<Plan> takePlan(const std::string& name)
    {
        for (auto plan = m_plans.begin(); plan != m_plans.end(); ++plan) {
            if (!fits(plan->what, name))
                continue;
            // Moved out first, because erasing destroys the element.
            Plan taken = std::move(*plan);
            m_plans.erase(plan);
            return taken;
        }
        return std::nullopt;
    }

    template<class Own>
    static Answer plannedAnswer(const std::optional<Plan>& plan, Own own)
    {
        if (plan && (plan->kind == Plan::Refuse || plan->kind == Plan::Script)) {
            Answer answer;
            answer.body = plan->answer;
            answer.status = plan->status;
            return answer;
        }
        // Called only when no scripted answer stands in, so a handler and its effects can be
        // skipped.
        return own();
    }

    // Callers release the mutex first, since finish may run right here and sends to the network.
    void soonOrLater(const std::optional<Plan>& plan, std::function<void()> finish)
    {
        if (plan && plan->kind == Plan::Delay)
            m_server.later(plan->delay, std::move(finish));
        else
            finish();
    }

    static HttpResponse httpResponse(const Answer& answer)
    {
        HttpResponse response;
        response.status = answer.status;
        response.headers = answer.headers;
        // An answer with a contentType carries its bytes in content; one without is JSON from
        // body.
        response.headers["Content-Type"] =
            answer.contentType.empty() ? "application/json;charset=UTF-8" : answer.contentType;
        response.body = answer.contentType.empty() ? Json::dump(answer.body) : answer.content;
        return response;
    }

    static std::string rubbishText(Rubbish rubbish)
    {
        // Broken in two ways: the string is never closed and holds a raw control character. The
        // space after \x01 also ends the escape.
        return rubbish == Rubbish::Empty ? "" : "{\"type\": \"SUCC\x01 this is no JSON";
    }

    static std::string rubbishFrame(Rubbish rubbish, const json& reply)
    {
        std::string packed = compress(Json::dump(reply));
        // Damaged inverts the middle third, so of 90 bytes those from 30 to 59 change and the
        // start stays whole. Truncated keeps the first 45. NoJson unpacks well but does not parse,
        // while Text and Empty are not compressed at all.
        switch (rubbish) {
        case Rubbish::Damaged:
            for (std::size_t i = packed.size() / 3; i < packed.size() * 2 / 3; ++i)
                packed[i] = static_cast<char>(~packed[i]);
            return packed;
        case Rubbish::Truncated:
            return packed.substr(0, packed.size() / 2);
        case Rubbish::NoJson:
            return compress(rubbishText(rubbish));
        case Rubbish::Text:
        case Rubbish::Empty:
            break;
        }
        return rubbishText(rubbish);
    }

    // Declared before the router, whose routes refer to it, so it is destroyed after them.
    State m_state;
    Router m_router;
    std::vector<Push> m_pushes; ///< of the request being handled
    std::vector<Received> m_received;
    std::deque<Plan> m_plans;
    std::condition_variable m_changed;
    Authority m_authority;
    SocketServer m_server; ///< the last member, so that its thread ends first
};

LocalService::LocalService()
    : LocalService(Options())
{
}

LocalService::LocalService(const Options& options)
    : m_implementation(std::make_unique<Implementation>(options))
{
    // Changing the environment is not thread-safe, so the service should be made before other
    // threads read it.
    if (options.setEnvironment)
        setenv("SSL_CERT_FILE", authorityFile().c_str(), 1);
}

// Defined here, where Implementation is complete, as the unique pointer needs that to delete it.
LocalService::~LocalService() = default;

std::string LocalService::address() const
{
    return "https://localhost:" + std::to_string(port());
}

std::string LocalService::websocketAddress() const
{
    return "wss://localhost:" + std::to_string(port()) + "/websocket";
}

std::string LocalService::authorityFile() const
{
    return m_implementation->authority().file();
}

unsigned short LocalService::port() const
{
    return m_implementation->server().port();
}

void LocalService::stop()
{
    // Only the server stops. Tickets, plans and recorded requests stay, so a token can still be
    // used after start().
    m_implementation->server().stop();
}

void LocalService::start()
{
    m_implementation->server().start();
}

void LocalService::setCertificate(Certificate certificate)
{
    m_implementation->setCertificate(certificate);
}

void LocalService::dropConnections()
{
    m_implementation->server().closeAll();
}

void LocalService::setSilent(bool silent)
{
    m_implementation->server().setSilent(silent);
}

void LocalService::push(const std::string& userId, const std::string& eventName, const json& args,
                        const std::string& collection)
{
    m_implementation->push(userId, eventName, args, collection);
}

void LocalService::pushRaw(const std::string& userId, const std::string& bytes, bool binary)
{
    m_implementation->pushRaw(userId, bytes, binary);
}

void LocalService::refuseNext(const std::string& what, const std::string& type, int status)
{
    // Becomes a scripted answer. The separate status reaches HTTPS clients only, as a websocket
    // result carries just the body.
    answerNext(what, Answer::failure(type, status).body, status);
}

void LocalService::delayNext(const std::string& what, milliseconds delay)
{
    m_implementation->plan({Plan::Delay, what, delay});
}

void LocalService::ignoreNext(const std::string& what)
{
    m_implementation->plan({Plan::Ignore, what});
}

void LocalService::answerNext(const std::string& what, const json& answer, int status)
{
    m_implementation->plan({Plan::Script, what, {}, answer, status});
}

void LocalService::answerRubbishNext(const std::string& what, Rubbish rubbish)
{
    m_implementation->plan({Plan::Rubbish, what, {}, {}, 200, rubbish});
}

void LocalService::setPieceSize(std::size_t bytes)
{
    m_implementation->server().setPieceSize(bytes);
}

std::vector<LocalService::Received> LocalService::received(const std::string& what) const
{
    return m_implementation->received(what);
}

void LocalService::forgetReceived()
{
    m_implementation->forgetReceived();
}

std::optional<LocalService::Received> LocalService::waitFor(const std::string& what, std::size_t count,
                                                            milliseconds timeout) const
{
    return m_implementation->waitFor(what, count, timeout);
}

bool LocalService::waitForUser(const std::string& userId, bool online, milliseconds timeout) const
{
    return m_implementation->waitForUser(userId, online, timeout);
}
