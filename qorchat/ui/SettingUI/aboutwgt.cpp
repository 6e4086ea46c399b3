#include "ui/SettingUI/aboutwgt.h"

#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "common/wqsysteminfo.h"
#include "common/wqwhitelabelconfig.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/CustomUI/weblink.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/CustomUI/wqreddot.h"
#include "ui_aboutwgt.h"

#include <QCoreApplication>
#include <QFile>
#include <QIcon>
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
    return file.open(QIODevice::ReadOnly) ? QString::fromUtf8(file.readAll().constData()) : QString();
}

void openOrTell(const QString& address)
{
    if (!WebLink::open(address)) {
        WqMsgTip::instance()->addMsgTip(AboutWgt::tr("get privacyurl error!"));
    }
}

} // namespace

AboutWgt::AboutWgt(QWidget* parent)
    : MoveWidget(parent)
    , ui(std::make_unique<Ui::AboutWgt>())
{
    ui->setupUi(this);
    initWidget();
    initConnections();
}

AboutWgt::~AboutWgt() = default;

void AboutWgt::initWidget()
{
    ui->versionTextLbl->setText(WqSystemInfo::Instance()->getAppVersion());
    ui->headIconLbl->setPixmap(
        QIcon(":/Common/QrcFile/Common/pc_login_logo.svg").pixmap(ui->headIconLbl->maximumSize()));
    if (appContext()->getShowRedDot()) {
        auto* dot = new WqRedDot(ui->checkUpdateBtn);
        dot->move(ui->checkUpdateBtn->maximumWidth() - dot->width(), DOT_TOP);
    }
    ui->checkUpdateBtn->setBtnStyle(BtnStyle_Solid);
}

void AboutWgt::initConnections()
{
    const WqWhiteLabelConfig edition;
    initLink(ui->slaBtn, ui->btnSplitLbl1, edition.slaUrl(), "slaUrl");
    initLink(ui->privacyBtn, ui->btnSplitLbl2, edition.privacyUrl(), "privacyUrl");
    connect(ui->licenseBtn, &QPushButton::clicked, this, &AboutWgt::on_licenseNoticeBtn_clicked);
    connect(ui->checkUpdateBtn, &QPushButton::clicked, this, &AboutWgt::on_checkUpdateBtn_clicked);
    connect(WqConnectManager::Instance(), &WqConnectManager::sig_onGetUpdateInfo, this, [this] {
        if (!ui->checkUpdateBtn->isEnabled()) {
            ui->checkUpdateBtn->setEnabled(true);
            ui->checkUpdateBtn->setFocus(); // It lost it meanwhile.
        }
    });
}

void AboutWgt::initLink(QPushButton* button, QWidget* line, const QString& address, const QString& page)
{
    button->setHidden(address == "NA");
    line->setHidden(address == "NA");
    connect(button, &QPushButton::clicked, this, [this, address, page] { on_companyLinkBtn_clicked(address, page); });
}

void AboutWgt::on_checkUpdateBtn_clicked()
{
    ui->checkUpdateBtn->setEnabled(false);
    emit WqConnectManager::Instance()->sig_checkUpdate(true, true);
}

void AboutWgt::on_companyLinkBtn_clicked(const QString& address, const QString& page)
{
    if (address != "PROVISION") {
        openOrTell(address);
        return;
    }
    WebLink::askForPages(this, [page](bool, const QJsonObject& pages) { openOrTell(pages[page].toString()); });
}

void AboutWgt::on_licenseNoticeBtn_clicked()
{
    auto* window = new MoveWidget;
    window->setFocusPolicy(Qt::ClickFocus);
    window->setFixedSize(NOTICE_SIZE);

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

void AboutWgt::closeEvent(QCloseEvent* event)
{
    emit sig_aboutToClose();
    MoveWidget::closeEvent(event);
}
