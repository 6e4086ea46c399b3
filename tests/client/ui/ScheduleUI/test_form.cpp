/*
 * Drives the form for conferences as a user would and compares the outcome with what the service
 * holds. Tests sign in with begin(), open the form mostly through schedule() or edit(), change its
 * fields by object name and finish with save() or expectComplaint(). book() and booked() go past
 * the client straight to the service's state, so a check doesn't rest on what the client believes.
 * Some tests make the service refuse, ignore or half answer a booking, to see that it is neither
 * lost nor doubled. Those on InSession try ConferenceTimes alone, without the form.
 */
#include "common/wqconfigmgr.h"
#include "conferences.h"
#include "dataDef/wqjsonconvert.h"
#include "support/picking.h"
#include "support/signedinclient.h"
#include "support/timezone.h"
#include "ui/CustomUI/wqconfroompopupdelegate.h"
#include "ui/CustomUI/wqmsgbox.h"
#include "ui/CustomUI/wqtimeedit.h"
#include "ui/ScheduleUI/conferenceplaces.h"
#include "ui/ScheduleUI/conferencetimes.h"
#include "ui/ScheduleUI/createconferencewgt.h"
#include "ui/ScheduleUI/roomchoice.h"
#include "ui/SelectPersonUI/selectedpersonlistview.h"
#include "ui/SelectPersonUI/selectpersonwgt.h"

#include <QAccessible>
#include <QCalendarWidget>
#include <QCheckBox>
#include <QDateEdit>
#include <QLineEdit>
#include <QTest>
#include <QThreadPool>

namespace {

using Json = nlohmann::json;
using Mode = CreateConferenceWgt::EditMode;

// Names the booking request wherever a test has the service refuse, ignore or answer it, or looks
// it up among those received.
constexpr char BOOKING[] = "post /conference";
constexpr qint64 MINUTE = 60 * 1000;
constexpr qint64 HOUR = 60 * MINUTE;

/// After everything that the service knows from the start.
QDate freeDay()
{
    return QDate::currentDate().addDays(60);
}

// Milliseconds since the epoch for a full hour in local time. Where a test holds a TimeZone, that
// must exist before the call, or the hour is counted in another zone.
qint64 at(int hour, const QDate& day = freeDay())
{
    return QDateTime(day, QTime(hour, 0)).toMSecsSinceEpoch();
}

class SchedulingForm : public SignedInClient
{
protected:
    // The form goes before the base class takes down what it works with, and the pool's threads
    // are waited for so that none outlives the test. A form that has closed itself has left a null
    // pointer, which delete accepts.
    ~SchedulingForm() override
    {
        delete form;
        QThreadPool::globalInstance()->waitForDone();
    }

    void begin(const QString& account = "anna@harbour.test")
    {
        ASSERT_TRUE(signIn(account));
        // The form draws on rooms, local rooms and devices; without this wait it could open while
        // one of these lists is still empty.
        ASSERT_TRUE(waitFor([] {
            const WqAppContext* context = appContext();
            return !context->getMyavalibleConfRoom().isEmpty() && !context->getLocalConfRoomList().isEmpty() &&
                   !context->getDevices().isEmpty();
        }));
    }

    void awaitForm()
    {
        // The lambda assigns rather than compares: each try stores what is shown, and a null
        // pointer makes it try again.
        ASSERT_TRUE(waitFor([&] { return form = shown<CreateConferenceWgt>(); }));
    }

    void schedule(const QString& title)
    {
        emit hub->sig_showCreateConferenceWgt();
        ASSERT_NO_FATAL_FAILURE(awaitForm());
        field<QLineEdit>("nameEdit")->setText(title);
        // This is the moment that at(10) gives, so tests can expect it without setting a start of
        // their own.
        setStart(freeDay(), {10, 0});
    }

    void edit(Mode mode, const std::string& id)
    {
        std::string text;
        // The conference reaches the form as JSON text from the service, so the client need not
        // have loaded it. The text is copied out because the state is used only inside run(). An
        // unknown id makes at() throw.
        service.run([&](State& state) {
            auto& known = state.part<Conferences>();
            text = conferenceForm(state, (mode == Mode::TemplateEdit ? known.templates : known.all).at(id)).dump();
        });
        CreateConferenceWgt::edit(mode, WqConference(WqJsonConvert::stringToObject(QString::fromStdString(text))));
        ASSERT_NO_FATAL_FAILURE(awaitForm());
    }

    // Gives null for a name or type that doesn't match, and the callers use the result unchecked,
    // so a renamed widget has to be renamed here too.
    template<class Widget>
    Widget* field(const char* name) const
    {
        return form->findChild<Widget*>(name);
    }

    void click(const char* name) const { field<QAbstractButton>(name)->click(); }

    void choose(const char* name, int index) const
    {
        auto* list = field<QComboBox>(name);
        list->setCurrentIndex(index);
        // Qt emits activated() only when a user picks an entry, not for setCurrentIndex(), so what
        // listens to the user's choice needs this.
        emit list->activated(index);
    }

    void setStart(const QDate& day, const QTime& time) const
    {
        auto* clock = field<WqTimeEdit>("startTimeEdit");
        clock->setTime(time);
        field<QDateEdit>("startDateEdit")->setDate(day);
        // Setting the values from code is no typing, so the end of editing is announced by hand,
        // and only once both date and time are in place.
        emit clock->sig_edittingFinished(time);
    }

    void invite(const QString& id) const
    {
        // Searches without the prefix, so "u-ben" is looked for as "ben"; the row itself is then
        // found by its full id.
        field<QLineEdit>("searchLineEdit")->setText(id.mid(2));
        clickRow(form, id);
    }

    void pressOk() const
    {
        // The button is disabled while the form is busy or can't be saved, and a click would then
        // go nowhere.
        ASSERT_TRUE(waitFor([&] { return okButton(form)->isEnabled(); }));
        QTest::mouseClick(okButton(form), Qt::LeftButton);
    }

    // Success means that the form has gone. With asksFirst a message box has to come up before
    // that and is confirmed with Return. If the form stays, the failure prints the toast, which
    // may tell why.
    void save(bool asksFirst = false)
    {
        ASSERT_NO_FATAL_FAILURE(pressOk());
        if (asksFirst) {
            ASSERT_TRUE(shown<WqMsgBox>());
            press(shown<WqMsgBox>(), Qt::Key_Return);
        }
        ASSERT_TRUE(waitFor([] { return !shown<CreateConferenceWgt>(); })) << toast().toStdString();
        settle();
    }

    void expectComplaint(const QString& text) const
    {
        ASSERT_NO_FATAL_FAILURE(pressOk());
        EXPECT_TRUE(takeToast(text)) << text.toStdString();
    }

    void book(const char* id, const char* ownerId, const Json& more)
    {
        Json plan = {{"title", id}, {"startTime", at(10)}, {"duration", HOUR}, {"usePmi", false}};
        // Names in more replace these defaults: {"startTime", at(9)} moves the hour from 10:00 to
        // 9:00. The id serves as the title too, so booked(id) finds the conference again.
        plan.update(more);
        service.run([&](State& state) { planConference(state, "t-harbour", ownerId, plan, id); });
    }

    /// On the page behind the form.
    static bool isShown(const QString& title)
    {
        return waitFor([&] { return shown<QLabel>("confTitleLbl") && shown<QLabel>("confTitleLbl")->text() == title; });
    }

    /// As the service would tell them.
    std::vector<Json> booked(const std::string& title)
    {
        // The entries are copies and stay valid after run(). Each date of a series is an entry of
        // its own, in the order in which the service keeps them; the test of the series relies on
        // that when it counts by week.
        std::vector<Json> found;
        service.run([&](State& state) {
            for (const auto& [id, conference] : state.part<Conferences>().all) {
                if (conference.plan["title"] == title) {
                    found.push_back(conferenceForm(state, conference));
                }
            }
        });
        return found;
    }

    static std::vector<std::string> guestsOf(const Json& conference)
    {
        std::vector<std::string> ids;
        for (const Json& participant : conference["participants"]) {
            // People have a userId and devices a deviceId, so both end up in one list in the
            // service's order, such as "u-anna", "u-ben", "e-pier".
            ids.push_back(participant.value("userId", participant.value("deviceId", "")));
        }
        return ids;
    }

    static void expectUnchanged(const Json& before, const Json& after)
    {
        for (const auto& [name, value] : before.items()) {
            // The service's clock moves on between two readings, and participants are compared by
            // guestsOf() where a test cares. Only names found in before are checked; one that is
            // new in after goes unnoticed.
            if (name != "currentTimeMillis" && name != "participants") {
                EXPECT_EQ(after[name], value) << name;
            }
        }
    }

    // Becomes null by itself once the form is destroyed, which is why tests can wait for !form.
    QPointer<CreateConferenceWgt> form;
};

using Ids = std::vector<std::string>;

} // namespace

TEST_F(SchedulingForm, whatItShowsIsBookedOnceAndSavedAsATemplate)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    // A name of nothing but spaces has to count as missing.
    ASSERT_NO_FATAL_FAILURE(schedule("  "));
    expectComplaint("Invalid Conference Name");
    field<QLineEdit>("nameEdit")->setText("Retro");
    // With the hours left as proposed, this makes the 90 minutes expected below.
    choose("durationMinuteCB", 4);
    invite("u-ben");
    click("pwdSetCbx");
    field<QLineEdit>("pwdEdit")->setText("123");
    expectComplaint("Please input 4~6 digits");
    field<QLineEdit>("pwdEdit")->setText("1234");
    click("useLocalConfRoomCbx");
    click("selectConfPlaceBtn");
    auto* places = shown<SelectPersonWgt>();
    ASSERT_TRUE(places);
    clickRow(places, "p-pier");
    okButton(places)->click();
    click("saveAsConfTempCbx");
    field<QLineEdit>("saveAsConfTempLet")->setText("Retros");

    ASSERT_NO_FATAL_FAILURE(pressOk());
    // Checked right after the click, before any answer: a second click must not book a second
    // time.
    EXPECT_FALSE(okButton(form)->isEnabled());
    // The template is saved besides the conference, so both have to be awaited. One template is
    // there from the start, hence two.
    ASSERT_TRUE(waitFor([&] { return !form && appContext()->getConfTempList().size() == 2; }));
    ASSERT_EQ(booked("Retro").size(), 1U);
    const Json conference = booked("Retro")[0];
    EXPECT_EQ(conference["startTime"], at(10));
    EXPECT_EQ(conference["duration"], 90 * MINUTE);
    EXPECT_EQ(conference["roomId"], "r-anna");
    EXPECT_EQ(conference["passcode"], "1234");
    EXPECT_EQ(conference["localRooms"][0]["title"], "Pier 4");
    // Only the place "p-pier" was chosen; its device "e-pier" has to come along as a participant.
    EXPECT_EQ(guestsOf(conference), Ids({"u-anna", "u-ben", "e-pier"}));
    EXPECT_EQ(appContext()->getConfTempList().last().getTemplateName(), "Retros");
    EXPECT_TRUE(isShown("Retro"));
}

TEST_F(SchedulingForm, aRefusalAndACutConnectionLeaveItUsable)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    ASSERT_NO_FATAL_FAILURE(schedule("Retro"));
    // Ticked for the failing attempts and unticked before the one that succeeds, so the list of
    // templates must still hold just its first one at the end.
    click("saveAsConfTempCbx");
    service.refuseNext(BOOKING);
    ASSERT_NO_FATAL_FAILURE(pressOk());
    ASSERT_TRUE(waitFor([&] { return okButton(form)->isEnabled(); }));

    service.forgetReceived();
    service.ignoreNext(BOOKING);
    ASSERT_NO_FATAL_FAILURE(pressOk());
    // The request has to be out before the service stops; otherwise the form would be tried
    // without a connection instead of with a lost booking.
    ASSERT_TRUE(waitFor([&] { return !service.received(BOOKING).empty(); }));
    service.stop();
    ASSERT_TRUE(waitFor([&] { return okButton(form)->isEnabled() && !appContext()->getServerConnectedStatus(); }));
    // Forgotten before the restart, so that the "/available" awaited next can only come from the
    // client's return.
    service.forgetReceived();
    service.start();
    ASSERT_TRUE(waitFor([&] { return !service.received("/available").empty(); }));
    // The ignored booking must not be sent again without the user: coming back alone books
    // nothing.
    EXPECT_TRUE(booked("Retro").empty());

    click("saveAsConfTempCbx");
    ASSERT_NO_FATAL_FAILURE(save());
    EXPECT_EQ(booked("Retro").size(), 1U);
    EXPECT_EQ(appContext()->getConfTempList().size(), 1);
}

TEST_F(SchedulingForm, aConferenceIsBookedOnceHoweverOftenOneTriesWhenTheConnectionBreaks)
{
    book("Retro", "u-anna", {{"roomId", "r-anna"}, {"startTime", at(9)}}); // It ends as the new one begins.
    ASSERT_NO_FATAL_FAILURE(begin());
    ASSERT_NO_FATAL_FAILURE(schedule("Retro"));
    click("saveAsConfTempCbx");
    // Cuts the connection once and then presses OK at each poll until isDone. click() does nothing
    // on a disabled button, so the presses count only when the form allows them.
    const auto insist = [&](const std::function<bool()>& isDone) {
        service.dropConnections();
        return waitFor([&] {
            if (form) {
                okButton(form)->click();
            }
            return isDone();
        });
    };
    service.forgetReceived();
    service.ignoreNext(BOOKING);
    ASSERT_NO_FATAL_FAILURE(pressOk());
    ASSERT_TRUE(waitFor([&] { return !service.received(BOOKING).empty(); }));
    // The first attempt was ignored and made nothing. This one is carried out but its answer is
    // lost, so the service has the conference while the form doesn't know.
    service.loseAnswerNext(BOOKING);
    // Two are the earlier one at 9:00 and the new one at 10:00. They share title and room, so the
    // form has to tell them apart by time, and further presses must leave it at two.
    ASSERT_TRUE(insist([&] { return booked("Retro").size() == 2; }));
    ASSERT_TRUE(insist([&] { return !form; }));
    EXPECT_EQ(booked("Retro").size(), 2U);
    EXPECT_TRUE(waitFor([] { return appContext()->getConfTempList().size() == 2; }));
}

TEST_F(SchedulingForm, aConferenceThatTheServiceMakesLateIsRecognised)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    ASSERT_NO_FATAL_FAILURE(schedule("Retro"));
    service.forgetReceived();
    service.ignoreNext(BOOKING);
    ASSERT_NO_FATAL_FAILURE(pressOk());
    ASSERT_TRUE(waitFor([&] { return !service.received(BOOKING).empty(); }));
    // Only a search made after the cut shows that the form has looked for its conference, and at
    // this point there is none to find.
    service.forgetReceived();
    service.dropConnections();
    ASSERT_TRUE(
        waitFor([&] { return !service.received("/conference/search").empty() && okButton(form)->isEnabled(); }));
    // Stands for the first request being carried out late: same title, owner, room and start as in
    // the form. The next press has to find it instead of booking another.
    book("Retro", "u-anna", {{"roomId", "r-anna"}});
    EXPECT_TRUE(waitFor([&] {
        if (form) {
            okButton(form)->click();
        }
        return !form;
    }));
    EXPECT_EQ(booked("Retro").size(), 1U);
    EXPECT_TRUE(takeToast("This has been created. Later changes are not included."));
}

TEST_F(SchedulingForm, aSeriesThatDidNotArriveIsNotTakenForTheOneAtAnotherTime)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    // Opens the form anew and repeats from the free day to the day after, which makes two
    // conferences a series.
    const auto fillIn = [&](const QTime& time) {
        ASSERT_NO_FATAL_FAILURE(schedule("Standup"));
        setStart(freeDay(), time);
        click("recurrenceRepeatCbx");
        field<QDateEdit>("endDateEdit")->setDate(freeDay().addDays(1));
    };
    ASSERT_NO_FATAL_FAILURE(fillIn({9, 0}));
    ASSERT_NO_FATAL_FAILURE(save());
    ASSERT_EQ(booked("Standup").size(), 2U);

    // First the request for 15:00 is ignored, so it must be sent again and not be taken for the
    // series at 9:00: 2 + 2 = 4. Then the one for 18:00 is carried out without an answer and must
    // not be repeated: 4 + 2 = 6.
    for (const bool arrives : {false, true}) {
        ASSERT_NO_FATAL_FAILURE(fillIn({arrives ? 18 : 15, 0}));
        service.forgetReceived();
        arrives ? service.loseAnswerNext(BOOKING) : service.ignoreNext(BOOKING);
        // Only presses OK and leaves the connection alone, as the request has to arrive before the
        // cut.
        const auto insistUntil = [&](const std::function<bool()>& isDone) {
            return waitFor([&] {
                if (form) {
                    okButton(form)->click();
                }
                return isDone();
            });
        };
        ASSERT_TRUE(insistUntil([&] { return !service.received(BOOKING).empty(); })); // Two can't follow at once.
        service.dropConnections();
        ASSERT_TRUE(insistUntil([&] { return !form; }));
        EXPECT_EQ(booked("Standup").size(), arrives ? 6U : 4U);
    }
}

TEST_F(SchedulingForm, aTypedPasscodeStaysWithAGeneratedNumberAndTheRoomsGoesWithItsOwn)
{
    // Set before signing in, so that the client gets the room with its passcode from the start.
    service.run([](State& state) { state.part<Conferences>().rooms.at("r-dora").settings["passcode"] = "9876"; });
    ASSERT_NO_FATAL_FAILURE(begin("dora@harbour.test"));
    ASSERT_NO_FATAL_FAILURE(schedule("Retro"));
    auto* rooms = field<RoomChoice>("numberCbb");
    // Asks for the public rooms as the entry in the open list would; before that "r-pier" may not
    // be among the rooms.
    emit static_cast<WqConfRoomPopupDelegate*>(rooms->itemDelegate())->sig_showAllPublicConfRoom();
    ASSERT_TRUE(waitFor([&] { return rooms->view()->isVisible() && rooms->findData("r-pier") >= 0; }));
    rooms->hidePopup();
    // Choosing a room may take an answer from the service, so the passcode is awaited. It must be
    // read-only for Dora's own room and editable elsewhere. The room is compared as a std::string
    // because two char pointers would be compared by address.
    const auto take = [&](const char* room, const char* passcode) {
        choose("numberCbb", rooms->findData(room));
        const auto* field = form->findChild<QLineEdit*>("pwdEdit");
        const bool hasOwnNumber = room == std::string("r-dora");
        return waitFor([&] { return field->text() == passcode && field->isReadOnly() == hasOwnNumber; });
    };
    EXPECT_TRUE(take("r-dora", "9876"));
    ASSERT_TRUE(take("r-pier", ""));
    click("pwdSetCbx");
    field<QLineEdit>("pwdEdit")->setText("4321");
    // The typed "4321" gives way to the room's "9876" here and has to come back with the next
    // room.
    EXPECT_TRUE(take("r-dora", "9876"));
    EXPECT_TRUE(take("r-lighthouse", "4321"));
    ASSERT_NO_FATAL_FAILURE(save());
    EXPECT_EQ(booked("Retro").at(0)["passcode"], "4321");
}

TEST_F(SchedulingForm, whoMayComeInStaysAsTheUserHasSetItInAnotherRoom)
{
    // The limit of 40 is a mark: once the form shows it, the settings of the new room have arrived
    // and had their chance to overwrite the user's choices.
    service.run(
        [](State& state) { state.part<Conferences>().rooms.at("r-lighthouse").settings["participantLimit"] = 40; });
    ASSERT_NO_FATAL_FAILURE(begin());
    ASSERT_NO_FATAL_FAILURE(schedule("Salaries"));
    auto* rooms = field<RoomChoice>("numberCbb");
    emit static_cast<WqConfRoomPopupDelegate*>(rooms->itemDelegate())->sig_showAllPublicConfRoom();
    ASSERT_TRUE(waitFor([&] { return rooms->view()->isVisible() && rooms->findData("r-lighthouse") >= 0; }));
    rooms->hidePopup();
    choose("invitaionComboBox", 1);
    click("waitingRoomCbx");
    choose("numberCbb", rooms->findData("r-lighthouse"));
    ASSERT_TRUE(waitFor([&] { return form->findChild<QComboBox*>("personNumComboBox")->currentText() == "40"; }));
    ASSERT_NO_FATAL_FAILURE(save());
    EXPECT_EQ(booked("Salaries").at(0)["waitingRoom"], true);
    EXPECT_EQ(booked("Salaries").at(0)["inviteMode"], "1");
}

TEST_F(SchedulingForm, itsProposalsGetTheUsersNameAlsoWhenThatComesLate)
{
    // Holds back the user's data beyond begin(), so the form opens without a name and has to fill
    // it in later, in the title as well as in the list of people.
    service.delayNext("quivvelGetUserById", std::chrono::seconds(4));
    ASSERT_NO_FATAL_FAILURE(begin());
    emit hub->sig_showCreateConferenceWgt();
    ASSERT_NO_FATAL_FAILURE(awaitForm());
    EXPECT_TRUE(waitFor([&] { return field<QLineEdit>("nameEdit")->text() == "Anna Berg's scheduled conference"; }));
    EXPECT_EQ(form->findChild<SelectedPersonListView*>()->getPersonInfoList().value(0)->getName(), "Anna Berg");
}

TEST_F(SchedulingForm, whatIsBeingTypedCountsAndAStartThatHasPassedDoesNot)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    ASSERT_NO_FATAL_FAILURE(schedule("Retro"));
    auto* date = field<QDateEdit>("startDateEdit");
    // With the minimum in place the field would not take a day before it, and the complaint could
    // not be provoked.
    date->clearMinimumDate();
    // Types the digits without a Return, so the form has to go by the text as it stands. The rest
    // "0" adds a ninth digit, which leaves no valid date.
    const auto type = [&](const QDate& day, const char* rest = "") {
        date->setFocus();
        date->selectAll();
        QTest::keyClicks(date, day.toString("yyyyMMdd") + rest);
    };
    type(QDate::currentDate().addDays(-1));
    expectComplaint("The start time has already passed");
    type(freeDay(), "0");
    expectComplaint("Invalid date or time");
    type(freeDay().addDays(1));
    ASSERT_NO_FATAL_FAILURE(save());
    EXPECT_EQ(booked("Retro").at(0)["startTime"], at(10, freeDay().addDays(1)));
}

TEST_F(SchedulingForm, aTakenOwnRoomBlocksItAndATimeChangeKeepsWhatWasTyped)
{
    // Takes Anna's own room from 10:00 to 11:00, just when schedule() lets the form start.
    book("other", "u-anna", {{"roomId", "r-anna"}});
    ASSERT_NO_FATAL_FAILURE(begin());
    ASSERT_NO_FATAL_FAILURE(schedule("Retro"));
    click("pwdSetCbx");
    field<QLineEdit>("pwdEdit")->setText("4321");
    ASSERT_TRUE(waitFor([&] { return !okButton(form)->isEnabled(); }));
    // The other conference ends at 11:00, so the room is free again; a common border is no
    // overlap. The passcode typed before has to survive the new check of the room.
    setStart(freeDay(), {11, 0});
    ASSERT_NO_FATAL_FAILURE(save());
    EXPECT_EQ(booked("Retro").at(0)["passcode"], "4321");
}

TEST_F(SchedulingForm, aTakenSharedRoomGivesWayToOneOfItsSize)
{
    // Lighthouse is taken from 11:00 to 13:00, the other two from 12:00 to 13:00. So at 11:00 the
    // choice moves to the pier, at 12:00 no room is left and OK is disabled, and at 13:00 booking
    // works again.
    book("first", "u-ben", {{"roomId", "r-lighthouse"}, {"startTime", at(11)}, {"duration", 2 * HOUR}});
    book("second", "u-ben", {{"roomId", "r-pier"}, {"startTime", at(12)}});
    book("third", "u-ben", {{"roomId", "r-harbour-hall"}, {"startTime", at(12)}});
    ASSERT_NO_FATAL_FAILURE(begin("nora@harbour.test"));
    ASSERT_NO_FATAL_FAILURE(schedule("Retro"));
    auto* rooms = field<RoomChoice>("numberCbb");
    ASSERT_TRUE(waitFor([&] { return rooms->findData("r-lighthouse") >= 0; }));
    emit static_cast<WqConfRoomPopupDelegate*>(rooms->itemDelegate())->sig_showAllPublicConfRoom();
    ASSERT_TRUE(waitFor([&] { return rooms->view()->isVisible() && rooms->count() == 3; }));
    rooms->hidePopup();
    choose("numberCbb", rooms->findData("r-lighthouse"));
    setStart(freeDay(), {11, 0});
    ASSERT_TRUE(waitFor([&] { return rooms->currentData() == "r-pier"; }));
    setStart(freeDay(), {12, 0});
    ASSERT_TRUE(waitFor([&] { return rooms->currentData() == "emptyConfRoom"; }));
    EXPECT_FALSE(okButton(form)->isEnabled());
    setStart(freeDay(), {13, 0});
    ASSERT_NO_FATAL_FAILURE(save());
    EXPECT_EQ(booked("Retro").size(), 1U);
}

TEST_F(SchedulingForm, anEditThatChangesNothingChangesNothing)
{
    // Comes before book(), whose at(10) has to mean ten o'clock in this zone.
    const TimeZone zone("Asia/Kolkata");
    // Holds values that the form's own fields would hardly produce: a start 12.345 seconds past
    // ten, 80 minutes and half a second, a passcode of two digits, an unknown group. Saving must
    // not round or replace them.
    book("odd", "u-anna",
         {{"roomId", "r-anna"},
          {"usePmi", true},
          {"startTime", at(10) + 12345},
          {"duration", 80 * MINUTE + 500},
          {"participantLimit", 2},
          {"passcode", "77"},
          {"inviteMode", "2"},
          {"watermark", true},
          {"enableStream", true},
          {"groupId", "g-unknown"},
          {"enableNotification", {1, 1}},
          {"localRooms", {{{"localRoomId", "p-hall"}}}},
          {"participants", {{{"userId", "u-ben"}, {"isOperator", true}}, {{"userId", "u-ivan"}}}}});
    const std::string longAndRoomless(254, 'a');
    book(longAndRoomless.c_str(), "u-anna", {{"participants", {{{"userId", "u-ben"}}}}});
    ASSERT_NO_FATAL_FAILURE(begin());
    for (const std::string& id : {std::string("odd"), longAndRoomless}) {
        const Json before = booked(id).at(0);
        ASSERT_NO_FATAL_FAILURE(edit(Mode::GeneralEdit, id));
        ASSERT_NO_FATAL_FAILURE(save());
        expectUnchanged(before, booked(id).at(0));
        EXPECT_EQ(guestsOf(booked(id).at(0)), guestsOf(before));
    }
    // expectUnchanged() leaves participants out and guestsOf() sees only ids, so Ben's role as
    // operator needs a check of its own.
    EXPECT_EQ(booked("odd").at(0)["participants"][1]["isOperator"], true);
}

TEST_F(SchedulingForm, anInviteeOnlyAddsPeople)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    const Json before = booked("Release planning").at(0);
    ASSERT_NO_FATAL_FAILURE(edit(Mode::GeneralEdit, "c-planning"));
    // Anna is only invited to this conference, so its name is locked for her and its passcode
    // masked.
    EXPECT_FALSE(field<QLineEdit>("nameEdit")->isEnabled());
    EXPECT_EQ(field<QLineEdit>("pwdEdit")->echoMode(), QLineEdit::Password);
    invite("u-priya"); // She is there already, and stays.
    invite("u-grace");
    ASSERT_NO_FATAL_FAILURE(save());
    expectUnchanged(before, booked("Release planning").at(0));
    // The newcomer goes to the end, and the order of the others stays.
    EXPECT_EQ(guestsOf(booked("Release planning").at(0)), Ids({"u-ben", "u-anna", "u-chen", "u-priya", "u-grace"}));
}

TEST_F(SchedulingForm, whomAnotherHasInvitedMeanwhileStaysInvited)
{
    ASSERT_NO_FATAL_FAILURE(begin("ben@harbour.test"));
    ASSERT_NO_FATAL_FAILURE(edit(Mode::GeneralEdit, "c-planning"));
    // Adds Grace in the service while Ben's form is already open with the older list, and tells
    // the clients.
    service.run([](State& state) {
        Conference& conference = state.part<Conferences>().all.at("c-planning");
        conference.plan["participants"].push_back({{"type", "USER"}, {"userId", "u-grace"}});
        announceConference(state, conference, "confmgr_scheduled_success");
    });
    // Four were invited, so five mean that the client knows of Grace. Saving earlier would not
    // show whether the form copes with the news.
    ASSERT_TRUE(waitFor([] { return appContext()->getConfById("c-planning").getParticipants().size() == 5; }));
    invite("u-priya"); // She was, and this takes her off.
    ASSERT_NO_FATAL_FAILURE(save());
    EXPECT_EQ(guestsOf(booked("Release planning").at(0)), Ids({"u-ben", "u-anna", "u-chen", "u-grace"}));
}

TEST_F(SchedulingForm, aSeriesIsPlannedAndEditedAsAWholeOrOneByOne)
{
    const TimeZone zone("Europe/Berlin");
    const QDate lastOfMarch(QDate::currentDate().year() + 2, 3, 31);
    // Goes back to the last Sunday of March. dayOfWeek() is 7 for a Sunday and the remainder 0, so
    // a Sunday stays; 31 March 2027 is a Wednesday, 3, which leads to the 28th.
    const QDate change = lastOfMarch.addDays(-(lastOfMarch.dayOfWeek() % 7)); // of the clocks
    ASSERT_NO_FATAL_FAILURE(begin());
    ASSERT_NO_FATAL_FAILURE(schedule("Sundays"));
    // Starts one week before the change, so the three Sundays lie before, on and after it.
    setStart(change.addDays(-7), {10, 0});
    click("recurrenceRepeatCbx");
    choose("RecurrenceModeCbb", 1);
    expectComplaint("The End time cannot be earlier than start time");
    field<QDateEdit>("endDateEdit")->setDate(change.addMonths(7));
    expectComplaint("The maximum period of periodic conference shall not exceed 6 months");
    field<QDateEdit>("endDateEdit")->setDate(change.addDays(7));
    // The repetition is weekly, but no weekday is chosen until sundayBtn is pressed below.
    expectComplaint("Invalid Repetition period");
    choose("RecurrenceModeCbb", 2);
    // The change falls on 25 to 31 March, so the period starts on the 18th at the earliest and
    // ends on 7 April at the latest. It never holds a 15th.
    field<QLineEdit>("RecurrenceValueLet")->setText("15");
    expectComplaint("No day in this period matches the repetition");
    choose("RecurrenceModeCbb", 1);
    click("sundayBtn");
    ASSERT_NO_FATAL_FAILURE(save());
    const std::vector<Json> planned = booked("Sundays");
    ASSERT_EQ(planned.size(), 3U);
    EXPECT_TRUE(isShown("Sundays"));
    for (int week = 0; week < 3; ++week) {
        // Gives -7, 0 and 7 days from the change. The clock has to show 10:00 on each, though the
        // distance to UTC differs from the second on.
        EXPECT_EQ(planned[week]["startTime"], at(10, change.addDays(7 * (week - 1))));
    }

    // Saves the whole series and then one of its conferences without a change; neither may shift a
    // start, not even across the change of the clocks.
    ASSERT_NO_FATAL_FAILURE(edit(Mode::RecurrBatchEdit, planned[1]["confId"]));
    ASSERT_NO_FATAL_FAILURE(save(true));
    ASSERT_NO_FATAL_FAILURE(edit(Mode::RecurrSingleEdit, planned[2]["confId"]));
    ASSERT_NO_FATAL_FAILURE(save());
    for (int week = 0; week < 3; ++week) {
        expectUnchanged(planned[week], booked("Sundays").at(week));
    }

    // Moves the first one to Monday at 9:00 by itself. The later edit of the series sets 15:00 and
    // must pass over it while the second follows.
    ASSERT_NO_FATAL_FAILURE(edit(Mode::RecurrSingleEdit, planned[0]["confId"]));
    setStart(change.addDays(-6), {9, 0});
    ASSERT_NO_FATAL_FAILURE(save());
    ASSERT_NO_FATAL_FAILURE(edit(Mode::RecurrBatchEdit, planned[1]["confId"]));
    field<WqTimeEdit>("startTimeEdit")->setTime({15, 0});
    ASSERT_NO_FATAL_FAILURE(save(true));
    EXPECT_EQ(booked("Sundays").at(0)["startTime"], at(9, change.addDays(-6)));
    EXPECT_EQ(booked("Sundays").at(1)["startTime"], at(15, change));
}

TEST_F(SchedulingForm, aTemplateIsEditedAndPlannedFrom)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    ASSERT_NO_FATAL_FAILURE(edit(Mode::TemplateEdit, "m-handover"));
    field<QLineEdit>("templateNameEdit")->setText("Handovers");
    choose("invitaionComboBox", 1);
    click("watermarkCbx");
    ASSERT_NO_FATAL_FAILURE(save());
    ASSERT_TRUE(
        waitFor([] { return appContext()->getConfTemplateByID("m-handover").getTemplateName() == "Handovers"; }));

    // Fills a new form from the template as the client now has it, which is why the new name was
    // awaited first.
    CreateConferenceWgt::schedule(CreateConferenceWgt::TemplateCreate, {}, {})
        ->setUIDataByConf(appContext()->getConfTemplateByID("m-handover"));
    ASSERT_NO_FATAL_FAILURE(awaitForm());
    setStart(freeDay(), {10, 0});
    ASSERT_NO_FATAL_FAILURE(save());
    const Json conference = booked("Design handover").at(0);
    EXPECT_EQ(guestsOf(conference), Ids({"u-anna", "u-ben", "u-chen"}));
    EXPECT_EQ(conference["watermark"], true);
    // The conference takes over the template's contents but must not carry its id.
    EXPECT_FALSE(conference.contains("templateid"));
}

TEST_F(SchedulingForm, aCallToSomebodyWithoutAnOwnRoomStartsNow)
{
    ASSERT_NO_FATAL_FAILURE(begin("nora@harbour.test"));
    WqPerson partner;
    partner.setId("u-felix");
    partner.setType("USER");
    // The partner and the wish to start now lie in the shared context, so both have to be set
    // before the signal opens the form.
    appContext()->setCreateP2pConf_person(partner);
    appContext()->setCreateConf_now(true);
    emit hub->sig_showCreateConferenceWgt();
    ASSERT_NO_FATAL_FAILURE(awaitForm());
    EXPECT_FALSE(field<QCheckBox>("recurrenceRepeatCbx")->isEnabled());
    // The answer is given in advance, so the test looks at the request sent instead of asking
    // booked(). There the start is 0, with "immediate" telling that it is now.
    service.answerNext(BOOKING, {{"type", "SUCCESS"}, {"data", "c-now"}});
    service.forgetReceived();
    ASSERT_NO_FATAL_FAILURE(save());
    const Json sent = service.received(BOOKING).at(0).body;
    EXPECT_EQ(sent["immediate"], true);
    EXPECT_EQ(sent["startTime"], 0);
    EXPECT_EQ(guestsOf(sent), Ids({"u-nora", "u-felix"}));
}

TEST_F(SchedulingForm, aFormThatWentBeforeItsRoomCameDoesNotBlockTheNext)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    // The form can't get its room and has to close by itself; the assignment below lets the test
    // watch for that.
    service.refuseNext("/meetingroom/r-anna");
    form = CreateConferenceWgt::schedule(CreateConferenceWgt::NormalCreate, {}, {});
    ASSERT_TRUE(waitFor([&] { return !form; }));
    // This one is deleted right after it was given a room, so an answer may still be on its way.
    // Neither it nor the refusal may keep schedule() from opening the next form.
    auto* early = new CreateConferenceWgt;
    early->setCurConfRoom("r-pier");
    delete early;
    ASSERT_NO_FATAL_FAILURE(schedule("Retro"));
}

TEST_F(SchedulingForm, aPlaceBringsItsDeviceAndGoesWithIt)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    ASSERT_TRUE(waitFor([] { return !appContext()->getDev_ConfPlaceMap().isEmpty(); }));
    // The map is keyed by device: "e-pier" leads to the place where it stands.
    CreateConferenceWgt::schedule(CreateConferenceWgt::PlaceCreate, {}, {})
        ->setUIConfPlaceData({appContext()->getDev_ConfPlaceMap().value("e-pier")});
    ASSERT_NO_FATAL_FAILURE(awaitForm());
    EXPECT_TRUE(field<SelectedPersonListView>("selectedListView")->contains("e-pier"));
    auto* places = form->findChild<ConferencePlaces*>();
    // The device of a place that wasn't chosen changes nothing. Only taking off "e-pier" removes
    // the place, and with the last place the box loses its tick.
    places->slot_uncheckConfPlace(appContext()->getDeviceByID("e-hall"));
    EXPECT_EQ(places->places().size(), 1);
    places->slot_uncheckConfPlace(appContext()->getDeviceByID("e-pier"));
    EXPECT_TRUE(places->places().isEmpty());
    EXPECT_FALSE(field<QCheckBox>("useLocalConfRoomCbx")->isChecked());
}

TEST_F(SchedulingForm, theOptionsExcludeEachOther)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    CreateConferenceWgt::schedule(CreateConferenceWgt::NormalCreate, {}, {})
        ->setCurConfRoomData(appContext()->getConfRoomByID("r-harbour-hall"));
    ASSERT_NO_FATAL_FAILURE(awaitForm());
    setStart(freeDay(), {10, 0});
    field<QLineEdit>("nameEdit")->setText("Talk");
    // Streaming needs an address, so saving is refused and the focus goes to the empty field,
    // which has to be unfolded for that.
    click("enableStreamCbx");
    expectComplaint("Please enter the live address");
    EXPECT_TRUE(field<QLineEdit>("streamUrlLet")->hasFocus()) << "which was folded away";
    click("enableWebinarCbx");
    EXPECT_FALSE(field<QCheckBox>("enableStreamCbx")->isChecked());
    choose("invitaionComboBox", 1);
    EXPECT_FALSE(field<QCheckBox>("enableWebinarCbx")->isChecked());
    // A generated number puts the invitation back to its first entry and locks the webinar. The
    // click is repeated below to lift that, or the webinar could not be ticked.
    click("autoGenerateCbx");
    EXPECT_EQ(field<QComboBox>("invitaionComboBox")->currentIndex(), 0);
    EXPECT_FALSE(field<QCheckBox>("enableWebinarCbx")->isEnabled());
    click("autoGenerateCbx");
    click("enableWebinarCbx");
    ASSERT_NO_FATAL_FAILURE(save());
    EXPECT_EQ(booked("Talk").at(0)["participantLimit"], 200);
}

TEST_F(InSession, theStartIsTheMomentAtWhichTheChosenZoneShowsIt)
{
    struct Case
    {
        const char* zone;
        QDate day;
        QTime time;
        const char* moment;
    };
    // Kolkata is 5:30 ahead, so its midnight is 18:30 of the day before in UTC. Berlin is two
    // hours ahead once the clocks have changed, so 10:00 is 08:00. The skipped 2:30 counts with
    // the hour's distance from before the change: 01:30.
    const Case cases[] = {
        {"UTC", {2099, 1, 5}, {23, 30}, "2099-01-05T23:30:00Z"},
        {"Asia/Kolkata", {2099, 1, 5}, {0, 0}, "2099-01-04T18:30:00Z"},
        {"Europe/Berlin", {2037, 3, 29}, {10, 0}, "2037-03-29T08:00:00Z"},
        {"Europe/Berlin", {2037, 3, 29}, {2, 30}, "2037-03-29T01:30:00Z"}, // The clocks skip it.
        {"Asia/Beirut", {2037, 3, 29}, {10, 0}, "2037-03-29T07:00:00Z"},   // They skip midnight.
    };
    for (const Case& one : cases) {
        const TimeZone zone(one.zone);
        const ConferenceTimes times(ConferenceTimes::NewConference);
        ASSERT_TRUE(waitFor([&] { return times.findChild<QComboBox*>("timeZoneCbb")->count() > 1; }));
        auto* date = times.findChild<QDateEdit*>("startDateEdit");
        date->clearMinimumDate();
        date->setDate(one.day);
        times.findChild<WqTimeEdit*>()->setTime(one.time);
        EXPECT_EQ(QDateTime::fromMSecsSinceEpoch(times.start(), Qt::UTC).toString(Qt::ISODate), one.moment);
    }
    const TimeZone zone("Asia/Kolkata");
    const ConferenceTimes times(ConferenceTimes::NewConference);
    const qint64 proposed = times.start();
    auto* zones = times.findChild<QComboBox*>("timeZoneCbb");
    zones->setCurrentIndex(0); // where it may still be yesterday
    emit zones->activated(0);
    // Another zone changes only how the start is shown, not the moment, whether it was proposed or
    // typed.
    EXPECT_EQ(times.start(), proposed);
    times.findChild<QDateEdit*>("startDateEdit")->setDate({2099, 1, 5});
    times.findChild<WqTimeEdit*>()->setTime({9, 0});
    const qint64 typed = times.start();
    zones->setCurrentIndex(1);
    emit zones->activated(1);
    EXPECT_EQ(times.start(), typed);
    // From 23:20 the next full hour is midnight, which carries over into the next day, month and
    // year.
    EXPECT_EQ(ConferenceTimes::nextFullHour(QDateTime({2030, 12, 31}, {23, 20})), QDateTime({2031, 1, 1}, {0, 0}));
}

TEST_F(InSession, aMonthlySeriesTakesPlaceOnItsFirstDaysDateUnlessAnotherIsFilledIn)
{
    const ConferenceTimes times(ConferenceTimes::NewConference);
    times.findChild<QCheckBox*>("recurrenceRepeatCbx")->setChecked(true);
    times.findChild<QComboBox*>("RecurrenceModeCbb")->setCurrentIndex(2);
    QStringList rules;
    // Connected only after the repetition is set up, so the list holds one rule for each later
    // change. A signal too many would add an entry and fail the comparison.
    QObject::connect(&times, &ConferenceTimes::sig_changed, &times, [&] {
        WqConference conference;
        times.write(conference);
        rules << conference.getCron();
    });
    times.findChild<QDateEdit*>("startDateEdit")->setDate({2099, 1, 15});
    QTest::keyClick(times.findChild<QLineEdit*>("RecurrenceValueLet"), '7');
    EXPECT_EQ(rules, (QStringList{"0 0 0 15 * ?", "0 0 0 7 * ?"}));
}

TEST_F(SchedulingForm, itsFieldsAndButtonsTellAScreenReaderTheirNames)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    CreateConferenceWgt::schedule(CreateConferenceWgt::NormalCreate, {}, {})
        ->setCurConfRoomData(appContext()->getConfRoomByID("r-harbour-hall"));
    ASSERT_NO_FATAL_FAILURE(awaitForm());
    // Ticks and unfolds the options, as the loop below skips what isn't visible.
    for (const char* part : {"recurrenceRepeatCbx", "pwdSetCbx", "advancedOptionHeadWgt", "useLocalConfRoomCbx",
                             "notifyTypeCbx", "enableStreamCbx", "saveAsConfTempCbx"}) {
        click(part);
    }
    choose("RecurrenceModeCbb", 2);
    for (QWidget* widget : form->findChildren<QWidget*>()) {
        // A widget with a focus proxy hands its focus on, so the proxy is the one that needs a
        // name.
        const bool isPartOfAnother = widget->focusProxy() || !widget->isVisible();
        if (widget->focusPolicy() & Qt::TabFocus && !isPartOfAnother) {
            EXPECT_NE(QAccessible::queryAccessibleInterface(widget)->text(QAccessible::Name), "")
                << widget->metaObject()->className() << ' ' << widget->objectName().toStdString();
        }
    }
}

TEST_F(SchedulingForm, aStartGivenUpForNowComesBackAndTabLeadsDownwards)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    ASSERT_NO_FATAL_FAILURE(schedule("Review"));
    // The first click gives the start up for now, the second takes that back.
    click("nowCbx");
    click("nowCbx");
    EXPECT_EQ(field<QDateEdit>("startDateEdit")->date(), freeDay());
    EXPECT_EQ(field<WqTimeEdit>("startTimeEdit")->time(), QTime(10, 0));

    field<QLineEdit>("nameEdit")->setFocus();
    QStringList stops;
    // Nine stops at most, so the loop ends even if Tab never reaches the box.
    while (!stops.contains("recurrenceRepeatCbx") && stops.size() < 9) {
        QTest::keyClick(form->focusWidget(), Qt::Key_Tab);
        stops << form->focusWidget()->objectName();
    }
    EXPECT_FALSE(stops.contains("nowCbx")) << stops.join(' ').toStdString();
    EXPECT_EQ(stops.value(0), "startDateEdit");
    EXPECT_EQ(stops.last(), "recurrenceRepeatCbx");

    auto* hours = field<QComboBox>("durationHourCB");
    hours->setFocus(Qt::TabFocusReason);
    QTest::keyClick(hours, '1');
    EXPECT_EQ(hours->currentIndex(), 1) << "not ten";
}

TEST_F(SchedulingForm, itsCalendarSpeaksTheClientsLanguageAndNotTheDesktops)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    // Set before the form is built, so that its calendar is made in this language.
    WqConfigMgr().setAppLang("2");
    ASSERT_NO_FATAL_FAILURE(schedule("Review"));
    auto* date = field<QDateEdit>("startDateEdit");
    // Presses ten pixels from the right edge, where the field has its arrow, to open the calendar.
    mouse(date, QEvent::MouseButtonPress, {date->width() - 10, date->height() / 2});
    QCalendarWidget* calendar = date->calendarWidget();
    EXPECT_EQ(calendar->locale().name(), "zh_TW");
    calendar->setCurrentPage(2027, 3);
    const auto* year = calendar->findChild<QWidget*>("qt_calendar_yearbutton");
    const auto* month = calendar->findChild<QWidget*>("qt_calendar_monthbutton");
    EXPECT_EQ(year->property("text").toString() + month->property("text").toString(), "2027年3月");
    // The buttons get their places only when the layout has run, so their order is awaited: the
    // year comes first in this language.
    EXPECT_TRUE(waitFor([&] { return year->x() < month->x(); }));
}
