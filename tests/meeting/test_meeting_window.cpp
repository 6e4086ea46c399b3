/*
 * Drives the meeting window and its devices through a real SDK that talks to a local service, with
 * simulated devices in place of a microphone, loudspeaker and camera. A fixture signs the SDK in
 * and puts the front end over it; tests then press buttons or call the SDK, and change the meeting
 * at the service through its run function. Answers come back through the event loop, so most
 * checks poll until they hold instead of looking once. The simulated devices count how many of
 * them are open, which is how tests see that one was let go. The last tests need neither service
 * nor SDK.
 */
#include "audiopanel.h"
#include "cameraview.h"
#include "localservice.h"
#include "media.h"
#include "meetingfrontend.h"
#include "meetings.h"
#include "meetingwindow.h"
#include "sdkcore.h"
#include "state.h"

#include <cmath>
#include <gmock/gmock.h>
#include <QApplication>
#include <QBuffer>
#include <QLineEdit>
#include <QScreen>
#include <QTest>
#include <QTimer>
#include <QVideoSurfaceFormat>

namespace {

constexpr std::int64_t NUMBER = 987654321;

/// However slow the machine is.
bool waitFor(const std::function<bool()>& holds)
{
    // Events are handled between the checks, so timers and connections go on meanwhile. It returns
    // as soon as the condition holds; only a failing wait costs the full 30 seconds.
    return QTest::qWaitFor(holds, 30'000);
}

/// A microphone that hears a tone, a loudspeaker that keeps what it plays, and a camera that sees green.
class Laboratory : public Media
{
public:
    std::vector<MeetingSdkDeviceInfo> devices(MeetingSdkDeviceKind kind) override
    {
        if (kind == MeetingSdkDeviceKind_Microphone && !hasMicrophone) {
            return {};
        }
        // The kind is the index, so the order of these names must follow the values of the
        // enumeration.
        const char* const names[] = {"speaker", "microphone", "camera"};
        return {{names[kind], names[kind], true}};
    }

    Running record(const QString&, QIODevice& listener) override
    {
        // Each tick writes 160 samples, ten whole periods of 16, so one block joins the next
        // without a jump. The listener is held by reference and must outlive the returned Running.
        return repeat([&listener] {
            Sound::Samples sound(160);
            for (int i = 0; i < sound.size(); ++i) {
                // At i = 4 the sine is 1, so the peak is 8000, from which the playback test
                // derives its expected loudness.
                sound[i] = qint16(8000 * std::sin(i * 2 * M_PI / 16));
            }
            listener.write(reinterpret_cast<const char*>(sound.constData()), sound.size() * 2);
        });
    }

    /// Faster than life.
    Running play(const QString&, QIODevice& source) override
    {
        // A tick takes up to 3200 bytes, which are 1600 samples. A source that has run dry adds
        // nothing.
        return repeat([this, &source] { played += source.read(3200); });
    }

    Running film(const QString&, const QSize& size, QAbstractVideoSurface& screen) override
    {
        // The picture is 64 by 40 whatever is asked for; only the wanted height is kept, for the
        // tests of the resolution.
        lines = size.height();
        return repeat([&screen] {
            QImage green(64, 40, QImage::Format_RGB32);
            green.fill(Qt::green);
            screen.present(QVideoFrame(green));
        });
    }

    /// How loud the loudest sample was that has been played.
    int loudest() const
    {
        // This finds the highest value, not the greatest distance from zero, which is enough for a
        // tone that swings equally both ways. The check for emptiness matters, since there would
        // be no element to dereference.
        const auto* samples = reinterpret_cast<const qint16*>(played.constData());
        return played.isEmpty() ? 0 : *std::max_element(samples, samples + played.size() / 2);
    }

    // Changing this tells nobody. A test has to emit changed() or replace the SDK's list itself.
    bool hasMicrophone = true;
    bool isTaken = false; ///< no device opens
    // Devices open now: repeat() raises it and the end of the timer lowers it.
    int running = 0;
    int lines = 0; ///< that the camera was last asked for
    QByteArray played;

private:
    // The returned Running owns the timer, so dropping it closes the device. The work isn't done
    // within this call but from the event loop, about every millisecond.
    Running repeat(const std::function<void()>& work)
    {
        // Null says that the device could not be opened. Those that run already are not affected
        // by the flag.
        if (isTaken) {
            return nullptr;
        }
        auto timer = std::make_unique<QTimer>();
        QObject::connect(timer.get(), &QTimer::timeout, work);
        // This touches the Laboratory when a Running is dropped, so the Laboratory has to live
        // longer than all it has handed out.
        QObject::connect(timer.get(), &QObject::destroyed, [this] { --running; });
        ++running;
        timer->start(1);
        return timer;
    }
};

// Every test gets its own service, SDK, devices and front end, signed in but in no meeting yet;
// only the application is shared.
class MeetingWindowTest : public testing::Test
{
protected:
    static void SetUpTestSuite()
    {
        // This function runs once for each suite, and the derived fixture is a suite of its own.
        // Being static, the application is made only the first time. It refers to the count and
        // the arguments for as long as it lives, so these are static too.
        static int count = 1;
        static char name[] = "test_meeting_window";
        static char* arguments[] = {name, nullptr};
        // Left to the end of the process, since the offscreen platform leaks its screen when it is taken down.
        static const auto* application = new QApplication(count, arguments);
        Q_UNUSED(application)
    }

    MeetingWindowTest()
    {
        // The SDK must be initialised and know the local service before the sign-in below, which
        // goes there.
        sdk.initSDKWithParams({"", false, false, "en"});
        sdk.setMeetingSdkDomain(service.address());
        std::string token;
        MeetingAccount account;
        // The lambda fills local variables that are read right afterwards, so this relies on run()
        // returning only when the lambda is done.
        service.run([&](State& state) {
            token = meetingToken(state);
            account = meetingAccount(state, "u-anna");
        });
        sdk.getAuthService()->sdkAuth({token});
        sdk.getAuthService()->login(account.user, account.password, false);
    }
    // Stopping here, before any member is destroyed, lets the SDK end while the front end, the
    // devices and the service still exist.
    ~MeetingWindowTest() override { sdk.stop(); }

    // Returns once a window is visible, which may still be one that waits for the host. A failed
    // assertion leaves only this function, not the test that called it.
    void join()
    {
        MeetingSdkJoinMeetingElements elements;
        elements.userType = MeetingSdkUserType_Login;
        elements.meetingNumber = NUMBER;
        elements.displayName = "Anna Berg";
        sdk.getMeetingService()->joinMeeting(elements);
        ASSERT_TRUE(waitFor([] { return window(); }));
    }

    // The "Mute" button is the sign that the user is in the meeting with his microphone on; join()
    // alone doesn't promise that.
    void enter()
    {
        join();
        ASSERT_TRUE(waitForButton("Mute"));
    }

    /// As the program does at each entry.
    void takeWindow()
    {
        // The handle is dropped on return. The tests call this for what the request does to the
        // window, not for the handle.
        std::shared_ptr<MeetingSdkWindow> handle;
        sdk.getMeetingService()->getMeetingUIController()->showMeetingComponent(MeetingSdkMeetingComponent_Window,
                                                                                &handle, true, false, {});
    }

    static MeetingWindow* window()
    {
        // Hidden windows are passed over, so null means that the user sees no meeting window,
        // whether or not an object is left.
        for (QWidget* widget : QApplication::topLevelWidgets()) {
            if (auto* found = qobject_cast<MeetingWindow*>(widget); found && found->isVisible()) {
                return found;
            }
        }
        return nullptr;
    }

    /// A visible button by its name.
    static QAbstractButton* button(const QString& name)
    {
        // Looking at the accessible name too finds buttons that show only an image. Hidden ones
        // don't count. There must be a window, since it is dereferenced unchecked.
        for (auto* found : window()->findChildren<QAbstractButton*>()) {
            if (found->isVisible() && (found->text() == name || found->accessibleName() == name)) {
                return found;
            }
        }
        return nullptr;
    }

    static bool waitForButton(const QString& name)
    {
        return waitFor([&] { return button(name) != nullptr; });
    }

    static bool shows(const QString& text)
    {
        return waitFor([&] {
            for (const auto* label : window()->findChildren<QLabel*>()) {
                // The label has to be plain text, or a name with markup in it would be drawn as
                // markup and this check would not notice.
                if (label->isVisible() && label->text().contains(text) && label->textFormat() == Qt::PlainText) {
                    return true;
                }
            }
            return false;
        });
    }

    // The order matters: members are destroyed from the last to the first, so the front end goes
    // before the devices and the SDK it was given, and the service goes last.
    LocalService service;
    SdkCore sdk;
    Laboratory laboratory;
    MeetingFrontEnd frontEnd{sdk, {}, laboratory};
};

TEST_F(MeetingWindowTest, theNoticeOfPeopleWhoWaitGrowsWithThem)
{
    const Look::Style style;
    MeetingNotices notices(sdk, style);
    notices.show();
    MeetingSdkWindowState state;
    // Starting from 0, the first pass asks only for some width and the second for more than the
    // first.
    int width = 0;
    for (int people = 1; people <= 2; ++people) {
        // Everybody has the same name, so a greater width comes from the number of people and not
        // from a longer name.
        state.waitingRoom.emplace_back().userName = "Ben";
        notices.refresh(state, {}, {});
        EXPECT_GT(notices.sizeHint().width(), width) << people;
        width = notices.sizeHint().width();
    }
}

TEST_F(MeetingWindowTest, givenContainersItDrawsThereAndOpensNoWindow)
{
    auto frame = std::make_unique<QWidget>();
    frame->resize(900, 600);
    auto* video = new QWidget(frame.get());
    video->setGeometry(0, 0, 900, 360);
    auto* share = new QWidget(frame.get());
    share->setGeometry(0, 360, 900, 240);
    frame->show();
    auto& ui = *sdk.getMeetingService()->getMeetingUIController();
    // The containers are set before joining, so that the meeting finds them when it begins.
    ui.setVideoContainer(0, reinterpret_cast<void*>(video->winId()));
    ui.setShareContainer(0, reinterpret_cast<void*>(share->winId()));
    MeetingSdkJoinMeetingElements elements;
    elements.userType = MeetingSdkUserType_Login;
    elements.meetingNumber = NUMBER;
    elements.displayName = "Anna Berg";
    service.run([](State& state) { planMeeting(state, {NUMBER, "", "u-anna", false, true}); });
    // The fixture's join() can't be used, since it waits for the window that must not appear here.
    sdk.getMeetingService()->joinMeeting(elements);
    auto& people = *sdk.getMeetingService()->getMeetingActionController();
    ASSERT_TRUE(waitFor([&] { return people.getMyself().has_value(); }));

    // Ben is written straight into the service's state, while Gus comes through a second SDK and
    // isn't among the participants until he is let in.
    SdkCore guest;
    guest.initSDKWithParams({});
    guest.setMeetingSdkDomain(service.address());
    std::string token;
    std::uint32_t ben = 0;
    service.run([&](State& state) {
        token = meetingToken(state);
        ben = addMeetingPerson(state, NUMBER, "Ben Okafor");
        setMeetingPerson(state, ben, "sharing", true);
    });
    guest.getAuthService()->sdkAuth({token});
    elements.userType = MeetingSdkUserType_WithoutLogin;
    elements.displayName = "Gus";
    guest.getMeetingService()->joinMeeting(elements);
    // Three tiles are asked for, but nobody has the number ben + 1000, so only two are expected
    // below.
    ui.setVideoTiles(0, {{MeetingSdkTile::ACTIVE_SPEAKER, {0, 0, 640, 360}},
                         {people.getMyself()->userID, {640, 100, 256, 144}},
                         {ben + 1000, {640, 250, 160, 90}}});
    QPushButton* letIn = nullptr;
    // The condition also stores the button it finds, for use after the wait.
    ASSERT_TRUE(waitFor([&] { return (letIn = video->findChild<QPushButton*>()) && letIn->isVisible(); }));
    const auto tileAt = [video](const QRect& place) {
        const auto tiles = video->findChildren<ParticipantTile*>();
        const auto found =
            std::find_if(tiles.begin(), tiles.end(), [&](auto* tile) { return tile->geometry() == place; });
        return found == tiles.end() ? QString() : (*found)->accessibleName();
    };
    // The own tile covers x from 640 and is 256 wide, so 768 is its middle; 150 is 50 below its
    // top.
    EXPECT_TRUE(waitFor([&] { return video->grab().toImage().pixelColor(768, 150) == Qt::green; }));
    EXPECT_TRUE(waitFor([&] { return tileAt({0, 0, 640, 360}) == "Anna Berg (you)"; })); // she is heard
    EXPECT_EQ(video->findChildren<ParticipantTile*>().size(), 2);
    EXPECT_TRUE(share->findChild<QLabel*>()->text().startsWith("Ben Okafor is sharing"));
    // click() would work even on a covered button, so this checks first that no tile lies over its
    // centre and would catch a real click.
    EXPECT_EQ(video->childAt(letIn->mapTo(video, letIn->rect().center())), letIn);
    letIn->click();
    // Anna, Ben and now Gus.
    EXPECT_TRUE(waitFor([&] { return people.getParticipantsList().size() == 3; }));
    guest.stop();

    // The containers vanish under a running meeting, which has to go on: that Gus has left still
    // arrives below.
    frame.reset(); // before the meeting has ended
    ui.setVideoContainer(0, nullptr);
    EXPECT_TRUE(waitFor([&] { return people.getParticipantsList().size() == 2; }));
    EXPECT_EQ(window(), nullptr);
    sdk.getMeetingService()->leaveMeetingWithCmd(MeetingSdkLeaveMeetingCmd_Leave);
    EXPECT_TRUE(waitFor([&] { return laboratory.running == 0; }));
    enter(); // the next one has its window again
}

TEST_F(MeetingWindowTest, aDeviceThatFailsIsOffAndIsTriedAgain)
{
    enter();
    button("Mute")->click();
    button("Stop video")->click();
    // Both devices must be closed first, since isTaken only keeps new ones from opening.
    ASSERT_TRUE(waitFor([&] { return laboratory.running == 0; }));
    laboratory.isTaken = true;
    for (const auto& [name, why] :
         {std::pair("Unmute", "The microphone could not"), {"Start video", "The camera could not"}}) {
        button(name)->click();
        EXPECT_TRUE(shows(why));
        // After the refusal the button has its old name again, so the user can press it once more.
        ASSERT_TRUE(waitForButton(name));
    }
    laboratory.isTaken = false;
    button("Unmute")->click();
    button("Start video")->click();
    EXPECT_TRUE(waitFor([&] { return laboratory.running == 2; }));
}

TEST_F(MeetingWindowTest, buttonsDoWhatTheySay)
{
    enter();
    // Asks anew at each call and returns a copy, so every check sees the present state. It may be
    // called only in a meeting, where getMyself() has a value.
    const auto self = [this] { return *sdk.getMeetingService()->getMeetingActionController()->getMyself(); };
    QTest::mouseClick(button("Mute"), Qt::LeftButton);
    EXPECT_EQ(window()->focusWidget(), window()) << "the next blank would take it back";
    ASSERT_TRUE(waitForButton("Unmute"));
    EXPECT_TRUE(self().isAudioMuted());
    laboratory.hasMicrophone = false;
    sdk.getWindowService()->setDevices(MeetingSdkDeviceKind_Microphone,
                                       {}); // It is looked up only when one comes or goes.
    button("Unmute")->click();
    EXPECT_TRUE(shows("No microphone"));
    EXPECT_TRUE(self().isAudioMuted());
    button("Stop video")->click();
    ASSERT_TRUE(waitForButton("Start video"));
    EXPECT_FALSE(self().isVideoOn());
    button("Share")->click();
    ASSERT_TRUE(waitForButton("Stop sharing"));
    EXPECT_TRUE(shows("You are sharing"));
    button("Stop sharing")->click();
    ASSERT_TRUE(waitForButton("Share"));

    service.run([](State& state) {
        // The name contains markup on purpose: shows() accepts it only where it appears letter by
        // letter.
        const std::uint32_t ben = addMeetingPerson(state, NUMBER, "<b>Ben</b>", true);
        setMeetingPerson(state, ben, "sharing", true);
    });
    EXPECT_TRUE(shows("<b>Ben</b> is host"));
    EXPECT_TRUE(shows("<b>Ben</b> is sharing the screen"));
    button("Share")->click();
    EXPECT_TRUE(shows("Somebody else is sharing"));

    button("Leave")->click();
    EXPECT_TRUE(waitFor([] { return !window(); }));
}

/// As a wireless one, which has no file.
TEST_F(MeetingWindowTest, microphoneOfTheSoundServerIsNoticed)
{
    laboratory.hasMicrophone = false;
    join();
    // The setting can still be null at this point, so it is awaited before it is dereferenced.
    ASSERT_TRUE(waitFor([this] { return sdk.getSettingService()->getAudioSetting(); }));
    const auto& audio = *sdk.getSettingService()->getAudioSetting();
    EXPECT_TRUE(audio.getAudioDeviceList(true).empty());
    laboratory.hasMicrophone = true;
    // Only the signal brings the SDK's list up to date; without it the new microphone would go
    // unnoticed.
    emit laboratory.changed();
    EXPECT_TRUE(waitFor([&] { return !audio.getAudioDeviceList(true).empty(); }));
}

/// Else the next call could begin in the middle of a meeting's end.
TEST_F(MeetingWindowTest, closingAMicrophoneRunsNothingThatWaits)
{
    QBuffer sound;
    sound.open(QIODevice::WriteOnly);
    // This one test opens a real device, so the machine needs a microphone, if only a virtual one.
    const auto microphones = Media::real().devices(MeetingSdkDeviceKind_Microphone);
    ASSERT_FALSE(microphones.empty());
    Media::Running running = Media::real().record(QString::fromStdString(microphones[0].getDeviceID()), sound);
    ASSERT_TRUE(running);
    bool hasBegun = false;
    // A timer of 0 fires as soon as events are handled. Had reset() run an event loop inside, the
    // flag would be set right after it. The last line proves that the timer was really waiting.
    QTimer::singleShot(0, [&] { hasBegun = true; });
    running.reset();
    EXPECT_FALSE(hasBegun);
    EXPECT_TRUE(waitFor([&] { return hasBegun; }));
}

/// "Continue without sound" would leave his microphone on.
TEST_F(MeetingWindowTest, whoIsHeardIsNotAskedWhetherHeWantsToBe)
{
    const auto isAsked = [] {
        const auto windows = QApplication::topLevelWidgets();
        return std::any_of(windows.begin(), windows.end(), [](const QWidget* window) {
            return window->isVisible() && qobject_cast<const AudioPanel*>(window);
        });
    };
    const auto ask = [this] {
        sdk.getMeetingService()->getMeetingUIController()->showMeetingComponent(MeetingSdkMeetingComponent_Audio,
                                                                                nullptr, true, true, {});
    };
    enter();
    ask();
    // No wait is needed: as the check after the second ask() shows, the panel is there as soon as
    // the call returns, so its absence here means something.
    EXPECT_FALSE(isAsked());
    button("Mute")->click();
    ASSERT_TRUE(waitForButton("Unmute"));
    ask();
    EXPECT_TRUE(isAsked());
    // Unmuting answers the question, so the panel goes by itself. From then on ask() opens
    // nothing, though he is muted again.
    button("Unmute")->click();
    EXPECT_TRUE(waitFor([&] { return !isAsked(); }));
    button("Mute")->click();
    ASSERT_TRUE(waitForButton("Unmute"));
    ask();
    EXPECT_FALSE(isAsked()) << "again, after a broken connection";
}

TEST_F(MeetingWindowTest, programTakesClicksOver)
{
    // Records the clicks in the order they come, so one comparison covers both their number and
    // their sequence.
    struct Program : MeetingSdkMeetingUIControllerDelegate
    {
        void onToolbarInviteButtonClick() override { clicks << "invite"; }
        void onClickLeaveMeeting(std::uint32_t) override { clicks << "leave"; }
        QStringList clicks;
    };
    const auto program = std::make_shared<Program>();
    auto& configuration = *sdk.getMeetingService()->getMeetingConfiguration();
    configuration.setHideMeetingInfoButtonOnVideo(true);
    // With the original actions off, a click only reaches the delegate. That is why the window
    // survives two leave requests below, until the program leaves by itself.
    configuration.setDisableToolbarInviteButtonClickOriginAction(true);
    configuration.setDisableToolbarLeaveButtonClickOriginAction(true);
    configuration.hideSDKButtons(true, MeetingSdkButtonType_Share);
    sdk.getMeetingService()->getMeetingUIController()->setDelegate(program);
    enter();
    EXPECT_FALSE(button("Share"));
    EXPECT_FALSE(button("Meeting information"));

    std::shared_ptr<MeetingSdkWindow> handle;
    sdk.getMeetingService()->getMeetingUIController()->showMeetingComponent(MeetingSdkMeetingComponent_Window, &handle,
                                                                            true, false, {});
    ASSERT_TRUE(handle);
    EXPECT_EQ(handle->contentFrame().width, window()->width());
    auto own = handle->addImageButton({5, 23, 23, 23}, "button_info", [&] { program->clicks << "information"; });
    // The button covers 23 by 23 points from (5, 23), so its centre is at (16, 34). The click goes
    // to whatever lies there, so a covered button would fail.
    QTest::mouseClick(window()->childAt(16, 34), Qt::LeftButton);
    button("Invite")->click();
    button("Leave")->click();
    window()->close();
    // "leave" stands twice, once for the button and once for closing the window, which asks the
    // program in the same way.
    const QStringList all{"information", "invite", "leave", "leave"};
    EXPECT_TRUE(waitFor([&] { return program->clicks == all; })) << program->clicks.join(' ').toStdString();
    EXPECT_TRUE(window()) << "the program hasn't left yet";
    own.reset();
    EXPECT_TRUE(waitFor([&] { return !button("Meeting information"); }));

    sdk.getMeetingService()->leaveMeetingWithCmd(MeetingSdkLeaveMeetingCmd_Leave);
    EXPECT_TRUE(waitFor([] { return !window(); }));
    // The program may keep its handle longer than the window lives; it then gets an empty frame.
    EXPECT_EQ(handle->contentFrame().width, 0);
}

TEST_F(MeetingWindowTest, comesForwardAtTheEntryAndStaysWhereItIsWhenTheConnectionComesBack)
{
    // The meeting is Ben's and he isn't there, so Anna has to wait for him.
    service.run([](State& state) { planMeeting(state, {NUMBER, "", "u-ben", true}); });
    join();
    ASSERT_TRUE(shows("Waiting for the host"));
    window()->showMinimized();
    service.dropConnections();
    // The order of the two calls counts: the break must be seen first, and only then that the
    // window waits again.
    ASSERT_TRUE(shows("The connection broke") && shows("Waiting for the host"));
    service.run([](State& state) { addMeetingPerson(state, NUMBER, "Ben Okafor", true); });
    ASSERT_TRUE(waitForButton("Mute"));
    // The first entry brings even a minimised window forward. The same call after the second break
    // must leave it minimised.
    takeWindow();
    EXPECT_FALSE(window()->isMinimized());

    window()->showMinimized();
    service.dropConnections();
    EXPECT_TRUE(shows("The connection broke"));
    takeWindow();
    EXPECT_TRUE(window()->isMinimized());
}

TEST_F(MeetingWindowTest, takesTheKeysAtTheEntryUnlessTheUserHasWaitedAndWritesElsewhere)
{
    QLineEdit note;
    // Brings the other window to the front and tells whether it has the keys, so that a test
    // doesn't go on without that.
    const auto write = [&] {
        note.show();
        note.activateWindow();
        return waitFor([&] { return note.isActiveWindow(); });
    };
    // Here nobody had to wait, so the entry takes the keys although the user is in another window.
    enter();
    ASSERT_TRUE(write());
    takeWindow();
    EXPECT_TRUE(waitFor([] { return window()->isActiveWindow(); }));
    sdk.getMeetingService()->leaveMeetingWithCmd(MeetingSdkLeaveMeetingCmd_Leave);
    ASSERT_TRUE(waitFor([] { return !window(); }));

    service.run([](State& state) { planMeeting(state, {NUMBER, "", "u-ben", true}); });
    join();
    ASSERT_TRUE(shows("Waiting for the host") && write());
    service.run([](State& state) { addMeetingPerson(state, NUMBER, "Ben Okafor", true); });
    ASSERT_TRUE(waitForButton("Mute"));
    takeWindow();
    // Nothing is meant to change, so there is nothing to wait for. Handling what is pending gives
    // a wrong activation the chance to show before the check.
    QCoreApplication::processEvents();
    EXPECT_TRUE(note.isActiveWindow());
}

TEST_F(MeetingWindowTest, showsTheOwnCamera)
{
    enter();
    // Anna is alone in the meeting, so the first tile found is hers.
    const auto* own = window()->findChild<ParticipantTile*>();
    const QPoint middle = own->rect().center();
    EXPECT_TRUE(waitFor([&] {
        // The whole window is drawn and the point mapped into it, so something that covers the
        // tile would be noticed.
        return own->window()->grab().toImage().pixelColor(own->mapTo(own->window(), middle)) == QColor(Qt::green);
    }));
}

// Tests the devices through the settings, at first outside a meeting, with the simulated devices
// of the base fixture.
class DeviceTestsTest : public MeetingWindowTest
{
protected:
    DeviceTestsTest()
    {
        // The settings are null until they are ready, and the helpers below dereference them
        // unchecked, so this wait has to come first.
        EXPECT_TRUE(waitFor([this] { return hasDevices(); }));
        audio().setDelegate(levels);
    }

    bool hasDevices()
    {
        const auto* video = sdk.getSettingService()->getVideoSetting();
        return video && !video->getCameraList().empty();
    }
    MeetingSdkSettingTestAudioHelper& audio()
    {
        return *sdk.getSettingService()->getAudioSetting()->getSettingMicrophoneTestHelper();
    }
    MeetingSdkSettingTestVideoHelper& video()
    {
        return *sdk.getSettingService()->getVideoSetting()->getSettingVideoTestHelper();
    }

    struct Levels : MeetingSdkSettingTestAudioDelegate
    {
        void onMicLevelChanged(unsigned level) override { microphone = level; }
        void onSpeakerLevelChanged(unsigned level) override
        {
            speaker = level;
            // The level is back at 0 when playing ends, so this remembers that there was sound in
            // between.
            wasHeard = wasHeard || level > 0;
        }
        unsigned microphone = 0;
        unsigned speaker = 0;
        bool wasHeard = false;
    };
    const std::shared_ptr<Levels> levels = std::make_shared<Levels>();
};

TEST_F(DeviceTestsTest, microphoneIsRecordedAndPlayed)
{
    EXPECT_EQ(audio().playMicRecording(), MeetingSdkError_Failed) << "nothing was recorded";
    EXPECT_EQ(audio().startMicRecording(""), MeetingSdkError_Success);
    EXPECT_TRUE(waitFor([this] { return levels->microphone > 50; }));
    EXPECT_EQ(audio().stopMicRecording(), MeetingSdkError_Success);
    EXPECT_TRUE(waitFor([this] { return levels->microphone == 0; }));
    EXPECT_EQ(laboratory.running, 0);

    EXPECT_EQ(audio().playMicRecording(), MeetingSdkError_Success);
    EXPECT_TRUE(waitFor([this] { return laboratory.running == 0; })) << "it ends by itself";
    EXPECT_TRUE(waitFor([this] { return levels->wasHeard && levels->speaker == 0; }));
    // The tone's peak of 8000 passes two volumes of 0.8, which gives 5120. The tolerance of 2 is
    // for rounding to whole samples.
    EXPECT_NEAR(laboratory.loudest(), 8000 * 0.8 * 0.8, 2) << "as loud as the two volumes say";
}

TEST_F(DeviceTestsTest, cameraIsShownInAWindowOfTheProgram)
{
    const auto shown = [](const QWidget& widget) {
        const auto* view = widget.windowHandle()->findChild<CameraView*>();
        // Reads from the screen what the view shows, at the middle of the 200 by 100 window.
        // Without a view or a picture the colour is invalid, so the comparison fails and the wait
        // goes on.
        const QImage picture = view ? view->screen()->grabWindow(view->winId()).toImage() : QImage();
        return picture.valid(100, 50) ? picture.pixelColor(100, 50) : QColor();
    };
    EXPECT_EQ(video().startPreview("", nullptr, {}), MeetingSdkError_InvalidParameter);
    auto widget = std::make_unique<QWidget>();
    widget->setUpdatesEnabled(false);
    widget->resize(200, 100);
    widget->show();
    // Kept as a bare value, so that it can be tried again when its window is gone; the preview has
    // to refuse it then.
    auto* const handle = reinterpret_cast<void*>(widget->winId());
    EXPECT_EQ(video().startPreview("", handle, {}), MeetingSdkError_Success);
    EXPECT_TRUE(waitFor([&] { return shown(*widget) == QColor(Qt::green); }));
    widget.reset();
    // Checked without a wait: the camera must be closed by the time the window's destruction is
    // over.
    EXPECT_EQ(laboratory.running, 0) << "nobody is filmed for a window that is gone";
    EXPECT_EQ(video().startPreview("", handle, {}), MeetingSdkError_InvalidParameter);
}

TEST_F(DeviceTestsTest, runningDevicesFollowTheOptions)
{
    auto* settings = sdk.getSettingService();
    QWidget widget;
    video().startPreview("", reinterpret_cast<void*>(widget.winId()), {});
    audio().startMicRecording("");
    ASSERT_TRUE(waitFor([this] { return levels->microphone > 0; }));
    // The tone stays the same, so a higher level later can only come from the automatic
    // adjustment.
    const unsigned plain = levels->microphone;
    EXPECT_EQ(laboratory.lines, 360);

    settings->getVideoSetting()->enableHDVideo(true);
    settings->getAudioSetting()->enableAutoAdjustMic(true);
    EXPECT_TRUE(waitFor([&] { return laboratory.lines == 720 && levels->microphone > plain; }));
    settings->getAudioSetting()->enableAutoAdjustMic(false);

    // Cleared so that 720 can't be left over from the preview but must come from a new request for
    // the camera.
    laboratory.lines = 0;
    enter();
    EXPECT_TRUE(waitFor([this] { return laboratory.lines == 720; })) << "the meeting's camera too";
    settings->getVideoSetting()->enableHDVideo(false);
    EXPECT_TRUE(waitFor([this] { return laboratory.lines == 360; }));
}

TEST_F(DeviceTestsTest, endWithTheMeetingAndWithTheSdk)
{
    QWidget widget;
    auto* const handle = reinterpret_cast<void*>(widget.winId());
    // Only the preview's result is returned; those of the two sound tests are dropped.
    const auto startAll = [&] {
        audio().startMicRecording("");
        audio().startSpeakerTone("");
        return video().startPreview("", handle, {});
    };
    EXPECT_EQ(startAll(), MeetingSdkError_Success);
    // Microphone, loudspeaker and camera, all opened within the calls and so counted at once.
    EXPECT_EQ(laboratory.running, 3);
    EXPECT_TRUE(waitFor([this] { return levels->microphone > 0; }));
    enter();
    EXPECT_TRUE(waitFor([this] { return laboratory.running == 2; })) << "the meeting's microphone and camera";
    EXPECT_EQ(audio().playMicRecording(), MeetingSdkError_Failed) << "the recording is forgotten";
    EXPECT_EQ(startAll(), MeetingSdkError_InMeeting) << "the camera is the meeting's";
    // The fixture's destructor stops the SDK once more, so a second stop() has to do no harm.
    sdk.stop();
    EXPECT_TRUE(waitFor([this] { return laboratory.running == 0; }));
}

TEST(MeetingMicrophone, tellsSpeechFromSilence)
{
    Laboratory laboratory;
    Microphone microphone(laboratory);
    // No real level is negative, so a 0 after the silence proves that it was reported.
    double level = -1;
    QVector<bool> talking;
    QObject::connect(&microphone, &Microphone::levelChanged, [&](double now) { level = now; });
    QObject::connect(&microphone, &Microphone::talkingChanged, [&](bool now) { talking << now; });
    QVector<qint16> sound(1600, 0);
    const auto hear = [&] { microphone.write(reinterpret_cast<const char*>(sound.constData()), sound.size() * 2); };
    hear();
    EXPECT_EQ(level, 0);
    for (int i = 0; i < sound.size(); ++i) {
        sound[i] = qint16(8000 * std::sin(i * 0.2));
    }
    hear();
    // The peak of 8000 is only about a quarter of full scale, yet more than 0.5 is expected: the
    // level is not simply the share of the greatest amplitude.
    EXPECT_GT(level, 0.5);
    // Exactly one change: the silence before reported none.
    EXPECT_EQ(talking, QVector<bool>{true});
}

TEST(MeetingMicrophone, evensVoicesOut)
{
    Laboratory laboratory;
    Microphone microphone(laboratory);
    microphone.setAutoAdjust(true);
    int heard = 0;
    QObject::connect(&microphone, &Microphone::heard, [&](const Sound::Samples& sound) { heard = sound.first(); });
    const struct
    {
        const char* what;
        qint16 peak;
        int seconds;
        int result;
    } STEPS[] = {{"a quiet voice", 5000, 3, 16000},
                 {"the noise in a pause", 300, 3, 300},
                 {"a whisper", 1500, 3, 6000},
                 {"a sudden shout", -32768, 1, -16000}};
    for (const auto& step : STEPS) {
        // All samples are equal, so the first one of the last block heard shows the gain directly.
        const Sound::Samples second(Sound::RATE, step.peak);
        for (int i = 0; i < step.seconds; ++i) {
            microphone.write(reinterpret_cast<const char*>(second.constData()), second.size() * 2);
        }
        EXPECT_NEAR(heard, step.result, 1) << step.what;
    }
}

TEST(MeetingInitials, fitEveryName)
{
    // Names in letters give the first letter of the first and the last word, so "van" is skipped;
    // Chinese ones give their last two characters, and win over Latin ones beside them. Spaces
    // around a name don't count, an empty name gives nothing, and "Ё", two bytes in UTF-8, must
    // stay whole.
    const std::pair<const char*, const char*> cases[] = {{"Anna Berg", "AB"},  {" edith ", "E"},     {"陈晨", "陈晨"},
                                                         {"欧阳娜娜", "娜娜"}, {"Anna 陈", "陈"},    {"", ""},
                                                         {"Ёлка", "Ё"},        {"Jan van Dyk", "JD"}};
    for (const auto& [name, initials] : cases) {
        EXPECT_EQ(Look::initials(name).toStdString(), initials) << name;
    }
}

} // namespace
