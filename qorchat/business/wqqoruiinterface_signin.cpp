// Signing in and out, and the end of the program.

#include "business/sessionneeds.h"
#include "business/wqqorchannelprocess.h"
#include "business/wqqormessagerecive.h"
#include "business/wqqoruiinterface.h"
#include "business/wqqoruserlistprocess.h"
#include "common/appsignals.h"
#include "common/constants.h"
#include "common/signin.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/wqconfctrl.h"
#include "sdkresult.h"
#include "tools/jsonreader.h"

#include <QCoreApplication>
#include <QDebug>
#include <QThread>
#include <QTimer>

using QORCLOUD::SDKManager;
using std::chrono::seconds;

namespace {

SDKManager& sdk()
{
    return *SDKManager::getInstance();
}

/// Whoever is still signed in leaves first.
void endFormerSession()
{
    if (!appContext()->token().isEmpty()) {
        sdk().logout();
        appContext()->setToken({});
    }
}

/// The user's last one. A web page may start the client before any look-up.
std::string tenantServer()
{
    const QString known = WqConfigMgr().getClientServer();
    return (known.isEmpty() ? appContext()->server() : known).toStdString();
}

/// The loop to end is the main thread's.
void exitProgram(int code)
{
    QMetaObject::invokeMethod(qApp, [code] { QCoreApplication::exit(code); }, Qt::QueuedConnection);
}

} // namespace

void WqQorUIInterface::slot_login(const QString& username, const QString& password, const QString& server,
                                  const QString& tid)
{
    endFormerSession();
    m_context->setMyUserName(username);
    checkSignIn(sdk().loginByPassword(server.toStdString(), tid.toStdString(), username.toStdString(),
                                      password.toStdString(), {}));
}

void WqQorUIInterface::slot_loginGuest(const QString& displayName, const QString& dialNumber, const QString&)
{
    if (m_context->userLogined()) {
        joinAsSignedInUser();
        return;
    }
    checkSignIn(sdk().loginByGuestWithTid(m_context->server().toStdString(), m_config.getTenantId().toStdString(),
                                          displayName.toStdString(), dialNumber.toStdString(), {}));
}

void WqQorUIInterface::slot_loginBySALM(const QString& server, const QString& token)
{
    endFormerSession();
    checkSignIn(sdk().loginBySAML(server.isEmpty() ? tenantServer() : server.toStdString(), token.toStdString()));
}

void WqQorUIInterface::slot_loginByToken(const QString& token, const QString& tid)
{
    if (const int start = m_context->getSdkInitRet(); start != SDK_OK) {
        checkSignIn(start);
        return;
    }
    endFormerSession();
    const bool guest = SignIn::mode() == LoginMode::GUEST;
    const std::string server = tenantServer();
    qDebug() << "signing in again at" << server.c_str() << "tenant" << tid << "guest" << guest;
    checkSignIn(sdk().loginByToken(server, tid.toStdString(), token.toStdString(), guest, {}));
}

void WqQorUIInterface::slot_loginByOAuthToken(const QString& name, const QString& pass)
{
    endFormerSession();
    checkSignIn(sdk().loginByOAuth(tenantServer(), name.toStdString(), pass.toStdString()));
}

/// Tells the user why a sign-in couldn't begin, or go on. The outcome of one that began comes as a notification.
void WqQorUIInterface::checkSignIn(int result)
{
    if (result == SDK_OK) {
        return;
    }
    // Without the SDK, the reason is why it didn't start.
    const int start = m_context->getSdkInitRet();
    const int reason = result == SDK_UNINITIALIZED && start != SDK_OK ? start : result;
    emit sig_onLoginStatus(LoginStatus::FAILED, QString::fromStdString(QORCLOUD::UTILS::getErrMsgFromId(reason)), {});
}

void WqQorUIInterface::joinAsSignedInUser()
{
    const WqConference conference = conferenceByNumber(m_context->getGuestDial(), m_context->getGuestPassword());
    m_context->setGuestPassword({});
    m_context->setStartSetting({false, m_context->getGuestCamera(), m_context->getGuestMic()});
    emit WqConfCtrl::Instance()->sig_confBeginJoin(conference);
}

void WqQorUIInterface::slot_newToken(const QString& token)
{
    m_context->setToken(token);
}

void WqQorUIInterface::callback_oauthLogin(const QString& credentialToken, const QString& credentialSecret)
{
    if (credentialToken.isEmpty() || credentialToken == LoginStatus::TOKEN_EXPIRED) {
        emit sig_onLoginStatus(LoginStatus::TOKEN_EXPIRED, {}, {});
    } else {
        emit sig_doOAuthLogin(credentialToken, credentialSecret);
    }
}

void WqQorUIInterface::dealBaseInfo()
{
    m_events->setIsOfflineMsgFinish(false);
    QMetaObject::invokeMethod(m_needs, &SessionNeeds::onMainFrame, Qt::QueuedConnection);
}

/// The transport tells of a failure only when somebody asked for the sign-in, or when the token has ended: it comes
/// back by itself in silence.
void WqQorUIInterface::onTransNotify(const std::string& type, const std::string& data)
{
    const auto report = JsonReader::fromText(QString::fromStdString(data));
    if (type == QORCLOUD::LOGINSTATUS_OK) {
        onSignedIn(report);
    } else if (type == QORCLOUD::LOGINSTATUS_FAILED) {
        onSignInFailed(LoginStatus::FAILED, report);
    } else if (type == QORCLOUD::LOGINSTATUS_FAILED_TOKEN_NO_LONGER_VALID) {
        onSignInFailed(LoginStatus::TOKEN_EXPIRED, report);
    } else if (type == QORCLOUD::SERVERSTATUS_CONNECTED) {
        onConnected(true);
    } else if (type == QORCLOUD::SERVERSTATUS_DISCONNECTD) {
        const bool isBroken = report.text("type") != "SUCCESS"; // Whoever signs out knows it.
        if (isBroken) {
            SignIn::cutOff();
        }
        onConnected(false);
        if (isBroken) {
            emit sig_onLoginStatus(LoginStatus::CONNECTION_LOST, report.text("errMsg"), report.text("type"));
        }
    }
}

void WqQorUIInterface::onSignedIn(const JsonReader& report)
{
    const QString user = report.text("userid");
    if (user.isEmpty()) {
        onSignInFailed(LoginStatus::FAILED, report);
        return;
    }
    const bool isBack = SignIn::phase() == SignIn::Phase::CutOff;
    m_context->setToken(report.text("token"));
    m_context->setCurrentUserID(user);
    m_context->setCurrentTenantID(report.text("tenantId"));
    SignIn::succeed();
    const bool guest = SignIn::isGuest();
    m_config.setLastLoingUid(user);
    m_events->setIsOfflineMsgFinish(false); // Else a live message would pass those of the meantime.
    emit sig_onLoginStatus(guest ? LoginStatus::GUEST : LoginStatus::USER, tr("login success"), {});
    QMetaObject::invokeMethod(this, [this, isBack] { beginSession(!isBack); }, Qt::QueuedConnection);
}

/// What the service reported while the connection was broken is lost, and so are the answers that were due.
void WqQorUIInterface::beginSession(bool isNew)
{
    m_users->abandonLoad();
    m_groups->abandonLoad();
    m_groups->markAllChanged();
    m_needs->begin(isNew);
}

/// The main window opens only with the provisioning. Without it, the sign-in has failed in the end.
void WqQorUIInterface::giveUpSignIn()
{
    sdk().logout();
    SignIn::end(); // A guest who tries again signs in again.
    checkSignIn(SDK_SERVICE_RESPONSE_ERROR);
}

void WqQorUIInterface::onSignInFailed(const char* status, const JsonReader& report)
{
    emit sig_onLoginStatus(status, report.text("errMsg"), report.text("type"));
}

void WqQorUIInterface::onConnected(bool connected)
{
    if (!connected) {
        QMetaObject::invokeMethod(m_needs, &SessionNeeds::pause, Qt::QueuedConnection);
    }
    m_context->setServerConnectedStatus(connected);
    emit AppSignals::Instance()->sig_serverConnectedStatusChanged(connected);
}

void WqQorUIInterface::slot_logout()
{
    m_config.setAutoLogin(false);
    if (!m_config.getRememberPwd()) {
        m_config.setPassword({});
    }
    m_config.setToken({});
    cleanQuitOut(true);
}

void WqQorUIInterface::slot_restart()
{
    cleanQuitOut(true);
}

void WqQorUIInterface::slot_quit()
{
    cleanQuitOut(false);
}

void WqQorUIInterface::cleanQuitOut(bool bRestart)
{
    if (QThread::currentThread() != thread()) {
        endUnstarted(bRestart);
        QMetaObject::invokeMethod(this, [this, bRestart] { cleanQuitOut(bRestart); }, Qt::QueuedConnection);
        return;
    }
    if (m_isEnding.exchange(true)) {
        return;
    }
    auto* conferences = WqConfCtrl::Instance();
    const bool inMeeting = conferences->getSdkIsRunning();
    if (inMeeting) {
        conferences->leave_conference();
    }
    // The others are to hear of it before the connection ends.
    QTimer::singleShot(inMeeting ? seconds(1) : seconds(0), this, [this, bRestart] { signOutAndExit(bRestart); });
}

void WqQorUIInterface::signOutAndExit(bool bRestart)
{
    WqConfCtrl::Instance()->logout();
    if (bRestart) {
        forgetSession();
    }
    // A stored token stays good for the next start.
    if (m_config.getToken().isEmpty()) {
        sdk().logout();
    }
    QTimer::singleShot(seconds(1), this, [bRestart] { exitProgram(bRestart ? EXIT_RESTART : 0); });
}

void WqQorUIInterface::forgetSession()
{
    const bool wasUser = SignIn::isUser();
    SignIn::end();
    // One that hasn't been used is for the next start.
    if (wasUser) {
        m_config.setToken({});
    }
}

/// Ends the program while the SDK still starts, before any sign-in.
void WqQorUIInterface::endUnstarted(bool bRestart)
{
    if (!m_isStarting || m_isEnding.exchange(true)) {
        return;
    }
    if (bRestart) {
        forgetSession();
    }
    exitProgram(bRestart ? EXIT_RESTART : 0);
}

void WqQorUIInterface::slot_userStatusChanged(bool)
{
    if (m_context->userLogined()) {
        qDebug() << "signed in: quits";
        exitProgram(0);
    }
}
