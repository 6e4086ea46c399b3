/*
 * Plays whole meetings through the engine against the local service: joining, leaving, hosting,
 * broken connections, room devices and calls from several threads. An engine call that returns 0
 * has only been accepted; its effect comes later, so the tests wait for a note with expect or poll
 * the engine's state with deliverUntil. Notes are taken before a step whose own notes matter,
 * since older ones would satisfy the next wait. Both sides meet in the user ids, which are text
 * for the engine and numbers for the service's state.
 */
#include "enginetest.h"

#include <thread>

using testing::ElementsAre;
using testing::UnorderedElementsAre;

namespace {

// The engine joins by text, while the functions on State take the number itself.
const std::string MEETING = std::to_string(NUMBER);

class Meeting : public EngineTest
{
protected:
    /// Somebody whom the service plays.
    std::string add(const std::string& name)
    {
        std::uint32_t id = 0;
        steer([&](State& state) { id = addMeetingPerson(state, NUMBER, name); });
        const std::string text = std::to_string(id);
        // The service knows the person at once, but the engine only after a report has been
        // delivered. Waiting here lets a test use the returned id in engine calls straight away.
        EXPECT_TRUE(deliverUntil([&] {
            QORCLOUD::_st_AttendeeStatus status;
            return engine.getAttendeeStatusByUserid(status, text) == 0;
        }));
        return text;
    }

    void change(const std::string& person, const char* what, bool on)
    {
        // The string in what picks the property to switch, such as "sharing".
        steer([&](State& state) { setMeetingPerson(state, id(person), what, on); });
    }

    // stoul throws on text that does not begin with a number, so pass ids from add() or myself().
    static std::uint32_t id(const std::string& person) { return static_cast<std::uint32_t>(std::stoul(person)); }

    QORCLOUD::_st_AttendeeStatus status(const std::string& person)
    {
        QORCLOUD::_st_AttendeeStatus status;
        // Fails the test, without stopping it, when the person is unknown. Polling with status()
        // therefore suits changes to somebody who is present, not waiting for an arrival; add()
        // has its own loop for that.
        EXPECT_EQ(engine.getAttendeeStatusByUserid(status, person), 0);
        return status;
    }

    // Gives "0" outside a meeting, so ask only after the join has been told.
    std::string myself() { return std::to_string(engine.getMyUserID()); }
};

} // namespace

TEST_F(Meeting, ofThreeFromBeginningToEnd)
{
    authenticate();
    login("u-anna");
    expect("onLogin");
    notes.take();
    EXPECT_EQ(engine.join(MEETING, "1234", "Anna"), 0);
    expect("onUserAudioStatusChange");
    const std::string anna = myself();
    // ElementsAre fixes the order as well as the content: connected, the own arrival, the
    // microphone, and the audio status last. enter() relies on that last place when it waits and
    // then clears the notes.
    EXPECT_THAT(notes.take(),
                ElementsAre(R"(onCallConnected {"is_host":true,"result":0,"userid":")" + anna + "\"}",
                            R"(onUserJoin {"isAudioMuted":false,"isH323User":false,"isInWaitingRoom":false,)"
                            R"("isInterpreter":false,"isMyself":true,"isPurePhoneUser":false,"isRaiseHand":false,)"
                            R"("isTalking":false,"isVideoOn":true,"participantID":"tarvex","userid":")" +
                                anna + R"(","username":"Anna"})",
                            R"(onComputerMicDeviceChanged {"microphone":true})",
                            R"(onUserAudioStatusChange {"change_list":[{"audio_status":"Audio_UnMuted","userid":")" +
                                anna + R"("}],"result":0})"));

    const std::string ben = add("Ben");
    const std::string chen = add("陈晨");
    std::map<std::string, QORCLOUD::_st_AttendeeStatus> everybody;
    EXPECT_EQ(engine.getAllAttendeeStatus(everybody), 0);
    ASSERT_EQ(everybody.size(), 3u);
    EXPECT_TRUE(everybody[anna].isHost);
    EXPECT_EQ(everybody[chen].name, "陈晨");
    // Drops what the arrivals of Ben and Chen have told, so the waits below see only what follows.
    notes.take();

    // The own microphone and camera
    EXPECT_EQ(engine.muteAudioLocal(), 0);
    EXPECT_EQ(engine.muteVideo(), 0);
    // The video was muted after the audio, so this note also stands for the audio being done, and
    // both are read without further waiting.
    expect(R"(onUserVideoStatusChange {"muted":"Video_Mute","result":0,"userid":")" + anna);
    EXPECT_TRUE(engine.isAudioMuted());
    EXPECT_FALSE(engine.isVideoOn());
    EXPECT_TRUE(engine.canUnMuteBySelf());
    EXPECT_EQ(engine.unmuteAudioLocal(), 0);
    // Polls the state instead of the notes, because an earlier audio note could already match.
    EXPECT_TRUE(deliverUntil([this] { return !engine.isAudioMuted(); }));

    // What a host does to the others
    EXPECT_EQ(engine.muteAudio(ben, true), 0);
    EXPECT_TRUE(deliverUntil([&] { return status(ben).a_mute; }));
    EXPECT_EQ(engine.setCohost(ben), 0);
    expect("onCoHostChangeNotification {\"is_cohost\":true");
    EXPECT_EQ(engine.changeUserName(chen, "Chen", false), 0);
    EXPECT_TRUE(deliverUntil([&] { return status(chen).name == "Chen"; }));
    EXPECT_EQ(engine.muteAudioAll(true), 0);
    // Ben was muted by name before, so Chen is the one who shows that muting all has worked.
    EXPECT_TRUE(deliverUntil([&] { return status(chen).a_mute; }));
    // Ids are checked at the call itself: text that is no number and the id 0 both give -1, and no
    // note is awaited.
    EXPECT_EQ(engine.muteAudio("no number", true), -1);
    EXPECT_EQ(engine.setHost("0"), -1);

    EXPECT_EQ(engine.startAppShare(nullptr), 0);
    expect(R"(onSharingStatus {"result":0,"status":"Sharing_Self_Send_Begin","userid":")" + anna);
    EXPECT_EQ(engine.StopShare(), 0);
    expect(R"(onSharingStatus {"result":0,"status":"Sharing_Self_Send_End","userid":")" + anna);
    EXPECT_NE(engine.admitToMeeting("1"), 0) << "nobody";

    // What the others do
    notes.take();
    change(chen, "sharing", true);
    expect(R"(onSharingStatus {"result":0,"status":"Sharing_View_Other_Sharing","userid":")" + chen);
    EXPECT_EQ(engine.setHost(ben), 0);
    expect(R"(onHostChangeNotification {"new_host_userid":")" + ben);
    // Handing the role to Ben takes effect at once in the engine's answers, while sharing and
    // unmuting oneself stay allowed for a participant.
    EXPECT_FALSE(engine.checkIsHost());
    EXPECT_TRUE(engine.CanStartShare() && engine.IsParticipantsUnmuteSelfAllowed());
    steer([&](State& state) { controlMeetingPerson(state, "mute", id(anna)); });
    steer([&](State& state) { controlMeetingPerson(state, "askUnmute", id(anna)); });
    // The request has no data, hence the space at the end. Being asked does not unmute: the check
    // below still finds the microphone muted.
    expect("onHostRequestStartAudio ");
    EXPECT_TRUE(engine.isAudioMuted());
    steer([&](State& state) { removeMeetingPerson(state, id(chen)); });
    expect(R"(onUserLeft {"userid":")" + chen);

    notes.take();
    steer([](State& state) { endMeeting(state, NUMBER); });
    // onEndReason is the second of the two closing notes, so waiting for it makes sure that
    // onCallEnd is there too.
    expect("onEndReason");
    EXPECT_THAT(notes.take(),
                ElementsAre(R"(onCallEnd {"result":0})", R"(onEndReason {"reason":"EndMeetingReason_EndByHost"})"));
    EXPECT_EQ(engine.getMyUserID(), 0);
    EXPECT_FALSE(engine.canUnMuteBySelf() || engine.CanStartShare());
}

TEST_F(Meeting, joiningAndLeavingQuickly)
{
    enter();
    EXPECT_EQ(engine.join("111", "", "Somebody else"), 9) << "a meeting runs";
    EXPECT_EQ(engine.leave(), 0);
    // Holding the service back puts the leave before any answer to the join, the same in every
    // run. The engine has to end a meeting that it was never told it had entered.
    steer([this](State&) { // the service answers nothing before this is over
        EXPECT_EQ(engine.join(MEETING, "1234", "Anna"), 0);
        EXPECT_EQ(engine.leave(), 0);
    });
    // Nothing is left to leave here, which still returns 0 but must not add a third pair of
    // closing notes.
    EXPECT_EQ(engine.leave(), 0);
    EXPECT_EQ(engine.join(MEETING, "1234", "Anna"), 0);
    EXPECT_EQ(engine.join(MEETING, "1234", "Anna"), 9) << "one is being joined";
    expect("onUserJoin");

    const std::string end = R"(onCallEnd {"result":0})";
    const std::string why = R"(onEndReason {"reason":"EndMeetingReason_None"})";
    std::vector<std::string> told = notes.take();
    // Two leaves give two notes each, the last join gives onCallConnected, and the awaited
    // onUserJoin makes six. How many follow depends on how much one delivery brought, so the
    // comparison stops after five.
    ASSERT_GE(told.size(), 6u);
    told.resize(5);
    EXPECT_THAT(told, ElementsAre(end, why, end, why, testing::StartsWith("onCallConnected")));
    EXPECT_EQ(status(myself()).name, "Anna");
}

TEST_F(Meeting, aJoinThatFails)
{
    steer([](State& state) { planMeeting(state, {NUMBER, "1234", "u-ben"}); });
    authenticate();
    login("u-anna");
    notes.take();
    // An empty number is refused at once with -1. A wrong password is accepted with 0, and the
    // failure comes as a note.
    EXPECT_EQ(engine.join("", "1234", "Anna"), -1);
    EXPECT_EQ(engine.join(MEETING, "wrong", "Anna"), 0);
    expect(R"(onCallFailed {"reason":"MEETING_FAIL_PASSWORD_ERR","result":4})");
    // Returning 0 and not 9 shows that the failed attempt no longer counts as a running join.
    EXPECT_EQ(engine.join(MEETING, "1234", "Anna"), 0);
    expect("onCallConnected");
}

TEST_F(Meeting, thatAsksForARegistration)
{
    const auto plan = [this](bool needsRegistration) {
        steer([=](State& state) { planMeeting(state, {NUMBER, "1234", "u-ben", false, false, needsRegistration}); });
    };
    const auto join = [this] { EXPECT_EQ(engine.join(MEETING, "1234", "Anna"), 0); };
    plan(true);
    authenticate();
    login("u-anna");
    join();
    expect(R"(onCallFailed {"reason":"MEETING_FAIL_REGISTERWEBINAR_DENIED_EMAIL","result":22})");

    // From here on the fixture's engine refers to the released instance. Speak only to next, and
    // do not call login() or enter(), which use engine.
    QORCLOUD::AVSDK_Factory::releaseInstance();
    QORCLOUD::AVSDK& next = create(log);
    next.setNotifier(&notes);
    nlohmann::json parameters = Qor::Json::parse(initParameters());
    parameters["webinar_email"] = "guests@harbour.test";
    next.init(Qor::Json::dump(parameters));
    // The note from authenticate() has not been taken, so a single onSdkReady would match at once;
    // the second is the one from next.
    expect("onSdkReady", 2);
    next.join(MEETING, "1234", "Anna");
    expect("onCallConnected");
    // The last join that the service received is the one from next, and it must carry the address
    // given at init.
    EXPECT_EQ(service.received("meeting.join").back().body[0]["email"], "guests@harbour.test");
}

TEST_F(Meeting, theConnectionBreaksAndComesBack)
{
    enter();
    const std::string anna = myself();
    service.stop();
    expect("onCallReconnecting");
    service.start();
    expect("onCallConnected");
    // Coming back tells only the connection: the person was never gone, so no second onUserJoin
    // may appear.
    EXPECT_THAT(notes.take(), ElementsAre(R"(onCallReconnecting {"result":0})",
                                          R"(onCallConnected {"is_host":true,"result":0,"userid":")" + anna + "\"}"));

    // Left while it is broken: that is the end, whatever comes back.
    service.stop();
    expect("onCallReconnecting");
    notes.take();
    EXPECT_EQ(engine.leave(), 0);
    service.start();
    expect("onEndReason");
    // The leave was called without a connection, so the engine has to hand it in once the service
    // is back.
    EXPECT_TRUE(service.waitFor("meeting.leave"));
    // One more delivery gives a late onCallConnected the chance to show up; the exact list below
    // would then fail.
    MeetingSdk::sharedSDK()->deliverReports();
    EXPECT_THAT(notes.take(),
                ElementsAre(R"(onCallEnd {"result":0})", R"(onEndReason {"reason":"EndMeetingReason_None"})"));
}

TEST_F(Meeting, roomDevices)
{
    enter();
    const auto call = [this](const char* name, const char* address) {
        EXPECT_EQ(engine.callH323device(name, address, "H323", "cmd-1"), 0);
    };
    // Hides the fixture's status() in this test. It builds the expected note: status("Busy") ends
    // in "H323Callout_Busy".
    const auto status = [](const std::string& name) {
        return R"(onH323CalloutStatusNotifyConfSdk {"status":"H323Callout_)" + name + "\"}";
    };
    steer([](State& state) { setRoomDevice(state, "192.0.2.7", 5); });
    // Without a name, the address stands in the note about calling.
    call("", "192.0.2.7");
    expect(status("Busy"));
    EXPECT_THAT(notes.take(), ElementsAre(R"(onH323CalloutStatusNotify {"status":"Calling 192.0.2.7"})", status("Ring"),
                                          status("Busy")));

    EXPECT_NE(engine.cancelCallH323device(), 0) << "nothing to cancel";
    call("Library", "192.0.2.8");
    EXPECT_EQ(engine.cancelCallH323device(), 0);
    call("Harbour Room", "192.0.2.9");
    expect("onUserJoin");
    EXPECT_EQ(notes.count("onUserJoin"), 1);
    // The notes were last taken before the Library call, so the one failure belongs to that
    // cancelled call and the one success to the Harbour Room.
    EXPECT_EQ(notes.count(status("Failed")), 1);
    EXPECT_EQ(notes.count(status("Success")), 1);
    std::map<std::string, QORCLOUD::_st_AttendeeStatus> everybody;
    engine.getAllAttendeeStatus(everybody);
    // Anna is the host and nobody else was added, so the one entry that is not a host is the
    // device.
    const auto device =
        std::find_if(everybody.begin(), everybody.end(), [](const auto& entry) { return !entry.second.isHost; });
    ASSERT_EQ(device->second.name, "Harbour Room");

    notes.take();
    EXPECT_EQ(engine.hangupH323device(device->first, "cmd-1"), 0);
    expect("onUserLeft");
    // The order of the two notes is left open. The user id is a bare number in the first and
    // quoted text in the second.
    EXPECT_THAT(notes.take(),
                UnorderedElementsAre(R"(onH323DeviceLeave {"cmdId":"cmd-1","userid":)" + device->first + "}",
                                     R"(onUserLeft {"userid":")" + device->first + "\"}"));

    engine.leave();
    // Outside a meeting the call is refused by its return value and is told as failed as well.
    EXPECT_NE(engine.callH323device("Library", "192.0.2.8", "H323", "cmd-2"), 0);
    expect(status("Failed"));
}

TEST_F(Meeting, breakoutRoomAndLeaveButton)
{
    enter();
    // Presses the leave button through the SDK's window service, the way that a user's click would
    // arrive.
    const auto click = [] { MeetingSdk::sharedSDK()->getWindowService()->clicked(MeetingSdkWindowClick_Leave); };
    steer([this](State& state) { setMeetingBreakout(state, id(myself()), true); });
    expect(R"(onBreakoutRoomStatusChanged {"is_join":true})");
    // The same button does two things: inside a breakout room the first click leads back to the
    // meeting, and only the second one is told as a wish to end it.
    click();
    expect(R"(onBreakoutRoomStatusChanged {"is_join":false})");
    EXPECT_EQ(notes.count("onEndMeetingBtnClicked"), 0) << "back to the meeting, not out of it";
    click();
    expect(R"(onEndMeetingBtnClicked {"userrole":"host"})");
}

TEST_F(Meeting, choicesForJoining)
{
    EXPECT_EQ(engine.muteAudioOnEntry(true), -1) << "before the sign-in there is nothing to set";
    EXPECT_TRUE(engine.isAutoJoinAudioEnabled());
    authenticate();
    login("u-anna");
    EXPECT_EQ(engine.muteAudioOnEntry(true), 0);
    EXPECT_EQ(engine.muteVideoOnEntry(true), 0);
    EXPECT_TRUE(engine.isMuteAudioOnEntry());
    EXPECT_TRUE(engine.isMuteVideoOnEntry());
    EXPECT_EQ(engine.join(MEETING, "1234", "Anna"), 0);
    expect("onUserAudioStatusChange");
    EXPECT_TRUE(engine.isAudioMuted());
    EXPECT_FALSE(engine.isVideoOn());
    engine.leave();

    // Both choices go back to off, so that the second join differs in its audio setting and starts
    // with the video on.
    engine.muteAudioOnEntry(false);
    engine.muteVideoOnEntry(false);
    EXPECT_EQ(engine.enableAutoJoinAudio(false), 0);
    notes.take();
    EXPECT_EQ(engine.join(MEETING, "1234", "Anna"), 0);
    expect("onUserJoin");
    EXPECT_EQ(notes.count("onUserAudioStatusChange"), 0);
    EXPECT_TRUE(engine.isVideoOn());
    engine.enableAutoJoinAudio(true);
}

/// Only the thread sanitizer sees more than a crash or a standstill here.
TEST_F(Meeting, threeThreads)
{
    authenticate();
    login("u-anna");
    std::atomic<int> running = 3;
    // Each thread gets its own copy of work but shares running, which is why the threads are
    // joined before this function ends. The counter goes down after all 30 rounds, so 0 means that
    // 90 rounds are done.
    const auto repeat = [&](auto work) {
        return std::thread([&running, work] {
            for (int i = 0; i < 30; ++i) {
                work();
            }
            --running;
        });
    };
    // One thread joins and leaves, one mutes and reads, one signs out and in and calls a device.
    // Results are ignored, since each call may meet the engine in any state.
    std::thread threads[] = {
        repeat([this] {
            engine.setZak("");
            engine.join(MEETING, "1234", "Anna");
            std::this_thread::yield();
            engine.leave();
        }),
        repeat([this] {
            engine.isAudioMuted() ? engine.unmuteAudioLocal() : engine.muteAudioLocal();
            engine.checkIsHost();
            std::map<std::string, QORCLOUD::_st_AttendeeStatus> everybody;
            engine.getAllAttendeeStatus(everybody);
        }),
        repeat([this] {
            engine.logout();
            login("u-anna");
            engine.setCustomUIOption(QORCLOUD::CustomUI_InviteButton, true);
            engine.callH323device("Room", "192.0.2.8", "H323", "1");
            engine.leave();
        }),
    };
    // Reports are delivered on this thread, so it has to go on delivering while the others work.
    // Joining them first would leave the reports lying.
    EXPECT_TRUE(deliverUntil([&running] { return running == 0; }));
    for (std::thread& thread : threads) {
        thread.join();
    }

    // Whatever the order was, it ends in the state that was asked for last.
    engine.leave();
    // The last round may have ended signed out or in a meeting. Leaving and signing in again gives
    // a known start, from which the join must return 0 and not 9.
    login("u-anna");
    notes.take();
    EXPECT_EQ(engine.join(MEETING, "1234", "Anna"), 0);
    expect("onCallConnected");
}

TEST_F(Meeting, theHostLocksAndUnlocks)
{
    enter();
    EXPECT_EQ(engine.lockMeeting(true), 0);
    expect(R"(onMeetingLocked {"lock":true})");
    EXPECT_TRUE(engine.isMeetingLocked());
    // Waiting for the note with false keeps the unlocking apart from the change of host that
    // follows.
    engine.lockMeeting(false);
    expect(R"(onMeetingLocked {"lock":false})");

    // The last argument makes Ben the host on arrival, which add() does not do. Anna thereby loses
    // the role, and her lock must be refused.
    steer([](State& state) { addMeetingPerson(state, NUMBER, "Ben", true); });
    expect("onHostChangeNotification");
    EXPECT_NE(engine.lockMeeting(true), 0);
}
