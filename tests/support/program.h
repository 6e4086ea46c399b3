#pragma once

#include "support/waiting.h"

#include <csignal>
#include <QProcess>
#include <sys/prctl.h>

/// A program that is gone with the test, also when that is killed.
class Program : public QProcess
{
public:
    explicit Program(const QProcessEnvironment& environment = QProcessEnvironment::systemEnvironment())
    {
        setProcessEnvironment(environment);
        setProcessChannelMode(ForwardedErrorChannel);
    }
    ~Program() override
    {
        kill();
        waitForFinished();
    }
    /// The next line that it says, while this program goes on.
    QString nextLine()
    {
        return waitFor([&] { return canReadLine(); }) ? QString(readLine()).trimmed() : "nothing";
    }
    /// The exit code, or -1 when it crashes or doesn't end.
    int result()
    {
        return waitFor([&] { return state() == NotRunning; }) && exitStatus() == NormalExit ? exitCode() : -1;
    }

protected:
    void setupChildProcess() override { prctl(PR_SET_PDEATHSIG, SIGKILL); }
};

inline QProcessEnvironment with(const QString& name, const QString& value)
{
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    environment.insert(name, value);
    return environment;
}
