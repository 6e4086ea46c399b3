/*
 * Has the service offer version 9.0 under four necessities, and checks what the user can do about
 * it: skip it, download and install it, or be held up by it. A test puts the offer into the
 * service's state, and the client comes upon it at its start or by the button in the About page.
 * In place of a real installer, the program that opens packages is a script that copies its
 * argument, so the copy shows that the client has handed the package over.
 */
#include "settings.h"
#include "support/builtclient.h"
#include "support/planned.h"

#include <QFileInfo>

namespace {

const QByteArray PACKAGE(300'000, 'x');

/// Ben's desktop opens a package by making a copy of it.
class Updating : public testing::Test
{
protected:
    Updating()
    {
        ben.set("app/updateCheckSeconds", 60); // However busy the machine is, the offer comes before the sign-in page.
        openWith("cp \"$1\" " + opened.toUtf8());
    }

    // The commands get the path that the client wants opened as $1. A later call replaces the
    // earlier script, also while the client runs.
    void openWith(const QByteArray& commands) { ben.replaceProgram("xdg-open", commands); }

    void offer(const char* necessity, bool isDamaged = false)
    {
        service.run([&](State& state) {
            state.part<Settings>().update = {"9.0", necessity, "client.deb", PACKAGE.toStdString(), isDamaged};
        });
    }

    LocalService service;
    BuiltClient ben{service};
    // Needs ben's home directory, so it stands after ben. Both are ready when the constructor's
    // body uses them.
    const QString opened = ben.desktop.home() + "/opened";
};

} // namespace

TEST_F(Updating, aSkippedVersionStaysAwayUntilItIsAskedFor)
{
    offer("weak");
    ben.start();
    ASSERT_TRUE(ben.sees("msgContentLbl=9.0"));
    ben.desktop.takePicture("offer");
    ASSERT_TRUE(ben.click("skipBtn"));
    ASSERT_TRUE(ben.logs("slot_jumpPage Page = 3"));
    ASSERT_TRUE(ben.click("logoLabel"));
    ben.press({"alt+F4"});
    ASSERT_EQ(ben.program.result(), 0);

    ben.start();
    ASSERT_TRUE(ben.logs("slot_jumpPage Page = 3"));
    // An offer would have come before the page whose log line was just awaited, so its absence is
    // settled by now.
    EXPECT_FALSE(ben.find("UpgradeDlg"));
    ASSERT_TRUE(ben.click("settingBtn"));
    ASSERT_TRUE(ben.click("row=About"));
    ASSERT_TRUE(ben.click("checkUpdateBtn"));
    ASSERT_TRUE(ben.sees("Upgrade now"));
    // The offer is still "weak", but one that the user has asked for can't be skipped.
    EXPECT_FALSE(ben.find("skipBtn"));
    ben.desktop.takePicture("asked");
}

TEST_F(Updating, aWrongPackageIsRefusedAndTheRightOneOpened)
{
    offer("strong", true);
    ben.start();
    ASSERT_TRUE(ben.click("Upgrade now"));
    ASSERT_TRUE(ben.sees("~The package is damaged"));
    ben.desktop.takePicture("damaged");

    // Changes the package at the service under the running client; the same button then fetches it
    // again.
    offer("strong");
    // With an opener that fails, the client is to name the downloaded file in a box, and to keep
    // "Install now" for another try.
    openWith("exit 3");
    ASSERT_TRUE(ben.click("Upgrade now"));
    ASSERT_TRUE(ben.click("Install now"));
    ASSERT_TRUE(ben.sees("~Update/qorcloudinstaller.deb"));
    ben.desktop.takePicture("unopened");
    ASSERT_TRUE(ben.click("OK"));
    ASSERT_TRUE(ben.seesNo("WqMsgBox"));

    openWith("cp \"$1\" " + opened.toUtf8());
    ASSERT_TRUE(ben.click("Install now"));
    EXPECT_EQ(ben.program.result(), 0);
    // The client may end before the copy is complete, and cp creates the file before it fills it.
    // So the size is awaited, not the mere existence.
    EXPECT_TRUE(waitFor([&] { return QFileInfo(opened).size() == PACKAGE.size(); }));
}

TEST_F(Updating, nothingLeadsPastAForcedVersion)
{
    offer("force");
    ben.start();
    ASSERT_TRUE(ben.click("msgContentLbl=9.0"));
    // The link is taken without an error but must not get past the offer: further down the launch
    // page still stands and the service has heard of no login.
    ASSERT_EQ(ben.openLink("qorcloud://join?p=" + QByteArray("d=603000001&dispname=Ben").toBase64()), 0);
    for (const char* key : {"Escape", "alt+F4"}) {
        // The click makes sure that the key goes to the offer, also in the second round, after the
        // box has been closed.
        ASSERT_TRUE(ben.click("msgContentLbl=9.0"));
        ben.press({key});
        ASSERT_TRUE(ben.sees("~want to exit the app?"));
        ben.desktop.takePicture("forced");
        ASSERT_TRUE(ben.click("cancelBtn"));
        ASSERT_TRUE(ben.seesNo("WqMsgBox"));
    }
    EXPECT_TRUE(ben.sees("launchPage"));
    EXPECT_TRUE(service.received("login").empty());

    ASSERT_TRUE(ben.click("msgContentLbl=9.0"));
    // The same question as in the loop, now answered with OK, which is the one way out.
    ben.press({"Escape"});
    ASSERT_TRUE(ben.click("OK"));
    EXPECT_EQ(ben.program.result(), 0);
}

TEST_F(Updating, installingInAMeetingAsksFirst)
{
    const QString number = planNow(service, "now", "u-ben");
    // This necessity doesn't hold up the sign-in below; the test finds the version by asking in
    // the About page.
    offer("no");
    ASSERT_TRUE(ben.signIn("ben@harbour.test"));
    ASSERT_TRUE(ben.click("joinConfBtn"));
    ASSERT_TRUE(ben.fill("confNumCbx", number));
    ben.press({"Return"});
    ASSERT_TRUE(ben.sees("ParticipantTile"));

    ASSERT_EQ(ben.openLink({}), 0); // Raises the main frame.
    ASSERT_TRUE(ben.click("RoundHeadLabel"));
    ASSERT_TRUE(ben.click("entry=~About"));
    ASSERT_TRUE(ben.click("checkUpdateBtn"));
    ASSERT_TRUE(ben.click("Upgrade now"));
    ASSERT_TRUE(ben.click("Install now"));
    ASSERT_TRUE(ben.sees("~The conference is in progress"));
    ben.desktop.takePicture("meeting");
    ASSERT_TRUE(ben.click("cancelBtn"));
    ASSERT_TRUE(ben.seesNo("WqMsgBox"));
    // Cancelling must leave both as they were: the user in the conference, and the package
    // unopened.
    EXPECT_TRUE(isInConference(service, "now", "u-ben"));
    EXPECT_FALSE(QFile::exists(opened));

    ASSERT_TRUE(ben.click("Install now"));
    ASSERT_TRUE(ben.click("OK"));
    EXPECT_EQ(ben.program.result(), 0);
    EXPECT_TRUE(waitFor([&] { return QFile::exists(opened); }));
}
