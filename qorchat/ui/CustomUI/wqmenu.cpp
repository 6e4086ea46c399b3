#include "ui/CustomUI/wqmenu.h"

#include "common/wqappcontext.h"
#include "common/wqconfigmgr.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "tools/plaintext.h"
#include "ui/CommonUI/roundheadlabel.h"
#include "ui/CustomUI/answered.h"
#include "ui/CustomUI/weblink.h"
#include "ui/CustomUI/wqreddot.h"

#include <algorithm>
#include <QHBoxLayout>
#include <QLabel>
#include <QWidgetAction>

namespace {

const int HEAD_HEIGHT = 104;
const int HEAD_SIZE = 65;
const int TEXT_WIDTH = 125;
const int SETTINGS_PAGE = 2;

/// One line of text, cut where it is too long; the tool tip has it all.
QLabel* line(const char* name, const QString& text, QFont::Weight weight)
{
    auto* label = new QLabel;
    label->setObjectName(name);
    label->setFixedWidth(TEXT_WIDTH);
    label->setTextFormat(Qt::PlainText);
    QFont font;
    font.setWeight(weight);
    label->setFont(font);
    label->setText(QFontMetrics(font).elidedText(text, Qt::ElideRight, TEXT_WIDTH));
    label->setToolTip(asPlainText(text));
    return label;
}

bool mayManage(const QStringList& roles)
{
    return std::any_of(roles.begin(), roles.end(), [](const QString& role) { return role != "user"; });
}

} // namespace

WqMenu::WqMenu(QWidget* parent)
    : WqPopUpMenu(parent)
{
    setInfo();
    connect(WqConnectManager::Instance(), &WqConnectManager::sig_onDownloadAvatar, this, [this](const QString& userId) {
        if (userId == appContext()->currentUserID()) {
            showHeadPicture();
        }
    });
}

void WqMenu::setInfo()
{
    WqConnectManager* const hub = WqConnectManager::Instance();
    m_self = appContext()->getMySelfInfo();
    addHead();
    addSeparator();
    addAction(tr("Personal Center"), [] {
        WebLink::openConsole("/myconsole?key=%1&t=%2&target=/user/info", appContext()->token(),
                             WqConfigMgr().getTenantId());
    });
    if (mayManage(m_self->getRoles())) {
        addAction(tr("Management Platform"), [] {
            WebLink::openConsole("/console/impersonation?tenantId=%1&type=client&token=%2", WqConfigMgr().getTenantId(),
                                 appContext()->token());
        });
    }
    if (isAnswered(hub, &WqConnectManager::sig_showSetting)) {
        addAction(tr("Setting"), [hub] { emit hub->sig_showSetting(SETTINGS_PAGE); });
    }

    auto* help = new WqPopUpMenu(this);
    help->setMenuType(NoArrow);
    help->setTitle(tr("Help And Feedback"));
    help->addAction(tr("Help Center"), &WqMenu::getHelpUrl);
    if (isAnswered(hub, &WqConnectManager::sig_showUploadLogWgt)) {
        help->addAction(tr("Upload Log"), hub, &WqConnectManager::sig_showUploadLogWgt);
    }
    addMenu(help);

    if (isAnswered(hub, &WqConnectManager::sig_showAbout)) {
        m_aboutAction = addAction(tr("About"), hub, &WqConnectManager::sig_showAbout);
        m_redDot = new WqRedDot(this);
        m_redDot->setAttribute(Qt::WA_TransparentForMouseEvents);
        m_redDot->hide();
    }
    addSeparator();
    addAction(tr("Log Out"), [hub] { emit hub->sig_checkConfRunning(CHECK_BEFORE_LOGOUT); });
}

void WqMenu::addHead()
{
    auto* head = new QWidget(this);
    head->setObjectName("headWidget");
    head->setFixedHeight(HEAD_HEIGHT);
    auto* texts = new QVBoxLayout;
    texts->setSpacing(4);
    texts->addStretch();
    texts->addWidget(line("namelbl", m_self->getName(), QFont::Bold));
    texts->addWidget(line("departLbl", m_self->getDepartmentName(), QFont::Normal));
    texts->addStretch();
    m_headLabel = new RoundHeadLabel;
    m_headLabel->setObjectName("headLbl");
    m_headLabel->setFixedSize(HEAD_SIZE, HEAD_SIZE);
    m_headLabel->setAttribute(Qt::WA_TransparentForMouseEvents); // The whole line is one entry.
    showHeadPicture();
    auto* row = new QHBoxLayout(head);
    row->setContentsMargins(36, 0, 20, 0);
    row->addLayout(texts);
    row->addWidget(m_headLabel);

    auto* action = new QWidgetAction(this);
    action->setDefaultWidget(head);
    addAction(action);
    WqConnectManager* const hub = WqConnectManager::Instance();
    action->setEnabled(isAnswered(hub, &WqConnectManager::sig_showPersonInfoView));
    connect(action, &QAction::triggered, this, [this, hub] { emit hub->sig_showPersonInfoView(0, m_self); });
}

void WqMenu::showHeadPicture()
{
    m_headLabel->setHeadImage(RoundHeadLabel::pictureIn(appContext()->getMySelfInfo()->getLocalPath(), HEAD_SIZE));
}

void WqMenu::getHelpUrl()
{
    WebLink::openHelpPage();
}

void WqMenu::showEvent(QShowEvent* event)
{
    if (m_redDot && appContext()->getShowRedDot()) {
        const QRect about = actionGeometry(m_aboutAction);
        m_redDot->move(about.right() - m_redDot->width() - 8, about.center().y() - m_redDot->height() / 2);
        m_redDot->show();
    }
    WqPopUpMenu::showEvent(event);
}
