// The meeting window from the join to the end of the call.

#include "common/appsignals.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "dataDef/conferencevalues.h"
#include "logic/settingworkflow.h"
#include "logic/wqconfctrl.h"
#include "maccontrol.h"
#include "sdkmanager.h"
#include "ui/ConferenceUI/confmemberinvitectrl.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/MeetingUI/confcontrolbar.h"
#include "ui/MeetingUI/confcontrolsidewgt.h"
#include "ui/MeetingUI/conferencemainwgt.h"
#include "ui/MeetingUI/confrenderwgt.h"
#include "ui/MeetingUI/meetingparts.h"

#include <ctime>
#include <QDateTime>
#include <QLabel>
#include <QStackedWidget>

using namespace MeetingParts;

namespace {

constexpr int TICK_MS = 1000;
constexpr qint64 HOUR_MS = 60 * 60 * 1000;
constexpr std::chrono::seconds STANDBY_INTERVAL(30);
/// The errors with which a join fails.
constexpr int FIRST_JOIN_ERROR = -4;
constexpr int LAST_JOIN_ERROR = -1;

// winId() gives the widget a native window if it has none yet, so the handle exists before the
// widget is shown.
void* handleOf(const QWidget* widget)
{
    return reinterpret_cast<void*>(widget->winId());
}

/// In milliseconds. It counts the computer's sleep, which a QElapsedTimer doesn't, and goes on when somebody sets the
/// time.
qint64 sinceBoot()
{
    timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    return qint64(now.tv_sec) * 1000 + now.tv_nsec / 1'000'000;
}

} // namespace

void ConferenceMainWgt::connectCall()
{
    using Window = ConferenceMainWgt;
    auto* meetings = WqConfCtrl::Instance();
    connect(meetings, &WqConfCtrl::sig_onCallConnecting, this, [meetings] { emit meetings->sig_activeConfWindow(); });
    connect(meetings, &WqConfCtrl::sig_onCallConnected, this, &Window::slot_onCallConnected);
    connect(meetings, &WqConfCtrl::sig_onEndpoints, this, &Window::slot_onEndpoints);
    connect(meetings, &WqConfCtrl::sig_sdk_error, this, &Window::slot_onSdkError);
    connect(meetings, &WqConfCtrl::sig_showWaitingRoomWindow, this, &Window::slot_showWaitRoom);
    connect(meetings, &WqConfCtrl::sig_hideWaitingRoomWindow, this, &Window::slot_hideWaitRoom);
    // After the manager of the windows has stored a new invitation mode.
    connect(meetings, &WqConfCtrl::sig_onConfmgrConferenceChange, this, &Window::setInviteBtnStatus,
            Qt::QueuedConnection);
    connect(meetings, &WqConfCtrl::sig_onConfInfo, this, &Window::slot_onConfInfo);
    connect(AppSignals::Instance(), &AppSignals::sig_serverConnectedStatusChanged, this,
            [this, meetings](bool isConnected) {
                if (isConnected && m_isListed) {
                    emit meetings->sig_confInfo(m_conferenceId, {});
                }
                if (isConnected && m_hasEntered) {
                    catchUp();
                }
            });

    connect(m_panel, &ConfControlSideWgt::sig_onMyselfJoinConfSuccess, this, &Window::slot_onMyselfJoinConfSuccess);
    connect(m_panel, &ConfControlSideWgt::sig_onUpdateMyRoleInfo, m_bar, &ConfControlBar::showRole);
    connect(m_panel, &ConfControlSideWgt::sig_onUpdateMyRoleInfo, this, &Window::slot_updateRecordBtnIcon);
    connect(m_panel, &ConfControlSideWgt::sig_onUpdateMyRoleInfo, this, &Window::sig_updateMyRoleInfo);
    connect(m_callTimer, &QTimer::timeout, this, &Window::slot_updateTime);
    connect(m_standbyTimer, &QTimer::timeout, this, &MacControl::keepDisplayAwake);
}

int ConferenceMainWgt::join_conference(const WqConference& conference)
{
    auto* meetings = WqConfCtrl::Instance();
    meetings->setVideoContainerHandle(handleOf(m_video), 0);
    meetings->setShareContainerHandle(handleOf(m_share));
    m_conferenceId = conference.getId();
    m_mayPreview = true;
    appContext()->setBeforeConfVolume(appContext()->readSystemVolume());
    // The name serves one join: it is read, then cleared in the context, and the copy goes to
    // start_conference. With these two lines swapped the user would join with an empty name.
    const QString displayName = appContext()->getVideoDisplayName();
    appContext()->setVideoDisplayName({});
    return meetings->start_conference(conference, displayName);
}

/// Comes again after a wait and after a broken connection.
void ConferenceMainWgt::slot_onCallConnected()
{
    // Entering needs both this connection and the listing that slot_onMyselfJoinConfSuccess notes,
    // in whichever order they come, and the second of them calls enterMeeting. A later connection
    // finds m_hasEntered set and only catches up, so the start settings aren't applied twice.
    m_isConnected = true;
    if (m_hasEntered) {
        catchUp();
    } else if (m_isListed) {
        enterMeeting();
    }
}

void ConferenceMainWgt::slot_onMyselfJoinConfSuccess()
{
    // Who has dialled a number learns only now which conference it is.
    const WqConference conference = currentConference();
    m_conferenceId = conference.getId();
    m_waitTitle->setText(conference.getTitle());
    m_isListed = true;
    // slot_startTiming adds this to the conference's query time, since entering may come later
    // than the listing.
    m_sinceListed.start();
    if (m_isConnected && !m_hasEntered) {
        enterMeeting();
    }
}

void ConferenceMainWgt::enterMeeting()
{
    // Set before setInviteBtnStatus, which keeps the invite button disabled until this is true.
    m_hasEntered = true;
    applyStartSetting();
    catchUp();
    changeLayoutMode(LayoutMode::GalleryAuto);
    m_bar->setAllButtonEnabled(true);
    // Has to follow setAllButtonEnabled, which would switch these on again while another
    // participant shares.
    for (QPushButton* button : {m_bar->share, m_bar->view, m_bar->viewMenu}) {
        button->setDisabled(showsOthersShare());
    }
    setInviteBtnStatus();
    InhibitStandby();
    emit sig_updateTitle(currentConference().getConferenceDialNumber());
    slot_startTiming();
}

void ConferenceMainWgt::InhibitStandby()
{
    m_standbyTimer->start(STANDBY_INTERVAL);
}

/// It only ever switches off: what the engine or the host has muted waits for the user's own click.
void ConferenceMainWgt::applyStartSetting()
{
    // Read and cleared at once, so that the choice for this meeting doesn't carry over to the
    // next.
    auto setting = appContext()->getStartSetting();
    appContext()->setStartSetting({});
    SettingWorkflow saved;
    saved.applyMediaOptions(); // A camera may have come since the start.
    if (setting.useSavedSettings) {
        setting.micOn = !saved.getConfMuteMic();
        setting.cameraOn = !saved.getConfMuteCamera();
    }
    if (!setting.micOn) {
        m_panel->reqAudioMute(true);
    }
    if (!setting.cameraOn) {
        m_panel->reqVideoMute(true);
    }
}

/// Who comes back after a long break is new to the service, which believes that he has both.
void ConferenceMainWgt::reportMissingDevices()
{
    auto* meetings = WqConfCtrl::Instance();
    if (meetings->getMicphoneList().isEmpty()) {
        emit meetings->sig_confSyncdata("microphone", false);
    }
    if (meetings->getCameraList().isEmpty()) {
        emit meetings->sig_confSyncdata("camera", false);
    }
}

/// The meeting's connection may be back before the service's, which then leads here again.
void ConferenceMainWgt::catchUp()
{
    if (!appContext()->getServerConnectedStatus()) {
        return;
    }
    // Set before the request, so that the next answer in slot_onEndpoints may tell of shares that
    // began or ended unheard.
    m_hasMissedShares = true;
    reportMissingDevices();
    m_panel->reqConfEndPoints(m_conferenceId);
    // endOwnShare clears the sharer at once, but the right falls only with the answer 0. If that
    // answer got lost, the request is repeated here.
    if (m_holdsRightToShare && !isSharing()) {
        m_panel->reqContentShare(false);
    }
}

void ConferenceMainWgt::slot_onEndpoints(const WqConfChange& confchange)
{
    if (confchange.getConfId() != m_conferenceId) {
        return;
    }
    stopPreview();
    // Only the preview gives way; a share that is already on display keeps its page.
    if (m_pictures->currentWidget() == m_preview) {
        m_pictures->setCurrentWidget(m_videoPage);
    }
    const QString sharer = confchange.getPerson().getExternalDeviceid();
    // The exchange stands first, so the first answer after catchUp uses up the flag even while the
    // user shares himself. Later answers leave the share alone. An empty sharer means that nobody
    // shares.
    if (std::exchange(m_hasMissedShares, false) && !isSharing()) {
        slot_onConfContentChange(!sharer.isEmpty(), sharer);
    }
}

/// Brings what only pushes of the service tell otherwise.
void ConferenceMainWgt::slot_onConfInfo(const WqConference& info)
{
    if (info.getId() != m_conferenceId) {
        return;
    }
    changeConference([&info](WqConference& conference) {
        conference.setInviteMode(info.getInviteMode());
        conference.setIsRecord(info.getIsRecord());
    });
    setInviteBtnStatus();
    slot_updateRecordBtnIcon();
}

void ConferenceMainWgt::setInviteBtnStatus()
{
    const WqConference conference = currentConference();
    // With OWNER_INVITES only the owner can click, otherwise whoever has entered. Whether the
    // button is seen at all is decided apart from that, by the guest login and the customization.
    const bool isForOwnerOnly = conference.getInviteMode() == InviteMode::OWNER_INVITES;
    m_bar->invite->setEnabled(m_hasEntered &&
                              (!isForOwnerOnly || conference.getOwnerId() == appContext()->currentUserID()));
    m_bar->invite->setVisible(!appContext()->getGuestLogin() &&
                              QORCLOUD::SDKManager::getInstance()->getUICustomization(QORCLOUD::INVITE_BUTTON));
}

void ConferenceMainWgt::slot_startTiming()
{
    const WqConference conference = currentConference();
    // All in milliseconds. With a query time of 1,000,000, 2,500 since the listing and a start at
    // 940,000, now is 1,002,500 and elapsed 62,500. Without a query time the local clock serves;
    // without a start time the count begins at zero.
    const double now = conference.getQueryTime() > 0 ? conference.getQueryTime() + m_sinceListed.elapsed()
                                                     : QDateTime::currentMSecsSinceEpoch();
    const double elapsed = conference.getStartTime() > 0 ? now - conference.getStartTime() : 0;
    // The bound keeps the conversion to qint64 defined for absurd times. The division cuts 62,500
    // to 62,000, so the first reading is 00:01:02 and punctual ticks fall near full seconds.
    m_start = sinceBoot() - qint64(qBound(-1e15, elapsed, 1e15)) / TICK_MS * TICK_MS;
    m_callTimer->start(TICK_MS);
    slot_updateTime();
}

/// Ticks come late, or not at all while the computer is busy or sleeps.
void ConferenceMainWgt::slot_updateTime()
{
    // Rounding to the nearest second absorbs late ticks: 63,300 still reads as 63 seconds.
    // Counting ticks instead would fall behind after a sleep.
    const qint64 elapsed = qRound64(double(sinceBoot() - m_start) / TICK_MS) * TICK_MS;
    const qint64 span = qAbs(elapsed); // It may be more than a day.
    // 90,061,000 ms are 25 full hours and a rest of 61,000, which gives 25:01:01. Only the rest
    // goes through QTime, which ends at one day.
    const QString clock = QString::number(span / HOUR_MS).rightJustified(2, '0') +
                          QTime::fromMSecsSinceStartOfDay(int(span % HOUR_MS)).toString(":mm:ss");
    // Before the scheduled start elapsed is negative: -300,000 shows 00:05:00 behind a minus, and
    // the clock counts down.
    emit sig_updateTime(elapsed < 0 ? tr("Time to start ") + '-' + clock : clock);
}

void ConferenceMainWgt::slot_onSdkError(int error)
{
    // Other errors leave the window open. The call is left before sig_closeWgt, because that leads
    // to the frame's closeEvent, which looks at hasLeft().
    if (error >= FIRST_JOIN_ERROR && error <= LAST_JOIN_ERROR) {
        tip(tr("Join conference failed"));
        slot_hangup();
        emit sig_closeWgt();
    }
}

void ConferenceMainWgt::slot_onConferenceInvitationPolicyChange(const WqConference& info)
{
    ConfMemberInviteCtrl::slot_onConferenceInvitationPolicyChange(info);
}

void ConferenceMainWgt::slot_hangup()
{
    // The flag is cleared as it is read, so a second hang-up, say on quitting after a failed join,
    // doesn't leave again.
    if (std::exchange(m_bNeedHangUp, false)) {
        WqConfCtrl::Instance()->leave_conference();
    }
}

void ConferenceMainWgt::slot_terminate()
{
    // Copied before the end, because onCallEnd empties the stored conference and the id is still
    // needed twice below.
    const QString id = currentConference().getId();
    m_hasEnded = true;
    WqConfCtrl::Instance()->end_conference();
    appContext()->setToTerminateConfId(id);
    emit WqConfCtrl::Instance()->sig_confControlterminate(id);
}

void ConferenceMainWgt::onAppQuit()
{
    // Set before hanging up: onCallEnd passes on sig_quit only if it finds this flag, even when
    // the call ends within slot_hangup.
    m_isQuitting = true;
    slot_hangup();
}

void ConferenceMainWgt::onCallEnd()
{
    UnInhibitStandby();
    // Another conference may be stored by now; its details must survive the end of this one.
    changeConference([this](WqConference& conference) {
        if (conference.getId() == m_conferenceId) {
            conference = WqConference();
        }
    });
    if (m_isQuitting) {
        emit AppSignals::Instance()->sig_quit();
    }
}
