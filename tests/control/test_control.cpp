/*
 * Drives one SDK object from outside and compares the text lines recorded by test doubles for the
 * engine, the server link and the application. Server input comes in through push() and receive(),
 * engine input through engine.report(). Engine calls such as init and login wait in a queue until
 * DoInternalTaskMustCalledByUIThread() runs them, so a test calls that before it looks for them in
 * engine.lines(). Records pile up until clear() or take(), so an expectation covers just what
 * happened since the last of these.
 */
#include "controltest.h"

#include <filesystem>

using namespace QORCLOUD;
using nlohmann::json;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

TEST_F(Control, startsTheEngineOnTheUiThreadAndLogsItInOnceTheDeviceIsRegistered)
{
    // There is no media service before initMediaService(), and its 0 means only that the start is
    // queued: the application is told RUN_ONE_CALL, while the engine sees nothing until the
    // UI-thread task runs.
    EXPECT_EQ(sdk->getMediaService(), nullptr);
    EXPECT_EQ(sdk->initMediaService("QV", "{}"), 0);
    EXPECT_THAT(application.lines(), ElementsAre(RUN_ONE_CALL));
    EXPECT_THAT(engine.lines(), IsEmpty());
    sdk->DoInternalTaskMustCalledByUIThread();
    EXPECT_THAT(engine.lines(), ElementsAre("init {}"));

    engine.report("onSdkReady", R"({"result":0})");
    sdk->DoInternalTaskMustCalledByUIThread();
    application.clear();
    engine.clear();

    // The engine is ready but there is no media account yet. Empty application lines therefore
    // also show that no login has been queued, since a queued call would announce itself with
    // RUN_ONE_CALL.
    receive({{"msg", "internal_info"}, {"userid", "u-anna"}, {"tenantId", "t-harbour"}, {"token", "t"}});
    EXPECT_THAT(application.lines(), IsEmpty());
    EXPECT_EQ(sdk->getUserID(), "u-anna");
    application.clear();

    // The registration brings the last thing that the login needs. The two notices come before
    // RUN_ONE_CALL, and the login reaches the engine with the next UI-thread task.
    push("d1/devicemgr_event", REGISTRATION);
    EXPECT_THAT(application.lines(),
                ElementsAre(R"(notify confsdknotify_DEVICE_NAME_CHANGED {"deviceId":"d1","deviceName":"Desk"})",
                            R"(notify REGINFO {"deviceid":"d1"})", RUN_ONE_CALL));
    sdk->DoInternalTaskMustCalledByUIThread();
    EXPECT_THAT(engine.lines(), ElementsAre("login anna-media secret"));
    EXPECT_EQ(sdk->getDispName(), "Anna");
}

// Takes the two conditions of the login in the opposite order: the account is known first,
// readiness follows. A ready report with result 5 counts as a failure and must leave the login
// pending, so that the later result 0 can still bring it.
TEST_F(Control, logsTheEngineInWhenItBecomesReadyAfterTheRegistration)
{
    sdk->initMediaService("QV", "{}");
    sdk->DoInternalTaskMustCalledByUIThread();
    push("d1/devicemgr_event", REGISTRATION);
    engine.clear();
    engine.report("onSdkReady", R"({"result":5})");
    sdk->DoInternalTaskMustCalledByUIThread();
    EXPECT_THAT(engine.lines(), IsEmpty());
    engine.report("onSdkReady", R"({"result":0})");
    sdk->DoInternalTaskMustCalledByUIThread();
    EXPECT_THAT(engine.lines(), ElementsAre("login anna-media secret"));
}

TEST_F(Control, authenticatesTheEngineAnewForOtherSettingsAndWhenItExpires)
{
    startEngine();
    const char* other = R"({"domain":"other.test"})";
    const auto init = std::string("init ") + other;
    EXPECT_EQ(sdk->initMediaService("QV", other), 0);
    sdk->DoInternalTaskMustCalledByUIThread();
    EXPECT_THAT(engine.lines(), ElementsAre(init));

    engine.report("onSdkReady", R"({"result":0})");
    sdk->DoInternalTaskMustCalledByUIThread();
    // The application hears of the expiry at once, without a UI-thread task. Only the last line is
    // compared because earlier ones are still in the record.
    engine.report("onAuthIdentityExpired", R"({"result":0})");
    EXPECT_EQ(application.lines().back(), R"(av onAuthIdentityExpired {"result":0})");
    engine.clear();
    // The settings equal those of the previous init, so a difference in them cannot explain
    // another init; the expiry has to.
    EXPECT_EQ(sdk->initMediaService("QV", other), 0);
    sdk->DoInternalTaskMustCalledByUIThread();
    EXPECT_THAT(engine.lines(), ElementsAre(init));
}

TEST_F(Control, asksAgainForWhatIsMissingWhenACallWaits)
{
    wire.signalResult = "SERVER_ERROR";
    becomeReady();
    engine.report("onLogin", R"({"result":-1})");
    wire.signalResult = "SUCCESS";
    // Counts what one waiting call sets off on either road, requests on the wire plus engine
    // calls. The UI-thread task has to run before the count, or a queued login would be missed,
    // and take() empties both records so that the next count starts from zero.
    const auto askedFor = [this] {
        sdk->wantCall();
        sdk->DoInternalTaskMustCalledByUIThread();
        return wire.take().size() + engine.take().size();
    };
    EXPECT_EQ(askedFor(), 1u); // the device is registered
    EXPECT_EQ(askedFor(), 0u); // on its way
    engine.report("onLogin", R"({"result":0})");
    EXPECT_EQ(askedFor(), 0u);
    // An expired identity brings a new login by itself: wantCall() is not called again here.
    engine.report("onIdentityExpired", R"({"result":0})");
    sdk->DoInternalTaskMustCalledByUIThread();
    EXPECT_THAT(engine.lines(), ElementsAre("login anna-media secret"));
}

TEST_F(Control, tellsANewListenerOfEngineCallsThatWait)
{
    // Both calls are queued while nobody listens, so their announcements are lost. Setting a
    // listener has to repeat RUN_ONE_CALL once per waiting call, here for init and leave;
    // otherwise the application would not know that it must run them.
    sdk->setConfListener(nullptr);
    sdk->initMediaService("QV", "{}");
    sdk->getMediaService()->leave();
    sdk->setConfListener(&application);
    EXPECT_THAT(application.lines(), ElementsAre(RUN_ONE_CALL, RUN_ONE_CALL));
}

TEST_F(Control, passesServerEventsOn)
{
    const json autonomy{{"event", "trans_autonomic_action"}};
    const json join{{"event", "confmgr_endpoint_change"}, {"operation", "confmgr_participant_join"}};
    // Each row gives the pushed name, the event and the exact lines expected, where an empty list
    // means silence. Keys in the expected text are in alphabetical order because nlohmann::json
    // sorts them. A join is passed on only with an endpoint, the extra field "why" is dropped, and
    // a token survives only beside the signal SUCCESS. The last rows are a family that is not
    // passed on, a name without a slash and a null event.
    const struct
    {
        const char* name;
        json event;
        std::vector<std::string> heard;
    } cases[] = {
        {"u/confmanager_event",
         {{"event", "confmgr_new"}},
         {R"(notify u/confmanager_event [{"event":"confmgr_new"}])"}},
        {"u/confmanager_event", {{"event", "confmgr_conference_change_layout"}}, {}},
        {"u/confmanager_event", {{"event", "ctrl_cmd_mute"}}, {}},
        {"u/confmanager_event", with(join, "operation", "confmgr_participant_leave"), {}},
        {"u/confmanager_event", join, {}},
        {"u/confmanager_event",
         with(join, "endpoint", json::object()),
         {R"(notify u/confmanager_event [{"endpoint":{},"event":"confmgr_endpoint_change",)"
          R"("operation":"confmgr_participant_join"}])"}},
        {"u/devicemgr_event", {{"event", "other"}}, {R"(notify 0/devicemgr_event [{"event":"other"}])"}},
        {"u/trans_server_autonomy",
         with(with(autonomy, "action", "BE_LOGOUT"), "why", "x"),
         {R"(notify trans_server_autonomy {"action":"BE_LOGOUT"})"}},
        {"u/trans_server_autonomy",
         with(with(with(autonomy, "action", "sso_login"), "signal", "SUCCESS"), "token", "t1"),
         {R"(notify trans_server_autonomy {"action":"sso_login","token":"t1"})"}},
        {"u/trans_server_autonomy",
         with(with(with(autonomy, "action", "sso_login"), "signal", "NO"), "token", "t1"),
         {R"(notify trans_server_autonomy {"action":"sso_login","token":""})"}},
        {"u/chatmanager_event", {{"event", "x"}}, {}},
        {"nofamily", {{"event", "x"}}, {}},
        {"u/confmanager_event", nullptr, {}},
    };
    for (const auto& [name, event, heard] : cases) {
        // Without this, lines of an earlier row would count against the present one.
        application.clear();
        push(name, event);
        EXPECT_EQ(application.lines(), heard) << name << " " << event;
    }
}

TEST_F(Control, followsRenamesOfItsOwnDeviceOnly)
{
    // For a meeting room device the device id serves as the user id, hence "d1" although no user
    // has been named.
    push("d1/devicemgr_event", with(REGISTRATION, "isMeetingRoomDevice", true));
    EXPECT_EQ(sdk->getUserID(), "d1");
    const json rename{{"event", "devicemgr_device_change_device_name"}, {"deviceName", "Hall"}};
    // A rename is matched by deviceId. The one for "other" must leave "Desk" in place, and the
    // record is cleared after it so that the single notice below belongs to the device's own
    // rename.
    push("d1/devicemgr_event", with(rename, "deviceId", "other"));
    EXPECT_EQ(sdk->getDispName(), "Desk");
    application.clear();
    push("d1/devicemgr_event", with(rename, "deviceId", "d1"));
    EXPECT_EQ(sdk->getDispName(), "Hall");
    EXPECT_THAT(application.lines(),
                ElementsAre(R"(notify confsdknotify_DEVICE_NAME_CHANGED {"deviceId":"d1","deviceName":"Hall"})"));
}

TEST_F(Control, survivesMalformedInput)
{
    startEngine();
    push("d1/devicemgr_event", REGISTRATION);
    sdk->DoInternalTaskMustCalledByUIThread();
    // One event lacks a field, one has a number where text belongs, one is empty. A registration
    // has to be taken whole or not at all: the account checked below is still that of the valid
    // event.
    for (const auto& event :
         {without(REGISTRATION, "isMeetingRoomDevice"), with(REGISTRATION, "qvPassword", 5), json::object()}) {
        push("d1/devicemgr_event", event);
    }
    EXPECT_EQ(sdk->myInfo().av_user, "anna-media");
    EXPECT_EQ(sdk->myInfo().av_pwd, "c2VjcmV0");

    receive({{"msg", 5}});
    receive({{"msg", "internal_info"}, {"userid", 5}});
    receive({{"msg", "changed"}, {"collection", "stream-quivvel-notify-user"}, {"fields", 1}});
    application.clear();
    // A login report is parsed, so text that is not JSON, or a result that is not a number, is
    // dropped instead of being passed on.
    engine.report("onLogin", "no json");
    engine.report("onLogin", R"({"result":"x"})");
    EXPECT_THAT(application.lines(), IsEmpty());
    sdk->setInternal(R"({"AppWritableDataPath":5})");
    // The byte 0xff cannot occur in UTF-8, and dump() of nlohmann::json throws on such text by
    // default. The command must still get its reply.
    sdk->sendCommand("unknown\xff", "\xff");
    EXPECT_EQ(replyTo("unknown\xff")["result"]["type"], "SDK_UNIMPLEMENT");
}

TEST_F(Control, explainsAFailedLoginOfTheEngineOnce)
{
    // The text "x" from the engine is replaced by a message for the user, and the identical second
    // failure is swallowed. Success is passed on with an empty errMsg. A report of an unknown type
    // goes through unchanged, even though "any" is not JSON.
    startEngine();
    engine.report("onLogin", R"({"result":3,"errMsg":"x"})");
    engine.report("onLogin", R"({"result":3,"errMsg":"x"})");
    engine.report("onLogin", R"({"result":0})");
    engine.report("onSomething", "any");
    EXPECT_THAT(application.lines(), ElementsAre(R"(av onLogin {"errMsg":"登录媒体服务器失败","result":3})",
                                                 R"(av onLogin {"errMsg":"","result":0})", "av onSomething any"));
}

TEST_F(Control, isSilentOnceStoppedAndCanBeStartedAgain)
{
    startEngine();
    // This leave is still queued when stop() comes. The engine then sees cleanup alone, so
    // stopping has to discard waiting calls, and the UI-thread task further down must not revive
    // them.
    sdk->getMediaService()->leave();
    application.clear();
    sdk->sendCommand(CONF::SEARCH, "{}");
    sdk->stop();
    // Taken after stop(), so lines that stopping itself produces are allowed; from here on the
    // number must not grow.
    const auto heard = application.lines().size();
    EXPECT_THAT(engine.lines(), ElementsAre("cleanup"));
    EXPECT_EQ(registeredProcesses(), 0u);
    engine.report("onLogin", R"({"result":0})");
    sdk->sendCommand(CONF::SEARCH, "{}");
    sdk->DoInternalTaskMustCalledByUIThread();
    EXPECT_THAT(engine.lines(), ElementsAre("cleanup"));
    EXPECT_EQ(application.lines().size(), heard);

    sdk->setQorTrans(&trans);
    // Setting the same transport twice must register one process, not two.
    sdk->setQorTrans(&trans);
    EXPECT_EQ(registeredProcesses(), 1u);
    EXPECT_EQ(sdk->initMediaService("QV", "{}"), 0);
    EXPECT_TRUE(application.waitFor(R"(av onSdkReady {"result":0})"));
}

TEST_F(Control, saysWhenThereIsNoEngine)
{
    // Without an engine the calls return -1, a null pointer or 0, and those without a result must
    // simply come back. The failed start must not be remembered: once the engine is there, the
    // same initMediaService() succeeds.
    g_engine = nullptr;
    EXPECT_EQ(sdk->initMediaService("QV", "{}"), -1);
    EXPECT_EQ(sdk->getMediaService(), nullptr);
    EXPECT_EQ(sdk->getConfUiControlService(), nullptr);
    EXPECT_EQ(sdk->backToConference(), -1);
    EXPECT_EQ(sdk->setLayout({}, nullptr, 0), 0);
    sdk->setCustomUIOption(CustomUI_ChatButton, false, "test");
    sdk->sendCommand(CONF::LEAVECONF, "");
    g_engine = &engine;
    EXPECT_EQ(sdk->initMediaService("QV", "{}"), 0);
}

// Read while this file's globals are initialised, before the tests run, to show that asking for
// the instance does not create it.
const auto* const SDK_AT_START = QorConfSDK_Factory::getInstance();
const auto* const INTERNAL_SDK_AT_START = getInternalConfSDK();

TEST(Factory, makesOneObject)
{
    EXPECT_EQ(SDK_AT_START, nullptr);
    EXPECT_EQ(INTERNAL_SDK_AT_START, nullptr);
    auto* sdk = QorConfSDK_Factory::createInstance("QV", "en_us");
    // Other arguments do not make a second object; the first one is returned.
    EXPECT_EQ(QorConfSDK_Factory::createInstance("JC", "zh_cn"), sdk);
    EXPECT_EQ(QorConfSDK_Factory::getInstance(), sdk);
    ASSERT_NE(getInternalConfSDK(), nullptr);
    EXPECT_EQ(sdk->getMyInfo(), R"({"av_user":"","device_id":"","device_name":"","device_type":"",)"
                                R"("is_meeting_room_device":false,"my_dial_num":"","register_user_id":"",)"
                                R"("register_user_name":"","serial_number":"","user_id":""})");

    // The process id keeps test runs that go on at the same time out of each other's folder. The
    // folder does not exist yet, so setInternal() has to create it together with "avatar".
    const auto folder = std::filesystem::path(testing::TempDir()) / ("control" + std::to_string(getpid()));
    sdk->setInternal(json{{"AppWritableDataPath", folder}}.dump());
    EXPECT_TRUE(std::filesystem::is_directory(folder / "avatar"));
    std::filesystem::remove_all(folder);
}

} // namespace
