#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <nlohmann/json.hpp>
#include <set>
#include <string>
#include <typeindex>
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

    /// Sends a "changed" frame to one connection, once the request being handled is answered.
    std::function<void(std::uint64_t peer, const std::string& collection, const std::string& eventName,
                       const nlohmann::json& args)>
        send;

    /// The same to every connection of a user. The event "chatmanager_event" is sent as "u-anna/chatmanager_event", one
    /// with a slash as it stands.
    void push(const std::string& userId, const std::string& eventName, const nlohmann::json& args,
              const char* collection = "stream-quivvel-notify-user");

    /// Runs the work later, under the mutex, as a handler runs.
    std::function<void(std::chrono::milliseconds delay, std::function<void()> work)> later;

    /// Called under the mutex once a connection is signed in, and when a signed-in one has signed out or broken.
    std::vector<std::function<void(Session&)>> onSignedIn;
    std::vector<std::function<void(Session&)>> onSignedOut;

    /// Called under the mutex when any connection has ended, signed in or not.
    std::vector<std::function<void(Session&)>> onClosed;

    void signedIn(Session& session);
    void signedOut(Session& session);

    bool isOnline(const std::string& userId) const;
    Person* personByAccount(const std::string& account);

    /// What one area keeps for itself: a struct that only its own source knows, made when first asked for.
    template<class Part>
    Part& part()
    {
        auto& slot = m_parts[typeid(Part)];
        if (!slot)
            slot = std::make_shared<Part>();
        return *static_cast<Part*>(slot.get());
    }

private:
    std::map<std::type_index, std::shared_ptr<void>> m_parts;
};

void seed(State& state);

void addAccountRoutes(Router& router, State& state);
void addMeetingRoutes(Router& router, State& state);

std::string randomHex(std::size_t bytes);
std::string sha256Hex(const std::string& text);
std::string hmacSha256Hex(const std::string& key, const std::string& text);
