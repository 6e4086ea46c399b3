/*
 * Takes clients through meetings on a local service: invitations, links with a passcode, ringing,
 * changing from one meeting to another and quitting. Ben's client belongs to the fixture, and a
 * test adds a second client or planned meetings where it needs them. Results are checked on both
 * sides, by the windows and log of a client and by the service's conferences and the "/deny"
 * requests it has received. signInBen() has to come before he is called, and join() before
 * anything that needs a running meeting.
 */
#include "support/builtclient.h"
#include "support/planned.h"

namespace {

const QString RINGING = "~is asking for a video with you";

class Meeting : public testing::Test
{
protected:
    Meeting() { useStandardWindow(service); }

    // Waits until one person is counted, so it fits whoever is alone in the meeting afterwards,
    // also a client that takes the place of another.
    static void join(BuiltClient& client, const QString& number)
    {
        ASSERT_TRUE(client.click("joinConfBtn"));
        ASSERT_TRUE(client.fill("confNumCbx", number));
        client.press({"Return"});
        ASSERT_TRUE(client.sees("~1 person"));
    }

    /// Once his device can be called.
    void signInBen()
    {
        ASSERT_TRUE(ben.signIn("ben@harbour.test"));
        ASSERT_TRUE(ben.logs("onMeetingReady"));
    }

    // Compares with the exact number since the start of the service, so it also shows that no
    // further refusal was sent.
    bool isDenied(std::size_t times) const { return service.received("/deny").size() == times; }

    LocalService service;
    BuiltClient ben{service};
};

} // namespace

TEST_F(Meeting, annaInvitesBenAndEndsItForBoth)
{
    BuiltClient anna(service);
    anna.start();
    ASSERT_NO_FATAL_FAILURE(signInBen());
    ASSERT_TRUE(anna.signIn("anna@harbour.test"));
    ASSERT_NO_FATAL_FAILURE(join(anna, "603000001"));

    ASSERT_TRUE(anna.click("ControlButton=Invite"));
    ASSERT_TRUE(anna.sees("ConfMemberInvite"));
    ASSERT_TRUE(anna.fill("searchLineEdit", "Ben"));
    ASSERT_TRUE(anna.click("row=~Ben"));
    anna.desktop.takePicture("invitation");
    ASSERT_TRUE(anna.click("OK"));
    ASSERT_TRUE(ben.sees(RINGING));
    ASSERT_TRUE(ben.click("reddotBtn_Msg"));
    ASSERT_TRUE(ben.click("row=~Harbour redesign"));
    // He types while it rings, so the notice must leave the keys to the chat. The unfinished text
    // is looked for again at the end.
    ben.type("Half a");
    ben.desktop.takePicture("ringing");
    ASSERT_TRUE(ben.click("Reject"));
    // The refusal has to be with the service before he is invited once more.
    ASSERT_TRUE(waitFor([&] { return isDenied(1); }));
    ASSERT_TRUE(anna.click("ControlButton=Invite")); // He is on the list already.
    ASSERT_TRUE(anna.click("OK"));
    ASSERT_TRUE(ben.click("Accept"));
    ASSERT_TRUE(ben.sees("~2 people"));
    ASSERT_TRUE(anna.sees("~2 people"));

    ASSERT_TRUE(anna.click("leave"));
    ASSERT_TRUE(anna.sees("ConfQuitConfirmWgt"));
    anna.desktop.takePicture("end");
    ASSERT_TRUE(anna.click("End"));
    EXPECT_TRUE(ben.sees("WqMsgBox"));
    ben.desktop.takePicture("ended");
    ben.press({"Return"}); // Answers the notice, and nothing beneath it.
    // The text is still there unsent, so Return has closed the notice and didn't reach the chat.
    EXPECT_TRUE(ben.sees("chatTextEdit=Half a"));
    EXPECT_TRUE(ben.seesNo("MeetingWindow"));
    EXPECT_TRUE(anna.seesNo("MeetingWindow"));
    EXPECT_TRUE(anna.logs("Finished"));
    // Asked after the log tells of the end, when a notice would have had its time. The one who
    // ends the meeting gets none.
    EXPECT_FALSE(anna.find("WqMsgBox"));
}

TEST_F(Meeting, aGuestComesByLinkWithThePasscodeAndIsBackAtTheLoginWindow)
{
    const QString number = planNow(service, "c-now", "u-anna", {{"passcode", "864209"}});
    ben.start();
    ASSERT_TRUE(ben.sees("LoginMainWgt"));
    // The link carries the number, the guest's name and the wish for no invite button. The last
    // two are checked below, by the missing button and by the name in the login.
    ben.openLink("qorcloud://join/?p=" + ("d=" + number + "&dispname=Zoe&hideinvitebutton=1").toUtf8().toBase64());
    ASSERT_TRUE(ben.fill("pwdLet", "1357"));
    ben.press({"Return"});
    // The wrong passcode must have been answered before the right one is typed, or the late answer
    // could meet the second attempt.
    ASSERT_TRUE(ben.logs("The conference passcode error"));
    ASSERT_TRUE(ben.fill("pwdLet", "864209"));
    ben.desktop.takePicture("passcode");
    ben.press({"Return"});
    ASSERT_TRUE(ben.sees("~1 person"));
    EXPECT_FALSE(ben.find("LoginMainWgt"));
    EXPECT_FALSE(ben.find("ControlButton=Invite"));
    EXPECT_EQ(service.received("login").front().body[0]["visitor"], "Zoe");

    ASSERT_TRUE(ben.click("leave"));
    ASSERT_TRUE(ben.sees("ConfQuitConfirmWgt"));
    ben.desktop.takePicture("leave");
    ASSERT_TRUE(ben.click("WqPublicBtn=Leave"));
    EXPECT_TRUE(ben.sees("LoginMainWgt"));
    EXPECT_TRUE(ben.seesNo("MeetingWindow"));

    QProcess search;
    // Lists the files in the home folder that contain the passcode, passing over binary ones. No
    // output means that it was found in none.
    search.start("grep", {"-rlI", "864209", ben.desktop.home()});
    search.waitForFinished();
    EXPECT_EQ(search.readAll().toStdString(), "");
}

TEST_F(Meeting, benDeclinesAndThenAcceptsDuringAnotherMeeting)
{
    planNow(service, "c-annas", "u-anna");
    const QString own = planNow(service, "c-bens", "u-ben");
    ASSERT_NO_FATAL_FAILURE(signInBen());
    ringUser(service, "c-annas", "u-ben");
    ASSERT_TRUE(ben.click("Reject"));
    ASSERT_TRUE(waitFor([&] { return isDenied(1); }));
    // The first notice has to be gone, so that the next "Accept" belongs to the second call.
    ASSERT_TRUE(ben.seesNo(RINGING));

    ASSERT_NO_FATAL_FAILURE(join(ben, own));
    ringUser(service, "c-annas", "u-ben");
    ASSERT_TRUE(ben.click("Accept"));
    // One click has to do two things: leave his own meeting and enter Anna's.
    EXPECT_TRUE(waitFor([&] { return isInConference(service, "c-annas", "u-ben"); }));
    EXPECT_FALSE(isInConference(service, "c-bens", "u-ben"));
    EXPECT_TRUE(ben.sees("~1 person"));
    EXPECT_FALSE(ben.find("WqMsgBox"));
    // Still the one refusal from the beginning, so changing over wasn't also reported as a
    // refusal.
    EXPECT_TRUE(isDenied(1));
}

TEST_F(Meeting, aSecondClientOfTheAccountTakesTheMeetingOver)
{
    const QString number = planNow(service, "c-now", "u-ben");
    BuiltClient other(service);
    other.start();
    ASSERT_NO_FATAL_FAILURE(signInBen());
    ASSERT_NO_FATAL_FAILURE(join(ben, number));
    // The service must know of the first client before the second can take its place.
    ASSERT_TRUE(waitFor([&] { return isInConference(service, "c-now", "u-ben"); }));
    ASSERT_TRUE(other.signIn("ben@harbour.test"));
    ASSERT_NO_FATAL_FAILURE(join(other, number));
    EXPECT_TRUE(ben.seesNo("MeetingWindow"));
    // The account is still in the meeting, now by the other client. It is waited for, as one may
    // leave before the other is counted.
    EXPECT_TRUE(waitFor([&] { return isInConference(service, "c-now", "u-ben"); }));
}

/// It takes the notice's half minute.
TEST_F(Meeting, aCallThatRingsOutIsRefusedAndTheNextOneRings)
{
    planNow(service, "c-first", "u-anna");
    planNow(service, "c-second", "u-chen");
    ASSERT_NO_FATAL_FAILURE(signInBen());
    ringUser(service, "c-first", "u-ben");
    ASSERT_TRUE(ben.sees(RINGING));
    // Twice the time that the notice stands, so a slow start of the ringing does no harm.
    ASSERT_TRUE(service.waitFor("/deny", 1, std::chrono::seconds(60)));
    ASSERT_TRUE(ben.seesNo(RINGING));
    ringUser(service, "c-second", "u-ben");
    ASSERT_TRUE(ben.click("Accept"));
    EXPECT_TRUE(waitFor([&] { return isInConference(service, "c-second", "u-ben"); }));
}

TEST_F(Meeting, quittingAsksFirstAndEndsAlsoWithASilentService)
{
    const QString number = planNow(service, "c-now", "u-ben");
    ASSERT_NO_FATAL_FAILURE(signInBen());
    ASSERT_NO_FATAL_FAILURE(join(ben, number));
    // Only after joining, which needs answers. From here on the client has to end without waiting
    // for one.
    service.setSilent(true);
    // Alt+F4 goes to the window in front, which may be that of the meeting. The pattern fits the
    // whole title, and --sync waits until the main window is active.
    ben.desktop.xdotool({"search", "--onlyvisible", "--name", "^Qorcloud$", "windowactivate", "--sync"});
    ben.press({"alt+F4"});
    ASSERT_TRUE(ben.sees("~The conference is in progress"));
    ben.press({"Return", "Tab", "Tab", "space"}); // Return may belong to a message.
    // A program that kept waiting for the service would give -1 here.
    EXPECT_EQ(ben.program.result(), 0);
    // Silence concerns the answers: the service has still taken in that he left.
    EXPECT_FALSE(isInConference(service, "c-now", "u-ben"));
}
