/*
 * Answers the chat calls that arrive on the MQ_CHAT queue. handle() picks a method by name, and
 * the methods that concern one room get it through Chat::room(), which also checks membership. The
 * outcome goes out through Reply as an event to the calling connection, refusals included, while
 * the returned Answer only says that the call was taken. New messages pass through Chat::post(),
 * which numbers them and tells the members; these numbers then carry the read marks, what a member
 * may see and the loading of gaps.
 */
#include "chat.h"

#include "files.h"
#include "qorjson.h"
#include "router.h"

#include <algorithm>

using nlohmann::json;
namespace Json = Qor::Json;

namespace {

constexpr char FAMILY[] = "chatmanager_event";
constexpr std::int64_t WITHDRAWN = 25; ///< message type that stands in a withdrawn message's place
constexpr std::size_t MOST_OFFLINE_MESSAGES = 1000;

/// The message types that clients send. With any other, somebody could speak as the service: 25 stands in the place of
/// a withdrawn message, and 246 tells of changes in a group.
const std::set<std::int64_t> SENT_BY_CLIENTS = {1,  2,  3,  4,  5,   6,   7,   8,   11,  15,
                                                21, 24, 26, 50, 101, 102, 241, 242, 243, 245};

/// Every chat method is answered by an event to the connection that called it.
class Reply
{
public:
    // Keeps references to the state and the session, so it must not outlive the call it answers.
    Reply(State& state, const Session& session, const char* event)
        : m_state(state)
        , m_session(session)
        , m_event({{"event", event}})
    {
    }

    Answer done(json data, std::int64_t time = 0) { return send(200, "SUCCESS", std::move(data), time); }
    /// The same event goes to the user's other devices.
    Answer doneEverywhere(json data)
    {
        // Has to run first, because it fills m_event, which then goes to the other devices as it
        // is. The calling connection is left out there, as it has just had the event.
        const Answer answer = done(std::move(data));
        m_state.notify(m_session.userId, m_session.tenantId, FAMILY, m_event, m_session.peer);
        return answer;
    }
    Answer refused(int status, const char* type, json data = json::object())
    {
        return send(status, type, std::move(data), 0);
    }

private:
    Answer send(int status, const char* type, json data, std::int64_t time)
    {
        m_event["status"] = std::to_string(status); // a text, as the clients read it
        m_event["type"] = type;
        m_event["msg"] = "";
        // A time of 0 means now. sendMessage() passes the stored time, so a repeated send is
        // answered with the same "ts" as the first.
        m_event["ts"] = time ? time : m_state.tick();
        m_event["data"] = std::move(data);
        m_state.send(m_session.peer, "stream-quivvel-notify-user", m_session.userId + "/" + FAMILY,
                     json::array({m_event}));
        // Success even for a refusal: the outcome stands in "status" and "type" of the event.
        return Answer::success();
    }

    State& m_state;
    const Session& m_session;
    json m_event;
};

// Can bring a direct room into being, through Chat::room(), so a first message to a colleague
// needs no createDirectRoom before it.
Chat::Room* roomOf(State& state, const Session& session, const json& params)
{
    return state.part<Chat>().room(state, Json::text(params, "rid"), session.userId, session.tenantId);
}

template<class Messages>
auto findMessage(Messages& messages, const std::string& id)
{
    return std::find_if(messages.begin(), messages.end(), [&](const auto& message) { return message.id == id; });
}

// Somebody with joinedAfter 4 sees the messages from number 5 on; 0 hides nothing.
bool maySee(const Chat::Member& member, const Chat::Message& message)
{
    return message.number > member.joinedAfter;
}

// The user must be a member and the creator must be among the people, or at() throws. The form
// starts as the member's own profile, so "top", "mute", "hide" and "done" stand beside the fields
// of the room.
json roomForm(State& state, const Chat::Room& room, const Session& session)
{
    const Chat::Member& member = room.members.at(session.userId);
    json form = member.profile;
    form["rid"] = room.id;
    form["t"] = std::string(1, room.kind);
    form["prid"] = "";
    form["name"] = room.name;
    if (room.kind == 'd') {
        const std::string& other = room.order.front() == session.userId ? room.order.back() : room.order.front();
        form["name"] = state.people.at(other).name;
    }
    form["description"] = room.announcement;
    form["lsMsgSeq"] = member.confirmed;
    form["msgSeq"] = room.messages.empty() ? 0 : room.messages.back().number;
    form["createdBy"] = {{"_id", room.creatorId}, {"username", state.people.at(room.creatorId).account}};
    return form;
}

Answer sendMessage(State& state, const Session& session, const json& params)
{
    Reply reply(state, session, "send-message");
    const std::string id = Json::text(params, "_id");
    Chat::Room* room = roomOf(state, session, params);
    if (!room) {
        return reply.refused(403, "USER_NOT_IN_ROOM", {{"_id", id}});
    }
    // A client keeps each id once, whatever the room. One that missed the answer sends again.
    for (const auto& [key, other] : state.part<Chat>().rooms) {
        const auto old = findMessage(other.messages, id);
        if (old != other.messages.end()) {
            // The same id, room and sender make a repeat: it gets the number and time of the
            // stored message, say 7, and nothing is posted twice. An id used in any other way is
            // refused.
            return &other == room && old->senderId == session.userId
                       ? reply.done({{"_id", id}, {"seq", old->number}}, old->time)
                       : reply.refused(409, "ID_IN_USE", {{"_id", id}});
        }
    }

    Chat::Message message;
    message.id = id;
    message.text = Json::text(params, "msg");
    message.userData = Json::text(params, "userData");
    message.type = Json::number(params, "msgType", 1);
    if (SENT_BY_CLIENTS.count(message.type) == 0) {
        return reply.refused(400, "BAD_REQUEST", {{"_id", id}});
    }
    message.senderId = session.userId;
    // Has to come before the move below, which takes userData away from the message.
    shareFiles(state, session.userId, message.userData, room->id);
    // The reference points into the room's vector, so it holds only until the next message is
    // added.
    const Chat::Message& posted = state.part<Chat>().post(state, *room, std::move(message), session.peer);
    return reply.done({{"_id", id}, {"seq", posted.number}}, posted.time);
}

/// The sender takes it back, or the owner of the group takes it out.
Answer withdrawMessage(State& state, const Session& session, const json& params)
{
    Reply reply(state, session, "withdraw-message");
    const json named{{"_id", Json::text(params, "_id")}};
    Chat::Room* room = roomOf(state, session, params);
    if (!room) {
        return reply.refused(403, "USER_NOT_IN_ROOM", named);
    }
    const auto message = findMessage(room->messages, Json::text(params, "_id"));
    if (message == room->messages.end()) {
        return reply.refused(404, "MESSAGE_NOT_FOUND", named);
    }
    // Chat::room() sets no ownerId for two people, so there only the sender gets past this.
    if (message->senderId != session.userId && room->ownerId != session.userId) {
        return reply.refused(403, "OPERATION_NOT_PERMIT", named);
    }
    // The entry stays in its place with its number, since post() counts on from the last one. Only
    // the contents go, and they go before the event is built, so that it doesn't carry them.
    message->text.clear();
    message->userData.clear();
    message->type = WITHDRAWN;
    // This time makes getOfflineMessages() bring the withdrawal to members who were away, even if
    // they had the message already.
    message->withdrawnAt = state.tick();
    json event = messageForm(*room, *message);
    const Person& actor = state.people.at(session.userId);
    event["event"] = "receive-withdraw-message";
    event["u"] = {{"_id", actor.id}, {"senderName", actor.name}, {"senderHeadUrl", state.pictureUrl(actor)}};
    for (const std::string& member : room->order) {
        state.notify(member, room->tenantId, FAMILY, event, session.peer);
    }
    return reply.done(
        {{"_id", message->id}, {"rid", room->id}, {"msgType", WITHDRAWN}, {"editedAt", message->withdrawnAt}});
}

/// Read up to here.
Answer confirmMessage(State& state, const Session& session, const json& params)
{
    Reply reply(state, session, "confirm-message");
    Chat::Room* room = roomOf(state, session, params);
    if (!room) {
        return reply.refused(403, "USER_NOT_IN_ROOM");
    }
    auto& confirmed = room->members.at(session.userId).confirmed;
    const std::int64_t newest = room->messages.empty() ? 0 : room->messages.back().number;
    // The mark never goes back, nor past the newest message. With 5 read and 9 posted, a request
    // for 12 gives 9, and one for 3 leaves 5.
    confirmed = std::max(confirmed, std::min(newest, Json::number(params, "lsMsgSeq")));
    return reply.doneEverywhere({{"rid", room->id}, {"lsMsgSeq", confirmed}});
}

Answer getRoomList(State& state, const Session& session, const json&)
{
    json list = json::array();
    for (const auto& [id, room] : state.part<Chat>().rooms) {
        // A room of two stays off the list until something was said in it, since a mere lookup can
        // create it.
        const bool isOpen = room.kind != 'd' || !room.messages.empty();
        if (isOpen && room.tenantId == session.tenantId && room.members.count(session.userId) != 0) {
            list.push_back(roomForm(state, room, session));
        }
    }
    return Reply(state, session, "get-room-list").done(list);
}

Answer getRoomInfo(State& state, const Session& session, const json& params)
{
    Reply reply(state, session, "get-room-info");
    const Chat::Room* room = roomOf(state, session, params);
    return room ? reply.done(roomForm(state, *room, session)) : reply.refused(403, "USER_NOT_IN_ROOM");
}

Answer setRoomProfile(State& state, const Session& session, const json& params)
{
    Reply reply(state, session, "set-room-profile");
    Chat::Room* room = roomOf(state, session, params);
    const json& change = Json::object(params, "profile");
    const std::string key = Json::text(change, "key");
    if (!room) {
        return reply.refused(403, "USER_NOT_IN_ROOM");
    }
    json& profile = room->members.at(session.userId).profile;
    // Only keys that the profile has already can be set; otherwise a client could add fields that
    // roomForm() would mix with those of the room.
    if (!profile.contains(key)) {
        return reply.refused(400, "BAD_REQUEST");
    }
    profile[key] = Json::flag(change, "value");
    return reply.doneEverywhere({{"rid", room->id}, {"profile", {{"key", key}, {"value", profile[key]}}}});
}

/// The newest of what is newer than the time, oldest first, and all that was withdrawn since.
Answer getOfflineMessages(State& state, const Session& session, const json& params)
{
    const std::int64_t since = Json::number(params, "lsMsgTs");
    // These point into the rooms, so nothing may be posted until the list is built.
    std::vector<std::pair<const Chat::Room*, const Chat::Message*>> missed;
    for (const auto& [id, room] : state.part<Chat>().rooms) {
        const auto member = room.members.find(session.userId);
        if (member == room.members.end() || room.tenantId != session.tenantId) {
            continue;
        }
        for (const auto& message : room.messages) {
            if (std::max(message.time, message.withdrawnAt) > since && maySee(member->second, message)) {
                missed.push_back({&room, &message});
            }
        }
    }
    std::sort(missed.begin(), missed.end(),
              [](const auto& a, const auto& b) { return a.second->time < b.second->time; });
    json list = json::array();
    // With 1200 missed messages the oldest 200 are skipped. Those withdrawn since are sent all the
    // same, as a client that has them would otherwise keep showing them, so the list can be longer
    // than the limit.
    const std::size_t skipped = missed.size() - std::min(missed.size(), MOST_OFFLINE_MESSAGES);
    for (std::size_t i = 0; i < missed.size(); ++i) {
        if (i >= skipped || missed[i].second->withdrawnAt > since) {
            list.push_back(messageForm(*missed[i].first, *missed[i].second));
        }
    }
    return Reply(state, session, "get-offline-messages").done(list);
}

/// Notices are ordinary messages of their rooms here, so none wait.
Answer getOfflineNotices(State& state, const Session& session, const json&)
{
    return Reply(state, session, "receive-notice").done(json::array());
}

/// A range of numbers, both ends included.
Answer loadMissedMessages(State& state, const Session& session, const json& params)
{
    Reply reply(state, session, "load-missed-messages");
    const Chat::Room* room = roomOf(state, session, params);
    const json& range = Json::array(params, "seqRange");
    if (!room) {
        return reply.refused(403, "USER_NOT_IN_ROOM", json::array());
    }
    // The type check keeps the comparisons below between integers. A range of [3, 5] gives 3, 4
    // and 5 as far as the member may see them, and a reversed one gives an empty list.
    if (range.size() != 2 || !range[0].is_number_integer() || !range[1].is_number_integer()) {
        return reply.refused(400, "BAD_REQUEST", json::array());
    }
    json list = json::array();
    for (const auto& message : room->messages) {
        if (message.number >= range[0] && message.number <= range[1] &&
            maySee(room->members.at(session.userId), message)) {
            list.push_back(messageForm(*room, message));
        }
    }
    return reply.done(list);
}

Answer createDirectRoom(State& state, const Session& session, const json& params)
{
    Reply reply(state, session, "create-direct-room");
    const std::string other = Json::text(params, "_id");
    const Chat::Room* room =
        state.part<Chat>().room(state, directRoomId(session.userId, other), session.userId, session.tenantId);
    if (!room) {
        return reply.refused(404, "USER_NOT_FOUND");
    }
    // The other side is told on each call, even when the room was there before.
    state.notify(other, session.tenantId, FAMILY,
                 {{"event", "receive-create-direct-room"}, {"data", {{"rid", room->id}}}});
    return reply.done({{"rid", room->id}});
}

Answer handle(State& state, const Session& session, const json& call)
{
    using Method = Answer (*)(State&, const Session&, const json&);
    static const std::map<std::string, Method> methods = {
        {"sendMessage", sendMessage},
        {"withdrawMessage", withdrawMessage},
        {"confirmMessage", confirmMessage},
        {"getRoomList", getRoomList},
        {"getRoomInfo", getRoomInfo},
        {"setRoomProfile", setRoomProfile},
        {"getOfflineMessages", getOfflineMessages},
        {"getOfflineNotices", getOfflineNotices},
        {"loadMissedMessages", loadMissedMessages},
        {"createDirectRoom", createDirectRoom},
    };
    // An unknown method is answered by the returned Answer alone, without an event.
    const auto method = methods.find(Json::text(call, "method"));
    return method == methods.end() ? Answer::failure("METHOD_NOT_FOUND", 404)
                                   : method->second(state, session, Json::member(call, "params"));
}

} // namespace

// Sorting makes the id the same from either side: "b" and "a" give "ab", just as "a" and "b" do.
std::string directRoomId(const std::string& one, const std::string& other)
{
    return std::min(one, other) + std::max(one, other);
}

json messageForm(const Chat::Room& room, const Chat::Message& message)
{
    json form = {
        {"_id", message.id},
        {"rid", room.id},
        {"msg", message.text},
        {"msgType", message.type},
        {"userData", message.userData},
        {"ts", message.time},
        {"seq", message.number},
        {"u",
         {{"_id", message.senderId}, {"senderName", message.senderName}, {"senderHeadUrl", message.senderPicture}}}};
    if (!message.notice.empty()) {
        form["t"] = message.notice;
    }
    return form;
}

// Gives nothing for a room of two, so what is meant for groups can't be done to one.
Chat::Room* Chat::group(const std::string& roomId)
{
    const auto found = rooms.find(roomId);
    return found == rooms.end() || found->second.kind == 'd' ? nullptr : &found->second;
}

Chat::Room* Chat::room(State& state, const std::string& roomId, const std::string& userId, const std::string& tenantId)
{
    // Two people who share several tenants talk in each of them.
    const std::string directKey = tenantId + "/" + roomId;
    // Groups stand under their bare id, rooms of two under tenant and id: for tenant "t1" and room
    // "ab" the key is "t1/ab", while the room's own id stays "ab".
    auto found = rooms.find(roomId);
    if (found == rooms.end()) {
        found = rooms.find(directKey);
    }
    if (found != rooms.end()) {
        // A room of another tenant, or one without this user, ends the search here, and nothing is
        // created.
        return found->second.tenantId == tenantId && found->second.members.count(userId) ? &found->second : nullptr;
    }
    for (const auto& [id, person] : state.people) {
        // The room id is two user ids joined without a mark between them, so it can't be split.
        // Instead each colleague is tried, to see whether the pair gives this id.
        if (id == userId || !person.belongsTo(tenantId) || directRoomId(userId, id) != roomId) {
            continue;
        }
        // A std::map leaves its other elements in place when one is added, so room pointers held
        // by callers stay valid.
        Room& room = rooms[directKey];
        room.id = roomId;
        room.tenantId = tenantId;
        room.kind = 'd';
        room.creatorId = userId;
        room.createdAt = state.tick();
        room.order = {userId, id};
        room.members[userId] = {};
        room.members[id] = {};
        return &room;
    }
    return nullptr;
}

// Needs at least one member, as the first becomes creator and owner, and an id that isn't in use:
// a room already there would keep its old messages and members beside the new ones. This tells
// nobody of the group.
Chat::Room& Chat::createGroup(State& state, const std::string& id, const std::string& tenantId, const std::string& name,
                              const std::vector<std::string>& members)
{
    Room& room = rooms[id];
    room.id = id;
    room.tenantId = tenantId;
    room.name = name;
    room.creatorId = members.front();
    room.ownerId = members.front();
    room.createdAt = room.membersChangedAt = state.tick();
    room.order = members;
    for (const std::string& member : members) {
        room.members[member] = {};
    }
    return room;
}

// The sender must be among the people but needn't be in the room. Name and picture are copied into
// the message, so later changes to the person leave old messages as they were.
const Chat::Message& Chat::post(State& state, Room& room, Message message, std::uint64_t fromPeer)
{
    const Person& sender = state.people.at(message.senderId);
    message.senderName = sender.name;
    message.senderPicture = state.pictureUrl(sender);
    message.time = state.tick();
    message.number = room.messages.empty() ? 1 : room.messages.back().number + 1;
    const auto writer = room.members.find(message.senderId);
    // Who had read everything has read their own message too: with 7 confirmed, posting 8 moves
    // the mark to 8. With 5 confirmed it stays, as 6 and 7 are still unread.
    if (writer != room.members.end() && writer->second.confirmed == message.number - 1) {
        writer->second.confirmed = message.number;
    }
    room.messages.push_back(std::move(message));

    const Message& posted = room.messages.back();
    json event = messageForm(room, posted);
    event["event"] = "receive-message";
    for (const std::string& member : room.order) {
        state.notify(member, room.tenantId, FAMILY, event, fromPeer);
    }
    return posted;
}

void addChatRoutes(Router& router, State& state)
{
    // The handler keeps a reference to the state, which must therefore outlive the router.
    router.addQueue("MQ_CHAT", [&state](Session& session, const json& call) { return handle(state, session, call); });
    addGroupRoutes(router, state);
}
