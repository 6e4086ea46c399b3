/*
 * Sends a client from its home service to a meeting at a second one and back. A link carries the
 * number and the other service's address, the user agrees to the change, and the visit then keeps
 * its settings in a folder of its own, whose global.ini tells the tests whether the visit lasts.
 * Afterwards the home settings and the session at home must be as before. The requests that
 * reached the other service show what the client has told it.
 */
#include "settings.h"
#include "support/builtclient.h"
#include "support/planned.h"

#include <QDirIterator>

namespace {

/// A link leads to a meeting at another service. At home there is another one under the same number.
class VisitTest : public testing::Test
{
protected:
    VisitTest()
    {
        useStandardWindow(elsewhere);
        // A forced version would bar the way of a client that asked here for updates. A visitor
        // mustn't ask, and the first test also searches the requests for it.
        elsewhere.run([](State& state) { state.part<Settings>().update = {"9.0", "force", "client.deb", "", false}; });
        number = planNow(elsewhere, "c-now", "u-anna", {{"passcode", "864209"}});
        planNow(service, "c-now", "u-anna");
    }

    // The values are joined as d=number&g=address&pw=...&dispname=Zoe and go into the link as
    // Base64. With an empty text for the rest, the client has to ask for the name and the passcode
    // itself.
    void follow(const QString& more = "&pw=864209&dispname=Zoe")
    {
        const QString values = "d=" + number + "&g=" + QString::fromStdString(elsewhere.address()) + more;
        EXPECT_EQ(ben.openLink("qorcloud://join/?p=" + values.toUtf8().toBase64()), 0);
    }
    void agree()
    {
        ASSERT_TRUE(ben.sees("~another server"));
        closeBox();
    }
    /// By the mouse: a box that comes while another process's window goes may wait for the keyboard.
    void closeBox() { ASSERT_TRUE(ben.click("okBtn=OK")); }
    bool isVisiting() const { return QFile::exists(settings + "global.ini"); }
    QByteArray homeSettings() const
    {
        // A file that can't be opened counts as empty.
        QFile file(ben.desktop.home() + "/config/Qorcloud/global.ini");
        return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
    }
    /// All that the other service has heard of the client.
    std::string heardElsewhere() const
    {
        std::string all;
        // Name, content, body and headers go into one text, so a single find() covers each place
        // where something from home could slip in.
        for (const auto& request : elsewhere.received()) {
            all += request.name + ' ' + request.content + request.body.dump() + '\n';
            for (const auto& [name, value] : request.headers) {
                all += name + ": " + value + '\n';
            }
        }
        return all;
    }

    LocalService service, elsewhere;
    BuiltClient ben{service};
    const QString settings = ben.desktop.home() + "/config/Qorcloud-Visit/";
    QString number;
};

} // namespace

TEST_F(VisitTest, outlastsBrokenConnectionsAndLeavesNothingBehind)
{
    // An account remembered at home with automatic login: the visit must neither use it at the
    // other service nor change it.
    ben.set("app/autoLogin", true);
    ben.set("app/rememberPwd", true);
    ben.set("login/lastUserAccount", "ben@harbour.test");
    ben.start();
    ASSERT_TRUE(ben.sees("LoginMainWgt"));
    // Read once the login page stands, so that what the client writes while starting is already in
    // it.
    const QByteArray before = homeSettings();
    follow("");
    agree();
    ASSERT_TRUE(ben.sees("JoinConferenceWgt"));
    ben.desktop.takePicture("visit-dialog");
    ASSERT_TRUE(ben.fill("nameLet", "Zoe"));
    ASSERT_TRUE(ben.click("joinBtn"));
    ASSERT_TRUE(ben.sees("pwdLet"));
    elsewhere.dropConnections();
    // The count goes on from the start of the test: the first login opened the visit, the second
    // follows the first break, and the third the break within the meeting.
    ASSERT_TRUE(elsewhere.waitFor("login", 2));
    ASSERT_TRUE(ben.fill("pwdLet", "864209"));
    ben.press({"Return"});
    ASSERT_TRUE(ben.sees("~1 person"));
    ben.desktop.takePicture("visit-meeting");

    elsewhere.dropConnections();
    ASSERT_TRUE(elsewhere.waitFor("login", 3));
    EXPECT_TRUE(ben.sees("~1 person"));
    follow();
    ASSERT_TRUE(ben.sees("~please hang up first"));
    closeBox();

    ASSERT_TRUE(ben.click("leave"));
    ASSERT_TRUE(ben.click("WqPublicBtn=Leave"));
    // The folder goes some time after the window, and the home settings are compared only then.
    ASSERT_TRUE(waitFor([&] { return !isVisiting(); }));
    EXPECT_EQ(homeSettings(), before);
    EXPECT_TRUE(ben.signIn("ben@harbour.test"));
    // The account at home, the request for updates and the sign-in of the libraries have no
    // business at the other service.
    for (const char* foreign : {"ben@harbour", "software/validation", "sdk/auth"}) {
        EXPECT_EQ(heardElsewhere().find(foreign), std::string::npos) << foreign;
    }
}

/// Its service can neither sign somebody in nor out but its own guest.
TEST_F(VisitTest, ofSomebodySignedInEndsAloneAndSaysWhy)
{
    ben.set("app/autoLogin", true);
    ASSERT_TRUE(ben.signIn("ben@harbour.test"));
    for (const char* action : {"sso_login", "BE_LOGOUT"}) {
        follow();
        agree();
        ASSERT_TRUE(ben.sees("~1 person"));
        ASSERT_FALSE(ben.find("LoginMainWgt"));
        ASSERT_TRUE(elsewhere.waitFor("REGISTER"));
        const nlohmann::json event{
            {"event", "trans_autonomic_action"}, {"action", action}, {"signal", "SUCCESS"}, {"token", "x"}};
        // The guest's id there is known only from its REGISTER request, so that has to arrive
        // before anything can be pushed to it.
        elsewhere.push(elsewhere.received("REGISTER").back().userId, "trans_server_autonomy",
                       nlohmann::json::array({event}));
        ASSERT_TRUE(ben.sees("WqMsgBox"));
        ben.desktop.takePicture(QString("visit-") + action);
        EXPECT_FALSE(isVisiting());
        closeBox();
        ASSERT_TRUE(ben.seesNo("WqMsgBox"));
        // Otherwise the REGISTER of the first visit would satisfy the wait in the second round,
        // and the push would go to a guest who has left.
        elsewhere.forgetReceived();
    }
    // The session at home has outlived both visits, and the setting for automatic login is
    // untouched.
    EXPECT_TRUE(ben.find("MainPanelWgt"));
    EXPECT_EQ(ben.get("app/autoLogin"), "true");
    EXPECT_TRUE(service.waitForUser("u-ben"));
}

/// He would be heard in a conference that he doesn't see.
TEST_F(VisitTest, keepsTheUserFromASecondConference)
{
    ASSERT_TRUE(ben.signIn("ben@harbour.test"));
    follow();
    agree();
    ASSERT_TRUE(ben.sees("~1 person"));
    // The call comes from the home service, which still reaches its user during the visit.
    planNow(service, "c-call", "u-anna");
    ringUser(service, "c-call", "u-ben");
    ASSERT_TRUE(ben.click("Accept"));
    ASSERT_TRUE(ben.sees("~please hang up first"));
    ben.desktop.takePicture("visit-call");
    closeBox();
    ASSERT_TRUE(ben.seesNo("WqMsgBox"));
    EXPECT_FALSE(isInConference(service, "c-call", "u-ben"));

    ASSERT_TRUE(ben.click("leave"));
    ASSERT_TRUE(ben.click("WqPublicBtn=Leave"));
    // Accepting before the visited meeting is gone could bring the same refusal again.
    ASSERT_TRUE(ben.seesNo("~1 person"));
    ASSERT_TRUE(ben.click("Accept")); // It has gone on ringing.
    EXPECT_TRUE(waitFor([&] { return isInConference(service, "c-call", "u-ben"); }));
}
