/*
 * Signs accounts in and out of the engine and checks both the immediate return codes and the notes
 * that follow later. A call that returns 0 has merely been accepted; its outcome arrives as a
 * note, so the tests wait with expect before they rely on it. The path is init, READY, login,
 * LOGGED_IN, join, and a step taken too early is refused or held back. Taking the notes empties
 * the list, so an exact list covers just what happened since the last take.
 */
#include "enginetest.h"

using testing::ElementsAre;

namespace {

constexpr int NOT_AUTHENTICATED = 1004;
constexpr char READY[] = R"(onSdkReady {"result":0})";
constexpr char LOGGED_IN[] = R"(onLogin {"result":0})";
constexpr char LOGGED_OUT[] = R"(onLogout {"result":0})";

using SignIn = EngineTest;

TEST_F(SignIn, loginWaitsForTheAuthentication)
{
    EXPECT_EQ(engine.join("1", "", "Anna"), NOT_AUTHENTICATED);
    EXPECT_EQ(engine.init(initParameters()), 0);
    EXPECT_EQ(engine.init(initParameters()), 0);
    EXPECT_EQ(login("u-anna"), 0);
    EXPECT_EQ(engine.join("1", "", "Anna"), NOT_AUTHENTICATED);
    expect(LOGGED_IN);
    // Repeating init and login with the same arguments is accepted but sends nothing: in the end
    // the service has seen one request of each kind.
    EXPECT_EQ(engine.init(initParameters()), 0);
    EXPECT_EQ(login("u-anna"), 0);
    EXPECT_THAT(notes.take(), ElementsAre(READY, LOGGED_IN));
    EXPECT_EQ(service.received("meeting.auth").size(), 1u);
    EXPECT_EQ(service.received("meeting.login").size(), 1u);
}

TEST_F(SignIn, whoSignsOutWhileHisLoginWaitsStaysOut)
{
    EXPECT_EQ(engine.init(initParameters()), 0);
    EXPECT_EQ(login("u-anna"), 0);
    // Anna's login has not gone out yet, because READY is still to come, so the logout merely
    // drops it. No LOGGED_OUT follows, and the one meeting.login that the service receives is
    // Ben's.
    engine.logout();
    expect(READY);
    EXPECT_EQ(login("u-ben"), 0);
    expect(LOGGED_IN);
    EXPECT_THAT(notes.take(), ElementsAre(READY, LOGGED_IN));
    EXPECT_EQ(service.received("meeting.login").size(), 1u);
}

TEST_F(SignIn, aGoodAuthenticationAfterAFailedOne)
{
    EXPECT_EQ(engine.init(initParameters("wrong")), 0);
    expect(R"(onSdkReady {"result":1})");
    // The refused login is still remembered: the next good init leads to LOGGED_IN without another
    // login call.
    EXPECT_EQ(login("u-anna"), NOT_AUTHENTICATED);
    EXPECT_EQ(engine.join("1", "", "Anna"), NOT_AUTHENTICATED);
    notes.take();

    EXPECT_EQ(engine.init(initParameters()), 0);
    expect(LOGGED_IN);
    EXPECT_THAT(notes.take(), ElementsAre(READY, LOGGED_IN));
    EXPECT_EQ(engine.join("1", "", "Anna"), 0);
}

TEST_F(SignIn, anotherTokenIsAuthenticatedAnew)
{
    authenticate();
    // A different token gives up the authentication already gained, so its failure leaves the
    // engine unable to join.
    EXPECT_EQ(engine.init(initParameters("wrong")), 0);
    expect(R"(onSdkReady {"result":1})");
    EXPECT_EQ(engine.join("1", "", "Anna"), NOT_AUTHENTICATED);
}

TEST_F(SignIn, aRefusedRequest)
{
    EXPECT_EQ(engine.init(R"({"domain":"http://example.test","jwtoken":"x"})"), 5);
    expect(R"(onSdkInitFailed {"result":5})");
    EXPECT_EQ(login("u-anna"), NOT_AUTHENTICATED);
    EXPECT_EQ(engine.init("rubbish"), 5);
    authenticate();
}

TEST_F(SignIn, anotherAccountAfterSigningOut)
{
    steer([](State& state) { planMeeting(state, {NUMBER, "1234", "u-ben"}); });
    authenticate();
    login("u-anna");
    expect(LOGGED_IN);
    notes.take();

    EXPECT_EQ(engine.logout(), 0);
    EXPECT_EQ(login("u-ben"), 0);
    expect(LOGGED_IN);
    EXPECT_THAT(notes.take(), ElementsAre(LOGGED_OUT, LOGGED_IN));
    EXPECT_EQ(engine.join(std::to_string(NUMBER), "", "Ben"), 0);
    expect("onCallConnected");
    EXPECT_TRUE(engine.checkIsHost()) << "Ben's own meeting";
}

TEST_F(SignIn, anotherAccountWithoutSigningOut)
{
    authenticate();
    login("u-anna");
    expect(LOGGED_IN);
    login("u-ben");
    // The first LOGGED_IN has not been taken and would satisfy a plain wait at once, so this waits
    // for two.
    expect(LOGGED_IN, 2);
    EXPECT_THAT(notes.take(), ElementsAre(READY, LOGGED_IN, LOGGED_OUT, LOGGED_IN));

    // A guest has no account, and waits where there is no host.
    EXPECT_EQ(login(""), 0);
    EXPECT_EQ(engine.join(std::to_string(NUMBER), "1234", "Somebody"), 0);
    expect("WaitingForHost");
    EXPECT_EQ(engine.getMyUserID(), 0);
}

TEST_F(SignIn, aRefusedAccountCanTryAgain)
{
    authenticate();
    EXPECT_EQ(engine.login("anna@harbour.test", "wrong"), 0);
    expect(R"(onLogin {"result":-1})");
    EXPECT_EQ(login("u-anna"), 0);
    expect(LOGGED_IN);
}

TEST_F(SignIn, cleanupLeavesTheEngineReady)
{
    enter();
    // Cleanup ends the meeting before it signs out and keeps the authentication, which is why
    // login works afterwards without init.
    EXPECT_EQ(engine.cleanup(), 0);
    expect(LOGGED_OUT);
    EXPECT_THAT(notes.take(), ElementsAre(R"(onCallEnd {"result":0})",
                                          R"(onEndReason {"reason":"EndMeetingReason_None"})", LOGGED_OUT));
    EXPECT_EQ(login("u-anna"), 0);
    expect(LOGGED_IN);
}

TEST_F(SignIn, aNewEngineAfterTheLast)
{
    enter();
    QORCLOUD::AVSDK_Factory::releaseInstance();
    EXPECT_EQ(QORCLOUD::AVSDK_Factory::getInstance(), nullptr);
    // Whatever was still queued when the engine went must not reach the notifier.
    MeetingSdk::sharedSDK()->deliverReports();
    EXPECT_THAT(notes.take(), ElementsAre());

    QORCLOUD::AVSDK& next = *QORCLOUD::AVSDK_Factory::createInstance("JC", "");
    next.setNotifier(&notes);
    EXPECT_EQ(next.init(initParameters()), 0);
    expect(READY);
}

} // namespace
