#include "conferences.h"
#include "devices.h"
#include "qorjson.h"
#include "router.h"

#include <algorithm>
#include <utility>

using nlohmann::json;
namespace Json = Qor::Json;

namespace {

Answer notFound()
{
    return Answer::failure("ROOM_NOT_FOUND", 404);
}

/// Its owner first. Nobody for a room that everybody may use.
std::vector<std::string> usersOf(const MeetingRoom& room)
{
    std::vector<std::string> users = room.userIds;
    if (!room.ownerId.empty()) {
        users.insert(users.begin(), room.ownerId);
    }
    return users;
}

json roomForm(const State& state, const MeetingRoom& room)
{
    json form = room.settings;
    form["roomId"] = room.id;
    form["number"] = room.number;
    form["ownerId"] = room.ownerId;
    form["mode"] = room.ownerId.empty() ? "2" : "1";
    form["userIds"] = usersOf(room);
    form["userInfos"] = json::array();
    for (const std::string& id : usersOf(room)) {
        if (const auto user = state.people.find(id); user != state.people.end()) {
            form["userInfos"].push_back(state.describe(user->second));
        }
    }
    const auto owner = state.people.find(room.ownerId);
    if (owner == state.people.end()) {
        return form;
    }
    form["ownerUserName"] = owner->second.account;
    form["ownerNickName"] = owner->second.name;
    form["ownerAvatarUrl"] = state.pictureUrl(owner->second);
    return form;
}

/// The caller's own room, then those that were given to him, then the shared ones.
std::vector<const MeetingRoom*> bookable(State& state, const Request& request)
{
    std::vector<const MeetingRoom*> rooms;
    for (const auto& [id, room] : state.part<Conferences>().rooms) {
        if (room.isOpenTo(request.tenantId, request.userId)) {
            rooms.push_back(&room);
        }
    }
    const auto rank = [&](const MeetingRoom* room) {
        return std::pair(room->ownerId != request.userId, room->ownerId.empty());
    };
    std::stable_sort(rooms.begin(), rooms.end(), [&](const auto* a, const auto* b) { return rank(a) < rank(b); });
    return rooms;
}

MeetingRoom* named(State& state, const Request& request)
{
    auto& rooms = state.part<Conferences>().rooms;
    const auto found = rooms.find(request.parameter("room"));
    return found != rooms.end() && found->second.isOpenTo(request.tenantId, request.userId) ? &found->second : nullptr;
}

Answer listRooms(State& state, const Request& request)
{
    json list = json::array();
    for (const MeetingRoom* room : bookable(state, request)) {
        list.push_back(roomForm(state, *room));
    }
    return Answer::success(list);
}

Answer listOwnRooms(State& state, const Request& request)
{
    json list = json::array();
    for (const auto& [id, room] : state.part<Conferences>().rooms) {
        if (room.tenantId == request.tenantId && room.ownerId == request.userId) {
            list.push_back(roomForm(state, room));
        }
    }
    return Answer::success(list);
}

/// Of a series those that its booking would take, without the days that were moved away.
std::vector<Span> askedTimes(State& state, const Request& request)
{
    const std::int64_t from = request.queryNumber("starttime", state.tick());
    const std::int64_t until = request.queryNumber("endtime", from + 1);
    if (request.queryText("cron").empty()) {
        return {{from, until}};
    }
    const auto& series = state.part<Conferences>().series;
    const auto edited = series.find(request.queryText("excludeconferenceid"));
    return comingTimes(state, edited == series.end() ? Series() : edited->second,
                       {{"cron", request.queryText("cron")},
                        {"recurrenceStartTime", request.queryNumber("recurrencestarttime")},
                        {"recurrenceEndTime", request.queryNumber("recurrenceendtime")},
                        {"startTime", from},
                        {"duration", until - from},
                        {"timeZone", timeZoneOf(request)}});
}

/// By the client's clock, for a conference that is to begin at once. The form may ask again later with the same time.
bool asksForNow(State& state, const Request& request)
{
    constexpr std::int64_t MOMENT = 5000;
    const std::int64_t start = request.queryNumber("starttime", state.tick());
    const auto& all = state.part<Conferences>().all;
    const auto changed = all.find(request.queryText("excludeconferenceid"));
    const bool keepsItsStart = changed != all.end() && changed->second.start() == start;
    return request.queryText("cron").empty() && start < state.tick() + MOMENT && !keepsItsStart;
}

/// The free ones; with "distinguish" only one shared room of each size.
Answer listFreeRooms(State& state, const Request& request)
{
    const std::vector<Span> times = askedTimes(state, request);
    const bool isForNow = asksForNow(state, request);
    const std::string changedId = request.queryText("excludeconferenceid");
    const bool isBySize = request.queryText("distinguish") == "1";
    std::set<std::int64_t> sizes;
    json list = json::array();
    for (const MeetingRoom* room : bookable(state, request)) {
        if (!state.part<Conferences>().holding(room->id, times, changedId, isForNow).empty()) {
            continue;
        }
        if (!isBySize || !room->ownerId.empty() ||
            sizes.insert(Json::number(room->settings, "participantLimit")).second) {
            list.push_back(roomForm(state, *room));
        }
    }
    return Answer::success(list);
}

Answer showRoom(State& state, const Request& request)
{
    const MeetingRoom* room = named(state, request);
    return room ? Answer::success(roomForm(state, *room)) : notFound();
}

/// Who loses the room loses his bookings in it.
void setUsers(State& state, MeetingRoom& room, const json& ids)
{
    const std::vector<std::string> before = std::exchange(room.userIds, {});
    for (const json& id : ids) {
        if (id.is_string() && state.colleague(id, room.tenantId) && !room.isOpenTo(room.tenantId, id)) {
            room.userIds.push_back(id);
        }
    }
    for (const std::string& id : before) {
        if (!room.isOpenTo(room.tenantId, id)) {
            clearBookings(state, room.id, id);
        }
    }
}

Answer updateRoom(State& state, const Request& request)
{
    MeetingRoom* room = named(state, request);
    if (!room) {
        return notFound();
    }
    if (room->ownerId != request.userId) {
        return Answer::failure("OPERATION_NOT_PERMIT", 403);
    }
    if (!request.body.is_object()) {
        return Answer::failure("BAD_REQUEST");
    }
    std::set<std::string> concerned(room->userIds.begin(), room->userIds.end());
    if (request.body.contains("userIds")) {
        setUsers(state, *room, Json::array(request.body, "userIds"));
    }
    room->settings.update(request.body);
    room->settings.erase("userIds");
    room->settings.erase("userInfos");

    json event = roomForm(state, *room);
    event["event"] = "confmgr_meetingroom_change";
    for (const std::string& id : usersOf(*room)) {
        concerned.insert(id);
    }
    for (const std::string& id : concerned) {
        json told = event;
        if (!room->isOpenTo(room->tenantId, id)) {
            told.erase("passcode");
        }
        state.notify(id, room->tenantId, "confmanager_event", told);
    }
    return Answer::success(roomForm(state, *room));
}

bool meetsUnderNumberOf(State& state, const Request& request, const MeetingRoom& room)
{
    const auto& all = state.part<Conferences>().all;
    return std::any_of(all.begin(), all.end(), [&](const auto& entry) {
        const Conference& conference = entry.second;
        return conference.tenantId == room.tenantId && conference.number == room.number &&
               conference.isThere(request.userId);
    });
}

Answer shareRoom(State& state, const Request& request)
{
    const auto& rooms = state.part<Conferences>().rooms;
    const auto room = rooms.find(request.queryText("roomid"));
    if (room == rooms.end() || !(room->second.isOpenTo(request.tenantId, request.userId) ||
                                 meetsUnderNumberOf(state, request, room->second))) {
        return notFound();
    }
    return Answer::success(invitationText(state, request.tenantId, Json::text(room->second.settings, "title"), {},
                                          room->second.number, Json::text(room->second.settings, "passcode"),
                                          request.queryText("l")));
}

// Places with equipment

json placeForm(State& state, const MeetingPlace& place)
{
    const auto department = state.departments.find(place.departmentId);
    json devices = json::array();
    for (const std::string& id : place.deviceIds) {
        devices.push_back(deviceForm(state.part<Devices>().all.at(id)));
    }
    return {{"localRoomId", place.id},
            {"title", place.title},
            {"description", place.description},
            {"deviceIds", place.deviceIds},
            {"departmentId", place.departmentId},
            {"departmentName", department == state.departments.end() ? "" : department->second.name},
            {"userIds", json::array()},
            {"authDepartmentIds", json::array()},
            {"devices", devices}};
}

Answer listPlaces(State& state, const Request& request)
{
    json list = json::array();
    for (const auto& [id, place] : state.part<Conferences>().places) {
        if (place.tenantId == request.tenantId) {
            list.push_back(placeForm(state, place));
        }
    }
    return Answer::success(list);
}

Answer showPlace(State& state, const Request& request)
{
    const auto& places = state.part<Conferences>().places;
    const auto place = places.find(request.parameter("place"));
    return place != places.end() && place->second.tenantId == request.tenantId
               ? Answer::success(placeForm(state, place->second))
               : notFound();
}

void tellOfPlace(State& state, const MeetingPlace& place, const char* name)
{
    json event = placeForm(state, place);
    event["event"] = name;
    std::set<std::string> users;
    for (const auto& [peer, session] : state.sessions) {
        users.insert(session.userId);
    }
    for (const std::string& user : users) {
        state.notify(user, place.tenantId, "devicemgr_event", event);
    }
}

} // namespace

bool MeetingRoom::isOpenTo(const std::string& tenant, const std::string& userId) const
{
    return tenant == tenantId &&
           (ownerId.empty() || ownerId == userId || std::count(userIds.begin(), userIds.end(), userId) != 0);
}

void setPlace(State& state, const MeetingPlace& place)
{
    const bool isNew = state.part<Conferences>().places.insert_or_assign(place.id, place).second;
    tellOfPlace(state, place, isNew ? "devicemgr_localroom_create" : "devicemgr_localroom_change");
}

void removePlace(State& state, const std::string& id)
{
    if (const auto removed = state.part<Conferences>().places.extract(id)) {
        tellOfPlace(state, removed.mapped(), "devicemgr_localroom_delete");
    }
}

void addMeetingRoomRoutes(Router& router)
{
    const std::string rooms = "/api/quivvel/confmgr/{version}/meetingroom";
    router.add("get", rooms + "/", listOwnRooms);
    router.add("get", rooms + "/search", listRooms);
    router.add("get", rooms + "/available", listFreeRooms);
    router.add("get", rooms + "/sharedlink", shareRoom);
    router.add("get", rooms + "/{room}", showRoom);
    router.add("put", rooms + "/{room}", updateRoom);

    const std::string places = "/api/quivvel/devicemgr/{version}/localroom";
    router.add("get", places + "/search", listPlaces);
    router.add("get", places + "/{place}", showPlace);
}
