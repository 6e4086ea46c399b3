// The about page. Its bar and "Update Now" follow the download manager, and stay hidden.
#include "common/appsignals.h"
#include "logic/settingworkflow.h"
#include "ui/SettingUI/settingwgt.h"
#include "ui_settingwgt.h"

#include <QDebug>

void SettingWgt::initAbout()
{
    ui->curVerTextLbl->setText(m_settingWorkflow->getCurVersion());
    ui->updateProgressBar->hide();
    ui->updateNowBtn->hide();
    connect(m_settingWorkflow, &SettingWorkflow::sig_downloadProgress, this, &SettingWgt::slot_downloadProgress);
    connect(m_settingWorkflow, &SettingWorkflow::sig_onDownLoadFinished, this, &SettingWgt::slot_onDownLoadFinished);
}

void SettingWgt::slot_downloadProgress(qint64 bytesReceived, qint64 bytesTotal)
{
    if (bytesTotal > 0) {
        ui->updateProgressBar->setValue(int(bytesReceived * 100 / bytesTotal));
    }
    ui->updateNowBtn->setEnabled(false);
}

void SettingWgt::slot_onDownLoadFinished(bool ret, const QString& sName)
{
    if (ret) {
        qDebug() << "Name =" << sName;
        ui->updateNowBtn->setEnabled(true);
    }
}

/// Whatever was downloaded, only a package that the upgrade controller has checked is installed.
void SettingWgt::on_updateNowBtn_clicked()
{
    emit AppSignals::Instance()->sig_checkUpdate(true, true);
}
