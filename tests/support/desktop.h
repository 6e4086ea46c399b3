#pragma once

#include "support/program.h"

#include <QString>
#include <QTemporaryDir>

/// A screen, a window manager, and a user with an empty home folder, who has a keyboard and a mouse.
class Desktop
{
public:
    Desktop();

    QProcessEnvironment environment;
    QString home() const { return m_home.path(); }

    /// "Return", "Tab", "ctrl+a", one after another.
    void press(const QStringList& keys);
    void type(const QString& text);
    bool shows(const QString& title);
    /// As this user, to its end. Gives what it printed.
    QByteArray run(const QString& program, const QStringList& arguments);
    QByteArray xdotool(const QStringList& arguments) { return run("xdotool", arguments); }
    /// The screen, kept in the folder that QOR_PICTURES names.
    void takePicture(const QString& name);

private:
    QTemporaryDir m_home;
    Program m_screen;
    Program m_windowManager;
};
