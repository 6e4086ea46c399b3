// What the panel does when conferences begin, change and end, and when their lists and details come.

#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "dataDef/conferencevalues.h"
#include "logic/wqconfctrl.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/ConferenceUI/incomingcalls.h"
#include "ui/ConferenceUI/joinconferencewgt.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/MainUI/mainpanelwgt.h"
#include "ui/ScheduleUI/confrows.h"
#include "ui_mainpanelwgt.h"

#include <QDateTime>
#include <QTimer>
#include <utility>

namespace {

/// A conference that was only changed is back by then.
constexpr int REPLACEMENT_MS = 500;

/// A conference that was asked for has begun by then, or was refused.
constexpr int BOOKING_MS = 60'000;

using ConfRow::CONFERENCE;

void markDay(const WqConference& conference, bool marked)
{
    const QDate day = momentOf(conference.getStartTime()).date();
    emit WqConfCtrl::Instance()->sig_setDateMarked(day, marked);
}

void askForGroupMembers(const WqConference& conference)
{
    if (!conference.getAssociateGroupId().isEmpty()) {
        emit WqConnectManager::Instance()->sig_groupGetUserofRooms(conference.getAssociateGroupId());
    }
}

void askForRooms()
{
    emit WqConfCtrl::Instance()->sig_confRoomSearch(appContext()->currentUserID());
}

} // namespace

void MainPanelWgt::connectConferences()
{
    using Panel = MainPanelWgt;
    m_incomingCalls = new IncomingCalls(this);
    connect(ui->page_main_conference, &ConferenceListWidget::sig_outdated, this, [this] { m_listRenewal.request(); });
    connect(ui->page_main_conference, &ConferenceListWidget::sig_chosen, ui->page_child_conference,
            &PageConference::slot_awaitDetails);
    const auto* meetings = WqConfCtrl::Instance();
    const auto atOnce = [this, meetings](auto signal, auto slot) { connect(meetings, signal, this, slot); };
    atOnce(&WqConfCtrl::sig_onConfStart, &Panel::slot_onConfStart);
    atOnce(&WqConfCtrl::sig_onSdkNotifyCallCanceled,
           [this](const QString& id) { m_incomingCalls->onCallCanceled(id); });
    atOnce(&WqConfCtrl::sig_onConfLaunched, &Panel::slot_onConfLaunched);
    atOnce(&WqConfCtrl::sig_onConfLaunchFailed,
           [] { WqMsgTip::instance()->addMsgTip(tr("Conference launch failed")); });
    atOnce(&WqConfCtrl::sig_onConfSchedule, &Panel::slot_onConfSchedule);
    atOnce(&WqConfCtrl::sig_onConfTerminate, &Panel::slot_onConfTerminate);
    atOnce(&WqConfCtrl::sig_onConfDelNotify, &Panel::slot_onConfDelNotify);
    atOnce(&WqConfCtrl::sig_onConfmgrParticipantChange,
           [this](const WqConfChange& change) { reselectIfShown(change.getConfId()); });
    atOnce(&WqConfCtrl::sig_onconfExtend, &Panel::refreshAndMark);
    atOnce(&WqConfCtrl::sig_onConfExtendNotify, [this] { m_listRenewal.request(); });
    for (const auto signal : {&WqConfCtrl::sig_confCreate, &WqConfCtrl::sig_confUpdate}) { // Both may start one now.
        atOnce(signal, [this] { m_booking.setRemainingTime(BOOKING_MS); });
    }

    const auto later = [this, meetings](auto signal, auto slot) {
        connect(meetings, signal, this, slot, Qt::QueuedConnection);
    };
    later(&WqConfCtrl::sig_onConfSearchInMainPanel, &Panel::slot_onConfSearchInMainPanel);
    later(&WqConfCtrl::sig_onConfSearch, &Panel::slot_onConfSearch);
    later(&WqConfCtrl::sig_onConfSearchMore,
          [this](const WqConferenceList& list) { ui->page_main_conference->setConfList(list); });
    later(&WqConfCtrl::sig_onConfInfo, &Panel::slot_onConfInfo);
    later(&WqConfCtrl::sig_onShortConfInfo, &Panel::slot_onShortConfInfo);
    later(&WqConfCtrl::sig_onConfUpdate, &Panel::slot_onConfUpdate);
    later(&WqConfCtrl::sig_addConf, &Panel::slot_addConf);
    later(&WqConfCtrl::sig_onConferenceInvitationPolicyChange, &Panel::showConference);
    later(&WqConfCtrl::sig_onConfTemplateUpdate,
          [] { emit WqConfCtrl::Instance()->sig_confTemplateSearch(appContext()->currentUserID()); });
    later(&WqConfCtrl::sig_onConfTemplateDelete,
          [this](const QString& id) { ui->page_main_conference->deleteConfTemp(id); });
    later(&WqConfCtrl::sig_onConfRoomSearch,
          [this](const WqConferenceRoomList& rooms) { ui->page_main_conference->setConfRoomList(rooms); });
    later(&WqConfCtrl::sig_onConfRoomupdate, [this] { ui->page_main_conference->slot_toSelectId(); });
    later(&WqConfCtrl::sig_onmeetingroomAuthChange, askForRooms);
    later(&WqConfCtrl::sig_onMeetingRoomChange, &Panel::slot_onMeetingRoomChange);

    const auto* hub = WqConnectManager::Instance();
    connect(hub, &WqConnectManager::sig_showJoinConferenceWgt, this, &Panel::slot_showJoinConferenceWgt);
    connect(hub, &WqConnectManager::sig_showJoinConferenceWgtByConfNumber, this,
            &Panel::slot_showJoinConferenceWgtByConfNumber);
    connect(hub, &WqConnectManager::sig_createConference, this, &Panel::slot_createConference);
    connect(hub, &WqConnectManager::sig_inviteConferenceMember, this, &Panel::slot_inviteConferenceMember);
}

void MainPanelWgt::slot_showJoinConferenceWgt()
{
    if (!appContext()->getServerConnectedStatus()) {
        WqMsgTip::instance()->addMsgTip(tr("Network Disconnected.Check and try again."));
        return;
    }
    auto* dialog = new JoinConferenceWgt(false);
    connect(WqConnectManager::Instance(), &WqConnectManager::sig_closeJoinConfDlgs, dialog,
            &MoveWidget::sig_closeDialog);
    WqDialogManager::Instance()->createDialog(dialog, QCoreApplication::translate("WqToolBtn", "Join"), true);
}

void MainPanelWgt::slot_showJoinConferenceWgtByConfNumber(const QString& confNumber)
{
    auto* dialog = new JoinConferenceWgt(false);
    dialog->setConfNumber(confNumber);
    WqDialogManager::Instance()->createDialog(dialog, tr("Attend Conference quickly"), true);
}

/// The start of an own conference is no call, unless the user is in another one: only a call's answer leaves that.
void MainPanelWgt::slot_onConfStart(const WqConference& conference)
{
    if (!conference.getImmediate() || conference.getOwnerId() != appContext()->currentUserID() ||
        WqConfCtrl::Instance()->getSdkIsRunning()) {
        m_incomingCalls->ring(conference);
        m_listRenewal.request(); // Whoever can't answer comes in from the list later.
        return;
    }
    // On his other computers nobody may sit before the camera.
    if ((!m_booking.hasExpired() && conference.getCallType() != CallType::SCHEDULE) || appContext()->isAutoTest()) {
        emit WqConfCtrl::Instance()->sig_confBeginJoin(conference);
    } else {
        m_incomingCalls->askToEnter(conference);
    }
    ui->page_main_conference->setToSelectId(CONFERENCE, conference.getId());
}

void MainPanelWgt::refreshConfList()
{
    if (!appContext()->currentUserID().isEmpty()) {
        const PeriodWithTimestamp range = appContext()->getConfSearchRange();
        slot_onConfSearchInMainPanel(range.start, range.end);
    }
}

void MainPanelWgt::slot_onConfSearchInMainPanel(qlonglong startTime, qlonglong endTime)
{
    // As many as the user has scrolled through.
    const uint count = qMax(ConfRow::PAGE_SIZE, appContext()->confPageOffset());
    emit WqConfCtrl::Instance()->sig_confSearchWithLimit(startTime, endTime, count, 0, true, false);
}

void MainPanelWgt::refreshAndMark(const QString& conferenceId)
{
    m_listRenewal.request();
    ui->page_main_conference->setToSelectId(CONFERENCE, conferenceId);
}

void MainPanelWgt::reselect(const QString& conferenceId)
{
    ui->page_main_conference->setToSelectId(CONFERENCE, conferenceId);
    ui->page_main_conference->slot_toSelectId();
}

void MainPanelWgt::reselectIfShown(const QString& conferenceId)
{
    if (conferenceId == appContext()->getCurShowDetailId()) {
        ui->page_main_conference->slot_toSelectId();
    }
}

void MainPanelWgt::showConference(const WqConference& conference)
{
    ui->page_main_conference->insertConf(conference);
    reselectIfShown(conference.getId());
}

void MainPanelWgt::slot_onConfLaunched(const WqConference& conference)
{
    if (conference.getCallType() != CallType::ADHOC) {
        showConference(conference);
    }
}

void MainPanelWgt::slot_onConfSchedule(const WqConference& conference)
{
    markDay(conference, true);
    if (conference.isRecurrConf()) {
        m_listRenewal.request();
    } else {
        showConference(conference);
    }
}

void MainPanelWgt::slot_onConfTerminate(const WqConference& conference)
{
    m_incomingCalls->withdraw(conference.getId());
    if (conference.isRecurrConf()) {
        m_listRenewal.request();
        return;
    }
    ui->page_main_conference->updateConf(conference);
    reselectIfShown(conference.getId());
}

void MainPanelWgt::slot_onConfDelNotify(const WqConference& conference)
{
    if (appContext()->getWqconfList().isEmpty()) {
        markDay(conference, false);
    }
    if (conference.isRecurrConf()) {
        m_listRenewal.request();
        return;
    }
    ui->page_main_conference->deleteConf(conference);
    const QString id = conference.getId();
    if (id == appContext()->getCurShowDetailId()) { // Whoever changes a conference takes it away and brings it back.
        ui->page_main_conference->setToSelectId(CONFERENCE, id);
        QTimer::singleShot(REPLACEMENT_MS, this, [this, id] { reselectIfShown(id); });
    }
}

void MainPanelWgt::slot_onConfUpdate(const WqConference& conference)
{
    // An occurrence that was taken out of its series is now created on its own.
    if (WqConference occurrence = appContext()->getCreateConfAfterEdit(); !occurrence.getId().isEmpty()) {
        appContext()->setCreateConfAfterEdit(false, {});
        emit WqConfCtrl::Instance()->sig_confCreate(occurrence.recurrConfToGeneral());
    } else if (conference.isRecurrConf()) {
        m_listRenewal.request(); // For a series the answer is its first date, while the user may have chosen another.
        m_changedSeries = conference.getId();
    } else {
        ui->page_main_conference->updateConf(conference);
        reselect(conference.getId());
    }
}

void MainPanelWgt::slot_addConf(const WqConference& conference)
{
    ui->page_main_conference->insertConf(conference);
    reselect(conference.getId());
}

void MainPanelWgt::slot_onConfSearch(const WqConferenceList& list)
{
    ui->page_main_conference->setConfList(list);
    ui->page_main_conference->initConfToSelectId(std::exchange(m_changedSeries, {}));
    ui->page_main_conference->slot_toSelectId();
}

void MainPanelWgt::slot_onConfInfo(const WqConference& conference)
{
    askForGroupMembers(conference);
    if (appContext()->getInviteAfterConfInfo() && conference.getId() == appContext()->getCurConf().getId()) {
        appContext()->setInviteAfterConfInfo(false);
        emit WqConfCtrl::Instance()->sig_invitePeople(conference);
    }
}

void MainPanelWgt::slot_onShortConfInfo(const WqConference& conference)
{
    askForGroupMembers(conference);
    if (appContext()->takeJoinNowAfterConfInfo(conference.getId())) {
        emit WqConfCtrl::Instance()->sig_confBeginJoin(conference);
    }
}

void MainPanelWgt::slot_onMeetingRoomChange(const WqConferenceRoom& room)
{
    const QString me = appContext()->currentUserID();
    if (room.getOwnerId() != me && !room.getUserIds().contains(me)) {
        ui->page_main_conference->deleteConfRoom(room.getRoomId());
    }
    askForRooms(); // The context's list follows the answer.
}
