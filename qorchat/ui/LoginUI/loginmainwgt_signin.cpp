// The login window's ways to sign in, and to join as a guest.

#include "instance.h"

#include "common/appsignals.h"
#include "common/signin.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "common/wqwhitelabelconfig.h"
#include "sdkmanager.h"
#include "sdkresult.h"
#include "tools/aes/aestool.h"
#include "tools/background.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/ConferenceUI/joinconferencewgt.h"
#include "ui/CustomUI/weblink.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/LoginUI/loginmainwgt.h"
#include "ui/LoginUI/tenantlookup.h"
#include "ui_loginmainwgt.h"

#include <algorithm>
#include <chrono>
#include <QDebug>

namespace {

constexpr int SIGN_ON_LIMIT = 60;
constexpr std::chrono::minutes SIGN_ON_IN_BROWSER(10);

void openServicePage(const QString& name)
{
    WebLink::open(appContext()->server() + '/' + name + "?packageName=" + GetBundleIdentifier());
}

/// Why a look-up failed.
QString reasonOf(const TenantAnswer& answer)
{
    if (answer.result == SDK_SERVICE_NOT_REACHABLE) {
        return LoginMainWgt::tr("Network Disconnected.Check and try again.");
    }
    return answer.error.isEmpty() ? LoginMainWgt::tr("User account error, please re-enter!") : answer.error;
}

} // namespace

struct LoginMainWgt::SignOnAnswer
{
    TenantAnswer tenant;
    int result = SDK_OK;
    QString address; ///< Where the user signs in.
};

void LoginMainWgt::processConfig()
{
    appContext()->setServer(m_configMgr.deploymentServer());

    const bool remembers = m_configMgr.getRememberPwd();
    ui->remberPwdCheckBox->setChecked(remembers);
    if (remembers) {
        ui->passwordEdit->setText(rememberedPassword());
    }
    ui->autoLoginCheckBox->setChecked(m_configMgr.autoLogin());

    const QString account = m_configMgr.getlastUserAccount();
    if (account.isEmpty()) {
        showCenterPage(ui->modePage);
        return;
    }
    const bool isSignOn = m_configMgr.getLoginMode() == LoginMode::SAML;
    m_loginType = isSignOn ? BySignOn : ByPassword;
    (isSignOn ? ui->emailLineEdit : ui->accountLineEdit)->setText(account);

    QWidget* page = m_configMgr.getEnterpriseServer().isEmpty() ? ui->centerWgt->currentWidget() : ui->loginPage;
    const bool knowsTenant = !m_configMgr.getClientServer().isEmpty();
    if (knowsTenant) {
        page = isSignOn ? ui->accountPage : ui->loginPage;
    }
    showCenterPage(page);

    const QString token = m_configMgr.getToken();
    if (knowsTenant && m_sdkInitRet == 0 && m_configMgr.autoLogin() && !token.isEmpty()) {
        signInWithToken(token);
    }
}

QString LoginMainWgt::rememberedPassword() const
{
    return AESTool::AesDecrypt(m_configMgr.getPassword(), WqWhiteLabelConfig().passwordKey());
}

void LoginMainWgt::signInWithToken(const QString& token)
{
    slot_jumpPage(LoadingPage);
    SignIn::begin(SignIn::mode(), SignIn::Asker::LoginWindow);
    emit AppSignals::Instance()->sig_loginByToken(token, m_configMgr.getTenantId());
}

void LoginMainWgt::on_gotoLoginBtn_clicked()
{
    if (isSdkReady()) {
        slot_jumpPage(PasswordPage);
    }
}

void LoginMainWgt::on_backBtn_2_clicked()
{
    leaveSignOn();
    if (m_tenantList.isEmpty()) {
        showCenterPage(ui->modePage);
    } else {
        hideSelectEnterprise();
    }
}

void LoginMainWgt::on_loginBtn_clicked()
{
    if (!m_tenantList.isEmpty()) {
        signInAt(m_tenantList[ui->selectEnterpriseCCB->currentIndex()].toObject());
        return;
    }
    const QString account = ui->accountLineEdit->text().trimmed();
    if (ui->passwordEdit->text().isEmpty()) {
        tip(tr("The password cannot be empty!"));
        ui->passwordEdit->setFocus();
        return;
    }
    if (account.isEmpty()) {
        tip(tr("The account cannot be empty!"));
        ui->accountLineEdit->setFocus();
        return;
    }
    m_loginType = ByPassword;
    slot_jumpPage(LoadingPage);
    getTenantLoginServer(account);
}

void LoginMainWgt::getTenantLoginServer(const QString& account)
{
    const bool isDomain = !account.contains('@') && account.count('.') == 1;
    inBackground(
        this, [account, isDomain] { return lookUpTenants(isDomain ? "DOMAINNAME" : "ACCOUNT", account); },
        [this, lookUp = ++m_lookUp](const TenantAnswer& answer) {
            if (lookUp == m_lookUp) {
                onTenants(answer);
            }
        });
}

void LoginMainWgt::onTenants(const TenantAnswer& answer)
{
    if (answer.result != SDK_OK) {
        giveUp(reasonOf(answer));
    } else if (answer.tenants.size() == 1) {
        signInAt(answer.tenants.first().toObject());
    } else {
        m_tenantList = answer.tenants;
        showSelectEnterprise();
    }
}

void LoginMainWgt::showSelectEnterprise()
{
    showChoice(true);
    ui->selectEnterpriseCCB->clear();
    for (const QJsonValue& tenant : qAsConst(m_tenantList)) {
        ui->selectEnterpriseCCB->addItem(tenant["name"].toString());
    }
    slot_jumpPage(PasswordPage);
}

void LoginMainWgt::hideSelectEnterprise()
{
    m_tenantList = {};
    showChoice(false);
    showCenterPage(ui->loginPage);
}

/// Swaps the fields for the list of enterprises.
void LoginMainWgt::showChoice(bool chooses)
{
    ui->selectEnterpriseCCB->setVisible(chooses);
    for (QWidget* other : std::initializer_list<QWidget*>{ui->logoLabel, ui->accountLineEdit, ui->passwordEdit,
                                                          ui->widget_20, ui->widget_19}) {
        other->setHidden(chooses);
    }
}

void LoginMainWgt::signInAt(const QJsonObject& tenant)
{
    const QString server = tenant["clientAddress"].toString();
    const QString id = tenant["tenantId"].toString();
    m_configMgr.setClientServer(server);
    m_configMgr.setTenantId(id);
    m_loginType = ByPassword;
    if (ui->passwordEdit->text().isEmpty()) {
        hideSelectEnterprise();
        giveUp(tr("The password cannot be empty!"));
        return;
    }
    slot_jumpPage(LoadingPage);
    SignIn::begin(LoginMode::PASSWORD, SignIn::Asker::LoginWindow);
    emit AppSignals::Instance()->sig_login(getAccount(), getPassword(), server, id);
}

void LoginMainWgt::on_SSOBtn_clicked()
{
    if (isSdkReady()) {
        showCenterPage(ui->accountPage);
        ui->settingBtn->show();
    }
}

void LoginMainWgt::on_nextBtn_clicked()
{
    if (!ui->nextBtn->isEnabled()) {
        return;
    }
    const QString account = ui->emailLineEdit->text().trimmed();
    if (account.isEmpty()) {
        tip(tr("The enterprise email cannot be empty!"));
        return;
    }
    leaveSignOn();
    m_loginType = BySignOn;
    ui->nextBtn->setEnabled(false);
    waitAtMost(SIGN_ON_LIMIT, [this] { giveUp(tr("The service doesn't answer. Please try again.")); });
    const auto work = [account] {
        // As the SDK tells them apart, so that the tenant is the one whose sign-on page it finds.
        const bool isDomain =
            !account.contains('@') && !std::all_of(account.begin(), account.end(), [](QChar c) { return c.isDigit(); });
        SignOnAnswer answer;
        answer.tenant = lookUpTenants(isDomain ? "DOMAINNAME" : "ACCOUNT", account);
        if (answer.tenant.result == SDK_OK) {
            std::string address;
            answer.result = QORCLOUD::SDKManager::getInstance()->getSSOLoginUrl(
                account.toStdString(), WqWhiteLabelConfig().schema().toStdString(), address);
            answer.address = QString::fromStdString(address);
        }
        return answer;
    };
    inBackground(this, work, [this, lookUp = ++m_lookUp](const SignOnAnswer& answer) {
        if (lookUp == m_lookUp) {
            on_openUrl(answer);
        }
    });
}

/// The user signs in with the browser, which comes back to the client by a link.
void LoginMainWgt::on_openUrl(const SignOnAnswer& answer)
{
    m_limit.stop();
    ui->nextBtn->setEnabled(true);
    if (answer.tenant.result != SDK_OK) {
        tip(reasonOf(answer.tenant));
        return;
    }
    if (answer.result != SDK_OK || !WebLink::open(answer.address)) {
        tip(tr("User account error, please re-enter!"));
        return;
    }
    // The sign-on page is that of the first tenant.
    const QJsonObject tenant = answer.tenant.tenants.first().toObject();
    m_clientServer = tenant["clientAddress"].toString();
    m_configMgr.setClientServer(m_clientServer);
    m_configMgr.setTenantId(tenant["tenantId"].toString());
    m_signOn.setRemainingTime(SIGN_ON_IN_BROWSER);
    tip(tr("Please go on in your browser."));
}

bool LoginMainWgt::takeSignOnBegun()
{
    return !std::exchange(m_signOn, {}).hasExpired();
}

void LoginMainWgt::leaveSignOn()
{
    m_signOn = {};
    ++m_lookUp;
    if (!ui->nextBtn->isEnabled()) {
        m_limit.stop();
        ui->nextBtn->setEnabled(true);
    }
}

void LoginMainWgt::signInBySaml(const QString& token)
{
    // The browser may have started this client anew.
    const QString server = m_clientServer.isEmpty() ? m_configMgr.getClientServer() : m_clientServer;
    qDebug() << "clientServer =" << server;
    slot_jumpPage(LoadingPage);
    emit AppSignals::Instance()->sig_loginBySALM(server, token);
}

void LoginMainWgt::on_gotoJoinConfBtn_clicked()
{
    if (!isSdkReady()) {
        return;
    }
    auto* dialog = new JoinConferenceWgt(true);
    dialog->setConfNumber(appContext()->getGuestDial()); // Who was refused finds it again.
    connect(AppSignals::Instance(), &AppSignals::sig_closeJoinConfDlgs, dialog, &MoveWidget::sig_closeDialog);
    connect(this, &LoginMainWgt::sig_closeDialog, dialog, &QWidget::close);
    WqDialogManager::Instance()->createDialog(dialog, QCoreApplication::translate("WqToolBtn", "Join"), true);
}

void LoginMainWgt::resetJoinBtn()
{
    slot_jumpPage(ModePage);
}

void LoginMainWgt::clearPassword()
{
    if (m_tenantList.isEmpty()) {
        ui->passwordEdit->clear();
    }
    slot_jumpPage(SignIn::mode() == LoginMode::GUEST ? ModePage : SelectPage);
}

QString LoginMainWgt::getAccount() const
{
    return (m_loginType == BySignOn ? ui->emailLineEdit : ui->accountLineEdit)->text().trimmed();
}

QString LoginMainWgt::getPassword() const
{
    return ui->passwordEdit->text();
}

void LoginMainWgt::on_accountLineEdit_textChanged(const QString& text)
{
    processAvator(text);
    followAccount(text.trimmed());
}

/// A remembered password goes with its account, and comes back with it. One that was typed stays.
void LoginMainWgt::followAccount(const QString& account)
{
    const bool isItsOwn = account == m_configMgr.getlastUserAccount();
    if (isItsOwn && ui->passwordEdit->text().isEmpty() && m_configMgr.getRememberPwd()) {
        ui->passwordEdit->setText(rememberedPassword());
    } else if (!isItsOwn && !ui->passwordEdit->isModified()) {
        ui->passwordEdit->clear();
    }
}

void LoginMainWgt::on_remberPwdCheckBox_clicked(bool checked)
{
    m_configMgr.setRememberPwd(checked);
    if (!checked) {
        m_configMgr.setPassword({});
    }
}

void LoginMainWgt::on_autoLoginCheckBox_toggled(bool checked)
{
    m_configMgr.setAutoLogin(checked);
    if (checked) {
        ui->remberPwdCheckBox->setChecked(true);
    }
    ui->remberPwdCheckBox->setEnabled(!checked);
}

void LoginMainWgt::on_forgetPasswordBtn_clicked()
{
    openServicePage("forget");
}

void LoginMainWgt::on_registerBtn_clicked()
{
    openServicePage("register");
}
