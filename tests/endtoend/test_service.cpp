#include "localservice.h"
#include "support/program.h"

#include <gtest/gtest.h>
#include <QCoreApplication>
#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QTcpServer>
#include <QTcpSocket>
#include <QTemporaryDir>
#include <sys/file.h>

namespace {

/// "./run" gets its service from this script.
class ServiceScript : public testing::Test
{
protected:
    /// Has the script's pauses counted and short.
    ServiceScript()
    {
        QFile sleep(home.filePath("sleep"));
        sleep.open(QIODevice::WriteOnly);
        // Each pause adds one byte, the newline, to the file. The full path keeps the script from
        // calling itself.
        sleep.write("#!/bin/sh\necho >>" + pauses.toUtf8() + "\nexec /bin/sleep 0.1\n");
        sleep.setPermissions(QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
        environment.insert("PATH", home.path() + ':' + environment.value("PATH"));
    }

    // Gives 0 if the script prints no number. The service outlives the script that started it.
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
    const QString pauses = home.filePath("pauses");
    QProcessEnvironment environment = with("SSL_CERT_FILE", home.filePath("service/authority.pem"));
};

} // namespace

TEST_F(ServiceScript, givesEverybodyOneServiceThatEndsWithTheLastClient)
{
    QTcpServer stranger;
    stranger.listen(QHostAddress::LocalHost, 8443); // Unless there is one already.
    QDir(home.path()).mkdir("service");
    QFile lock(home.filePath("service/clients.lock"));
    ASSERT_TRUE(lock.open(QIODevice::WriteOnly));
    // Stands for a client still on its way: the service has to stay for at least seven more pauses
    // while this is held. It is released only once a client runs, so there is never a moment
    // without either.
    flock(lock.handle(), LOCK_SH);
    const quint16 port = ask();
    ASSERT_GT(port, 8443);
    const qint64 before = QFileInfo(pauses).size();
    ASSERT_TRUE(waitFor([&] { return QFileInfo(pauses).size() > before + 6; }));
    EXPECT_TRUE(answers(port)) << "It has ended before the first client came.";

    QFile::copy("/bin/sleep", home.filePath("Qorcloud")); // The script knows a client by its name and its environment.
    Program client(environment);
    client.start(home.filePath("Qorcloud"), {"600"});
    ASSERT_TRUE(client.waitForStarted());
    lock.close();
    EXPECT_EQ(ask(), port);
    client.kill();
    EXPECT_TRUE(waitFor([port] { return !answers(port); }));
}
