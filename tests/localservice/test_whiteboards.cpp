/*
 * Checks the whiteboards that two people share in a chat room: their canvases, the figures on them
 * and who may reach them. Anna makes the changes through operate, which wraps a method and its
 * parameters in a message, and change then returns the event that Ben receives. The stored result
 * is read back as Ben over REST. The fixture creates the board first, and each canvas belongs to
 * it by its id.
 */
#include "localservice.h"
#include "support/plainclient.h"

#include <gtest/gtest.h>

using nlohmann::json;

namespace {

const std::string ROOT = "/api/quivvel/chatmgr/1.0/whiteboard/";
// The ids u-anna and u-ben written one after the other.
const std::string ROOM = "u-annau-ben";

/// Anna and Ben have a whiteboard.
class Whiteboards : public testing::Test
{
protected:
    Whiteboards()
    {
        anna.login("anna@harbour.test");
        ben.login("ben@harbour.test");
        board = anna.rest("put", ROOT + "group/create", {{"rid", ROOM}})["data"].value("_id", "");
    }

    static std::string operate(PlainClient& client, const std::string& method, json params)
    {
        // emplace adds the room only if the caller hasn't given one, so a test can name another
        // room. The parameters are taken by value for this reason.
        params.emplace("rid", ROOM);
        const json call = {{"method", method}, {"params", params}};
        return client.call("quivvel", json::array({{{"type", "MQ_WHITEBOARD"}, {"payload", call.dump()}}}))["type"];
    }

    /// Anna does it; gives what Ben hears.
    json change(const std::string& method, const json& params)
    {
        // A refusal is reported but doesn't end the test; the wait for Ben's event still follows.
        EXPECT_EQ(operate(anna, method, params), "SUCCESS") << method;
        return ben.event("quivvel_whiteboard_event");
    }

    std::string addCanvas() { return change("whiteboardCreate", {{"groupId", board}})["_id"]; }
    json read(const std::string& path)
    {
        // The result is a string that holds JSON, so it is parsed a second time. An answer without
        // one gives null here and no exception.
        return json::parse(ben.rest("get", ROOT + path).value("result", "{}"))["data"];
    }

    LocalService service;
    PlainClient anna{service};
    PlainClient ben{service};
    std::string board;
};

} // namespace

TEST_F(Whiteboards, showOneCanvasAndAfterItsDeletionTheNeighbour)
{
    const std::string list = "room/" + ROOM + "/group/" + board;
    EXPECT_EQ(read(list), json::array());
    const std::string first = addCanvas();
    const std::string second = addCanvas();
    const std::string third = addCanvas();
    // The second canvas is shown when it is deleted, so another must take its place: the third,
    // which follows it, and not the first.
    change("whiteboardSwitch", {{"groupId", board}, {"_id", second}});
    EXPECT_EQ(change("whiteboardDelete", {{"groupId", board}, {"_id", second}})["event"], "whiteboard-delete");
    EXPECT_EQ(ben.event("whiteboard-switch")["_id"], third);

    const json canvases = read(list);
    ASSERT_EQ(canvases.size(), 2U);
    EXPECT_EQ(canvases[0]["_id"], first);
    EXPECT_LT(canvases[0]["createdAt"], canvases[1]["createdAt"]);
    EXPECT_EQ(canvases[0]["sw"], false);
    EXPECT_EQ(canvases[1]["sw"], true);
}

TEST_F(Whiteboards, mergeUpdatesAndNeverGiveANumberTwice)
{
    const std::string wid = addCanvas();
    const json figure = {{"type", "T_Text"}, {"msg", "one"}, {"posx", 1}};
    const json record = change("whiteboardRecordWrite", {{"wid", wid}, {"data", figure}});
    EXPECT_EQ(anna.event("whiteboard-record-write"), record);
    // Tries to set the number to 77 along with the position. The merge takes posx 5, keeps the
    // type and the text, and leaves globalId at 1.
    const json update = {{"wid", wid}, {"_id", record["_id"]}, {"data", {{"posx", 5}, {"globalId", 77}}}};
    const json merged = {{"type", "T_Text"}, {"msg", "one"}, {"posx", 5}, {"globalId", 1}};
    EXPECT_EQ(change("whiteboardRecordUpdate", update)["data"], merged);
    EXPECT_EQ(read("record/history?wid=" + wid + "&rid=" + ROOM)[0]["data"], merged);

    change("whiteboardRecordClear", {{"wid", wid}});
    EXPECT_EQ(operate(anna, "whiteboardRecordUpdate", update), "NOT_FOUND");
    // The number goes on to 2 although the first record was cleared and this canvas is new, so the
    // count doesn't start again with a canvas.
    EXPECT_EQ(change("whiteboardRecordWrite", {{"wid", addCanvas()}, {"data", figure}})["globalId"], 2);
}

TEST_F(Whiteboards, areClosedToOtherRooms)
{
    const std::string wid = addCanvas();
    PlainClient sofia(service);
    sofia.login("sofia@harbour.test");
    EXPECT_EQ(sofia.rest("put", ROOT + "group/create", {{"rid", ROOM}})["type"], "USER_NOT_IN_ROOM");
    // Sofia fails in two ways: naming the board's true room shows that she isn't in it, and naming
    // a room of her own with Anna shows that the board isn't there.
    for (const auto& [rid, refusal] : {std::pair{ROOM, "USER_NOT_IN_ROOM"}, {"u-annau-sofia", "NOT_FOUND"}}) {
        EXPECT_EQ(sofia.rest("get", ROOT + "room/" + rid + "/group/" + board)["type"], refusal);
        EXPECT_EQ(sofia.rest("get", ROOT + "record/history?wid=" + wid + "&rid=" + rid)["type"], refusal);
        EXPECT_EQ(operate(sofia, "whiteboardRecordClear", {{"wid", wid}, {"rid", rid}}), refusal);
        EXPECT_EQ(operate(sofia, "whiteboardCreate", {{"groupId", board}, {"rid", rid}}), refusal);
    }
}
