// Several programs over the real libraries meet through one local service.
#include "calls.h"
#include "devices.h"
#include "localservice.h"
#include "meetings.h"
#include "program.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <unistd.h>
#include <utility>

using nlohmann::json;

// ASSERT_TRUE returns from the function it stands in, so this fits only functions that return
// void. In a helper it ends the helper alone, which is why tests that go on afterwards wrap such
// helpers in ASSERT_NO_FATAL_FAILURE.
#define HEARS(person, text) ASSERT_TRUE((person).take(text)) << (text) << " is missing in:\n" << (person).shown()

namespace {

constexpr char CONFERENCE[] = "c-review"; // Anna's

// A test begins with anna and ben ready at a service of its own. Commands are typed into the
// programs, the service's state is reached through withConference or service.run, and HEARS waits
// for the results.
class Meeting : public testing::Test
{
protected:
    struct Person : Program
    {
        Person(Meeting& test, const std::string& name)
            : Program({"caller", test.service.address(), test.folder.path / name, name + "@harbour.test"})
        {
        }

        // For example, send("endconf") types "endconf {}". The default is an empty object because
        // a null value would be dumped as "null".
        void send(const std::string& command, const json& data = json::object()) { type(command + ' ' + data.dump()); }
    };

    struct Folder
    {
        ~Folder() { std::filesystem::remove_all(path); }
        const std::filesystem::path path = testing::TempDir() + "calls-" + std::to_string(getpid());
    };

    // A fatal failure here skips the test's body, but TearDown still runs and shows what the
    // programs printed.
    void SetUp() override
    {
        HEARS(anna, "onMeetingReady");
        HEARS(ben, "onMeetingReady");
        withConference([&](State& state, Conference& conference) {
            number = conference.number;
            for (const auto& [id, device] : state.part<Devices>().all) {
                // If a user has several devices, the last one visited is kept.
                deviceOf[device.userId] = id;
            }
        });
    }

    /// Whatever the sanitizers have found in a program shows in how it ends.
    void TearDown() override
    {
        EXPECT_EQ(anna.finish(), 0) << anna.shown();
        EXPECT_EQ(ben.finish(), 0) << ben.shown();
    }

    // The references are meant for use inside work; callers copy out what they need later, as
    // SetUp does with the number. at() throws if the conference is not there.
    void withConference(const std::function<void(State&, Conference&)>& work)
    {
        service.run([&](State& state) { work(state, state.part<Conferences>().all.at(CONFERENCE)); });
    }

    void plan(const char* option, const json& value)
    {
        withConference([&](State&, Conference& conference) { conference.plan[option] = value; });
    }

    // Without a passcode an empty string is sent, not a missing member. Where "2468" is planned,
    // the empty one makes ben's program ask for it and "1111" is refused as invalid, while anna
    // gets in as host with the empty one.
    void dial(Person& person, const char* passcode = "")
    {
        person.send("startconf", {{"conferenceDialNumber", number}, {"passcode", passcode}});
    }

    void annaEnters()
    {
        dial(anna);
        HEARS(anna, R"(onCallConnected {"is_host":true)");
    }

    void invite(const json& participant)
    {
        anna.send("confControlAddParticipant",
                  {{"confid", CONFERENCE}, {"enableNotification", true}, {"participants", json::array({participant})}});
    }

    // The set sorts the ids, so the dumped array has one fixed order. As the text runs to the
    // closing bracket, a person too many fails the check just as a missing one does.
    void bothKnow(std::set<std::string> devices = {})
    {
        devices.insert({deviceOf["u-anna"], deviceOf["u-ben"]});
        const auto people = "people " + json(devices).dump();
        HEARS(anna, people);
        HEARS(ben, people);
    }

    // The array holds ben's device alone, so this expects that nobody else is muted.
    void annaMutesBen()
    {
        anna.send("confControlmuteaudio", {{"guid", deviceOf["u-ben"]}, {"mute", true}});
        const auto muted = "muted " + json::array({deviceOf["u-ben"]}).dump();
        HEARS(anna, muted);
        HEARS(ben, muted);
    }

    // The order of these members matters. The programs read the service's address and the folder
    // while they are constructed, and in reverse order they are destroyed before the service and
    // the folder go.
    const Folder folder;
    LocalService service;
    Person anna{*this, "anna"};
    Person ben{*this, "ben"};
    std::string number;
    std::map<std::string, std::string> deviceOf;
};

TEST_F(Meeting, theHostInvitesMutesLocksCallsARoomAndEnds)
{
    Person chen(*this, "chen");
    ASSERT_NO_FATAL_FAILURE(annaEnters());
    invite({{"type", "USER"}, {"userId", "u-ben"}});
    HEARS(ben, "confsdknotify_recv_invite");
    dial(ben);
    HEARS(ben, R"(onCallConnected {"is_host":false)");
    ASSERT_NO_FATAL_FAILURE(bothKnow());
    ASSERT_NO_FATAL_FAILURE(annaMutesBen());

    anna.send("confControllockmeeting", {{"lock", true}});
    // Once ben has heard of the lock it is in force, so chen's call cannot overtake it.
    HEARS(ben, "confmgr_conference_change_lock");
    HEARS(chen, "onMeetingReady");
    dial(chen);
    HEARS(chen, "JOIN_FAIL_LOCKED_STATUS");
    // TearDown finishes only anna and ben, so chen's exit code has to be checked here.
    EXPECT_EQ(chen.finish(), 0);

    invite({{"type", "DEVICE"}, {"deviceId", "e-pier"}});
    ASSERT_NO_FATAL_FAILURE(bothKnow({"e-pier"}));
    anna.send("confControldisconnectparticipant", {{"confid", CONFERENCE}, {"externalDeviceId", "e-pier"}});
    ASSERT_NO_FATAL_FAILURE(bothKnow());

    anna.send("endconf");
    HEARS(ben, R"("event":"LEAVE_CONF","reason":"HOST_END")");
    for (Person* person : {&anna, &ben}) {
        HEARS(*person, "onCallEnd");
        HEARS(*person, "people []");
    }
    // anna ended the meeting herself, so unlike ben she is not told that she was made to leave.
    EXPECT_EQ(anna.shown().find("LEAVE_CONF"), std::string::npos);
}

TEST_F(Meeting, aCallIsDeclinedAndAnotherTaken)
{
    ASSERT_NO_FATAL_FAILURE(annaEnters());
    invite({{"type", "USER"}, {"userId", "u-ben"}});
    HEARS(ben, "confsdknotify_recv_invite");
    ben.send("rejectconf");
    HEARS(anna, "confmgr_invitation_participant_reject");

    invite({{"type", "USER"}, {"userId", "u-ben"}});
    HEARS(ben, "confsdknotify_recv_invite");
    dial(ben);
    ASSERT_NO_FATAL_FAILURE(bothKnow());
    anna.send("confControldisconnectparticipant", {{"confid", CONFERENCE}, {"externalDeviceId", deviceOf["u-ben"]}});
    HEARS(ben, "The host move you out of conference.");
    HEARS(ben, "people []");
}

TEST_F(Meeting, whomTwoCallAtOnceHearsOfBoth)
{
    ASSERT_NO_FATAL_FAILURE(annaEnters());
    invite({{"type", "USER"}, {"userId", "u-ben"}});
    HEARS(ben, "confsdknotify_recv_invite");
    std::string chens;
    // chen needs no program here: the service plans the second conference and rings ben from it
    // while anna's invitation is still open.
    service.run([&](State& state) {
        Conference& conference = planConference(state, "t-harbour", "u-chen", {{"startTime", state.tick()}}, "c-chens");
        chens = conference.number;
        ring(state, conference, json::array({{{"userId", "u-ben"}}}));
    });
    HEARS(ben, R"("conferenceId":"c-chens")");
    // The command names no conference. That anna hears the refusal shows that it went to her
    // invitation, although the other one rang later.
    ben.send("rejectconf");
    HEARS(anna, "confmgr_invitation_participant_reject");
    ben.send("startconf", {{"conferenceDialNumber", chens}});
    HEARS(ben, "onCallConnected");
}

TEST_F(Meeting, aConfirmationThatIsRefusedIsRepeated)
{
    // Set before anna dials, so that it meets the first ACK from then on.
    service.refuseNext("ACK");
    ASSERT_NO_FATAL_FAILURE(annaEnters());
    dial(ben);
    ASSERT_NO_FATAL_FAILURE(bothKnow());
}

TEST_F(Meeting, aPasscodeIsAskedForAndWhoLeavesMayComeBackAtOnce)
{
    plan("passcode", "2468");
    ASSERT_NO_FATAL_FAILURE(annaEnters());
    dial(ben);
    HEARS(ben, "confsdknotify_need_passcode");
    dial(ben, "1111");
    HEARS(ben, "CONFERENCE_JOIN_FAIL_INVALID_PASSCODE");
    dial(ben, "2468");
    HEARS(ben, "onCallConnected");
    ASSERT_NO_FATAL_FAILURE(bothKnow());

    ben.send("leaveconf");
    // Dialled without waiting for onCallEnd, so the new call is asked for while the old one may
    // still be closing.
    dial(ben, "2468");
    HEARS(ben, "onCallEnd");
    HEARS(ben, "onCallConnected");
    HEARS(ben, "people " + json(std::set{deviceOf["u-anna"], deviceOf["u-ben"]}).dump());
    EXPECT_EQ(ben.shown().find("LEAVE_CONF"), std::string::npos);
}

TEST_F(Meeting, whoHasWaitedIsKnownOnceHeIsLetIn)
{
    plan("waitingRoom", true);
    ASSERT_NO_FATAL_FAILURE(annaEnters());
    dial(ben);
    HEARS(ben, "InWaitingRoom");
    HEARS(anna, R"("externalGuid":"-2")");
    withConference([](State& state, Conference& conference) { // the meeting service numbers people as they come
        // anna came first, so she is the front endpoint and ben has the next number: if hers is 7,
        // 8 is admitted.
        controlMeetingPerson(state, "admit", std::stoul(conference.endpoints.front().meetingId) + 1);
    });
    HEARS(ben, "onCallConnected");
    ASSERT_NO_FATAL_FAILURE(bothKnow());
    annaMutesBen();
}

TEST_F(Meeting, aBrokenConnectionCostsNothing)
{
    ASSERT_NO_FATAL_FAILURE(annaEnters());
    dial(ben);
    HEARS(ben, "onCallConnected");
    ASSERT_NO_FATAL_FAILURE(bothKnow());

    service.dropConnections();
    for (Person* person : {&anna, &ben}) {
        HEARS(*person, "onCallReconnecting");
        HEARS(*person, "onCallConnected");
        HEARS(*person, "REGINFO");
        HEARS(*person, "REGINFO");
        EXPECT_EQ(person->shown().find("onCallEnd"), std::string::npos);
    }
    // Muting needs a command from anna and news to both, so it shows that the new connections work
    // in both directions.
    ASSERT_NO_FATAL_FAILURE(annaMutesBen());
    anna.send("confControlterminate", {{"confid", CONFERENCE}});
    HEARS(ben, R"("reason":"HOST_END")");
}

TEST_F(Meeting, whoIsRemovedUnheardLearnsItWhenHeIsBack)
{
    ASSERT_NO_FATAL_FAILURE(annaEnters());
    dial(ben);
    ASSERT_NO_FATAL_FAILURE(bothKnow());
    withConference([&](State& state, Conference& conference) {
        auto sessions = std::exchange(state.sessions, {}); // so that the BYE reaches nobody
        hangUp(state, conference, deviceOf["u-ben"]);
        // The sessions are back before the connections are dropped, so ben's program notices the
        // break, returns and then learns of the removal.
        state.sessions = std::move(sessions);
    });
    service.dropConnections();
    HEARS(ben, "The host move you out of conference.");
    HEARS(ben, "onCallEnd");
}

} // namespace
