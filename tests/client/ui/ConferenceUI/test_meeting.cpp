// Around a real meeting: the whole client against the local service.

#include "calls.h"
#include "devices.h"
#include "logic/wqconfctrl.h"
#include "meetings.h"
#include "meetingsdkwindow.h"
#include "qorchat/workmananger.h"
#include "sdkmanager.h"
#include "support/planned.h"
#include "support/signedinclient.h"
#include "ui/ConferenceUI/breakoutroomtipwgt.h"
#include "ui/ConferenceUI/conferenceconflictwgt.h"
#include "ui/ConferenceUI/conferenceextendwgt.h"
#include "ui/ConferenceUI/conferencesigninwgt.h"
#include "ui/ConferenceUI/confmemberinvite.h"
#include "ui/ConferenceUI/confquitconfirmwgt.h"
#include "ui/ConferenceUI/confuimanager.h"
#include "ui/ConferenceUI/joinconferencewgt.h"
#include "ui/ConferenceUI/oconfinfowgt.h"
#include "ui/ConferenceUI/passwordinputwgt.h"
#include "ui/ConferenceUI/waithostjoinwindow.h"
#include "ui/CustomUI/wqmsgbox.h"
#include "ui/CustomUI/wqnotifywgt.h"
#include "ui/CustomUI/wqprogressindicator.h"
#include "ui/MainUI/mainpanelwgt.h"
#include "ui/SelectPersonUI/selectpersontreeview.h"

#include <QClipboard>
#include <QLineEdit>
#include <QPushButton>
#include <QSignalSpy>
#include <QToolButton>

namespace {

/// Anna is signed in, and her conference "c-now" has begun.
class Meeting : public SignedInClient
{
protected:
    // A failed assertion here keeps the test body from running. The limit of 3 and the room
    // "r-pier" are used by later tests: one counts invitations against the limit, the other plans
    // a second conference in the same room. Waiting for isMeetingReady() matters because a join
    // that is dialled earlier is held back, as aJoinWaitsUntilTheClientIsReadyButNotForEver shows.
    void SetUp() override
    {
        keepToasts();
        useStandardWindow(service);
        number = planNow(service, "c-now", "u-anna", {{"roomId", "r-pier"}, {"participantLimit", 3}});
        ASSERT_TRUE(signIn());
        ASSERT_TRUE(waitFor([&] { return meetings->isMeetingReady(); }));
    }

    // Looks at the id as well as at isInCall. When a test goes from one meeting straight into
    // another, isInCall alone could still be true for the meeting that is being left.
    bool isIn(const QString& id)
    {
        return waitFor([&] { return isInCall && appContext()->getCurConf().getId() == id; });
    }
    bool isOut()
    {
        return waitFor([&] { return !isInCall; });
    }
    // Only sets the join going. The caller has to wait for the outcome, with isIn() for a success
    // or with takeNotice(), tells() or a spy for a refusal.
    void dial(const QString& dialled) { emit meetings->sig_confBeginJoin(conferenceByNumber(dialled, {})); }
    bool join()
    {
        dial(number);
        const bool hasJoined = isIn("c-now");
        // The result is taken first, then the requests of the join are let run out, so that a
        // refuseNext() which a test arms afterwards meets the request it is meant for.
        letRequestsEnd();
        return hasJoined;
    }

    /// Throws, and so fails the test, unless it comes.
    template<class Window>
    static Window* the()
    {
        // It throws because a fatal gtest assertion can't be used in a function that returns a
        // value. Callers can therefore use the pointer without a check.
        return waitFor([] { return shown<Window>(); }) ? shown<Window>()
                                                       : throw std::runtime_error(typeid(Window).name());
    }
    // Takes the first visible button whose text matches exactly; a hidden one with the same text
    // is passed over. It doesn't wait, so the window has to be up already, which the<>() ensures
    // for most callers.
    static QAbstractButton* buttonOf(const QWidget* window, const QString& text)
    {
        for (QAbstractButton* button : window->findChildren<QAbstractButton*>()) {
            if (button->text() == text && button->isVisible()) {
                return button;
            }
        }
        throw std::runtime_error("no button " + text.toStdString());
    }
    static QString takeNotice()
    {
        auto* box = the<WqMsgBox>();
        // The text is copied before close(), after which the box may no longer be used. The
        // settle() that follows lets the closing finish, so that the next takeNotice() doesn't
        // meet the same box again.
        const QString text = box->getMessageText();
        box->close();
        settle();
        return text;
    }
    // Looks the error id up through the same kind of table call for each test, so that the
    // expectations name an id and don't depend on the wording.
    static QString textOf(const char* error)
    {
        return QString::fromStdString(QORCLOUD::UTILS::getErrMsgFromId(std::string(error)));
    }
    // The conference id that the call notice on show carries, or an empty string when nothing
    // rings.
    static QString ringing() { return WqNotifyWgt::instance()->NotifyInfo().userData.toString(); }
    // Makes a time limit run out at once: start(0) gives the running timer an interval of zero, so
    // it fires on the next pass of the event loop. A limit that isn't running is a failure, but
    // the assertion leaves only this function and the test goes on.
    static void fire(const char* timer, const QObject* owner)
    {
        auto* found = owner->findChild<QTimer*>(timer);
        ASSERT_TRUE(found && found->isActive());
        found->start(0);
    }

    // The event is wrapped in an array of one, the form in which the "confmanager_event" messages
    // of these tests are sent.
    void push(const nlohmann::json& event)
    {
        service.push("u-anna", "confmanager_event", nlohmann::json::array({event}));
    }
    ConfMemberInvite* invitation()
    {
        emit meetings->sig_showInviteDlg();
        return the<ConfMemberInvite>();
    }
    void dialOut(const QString& address)
    {
        ConfMemberInvite* dialog = invitation();
        dialog->findChild<QAbstractButton*>("confRoomInvtWgt")->click();
        // Call has to be off while no address is entered. Since click() does nothing on a disabled
        // button, the click below also depends on the address having switched it on.
        EXPECT_FALSE(buttonOf(dialog, "Call")->isEnabled());
        dialog->findChild<QLineEdit*>("dialSysLet")->setText(address);
        buttonOf(dialog, "Call")->click();
        settle();
    }

    WqConfCtrl* const meetings = WqConfCtrl::Instance();
    QString number;
};

// Three refusals in a row within one client: an unknown number and a locked conference end in a
// box, a full one in a toast. The join at the end shows that none of them leaves anything behind
// that blocks the next.
TEST_F(Meeting, aRefusedJoinEndsInATextAndTheNextOneWorks)
{
    dial("609999999");
    EXPECT_TRUE(takeNotice().startsWith(textOf("CONFERENCE_JOIN_FAIL_NOT_FOUND")));
    EXPECT_FALSE(shown<WqProgressIndicator>());

    dial(planNow(service, "c-locked", "u-ben", {{"locked", true}}));
    EXPECT_TRUE(takeNotice().startsWith(textOf("CONFERENCE_JOIN_FAIL_LOCKED_STATUS")));

    const QString full = planNow(service, "c-full", "u-ben", {{"participantLimit", 1}});
    // With a limit of 1 and Somebody already inside, Anna would be the second person.
    service.run([&](State& state) { addMeetingPerson(state, full.toLongLong(), "Somebody"); });
    // The spy has to exist before dial(), or it could miss the signal.
    QSignalSpy ends(meetings, &WqConfCtrl::sig_onCallEnd);
    dial(full);
    ASSERT_TRUE(waitFor([&] { return !ends.isEmpty(); }));
    EXPECT_TRUE(tells(textOf("CONFSDK_JOIN_FAILED_USER_FULL")));
    EXPECT_FALSE(shown<WqProgressIndicator>());
    EXPECT_TRUE(join());
}

TEST_F(Meeting, theServersLobbyIsShownAndCanBeLeft)
{
    // The service leaves the INVITE unanswered, so the test can answer in its place. It takes the
    // received message, changes the command to ACCEPTED and replaces the signal body. The other
    // fields stay as the client sent them, which lets the client match the answer to its call.
    service.ignoreNext("INVITE");
    dial(number);
    ASSERT_TRUE(waitFor([&] { return !service.received("INVITE").empty(); }));
    nlohmann::json answer = service.received("INVITE").front().body;
    // The recorded body can be an array of messages or a single one; the first message is what is
    // needed in either case.
    answer = answer.is_array() ? answer[0] : answer;
    answer["startLine"]["command"] = "ACCEPTED";
    answer["signalBody"] = {{"conferenceId", "c-now"}, {"externalDialNumber", "LOBBY"}};
    service.run([&](State& state) {
        tellDevice(state, QString(appContext()->myDeviceId).toStdString(), "callmaster_event", answer);
    });
    // Closing the lobby doesn't leave at once but brings the question whether to leave. Only its
    // Leave button takes the lobby away, and the join afterwards shows that the waiting call is
    // really over.
    the<WaitHostJoinWindow>()->close();
    QAbstractButton* leave = buttonOf(the<ConfQuitConfirmWgt>(), "Leave");
    EXPECT_EQ(leave->focusPolicy(), Qt::TabFocus);
    leave->click();
    EXPECT_TRUE(waitFor([] { return !shown<WaitHostJoinWindow>(); }));
    EXPECT_TRUE(join());
}

// Two rounds with a client that isn't ready. In the first the limit runs out: the failure is told
// and the join is dropped. In the second the client gets ready in time and the held join goes on
// by itself.
TEST_F(Meeting, aJoinWaitsUntilTheClientIsReadyButNotForEver)
{
    meetings->setMeetingReady(false);
    QApplication::setActiveWindow(nullptr); // As just after the join dialog has closed.
    dial(number);
    settle();
    EXPECT_TRUE(shown<WqProgressIndicator>());
    fire("readyLimit", &client->workflow());
    EXPECT_TRUE(tells("service unreachable"));
    meetings->setMeetingReady(true);
    // Getting ready now must not revive the join that was given up. settle() gives it the chance
    // to start before the check says that it hasn't.
    settle();
    EXPECT_FALSE(meetings->getSdkIsRunning());

    meetings->setMeetingReady(false);
    dial(number);
    settle();
    EXPECT_FALSE(meetings->getSdkIsRunning());
    meetings->setMeetingReady(true);
    EXPECT_TRUE(isIn("c-now"));
}

// The second number isn't joined and doesn't replace the first: the minimized meeting window comes
// back, the current conference stays "c-now" and no progress indicator is left turning.
TEST_F(Meeting, aJoinDuringAMeetingOnlyBringsItToTheFront)
{
    ASSERT_TRUE(join());
    ASSERT_TRUE(waitFor([] { return shown("window"); }));
    shown("window")->showMinimized();
    dial(planNow(service, "c-other", "u-ben"));
    settle();
    EXPECT_TRUE(waitFor([] { return !shown("window")->isMinimized(); }));
    EXPECT_EQ(appContext()->getCurConf().getId(), "c-now");
    EXPECT_FALSE(shown<WqProgressIndicator>());
}

TEST_F(Meeting, thePasscodeRepeatsALinksJoinAndTheNextMeetingHasNothingOfIt)
{
    const auto hasInviteButton = [] {
        return QORCLOUD::SDKManager::getInstance()->getUICustomization(QORCLOUD::INVITE_BUTTON);
    };
    const QString locked = planNow(service, "c-locked", "u-ben", {{"passcode", "2468"}});
    // The link carries its values as a Base64 query: the number, a stream key and the wish to hide
    // the invite button. The passcode is left out on purpose, so that the first attempt ends in
    // the prompt.
    const QString values = "d=" + locked + "&streamKey=his&hideinvitebutton=1";
    client->workflow().slot_onJoinConfFromWeb("qorcloud://join/?p=" + values.toUtf8().toBase64());
    press(the<JoinConferenceWgt>(), Qt::Key_Return);
    auto* prompt = the<PasswordInputWgt>();
    settle();
    prompt->findChild<QLineEdit*>()->setText("2468");
    // The repeated join has to be the link's join with the passcode added, not a fresh one by
    // number; the stream key and the hidden button below would be lost otherwise.
    press(prompt, Qt::Key_Return);
    ASSERT_TRUE(isIn("c-locked"));
    EXPECT_EQ(appContext()->getCurConf().getStreamKey(), "his");
    EXPECT_FALSE(hasInviteButton());

    emit meetings->sig_hangup();
    // The end has to be awaited, because a number dialled while a meeting still runs only brings
    // that meeting to the front.
    ASSERT_TRUE(isOut());
    ASSERT_TRUE(join());
    EXPECT_EQ(appContext()->getCurConf().getStreamKey(), "");
    EXPECT_EQ(appContext()->getCurConf().getPassCode(), "");
    EXPECT_EQ(meetings->getJoinWay(), JoinWay::Page);
    EXPECT_TRUE(hasInviteButton());
}

// One notice is on show while other calls come, end and are cancelled. Events for other
// conferences must leave it alone, and when its own conference ends, the next call that is still
// valid takes its place.
TEST_F(Meeting, anAnswerBelongsToItsNotice)
{
    planNow(service, "c-bens", "u-ben");
    planNow(service, "c-chens", "u-chen");
    QSignalSpy calls(meetings, &WqConfCtrl::sig_onConfStart);
    ringUser(service, "c-bens", "u-anna");
    ASSERT_TRUE(waitFor([] { return ringing() == "c-bens"; }));
    // Three more invitations arrive while Ben's rings: his own again, one for a conference the
    // service doesn't have, and Chen's. Together with the first that makes the 4 calls awaited
    // below.
    for (const char* id : {"c-bens", "c-gone", "c-chens"}) {
        service.run([&](State& state) {
            const auto& all = state.part<Conferences>().all;
            // "c-gone" isn't among the conferences, and at() would throw for it. Its event borrows
            // the form of "c-bens" and gets its own id in the next line.
            nlohmann::json event = conferenceForm(state, all.at(all.count(id) ? id : "c-bens"));
            event.update({{"event", "confmgr_invitation"}, {"confId", id}});
            state.push("u-anna", "confmanager_event", nlohmann::json::array({event}));
        });
    }
    QSignalSpy ends(meetings, &WqConfCtrl::sig_onConfTerminate);
    // Ends a call that is waiting, not the one on show. "c-gone" has to leave the queue, or it
    // would ring before "c-chens" later on.
    push({{"event", "confmgr_terminated_success"}, {"confId", "c-gone"}});
    ASSERT_TRUE(waitFor([&] { return calls.size() == 4 && !ends.isEmpty(); }));
    EXPECT_EQ(ringing(), "c-bens");

    // Dora gives up while Ben's call still rings.
    planNow(service, "c-doras", "u-dora");
    ringUser(service, "c-doras", "u-anna");
    ASSERT_TRUE(waitFor([&] { return calls.size() == 5; }));
    QSignalSpy cancels(meetings, &WqConfCtrl::sig_onSdkNotifyCallCanceled);
    service.run([](State& state) { cancelCalls(state, state.part<Conferences>().all.at("c-doras"), "u-anna"); });
    ASSERT_TRUE(waitFor([&] { return !cancels.isEmpty(); }));
    EXPECT_EQ(ringing(), "c-bens");

    service.run([](State& state) { endConference(state, state.part<Conferences>().all.at("c-bens"), "HOST_END"); });
    // With Ben's conference over, Chen's is the next one: the repeated call of "c-bens" has gone
    // with it, "c-gone" was terminated and "c-doras" cancelled.
    ASSERT_TRUE(waitFor([] { return ringing() == "c-chens"; }));
    WqNotifyWgt::instance()->notifyAccept();
    EXPECT_TRUE(isIn("c-chens"));
    EXPECT_EQ(ringing(), "");
    // Calls that ended or were cancelled by the other side are dropped without a refusal being
    // sent.
    EXPECT_TRUE(service.received("/deny").empty());
}

TEST_F(Meeting, aCallIsGivenUpWhenTheRunningMeetingDoesNotEnd)
{
    planNow(service, "c-bens", "u-ben");
    ASSERT_TRUE(join());
    // The null receiver and slot cut every connection of this signal, so the request to hang up
    // reaches nobody and "c-now" keeps running. That is how the limit for the hanging up comes to
    // matter.
    QObject::disconnect(meetings, &WqConfCtrl::sig_hangup, nullptr, nullptr);
    ringUser(service, "c-bens", "u-anna");
    ASSERT_TRUE(waitFor([] { return ringing() == "c-bens"; }));
    WqNotifyWgt::instance()->notifyAccept();
    fire("hangUpLimit", the<MainPanelWgt>());
    EXPECT_TRUE(tells("The running conference did not end"));

    // The spy starts after the call was given up. When the meeting does end later, the accepted
    // call must not be joined after all.
    const QSignalSpy joins(meetings, &WqConfCtrl::sig_confBeginJoin);
    emit meetings->sig_confLeave();
    ASSERT_TRUE(isOut());
    settle();
    EXPECT_TRUE(joins.isEmpty());
}

TEST_F(Meeting, theOwnPlannedStartAsksAndAnInstantOneDoesNot)
{
    // The two invitations differ in callType alone. Each is answered in a box here: Cancel sends a
    // refusal and starts nothing, OK leads into the conference.
    const auto start = [this](const char* callType) {
        push({{"event", "confmgr_invitation"},
              {"confId", "c-now"},
              {"conferenceDialNumber", number.toStdString()},
              {"ownerId", "u-anna"},
              {"immediate", true},
              {"callType", callType}});
    };
    start("SCHEDULE");
    buttonOf(the<WqMsgBox>(), "Cancel")->click();
    ASSERT_TRUE(waitFor([&] { return !service.received("/deny").empty(); }));
    EXPECT_FALSE(meetings->getSdkIsRunning());
    start("ADHOC"); // He has begun it on another computer.
    buttonOf(the<WqMsgBox>(), "OK")->click();
    EXPECT_TRUE(isIn("c-now"));
}

// Nothing is dialled and no box is answered here, so reaching "c-now" shows that the update alone
// makes the client join. The id is set by hand because the conference was made from its number
// only.
TEST_F(Meeting, anOwnOneThatIsEditedToBeginNowDoesNotAsk)
{
    WqConference edited = conferenceByNumber(number, {});
    edited.setId("c-now");
    edited.setStartTime(0);
    edited.setDuration(60'000);
    emit meetings->sig_confUpdate(edited);
    EXPECT_TRUE(isIn("c-now"));
}

// Being the owner of an immediate conference doesn't make the client join unasked; it rings first.
// Accepting leads in although "c-left" has a passcode and no prompt is answered. The second call
// comes during that meeting, and accepting it changes from "c-left" to "c-other".
TEST_F(Meeting, aCallRingsAlsoForTheOwnerAndLetsHimPastThePasscode)
{
    planNow(service, "c-left", "u-anna", {{"immediate", true}, {"passcode", "2468"}});
    ringUser(service, "c-left", "u-anna");
    ASSERT_TRUE(waitFor([] { return ringing() == "c-left"; }));
    EXPECT_FALSE(meetings->getSdkIsRunning());
    WqNotifyWgt::instance()->notifyAccept();
    EXPECT_TRUE(isIn("c-left"));

    planNow(service, "c-other", "u-anna", {{"immediate", true}});
    ringUser(service, "c-other", "u-anna");
    ASSERT_TRUE(waitFor([] { return ringing() == "c-other"; })) << "also while she is in a meeting";
    WqNotifyWgt::instance()->notifyAccept();
    EXPECT_TRUE(isIn("c-other"));
}

// Dialling the number counts as accepting the call. The join gets past the passcode that was never
// entered, the notice goes, and no refusal is sent for it.
TEST_F(Meeting, whoDialsTheNumberThatRingsIsAskedNoMore)
{
    const QString bens = planNow(service, "c-bens", "u-ben", {{"passcode", "2468"}});
    ringUser(service, "c-bens", "u-anna");
    ASSERT_TRUE(waitFor([] { return ringing() == "c-bens"; }));
    dial(bens);
    EXPECT_TRUE(isIn("c-bens"));
    EXPECT_EQ(ringing(), "");
    EXPECT_TRUE(service.received("/deny").empty());
}

TEST_F(Meeting, whoIsSentHomeIsToldOnceAndKeepsNoDialog)
{
    ASSERT_TRUE(join());
    invitation();
    // The request comes twice to see that a repeated one leaves no second question behind. With
    // the invitation and the tip of the move, several dialogs are open when the meeting ends.
    emit meetings->sig_onSdkReqQuit("host", "c-now");
    emit meetings->sig_onSdkReqQuit("host", "c-now");
    emit meetings->sig_joiningBreakoutRoom();
    the<ConfQuitConfirmWgt>();
    the<BreakoutRoomTipWgt>();
    QSignalSpy ends(meetings, &WqConfCtrl::sig_onConfTerminate);
    // Earlier toasts are cleared away, so that the empty toast at the end speaks only of what the
    // end of the meeting has caused.
    while (!toast().isEmpty()) {
        endToast();
    }
    // The reason is told once, in the box that takeNotice() closes. After that neither a
    // MoveWidget nor a toast may be left.
    service.run([](State& state) { endConference(state, state.part<Conferences>().all.at("c-now"), "HOST_END"); });
    EXPECT_EQ(takeNotice(), textOf("HOST_END"));
    ASSERT_TRUE(isOut() && waitFor([&] { return !ends.isEmpty(); }));
    settle();
    EXPECT_FALSE(shown<MoveWidget>());
    EXPECT_EQ(toast(), "");
}

// Each refusal is armed just before the action that sends the matching request, and its text is
// awaited before the next one is armed.
TEST_F(Meeting, refusalsAreTold)
{
    ASSERT_TRUE(join());
    service.refuseNext("/control/disconnect", "CONFERENCE_NOT_FOUND");
    meetings->reqKick("somebody");
    EXPECT_TRUE(tells(textOf("CONFERENCE_NOT_FOUND")));
    service.refuseNext("/control/authority", "OPERATION_NOT_PERMIT");
    meetings->reqReclaimHost(meetings->getDeviceId());
    EXPECT_TRUE(tells(textOf("OPERATION_NOT_PERMIT")));
    service.refuseNext("/control/invitemode", "DEVICE_NOT_FOUND");
    emit meetings->sig_changeInviteMode("c-now", "1");
    EXPECT_TRUE(tells(textOf("DEVICE_NOT_FOUND")));

    WqPerson dora;
    dora.setId("u-dora");
    service.refuseNext("/participant", "CONFERENCE_JOIN_FAIL_LOCKED_STATUS");
    emit meetings->sig_confControlAddParticipant("c-now", {dora}, {});
    // A locked conference gets a wording of its own when people are added, unlike the refusals
    // above, which show the text of their error id.
    EXPECT_TRUE(tells("until it is unlocked"));

    service.refuseNext("/terminate");
    emit meetings->sig_onSdkReqQuit("host", "c-now");
    buttonOf(the<ConfQuitConfirmWgt>(), "End")->click();
    EXPECT_TRUE(tells("could not be ended"));
}

TEST_F(Meeting, whoeverHasInvitedSomebodyHearsOfHisRefusal)
{
    planNow(service, "c-bens", "u-ben");
    const auto refuse = [this](const char* userId) {
        // The spy stands before the refusal is sent. Once the signal has come, settle() gives a
        // toast time to appear, so that the check for an empty toast means something.
        const QSignalSpy refusals(meetings, &WqConfCtrl::sig_onConfmgrParticipantRequest);
        refuseCall(service, "c-bens", userId);
        EXPECT_TRUE(waitFor([&] { return !refusals.isEmpty(); }));
        settle();
    };
    ringUser(service, "c-bens", "u-anna");
    ASSERT_TRUE(waitFor([] { return ringing() == "c-bens"; }));
    WqNotifyWgt::instance()->notifyAccept();
    ASSERT_TRUE(isIn("c-bens"));
    while (!toast().isEmpty()) {
        endToast();
    }
    refuse("u-chen");
    EXPECT_EQ(toast(), "") << "whom she hasn't called";

    WqPerson dora;
    dora.setId("u-dora");
    // Anna is a guest in Ben's conference. What makes the difference between Chen's refusal and
    // Dora's is that she has called Dora herself.
    emit meetings->sig_confControlAddParticipant("c-bens", {dora}, {});
    refuse("u-dora");
    EXPECT_TRUE(tells("has been refused"));
}

TEST_F(Meeting, theTipOfAMoveGoesWithTheMove)
{
    ASSERT_TRUE(join());
    const QSignalSpy moves(meetings, &WqConfCtrl::sig_joiningBreakoutRoom);
    service.run([](State& state) {
        const auto& anna = state.part<Conferences>().all.at("c-now").endpoints.at(0);
        setMeetingBreakout(state, std::stoul(anna.meetingId), true);
    });
    // Waits for the move first. Without that, the check for a missing tip would already hold
    // before the tip had ever been shown.
    ASSERT_TRUE(waitFor([&] { return !moves.isEmpty(); }));
    settle();
    EXPECT_TRUE(waitFor([] { return !shown<BreakoutRoomTipWgt>(); }));
}

TEST_F(Meeting, theServiceHearsWhetherThereIsAMicrophone)
{
    ASSERT_TRUE(join());
    using Devices = std::vector<MeetingSdkDeviceInfo>;
    const Devices one{{"m1", "Built-in", true}};
    // From one microphone to none and back, so both directions of the change are reported. In the
    // comparison below, an empty list makes empty() true and asks for isThere to be false; with
    // one device it is the other way round.
    for (const Devices& microphones : {one, Devices(), one}) {
        MeetingSdk::sharedSDK()->getWindowService()->setDevices(MeetingSdkDeviceKind_Microphone, microphones);
        EXPECT_TRUE(waitFor([&] {
            bool isThere = false;
            service.run([&](State& state) {
                isThere = state.part<Conferences>().all.at("c-now").endpoints.at(0).hasMicrophone;
            });
            return isThere != microphones.empty();
        }));
    }
}

TEST_F(Meeting, theInvitationKeepsTheLimitAndEveryFailureFreesItsButton)
{
    ASSERT_TRUE(join());
    // A failed query for the conference opens no dialog but must not stop the next attempt, which
    // invitation() makes right after.
    service.refuseNext("/conference/c-now", "CONFERENCE_NOT_FOUND");
    emit meetings->sig_showInviteDlg();
    ASSERT_TRUE(tells(textOf("CONFERENCE_NOT_FOUND")));
    settle();

    ConfMemberInvite* dialog = invitation();
    // Emits the signal of the tree as if the person had been checked there.
    const auto check = [dialog](const char* id) {
        const auto person = WqUserPointer::create();
        person->setId(id);
        person->setType("USER");
        emit dialog->findChild<SelectPersonTreeView*>()->sig_checkedPerson(person);
    };
    EXPECT_FALSE(buttonOf(dialog, "Ok")->isEnabled());
    // The limit is 3 and Anna counts, which leaves room for two. Ben and Chen fit; Dora would be
    // the fourth and brings the notice.
    for (const char* id : {"u-ben", "u-chen", "u-dora"}) {
        check(id);
    }
    EXPECT_EQ(takeNotice(), "The number of invitations reached the maximum");
    // A result that arrives before this dialog has sent anything isn't its own. The dialog has to
    // stay open with its choice, since Ok is clicked only afterwards.
    emit meetings->sig_onConfControlAddParticipant("ok", {}); // Somebody else's.
    buttonOf(dialog, "Ok")->click();
    ASSERT_TRUE(tells("Invitation s"));
    QStringList sent;
    const nlohmann::json request = service.received("/participant").back().body;
    for (const auto& person : request["participants"]) {
        sent << QString::fromStdString(person["userId"]);
    }
    // The request holds the whole list with Anna in it, not only the two new people, and Dora
    // isn't among them.
    EXPECT_EQ(sent, (QStringList{"u-anna", "u-ben", "u-chen"}));

    settle();
    // Now all 3 places are taken, so the notice comes in place of the dialog.
    emit meetings->sig_showInviteDlg();
    EXPECT_EQ(takeNotice(), "The number of invitations reached the maximum");
    EXPECT_FALSE(shown<ConfMemberInvite>());
}

TEST_F(Meeting, whoeverIsMissingIsCalledAgain)
{
    // Ben is in the plan but not in the meeting. Being on the list already must not keep him from
    // being invited once more.
    service.run([](State& state) {
        state.part<Conferences>().all.at("c-now").plan["participants"].push_back(
            {{"type", "USER"}, {"userId", "u-ben"}});
    });
    ASSERT_TRUE(join());
    ConfMemberInvite* dialog = invitation();
    dialog->findChild<QLineEdit*>("searchLineEdit")->setText("Ben");
    buttonOf(dialog, "Ok")->click();
    EXPECT_TRUE(tells("Invitation s"));
}

TEST_F(Meeting, aRoomDeviceAnswersAndABusyOneIsTold)
{
    ASSERT_TRUE(join());
    service.run([](State& state) { setRoomDevice(state, "10.0.0.9", 5); });
    dialOut("10.0.0.9");
    EXPECT_TRUE(tells("Calling"));
    EXPECT_TRUE(tells(textOf("H323Callout_Busy")));

    // This address was not set up as busy, so the device comes in and the label counts two people.
    dialOut("10.0.0.7");
    EXPECT_TRUE(waitFor([] { return shown<QLabel>("quiet")->text().contains("2 people"); }));
}

TEST_F(Meeting, theInformationAndTheInvitationCopyTheLink)
{
    ASSERT_TRUE(join());
    const auto copied = [] { return QGuiApplication::clipboard()->text(); };
    ConfMemberInvite* dialog = invitation();
    dialog->findChild<QAbstractButton*>("cpLinkLbl")->click();
    ASSERT_TRUE(waitFor([&] { return !copied().isEmpty(); }));
    const QString link = copied();
    dialog->close();

    emit meetings->sig_showOngoingConfInfo({}, {});
    auto* popup = the<OConfInfoWgt>();
    EXPECT_EQ(popup->findChild<QLabel*>("confroomTitleLbl")->text(), "About c-now");
    EXPECT_EQ(popup->findChild<QLabel*>("passcodeVLbl")->text(), "Has not been set");
    // The number goes to the clipboard between the two copies of the link. The last comparison
    // can't pass on what the first copy left there.
    popup->findChild<QToolButton*>("cpConfNumberSvwgt")->click();
    EXPECT_EQ(copied(), number);
    popup->findChild<QToolButton*>("cpLinkSvwgt")->click();
    EXPECT_EQ(copied(), link);
}

TEST_F(Meeting, theReminderExtendsOverAConferenceInTheWay)
{
    const std::int64_t soon = QDateTime::currentMSecsSinceEpoch() + 3'600'000;
    // An hour from now, in the room of "c-now", so that a longer "c-now" runs into it.
    planNow(service, "c-next", "u-anna", {{"roomId", "r-pier"}, {"startTime", soon}});
    ASSERT_TRUE(join());
    service.run([](State& state) { remindOfEnd(state, state.part<Conferences>().all.at("c-now")); });
    press(the<WqMsgBox>(), Qt::Key_Return);
    const auto choose = [] { buttonOf(the<ConferenceExtendWgt>(), "OK")->click(); };
    // Three attempts: the first is refused and leaves the choice open, the second meets the
    // conflict, whose closing leads back to the choice, and the third is followed by deleting the
    // conference in the way.
    service.refuseNext("/control/extend");
    choose();
    choose();
    the<ConferenceConflictWgt>()->close();
    choose();
    the<ConferenceConflictWgt>()->findChild<QAbstractButton*>("deleteBtn")->click();
    EXPECT_TRUE(tells("Extend Conference success."));
    service.run([](State& state) {
        EXPECT_EQ(state.part<Conferences>().all.count("c-next"), 0U);
        // 75 minutes in milliseconds, 4'500'000. The attempts that failed must not have lengthened
        // the conference as well.
        EXPECT_EQ(state.part<Conferences>().all.at("c-now").plan["duration"], 75 * 60'000);
    });
}

TEST_F(Meeting, aCheckInIsConfirmedOrItsRefusalTold)
{
    ASSERT_TRUE(join());
    // Each call begins a new check-in at the service and confirms its dialog with Return, so the
    // refusal armed between the two meets the second one only.
    const auto checkIn = [this] {
        service.run([](State& state) { beginCheckIn(state, state.part<Conferences>().all.at("c-now")); });
        press(the<ConferenceSignInWgt>(), Qt::Key_Return);
    };
    checkIn();
    EXPECT_TRUE(tells("Check in success."));
    service.refuseNext("/sign", "CONFERENCE_NOT_FOUND");
    checkIn();
    EXPECT_TRUE(tells(textOf("CONFERENCE_NOT_FOUND")));
}

} // namespace
