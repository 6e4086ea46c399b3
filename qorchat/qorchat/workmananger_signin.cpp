// What the session's beginning and end mean for the user's windows.

#include "business/wqqoruiinterface.h"
#include "common/navigation.h"
#include "common/signin.h"
#include "common/wqappcontext.h"
#include "common/wqlog.h"
#include "common/wqsysteminfo.h"
#include "common/wqwhitelabelconfig.h"
#include "instance.h"
#include "logic/settingworkflow.h"
#include "logic/wqconfctrl.h"
#include "provisioning/advancedoptionsworker.h"
#include "provisioning/wqprovision.h"
#include "qorchat/workmananger.h"
#include "tools/aes/aestool.h"
#include "tools/plaintext.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/ConferenceUI/confuimanager.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/LoginUI/loginmainwgt.h"
#include "ui/MainUI/mainpanelwgt.h"
#include "ui/SettingUI/settingwgt.h"

#include <chrono>
#include <QDebug>
#include <QDesktopServices>
#include <QDir>
#include <utility>

using QORCLOUD::SDKManager;

namespace {

// Runs from a guest's successful sign-in, through limitGuest; when it is up, onNoMeetingReady is
// called, as wired in connectMeetings.
constexpr std::chrono::seconds GUEST_LIMIT(60);

/// Whether the service has refused what it was given. Otherwise its answer didn't come, or something later failed.
bool isRefusal(const QString& type)
{
    static const QStringList NO_VERDICT{"", "LOGIN_TIMEOUT", "CONNECT_SERVER_FAILED"};
    // The list is matched as a whole, SDK_ only at the start and SERVER_ERROR anywhere. So
    // INTERNAL_SERVER_ERROR is no refusal, while PHONE_NEED_VERIFY is one and costs the user his
    // stored password in onUserRefused.
    return !NO_VERDICT.contains(type) && !type.startsWith("SDK_") && !type.contains("SERVER_ERROR");
}

} // namespace

// Takes the outcome of a sign-in. Both successes return early, since slot_onProvisioninfoOK goes
// on with them and releases the waiting link there; only a failure is settled here.
void WorkMananger::slot_onLogin(const QString& status, const QString& desc, const QString& type)
{
    WqLog log("slot_onLogin");
    qDebug() << "slot_onLogin status =" << status << "desc =" << desc << "type =" << type;
    if (status == LoginStatus::USER) {
        log.info(tr("Login success"));
        onUserSignedIn();
        return;
    }
    if (status == LoginStatus::GUEST) {
        onGuestSignedIn();
        return;
    }
    const QString text = desc.isEmpty() ? tr("The sign-in failed. Please try again.") : desc;
    // While m_guestLimit runs, the guest is signed in but his meeting is still awaited. A
    // connection lost then goes to onGuestRefused instead of ending in a mere tip.
    const bool isSigningIn = SignIn::isUnderWay() || m_guestLimit.isActive();
    if (SignIn::mode() != LoginMode::GUEST) {
        onUserRefused(status, text, type);
    } else if (status == LoginStatus::CONNECTION_LOST && !isSigningIn) {
        // He stays in his meeting, or at its passcode, and is signed in again by himself.
        WqMsgTip::instance()->addMsgTip(text);
    } else {
        onGuestRefused(status, text);
    }
    // Comes after the handlers, since onUserRefused still asks SignIn for the phase of this
    // attempt.
    SignIn::settle();
    releaseWaitingLink();
}

void WorkMananger::onUserSignedIn()
{
    // Must come before openStores, which puts its database files into one of these folders.
    createPath();
    openStores();
    // Reads and clears the flag in one step, so a later sign-in, such as one after a broken
    // connection, doesn't switch the automatic audio on again.
    if (std::exchange(m_isMutedByLink, false)) {
        bool join = true;
        WqConfCtrl::Instance()->setEnableAutoJoinAudio(join);
        SettingWorkflow().syncAVconfig(1);
    }
    configMgr.setFirstTimeRun(false);
    const QString password = pLoginWgt->getPassword();
    // An empty field would overwrite the password stored earlier, and a web page's sign-in doesn't
    // use the field. What goes into the settings is the result of AesEncrypt, not the typed text.
    if (!SignIn::isByWebPage() && configMgr.getRememberPwd() && !password.isEmpty()) {
        configMgr.setPassword(AESTool::AesEncrypt(password, WqWhiteLabelConfig().passwordKey()));
    }
    // The main window opens when the provisioning is there.
}

// Unlike onUserSignedIn, it opens no stores. The time limit is set only for a sign-in under way,
// so a guest whose connection comes back in his meeting isn't put under it.
void WorkMananger::onGuestSignedIn()
{
    createPath();
    if (SignIn::isUnderWay()) { // Else his connection has come back.
        pLoginWgt->slot_jumpPage(LoginMainWgt::ModePage);
        limitGuest();
    }
}

void WorkMananger::limitGuest()
{
    // Starting a running timer begins it anew, so another call gives the guest the full 60 seconds
    // again.
    m_guestLimit.start(GUEST_LIMIT);
}

void WorkMananger::onGuestRefused(const QString& status, const QString& text)
{
    // Otherwise onNoMeetingReady would still follow for an attempt that has already failed.
    m_guestLimit.stop();
    WqMsgTip::instance()->addMsgTip(text);
    pLoginWgt->resetJoinBtn();
    forgetJoinLink();
    // Just the expired token is erased, as it would only be refused again at the next start. After
    // other failures the stored one stays.
    if (status == LoginStatus::TOKEN_EXPIRED) {
        SignIn::end();
        configMgr.setToken({});
    }
}

// Works down from the mildest case. A failed service changes nothing, and a broken connection only
// brings a tip and the page; just FAILED and TOKEN_EXPIRED go on to the running meeting, the
// stored secrets and the end of the sign-in.
void WorkMananger::onUserRefused(const QString& status, const QString& text, const QString& type)
{
    if (status == LoginStatus::SERVER_ERROR) {
        qDebug() << "the service has failed: all stays as it is";
        return;
    }
    if (status != LoginStatus::FAILED &&
        status != LoginStatus::TOKEN_EXPIRED) { // The connection broke: what the user typed is still good.
        WqMsgTip::instance()->addMsgTip(text);
        pLoginWgt->slot_jumpPage(LoginMainWgt::SelectPage);
        return;
    }

    if (WqConfCtrl::Instance()->getSdkIsRunning()) {
        pConfUIManager->slot_onConfControlterminate("login error");
    }
    // A web page's old token is nobody's session.
    const bool isPagesAttempt = SignIn::phase() == SignIn::Phase::SigningIn && SignIn::isByWebPage();
    // Tells the end of a session from a failed attempt: the first goes on to slot_onLogout, the
    // second only gets a message. The same type during a web page's attempt counts as a failed
    // attempt.
    const bool isOver = !isPagesAttempt && (type == "BE_LOGOUT" || type == "LOGIN_EXPIRED");
    // The choice binds weaker than the &&, so one test serves an ended session and two a failed
    // attempt. PHONE_NEED_VERIFY clears the password, LOGIN_TIMEOUT keeps it and goes to
    // SelectPage, and LOGIN_EXPIRED with a remembered password does neither.
    if (isOver ? !configMgr.getRememberPwd() : !SignIn::isByWebPage() && isRefusal(type)) {
        configMgr.setPassword({});
        pLoginWgt->clearPassword();
    } else if (!isOver) {
        pLoginWgt->slot_jumpPage(LoginMainWgt::SelectPage);
    }
    if (status == LoginStatus::TOKEN_EXPIRED) {
        configMgr.setToken({});
    }
    // The tests above ask SignIn about this attempt, so it is ended only after them.
    SignIn::end();

    if (isOver) {
        slot_onLogout(false, text);
    } else if (type == "PHONE_NEED_VERIFY") {
        ask({}, asPlainText(text), [this](int answer) {
            if (answer == BoxAnswer::Yes) {
                QDesktopServices::openUrl(QUrl(pContext->server() + "/login"));
            }
        });
    } else {
        WqMsgTip::instance()->addMsgTip(text);
    }
}

/// The client starts anew, and tells the reason then.
void WorkMananger::slot_onLogout(bool, const QString& reason)
{
    qDebug() << "slot_onLogout Reason =" << reason;
    // Written before the signal, so that the reason is in the file when the client goes down;
    // dealWithTipInfo shows it from there.
    appendTipInfo("Tip", tr("Tips"), reason);
    emit AppSignals::Instance()->sig_logout();
}

// Runs at each sign-in, also a repeated one: mkpath makes missing parents as well and leaves a
// folder that exists as it is.
void WorkMananger::createPath()
{
    for (const QString& folder : {pContext->myTenantPath(), pContext->mySendFilePath(), pContext->myRecvFilePath(),
                                  pContext->remoteUserImagesPath()}) {
        QDir().mkpath(folder);
    }
}

void WorkMananger::slot_onProvisioninfoOK()
{
    auto* sdk = SDKManager::getInstance();
    const QString engine = QString::fromStdString(sdk->getAVEngine());
    // The customization is restored only if the provisioning names the engine that is in use.
    if (pContext->getProvision().getValue("conference.mediaPlatform").toString() == engine) {
        slot_restoreUICustomization();
    } else {
        pContext->isCustomerization = true;
    }
    AdvancedOptionsWorker options = pContext->getOptWorker();
    options.setPlatform(engine);
    options.setIsMtgSdkBig(sdk->getUIType() != "CUSTOMIZE");
    pContext->setOptWorker(options);

    // Asked once, before SignIn::learn, so that both branches for users go by the same answer.
    const bool isUser = SignIn::isUser();
    if (isUser) {
        showMainFrame();
    } else if (SignIn::isGuest()) {
        pLoginWgt->slot_jumpPage(LoginMainWgt::ModePage); // His stored token may have signed him in at the start.
        if (!isVisit()) {                                 // That has no next start.
            configMgr.setToken(pContext->token());
        }
    }
    SignIn::learn();
    // The engine may have been ready before the provisioning came. Its signal has then gone by, so
    // onMeetingReady is called from here as well.
    if (WqConfCtrl::Instance()->isMeetingReady()) {
        onMeetingReady();
    }
    releaseWaitingLink();
    if (isUser) {
        openLinkForUser();
        emit AppSignals::Instance()->sig_checkUpdate(false, false);
    }
}

void WorkMananger::showMainFrame()
{
    pContext->setShowRedDot(false);
    // Built at the first sign-in and kept; later calls show the same frame again.
    if (!pMainFrame) {
        if (pSettingWgt) {
            pSettingWgt->close(); // It offers what it does before the sign-in.
        }
        pMainFrame = std::make_unique<MainPanelWgt_dtk>(nullptr);
        pMainPanel = pMainFrame->getCenterWgt();
    }
    pLoginWgt->slot_jumpPage(LoginMainWgt::SelectPage); // It waits no longer.
    pLoginFrame->hide();
    pMainFrame->move(WqSystemInfo::Instance()->getMiddlePos(pMainFrame->size()));
    pMainFrame->show();
    emit AppSignals::Instance()->sig_ctrlJumpPage(Navigation::ConferencesTab, Navigation::ConferenceList,
                                                  Navigation::LastConferencePage);
    WqMsgTip::instance()->addMsgTip(tr("Login success"));

    pQorUIInterface->dealBaseInfo();
    if (configMgr.autoLogin()) {
        configMgr.setToken(pContext->token());
    }
    const QString account = pLoginWgt->getAccount();
    // After a web page's sign-in the field doesn't tell who came in, and an empty one would erase
    // the last known account.
    if (!SignIn::isByWebPage() && !account.isEmpty()) {
        configMgr.setLastUserAccount(account);
    }
}

WqMsgBox* WorkMananger::ask(const QString& title, const QString& text, const std::function<void(int answer)>& onAnswer)
{
    return WqDialogManager::Instance()->ask(this, title, text, onAnswer);
}
