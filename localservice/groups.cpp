#include "chat.h"
#include "contacts.h"
#include "qorjson.h"
#include "router.h"

#include <algorithm>

using nlohmann::json;
namespace Json = Qor::Json;

namespace {

constexpr char FAMILY[] = "chatmanager_event";
constexpr std::int64_t NOTICE = 246; ///< message type of what the system tells a room

std::string textAt(const json& params, std::size_t place)
{
    return place < params.size() && params[place].is_string() ? params[place].get<std::string>() : std::string();
}

json valueAt(const json& params, std::size_t place)
{
    return place < params.size() ? params[place] : json();
}

Answer notInRoom()
{
    return Answer::failure("USER_NOT_IN_ROOM", 403);
}

Answer notAllowed()
{
    return Answer::failure("OPERATION_NOT_PERMIT", 403);
}

// What others hear of it

void notice(State& state, Chat::Room& room, const std::string& actor, const char* kind, const std::string& text)
{
    Chat::Message message;
    message.id = randomHex(12);
    message.senderId = actor;
    message.notice = kind;
    message.text = text;
    message.type = NOTICE;
    state.part<Chat>().post(state, room, std::move(message));
}

void tellMembers(State& state, const Chat::Room& room, const char* family, const json& event)
{
    for (const std::string& member : room.order) {
        state.notify(member, room.tenantId, family, event);
    }
}

json personForm(const State& state, const std::string& userId)
{
    return {{"_id", userId}, {"name", state.people.at(userId).name}};
}

std::string personList(const State& state, const std::vector<std::string>& users)
{
    json list = json::array();
    for (const std::string& user : users) {
        list.push_back(personForm(state, user));
    }
    return Json::dump(list);
}

json ownerIds(const Chat::Room& room)
{
    return json::array({room.ownerId});
}

json groupForm(const State& state, const Chat::Room& room)
{
    return {{"_id", room.id},
            {"name", room.name},
            {"t", std::string(1, room.kind)},
            {"announcement", room.announcement},
            {"encrypted", room.isEncrypted},
            {"invitationType", room.invitation},
            {"headUrl", ""},
            {"ts", room.createdAt},
            {"updatedUserAt", room.membersChangedAt},
            {"u", {{"_id", room.creatorId}, {"username", state.people.at(room.creatorId).account}}}};
}

// Joining and leaving

/// The users of the list who may join, and the others.
struct Candidates
{
    Candidates(State& state, const Chat::Room* room, const std::string& tenantId, const json& users)
    {
        for (const json& user : users.is_array() ? users : json::array()) {
            const std::string id = user.is_string() ? user.get<std::string>() : "";
            if (!state.colleague(id, tenantId)) {
                unknown.push_back(id);
            } else if ((!room || room->members.count(id) == 0) &&
                       std::find(known.begin(), known.end(), id) == known.end()) {
                known.push_back(id);
            }
        }
    }

    std::vector<std::string> known;
    json unknown = json::array();
};

/// The member's devices hear it, but for the one that has made the group.
void welcome(State& state, const Chat::Room& room, const std::string& member, const std::string& setId = {},
             std::uint64_t exceptPeer = 0)
{
    auto& contacts = state.part<Contacts>();
    contacts.add(state, Contacts::Groups, room.tenantId, member, room.id, setId);
    const auto* contact = contacts.book(Contacts::Groups, room.tenantId, member).contact(room.id);
    state.notify(member, room.tenantId, "addressbook_addgroup_me",
                 {{"groupId", room.id}, {"name", room.name}, {"headUrl", ""}, {"setId", contact->setId}}, exceptPeer);
}

void join(State& state, Chat::Room& room, const std::string& actor, const std::vector<std::string>& users)
{
    if (users.empty()) {
        return;
    }
    const std::int64_t past = room.messages.empty() ? 0 : room.messages.back().number;
    tellMembers(state, room, "addressbook_addgroup", {{"groupId", room.id}, {"headUrl", ""}});
    for (const std::string& user : users) {
        room.order.push_back(user);
        room.members[user].joinedAfter = past;
        room.members[user].confirmed = past;
        welcome(state, room, user);
    }
    room.membersChangedAt = state.tick();
    notice(state, room, actor, "au", personList(state, users));
}

void giveTo(State& state, Chat::Room& room, const std::string& newOwner)
{
    const std::string old = std::exchange(room.ownerId, newOwner);
    tellMembers(state, room, FAMILY, {{"event", "room-change-role-remove-owner"}, {"roomId", room.id}, {"for", old}});
    tellMembers(state, room, FAMILY, {{"event", "room-change-role-add-owner"}, {"roomId", room.id}, {"for", newOwner}});
    notice(state, room, newOwner, "subscription-role-added", Json::dump(personForm(state, newOwner)));
}

void drop(State& state, Chat::Room& room, const std::vector<std::string>& users)
{
    for (const std::string& user : users) {
        room.members.erase(user);
        room.order.erase(std::remove(room.order.begin(), room.order.end(), user), room.order.end());
        state.part<Contacts>().remove(state, Contacts::Groups, room.tenantId, user, room.id);
        state.notify(user, room.tenantId, "addressbook_delgroup_me", {{"groupId", room.id}});
    }
    room.membersChangedAt = state.tick();
    tellMembers(state, room, "addressbook_delgroup", {{"groupId", room.id}, {"userIds", users}, {"headUrl", ""}});
}

// The methods. Those of a room get it, and its caller is a member.

struct Call
{
    State& state;
    const Session& session;
    const json& params;
    Chat::Room& room;

    bool isOwner() const { return room.ownerId == session.userId; }
};

Answer createGroup(State& state, const Session& session, const json& params, char kind)
{
    const std::string name = textAt(params, 0);
    Candidates candidates(state, nullptr, session.tenantId, valueAt(params, 1));
    if (name.empty()) {
        return Answer::failure("BAD_REQUEST");
    }
    auto& members = candidates.known;
    members.erase(std::remove(members.begin(), members.end(), session.userId), members.end());
    members.insert(members.begin(), session.userId);

    const json settings = valueAt(params, 4);
    Chat::Room& room = state.part<Chat>().createGroup(state, randomHex(12), session.tenantId, name, members);
    room.kind = kind;
    room.invitation = Json::text(settings, "invitationType") == "all" ? "all" : "owner";
    room.isEncrypted = Json::flag(settings, "encrypted");
    welcome(state, room, session.userId, Json::text(valueAt(params, 3), "setId"), session.peer);
    for (auto member = members.begin() + 1; member != members.end(); ++member) {
        welcome(state, room, *member);
    }
    if (members.size() > 1) {
        notice(state, room, session.userId, "au", personList(state, {members.begin() + 1, members.end()}));
    }

    json data = groupForm(state, room);
    data["rid"] = room.id;
    data["noUsers"] = candidates.unknown;
    return Answer::success(data);
}

/// The others see it in the list of members: no message announces it.
Answer leaveRoom(const Call& call)
{
    Chat::Room& room = call.room;
    const std::string leaving = call.session.userId;
    drop(call.state, room, {leaving});
    if (room.order.empty()) {
        call.state.part<Chat>().rooms.erase(std::string(room.id));
    } else if (room.ownerId == leaving) {
        giveTo(call.state, room, room.order.front());
    }
    return Answer::success(true);
}

Answer eraseRoom(const Call& call)
{
    if (!call.isOwner()) {
        return notAllowed();
    }
    for (const std::string& member : call.room.order) {
        call.state.part<Contacts>().remove(call.state, Contacts::Groups, call.room.tenantId, member, call.room.id);
        call.state.notify(member, call.room.tenantId, "addressbook_delgroup_me", {{"groupId", call.room.id}});
    }
    call.state.part<Chat>().rooms.erase(std::string(call.room.id));
    return Answer::success(true);
}

Answer getRoomById(const Call& call)
{
    return Answer::success({{"room", groupForm(call.state, call.room)}, {"ownerId", ownerIds(call.room)}});
}

Answer getRoomRoles(const Call& call)
{
    const Person& owner = call.state.people.at(call.room.ownerId);
    return Answer::success(json::array(
        {{{"rid", call.room.id}, {"u", {{"_id", owner.id}, {"username", owner.account}}}, {"roles", {"owner"}}}}));
}

Answer getUsersOfRoom(const Call& call)
{
    json list = json::array();
    for (const std::string& id : call.room.order) {
        list.push_back(call.state.describe(call.state.people.at(id)));
    }
    return Answer::success({{"total", list.size()}, {"list", list}});
}

void rename(const Call& call, const json& value)
{
    Chat::Room& room = call.room;
    room.name = value.get<std::string>();
    for (const std::string& member : room.order) {
        auto& book = call.state.part<Contacts>().book(Contacts::Groups, room.tenantId, member);
        logContactChange(call.state, book, Contacts::Groups, "Update", "",
                         json::array({{{"groupId", room.id}, {"name", room.name}}}));
    }
    tellMembers(call.state, room, FAMILY,
                {{"event", "room-change-name-update"}, {"roomId", room.id}, {"name", room.name}});
    // Clients take the last "_" and what follows it off the name.
    notice(call.state, room, call.session.userId, "r", room.name + "_" + room.id);
}

void announce(const Call& call, const json& value)
{
    Chat::Room& room = call.room;
    room.announcement = value.get<std::string>();
    tellMembers(
        call.state, room, FAMILY,
        {{"event", "room-change-announcement-update"}, {"roomId", room.id}, {"announcement", room.announcement}});
    if (!room.announcement.empty()) {
        notice(call.state, room, call.session.userId, "room_changed_announcement", room.announcement);
    }
}

void encrypt(const Call& call, const json& value)
{
    call.room.isEncrypted = value.get<bool>();
    tellMembers(
        call.state, call.room, FAMILY,
        {{"event", "room-change-encrypted-update"}, {"roomId", call.room.id}, {"encrypted", call.room.isEncrypted}});
}

/// The parameters are the room, the name of one setting, and its value.
Answer saveRoomSettings(const Call& call)
{
    using Change = void (*)(const Call&, const json&);
    static const std::map<std::string, std::pair<json::value_t, Change>> settings = {
        {"roomName", {json::value_t::string, rename}},
        {"roomAnnouncement", {json::value_t::string, announce}},
        {"encrypted", {json::value_t::boolean, encrypt}},
    };
    const auto setting = settings.find(textAt(call.params, 1));
    const json value = valueAt(call.params, 2);
    if (!call.isOwner()) {
        return notAllowed();
    }
    // An empty notice clears the notice; a name can't be cleared.
    if (setting == settings.end() || value.type() != setting->second.first ||
        (setting->first == "roomName" && value == "")) {
        return Answer::failure("BAD_REQUEST");
    }
    setting->second.second(call, value);
    return Answer::success({{"result", true}, {"rid", call.room.id}});
}

Answer addUsersToRoom(const Call& call)
{
    if (!call.isOwner() && call.room.invitation != "all") {
        return notAllowed();
    }
    const Candidates candidates(call.state, &call.room, call.room.tenantId, Json::array(call.params[0], "users"));
    join(call.state, call.room, call.session.userId, candidates.known);
    return Answer::success({{"noUsers", candidates.unknown}});
}

Answer removeUsersFromRoom(const Call& call)
{
    if (!call.isOwner()) {
        return notAllowed();
    }
    std::vector<std::string> leaving;
    json unknown = json::array();
    for (const json& user : Json::array(call.params[0], "userIds")) {
        const std::string id = user.is_string() ? user.get<std::string>() : "";
        if (call.room.members.count(id) != 0 && id != call.session.userId) {
            leaving.push_back(id);
        } else {
            unknown.push_back(id);
        }
    }
    if (!leaving.empty()) {
        notice(call.state, call.room, call.session.userId, "ru", personList(call.state, leaving));
        drop(call.state, call.room, leaving);
    }
    return Answer::success({{"noUsers", unknown}});
}

Answer setInvitation(const Call& call)
{
    const std::string type = textAt(call.params, 1);
    if (!call.isOwner()) {
        return notAllowed();
    }
    if (type != "owner" && type != "all") {
        return Answer::failure("BAD_REQUEST");
    }
    call.room.invitation = type;
    tellMembers(call.state, call.room, FAMILY,
                {{"event", "room-change-invitation-mode-update"}, {"roomId", call.room.id}, {"invitation", type}});
    return Answer::success({{"result", true}});
}

Answer transferRoom(const Call& call)
{
    const std::string newOwner = textAt(call.params, 1);
    if (!call.isOwner()) {
        return notAllowed();
    }
    if (call.room.members.count(newOwner) == 0) {
        return notInRoom();
    }
    if (newOwner != call.room.ownerId) {
        giveTo(call.state, call.room, newOwner);
    }
    return Answer::success(true);
}

/// The one parameter is the list of ids; rooms of others are left out.
Answer getRoomByIds(State& state, const Session& session, const json& params)
{
    json rooms = json::array();
    for (const json& id : valueAt(params, 0)) {
        const Chat::Room* room = id.is_string() ? state.part<Chat>().group(id.get<std::string>()) : nullptr;
        if (!room || room->tenantId != session.tenantId || room->members.count(session.userId) == 0) {
            continue;
        }
        json form = groupForm(state, *room);
        form["ownerId"] = ownerIds(*room);
        rooms.push_back(std::move(form));
    }
    return Answer::success(rooms);
}

/// The room's id is the first parameter, or its member "rid".
Answer inRoom(State& state, const Session& session, const json& params, Answer (*method)(const Call&))
{
    const json first = valueAt(params, 0);
    const std::string id = first.is_object() ? Json::text(first, "rid") : textAt(params, 0);
    Chat::Room* room = state.part<Chat>().group(id);
    if (!room || room->tenantId != session.tenantId || room->members.count(session.userId) == 0) {
        return notInRoom();
    }
    return method({state, session, params, *room});
}

} // namespace

void leaveAllGroups(State& state, const std::string& tenantId, const std::string& userId)
{
    Session session;
    session.userId = userId;
    session.tenantId = tenantId;
    std::vector<std::string> groups;
    for (const auto& contact : state.part<Contacts>().book(Contacts::Groups, tenantId, userId).contacts) {
        groups.push_back(contact.id);
    }
    for (const std::string& id : groups) {
        inRoom(state, session, json::array({id}), leaveRoom);
    }
}

void addGroupRoutes(Router& router, State& state)
{
    const std::map<std::string, Answer (*)(const Call&)> ofRooms = {
        {"leaveRoom", leaveRoom},
        {"eraseRoom", eraseRoom},
        {"getRoomById", getRoomById},
        {"getRoomRoles", getRoomRoles},
        {"getUsersOfRoom", getUsersOfRoom},
        {"saveRoomSettings", saveRoomSettings},
        {"addUsersToRoom", addUsersToRoom},
        {"removeUsersFromRoom", removeUsersFromRoom},
        {"quivvelSetEnrollmentType", setInvitation},
        {"quivvelRoomTransfer", transferRoom},
    };
    for (const auto& [name, method] : ofRooms) {
        router.addMethod(name, [&state, method = method](Session& session, const json& params) {
            return inRoom(state, session, params, method);
        });
    }
    router.addMethod("createPrivateGroup", [&state](Session& session, const json& params) {
        return createGroup(state, session, params, 'p');
    });
    router.addMethod("createChannel", [&state](Session& session, const json& params) {
        return createGroup(state, session, params, 'c');
    });
    router.addMethod("getRoomByIds",
                     [&state](Session& session, const json& params) { return getRoomByIds(state, session, params); });
}
