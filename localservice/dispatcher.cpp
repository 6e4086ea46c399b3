/*
 * Stands between the socket server and the Router: it turns HTTP requests and websocket frames
 * into calls, runs them under the lock of State and sends the answers. Steering sees each of them
 * first and may return a Plan that ignores, scripts, delays, loses or spoils the answer. Handlers
 * push events through m_state.send, which merely queues them in m_pushes; they are sent after the
 * answer to the call that caused them. Timers and closed connections go through run, which does
 * the same locking and sending.
 */
#include "dispatcher.h"

#include "qorjson.h"

#include <algorithm>
#include <cctype>
#include <utility>
#include <zlib.h>

using nlohmann::json;
using Rubbish = LocalService::Rubbish;
namespace Json = Qor::Json;

namespace {

std::string compress(const std::string& text)
{
    // The buffer is sized for the worst case; zlib then sets size to the bytes really written. The
    // :: below picks zlib's function, as this one has the same name.
    uLongf size = compressBound(text.size());
    std::string packed(size, '\0');
    ::compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(text.data()),
               text.size());
    packed.resize(size);
    return packed;
}

// The text ends inside a string and holds a raw control character, which JSON does not allow
// there, so a parser must reject it.
std::string rubbishText(Rubbish rubbish)
{
    return rubbish == Rubbish::Empty ? "" : "{\"type\": \"SUCC\x01 this is no JSON";
}

// Spoils an answer for the websocket at different layers: Damaged and Truncated break the
// compressed data, NoJson unpacks well but to broken JSON, and Text and Empty are not compressed
// at all.
std::string rubbishFrame(Rubbish rubbish, const std::string& whole)
{
    std::string packed = compress(whole);
    switch (rubbish) {
    case Rubbish::Damaged:
        // Inverts the middle third: of 90 bytes, those from 30 to 59. The beginning and the end
        // stay intact, so the frame still starts like a proper zlib stream.
        for (std::size_t i = packed.size() / 3; i < packed.size() * 2 / 3; ++i) {
            packed[i] = static_cast<char>(~packed[i]);
        }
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

// An answer with a content type is a file and is sent as it stands; without one, the JSON body is
// written out. The type set here replaces one among the answer's own headers.
HttpResponse httpResponse(const Answer& answer)
{
    HttpResponse response;
    response.status = answer.status;
    response.headers = answer.headers;
    const bool isFile = !answer.contentType.empty();
    response.headers["Content-Type"] = isFile ? answer.contentType : "application/json;charset=UTF-8";
    response.body = isFile ? answer.content : Json::dump(answer.body);
    return response;
}

// Stands in for the Router's answer, so the request itself changes nothing in State.
Answer scripted(const Plan& plan)
{
    Answer answer;
    answer.body = plan.answer;
    answer.status = plan.status;
    return answer;
}

} // namespace

/// One text frame of a client, understood.
struct Dispatcher::Frame
{
    // Plain is a frame that calls no method, such as a ping. Rest and Queue both arrive in the
    // "quivvel" method, which carries a tunnelled call; a type starting with "MQ_" makes it a
    // Queue.
    enum Kind { Plain, Method, Rest, Queue };

    explicit Frame(const std::string& text)
        : whole(Json::parse(text))
    {
        received.name = Json::text(whole, "msg");
        received.body = whole;
        received.content = text;
        received.overWebsocket = true;
        if (received.name != "method") {
            return;
        }
        kind = Method;
        received.name = Json::text(whole, "method");
        received.body = Json::array(whole, "params");
        if (received.name == "quivvel") {
            // Without parameters a null value is passed on, and the fields are then read from
            // that.
            readTunnel(received.body.empty() ? json() : json(received.body[0]));
        }
    }

    Kind kind = Plain;
    json whole;
    Steering::Received received;

private:
    void readTunnel(const json& call)
    {
        const json& payload = Json::member(call, "payload");
        received.verb = Json::text(call, "type");
        // The payload may be JSON or a string that contains JSON. Both end up as text in content
        // and parsed in body, so later steps need not tell them apart.
        received.content = payload.is_string() ? payload.get<std::string>() : Json::dump(payload);
        received.body = Json::parse(received.content);
        received.name = Json::text(call, "url");
        kind = Rest;
        if (received.verb.compare(0, 3, "MQ_") != 0) {
            // Lower case is how the routes name their verbs: "GET" has to become "get". The "MQ_"
            // types keep their case.
            std::transform(received.verb.begin(), received.verb.end(), received.verb.begin(), ::tolower);
            return;
        }
        kind = Queue;
        received.name = Json::text(received.body, "method");
        // The command name is looked for at the top of the message first and then in its start
        // line.
        if (received.name.empty()) {
            received.name = Json::text(Json::object(received.body, "startLine"), "command");
        }
    }
};

Dispatcher::Dispatcher(State& state, const Router& router, Steering& steering, unsigned short port)
    : m_state(state)
    , m_router(router)
    , m_steering(steering)
    , m_server(*this, port)
{
    // Both functions hold this object, so they must not be called once it is gone.
    m_state.send = [this](std::uint64_t peer, const std::string& collection, const std::string& eventName,
                          const json& args) { push(peer, collection, eventName, args); };
    m_state.later = [this](std::chrono::milliseconds delay, std::function<void()> work) {
        // Delayed work goes through run, so it has the lock and its pushes are sent like any
        // others.
        m_server.later(delay, [this, work = std::move(work)] { run(work); });
    };
}

void Dispatcher::run(const std::function<void()>& work)
{
    std::lock_guard lock(m_state.mutex);
    work();
    // The exchange leaves the queue empty for the next call. Sending happens under the lock, which
    // keeps these pushes in the order of the changes.
    sendAll(std::exchange(m_pushes, {}));
    m_changed.notify_all();
}

// The bytes are sent exactly as given, without compression. An empty user id means all
// connections, including those where nobody has signed in.
void Dispatcher::sendRaw(const std::string& userId, const std::string& bytes, bool binary)
{
    std::lock_guard lock(m_state.mutex);
    for (const auto& [peer, session] : m_state.sessions) {
        if (userId.empty() || session.userId == userId) {
            m_server.send(peer, bytes, binary);
        }
    }
}

bool Dispatcher::waitForUser(const std::string& userId, bool online, std::chrono::milliseconds timeout)
{
    std::unique_lock lock(m_state.mutex);
    // The state is checked before waiting, so a condition that already holds returns at once; a
    // timeout returns false. The wait gives up the lock meanwhile, and the notify_all after each
    // handled call wakes it.
    return m_changed.wait_for(lock, timeout, [&] { return m_state.isOnline(userId) == online; });
}

void Dispatcher::onHttp(const HttpRequest& http, std::function<void(HttpResponse)> respond)
{
    Request request;
    request.verb = http.verb;
    request.path = http.target;
    request.headers = http.headers;
    request.content = http.body;
    const auto type = http.headers.find("content-type");
    const bool isForm = type != http.headers.end() && type->second.rfind("multipart/", 0) == 0;
    request.body = isForm ? json() : Json::parse(http.body); // Finding a large file to be no JSON takes long.

    std::unique_lock lock(m_state.mutex);
    // Reads the tickets and so needs the lock, and comes before Steering, which is told the user.
    identify(request);
    const auto plan =
        m_steering.receive({http.target, http.verb, request.body, http.body, http.headers, request.userId, false});
    if (plan && plan->kind == Plan::Ignore) {
        // The Router is not reached and respond is dropped without a call.
        return;
    }
    const bool isCut = plan && plan->kind == Plan::Cut;
    // The handler sees the first half of the content, 500 bytes of 1000, as if the transfer had
    // stopped there; the response breaks off too.
    if (isCut) {
        request.content.resize(request.content.size() / 2);
    }
    HttpResponse response =
        httpResponse(plan && plan->kind == Plan::Script ? scripted(*plan) : m_router.answer(request));
    // Taken while the lock is held, so these are the pushes of this request and not of another
    // thread's.
    auto pushes = std::exchange(m_pushes, {});
    m_changed.notify_all();
    lock.unlock();

    if (plan && plan->kind == Plan::LoseAnswer) {
        // The change has been made and others hear of it; just the caller gets no response.
        return sendAll(pushes);
    }
    response.breaksOff = isCut;
    if (plan && plan->kind == Plan::Rubbish) {
        // Over HTTP nothing is compressed, so apart from Empty all kinds give the same broken
        // JSON.
        response.body = rubbishText(plan->rubbish);
    }
    // Answer and pushes travel together: if the plan delays the answer, the pushes wait as well
    // and still come second.
    finish(plan, [this, respond = std::move(respond), response = std::move(response), pushes = std::move(pushes)] {
        respond(response);
        sendAll(pushes);
    });
}

void Dispatcher::onText(SocketServer::Peer peer, const std::string& text)
{
    Frame frame(text);
    std::unique_lock lock(m_state.mutex);
    // The first frame of a connection creates its session here; the user id stays empty until
    // somebody signs in.
    Session& session = m_state.sessions[peer];
    session.peer = peer;
    frame.received.userId = session.userId;
    const auto plan = m_steering.receive(frame.received);
    if (plan && plan->kind == Plan::Ignore) {
        return;
    }
    json reply = plan && plan->kind == Plan::Script ? plan->answer : answer(session, frame).body;
    auto pushes = std::exchange(m_pushes, {});
    m_changed.notify_all();
    // The lock stays until the answer has left: the push of a later change must not overtake it.
    if (reply.is_null()) {
        return;
    }
    if (plan && plan->kind == Plan::LoseAnswer) {
        // A client that loses its answer must not learn the outcome from a push, so its own are
        // removed. Other clients still get theirs.
        const auto isOwn = [peer](const Push& push) { return push.peer == peer; };
        pushes.erase(std::remove_if(pushes.begin(), pushes.end(), isOwn), pushes.end());
        return sendAll(pushes);
    }

    // Plain replies already have a msg of their own, such as "pong".
    if (frame.kind != Frame::Plain) {
        reply["msg"] = "result";
    }
    // Only a tunnelled REST call has a status in its reply; elsewhere the field is taken out.
    if (frame.kind != Frame::Rest) {
        reply.erase("status");
    }
    // The client's own id is returned so that it can match the reply to its call.
    if (frame.whole.contains("id")) {
        reply["id"] = frame.whole["id"];
    }
    const bool isRubbish = plan && plan->kind == Plan::Rubbish;
    const bool isText = isRubbish && plan->rubbish == Rubbish::Text;
    const std::string whole = Json::dump(reply);
    // The bytes are prepared now, so a delayed answer shows the state at the time of the call.
    // Frames are binary except for the Text kind of rubbish.
    finish(plan, [this, peer, isText, bytes = isRubbish ? rubbishFrame(plan->rubbish, whole) : compress(whole),
                  pushes = std::move(pushes)] {
        m_server.send(peer, bytes, !isText);
        sendAll(pushes);
    });
}

void Dispatcher::onClosed(SocketServer::Peer peer)
{
    run([this, peer] {
        const auto found = m_state.sessions.find(peer);
        if (found == m_state.sessions.end()) {
            return;
        }
        // The session is moved out and erased first, so signedOut and the listeners find a State
        // in which this connection no longer exists. A connection that never sent a frame has no
        // session and ends above.
        Session session = std::move(found->second);
        m_state.sessions.erase(found);
        m_state.signedOut(session);
        for (const auto& listener : m_state.onClosed) {
            listener(session);
        }
    });
}

/// An HTTPS call names its user and shows the sign-in token.
void Dispatcher::identify(Request& request) const
{
    const auto token = request.headers.find("x-auth-token");
    const auto user = request.headers.find("x-user-id");
    if (token == request.headers.end() || user == request.headers.end()) {
        return;
    }
    const auto ticket = m_state.tickets.find(token->second);
    // The token has to belong to the user named beside it. Otherwise the request goes on with
    // empty ids, and it is up to the Router and its handlers to answer it.
    if (ticket == m_state.tickets.end() || ticket->second.userId != user->second) {
        return;
    }
    request.userId = ticket->second.userId;
    request.tenantId = ticket->second.tenantId;
}

Answer Dispatcher::answer(Session& session, Frame& frame)
{
    const auto& received = frame.received;
    switch (frame.kind) {
    case Frame::Method:
        return m_router.call(session, received.name, received.body);
    case Frame::Queue:
        return m_router.take(session, received.verb, received.body);
    case Frame::Rest: {
        Request request;
        request.verb = received.verb;
        request.path = received.name;
        request.content = received.content;
        request.body = received.body;
        // The identity comes from the connection's session, so a tunnelled call needs no token
        // headers. The session itself is passed along too, which onHttp does not do.
        request.userId = session.userId;
        request.tenantId = session.tenantId;
        request.session = &session;
        return m_router.answer(request);
    }
    case Frame::Plain:
        break;
    }
    Answer answer;
    if (received.name == "connect") {
        answer.body = {{"msg", "connected"}, {"session", randomHex(8)}};
    } else if (received.name == "ping") {
        answer.body = {{"msg", "pong"}};
    }
    return answer;
}

void Dispatcher::push(SocketServer::Peer peer, const std::string& collection, const std::string& eventName,
                      const json& args)
{
    const json frame = {{"msg", "changed"},
                        {"collection", collection},
                        {"id", "id"},
                        {"fields", {{"eventName", eventName}, {"args", args}}}};
    // Packed at once, so later changes to State do not alter what this event says. It leaves when
    // the current call takes the queue.
    m_pushes.push_back({peer, compress(Json::dump(frame))});
}

void Dispatcher::sendAll(const std::vector<Push>& pushes)
{
    for (const Push& push : pushes) {
        m_server.send(push.peer, push.bytes, true);
    }
}

void Dispatcher::finish(const std::optional<Plan>& plan, std::function<void()> work)
{
    if (plan && plan->kind == Plan::Delay) {
        // Delayed work runs later from the server's timer, when the caller has returned, so it
        // must own all it uses; the callers therefore move or copy their data into it.
        m_server.later(plan->delay, std::move(work));
    } else {
        work();
    }
}
