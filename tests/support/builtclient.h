#pragma once

#include "localservice.h"
#include "support/desktop.h"
#include "support/printing.h"

#include <gtest/gtest.h>
#include <QPoint>
#include <QSettings>
#include <QSize>

/// A widget, a row of a list, a menu entry, a tab or a QML item.
struct Thing
{
    QString kind; ///< A widget's class, or "row", "entry", "tab", "item", "figure".
    QString name;
    QString text; ///< A row's is its Qt::AccessibleTextRole, or else its Qt::DisplayRole.
    QPoint centre;
    QSize size;
    bool isEnabled = false;
    bool isChecked = false; ///< A row: it is the current one.
    qreal scale = 1;        ///< How many of the screen's pixels, in which the centre is given, make one of the size's.
    QString process{};      ///< The application's name: a visit to another service is one of its own.
    int number = 0;         ///< In that process.
};

/// A person's computer with the built program on a screen of its own, used with a real mouse and keyboard.
///
/// "what" names a thing in sight: by its object name, its class or its whole text, or by a part of its text after "~".
/// "name=text" asks for both. What the window in front shows is found first, and what a visit to another service shows
/// before what the client at home does. Whatever takes a "what" waits for it.
///
///     LocalService service;
///     BuiltClient anna(service), ben(service);
///     ASSERT_TRUE(anna.signIn("anna@harbour.test"));
///     ASSERT_TRUE(anna.click("reddotBtn_AdBk"));
///     ASSERT_TRUE(anna.click("row=~Ben"));
class BuiltClient
{
public:
    using Result = testing::AssertionResult;

    explicit BuiltClient(const LocalService& service);
    /// After a failed test it prints the end of the client's log.
    ~BuiltClient();

    /// In "global.ini", for example "app/autoLogin".
    void set(const QString& setting, const QVariant& value);
    QString get(const QString& setting) const;
    /// Before the start: 0 English, 1 Simplified and 2 Traditional Chinese.
    void setLanguage(int language);
    /// A shell script that the client finds before the desktop's program of this name.
    void replaceProgram(const QString& name, const QByteArray& commands);

    void start(const QStringList& arguments = {});
    /// Starts the program a second time, as the browser does. Gives the exit code.
    int openLink(const QString& link);
    /// Starts the client if it doesn't run, and goes through the login window as far as the main frame. Of several
    /// enterprises it chooses the one with this text.
    Result signIn(const QString& account, const QString& enterprise = "Harbour", const QString& password = "harbour");

    Result sees(const QString& what);
    Result seesNo(const QString& what);
    /// Waits until it is enabled, too.
    Result click(const QString& what);
    Result rightClick(const QString& what);
    Result doubleClick(const QString& what);
    Result hover(const QString& what);
    Result drag(const QString& what, const QString& onto);
    /// Replaces what the field holds.
    Result fill(const QString& what, const QString& text);
    void type(const QString& text) { desktop.type(text); }
    void press(const QStringList& keys) { desktop.press(keys); }

    /// What is in sight now; nothing while the client doesn't answer.
    QVector<Thing> things() { return inspect(nullptr); }
    std::optional<Thing> find(const QString& what);
    /// One line for each thing with a name or a text.
    QString describe();

    /// Waits until the client's log holds this, and forgets what came before.
    bool logs(const QByteArray& text);

    Desktop desktop;
    Program program;

private:
    /// Brings the thing into sight before, if there is one.
    QVector<Thing> inspect(const Thing* wanted);
    QVector<Thing> inspect(const QString& process, const QByteArray& question);
    Result failure(const QString& text);
    /// Puts the mouse on it, and does this there.
    Result point(const QString& what, const QStringList& action);
    void launch(Program& process, const QStringList& arguments);
    QSettings settings() const;

    QByteArray m_log;
};
