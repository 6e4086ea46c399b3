// Opens the meeting window with three people in it, against a service of its own. For looking at it:
//     show_meeting [--chinese] [--people N] [--program] [--settings] [--audio] [--waiting]

#include "localservice.h"
#include "meetingfrontend.h"
#include "meetings.h"
#include "meetingsdkwindow.h"
#include "state.h"

#include <QApplication>
#include <QCommandLineParser>
#include <QTranslator>

namespace {

constexpr std::int64_t NUMBER = 987654321;

/// Joins as soon as it is signed in, and ends the program with the meeting.
class Guide : public MeetingSdkAuthDelegate, public MeetingSdkMeetingServiceDelegate
{
public:
    explicit Guide(std::function<void()> onEntered)
        : m_onEntered(std::move(onEntered))
    {
    }

    void onMeetingSdkLogin(MeetingSdkLoginStatus, const std::string&) override
    {
        MeetingSdkJoinMeetingElements elements;
        elements.userType = MeetingSdkUserType_Login;
        elements.meetingNumber = NUMBER;
        elements.displayName = "Anna Berg";
        MeetingSdk::sharedSDK()->getMeetingService()->joinMeeting(elements);
    }

    void onMeetingStatusChange(MeetingSdkMeetingStatus status, MeetingSdkMeetingError, EndMeetingReason) override
    {
        if (status == MeetingSdkMeetingStatus_InMeeting && m_onEntered) {
            std::exchange(m_onEntered, nullptr)();
        }
        if (status == MeetingSdkMeetingStatus_Ended) {
            QApplication::quit();
        }
    }

private:
    std::function<void()> m_onEntered;
};

void addPeople(State& state, int count)
{
    const char* const NAMES[] = {"Ben Okafor", "陈晨", "Dora Lindqvist", "Maximilian von Hohenstein-Radetzky", "Edith"};
    for (int i = 0; i < count; ++i) {
        const std::uint32_t person = addMeetingPerson(state, NUMBER, NAMES[i % 5]);
        if (i == 0) {
            setMeetingPerson(state, person, "sharing", true);
        }
        if (i % 3 == 0) {
            setMeetingPerson(state, person, "talking", true);
        }
        if (i % 3 == 1) {
            setMeetingPerson(state, person, "microphone", false);
        }
    }
}

} // namespace

int main(int argc, char** argv)
{
    QApplication::setAttribute(Qt::AA_EnableHighDpiScaling);
    QApplication application(argc, argv);
    QCommandLineParser options;
    options.addHelpOption();
    options.addOptions({{"chinese", "Speaks Chinese."},
                        {"people", "How many others there are.", "N", "2"},
                        {"program", "As in the client, which takes over invitation, leaving and information."},
                        {"settings", "Opens the settings, too."},
                        {"audio", "Asks about the sound."},
                        {"waiting", "Waits for the host."}});
    options.process(application);

    LocalService service;
    MeetingSdk& sdk = *MeetingSdk::sharedSDK();
    const MeetingFrontEnd frontEnd(sdk);
    QTranslator chinese;
    if (options.isSet("chinese") && chinese.load("qorchat_zh_CN", application.applicationDirPath() + "/Translations")) {
        QApplication::installTranslator(&chinese);
    }
    sdk.initSDKWithParams({});
    sdk.setMeetingSdkDomain(service.address());

    const auto show = [&sdk](MeetingSdkMeetingComponent component) {
        sdk.getMeetingService()->getMeetingUIController()->showMeetingComponent(component, nullptr, true, true, {});
    };
    const auto guide = std::make_shared<Guide>([&] {
        service.run([&](State& state) { addPeople(state, options.value("people").toInt()); });
        if (options.isSet("settings")) {
            show(MeetingSdkMeetingComponent_Settings);
        }
        if (options.isSet("audio")) {
            show(MeetingSdkMeetingComponent_Audio);
        }
    });
    sdk.getAuthService()->setDelegate(guide);
    sdk.getMeetingService()->setDelegate(guide);
    auto& configuration = *sdk.getMeetingService()->getMeetingConfiguration();
    configuration.setHideMeetingInfoButtonOnVideo(options.isSet("program"));
    configuration.setDisableToolbarInviteButtonClickOriginAction(options.isSet("program"));
    configuration.setDisableToolbarLeaveButtonClickOriginAction(options.isSet("program"));

    MeetingSdkAuthContext context;
    MeetingAccount account;
    service.run([&](State& state) {
        context.jwtToken = meetingToken(state);
        account = meetingAccount(state, "u-anna");
        if (options.isSet("waiting")) {
            planMeeting(state, {NUMBER, "", "u-ben", true});
        }
    });
    sdk.getAuthService()->sdkAuth(context);
    sdk.getAuthService()->login(account.user, account.password, false);
    const int result = QApplication::exec();
    sdk.stop();
    return result;
}
