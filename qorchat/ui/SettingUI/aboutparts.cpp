/*
 * Provides the button that checks for updates and the row of links to terms and licences. The
 * button disables itself, sends its request through AppSignals and waits for either of two signals
 * to end the check. A link to a web page opens the edition's address, or asks the service for one
 * when the edition says "PROVISION". The licence notice is read from a file beside the program and
 * opens in its own window.
 */
#include "ui/SettingUI/aboutparts.h"

#include "common/appsignals.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "common/wqwhitelabelconfig.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/CustomUI/movewidget.h"
#include "ui/CustomUI/weblink.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/CustomUI/wqreddot.h"

#include <QBoxLayout>
#include <QCoreApplication>
#include <QFile>
#include <QJsonObject>
#include <QMessageBox>
#include <QTextBrowser>

namespace {

const int DOT_TOP = 2;
const QSize NOTICE_SIZE(800, 600);
const QSize ABOUT_QT_SIZE(120, 30);

QString licenseNotice()
{
    QFile file(QCoreApplication::applicationDirPath() + "/License notice.txt");
    // A file that can't be opened gives an empty text, and the window then opens without one.
    return file.open(QIODevice::ReadOnly) ? QString::fromUtf8(file.readAll().constData()) : QString();
}

void openOrTell(const QString& address)
{
    if (!WebLink::open(address)) {
        WqMsgTip::instance()->addMsgTip(AboutLinks::tr("get privacyurl error!"));
    }
}

} // namespace

CheckUpdateBtn::CheckUpdateBtn(QWidget* parent)
    : WqPublicBtn(parent)
    , m_redDot(new WqRedDot(this))
{
    setBtnStyle(BtnStyle_Solid);
    m_redDot->setVisible(appContext()->getShowRedDot());
    auto* hub = AppSignals::Instance();
    connect(this, &QPushButton::clicked, this, [this, hub] {
        setEnabled(false);
        emit hub->sig_checkUpdate(true, true);
    });
    connect(hub, &AppSignals::sig_onGetUpdateInfo, this, &CheckUpdateBtn::onCheckEnded);
    connect(hub, &AppSignals::sig_noUpdateOrSkipUpdate, this, &CheckUpdateBtn::onCheckEnded);
    connect(hub, &AppSignals::sig_showRedDot, m_redDot, &QWidget::show);
}

void CheckUpdateBtn::resizeEvent(QResizeEvent* event)
{
    WqPublicBtn::resizeEvent(event);
    // No layout places the dot, so it has to follow the button's width: in a button 120 wide, a
    // dot of 8 begins at 112.
    m_redDot->move(width() - m_redDot->width(), DOT_TOP);
}

void CheckUpdateBtn::onCheckEnded()
{
    // The signals reach a button that has started no check, too. Only one that was waiting may
    // take the focus.
    if (!isEnabled()) {
        setEnabled(true);
        setFocus(); // It lost it meanwhile.
    }
}

AboutLinks::AboutLinks(QWidget* parent)
    : QWidget(parent)
{
    auto* row = new QHBoxLayout(this);
    row->setMargin(0);
    row->setSpacing(0);
    row->addStretch();
    const WqWhiteLabelConfig edition;
    // addLink runs as an argument, thus before addPage appends its line. The row becomes link,
    // line, link, line, link between the two stretches.
    addPage(addLink("slaBtn", tr("Service agreement")), "btnSplitLbl1", edition.slaUrl(), "slaUrl");
    addPage(addLink("privacyBtn", tr("Privacy policy")), "btnSplitLbl2", edition.privacyUrl(), "privacyUrl");
    connect(addLink("licenseBtn", tr("License notice")), &QPushButton::clicked, this,
            &AboutLinks::on_licenseNoticeBtn_clicked);
    row->addStretch();
}

QPushButton* AboutLinks::addLink(const char* name, const QString& text)
{
    auto* link = new QPushButton(text);
    link->setObjectName(name);
    link->setFocusPolicy(Qt::TabFocus);
    link->setCursor(Qt::PointingHandCursor);
    layout()->addWidget(link);
    return link;
}

void AboutLinks::addPage(QPushButton* link, const char* lineName, const QString& address, const QString& page)
{
    auto* line = new QLabel("丨"); // A character of full width, which keeps the links apart.
    line->setObjectName(lineName);
    layout()->addWidget(line);
    // This has to follow addWidget, which gives the widgets their parent: setHidden(false) would
    // open a widget without one as a window. An address of "NA" hides the line with its link, so
    // without the first page the row starts at the privacy link.
    link->setHidden(address == "NA");
    line->setHidden(address == "NA");
    connect(link, &QPushButton::clicked, this, [this, address, page] { on_companyLinkBtn_clicked(address, page); });
}

void AboutLinks::on_companyLinkBtn_clicked(const QString& address, const QString& page)
{
    if (address != "PROVISION") {
        openOrTell(address);
        return;
    }
    // The first argument of the answer is ignored. A page that the answer lacks goes to openOrTell
    // as an empty address.
    WebLink::askForPages(this, [page](bool, const QJsonObject& pages) { openOrTell(pages[page].toString()); });
}

void AboutLinks::on_licenseNoticeBtn_clicked()
{
    // The window has no parent. Its parts become its children through the layouts, and are deleted
    // with it.
    auto* window = new MoveWidget;
    window->setFocusPolicy(Qt::ClickFocus);
    window->setFixedSize(NOTICE_SIZE);
    window->setAttribute(Qt::WA_GroupLeader); // The toolkit's box blocks it alone, and no running meeting.

    auto* aboutQt = new QPushButton(tr("About Qt"));
    aboutQt->setFixedSize(ABOUT_QT_SIZE);
    connect(aboutQt, &QPushButton::clicked, window, [window] { QMessageBox::aboutQt(window, tr("About Qt")); });
    auto* top = new QHBoxLayout;
    top->addWidget(new QLabel(tr("License notice")));
    top->addStretch();
    top->addWidget(aboutQt);

    auto* text = new QTextBrowser;
    text->setText(licenseNotice());
    auto* column = new QVBoxLayout(window);
    column->setMargin(10);
    column->setSpacing(10);
    column->addLayout(top);
    column->addWidget(text);
    WqDialogManager::Instance()->createDialog(window, tr("License notice"), true);
    text->setFocus(); // The keys scroll it.
}
