#include "credentialstore.h"
#include "instance.h"
#include "maccontrol.h"
#include "qhotkey.h"

#include <cstdio>
#include <QApplication>
#include <QFile>
#include <QThread>

namespace {

void say(const char* text)
{
    std::puts(text);
    std::fflush(stdout);
}

/// Registers a hot key, and tells of each press.
int listen(QApplication& application, const QString& keys)
{
    QHotkey hotkey;
    QObject::connect(&hotkey, &QHotkey::activated, &application, [] { say("pressed"); });
    say(hotkey.setShortcut(QKeySequence(keys), true) ? "registered" : "refused");
    return QApplication::exec();
}

/// Notes in the file whether it is the only client, and its link. The first one has itself started again, and takes its
/// time to end.
int runAsClient(const QString& notes, const QString& link)
{
    const bool isFirst = !QFile::exists(notes);
    const bool isAlone = !MacControl::isAppRunning();
    if (isFirst) {
        MacControl::restartAfterEnd("qorcloud://join");
        QThread::msleep(300);
    }
    QFile file(notes);
    file.open(QIODevice::Append);
    file.write((isAlone ? "alone " : "not alone ") + link.toUtf8() + '\n');
    return 0;
}

/// The first process starts the visit, and ends with its input; the visit says who it is, and waits to be killed.
int visit()
{
    if (MacControl::takeVisit().isEmpty()) {
        const bool isStarted = MacControl::startVisit({}, "settings");
        std::getchar();
        return isStarted ? 0 : 1;
    }
    say(qUtf8Printable(QString::number(QCoreApplication::applicationPid())));
    QThread::sleep(60);
    return 0;
}

/// Keeps a secret, and tells what is kept in the end.
int keep(const QString& secret)
{
    const bool isKept = CredentialStore::write("proxy", secret);
    say(isKept ? "kept" : "refused");
    say(qUtf8Printable(CredentialStore::read("proxy")));
    return 0;
}

} // namespace

int main(int argc, char** argv)
{
    const QString link = MacControl::takeLink(argc, argv);
    setApplicationIdentity();
    const QString notes = qEnvironmentVariable("PROBE_NOTES");
    if (!notes.isEmpty()) {
        const QCoreApplication application(argc, argv);
        return runAsClient(notes, link);
    }
    if (argc == 3 && QByteArray(argv[1]) == "--keep") {
        const QCoreApplication application(argc, argv);
        return keep(argv[2]);
    }
    if (argc == 1 || QByteArray(argv[1]) == "--visit") {
        const QCoreApplication application(argc, argv);
        return visit();
    }
    QApplication application(argc, argv);
    return listen(application, argv[1]);
}
