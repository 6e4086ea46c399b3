// The service page: which service the client works with.
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "common/wqwhitelabelconfig.h"
#include "sdkmanager.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/SettingUI/settingwgt.h"
#include "ui_settingwgt.h"

#include <QtConcurrent>

namespace {

const char PUBLIC[] = "qorcloud";
const char SPECIALIZED[] = "qorcloudjc";
const char PRIVATE[] = "enterprise";

QString withoutSlash(QString address)
{
    if (address.endsWith('/')) {
        address.chop(1);
    }
    return address;
}

QString normalised(const QString& address)
{
    const bool hasScheme = address.startsWith("https://") || address.startsWith("http://");
    return withoutSlash(hasScheme ? address : "https://" + address);
}

/// Asks the server, which takes its time.
int check(const std::string& address)
{
    std::string reserved;
    return QORCLOUD::UTILS::checkIfServerIsSuitable(address, "QCD", "MAC", "", &reserved);
}

} // namespace

void SettingWgt::initService()
{
    const WqWhiteLabelConfig brand;
    const QStringList offered = brand.serviceList().split(';');
    ui->qorCheckBox->setVisible(offered.contains("PUBLIC"));
    ui->jcCheckBox->setVisible(offered.contains("PUBLICJC"));
    ui->enterpriseCheckBox->setVisible(offered.contains("ENTERPRISE"));
    ui->servicePage->setEnabled(brand.serviceModeEditable());

    ui->serverOkBtn->setBtnStyle(BtnStyle_Solid);
    ui->cancelBtn_2->setBtnStyle(BtnStyle_Hollow);
    connect(ui->serverOkBtn, &QPushButton::clicked, this, &SettingWgt::on_serverOkBtn_clicked);
    connect(ui->cancelBtn_2, &QPushButton::clicked, this, &SettingWgt::sig_closeDialog);
    connect(ui->enterpriseCheckBox, &QRadioButton::toggled, ui->addrWgt, &QWidget::setVisible);
    connect(&m_serverOkWatcher, &QFutureWatcher<int>::finished, this, &SettingWgt::on_checkUrl);
    processServiceConfig();
}

void SettingWgt::processServiceConfig()
{
    const QString mode = m_configMgr.getDeployMode();
    const bool isPrivate = !mode.isEmpty() && mode != PUBLIC && mode != SPECIALIZED;
    QRadioButton* const chosen = isPrivate             ? ui->enterpriseCheckBox
                                 : mode == SPECIALIZED ? ui->jcCheckBox
                                                       : ui->qorCheckBox;
    chosen->setChecked(true);
    ui->addrWgt->setVisible(isPrivate);
    ui->lineEdit->setText(m_configMgr.getEnterpriseServer());

    // Whoever is signed in stays with his server.
    WqAppContext* const context = WqDatatManager::Instance()->getContext();
    if (context->token().isEmpty()) {
        context->setServer(isPrivate ? m_configMgr.getEnterpriseServer() : m_configMgr.server());
    }
}

void SettingWgt::on_serverOkBtn_clicked()
{
    const QString stored = m_configMgr.getDeployMode();
    if (!ui->enterpriseCheckBox->isChecked()) {
        const QString mode = ui->jcCheckBox->isChecked() ? SPECIALIZED : PUBLIC;
        if (stored == mode) {
            emit sig_closeDialog();
        } else {
            offerRestart([mode] {
                WqConfigMgr config;
                config.setDeployMode(mode);
                config.setToken({}); // It belongs to the other server.
            });
        }
        return;
    }

    const QString address = ui->lineEdit->text().trimmed();
    if (stored == PRIVATE && address == m_configMgr.getEnterpriseServer()) {
        emit sig_closeDialog();
    } else if (address.isEmpty()) {
        ui->lineEdit->setFocus();
    } else {
        m_checkedServer = normalised(address);
        ui->lineEdit->setText(m_checkedServer);
        ui->serverOkBtn->setEnabled(false);
        ui->serverOkBtn->setText(tr("Checking..."));
        m_serverOkWatcher.setFuture(QtConcurrent::run(check, m_checkedServer.toStdString()));
    }
}

void SettingWgt::on_checkUrl()
{
    ui->serverOkBtn->setEnabled(true);
    ui->serverOkBtn->setText(tr("OK"));
    if (m_serverOkWatcher.result() != 0) {
        WqMsgTip::instance()->addMsgTip(tr("Server address error!"));
        return;
    }
    offerRestart([address = m_checkedServer] {
        WqConfigMgr config;
        config.setEnterpriseServer(address);
        config.setDeployMode(PRIVATE);
        config.setToken({}); // It belongs to the other server.
        WqDatatManager::Instance()->getContext()->setServer(address);
    });
}
