#include "qorchat/workmananger.h"

#include "bringforward.h"
#include "business/wqqorconfprocess.h"
#include "business/wqqoruiinterface.h"
#include "common/clientlog.h"
#include "common/settingsfile.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "common/wqlog.h"
#include "common/wqsysteminfo.h"
#include "filemanager/wqavatarmanager.h"
#include "instance.h"
#include "logic/metatypes.h"
#include "logic/settingworkflow.h"
#include "logic/upgradectrl.h"
#include "logic/wqconfctrl.h"
#include "logic/wqmsgctrl.h"
#include "qorchat/wqdbussendthread.h"
#include "soundserver.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/ConferenceUI/confuimanager.h"
#include "ui/CustomUI/wqmsgbox.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/CustomUI/wqprogressindicator.h"
#include "ui/CustomUI/wqsystemtrayicon.h"
#include "ui/LoginUI/loginmainwgt.h"
#include "ui/MainUI/mainpanelwgt.h"
#include "ui/SettingUI/aboutwgt.h"
#include "ui/SettingUI/settingwgt.h"
#include "ui/UpgradeUI/upgradedlg.h"
#include "whiteboardclient/wqwhiteboardqor.h"

#include <QApplication>
#include <QThread>
#include <QThreadPool>
#include <QWindow>

WorkMananger::WorkMananger(QObject* parent)
    : QObject(parent)
    , pContext(std::make_unique<WqAppContext>())
    , pBusinessThread(new QThread(this))
    , m_guestLimit(this)
{
    closeFoldersToOthers();
    registerMetaTypes();
    WqDatatManager::Instance()->setContext(pContext.get());
    pQorUIInterface = std::make_unique<WqQorUIInterface>();
    pCommands = std::make_unique<WqDbusSendThread>();
    connect(pQorUIInterface->findChild<WqQorConfProcess*>(), &WqQorConfProcess::sig_answered, pCommands.get(),
            &WqDbusSendThread::slot_onConfAnswer); // While the facade is still on this thread.
    pWhiteBoard = std::make_unique<WqWhiteBoardQor>(this);
    pConfUIManager = new ConfUIManager(this);
    pUpgradeCtrl = new UpgradeCtrl(this);
    pLoginFrame = std::make_unique<LoginMainWgt_dtk>(nullptr);
    pLoginWgt = pLoginFrame->getCenterWgt();
    pLoginWgt->slot_jumpPage(LoginMainWgt::LaunchPage);
}

WorkMananger::~WorkMananger()
{
    pCommands.reset();
    slot_closeConfPopUpWgt();
    delete pSettingWgt;
    delete pAboutWgt;
    pWhiteBoard.reset();
    pMainFrame.reset();
    pLoginFrame.reset();
    pTrayIcon.reset();
    // No window stands frozen while the stores and the threads finish.
    for (QWidget* window : QApplication::topLevelWidgets()) {
        window->hide();
    }
    closeStores();
    // Ends the SDK and the business thread, and with them what other threads still wait for.
    pQorUIInterface.reset();
    QThreadPool::globalInstance()->waitForDone();
    // These outlive the context, which the answers that are still on their way to them would use.
    QCoreApplication::removePostedEvents(AppSignals::Instance(), QEvent::MetaCall);
    QCoreApplication::removePostedEvents(WqConfCtrl::Instance(), QEvent::MetaCall);
    WqDatatManager::Instance()->setContext(nullptr);
}

void WorkMananger::init()
{
    const WqLog log("init");
    connSlot();
    pQorUIInterface->setPContext(pContext.get());
    WqMsgCtrl::Instance()->setPWqQorUIInterface(pQorUIInterface.get());
    WqConfCtrl::Instance()->setPWqQorUIInterface(pQorUIInterface.get());
    pWhiteBoard->setPWqAppContext(pContext.get());
    pWhiteBoard->setPWqQorUIInterface(pQorUIInterface.get());
    pWhiteBoard->initBase();
    pLoginWgt->processConfig();
}

QString WorkMananger::getWebCommand() const
{
    return pContext->getWebUrl();
}

void WorkMananger::showLogin()
{
    // Once it is shown, its title would stand above this place.
    pLoginFrame->move(WqSystemInfo::Instance()->getMiddlePos(pLoginFrame->size()));
    pLoginFrame->show();
    if (m_notice && m_notice->isVisible()) {
        m_notice->setWindowFlag(Qt::WindowDoesNotAcceptFocus, false);
        bringForward(m_notice); // Why the user is back here.
    }
}

void WorkMananger::silenceLogin()
{
    AppSignals::Instance()->disconnect(pLoginWgt);
    pLoginWgt->slot_jumpPage(LoginMainWgt::ModePage);                               // It waits for nothing.
    pLoginFrame->move(WqSystemInfo::Instance()->getMiddlePos(pLoginFrame->size())); // The busy sign stands there.
}

bool WorkMananger::start()
{
    const WqLog log("start");
    const auto restore = [] { SettingWorkflow().restoreDevices(); };
    // A headset may be switched on at any time, and a camera plugged in.
    connect(&SoundServer::instance(), &SoundServer::changed, this, restore, Qt::QueuedConnection);
    connect(WqConfCtrl::Instance(), &WqConfCtrl::sig_onCallConnected, this, restore);
    pQorUIInterface->moveToThread(pBusinessThread);
    pBusinessThread->start();
    QTimer::singleShot(0, this, &WorkMananger::startLater);
    return true;
}

void WorkMananger::startLater()
{
    loadServerJsonErrorCode();
    WqAvatarManager::Instance();
    pTrayIcon = std::make_unique<WqSystemTrayIcon>();
    pTrayIcon->show();
    dealWithTipInfo();
    const auto tell = [](const QString& text) { WqMsgTip::instance()->addMsgTip(text); };
    connect(SettingsTrouble::instance(), &SettingsTrouble::sig_notSaved, this, tell);
    tell(WqConfigMgr::trouble());
}

/// Shows the window that the user works with, or minimises it.
void WorkMananger::showWindow(bool show)
{
    auto* meetings = WqConfCtrl::Instance();
    if (!pMainFrame && meetings->getSdkIsRunning()) { // A guest has no window but his meeting's.
        if (show) {
            emit meetings->sig_activeConfWindow();
        }
        return;
    }
    QWidget* window = pMainFrame ? static_cast<QWidget*>(pMainFrame.get()) : pLoginFrame.get();
    if (show) {
        bringForward(window);
    } else {
        window->showMinimized();
    }
}

void WorkMananger::slot_showSetting(int nPage)
{
    if (pSettingWgt) {
        bringForward(pSettingWgt->window());
        return;
    }
    pSettingWgt = new SettingWgt;
    pSettingWgt->jumpPage(nPage);
    WqDialogManager::Instance()->createDialog(pSettingWgt, tr("Setting"), false); // It may stay open in a meeting.
}

void WorkMananger::slot_showLoadingIndicator()
{
    emit AppSignals::Instance()->sig_hideLoadingIndicator();
    auto* indicator = new WqProgressIndicator;
    QRect area;
    if (const QWindow* window = WqDialogManager::usersWindow()) {
        WqDialogManager::blockUsersWindow(indicator);
        area = window->geometry();
    } else { // Just after a dialog has closed he is in none.
        area = pMainFrame ? pMainFrame->geometry() : pLoginFrame->geometry();
    }
    indicator->move(area.topLeft() +
                    QPoint((area.width() - indicator->width()) / 2, (area.height() - indicator->height()) / 2));
    indicator->show();
}

void WorkMananger::slot_checkUpdate(bool tipAfterCheck, bool manualTrigger)
{
    pUpgradeCtrl->setUpgradeDlg(new UpgradeDlg({}));
    pUpgradeCtrl->checkForUpdates(tipAfterCheck, manualTrigger);
}

void WorkMananger::slot_generateNewLog()
{
    startLogFile(false);
}
