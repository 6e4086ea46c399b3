// A join, and the small steps around it.

#include "common/appsignals.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "confsdk.h"
#include "dataDef/wqjsonconvert.h"
#include "filemanager/wqavatarmanager.h"
#include "logic/wqconfctrl.h"
#include "logic/wqconfrecordctrl.h"
#include "sdkmanager.h"
#include "ui/CustomUI/wqnotifywgt.h"

#include <QDebug>
#include <QThreadPool>

using QORCLOUD::SDKManager;

namespace {

/// What a link has left in the context serves one start.
QString takeLinkValue(QString (WqAppContext::*get)() const, void (WqAppContext::*set)(const QString&),
                      const QString& otherwise = {})
{
    // Read before the next line clears it. The context is cleared even when the value is empty and
    // the fallback is returned.
    const QString value = (appContext()->*get)();
    (appContext()->*set)({});
    return value.isEmpty() ? otherwise : value;
}

// Stream values left by a link outrank the conference's own, and the merged ones stay in the
// attempt's conference. Zak and extension are held by the attempt alone from here on, since taking
// them empties the context.
QuickJoinData attemptAt(WqConference conference, const QString& displayName, JoinWay way)
{
    using C = WqAppContext;
    conference.setStreamUrl(takeLinkValue(&C::getStreamUrl, &C::setStreamUrl, conference.getStreamUrl()));
    conference.setStreamKey(takeLinkValue(&C::getStreamKey, &C::setStreamKey, conference.getStreamKey()));
    conference.setPageUrl(takeLinkValue(&C::getPageUrl, &C::setPageUrl, conference.getPageUrl()));
    return {displayName.isEmpty() ? appContext()->getVideoDisplayName() : displayName,
            appContext()->getStartSetting(),
            way,
            conference,
            takeLinkValue(&C::getZak, &C::setZak),
            takeLinkValue(&C::getExtension, &C::setExtension)};
}

std::string startRequest(const QuickJoinData& attempt)
{
    QJsonObject request = attempt.conference.toJson();
    request.insert("dispname", attempt.displayName);
    // An empty value leaves its key out of the request instead of being sent as an empty string.
    if (!attempt.zak.isEmpty()) {
        request.insert("zak", attempt.zak);
    }
    if (!attempt.extension.isEmpty()) {
        request.insert("extension", attempt.extension);
    }
    return WqJsonConvert::QJsonToString(request).toStdString();
}

} // namespace

// Returns -1 without a conference service, and 0 when a meeting is running and only its window is
// brought forward; otherwise the result of sending the start command. The link values are taken
// before both checks, so each call uses them up.
int WqConfCtrl::start_conference(const WqConference& confinfo, const QString& displayName)
{
    const QuickJoinData attempt = attemptAt(confinfo, displayName, m_joinWay);
    if (getSdkIsRunning()) {
        emit sig_activeConfWindow();
        return 0;
    }
    auto* manager = SDKManager::getInstance();
    if (!manager->getConfService()) {
        return -1;
    }
    qDebug() << "joins a conference";
    // All is in place before the call begins: other threads report on it at once.
    appContext()->setQuickJoinData(attempt);
    appContext()->setCurConf(attempt.conference);
    manager->setMeetingPanel(WqJsonConvert::QJsonToString(confinfo.toJson()).toStdString());
    emit AppSignals::Instance()->sig_showLoadingIndicator();
    return manager->sendCommand("CONF", QORCLOUD::CONF::STARTCONF, startRequest(attempt));
}

// Building the refused attempt emptied zak and extension in the context, so they are put back
// before the signal begins the next try. The stream values need no such step: they are in
// refused.conference, where attemptAt falls back to them.
void WqConfCtrl::joinAgain(const QuickJoinData& refused)
{
    WqAppContext* context = appContext();
    context->setVideoDisplayName(refused.displayName);
    context->setStartSetting(refused.startSetting);
    context->setZak(refused.zak);
    context->setExtension(refused.extension);
    setJoinWay(refused.joinWay);
    emit sig_confBeginJoin(refused.conference);
}

// With an invitation on the screen, the same conference is joined by accepting it, and another one
// after rejecting it. Without a visible invitation the join begins directly.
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
        // Kept before the information is asked for, so that it is in place when the answer comes.
        context->setJoinNowAfterConfInfo(info.getId());
        // Takes the order's part before the first underscore: "7_2" gives "7", and an order
        // without one is passed whole.
        emit sig_shortConfInfo(info.getId(), info.getOrder().section('_', 0, 0));
    } else {
        emit sig_confBeginJoin(info);
    }
}

/// Once the user himself is there.
void WqConfCtrl::slot_DialingSucceeded(const WqConfChange& changeinfo)
{
    const WqAppContext* context = appContext();
    // The slot hears of each endpoint change from the facade, so it lets through only this
    // device's own join, to a conference entered by number, outside confroom mode.
    if (context->getIsConfroomMode() || m_joinWay != JoinWay::Number ||
        changeinfo.getOperation() != "confmgr_participant_join" ||
        changeinfo.getPerson().getExternalDeviceid() != getDeviceId()) {
        return;
    }
    WqConference conference = context->getCurConf();
    // Set on the local copy before the avatar is requested, because that call reads the path from
    // it.
    conference.setLocalPath(context->remoteUserAvatar(conference.getOwnerId()));
    WqAvatarManager::Instance()->getAvatar(conference.getOwnerId(), conference.getOwnerAvatarUrl(),
                                           conference.getOwnerNickName(), conference.getLocalPath(), true);
    // Who hides the meeting's panel keeps its number secret.
    if (!conference.getConferenceDialNumber().isEmpty() &&
        SDKManager::getInstance()->getUICustomization(QORCLOUD::MEETING_PANEL)) {
        // The task holds its own copies, so it depends neither on this slot's locals nor on the
        // context's current conference, which may change meanwhile.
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
