#include "doubles.h"

#include <future>
#include <thread>

using namespace QORCLOUD;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;

namespace {

std::vector<std::string> reportsOf(Application& application)
{
    std::vector<std::string> reports;
    for (const auto& call : application.heard()) {
        if (call.find("onMeeting") != std::string::npos) {
            reports.push_back(call.substr(call.rfind(' ') + 1));
        }
    }
    return reports;
}

} // namespace

TEST_F(ManagerTest, tellsOnceAChangeWhetherMeetingsCanStart)
{
    ASSERT_EQ(start(), 0);
    becomeReady();
    libraries.transport->onTransNotify("serverstatus_connected", "{}");
    libraries.transport->onTransNotify("loginstatus_ok", "{}");
    EXPECT_THAT(reportsOf(application), ElementsAre("onMeetingUnready", "onMeetingReady"));

    application.forget();
    libraries.transport->onTransNotify("serverstatus_disconnectd", "{}");
    libraries.transport->onTransNotify("loginStatus_failed", "{}");
    EXPECT_THAT(application.heard(), ElementsAre("notify TRANSFER serverstatus_disconnectd",
                                                 "notify CONF onMeetingUnready", "notify TRANSFER loginStatus_failed"));
    libraries.transport->onTransNotify("loginstatus_ok", "{}");
    libraries.conference->onCtrlNotify("confsdknotify_callsignal_ok", "");
    manager.logout();
    manager.logout();
    EXPECT_THAT(reportsOf(application), ElementsAre("onMeetingUnready", "onMeetingReady", "onMeetingUnready"));
    EXPECT_EQ(libraries.count("transport logout"), 2u);
    EXPECT_THAT(application.heard(), Not(Contains("notify CONF confsdknotify_callsignal_ok")));
}

TEST_F(ManagerTest, tellsThatMeetingsCannotStartWithoutTheEngine)
{
    ASSERT_EQ(start(), 0);
    for (const char* loss : {"onLogout", "onIdentityExpired", "onAuthIdentityExpired"}) {
        becomeReady();
        application.forget();
        libraries.media->onNotify("AuthServiceEvent", loss, R"({"result":0})");
        EXPECT_THAT(reportsOf(application), ElementsAre("onMeetingUnready")) << loss;
    }
}

TEST_F(ManagerTest, guestsNeedNoSignInAtTheEngine)
{
    ASSERT_EQ(start(), 0);
    const auto becomeReadyButForTheEngine = [] {
        libraries.media->onNotify("AuthServiceEvent", "onSdkReady", R"({"result":0})");
        libraries.transport->onTransNotify("loginstatus_ok", "{}");
        libraries.conference->onCtrlNotify("confsdknotify_callsignal_ok", "");
    };
    manager.loginByPassword("", "", "anna", "password", "");
    becomeReadyButForTheEngine();
    EXPECT_THAT(reportsOf(application), ElementsAre("onMeetingUnready"));
    manager.loginByGuestWithTid("", "", "Anna", "", "");
    becomeReadyButForTheEngine();
    EXPECT_THAT(reportsOf(application), ElementsAre("onMeetingUnready", "onMeetingReady"));
}

TEST_F(ManagerTest, reportsStayInOrderWhenThreadsCompete)
{
    ASSERT_EQ(start(), 0);
    becomeReady();
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; ++i) {
        threads.emplace_back([] {
            for (int round = 0; round < 200; ++round) {
                libraries.transport->onTransNotify("serverstatus_disconnectd", "{}");
                libraries.transport->onTransNotify("loginstatus_ok", "{}");
                libraries.conference->onCtrlNotify("confsdknotify_callsignal_ok", "");
            }
        });
    }
    for (auto& thread : threads) {
        thread.join();
    }
    becomeReady();
    const auto reports = reportsOf(application);
    EXPECT_EQ(std::adjacent_find(reports.begin(), reports.end()), reports.end());
    EXPECT_EQ(reports.back(), "onMeetingReady");
}

TEST_F(ManagerTest, asksForTheProvisioningOnceASignIn)
{
    ASSERT_EQ(start(), 0);
    manager.loginByToken("https://server.test", "t", "token", true, "");
    libraries.transport->onTransNotify("loginstatus_ok", "{}");
    libraries.transport->onTransNotify("loginstatus_ok", "{}"); // back after a broken connection
    EXPECT_EQ(libraries.count("IM update_getprovision "), 1u);
    manager.loginBySAML("", "");
    libraries.transport->onTransNotify("loginstatus_ok", "{}");
    EXPECT_EQ(libraries.count("IM update_getprovision "), 2u);
}

TEST_F(ManagerTest, putsTheLibrarysNameBeforeWhatItReports)
{
    ASSERT_EQ(start(), 0);
    libraries.messaging->onIMCommand("chat_sendMessage", "1");
    libraries.messaging->onIMNotify("chatmanager_event", "2");
    libraries.conference->onCtrlCommand("confinfo", "3");
    libraries.media->onNotify("MeetingServiceEvent", "onCallEnd", "4");
    libraries.media->onNotify("AuthServiceEvent", "onSdkReady", "{}"); // without a result nobody could use it
    EXPECT_THAT(application.heard(), ElementsAre("reply IM chat_sendMessage", "notify IM chatmanager_event",
                                                 "reply CONF confinfo", "notify AV onCallEnd"));
    EXPECT_EQ(application.dataOf("notify AV onCallEnd"), "4");
}

TEST_F(ManagerTest, unwrapsTheAnswerAboutANewerApplication)
{
    ASSERT_EQ(start(), 0);
    const std::pair<const char*, const char*> cases[] = {
        {R"({"result":{"data":{"version":"1"}}})", R"({"version":"1"})"},
        {R"({"result":{"code":0}})", "null"},
        {R"({"result":{}})", R"({"result":{}})"},
        {R"({"result":[1]})", R"({"result":[1]})"},
        {"no JSON", "no JSON"},
    };
    for (const auto& [received, given] : cases) {
        libraries.conference->onCtrlCommand("getappinfo", received);
        EXPECT_EQ(application.dataOf("reply CONF getappinfo"), given);
    }
}

TEST_F(ManagerTest, aListenerTakenAwayIsNotCalledAnyMore)
{
    ASSERT_EQ(start(), 0);
    std::promise<void> inside, release;
    application.onCall = [&](const std::string& call) {
        if (call == "notify IM slow") {
            inside.set_value();
            release.get_future().wait();
        }
    };
    std::thread library([] { libraries.messaging->onIMNotify("slow", ""); });
    inside.get_future().wait();
    auto removed = std::async(std::launch::async, [this] { manager.setSDKListener(nullptr); });
    EXPECT_EQ(removed.wait_for(std::chrono::milliseconds(20)), std::future_status::timeout);
    release.set_value();
    removed.get();
    application.forget();
    libraries.messaging->onIMNotify("late", "");
    EXPECT_THAT(application.heard(), ElementsAre());
    library.join();
}

TEST_F(ManagerTest, routesCommandsByModule)
{
    EXPECT_EQ(manager.sendCommand("CONF", "confinfo", "{}"), 5);
    EXPECT_EQ(manager.getUniformUserName(), "user_of_standalone_mode");
    ASSERT_EQ(start(), 0);
    libraries.calls.clear();
    EXPECT_EQ(manager.sendCommand("IM", "chat_getRoomList", "{}"), 0);
    EXPECT_EQ(manager.sendCommand("conf", "confinfo", "{}"), 0);
    manager.joinMeeting("123", "Anna", "", true, "");
    manager.leaveMeeting();
    manager.endMeeting();
    const auto join =
        R"(CONF startconf {"conferenceDialNumber":"123","dispname":"Anna","force":true,"passcode":"","zak":""})";
    EXPECT_THAT(libraries.calls, ElementsAre("IM chat_getRoomList {}", join, "CONF leaveconf ", "CONF endconf "));
}

TEST_F(ManagerTest, remembersWhatIsHiddenInTheMeetingWindow)
{
    manager.setUICustomization(CHAT_BUTTON, false);
    ASSERT_EQ(start(), 0);
    manager.setUICustomization(MEETING_PANEL, false);
    manager.setUICustomization(UICustomizationType(7), false);
    EXPECT_EQ(libraries.count("panel hidden"), 1u);
    EXPECT_FALSE(manager.getUICustomization(CHAT_BUTTON));
    EXPECT_FALSE(manager.getUICustomization(MEETING_PANEL));
    EXPECT_TRUE(manager.getUICustomization(INVITE_BUTTON));
    EXPECT_TRUE(manager.getUICustomization(UICustomizationType(7)));
    manager.setUICustomization(CHAT_BUTTON, true);
    manager.setUICustomization(MEETING_PANEL, true);
}
