/*
 * Shows an upgrade in two pages, a message and a download, and passes the user's choices on as
 * signals without acting on them. The constructor fills the generated form, then wires its
 * buttons, so the form must be set up first. The owner changes texts, buttons, page and progress
 * through the setters, and must hide or delete the dialog itself, because a request to close is
 * only reported.
 */
#include "ui/UpgradeUI/upgradedlg.h"

#include "ui_upgradedlg.h"

#include <QCloseEvent>

namespace {

const int TITLE_HEIGHT = 40;

} // namespace

UpgradeDlg::UpgradeDlg(const QString& content, QWidget* parent)
    : MoveWidget(parent)
    , ui(std::make_unique<Ui::UpgradeDlg>())
{
    ui->setupUi(this);
    setWindowFlags(Qt::FramelessWindowHint | Qt::WindowStaysOnTopHint);
    initUI(content);
    initConn();
}

UpgradeDlg::~UpgradeDlg() = default;

void UpgradeDlg::initUI(const QString& content)
{
    ui->titlebarWgt->setShowType(WqTitleBar::TitleButton_Close);
    ui->titlebarWgt->setHeight(TITLE_HEIGHT);
    ui->titlebarWgt->setTranslucentBackground(true);
    // The title bar keeps its place in the layout while hidden, so the content below doesn't move
    // up when showEvent() hides it.
    QSizePolicy keepsItsRoom = ui->titlebarWgt->sizePolicy();
    keepsItsRoom.setRetainSizeWhenHidden(true);
    ui->titlebarWgt->setSizePolicy(keepsItsRoom);
    ui->okBtn->setBtnStyle(BtnStyle_Solid);
    ui->cancelBtn->setBtnStyle(BtnStyle_Hollow);
    ui->skipBtn->setBtnStyle(BtnStyle_Hollow);
    ui->skipBtn->hide();
    setMsgContent(content);
}

void UpgradeDlg::initConn()
{
    connect(ui->okBtn, &QPushButton::clicked, this, &UpgradeDlg::sig_submit);
    connect(ui->cancelBtn, &QPushButton::clicked, this, &UpgradeDlg::sig_closeDialog);
    // One click on skip sends two signals in this order, so a receiver must expect the close to
    // come first.
    connect(ui->skipBtn, &QPushButton::clicked, this, [this] {
        emit sig_closeDialog();
        emit sig_skipUpgrade();
    });
    connect(ui->titlebarWgt, &WqTitleBar::sig_closeBtn_clicked, this, &UpgradeDlg::sig_dlgClose);
}

void UpgradeDlg::setLogo(const QPixmap& logo)
{
    // The logo is scaled in device pixels and then marked with the same ratio. With a maximum of
    // 64 by 64 and a ratio of 2 it gets up to 128 by 128 pixels, but still takes up 64 by 64 on
    // the screen.
    QPixmap scaled =
        logo.scaled(ui->logoLbl->maximumSize() * devicePixelRatioF(), Qt::KeepAspectRatio, Qt::SmoothTransformation);
    scaled.setDevicePixelRatio(devicePixelRatioF());
    ui->logoLbl->setPixmap(scaled);
}

void UpgradeDlg::setLogo(const QString& path)
{
    const QPixmap logo(path);
    setLogo(logo.isNull() ? QPixmap(":/Common/QrcFile/Common/qorcloud.svg") : logo);
}

void UpgradeDlg::setMsgTitle(const QString& title)
{
    ui->msgTitleLbl->setText(title);
}

QString UpgradeDlg::getMsgTitle() const
{
    return ui->msgTitleLbl->text();
}

void UpgradeDlg::setMsgContent(const QString& content)
{
    ui->msgContentLbl->setText(content);
}

void UpgradeDlg::setOkBtnText(const QString& text)
{
    ui->okBtn->setText(text);
}

void UpgradeDlg::setCancelBtnVisible(bool visible)
{
    ui->cancelBtn->setVisible(visible);
}

void UpgradeDlg::setSkpiBtnVisible(bool visible)
{
    ui->skipBtn->setVisible(visible);
}

void UpgradeDlg::setDownloadRate(int percent)
{
    ui->downLoadProgressBar->setValue(percent);
    // The bar's own value decides, not the argument. Each call that leaves the bar at its maximum
    // emits the signal again.
    if (ui->downLoadProgressBar->value() >= ui->downLoadProgressBar->maximum()) {
        emit sig_loadFinish();
    }
}

void UpgradeDlg::setCurrentPage(const upgrade_page& page)
{
    // The enum value serves as the page index, so the order of upgrade_page must match the order
    // of pages in the form.
    ui->contentSwgt->setCurrentIndex(page);
    // Return presses the button in focus, also one that is out of sight.
    (page == MessagePage ? static_cast<QWidget*>(ui->okBtn) : this)->setFocus();
}

UpgradeDlg::upgrade_page UpgradeDlg::getCurrentPage() const
{
    return upgrade_page(ui->contentSwgt->currentIndex());
}

/// A window's frame has a close button of its own.
void UpgradeDlg::showEvent(QShowEvent* event)
{
    ui->titlebarWgt->setVisible(windowFlags().testFlag(Qt::FramelessWindowHint));
    MoveWidget::showEvent(event);
}

void UpgradeDlg::closeEvent(QCloseEvent* event)
{
    // Ignoring the event keeps the window open, and the receiver of the signal decides what
    // happens next.
    event->ignore();
    emit sig_dlgClose();
}
