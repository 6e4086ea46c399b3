/*
 * Plays calls through an SDK object from dialling or ringing to their end, with recorders in place
 * of the server, the media engine and the application. A step feeds in a signal, an engine report
 * or a command; then sent() gives what went to the server, asked() what the engine was told and
 * heard() what the application was notified of. Reading one of these also empties it, and forget()
 * drops what has gathered, so the order of steps and reads decides what an expectation sees. The
 * tests share callId, under which the simulated server answers, and lastSignal, the newest signal
 * sent.
 */
#include "conf_state.h"
#include "controltest.h"

#include <spdlog/sinks/ostream_sink.h>

using namespace QORCLOUD;
using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

// An event and its code, joined by a blank as heard() shows them. It is expected where no closer
// reason is known, such as a refusal with the code X or an engine failure with an empty reason.
constexpr char FAILED[] = "internal_exception_in_meeting CONFSDK_JOIN_MEETING_FAILED";
constexpr char LIST[] = "confControlendpoints";

// Body of a BYE with the server's reason. Without it the application hears UNKONWN_END, as the
// case "ended" shows.
nlohmann::json because(const char* code)
{
    return {{"signalMessage", {{"messageCode", code}}}};
}

TEST_F(Calls, theDeviceRegistersAndACallBeforeThatFails)
{
    // Stopping and setting the transport again gives an SDK that has not registered yet. Dialling
    // must then fail at once and leave no INVITE waiting, which is why REGISTER stands alone
    // below.
    sdk->stop();
    sdk->setQorTrans(&trans);
    forget();
    dial();
    EXPECT_THAT(heard(), ElementsAre(FAILED, "onCallEnd"));

    push("d1/devicemgr_event", REGISTRATION);
    EXPECT_THAT(sent(), ElementsAre("REGISTER"));
    // The simulated answers have to carry this id; one under a different callId is taken to belong
    // to another call.
    callId = lastSignal["signalHeader"]["callId"];
    // A random UUID: the version digit is 4 and the variant digit lies between 8 and b.
    EXPECT_THAT(callId, testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
    // The id is random, so it is removed before the rest is compared as text. The JSON library
    // sorts the keys, hence signalBody comes before startLine.
    lastSignal["signalHeader"].erase("callId");
    EXPECT_EQ(lastSignal.dump(), R"({"signalBody":{"SdpParameters":{}},"signalHeader":{"contact":{},)"
                                 R"("cseq":"123456789 REGISTER","from":{"dialNumber":"4711"},"to":{}},)"
                                 R"("startLine":{"command":"REGISTER"}})");
    forget();
    // This refusal of a REGISTER counts as success: the application hears callsignal_ok and the
    // next dial reaches the server.
    refuse("already there", "REGISTER");
    EXPECT_THAT(heard(), ElementsAre("callsignal_ok"));
    dial();
    EXPECT_THAT(sent(), ElementsAre("INVITE"));
}

TEST_F(Calls, aCallIsPlacedAndLeft)
{
    // A guest's name is sent ahead of the INVITE. The quotation mark in the passcode shows that it
    // survives the way through JSON, both to the server and to the engine.
    wire.isGuest = true;
    dial({{"conferenceDialNumber", "100"}, {"passcode", "12\"34"}, {"dispname", "Guest"}, {"extension", "x"}});
    EXPECT_THAT(sent(), ElementsAre("confUpdateGuestName", "devicemgr_extension", "INVITE"));
    EXPECT_EQ(lastSignal["signalBody"], (json{{"joinPassword", "12\"34"}, {"deviceName", "Guest"}, {"force", false}}));
    EXPECT_EQ(lastSignal["signalHeader"]["to"]["dialNumber"], "100");
    EXPECT_EQ(sdk->getDispName(), "Guest") << "not as he was called the last time";
    EXPECT_TRUE(sdk->isRunning());

    accept();
    EXPECT_THAT(asked(), ElementsAre("join 9100 with 12\"34"));
    engine.isHost = true;
    // 4000000000 is greater than 2147483647, the largest signed 32-bit number, so the ACK is right
    // only if the id is not squeezed into an int.
    connect("4000000000");
    EXPECT_THAT(sent(), ElementsAre("ACK 4000000000", LIST, "turnascontroller"));
    EXPECT_EQ(lastSignal["signalHeader"]["cseq"], "123456789 ACK");
    EXPECT_EQ(lastSignal["signalHeader"]["callId"], callId);
    EXPECT_THAT(heard(), ElementsAre("onCallPrepare", "onCallConnected"));

    dial({{"conferenceDialNumber", "200"}}); // changes nothing
    // The engine has made this user the host, so ENDCONF ends the meeting for everybody
    // (endMeeting) instead of just leaving it. The BYE still goes to 100, which shows that the
    // dial to 200 left the call's data alone.
    sdk->sendCommand(CONF::ENDCONF, "");
    EXPECT_THAT(sent(), ElementsAre("BYE"));
    EXPECT_EQ(lastSignal["signalHeader"]["to"]["dialNumber"], "100");
    EXPECT_THAT(asked(), ElementsAre("endMeeting"));
    endMeeting();
    EXPECT_THAT(heard(), ElementsAre("onCallEnd"));
    EXPECT_FALSE(sdk->isRunning());
}

TEST_F(Calls, aCallIsTaken)
{
    ring();
    EXPECT_EQ(application.lines().back(),
              R"(notify 0/confmanager_event [{"conferenceDialNumber":"100","conferenceId":"c1","dispname":"Anna",)"
              R"("event":"confsdknotify_recv_invite","externalDialNumber":"9100","sdpParameters":{},)"
              R"("title":"Budget"}])");
    EXPECT_FALSE(sdk->isRunning());
    // Dialling without a number takes the ringing call. The meeting to join, 9100, comes from the
    // invitation.
    dial(json::object());
    EXPECT_THAT(asked(), ElementsAre("join 9100"));
    // The engine reports the wait for the host in two ways, but the server must get one answer.
    // Its -1 stands in place of an engine id, which does not exist before the meeting has
    // connected.
    engine.report("onCallStatusChanged", R"({"status":"MEETING_STATUS_WAITINGFORHOST"})");
    engine.report("WaitingForHost", "{}");
    EXPECT_THAT(sent(), ElementsAre("ACCEPTED -1"));
    EXPECT_EQ(lastSignal["signalHeader"]["cseq"], "123456789 INVITE");

    connect(); // the host has come before the ACK
    // The server knows this user as -1, so an UPDATE has to hand in the real id 1.
    signal("ACK");
    EXPECT_THAT(sent(), ElementsAre(LIST, "UPDATE 1"));
    forget();
    signal("BYE", because("HOST_END"));
    EXPECT_THAT(heard(), ElementsAre("event_reason HOST_END", "onCallEnd"));
}

TEST_F(Calls, answersWithABodyOfTheirOwnLeaveTheCallAsItIs)
{
    ring();
    // The state machine is touched inside the gate, as elsewhere in these tests, so that no other
    // event runs in between.
    sdk->runInGate([&] {
        // The bodies given here replace the one built from the call, while the header, with the
        // party and the cseq of the INVITE, still comes from the ringing call.
        sdk->machine->server.callserver_unregister();
        sdk->machine->server.wqsdk_callserver_ack({{"externalGuid", "a"}});
        sdk->machine->server.wqsdk_callserver_accepted({{"externalGuid", "b"}});
    });
    EXPECT_THAT(sent(), ElementsAre("UNREGISTER", "ACK a", "ACCEPTED b"));
    EXPECT_EQ(lastSignal["signalHeader"]["to"],
              (json{{"dialNumber", "100"}, {"deviceId", "d1"}, {"deviceType", "PC"}}));
    EXPECT_EQ(lastSignal["signalHeader"]["cseq"], "123456789 INVITE");
}

TEST_F(Calls, theServerKeepsTheUserInItsLobbyAndMovesHim)
{
    dial();
    // A number that contains LOBBY is no meeting to join: the engine is not asked, and the ACK
    // carries -3 in place of an id.
    accept("x-LOBBY-1");
    EXPECT_THAT(sent(), ElementsAre("INVITE", "ACK -3"));
    signal("CANCEL", {{"conferenceId", ""}}); // of another call
    // An empty conferenceId does not stop an UPDATE, though it stops the CANCEL above. The user is
    // moved out of the lobby to 9100, and the OK waits for the engine id 1.
    signal("UPDATE", {{"externalDialNumber", "9100"}, {"conferenceId", ""}});
    connect();
    EXPECT_THAT(sent(), ElementsAre("OK 1", LIST));
    EXPECT_THAT(heard(), ElementsAre("WaitingForHost", "onCallUpdateToNormal", "onCallConnected"));

    // In a running meeting a move takes two steps: the engine is told to leave, and 9200 is joined
    // only when it has reported the end. No onCallEnd may be heard, since for the application the
    // call goes on.
    signal("UPDATE", {{"externalDialNumber", "9200"}});
    EXPECT_THAT(asked(), ElementsAre("join 9100", "leave"));
    endMeeting();
    EXPECT_THAT(asked(), ElementsAre("join 9200"));
    connect("7");
    EXPECT_THAT(sent(), ElementsAre("UPDATE 7", LIST));
    EXPECT_THAT(heard(), ElementsAre("onCallUpdateToNormal", "onCallConnected"));
}

TEST_F(Calls, whoIsMovedLeavesThePeopleOfTheFormerMeetingBehind)
{
    enter();
    signal("UPDATE", {{"externalDialNumber", "9200"}});
    asked();
    endMeeting();
    connect(); // under the same id, and somebody else has Ben's
    // Ids are given anew in each meeting. The own device is entered again under 1, while d2 must
    // be forgotten, or its old id 2 would point to a stranger.
    EXPECT_EQ(sdk->getAvUseridFromDeviceID("d1"), "1");
    EXPECT_EQ(sdk->getAvUseridFromDeviceID("d2"), "");
}

TEST_F(Calls, aTakenCallWhoseMeetingIsNeverNamedEnds)
{
    ring("");
    // The timeout has to be 0 before dial(), because the wait for the meeting's number starts
    // there. The invitation named none, so the call is accepted with 0 and then closed with ERROR
    // 503.
    sdk->runInGate([&] { sdk->machine->callTimeout = 0ms; });
    dial();
    EXPECT_TRUE(application.restOf("av onCallEnd"));
    EXPECT_THAT(sent(), ElementsAre("ACCEPTED 0", "ERROR 503"));
    EXPECT_FALSE(sdk->isRunning());
}

// Brings a call into a state, ends it in one way and compares the three records; a row reads name,
// state, end, sent, asked, heard. The rows share one SDK, so whatever a call leaves behind would
// show in the next row.
TEST_F(Calls, everyCallEndsOnceAndLeavesNothingBehind)
{
    using Step = std::function<void()>;
    const Step dialling = [&] { dial(); };
    const Step joining = [&] { dial(), accept(); };
    const Step inLobby = [&] { dial(), accept("LOBBY"); };
    const Step ringing = [&] { ring(); };
    const Step taking = [&] { ring(), dial(); };
    const Step taken = [&] { ring(), dial(), connect(); };
    const Step inside = [&] { enter(); };
    const Step hosting = [&] { enter(true); };
    const auto command = [&](const char* type) -> Step { return [this, type] { sdk->sendCommand(type, ""); }; };
    const auto bye = [&](const json& body) -> Step { return [this, body] { signal("BYE", body); }; };
    const auto failure = [&](const char* reason) -> Step {
        return [this, reason] { engine.report("onCallFailed", json{{"reason", reason}}.dump()); };
    };
    const Step leave = command(CONF::LEAVECONF);
    const Step cancel = [&] { signal("CANCEL"); };
    const Step silence = [&] {
        // The timeout is 0 just while the timer is armed and is then set back, so that the calls
        // of later rows keep their usual time. Doing it in one gate entry keeps other events from
        // seeing the 0.
        sdk->runInGate([&] {
            const auto usual = std::exchange(sdk->machine->callTimeout, 0ms);
            sdk->machine->arm_timeout();
            sdk->machine->callTimeout = usual;
        });
        application.restOf("av onCallEnd");
    };
    const std::string internal = "internal_exception_in_meeting ";
    const std::string refused = "exception_in_meeting CONFERENCE_JOIN_FAIL_";

    // clang-format off
    const struct { const char* name; Step before; Step end; Lines sent; Lines asked; Lines heard; } cases[] = {
        {"left while dialling", dialling, leave, {}, {}, {"onCallEnd"}},
        {"left while joining", joining, leave, {}, {"leave"}, {"onCallEnd"}},
        {"left in the lobby", inLobby, leave, {"BYE"}, {}, {"onCallEnd"}},
        {"left while taking", taking, leave, {"ERROR 603"}, {"leave"}, {"onCallEnd"}},
        {"left before the ACK", taken, leave, {"BYE"}, {"leave"}, {"onCallEnd"}},
        {"declined", ringing, command(CONF::REJECTCONF), {"ERROR 603"}, {}, {}},
        {"cancelled", ringing, cancel, {"ERROR 487"}, {}, {"canceled"}},
        {"signed out", ringing, [] { receive({{"msg", "connect_closed"}, {"type", "SUCCESS"}}); }, {}, {}, {"canceled"}},
        {"cancelled late", taking, cancel, {}, {"leave"}, {"canceled", "onCallEnd"}},
        {"no answer", dialling, silence, {"ERROR 603"}, {}, {internal + "CONFSDK_NO_ACCEPTED", "onCallEnd"}},
        {"no engine", joining, silence, {"ERROR 503"}, {"leave"}, {internal + "CONFSDK_TIMEOUT_ON_JOIN", "onCallEnd"}},
        {"no ACK", taken, silence, {"BYE"}, {"leave"}, {internal + "CONFSDK_NO_ACCEPTED", "onCallEnd"}},
        {"no passcode", dialling, [&] { refuse("CONFERENCE_JOIN_FAIL_MISSING_PASSCODE"); }, {}, {},
         {refused + "MISSING_PASSCODE", "need_passcode"}},
        {"refused without a word", dialling, [&] { refuse(""); }, {}, {}, {FAILED, "onCallEnd"}},
        {"refused while joining", joining, [&] { refuse("X"); }, {}, {"leave"}, {FAILED, "onCallEnd"}},
        {"the yes is refused", taken, [&] { refuse("X", "ACCEPTED"); }, {}, {"leave"},
         {internal + "conf_exception_03", "onCallEnd"}},
        {"the engine refuses", dialling, [&] { engine.joinResult = 1004, accept(); }, {"ERROR 603"}, {"join 9100"},
         {"onCallPrepare", FAILED, "onCallEnd"}},
        {"the engine's passcode", joining, failure("MEETING_FAIL_PASSWORD_ERR"), {"ERROR 503"}, {"leave"},
         {refused + "INVALID_PASSCODE", "onCallFailed"}},
        {"locked", taking, failure("MEETING_FAIL_CONFLOCKED"), {"ERROR 503"}, {},
         {internal + "CONFSDK_JOIN_FAIL_LOCKED_STATUS", "onCallFailed"}},
        {"failed without a word", joining, failure(""), {"ERROR 503"}, {}, {FAILED, "onCallFailed"}},
        {"ended", inside, bye(json::object()), {}, {"leave"}, {"event_reason UNKONWN_END", "onCallEnd"}},
        {"ended for a host", hosting, bye(because("HOST_END")), {}, {"endMeeting"},
         {"event_reason HOST_END", "onCallEnd"}},
        {"a host is removed", hosting, bye(because("HOST_DISCONNECT")), {}, {"leave"},
         {"event_reason HOST_DISCONNECT", "onCallEnd"}},
        {"removed in the engine first", inside,
         [&] { endMeeting("EndMeetingReason_KickByHost"), signal("BYE", because("HOST_DISCONNECT")); }, {"BYE"}, {},
         {"onCallEnd", "event_reason EndMeetingReason_KickByHost"}},
        {"ended in the engine first", inside,
         [&] { endMeeting("EndMeetingReason_EndByHost"), signal("BYE", because("SCHEDULE_END")); }, {"BYE"}, {},
         {"onCallEnd", "event_reason SCHEDULE_END"}},
        {"ended in the engine alone", inside,
         [&] {
             // When the engine ends a meeting, the reason waits for the server's BYE, whose
             // SCHEDULE_END in the row above wins over EndByHost. With no time to wait, the
             // engine's reason is translated to HOST_END. Nothing here sets the value back, and
             // the row is the last one.
             sdk->runInGate([&] { sdk->machine->byeTimeout = 0ms; });
             endMeeting("EndMeetingReason_EndByHost");
             application.restOf("notify confsdknotify_event_reason");
         }, {"BYE"}, {}, {"onCallEnd", "event_reason HOST_END"}},
    };
    // clang-format on
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        // Earlier rows may have left 1004 as the join result or made the user a host.
        engine.joinResult = 0;
        engine.isHost = false;
        // The connection was closed in the row before, and one row even signs out, so each row
        // registers again.
        registerDevice();
        each.before();
        receive({{"msg", "connect_closed"}}); // the requests of the meeting wait no longer
        forget();
        each.end();
        EXPECT_EQ(sent(), each.sent);
        EXPECT_EQ(asked(), each.asked);
        bool isLeaving = false;
        // After a leave the machine waits for the engine's own report. It is supplied only if
        // awaited, and before heard() is read, so that the closing onCallEnd is among the lines.
        sdk->runInGate([&] { isLeaving = sdk->machine->meeting.isLeaving(); });
        if (isLeaving) {
            endMeeting();
        }
        EXPECT_EQ(heard(), each.heard);
        EXPECT_FALSE(sdk->isRunning());
        // A timer left running could fire into the next call.
        EXPECT_TRUE(sdk->timers.empty());
    }
}

TEST_F(Calls, theEndOfOneCallNeverTouchesTheNext)
{
    enter();
    const auto former = callId;
    sdk->sendCommand(CONF::LEAVECONF, "");
    dial({{"conferenceDialNumber", "200"}});
    EXPECT_THAT(sent(), ElementsAre("BYE", "INVITE"));
    // The new dial gave no passcode, so none may be carried over from the former call.
    EXPECT_EQ(lastSignal["signalBody"]["joinPassword"], "");

    // This answer bears the former call's id and must be ignored; otherwise the engine would be
    // sent to the meeting "late".
    const auto current = std::exchange(callId, former);
    accept("late");
    callId = current;
    registerDevice(); // a reconnection
    // The former meeting has not ended in the engine yet, so joining 9200 has to wait. The two
    // reports that follow still belong to the old meeting, and therefore no ACK goes out.
    accept("9200");
    connect("5");
    engine.report("onUserLeft", R"({"userid":"2"})");
    EXPECT_THAT(sent(), ElementsAre("REGISTER"));
    heard();

    // The meeting was ended by its host before the UI thread got to leaving it.
    endMeeting("EndMeetingReason_KickByHost");
    EXPECT_THAT(asked(), ElementsAre("join 9200", "login anna-media secret"));
    connect("6");
    // c0 is not the current conference, so this BYE must not end the call.
    signal("BYE", {{"conferenceId", "c0"}});
    EXPECT_THAT(sent(), ElementsAre("ACK 6", LIST));
    EXPECT_THAT(heard(), ElementsAre("onCallConnected"));
    // A broken network is passed on under the engine's own name, with no BYE from the server.
    endMeeting("EndMeetingReason_NetworkBroken");
    EXPECT_THAT(heard(), ElementsAre("onCallEnd", "event_reason EndMeetingReason_NetworkBroken"));
}

TEST_F(Calls, dialingWhileAnotherConferenceRingsDeclinesIt)
{
    ring();
    signal("CANCEL", {{"conferenceId", "c0"}});
    // The ERROR 603 below proves that the CANCEL for c0 left the invitation ringing: a cancelled
    // one would have had nothing to decline.
    forget();
    dial({{"conferenceDialNumber", "200"}});
    EXPECT_THAT(sent(), ElementsAre("ERROR 603", "INVITE"));
    EXPECT_EQ(lastSignal["signalHeader"]["to"]["dialNumber"], "200");
    EXPECT_THAT(heard(), ElementsAre("canceled"));
}

// The listener dials from within the notification, so the failed call must be put away before the
// application hears of it, or the new INVITE would be lost as a second dial in a running call.
TEST_F(Calls, aConflictNamesTheOtherConferenceAndAListenerMayDialAgainAtOnce)
{
    struct Retrier : Application
    {
        void onCtrlNotify(const std::string& type, const std::string& data) override
        {
            add(data);
            if (type == CONFNOTIFY::EXCEPTION_IN_MEETING) {
                getConfContext()->sendCommand(CONF::STARTCONF, R"({"conferenceDialNumber":"100","force":true})");
            }
        }
    } retrier;
    dial();
    sdk->setConfListener(&retrier);
    refuse("CONFERENCE_ADHOC_CONFLICT", "INVITE", json::array({{{"conferenceId", "c7"}}}));
    // The retrier dies with this test, before the SDK of the fixture, so it must not stay
    // registered.
    sdk->setConfListener(&application);
    EXPECT_THAT(retrier.lines(), ElementsAre(HasSubstr(R"({"confid":"c7","errMsg":"The meeting room has)")));
    EXPECT_THAT(sent(), ElementsAre("INVITE", "INVITE"));
    EXPECT_EQ(lastSignal["signalBody"]["force"], true);
}

TEST_F(Calls, whatFoundNoConnectionLeavesAfterTheReconnection)
{
    dial();
    accept();
    wire.isConnected = false;
    connect();
    wire.isConnected = true;
    // Drops what was recorded while the connection was down, so that ACK and the list below are
    // known to have left after REGISTER.
    sent();
    registerDevice();
    EXPECT_THAT(sent(), ElementsAre("REGISTER", "ACK 1", LIST));

    // Of two requests for the list, only the application's failure is its business.
    sdk->setMediaServiceUIType("CUSTOMIZE");
    // The empty confid is filled in with that of the running conference, c1, as the reply shows.
    sdk->sendCommand(LIST, R"({"confid":""})");
    application.clear();
    receive({{"msg", "connect_closed"}});
    EXPECT_EQ(replyTo(LIST)["reqdata"], R"({"confid":"c1"})");
    EXPECT_EQ(application.lines().size(), 1u);
}

TEST_F(Calls, unreadableSignalsChangeNothing)
{
    // Each signal here has a value of the wrong type, such as a number for a string. It must be
    // dropped whole, without ending or changing the call.
    signal("INVITE", {{"externalDialNumber", 5}});
    push("d1/callmaster_event", {{"startLine", 1}});
    dial();
    accept(5);
    EXPECT_THAT(heard(), IsEmpty());
    // The wait for an answer goes on after the unreadable one, so the call can still time out.
    EXPECT_FALSE(sdk->timers.empty());
    accept();
    connect();
    signal("UPDATE", {{"externalDialNumber", nullptr}});
    signal("BYE", {{"conferenceId", 1}});
    EXPECT_THAT(heard(), ElementsAre("onCallPrepare", "onCallConnected"));
    EXPECT_TRUE(sdk->isRunning());
}

TEST_F(Calls, stoppingInACallSaysGoodbyeAndEndsEveryTimer)
{
    enter();
    // Stopping does not wait for the engine to leave: it is cleaned up directly, and the
    // application hears no onCallEnd.
    sdk->stop();
    EXPECT_THAT(sent(), ElementsAre("BYE"));
    EXPECT_THAT(asked(), ElementsAre("cleanup"));
    EXPECT_THAT(heard(), IsEmpty());
    EXPECT_TRUE(sdk->timers.empty());
}

TEST_F(Calls, noSecretIsLogged)
{
    std::ostringstream log;
    const auto usual = getQorLoggerInstance();
    const auto logger = std::make_shared<spdlog::logger>("test", std::make_shared<spdlog::sinks::ostream_sink_mt>(log));
    // At trace level no message is filtered out, so the check covers the most talkative output.
    logger->set_level(spdlog::level::trace);
    setQorLoggerInstance(logger);

    push("d1/devicemgr_event", with(REGISTRATION, "qvPassword", "SECRET"));
    signal("INVITE", {{"passcode", "SECRET"}, {"grpcInfo", {{"loginToken", "SECRET"}}}});
    engine.isHost = true;
    dial({{"conferenceDialNumber", "100"}, {"passcode", "SECRET"}, {"zak", "SECRET"}});
    accept();
    connect();
    engine.report("onUserJoin", R"({"userid":"3","isPurePhoneUser":true})");
    // One command with a number and one without, so that both ways through the command meet the
    // passcode.
    sdk->sendCommand(CONF::JOIN, R"({"dialnumber":"100","passcode":"SECRET"})");
    sdk->sendCommand(CONF::JOIN, R"({"passcode":"SECRET"})");
    sdk->stop();
    // Set back after stop(), whose messages belong to the check, and before the stream it writes
    // to goes out of scope.
    setQorLoggerInstance(usual);
    // Finding joinPassword proves that the INVITE was logged; an empty log would pass the second
    // condition for nothing.
    EXPECT_THAT(log.str(), testing::AllOf(HasSubstr("joinPassword"), Not(HasSubstr("SECRET"))));
}

} // namespace
