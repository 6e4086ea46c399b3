// The start of every program that tests the client: offscreen, in a home folder of its own.

#include "instance.h"
#include "support/application.h"
#include "support/errand.h"

#include <gmock/gmock.h>
#include <QPointer>
#include <QProcess>
#include <QQuickWindow>
#include <QTemporaryDir>
#include <QThreadPool>
#include <QWindow>

namespace {

/// The offscreen platform never deletes its screen: held here, it doesn't count as a leak of ours.
QScreen* volatile screen = nullptr;

void moveInto(const QTemporaryDir& home)
{
    qputenv("HOME", home.path().toLocal8Bit());
    qputenv("XDG_CONFIG_HOME", home.filePath("config").toLocal8Bit());
    qputenv("XDG_CACHE_HOME", home.filePath("cache").toLocal8Bit());
    qputenv("XDG_DATA_HOME", home.filePath("data").toLocal8Bit());
    qputenv("XDG_RUNTIME_DIR", home.path().toLocal8Bit());
    qputenv("TZ", "UTC");
    qunsetenv("DBUS_SESSION_BUS_ADDRESS");
}

/// A window manager gives no focus to a window that doesn't accept it, as a notification. The offscreen platform does.
void keepFocusWhereItIsAccepted()
{
    QObject::connect(qGuiApp, &QGuiApplication::focusWindowChanged, [last = QPointer<QWindow>()](QWindow* now) mutable {
        if (now && !now->flags().testFlag(Qt::WindowDoesNotAcceptFocus)) {
            last = now;
        } else if (now && last) {
            last->requestActivate();
        }
    });
}

QStringList chosenTests()
{
    QProcess listing;
    listing.start(QCoreApplication::applicationFilePath(),
                  {"--gtest_list_tests", QString::fromStdString("--gtest_filter=" + GTEST_FLAG_GET(filter))});
    listing.waitForFinished(-1);
    QStringList tests;
    QString suite;
    while (listing.canReadLine()) {
        const QString line = QString::fromUtf8(listing.readLine());
        const QString name = line.trimmed().section(' ', 0, 0);
        if (line.startsWith(' ')) {
            tests << suite + name;
        } else {
            suite = name;
        }
    }
    return tests;
}

/// The client's singletons serve one session, so no two tests share a process.
int runApart(const QStringList& tests)
{
    QStringList failed;
    for (const QString& test : tests) {
        if (QProcess::execute(QCoreApplication::applicationFilePath(), {"--gtest_brief=1", "--gtest_filter=" + test})) {
            failed << test;
        }
    }
    std::cout << tests.size() - failed.size() << " passed, " << failed.size() << " failed\n"
              << failed.join('\n').toStdString() << std::endl;
    return failed.isEmpty() ? 0 : 1;
}

} // namespace

int main(int argc, char** argv)
{
    testing::InitGoogleMock(&argc, argv);
    if (GTEST_FLAG_GET(list_tests)) {
        return RUN_ALL_TESTS();
    }
    const Errand::Work errand = Errand::all().value(argc > 1 ? argv[1] : "");
    std::optional<QTemporaryDir> home;
    if (!errand) {
        moveInto(home.emplace());
    }
    qputenv("QT_QPA_PLATFORM", "offscreen");
    qputenv("QOR_ASSUME_NETWORK", "1");
    setApplicationIdentity();
    QQuickWindow::setSceneGraphBackend(QSGRendererInterface::Software);
    const std::unique_ptr<QApplication> application = newApplication(argc, argv);
    screen = QApplication::primaryScreen();
    const std::string filter = GTEST_FLAG_GET(filter);
    if (!errand && filter.find_first_of("*?:") != std::string::npos) {
        return runApart(chosenTests());
    }
    QApplication::setQuitOnLastWindowClosed(false);
    keepFocusWhereItIsAccepted();
    prepareApplication();
    const int result = errand ? errand(QApplication::arguments().mid(2)) : RUN_ALL_TESTS();
    QThreadPool::globalInstance()->waitForDone();
    return result;
}
