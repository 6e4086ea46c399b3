#include "localservice.h"
#include "meetingfrontend.h"
#include "meetings.h"
#include "meetingwindow.h"
#include "sdkcore.h"
#include "state.h"

#include <cmath>
#include <gmock/gmock.h>
#include <QApplication>
#include <QTest>
#include <QVideoSurfaceFormat>

namespace {

constexpr std::int64_t NUMBER = 987654321;

class MeetingWindowTest : public testing::Test
{
protected:
    static void SetUpTestSuite()
    {
        static int count = 1;
        static char name[] = "test_meeting_window";
        static char* arguments[] = {name, nullptr};
        // Left to the end of the process, since the offscreen platform leaks its screen when it is taken down.
        static const auto* application = new QApplication(count, arguments);
        Q_UNUSED(application)
    }

    MeetingWindowTest()
    {
        sdk.initSDKWithParams({"", false, false, "en"});
        sdk.setMeetingSdkDomain(service.address());
        std::string token;
        MeetingAccount account;
        service.run([&](State& state) {
            token = meetingToken(state);
            account = meetingAccount(state, "u-anna");
        });
        sdk.getAuthService()->sdkAuth({token});
        sdk.getAuthService()->login(account.user, account.password, false);
    }
    ~MeetingWindowTest() override { sdk.stop(); }

    void enter()
    {
        MeetingSdkJoinMeetingElements elements;
        elements.userType = MeetingSdkUserType_Login;
        elements.meetingNumber = NUMBER;
        elements.displayName = "Anna Berg";
        sdk.getMeetingService()->joinMeeting(elements);
        ASSERT_TRUE(QTest::qWaitFor([&] { return window() && button("Mute"); }));
    }

    static MeetingWindow* window()
    {
        for (QWidget* widget : QApplication::topLevelWidgets()) {
            if (auto* found = qobject_cast<MeetingWindow*>(widget); found && found->isVisible())
                return found;
        }
        return nullptr;
    }

    /// A visible button by its name.
    static QAbstractButton* button(const QString& name)
    {
        for (auto* found : window()->findChildren<QAbstractButton*>()) {
            if (found->isVisible() && (found->text() == name || found->accessibleName() == name))
                return found;
        }
        return nullptr;
    }

    static bool waitForButton(const QString& name)
    {
        return QTest::qWaitFor([&] { return button(name) != nullptr; });
    }

    static bool shows(const QString& text)
    {
        return QTest::qWaitFor([&] {
            for (const auto* label : window()->findChildren<QLabel*>()) {
                if (label->isVisible() && label->text().contains(text) && label->textFormat() == Qt::PlainText)
                    return true;
            }
            return false;
        });
    }

    LocalService service;
    SdkCore sdk;
    MeetingFrontEnd frontEnd{sdk};
};

TEST_F(MeetingWindowTest, buttonsDoWhatTheySay)
{
    enter();
    const auto self = [this] { return *sdk.getMeetingService()->getMeetingActionController()->getMyself(); };
    button("Mute")->click();
    ASSERT_TRUE(waitForButton("Unmute"));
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
        const std::uint32_t ben = addMeetingPerson(state, NUMBER, "<b>Ben</b>", true);
        setMeetingPerson(state, ben, "sharing", true);
    });
    EXPECT_TRUE(shows("<b>Ben</b> is host"));
    EXPECT_TRUE(shows("<b>Ben</b> is sharing the screen"));

    button("Leave")->click();
    EXPECT_TRUE(QTest::qWaitFor([] { return !window(); }));
}

TEST_F(MeetingWindowTest, programTakesClicksOver)
{
    struct Program : MeetingSdkMeetingUIControllerDelegate
    {
        void onToolbarInviteButtonClick() override { clicks << "invite"; }
        void onClickLeaveMeeting(std::uint32_t) override { clicks << "leave"; }
        QStringList clicks;
    };
    const auto program = std::make_shared<Program>();
    auto& configuration = *sdk.getMeetingService()->getMeetingConfiguration();
    configuration.setHideMeetingInfoButtonOnVideo(true);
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
    QTest::mouseClick(window()->childAt(16, 34), Qt::LeftButton);
    button("Invite")->click();
    button("Leave")->click();
    window()->close();
    const QStringList all{"information", "invite", "leave", "leave"};
    EXPECT_TRUE(QTest::qWaitFor([&] { return program->clicks == all; })) << program->clicks.join(' ').toStdString();
    EXPECT_TRUE(window()) << "the program hasn't left yet";
    own.reset();
    EXPECT_TRUE(QTest::qWaitFor([&] { return !button("Meeting information"); }));

    sdk.getMeetingService()->leaveMeetingWithCmd(MeetingSdkLeaveMeetingCmd_Leave);
    EXPECT_TRUE(QTest::qWaitFor([] { return !window(); }));
    EXPECT_EQ(handle->contentFrame().width, 0);
}

TEST_F(MeetingWindowTest, showsTheOwnCamera)
{
    enter();
    QImage green(64, 40, QImage::Format_RGB32);
    green.fill(Qt::green);
    window()->camera().present(QVideoFrame(green));
    const auto* own = window()->findChild<ParticipantTile*>();
    const QPoint middle = own->rect().center();
    EXPECT_EQ(own->window()->grab().toImage().pixelColor(own->mapTo(own->window(), middle)), QColor(Qt::green));
}

TEST(MeetingMicrophone, tellsSpeechFromSilence)
{
    Microphone microphone;
    double level = -1;
    QVector<bool> talking;
    QObject::connect(&microphone, &Microphone::levelChanged, [&](double now) { level = now; });
    QObject::connect(&microphone, &Microphone::talkingChanged, [&](bool now) { talking << now; });
    QVector<qint16> sound(1600, 0);
    const auto hear = [&] { microphone.write(reinterpret_cast<const char*>(sound.constData()), sound.size() * 2); };
    hear();
    EXPECT_EQ(level, 0);
    for (int i = 0; i < sound.size(); ++i)
        sound[i] = qint16(8000 * std::sin(i * 0.2));
    hear();
    EXPECT_GT(level, 0.5);
    EXPECT_EQ(talking, QVector<bool>{true});
}

TEST(MeetingInitials, fitEveryName)
{
    const std::pair<const char*, const char*> cases[] = {{"Anna Berg", "AB"},  {" edith ", "E"},     {"陈晨", "陈晨"},
                                                         {"欧阳娜娜", "娜娜"}, {"Anna 陈", "陈"},    {"", ""},
                                                         {"Ёлка", "Ё"},        {"Jan van Dyk", "JD"}};
    for (const auto& [name, initials] : cases)
        EXPECT_EQ(Look::initials(name).toStdString(), initials) << name;
}

} // namespace
