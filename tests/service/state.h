#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <mutex>
#include <nlohmann/json.hpp>
#include <set>
#include <string>
#include <vector>

class Router;

/// A websocket connection, from its first frame to its end.
struct Session
{
    std::uint64_t peer = 0;
    std::string userId; ///< empty until the sign-in
    std::string tenantId;
    std::string token;
    nlohmann::json device; ///< "extend" of the sign-in
};

struct Person
{
    std::string id;
    std::string account;
    std::string name;
    std::string passwordDigest; ///< SHA-256 in lower-case hexadecimal
    std::vector<std::string> tenants;
};

struct Tenant
{
    std::string id;
    std::string name;
    std::string domain;
    std::string prefix;
};

struct Ticket
{
    std::string userId;
    std::string tenantId;
};

/// Everything that the service knows, in memory. Whoever runs a handler holds the mutex for it, so handlers neither
/// lock nor wait.
struct State
{
    std::mutex mutex;

    std::string address; ///< "https://localhost:PORT"
    std::map<std::string, Tenant> tenants;
    std::map<std::string, Person> people;
    std::map<std::string, Ticket> tickets; ///< by sign-in token
    std::map<std::string, std::string> sdkKeys;
    std::set<std::string> nonces;
    std::map<std::uint64_t, Session> sessions;

    /// Sends a "changed" frame to every connection of the user, once the request being handled is answered.
    std::function<void(const std::string& userId, const std::string& eventName, const nlohmann::json& args,
                       const std::string& collection)>
        push;

    Person* personByAccount(const std::string& account);
};

void seed(State& state);

void addAccountRoutes(Router& router, State& state);

std::string randomHex(std::size_t bytes);
std::string sha256Hex(const std::string& text);
std::string hmacSha256Hex(const std::string& key, const std::string& text);
