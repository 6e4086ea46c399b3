/*
 * Gives a dialog the brand's name and icon, reports its closing, and turns Return and Escape into
 * clicks on its buttons. keyPressEvent() does so only once m_answersKeys is set, and asks
 * buttonForReturn() which button Return means. The setters for moving keep their value and pass it
 * on only if m_engine is there.
 */
#include "ui/CustomUI/movewidget.h"

#include "ui/CustomUI/moveandresizeimp.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/CustomUI/wqmsgbox.h"
#include "ui/CustomUI/wqpublicbtn.h"

#include <QApplication>
#include <QKeyEvent>

namespace {

/// The tip or question in sight that came by itself, and has no keys.
QWidget* interruption()
{
    for (QWidget* window : QApplication::topLevelWidgets()) {
        if (qobject_cast<WqMsgBox*>(window) && window->isVisible() &&
            window->windowFlags().testFlag(Qt::WindowDoesNotAcceptFocus)) {
            return window;
        }
    }
    return nullptr;
}

} // namespace

MoveWidget::MoveWidget(QWidget* parent)
    : QWidget(parent)
{
    slot_onOEMInfoChange();
    connect(WqCustomStyle::instance(), SIGNAL(sig_onOEMInfoChange()), this, SLOT(slot_onOEMInfoChange()));
}

MoveWidget::~MoveWidget() = default;

void MoveWidget::setMovableHeight(int height)
{
    m_movableHeight = height;
    if (m_engine) {
        m_engine->setTitleHeight(static_cast<uint>(height));
    }
}

void MoveWidget::setMoveEnable(bool enable)
{
    m_moveEnable = enable;
    if (m_engine) {
        m_engine->setWidgetMovable(enable);
    }
}

// Switches the keys on as well. The buttons are held by QPointer, so one that is deleted later
// counts as not given.
void MoveWidget::setAnswerButtons(QAbstractButton* accept, QAbstractButton* reject)
{
    m_acceptButton = accept;
    m_rejectButton = reject;
    m_answersKeys = true;
}

void MoveWidget::ignoreTyping()
{
    m_ignoresReturn = true;
    // Reaches only the buttons that exist by now. With Qt::TabFocus a click doesn't give them the
    // focus either.
    for (WqPublicBtn* button : findChildren<WqPublicBtn*>()) {
        button->setFocusPolicy(Qt::TabFocus);
    }
    setFocus(); // Else the first of them has it.
}

void MoveWidget::closeEvent(QCloseEvent* event)
{
    emit sig_closeDialog();
    QWidget::closeEvent(event);
}

void MoveWidget::keyPressEvent(QKeyEvent* event)
{
    // A key that is still held down from the window before answers nothing here.
    if (!m_answersKeys || event->isAutoRepeat()) {
        QWidget::keyPressEvent(event);
        return;
    }
    QAbstractButton* pressed = nullptr;
    switch (event->key()) {
    case Qt::Key_Return:
    case Qt::Key_Enter:
        pressed = buttonForReturn();
        break;
    case Qt::Key_Escape:
        // A WqMsgBox skips this and goes on to its own reject button.
        if (QWidget* const meant = interruption(); meant && !qobject_cast<WqMsgBox*>(this)) {
            meant->close(); // And not this form, with what is filled in.
            return;
        }
        if (!m_rejectButton) {
            close();
            return;
        }
        pressed = m_rejectButton;
        break;
    default:
        QWidget::keyPressEvent(event);
    }
    if (pressed) {
        // Does nothing if the button is disabled, so a key can't do more than the mouse.
        pressed->click();
    }
}

// Looks in this order: the push button in focus, nothing if typing is ignored, the accept button,
// then the only visible solid button that isn't checkable. Null means that Return does nothing.
QAbstractButton* MoveWidget::buttonForReturn() const
{
    // Another kind of button, such as a QToolButton, doesn't count here even when it has the
    // focus.
    if (auto* focused = qobject_cast<QPushButton*>(focusWidget())) {
        return focused;
    }
    if (m_ignoresReturn) {
        return nullptr;
    }
    if (m_acceptButton) {
        return m_acceptButton;
    }
    WqPublicBtn* only = nullptr;
    for (WqPublicBtn* button : findChildren<WqPublicBtn*>()) {
        if (button->btnStyle() == BtnStyle_Solid && !button->isCheckable() && button->isVisible()) {
            if (only) {
                // With two candidates there is no telling which is meant, so neither is pressed. A
                // disabled one counts too.
                return nullptr;
            }
            only = button;
        }
    }
    return only;
}

void MoveWidget::slot_onHideWindow()
{
    emit sig_hideWindow();
}

void MoveWidget::slot_onOEMInfoChange()
{
    setWindowTitle(WqCustomStyle::instance()->getAppDisplayName());
    setWindowIcon(WqCustomStyle::instance()->getAppThemeIcon());
}
