/*
 * Builds a frameless menu from plain panels that handle no mouse events themselves. Each panel is
 * a key in m_actions, with the function it stands for. The constructor makes the menu an event
 * filter of the whole application, and eventFilter then both hides the menu and runs the pressed
 * panel's function. Names, picture and the management entry are filled in by setPersonInfo, once
 * at construction and again only when somebody calls it, while the red dot is brought up to date
 * at each showing.
 */
#include "ui/CustomUI/wqpopmenu.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "common/wqwhitelabelconfig.h"
#include "compositing.h"
#include "ui/CommonUI/form.h"
#include "ui/CommonUI/roundheadlabel.h"
#include "ui/CustomUI/usermenu.h"
#include "ui/CustomUI/weblink.h"
#include "ui/CustomUI/wqreddot.h"

#include <cmath>
#include <QApplication>
#include <QPainter>
#include <QWindow>

namespace {

/// Around the panel, for its shadow.
constexpr int MARGIN = 10;
// The number of shadow rings. The outermost lies 4 pixels outside the panel, within MARGIN.
constexpr int SHADOW = 5;
constexpr int RADIUS = 8;
constexpr int INDENT = 32;

QFrame* divider(const char* name)
{
    auto* line = Form::named<QFrame>(name);
    line->setFrameStyle(QFrame::HLine | QFrame::Sunken);
    return line;
}

} // namespace

WqPopMenu::WqPopMenu(QWidget* parent)
    : QWidget(parent, Qt::Tool | Qt::FramelessWindowHint)
    , namelbl(UserMenu::makeLine("namelbl", QFont::Bold))
    , departLbl(UserMenu::makeLine("departLbl", QFont::Normal))
    , headLbl(UserMenu::makeHead())
{
    setObjectName("WqPopMenu");
    setWindowTitle("Form");
    setFixedSize(262, 294);
    setAttribute(Qt::WA_TranslucentBackground);
    setMouseTracking(true);

    manageWgt = makeEntry("manage", tr("Management Platform"), UserMenu::openManagement);
    QWidget* help = makeEntry("help", tr("Help Center"), getHelpUrl);
    QWidget* about = makeEntry("about", tr("About"), UserMenu::showAbout);
    QWidget* logout = makeEntry("logout", tr("Log Out"), UserMenu::logOut);
    logout->setFixedHeight(34);
    Form::fill(this,
               {makeHead(), divider("line"), makeEntry("center", tr("Personal Center "), UserMenu::openPersonalCenter),
                manageWgt, makeEntry("setting", tr("Setting"), UserMenu::showSettings), help, about, divider("line_2"),
                logout},
               0);
    // The lower margin is doubled: paintEvent leaves 10 pixels for the shadow, and the other 10
    // are free panel below the last entry.
    layout()->setContentsMargins(MARGIN, MARGIN, MARGIN, 2 * MARGIN);
    help->setHidden(WqWhiteLabelConfig().helpUrl() == "NA");
    // The dot is a child of the entry's text label, and showEvent places it by that label's size.
    m_redDot = new WqRedDot(about->findChild<QLabel*>());
    m_redDot->hide();
    setPersonInfo();
    qApp->installEventFilter(this);
}

QWidget* WqPopMenu::makeHead()
{
    QWidget* head = Form::row({Form::column({nullptr, namelbl, departLbl, nullptr}, 4), headLbl}, 0);
    head->setObjectName("headWidget");
    head->setFixedHeight(UserMenu::HEAD_HEIGHT);
    head->layout()->setContentsMargins(INDENT, 0, 20, 0);
    m_actions.insert(head, UserMenu::showOwnCard);
    return head;
}

// Actions are plain function pointers, so an entry can call only static or free functions. The
// panel is the key, not its label: a press that the label ignores goes on to the panel, where
// eventFilter finds it.
QWidget* WqPopMenu::makeEntry(const QString& name, const QString& text, Action action)
{
    auto* label = new QLabel(text);
    label->setObjectName(name + "Lbl");
    QWidget* panel = Form::row({label});
    panel->setObjectName(name + "Wgt");
    panel->setProperty("isEntry", true); // The skin colours it under the pointer.
    panel->layout()->setContentsMargins(INDENT, 0, 0, 0);
    m_actions.insert(panel, action);
    return panel;
}

void WqPopMenu::setPersonInfo()
{
    const WqUserPointer self = appContext()->getMySelfInfo();
    UserMenu::showInLine(namelbl, self->getName());
    UserMenu::showInLine(departLbl, UserMenu::ownDepartment());
    UserMenu::showOwnPicture(headLbl);
    manageWgt->setVisible(UserMenu::mayManage());
}

void WqPopMenu::getHelpUrl()
{
    if (const QString address = WqWhiteLabelConfig().helpUrl(); address != "PROVISION") {
        WebLink::open(address);
    } else {
        WebLink::openHelpPage();
    }
}

// Sees a press once for the window and again for each widget it passes through. The menu and its
// window handle are left out, or a press on the margin would hide it.
bool WqPopMenu::eventFilter(QObject* watched, QEvent* event)
{
    const bool isPress = event->type() == QEvent::MouseButtonPress;
    const bool isOnOther = (isPress || event->type() == QEvent::NonClientAreaMouseButtonPress) && watched != this &&
                           watched != windowHandle();
    if (isOnOther || event->type() == QEvent::ApplicationDeactivate) {
        hide();
    }
    // An object that is no entry yields a null action. The menu is already hidden here, so it
    // doesn't stand over a window that the action opens.
    if (const Action action = isPress ? m_actions.value(watched) : nullptr) {
        action();
    }
    // The press still reaches what lies under the pointer.
    return false;
}

void WqPopMenu::paintEvent(QPaintEvent*)
{
    const QRect panel = rect().adjusted(MARGIN, MARGIN, -MARGIN, -MARGIN);
    QPainter painter(this);
    if (!isDesktopCompositing()) {
        painter.fillRect(rect(), Qt::white); // What is clear would be black.
    }
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor(255, 255, 255, 235));
    painter.drawRoundedRect(panel, RADIUS, RADIUS);
    painter.setBrush(Qt::NoBrush);
    // Each ring is a pixel wider and fainter: the alphas are 100, 50, 29, 13 and 0. A sixth ring
    // would come to -11, which is no valid alpha.
    for (int i = 0; i < SHADOW; ++i) {
        painter.setPen(QColor(0, 0, 0, int(100 - 50 * std::sqrt(i))));
        painter.drawRoundedRect(panel.adjusted(-i, -i, i, i), RADIUS + i, RADIUS + i);
    }
}

void WqPopMenu::showEvent(QShowEvent* event)
{
    // Done at each showing, as the label has no laid-out size in the constructor. The dot keeps 50
    // pixels free on its right: on a label 200 wide, a dot of 8 stands at 142.
    const QWidget* label = m_redDot->parentWidget();
    m_redDot->move(label->width() - m_redDot->width() - 50, (label->height() - m_redDot->height()) / 2);
    m_redDot->setVisible(appContext()->getShowRedDot());
    QWidget::showEvent(event);
}
