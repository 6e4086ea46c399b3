/*
 * Drives the client's meeting window against a service in the test's reach and checks what a user
 * would see: tiles, button texts, windows and who has the keyboard. A test typically changes the
 * service's state or emits a signal of the meetings singleton, waits until the client has
 * followed, and compares. Where nothing should change, it first lets pending requests or events
 * run out, since an early look would prove nothing. Connections are broken by stopping the
 * service, changing its state unheard and starting it again. The process's wall clock is replaced
 * as well, so that a test can shift it.
 */
#include "confsdk_names.h"
#include "dataDef/conferencevalues.h"
#include "devices.h"
#include "inownwindow.h"
#include "meetingsdkwindow.h"
#include "qorchat/workmananger.h"
#include "support/silentsound.h"
#include "ui/CustomUI/wqmessagebox.h"
#include "ui/CustomUI/wqmsgbox.h"
#include "ui/MeetingUI/confcontrolsidewgt.h"
#include "ui/MeetingUI/conferencemainwgt.h"
#include "ui/MeetingUI/conferencemainwgt_dtk.h"
#include "ui/MeetingUI/confselectlayoutwgt.h"
#include "ui/MeetingUI/meetingparts.h"

#include <dlfcn.h>
#include <QComboBox>
#include <QLineEdit>
#include <QSignalSpy>
#include <qtestspontaneevent.h>
#include <sys/time.h>

using nlohmann::json;

static int lead = 0; ///< In seconds: somebody has put the computer's time forward.

// They stand before the system's own, for every library of the process.
extern "C" [[gnu::visibility("default")]] int clock_gettime(clockid_t clock, timespec* time) noexcept
{
    // RTLD_NEXT finds the definition that follows this one in the search order, which is the
    // system's. A plain call by name would end up here again and recurse.
    static const auto system = reinterpret_cast<decltype(&clock_gettime)>(dlsym(RTLD_NEXT, "clock_gettime"));
    const int result = system(clock, time);
    // Only the wall clock is shifted. The monotonic clock keeps its pace, so timers and waits that
    // rest on it are not disturbed.
    time->tv_sec += clock == CLOCK_REALTIME ? lead : 0;
    return result;
}
extern "C" [[gnu::visibility("default")]] int gettimeofday(timeval* time, void*) noexcept
{
    // Going through the function above gives both calls the same lead. Nanoseconds become
    // microseconds, and the time zone argument is ignored.
    timespec now{};
    clock_gettime(CLOCK_REALTIME, &now);
    *time = {now.tv_sec, now.tv_nsec / 1000};
    return 0;
}

namespace {

class MeetingWindowTest : public InOwnWindow
{
protected:
    // The constructor runs before SetUp(), so HOME already points to the test's own directory when
    // the client signs in.
    MeetingWindowTest()
    {
        addSilentSound(home.path());
        qputenv("HOME", home.path().toLocal8Bit());
    }

    /// The names in the tiles, "-" for an empty one, with a "/" where a new row begins.
    static std::string picture()
    {
        std::string text;
        long top = video()->tiles().empty() ? 0 : video()->tiles().front().rc.top;
        for (const SdkUserLayout& tile : video()->tiles()) {
            // A tile whose top differs from that of the tile before begins a new row;
            // std::exchange compares and remembers in one step. Tops of 0, 0 and 90 for Anna, P1
            // and P2 give "An P1 / P2". Names are cut to two characters, which still tells these
            // people apart.
            text += std::exchange(top, tile.rc.top) != tile.rc.top ? " / " : text.empty() ? "" : " ";
            text += tile.displayname.empty() ? "-" : tile.displayname.substr(0, 2);
        }
        return text;
    }

    // Layouts are chosen in two steps: the menu entry opens the chooser, and the button whose
    // object name is the layout's makes the choice.
    static void pick(const char* name)
    {
        choose("layoutMenuBtn", "Custom Mode");
        button(name)->click();
    }

    static QAbstractButton* buttonSaying(const QString& text)
    {
        for (QAbstractButton* found : shown<ConfControlSideWgt>()->findChildren<QAbstractButton*>()) {
            if (found->text() == text) {
                return found;
            }
        }
        throw std::runtime_error("no button " + text.toStdString());
    }

    // The events go straight to the main widget, whichever window is active, and are handled
    // before sendEvent() returns. This shows what that widget does with keys itself, including
    // passing them on.
    static void strike(int key, const QString& text = {})
    {
        for (const QEvent::Type type : {QEvent::KeyPress, QEvent::KeyRelease}) {
            QKeyEvent event(type, key, Qt::NoModifier, text);
            QApplication::sendEvent(shown<ConferenceMainWgt>(), &event);
        }
    }

    // A null screen takes the server's layout back.
    void push(const json& screen)
    {
        service.run([&](State& state) { pushLayout(state, state.part<Conferences>().all.at("c-now"), screen); });
    }

    static json group(int order, const char* type, const json& displays = json::array())
    {
        // Each group is a cell one unit wide in a single row, so order 3 reaches from 2 to 3. The
        // screen's width has to be the number of groups.
        const json place{{"order", order}, {"top", 0}, {"bottom", 1}, {"left", order - 1}, {"right", order}};
        return {{"windowGroupId", std::to_string(order)},
                {"type", type},
                {"displayList", displays},
                {"windows", json::array({{{"windowId", "w"}, {"location", place}}})}};
    }
};

} // namespace

TEST_F(MeetingWindowTest, eachLayoutHasItsTiles)
{
    ASSERT_TRUE(addPeople(4));
    EXPECT_EQ(picture(), "An P1 P2 / P3 P4");
    auto* userCount = video()->window()->findChild<QComboBox*>("userCountCbb");
    userCount->setCurrentText("9");
    // Nine tiles for five people leave four without a name.
    EXPECT_EQ(picture(), "An P1 P2 / P3 P4 - / - - -");
    userCount->setCurrentText("0");
    button("tbtnGallery")->click();
    // The gallery keeps its first tile empty here and lines up the five people in a row below.
    EXPECT_EQ(picture(), "- / An P1 P2 P3 P4");

    // The names give rows before columns: 2x3 is two rows of three, 3x2 three rows of two. "1+4"
    // has one tile above four, and as the upper one stays empty, P4 finds no place. Tiles beyond
    // the fifth person stay empty.
    const std::pair<const char*, const char*> cases[] = {
        {"layout_1+1", "- / An"},
        {"layout_1+4", "- / An P1 P2 P3"},
        {"layout_1x1", "An"},
        {"layout_1x2", "An P1"},
        {"layout_2x1", "An / P1"},
        {"layout_2x3", "An P1 P2 / P3 P4 -"},
        {"layout_3x2", "An P1 / P2 P3 / P4 -"},
        {"layout_4x4", "An P1 P2 P3 / P4 - - - / - - - - / - - - -"},
    };
    for (const auto& [name, expected] : cases) {
        pick(name);
        EXPECT_EQ(picture(), expected) << name;
    }
    // The last layout was 4x4: sixteen tiles less five people leave eleven to cover.
    EXPECT_EQ(video()->findChild<WaterMarkWgt*>()->getWaterMarkInfo().size(), 1 + 11); // The frame and the covers.
}

TEST_F(MeetingWindowTest, theServersLayoutHoldsUntilItIsTakenBack)
{
    ASSERT_TRUE(addPeople(2));
    // Ben has not joined, yet the server may still give him a tile. Anna's entry carries a wrong
    // name on purpose, to show that the tile uses the one the client knows.
    const json absent = json::array({{{"type", "USER"}, {"id", "u-ben"}, {"name", "Ben"}}});
    const json anna = json::array({{{"type", "USER"}, {"id", "u-anna"}, {"name", "?"}}});
    push({{"width", 5},
          {"height", 1},
          {"windowGroups",
           {group(1, "AUTO"), group(2, "FIX", absent), group(3, "FIX", anna), group(4, "FIX"), group(5, "AUTO")}}});
    // Five groups end in four tiles: Ben though he is absent, Anna under her own name, and P1 and
    // P2 once each, with no one shown twice.
    ASSERT_TRUE(waitFor([] { return picture() == "Be An P1 P2"; })) << picture();

    // The user's own choice is turned down with a notice, and the picture must stay as the server
    // set it.
    button("tbtnGallery")->click();
    EXPECT_TRUE(waitFor([] { return toast().startsWith("The server has already set the layout"); }));
    EXPECT_EQ(picture(), "Be An P1 P2");

    push(nullptr);
    EXPECT_TRUE(waitFor([] { return picture() == "An P1 / P2"; })) << picture();
}

TEST_F(MeetingWindowTest, peopleAreSortedByHandAndBySpeaking)
{
    ASSERT_TRUE(addPeople(3));
    pick("layout_1x2");
    button("tbtnConfMgr")->click();
    // The same move of P2 to the top is made twice. Cancel has to leave the tiles alone, which is
    // why it comes first; OK then puts P2 before Anna and pushes P1 out of the two tiles.
    for (const auto& [answer, expected] : {std::pair("Cancel", "An P1"), std::pair("OK", "P2 An")}) {
        choose("menuBtn", "sort");
        shown<ConfControlListView>("confSortListView")->slot_reqSetTop(deviceOf(people[1]));
        buttonSaying(answer)->click();
        EXPECT_EQ(picture(), expected);
    }

    // A speaker who already has a tile does not change places, so the tiles don't jump about while
    // visible people talk.
    emit meetings->sig_onActiveUserChange(meetings->getDeviceId()); // She is seen already.
    EXPECT_EQ(picture(), "P2 An");
    service.run([&](State& state) { setMeetingPerson(state, people[2], "talking", true); });
    // P3 had no tile. Speaking puts P3 in front, P2 moves back by one, and Anna drops out.
    EXPECT_TRUE(waitFor([] { return picture() == "P3 P2"; })) << picture();

    choose("menuBtn", "not auto sort by active");
    // P1 is out of sight, so with sorting still on this would bring P1 in.
    emit meetings->sig_onActiveUserChange(deviceOf(people[0]));
    EXPECT_EQ(picture(), "P3 P2");
}

TEST_F(MeetingWindowTest, aBrokenConnectionKeepsTheMicrophoneAndTheSearchAndBringsWhatWasMissed)
{
    ASSERT_TRUE(addPeople(2));
    button("tbtnConfMgr")->click();
    ASSERT_EQ(button("tbtnMicphone")->text(), "Unmute"); // As the settings have it.
    button("tbtnMicphone")->click();
    ASSERT_TRUE(waitFor([] { return button("tbtnMicphone")->text() == "Mute"; }));
    shown<QLineEdit>("confControlSearchLet")->setText("p");

    // With the service stopped, the changes below reach nobody as events. The client can learn of
    // them only by asking again once it has reconnected.
    service.stop();
    service.run([&](State& state) {
        auto& endpoints = state.part<Conferences>().all.at("c-now").endpoints;
        endpoints[0].hasCamera = true; // as for somebody who was away so long that he is new
        endpoints[1].isHandUp = true;
    });
    service.start();
    const QAbstractItemModel* rows = shown<ConfControlListView>()->model();
    // The search for "p" leaves Anna out, so row 0 is P1, the second endpoint, whose hand went up
    // meanwhile. The two rows checked next show that the filter has survived.
    EXPECT_TRUE(waitFor([&] { return rows->index(0, 0).data(ConfControlListModel::Role_HandUp).toBool(); }));
    EXPECT_EQ(rows->rowCount(), 2);
    // The button names what a click would do: "Mute" means the microphone is still on.
    EXPECT_EQ(button("tbtnMicphone")->text(), "Mute");
    // The service's record now claims a camera that this computer lacks, so the client has to
    // correct it after reconnecting.
    EXPECT_TRUE(waitFor([] { return button("tbtnCamera")->text() == "Camera Disable"; }));
}

TEST_F(MeetingWindowTest, aBrokenConnectionHidesNoChangeOfTheConference)
{
    // Anna has to be a guest for this: a rule that only the owner invites can take the button from
    // her in Ben's conference, but not in her own.
    emit meetings->sig_hangup();
    ASSERT_TRUE(waitFor([] { return !video(); }));
    // This local number hides the fixture's, which still belongs to "c-now".
    const QString number = planNow(service, "c-bens", "u-ben");
    emit meetings->sig_confBeginJoin(conferenceByNumber(number, {}));
    ASSERT_TRUE(waitFor([] { return button("tbtnConfInvite") && button("tbtnConfInvite")->isEnabled(); }));

    service.stop();
    service.run([](State& state) {
        // The plan is changed behind the client's back while the connection is down, so neither
        // value is announced to it.
        state.part<Conferences>().all.at("c-bens").plan.update(
            {{"inviteMode", InviteMode::OWNER_INVITES}, {"recordStatus", true}});
    });
    service.start();
    EXPECT_TRUE(waitFor([] { return !button("tbtnConfInvite")->isEnabled(); }));
    EXPECT_TRUE(MeetingParts::currentConference().getIsRecord());
}

TEST_F(MeetingWindowTest, itsClockFollowsNoChangeOfTheComputersTime)
{
    const QSignalSpy clock(shown<ConferenceMainWgt>(), &ConferenceMainWgt::sig_updateTime);
    // The shift comes before the event loop runs again, so even the first time recorded by the spy
    // was computed after it. A clock built on the time of day would jump by 7200 s and start with
    // "02:".
    lead = 7200;
    ASSERT_TRUE(waitFor([&] { return !clock.isEmpty(); }));
    EXPECT_EQ(clock[0][0].toString().left(3), "00:");
}

TEST_F(MeetingWindowTest, aFormerHostHasNoRoleLeft)
{
    ASSERT_TRUE(addPeople(1));
    button("tbtnConfMgr")->click();
    // The row is looked up by device afresh on each try, since a change of role may reorder the
    // list or replace its model while the test waits.
    const auto becomes = [this](int role) {
        return waitFor([&] {
            const QAbstractItemModel* rows = shown<ConfControlListView>()->model();
            const auto found =
                rows->match(rows->index(0, 0), ConfControlListModel::Role_ExternalDeviceid, deviceOf(people[0]));
            return !found.isEmpty() &&
                   MeetingRole::of(found[0].data(ConfControlListModel::Role_RoleInfo).toInt()) == role;
        });
    };
    // P1 passes through co-host to host, so that a trace of either role would show up once Anna
    // takes the host's role back.
    service.run([&](State& state) { controlMeetingPerson(state, "makeCoHost", people[0]); });
    ASSERT_TRUE(becomes(MeetingRole::Cohost));
    service.run([&](State& state) { controlMeetingPerson(state, "makeHost", people[0]); });
    ASSERT_TRUE(becomes(MeetingRole::Host));
    choose("menuBtn", "set host by myself");
    EXPECT_TRUE(becomes(MeetingRole::Attendee));
}

TEST_F(MeetingWindowTest, aRefusedReportThatThereIsNoCameraIsRepeated)
{
    ASSERT_TRUE(waitFor([] { return button("tbtnCamera")->text() == "Camera Disable"; }));
    // First the service has to believe in a camera, or the report that there is none would bring
    // no change to wait for.
    emit meetings->sig_onConfSyncdata("camera", true);
    ASSERT_TRUE(waitFor([] { return button("tbtnCamera")->text() == "Start Video"; }));
    // The refusal is armed before the report goes out. As that one report is turned down, the
    // button can only follow if the client sends it once more.
    service.refuseNext("/syncdata");
    emit meetings->sig_onConfSyncdata("camera", false);
    EXPECT_TRUE(waitFor([] { return button("tbtnCamera")->text() == "Camera Disable"; }));
}

TEST_F(MeetingWindowTest, aDeviceThatComesCanBeUsedAndOnlyTheLastOnesGoingMutes)
{
    // The list of devices is handed straight to the meeting SDK, as if the system had reported it,
    // so no hardware is needed.
    const auto plug = [](MeetingSdkDeviceKind kind, const std::vector<MeetingSdkDeviceInfo>& devices) {
        MeetingSdk::sharedSDK()->getWindowService()->setDevices(kind, devices);
    };
    const auto says = [](const char* name, const char* text) {
        return waitFor([=] { return button(name)->text() == text; });
    };
    plug(MeetingSdkDeviceKind_Camera, {});
    ASSERT_TRUE(says("tbtnCamera", "Camera Disable"));
    plug(MeetingSdkDeviceKind_Camera, {{"c1", "Front", true}});
    EXPECT_TRUE(says("tbtnCamera", "Start Video"));
    plug(MeetingSdkDeviceKind_Camera, {});
    EXPECT_TRUE(says("tbtnCamera", "Camera Disable"));

    // The microphones present at the start are kept, to be restored later without the headset.
    const auto silence = MeetingSdk::sharedSDK()->getSettingService()->getAudioSetting()->getAudioDeviceList(true);
    auto two = silence;
    two.push_back({"m2", "Headset", false});
    plug(MeetingSdkDeviceKind_Microphone, two);
    button("tbtnMicphone")->click();
    ASSERT_TRUE(says("tbtnMicphone", "Mute"));
    // The headset goes while another microphone remains, so she must stay audible. That can be
    // told only after the pending requests have ended, as a wrongful mute would travel through
    // them.
    plug(MeetingSdkDeviceKind_Microphone, silence);
    letRequestsEnd();
    EXPECT_EQ(button("tbtnMicphone")->text(), "Mute");
    plug(MeetingSdkDeviceKind_Microphone, {});
    EXPECT_TRUE(says("tbtnMicphone", "Micphone Disable"));
    letRequestsEnd(); // His muting is no news of a microphone.
    EXPECT_EQ(button("tbtnMicphone")->text(), "Micphone Disable");
    // A microphone that comes back is usable but muted: "Unmute" is on offer, and nobody is heard
    // without a click.
    plug(MeetingSdkDeviceKind_Microphone, silence);
    EXPECT_TRUE(says("tbtnMicphone", "Unmute"));
}

TEST_F(MeetingWindowTest, theCallEndsUnderWhateverIsOpen)
{
    // Each entry leaves something different open: a menu, a chooser, a question, a notice or a
    // share. The call then ends underneath it.
    const std::function<void()> openings[] = {
        [] { button("layoutMenuBtn")->click(); },
        [] { choose("layoutMenuBtn", "Custom Mode"); },
        [] {
            button("tbtnConfMgr")->click();
            buttonSaying("Mute all")->click();
        },
        [] { button("tbtnTerminate")->click(); },
        [this] { emit meetings->sig_hostRequestStartAudio(); },
        [this] { emit meetings->sig_onConfContentChange(true, "somebody"); },
        [] {
            button("tbtnShare")->click();
            ASSERT_TRUE(waitFor([] { return shown("ConfDesktopShareWgt"); }));
        },
    };
    // The short notice is a top-level window of its own and may outlast the call, so it isn't
    // counted. The one window that remains is the client's main one.
    const auto windows = [] {
        const QWidgetList all = QApplication::topLevelWidgets();
        return std::count_if(all.begin(), all.end(),
                             [](QWidget* window) { return window->isVisible() && window != WqMsgTip::instance(); });
    };
    for (const auto& open : openings) {
        open();
        emit meetings->sig_hangup();
        ASSERT_TRUE(waitFor([&] { return windows() == 1 && !meetings->getConfCtrlModel(); }));
        // The client is done before the service need be. Joining again while Anna is still listed
        // there would mix the old call with the new one.
        ASSERT_TRUE(waitFor([&] { return !isInConference(service, "c-now", "u-anna"); }));
        ASSERT_TRUE(join());
    }
}

TEST_F(MeetingWindowTest, aCallBetweenTwoEndsOnceNobodyElseMayCome)
{
    // The conference is marked as a call between two before anybody is invited; otherwise refusals
    // would not end it.
    const auto call = [this](const QStringList& ids) {
        appContext()->changeCurConf([](WqConference& current) { current.setCallType(CallType::P2P); });
        WqUserList called;
        for (const QString& id : ids) {
            called.append(*appContext()->getPersonByID(id));
        }
        emit meetings->sig_confControlAddParticipant("c-now", called, {});
    };
    const auto refuse = [this](const char* userId) {
        // The spy stands before the refusal is sent, so the signal can't slip by. settle() then
        // lets the client draw its conclusions before the caller looks.
        const QSignalSpy refusals(meetings, &WqConfCtrl::sig_onConfmgrParticipantRequest);
        refuseCall(service, "c-now", userId);
        EXPECT_TRUE(waitFor([&] { return !refusals.isEmpty(); }));
        settle();
    };
    const auto isOver = [this] { return !isInConference(service, "c-now", "u-anna"); };
    auto* const limit = client->workflow().findChild<QTimer*>("ringLimit");

    // Anna's own id is among those called, and she never answers herself. Since two refusals are
    // enough to end the call, she isn't waited for.
    call({"u-anna", "u-ben", "u-chen"});
    refuse("u-ben");
    EXPECT_TRUE(video()) << "Chen may still come.";
    refuse("u-chen");
    ASSERT_TRUE(waitFor(isOver));

    ASSERT_TRUE(join());
    call({"u-ben", "u-chen"});
    refuse("u-ben");
    // Somebody has come, so the call must go on although Ben refused and Chen is silent.
    ASSERT_TRUE(addPeople(1));
    settle();
    EXPECT_FALSE(limit->isActive()) << "Whoever has come may go and come back.";
    // Taking the person off the list as well keeps people in step with the conference, on which
    // the count in addPeople() rests.
    service.run([&](State& state) { removeMeetingPerson(state, people.takeLast()); });
    ASSERT_TRUE(waitFor([&] { return meetings->getDeviceIdListSort().size() == 1; }));
    refuse("u-ben");
    ASSERT_TRUE(limit->isActive()) << "Chen's client may be off.";
    // Restarting the timer with 0 makes it fire on the next turn of the event loop, in place of
    // waiting out the real limit.
    limit->start(0);
    ASSERT_TRUE(waitFor(isOver));

    ASSERT_TRUE(join());
    call({});
    // The camera is set to decline before it is called, so that its answer is certain. The empty
    // call above invites nobody and only sets the type.
    service.run([](State& state) {
        setRoomDevice(state, state.part<Devices>().all.at("e-pier").dialNumber, MeetingSdkH323CalloutStatus_Decline);
    });
    WqPerson camera;
    camera.setDevice("e-pier", "Pier 4 camera");
    emit meetings->sig_confControlAddParticipant("c-now", {camera}, {});
    EXPECT_TRUE(waitFor(isOver)) << "Equipment refuses as well.";
}

TEST_F(MeetingWindowTest, theNoticeOfItsEndTakesTheKeysOnlyFromWhoIsInIt)
{
    // Both windows are made active in turn, since the notice decides by the active window: over
    // the meeting it may take the keyboard, over the main panel it must not interrupt typing.
    for (const char* name : {"ConferenceMainWgt_dtk", "MainPanelWgt_dtk"}) {
        QWidget* const window = shown(name);
        window->activateWindow();
        ASSERT_TRUE(waitFor([&] { return window->isActiveWindow(); })) << name;
        client->workflow().slot_onCommonResultMsgbox(QORCLOUD::CONFNOTIFY::CONF_EVENT_REASON, "Over");
        auto* const notice = shown<WqMsgBox>();
        ASSERT_TRUE(notice) << name;
        const bool takesKeys = !notice->windowFlags().testFlag(Qt::WindowDoesNotAcceptFocus);
        EXPECT_EQ(takesKeys, window->inherits("ConferenceMainWgt_dtk")) << name;
        notice->close();
    }
}

TEST_F(MeetingWindowTest, aShareEndsWithItsBarAlsoUnderTheHostsQuestion)
{
    button("tbtnShare")->click();
    ASSERT_TRUE(waitFor([] { return shown("ConfDesktopShareWgt"); }));
    emit meetings->sig_hostRequestStartAudio();
    ASSERT_TRUE(shown<WqMsgBox>());
    // The host's question must not be modal, or it would block the share's bar and with it the way
    // to end the share.
    EXPECT_FALSE(QApplication::activeModalWidget());

    QCloseEvent closing;
    // A close that comes from the window system is spontaneous, unlike one from close(). notify()
    // is called directly because sendEvent() would clear that mark.
    QSpontaneKeyEvent::setSpontaneous(&closing);
    qApp->notify(shown("ConfDesktopShareWgt"), &closing);
    EXPECT_EQ(button("tbtnShare")->text(), "Share Screen");
}

TEST_F(MeetingWindowTest, aShareThatTheMeetingServiceRefusesIsOver)
{
    const QSignalSpy changes(meetings, &WqConfCtrl::sig_onConfContentChange);
    // The refusal waits for the request that the click below sets off. The client has to withdraw
    // a share that it may have begun already.
    service.refuseNext("meeting.set", "NO_PERMISSION");
    button("tbtnShare")->click();
    ASSERT_TRUE(waitFor([&] { return !changes.isEmpty(); }));
    EXPECT_FALSE(shown("ConfDesktopShareWgt"));
    EXPECT_EQ(button("tbtnShare")->text(), "Share Screen");
}

TEST_F(MeetingWindowTest, duringAShareTheVideosLeaveTheParticipantsFree)
{
    emit meetings->sig_onConfContentChange(true, "somebody");
    // The mouse brings up the bar during a share; without it the button for the participants could
    // not be found.
    emit meetings->sig_onConfRenderMouseMove();
    button("tbtnConfMgr")->click();
    // Both are compared in screen coordinates, as they may belong to different windows during a
    // share.
    const auto placeOf = [](const QWidget* part) { return QRect(part->mapToGlobal({}), part->size()); };
    EXPECT_TRUE(waitFor([&] { return !placeOf(video()).intersects(placeOf(shown<ConfControlSideWgt>())); }));

    // internalWinId() only reads the native handle, where winId() could create one and so spoil
    // the comparison.
    const WId floating = video()->internalWinId();
    emit meetings->sig_onConfContentChange(false, "somebody");
    EXPECT_FALSE(video()->isWindow());
    EXPECT_NE(video()->internalWinId(), floating) << "The desktop may not have let go of that one yet.";
}

TEST_F(MeetingWindowTest, anothersShareLeavesTheKeysToWhoWritesElsewhere)
{
    // A window of the test's own stands in for another one in which the user is typing.
    QLineEdit note;
    note.show();
    note.activateWindow();
    ASSERT_TRUE(waitFor([&] { return note.isActiveWindow(); }));
    emit meetings->sig_onConfContentChange(true, "somebody");
    settle();
    EXPECT_TRUE(note.isActiveWindow());
    auto* frame = shown<ConferenceMainWgt_dtk>();
    EXPECT_FALSE(frame->isFullScreen());
    // As long as the frame isn't active, the videos stay away too; they appear once the user turns
    // to it.
    EXPECT_FALSE(video());
    frame->activateWindow();
    EXPECT_TRUE(waitFor([] { return video(); }));
}

TEST_F(MeetingWindowTest, theKeysReachTheBarOfAFullScreen)
{
    // The pointer is fetched while the bar is visible, because button() finds nothing once it has
    // hidden.
    const QPushButton* microphone = button("tbtnMicphone");
    ASSERT_TRUE(waitFor([&] { return microphone->text() == "Unmute"; }));
    emit meetings->sig_onConfRenderDoubleClick();
    // Neither key may bring up the bar or switch the microphone unseen. Tab is the one that shows
    // it and puts the focus on the microphone, so the next Space acts on something the user can
    // see.
    strike(Qt::Key_Space);
    strike(Qt::Key_Backtab);
    EXPECT_FALSE(microphone->isVisible());
    strike(Qt::Key_Tab);
    EXPECT_TRUE(microphone->isVisible());
    EXPECT_EQ(microphone->window()->focusWidget(), microphone);
    strike(Qt::Key_Space);
    EXPECT_TRUE(waitFor([&] { return microphone->text() == "Mute"; })); // The bar may be gone by then.
}

TEST_F(MeetingWindowTest, inFullScreenASearchGoesOnAfterTheBarHasComeBack)
{
    emit meetings->sig_onConfRenderDoubleClick();
    emit meetings->sig_onConfRenderMouseMove();
    button("tbtnConfMgr")->click();
    auto* search = shown<QLineEdit>("confControlSearchLet");
    search->activateWindow();
    search->setFocus();
    // The bar hides by itself after a while, and the search stays behind as the active window.
    EXPECT_TRUE(waitFor([] { return !button("tbtnConfMgr"); }));

    emit meetings->sig_onConfRenderMouseMove();
    EXPECT_TRUE(button("tbtnConfMgr"));
    // The returning bar takes the activation away from the search, so a key would now arrive at
    // the main widget. That has to hand on both the letter and the keyboard.
    EXPECT_TRUE(waitFor([&] { return !search->isActiveWindow(); }));
    strike(Qt::Key_A, "a");
    EXPECT_EQ(search->text(), "a");
    EXPECT_TRUE(waitFor([&] { return search->isActiveWindow(); }));
}

TEST_F(MeetingWindowTest, whoDialsFetchesTheOwnersPictureOnce)
{
    emit meetings->sig_hangup();
    ASSERT_TRUE(waitFor([] { return !video(); }));
    // Requests left over from the first call have to end before the record is cleared, or they
    // would be counted below.
    letRequestsEnd();
    service.forgetReceived();
    meetings->setJoinWay(JoinWay::Number);
    ASSERT_TRUE(join() && addPeople(3));
    letRequestsEnd();
    // Joining and three arrivals each give cause to look at the owner again, but the picture may
    // be requested only once.
    EXPECT_EQ(service.received("/users.getAvatar").size(), 1U);
}

TEST_F(MeetingWindowTest, aListThatIsOlderThanAReportDoesNotUndoIt)
{
    ASSERT_TRUE(addPeople(1));
    button("tbtnConfMgr")->click();
    auto* list = shown<ConfControlListView>();
    WqUserList older;
    for (const WqUserPointer& person : list->getPersonList()) {
        // The people themselves are copied, not the shared pointers, so the list keeps the state
        // from before P1 became co-host.
        older << *person;
    }
    const QSignalSpy reports(meetings, &WqConfCtrl::sig_onConfmgrParticipantChange);
    service.run([&](State& state) { controlMeetingPerson(state, "makeCoHost", people[0]); });
    ASSERT_TRUE(waitFor([&] { return !reports.isEmpty(); }));

    WqConfChange answer;
    answer.setConfId("c-now");
    // This plays the late answer to a request made before the report. P1 is the last in the list
    // and has to stay co-host.
    emit meetings->sig_onEndpoints(answer, older);
    EXPECT_TRUE(list->getPersonList().last()->getIsCohost());
}

TEST_F(MeetingWindowTest, theFrameGoesWhileThePasscodeIsAskedForAndComesBackWithIt)
{
    emit meetings->sig_hangup();
    ASSERT_TRUE(waitFor([] { return !video(); }));
    const QString guarded = planNow(service, "c-bens", "u-ben", {{"passcode", "864209"}});
    emit meetings->sig_confBeginJoin(conferenceByNumber(guarded, {}));
    // Both conditions are needed: the field for the passcode is there and the frame has gone. It
    // must not wait behind the question.
    ASSERT_TRUE(waitFor([] { return shown<QLineEdit>("pwdLet") && !shown<ConferenceMainWgt_dtk>(); }));

    shown<QLineEdit>("pwdLet")->setText("864209");
    press(shown<QLineEdit>("pwdLet"), Qt::Key_Return);
    ASSERT_TRUE(waitFor([] { return video() && button("tbtnConfMgr")->isEnabled(); }));
    EXPECT_TRUE(shown<ConferenceMainWgt_dtk>()->windowTitle().contains(guarded));
}

TEST_F(MeetingWindowTest, theFrameGoesWithAnAttemptThatConflictsAndComesBackWithOk)
{
    emit meetings->sig_hangup();
    ASSERT_TRUE(waitFor([] { return !video(); }));
    const QString bens = planNow(service, "c-bens", "u-ben");
    // The fixture's own join has sent such a request already, so only a rise in the number proves
    // that the new one has arrived.
    const std::size_t before = service.received("INVITE").size();
    // Left without an answer, the attempt stays open until the test sends its own.
    service.ignoreNext("INVITE");
    emit meetings->sig_confBeginJoin(conferenceByNumber(bens, {}));
    ASSERT_TRUE(waitFor([&] { return service.received("INVITE").size() > before; }));
    json refusal = service.received("INVITE").back().body;
    // The request serves as the template for its refusal: only the start line is replaced, so
    // whatever else identifies the call still matches. The body may come wrapped in an array.
    refusal = refusal.is_array() ? refusal[0] : refusal;
    refusal["startLine"] = {{"command", "ERROR"}, {"statusCode", {{"message", "CONFERENCE_ADHOC_CONFLICT"}}}};
    service.run([&](State& state) {
        tellDevice(state, QString(appContext()->myDeviceId).toStdString(), "callmaster_event", refusal);
    });
    ASSERT_TRUE(waitFor([] { return shown<WqMessageBox>() && !shown<ConferenceMainWgt_dtk>(); }));

    appContext()->setQuickJoinData({}); // As after a call that he takes meanwhile.
    // The last button is OK here. The second attempt has to remember Ben's conference by itself,
    // as the data for joining was emptied just before.
    shown<WqMessageBox>()->findChildren<QAbstractButton*>().last()->click();
    ASSERT_TRUE(waitFor([] { return video() && button("tbtnConfMgr")->isEnabled(); }));
    EXPECT_TRUE(shown<ConferenceMainWgt_dtk>()->windowTitle().contains(bens));
}

TEST_F(MeetingWindowTest, whoComesBeforeTheHostWaitsForHim)
{
    emit meetings->sig_hangup();
    ASSERT_TRUE(waitFor([] { return !video(); }));
    const QString later = planNow(service, "c-bens", "u-ben", {{"joinBeforeHost", false}});
    emit meetings->sig_confBeginJoin(conferenceByNumber(later, {}));
    // The service counts Anna as present already, while the client shows the waiting page instead
    // of the videos.
    ASSERT_TRUE(waitFor([&] { return shown("waitPage") && isInConference(service, "c-bens", "u-anna"); }));
    emit meetings->sig_onConfRenderDoubleClick();
    strike(Qt::Key_Tab);
    // Tab would bring up the bar in a meeting; while waiting there is no microphone to offer. The
    // second double click leaves the full screen again.
    EXPECT_FALSE(button("tbtnMicphone"));
    emit meetings->sig_onConfRenderDoubleClick();

    // Ben comes as host, which is what ends the waiting, without any action by Anna.
    service.run([&](State& state) { addMeetingPerson(state, later.toLongLong(), "Ben", true); });
    EXPECT_TRUE(waitFor([] { return video() && button("tbtnConfMgr")->isEnabled(); }));
}
