#include "conferences.h"
#include "devices.h"
#include "qorjson.h"
#include "router.h"

#include <algorithm>

using nlohmann::json;
namespace Json = Qor::Json;

namespace {

Answer notFound()
{
    return Answer::failure("ROOM_NOT_FOUND", 404);
}

json roomForm(const State& state, const MeetingRoom& room)
{
    json form = room.settings;
    form["roomId"] = room.id;
    form["number"] = room.number;
    form["ownerId"] = room.ownerId;
    form["mode"] = room.ownerId.empty() ? "2" : "1";
    const auto owner = state.people.find(room.ownerId);
    if (owner == state.people.end()) {
        return form;
    }
    form["ownerUserName"] = owner->second.account;
    form["ownerNickName"] = owner->second.name;
    form["ownerAvatarUrl"] = state.pictureUrl(owner->second);
    return form;
}

bool mayUse(const MeetingRoom& room, const Request& request)
{
    return room.tenantId == request.tenantId && (room.ownerId.empty() || room.ownerId == request.userId);
}

MeetingRoom* named(State& state, const Request& request)
{
    auto& rooms = state.part<Conferences>().rooms;
    const auto found = rooms.find(request.parameter("room"));
    return found != rooms.end() && mayUse(found->second, request) ? &found->second : nullptr;
}

Answer listRooms(State& state, const Request& request)
{
    json list = json::array();
    for (const auto& [id, room] : state.part<Conferences>().rooms) {
        if (mayUse(room, request)) {
            list.push_back(roomForm(state, room));
        }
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

bool isFree(State& state, const MeetingRoom& room, std::int64_t from, std::int64_t until, const std::string& excluded)
{
    const auto& conferences = state.part<Conferences>().all;
    return std::none_of(conferences.begin(), conferences.end(), [&](const auto& entry) {
        const Conference& conference = entry.second;
        return !conference.isOver && conference.id != excluded && Json::text(conference.plan, "roomId") == room.id &&
               conference.start() < until && from < conference.end();
    });
}

/// The free ones; with "distinguish" all, each with the answer.
Answer listFreeRooms(State& state, const Request& request)
{
    const std::int64_t from = request.queryNumber("starttime", state.tick());
    const std::int64_t until = request.queryNumber("endtime", from + 1);
    json list = json::array();
    for (const auto& [id, room] : state.part<Conferences>().rooms) {
        if (!mayUse(room, request)) {
            continue;
        }
        json form = roomForm(state, room);
        form["free"] = isFree(state, room, from, until, request.queryText("excludeconferenceid"));
        if (form["free"] || request.queryText("distinguish") == "1") {
            list.push_back(form);
        }
    }
    return Answer::success(list);
}

Answer showRoom(State& state, const Request& request)
{
    const MeetingRoom* room = named(state, request);
    return room ? Answer::success(roomForm(state, *room)) : notFound();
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
    if (request.body.is_object()) {
        room->settings.update(request.body);
    }
    json event = roomForm(state, *room);
    event["event"] = "confmgr_meetingroom_change";
    state.notify(room->ownerId, room->tenantId, "confmanager_event", event);
    return Answer::success(roomForm(state, *room));
}

Answer shareRoom(State& state, const Request& request)
{
    const auto& rooms = state.part<Conferences>().rooms;
    const auto room = rooms.find(request.queryText("roomid"));
    if (room == rooms.end() || !mayUse(room->second, request)) {
        return notFound();
    }
    return Answer::success(invitationText(state, request.tenantId, Json::text(room->second.settings, "title"),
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

} // namespace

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
