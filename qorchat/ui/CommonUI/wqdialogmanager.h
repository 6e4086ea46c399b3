#pragma once

#include <functional>
#include <QMap>
#include <QObject>
#include <QPointer>

class MoveWidget;
class QDialog;
class QWindow;
class WqMsgBox;

/// What a message box answers. No is also no answer in time.
namespace BoxAnswer {
enum : int { Closed = -1, No = 0, Yes = 1 };
} // namespace BoxAnswer

/// Frames the client's dialogs and opens its message boxes. For the GUI thread.
class WqDialogManager : public QObject
{
    Q_OBJECT

public:
    /// Null once the program ends.
    static WqDialogManager* Instance();

    /// Shows the widget as a dialog: in the middle, at its own size, with a frame that can close it. It is deleted when
    /// it closes, and answers Return and Escape (see MoveWidget). A modal one answers a click, and blocks the window
    /// that the user is in.
    MoveWidget* createDialog(MoveWidget* widget, const QString& title, bool modal, bool stayOnTop = false);
    /// Shows it in a frame that is returned, that blocks nothing and is only hidden when it closes.
    MoveWidget* createDialogUnModal(MoveWidget* widget, const QString& title);

    /// Tells or asks something, and blocks nothing. The answer comes once, as sig_onMsgBoxResult with the same task id.
    /// With okOnly there is no Cancel. After autoCloseMs, if above 0, the answer is 0; such a box takes no keys from
    /// somebody who is typing. Null while another box shows the same text. The text may hold markup and links, so
    /// escape other people's words.
    WqMsgBox* createMsgBox(const QString& title, const QString& text, const QString& taskId, bool okOnly = false,
                           int autoCloseMs = -1, bool playSound = false);
    /// A box with OK and Cancel, whose answer goes to the function unless the asker has gone. It answers a click, and
    /// blocks the window that the user is in. Null, and nothing happens, while the same question is open.
    WqMsgBox* ask(QObject* asker, const QString& title, const QString& text,
                  const std::function<void(int answer)>& onAnswer);
    /// The same for a question that comes unasked: it blocks nothing, and who is typing goes on typing.
    WqMsgBox* interrupt(QObject* asker, const QString& title, const QString& text,
                        const std::function<void(int answer)>& onAnswer);

    /// The one that the user is in, or the dialog that blocks it. Null while he is in another program.
    static QWindow* usersWindow();
    /// Lets a dialog that isn't shown yet block that window, and those that belong to it, until it closes. Nothing ever
    /// blocks the whole program: a call can be answered, and a meeting's microphone muted, whatever is open.
    static void blockUsersWindow(QWidget* dialog);

    // Not used by the client itself.
    void closeMsgBox(const QString& taskId);
    QDialog* createErrorTip(const QString& text);

signals:
    /// The index is a BoxAnswer.
    void sig_onMsgBoxResult(QString taskId, int index);

private:
    WqMsgBox* makeBox(const QString& title, const QString& text, const QString& taskId);
    WqMsgBox* makeQuestion(QObject* asker, const QString& title, const QString& text,
                           const std::function<void(int answer)>& onAnswer);

    QMap<QString, QPointer<WqMsgBox>> m_boxes;
};
