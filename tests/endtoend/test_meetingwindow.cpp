/*
 * Drives two clients, Anna's and Ben's, against one local service and checks that a meeting looks
 * right from both sides. Each test plans a conference, brings the clients into it, acts in one
 * window and waits for the effect in the other, or has the service start something itself through
 * service.run(). The steps build on one another: a click needs the window, menu or role that an
 * earlier step brought, so a failed ASSERT ends the test there, while EXPECT is for findings that
 * the next step can do without.
 */
#include "calls.h"
#include "support/builtclient.h"
#include "support/planned.h"

namespace {

/// How far a row's buttons are from its right edge.
enum RowButton { MENU = 166, HAND = 120, AUDIO = 74 };

class OwnMeetingWindow : public testing::Test
{
protected:
    // Leaves the client in the meeting with the list of participants open, which clickIn() and
    // bothSee() need for their rows. An ASSERT returns only from the function it stands in, so
    // callers wrap this in ASSERT_NO_FATAL_FAILURE; otherwise the test would go on after a failed
    // join.
    static void join(BuiltClient& client, const QString& account, const QString& number)
    {
        ASSERT_TRUE(client.signIn(account));
        ASSERT_TRUE(client.click("joinConfBtn"));
        ASSERT_TRUE(client.fill("confNumCbx", number));
        client.press({"Return"});
        ASSERT_TRUE(client.click("tbtnConfMgr"));
        ASSERT_TRUE(client.sees("confControlListView"));
    }

    /// Anna's conference.
    void bothJoin()
    {
        const QString number = planNow(service, "c-now", "u-anna");
        ASSERT_NO_FATAL_FAILURE(join(ben, "ben@harbour.test", number));
        ASSERT_NO_FATAL_FAILURE(join(anna, "anna@harbour.test", number));
    }

    // Finds the button by its distance from the row's right edge, counted from the row's middle,
    // where hover() has to leave the pointer. In a row 400 wide at scale 1, MENU gives 200 - 166 =
    // 34 to the right. The result tells only whether the row was seen; callers check the effect of
    // the click themselves.
    static BuiltClient::Result clickIn(BuiltClient& client, const QString& row, RowButton button)
    {
        const auto seen = client.hover("row=" + row);
        if (const auto found = client.find("row=" + row); seen && found) {
            const QString right = QString::number(int((found->size.width() / 2 - button) * found->scale));
            // In a row narrower than 332 the offset for MENU is negative, and without the "--"
            // xdotool would read it as an option.
            client.desktop.xdotool({"mousemove_relative", "--", right, "0", "click", "1"});
        }
        return seen;
    }

    // Ben is looked at only once Anna sees the row, so a failure is that of the first client that
    // lacks it.
    BuiltClient::Result bothSee(const QString& row)
    {
        const auto result = anna.sees("row=" + row);
        return result ? ben.sees("row=" + row) : result;
    }

    // Must stand before the clients: they are built with it, and members are destroyed in reverse
    // order, so it outlives them.
    LocalService service;
    BuiltClient anna{service};
    BuiltClient ben{service};
};

} // namespace

TEST_F(OwnMeetingWindow, annaLeadsTheMeeting)
{
    const QString number = planNow(service, "c-now", "u-anna");
    ben.start();
    ASSERT_NO_FATAL_FAILURE(join(anna, "anna@harbour.test", number));
    ASSERT_NO_FATAL_FAILURE(join(ben, "ben@harbour.test", number));
    // Both come in muted. A row's text carries the states behind the name, so the plain texts
    // awaited below need both microphones on.
    ASSERT_TRUE(anna.click("tbtnMicphone=Unmute"));
    ASSERT_TRUE(ben.click("tbtnMicphone=Unmute"));
    ASSERT_TRUE(bothSee("Anna Berg, host"));
    // An absence proves something only when the list has been drawn, hence after bothSee().
    EXPECT_FALSE(ben.find("Mute all"));

    ASSERT_TRUE(ben.click("handUpBtn"));
    ASSERT_TRUE(bothSee("Ben Okafor, hand raised"));
    ben.desktop.takePicture("participant");
    // The host lowers Ben's hand for him; the bare name in both lists shows that it is down.
    ASSERT_TRUE(clickIn(anna, "~Ben", HAND));
    ASSERT_TRUE(bothSee("Ben Okafor"));

    ASSERT_TRUE(clickIn(anna, "~Ben", AUDIO));
    ASSERT_TRUE(bothSee("Ben Okafor, muted"));
    ASSERT_TRUE(ben.sees("tbtnMicphone=Unmute"));
    // The same button mutes at once but can only ask for the opposite: Ben gets a question, and
    // his row stays muted until he answers it.
    ASSERT_TRUE(clickIn(anna, "~Ben", AUDIO));
    ASSERT_TRUE(ben.sees("~Turn on your microphone?"));
    EXPECT_TRUE(anna.find("row=Ben Okafor, muted"));
    ASSERT_TRUE(ben.click("OK"));
    ASSERT_TRUE(bothSee("Ben Okafor"));

    ASSERT_TRUE(clickIn(anna, "~Ben", MENU));
    ASSERT_TRUE(anna.sees("entry=Set Host"));
    anna.desktop.takePicture("host");
    ASSERT_TRUE(anna.click("entry=Set Host"));
    ASSERT_TRUE(bothSee("Ben Okafor, host"));
    ASSERT_TRUE(bothSee("Anna Berg"));
    // Anna is no longer host here, so this menu has to offer her the way back to the role.
    ASSERT_TRUE(anna.click("menuBtn"));
    ASSERT_TRUE(anna.click("entry=Take back the host role"));
    ASSERT_TRUE(bothSee("Anna Berg, host"));
    ASSERT_TRUE(bothSee("Ben Okafor"));

    ASSERT_TRUE(anna.click("menuBtn"));
    ASSERT_TRUE(anna.click("entry=Lock conference"));
    ASSERT_TRUE(anna.click("menuBtn"));
    ASSERT_TRUE(anna.click("entry=Modify invitation mode"));
    ASSERT_TRUE(anna.click("entry=~wner invite"));
    // The button is there before and after the change, so waiting for its presence would prove
    // nothing. The condition looks again until it is disabled, and counts a button not found as
    // not yet.
    ASSERT_TRUE(waitFor([&] {
        const auto invite = ben.find("tbtnConfInvite");
        return invite && !invite->isEnabled;
    }));

    ASSERT_TRUE(clickIn(anna, "~Ben", MENU));
    ASSERT_TRUE(anna.click("entry=Kick out member"));
    EXPECT_TRUE(ben.seesNo("ConferenceMainWgt"));
    EXPECT_TRUE(anna.sees("endPointCountLbl=Participants: 1"));
    // The entry's changed name shows that the conference was indeed locked above. Escape then
    // closes the menu, which would otherwise be in the way of the next click.
    ASSERT_TRUE(anna.click("menuBtn"));
    EXPECT_TRUE(anna.sees("entry=Unlock conference"));
    anna.press({"Escape"});

    ASSERT_TRUE(anna.click("tbtnTerminate"));
    ASSERT_TRUE(anna.click("WqPublicBtn=End"));
    EXPECT_TRUE(anna.seesNo("ConferenceMainWgt"));
    EXPECT_TRUE(anna.logs("Finished"));
}

TEST_F(OwnMeetingWindow, aGuestIsLetInAndARoomDeviceComesAndGoes)
{
    const QString number = planNow(service, "c-now", "u-anna", {{"waitingRoom", true}});
    ben.start();
    ASSERT_NO_FATAL_FAILURE(join(anna, "anna@harbour.test", number));
    // The link is to reach a client that is already running and shows its login window.
    ASSERT_TRUE(ben.sees("LoginMainWgt"));
    ben.openLink("qorcloud://join/?p=" + ("d=" + number + "&dispname=Zoe").toUtf8().toBase64());
    ASSERT_TRUE(ben.sees("confTitleLbl=About c-now"));
    ben.desktop.takePicture("waiting");
    ASSERT_TRUE(anna.sees("Let in"));
    // Whoever waits to be let in isn't counted yet.
    EXPECT_TRUE(anna.find("endPointCountLbl=Participants: 1"));
    anna.desktop.takePicture("let-in");
    ASSERT_TRUE(anna.click("Let in"));
    // Zoe came by a link and not through join(), so her list has to be opened before bothSee() can
    // find rows in it.
    ASSERT_TRUE(ben.click("tbtnConfMgr"));
    ASSERT_TRUE(bothSee("~Zoe"));
    EXPECT_FALSE(ben.find("tbtnConfInvite"));

    ASSERT_TRUE(anna.click("tbtnConfInvite"));
    ASSERT_TRUE(anna.click("confRoomInvtWgt"));
    ASSERT_TRUE(anna.fill("dialSysLet", "10.0.0.7"));
    ASSERT_TRUE(anna.click("WqPublicBtn=Call"));
    ASSERT_TRUE(bothSee("~10.0.0.7"));
    ASSERT_TRUE(clickIn(anna, "~10.0.0.7", MENU));
    // Once this entry is seen, the menu is open, and the missing "Set Host" means that a device
    // can't be given the role.
    ASSERT_TRUE(anna.sees("entry=Kick out member"));
    EXPECT_FALSE(anna.find("entry=Set Host"));
    ASSERT_TRUE(anna.click("entry=Kick out member"));
    EXPECT_TRUE(anna.seesNo("row=~10.0.0.7"));
    EXPECT_TRUE(ben.seesNo("row=~10.0.0.7"));
}

TEST_F(OwnMeetingWindow, benSharesAndStopsAndTheCallEndsUnderADrag)
{
    const QString number = planNow(service, "c-now", "u-ben");
    anna.start();
    ASSERT_NO_FATAL_FAILURE(join(ben, "ben@harbour.test", number));
    ASSERT_TRUE(ben.click("tbtnShare"));
    ASSERT_TRUE(ben.sees("lbl_confnum=Ben Okafor is sharing"));
    ben.desktop.takePicture("sharing");

    // Spelled out rather than done by join(), which would go on to the list of participants; here
    // the shared screen has to come up first.
    ASSERT_TRUE(anna.signIn("anna@harbour.test")); // She comes late.
    ASSERT_TRUE(anna.click("joinConfBtn"));
    ASSERT_TRUE(anna.fill("confNumCbx", number));
    anna.press({"Return"});
    ASSERT_TRUE(anna.sees("~Ben Okafor is sharing the screen"));
    ASSERT_TRUE(anna.hover("wgtShare"));
    anna.desktop.takePicture("shared");

    // Even when the service refuses the request, the share must end in both windows.
    service.refuseNext("contentshare");
    ASSERT_TRUE(ben.click("btn_stopDesktopShare"));
    ASSERT_TRUE(ben.seesNo("ConfDesktopShareWgt"));
    ASSERT_TRUE(anna.seesNo("wgtShare"));
    ASSERT_TRUE(anna.sees("ParticipantTile=Ben Okafor"));

    ASSERT_TRUE(anna.click("tbtnConfMgr"));
    ASSERT_TRUE(anna.click("menuBtn"));
    ASSERT_TRUE(anna.click("entry=Sort"));
    ASSERT_TRUE(anna.drag("row=~Anna", "row=~Ben"));
    // A bare "row" finds the first one, whoever it is. The new order takes a while to arrive, so
    // the look is repeated.
    ASSERT_TRUE(waitFor([&] {
        const auto first = anna.find("row");
        return first && first->text.startsWith("Anna");
    }));
    anna.desktop.takePicture("sorting");
    ASSERT_TRUE(anna.hover("row=~Anna"));
    // The button stays pressed from here until the mouseup below, over several xdotool calls. Ben
    // thus ends the meeting in the middle of Anna's drag, and her window goes while the list is
    // still being sorted. The release comes after that and must leave her client working.
    anna.desktop.xdotool({"mousedown", "1", "mousemove_relative", "0", "15", "mousemove_relative", "0", "15"});
    ASSERT_TRUE(anna.sees("confSortListView"));
    anna.desktop.xdotool({"mousemove_relative", "0", "15"});
    ASSERT_TRUE(ben.click("tbtnTerminate"));
    ASSERT_TRUE(ben.click("WqPublicBtn=End"));
    EXPECT_TRUE(anna.seesNo("ConferenceMainWgt"));
    anna.desktop.xdotool({"mouseup", "1"});
    EXPECT_TRUE(anna.sees("joinConfBtn"));
}

/// Who watches a share does so in full screen.
TEST_F(OwnMeetingWindow, theHostSeesDuringAShareThatTheEndIsNear)
{
    ASSERT_NO_FATAL_FAILURE(bothJoin());
    ASSERT_TRUE(ben.click("tbtnShare"));
    ASSERT_TRUE(anna.sees("~Ben Okafor is sharing the screen"));
    // Runs in the service, on its own state. at() throws if "c-now" hasn't been planned, so
    // bothJoin() has to come first.
    service.run([](State& state) { remindOfEnd(state, state.part<Conferences>().all.at("c-now")); });
    ASSERT_TRUE(anna.sees("WqMsgBox"));
    EXPECT_TRUE(anna.click("okBtn"));
}

TEST_F(OwnMeetingWindow, whoIsAskedToSpeakDuringAShareSeesIt)
{
    ASSERT_NO_FATAL_FAILURE(bothJoin());
    ASSERT_TRUE(anna.sees("row=~Ben"));
    ASSERT_TRUE(anna.click("tbtnShare"));
    ASSERT_TRUE(ben.sees("~Anna Berg is sharing the screen"));
    service.run([](State& state) {
        // The command takes the person's id within the meeting, not the user's id, so Ben is
        // looked up among those present. The conference keeps its number as text, hence the
        // conversion.
        for (const MeetingPerson& person :
             meetingPeople(state, std::stoll(state.part<Conferences>().all.at("c-now").number))) {
            if (person.userId == "u-ben") {
                controlMeetingPerson(state, "askUnmute", person.id);
            }
        }
    });
    ASSERT_TRUE(ben.sees("WqMsgBox"));
    EXPECT_TRUE(ben.click("okBtn"));
}

TEST_F(OwnMeetingWindow, aQuestionCanBeAnsweredWhateverBecomesOfTheFullScreen)
{
    ASSERT_NO_FATAL_FAILURE(bothJoin());
    // The box opens before the share does, so the full screen comes up when the question is
    // already there and must not bury it.
    service.run([](State& state) { remindOfEnd(state, state.part<Conferences>().all.at("c-now")); });
    ASSERT_TRUE(anna.sees("WqMsgBox"));
    ASSERT_TRUE(ben.click("tbtnShare"));
    ASSERT_TRUE(anna.sees("~Ben Okafor is sharing the screen"));
    ASSERT_TRUE(anna.hover("okBtn"));

    // Minimizing the meeting takes the shared screen away as well, but the box has to stay within
    // reach. While the meeting goes on, the main window's button reads "Return" and brings it
    // back.
    anna.desktop.xdotool({"search", "--onlyvisible", "--name", "Conference Number", "windowminimize"});
    ASSERT_TRUE(anna.seesNo("wgtShare"));
    ASSERT_TRUE(anna.hover("okBtn"));
    ASSERT_TRUE(anna.click("instantConfBtn=Return"));
    ASSERT_TRUE(anna.sees("wgtShare"));

    // The second movement is relative, so the pointer moves even if it was at 200, 200 already.
    anna.desktop.xdotool({"mousemove", "200", "200", "mousemove_relative", "5", "5"}); // Shows the buttons.
    ASSERT_TRUE(anna.click("tbtnTerminate"));
    ASSERT_TRUE(anna.sees("ConfQuitConfirmWgt"));
    // Answers the reminder while the question about leaving is open too; the meeting must survive
    // that.
    ASSERT_TRUE(anna.click("okBtn"));
    EXPECT_TRUE(anna.sees("ConferenceExtendWgt"));
}

TEST_F(OwnMeetingWindow, aQuestionCanBeAnsweredWhileTheUserIsOnAnotherScreen)
{
    ASSERT_NO_FATAL_FAILURE(bothJoin());
    // Splits one screen into two monitors, each given as width/mm x height/mm + x + y. The left
    // one covers x from 0 to 682 and the right one starts at 683, so a window moved to 700 is on
    // the right. The window manager is restarted to take up the new layout.
    for (const QStringList& half : {QStringList{"left", "683/180x768/200+0+0", "screen"},
                                    QStringList{"right", "683/180x768/200+683+0", "none"}}) {
        anna.desktop.run("xrandr", QStringList{"--setmonitor"} + half);
    }
    anna.desktop.run("openbox", {"--restart"});
    anna.desktop.xdotool({"search", "--onlyvisible", "--name", "Conference Number", "windowmove", "0", "0"});
    ASSERT_TRUE(ben.click("tbtnShare"));
    ASSERT_TRUE(anna.sees("~Ben Okafor is sharing the screen"));
    // The anchors keep the pattern from matching longer titles, such as the meeting's.
    anna.desktop.xdotool(
        {"search", "--onlyvisible", "--name", "^QorCloud$", "windowmove", "700", "0", "windowactivate", "--sync"});
    service.run([](State& state) { remindOfEnd(state, state.part<Conferences>().all.at("c-now")); });
    ASSERT_TRUE(anna.click("okBtn"));
    EXPECT_TRUE(anna.sees("ConferenceExtendWgt"));
}
