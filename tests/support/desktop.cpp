/*
 * Sets up a virtual screen, a window manager and an empty home, and runs tools such as xdotool in
 * that environment to press keys and type. The screen must be up before its number can go into the
 * environment, which the window manager and the tools then receive.
 */
#include "support/desktop.h"

#include <QDir>
#include <stdexcept>

Desktop::Desktop()
    : environment(QProcessEnvironment::systemEnvironment())
{
    m_screen.setProcessChannelMode(QProcess::SeparateChannels);
    // With "-displayfd 1" Xvfb picks a free number and prints it once it is ready, so several
    // desktops can run side by side.
    m_screen.start("Xvfb", {"-displayfd", "1", "-screen", "0", "1366x768x24", "-nolisten", "tcp"});
    if (!waitFor([&] { return m_screen.canReadLine() || m_screen.state() == QProcess::NotRunning; }) ||
        !m_screen.canReadLine()) {
        throw std::runtime_error("Xvfb doesn't start");
    }
    environment.insert("DISPLAY", ':' + m_screen.readLine().trimmed());
    environment.insert("HOME", home());
    for (const char* folder : {"CONFIG", "CACHE", "DATA", "RUNTIME"}) {
        const QString path = home() + '/' + QString(folder).toLower();
        QDir().mkpath(path);
        environment.insert(QString("XDG_%1_%2").arg(folder, folder == QString("RUNTIME") ? "DIR" : "HOME"), path);
    }
    QFile::setPermissions(home() + "/runtime", QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
    environment.insert("QT_QPA_PLATFORM", "xcb");
    environment.insert("LANG", "C.UTF-8");
    environment.insert("QT_FONT_DPI", "100"); // Xvfb's, which newer versions of Qt don't find.
    // Else programs would talk to the session bus of whoever runs the tests.
    environment.remove("DBUS_SESSION_BUS_ADDRESS");

    m_windowManager.setProcessEnvironment(environment);
    m_windowManager.setProcessChannelMode(QProcess::SeparateChannels);
    m_windowManager.setStandardErrorFile(QProcess::nullDevice());
    // openbox runs this command when it is up; the printed line is the sign to go on.
    m_windowManager.start("openbox", {"--startup", "echo ready"});
    waitFor([&] { return m_windowManager.canReadLine(); });
    // The first key changes the keyboard's mapping, and the window manager misses what comes while it takes that in.
    press({"shift"});
}

QByteArray Desktop::run(const QString& program, const QStringList& arguments)
{
    Program tool;
    tool.setProcessEnvironment(environment);
    tool.start(program, arguments);
    tool.result();
    return tool.readAllStandardOutput();
}

void Desktop::press(const QStringList& keys)
{
    run("xdotool", QStringList{"key", "--delay", "30"} + keys);
}

void Desktop::type(const QString& text)
{
    // After "--" a text that begins with a dash isn't read as an option.
    run("xdotool", {"type", "--delay", "20", "--", text});
}

bool Desktop::shows(const QString& title)
{
    return !run("xdotool", {"search", "--onlyvisible", "--name", title}).isEmpty();
}

void Desktop::takePicture(const QString& name)
{
    const QString folder = qEnvironmentVariable("QOR_PICTURES");
    if (!folder.isEmpty()) {
        run("import", {"-window", "root", folder + '/' + name + ".png"});
    }
}
