#include "accounts.h"
#include "desktop.h"
#include "localservice.h"

#include <gtest/gtest.h>
#include <QElapsedTimer>
#include <QSettings>

namespace {

#ifdef __SANITIZE_ADDRESS__
constexpr int QUICK_MS = 20'000;
#else
constexpr int QUICK_MS = 2000;
#endif

/// Ben at his computer, with a client that knows its service.
class Desk : public testing::Test
{
protected:
    Desk()
    {
        set("app/deployMode", "enterprise");
        set("app/enterpriseServer", QString::fromStdString(service.address()));
        set("app/loglevel", "TRUE");
        set("login/lastUserAccount", "anna@harbour.test");
        desktop.environment.insert("SSL_CERT_FILE", QString::fromStdString(service.authorityFile()));
        desktop.environment.insert("QOR_ASSUME_NETWORK", "1");
    }

    void TearDown() override
    {
        if (HasFailure()) {
            desktop.takePicture("failed");
            m_log += client.readAllStandardOutput();
            std::cout << "The client's last words:\n" << m_log.right(3000).toStdString() << std::endl;
        }
    }

    QSettings settings() const { return {desktop.home() + "/config/Qorcloud/global.ini", QSettings::IniFormat}; }
    void set(const char* setting, const QVariant& value) { settings().setValue(setting, value); }
    QString get(const char* setting) const { return settings().value(setting).toString(); }

    void writeProgram(const QString& name, const QByteArray& commands)
    {
        QFile file(desktop.home() + '/' + name);
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
        file.write("#!/bin/sh\n" + commands);
        file.setPermissions(QFile::ReadOwner | QFile::ExeOwner);
        desktop.environment.insert("PATH", desktop.home() + ':' + desktop.environment.value("PATH"));
    }

    void start(Program& program, const QStringList& arguments = {})
    {
        program.setProcessEnvironment(desktop.environment);
        program.setProcessChannelMode(QProcess::MergedChannels);
        program.start(CLIENT, arguments);
    }

    /// Waits until the client's log holds this, and forgets what came before.
    bool logs(const QByteArray& text)
    {
        return waitFor([&] {
            m_log += client.readAllStandardOutput();
            const int at = m_log.indexOf(text);
            m_log.remove(0, at < 0 ? 0 : at + text.size());
            return at >= 0;
        });
    }

    bool showsPage(int page) { return logs("slot_jumpPage Page = " + QByteArray::number(page)); }

    /// In place of somebody who signed in on this computer before.
    void signIn(const QString& password)
    {
        ASSERT_TRUE(showsPage(3));
        desktop.press({"shift+Tab", "ctrl+a"});
        desktop.type("ben@harbour.test\t" + password);
        desktop.press({"Return"});
    }

    bool showsMainFrame()
    {
        return waitFor([&] { return desktop.shows(900, 600); });
    }

    /// Closes the window in front.
    void expectQuickEnd()
    {
        QElapsedTimer ending;
        ending.start();
        desktop.press({"alt+F4"});
        EXPECT_EQ(client.result(), 0) << client.readAllStandardOutput().right(8000).toStdString();
        EXPECT_LT(ending.elapsed(), QUICK_MS);
    }

    LocalService service;
    Desktop desktop;
    Program client;

private:
    QByteArray m_log;
};

} // namespace

TEST_F(Desk, accountAndPasswordOpenTheMainFrame)
{
    start(client);
    signIn("harbour");
    ASSERT_TRUE(showsMainFrame());
    EXPECT_TRUE(service.waitForUser("u-ben"));
    desktop.takePicture("main");
    expectQuickEnd();
}

TEST_F(Desk, aRefusedPasswordCanBeTypedAgain)
{
    start(client);
    signIn("wrong");
    ASSERT_TRUE(logs("slot_onLogin status = \"10002\""));
    ASSERT_TRUE(showsPage(4));
    desktop.takePicture("refused");
    desktop.type("harbour");
    desktop.press({"Return"});
    EXPECT_TRUE(showsMainFrame());
}

TEST_F(Desk, theNextStartNeedsNoPassword)
{
    set("app/autoLogin", true);
    start(client);
    signIn("harbour");
    ASSERT_TRUE(showsMainFrame());
    expectQuickEnd();

    start(client);
    EXPECT_TRUE(showsMainFrame());
    desktop.takePicture("again");
}

TEST_F(Desk, somebodyInTwoEnterprisesChoosesOne)
{
    start(client);
    ASSERT_TRUE(showsPage(3));
    desktop.type("harbour"); // Anna was here last.
    desktop.press({"Return"});
    ASSERT_TRUE(showsPage(5));
    desktop.takePicture("choice");
    desktop.press({"Down", "Return"});
    ASSERT_TRUE(showsMainFrame());
    EXPECT_EQ(get("login/tenantId"), "t-lagoon");
}

TEST_F(Desk, theUserMenuSignsOut)
{
    set("app/autoLogin", true);
    start(client);
    signIn("harbour");
    ASSERT_TRUE(showsMainFrame());
    ASSERT_TRUE(logs("Set_HotKey")); // The frame is ready.
    desktop.clickInFront(45, 45);
    desktop.press({"Up", "Return"});
    EXPECT_EQ(client.result(), 0);
    // The client has started itself anew, and has nothing to sign in with.
    EXPECT_TRUE(waitFor([&] { return desktop.shows("QorCloud"); }));
    EXPECT_EQ(get("login/token"), "");
}

TEST_F(Desk, endsBeforeAnybodyHasSignedIn)
{
    start(client);
    ASSERT_TRUE(showsPage(3));
    desktop.takePicture("login");
    expectQuickEnd();
}

TEST_F(Desk, theBrowserSignsIn)
{
    // In place of the browser and whoever sits before it.
    writeProgram("xdg-open",
                 "curl -s -o /dev/null -w '%{redirect_url}' -d account=ben@harbour.test -d password=harbour "
                 "\"$1\" | xargs " CLIENT);
    set("login/loginMode", "saml");
    set("login/clientServer", QString::fromStdString(service.address()));
    start(client);
    ASSERT_TRUE(showsPage(3));
    desktop.press({"ctrl+a"});
    desktop.type("ben@harbour.test");
    desktop.press({"Return"});
    ASSERT_TRUE(showsMainFrame());
    EXPECT_TRUE(service.waitForUser("u-ben"));
}

TEST_F(Desk, anEndedSignInIsToldAfterTheRestart)
{
    start(client);
    signIn("harbour");
    ASSERT_TRUE(showsMainFrame());
    service.run([](State& state) { forceLogout(state, "u-ben"); });
    EXPECT_EQ(client.result(), 0);
    // The client has started itself anew.
    EXPECT_TRUE(waitFor([&] { return desktop.shows("Tips"); }));
    desktop.takePicture("told");
}

TEST_F(Desk, anExpiredSignInIsToldAfterTheRestart)
{
    set("app/autoLogin", true);
    start(client);
    signIn("harbour");
    ASSERT_TRUE(showsMainFrame());
    expectQuickEnd();
    service.run([](State& state) { forceLogout(state, "u-ben"); });

    start(client);
    EXPECT_EQ(client.result(), 0);
    EXPECT_TRUE(waitFor([&] { return desktop.shows("Tips"); }));
}

TEST_F(Desk, aSecondStartHandsItsLinkOver)
{
    start(client);
    ASSERT_TRUE(showsPage(3));
    Program second;
    start(second, {"qorcloud://sso/loginbysaml?token=somebody"});
    EXPECT_EQ(second.result(), 0);
    // Nobody is signed in unasked.
    ASSERT_TRUE(logs("A web page wants"));
    desktop.takePicture("asked");
    EXPECT_TRUE(service.received("login").empty());
    desktop.press({"Escape"});
}

TEST_F(Desk, aLinkJoinsAsGuest)
{
    start(client);
    ASSERT_TRUE(showsPage(3));
    Program second;
    start(second, {"qorcloud://join/?p=" + QByteArray("d=601234567&dispname=Zoe&g=https://elsewhere.test").toBase64()});
    ASSERT_TRUE(logs("asks:")); // Before it goes to another server.
    desktop.press({"Escape"});

    Program third;
    start(third, {"qorcloud://join/?p=" + QByteArray("d=601234567&dispname=Zoe").toBase64()});
    ASSERT_TRUE(service.waitFor("login"));
    EXPECT_EQ(service.received("login").front().body[0]["visitor"], "Zoe");
    ASSERT_TRUE(logs("Conferences can't be joined yet."));
    desktop.takePicture("guest");
    expectQuickEnd();
}
