// The meeting engine, and the end of the program, which a running meeting holds up.

#include "common/signin.h"
#include "common/wqappcontext.h"
#include "logic/settingworkflow.h"
#include "logic/wqconfctrl.h"
#include "provisioning/wqprovision.h"
#include "qorchat/workmananger.h"
#include "sdkmanager.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/ConferenceUI/confuimanager.h"
#include "ui/CustomUI/wqmsgbox.h"
#include "ui/LoginUI/loginmainwgt.h"
#include "ui/MainUI/mainpanelwgt.h"

#include <QCoreApplication>
#include <utility>

using QORCLOUD::SDKManager;

void WorkMananger::slot_onSdkReady(int ret)
{
    if (pContext->getIsFirstRun()) {
        bool join = true;
        WqConfCtrl::Instance()->setEnableAutoJoinAudio(join);
    }
    SettingWorkflow().restoreEquipment();
    emit AppSignals::Instance()->sig_sdkInitRet(ret);
}

void WorkMananger::slot_onSdkInitFailed(int ret)
{
    const QString text =
        tr("Another video conference app is running,\nplease close that first and then restart this.") +
        QString("(errorCode: %1 )").arg(ret);
    ask(tr("tips"), text, [](int answer) {
        auto* hub = AppSignals::Instance();
        if (answer == BoxAnswer::Yes) {
            emit hub->sig_restart();
        } else {
            emit hub->sig_quit();
        }
    });
}

/// The meeting window shows what the tenant's provisioning says, and all without one, unless a join link has chosen.
void WorkMananger::slot_restoreUICustomization()
{
    if (pContext->linkParamSet()) {
        return;
    }
    const WqProvision provision = pContext->getProvision();
    for (const auto& [key, element] : {std::pair("meetingPanelVisible", QORCLOUD::MEETING_PANEL),
                                       std::pair("inviteButtonVisible", QORCLOUD::INVITE_BUTTON),
                                       std::pair("shareButtonVisible", QORCLOUD::SHARE_BUTTON),
                                       std::pair("recordButtonVisible", QORCLOUD::RECORD_BUTTON),
                                       std::pair("chatButtonVisible", QORCLOUD::CHAT_BUTTON)}) {
        const bool visible = !provision.isValid() || provision.getValue(QString("terminalPermission.") + key).toBool();
        SDKManager::getInstance()->setUICustomization(element, visible);
    }
}

/// A guest signs in for one meeting.
void WorkMananger::onMeetingReady()
{
    if (SignIn::phase() == SignIn::Phase::GuestWaits) {
        m_guestLimit.stop();
        const QString passcode = pContext->getGuestPassword();
        pContext->setGuestPassword({});
        joinAsGuest(passcode);
    }
}

/// The guest may try again.
void WorkMananger::onNoMeetingReady()
{
    if (SignIn::isUnderWay()) {
        SignIn::settle();
        onGuestRefused({},
                       QCoreApplication::translate("LoginMainWgt", "The service doesn't answer. Please try again."));
    }
}

void WorkMananger::joinAsGuest(const QString& passcode)
{
    pContext->setStartSetting({false, pContext->getGuestCamera(), pContext->getGuestMic()});
    emit WqConfCtrl::Instance()->sig_confBeginJoin(conferenceByNumber(pContext->getGuestDial(), passcode));
}

/// A guest has no window but the meeting's until the call ends.
void WorkMananger::onJoinBegins(const WqConference& conference)
{
    // What a link has set stays until its own call ends, and serves no other.
    if (std::exchange(m_linkDialog, nullptr) && conference.getConferenceDialNumber() != pContext->getGuestDial()) {
        emit AppSignals::Instance()->sig_closeJoinConfDlgs();
        forgetJoinLink();
    }
    SignIn::settle();
    if (pContext->getGuestLogin()) {
        pLoginFrame->hide();
    }
}

void WorkMananger::slot_onCallEnd()
{
    // His sign-in may have ended during the call. Whoever has begun another one in the login window goes on with that.
    const bool isBack = SignIn::isGuest() || !pLoginFrame->isVisible();
    if (!SignIn::isUser() && isBack && m_stage != Stage::Ending) {
        pLoginWgt->slot_jumpPage(LoginMainWgt::ModePage);
        showLogin();
        if (pMainFrame) {
            pMainFrame->hide();
        }
    }
    if (!m_linkDialog) { // Else a new link has ended the attempt, and what is set is that link's.
        forgetJoinLink();
    }
}

void WorkMananger::slot_aboutToQuit()
{
    auto* hub = AppSignals::Instance();
    if (WqConfCtrl::Instance()->getSdkIsRunning()) {
        emit hub->sig_checkConfRunning(CHECK_BEFORE_QUIT);
    } else {
        emit hub->sig_quit();
    }
}

void WorkMananger::slot_checkConfRunning(g_checkConfRunnningType type)
{
    const auto goOn = [type] { emit AppSignals::Instance()->sig_onCheckConfRunning(type); };
    if (!WqConfCtrl::Instance()->getSdkIsRunning()) {
        goOn();
        return;
    }
    WqMsgBox* box = ask(tr("Exit the app"), tr("The conference is in progress, are you sure want to exit the app?"),
                        [goOn](int answer) {
                            if (answer == BoxAnswer::Yes) {
                                goOn();
                            }
                        });
    if (box) {
        box->ignoreTyping(); // Who believes that the window is closed goes on elsewhere.
    }
}

void WorkMananger::slot_onCheckConfRunning(g_checkConfRunnningType type)
{
    if (type == CHECK_BEFORE_QUIT) {
        pConfUIManager->onAppQuit();
    } else if (type == CHECK_BEFORE_LOGOUT) {
        emit AppSignals::Instance()->sig_logout();
    }
}

void WorkMananger::slot_aboutToQuitTest()
{
    if (auto* media = SDKManager::getInstance()->getMediaService()) {
        media->cleanup();
    }
}
