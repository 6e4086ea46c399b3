/*
 * Checks what the engine shows on the desktop and does with cameras, microphones and speakers,
 * using a fake front end instead of real windows. Engine calls reach Desktop through the SDK's
 * window service, and Desktop writes down shown components and device tests as short texts. In the
 * other direction the tests move the mouse, click buttons and plug devices, then read the
 * resulting notes. The window service is shared by the whole process, so the fixture has to take
 * its front end and devices away again.
 */
#include "enginetest.h"

using testing::ElementsAre;
using testing::StartsWith;

namespace {

/// The desktop as the engine sees it: one screen, the meeting window on it, and a mouse.
class Desktop : public MeetingSdkFrontEnd
{
public:
    // Enters itself in the desktop's list for as long as it lives, so the list's size tells how
    // many buttons the engine still holds. The button keeps a plain reference, so the desktop must
    // outlive it.
    struct Button : MeetingSdkWindowButton
    {
        Button(Desktop& desktop, std::function<void()> click)
            : desktop(desktop)
            , click(std::move(click))
        {
            desktop.buttons.push_back(this);
        }
        ~Button() override { desktop.buttons.erase(std::find(desktop.buttons.begin(), desktop.buttons.end(), this)); }
        void setHidden(bool hidden) override { isHidden = hidden; }

        Desktop& desktop;
        std::function<void()> click;
        bool isHidden = false;
    };

    struct Window : MeetingSdkWindow
    {
        explicit Window(Desktop& desktop)
            : desktop(desktop)
        {
        }
        MeetingSdkRect contentFrame() const override { return {100, 100, 800, 600}; }
        std::shared_ptr<MeetingSdkWindowButton> addImageButton(const MeetingSdkRect&, const std::string&,
                                                               std::function<void()> onClick) override
        {
            return std::make_shared<Button>(desktop, std::move(onClick));
        }
        Desktop& desktop;
    };

    void reportsWaiting() override {}
    void stateChanged() override {}
    MeetingSdkError showComponent(MeetingSdkMeetingComponent component, std::shared_ptr<MeetingSdkWindow>* window, bool,
                                  bool, const MeetingSdkRect& frame) override
    {
        // A caller that passes a place for the window gets one and leaves no entry, which keeps
        // the meeting window out of the shown list. Other components are noted by number and
        // position.
        if (window) {
            *window = std::make_shared<Window>(*this);
        } else {
            shown.push_back(fmt::format("{} at {} {}", int(component), frame.x, frame.y));
        }
        return MeetingSdkError_Success;
    }
    MeetingSdkError startTest(const MeetingSdkDeviceTest& test) override
    {
        const MeetingSdkRect& frame = test.frame;
        const std::string place =
            test.window ? fmt::format(" at {} {} {} {}", frame.x, frame.y, frame.width, frame.height) : "";
        tests.push_back(fmt::format("{} with {}{}", int(test.kind), test.deviceID, place));
        return MeetingSdkError_Success;
    }
    MeetingSdkError stopTest(MeetingSdkDeviceTest::Kind kind) override
    {
        tests.push_back(fmt::format("{} ends", int(kind)));
        return MeetingSdkError_Success;
    }
    void endTests() override {}
    std::vector<MeetingSdkScreen> screens() const override { return {{1, {0, 0, 1920, 1080}}}; }
    MeetingSdkPoint mouseLocation() const override { return mouse; }

    // Starts inside the meeting window, which spans 100 to 900 across and 100 to 700 in height, so
    // the information button is visible at first.
    MeetingSdkPoint mouse{200, 300};
    std::vector<Button*> buttons;
    std::vector<std::string> shown;
    std::vector<std::string> tests;
};

class Window : public EngineTest
{
protected:
    Window() { MeetingSdk::sharedSDK()->getWindowService()->setFrontEnd(desktop); }
    ~Window() override
    {
        // The order matters. The engine goes first, so that it lets go of its buttons and does not
        // report the unplugging. Remaining reports are delivered while the front end is still
        // there, and it is removed after the check for leftover buttons.
        QORCLOUD::AVSDK_Factory::releaseInstance();
        for (const auto kind :
             {MeetingSdkDeviceKind_Camera, MeetingSdkDeviceKind_Microphone, MeetingSdkDeviceKind_Speaker}) {
            plug(kind, {});
        }
        MeetingSdk::sharedSDK()->deliverReports();
        EXPECT_TRUE(desktop->buttons.empty());
        MeetingSdk::sharedSDK()->getWindowService()->setFrontEnd(nullptr);
    }

    // Replaces the whole list of this kind, so a list without devices unplugs them all. The third
    // member of a device marks the selected one.
    static void plug(MeetingSdkDeviceKind kind, const std::vector<MeetingSdkDeviceInfo>& devices)
    {
        MeetingSdk::sharedSDK()->getWindowService()->setDevices(kind, devices);
    }

    const std::shared_ptr<Desktop> desktop = std::make_shared<Desktop>();
};

TEST_F(Window, informationButton)
{
    enter();
    ASSERT_EQ(desktop->buttons.size(), 1u);
    EXPECT_FALSE(desktop->buttons[0]->isHidden);
    desktop->mouse = {5, 5};
    EXPECT_TRUE(deliverUntil([this] { return desktop->buttons[0]->isHidden; })) << "the mouse is elsewhere";

    // Two clicks give one note, since the second comes after the panel option is switched off. The
    // mouse's y is turned over against the screen's height: 1080 - 130 = 950.
    desktop->mouse = {110, 130};
    desktop->buttons[0]->click();
    engine.setCustomUIOption(QORCLOUD::CustomUI_MeetingPanel, false);
    desktop->buttons[0]->click();
    EXPECT_THAT(notes.take(), ElementsAre(R"(onMeetinginfoButtonClick {"hostName":"Anna","xpos":110,"ypos":950})"));

    // Losing the connection removes the button, and coming back adds one new button, not a second
    // beside an old one.
    service.stop();
    expect("onCallReconnecting");
    EXPECT_TRUE(desktop->buttons.empty());
    service.start();
    expect("onCallConnected");
    EXPECT_EQ(desktop->buttons.size(), 1u);
    engine.leave();
    expect("onEndReason");
    EXPECT_TRUE(desktop->buttons.empty());
}

TEST_F(Window, partsOfTheWindow)
{
    engine.setCustomUIOption(QORCLOUD::CustomUI_InviteButton, false);
    enter();
    const MeetingSdkWindowState state = MeetingSdk::sharedSDK()->getWindowService()->state();
    EXPECT_TRUE(state.inviteButtonHidden);
    EXPECT_FALSE(state.shareButtonHidden);
    EXPECT_TRUE(state.leaveButtonReportsOnly);

    EXPECT_EQ(engine.showSettingDlg({100, 200, 50, 0}), 0);
    EXPECT_EQ(engine.getMeetingUiControlInterface()->backToConference(), 0);
    engine.leave();
    // With automatic audio off, the second entry shows component 1; the first entry had shown
    // nothing.
    engine.enableAutoJoinAudio(false);
    engine.join(std::to_string(NUMBER), "1234", "Anna");
    expect("onCallConnected");
    EXPECT_THAT(desktop->shown, ElementsAre("7 at 100 200", "0 at 0 0", "1 at 671.5 369.5"));
    engine.enableAutoJoinAudio(true);
}

TEST_F(Window, devices)
{
    using QORCLOUD::DeviceInfo;
    const auto names = [](const std::vector<DeviceInfo>& devices) {
        std::string text;
        for (const DeviceInfo& device : devices) {
            text += device.name + (device.selected ? "* " : " ");
        }
        return text;
    };
    // An arbitrary start value: before the sign-in getMicVol fails and must leave it untouched.
    float volume = 33;
    EXPECT_EQ(engine.getMicVol(volume), -1);
    EXPECT_EQ(volume, 33);
    EXPECT_TRUE(engine.getMicList().empty());

    authenticate();
    plug(MeetingSdkDeviceKind_Microphone, {{"m1", "Built-in", true}, {"m2", "Headset", false}});
    plug(MeetingSdkDeviceKind_Speaker, {{"s1", "Loudspeaker", true}});
    plug(MeetingSdkDeviceKind_Camera, {{"c1", "Front", true}, {"c2", "Desk", false}});
    MeetingSdk::sharedSDK()->deliverReports();
    notes.take();
    EXPECT_EQ(names(engine.getMicList()), "Built-in* Headset ");
    EXPECT_EQ(names(engine.getSpeakerList()), "Loudspeaker* ");

    std::string id = "m2";
    // This is not m2's name, yet m2 gets selected: the id decides.
    std::string name = "none";
    EXPECT_EQ(engine.selectMic(id, name), 0);
    EXPECT_EQ(names(engine.getMicList()), "Built-in Headset* ");
    id = "c2";
    EXPECT_EQ(engine.selectCamera(id), 0);
    EXPECT_EQ(names(engine.getCameraList()), "Front Desk* ");
    id = "gone";
    EXPECT_NE(engine.selectSpeaker(id, name), 0);

    // Volumes go from 0 to 100 but are kept in whole steps from 0 to 255. 50 becomes 127.5, is cut
    // to 127 and reads back as 127 * 100 / 255, about 49.8; both ends come back exactly.
    const std::pair<float, float> VOLUMES[] = {{100, 100}, {50, 127 * 100 / 255.f}, {0, 0}};
    for (auto [set, get] : VOLUMES) {
        EXPECT_EQ(engine.setSpeakerVol(set), 0);
        EXPECT_EQ(engine.getSpeakerVol(volume), 0);
        EXPECT_FLOAT_EQ(volume, get);
    }
    volume = 120;
    EXPECT_NE(engine.setMicVol(volume), 0);

    // The two settings get opposite values, so one written in place of the other would show.
    for (const bool isHd : {true, false}) {
        EXPECT_EQ(engine.enableHDVideo(isHd), 0);
        EXPECT_EQ(engine.enableAutoAdjustMic(!isHd), 0);
        EXPECT_EQ(engine.isHdVideoEnabled(), isHd);
        EXPECT_EQ(engine.isAutoAdjustMicEnabled(), !isHd);
    }

    plug(MeetingSdkDeviceKind_Camera, {});
    expect("onComputerCamDeviceChanged");
    EXPECT_THAT(notes.take(), ElementsAre(R"(OnSelectedAudioDeviceIsChanged {"result":0})",
                                          R"(onComputerCamDeviceChanged {"camera":false})"));
}

TEST_F(Window, devicesAreTriedOut)
{
    // Hides the fixture's member of the same name: in this test it is the window service.
    auto* service = MeetingSdk::sharedSDK()->getWindowService();
    plug(MeetingSdkDeviceKind_Microphone, {{"m1", "Built-in", true}, {"m2", "Headset", false}});
    plug(MeetingSdkDeviceKind_Speaker, {{"s1", "Loudspeaker", true}});
    plug(MeetingSdkDeviceKind_Camera, {{"c1", "Front", true}});
    EXPECT_EQ(engine.TestMicStartRecording("m2"), -1) << "not before the sign-in";
    authenticate();

    // Desktop only asks whether the parent's address is null, so any object will do.
    int window = 0;
    EXPECT_EQ(engine.TestMicStartRecording("m2"), 0);
    EXPECT_EQ(engine.TestMicPlayRecording(), 0);
    EXPECT_EQ(engine.TestMicStopPlayingRecording(), 0);
    EXPECT_EQ(engine.TestMicStopTesting(), 0);
    EXPECT_EQ(engine.TestSpeakerStartPlaying(""), 0);
    EXPECT_EQ(engine.TestSpeakerStopPlaying(), 0);
    // Right and bottom edges belong to the rectangle, so the second one below measures 109 - 10 +
    // 1 = 100 by 69 - 20 + 1 = 50, and this one with its -1 edges measures 0 by 0. The place shows
    // up with the next start, not here.
    EXPECT_EQ(engine.SetVideoPreviewParentWnd(&window, {0, 0, -1, -1}), 0);
    EXPECT_EQ(engine.StartSettingVideoPreview("c1"), 0);
    EXPECT_EQ(engine.StopSettingVideoPreview(), 0);
    EXPECT_EQ(engine.SetVideoPreviewParentWnd(&window, {10, 20, 109, 69}), 0);
    EXPECT_EQ(engine.StartSettingVideoPreview(""), 0);
    // 0 is recording, 1 playing the recording, 2 the speaker test and 3 the camera. Playback goes
    // to the selected speaker s1, and stopping it leaves the recording test open until
    // TestMicStopTesting.
    EXPECT_THAT(desktop->tests, ElementsAre("0 with m2", "1 with s1", "1 ends", "0 ends", "2 with s1", "2 ends",
                                            "3 with c1 at 0 0 0 0", "3 ends", "3 with c1 at 10 20 100 50"));
    EXPECT_EQ(engine.TestMicStartRecording("gone"), MeetingSdkError_NoDevice);

    notes.take();
    // Each level brings a note with both volumes, the untouched one repeated from before: 40/0,
    // 40/70, 0/70.
    service->setTestLevel(MeetingSdkDeviceKind_Microphone, 40);
    service->setTestLevel(MeetingSdkDeviceKind_Speaker, 70);
    service->setTestLevel(MeetingSdkDeviceKind_Microphone, 0);
    expect("OnMicSpkVolumnChanged", 3);
    EXPECT_THAT(notes.take(), ElementsAre(R"(OnMicSpkVolumnChanged {"micVolume":40,"spkVolume":0})",
                                          R"(OnMicSpkVolumnChanged {"micVolume":40,"spkVolume":70})",
                                          R"(OnMicSpkVolumnChanged {"micVolume":0,"spkVolume":70})"));

    service->setFrontEnd(nullptr);
    EXPECT_EQ(engine.TestMicStartRecording("m2"), MeetingSdkError_NoWindow) << "nobody is there to do it";
}

} // namespace
