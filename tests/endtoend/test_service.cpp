#include "localservice.h"
#include "support/program.h"

#include <gtest/gtest.h>
#include <QCoreApplication>
#include <QFile>
#include <QTcpServer>
#include <QTcpSocket>
#include <QTemporaryDir>

namespace {

/// "./run" gets its service from this script.
class ServiceScript : public testing::Test
{
protected:
    quint16 ask()
    {
        Program script(environment);
        script.start(SOURCES "/scripts/service", {QCoreApplication::applicationDirPath() + "/localservice"});
        return script.nextLine().toUShort();
    }
    static bool answers(quint16 port)
    {
        QTcpSocket socket;
        socket.connectToHost("localhost", port);
        return socket.waitForConnected();
    }

    const QTemporaryDir home;
    const QProcessEnvironment environment = with("SSL_CERT_FILE", home.filePath("service/authority.pem"));
};

} // namespace

TEST_F(ServiceScript, givesEverybodyOneServiceThatEndsWithTheLastClient)
{
    QTcpServer stranger;
    stranger.listen(QHostAddress::LocalHost, 8443); // Unless there is one already.
    const quint16 port = ask();
    ASSERT_GT(port, 8443);
    QFile::copy("/bin/sleep", home.filePath("Qorcloud")); // The script knows a client by its name and its environment.
    Program client(environment);
    client.start(home.filePath("Qorcloud"), {"600"});
    EXPECT_EQ(ask(), port);
    client.kill();
    const auto hasEnded = [port] { return !answers(port); };
    EXPECT_TRUE(waitFor(hasEnded) || waitFor(hasEnded)); // It gives the first client time to come.
}
