/*
 * Checks the page beside the list: which details, buttons and questions it shows for the chosen
 * conference, date, place or room. The fixture builds on the one for the list and adds steps that
 * several tests share, such as opening the user's own room or answering a question. Several tests
 * change the choice between a click and its answer, and then check that the action still goes to
 * what was shown at the click. Results are read from the screen, from signals of WqConfCtrl or
 * from the state of the service.
 */
#include "client/ui/ScheduleUI/listtest.h"
#include "support/timezone.h"
#include "tools/clockwatch.h"
#include "ui/CustomUI/wqmsgbox.h"
#include "ui/ScheduleUI/createconferencewgt.h"
#include "ui/ScheduleUI/roomview.h"
#include "ui/SelectPersonUI/selectpersonwgt.h"

#include <QAbstractItemView>
#include <QCheckBox>
#include <QClipboard>
#include <QComboBox>
#include <QLineEdit>
#include <QMenu>

namespace {

// A failed ASSERT leaves only the helper it stands in, so callers wrap the asserting helpers in
// ASSERT_NO_FATAL_FAILURE to stop as well. These helpers return void because gtest demands it.
class ConferencePage : public AtTheConferenceList
{
protected:
    void openOwnRoom()
    {
        ASSERT_NO_FATAL_FAILURE(begin());
        click("reddotBtn_confSetting");
        ASSERT_TRUE(waitFor([] { return text("confRoomNumberTextLbl") == "601000001"; }));
        catchUp();
    }

    // Waits for the question first, because it may come up only some time after the click that
    // causes it.
    static void agree()
    {
        ASSERT_TRUE(waitFor([] { return shown<WqMsgBox>(); }));
        press(shown<WqMsgBox>(), Qt::Key_Return);
        settle();
    }

    // Entries count from 0. For a date of a series, entry 0 stands for that date and entry 1 for
    // the whole series.
    static void chooseFromMenu(const char* button, int entry)
    {
        click(button);
        QMenu* menu = shown<QMenu>();
        // trigger() runs the action but leaves the popup open, hence the close() after it.
        menu->actions().at(entry)->trigger();
        menu->close();
    }

    // Needs a date of a series to be chosen. It returns right after the click on OK, so the caller
    // has to wait for what follows, be it a question or the closing of the form.
    static void addGraceToTheSeries()
    {
        chooseFromMenu("btnEdit", 1);
        ASSERT_TRUE(waitFor([] { return shown<CreateConferenceWgt>(); }));
        auto* form = shown<CreateConferenceWgt>();
        form->findChild<QLineEdit*>("searchLineEdit")->setText("grace");
        clickRow(form, "u-grace");
        // click() does nothing on a disabled button, so the change would be lost without this
        // wait.
        ASSERT_TRUE(waitFor([&] { return okButton(form)->isEnabled(); }));
        okButton(form)->click();
    }

    // Reads the setting of r-anna at the service, so a test compares what was really saved and not
    // what the page shows.
    nlohmann::json stored(const char* setting)
    {
        nlohmann::json value;
        service.run([&](State& state) { value = state.part<Conferences>().rooms.at("r-anna").settings[setting]; });
        return value;
    }

    // The names come in the order of the array, which the expected lists have to follow. A button
    // that is shown but disabled is left out.
    static QStringList buttons()
    {
        QStringList usable;
        for (const char* name : {"btnCpyInvt", "btnEdit", "btnDelete", "btnCreate", "btnStart"}) {
            if (shown(name) && shown(name)->isEnabled()) {
                usable << name;
            }
        }
        return usable;
    }
};

} // namespace

TEST_F(ConferencePage, showsTheButtonsAndTheStreamKeyOnlyToThoseWhoMayUseThem)
{
    const nlohmann::json both{{{"type", "USER"}, {"userId", "u-ben"}}, {{"type", "USER"}, {"userId", "u-anna"}}};
    planNow(service, "c-closed", "u-ben",
            {{"startTime", QDateTime::currentMSecsSinceEpoch() + 86'400'000},
             {"roomId", "r-pier"},
             {"inviteMode", "1"},
             {"enableStream", true},
             {"streamKey", "secret"},
             {"participants", both}});
    ASSERT_NO_FATAL_FAILURE(begin());
    EXPECT_EQ(buttons(), QStringList({"btnCpyInvt", "btnEdit", "btnDelete", "btnStart"}));
    click("cpNumBtn");
    EXPECT_EQ(QGuiApplication::clipboard()->text(), text("lblToBeAtndConfNumber"));

    ASSERT_NO_FATAL_FAILURE(choose(ConfRow::CONFERENCE, "c-planning"));
    EXPECT_EQ(buttons(), QStringList({"btnCpyInvt", "btnEdit", "btnStart"}));
    // The page tells only that there is a passcode, not what it is.
    EXPECT_EQ(text("pwdValueLbl"), "Has been set");

    ASSERT_NO_FATAL_FAILURE(choose(ConfRow::CONFERENCE, "c-closed"));
    // This conference belongs to somebody else and has the invite mode "1", so the user can join
    // it but neither pass it on nor change it. That it is streamed may be seen; the key may not.
    EXPECT_EQ(buttons(), QStringList{"btnStart"});
    click("confOptWgt");
    EXPECT_EQ(text("enableStreamVLbl"), "Turned on");
    EXPECT_FALSE(shown("streamKeyVLbl"));
}

TEST_F(ConferencePage, leavesOutWhatComesTooLate)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    WqConfCtrl* meetings = WqConfCtrl::Instance();
    // Each of the four answers carries an id other than the one on the page, as if the user had
    // moved on before it came. None may replace c-review.
    WqConference conference;
    conference.setId("c-planning");
    emit meetings->sig_onConfInfo(conference);
    conference.setId("m-handover");
    emit meetings->sig_onConfTemplateDetail(conference);
    WqLocalConfRoom place;
    place.setId("p-pier");
    emit meetings->sig_onlocalConfRoomDetail(place);
    WqConferenceRoom room;
    room.setRoomId("r-anna");
    emit meetings->sig_onConfRoominfo(room);
    settle();
    EXPECT_EQ(text("confTitleLbl"), "Design review");

    // The row is set directly, without a wait for its details, so the report about c-review comes
    // in while c-planning is still being loaded.
    tree()->setCurrentIndex(rowOf(ConfRow::CONFERENCE, "c-planning"));
    WqConfChange change;
    change.setConfId("c-review");
    emit meetings->sig_onConfmgrParticipantChange(change);
    catchUp();
    EXPECT_EQ(text("confTitleLbl"), "Release planning") << "in spite of a report about the one before";
}

TEST_F(ConferencePage, tellsOfDetailsThatDidNotComeAndOffersNothing)
{
    const QString failure = "The details can't be loaded.";
    ASSERT_NO_FATAL_FAILURE(begin());
    service.refuseNext("/conference/c-planning");
    tree()->setCurrentIndex(rowOf(ConfRow::CONFERENCE, "c-planning"));
    // Looked at before an answer can have come: as long as the details are unknown, no button may
    // be usable.
    EXPECT_EQ(buttons(), QStringList());
    ASSERT_TRUE(waitFor([&] { return text("emptyHint") == failure; }));
    // The title is known from the list, so it stands even without the details.
    EXPECT_EQ(text("confTitleLbl"), "Release planning");
    EXPECT_EQ(buttons(), QStringList());

    // The row is already the current one, so setting it again would change nothing; it takes a
    // mouse press to ask once more.
    mouse(tree()->viewport(), QEvent::MouseButtonPress, tree()->visualRect(tree()->currentIndex()).center());
    EXPECT_TRUE(waitFor([] { return buttons().contains("btnStart"); })) << "another click asks again";

    appContext()->setServerConnectedStatus(false);
    tree()->setCurrentIndex(rowOf(ConfRow::CONFERENCE, "c-breakfast"));
    EXPECT_EQ(text("confTitleLbl"), "Breakfast talk");
    // Without a connection there is no answer to wait for, so the hint has to be there at once.
    EXPECT_EQ(text("emptyHint"), failure);
    appContext()->setServerConnectedStatus(true);
}

TEST_F(ConferencePage, schedulesForThePlaceThatWasShownAtTheClick)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    click("reddotBtn_confSetting");
    ASSERT_NO_FATAL_FAILURE(choose(ConfRow::PLACE, "p-pier"));
    service.refuseNext("/available"); // Its answer comes below, after the other place.
    click("btnCreate");
    ASSERT_NO_FATAL_FAILURE(choose(ConfRow::PLACE, "p-hall"));
    // Plays the answer by hand while p-hall is on the page. The form still has to name "Pier 4",
    // which is the place p-pier.
    emit WqConfCtrl::Instance()->sig_onConfRoomAvaliableForPlaceCreate({appContext()->getMyConfRoom()});
    ASSERT_TRUE(waitFor([] { return shown<CreateConferenceWgt>(); }));
    const auto* places = shown<CreateConferenceWgt>()->findChild<QAbstractItemView*>("confPlaceSelected");
    EXPECT_EQ(places->model()->index(0, 0).data(Qt::AccessibleTextRole).toString(), "Pier 4");
    shown<CreateConferenceWgt>()->close();
    settle();
}

TEST_F(ConferencePage, letsAnInviteeAddSomebodyToTheWholeSeries)
{
    ASSERT_NO_FATAL_FAILURE(begin("sofia@harbour.test"));
    ASSERT_NO_FATAL_FAILURE(choose(ConfRow::CONFERENCE, ids().filter("s-critique").value(1)));
    ASSERT_NO_FATAL_FAILURE(addGraceToTheSeries());
    // No question follows the OK here, unlike in the next test, where agree() has to answer one.
    ASSERT_TRUE(waitFor([] { return !shown<CreateConferenceWgt>(); }));
    // Every date of the series has to have u-grace, not just the chosen second one. Other
    // conferences pass by the first half of the condition.
    service.run([](State& state) {
        for (const auto& [id, conference] : state.part<Conferences>().all) {
            EXPECT_TRUE(conference.seriesId() != "s-critique" || conference.isInvited("u-grace")) << id;
        }
    });
}

TEST_F(ConferencePage, keepsTheDateThatWasChosenWhenItsSeriesChanges)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    const QString date = ids().filter("s-critique").value(2);
    ASSERT_NO_FATAL_FAILURE(choose(ConfRow::CONFERENCE, date));
    ASSERT_NO_FATAL_FAILURE(addGraceToTheSeries());
    ASSERT_NO_FATAL_FAILURE(agree());
    // u-grace is the fourth participant, so this number shows that the change has come back to the
    // client.
    ASSERT_TRUE(waitFor([&] { return appContext()->getConfById(date).getParticipants().size() == 4; }));
    catchUp();
    EXPECT_EQ(tree()->chosen().id, date);

    chooseFromMenu("btnDelete", 0);
    ASSERT_TRUE(shown<WqMsgBox>());
    // Only this date is to be deleted, so the question has to name its day.
    const QString day = momentOf(appContext()->getConfById(date).getStartTime()).toString("yyyy.MM.dd");
    EXPECT_TRUE(shown<WqMsgBox>()->findChild<QLabel*>("tipTextLabel")->text().contains(day));
    ASSERT_NO_FATAL_FAILURE(agree());
    ASSERT_TRUE(waitFor([&] { return !ids().contains(date); }));
}

TEST_F(ConferencePage, staysWithASeriesWhoseChangeDoesAwayWithTheChosenDate)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    const QStringList dates = ids().filter("s-critique");
    ASSERT_NO_FATAL_FAILURE(choose(ConfRow::CONFERENCE, dates.value(1)));
    // Takes the chosen date away at the service while the client still lists it. Once an update of
    // the series is reported, the choice has to move on to the next date.
    service.run([&](State& state) { state.part<Conferences>().all.erase(dates.value(1).toStdString()); });
    emit WqConfCtrl::Instance()->sig_onConfUpdate(appContext()->getConfById(dates.value(2)));
    EXPECT_TRUE(waitFor([&] { return tree()->chosen().id == dates.value(2); }));
}

TEST_F(ConferencePage, followsTheComputerIntoAnotherTimeZone)
{
    // 23:00 UTC on 1 July is 01:00 on 2 July in Berlin, so the row has to change its day too. A
    // date in July has the offset +02:00 whatever the season in which the test runs.
    planNow(service, "c-july", "u-anna",
            {{"startTime", QDateTime({2090, 7, 1}, {23, 0}, Qt::UTC).toMSecsSinceEpoch()}, {"roomId", "r-anna"}});
    ASSERT_NO_FATAL_FAILURE(begin());
    emit WqConfCtrl::Instance()->sig_addConf(appContext()->getConfById("c-july"));
    // Set only after begin(), as if the computer had travelled while the program was running.
    const TimeZone zone("Europe/Berlin");
    shown("page_main_conference")->findChild<ClockWatch*>()->look();
    ASSERT_TRUE(waitFor([] { return text("tzVLbl") == "(UTC+02:00) Europe/Berlin"; })) << text("tzVLbl").toStdString();
    EXPECT_TRUE(rowsOf(*tree()->model()).contains("02 Jul 2090 Sun"));
}

TEST_F(ConferencePage, deletesWhatTheQuestionNamed)
{
    planMany(1);
    ASSERT_NO_FATAL_FAILURE(begin());
    // The question is about c-review, which is on the page from the start. Another row is chosen
    // while it stands open, and the answer must still go to c-review.
    click("btnDelete");
    ASSERT_NO_FATAL_FAILURE(choose(ConfRow::CONFERENCE, "c0"));
    ASSERT_NO_FATAL_FAILURE(agree());
    ASSERT_TRUE(waitFor([] { return !ids().contains("c-review"); }));
    catchUp();
    EXPECT_EQ(text("confTitleLbl"), "About c0");
}

TEST_F(ConferencePage, offersNoJoinForAConferenceThatIsShownDuringAMeeting)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    ASSERT_NO_FATAL_FAILURE(choose(ConfRow::CONFERENCE, "c-planning"));
    click("instantConfBtn");
    ASSERT_TRUE(waitFor([&] { return isInCall; }));
    catchUp();
    // The beginning of the meeting must not take the chosen conference off the page.
    EXPECT_EQ(text("confTitleLbl"), "Release planning");
    ASSERT_NO_FATAL_FAILURE(choose(ConfRow::CONFERENCE, "c-review"));
    EXPECT_FALSE(buttons().contains("btnStart"));
}

TEST_F(ConferencePage, terminatesWhatTheQuestionNamed)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    QString ended;
    // Declared after ended and so destroyed before it, which cuts the connection while the string
    // still exists.
    const QObject listener;
    QObject::connect(WqConfCtrl::Instance(), &WqConfCtrl::sig_confControlterminate, &listener,
                     [&](const QString& id) { ended = id; });
    EXPECT_FALSE(shown("btnTerminate"));
    // shown() doesn't find a hidden button, so this one is reached through the parent of its
    // neighbour. click() works on a hidden button as long as it is enabled.
    shown("btnStart")->parent()->findChild<QAbstractButton*>("btnTerminate")->click();
    ASSERT_NO_FATAL_FAILURE(choose(ConfRow::CONFERENCE, "c-planning"));
    ASSERT_NO_FATAL_FAILURE(agree());
    EXPECT_EQ(ended, "c-review");
}

TEST_F(ConferencePage, withdrawsARoomOnlyFromThoseWhoWereChosen)
{
    ASSERT_NO_FATAL_FAILURE(openOwnRoom());
    WqConferenceRoom room = static_cast<RoomView*>(shown("confRoomPage"))->room();
    WqUserList members;
    for (const char* id : {"u-anna", "u-ben", "u-chen"}) {
        members.append(WqPerson());
        members.last().setId(id);
    }
    room.setUserInfos(members);
    // With the ids emptied, those that are sent can only come from the user infos: three members
    // less u-ben leave u-anna and u-chen.
    room.setUserIds({});
    emit WqConfCtrl::Instance()->sig_setCurConfRoom(room);

    QStringList sent;
    const QObject listener;
    QObject::connect(WqConfCtrl::Instance(), &WqConfCtrl::sig_confRoomupdate, &listener,
                     [&](const WqConferenceRoom& edited) { sent = edited.getUserIds(); });
    click("delMemberBtn_3");
    emit shown<SelectPersonWgt>()->sig_Accept({"u-ben"});
    shown<SelectPersonWgt>()->close();
    ASSERT_NO_FATAL_FAILURE(agree());
    EXPECT_EQ(sent, QStringList({"u-anna", "u-chen"}));
}

TEST_F(ConferencePage, takesBackARefusedChangeOfTheRoomAndKeepsTheOthers)
{
    ASSERT_NO_FATAL_FAILURE(openOwnRoom());
    click("confRoomOptHeadWgt");
    // Only the first request to save is refused, that of waitingRoomCbx. The other two follow
    // without a wait and have to be saved all the same.
    service.refuseNext("put /meetingroom");
    for (const char* option : {"waitingRoomCbx", "captionsCbx", "breakoutRoomCbx"}) {
        click(option);
    }
    ASSERT_TRUE(waitFor([&] { return stored("breakoutRoom") == true; }));
    catchUp();
    EXPECT_EQ(stored("closedCaption"), true);
    EXPECT_EQ(stored("waitingRoom"), false);
    // The box has to lose its tick again, so that the page agrees with the service.
    EXPECT_FALSE(shown<QCheckBox>("waitingRoomCbx")->isChecked());
    EXPECT_TRUE(shown<QCheckBox>("captionsCbx")->isChecked());

    click("autoGenConfNumCbx");
    EXPECT_TRUE(waitFor([] { return appContext()->getMyConfRoom().getUsePmi(); })) << "\"New\" goes by it";
}

TEST_F(ConferencePage, dropsTheWatermarkOfARoomThatOpensToGuests)
{
    ASSERT_NO_FATAL_FAILURE(openOwnRoom());
    // The box isn't visible until its section has been opened, so it is fetched with findChild()
    // and not with shown().
    auto* mode = shown("confRoomPage")->findChild<QComboBox*>("invitaionComboBox");
    EXPECT_FALSE(mode->isVisible());
    click("confRoomOptHeadWgt");
    // activated() is what a choice by the user emits; a change of the index from code would not
    // send it.
    emit mode->activated(2);
    click("watermarkCbx");
    ASSERT_TRUE(waitFor([&] { return stored("watermark") == true; }));
    // Going from mode 2 to mode 0 has to clear the watermark at the service without a click on its
    // box.
    emit mode->activated(0);
    ASSERT_TRUE(waitFor([&] { return stored("inviteMode") == "0"; }));
    EXPECT_EQ(stored("watermark"), false);
}

TEST_F(ConferencePage, savesAPasscodeWhenTheUserLeavesItUnlessItIsTooShort)
{
    ASSERT_NO_FATAL_FAILURE(openOwnRoom());
    // Pressing the mouse outside the field is what makes it save. A failed assertion leaves only
    // the lambda, so the checks after the call still run.
    const auto typeAndLeave = [](const QString& passcode) {
        click("editPasscodeBtn");
        ASSERT_NO_FATAL_FAILURE(agree());
        shown<QLineEdit>("pwdSetLet")->insert(passcode);
        mouse(shown("confTitleLbl"), QEvent::MouseButtonPress, {1, 1});
        catchUp();
    };
    typeAndLeave("4711");
    EXPECT_EQ(stored("passcode"), "4711");
    EXPECT_EQ(text("rPasscodeStatus"), "Has been set");

    // Two digits are fewer than the four that are needed: the user is told, and 4711 stays stored.
    typeAndLeave("12");
    EXPECT_TRUE(takeToast("Please input 4~6 digits"));
    mouse(shown("confTitleLbl"), QEvent::MouseButtonPress, {1, 1});
    EXPECT_FALSE(takeToast("Please input 4~6 digits")) << "told once";
    EXPECT_EQ(stored("passcode"), "4711");

    click("editPasscodeBtn");
    ASSERT_NO_FATAL_FAILURE(agree());
    click("pwdSetCbx");
    // A removed passcode is stored as an empty string, not as a missing setting.
    EXPECT_TRUE(waitFor([&] { return stored("passcode") == ""; }));
}
