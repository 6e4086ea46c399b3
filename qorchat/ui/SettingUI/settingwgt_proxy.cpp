// The proxy page. The menu doesn't offer it: no connection goes by what it stores.
#include "logic/settingworkflow.h"
#include "sdkmanager.h"
#include "tools/background.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/SettingUI/settingwgt.h"
#include "ui_settingwgt.h"

#include <QButtonGroup>

namespace {

const char NO_PROXY[] = "None";
const char HTTP_PROXY[] = "Http";

// Ids of the buttons in the group, which idClicked hands to on_proxy_changed.
enum ProxyOption { Option_None, Option_Manual };

} // namespace

void SettingWgt::initProxy()
{
    auto* options = new QButtonGroup(this);
    options->addButton(ui->noProxyCheckBox, Option_None);
    options->addButton(ui->manualCheckBox, Option_Manual);
    // idClicked follows the user's clicks only. Whoever sets a button in code has to call the slot
    // himself, as processProxyConfig does.
    connect(options, &QButtonGroup::idClicked, this, &SettingWgt::on_proxy_changed);
    ui->okBtn->setBtnStyle(BtnStyle_Solid);
    ui->cancelBtn->setBtnStyle(BtnStyle_Hollow);
}

void SettingWgt::processProxyConfig()
{
    // Any other stored value counts as no proxy, an empty one included.
    const bool isManual = m_settingWorkflow->getProxyType() == HTTP_PROXY;
    (isManual ? ui->manualCheckBox : ui->noProxyCheckBox)->setChecked(true);
    // Shows or hides the fields first. For "no proxy" it also empties them, so nothing is left to
    // read below.
    on_proxy_changed(isManual ? Option_Manual : Option_None);
    if (!isManual) {
        return;
    }
    ui->ipLet->setText(m_settingWorkflow->getProxyHostName());
    ui->portLet->setText(QString::number(m_settingWorkflow->getProxyPort()));
    ui->usernameLet->setText(m_settingWorkflow->getProxyUser());
    // The page stays locked until the password is there, or its arrival would overwrite what the
    // user types meanwhile. The work makes a SettingWorkflow of its own and doesn't touch the
    // page's.
    setProxyBusy(true);
    inBackground(
        this, [] { return SettingWorkflow().getProxyPassword(); },
        [this](const QString& password) {
            ui->pwdLet->setText(password);
            setProxyBusy(false);
        });
}

void SettingWgt::on_proxy_changed(int id)
{
    ui->manualWgt->setHidden(id == Option_None);
    // storeProxy takes the fields as they are, so without a proxy it stores an empty host, user
    // and password, and port 0.
    if (id == Option_None) {
        for (QLineEdit* field : {ui->ipLet, ui->portLet, ui->usernameLet, ui->pwdLet}) {
            field->clear();
        }
    }
    enableProxyTest();
}

void SettingWgt::enableProxyTest()
{
    // A proxy may do without user and password, so only host and port are asked for.
    ui->testBtn->setEnabled(!ui->ipLet->text().isEmpty() && !ui->portLet->text().isEmpty());
}

/// What is stored is what was tested: nothing changes meanwhile.
void SettingWgt::setProxyBusy(bool busy)
{
    ui->proxyPage->setDisabled(busy);
}

void SettingWgt::testProxy(const std::function<void()>& onPassed)
{
    setProxyBusy(true);
    // The texts are copied as the lambda is made, in the GUI thread, because the work itself may
    // not touch widgets. A port that isn't a number becomes 0.
    inBackground(
        this,
        [host = ui->ipLet->text().toStdString(), port = ui->portLet->text().toInt(),
         user = ui->usernameLet->text().toStdString(), password = ui->pwdLet->text().toStdString()] {
            return QORCLOUD::SDKManager::getInstance()->proxyTest(host, port, user, password);
        },
        [this, onPassed](bool passed) {
            // The page is unlocked before either outcome, so that a failed test leaves the user
            // free to correct his entries.
            setProxyBusy(false);
            if (passed) {
                onPassed();
            } else {
                WqMsgTip::instance()->addMsgTip(tr("Proxy server test failed!"));
            }
        });
}

void SettingWgt::on_testBtn_clicked()
{
    testProxy([] { WqMsgTip::instance()->addMsgTip(tr("Proxy server test successful!")); });
}

void SettingWgt::on_okBtn_clicked()
{
    // storeProxy is only handed over here; this slot stores nothing by itself. Without a proxy
    // there is nothing to test and the offer comes at once, otherwise only after a passed test.
    const auto offer = [this] { offerRestart([this] { storeProxy(); }); };
    if (ui->noProxyCheckBox->isChecked()) {
        offer();
    } else {
        testProxy(offer);
    }
}

void SettingWgt::storeProxy()
{
    // Reads the fields at the time of the call, not at the time of the test.
    m_settingWorkflow->setProxyType(ui->noProxyCheckBox->isChecked() ? NO_PROXY : HTTP_PROXY);
    m_settingWorkflow->setProxyHostName(ui->ipLet->text());
    m_settingWorkflow->setProxyPort(ui->portLet->text().toInt());
    m_settingWorkflow->setProxyUser(ui->usernameLet->text());
    // The program's end waits for it.
    QtConcurrent::run([password = ui->pwdLet->text()] { SettingWorkflow().setProxyPassword(password); });
}

void SettingWgt::on_cancelBtn_clicked()
{
    emit sig_closeDialog();
}
