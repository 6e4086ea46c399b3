/*
 * Builds the user's own menu: a head with name, department and picture, then the entries, most of
 * which hand over to UserMenu. Everything is put together once in the constructor, so the head and
 * the choice of entries show the state of that moment. Only the red dot at "About" is looked up
 * again at each showing.
 */
#include "ui/CustomUI/wqmenu.h"

#include "common/appsignals.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "ui/CommonUI/roundheadlabel.h"
#include "ui/CustomUI/usermenu.h"
#include "ui/CustomUI/weblink.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/CustomUI/wqreddot.h"

#include <QHBoxLayout>
#include <QLabel>
#include <QPainter>
#include <QWidgetAction>

WqMenu::WqMenu(QWidget* parent)
    : WqPopUpMenu(parent)
{
    setInfo();
}

void WqMenu::setInfo()
{
    AppSignals* const hub = AppSignals::Instance();
    addHead();
    addSeparator();
    addAction(tr("Personal Center"), UserMenu::openPersonalCenter);
    // Asked just once, while the menu is being built.
    if (UserMenu::mayManage()) {
        addAction(tr("Management Platform"), UserMenu::openManagement);
    }
    addAction(tr("Setting"), UserMenu::showSettings);

    auto* help = new WqPopUpMenu(this);
    help->setMenuType(NoArrow);
    help->setTitle(tr("Help And Feedback"));
    help->addAction(tr("Help Center"), &WqMenu::getHelpUrl);
    help->addAction(tr("Upload Log"), hub, &AppSignals::sig_showUploadLogWgt);
    addMenu(help);

    m_aboutAction = addAction(tr("About"), UserMenu::showAbout);
    // A child widget that lies over the menu and belongs to no entry, so showEvent has to place it
    // by hand.
    m_redDot = new WqRedDot(this);
    // Clicks on the dot go through to the entry beneath.
    m_redDot->setAttribute(Qt::WA_TransparentForMouseEvents);
    m_redDot->hide();
    addSeparator();
    addAction(tr("Log Out"), UserMenu::logOut);
}

void WqMenu::addHead()
{
    auto* head = new QWidget(this);
    head->setObjectName("headWidget");
    head->setFixedHeight(UserMenu::HEAD_HEIGHT);
    auto* texts = new QVBoxLayout;
    texts->setSpacing(4);
    texts->addStretch();
    QLabel* name = UserMenu::makeLine("namelbl", QFont::Bold);
    QLabel* department = UserMenu::makeLine("departLbl", QFont::Normal);
    const WqUserPointer self = appContext()->getMySelfInfo();
    UserMenu::showInLine(name, self->getName());
    UserMenu::showInLine(department, UserMenu::ownDepartment());
    texts->addWidget(name);
    texts->addWidget(department);
    texts->addStretch();
    auto* row = new QHBoxLayout(head);
    row->setContentsMargins(36, 0, 20, 0);
    row->addLayout(texts);
    row->addWidget(UserMenu::makeHead());

    // Lets a widget stand as a menu entry. The action takes ownership of the head.
    auto* action = new QWidgetAction(this);
    action->setDefaultWidget(head);
    addAction(action);
    connect(action, &QAction::triggered, this, UserMenu::showOwnCard);
}

// Opens the help page and returns nothing, whatever the name suggests.
void WqMenu::getHelpUrl()
{
    WebLink::openHelpPage();
}

/// A menu marks no entry that is a widget.
void WqMenu::paintEvent(QPaintEvent* event)
{
    // The base paints first, so that the marking is not painted over. The head is a child and is
    // drawn later, on top of it.
    WqPopUpMenu::paintEvent(event);
    // Without an active entry the cast gives null, and nothing is added.
    if (qobject_cast<QWidgetAction*>(activeAction())) {
        QPainter painter(this);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(Qt::NoPen);
        painter.setBrush(WqCustomStyle::instance()->getAccentSoft());
        painter.drawRoundedRect(actionGeometry(activeAction()), 5, 5);
    }
}

void WqMenu::showEvent(QShowEvent* event)
{
    if (appContext()->getShowRedDot()) {
        // Asked for at showing, when the entries have their places. With a right edge at 199 and a
        // dot 8 wide, the dot starts at 183, centred on the entry's height.
        const QRect about = actionGeometry(m_aboutAction);
        m_redDot->move(about.right() - m_redDot->width() - 8, about.center().y() - m_redDot->height() / 2);
        m_redDot->show();
    }
    WqPopUpMenu::showEvent(event);
}
