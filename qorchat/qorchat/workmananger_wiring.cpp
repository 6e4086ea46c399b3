// Who hears whom. What has no one to answer it isn't wired: entries and buttons are shown only where they work.

#include "business/wqqoruiinterface.h"
#include "common/wqappcontext.h"
#include "logic/wqconfctrl.h"
#include "qorchat/workmananger.h"
#include "ui/CustomUI/wqmsgtip.h"

#include <QThread>

void WorkMananger::connSlot()
{
    connectRequests();
    connectSession();
    connectResults();
    connectMeetings();
}

/// From the hub to the business thread.
void WorkMananger::connectRequests()
{
    const auto* hub = WqConnectManager::Instance();
    const auto* facade = pQorUIInterface.get();
    connect(pBusinessThread, &QThread::started, facade, &WqQorUIInterface::slot_startThread);

#define REQUEST(name)                                                                                                  \
    connect(hub, &WqConnectManager::sig_##name, facade, &WqQorUIInterface::slot_##name, Qt::QueuedConnection)
    REQUEST(login);
    REQUEST(loginByToken);
    REQUEST(loginBySALM);
    REQUEST(restart);
    REQUEST(logout);
    REQUEST(quit);
    REQUEST(switchModel);
    REQUEST(getConfAdvanceOptions);
    REQUEST(getPrivacyurl);
    REQUEST(getDepartment);
    REQUEST(getDepartmentBulk);
    REQUEST(searchDepartment);
    REQUEST(addFavorite);
    REQUEST(delFavorite);
    REQUEST(getOperationdata);
    REQUEST(userSearchByPhone);
    REQUEST(userDetailIinfoByUid);
#undef REQUEST
    connect(hub, &WqConnectManager::sig_loginByGuest, facade, &WqQorUIInterface::slot_loginGuest, Qt::QueuedConnection);
    connect(hub, &WqConnectManager::sig_switchAccount, facade, &WqQorUIInterface::slot_restart, Qt::QueuedConnection);
}

/// From the business thread to whoever listens to the hub.
void WorkMananger::connectResults()
{
    const auto* hub = WqConnectManager::Instance();
    const auto* facade = pQorUIInterface.get();

#define RESULT(name)                                                                                                   \
    connect(facade, &WqQorUIInterface::sig_##name, hub, &WqConnectManager::sig_##name, Qt::QueuedConnection)
    RESULT(onCommonResult);
    RESULT(hideLoadingIndicator);
    RESULT(onMyinfoOK);
    RESULT(onGetPrivacyurl);
    RESULT(onGetPrivacyurlForReport1);
    RESULT(onGetPrivacyurlForReport2);
    RESULT(onSearchUserInfo);
    RESULT(onSearchUserInfoByID);
    RESULT(onGetCompanyInfo);
    RESULT(onGetDepartment);
    RESULT(onGetDepartmentUpdateTime);
    RESULT(onSearchDepartment);
    RESULT(onAddFavorite);
    RESULT(onDelFavorite);
    RESULT(onGetOperationData);
#undef RESULT
    connect(hub, &WqConnectManager::sig_networkUnavailable, hub, &WqConnectManager::sig_hideLoadingIndicator);
}

void WorkMananger::connectSession()
{
    const auto* facade = pQorUIInterface.get();
    connect(facade, &WqQorUIInterface::sig_onLoginStatus, this, &WorkMananger::slot_onLogin, Qt::QueuedConnection);
    connect(facade, &WqQorUIInterface::sig_onLogout, this, &WorkMananger::slot_onLogout, Qt::QueuedConnection);
    connect(facade, &WqQorUIInterface::sig_onProvisioninfoOK, this, &WorkMananger::slot_onProvisioninfoOK,
            Qt::QueuedConnection);
    connect(facade, &WqQorUIInterface::sig_onCommonResult, this, &WorkMananger::slot_onCommonResult,
            Qt::QueuedConnection);
    connect(facade, &WqQorUIInterface::sig_onCommonResultMsgbox, this, &WorkMananger::slot_onCommonResultMsgbox,
            Qt::QueuedConnection);

    const auto* hub = WqConnectManager::Instance();
    connect(hub, &WqConnectManager::sig_checkConfRunning, this, &WorkMananger::slot_checkConfRunning);
    connect(hub, &WqConnectManager::sig_onCheckConfRunning, this, &WorkMananger::slot_onCheckConfRunning);
    connect(hub, &WqConnectManager::sig_aboutToQuit, this, &WorkMananger::slot_aboutToQuit);
    connect(hub, &WqConnectManager::sig_joinConfFromWeb, this, &WorkMananger::slot_onJoinConfFromWeb);
    connect(hub, &WqConnectManager::sig_showSetting, this, &WorkMananger::slot_showSetting);
    connect(hub, &WqConnectManager::sig_showAbout, this, &WorkMananger::slot_showAbout);
    connect(hub, &WqConnectManager::sig_showLoadingIndicator, this, &WorkMananger::slot_showLoadingIndicator);
    connect(hub, &WqConnectManager::sig_showMainWgt, this, &WorkMananger::showWindow);
    connect(hub, &WqConnectManager::sig_checkUpdate, this, &WorkMananger::slot_checkUpdate);
    // A link that comes meanwhile waits.
    const auto signsIn = [this] { pContext->setIsLoggingIn(true); };
    connect(hub, &WqConnectManager::sig_login, this, signsIn);
    connect(hub, &WqConnectManager::sig_login, this, [this] { m_isFormSignIn = true; });
    connect(hub, &WqConnectManager::sig_loginByToken, this, signsIn);
    connect(hub, &WqConnectManager::sig_loginBySALM, this, signsIn);
    connect(hub, &WqConnectManager::sig_loginByGuest, this, signsIn);
    // The login window hears it as well, and signs in with the stored token if it can: look after that.
    connect(
        hub, &WqConnectManager::sig_noUpdateOrSkipUpdate, this,
        [this] {
            m_isStarted = true;
            releaseWaitingLink();
        },
        Qt::QueuedConnection);
}

void WorkMananger::connectMeetings()
{
    const auto* meetings = WqConfCtrl::Instance();
    connect(meetings, &WqConfCtrl::sig_onSdkReady, this, &WorkMananger::slot_onSdkReady);
    connect(meetings, &WqConfCtrl::sig_sdk_init_failed, this, &WorkMananger::slot_onSdkInitFailed);
    connect(meetings, &WqConfCtrl::sig_onCallEnd, this, &WorkMananger::slot_onCallEnd, Qt::QueuedConnection);
    connect(meetings, &WqConfCtrl::sig_H323Result, this,
            [](const QString& result) { WqMsgTip::instance()->addMsgTip(result); });
    connect(meetings, &WqConfCtrl::sig_onConfControljoin, meetings, &WqConfCtrl::sig_confBeginJoin,
            Qt::QueuedConnection);
    connect(pQorUIInterface.get(), &WqQorUIInterface::sig_onCallEnd, meetings, &WqConfCtrl::sig_onCallEnd,
            Qt::QueuedConnection);
    // The session lasts without the meeting engine.
    connect(meetings, &WqConfCtrl::sig_onLogout, this,
            [](bool, const QString& reason) { WqMsgTip::instance()->addMsgTip(reason); });
    connect(meetings, &WqConfCtrl::sig_onMeetingReady, this, &WorkMananger::joinAsGuest);
    m_guestLimit.setObjectName("guestLimit");
    m_guestLimit.setSingleShot(true);
    connect(&m_guestLimit, &QTimer::timeout, this, &WorkMananger::onNoMeetingReady);
    connect(meetings, &WqConfCtrl::sig_confBeginJoin, this, &WorkMananger::refuseJoin);
}
