// The small steps around a join.

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "confsdk.h"
#include "filemanager/wqavatarmanager.h"
#include "logic/wqconfctrl.h"
#include "logic/wqconfrecordctrl.h"
#include "sdkmanager.h"
#include "ui/CustomUI/wqnotifywgt.h"

#include <QThreadPool>

using QORCLOUD::SDKManager;

void WqConfCtrl::slot_checkBellRing(const WqConference& info)
{
    auto* notice = WqNotifyWgt::instance();
    if (notice->isHidden() || notice->NotifyInfo().notifyType != NotifyType_ConfInvite) {
        emit sig_confBeginJoin(info);
        return;
    }
    if (notice->NotifyInfo().userData.toString() == info.getId()) {
        notice->notifyAccept();
        return;
    }
    notice->notifyReject();
    WqAppContext* context = appContext();
    if (context->getIsConfroomMode()) {
        context->setJoinNowAfterConfInfo(true);
        emit sig_shortConfInfo(info.getId(), info.getOrder().section('_', 0, 0));
    } else {
        emit sig_confBeginJoin(info);
    }
}

void WqConfCtrl::slot_DialingSucceeded(const WqConfChange&)
{
    const WqAppContext* context = appContext();
    if (context->getIsConfroomMode() || m_joinWay != JoinWay::Number) {
        return;
    }
    WqConference conference = context->getCurConf();
    conference.setLocalPath(context->remoteUserAvatar(conference.getOwnerId()));
    WqAvatarManager::Instance()->getAvatar(conference.getOwnerId(), conference.getOwnerAvatarUrl(),
                                           conference.getOwnerNickName(), conference.getLocalPath(), true);
    // Who hides the meeting's panel keeps its number secret.
    if (!conference.getConferenceDialNumber().isEmpty() &&
        SDKManager::getInstance()->getUICustomization(QORCLOUD::MEETING_PANEL)) {
        QThreadPool::globalInstance()->start(
            [records = WqConfRecordCtrl(), conference] { records.appendConf(conference); });
    }
}

void WqConfCtrl::slot_activeMtgSdkConfWindow()
{
    auto* conference = SDKManager::getInstance()->getConfService();
    if (!conference || appContext()->getIsConfroomMode()) {
        return;
    }
    if (auto* window = conference->getConfControlService()->getConfUiControlService()) {
        window->backToConference();
    }
}
