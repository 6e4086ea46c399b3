#include "ui/ConferenceUI/confuimanager.h"

#include "common/wqconnectmanager.h"
#include "logic/wqconfctrl.h"
#include "ui/CustomUI/wqmsgtip.h"

ConfUIManager::ConfUIManager(QObject* parent)
    : QObject(parent)
{
    const auto* meetings = WqConfCtrl::Instance();
    connect(meetings, &WqConfCtrl::sig_confBeginJoin, this, &ConfUIManager::slot_start_conference,
            Qt::QueuedConnection);
    connect(meetings, &WqConfCtrl::sig_onCallEnd, this, &ConfUIManager::slot_onCallEnd, Qt::QueuedConnection);
}

void ConfUIManager::onAppQuit()
{
    emit WqConnectManager::Instance()->sig_quit(); // Leaves the meeting first.
}

void ConfUIManager::slot_start_conference(const WqConference&)
{
    emit WqConnectManager::Instance()->sig_hideLoadingIndicator();
    WqMsgTip::instance()->addMsgTip(tr("Conferences can't be joined yet."));
    emit WqConfCtrl::Instance()->sig_onCallEnd();
}

void ConfUIManager::slot_onCallEnd()
{
    emit WqConfCtrl::Instance()->sig_closeConfPopUpWgt();
}
