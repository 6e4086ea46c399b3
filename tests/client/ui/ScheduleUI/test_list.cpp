/*
 * Checks how the conference list orders, fills, searches and refreshes its rows, and how an
 * instant conference is started. The first group of tests feeds a tree model or single rows
 * directly. The others plan conferences at a test service, open the window with begin() and then
 * act by keys, clicks or signals of WqConfCtrl that stand for reports from the service. As answers
 * come later, they use waitFor() or catchUp() before they compare. What the first lists must
 * contain is planned before begin().
 */
#include "client/ui/ScheduleUI/listtest.h"
#include "instance.h"
#include "support/timezone.h"
#include "tools/clockwatch.h"
#include "ui/CustomUI/wqmessagebox.h"
#include "ui/CustomUI/wqmsgbox.h"
#include "ui/CustomUI/wqprogressindicator.h"
#include "ui/ScheduleUI/createconferencewgt.h"

#include <QAbstractItemModelTester>
#include <QLineEdit>
#include <QMenu>
#include <QScrollBar>

namespace {

using ConferenceRows = InSession;
using ConferenceList = AtTheConferenceList;
using Instant = AtTheConferenceList;

// A start without an offset is read as local time, so the TimeZone of a test has to stand before
// such entries are made; a start that ends in Z doesn't depend on it. The id doubles as the title,
// so rows can be compared by name.
ConfRow::Conference entry(const char* name, const char* start, const char* status = "0", int minutes = 60)
{
    WqConference conference;
    conference.setId(name);
    conference.setTitle(name);
    conference.setRoomId("r");
    conference.setStatus(status);
    conference.setStartTime(double(QDateTime::fromString(start, Qt::ISODate).toMSecsSinceEpoch()));
    conference.setDuration(minutes * 60'000);
    return ConfRow::entryOf(conference);
}

// Opens the context menu by key and reads it without triggering anything. An entry with a submenu
// gets a ">" behind its text, which tells "Edit>" from a plain "Edit".
QStringList menuOf(ConfSideTrvw* tree)
{
    press(tree, Qt::Key_Menu);
    QStringList entries;
    QMenu* menu = shown<QMenu>();
    for (const QAction* action : menu->actions()) {
        entries << action->text() + (action->menu() ? ">" : "");
    }
    menu->close();
    return entries;
}

} // namespace

// Within a day the running states "1" and "4" come first, then what is still to come by its start,
// then what has ended (status "2") from the latest back: "just over" of 00:20 stands above "over"
// of 00:10.
TEST_F(ConferenceRows, standUnderTheirDayWithThoseThatRunFirst)
{
    const TimeZone zone("Europe/Berlin"); // The clocks change on the 31st.
    // This 31 March has only 23 hours. A day counted as 24 hours from its midnight would reach to
    // 01:00 on 1 April and take in "next", which starts at 00:00.
    const QList<ConfRow::Conference> entries{
        entry("next", "2024-04-01T00:00"),          entry("late", "2024-03-31T23:30"),
        entry("early", "2024-03-31T01:00"),         entry("running", "2024-03-31T12:00", "1"),
        entry("signing", "2024-03-31T13:00", "4"),  entry("over", "2024-03-31T00:10", "2"),
        entry("just over", "2024-03-31T00:20", "2")};
    ConfSideTreeModel model;
    // Fatal ends the run as soon as the model breaks the rules for item models, also in the middle
    // of a change.
    const QAbstractItemModelTester tester(&model, QAbstractItemModelTester::FailureReportingMode::Fatal);
    model.insertClassification(ConfRow::byDay(entries, ConfRow::EarliestFirst));
    EXPECT_EQ(rowsOf(model), QStringList({"31 Mar 2024 Sun", "running", "signing", "early", "late", "just over", "over",
                                          "01 Apr 2024 Mon", "next"}));
    // The same model is filled a second time, now with the later day on top. Three rows are enough
    // to see that the days have changed places.
    model.insertClassification(ConfRow::byDay(entries, ConfRow::LatestFirst));
    EXPECT_EQ(rowsOf(model).mid(0, 3), QStringList({"01 Apr 2024 Mon", "next", "31 Mar 2024 Sun"}));
}

TEST_F(ConferenceRows, tellTheirTimesInTheUsersZone)
{
    const struct
    {
        const char *zone, *start, *times;
        int minutes;
        bool crossesDays;
    } CASES[] = {
        {"UTC", "2024-03-05T09:00Z", "09:00-10:30", 90, false},
        {"Asia/Kolkata", "2024-03-05T18:00Z", "23:30-00:30", 60, true},
        {"Europe/Berlin", "2024-03-31T00:30Z", "01:30-03:30", 60, false},
    };
    // 18:00Z is 23:30 in Kolkata (+05:30), so an hour later it is 00:30 on the next day. In Berlin
    // 00:30Z is 01:30, and the clock then skips from 02:00 to 03:00, so 60 minutes end at 03:30 on
    // the same day.
    for (const auto& c : CASES) {
        const TimeZone zone(c.zone);
        const ConfRow::Conference row = entry("c", c.start, "0", c.minutes);
        EXPECT_EQ(ConfRow::timesOf(*row), c.times);
        EXPECT_EQ(row->getIsCrossDays(), c.crossesDays) << c.zone;
    }
}

TEST_F(ConferenceRows, moveBetweenGroupsAndGoWithoutOne)
{
    WqConference first = *entry("a", "2024-03-05T09:00Z");
    first.setTemplateName("a");
    ConfSideTreeModel model;
    model.setDataMap({{"0", ConfRow::group("10", "ten")}, {"1", ConfRow::templateGroup({first})}});
    // The target is the id of a group ("10"), not its key in the map ("0").
    model.movePeronTo("a", "10");
    EXPECT_EQ(rowsOf(model), QStringList({"Template", "ten", "a"}));
    // No group has this id, so the row leaves its old group and is put nowhere, while both
    // headings stay.
    model.movePeronTo("a", "nowhere");
    EXPECT_EQ(rowsOf(model), QStringList({"Template", "ten"}));
}

TEST_F(ConferenceList, comesPageByPageAndSurvivesARefusedOne)
{
    planMany(30);
    ASSERT_NO_FATAL_FAILURE(begin());
    EXPECT_EQ(text("confTitleLbl"), "Design review") << "the nearest in time";
    // The bar is put at 1 first, because going to the maximum from the maximum would change no
    // value and so emit no valueChanged().
    const auto scrollDown = [] {
        tree()->verticalScrollBar()->setValue(1);
        tree()->verticalScrollBar()->triggerAction(QAbstractSlider::SliderToMaximum);
        catchUp();
    };
    // The refused page must leave the 15 conferences that are there and end the loading state, so
    // that the scrolling below can fetch the rest.
    service.refuseNext("/conference/search");
    scrollDown();
    EXPECT_EQ(appContext()->getWqconfList().size(), 15);
    EXPECT_FALSE(tree()->isLoading());
    EXPECT_EQ(text("confTitleLbl"), "Design review");

    for (int page = 0; page < 3; ++page) {
        scrollDown();
    }
    // The pattern takes the numbered ids of planMany() and leaves out those with a hyphen, such as
    // c-review.
    EXPECT_EQ(ids().filter(QRegularExpression("^c\\d+$")).size(), 30);
    EXPECT_FALSE(tree()->isLoading());
    EXPECT_GT(tree()->verticalScrollBar()->value(), 0);

    ASSERT_NO_FATAL_FAILURE(choose(ConfRow::CONFERENCE, "c25"));
    // The searches for the earlier pages would otherwise end the wait below at once.
    service.forgetReceived();
    emit WqConfCtrl::Instance()->sig_onConfExtendNotify({});
    ASSERT_TRUE(waitFor([&] { return !service.received("/conference/search").empty(); }));
    catchUp();
    EXPECT_EQ(tree()->currentIndex(), rowOf(ConfRow::CONFERENCE, "c25")) << "a refill keeps the pages";
}

TEST_F(ConferenceList, keepsInSightWhatItsUserHasPlannedBehindTheFirstPage)
{
    planMany(30);
    ASSERT_NO_FATAL_FAILURE(begin());
    const QDate day = QDate::currentDate().addDays(112);
    WqConference series;
    series.setTitle("Far ahead");
    series.setRoomId("r-anna");
    series.setConfType(WqConference::CONF_TYPE::RECURRING);
    // The last field names one weekday. The range below covers seven days, so that weekday falls
    // in it exactly once and the series has a single date.
    series.setCron("0 0 0 ? * 5");
    series.setRecurrenceStartTimeTime(day.startOfDay().toMSecsSinceEpoch());
    // The second before midnight keeps out the eighth day, which is the same weekday as the first.
    series.setRecurrenceEndTime(day.addDays(7).startOfDay().toMSecsSinceEpoch() - 1000);
    // For a series the start is a time of day in milliseconds, not a moment since 1970. QTime
    // wraps at midnight: at 20:00, six hours on is 02:00, or 7,200,000.
    series.setStartTime(double(QTime::currentTime().addSecs(6 * 3600).msecsSinceStartOfDay()));
    series.setDuration(30 * 60'000);
    emit WqConfCtrl::Instance()->sig_confCreate(series);
    ASSERT_TRUE(waitFor([] { return text("confTitleLbl") == "Far ahead"; }));
    // The series was sent without an id, so the id of its date can only be read from the chosen
    // row.
    const QString planned = tree()->chosen().id;
    service.forgetReceived();
    emit WqConfCtrl::Instance()->sig_onConfExtendNotify({});
    ASSERT_TRUE(waitFor([&] { return !service.received("/conference/search").empty(); }));
    catchUp();
    EXPECT_EQ(tree()->chosen().id, planned);
    for (int page = 0; page < 3; ++page) {
        tree()->verticalScrollBar()->setValue(1);
        tree()->verticalScrollBar()->triggerAction(QAbstractSlider::SliderToMaximum);
        catchUp();
    }
    // The page that brings this date must not add a second row beside the one that is already
    // there.
    EXPECT_EQ(ids().count(planned), 1);
    EXPECT_EQ(ids().filter(QRegularExpression("^c\\d+$")).size(), 30);
}

TEST_F(ConferenceList, asksOnceWhetherAConferenceIsOver)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    auto* clock = shown("page_main_conference")->findChild<ClockWatch*>();
    WqConference missed = appContext()->getConfById("c-review");
    // A copy under an id that was never planned at the service, so a search can't bring it back
    // once the list has dropped it.
    missed.setId("c-missed");
    missed.setEndTime(double(QDateTime::currentMSecsSinceEpoch() - 60'000));
    emit WqConfCtrl::Instance()->sig_onConfSchedule(missed);
    ASSERT_TRUE(ids().contains("c-missed"));
    settle();
    clock->look();
    EXPECT_TRUE(waitFor([] { return !ids().contains("c-missed"); }));

    emit WqConfCtrl::Instance()->sig_onConfSchedule(missed); // As if the service thought that it may go on.
    service.forgetReceived();
    clock->look();
    // Gives a search that was merely put off the time to be sent; without this the check could
    // pass too early.
    catchUp();
    EXPECT_TRUE(service.received("/conference/search").empty());
}

TEST_F(ConferenceList, searchesTwiceForABurstOfReports)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    QObject ear;
    int searches = 0;
    // The connection ends with ear, so the controller keeps no lambda that refers to locals of
    // this test.
    QObject::connect(WqConfCtrl::Instance(), &WqConfCtrl::sig_confSearchWithLimit, &ear, [&] { ++searches; });
    for (int report = 0; report < 200; ++report) {
        emit WqConfCtrl::Instance()->sig_onConfExtendNotify({});
    }
    // The first report may search at once or wait; both are right. The rest are gathered into one
    // later search, so 200 reports cost two searches at most.
    EXPECT_LE(searches, 1);
    const int atOnce = searches;
    ASSERT_TRUE(waitFor([&] { return searches > atOnce; }));
    // A search too many would come in during this and break the exact count.
    catchUp();
    EXPECT_EQ(searches, atOnce + 1);
}

TEST_F(ConferenceList, leavesTheUserHisRowHisSearchAndHisTab)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    auto* search = shown<QLineEdit>("searchLineEdit");
    search->setText("break");
    // Looked up anew at each call, because an index from before may no longer be valid once the
    // filter has changed the rows.
    const auto day = [] { return rowOf(ConfRow::CONFERENCE, "c-breakfast").parent(); };
    tree()->setCurrentIndex(day());
    press(tree(), Qt::Key_Return);
    EXPECT_FALSE(tree()->isExpanded(day()));
    // Return has folded the day up. A new search text has to open it again, or its hit would stay
    // hidden. Upper and lower case count as the same.
    search->setText("BREAKFAST");
    EXPECT_TRUE(tree()->isExpanded(day()));
    EXPECT_EQ(rowsOf(*tree()->model()).mid(1), QStringList{"Breakfast talk"}) << "below its day";
    press(search, Qt::Key_Return);
    ASSERT_TRUE(waitFor([] { return text("confTitleLbl") == "Breakfast talk"; }));

    // What happened while the connection was away comes with the lists that are asked for again.
    planNow(service, "c-new", "u-anna", {{"title", "Second breakfast"}, {"roomId", "r-anna"}});
    // The title of c-new contains the searched text too, so the filter lets it through.
    service.dropConnections();
    ASSERT_TRUE(waitFor([] { return ids().contains("c-new"); }));
    catchUp();
    EXPECT_EQ(search->text(), "BREAKFAST");
    EXPECT_EQ(text("confTitleLbl"), "Breakfast talk");
    search->clear();
    EXPECT_EQ(tree()->chosen().id, "c-breakfast");

    // The conference ends while another tab is open and there is no tree on the screen; the list
    // must have left it out when the user comes back.
    click("reddotBtn_AdBk");
    service.run([](State& state) { endConference(state, state.part<Conferences>().all.at("c-new"), "ended"); });
    // For an unknown id getConfById() yields a conference whose own id is empty.
    ASSERT_TRUE(waitFor([] { return appContext()->getConfById("c-new").getId().isEmpty(); }));
    catchUp();
    EXPECT_FALSE(tree());
    click("reddotBtn_Conf");
    EXPECT_FALSE(ids().contains("c-new"));
    EXPECT_EQ(tree()->chosen().id, "c-breakfast");
}

TEST_F(ConferenceList, returnsToAConferenceThatHasBegunOnlyIfNothingElseWasChosen)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    WqConference begun = appContext()->getConfById("c-review");
    begun.setImmediate(true);
    begun.setCallType("SCHEDULE");
    // Both rounds start from c-planning and turn down the message about c-review with Escape. With
    // no further choice the tab comes back with c-review; with one it comes back with the chosen
    // c-breakfast.
    for (const bool hasChosen : {false, true}) {
        ASSERT_NO_FATAL_FAILURE(choose(ConfRow::CONFERENCE, "c-planning"));
        emit WqConfCtrl::Instance()->sig_onConfStart(begun);
        ASSERT_TRUE(shown<WqMsgBox>());
        press(shown<WqMsgBox>(), Qt::Key_Escape);
        settle();
        if (hasChosen) {
            ASSERT_NO_FATAL_FAILURE(choose(ConfRow::CONFERENCE, "c-breakfast"));
        }
        click("reddotBtn_AdBk");
        click("reddotBtn_Conf");
        catchUp();
        EXPECT_EQ(text("confTitleLbl"), hasChosen ? "Breakfast talk" : "Design review");
    }
}

TEST_F(ConferenceList, offersInItsMenuWhatTheUserMayDo)
{
    // The outer braces hold two objects, not pairs that begin with a string, so nlohmann makes
    // this an array of two participants.
    const nlohmann::json both{{{"type", "USER"}, {"userId", "u-ben"}}, {{"type", "USER"}, {"userId", "u-anna"}}};
    planNow(service, "c-closed", "u-ben", {{"inviteMode", "1"}, {"participants", both}});
    ASSERT_NO_FATAL_FAILURE(begin());
    // The ids of the dates are known only from the list. value() gives an empty string if there is
    // none, where at() would assert.
    const QString occurrence = ids().filter("s-critique").value(0);
    const QMap<QString, QStringList> menus{
        {"c-review", {"Copy invite information", "Edit", "Delete"}},
        {"c-planning", {"Copy invite information", "Edit"}},
        {"c-closed", {"Copy conference number to clipboard"}},
        {occurrence, {"Copy invite information", "Edit>", "Delete>"}},
    };
    for (const QString& id : menus.keys()) {
        ASSERT_NO_FATAL_FAILURE(choose(ConfRow::CONFERENCE, id));
        EXPECT_EQ(menuOf(tree()), menus[id]) << id.toStdString();
    }
}

TEST_F(ConferenceList, deletesASeriesFromTheMenuOfARowThatHasGoneMeanwhile)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    ASSERT_NO_FATAL_FAILURE(choose(ConfRow::CONFERENCE, ids().filter("s-critique").value(1)));
    press(tree(), Qt::Key_Menu);
    QMenu* menu = shown<QMenu>();
    // Reports a list of c-review alone, so the row goes while its menu is still open.
    emit WqConfCtrl::Instance()->sig_onConfSearch({appContext()->getConfById("c-review")});
    settle();
    // The last entry is "Delete>", and the last one of its submenu deletes the whole series.
    menu->actions().last()->menu()->actions().last()->trigger();
    menu->close();
    ASSERT_TRUE(waitFor([] { return shown<WqMsgBox>(); }));
    press(shown<WqMsgBox>(), Qt::Key_Return);
    // c-planning has to be back as well. The report above had already emptied the list of these
    // dates, so their absence alone would end the wait before anything was deleted.
    ASSERT_TRUE(waitFor([] { return ids().contains("c-planning") && ids().filter("s-critique").isEmpty(); }));
    EXPECT_TRUE(ids().contains("c-review"));
}

TEST_F(ConferenceList, joinsByTheButtonOfARow)
{
    planNow(service, "c-now", "u-anna", {{"roomId", "r-anna"}});
    ASSERT_NO_FATAL_FAILURE(begin());
    // The button is hit by its position: 30 pixels in from the right edge of the row and 25 below
    // its top. Item views take their mouse input at the viewport, so the events go there.
    const QPoint button = tree()->visualRect(rowOf(ConfRow::CONFERENCE, "c-now")).topRight() + QPoint(-30, 25);
    mouse(tree()->viewport(), QEvent::MouseButtonPress, button);
    mouse(tree()->viewport(), QEvent::MouseButtonRelease, button);
    EXPECT_TRUE(waitFor([&] { return isInConference(service, "c-now", "u-anna"); }));
}

TEST_F(ConferenceList, followsThePlacesThatComeAndGo)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    click("reddotBtn_confSetting");
    ASSERT_NO_FATAL_FAILURE(choose(ConfRow::PLACE, "p-pier"));
    // The new id begins with the chosen one, so a comparison by prefix would mix up the two
    // places.
    service.run([](State& state) {
        setPlace(state, {"p-pier-2", "t-harbour", "Pier 5", "", "d-sales", {}});
        setPlace(state, {"p-pier", "t-harbour", "Pier 4", "<b>7</b> seats", "d-sales", {"e-pier"}});
    });
    ASSERT_TRUE(waitFor([] { return text("localConfRoom_describeValueLbl") == "<b>7</b> seats"; }));
    // text() returns the tags whatever the format, so only this shows that they aren't rendered as
    // bold type.
    EXPECT_EQ(shown<QLabel>("localConfRoom_describeValueLbl")->textFormat(), Qt::PlainText);

    letRequestsEnd(); // The change had the places listed again.
    service.run([](State& state) { removePlace(state, "p-pier"); });
    ASSERT_TRUE(waitFor([] { return shown("confRoomPage"); }));
    // filter() looks for a part of the id, so a p-pier that was still listed would turn up here
    // too.
    EXPECT_EQ(ids().filter("p-pier"), QStringList{"p-pier-2"});
    EXPECT_FALSE(appContext()->getDev_ConfPlaceMap().contains("e-pier"));
}

TEST_F(Instant, booksOnceAndWorksAgainAfterARefusal)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    service.refuseNext("get /meetingroom");
    click("instantConfBtn");
    catchUp();
    ASSERT_TRUE(waitFor([] { return !shown<WqProgressIndicator>(); }));

    QObject ear;
    WqConferenceList created;
    QObject::connect(WqConfCtrl::Instance(), &WqConfCtrl::sig_confCreate, &ear,
                     [&](const WqConference& conference) { created << conference; });
    // Two clicks with no wait between them: the second meets a booking under way and must not
    // create another conference.
    click("instantConfBtn");
    click("instantConfBtn");
    ASSERT_TRUE(waitFor([] { return !shown<QAbstractButton>("joinConfBtn")->isEnabled(); }));
    ASSERT_EQ(created.size(), 1);
    EXPECT_EQ(created[0].getRoomId(), "r-anna");
    EXPECT_FALSE(shown<QAbstractButton>("btnStart")->isEnabled());
}

TEST_F(Instant, asksBeforeItEndsTheConferenceThatIsInTheWay)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    service.refuseNext("post /conference", "CONFERENCE_ADHOC_CONFLICT");
    click("instantConfBtn");
    ASSERT_TRUE(waitFor([] { return shown<WqMessageBox>(); }));
    catchUp();
    InstanceLock visit(instanceNames().visitLock); // To another service, where he has to hang up first.
    ASSERT_EQ(visit.take(), InstanceLock::Taken);
    press(shown<WqMessageBox>(), Qt::Key_Return); // Of a message that he writes meanwhile.
    EXPECT_FALSE(shown<WqMsgBox>());
    // Clicks the last button of the question. The question stays open as long as the visit stands
    // in the way, so the same box is used for both attempts.
    const auto goOn = [] { shown<WqMessageBox>()->findChildren<QAbstractButton*>().last()->click(); };
    goOn();
    ASSERT_TRUE(shown<WqMsgBox>());
    shown<WqMsgBox>()->closeWidget();
    visit.release();
    goOn();
    ASSERT_TRUE(waitFor([&] { return isInCall && !shown<WqMessageBox>(); }));
    // The first post was refused, so the last one has to carry the consent. A missing field would
    // read as false and fail.
    EXPECT_EQ(service.received("post /conference").back().body.value("force", false), true);
}

TEST_F(Instant, opensTheFormForSomebodyWithoutARoom)
{
    ASSERT_NO_FATAL_FAILURE(begin("nora@harbour.test"));
    EXPECT_TRUE(shown("pageEmptyTip"));
    // A person left over from a call that never came about must not get into the form, which has
    // to count one member and not two.
    WqPerson calledInVain;
    calledInVain.setId("u-felix");
    appContext()->setCreateP2pConf_person(calledInVain);
    click("instantConfBtn");
    ASSERT_TRUE(waitFor([] { return shown<CreateConferenceWgt>(); }));
    EXPECT_EQ(text("memberCountLbl"), CreateConferenceWgt::tr("1 people"));
    EXPECT_TRUE(shown<QAbstractButton>("nowCbx")->isChecked());
    shown<CreateConferenceWgt>()->close();
    settle();
}

TEST_F(Instant, servesAnotherProgram)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    emit hub->sig_createConference(0, 0);
    ASSERT_TRUE(waitFor([&] { return isInCall; }));
    // Both arguments were 0, yet the request has to carry a limit of 10.
    EXPECT_EQ(service.received("post /conference").back().body["participantLimit"], 10);

    const auto ben = WqUserPointer::create();
    ben->setId("u-ben");
    ben->setType("USER");
    ben->setName("Ben");
    appContext()->addColleague(ben);
    // The other program gives names, so Ben has to be known as a colleague first. "Nobody" fits no
    // one and must not keep Ben from being invited.
    emit hub->sig_inviteConferenceMember({"Ben", "Nobody"});
    ASSERT_TRUE(shown<WqMsgBox>());
    press(shown<WqMsgBox>(), Qt::Key_Return);
    EXPECT_TRUE(waitFor([&] {
        bool isInvited = false;
        // The id is fetched before the lambda goes to the service, so the lambda itself touches
        // only the state there.
        service.run([&, id = appContext()->getCurConf().getId().toStdString()](State& state) {
            isInvited = state.part<Conferences>().all.at(id).isInvited("u-ben");
        });
        return isInvited;
    }));
}
