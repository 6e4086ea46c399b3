#include "ui/CustomUI/wqpopupmenu.h"

#include "compositing.h"
#include "ui/CustomUI/wqcustomstyle.h"

#include <QApplication>
#include <QMouseEvent>
#include <QStyle>

namespace {

const WqMenuType NOT_SET = static_cast<WqMenuType>(-1);
const int ICON_SIZE = 18;
const int CORNER = 8; // as in the skin

} // namespace

WqPopUpMenu::WqPopUpMenu(QWidget* parent)
    : QMenu(parent)
    , m_type(NOT_SET)
{
    setWindowFlags(Qt::Popup | Qt::FramelessWindowHint);
    // Without a compositor, what is half clear at its edge would be dark.
    setAttribute(Qt::WA_TranslucentBackground, isDesktopCompositing());
    setFocusPolicy(Qt::NoFocus);
    connect(WqCustomStyle::instance(), SIGNAL(sig_changeSkin()), this, SLOT(slot_changeSkin()));
    connect(this, &QMenu::aboutToShow, this, &WqPopUpMenu::alignEntries);
    connect(this, &QMenu::aboutToShow, this, [this] { m_pointedAt = QApplication::widgetAt(QCursor::pos()); });
    connect(this, &QMenu::aboutToHide, this, &WqPopUpMenu::leavePointedAt);
}

WqPopUpMenu* WqPopUpMenu::forOnce(QWidget* owner)
{
    auto* menu = new WqPopUpMenu(owner);
    menu->setMenuType(NoArrow);
    connect(menu, &QMenu::aboutToHide, menu, &QObject::deleteLater);
    return menu;
}

void WqPopUpMenu::setMenuType(WqMenuType type)
{
    static const QVector<const char*> NAMES{"NoArrow", "LeftArrow", "BottomArrow", "RightArrow"};
    m_type = type;
    setObjectName("WqPopUpMenu");
    if (const char* name = NAMES.value(type)) {
        setProperty("Type", name);
        style()->unpolish(this);
        style()->polish(this);
    }
}

void WqPopUpMenu::slot_changeSkin()
{
    if (m_type != NOT_SET) {
        setMenuType(m_type);
    }
}

void WqPopUpMenu::alignEntries()
{
    if (platformMenu()) {
        return; // The desktop draws it, and aligns them itself.
    }
    QPixmap empty(ICON_SIZE, ICON_SIZE);
    empty.fill(Qt::transparent);
    const QIcon icon(empty);
    for (QAction* action : actions()) {
        if (!action->isCheckable() && !action->isSeparator()) {
            action->setIcon(icon);
        }
    }
}

/// A button whose menu the mouse went to isn't told that it left.
void WqPopUpMenu::leavePointedAt()
{
    if (m_pointedAt && !m_pointedAt->rect().contains(m_pointedAt->mapFromGlobal(QCursor::pos()))) {
        m_pointedAt->setAttribute(Qt::WA_UnderMouse, false);
        m_pointedAt->update();
    }
}

bool WqPopUpMenu::event(QEvent* event)
{
    // A menu's own handling would cut the window to the menu's frame, which the skin draws rounded.
    if (event->type() == QEvent::Resize) {
        WqCustomStyle::cutCorners(this, CORNER);
    }
    return QWidget::event(event);
}

void WqPopUpMenu::mouseReleaseEvent(QMouseEvent* event)
{
    QAction* action = m_autoClose ? nullptr : actionAt(event->pos());
    if (action) {
        action->trigger();
    } else {
        QMenu::mouseReleaseEvent(event);
    }
}

void WqPopUpMenu::focusOutEvent(QFocusEvent* event)
{
    close();
    QWidget::focusOutEvent(event);
}
