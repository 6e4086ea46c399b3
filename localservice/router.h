#pragma once

#include "content.h"

#include <functional>
#include <map>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

struct Session;
struct State;

/// A REST call, however it came: over HTTPS or through the websocket method "quivvel".
struct Request
{
    std::string verb;                              ///< lower case
    std::string path;                              ///< without the query, not decoded
    std::map<std::string, std::string> parameters; ///< of the route's pattern, decoded
    std::map<std::string, std::string> query;      ///< decoded
    std::map<std::string, std::string> headers;    ///< of an HTTPS call, names in lower case
    std::string content;                           ///< the body as it came
    nlohmann::json body;                           ///< the body as JSON, null when it is none
    std::string userId;                            ///< who is signed in; empty only on open routes
    std::string tenantId;
    Session* session = nullptr; ///< the websocket connection that it came through, if any

    std::string parameter(const std::string& name) const;
    std::string queryText(const std::string& name, const std::string& fallback = {}) const;
    long queryNumber(const std::string& name, long fallback = 0) const;
};

struct Answer
{
    nlohmann::json body;
    int status = 200;
    Content content; ///< in place of the JSON body, when it has a type
    std::string contentType;
    std::map<std::string, std::string> headers;

    static Answer success(nlohmann::json data = nlohmann::json::object());
    static Answer failure(const std::string& type, int status = 400, const std::string& message = {});
    static Answer file(Content content, std::string contentType);
    static Answer page(const std::string& title, const std::string& body); ///< HTML; the body is taken as it is
};

/// All that the service answers: REST routes and websocket methods. Handlers run one at a time, under the state's
/// mutex.
class Router
{
public:
    using Route = std::function<Answer(State&, const Request&)>;
    using Method = std::function<Answer(Session&, const nlohmann::json& params)>;

    enum class Access { SignedIn, Anyone };

    explicit Router(State& state)
        : m_state(state)
    {
    }

    /// A path pattern has parameters in braces ("/api/users/{id}"); the last may take in the rest ("{name...}").
    void add(const std::string& verb, const std::string& pattern, Route route, Access access = Access::SignedIn);

    /// The same for what needs no sign-in.
    void addOpen(const std::string& verb, const std::string& pattern, Route route);

    void addMethod(const std::string& name, Method method, Access access = Access::SignedIn);

    /// A message for one of the queues behind the websocket method "quivvel" ("MQ_CHAT"), by the queue's name. The
    /// handler gets the payload, parsed.
    void addQueue(const std::string& name, Method method, Access access = Access::SignedIn);

    /// Fills in the request's parameters. What no route serves is answered with 404.
    Answer answer(Request& request) const;
    Answer call(Session& session, const std::string& method, const nlohmann::json& params) const;
    Answer take(Session& session, const std::string& queue, const nlohmann::json& payload) const;

private:
    struct Entry
    {
        std::string verb;
        std::vector<std::string> pattern;
        Route route;
        Access access;
    };
    using Methods = std::map<std::string, std::pair<Method, Access>>;
    static Answer callOneOf(const Methods& methods, const std::string& name, Session& session,
                            const nlohmann::json& params);

    State& m_state;
    std::vector<Entry> m_routes;
    Methods m_methods;
    Methods m_queues;
};
