/*
 * Places a popup next to a button and lets the keyboard press the panel's own buttons. The popup
 * deletes itself on closing, so it has to be created with new, and a pointer to it is good only
 * until then.
 */
#include "whiteboardclient/customwidget/toolpanel.h"

#include "ui/CustomUI/wqcustomstyle.h"

#include <QAbstractButton>
#include <QKeyEvent>
#include <QScreen>

namespace {

constexpr int GAP = 16;
constexpr int CORNER = 8; // as in the skin

} // namespace

ToolPanel::ToolPanel(QWidget* parent)
    : QWidget(parent, Qt::Popup | Qt::FramelessWindowHint | Qt::NoDropShadowWindowHint)
{
    setAttribute(Qt::WA_DeleteOnClose);
    // A QWidget subclass needs this to paint the background of a style sheet.
    setAttribute(Qt::WA_StyledBackground);
    // The press outside that closes the popup isn't passed on to what lies beneath.
    setAttribute(Qt::WA_NoMouseReplay);
}

void ToolPanel::popUpBeside(const QWidget* button)
{
    // First, since the place is worked out from the final size: a panel 100 high beside a button
    // 40 high starts 30 above it.
    adjustSize();
    WqCustomStyle::cutCorners(this, CORNER);
    const QRect screen = button->screen()->availableGeometry();
    const QPoint wanted = button->mapToGlobal({button->width() + GAP, (button->height() - height()) / 2});
    move(qBound(screen.left(), wanted.x(), screen.right() - width()),
         qBound(screen.top(), wanted.y(), screen.bottom() - height()));
    show();
}

void ToolPanel::keyPressEvent(QKeyEvent* event)
{
    auto* button = qobject_cast<QAbstractButton*>(focusWidget());
    if (button && (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter)) {
        button->click();
    } else {
        // Escape gets here too, and Qt closes a popup on it.
        QWidget::keyPressEvent(event);
    }
}
