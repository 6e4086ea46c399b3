/*
 * Lets Anna, Ben and Dora talk through a LocalService and checks what each of them gets to see.
 * Chat requests answer with a status such as 403, other calls with a type such as
 * OPERATION_NOT_PERMIT, and what others do arrives as events, which a test picks up by name.
 * Messages are numbered within their room by seq, and later steps of a test build on the numbers,
 * members and owner that earlier ones left.
 */
#include "localservice.h"
#include "support/plainclient.h"

#include <gtest/gtest.h>

using nlohmann::json;

class Talk : public testing::Test
{
protected:
    Talk()
    {
        anna.login("anna@harbour.test");
        ben.login("ben@harbour.test");
    }

    // The caller chooses the id, so a test can send the same message twice or take somebody else's
    // id.
    json say(PlainClient& client, const std::string& room, const std::string& id, const std::string& text, int type = 1)
    {
        return client.chat("sendMessage", "send-message",
                           {{"_id", id}, {"rid", room}, {"msg", text}, {"msgType", type}, {"userData", ""}});
    }

    /// A new group of Anna's.
    std::string createGroup(const json& members, const char* invitation)
    {
        const json group = anna.call("createPrivateGroup",
                                     {"Plans",
                                      members,
                                      false,
                                      {{"setId", ""}},
                                      {{"broadcast", false}, {"encrypted", false}, {"invitationType", invitation}}});
        EXPECT_EQ(group["type"], "SUCCESS") << group;
        return group["data"]["rid"];
    }

    // Must stand before the clients: members are built in this order, and the clients need the
    // service from the start.
    LocalService service;
    PlainClient anna{service};
    PlainClient ben{service};
};

TEST_F(Talk, twoPeopleTalk)
{
    // The room of two people is named by their ids put together, here u-anna and u-ben.
    const json sent = say(anna, "u-annau-ben", "m1", "Hello, 本!");
    EXPECT_EQ(sent["status"], "200");
    const json came = ben.event("receive-message");
    EXPECT_EQ(came["msg"], "Hello, 本!");
    EXPECT_EQ(came["u"]["senderName"], "Anna Berg");
    EXPECT_EQ(came["seq"], sent["data"]["seq"]);
    EXPECT_EQ(came["ts"], sent["ts"]);

    // The same id from the same sender in the same room counts as one message. It gets its old
    // number back, so Ben's answer below is number 2 and not 3.
    const json again = say(anna, "u-annau-ben", "m1", "Hello, 本!"); // after a lost answer
    EXPECT_EQ(again["data"]["seq"], sent["data"]["seq"]);
    say(ben, "u-annau-ben", "m2", "Hi");
    EXPECT_EQ(anna.event("receive-message")["seq"], 2);

    EXPECT_EQ(ben.chat("withdrawMessage", "withdraw-message", {{"_id", "m1"}, {"rid", "u-annau-ben"}})["status"],
              "403");
    // A withdrawn message keeps its number and its place, so the range from 1 to 2 still brings
    // two entries.
    anna.chat("withdrawMessage", "withdraw-message", {{"_id", "m1"}, {"rid", "u-annau-ben"}});
    EXPECT_EQ(ben.event("receive-withdraw-message")["_id"], "m1");
    const json range = {{"rid", "u-annau-ben"}, {"seqRange", {1, 2}}};
    const json missed = ben.chat("loadMissedMessages", "load-missed-messages", range)["data"];
    ASSERT_EQ(missed.size(), 2U);
    EXPECT_EQ(missed[0]["msg"], "");
    EXPECT_EQ(missed[1]["msg"], "Hi");
}

TEST_F(Talk, nobodySpeaksForOthers)
{
    say(anna, "u-annau-ben", "m1", "Hello");
    // Anna's id is taken both in her room with Ben and in one that she is not part of.
    for (const char* room : {"u-annau-ben", "u-benu-chen"}) {
        EXPECT_EQ(say(ben, room, "m1", "instead")["status"], "409") << room;
    }
    EXPECT_EQ(say(anna, "u-annau-chen", "m1", "Hello")["status"], "409") << "Ids are unique for their sender, too";
    for (const int type : {0, 25, 246, 444}) {
        EXPECT_EQ(say(ben, "u-annau-ben", "m2", "Chen was made administrator", type)["status"], "400") << type;
    }
}

TEST_F(Talk, messagesWaitForPeopleWhoAreAway)
{
    const json first = say(anna, "u-annau-dora", "m1", "one");
    say(anna, "u-annau-dora", "m2", "two");
    PlainClient dora(service);
    dora.login("dora@harbour.test");
    // The time is an exclusive bound: messages later than the first one are wanted, so just the
    // second comes.
    const json waiting = dora.chat("getOfflineMessages", "get-offline-messages", {{"lsMsgTs", first["ts"]}})["data"];
    ASSERT_EQ(waiting.size(), 1U);
    EXPECT_EQ(waiting[0]["msg"], "two");

    EXPECT_EQ(dora.chat("confirmMessage", "confirm-message",
                        {{"rid", "u-annau-dora"}, {"lsMsgSeq", 1}, {"lsMsgTs", 0}})["data"]["lsMsgSeq"],
              1);
    const json room = dora.chat("getRoomInfo", "get-room-info", {{"rid", "u-annau-dora"}})["data"];
    // Dora has confirmed number 1 of 2, so one message is still open for her. The room bears the
    // other person's name, as seen from her side.
    EXPECT_EQ(room["lsMsgSeq"], 1);
    EXPECT_EQ(room["msgSeq"], 2);
    EXPECT_EQ(room["name"], "Anna Berg");
}

TEST_F(Talk, strangersStayOutside)
{
    const std::string group = createGroup({"u-ben", "u-nobody"}, "owner");
    PlainClient dora(service);
    dora.login("dora@harbour.test");
    // Rooms that exist and one that does not give the same answers, so a stranger cannot learn
    // from them which ids are in use.
    for (const std::string& room : {group, std::string("u-annau-ben"), std::string("nowhere")}) {
        EXPECT_EQ(say(dora, room, "m1", "Let me in")["status"], "403") << room;
        EXPECT_EQ(dora.chat("getRoomInfo", "get-room-info", {{"rid", room}})["status"], "403") << room;
        EXPECT_EQ(dora.call("getRoomById", {room})["type"], "USER_NOT_IN_ROOM") << room;
    }
    // A query for several rooms leaves out those that Dora may not see, where a query for one
    // refuses.
    EXPECT_TRUE(dora.call("getRoomByIds", json::array({{group}}))["data"].empty());
    // The owner alone invites here.
    EXPECT_EQ(ben.call("addUsersToRoom", json::array({{{"rid", group}, {"users", {"u-dora"}}}}))["type"],
              "OPERATION_NOT_PERMIT");
    EXPECT_EQ(ben.call("eraseRoom", {group})["type"], "OPERATION_NOT_PERMIT");
}

TEST_F(Talk, groupsLiveAndEnd)
{
    // Signed in before the group is made, so that it hears of the group as an event.
    PlainClient desk(service);
    desk.login("anna@harbour.test");
    const std::string group = createGroup({"u-ben"}, "all");
    EXPECT_EQ(ben.event("addressbook_addgroup_me")["groupId"], group);
    EXPECT_EQ(desk.event("addressbook_addgroup_me")["name"], "Plans") << "Anna's other device";
    EXPECT_EQ(ben.event("receive-message")["t"], "au");
    say(anna, group, "m1", "before Dora");

    PlainClient dora(service);
    dora.login("dora@harbour.test");
    EXPECT_EQ(ben.call("addUsersToRoom", json::array({{{"rid", group}, {"users", {"u-dora"}}}}))["data"]["noUsers"],
              json::array());
    EXPECT_EQ(dora.event("addressbook_addgroup_me")["name"], "Plans");
    EXPECT_EQ(anna.event("addressbook_addgroup")["groupId"], group);
    // Newcomers see nothing from before they came: m1 falls in the range from 1 to 9 but is left
    // out.
    const json past = dora.chat("loadMissedMessages", "load-missed-messages", {{"rid", group}, {"seqRange", {1, 9}}});
    ASSERT_EQ(past["data"].size(), 1U); // her own coming is all that she sees
    EXPECT_EQ(past["data"][0]["t"], "au");

    EXPECT_EQ(anna.call("saveRoomSettings", {group, "roomName", "New_Plans"})["data"]["result"], true);
    EXPECT_EQ(dora.event("room-change-name-update")["name"], "New_Plans");
    EXPECT_EQ(anna.call("quivvelRoomTransfer", {group, "u-ben"})["data"], true);
    EXPECT_EQ(dora.event("room-change-role-add-owner")["for"], "u-ben");
    EXPECT_EQ(ben.call("removeUsersFromRoom", json::array({{{"rid", group}, {"userIds", {"u-dora"}}}}))["type"],
              "SUCCESS");
    EXPECT_EQ(dora.event("addressbook_delgroup_me")["groupId"], group);

    EXPECT_EQ(ben.call("leaveRoom", {group})["data"], true);
    // Events of one name are picked up in the order they happened: first Dora's removal, then
    // Ben's leaving.
    EXPECT_EQ(anna.event("addressbook_delgroup")["userIds"], json({"u-dora"}));
    EXPECT_EQ(anna.event("addressbook_delgroup")["userIds"], json({"u-ben"}));
    // With the owner gone, the group has passed to Anna, the last member, and she can erase it
    // below.
    EXPECT_EQ(anna.call("getRoomRoles", {group})["data"][0]["u"]["_id"], "u-anna");
    const json told = anna.chat("loadMissedMessages", "load-missed-messages", {{"rid", group}, {"seqRange", {1, 99}}});
    EXPECT_EQ(told["data"].back()["t"], "subscription-role-added") << "and nothing of Ben's leaving";
    EXPECT_EQ(anna.call("eraseRoom", {group})["data"], true);
    // Once the group is erased, Anna gets the same answer as a stranger.
    EXPECT_EQ(anna.call("getRoomById", {group})["type"], "USER_NOT_IN_ROOM");
}
