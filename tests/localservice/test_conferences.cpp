/*
 * Lets clients of a service running in the same process create, dial, change and end conferences,
 * and checks what comes back. There are two roads: REST requests, whose answer is returned
 * directly, and call signals, which go out one way and are answered by a later callmaster_event.
 * What one client does often shows up as an event at another, so a test acts through one and reads
 * from the other. Events of a name are read in the order in which they came, so one left unread
 * would be taken for the answer to a later dial.
 */
#include "localservice.h"
#include "state.h"
#include "support/plainclient.h"

#include <gtest/gtest.h>

using nlohmann::json;

class Meeting : public testing::Test
{
protected:
    Meeting()
    {
        anna.login("anna@harbour.test");
        ben.login("ben@harbour.test");
    }

    // An empty path addresses the collection, as for creating; a slash and an id address one
    // conference. The whole answer is returned, so that a test can look at the type, SUCCESS or a
    // refusal, as well as at the data.
    static json conferences(PlainClient& client, const std::string& verb, const std::string& path,
                            const json& body = nullptr)
    {
        return client.rest(verb, "/api/quivvel/confmgr/2.0/conference" + path, body);
    }

    static void send(PlainClient& client, const json& signal)
    {
        // The result of the call is dropped: what the service says to a signal has to be read with
        // event().
        client.call("quivvel", json::array({{{"type", "MQ_CALLMASTER"}, {"payload", signal}}}));
    }

    /// Calls the number; gives the answer.
    static json dial(PlainClient& client, const std::string& number, const std::string& passcode = {})
    {
        // The cseq joins a number and the command. The service keeps the number when it goes on
        // with a call: after an INVITE, its acknowledgement carries 123456789 ACK.
        send(client, {{"startLine", {{"command", "INVITE"}}},
                      {"signalHeader",
                       {{"from", {{"dialNumber", "1"}}},
                        {"to", {{"dialNumber", number}}},
                        {"cseq", "123456789 INVITE"},
                        {"callId", "call-1"}}},
                      {"signalBody", {{"joinPassword", passcode}, {"deviceName", "any"}, {"force", false}}}});
        return client.event("callmaster_event");
    }

    /// Answers a signal as the clients do: on a copy of it.
    static void answer(PlainClient& client, json signal, const char* command, const char* meetingId)
    {
        // The callId, the addresses and the conferenceId go back as they came. The signal is taken
        // by value, so the caller's own stays as it was received.
        signal["startLine"]["command"] = command;
        signal["signalBody"]["externalGuid"] = meetingId;
        send(client, signal);
    }

    // Anna creates it and so may end it later. If data is no string, the conversion to std::string
    // throws, which stops the test here rather than at a later request with a useless id.
    std::string createInstant(const json& participants)
    {
        return conferences(anna, "post", "",
                           {{"title", "Quick"},
                            {"immediate", true},
                            {"callType", "ADHOC"},
                            {"passcode", "77"},
                            {"participants", participants}})["data"];
    }

    // Declared before the clients, which are built on it: it has to exist first and be destroyed
    // last.
    LocalService service;
    PlainClient anna{service};
    PlainClient ben{service};
};

TEST_F(Meeting, twoClientsMeetAndPart)
{
    const std::string id = createInstant({{{"type", "USER"}, {"userId", "u-ben"}}});
    const std::string number = conferences(anna, "get", "/" + id + "/short")["data"]["conferenceDialNumber"];
    const json accepted = dial(anna, number);
    EXPECT_EQ(accepted["startLine"]["command"], "ACCEPTED");
    EXPECT_EQ(accepted["signalHeader"]["callId"], "call-1");
    EXPECT_EQ(accepted["signalBody"]["conferenceId"], id);
    EXPECT_EQ(accepted["signalBody"]["externalDialNumber"], number);
    answer(anna, accepted, "ACK", "11");
    EXPECT_EQ(anna.event("confmgr_endpoint_change")["endpoint"]["userId"], "u-anna");

    const json offered = ben.event("callmaster_event"); // an instant conference calls whom it wants
    EXPECT_EQ(offered["startLine"]["command"], "INVITE");
    EXPECT_EQ(offered["signalBody"]["title"], "Quick");
    // The 12 becomes Ben's externalGuid, and the request for authority further down addresses him
    // by it.
    answer(ben, offered, "ACCEPTED", "12");
    EXPECT_EQ(ben.event("callmaster_event")["signalHeader"]["cseq"], "123456789 ACK");
    const json joined = anna.event("confmgr_endpoint_change");
    EXPECT_EQ(joined["operation"], "confmgr_participant_join");
    EXPECT_EQ(joined["endpoint"]["externalGuid"], "12");
    EXPECT_EQ(conferences(anna, "get", "/" + id + "/controlpanel/")["data"]["endpoints"].size(), 2U);

    EXPECT_EQ(conferences(anna, "put", "/" + id + "/participant/12/control/authority?authority=1")["type"], "SUCCESS");
    const json changed = ben.event("confmgr_participant_change");
    EXPECT_EQ(changed["participant"]["userId"], "u-ben");
    EXPECT_EQ(changed["participant"]["isOperator"], true);
    // Being an operator by now doesn't let Ben end the conference; Anna, who created it, can.
    EXPECT_EQ(conferences(ben, "put", "/" + id + "/control/terminate")["type"], "OPERATION_NOT_PERMIT");
    EXPECT_EQ(conferences(anna, "put", "/" + id + "/control/terminate")["type"], "SUCCESS");
    const json ended = ben.event("callmaster_event");
    EXPECT_EQ(ended["startLine"]["command"], "BYE");
    EXPECT_EQ(ended["signalBody"]["conferenceId"], id);
    EXPECT_EQ(ended["signalBody"]["signalMessage"]["messageCode"], "HOST_END");
    // An ended conference can still be looked up together with those who took part, though its
    // number no longer leads to it.
    EXPECT_EQ(conferences(anna, "get", "/" + id)["data"]["endpoints"].size(), 2U);
    EXPECT_EQ(dial(ben, number)["startLine"]["statusCode"]["message"], "CONFERENCE_JOIN_FAIL_NOT_FOUND");
}

TEST_F(Meeting, offeredCallsAreDeclinedAndCancelled)
{
    const std::string id = createInstant({{{"type", "USER"}, {"userId", "u-ben"}}});
    const std::string number = conferences(anna, "get", "/" + id)["data"]["conferenceDialNumber"];
    answer(anna, dial(anna, number), "ACK", "11");
    // Declining is an ERROR in answer to the INVITE. The meeting id is empty because he never
    // entered, and Anna learns of it through an event.
    answer(ben, ben.event("callmaster_event"), "ERROR", "");
    EXPECT_EQ(anna.event("confmgr_participant_request")["participant"]["userId"], "u-ben");

    const json again = {{"participants", {{{"type", "USER"}, {"userId", "u-ben"}}}}, {"enableNotification", {0, 0}}};
    EXPECT_EQ(conferences(anna, "post", "/" + id + "/participant", again)["type"], "SUCCESS");
    EXPECT_EQ(ben.event("callmaster_event")["startLine"]["command"], "INVITE");
    json bye = {{"startLine", {{"command", "BYE"}}},
                {"signalHeader", {{"to", {{"dialNumber", number}}}, {"cseq", "123456789 BYE"}, {"callId", "x"}}},
                {"signalBody", json::object()}};
    // Registers again on the same connection, as a client does after a break. The OK comes first
    // and then the latest signal once more, which is what is returned: INVITE while the call is
    // open, CANCEL once it was withdrawn.
    const auto heardAfterABreak = [&] {
        send(ben, {{"startLine", {{"command", "REGISTER"}}}, {"signalHeader", {{"cseq", "123456789 REGISTER"}}}});
        EXPECT_EQ(ben.event("callmaster_event")["startLine"]["command"], "OK");
        return ben.event("callmaster_event")["startLine"]["command"];
    };
    EXPECT_EQ(heardAfterABreak(), "INVITE");
    // The callId isn't that of her INVITE, and the BYE takes effect all the same.
    send(anna, bye); // the last one to leave ends an instant conference
    EXPECT_EQ(ben.event("callmaster_event")["startLine"]["command"], "CANCEL");
    EXPECT_EQ(heardAfterABreak(), "CANCEL");
}

// The plan and the room share one number. It leads to the plan when that starts in 50 minutes or
// began 9 minutes ago, but not when it starts in 70, so the limit lies somewhere between 50 and 70
// minutes ahead.
TEST_F(Meeting, aRoomsNumberMeansAPlanOnlyWhenThatIsAboutToBegin)
{
    // Asks the service's own clock on each call, in milliseconds: 50 minutes add 3000000. The work
    // is done when run() returns, so now is set by then.
    const auto inMinutes = [this](int minutes) {
        std::int64_t now = 0;
        service.run([&](State& state) { now = state.tick(); });
        return now + minutes * 60000;
    };
    const json plan = {{"title", "Retro"}, {"startTime", inMinutes(70)}, {"roomId", "r-ben"}, {"usePmi", true}};
    const std::string id = conferences(ben, "post", "", plan)["data"];
    const std::string number = conferences(ben, "get", "/" + id)["data"]["conferenceDialNumber"];
    // An answer that names no conference gives an empty string here instead of an exception.
    const auto dialled = [&](PlainClient& who) { return dial(who, number)["signalBody"].value("conferenceId", ""); };
    EXPECT_EQ(dial(anna, number, "wrong")["startLine"]["command"], "ERROR"); // and leaves nothing behind
    for (const int minutes : {-9, 50}) {
        conferences(ben, "put", "/" + id, {{"startTime", inMinutes(minutes)}});
        EXPECT_EQ(dialled(anna), id) << minutes;
    }
    answer(ben, dial(ben, number), "ACK", "12");
    EXPECT_EQ(conferences(ben, "put", "/" + id + "/control/terminate")["type"], "SUCCESS"); // Only for now.
    // This BYE has to be read, or the next dial(ben) would take it for its answer.
    EXPECT_EQ(ben.event("callmaster_event")["startLine"]["command"], "BYE");
    EXPECT_EQ(dialled(anna), id);
    conferences(ben, "put", "/" + id, {{"startTime", inMinutes(70)}});
    EXPECT_NE(dialled(ben), id);
    EXPECT_EQ(dialled(anna), dialled(ben));
}

TEST_F(Meeting, theNumberNeedsItsPasscode)
{
    PlainClient grace(service);
    grace.login("grace@harbour.test");
    const std::string number = conferences(ben, "get", "/c-planning")["data"]["conferenceDialNumber"];
    const auto refusal = [&](const std::string& passcode) {
        return dial(grace, number, passcode)["startLine"]["statusCode"]["message"];
    };
    EXPECT_EQ(refusal(""), "CONFERENCE_JOIN_FAIL_MISSING_PASSCODE");
    EXPECT_EQ(refusal("1"), "CONFERENCE_JOIN_FAIL_INVALID_PASSCODE");
    EXPECT_EQ(dial(grace, number, "2468")["startLine"]["command"], "ACCEPTED");
    // An accepted call that she hasn't acknowledged doesn't open the conference to her: by its id
    // it stays hidden, and by its number she sees it without the passcode.
    EXPECT_EQ(conferences(grace, "get", "/c-planning")["type"], "CONFERENCE_JOIN_FAIL_NOT_FOUND");
    EXPECT_EQ(conferences(grace, "get", "/dialnumber/" + number)["data"]["passcode"], "");
    EXPECT_EQ(conferences(ben, "get", "/dialnumber/" + number)["data"]["passcode"], "2468");
}

TEST_F(Meeting, plansAreKeptFoundAndChanged)
{
    std::int64_t now = 0;
    service.run([&](State& state) { now = state.tick(); });
    // It begins in an hour and lasts half an hour. Ben then asks for the same room at the same
    // time, so he is refused with the id of the plan in his way.
    const json plan = {{"title", "Retro"},
                       {"startTime", now + 3600000},
                       {"duration", 1800000},
                       {"roomId", "r-lighthouse"},
                       {"participants", {{{"userId", "u-ben"}}}}};
    const std::string id = conferences(anna, "post", "", plan)["data"];
    EXPECT_EQ(ben.event("confmgr_scheduled_success")["title"], "Retro");
    const json refused = conferences(ben, "post", "", plan);
    EXPECT_EQ(refused["type"], "CONFERENCE_ROOM_CONFLICT");
    EXPECT_EQ(refused["reason"][0]["conferenceId"], id);

    const auto titles = [&](const std::string& query) {
        json found = json::array();
        // Kept in a variable because the loop runs over a part of it; a part of a temporary would
        // be gone before the first round.
        const json page = conferences(ben, "get", "/search?&" + query)["data"];
        for (const json& conference : page["list"]) {
            found.push_back(conference["title"]);
        }
        return found;
    };
    EXPECT_EQ(titles("history=true&future=false&participantid=u-ben"), json({"Kick-off"}));
    // With one skipped and one asked for, a single title proves that at least two conferences lie
    // within these two hours.
    EXPECT_EQ(
        titles("starttime=" + std::to_string(now) + "&endtime=" + std::to_string(now + 7200000) + "&count=1&offset=1")
            .size(),
        1U);
    EXPECT_EQ(conferences(ben, "put", "/" + id, {{"title", "Mine"}})["type"], "OPERATION_NOT_PERMIT");
    EXPECT_EQ(conferences(anna, "put", "/" + id, {{"title", "Retrospective"}})["data"]["title"], "Retrospective");
    // Participants see a change as a deletion under the old title, followed by a plan under the
    // new one.
    EXPECT_EQ(ben.event("confmgr_deleted_success")["title"], "Retro");
    EXPECT_EQ(ben.event("confmgr_scheduled_success")["title"], "Retrospective");
    EXPECT_EQ(conferences(anna, "delete", "/" + id)["data"]["conferenceid"], id);
    EXPECT_EQ(ben.event("confmgr_deleted_success")["confId"], id);
}
