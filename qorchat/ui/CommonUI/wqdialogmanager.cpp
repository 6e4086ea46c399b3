#include "ui/CommonUI/wqdialogmanager.h"

#include "bringforward.h"
#include "common/wqsysteminfo.h"
#include "ui/CommonUI/screenroom.h"
#include "ui/CustomUI/wqmsgbox.h"
#include "ui/CustomUI/wqtitlebar.h"

#include <algorithm>
#include <memory>
#include <QApplication>
#include <QDebug>
#include <QDialog>
#include <QGlobalStatic>
#include <QLabel>
#include <QTimer>
#include <QUuid>
#include <QVBoxLayout>
#include <QWindow>

namespace {

/// The desktop forgets what it knew of a hidden window. One that is shown again before that no longer stays on top.
constexpr int WITHDRAWAL_MS = 100;
/// The window that a dialog stays in front of, as its id.
constexpr char OWNER[] = "owner";

Q_GLOBAL_STATIC(WqDialogManager, manager)

void showInTheMiddle(QWidget* window, QWidget* content)
{
    window->adjustSize();
    content->setMinimumSize(0, 0); // The screen may be smaller.
    fixWithinScreen(window);
    window->move(WqSystemInfo::Instance()->getMiddlePos(window->size()));
    window->show();
}

/// The client's own if the user is in it, or in a dialog in front of it. Only its dialogs stay in front of it. While he
/// is in another window, a click on them would bring it in front of that, unless that is on another screen.
QWindow* fullScreen()
{
    const QWindowList windows = QGuiApplication::topLevelWindows();
    const QWindow* const users = QGuiApplication::focusWindow();
    const auto found = std::find_if(windows.begin(), windows.end(), [users](const QWindow* window) {
        return window->isVisible() && window->windowStates() == Qt::WindowFullScreen &&
               (window->isActive() || (users && users->property(OWNER) == window->winId()) || areKeysBeside(window));
    });
    return found == windows.end() ? nullptr : *found;
}

void belongTo(QWindow* owner, QWidget* dialog)
{
    dialog->winId(); // Makes the native window, which can belong to the other one without being its child.
    dialog->windowHandle()->setTransientParent(owner);
}

/// For a dialog that is about to be shown.
void stayInFrontOf(QWindow* owner, QWidget* dialog)
{
    belongTo(owner, dialog);
    dialog->windowHandle()->setProperty(OWNER, owner ? owner->winId() : 0);
    // From then on the desktop knows it. Qt needn't, and would let a modal dialog of the owner block this one, too.
    QTimer::singleShot(0, dialog, [dialog] { dialog->windowHandle()->setTransientParent(nullptr); });
}

/// For a dialog that isn't in sight.
void belongToFullScreen(QWidget* dialog)
{
    QWindow* const owner = fullScreen();
    dialog->setWindowFlags((dialog->windowFlags() & ~Qt::WindowType_Mask) | (owner ? Qt::Dialog : Qt::Window));
    if (dialog->windowFlags().testFlag(Qt::WindowDoesNotAcceptFocus)) {
        keepOutOfTaskbar(dialog);
    }
    stayInFrontOf(owner, dialog);
}

/// It may begin, be minimised or be entered while the dialog is open.
void followFullScreen(QWidget* dialog)
{
    const auto owner = std::make_shared<QPointer<QWindow>>(fullScreen());
    const auto showAgain = [dialog, owner] {
        if (!dialog->isVisible() || *owner == fullScreen()) {
            return;
        }
        dialog->hide();
        QTimer::singleShot(WITHDRAWAL_MS, dialog, [dialog, owner, place = dialog->geometry()] {
            *owner = fullScreen();
            dialog->setAttribute(Qt::WA_ShowWithoutActivating); // Who is typing goes on typing.
            belongToFullScreen(dialog);
            // The desktop may have minimised it together with its former owner.
            dialog->setWindowState(dialog->windowState() & ~Qt::WindowMinimized);
            dialog->setGeometry(place); // Else some desktops put it higher by its frame.
            dialog->show();
        });
    };
    for (const QWindow* window : QGuiApplication::topLevelWindows()) {
        QObject::connect(
            window, &QWindow::windowStateChanged, dialog,
            [showAgain](Qt::WindowState state) {
                if (state == Qt::WindowFullScreen || state == Qt::WindowMinimized) {
                    showAgain();
                }
            },
            Qt::QueuedConnection);
    }
    QObject::connect(
        qGuiApp, &QGuiApplication::focusWindowChanged, dialog,
        [dialog, showAgain] {
            if (fullScreen() && !dialog->isActiveWindow()) { // Else the click that led there would be lost.
                showAgain();
            }
        },
        Qt::QueuedConnection);
}

/// Who is typing goes on typing.
void leaveKeys(QWidget* box)
{
    box->setAttribute(Qt::WA_ShowWithoutActivating);
    // Nor does it get the keys when another window closes.
    box->setWindowFlags(box->windowFlags() | Qt::WindowDoesNotAcceptFocus);
    belongToFullScreen(box);
    followFullScreen(box);
}

} // namespace

WqDialogManager* WqDialogManager::Instance()
{
    return manager();
}

MoveWidget* WqDialogManager::createDialog(MoveWidget* widget, const QString& title, bool modal, bool stayOnTop)
{
    QWindow* const owner = stayOnTop && !modal ? fullScreen() : nullptr;
    // The desktop keeps a dialog in front of the window that it blocks.
    Qt::WindowFlags flags = Qt::CustomizeWindowHint | Qt::WindowCloseButtonHint;
    flags |= modal || owner ? Qt::Dialog : Qt::Window;
    flags.setFlag(Qt::WindowStaysOnTopHint, stayOnTop);
    QWidget* const focused = widget->focusWidget(); // New flags take the focus from it.
    widget->setWindowFlags(flags);
    if (focused) {
        focused->setFocus();
    }
    widget->setWindowTitle(title);
    widget->setAttribute(Qt::WA_DeleteOnClose);
    widget->setMoveEnable(false);
    widget->setAnswersKeys(true);
    connect(widget, SIGNAL(sig_closeDialog()), widget, SLOT(close()));
    if (modal) {
        blockUsersWindow(widget);
    } else if (stayOnTop) {
        stayInFrontOf(owner, widget);
        followFullScreen(widget);
    }
    showInTheMiddle(widget, widget);
    return widget;
}

MoveWidget* WqDialogManager::createDialogUnModal(MoveWidget* widget, const QString& title)
{
    auto* frame = new MoveWidget;
    frame->setWindowFlags(Qt::CustomizeWindowHint | Qt::WindowCloseButtonHint | Qt::WindowMinimizeButtonHint);
    frame->setWindowTitle(title);
    widget->setParent(frame);
    widget->setMoveEnable(false);
    connect(widget, &MoveWidget::sig_closeDialog, frame, &QWidget::close);

    auto* titleBar = new WqTitleBar(frame);
    connect(titleBar, &WqTitleBar::sig_closeBtn_clicked, frame, &QWidget::close);
    titleBar->setTitle(title);
    titleBar->setShowType(WqTitleBar::TitleButton_Close);
    titleBar->setTranslucentBackground(true);

    auto* column = new QVBoxLayout(frame);
    column->setSpacing(0);
    column->setMargin(1);
    column->addWidget(titleBar);
    column->addWidget(widget);
    showInTheMiddle(frame, widget);
    return frame;
}

QWindow* WqDialogManager::usersWindow()
{
    const QWidget* active = QApplication::activeWindow();
    QWindow* window = active ? active->windowHandle() : nullptr;
    // What is closing, and the busy sign, soon leave him to the window behind them.
    while (window && (!window->isVisible() || window->flags().testFlag(Qt::WindowDoesNotAcceptFocus))) {
        window = window->transientParent();
    }
    // A dialog that blocks it has the keys in its place. Two that block the same window would fight for them.
    for (QWindow* dialog : QGuiApplication::topLevelWindows()) {
        if (window && dialog->transientParent() == window && dialog->isVisible() &&
            dialog->modality() == Qt::WindowModal && !dialog->flags().testFlag(Qt::WindowDoesNotAcceptFocus)) {
            window = dialog;
        }
    }
    return window;
}

void WqDialogManager::blockUsersWindow(QWidget* dialog)
{
    QWindow* const blocked = usersWindow();
    belongTo(blocked, dialog);
    dialog->setWindowModality(Qt::WindowModal);
    if (blocked && !dialog->windowFlags().testFlag(Qt::WindowDoesNotAcceptFocus)) { // A click on it leads back here.
        connect(blocked, &QWindow::activeChanged, dialog, [blocked, dialog] {
            if (QGuiApplication::focusWindow() == blocked && dialog->isVisible()) {
                dialog->activateWindow();
            }
        });
    }
}

WqMsgBox* WqDialogManager::createMsgBox(const QString& title, const QString& text, const QString& taskId, bool okOnly,
                                        int autoCloseMs, bool playSound)
{
    WqMsgBox* box = makeBox(title, text, taskId);
    if (!box) {
        return nullptr;
    }
    if (okOnly) {
        box->setStandardButtons(WqMsgBox::StandardButton_Ok);
    }
    box->setPlaySound(playSound);
    if (autoCloseMs > 0) {
        leaveKeys(box);
        box->startCloseWidgetTimeOut(autoCloseMs);
    }
    box->show();
    return box;
}

WqMsgBox* WqDialogManager::ask(QObject* asker, const QString& title, const QString& text,
                               const std::function<void(int answer)>& onAnswer)
{
    WqMsgBox* box = makeQuestion(asker, title, text, onAnswer);
    if (box) {
        blockUsersWindow(box);
        box->show();
    }
    return box;
}

WqMsgBox* WqDialogManager::interrupt(QObject* asker, const QString& title, const QString& text,
                                     const std::function<void(int answer)>& onAnswer)
{
    WqMsgBox* box = makeQuestion(asker, title, text, onAnswer);
    if (box) {
        leaveKeys(box);
        box->show();
    }
    return box;
}

WqMsgBox* WqDialogManager::makeBox(const QString& title, const QString& text, const QString& taskId)
{
    const bool isShown = std::any_of(m_boxes.cbegin(), m_boxes.cend(), [&](const QPointer<WqMsgBox>& box) {
        return box && box->isVisible() && box->getMessageText() == text;
    });
    if (isShown) {
        return nullptr;
    }

    auto* box = new WqMsgBox;
    box->setMessageTitle(title);
    box->setMessageText(text);

    connect(box, &WqMsgBox::sig_Accept, this, [this, taskId] { emit sig_onMsgBoxResult(taskId, 1); });
    connect(box, &WqMsgBox::sig_Reject, this, [this, taskId] { emit sig_onMsgBoxResult(taskId, 0); });
    connect(box, &WqMsgBox::sig_closeDialog, this, [this, taskId, box] {
        // A later box may have taken over the id.
        if (m_boxes.value(taskId) == box) {
            m_boxes.remove(taskId);
        }
        if (box->closeType() == -1) {
            emit sig_onMsgBoxResult(taskId, -1);
        }
    });
    m_boxes.insert(taskId, box);
    return box;
}

WqMsgBox* WqDialogManager::makeQuestion(QObject* asker, const QString& title, const QString& text,
                                        const std::function<void(int answer)>& onAnswer)
{
    const QString id = QUuid::createUuid().toString();
    WqMsgBox* box = makeBox(title, text, id);
    if (!box) {
        return nullptr;
    }
    qDebug() << "asks:" << text;
    auto* once = new QObject(asker);
    connect(this, &WqDialogManager::sig_onMsgBoxResult, once, [id, once, onAnswer](const QString& task, int answer) {
        if (task == id) {
            once->deleteLater();
            onAnswer(answer);
        }
    });
    return box;
}

void WqDialogManager::closeMsgBox(const QString& taskId)
{
    if (taskId.isEmpty()) {
        qCritical() << "[ERROR]"
                    << "sTaskId is empty";
    } else if (!m_boxes.contains(taskId)) {
        qCritical() << "[ERROR]"
                    << "can not find MsgBox";
    } else if (WqMsgBox* box = m_boxes.value(taskId)) {
        box->closeWidget();
    }
}

QDialog* WqDialogManager::createErrorTip(const QString& text)
{
    auto* tip = new QDialog;
    tip->setWindowFlags(Qt::WindowStaysOnTopHint);
    tip->setAttribute(Qt::WA_DeleteOnClose);
    tip->setFixedSize(380, 180);
    auto* label = new QLabel(text);
    label->setTextFormat(Qt::PlainText);
    label->setWordWrap(true);
    label->setAlignment(Qt::AlignCenter);
    (new QVBoxLayout(tip))->addWidget(label);
    tip->move(WqSystemInfo::Instance()->getMiddlePos(tip->size()));
    tip->show();
    return tip;
}
