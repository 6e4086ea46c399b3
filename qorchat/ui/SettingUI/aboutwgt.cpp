/*
 * Shows the version and the logo in a window laid out with Qt Designer, and emits sig_aboutToClose
 * before the base class handles a close event.
 */
#include "ui/SettingUI/aboutwgt.h"

#include "common/wqsysteminfo.h"
#include "ui_aboutwgt.h"

#include <QIcon>

AboutWgt::AboutWgt(QWidget* parent)
    : MoveWidget(parent)
    , ui(std::make_unique<Ui::AboutWgt>())
{
    ui->setupUi(this);
    ui->versionTextLbl->setText(WqSystemInfo::Instance()->getAppVersion());
    ui->headIconLbl->setPixmap(
        QIcon(":/Common/QrcFile/Common/pc_login_logo.svg").pixmap(ui->headIconLbl->maximumSize()));
}

// Defined here because unique_ptr needs the complete Ui::AboutWgt to delete it.
AboutWgt::~AboutWgt() = default;

void AboutWgt::closeEvent(QCloseEvent* event)
{
    emit sig_aboutToClose();
    MoveWidget::closeEvent(event);
}
