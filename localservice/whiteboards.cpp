// Whiteboards: each belongs to a chat room and has canvases, whose figures are kept as records.

#include "chat.h"
#include "qorjson.h"
#include "router.h"

#include <algorithm>

using nlohmann::json;
namespace Json = Qor::Json;

namespace {

struct Canvas
{
    std::string id;
    std::int64_t createdAt = 0;
    std::vector<json> records; ///< oldest first
};

struct Board
{
    std::string id;
    std::string tenantId;
    std::string roomId;
    std::vector<Canvas> canvases; ///< oldest first
    // Empty until the first canvas is created. Keeps the id of a deleted canvas while the board
    // has none left.
    std::string shownId;
    // Counts over all canvases of the board and isn't set back by clearing or deleting, so no
    // number is given twice: the first record gets 1.
    std::int64_t lastGlobalId = 0;
};

// boardOfCanvas has to gain and lose an entry together with each canvas, because locate() finds
// the board through it when a request names only the canvas.
struct Whiteboards
{
    std::map<std::string, Board> boards;
    std::map<std::string, std::string> boardOfCanvas;
};

/// What a request names, as far as it is the asker's to see.
struct Place
{
    State& state;
    std::string userId;
    const Chat::Room* room = nullptr;
    Board* board = nullptr;
    // Points into the board's vector, so it can't be relied on once a canvas is added or erased. A
    // Place is meant for one request.
    Canvas* canvas = nullptr;

    void tell(const char* name, json event) const
    {
        // The event is a copy, and these fields win over its own of the same name. When B updates
        // a record that A wrote, the event carries B's userId while the stored record keeps A's.
        event.update({{"event", name}, {"userId", userId}, {"rid", room->id}, {"groupId", board->id}});
        for (const std::string& member : room->order) {
            state.notify(member, room->tenantId, "quivvel_whiteboard_event", event);
        }
    }
};

std::string newId()
{
    return randomHex(12);
}

Answer notInRoom()
{
    return Answer::failure("USER_NOT_IN_ROOM", 403);
}

Answer notFound()
{
    return Answer::failure("NOT_FOUND", 404);
}

/// Without a whiteboard's id, the whiteboard is that of the canvas.
Place locate(State& state, const std::string& userId, const std::string& tenantId, const json& ids,
             const std::string& canvasId)
{
    Place place{state, userId, state.part<Chat>().room(state, Json::text(ids, "rid"), userId, tenantId)};
    auto& all = state.part<Whiteboards>();
    const auto owner = all.boardOfCanvas.find(canvasId);
    const auto board =
        all.boards.find(Json::text(ids, "groupId", owner == all.boardOfCanvas.end() ? "" : owner->second));
    // Callers read the gaps in the result: no room gives USER_NOT_IN_ROOM, a room without a board
    // NOT_FOUND. A board of another room or tenant therefore looks as if it didn't exist.
    if (!place.room || board == all.boards.end() || board->second.roomId != place.room->id ||
        board->second.tenantId != tenantId) {
        return place;
    }
    place.board = &board->second;
    // Searches this board alone: with an explicit groupId, the id of another board's canvas leaves
    // the canvas null.
    for (Canvas& canvas : place.board->canvases) {
        if (canvas.id == canvasId) {
            place.canvas = &canvas;
        }
    }
    return place;
}

// The data travels as JSON text inside the "result" field, not as a nested object, so a client has
// to parse twice.
Answer listed(const json& data)
{
    Answer answer;
    answer.body = {{"type", "SUCCESS"}, {"result", Json::dump({{"status", 200}, {"data", data}})}};
    return answer;
}

Answer createBoard(State& state, const Request& request)
{
    // Only the room is of interest here, as the board is yet to be made.
    const Chat::Room* room = locate(state, request.userId, request.tenantId, request.body, {}).room;
    if (!room) {
        return notInRoom();
    }
    const std::string id = newId();
    // The board starts without canvases and shows none until whiteboardCreate adds the first.
    state.part<Whiteboards>().boards[id] = {id, request.tenantId, room->id, {}, {}, 0};
    return Answer::success({{"_id", id}});
}

Answer listCanvases(State& state, const Request& request)
{
    const Place place = locate(state, request.userId, request.tenantId, request.parameters, {});
    if (!place.board) {
        return place.room ? notFound() : notInRoom();
    }
    json canvases = json::array();
    for (const Canvas& canvas : place.board->canvases) {
        canvases.push_back(
            {{"_id", canvas.id}, {"createdAt", canvas.createdAt}, {"sw", canvas.id == place.board->shownId}});
    }
    return listed(canvases);
}

Answer listRecords(State& state, const Request& request)
{
    // The canvas comes from "wid", so the query may leave out the groupId.
    const Place place = locate(state, request.userId, request.tenantId, request.query, request.queryText("wid"));
    if (!place.canvas) {
        return place.room ? notFound() : notInRoom();
    }
    return listed(place.canvas->records);
}

Answer createCanvas(const Place& place, const json&)
{
    const Canvas canvas{newId(), place.state.tick(), {}};
    // The vector gets a copy, so the local canvas stays usable below even if the vector
    // reallocates.
    place.board->canvases.push_back(canvas);
    // A new canvas is shown at once, but only its creation is announced, without a
    // whiteboard-switch event.
    place.board->shownId = canvas.id;
    place.state.part<Whiteboards>().boardOfCanvas[canvas.id] = place.board->id;
    place.tell("whiteboard-create", {{"_id", canvas.id}, {"createdAt", canvas.createdAt}});
    return Answer::success();
}

void show(const Place& place, const std::string& canvasId)
{
    place.board->shownId = canvasId;
    place.tell("whiteboard-switch", {{"_id", canvasId}});
}

Answer switchCanvas(const Place& place, const json&)
{
    show(place, place.canvas->id);
    return Answer::success();
}

Answer deleteCanvas(const Place& place, const json&)
{
    // Copied, because erasing moves the following canvas into the place that place.canvas points
    // at.
    const std::string id = place.canvas->id;
    auto& canvases = place.board->canvases;
    // The distance from the start of the vector turns the pointer into an index. With canvases A,
    // B and C, deleting B gives index 1, and next is then C.
    const auto next = canvases.erase(canvases.begin() + (place.canvas - canvases.data()));
    place.state.part<Whiteboards>().boardOfCanvas.erase(id);
    place.tell("whiteboard-delete", {{"_id", id}});
    // If the shown canvas went, the one after it takes over, or the last one when there is none
    // after it: deleting C of A, B and C shows B. Clients hear of the deletion before the switch.
    if (place.board->shownId == id && !canvases.empty()) {
        show(place, next == canvases.end() ? canvases.back().id : next->id);
    }
    return Answer::success();
}

Answer clearCanvas(const Place& place, const json&)
{
    place.canvas->records.clear();
    place.tell("whiteboard-record-clear", {{"_id", place.canvas->id}, {"wid", place.canvas->id}});
    return Answer::success();
}

Answer writeRecord(const Place& place, const json& params)
{
    json data = Json::object(params, "data");
    // Checked before the counter moves, so a refused write uses up no number.
    if (data.empty()) {
        return Answer::failure("PARAMETER_ERROR");
    }
    const std::int64_t globalId = ++place.board->lastGlobalId;
    // Replaces any globalId the client sent. The number is also kept beside the data, from where
    // updateRecord() restores it.
    data["globalId"] = globalId;
    place.canvas->records.push_back({{"_id", newId()},
                                     {"wid", place.canvas->id},
                                     {"userId", place.userId},
                                     {"globalId", globalId},
                                     {"data", data}});
    place.tell("whiteboard-record-write", place.canvas->records.back());
    return Answer::success();
}

// Gives end() when no record of this canvas has the id, so callers must compare before they use
// it.
std::vector<json>::iterator findRecord(Canvas& canvas, const json& params)
{
    const std::string id = Json::text(params, "_id");
    return std::find_if(canvas.records.begin(), canvas.records.end(),
                        [&id](const json& record) { return Json::text(record, "_id") == id; });
}

Answer updateRecord(const Place& place, const json& params)
{
    const auto record = findRecord(*place.canvas, params);
    if (record == place.canvas->records.end()) {
        return notFound();
    }
    json& data = record->at("data");
    // Merges the top level only: {"x":1,"y":2} updated with {"y":5} becomes {"x":1,"y":5}, while a
    // nested object is replaced whole.
    data.update(Json::object(params, "data"));
    // The update may have brought a globalId of its own; the one given at writing stays.
    data["globalId"] = record->at("globalId");
    place.tell("whiteboard-record-update", *record);
    return Answer::success();
}

Answer deleteRecord(const Place& place, const json& params)
{
    const auto record = findRecord(*place.canvas, params);
    if (record == place.canvas->records.end()) {
        return notFound();
    }
    place.canvas->records.erase(record);
    // The id is taken from the parameters, since the record is already gone.
    place.tell("whiteboard-record-delete", {{"_id", Json::text(params, "_id")}, {"wid", place.canvas->id}});
    return Answer::success();
}

Answer operate(State& state, const Session& session, const json& call)
{
    struct Operation
    {
        Answer (*run)(const Place&, const json& params);
        // Names the parameter that holds the canvas's id, which is "_id" for some operations and
        // "wid" for others.
        const char* canvasKey; ///< null where it needs no canvas
    };
    static const std::map<std::string, Operation> operations{
        {"whiteboardCreate", {createCanvas, nullptr}},     {"whiteboardSwitch", {switchCanvas, "_id"}},
        {"whiteboardDelete", {deleteCanvas, "_id"}},       {"whiteboardRecordClear", {clearCanvas, "wid"}},
        {"whiteboardRecordWrite", {writeRecord, "wid"}},   {"whiteboardRecordUpdate", {updateRecord, "wid"}},
        {"whiteboardRecordDelete", {deleteRecord, "wid"}},
    };
    const auto found = operations.find(Json::text(call, "method"));
    if (found == operations.end()) {
        return Answer::failure("METHOD_NOT_FOUND", 404);
    }
    const auto [run, canvasKey] = found->second;
    const json& params = Json::object(call, "params");
    const Place place =
        locate(state, session.userId, session.tenantId, params, canvasKey ? Json::text(params, canvasKey) : "");
    // After this check the operations use place.board without testing it, and place.canvas too if
    // they have a canvasKey. A new operation that touches the canvas needs a key in the table.
    if (!place.board || (canvasKey && !place.canvas)) {
        return place.room ? notFound() : notInRoom();
    }
    return run(place, params);
}

} // namespace

void addWhiteboardRoutes(Router& router, State& state)
{
    const std::string prefix = "/api/quivvel/chatmgr/1.0/whiteboard/";
    router.add("put", prefix + "group/create", createBoard);
    router.add("get", prefix + "room/{rid}/group/{groupId}", listCanvases);
    router.add("get", prefix + "record/history", listRecords);
    // The handler holds a reference, so the state has to outlive the router.
    router.addQueue("MQ_WHITEBOARD",
                    [&state](Session& session, const json& call) { return operate(state, session, call); });
}
