#include "logic/upgradectrl.h"

#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "common/wqsysteminfo.h"
#include "ui/CustomUI/wqmsgtip.h"

#include <utility>

namespace {

constexpr char NO_UPDATE[] = "0";

} // namespace

UpgradeCtrl::UpgradeCtrl(QObject* parent)
    : QObject(parent)
{
    connect(WqConnectManager::Instance(), &WqConnectManager::sig_onGetUpdateInfo, this,
            &UpgradeCtrl::slot_onGetUpdateInfo);
}

void UpgradeCtrl::checkForUpdates(bool tipAfterCheck, bool)
{
    m_tipAfterCheck = m_tipAfterCheck || tipAfterCheck; // A check of the client's own may follow the user's.
    const bool isSignedIn = !appContext()->token().isEmpty();
    const auto request =
        isSignedIn ? &WqConnectManager::sig_getUpdateInfo : &WqConnectManager::sig_getUpdateInfoBeforelogin;
    const auto& system = *WqSystemInfo::Instance();
    emit(WqConnectManager::Instance()->*request)(system.currentSystemType(), system.curPlatformVer(),
                                                 system.getAppVersion(), system.getUpdateDirPath());
}

void UpgradeCtrl::slot_onGetUpdateInfo(const QString& updateNecessity, bool, const QString&)
{
    WqAppContext* context = appContext();
    if (context->getFromRequestMap(CHECK_BEFORE_LOGIN) == LOGIN_WAITS) {
        context->insertRequestMap(CHECK_BEFORE_LOGIN, 0);
        emit WqConnectManager::Instance()->sig_noUpdateOrSkipUpdate();
    }
    if (std::exchange(m_tipAfterCheck, false) && updateNecessity == NO_UPDATE) {
        WqMsgTip::instance()->addMsgTip(tr("This version is the latest"));
    }
}
