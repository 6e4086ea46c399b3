/*
 * Implements the shared in-memory state: unique timestamps, lookups of people, and the spreading
 * of events over sessions. push() and notify() pick the matching sessions and hand each frame to
 * the send callback, which must be set beforehand. Nothing here locks; callers hold the state's
 * mutex.
 */
#include "state.h"

#include "qorurl.h"

#include <algorithm>

using std::chrono::duration_cast;
using std::chrono::milliseconds;
using std::chrono::system_clock;

State::State()
    : startTime(tick())
{
}

// When the clock stands still or goes back, the last value plus one is used: after 1000, a clock
// at 1000 gives 1001, and one at 900 then gives 1002.
std::int64_t State::tick()
{
    const std::int64_t now = duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
    m_lastTick = std::max(now, m_lastTick + 1);
    return m_lastTick;
}

bool State::isOnline(const std::string& userId) const
{
    return std::any_of(sessions.begin(), sessions.end(),
                       [&](const auto& entry) { return entry.second.userId == userId; });
}

// Guests are skipped even if their account matches. The pointer leads into the map and is valid
// until that person is erased.
Person* State::personByAccount(const std::string& account)
{
    for (auto& [id, person] : people) {
        if (!person.isGuest && person.account == account) {
            return &person;
        }
    }
    return nullptr;
}

Person* State::colleague(const std::string& userId, const std::string& tenantId)
{
    const auto found = people.find(userId);
    return found != people.end() && found->second.belongsTo(tenantId) ? &found->second : nullptr;
}

std::string State::pictureUrl(const Person& person) const
{
    if (person.picture.empty()) {
        return {};
    }
    return address + "/api/v1/users.getAvatar?username=" + Qor::Url::encode(person.account);
}

nlohmann::json State::describe(const Person& person) const
{
    const std::string picture = pictureUrl(person);
    return {{"_id", person.id},        {"userId", person.id},        {"name", person.name},
            {"nickname", person.name}, {"username", person.account}, {"dispUserName", person.account},
            {"avatarUrl", picture},    {"headUrl", picture}};
}

void State::push(const std::string& userId, const std::string& eventName, const nlohmann::json& args,
                 const char* collection)
{
    const std::string fullName = eventName.find('/') == std::string::npos ? userId + "/" + eventName : eventName;
    for (const auto& [peer, session] : sessions) {
        if (session.userId == userId) {
            send(peer, collection, fullName, args);
        }
    }
}

// Peer numbers start at 1, so the default exceptPeer of 0 leaves nobody out.
void State::notify(const std::string& userId, const std::string& tenantId, const char* family,
                   const nlohmann::json& event, std::uint64_t exceptPeer)
{
    for (const auto& [peer, session] : sessions) {
        if (peer != exceptPeer && session.userId == userId && session.tenantId == tenantId) {
            send(peer, "stream-quivvel-notify-user", userId + "/" + family, nlohmann::json::array({event}));
        }
    }
}

void State::signedIn(Session& session)
{
    for (const auto& listener : onSignedIn) {
        listener(session);
    }
}

// A session that never signed in is passed over. The user id must still be in place when this is
// called, or the listeners won't hear of the sign-out.
void State::signedOut(Session& session)
{
    if (session.userId.empty()) {
        return;
    }
    for (const auto& listener : onSignedOut) {
        listener(session);
    }
}
