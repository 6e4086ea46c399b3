/*
 * Ties the meeting window to the desktop's window handling. Number and time arrive from the
 * meeting window as separate signals and are joined into one title, while requests for a window
 * state come through WqConfCtrl. In the other direction event() reports state changes, presses on
 * the title bar and moves. A close goes through only once the meeting window has left; until then
 * it raises a question, whose answer ends or leaves the call and hides the frame. The title bar
 * must be created before the layout that takes it in.
 */
#include "ui/MeetingUI/conferencemainwgt_dtk.h"

#include "bringforward.h"
#include "logic/wqconfctrl.h"
#include "ui/CommonUI/screenroom.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/ConferenceUI/confquitconfirmwgt.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/CustomUI/wqtitlebar.h"
#include "ui/MeetingUI/conferencemainwgt.h"

#include <QBoxLayout>
#include <QCloseEvent>

namespace {

constexpr QSize SMALLEST(890, 617);

} // namespace

ConferenceMainWgt_dtk::ConferenceMainWgt_dtk(QWidget* parent)
    : MoveAndResizeWidget(parent)
{
    using Frame = ConferenceMainWgt_dtk;
    setObjectName("ConferenceMainWgt_dtk");
    setWindowTitle(tr("Conference"));
    createTitleBar();
    m_window = new ConferenceMainWgt(this);
    setCentralWidget(m_window);
    // A small screen lowers the limit: with room for 1280 x 600 the frame starts at 890 x 600.
    setMinimumSize(SMALLEST.boundedTo(screenRoom()));
    resize(minimumSize());
    m_window->setFocus();

    connect(m_window, &ConferenceMainWgt::sig_updateTime, this, &Frame::slot_updateTime);
    connect(m_window, &ConferenceMainWgt::sig_updateTitle, this, &Frame::slot_updateTitle);
    connect(m_window, &ConferenceMainWgt::sig_updateMyRoleInfo, this, &Frame::slot_updateMyRoleInfo);
    connect(m_window, &ConferenceMainWgt::sig_closeWgt, this, &QWidget::close);
    const auto* meetings = WqConfCtrl::Instance();
    connect(meetings, &WqConfCtrl::sig_reqConfWgtWindowState, this, &Frame::slot_reqConfWgtWindowState);
    connect(meetings, &WqConfCtrl::sig_onConfRenderDoubleClick, this, &Frame::slot_onConfRenderDoubleClick);
}

ConferenceMainWgt_dtk::~ConferenceMainWgt_dtk()
{
    // The question isn't a child of the frame, so Qt wouldn't delete it along with it. If it's
    // gone already, the QPointer is null and the delete does nothing.
    delete m_question;
}

void ConferenceMainWgt_dtk::createTitleBar()
{
    using Frame = ConferenceMainWgt_dtk;
    m_titleBar = new WqTitleBar(this);
    m_titleBar->setTitle(WqCustomStyle::instance()->getAppDisplayName());
    m_titleBar->setShowType(WqTitleBar::TitleButton_MinMaxClose);
    m_titleBar->hide();
    connect(m_titleBar, &WqTitleBar::sig_minBtn_clicked, this, &Frame::slot_showMinimized);
    connect(m_titleBar, &WqTitleBar::sig_maxBtn_clicked, this, &Frame::slot_showMaximized);
    connect(m_titleBar, &WqTitleBar::sig_norBtn_clicked, this, &Frame::slot_showNormal);
    connect(m_titleBar, &WqTitleBar::sig_closeBtn_clicked, this, &QWidget::close);
}

void ConferenceMainWgt_dtk::setCentralWidget(QWidget* widget)
{
    auto* layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSizeConstraint(QLayout::SetNoConstraint);
    layout->setSpacing(0);
    layout->addWidget(m_titleBar);
    layout->addWidget(widget, 1);
}

void ConferenceMainWgt_dtk::slot_updateTime(const QString& sText)
{
    m_time = sText;
    slot_updateTitleBarText();
}

void ConferenceMainWgt_dtk::slot_updateTitle(const QString& sText)
{
    m_number = sText;
    slot_updateTitleBarText();
}

void ConferenceMainWgt_dtk::slot_updateTitleBarText()
{
    // Built anew from both stored parts, since either may change alone. The number comes before
    // the first tick, so the time then still reads 00:00:00.
    setWindowTitle(tr("Conference Number: ") + m_number + "     " + m_time);
    m_titleBar->setTitle(windowTitle());
}

void ConferenceMainWgt_dtk::slot_showNormal()
{
    // In full screen showNormal() would end that state behind the back of m_isFullScreen, and the
    // next double click would go the wrong way.
    if (isMaximized()) {
        showNormal();
    }
}

void ConferenceMainWgt_dtk::slot_reqConfWgtWindowState(Qt::WindowState eState)
{
    if (eState == Qt::WindowNoState) {
        bringToFront();
    } else if (eState == Qt::WindowMinimized) {
        slot_showMinimized();
    } else if (eState == Qt::WindowMaximized) {
        slot_showMaximized();
    }
}

void ConferenceMainWgt_dtk::bringToFront()
{
    bringForward(this);
}

void ConferenceMainWgt_dtk::slot_onConfRenderDoubleClick(bool comesForward)
{
    m_isFullScreen = !m_isFullScreen;
    if (m_isFullScreen) {
        // Noted only on the way in; on the way out the frame is in full screen and the answer
        // would be lost.
        m_wasMaximized = isMaximized();
    }
    const Qt::WindowState state = m_isFullScreen   ? Qt::WindowFullScreen
                                  : m_wasMaximized ? Qt::WindowMaximized
                                                   : Qt::WindowNoState;
    // Keeps the minimised bit, so that a change made while the frame is minimised doesn't open it
    // on the user's desktop.
    setWindowState(state | (windowState() & Qt::WindowMinimized));
    if (comesForward) {
        bringToFront();
    }
}

bool ConferenceMainWgt_dtk::event(QEvent* event)
{
    // Qt sends events from within the constructor, such as the one for a new child, before
    // m_window is assigned.
    if (!m_window) { // Still being built.
        return MoveAndResizeWidget::event(event);
    }
    const QEvent::Type type = event->type();
    if (type == QEvent::WindowStateChange) {
        m_window->slot_windowStateChange(static_cast<QWindowStateChangeEvent*>(event)->oldState(), windowState());
    } else if (type == QEvent::NonClientAreaMouseButtonPress || type == QEvent::NonClientAreaMouseButtonRelease) {
        m_window->setIsPressedTitleBar(type == QEvent::NonClientAreaMouseButtonPress);
    } else if (type == QEvent::Move) {
        emit WqConfCtrl::Instance()->sig_onConfWgtPosChange();
    }
    return MoveAndResizeWidget::event(event);
}

void ConferenceMainWgt_dtk::closeEvent(QCloseEvent* event)
{
    // Ignoring the event keeps the frame open until the answer comes. Closing again while the
    // question is open adds no second one.
    event->setAccepted(m_window->hasLeft());
    if (m_window->hasLeft() || m_question) {
        return;
    }
    auto* question = new ConfQuitConfirmWgt(m_role);
    m_question = question;
    connect(question, &ConfQuitConfirmWgt::sig_Result, this,
            [this](const QVariant& answer) { takeAnswer(answer.toInt()); });
    WqDialogManager::Instance()->createDialog(question, tr("Leave the conference"), true, true);
}

void ConferenceMainWgt_dtk::takeAnswer(int answer)
{
    // Any other answer keeps the user in the meeting. The frame is hidden, not closed, so the
    // meeting window lives on while the call ends.
    if (answer == ConfQuitConfirmWgt::End) {
        m_window->slot_terminate();
        hide();
    } else if (answer == ConfQuitConfirmWgt::Leave) {
        m_window->slot_hangup();
        hide();
    }
}
