#include "desktop.h"
#include "localservice.h"

#include <gtest/gtest.h>
#include <QElapsedTimer>
#include <QSettings>

namespace {

/// Anna at her computer, with a client that knows its service.
class Session : public testing::Test
{
protected:
    Session()
    {
        QSettings settings(desktop.home() + "/config/Qorcloud/global.ini", QSettings::IniFormat);
        settings.setValue("app/deployMode", "enterprise");
        settings.setValue("app/enterpriseServer", QString::fromStdString(service.address()));
        settings.setValue("app/loglevel", "TRUE");
        desktop.environment.insert("SSL_CERT_FILE", QString::fromStdString(service.authorityFile()));
        desktop.environment.insert("QOR_ASSUME_NETWORK", "1");
    }

    void start(Program& program, const QStringList& arguments = {})
    {
        program.setProcessEnvironment(desktop.environment);
        program.setProcessChannelMode(QProcess::MergedChannels);
        program.start(CLIENT, arguments);
    }

    /// Whether the client's log holds this since the last time that something was found.
    bool logs(const char* text)
    {
        return waitFor([&] {
            m_log += client.readAllStandardOutput();
            const int at = m_log.indexOf(text);
            m_log.remove(0, at < 0 ? 0 : at + int(qstrlen(text)));
            return at >= 0;
        });
    }

    void signIn(const QString& password)
    {
        desktop.press({"ctrl+a"});
        desktop.type("anna@harbour.test\t" + password);
        desktop.press({"Return"});
    }

    bool showsMainFrame()
    {
        return waitFor([&] { return desktop.shows(900, 600); });
    }

    LocalService service;
    Desktop desktop;
    Program client;

private:
    QByteArray m_log;
};

} // namespace

TEST_F(Session, signsInAfterAWrongPasswordAndQuits)
{
    start(client);
    ASSERT_TRUE(logs("slot_jumpPage Page = 4"));
    desktop.takePicture("login");
    signIn("wrong");
    ASSERT_TRUE(logs("slot_onLogin status = \"10002\""));
    desktop.takePicture("refused");

    signIn("harbour");
    ASSERT_TRUE(showsMainFrame());
    desktop.takePicture("main");
    EXPECT_TRUE(service.waitForUser("u-anna"));

    QElapsedTimer ending;
    ending.start();
    desktop.press({"alt+F4"});
    EXPECT_EQ(client.result(), 0);
    EXPECT_LT(ending.elapsed(), 2000);
}
