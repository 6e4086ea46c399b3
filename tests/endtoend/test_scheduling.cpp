/*
 * Plans, changes and deletes conferences through the client's own form, and checks the outcome in
 * Anna's window, in Ben's and in the service's state. The helpers return a Result and hand on the
 * first failure, so that a test can assert a whole chain of clicks at once. A test usually signs
 * in, opens the form with openForm(), fills it in, ends with save(), and then compares what the
 * windows show with what planned() reads from the service. Dates are moved a year ahead through
 * the keyboard.
 */
#include "support/builtclient.h"
#include "support/planned.h"
#include "support/waiting.h"

#include <QDateTime>

namespace {

class Scheduling : public testing::Test
{
protected:
    using Result = BuiltClient::Result;

    /// The list then holds only what the test plans.
    Scheduling()
    {
        // The clients exist by now but haven't been started, so they never get to see what is
        // cleared here.
        service.run([](State& state) { state.part<Conferences>().all.clear(); });
    }

    // Clicks in the given order and stops at the first thing that can't be clicked, as the later
    // ones depend on it.
    static Result click(BuiltClient& client, const QStringList& things)
    {
        for (const QString& thing : things) {
            if (const Result clicked = client.click(thing); !clicked) {
                return clicked;
            }
        }
        return testing::AssertionSuccess();
    }

    Result signInBoth()
    {
        ben.start();
        const Result first = anna.signIn("anna@harbour.test");
        return first ? ben.signIn("ben@harbour.test") : first;
    }

    /// For next year, so that nothing begins while the test runs.
    Result openForm(const QString& title, const QString& button = "scheduleConfBtn")
    {
        // Each step runs only if the one before succeeded; otherwise its failure is passed through
        // to the caller.
        const Result opened = anna.click(button);
        const Result named = opened ? anna.fill("nameEdit", title) : opened;
        return named ? postponeByAYear() : named;
    }

    /// In the picker in front.
    static Result pick(BuiltClient& client, const QString& search, const QString& name)
    {
        const Result seen = client.sees("PersonPicker");
        const Result filled = seen ? client.fill("searchLineEdit", search) : seen;
        return filled ? client.click("row=" + name) : filled;
    }

    /// In the form, whose date field begins with the year.
    Result postponeByAYear()
    {
        const Result clicked = anna.click("nameEdit");
        // Tab goes from the name to the date, Home to the year, Up adds one to it, and the last
        // Tab leaves the field. Each call adds a further year to what the form shows.
        anna.press({"Tab", "Home", "Up", "Tab"});
        return clicked;
    }

    // The form closes only when the booking has gone through, so its disappearance is the proof; a
    // refused booking leaves it open and fails here.
    static Result save(BuiltClient& client)
    {
        const Result pressed = client.click("OK");
        return pressed ? client.seesNo("CreateConferenceWgt") : pressed;
    }

    // Returns copies, which stay valid when the service goes on changing its state. The
    // occurrences of a series are separate entries with the same title, and no match gives an
    // empty list, on which at(0) throws.
    std::vector<Conference> planned(const std::string& title)
    {
        std::vector<Conference> found;
        service.run([&](State& state) {
            for (const auto& [id, conference] : state.part<Conferences>().all) {
                if (conference.plan["title"] == title) {
                    found.push_back(conference);
                }
            }
        });
        return found;
    }

    // Declared before the clients so that it outlives them.
    LocalService service;
    BuiltClient anna{service};
    BuiltClient ben{service};
};

} // namespace

TEST_F(Scheduling, benSeesWhatAnnaPlansMovesAndDeletes)
{
    ASSERT_TRUE(signInBoth());
    anna.desktop.takePicture("no-conferences");
    ASSERT_TRUE(openForm("Harbour walk"));
    ASSERT_TRUE(pick(anna, "Ben", "Ben Okafor"));
    ASSERT_TRUE(anna.click("pwdSetCbx"));
    ASSERT_TRUE(anna.fill("pwdEdit", "2468"));
    ASSERT_TRUE(
        click(anna, {"advancedOptionHeadWgt", "useLocalConfRoomCbx", "selectConfPlaceBtn", "row=Pier 4", "OK"}));
    // The dialog for the room has an "OK" of its own. Without this wait, save() could press that
    // one instead of the form's.
    ASSERT_TRUE(anna.seesNo("SelectPersonWgt"));
    anna.desktop.takePicture("form-options");
    ASSERT_TRUE(save(anna));

    ASSERT_TRUE(ben.sees("confTitleLbl=Harbour walk"));
    // Ben learns that there is a passcode, not which one.
    EXPECT_TRUE(ben.sees("pwdValueLbl=Has been set"));
    ASSERT_TRUE(ben.click("confOptWgt"));
    EXPECT_TRUE(ben.sees("confPlaceValueLbl=Pier 4"));
    ASSERT_TRUE(ben.click("btnEdit"));
    // Ben, who was only invited, can edit the conference too, and Latin letters find a name
    // written in Chinese.
    ASSERT_TRUE(pick(ben, "chen", "陈晨"));
    ASSERT_TRUE(save(ben));
    EXPECT_TRUE(anna.sees("row=陈晨"));

    ASSERT_TRUE(anna.click("btnEdit"));
    ASSERT_TRUE(postponeByAYear());
    ASSERT_TRUE(save(anna));
    const QDate day = QDateTime::fromMSecsSinceEpoch(planned("Harbour walk").at(0).start()).date();
    // openForm() added one year and the edit another, about 730 days together. A single year is at
    // most 366, so more than 700 proves that the second move was saved.
    EXPECT_GT(QDate::currentDate().daysTo(day), 700);
    EXPECT_TRUE(ben.sees("lblDate=" + day.toString("yyyy.MM.dd")));
    ben.desktop.takePicture("invited");

    ASSERT_TRUE(click(anna, {"btnDelete", "OK"}));
    EXPECT_TRUE(ben.sees("pageEmptyTip"));
    EXPECT_TRUE(ben.seesNo("row=~Harbour"));
}

TEST_F(Scheduling, oneOccurrenceOfASeriesMovesAndTheRestGo)
{
    // A process takes its environment when it starts, so this has to precede signIn().
    anna.desktop.environment.insert("LC_ALL", "ar_EG.UTF-8"); // whose digits are others
    ASSERT_TRUE(anna.signIn("anna@harbour.test"));
    ASSERT_TRUE(openForm("Stand-up"));
    ASSERT_TRUE(click(anna, {"recurrenceRepeatCbx", "RecurrenceModeCbb", "row=Weekly"}));
    // Goes on to the end date of the series, which is typed as plain digits in the order year,
    // month, day. The series begins in a year, so it spans some 30 days.
    anna.press({"Tab"});
    anna.type(QDate::currentDate().addYears(1).addDays(30).toString("yyyyMMdd"));
    ASSERT_TRUE(anna.click("tuesdayBtn"));
    anna.desktop.takePicture("form-series");
    ASSERT_TRUE(save(anna));
    ASSERT_TRUE(anna.sees("recurrenceFlagLbl"));
    // Thirty days hold four whole weeks, and so at least four weekly occurrences.
    EXPECT_GE(planned("Stand-up").size(), 4u);
    anna.desktop.takePicture("series");

    ASSERT_TRUE(click(anna, {"btnEdit", "Single Conference"}));
    ASSERT_TRUE(anna.fill("nameEdit", "Stand-up, later"));
    ASSERT_TRUE(postponeByAYear());
    ASSERT_TRUE(save(anna));
    ASSERT_TRUE(anna.sees("confTitleLbl=Stand-up, later"));
    EXPECT_GT(planned("Stand-up, later").at(0).start(), QDateTime::currentDateTime().addDays(700).toMSecsSinceEpoch());

    ASSERT_TRUE(anna.click("row=Stand-up"));
    // Until this title shows, the details may still be those of the occurrence that was moved, and
    // btnDelete would act on that one.
    ASSERT_TRUE(anna.sees("confTitleLbl=Stand-up"));
    ASSERT_TRUE(click(anna, {"btnDelete", "Series of Conferences", "OK"}));
    EXPECT_TRUE(anna.seesNo("row=Stand-up"));
}

TEST_F(Scheduling, aTemplateIsSavedPlannedFromAndDeleted)
{
    ASSERT_TRUE(anna.signIn("anna@harbour.test"));
    ASSERT_TRUE(openForm("Retrospective"));
    ASSERT_TRUE(pick(anna, "Ben", "Ben Okafor"));
    ASSERT_TRUE(anna.click("saveAsConfTempCbx"));
    ASSERT_TRUE(anna.fill("saveAsConfTempLet", "Every sprint"));
    ASSERT_TRUE(save(anna));
    // The conference itself is deleted first, so what the form holds further down can only come
    // from the template.
    ASSERT_TRUE(click(anna, {"btnDelete", "OK", "reddotBtn_confSetting", "row=Every sprint"}));
    ASSERT_TRUE(anna.sees("temp_confTitleValueLbl=Retrospective"));

    ASSERT_TRUE(anna.click("btnCreate"));
    ASSERT_TRUE(anna.sees("nameEdit=Retrospective"));
    // This form wasn't opened by openForm(), so the date has to be moved here.
    ASSERT_TRUE(postponeByAYear());
    // The client takes a second booking within two seconds for a double click.
    ASSERT_TRUE(waitFor([&] {
        anna.press({"Return"});
        return !anna.find("CreateConferenceWgt");
    }));
    // The first booking was deleted, and Return may have been pressed several times above; still
    // there must be exactly one.
    ASSERT_EQ(planned("Retrospective").size(), 1u);
    EXPECT_TRUE(planned("Retrospective")[0].isInvited("u-ben"));

    ASSERT_TRUE(click(anna, {"btnDelete", "OK"}));
    EXPECT_TRUE(anna.seesNo("row=Every sprint"));
    EXPECT_TRUE(anna.sees("confRoomPage"));
}

TEST_F(Scheduling, annaGivesBenHerRoomAndTakesItBack)
{
    ASSERT_TRUE(signInBoth());
    // Ben has the page open before Anna changes anything, so the room must appear and vanish there
    // without his doing.
    ASSERT_TRUE(ben.click("reddotBtn_confSetting"));
    ASSERT_TRUE(click(anna, {"reddotBtn_confSetting", "addMemberBtn_3"}));
    ASSERT_TRUE(pick(anna, "Ben", "Ben Okafor"));
    ASSERT_TRUE(anna.click("OK"));
    ASSERT_TRUE(ben.click("row=~Anna"));
    EXPECT_TRUE(ben.sees("confRoomNumberTextLbl=601000001"));
    EXPECT_TRUE(ben.seesNo("editPasscodeBtn"));

    ASSERT_TRUE(click(anna, {"delMemberBtn_3", "row=Ben Okafor", "OK"}));
    // A second question follows the list of members. Waiting for its box makes sure that the next
    // "OK" is the box's.
    ASSERT_TRUE(anna.sees("WqMsgBox"));
    ASSERT_TRUE(anna.click("OK"));
    EXPECT_TRUE(ben.seesNo("row=~Anna"));
    EXPECT_TRUE(ben.sees("editPasscodeBtn")) << "his own room";
    EXPECT_TRUE(anna.sees("addMemberBtn_3"));
}

TEST_F(Scheduling, aNewMeetingEndsUpInTheHistory)
{
    useStandardWindow(service);
    ASSERT_TRUE(anna.signIn("anna@harbour.test"));
    // The client must have reported this before the click that starts the meeting.
    ASSERT_TRUE(anna.logs("onMeetingReady"));
    ASSERT_TRUE(anna.click("instantConfBtn"));
    ASSERT_TRUE(anna.sees("~1 person"));
    ASSERT_TRUE(click(anna, {"leave", "End"}));
    ASSERT_TRUE(anna.seesNo("MeetingWindow"));
    // The button reads "Return" while a meeting goes on, so "New" shows that the main window knows
    // of its end.
    ASSERT_TRUE(anna.sees("instantConfBtn=New"));

    ASSERT_TRUE(click(anna, {"historyLink", "row=Anna Berg's conference"}));
    anna.press({"Return"});
    EXPECT_TRUE(anna.sees("confStateLbl=(Finished)"));
    ASSERT_TRUE(anna.click("returnBtn"));
    EXPECT_TRUE(anna.sees("historyListTrvw"));
}

TEST_F(Scheduling, theFormOutlivesATakenRoomARefusalAndACutConnection)
{
    ASSERT_TRUE(anna.signIn("anna@harbour.test"));
    ASSERT_TRUE(click(anna, {"reddotBtn_confSetting", "row=Pier 4"}));
    ASSERT_TRUE(anna.sees("confRoomNumberTextLbl=603000002"));
    ASSERT_TRUE(openForm("Stubborn", "btnCreate"));
    // The number counts requests since the start of the test, not since the last click, so each
    // call needs the next higher one.
    const auto book = [&](std::size_t attempt) {
        return anna.click("OK") && service.waitFor("post /conference", attempt);
    };

    // Not by a real booking: the form may hear of that in time, and choose another room.
    service.refuseNext("post /conference", "CONFERENCE_ROOM_CONFLICT");
    ASSERT_TRUE(book(1));
    // Both lines must be logged before the next attempt, or its click could come while the client
    // is still dealing with the conflict.
    ASSERT_TRUE(anna.logs("was refused"));
    ASSERT_TRUE(anna.logs("confRoomavailable"));
    service.refuseNext("post /conference");
    ASSERT_TRUE(book(2));
    // This request gets no answer, and the service stops while the client is waiting for one.
    service.ignoreNext("post /conference");
    ASSERT_TRUE(book(3));
    service.stop();
    ASSERT_TRUE(anna.sees("connectedStatusWgt"));
    service.start();
    ASSERT_TRUE(anna.seesNo("connectedStatusWgt"));

    ASSERT_TRUE(save(anna));
    // The fourth request, sent by save(), is the one that counts; the three failed attempts must
    // leave nothing behind.
    EXPECT_EQ(planned("Stubborn").size(), 1u);
}
