#pragma once

#include <functional>
#include <memory>
#include <QMap>
#include <QProcess>
#include <QString>
#include <QTemporaryDir>

/// Goes on with this program's events until the condition holds. False after 20 seconds.
bool waitFor(const std::function<bool()>& condition);

/// A program that is gone with the test, also when that is killed.
class Program : public QProcess
{
public:
    ~Program() override;
    /// The exit code, or -1 when it doesn't end.
    int result();

protected:
    void setupChildProcess() override;
};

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
    /// Whether a window of at least this size is seen.
    bool shows(int width, int height);
    bool shows(const QString& title);
    /// Measured from the corner of the window in front.
    void clickInFront(int x, int y);
    /// The screen, kept in the folder that QOR_PICTURES names.
    void takePicture(const QString& name);

private:
    QByteArray run(const QString& program, const QStringList& arguments);

    QTemporaryDir m_home;
    Program m_screen;
    Program m_windowManager;
};
