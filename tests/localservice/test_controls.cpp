/*
 * Checks who may do what in a running conference, and how its list of endpoints keeps up with the
 * people behind it. A participant takes part in two ways, through the call, with signals such as
 * ACK, UPDATE and BYE, and through a seat in the meeting; many tests use one without the other to
 * see how the service brings them together. Before each test Anna opens a conference and enters
 * it, and most requests go to the one whose id the fixture holds. Where timing or inner state
 * matters, a test reaches into the service's state instead of waiting or going through a client.
 */
#include "calls.h"
#include "localservice.h"
#include "support/member.h"

#include <gtest/gtest.h>
#include <utility>

using nlohmann::json;
using namespace std::chrono_literals;

namespace {

class RunningConference : public testing::Test
{
protected:
    // The members below are complete before this body runs, so open() can already use the clients
    // and set id and number.
    RunningConference() { open({}); }

    // A second call from a test replaces id and number, so the helpers then speak of the new
    // conference. The order matters: the path in ask() needs the id, and entering needs the
    // number. The plan may come in as null, since assigning to a key turns null into an object.
    void open(json plan)
    {
        plan["immediate"] = true;
        id = anna.rest("post", "/api/quivvel/confmgr/2.0/conference", plan)["data"];
        number = ask(anna, "get", "")["data"]["conferenceDialNumber"];
        anna.enter(number);
    }

    json ask(Member& who, const char* verb, const std::string& path, const json& body = nullptr)
    {
        return who.rest(verb, "/api/quivvel/confmgr/2.0/conference/" + id + path, body);
    }
    // True for SUCCESS alone; whatever else comes back counts as a refusal, whatever its reason.
    bool may(Member& who, const std::string& path, const json& body = nullptr)
    {
        return ask(who, "put", path, body)["type"] == "SUCCESS";
    }
    // Anna asks, and the order is relied upon: she is at 0 and the next to come is at 1.
    json endpoints() { return ask(anna, "get", "/controlpanel/")["data"]["endpoints"]; }
    // The inner braces make an array of the one participant, which is the form the request takes.
    void invite(const json& participant) { ask(anna, "post", "/participant", {{"participants", {participant}}}); }
    // Hands the work the state and the current conference within the service. at() throws if the
    // id is unknown, and the references are meant for use during the work, not after it.
    void steer(const std::function<void(State&, Conference&)>& work)
    {
        service.run([&](State& state) { work(state, state.part<Conferences>().all.at(id)); });
    }

    LocalService service;
    Member anna{service, "anna"};
    Member ben{service, "ben"};
    Member chen{service, "chen"};
    std::string id;
    std::string number;
};

} // namespace

TEST_F(RunningConference, rightsFollowTheRolesInTheMeeting)
{
    ben.enter(number);
    chen.enter(number);
    const std::string led[] = {"/control/allowunmute?allow=1", "/control/invitemode?invitemode=1",
                               "/endpoint/" + chen.device + "/handup?handup=0"};
    // Claiming Anna's meeting id as his own must not give Ben her rights, so the loop below still
    // expects refusals.
    ben.signal("UPDATE", number, {{"externalGuid", std::to_string(anna.id)}}); // the host's id isn't his
    for (const auto& path : led) {
        EXPECT_FALSE(may(ben, path)) << path;
    }
    EXPECT_TRUE(may(ben, "/endpoint/" + ben.device + "/handup?handup=1"));
    anna.control("makeCoHost", ben.id);
    anna.control("mute", ben.id);
    for (const auto& path : led) {
        EXPECT_TRUE(may(ben, path)) << path;
    }
    // Ben's entry as Chen sees it: isCohost and adminMute come from Anna's two controls, handUp
    // from his own request. The loops lowered Chen's hand, not his.
    const json listed = ask(chen, "get", "")["data"]["endpoints"][1];
    for (const char* flag : {"isCohost", "adminMute", "videoMute", "handUp"}) {
        EXPECT_EQ(listed[flag], true) << flag;
    }
    EXPECT_FALSE(may(ben, "/control/terminate"));
    EXPECT_FALSE(may(anna, "/control/record?record=true"));
    EXPECT_TRUE(may(ben, "/endpoint/" + chen.device + "/control/disconnect"));
    chen.signal("OK", number); // the answer to the BYE doesn't bring him back
    EXPECT_EQ(endpoints().size(), 2U);

    // The role outlasts his presence: Ben has hung up and left his seat, and may still end the
    // conference for Anna.
    anna.control("makeHost", ben.id);
    ben.signal("BYE", number);
    ben.meeting.call("meeting.leave", {{{"seat", ben.seat}}});
    EXPECT_TRUE(may(ben, "/control/terminate"));
    EXPECT_EQ(anna.event("callmaster_event")["signalBody"]["signalMessage"]["messageCode"], "HOST_END");
}

TEST_F(RunningConference, whoeverEndsItTooEarlyDoesNotCallItOff)
{
    std::int64_t now = 0;
    service.run([&](State& state) { now = state.tick(); });
    const json plan = {{"title", "Retro"}, {"startTime", now + 70 * 60000}, {"usePmi", false}};
    // From here on ask() and steer() mean this plan, while number is still that of the conference
    // from the constructor. Anna hasn't entered the plan when she ends it, and Ben enters 70
    // minutes early.
    id = anna.rest("post", "/api/quivvel/confmgr/2.0/conference", plan)["data"];
    ben.enter(ask(anna, "get", "")["data"]["conferenceDialNumber"]);
    for (Member* host : {&ben, &anna}) {
        EXPECT_TRUE(may(*host, "/control/terminate"));
        steer([](State&, const Conference& conference) { EXPECT_FALSE(conference.isOver); });
    }
}

TEST_F(RunningConference, theOthersSeeWhatSomebodyHasNoDeviceFor)
{
    ben.enter(number);
    chen.enter(number);
    const std::string path = "/endpoint/" + ben.device + "/syncdata";
    EXPECT_FALSE(may(chen, path, {{"camera", false}}));
    EXPECT_TRUE(may(ben, path, {{"camera", true}})); // nothing new
    EXPECT_TRUE(may(ben, path, {{"camera", false}}));
    json event;
    // Skips the news of people joining. The first other event has to be the camera going off; had
    // the request that changed nothing sent one too, it would come first and show camera as true.
    do {
        event = anna.event("confmgr_endpoint_change");
    } while (event["operation"] == "confmgr_participant_join");
    EXPECT_EQ(event["operation"], "confmgr_endpoint_change_camera");
    EXPECT_EQ(event["endpoint"]["camera"], false);
    EXPECT_EQ(endpoints()[1]["camera"], false);
    EXPECT_EQ(endpoints()[1]["microphone"], true);
}

TEST_F(RunningConference, theLockAndTheLimitKeepPeopleOut)
{
    // Anna is one of the two. Both ways in have to be closed, the call and the seat in the
    // meeting, and while it is locked even her own invitation is refused.
    open({{"participantLimit", 2}});
    anna.control("lock");
    EXPECT_EQ(ben.dial(number), "CONFERENCE_JOIN_FAIL_LOCKED_STATUS");
    EXPECT_EQ(ask(anna, "post", "/participant", {{"participants", {{{"userId", "u-ben"}}}}})["type"],
              "CONFERENCE_JOIN_FAIL_LOCKED_STATUS");
    EXPECT_EQ(ben.sitDown(number)["data"]["error"], 12);
    // An ACK without an accepted call must not slip Ben into the list.
    ben.signal("ACK", number, {{"externalGuid", "7"}});
    EXPECT_EQ(endpoints().size(), 1U);
    anna.control("unlock");
    ben.enter(number);
    EXPECT_EQ(chen.dial(number), "PARTICIPANT_OUT_LIMIT");
    EXPECT_EQ(chen.sitDown(number)["data"]["error"], 9);
}

TEST_F(RunningConference, anEndpointFollowsItsPerson)
{
    ASSERT_EQ(ben.dial(number), "ACCEPTED");
    // This id hides that of the fixture inside the loop, but steer() goes on using the fixture's.
    // With -2 Ben has an endpoint and isn't yet a visitor, so Anna is the only one; with 12 there
    // are two.
    for (const auto& [signal, id, visitors] : {std::tuple("ACK", "-2", 1U), std::tuple("UPDATE", "12", 2U)}) {
        ben.signal(signal, number, {{"externalGuid", id}});
        EXPECT_EQ(ben.event("confmgr_endpoint_change")["endpoint"]["externalGuid"], id);
        // A name from a structured binding can't be captured in C++17, hence the copy under a new
        // name.
        steer([count = visitors](State&, const Conference& conference) {
            EXPECT_EQ(conference.visitors.size(), count) << "who only waits is none";
        });
    }

    // Entering again replaces what his endpoint points to instead of adding a third. Leaving the
    // seat then removes it, without any BYE.
    ben.enter(number); // as after a crash
    EXPECT_EQ(endpoints().size(), 2U);
    EXPECT_EQ(endpoints()[1]["externalGuid"], std::to_string(ben.id));
    ben.meeting.call("meeting.leave", {{{"seat", ben.seat}}});
    EXPECT_EQ(endpoints().size(), 1U);
}

TEST_F(RunningConference, eachBreakOfAConnectionHasItsOwnTime)
{
    // He has a call and no seat, so nothing but the call keeps his endpoint in the list.
    ASSERT_EQ(ben.dial(number), "ACCEPTED");
    ben.signal("ACK", number, {{"externalGuid", "-1"}});
    EXPECT_EQ(endpoints().size(), 2U);
    steer([&](State& state, Conference& conference) {
        std::vector<std::function<void()>> waits;
        // While this stands in, delayed work is collected instead of started, which lets the test
        // run each wait when it likes. The real one is put back before the waits run.
        const auto later = std::exchange(state.later, [&](auto, auto work) { waits.push_back(work); });
        for (auto& [peer, session] : state.sessions) {
            if (session.deviceId == ben.device) {
                // The handlers get a copy that still names the user, while the session itself is
                // already signed out.
                Session broken = session;
                session.userId.clear();
                for (const auto& onSignedOut : state.onSignedOut) {
                    onSignedOut(broken);
                    onSignedOut(broken);
                }
            }
        }
        state.later = later;
        ASSERT_EQ(waits.size(), 2U);
        // The first wait belongs to a break that a second one has overtaken, so it must leave the
        // endpoint alone. The second wait is the one that removes it.
        waits[0]();
        EXPECT_TRUE(conference.endpoint(ben.device));
        waits[1]();
        EXPECT_FALSE(conference.endpoint(ben.device));
    });
}

TEST_F(RunningConference, whenAllConnectionsBreakItWaitsForLonger)
{
    ben.enter(number);
    std::vector<std::chrono::milliseconds> waits;
    // Kept outside the work, because the replacement stays in place while Dora sits down. It
    // writes to the local waits and so has to be taken out again before the test returns.
    decltype(State::later) later;
    steer([&](State& state, Conference&) {
        later = std::exchange(state.later, [&](auto delay, auto) { waits.push_back(delay); });
        for (auto& [peer, session] : state.sessions) {
            for (const auto& onClosed : state.onClosed) {
                onClosed(session);
            }
        }
        // Two people are in the conference: when the first drops out the wait is 30001 ms, and
        // when nobody is left it is 120001 ms. Chen, who never entered, adds none.
        EXPECT_EQ(waits, (std::vector<std::chrono::milliseconds>{30'001ms, 120'001ms}));
    });
    Member dora(service, "dora");
    dora.sitDown(number);
    steer([&](State& state, Conference&) {
        state.later = later;
        EXPECT_EQ(waits.back(), 30'001ms) << "She sees the empty seats.";
    });
}

TEST_F(RunningConference, whoWasAwayAtItsEndIsSentHome)
{
    ben.enter(number);
    ben.signal("BYE", number);
    steer([](State& state, Conference& conference) { endConference(state, conference, "HOST_END"); });
    // He wasn't there to hear the end, so his UPDATE, which names the conference he means, is
    // answered with it.
    ben.signal("UPDATE", number, {{"externalGuid", std::to_string(ben.id)}, {"conferenceId", id}});
    EXPECT_EQ(ben.event("callmaster_event")["signalBody"]["signalMessage"]["messageCode"], "HOST_END");
}

/// Nobody would see him there.
TEST_F(RunningConference, whoIsRemovedLeavesTheMeetingAsWell)
{
    // Looks in the meeting itself, not in the list of endpoints, as the two can differ.
    const auto isThere = [this](std::uint32_t person) {
        bool found = false;
        service.run([&](State& state) { found = meetingPerson(state, person).has_value(); });
        return found;
    };
    ben.enter(number);
    // With a wrong id on his endpoint, the removal has to find his seat in some other way than by
    // the id he reported. Coming back with the old seat and zak is refused as well.
    ben.signal("UPDATE", number, {{"externalGuid", "7"}}); // not his id
    EXPECT_TRUE(may(anna, "/endpoint/" + ben.device + "/control/disconnect"));
    EXPECT_FALSE(isThere(ben.id));
    const json seat = {{{"number", std::stoll(number)}, {"seat", ben.seat}, {"zak", ben.zak}}};
    EXPECT_EQ(ben.meeting.call("meeting.join", seat)["data"]["error"], 61) << "as after a broken connection";
}

TEST_F(RunningConference, ofTwoClientsOfAnAccountTheLaterOneKeepsTheCall)
{
    ben.enter(number);
    // Held by a pointer so that the test can end this client at a chosen moment. Both have the
    // same device and so compete for one endpoint.
    auto later = std::make_unique<Member>(service, "ben");
    ASSERT_EQ(later->device, ben.device);
    later->enter(number);
    EXPECT_EQ(ben.meeting.event("ended")["reason"], 1);

    // The token and the id are copied first, since reset() leaves nothing to read them from.
    // Signing in with that token takes the place of the later client, so a BYE from the earlier
    // one must not end the call.
    const json byToken = {{"loginType", "TOKEN"}, {"token", later->token}};
    const std::string id = std::to_string(later->id);
    later.reset();
    PlainClient back(service);
    ASSERT_EQ(back.call("login", json::array({byToken}))["type"], "SUCCESS");
    ben.signal("BYE", number);
    EXPECT_EQ(endpoints()[1]["externalGuid"], id);

    ben.sitDown(number); // He was away for so long that he is new to the meeting.
    // Sitting down again gives the earlier client a new id. Reporting it doesn't win the endpoint
    // back: his meeting is ended a second time and the later id stays.
    const json self = ben.meeting.event("state")["self"];
    ben.signal("UPDATE", number, {{"externalGuid", std::to_string(self.get<int>())}});
    EXPECT_EQ(ben.meeting.event("ended")["reason"], 1);
    EXPECT_EQ(endpoints()[1]["externalGuid"], id);
}

TEST_F(RunningConference, whoWaitsIsRemovedOrLetInWhenTheLastHasLeft)
{
    open({{"waitingRoom", true}});
    // The ACK with -2 comes after the seat, as from somebody who is held in the waiting room. A
    // failed ASSERT leaves the lambda, not the test.
    const auto wait = [this](Member& who) {
        ASSERT_EQ(who.dial(number), "ACCEPTED");
        who.sitDown(number);
        who.signal("ACK", number, {{"externalGuid", "-2"}});
    };
    wait(ben);
    EXPECT_EQ(ben.meeting.event("state")["phase"], "waitingRoom");
    EXPECT_TRUE(may(anna, "/endpoint/" + ben.device + "/control/disconnect"));
    EXPECT_EQ(ben.meeting.event("ended")["reason"], 1);

    wait(chen);
    json state = chen.meeting.event("state");
    EXPECT_EQ(state["phase"], "waitingRoom");
    anna.signal("BYE", number);
    anna.meeting.call("meeting.leave", {{{"seat", anna.seat}}});
    // More than one state may arrive before he is let in, so those that still say waitingRoom are
    // passed over.
    while (state["phase"] == "waitingRoom") {
        state = chen.meeting.event("state");
    }
    EXPECT_EQ(state["phase"], "in");
}

TEST_F(RunningConference, equipmentIsCalledAndRemovedThroughTheController)
{
    // The invitation comes before there is a controller; the command to call the device reaches
    // Anna once she has become one.
    invite({{"type", "ENDPOINT"}, {"deviceId", "e-pier"}});
    EXPECT_TRUE(may(anna, "/endpoint/" + anna.device + "/turnascontroller"));
    const json call = anna.event("callmaster_ctrl_cmd");
    EXPECT_EQ(call["h323Device"]["deviceName"], "Pier 4 camera");
    std::uint32_t device = 0;
    std::uint32_t caller = 0;
    // Puts two people into the meeting by hand, as the called device and an unknown caller would
    // appear there.
    service.run([&](State& state) {
        device = addMeetingPerson(state, std::stoll(number), "Pier 4 camera");
        caller = addMeetingPerson(state, std::stoll(number), "Caller");
    });
    // The cmdId ties the answer to the command, and retData says which person in the meeting is
    // the device e-pier.
    anna.queue("MQ_CALLMASTER_CMD_RESP", {{"cmdId", call["cmdId"]}, {"retCode", "OK"}, {"retData", device}});
    const auto report = [&](const char* event) {
        const json fields = {{"sdkUserId", caller}, {"deviceName", "Caller"}, {"h323User", true}};
        anna.queue("MQ_CALLMASTER_DEVICE_EVENT", {{"params", {{"event", event}, {"params", fields}}}});
    };
    // Reported twice, the caller still counts once: Anna, the device and the caller make three.
    report("JOIN");
    report("JOIN");
    ASSERT_EQ(endpoints().size(), 3U);
    EXPECT_EQ(endpoints()[1]["deviceId"], "e-pier");
    EXPECT_EQ(endpoints()[2]["endpointType"], "H323_SIP");

    EXPECT_TRUE(may(anna, "/endpoint/e-pier/control/disconnect"));
    EXPECT_EQ(anna.event("ctrl_cmd_hang_up_h323")["sdkUserId"], std::to_string(device));
    anna.control("remove", device);
    anna.control("remove", caller);
    report("LEAVE");
    EXPECT_EQ(endpoints().size(), 1U);

    invite({{"type", "ENDPOINT"}, {"deviceId", "e-pier"}});
    anna.queue("MQ_CALLMASTER_CMD_RESP",
               {{"cmdId", anna.event("callmaster_ctrl_cmd")["cmdId"]}, {"retCode", "FAILED"}});
    EXPECT_EQ(anna.event("confmgr_participant_request")["participant"]["deviceId"], "e-pier");
}

TEST_F(RunningConference, aBusyInviteeGetsAnEventAndMayDenyHimself)
{
    // Ben's own conference, opened without open(), so that id remains Anna's. Being in it, he gets
    // the invitation as an event and turns it down by a request instead of an ERROR signal.
    ben.rest("post", "/api/quivvel/confmgr/2.0/conference", {{"immediate", true}});
    ben.enter(ben.event("confmgr_invitation")["conferenceDialNumber"]);
    invite({{"type", "USER"}, {"userId", "u-ben"}});
    EXPECT_EQ(ben.event("confmgr_invitation")["confId"], id);
    EXPECT_FALSE(may(ben, "/participant/u-anna/deny"));
    EXPECT_TRUE(may(ben, "/participant/u-ben/deny"));
    EXPECT_EQ(anna.event("confmgr_participant_request")["participant"]["userId"], "u-ben");
}

TEST_F(RunningConference, oneSharesAtATime)
{
    ben.enter(number);
    const auto share = [&](Member& who, const char* on) {
        return may(who, "/endpoint/" + who.device + "/contentshare?contentshare=" + on);
    };
    // Leave to share goes to one at a time: Anna is refused until Ben gives his back.
    EXPECT_TRUE(share(ben, "1"));
    EXPECT_FALSE(share(anna, "1"));
    EXPECT_TRUE(share(ben, "0"));
    EXPECT_TRUE(share(anna, "1"));

    // Who may share and doesn't begin holds up nobody for good; who has begun does until he ends it.
    steer([this](State&, Conference& conference) { conference.endpoint(anna.device)->mayShareUntil = 1; });
    // Really begins to share, whereas share() asks for leave. With mayShareUntil at 1 Anna's leave
    // has run out, so Ben can begin; she then has to end his sharing as the host before she can
    // begin.
    const auto begin = [](Member& who) { return who.meeting.call("meeting.set", {{{"sharing", true}}})["type"]; };
    EXPECT_EQ(begin(ben), "SUCCESS");
    EXPECT_EQ(begin(anna), "NO_PERMISSION");
    EXPECT_FALSE(share(anna, "1"));
    EXPECT_TRUE(may(anna, "/endpoint/" + ben.device + "/contentshare?contentshare=0"));
    EXPECT_EQ(begin(anna), "SUCCESS");
}

TEST_F(RunningConference, whoComesLateGetsTheCheckInAndTheLayout)
{
    EXPECT_TRUE(may(anna, "/control/sign", {{"signConfig", {{"signing", true}, {"duration", 60}}}}));
    steer([](State& state, Conference& conference) { pushLayout(state, conference, {{"width", 16}}); });
    ben.enter(number);
    const json checkIn = ben.event("confmgr_conference_sign");
    // The duration is given in seconds and the times are in milliseconds: 60 becomes 60000.
    EXPECT_EQ(checkIn["signEndAt"].get<std::int64_t>() - checkIn["signCreatedAt"].get<std::int64_t>(), 60000);
    EXPECT_EQ(ben.event("confmgr_conference_change_layout")["screen"]["conferenceId"], id);

    // The check-in is known by the time it was created, so that number is part of the path. Ben
    // may answer for his own device, not for Anna's, and no longer once it was ended.
    const std::string result = "/control/sign/" + checkIn["signCreatedAt"].dump() + "/result";
    EXPECT_FALSE(may(ben, result, {{"externalDeviceId", anna.device}, {"result", true}}));
    EXPECT_TRUE(may(ben, result, {{"externalDeviceId", ben.device}, {"result", true}}));
    EXPECT_EQ(ask(anna, "put", "/control/sign", {{"signConfig", {{"signing", false}}}})["data"]["results"],
              json({{ben.device, true}}));
    EXPECT_EQ(ben.event("confmgr_conference_sign")["signing"], false);
    EXPECT_FALSE(may(ben, result, {{"externalDeviceId", ben.device}, {"result", true}}));
    steer([](State& state, Conference& conference) { pushLayout(state, conference, nullptr); });
    EXPECT_FALSE(ben.event("confmgr_conference_change_layout").contains("screen"));
}

TEST_F(RunningConference, theReminderComesBeforeEachEnd)
{
    open({{"duration", 120000}});
    const json first = anna.event("confmgr_terminate_mention");
    EXPECT_EQ(first["confId"], id);
    const std::string answer = "/control/extend?minutes=1&refMentionId=" + first["mentionId"].get<std::string>();
    // An extension that names the reminder counts once: the first makes 120000 into 180000, and
    // the second succeeds but adds nothing. Without a reminder named, another minute is added,
    // giving 240000.
    EXPECT_TRUE(may(anna, answer));
    EXPECT_TRUE(may(anna, answer)); // as a co-host, who was asked the same
    EXPECT_EQ(ask(anna, "get", "")["data"]["duration"], 180000);
    EXPECT_NE(anna.event("confmgr_terminate_mention")["mentionId"], first["mentionId"]);
    EXPECT_TRUE(may(anna, "/control/extend?minutes=1"));
    EXPECT_EQ(ask(anna, "get", "")["data"]["duration"], 240000);
}

TEST_F(RunningConference, itEndsWhenItsTimeIsUp)
{
    steer([](State& state, Conference& conference) {
        // Counted from the start, this length puts the end one second from now. The plan is
        // changed directly, so watchEnd() has to be called to take note of it.
        conference.plan["duration"] = state.tick() + 1000 - conference.start();
        watchEnd(state, conference);
    });
    EXPECT_EQ(anna.event("callmaster_event")["signalBody"]["signalMessage"]["messageCode"], "CONFERENCE_TIME_UP");
    EXPECT_EQ(anna.event("confmgr_terminated_success")["confId"], id);
}

TEST_F(RunningConference, aGuestIsNotItsHostAndDoesNotPassItsWaitingRoom)
{
    ben.zak.clear(); // Nobody knows him.
    for (const bool hasWaitingRoom : {false, true}) {
        // The bool counts as 0 or 1, so the two meetings get the numbers 700 and 701. They are
        // planned in the meeting part directly, without a conference.
        const std::int64_t planned = 700 + hasWaitingRoom;
        service.run([&](State& state) { planMeeting(state, {planned, "", "u-anna", false, hasWaitingRoom}); });
        ben.sitDown(std::to_string(planned));
        const json state = ben.meeting.event("state");
        EXPECT_EQ(state["phase"], hasWaitingRoom ? "waitingForHost" : "in");
        service.run([&](State& known) { EXPECT_FALSE(meetingPerson(known, state["self"])->isHost); });
    }
}
