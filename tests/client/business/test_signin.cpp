/*
 * Runs the client against a local service through signing in, refusals, lost connections, signing
 * out and quitting. What the client tells is collected as lines in "said", and says() waits for
 * such a line. The service is told to refuse, ignore or stop before the step that is to suffer
 * from it. A line that is still there from an earlier step would satisfy a later wait, so "said"
 * is cleared where the same words are expected again. The end of the program is judged by its exit
 * code: 0 for quitting and 666 for starting anew.
 */
#include "business/sessionneeds.h"
#include "facadetest.h"
#include "provisioning/advancedoptionsworker.h"
#include "provisioning/wqprovision.h"

#include <QElapsedTimer>

using namespace std::chrono_literals;

namespace {

/// Runs the program until it ends.
int exitCode()
{
    // Without this a client that doesn't quit would hang the test. After ten seconds the loop ends
    // with -1, which none of the tests expects.
    QTimer::singleShot(10'000, qApp, [] { QCoreApplication::exit(-1); });
    return QCoreApplication::exec();
}

TEST_F(Client, startsSignsInAndLearnsWhatTheTenantOffers)
{
    start();
    signIn();
    // The provisioning comes last of the three messages, so waiting for it makes the exact
    // comparison on the next line possible.
    ASSERT_TRUE(says("provisioning")) << said.join(", ").toStdString();
    EXPECT_EQ(said, QStringList({"started", "login 10004", "provisioning"}));
    EXPECT_EQ(context.currentUserID(), "u-anna");
    EXPECT_TRUE(context.userLogined());
    EXPECT_TRUE(context.getServerConnectedStatus());
    EXPECT_FALSE(context.token().isEmpty());
    EXPECT_TRUE(context.getEnableIM());
    EXPECT_TRUE(context.getEnableAV());
    EXPECT_TRUE(context.getProvision().isValid());
    // Read through WqConfigMgr and not from the context, to show that the sign-in has also been
    // stored.
    EXPECT_EQ(WqConfigMgr().lastLoginUid(), "u-anna");
    EXPECT_EQ(WqConfigMgr().getLoginMode(), "password");
}

TEST_F(Client, tellsEveryRefusal)
{
    start();
    signIn("wrong");
    EXPECT_TRUE(says("login 10002 UNAUTHORIZED"));
    for (const char* type : {"TENANT_NOT_FOUND", "PHONE_NEED_VERIFY"}) {
        // The reason given by the service is passed on word for word behind the code 10002.
        service().refuseNext("login", type);
        signIn();
        EXPECT_TRUE(says(QString("login 10002 ") + type));
    }

    service().refuseNext("login", "LOGIN_EXPIRED");
    WqConfigMgr().setClientServer({}); // Before any tenant is looked up.
    // The lambda runs on the thread of the facade. An expired token is told as 10003, unlike the
    // 10002 of a refused password.
    QMetaObject::invokeMethod(facade.get(), [this] { facade->slot_loginByToken("old", "t-harbour"); });
    EXPECT_TRUE(says("login 10003 LOGIN_EXPIRED"));
    facade->callback_oauthLogin("10003", {});
    EXPECT_TRUE(says("login 10003"));

    said.clear();
    service().setCertificate(LocalService::Certificate::UnknownAuthority);
    signIn();
    EXPECT_TRUE(says("login 10002 CONNECT_SERVER_FAILED"));
    service().setCertificate(LocalService::Certificate::Good);
    // The rejected certificate has already left "login 10002 CONNECT_SERVER_FAILED", and the
    // stopped service must produce the same line again.
    said.clear();
    service().stop();
    signIn();
    EXPECT_TRUE(says("login 10002 CONNECT_SERVER_FAILED"));
    service().start();
    EXPECT_FALSE(context.userLogined());
}

TEST_F(Client, joinsAsTheUserWhoIsSignedInAlready)
{
    hear(WqConfCtrl::Instance(), &WqConfCtrl::sig_confBeginJoin, [](const WqConference& conference) {
        return "join " + conference.getExternalDialNumber() + ' ' + conference.getPassCode();
    });
    start();
    signIn();
    ASSERT_TRUE(says("provisioning"));
    // The number and passcode of the guest are set first, since the join that follows takes them
    // from the context.
    context.setGuestDial("4711");
    context.setGuestPassword("0815");
    ask([this] { facade->slot_loginGuest("Guest", "4711", {}); });
    EXPECT_TRUE(says("join 4711 0815"));
    // The passcode is used up by the join, and the stored login mode stays that of the user, so no
    // guest has signed in.
    EXPECT_EQ(context.getGuestPassword(), "");
    EXPECT_EQ(WqConfigMgr().getLoginMode(), "password");
}

TEST_F(Client, tellsThatItCouldNotStart)
{
    QString reason;
    QObject::connect(facade.get(), &WqQorUIInterface::sig_onLoginStatus, &ears,
                     [&](const QString&, const QString& text) { reason = text; });
    service().stop();
    start();
    EXPECT_TRUE(says("not started 2"));
    signIn();
    EXPECT_TRUE(says("login 10002"));
    EXPECT_TRUE(waitFor([&] { return !reason.isEmpty(); }));
    // The failed password sign-in has left a "login 10002" that would otherwise pass for the
    // answer to the token.
    said.clear();
    ask([this] { facade->slot_loginByToken("kept", "t-harbour"); });
    EXPECT_TRUE(says("login 10002"));
    // Leaves the service running again, as the test found it.
    service().start();
}

TEST_F(Client, comesBackWithoutAWordAboutItsTries)
{
    // Created before the client starts, so that the sign-in, where the token first appears, is
    // covered by the last check.
    const LogLines log;
    start();
    signIn();
    ASSERT_TRUE(says("provisioning"));
    said.clear();
    service().stop();
    EXPECT_TRUE(says("login 10005 CONNECT_SERVER_FAILED"));
    EXPECT_FALSE(context.userLogined());
    service().start();
    EXPECT_TRUE(says("login 10004"));
    // One line for the loss and one for the return. A failed try in between would add a third.
    EXPECT_EQ(said.size(), 2);
    EXPECT_EQ(log.count(context.token()), 0);
}

TEST_F(Client, asksForTheProvisioningUntilItIsThere)
{
    start();
    service().refuseNext("/settings/clients");
    signIn();
    EXPECT_TRUE(says("provisioning"));
}

/// So that whoever tries again signs in again.
TEST_F(Client, hasSignedNobodyInWithoutTheProvisioning)
{
    SessionNeeds::pauses = {50ms, 1s, 500ms};
    start();
    // Three refusals in a row make the whole sign-in fail, while the single one in the test before
    // is overcome by trying again.
    for (int at = 0; at < 3; ++at) {
        service().refuseNext("/settings/clients");
    }
    signIn();
    ASSERT_TRUE(says("login 10002"));
    EXPECT_EQ(SignIn::phase(), SignIn::Phase::Out);
    EXPECT_EQ(context.token(), "");
}

TEST_F(Client, asksForTheProvisioningThatABrokenConnectionHasTakenAway)
{
    start();
    service().ignoreNext("/settings/clients");
    signIn();
    ASSERT_TRUE(says("login 10004"));
    // The connection may be cut only when the request has arrived and hangs without an answer. Cut
    // earlier, it would test an ordinary reconnect.
    ASSERT_TRUE(service().waitFor("/settings/clients"));
    service().dropConnections();
    EXPECT_TRUE(says("provisioning"));
}

TEST_F(Client, learnsTheTenantsConferenceOptions)
{
    hear(facade.get(), &WqQorUIInterface::sig_onAdvanceOptionsOk, [] { return QString("options"); });
    WqConfigMgr().setTenantId("t-harbour");
    start();
    signIn();
    ASSERT_TRUE(says("provisioning"));
    AdvancedOptionsWorker options;
    // The worker is filled in and put into the context before the request, so that the options are
    // asked for with these settings in place.
    options.setPlatform("QV");
    options.setIsMtgSdkBig(true);
    context.setOptWorker(options);
    ask([this] { facade->slot_getConfAdvanceOptions("standard"); });
    ASSERT_TRUE(says("options"));
    EXPECT_FALSE(context.getOptWorker().getConfROpts().isEmpty());
}

TEST_F(Client, quitsWithoutSigningOut)
{
    WqConfigMgr().setToken("kept");
    start();
    signIn();
    ASSERT_TRUE(says("provisioning"));
    service().forgetReceived();
    QElapsedTimer time;
    time.start();
    // Emitted before the event loop runs. The exit code 0 shows that the wish to quit isn't lost
    // until then.
    emit AppSignals::Instance()->sig_quit();
    EXPECT_EQ(exitCode(), 0);
    facade.reset();
    // The time includes taking down the facade, whose thread must have finished by then.
    EXPECT_LT(time.elapsed(), 8000);
    EXPECT_TRUE(thread.isFinished());
    EXPECT_TRUE(service().received("logout").empty());
    EXPECT_EQ(WqConfigMgr().getToken(), "kept");
}

TEST_F(Client, signsOutAndStartsAnew)
{
    WqConfigMgr settings;
    settings.setToken("kept");
    settings.setPassword("secret");
    // With this off, signing out must remove the stored password along with the token.
    settings.setRememberPwd(false);
    start();
    signIn();
    ASSERT_TRUE(says("provisioning"));
    service().forgetReceived();
    facade->slot_logout(); // as from a window
    EXPECT_EQ(exitCode(), 666);
    EXPECT_TRUE(service().waitFor("logout"));
    EXPECT_TRUE(settings.getToken().isEmpty());
    EXPECT_TRUE(settings.getPassword().isEmpty());
    EXPECT_TRUE(context.token().isEmpty());
    EXPECT_EQ(said.filter("login"), QStringList("login 10004")); // It is no failure.
}

TEST_F(Client, keepsTheStoredSignInWhenItStartsAnewForWantOfTheService)
{
    WqConfigMgr().setToken("kept");
    service().stop();
    start();
    EXPECT_TRUE(says("not started 2"));
    // Starting anew by itself isn't signing out, so the exit code is the same 666 but the token
    // stays.
    QMetaObject::invokeMethod(facade.get(), &WqQorUIInterface::slot_restart);
    EXPECT_EQ(exitCode(), 666);
    EXPECT_EQ(WqConfigMgr().getToken(), "kept");
    service().start();
}

TEST_F(Client, quitsWhileASilentServerHoldsItsStartUp)
{
    service().forgetReceived();
    service().ignoreNext("/ops/privacy/url");
    start();
    // Waiting for the request makes sure that the quitting falls into the middle of the start-up.
    // That "said" stays empty shows that not even "started" was told.
    ASSERT_TRUE(service().waitFor("/ops/privacy/url"));
    QElapsedTimer time;
    time.start();
    emit AppSignals::Instance()->sig_quit();
    EXPECT_EQ(exitCode(), 0);
    facade.reset();
    EXPECT_LT(time.elapsed(), 8000);
    EXPECT_EQ(said, QStringList());
}

} // namespace
