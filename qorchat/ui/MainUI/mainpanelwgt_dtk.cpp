// The main frame.
#include "common/appsignals.h"
#include "logic/wqconfctrl.h"
#include "ui/CommonUI/screenroom.h"
#include "ui/ConferenceUI/confmemberinvite.h"
#include "ui/CustomUI/wqtitlebar.h"
#include "ui/MainUI/mainpanelwgt.h"
#include "ui/MeetingUI/confcontrolsidewgt.h"

#include <QApplication>
#include <QCloseEvent>
#include <QLineEdit>
#include <QSystemTrayIcon>
#include <QVBoxLayout>

namespace {

const QSize SMALLEST(1135, 672);

} // namespace

MainPanelWgt_dtk::MainPanelWgt_dtk(QWidget* parent)
    : MoveAndResizeWidget(parent)
    , m_centerWgt(new MainPanelWgt(this))
    , m_titleBar(WqTitleBar::makeFor(this, WqTitleBar::TitleButton_MinMaxClose))
{
    setObjectName("MainPanelWgt_dtk");
    m_centerWgt->setMinimumSize(SMALLEST.boundedTo(screenRoom()));
    setCentralWidget(m_centerWgt);
    // While the meeting's own windows still stand.
    connect(WqConfCtrl::Instance(), &WqConfCtrl::sig_closeConfPopUpWgt, this, &MainPanelWgt_dtk::shieldChat);
}

/// Somebody else may end the meeting while the user types whom he looks for there. The rest of the name, or the next
/// one, isn't for the chat that comes in sight.
void MainPanelWgt_dtk::shieldChat()
{
    const QWidget* part = qobject_cast<QLineEdit*>(QApplication::focusWidget());
    while (part && !qobject_cast<const ConfMemberInvite*>(part) && !qobject_cast<const ConfControlSideWgt*>(part)) {
        part = part->parentWidget();
    }
    if (part) {
        m_centerWgt->setFocus();
    }
}

void MainPanelWgt_dtk::setCentralWidget(QWidget* content)
{
    auto* layout = new QVBoxLayout(this);
    layout->setSpacing(0);
    layout->setContentsMargins(1, 1, 1, 1);
    layout->addWidget(m_titleBar);
    layout->addWidget(content, 1);
    resize(layout->minimumSize());
}

void MainPanelWgt_dtk::closeEvent(QCloseEvent* event)
{
    if (QSystemTrayIcon::isSystemTrayAvailable()) {
        hide();
        MoveAndResizeWidget::closeEvent(event);
        return;
    }
    event->ignore(); // A running meeting may keep the client.
    emit AppSignals::Instance()->sig_aboutToQuit();
}

void MainPanelWgt_dtk::changeEvent(QEvent* event)
{
    const QWidget* const focused = focusWidget();
    if (event->type() == QEvent::ActivationChange && isActiveWindow() && !(focused && focused->isVisible())) {
        m_centerWgt->setFocus(); // Qt would give it to the first button, and the next blank would press it.
    }
    if (event->type() != QEvent::LanguageChange) {
        MoveAndResizeWidget::changeEvent(event);
    }
}
