#include "desktop.h"
#include "localservice.h"

#include <gtest/gtest.h>
#include <QElapsedTimer>
#include <QSettings>

namespace {

/// Ben at his computer, with a client that knows its service.
class Session : public testing::Test
{
protected:
    Session()
    {
        set("app/deployMode", "enterprise");
        set("app/enterpriseServer", QString::fromStdString(service.address()));
        set("app/loglevel", "TRUE");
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

    void set(const char* setting, const QVariant& value)
    {
        QSettings(desktop.home() + "/config/Qorcloud/global.ini", QSettings::IniFormat).setValue(setting, value);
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

    /// From the first page on.
    void signIn(const QString& password)
    {
        ASSERT_TRUE(showsPage(3));
        desktop.press({"Tab", "Tab", "Tab", "Return"});
        ASSERT_TRUE(showsPage(5));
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
        EXPECT_EQ(client.result(), 0);
        EXPECT_LT(ending.elapsed(), 2000);
    }

    LocalService service;
    Desktop desktop;
    Program client;

private:
    QByteArray m_log;
};

} // namespace

TEST_F(Session, accountAndPasswordOpenTheMainFrame)
{
    start(client);
    signIn("harbour");
    ASSERT_TRUE(showsMainFrame());
    EXPECT_TRUE(service.waitForUser("u-ben"));
    desktop.takePicture("main");
    expectQuickEnd();
}

TEST_F(Session, aRefusedPasswordCanBeTypedAgain)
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

TEST_F(Session, theNextStartNeedsNoPassword)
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

TEST_F(Session, endsBeforeAnybodyHasSignedIn)
{
    start(client);
    ASSERT_TRUE(showsPage(3));
    desktop.takePicture("login");
    expectQuickEnd();
}

TEST_F(Session, aSecondStartHandsItsLinkOver)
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
