#pragma once

#include "crypto.h"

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
    std::string deviceId;
    nlohmann::json device; ///< "extend" of the sign-in
};

struct Tenant
{
    std::string id;
    std::string name;
    std::string domain;
    std::string prefix;             ///< first digits of its conference numbers
    nlohmann::json settings;        ///< provisioning: path to value
    std::int64_t directoryTime = 0; ///< when the departments last changed
};

struct Department
{
    std::string id;
    std::string tenantId;
    std::string name;
    std::string parentId; ///< empty for the company itself
    int order = 0;
};

struct Person
{
    std::string id;
    std::string account;
    std::string name;
    std::string pinyin;
    std::string passwordDigest; ///< SHA-256 in lower-case hexadecimal
    std::string phone;
    std::string picture;                            ///< PNG; empty when there is none
    std::map<std::string, std::string> departments; ///< by tenant; empty for the company itself
    std::vector<std::string> roles;
    std::int64_t meetingNumber = 0; ///< the personal one
    nlohmann::json profile = nlohmann::json::object();
    bool isGuest = false;

    bool belongsTo(const std::string& tenantId) const { return departments.count(tenantId) != 0; }
};

/// What a sign-in token stands for.
struct Ticket
{
    std::string userId;
    std::string tenantId;
};

/// Everything that the service knows, in memory. Whoever runs a handler holds the mutex for it, so handlers neither
/// lock nor wait.
struct State
{
private:
    std::int64_t m_lastTick = 0; // first, since the start time is a tick

public:
    State();

    std::mutex mutex;

    std::string address;          ///< "https://localhost:PORT"
    const std::int64_t startTime; ///< nothing older is remembered
    std::map<std::string, Tenant> tenants;
    std::map<std::string, Department> departments;
    std::map<std::string, Person> people;
    std::map<std::string, Ticket> tickets;      ///< by sign-in token
    std::map<std::string, std::string> sdkKeys; ///< to their secrets
    std::map<std::uint64_t, Session> sessions;

    /// Milliseconds since 1970, later at each call.
    std::int64_t tick();

    bool isOnline(const std::string& userId) const;
    Person* personByAccount(const std::string& account);

    /// The person when both belong to this tenant, else nothing: nobody sees more.
    Person* colleague(const std::string& userId, const std::string& tenantId);

    /// An address that shows the person's picture without a sign-in; empty when there is none.
    std::string pictureUrl(const Person& person) const;

    /// Id, names and picture under each of the names by which clients read them.
    nlohmann::json describe(const Person& person) const;

    /// Sends a "changed" frame to one connection, once the request being handled is answered.
    std::function<void(std::uint64_t peer, const std::string& collection, const std::string& eventName,
                       const nlohmann::json& args)>
        send;

    /// The same to every connection of a user. The event "chatmanager_event" is sent as "u-anna/chatmanager_event", one
    /// with a slash as it stands.
    void push(const std::string& userId, const std::string& eventName, const nlohmann::json& args,
              const char* collection = "stream-quivvel-notify-user");

    /// One event of a family ("chatmanager_event") to the connections that the user has in this tenant, but for one.
    void notify(const std::string& userId, const std::string& tenantId, const char* family, const nlohmann::json& event,
                std::uint64_t exceptPeer = 0);

    /// Runs the work later, under the mutex, as a handler runs.
    std::function<void(std::chrono::milliseconds delay, std::function<void()> work)> later;

    /// Called under the mutex once a connection is signed in, and when a signed-in one has signed out or broken.
    std::vector<std::function<void(Session&)>> onSignedIn;
    std::vector<std::function<void(Session&)>> onSignedOut;

    /// Called under the mutex when any connection has ended, signed in or not.
    std::vector<std::function<void(Session&)>> onClosed;

    void signedIn(Session& session);
    void signedOut(Session& session);

    /// What one area keeps for itself: a struct that only its own sources know, made when first asked for.
    template<class Part>
    Part& part()
    {
        auto& slot = m_parts[typeid(Part)];
        if (!slot) {
            slot = std::make_shared<Part>();
        }
        return *static_cast<Part*>(slot.get());
    }

private:
    std::map<std::type_index, std::shared_ptr<void>> m_parts;
};

/// The tenants, people, rooms and conferences that a fresh service knows.
void seed(State& state);

// Each area adds what it answers.
void addAccountRoutes(Router& router, State& state);
void addSettingsRoutes(Router& router, State& state);
void addPeopleRoutes(Router& router, State& state);
void addContactRoutes(Router& router, State& state);
void addChatRoutes(Router& router, State& state);
void addDeviceRoutes(Router& router, State& state);
void addConferenceRoutes(Router& router, State& state);
void addFileRoutes(Router& router, State& state);
void addMeetingRoutes(Router& router, State& state);
void addWhiteboardRoutes(Router& router, State& state);
