#include "accounts.h"

#include "forms.h"
#include "qorjson.h"
#include "qorurl.h"
#include "router.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>

using nlohmann::json;
namespace Json = Qor::Json;

namespace {

constexpr std::int64_t LARGEST_CLOCK_DIFFERENCE = 5 * 60; // seconds
constexpr char PUBLIC_ACCOUNTS[] = "/api/quivvelpub/usermanager/2.0/account";

// Signing in over the websocket

Answer enter(State& state, Session& session, const Ticket& ticket, const std::string& token, const json& login)
{
    state.signedOut(session); // a connection that changes its user
    session.userId = ticket.userId;
    session.tenantId = ticket.tenantId;
    session.token = token;
    session.device = Json::object(login, "extend");
    state.signedIn(session);
    return Answer::success({{"userId", session.userId}, {"token", token}, {"tenantId", session.tenantId}});
}

Answer enterAnew(State& state, Session& session, const Ticket& ticket, const json& login)
{
    const std::string token = randomHex(24);
    state.tickets[token] = ticket;
    return enter(state, session, ticket, token, login);
}

Answer unauthorized()
{
    return Answer::failure("UNAUTHORIZED", 401);
}

Answer loginByPassword(State& state, Session& session, const json& login)
{
    const Person* person = state.personByAccount(Json::text(login, "user"));
    if (!person || Json::text(Json::object(login, "password"), "digest") != person->passwordDigest) {
        return unauthorized();
    }
    std::string tenantId = Json::text(login, "tenantId");
    if (tenantId.empty()) {
        tenantId = person->departments.begin()->first;
    }
    if (!person->belongsTo(tenantId)) {
        return Answer::failure("TENANT_NOT_FOUND", 404);
    }
    return enterAnew(state, session, {person->id, tenantId}, login);
}

Answer loginByToken(State& state, Session& session, const json& login)
{
    const std::string token = Json::text(login, "token");
    if (state.part<Accounts>().revokedTokens.count(token) != 0) {
        return Answer::failure("BE_LOGOUT", 401);
    }
    const auto ticket = state.tickets.find(token);
    if (ticket == state.tickets.end()) {
        return Answer::failure("LOGIN_EXPIRED", 401);
    }
    return enter(state, session, ticket->second, token, login);
}

Answer loginByBindingCode(State& state, Session& session, const json& login)
{
    const auto& codes = state.part<Accounts>().bindingCodes;
    const auto found = codes.find(Json::text(login, "bindingCode"));
    return found == codes.end() ? unauthorized() : enterAnew(state, session, found->second, login);
}

/// Guests belong to the tenant that they name, or to that of the conference which they call.
const Tenant* tenantOfGuest(const State& state, const json& login)
{
    const auto named = state.tenants.find(Json::text(login, "tenantId"));
    if (named != state.tenants.end()) {
        return &named->second;
    }
    const std::string number = Json::text(login, "dial");
    for (const auto& [id, tenant] : state.tenants) {
        if (!tenant.prefix.empty() && number.compare(0, tenant.prefix.size(), tenant.prefix) == 0) {
            return &tenant;
        }
    }
    return nullptr;
}

Answer loginAsGuest(State& state, Session& session, const json& login)
{
    const Tenant* tenant = tenantOfGuest(state, login);
    if (!tenant) {
        return Answer::failure("TENANT_NOT_FOUND", 404);
    }
    Person guest;
    guest.id = "guest-" + randomHex(6);
    guest.account = guest.id;
    guest.name = Json::text(login, "visitor");
    guest.isGuest = true;
    guest.departments[tenant->id] = {};
    const Ticket ticket{guest.id, tenant->id};
    state.people[guest.id] = std::move(guest);
    return enterAnew(state, session, ticket, login);
}

Answer loginByCredential(State& state, Session& session, const json& login)
{
    auto& credentials = state.part<Accounts>().credentials;
    const auto found = credentials.find(Json::text(login, "credentialToken"));
    if (found == credentials.end() || found->second.secret != Json::text(login, "credentialSecret")) {
        return unauthorized();
    }
    const Ticket owner = found->second.owner;
    credentials.erase(found);
    return enterAnew(state, session, owner, login);
}

Answer login(State& state, Session& session, const json& params)
{
    using Way = Answer (*)(State&, Session&, const json&);
    // Never destroyed: the server's thread may still run when the process ends.
    static const auto& ways = *new std::map<std::string, Way>{
        {"PASSWORD", loginByPassword}, {"TOKEN", loginByToken},      {"BINDCODE", loginByBindingCode},
        {"GUEST", loginAsGuest},       {"OAUTH", loginByCredential}, {"SMAL", loginByCredential},
    };
    const json login = params.empty() ? json() : params[0];
    const auto way = ways.find(Json::text(login, "loginType"));
    return way == ways.end() ? unauthorized() : way->second(state, session, login);
}

Answer logout(State& state, Session& session)
{
    state.tickets.erase(session.token);
    state.signedOut(session);
    session.userId.clear();
    session.tenantId.clear();
    session.token.clear();
    return Answer::success();
}

// Before the sign-in

Answer proveKey(State& state, const json& proof)
{
    auto& accounts = state.part<Accounts>();
    const std::string key = Json::text(proof, "key");
    const std::string nonce = Json::text(proof, "nonce");
    const std::int64_t time = Json::number(proof, "time");
    const std::int64_t now = state.tick() / 1000;
    const auto secret = state.sdkKeys.find(key);
    if (secret == state.sdkKeys.end() ||
        Json::text(proof, "signature") !=
            hmacSha256Hex(secret->second, key + "\n" + std::to_string(time) + "\n" + nonce)) {
        return unauthorized();
    }
    if (std::llabs(now - time) > LARGEST_CLOCK_DIFFERENCE) {
        return Answer::failure("TIME_OUT_OF_RANGE", 401);
    }
    for (auto used = accounts.nonces.begin(); used != accounts.nonces.end();) {
        used = now - used->second > 2 * LARGEST_CLOCK_DIFFERENCE ? accounts.nonces.erase(used) : std::next(used);
    }
    if (nonce.size() != 32 || !accounts.nonces.emplace(nonce, now).second) {
        return Answer::failure("NONCE_USED", 401);
    }
    return Answer::success();
}

/// Whether the look-up names this tenant; each looks by one member.
bool names(State& state, const json& lookUp, const Tenant& tenant)
{
    const Person* person = state.personByAccount(Json::text(lookUp, "account"));
    if (person && person->belongsTo(tenant.id)) {
        return true;
    }
    const auto& codes = state.part<Accounts>().bindingCodes;
    const auto code = codes.find(Json::text(lookUp, "bindNumber"));
    if (code != codes.end() && code->second.tenantId == tenant.id) {
        return true;
    }
    const std::string number = Json::text(lookUp, "dialNumber");
    return Json::text(lookUp, "tenantId") == tenant.id || Json::text(lookUp, "domainName") == tenant.domain ||
           Json::text(lookUp, "tenantPrefix") == tenant.prefix ||
           (!number.empty() && number.compare(0, tenant.prefix.size(), tenant.prefix) == 0);
}

Answer lookUpTenants(State& state, const json& lookUp)
{
    json found = json::array();
    for (const auto& [id, tenant] : state.tenants) {
        if (names(state, lookUp, tenant)) {
            found.push_back({{"tenantId", id}, {"clientAddress", state.address}, {"name", tenant.name}});
        }
    }
    return found.empty() ? Answer::failure("TENANT_NOT_FOUND", 404) : Answer::success(found);
}

// Single sign-on: the service plays the identity provider, too

Answer signInAddresses(const State& state, const Request& request)
{
    const std::string tenantId = request.queryText("tenantId");
    if (state.tenants.count(tenantId) == 0) {
        return Answer::failure("TENANT_NOT_FOUND", 404);
    }
    const std::string query =
        "?tenantId=" + Qor::Url::encode(tenantId) + "&schema=" + Qor::Url::encode(request.queryText("schema"));
    // For a browser, which doesn't know our authority.
    const std::string page = "http" + state.address.substr(state.address.find(':')) + "/sso/";
    const json addresses = {{"saml", {{"url", page + "saml" + query}}}, {"oauth", {{"url", page + "oauth" + query}}}};
    return Answer::success(json::array({addresses}));
}

Answer signInPage(const std::string& hint)
{
    return Answer::page("Sign in",
                        "<p>" + escapeHtml(hint) +
                            "</p><form method=\"post\"><p><input name=\"account\" placeholder=\"Account\"></p>"
                            "<p><input name=\"password\" type=\"password\" placeholder=\"Password\"></p>"
                            "<p><button>Sign in</button></p></form>");
}

Answer redirect(const std::string& address)
{
    Answer answer = Answer::file({}, "text/plain");
    answer.status = 303;
    answer.headers["Location"] = address;
    return answer;
}

std::string issueCredential(State& state, const Ticket& owner, const std::string& secret)
{
    const std::string token = randomHex(16);
    state.part<Accounts>().credentials[token] = {secret, owner};
    return token;
}

/// Hands the result back to the application that opened the browser, through its own URL scheme.
std::string applicationLink(State& state, const Request& request, const Ticket& owner)
{
    std::string scheme = request.queryText("schema");
    scheme.erase(
        std::remove_if(scheme.begin(), scheme.end(), [](unsigned char letter) { return !std::isalnum(letter); }),
        scheme.end());
    if (request.parameter("kind") == "saml") {
        return scheme + "://sso/loginbysaml?token=" + issueCredential(state, owner, {});
    }
    const std::string secret = randomHex(16);
    const std::string inner = "token=" + issueCredential(state, owner, secret) + "&secret=" + secret;
    return scheme + "://sso/loginbyoauth?p=" + Qor::Url::encode(toBase64(inner));
}

Answer signInWithProvider(State& state, const Request& request)
{
    const auto form = readForm(request.content);
    const auto field = [&](const char* name) { return form.count(name) ? form.at(name) : std::string(); };
    const std::string tenantId = request.queryText("tenantId");
    const Person* person = state.personByAccount(field("account"));
    if (!person || !person->belongsTo(tenantId) || sha256Hex(field("password")) != person->passwordDigest) {
        return signInPage("The account or the password is not correct.");
    }
    const Ticket owner{person->id, tenantId};
    const std::string returnTo = request.queryText("redirect_uri");
    if (returnTo.empty()) {
        return redirect(applicationLink(state, request, owner));
    }
    const std::string code = randomHex(16);
    state.part<Accounts>().codes[code] = owner;
    return redirect(returnTo + "?code=" + code + "&state=" + Qor::Url::encode(request.queryText("state")));
}

Answer changeCode(State& state, const Request& request)
{
    auto& codes = state.part<Accounts>().codes;
    const auto found = codes.find(request.queryText("code"));
    if (found == codes.end() || found->second.tenantId != request.parameter("tenant")) {
        return unauthorized();
    }
    const std::string secret = randomHex(16);
    const std::string token = issueCredential(state, found->second, secret);
    codes.erase(found);
    // Clients read the two as text, in this order.
    return Answer::file(R"({"type":"SUCCESS","data":{"credentialToken":")" + token + R"(","credentialSecret":")" +
                            secret + "\"}}",
                        "application/json;charset=UTF-8");
}

} // namespace

void forceLogout(State& state, const std::string& userId)
{
    auto& revoked = state.part<Accounts>().revokedTokens;
    for (auto ticket = state.tickets.begin(); ticket != state.tickets.end();) {
        if (ticket->second.userId != userId) {
            ++ticket;
            continue;
        }
        revoked.insert(ticket->first);
        ticket = state.tickets.erase(ticket);
    }
    state.push(userId, "trans_server_autonomy",
               json::array({{{"event", "trans_autonomic_action"}, {"action", "BE_LOGOUT"}}}));
}

void addAccountRoutes(Router& router, State& state)
{
    const std::string accounts = PUBLIC_ACCOUNTS;
    router.addMethod(
        "login", [&state](Session& session, const json& params) { return login(state, session, params); },
        Router::Access::Anyone);
    router.addMethod(
        "logout", [&state](Session& session, const json&) { return logout(state, session); }, Router::Access::Anyone);
    router.addOpen("post", "/api/quivvelpub/authmgr/1.0/sdk/auth",
                   [](State& state, const Request& request) { return proveKey(state, request.body); });
    router.addOpen("post", "/api/quivvel/directory/1.0/tenantlogin",
                   [](State& state, const Request& request) { return lookUpTenants(state, request.body); });
    router.addOpen("get", accounts + "/config", signInAddresses);
    router.addOpen("get", accounts + "/oauth/{kind}/tenant/{tenant}/callback", changeCode);
    router.addOpen("get", "/sso/{kind}",
                   [](State&, const Request&) { return signInPage("Sign in with your company account."); });
    router.addOpen("post", "/sso/{kind}", signInWithProvider);

    static constexpr const char* PAGES[][3] = {
        {"/", "Qorcloud", "The local service is running."},
        {"/forget", "Forgotten password", "Every account of the local service has the password <b>harbour</b>."},
        {"/register", "Registration", "The local service takes no new accounts. Sign in as <b>ben@harbour.test</b>."},
        {"/myconsole", "Your account", "On the local service, accounts stay as they are."},
        {"/console/impersonation", "Console", "On the local service, enterprises stay as they are."},
    };
    for (const auto& page : PAGES) {
        router.addOpen("get", page[0], [&page](State&, const Request&) {
            return Answer::page(page[1], std::string("<p>") + page[2] + "</p>");
        });
    }
}

void keepSignIns(State& state, const std::string& file)
{
    std::ostringstream stored;
    stored << std::ifstream(file).rdbuf();
    const json tickets = Json::parse(stored.str());
    for (const auto& [token, ticket] : tickets.items()) {
        const Ticket owner{Json::text(ticket, "userId"), Json::text(ticket, "tenantId")};
        if (state.colleague(owner.userId, owner.tenantId)) { // Guests are forgotten.
            state.tickets[token] = owner;
        }
    }

    const auto write = [&state, file](Session&) {
        json all = json::object();
        for (const auto& [token, ticket] : state.tickets) {
            all[token] = {{"userId", ticket.userId}, {"tenantId", ticket.tenantId}};
        }
        namespace fs = std::filesystem;
        const std::string beside = file + ".new";
        std::error_code error;
        std::ofstream out(beside);
        fs::permissions(beside, fs::perms::owner_read | fs::perms::owner_write, error);
        if (!error && (out << all).flush()) {
            fs::rename(beside, file, error);
        }
    };
    state.onSignedIn.push_back(write);
    state.onSignedOut.push_back(write);
}
