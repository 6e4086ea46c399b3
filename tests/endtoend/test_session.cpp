/*
 * Follows one user through signing in, signing out, restarts and links, mostly with the keyboard,
 * on a desktop where somebody else signed in last. The tests prepare settings before the client
 * starts, wait for a page or window before they type, and then look at the exit code, the stored
 * settings, the log and what the service received. When the client restarts itself, ben.program
 * still stands for the process that ended, so its successor is recognised by its windows.
 */
#include "accounts.h"
#include "meetings.h"
#include "support/builtclient.h"
#include "support/fulldisk.h"
#include "support/planned.h"

#include <QDirIterator>

namespace {

/// Ben at his computer, with a client that knows its service. Anna signed in there last.
class Desk : public testing::Test
{
protected:
    // Anna's account is therefore filled in already when the client opens, and signIn() has to
    // replace it.
    Desk() { ben.set("login/lastUserAccount", "anna@harbour.test"); }

    // Pages are told apart by the number in the client's log: in these tests 3 is the first one, 4
    // follows a refused password, and 5 offers the enterprises.
    bool showsPage(int page) { return ben.logs("slot_jumpPage Page = " + QByteArray::number(page)); }

    /// With the keyboard alone.
    void signIn(const QString& password)
    {
        // Typing before the page is up would be lost. The cursor starts in the password field, so
        // shift+Tab goes back to the account, ctrl+a marks Anna's for replacement, and the tab in
        // the text returns to the password.
        ASSERT_TRUE(showsPage(3));
        ben.press({"shift+Tab", "ctrl+a"});
        ben.type("ben@harbour.test\t" + password);
        ben.press({"Return"});
    }

    /// Closes the window in front.
    void expectEnd()
    {
        ben.press({"alt+F4"});
        EXPECT_EQ(ben.program.result(), 0);
    }

    // Outlives the client, which is built with it and destroyed first.
    LocalService service;
    BuiltClient ben{service};
};

/// As it stands, and within any text in Base64.
QList<QByteArray> formsOf(const QByteArray& secret)
{
    QList<QByteArray> forms{secret};
    for (int before = 0; before < 3; ++before) {
        const QByteArray text = QByteArray(before, ' ') + secret;
        const int begin = before ? 4 : 0; // The first and the last letters depend on what stands beside the secret.
        forms << text.left(text.size() / 3 * 3).toBase64().mid(begin);
    }
    return forms;
}

} // namespace

TEST_F(Desk, accountAndPasswordOpenTheMainFrame)
{
    ben.start();
    signIn("harbour");
    ASSERT_TRUE(ben.sees("MainPanelWgt"));
    EXPECT_TRUE(service.waitForUser("u-ben"));
    ben.desktop.takePicture("main");
    expectEnd();
}

TEST_F(Desk, aRefusedPasswordCanBeTypedAgain)
{
    ben.start();
    signIn("wrong");
    ASSERT_TRUE(ben.logs("slot_onLogin status = \"10002\""));
    ASSERT_TRUE(showsPage(4));
    ben.desktop.takePicture("refused");
    // The account is kept after the refusal, so only the password is typed.
    ben.type("harbour");
    ben.press({"Return"});
    EXPECT_TRUE(ben.sees("MainPanelWgt"));
}

TEST_F(Desk, theNextStartNeedsNoPassword)
{
    ben.set("app/autoLogin", true);
    ben.start();
    signIn("harbour");
    ASSERT_TRUE(ben.sees("MainPanelWgt"));
    // Closing the window keeps the sign-in, unlike signing out through the menu, so the second
    // start can use it.
    expectEnd();

    ben.start();
    EXPECT_TRUE(ben.sees("MainPanelWgt"));
    ben.desktop.takePicture("again");
}

TEST_F(Desk, somebodyInTwoEnterprisesChoosesOne)
{
    ben.start();
    ASSERT_TRUE(showsPage(3));
    // The cursor is in the password field and the account is Anna's, who belongs to two
    // enterprises; Ben would not get the choice.
    ben.type("harbour"); // Anna was here last.
    ben.press({"Return"});
    ASSERT_TRUE(showsPage(5));
    ben.desktop.takePicture("choice");
    ben.press({"Down", "Return"});
    ASSERT_TRUE(ben.sees("MainPanelWgt"));
    EXPECT_EQ(ben.get("login/tenantId"), "t-lagoon");
}

TEST_F(Desk, theUserMenuSignsOut)
{
    ben.set("app/autoLogin", true);
    ben.start();
    signIn("harbour");
    ASSERT_TRUE(ben.sees("MainPanelWgt"));
    ASSERT_TRUE(ben.click("RoundHeadLabel"));
    ASSERT_TRUE(ben.sees("WqMenu"));
    ben.press({"Up", "Return"});
    EXPECT_EQ(ben.program.result(), 0);
    // The client has started itself anew, and has nothing to sign in with.
    EXPECT_TRUE(waitFor([&] { return ben.desktop.shows("QorCloud"); }));
    // The setting for automatic sign-in is still on, so an emptied token is what keeps the new
    // process from signing in again.
    EXPECT_EQ(ben.get("login/token"), "");
}

TEST_F(Desk, endsBeforeAnybodyHasSignedIn)
{
    ben.start();
    ASSERT_TRUE(showsPage(3));
    ben.desktop.takePicture("login");
    expectEnd();
}

TEST_F(Desk, endsWithoutACrashWhenItLosesTheScreen)
{
    ASSERT_TRUE(ben.signIn("ben@harbour.test"));
    // This cuts the client's connection to the X server instead of asking the window to close. The
    // client should then exit with a failure of its own rather than die from a signal.
    ben.desktop.xdotool({"getactivewindow", "windowkill"});
    EXPECT_EQ(ben.program.result(), EXIT_FAILURE);
}

TEST_F(Desk, theBrowserSignsIn)
{
    ben.desktop.run(SOURCES "/scripts/take-links", {CLIENT, "qorcloud-link"});
    // In place of the browser and whoever sits before it. The link comes back through the desktop's own opener.
    ben.replaceProgram("xdg-open",
                       "curl -s -o /dev/null -w '%{redirect_url}' -d account=ben@harbour.test -d password=harbour "
                       "\"$1\" | xargs /usr/bin/xdg-open");
    ben.set("login/loginMode", "saml");
    ben.set("login/clientServer", QString::fromStdString(service.address()));
    ben.start();
    ASSERT_TRUE(showsPage(3));
    ben.press({"ctrl+a"});
    ben.type("ben@harbour.test");
    ben.press({"Return"});
    ASSERT_TRUE(ben.sees("MainPanelWgt"));
    EXPECT_TRUE(service.waitForUser("u-ben"));
}

TEST_F(Desk, anEndedSignInIsToldAfterTheRestart)
{
    ben.start();
    signIn("harbour");
    ASSERT_TRUE(ben.sees("MainPanelWgt"));
    service.run([](State& state) { forceLogout(state, "u-ben"); });
    // Exit code 0: being signed out by the service is an orderly end, after which the client comes
    // back.
    EXPECT_EQ(ben.program.result(), 0);
    // The client has started itself anew.
    EXPECT_TRUE(waitFor([&] { return ben.desktop.shows("Tips"); }));
    ben.desktop.takePicture("told");
}

TEST_F(Desk, anEndedSignInIsNotTriedAgainOnAFullDisk)
{
    ben.set("app/autoLogin", true);
    FullDisk::ignoreFullDisk();
    ASSERT_TRUE(ben.signIn("ben@harbour.test"));
    // Made only after the sign-in, which needs the running process and has to be stored first.
    // From here on the client can't rely on writing down that its sign-in has ended.
    const FullDisk disk(pid_t(ben.program.processId()));
    // Drops the sign-in from above from the record, and must do so before the forced logout. Only
    // then does an empty list further down mean that the restarted client hasn't tried again.
    service.forgetReceived();
    service.run([](State& state) { forceLogout(state, "u-ben"); });
    EXPECT_EQ(ben.program.result(), 0);
    // The client has started itself anew.
    ASSERT_TRUE(ben.sees("passwordEdit"));
    EXPECT_TRUE(service.received("login").empty());
    EXPECT_TRUE(ben.signIn("ben@harbour.test"));
}

TEST_F(Desk, anExpiredSignInIsToldAfterTheRestartAndTheLinkStillOpens)
{
    ben.set("app/autoLogin", true);
    ben.start();
    signIn("harbour");
    ASSERT_TRUE(ben.sees("MainPanelWgt"));
    expectEnd();
    // The sign-in ends while no client is running, so the next start finds out only when it uses
    // what it has stored.
    service.run([](State& state) { forceLogout(state, "u-ben"); });

    // The process that gets the link ends, and the link has to pass to its successor. It must also
    // survive being closed with Escape, as the window for joining comes back after the sign-in.
    ben.start({"qorcloud://join/?p=" + QByteArray("d=601234567").toBase64()});
    EXPECT_EQ(ben.program.result(), 0);
    ASSERT_TRUE(waitFor([&] { return ben.desktop.shows("Tips"); }));
    ASSERT_TRUE(ben.fill("nameLet", "Ben")); // In front of the box, whose answer can wait.
    ben.desktop.takePicture("link");
    ben.press({"Escape"}); // He wants to sign in first.
    ASSERT_TRUE(ben.seesNo("JoinConferenceWgt"));
    ASSERT_TRUE(ben.click("okBtn"));
    ASSERT_TRUE(ben.fill("passwordEdit", "harbour"));
    ben.press({"Return"});
    ASSERT_TRUE(ben.sees("MainPanelWgt"));
    EXPECT_TRUE(ben.sees("JoinConferenceWgt"));
}

TEST_F(Desk, aSecondStartHandsItsLinkOver)
{
    ben.start();
    ASSERT_TRUE(showsPage(3));
    // The 0 is the exit code of the second process, which hands the link over and ends; the
    // question appears in the first.
    EXPECT_EQ(ben.openLink("qorcloud://sso/loginbysaml?token=somebody"), 0);
    // Nobody is signed in unasked.
    ASSERT_TRUE(ben.logs("A web page wants"));
    ben.desktop.takePicture("asked");
    EXPECT_TRUE(service.received("login").empty());
    ben.press({"Escape"});
}

TEST_F(Desk, aLinkJoinsAsGuest)
{
    useStandardWindow(service);
    const QString number = planNow(service, "c-now", "u-anna");
    const QByteArray values = "d=" + number.toUtf8() + "&dispname=Zoe";
    // He himself joins with sound and picture.
    QSettings(ben.desktop.home() + "/config/Qorcloud/Setting.ini", QSettings::IniFormat)
        .setValue("Equipment/ConfMuteMic", false);
    ben.start();
    ASSERT_TRUE(showsPage(3));
    // This link names another server, so the client has to ask, and Escape declines. The same link
    // without that server goes through below.
    EXPECT_EQ(ben.openLink("qorcloud://join/?p=" + (values + "&g=https://elsewhere.test").toBase64()), 0);
    ASSERT_TRUE(ben.logs("asks:")); // Before it goes to another server.
    ben.press({"Escape"});

    EXPECT_EQ(ben.openLink("qorcloud://join/?p=" + values.toBase64()), 0);
    ASSERT_TRUE(service.waitFor("login"));
    EXPECT_EQ(service.received("login").front().body[0]["visitor"], "Zoe");
    ASSERT_TRUE(ben.sees("~1 person"));
    ben.desktop.takePicture("guest");
    service.run([&](State& state) {
        const MeetingPerson guest = meetingPeople(state, number.toLongLong()).at(0);
        // Ben's own setting above has the microphone on, but a link must not switch on sound or
        // picture for a guest.
        EXPECT_TRUE(guest.isMuted && guest.isVideoOff) << "he was asked nothing";
    });

    // Another start brings his only window back.
    ben.desktop.xdotool({"getactivewindow", "windowminimize"});
    ASSERT_TRUE(waitFor([&] { return !ben.desktop.shows("Meeting"); }));
    EXPECT_EQ(ben.openLink({}), 0);
    EXPECT_TRUE(waitFor([&] { return ben.desktop.shows("Meeting"); }));

    ASSERT_TRUE(ben.click("leave"));
    ASSERT_TRUE(ben.click("Leave"));
    ASSERT_TRUE(ben.signIn("ben@harbour.test"));
    ASSERT_TRUE(ben.click("joinConfBtn"));
    ASSERT_TRUE(ben.sees("microphoneCheckBox"));
    // Zoe came in muted. Had the client stored that, the box would now differ from the setting
    // written before the start.
    EXPECT_FALSE(ben.find("microphoneCheckBox")->isChecked) << "the guest's choice isn't his";
}

TEST_F(Desk, twoPeopleSignInOnTwoScreens)
{
    BuiltClient anna(service);
    ASSERT_TRUE(anna.signIn("anna@harbour.test", "Lagoon"));
    ASSERT_TRUE(ben.signIn("ben@harbour.test"));
    // Each client keeps settings of its own, so Anna's choice of enterprise isn't touched by Ben's
    // sign-in.
    EXPECT_EQ(anna.get("login/tenantId"), "t-lagoon");
    EXPECT_TRUE(service.waitForUser("u-anna") && service.waitForUser("u-ben"));
}

TEST_F(Desk, logsBelongToTheirOwnerAndHoldNoSecret)
{
    useStandardWindow(service);
    const QString number = planNow(service, "c-now", "u-anna", {{"passcode", "8642097531"}});
    ben.start();
    // A password typed into the account field by mistake must not be logged either, although
    // accounts may be.
    ASSERT_TRUE(ben.fill("accountLineEdit", "slipped-secret"));
    ASSERT_TRUE(ben.fill("passwordEdit", "x"));
    ben.press({"Return"});
    ASSERT_TRUE(ben.sees("MsgTipLbl"));
    ASSERT_TRUE(ben.signIn("ben@harbour.test"));
    ASSERT_TRUE(ben.logs("onMeetingReady"));
    const QString values = "d=" + number + "&pw=8642097531&streamKey=live-4711";
    ben.openLink("qorcloud://join/?p=" + values.toUtf8().toBase64());
    ASSERT_TRUE(ben.click("joinBtn"));
    ASSERT_TRUE(ben.sees("~1 person"));

    std::vector<std::string> secrets{"slipped-secret", "8642097531", "live-4711"};
    // The tokens are made up by the service during the run, so they are fetched from its state,
    // after the last sign-in.
    service.run([&](State& state) {
        for (const auto& [token, ticket] : state.tickets) {
            secrets.push_back(token);
        }
    });
    int logs = 0;
    for (QDirIterator files(ben.desktop.home() + "/cache/Qorcloud", {"*.log"}, QDir::Files,
                            QDirIterator::Subdirectories);
         files.hasNext(); ++logs) {
        QFile file(files.next());
        ASSERT_TRUE(file.open(QIODevice::ReadOnly));
        const QByteArray log = file.readAll();
        for (const std::string& secret : secrets) {
            for (const QByteArray& form : formsOf(QByteArray::fromStdString(secret))) {
                EXPECT_FALSE(log.contains(form)) << file.fileName().toStdString() << " has " << secret;
            }
        }
        EXPECT_FALSE(file.permissions() & (QFile::ReadGroup | QFile::ReadOther)) << file.fileName().toStdString();
    }
    // Without a minimum, a wrong directory would let the test pass without a single log having
    // been read.
    EXPECT_GE(logs, 2);
}
