/*
 * Checks how the client behaves towards the desktop: one client for a settings folder, links
 * handed over by later starts, visits, clicks, relaunch, autostart and hot keys. As some of this
 * needs a second process, tests start this program again with --client, or the probe, and read its
 * exit code, its lines or its notes. The lock and the socket's name follow XDG_CONFIG_HOME, so a
 * process that gets its own value for it doesn't meet the other clients.
 */
#include "common/appsignals.h"
#include "instance.h"
#include "maccontrol.h"
#include "qorchat/mycocoaeventfilter.h"
#include "qorchat/wqsingleapplication.h"
#include "support/errand.h"
#include "support/program.h"
#include "support/session.h"

#include <QFileOpenEvent>
#include <QLocalServer>
#include <QLocalSocket>
#include <QSignalSpy>
#include <QStandardPaths>
#include <QTest>
#include <QWidget>

namespace {

using Start = WqSingleApplication::Start;

/// A start of the client, up to where a second one ends.
const Errand secondStart("--client", [](const QStringList& link) {
    // The result becomes the exit code, which the tests compare with a Start. Without an argument
    // the link is empty.
    return int(static_cast<WqSingleApplication*>(qApp)->handOver(link.value(0)));
});

TEST(Instance, letsOneClientRunWithASettingsFolder)
{
    const QTemporaryDir folder;
    InstanceLock first(folder.filePath("new/lock"));
    InstanceLock second(folder.filePath("new/lock"));
    EXPECT_EQ(first.take(), InstanceLock::Taken);
    EXPECT_EQ(readFile(folder.filePath("new/lock")), ""); // Whoever else closes the file doesn't end the lock.
    EXPECT_EQ(second.take(), InstanceLock::Held);
    first.release();
    EXPECT_EQ(second.take(), InstanceLock::Taken);
    // A folder can't be opened as the lock file, which is told apart from a lock held by somebody
    // else.
    EXPECT_EQ(InstanceLock(folder.path()).take(), InstanceLock::Failed);
}

TEST(Instance, takesLinksFromLaterStarts)
{
    auto* const application = static_cast<WqSingleApplication*>(qApp);
    ASSERT_EQ(application->handOver(""), Start::Alone);
    QLocalSocket silent; // Nobody waits for it.
    silent.connectToServer(instanceNames().server);

    QSignalSpy raised(AppSignals::Instance(), &AppSignals::sig_showMainWgt);
    QSignalSpy links(AppSignals::Instance(), &AppSignals::sig_joinConfFromWeb);
    // Longer than 5000 characters and with a letter beyond ASCII, so a link cut short or read in
    // the wrong encoding would differ.
    const QString link = "qorcloud://join?p=" + QString(5000, 'x') + "ü";
    Program second;
    second.start(QCoreApplication::applicationFilePath(), {"--client", link});
    EXPECT_EQ(second.result(), int(Start::HandedOver));
    EXPECT_TRUE(waitFor([&] { return !links.isEmpty() && !raised.isEmpty(); }));
    EXPECT_EQ(links, QList<QVariantList>{{link}});
    EXPECT_EQ(raised, QList<QVariantList>{{true}});

    // Another settings folder means another client, so this start is alone and its link doesn't
    // arrive here.
    const QTemporaryDir elsewhere;
    Program other(with("XDG_CONFIG_HOME", elsewhere.path()));
    other.start(QCoreApplication::applicationFilePath(), {"--client", link});
    EXPECT_EQ(other.result(), int(Start::Alone));
    EXPECT_EQ(links.size(), 1);

    QFileOpenEvent open(QUrl("https://a.example/join"));
    QCoreApplication::sendEvent(qApp, &open);
    EXPECT_EQ(links.size(), 2);
}

TEST(Instance, aLaterStartSaysWhyItCannotGoOn)
{
    const QTemporaryDir settings;
    // Stands for a client that runs but doesn't respond.
    InstanceLock frozen(settings.filePath("Qorcloud/instance.lock"));
    ASSERT_EQ(frozen.take(), InstanceLock::Taken);
    const QByteArray own = qgetenv("XDG_CONFIG_HOME");
    // The server's name depends on this folder, so the variable is changed just while the name is
    // made, then put back.
    qputenv("XDG_CONFIG_HOME", settings.path().toLocal8Bit());
    QLocalServer connects; // And reads nothing.
    ASSERT_TRUE(connects.listen(instanceNames().server));
    qputenv("XDG_CONFIG_HOME", own);
    Program start(with("XDG_CONFIG_HOME", settings.path()));
    start.start(QCoreApplication::applicationFilePath(), {"--client"});
    EXPECT_EQ(start.result(), int(Start::Blocked));
}

TEST(Instance, nobodyElseSeesTheLinkThatItWasStartedWith)
{
    // Arrays and not literals, since takeLink overwrites the link in place. With its end mark it
    // has 25 bytes, and all must be zero.
    char program[] = "Qorcloud", option[] = "-style", link[] = "qorcloud://join?p=secret";
    char* arguments[] = {program, option, link};
    EXPECT_EQ(MacControl::takeLink(3, arguments), "qorcloud://join?p=secret");
    EXPECT_EQ(std::string(link, sizeof link), std::string(sizeof link, '\0'));
    EXPECT_STREQ(option, "-style");
}

TEST(Instance, itsFoldersAreClosedToOthers)
{
    closeFoldersToOthers();
    for (const auto place : {QStandardPaths::AppConfigLocation, QStandardPaths::CacheLocation}) {
        const auto rights = QFile::permissions(QStandardPaths::writableLocation(place));
        EXPECT_FALSE(rights & (QFile::ReadGroup | QFile::ExeGroup | QFile::ReadOther | QFile::ExeOther));
    }
}

/// The test stands for the client at home.
TEST(Instance, deletesOnlyWhatAVisitHasLeft)
{
    const QTemporaryDir home;
    const auto file = [&](const char* name) { return home.filePath(name); };
    for (const char* name : {"XDG_CONFIG_HOME", "XDG_CACHE_HOME"}) {
        qputenv(name, file(name).toLocal8Bit());
    }
    const QStringList left{file("XDG_CONFIG_HOME/Qorcloud-Visit/global.ini"),
                           file("XDG_CACHE_HOME/Qorcloud-Visit/sdk/log")};
    const QStringList others{file("XDG_CONFIG_HOME/Qorcloud/global.ini"), file("XDG_CACHE_HOME/Qorcloud/log"),
                             file("documents/letter")};
    for (const QString& path : left + others) {
        writeFile(path, "x");
    }
    // Deleting the visit's folder must remove this link and leave the letter behind it.
    QFile::link(file("documents"), file("XDG_CACHE_HOME/Qorcloud-Visit/documents"));
    const auto isThere = [](const QString& path) { return QFile::exists(path); };

    InstanceLock visit(file("XDG_CONFIG_HOME/Qorcloud-Visit/instance.lock"));
    ASSERT_EQ(visit.take(), InstanceLock::Taken);
    clearVisit();
    EXPECT_TRUE(std::all_of(left.begin(), left.end(), isThere));

    visit.release();
    clearVisit();
    EXPECT_TRUE(std::none_of(left.begin(), left.end(), isThere));
    EXPECT_TRUE(std::all_of(others.begin(), others.end(), isThere));

    // A folder that leads elsewhere isn't the visit's own.
    ASSERT_TRUE(QDir(file("XDG_CACHE_HOME/Qorcloud-Visit")).removeRecursively());
    // Now the visit's folder itself is a link; emptying it would delete the letter.
    QFile::link(file("documents"), file("XDG_CACHE_HOME/Qorcloud-Visit"));
    clearVisit();
    EXPECT_TRUE(std::all_of(others.begin(), others.end(), isThere));
}

TEST(Instance, aVisitIsUnderWayWithoutItsClientAndNotAfterACrash)
{
    const QTemporaryDir folder;
    QFile::copy(DESKTOP_PROBE, folder.filePath("Qorcloud"));
    const InstanceLock lock(folder.filePath("settings/Qorcloud/visit.lock"));
    Program client(with("XDG_CONFIG_HOME", folder.filePath("settings")));
    client.start(folder.filePath("Qorcloud"), {"--visit"});
    const pid_t visit = client.nextLine().toInt();
    // The client waits for the end of its input, so it lives until the visit has told its process
    // id.
    client.closeWriteChannel();
    EXPECT_EQ(client.result(), 0);
    // Text that is no number gives 0, and kill with 0 would signal the test's own process group.
    ASSERT_GT(visit, 0);
    EXPECT_TRUE(lock.isHeld());
    // The visit gets no chance to clean up; the system itself drops the lock.
    kill(visit, SIGKILL);
    EXPECT_TRUE(waitFor([&] { return !lock.isHeld(); }));
}

TEST(Clicks, areToldOnce)
{
    MyCocoaEventFilter filter;
    qApp->installEventFilter(&filter);
    QWidget window;
    QWidget inner(&window);
    window.show();
    QSignalSpy clicks(AppSignals::Instance(), &AppSignals::sig_NSLeftMouseDown);
    QTest::mouseClick(window.windowHandle(), Qt::RightButton, {}, QPoint(5, 5));
    QTest::mousePress(window.windowHandle(), Qt::LeftButton, {}, QPoint(5, 5));
    EXPECT_EQ(clicks.size(), 0);
    // The application's filter sees one release several times: for the window, for the inner
    // widget under the point, and for its parent. Still one signal is expected.
    QTest::mouseRelease(window.windowHandle(), Qt::LeftButton, {}, QPoint(5, 5));
    EXPECT_EQ(clicks.size(), 1);
}

TEST(Relauncher, startsTheClientBesideItWithTheLinkThatWaited)
{
    const QTemporaryDir folder;
    const QString notes = folder.filePath("notes");
    // The relauncher looks for the client beside itself, so both are copied into one folder under
    // these names.
    QFile::copy(DESKTOP_PROBE, folder.filePath("Qorcloud"));
    QFile::copy(RELAUNCHER, folder.filePath("startQorcloud"));
    QProcessEnvironment environment = with("XDG_CONFIG_HOME", folder.filePath("settings"));
    environment.insert("PROBE_NOTES", notes);
    Program client(environment);
    client.start(folder.filePath("Qorcloud"), QStringList());
    EXPECT_EQ(client.result(), 0);
    EXPECT_TRUE(waitFor([&] { return readFile(notes).count('\n') == 2; }));
    // The first start had no link, hence the blank after "alone". The second is alone although the
    // first takes 300 ms to end, so the relauncher has waited for it.
    EXPECT_EQ(readFile(notes), "alone \nalone qorcloud://join\n");
    EXPECT_TRUE(QFile::exists(folder.filePath("settings/Qorcloud/instance.lock")));
}

TEST(AutoStart, standsInTheDesktopsFolder)
{
    const QString entry = qEnvironmentVariable("XDG_CONFIG_HOME") + "/autostart/qorcloud.autorun.desktop";
    qputenv("SSL_CERT_FILE", "/opt/own authority.pem");
    // Quoting puts a backslash before a quote, a dollar sign and a backslash, and the file format
    // then doubles each backslash: $ becomes \\$, and one backslash becomes four. A percent sign
    // is doubled, as a single one would begin a field code.
    MacControl::setAutoStart(R"(/opt/My "best" 100% $apps\Qorcloud)", true);
    EXPECT_TRUE(readFile(entry).contains(
        R"(Exec=env "SSL_CERT_FILE=/opt/own authority.pem" "/opt/My \\"best\\" 100%% \\$apps\\\\Qorcloud")"
        "\nHidden=false\n"))
        << readFile(entry).constData();
    MacControl::setAutoStart("/opt/Qorcloud", false);
    EXPECT_TRUE(readFile(entry).contains("\nHidden=true\n"));
}

/// On a screen of its own.
TEST(HotKey, isHeardWithoutTheFocus)
{
    Program screen;
    // With -displayfd 1 the server picks a free display and prints its number once it is ready,
    // which nextLine then waits for.
    screen.start("Xvfb", {"-displayfd", "1", "-screen", "0", "640x480x24"});
    QProcessEnvironment environment = with("DISPLAY", ":" + screen.nextLine());
    environment.insert("QT_QPA_PLATFORM", "xcb");
    const auto press = [&](const QStringList& keys) {
        Program hand(environment);
        hand.start("xdotool", QStringList("key") + keys);
        EXPECT_EQ(hand.result(), 0);
    };

    Program client(environment);
    client.start(DESKTOP_PROBE, {"Ctrl+Alt+O"});
    ASSERT_EQ(client.nextLine(), "registered");
    // Ctrl+O must not count: one more "pressed" would be left over for the last check.
    press({"ctrl+o", "ctrl+alt+o"});
    EXPECT_EQ(client.nextLine(), "pressed");
    // X matches the modifiers of a grabbed key exactly, so a hot key must be grabbed with Caps
    // Lock too.
    press({"Caps_Lock", "ctrl+alt+o"});
    EXPECT_EQ(client.nextLine(), "pressed");

    Program other(environment);
    other.start(DESKTOP_PROBE, {"Ctrl+Alt+O"});
    EXPECT_EQ(other.nextLine(), "refused");
    EXPECT_FALSE(client.canReadLine());
}

} // namespace
