/*
 * Signs users in and out and answers the calls that a client makes before it has a user. The login
 * method picks the password or token way by loginType; both fill the Session, and the password way
 * also files a ticket in State, which later token logins look up. The path routes check a signed
 * SDK key, find tenants and name the websocket address. Nothing here locks, since whoever runs a
 * handler already holds the State mutex.
 */
#include "qorjson.h"
#include "router.h"
#include "state.h"

#include <algorithm>
#include <cstdlib>
#include <ctime>

using nlohmann::json;
namespace Json = Qor::Json;

namespace {

// In seconds, either way: a proof 300 seconds off still passes, one 301 seconds off fails.
constexpr std::int64_t LARGEST_CLOCK_DIFFERENCE = 5 * 60;

// The session and its ticket are complete before signedIn runs, because the listeners are handed
// this session and may read any of it.
Answer signIn(State& state, Session& session, const std::string& userId, const std::string& tenantId,
              const json& device)
{
    session.userId = userId;
    session.tenantId = tenantId;
    session.token = randomHex(24);
    session.device = device;
    state.tickets[session.token] = {userId, tenantId};
    state.signedIn(session);
    return Answer::success({{"userId", userId}, {"token", session.token}, {"tenantId", tenantId}});
}

Answer passwordLogin(State& state, Session& session, const json& login)
{
    const Person* person = state.personByAccount(Json::text(login, "user"));
    if (!person || Json::text(Json::object(login, "password"), "digest") != person->passwordDigest)
        return Answer::failure("UNAUTHORIZED", 401);
    std::string tenantId = Json::text(login, "tenantId");
    // Without a tenantId the person's first tenant is taken, so each person must have at least
    // one.
    if (tenantId.empty())
        tenantId = person->tenants.front();
    if (std::find(person->tenants.begin(), person->tenants.end(), tenantId) == person->tenants.end())
        return Answer::failure("TENANT_NOT_FOUND", 404);
    return signIn(state, session, person->id, tenantId, Json::object(login, "extend"));
}

Answer tokenLogin(State& state, Session& session, const json& login)
{
    const auto ticket = state.tickets.find(Json::text(login, "token"));
    if (ticket == state.tickets.end())
        return Answer::failure("LOGIN_EXPIRED", 401);
    // The ticket stays and its token is used again, so several connections can share one token; a
    // logout on one of them ends it for later token logins.
    session.userId = ticket->second.userId;
    session.tenantId = ticket->second.tenantId;
    session.token = ticket->first;
    session.device = Json::object(login, "extend");
    state.signedIn(session);
    return Answer::success({{"userId", session.userId}, {"token", session.token}, {"tenantId", session.tenantId}});
}

Answer login(State& state, Session& session, const json& login)
{
    using Way = Answer (*)(State&, Session&, const json&);
    static const std::map<std::string, Way> ways = {{"PASSWORD", passwordLogin}, {"TOKEN", tokenLogin}};
    const auto way = ways.find(Json::text(login, "loginType"));
    return way == ways.end() ? Answer::failure("UNAUTHORIZED", 401) : way->second(state, session, login);
}

Answer logout(State& state, Session& session)
{
    state.tickets.erase(session.token);
    // The listeners must run before the fields are cleared: State::signedOut returns early on an
    // empty userId. Clearing them afterwards keeps onClosed from signing the same session out
    // twice.
    state.signedOut(session);
    session.userId.clear();
    session.tenantId.clear();
    session.token.clear();
    return Answer::success();
}

Answer proveKey(State& state, const json& proof)
{
    const std::string key = Json::text(proof, "key");
    const std::string nonce = Json::text(proof, "nonce");
    const std::int64_t time = Json::number(proof, "time");
    const auto secret = state.sdkKeys.find(key);
    if (secret == state.sdkKeys.end())
        return Answer::failure("SDK_KEY_UNKNOWN", 401);
    if (std::llabs(std::time(nullptr) - time) > LARGEST_CLOCK_DIFFERENCE)
        return Answer::failure("SDK_TIME_WRONG", 401);
    // The signed text is key, time and nonce joined by line feeds, with the time in decimal, so
    // the client must build exactly the same bytes.
    if (Json::text(proof, "signature") !=
        hmacSha256Hex(secret->second, key + "\n" + std::to_string(time) + "\n" + nonce))
        return Answer::failure("SDK_SIGNATURE_WRONG", 401);
    // The nonce is stored last, so a proof that failed an earlier check does not use it up. The
    // length is tested first, which keeps nonces of another length out of the set.
    if (nonce.size() != 32 || !state.nonces.insert(nonce).second)
        return Answer::failure("SDK_NONCE_USED", 401);
    return Answer::success();
}

json tenantEntry(const State& state, const Tenant& tenant)
{
    return {{"tenantId", tenant.id}, {"clientAddress", state.address}, {"name", tenant.name}};
}

Answer tenantLogin(State& state, const json& search)
{
    json found = json::array();
    const Person* person = state.personByAccount(Json::text(search, "account"));
    for (const auto& [id, tenant] : state.tenants) {
        const bool isMember =
            person && std::find(person->tenants.begin(), person->tenants.end(), id) != person->tenants.end();
        if (isMember || Json::text(search, "tenantId") == id || Json::text(search, "domainName") == tenant.domain ||
            Json::text(search, "tenantPrefix") == tenant.prefix)
            found.push_back(tenantEntry(state, tenant));
    }
    return found.empty() ? Answer::failure("TENANT_NOT_FOUND", 404) : Answer::success(found);
}

json websocketAddress(const State& state)
{
    return "wss" + state.address.substr(state.address.find(':')) + "/websocket";
}

} // namespace

// The routes keep a reference to the state, which must therefore outlive the router.
void addAccountRoutes(Router& router, State& state)
{
    const auto anyone = Router::Access::Anyone;
    router.addMethod(
        "login",
        [&state](Session& session, const json& params) {
            // An empty array must not be indexed, so missing params become a null value.
            return login(state, session, params.is_array() && !params.empty() ? params[0] : json());
        },
        anyone);
    router.addMethod(
        "logout", [&state](Session& session, const json&) { return logout(state, session); }, anyone);
    router.add(
        "post", "/api/quivvelpub/authmgr/1.0/sdk/auth",
        [&state](const Request& request) { return proveKey(state, request.body); }, anyone);
    router.add(
        "post", "/api/quivvel/directory/1.0/tenantlogin",
        [&state](const Request& request) { return tenantLogin(state, request.body); }, anyone);
    router.add(
        "get", "/api/quivvel/directory/1.0/ops/privacy/url",
        [&state](const Request&) {
            return Answer::success({{"websocket", websocketAddress(state)}});
        },
        anyone);
}
