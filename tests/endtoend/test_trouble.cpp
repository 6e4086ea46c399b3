/*
 * Drives one client against a local service and tries what a user in trouble would do: run the
 * diagnosis, leave while requests hang, and upload logs. A test prepares the service's state or
 * the client's settings first, then starts the client, clicks through its windows and looks at
 * what they show. What was uploaded is taken back from the service, so the logs are judged by
 * their content and not by the client's word.
 */
#include "settings.h"
#include "support/builtclient.h"
#include "support/planned.h"
#include "uploads.h"

namespace {

/// Anna needs help.
class Trouble : public testing::Test
{
protected:
    // A fatal failure in here returns from this helper alone, so the tests call it within
    // ASSERT_NO_FATAL_FAILURE.
    void openSettings(const QString& page)
    {
        ASSERT_TRUE(anna.logs("slot_jumpPage Page = 3"));
        ASSERT_TRUE(anna.click("settingBtn"));
        ASSERT_TRUE(anna.click("row=" + page));
    }

    LocalService service;
    // Declared after the service that it is bound to, so it is also destroyed before it.
    BuiltClient anna{service};
};

} // namespace

TEST_F(Trouble, theDiagnosisShowsWhichServerFails)
{
    service.run([](State& state) {
        // The entry with port 1 is the one expected to fail, the one with a path to pass.
        // "Deployment Server", first in the results, doesn't come from this list.
        state.part<Settings>().diagnosis = {{"Files", "文件", "127.0.0.1:1"}, {"Help", "帮助", "/pages/help"}};
    });
    anna.start();
    ASSERT_NO_FATAL_FAILURE(openSettings("Service Settings"));
    ASSERT_TRUE(anna.click("diagnoseBtn_2"));
    EXPECT_TRUE(anna.sees("retText=Pass\nFail\nPass"));
    EXPECT_TRUE(anna.sees("textBrowser=Deployment Server\nFiles\nHelp"));
    anna.desktop.takePicture("diagnosis");
}

TEST_F(Trouble, theClientEndsWhileTheServiceKeepsItWaiting)
{
    anna.start();
    ASSERT_NO_FATAL_FAILURE(openSettings("Service Settings"));
    service.forgetReceived();
    for (const auto& [page, button, request] : {std::tuple("Service Settings", "diagnoseBtn_2", "/ops/diagonse"),
                                                std::tuple("Help And Feedback", "uploadBtn", "/2.0/ops/privacy/url"),
                                                std::tuple("About", "checkUpdateBtn", "/software/validation")}) {
        // Has to come before the click, or the request could be answered before it is told to be
        // ignored.
        service.ignoreNext(request);
        ASSERT_TRUE(anna.click(QString("row=") + page));
        ASSERT_TRUE(anna.click(button));
        ASSERT_TRUE(service.waitFor(request));
    }
    // By now three requests hang. Neither closing the settings nor ending the client may wait for
    // their answers.
    anna.press({"Escape"});
    ASSERT_TRUE(anna.seesNo("SettingWgt"));
    ASSERT_TRUE(anna.click("logoLabel"));
    anna.press({"alt+F4"});
    EXPECT_EQ(anna.program.result(), 0);
}

TEST_F(Trouble, theLibrariesLogAloneIsUploadedWithoutASignIn)
{
    anna.set("app/loglevel", "");
    anna.start();
    ASSERT_TRUE(anna.sees("gotoLoginBtn"));
    ASSERT_TRUE(anna.click("settingBtn"));
    ASSERT_TRUE(anna.click("row=Help And Feedback"));
    ASSERT_TRUE(anna.click("uploadBtn"));
    const QStringList names = takeUpload(service).keys();
    ASSERT_FALSE(names.isEmpty());
    // The filter keeps the names that contain "sdklog", so equal lists mean that no other file
    // came along. Two empty lists would be equal too, hence the check before.
    EXPECT_EQ(names, names.filter("sdklog"));
    EXPECT_TRUE(anna.sees("Upload successful"));
    anna.desktop.takePicture("help");
}

TEST_F(Trouble, theLogsOfAChatAndAMeetingHoldNoSecret)
{
    const QString number = planNow(service, "now", "u-anna", {{"passcode", "739154"}});
    ASSERT_TRUE(anna.signIn("anna@harbour.test"));
    ASSERT_TRUE(anna.click("joinConfBtn"));
    ASSERT_TRUE(anna.fill("confNumCbx", number));
    anna.press({"Return"});
    ASSERT_TRUE(anna.sees("ParticipantTile"));

    ASSERT_EQ(anna.openLink({}), 0); // Raises the main frame.
    ASSERT_TRUE(anna.click("reddotBtn_Msg"));
    ASSERT_TRUE(anna.click("row=~Sofia"));
    ASSERT_TRUE(anna.click("chatTextEdit"));
    anna.type("Between ourselves");
    anna.press({"Return"});
    ASSERT_TRUE(service.waitFor("sendMessage"));

    ASSERT_TRUE(anna.click("RoundHeadLabel"));
    ASSERT_TRUE(anna.click("entry=Help And Feedback"));
    ASSERT_TRUE(anna.click("entry=Upload Log"));
    ASSERT_TRUE(anna.click("uploadBtn"));
    const auto files = takeUpload(service);
    anna.desktop.takePicture("upload");
    const QString logs = files.values().join();
    ASSERT_TRUE(logs.contains("slot_jumpPage") && logs.contains("onSdkReady")); // The client's and the libraries'.
    QStringList secrets{"Between ourselves", "739154", "\"harbour\"", "local-logs-secret"};
    service.run([&](State& state) {
        for (const auto& [token, ticket] : state.tickets) {
            secrets << QString::fromStdString(token);
        }
    });
    for (const QString& secret : secrets) {
        // The message shows the surroundings of the find. For a secret at 50 it is mid(-150, 400),
        // which gives the first 250 characters.
        EXPECT_FALSE(logs.contains(secret)) << logs.mid(logs.indexOf(secret) - 200, 400).toStdString();
    }
}
