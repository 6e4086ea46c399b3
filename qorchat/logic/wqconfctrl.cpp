/*
 * Hands conference work to the conference service behind SDKManager and to the media engine in
 * m_media, and keeps the state that windows ask for, such as the way of joining and whether calls
 * can begin. Either engine may be absent, so code that uses their pointers checks for null first.
 * A booking is shown only when its id and the matching announcement have both arrived.
 */
#include "logic/wqconfctrl.h"

#include "business/wqqoruiinterface.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "confsdk.h"
#include "dataDef/conferencevalues.h"
#include "sdkmanager.h"

using QORCLOUD::SDKManager;

namespace {

// The result 0 only says that the command was handed over, not that it was carried out.
int sendToConference(const char* command)
{
    SDKManager::getInstance()->sendCommand("CONF", command, "{}");
    return 0;
}

} // namespace

WqConfCtrl* WqConfCtrl::Instance()
{
    // Never destroyed: the business and library threads emit on it until the process ends.
    static auto* const instance = new WqConfCtrl;
    return instance;
}

// The notifier gets this object before the members declared after it exist, m_bookedId among them,
// so its constructor must not touch those.
WqConfCtrl::WqConfCtrl(QObject* parent)
    : QObject(parent)
    , m_notifier(this)
{
    connectToItself();
}

int WqConfCtrl::leave_conference()
{
    return sendToConference(QORCLOUD::CONF::LEAVECONF);
}

int WqConfCtrl::end_conference()
{
    return sendToConference(QORCLOUD::CONF::ENDCONF);
}

int WqConfCtrl::reject_conference()
{
    return sendToConference(QORCLOUD::CONF::REJECTCONF);
}

void WqConfCtrl::extend_conference(int minutes, const QStringList& conferenceIds)
{
    const QString id = appContext()->getCurConf().getId();
    if (!id.isEmpty()) {
        emit sig_confExtend(id, minutes, conferenceIds);
    }
}

void WqConfCtrl::setJoinWay(const JoinWay& way)
{
    m_joinWay = way;
}

WqConfCtrl::JoinWay WqConfCtrl::getJoinWay() const
{
    return m_joinWay;
}

void WqConfCtrl::setMeetingReady(bool ready)
{
    // Set before the signal, so that a receiver asking isMeetingReady() already gets true. Losing
    // readiness is not signalled.
    m_isMeetingReady = ready;
    if (ready) {
        emit sig_onMeetingReady();
    }
}

bool WqConfCtrl::getSdkIsRunning() const
{
    auto* conference = SDKManager::getInstance()->getConfService();
    return conference && conference->getConfControlService()->isRunning();
}

QString WqConfCtrl::getDeviceId() const
{
    return appContext()->myDeviceId;
}

void WqConfCtrl::showBooked()
{
    // A series is announced through one of its conferences: with "7" booked, an announcement with
    // the id "7" or the parent id "7" fits. The check for an empty id is needed since a missing
    // parent id would equal it.
    const bool isAnnounced = m_announced.getId() == m_bookedId || m_announced.getParentId() == m_bookedId;
    if (m_bookedId.isEmpty() || !isAnnounced) {
        return;
    }
    // Cleared first, so that further announcements for the same series don't show it again.
    m_bookedId.clear();
    if (!CallType::isInstant(m_announced.getCallType())) { // These open a window of their own.
        emit sig_addConf(m_announced);
    }
}

int WqConfCtrl::logout()
{
    // Loaded once, so that the check and the call use the same pointer even if another thread sets
    // it meanwhile.
    auto* media = m_media.load();
    return media ? media->logout() : -1;
}

void WqConfCtrl::showSettingDialog(QRect area)
{
    if (auto* media = m_media.load()) {
        media->showSettingDlg({area.left(), area.top(), area.right(), area.bottom()});
    }
}

int WqConfCtrl::startLiveStream(const QString& streamUrl, const QString& streamKey, const QString& pageUrl)
{
    auto* media = m_media.load();
    return media ? media->startLiveStreamWithSteamingURL(streamUrl.toStdString(), streamKey.toStdString(),
                                                         pageUrl.toStdString())
                 : -1;
}

void WqConfCtrl::slot_doSdkInternalTaskInUiThread()
{
    if (auto* conference = SDKManager::getInstance()->getConfService()) {
        conference->DoInternalTaskMustCalledByUIThread();
    }
}
