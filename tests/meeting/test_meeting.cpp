#include "localservice.h"
#include "meetings.h"
#include "sdkcore.h"
#include "state.h"

#include <condition_variable>
#include <dlfcn.h>
#include <gmock/gmock.h>
#include <netdb.h>

using namespace std::chrono_literals;
using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::IsEmpty;
using testing::Not;
using testing::UnorderedElementsAre;

namespace {

constexpr char SLOW_HOST[] = "slow.test";

/// The system's look-up of SLOW_HOST: it lasts until the test ends it.
struct SlowLookUp
{
    enum class Stage { None, Running, Ending, Over };

    void run()
    {
        std::unique_lock lock(mutex);
        enter(Stage::Running);
        changed.wait_for(lock, 30s, [this] { return stage == Stage::Ending; });
        enter(Stage::Over);
    }

    void enter(Stage next)
    {
        stage = next;
        changed.notify_all();
    }

    std::mutex mutex;
    std::condition_variable changed;
    Stage stage = Stage::None;
} slowLookUp;

} // namespace

/// Stands before the system's own, for every library of the process.
extern "C" [[gnu::visibility("default")]] int getaddrinfo(const char* host, const char* service, const addrinfo* wanted,
                                                          addrinfo** found)
{
    if (host && std::string(host) == SLOW_HOST) {
        slowLookUp.run();
        return EAI_AGAIN;
    }
    static const auto system = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    return system(host, service, wanted, found);
}

namespace {

constexpr std::int64_t NUMBER = 987654321;

std::string text(std::uint32_t number)
{
    return std::to_string(number);
}

/// A program in a meeting: it notes what it is told, by the names that it knows at that moment.
class Program
{
public:
    explicit Program(LocalService& service, const std::string& name)
        : m_service(service)
        , m_name(name)
    {
        sdk.initSDKWithParams({});
        sdk.setMeetingSdkDomain(service.address());
        sdk.getAuthService()->setDelegate(std::make_shared<Auth>(*this));
        sdk.getMeetingService()->setDelegate(std::make_shared<Status>(*this));
        actions().setDelegate(std::make_shared<Actions>(*this));
        sdk.getMeetingService()->getASController()->setDelegate(std::make_shared<Share>(*this));
        sdk.getMeetingService()->getH323Helper()->setDelegate(std::make_shared<Calls>(*this));
        sdk.getMeetingService()->getWaitingRoomController()->setDelegate(std::make_shared<WaitingRoom>(*this));
    }

    ~Program() { sdk.stop(); }

    MeetingSdkMeetingActionController& actions() { return *sdk.getMeetingService()->getMeetingActionController(); }

    void authenticate()
    {
        std::string token;
        m_service.run([&](State& state) { token = meetingToken(state); });
        sdk.getAuthService()->sdkAuth({token});
        expect("auth 0");
    }

    void login(const std::string& userId)
    {
        MeetingAccount account;
        m_service.run([&](State& state) { account = meetingAccount(state, userId); });
        sdk.getAuthService()->login(account.user, account.password, false);
        expect("login 1");
    }

    MeetingSdkError join(const std::string& passcode = "1234")
    {
        MeetingSdkJoinMeetingElements elements;
        elements.userType = MeetingSdkUserType_Login;
        elements.participantId = "Program";
        elements.meetingNumber = NUMBER;
        elements.displayName = m_name;
        elements.password = passcode;
        return sdk.getMeetingService()->joinMeeting(elements);
    }

    void enter()
    {
        ASSERT_EQ(join(), MeetingSdkError_Success);
        expect("status 3");
    }

    /// Delivers reports until this one has come.
    void expect(const std::string& entry)
    {
        const auto isThere = [&] { return std::count(notes.begin(), notes.end(), entry) > 0; };
        deliverUntil(isThere);
        EXPECT_TRUE(isThere()) << m_name << " was never told \"" << entry << "\" but " << testing::PrintToString(notes);
    }

    template<class Condition>
    void deliverUntil(Condition condition, std::chrono::milliseconds limit = 10s)
    {
        const auto end = std::chrono::steady_clock::now() + limit;
        while (!condition() && std::chrono::steady_clock::now() < end) {
            sdk.deliverReports(20);
        }
    }

    std::uint32_t idOf(const std::string& name)
    {
        for (const std::uint32_t id : actions().getParticipantsList()) {
            if (actions().getUserByUserID(id)->getUserName() == name) {
                return id;
            }
        }
        return 0;
    }

    SdkCore sdk;
    std::vector<std::string> notes;

private:
    void note(const std::string& entry) { notes.push_back(entry); }

    std::string nameOf(std::uint32_t id)
    {
        const auto user = actions().getUserByUserID(id);
        return user ? user->getUserName() : "?";
    }

    template<class Delegate>
    struct Noting : Delegate
    {
        explicit Noting(Program& program)
            : program(program)
        {
        }
        Program& program;
    };

    struct Auth : Noting<MeetingSdkAuthDelegate>
    {
        using Noting::Noting;
        void onMeetingSdkAuthReturn(MeetingSdkAuthError result) override { program.note("auth " + text(result)); }
        void onMeetingSdkLogin(MeetingSdkLoginStatus status, const std::string&) override
        {
            program.note("login " + text(status));
        }
        void onMeetingSdkLogout() override { program.note("logout"); }
    };

    struct Status : Noting<MeetingSdkMeetingServiceDelegate>
    {
        using Noting::Noting;
        void onMeetingStatusChange(MeetingSdkMeetingStatus status, MeetingSdkMeetingError error,
                                   EndMeetingReason reason) override
        {
            std::string entry = "status " + text(status);
            if (status == MeetingSdkMeetingStatus_Failed) {
                entry += " error " + text(error);
            }
            if (status == MeetingSdkMeetingStatus_Ended) {
                entry += " reason " + text(reason);
            }
            program.note(entry);
        }
    };

    struct Actions : Noting<MeetingSdkMeetingActionControllerDelegate>
    {
        using Noting::Noting;
        void onUserJoin(const std::vector<std::uint32_t>& users) override
        {
            for (const std::uint32_t user : users) {
                program.note("join " + program.nameOf(user));
            }
        }
        void onUserLeft(const std::vector<std::uint32_t>& users) override
        {
            program.note("left " + text(static_cast<std::uint32_t>(users.size())));
        }
        void onHostChange(std::uint32_t user) override { program.note("host " + program.nameOf(user)); }
        void onCoHostChange(std::uint32_t user) override { program.note("cohost " + program.nameOf(user)); }
        void onUserNameChanged(std::uint32_t, const std::string& name) override { program.note("name " + name); }
        void onUserAudioStatusChange(const std::vector<MeetingSdkUserAudioStatus>& changes) override
        {
            for (const auto& change : changes) {
                program.note("audio " + program.nameOf(change.getUserID()) + ' ' + text(change.getStatus()));
            }
        }
        void onVideoStatusChange(MeetingSdkVideoStatus status, std::uint32_t user) override
        {
            program.note("video " + program.nameOf(user) + ' ' + text(status));
        }
        void onActiveSpeakerVideoUserChanged(std::uint32_t user) override
        {
            program.note("speaker " + program.nameOf(user));
        }
        void onHostAskUnmute() override { program.note("asked to unmute"); }
    };

    struct Share : Noting<MeetingSdkASControllerDelegate>
    {
        using Noting::Noting;
        void onSharingStatus(MeetingSdkShareStatus status, std::uint32_t user) override
        {
            program.note("share " + program.nameOf(user) + ' ' + text(status));
        }
    };

    struct Calls : Noting<MeetingSdkH323HelperDelegate>
    {
        using Noting::Noting;
        void onCalloutStatusReceived(MeetingSdkH323CalloutStatus status) override
        {
            program.note("call " + text(status));
        }
    };

    struct WaitingRoom : Noting<MeetingSdkWaitingRoomDelegate>
    {
        using Noting::Noting;
        void onUserJoinWaitingRoom(std::uint32_t user) override
        {
            program.note("waits");
            program.sdk.admit(user);
        }
    };

    LocalService& m_service;
    const std::string m_name;
};

class Meeting : public testing::Test
{
protected:
    /// Signed in and in the meeting, the notes empty.
    void enter(Program& program, const std::string& userId = {})
    {
        program.authenticate();
        if (!userId.empty()) {
            program.login(userId);
        }
        program.enter();
        program.sdk.deliverReports();
        program.notes.clear();
    }

    void steer(const std::function<void(State&)>& work) { service.run(work); }

    LocalService service;
    Program anna{service, "Anna"};
    Program ben{service, "Ben"};
};

TEST_F(Meeting, twoProgramsSeeEachOther)
{
    anna.authenticate();
    anna.login("u-anna");
    anna.enter();
    anna.expect("audio Anna 2");
    EXPECT_THAT(anna.notes, ElementsAre("auth 0", "login 1", "status 1", "status 3", "join Anna", "audio Anna 2"));
    EXPECT_TRUE(anna.actions().getMyself()->isHost());
    anna.notes.clear();

    enter(ben, "u-ben");
    anna.expect("audio Ben 2");
    const std::uint32_t benId = anna.idOf("Ben");
    EXPECT_EQ(anna.actions().getUserByUserID(benId)->getParticipantID(), "program");
    EXPECT_FALSE(ben.actions().getMyself()->isHost());
    EXPECT_EQ(ben.actions().getMyself()->getUserID(), benId);
    EXPECT_EQ(ben.actions().getParticipantsList(), anna.actions().getParticipantsList());

    // Each thing is told once, and in the order in which it was done.
    ben.actions().actionMeetingWithCmd(MeetingSdkActionMeetingCmd_MuteAudio, benId, false);
    ben.actions().actionMeetingWithCmd(MeetingSdkActionMeetingCmd_MuteVideo, 0, false);
    ben.actions().changeUserName(benId, "Ben O.");
    ben.sdk.getMeetingService()->getASController()->startShare();
    ben.sdk.getMeetingService()->getASController()->stopShare();
    ben.sdk.getMeetingService()->leaveMeetingWithCmd(MeetingSdkLeaveMeetingCmd_Leave);
    anna.expect("left 1");
    EXPECT_THAT(anna.notes, ElementsAre("join Ben", "audio Ben 2", "audio Ben 1", "video Ben 0", "name Ben O.",
                                        "share Ben O. 3", "share Ben O. 5", "share Ben O. 4", "left 1"));
    EXPECT_THAT(anna.actions().getParticipantsList(), ElementsAre(anna.actions().getMyself()->getUserID()));
    ben.expect("status 7 reason 0");
    EXPECT_THAT(ben.notes, testing::IsSupersetOf({"status 4", "status 7 reason 0"}));
    EXPECT_FALSE(ben.actions().getMyself());
}

TEST_F(Meeting, hostActsOnOthers)
{
    enter(anna, "u-anna");
    enter(ben, "u-ben");
    anna.expect("join Ben");
    const std::uint32_t benId = anna.idOf("Ben");

    EXPECT_EQ(ben.actions().expelUser(ben.idOf("Anna")), MeetingSdkError_NoPermission);
    EXPECT_EQ(anna.actions().expelUser(4000000000u), MeetingSdkError_UnknownUser);

    anna.actions().actionMeetingWithCmd(MeetingSdkActionMeetingCmd_MuteAll, 0, false);
    ben.expect("audio Ben 5");
    anna.actions().actionMeetingWithCmd(MeetingSdkActionMeetingCmd_UnMuteAudio, benId, false);
    ben.expect("asked to unmute");
    EXPECT_TRUE(ben.actions().getMyself()->isAudioMuted()) << "only the user can switch the own microphone on";

    anna.actions().assignCoHost(benId);
    ben.expect("cohost Ben");
    anna.actions().makeHost(benId);
    anna.expect("host Ben");
    ben.deliverUntil([this] { return ben.notes.size() == 5; }); // He is host now, and co-host no longer.
    EXPECT_THAT(ben.notes, ElementsAre("audio Ben 5", "asked to unmute", "cohost Ben", "host Ben", "cohost Ben"));

    ben.actions().expelUser(ben.idOf("Anna"));
    anna.expect("status 7 reason 1");
    anna.notes.clear();
    EXPECT_EQ(anna.join(), MeetingSdkError_Success);
    anna.expect("status 6 error 61");
}

TEST_F(Meeting, hostLeavesOrEndsIt)
{
    enter(anna, "u-anna");
    enter(ben, "u-ben");
    anna.sdk.getMeetingService()->leaveMeetingWithCmd(MeetingSdkLeaveMeetingCmd_Leave);
    ben.expect("host Ben");
    EXPECT_THAT(ben.notes, ElementsAre("left 1", "host Ben"));

    enter(anna, "u-anna");
    ben.sdk.getMeetingService()->leaveMeetingWithCmd(MeetingSdkLeaveMeetingCmd_End);
    anna.expect("status 7 reason 2");
    EXPECT_THAT(anna.notes, ElementsAre("status 4", "status 7 reason 2"));
    ben.expect("status 7 reason 0");
}

TEST_F(Meeting, refusals)
{
    EXPECT_EQ(anna.join(), MeetingSdkError_NotAuthenticated);
    EXPECT_EQ(anna.sdk.getSettingService()->getAudioSetting(), nullptr);
    anna.sdk.getAuthService()->sdkAuth({"wrong"});
    anna.expect("auth 1");

    enter(ben, "u-ben");
    anna.authenticate();
    EXPECT_NE(anna.sdk.getSettingService()->getAudioSetting(), nullptr);
    anna.sdk.getAuthService()->login("anna@harbour.test", "wrong", false);
    anna.expect("login 2");

    EXPECT_EQ(anna.join("wrong"), MeetingSdkError_Success);
    anna.expect("status 6 error 4");
    EXPECT_EQ(anna.join(), MeetingSdkError_Success) << "a join that failed leaves the way free";
    EXPECT_EQ(anna.join(), MeetingSdkError_InMeeting);
    anna.expect("status 3");
}

TEST_F(Meeting, connectionBreaksAndComesBack)
{
    enter(anna, "u-anna");
    enter(ben, "u-ben");
    anna.expect("audio Ben 2");
    anna.notes.clear();
    const std::uint32_t annaId = anna.actions().getMyself()->getUserID();

    service.stop();
    anna.expect("status 5");
    ben.expect("status 5");
    EXPECT_EQ(anna.actions().expelUser(anna.idOf("Ben")), MeetingSdkError_NoConnection);
    anna.actions().actionMeetingWithCmd(MeetingSdkActionMeetingCmd_MuteAudio, annaId, false);
    steer([](State& state) { addMeetingPerson(state, NUMBER, "Chen"); });
    service.start();
    anna.expect("status 3");
    anna.expect("audio Anna 1");
    ben.expect("status 3");
    ben.expect("audio Anna 1");

    // What happened meanwhile is told afterwards; nobody has left, and the host is the same.
    EXPECT_THAT(anna.notes, UnorderedElementsAre("status 5", "status 3", "join Chen", "audio Chen 2", "audio Anna 1"));
    EXPECT_THAT(ben.notes,
                AllOf(Contains("status 5").Times(1), Contains("join Chen").Times(1), Not(Contains("left 1"))));
    EXPECT_EQ(anna.actions().getMyself()->getUserID(), annaId);
    EXPECT_TRUE(anna.actions().getMyself()->isHost());
}

TEST_F(Meeting, sharingChangesWhileTheConnectionIsBroken)
{
    enter(anna, "u-anna");
    enter(ben, "u-ben");
    auto& sharing = *anna.sdk.getMeetingService()->getASController();
    for (const bool starts : {true, false}) {
        service.stop();
        anna.expect("status 5");
        ben.expect("status 5");
        EXPECT_EQ(starts ? sharing.startShare() : sharing.stopShare(), MeetingSdkError_Success);
        service.start();
        ben.expect(starts ? "share Anna 3" : "share Anna 4");
        anna.notes.clear();
        ben.notes.clear();
    }
}

TEST_F(Meeting, whoDoesNotComeBackHasLeft)
{
    steer([](State& state) { setMeetingSeatTime(state, 50ms); });
    enter(anna, "u-anna");
    {
        Program chen(service, "Chen");
        enter(chen);
        anna.expect("join Chen");
        service.ignoreNext("meeting.leave"); // as if the connection had broken before
    }
    anna.expect("left 1");
    EXPECT_THAT(anna.notes, Contains("left 1").Times(1));
}

TEST_F(Meeting, leavingWhileJoining)
{
    enter(ben, "u-ben");
    anna.authenticate();
    anna.notes.clear();
    service.delayNext("meeting.join", 100ms);
    steer([this](State&) { // under whose mutex the service answers nothing
        anna.join();
        anna.sdk.getMeetingService()->leaveMeetingWithCmd(MeetingSdkLeaveMeetingCmd_Leave);
    });
    anna.expect("status 7 reason 0");
    // The answer to the first join comes while the second one runs, and belongs to nobody.
    anna.enter();
    anna.expect("join Anna");
    EXPECT_THAT(anna.notes, ElementsAre("status 1", "status 4", "status 7 reason 0", "status 1", "status 3", "join Ben",
                                        "join Anna", "audio Ben 2", "audio Anna 2"));
    ben.expect("audio Anna 2");
    EXPECT_THAT(ben.notes, ElementsAre("join Anna", "audio Anna 2"));
}

TEST_F(Meeting, waitingForHostAndWaitingRoom)
{
    steer([](State& state) { planMeeting(state, {NUMBER, "1234", "u-anna", true, true}); });
    ben.authenticate();
    ben.join();
    ben.expect("status 2");
    enter(anna, "u-anna"); // the note of who waits lets them in
    ben.expect("status 3");
    EXPECT_THAT(ben.notes, ElementsAreArray({"auth 0", "status 1", "status 2", "status 10", "status 3", "join Ben",
                                             "join Anna", "audio Ben 2", "audio Anna 2"}));
}

TEST_F(Meeting, roomDevices)
{
    enter(anna, "u-anna");
    steer([](State& state) { setRoomDevice(state, "192.0.2.7", MeetingSdkH323CalloutStatus_Busy); });
    auto& helper = *anna.sdk.getMeetingService()->getH323Helper();
    helper.calloutH323Device({"Library", "192.0.2.7", MeetingSdkH323DeviceType_H323});
    anna.expect("call 5");
    helper.calloutH323Device({"Harbour Room", "192.0.2.8", MeetingSdkH323DeviceType_SIP});
    anna.expect("join Harbour Room");
    EXPECT_TRUE(anna.actions().getUserByUserID(anna.idOf("Harbour Room"))->isH323User());
    anna.actions().expelUser(anna.idOf("Harbour Room"));
    anna.expect("left 1");
    EXPECT_THAT(anna.notes, ElementsAre("call 1", "call 5", "call 1", "call 0", "join Harbour Room",
                                        "audio Harbour Room 2", "left 1"));
}

TEST_F(Meeting, roomDeviceCallsEndOnce)
{
    enter(anna, "u-anna");
    enter(ben, "u-ben");
    anna.expect("audio Ben 2");
    anna.notes.clear();
    steer([](State& state) { setRoomDevice(state, "192.0.2.7", MeetingSdkH323CalloutStatus_Ring); });
    auto& helper = *anna.sdk.getMeetingService()->getH323Helper();
    EXPECT_NE(helper.cancelCallout(), MeetingSdkError_Success);
    const auto call = [&](const char* name, const char* address) {
        helper.calloutH323Device({name, address, MeetingSdkH323DeviceType_H323});
        anna.expect("call 1");
        return std::exchange(anna.notes, {});
    };

    // Cancelled too late: the device is in the meeting, but not for who doesn't want it any more.
    call("Library", "192.0.2.8");
    service.ignoreNext("meeting.cancelCall");
    EXPECT_EQ(helper.cancelCallout(), MeetingSdkError_Success);
    ben.expect("join Library");
    call("Harbour Room", "192.0.2.7");
    service.dropConnections();
    anna.expect("status 3");
    ben.expect("left 1"); // it was cancelled again
    EXPECT_THAT(anna.notes, ElementsAre("call 4", "status 5", "status 3")) << "nobody knows what became of the other";
    EXPECT_EQ(anna.idOf("Library"), 0u);

    anna.notes.clear();
    call("Harbour Room", "192.0.2.7");
    anna.sdk.getMeetingService()->leaveMeetingWithCmd(MeetingSdkLeaveMeetingCmd_Leave);
    anna.expect("status 7 reason 0");
    EXPECT_THAT(anna.notes, ElementsAre("call 3", "status 4", "status 7 reason 0"));
}

TEST_F(Meeting, registration)
{
    struct Registering : MeetingSdkWebinarControllerDelegate
    {
        MeetingSdkError onWebinarNeedRegisterResponse(MeetingSdkWebinarRegisterHelper* helper) override
        {
            return email.empty() ? MeetingSdkError_ServiceMissing : helper->inputEmail(email, "Guest 7");
        }
        std::string email;
    };
    const auto delegate = std::make_shared<Registering>();
    steer([](State& state) { planMeeting(state, {NUMBER, "1234", "u-anna", false, false, true}); });
    ben.sdk.getMeetingService()->getWebinarController()->setDelegate(delegate);
    ben.authenticate();
    ben.join();
    ben.expect("status 6 error 22");
    delegate->email = "guest@harbour.test";
    ben.enter();
    ben.expect("join Guest 7");
}

/// A server that can't prove who it is gets neither token nor password.
TEST_F(Meeting, strangersAreNotTrusted)
{
    using Certificate = LocalService::Certificate;
    anna.sdk.getAuthService()->sdkAuth({"secret"});
    anna.expect("auth 1");
    anna.sdk.stop();
    anna.notes.clear();
    service.forgetReceived();
    for (const auto certificate : {Certificate::UnknownAuthority, Certificate::WrongHost, Certificate::Expired}) {
        service.setCertificate(certificate);
        anna.sdk.initSDKWithParams({});
        anna.sdk.getAuthService()->sdkAuth({"secret"});
        anna.deliverUntil([this] { return !service.received().empty(); }, 250ms);
        EXPECT_THAT(service.received(), IsEmpty()) << static_cast<int>(certificate);
        anna.sdk.stop();
    }
    EXPECT_THAT(anna.notes, IsEmpty());
}

TEST(MeetingAddress, parses)
{
    const struct
    {
        const char* text;
        const char* host;
        int port;
    } cases[] = {{"https://meet.test", "meet.test", 443},
                 {"https://meet.test:8443/", "meet.test", 8443},
                 {"meet.test:99", "meet.test", 99},
                 {"http://meet.test", "", 0},
                 {"meet.test:0", "", 0},
                 {"meet.test:99999", "", 0},
                 {"https://user@meet.test", "", 0},
                 {"meet.test/path", "", 0},
                 {"", "", 0}};
    for (const auto& test : cases) {
        const auto address = ServiceLink::Address::parse(test.text);
        EXPECT_EQ(address.host, test.host) << test.text;
        EXPECT_TRUE(address.host.empty() || address.port == test.port) << test.text;
    }
}

TEST(MeetingLink, slowLookUpHoldsNothingUp)
{
    struct Listener : ServiceLink::Listener
    {
        void onLinkOpened() override {}
        void onLinkFrame(const nlohmann::json&) override {}
        void onLinkClosed() override {}
        bool onLinkTick() override
        {
            const std::lock_guard lock(slowLookUp.mutex);
            ticks += slowLookUp.stage == SlowLookUp::Stage::Running;
            slowLookUp.changed.notify_all();
            return true;
        }
        int ticks = 0; ///< during the look-up
    } listener;
    ServiceLink link(listener);
    link.setAddress({SLOW_HOST, 443});
    link.want();
    std::unique_lock lock(slowLookUp.mutex);
    EXPECT_TRUE(slowLookUp.changed.wait_for(lock, 20s, [&] { return listener.ticks >= 3; }))
        << "time limits stand still";
    lock.unlock();
    link.stop();
    lock.lock();
    ASSERT_EQ(slowLookUp.stage, SlowLookUp::Stage::Running) << "stop() waited for the look-up";
    slowLookUp.enter(SlowLookUp::Stage::Ending);
    slowLookUp.changed.wait(lock, [] { return slowLookUp.stage == SlowLookUp::Stage::Over; });
}

TEST(MeetingDevices, choiceStaysWithTheDevice)
{
    struct Camera : MeetingSdkSettingVideoDelegate
    {
        void onCameraStatusChanged(MeetingSdkDeviceStatus status) override { notes.push_back(text(status)); }
        void onSelectedCameraChanged(const std::string& id) override { notes.push_back(id); }
        std::vector<std::string> notes;
    };
    MainQueue queue;
    SdkSettings settings(queue);
    const auto camera = std::make_shared<Camera>();
    settings.getSettingVideoTestHelper()->setDelegate(camera);
    const auto plug = [&](const std::vector<MeetingSdkDeviceInfo>& devices) {
        settings.setDevices(MeetingSdkDeviceKind_Camera, devices);
        queue.deliver(0);
        return std::exchange(camera->notes, {});
    };
    const MeetingSdkDeviceInfo a{"a", "A", false};
    const MeetingSdkDeviceInfo b{"b", "B", true};
    EXPECT_THAT(plug({a}), IsEmpty()) << "what was there from the start isn't news";
    EXPECT_THAT(plug({a, b}), ElementsAre("1"));
    EXPECT_TRUE(settings.getCameraList()[0].isSelectedDevice());
    EXPECT_THAT(plug({b}), ElementsAre("2", "b"));
    EXPECT_THAT(plug({}), ElementsAre("3", ""));
    EXPECT_EQ(settings.selectDevice(MeetingSdkDeviceKind_Camera, "a"), MeetingSdkError_InvalidParameter);
}

} // namespace
