// The meeting window's switches, a share, and the layout of the videos.

#include "bringforward.h"
#include "common/wqsysteminfo.h"
#include "confsdk_names.h"
#include "logic/wqconfctrl.h"
#include "ui/CommonUI/screenroom.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/CustomUI/wqpopupmenu.h"
#include "ui/MeetingUI/confcontrolbar.h"
#include "ui/MeetingUI/confcontrolsidewgt.h"
#include "ui/MeetingUI/confdesktopsharewgt.h"
#include "ui/MeetingUI/conferencemainwgt.h"
#include "ui/MeetingUI/confrenderwgt.h"
#include "ui/MeetingUI/confselectlayoutwgt.h"
#include "ui/MeetingUI/meetingparts.h"

#include <algorithm>
#include <QApplication>
#include <QComboBox>
#include <QDebug>
#include <QLayout>
#include <QSlider>
#include <QStackedWidget>

using namespace MeetingParts;

namespace {

using Panel = ConfControlSideWgt;
using Window = ConferenceMainWgt;

constexpr QSize FLOATING_VIDEO(320, 540);
constexpr void* WHOLE_SCREEN = nullptr;
constexpr int FIRST_REPORT_PAUSE_MS = 2000;
constexpr int LONGEST_REPORT_PAUSE_MS = 60000;

WqConfCtrl* meetings()
{
    return WqConfCtrl::Instance();
}

} // namespace

// ---- Microphone, camera and recording ----

void ConferenceMainWgt::connectOwnMedia()
{
    // Builds one slot per signal that writes the new value into the given member of m_own and then
    // redraws both buttons, so the buttons show the stored state and not the signal.
    const auto follow = [this](auto signal, bool OwnMedia::* state) {
        connect(m_panel, signal, this, [this, state](bool value) {
            m_own.*state = value;
            showOwnMedia();
        });
    };
    // Connected before the line below on purpose of order: Qt calls slots in the order of their
    // connection, so the host's mute is cleared before showOwnMedia reads the state.
    connect(m_panel, &Panel::sig_onUpdateAudioMute, this, [this] { m_own.isMutedByHost = false; });
    follow(&Panel::sig_onUpdateAudioMute, &OwnMedia::isMutedLocally);
    follow(&Panel::sig_onUpdateLocalMute, &OwnMedia::isMutedLocally);
    follow(&Panel::sig_onUpdateAdminMute, &OwnMedia::isMutedByHost);
    follow(&Panel::sig_onUpdateVideoMute, &OwnMedia::isVideoOff);
    follow(&Panel::sig_onUpdateAudioEnable, &OwnMedia::hasMicrophone);
    follow(&Panel::sig_onUpdateVideoEnable, &OwnMedia::hasCamera);
    connect(m_panel, &Panel::sig_onUpdateMicphoneBtnState, this, &Window::showOwnMedia);
    connect(m_bar->microphone, &QPushButton::clicked, this, &Window::slot_micphone_clicked);
    connect(m_bar->camera, &QPushButton::clicked, this, &Window::slot_camera_clicked);
    connect(m_bar->speaker, &QPushButton::clicked, this, &Window::slot_speaker_clicked);
    connect(m_bar->volume, &QSlider::valueChanged, this, &Window::slot_volume_valueChanged);
    connect(meetings(), &WqConfCtrl::sig_onConfSyncdata, this, &Window::slot_onConfSyncdata);
    m_reportTimer->setSingleShot(true);
    connect(m_reportTimer, &QTimer::timeout, this, &Window::reportDevices);
    connect(meetings(), &WqConfCtrl::sig_onConfRequestEnded, this, [this](const QString& command) {
        // One report sends two requests, and only the first to end starts the timer. Each pause
        // doubles the last, within the limits: from an interval of 0 come 2, 4, 8, 16 and 32
        // seconds, then 60 for good.
        if (command == QORCLOUD::CONF::SYNCDATA && !m_reportTimer->isActive()) {
            m_reportTimer->start(
                std::clamp(2 * m_reportTimer->interval(), FIRST_REPORT_PAUSE_MS, LONGEST_REPORT_PAUSE_MS));
        }
    });

    connect(m_panel, &Panel::sig_onUpdateRecordStatus, this, &Window::slot_updateRecordBtnIcon);
    connect(m_bar->record, &QPushButton::clicked, this, &Window::slot_record_clicked);
    connect(meetings(), &WqConfCtrl::sig_confControlRecord, this, &Window::slot_confControlRecord);
}

void ConferenceMainWgt::showOwnMedia()
{
    m_bar->showMicrophone(m_own.hasMicrophone, m_own.isMuted());
    m_bar->showCamera(m_own.hasCamera, m_own.isVideoOff);
}

void ConferenceMainWgt::slot_micphone_clicked()
{
    // Asks for the opposite of the present state but leaves m_own alone, which follows when the
    // panel reports the change. A result other than 0 is taken as the host's refusal.
    if (!m_own.hasMicrophone) {
        tip(tr("micphone can not use now"));
    } else if (m_panel->reqAudioMute(!m_own.isMuted()) != 0) {
        tip(tr("The conference manager close your micphone, you can't open by yourself."));
    }
}

void ConferenceMainWgt::slot_camera_clicked()
{
    if (!m_own.hasCamera) {
        tip(tr("camera can not use now"));
    } else if (m_panel->reqVideoMute(!m_own.isVideoOff) != 0) {
        tip(tr("The conference manager close your camera, you can't open by yourself."));
    }
}

/// The speaker can't be switched here, so its button keeps its state.
void ConferenceMainWgt::slot_speaker_clicked(bool checked)
{
    // By the time of the click Qt has toggled the button already, so the opposite of checked is
    // its former state. setChecked() emits no clicked(), hence no loop.
    m_bar->speaker->setChecked(!checked);
}

void ConferenceMainWgt::slot_volume_valueChanged(int nValue)
{
    qDebug() << "nValue =" << nValue;
}

void ConferenceMainWgt::slot_onConfSyncdata(const QString& deviceType, bool bExist)
{
    // A change is passed on to the service either way. A device that goes is muted as well; one
    // that comes back stays muted until the user switches it on.
    emit meetings()->sig_confSyncdata(deviceType, bExist);
    if (!bExist && deviceType == "microphone") {
        m_panel->reqAudioMute(true);
    } else if (!bExist && deviceType == "camera") {
        m_panel->reqVideoMute(true);
    }
}

/// Both as they are now, since one may have come or gone since the refused report.
void ConferenceMainWgt::reportDevices()
{
    emit meetings()->sig_confSyncdata("microphone", !meetings()->getMicphoneList().isEmpty());
    emit meetings()->sig_confSyncdata("camera", !meetings()->getCameraList().isEmpty());
}

void ConferenceMainWgt::slot_record_clicked()
{
    // The click only makes a request. The recording itself starts or stops in
    // slot_confControlRecord, when sig_confControlRecord arrives.
    currentConference().getIsRecord() ? meetings()->reqStopCloudRecording() : meetings()->reqStartCloudRecording();
}

void ConferenceMainWgt::slot_confControlRecord(bool bRecord)
{
    const int result = bRecord ? meetings()->startCloudRecording() : meetings()->stopCloudRecording();
    if (result != 0) {
        qWarning() << "cloud recording:" << WqConfCtrl::getErrorCodeDescribe(result);
    }
}

void ConferenceMainWgt::slot_updateRecordBtnIcon()
{
    // Read from the stored conference and not from a signal, because a new role, a new record
    // status and fresh conference details all lead here.
    const bool isRecording = currentConference().getIsRecord();
    m_bar->showRecording(isRecording);
    m_video->showRecordStatus(isRecording);
    m_shareBar->showRecordStatus(isRecording);
}

// ---- Sharing ----

void ConferenceMainWgt::connectPicture()
{
    connect(m_bar->share, &QPushButton::clicked, this, &Window::slot_shareDesktop_clicked);
    connect(m_shareBar.get(), &ConfDesktopShareWgt::sig_stopDesktopShare, this, &Window::endOwnShare);
    connect(m_panel, &Panel::sig_onReqContentShare, this, &Window::slot_onReqContentShare);
    connect(meetings(), &WqConfCtrl::sig_onConfContentChange, this, &Window::slot_onConfContentChange);
    connect(meetings(), &WqConfCtrl::sig_onConfmgrEndpointChange, this, [this](const WqConfChange& change) {
        // A sharer who leaves takes his share along, even if no separate content change is
        // received. When nobody shares and both ids are empty, the call finds nothing to change.
        if (change.getOperation() == "confmgr_participant_leave" &&
            change.getPerson().getExternalDeviceid() == m_sharingDeviceId) {
            slot_onConfContentChange(false, {});
        }
    });

    connect(m_bar->view, &QPushButton::clicked, this, &Window::slot_layoutmode_clicked);
    connect(m_bar->viewMenu, &QPushButton::clicked, this, &Window::slot_layoutmodemenu_clicked);
    connect(m_bar->userCount, &QComboBox::currentTextChanged, this, &Window::on_userCountCbb_currentTextChanged);
    connect(m_panel, &Panel::sig_onUpdateConfLayout, this, &Window::slot_onUpdateConfLayout);
    connect(m_panel, &Panel::sig_onConfMemberSortChange, m_video, &ConfRenderWgt::slot_reqDoLayout);
    connect(m_panel, &Panel::sig_onConfMemberInCountChange, m_video, &ConfRenderWgt::slot_reqDoLayout);
}

bool ConferenceMainWgt::isSharing() const
{
    // m_sharingDeviceId names whoever shares, the user or another. The test for empty matters
    // while the own device id is unknown: two empty ids would otherwise count as a share.
    return !m_sharingDeviceId.isEmpty() && m_sharingDeviceId == meetings()->getDeviceId();
}

void ConferenceMainWgt::slot_shareDesktop_clicked()
{
    if (isSharing()) {
        endOwnShare();
    } else {
        // Set before the request, so that the answer finds it even if it comes at once.
        m_isAskingToShare = true;
        m_panel->reqContentShare(true);
    }
}

/// The answer to a stop changes nothing: the share has ended before it.
void ConferenceMainWgt::slot_onReqContentShare(int nRet)
{
    // 1 grants the right and 0 takes it back. A negative answer is a refusal and says nothing
    // about a right already held.
    if (nRet >= 0) {
        m_holdsRightToShare = nRet == 1;
    }
    // A 0 returns before the exchange and so leaves a pending question open. If the user stops and
    // at once asks again, the 0 answers the stop, and the 1 after it still starts the share.
    if (nRet == 0 || !std::exchange(m_isAskingToShare, false)) {
        return;
    }
    if (nRet < 0) {
        tip(tr("Operate content share failed, some one is sharing"));
    } else if (!showsOthersShare() && meetings()->setEnableShare(true, WHOLE_SCREEN) == 0) {
        beginOwnShare();
    } else {
        // The right was granted but can't be used, because another share has come up or the engine
        // has failed. Keeping it would block the others.
        m_panel->reqContentShare(false);
    }
}

void ConferenceMainWgt::showSharing(bool isSharing)
{
    m_bar->showSharing(isSharing);
    m_desktopShare->setChecked(isSharing);
}

void ConferenceMainWgt::beginOwnShare()
{
    m_sharingDeviceId = meetings()->getDeviceId();
    m_shareBar->setConfNumber(currentConference().getConferenceDialNumber());
    m_shareBar->setSharerName(meetings()->getDisplayNameByDeviceId(m_sharingDeviceId));
    m_shareBar->move(WqSystemInfo::Instance()->getTopMiddlePos(m_shareBar->size()));
    m_shareBar->show();
    showSharing(true);
    // Copied first, since leaving full screen by the signal below can change m_isFullScreen.
    // endOwnShare needs the state from before the share.
    const bool wasFullScreen = m_isFullScreen;
    if (wasFullScreen) {
        emit meetings()->sig_onConfRenderDoubleClick();
    }
    m_isFullScreenAfterShare = wasFullScreen;
    emit meetings()->sig_reqConfWgtWindowState(Qt::WindowMinimized);
}

/// Waits for nobody's consent.
void ConferenceMainWgt::endOwnShare()
{
    meetings()->setEnableShare(false, WHOLE_SCREEN);
    m_panel->reqContentShare(false);
    m_sharingDeviceId.clear();
    m_shareBar->hide();
    showSharing(false);
    // The signal toggles, so it is sent only if the states differ: a window that was in full
    // screen before the share and isn't now returns to it. Otherwise it is enough to bring the
    // window back from its minimised state.
    if (m_isFullScreen != m_isFullScreenAfterShare) {
        emit meetings()->sig_onConfRenderDoubleClick();
    } else {
        emit meetings()->sig_reqConfWgtWindowState(Qt::WindowNoState);
    }
}

/// Of another participant's share. The own one begins and ends here in the window, but the service may refuse or end
/// it.
void ConferenceMainWgt::slot_onConfContentChange(bool enabled, const QString& deviceId)
{
    if (deviceId == meetings()->getDeviceId()) {
        if (!enabled && isSharing()) {
            endOwnShare();
        }
        return;
    }
    // Only one share is on display at a time, so the own one ends completely before the other's is
    // recorded.
    if (enabled && isSharing()) {
        endOwnShare();
    }
    // When one participant takes over from another, only the id changes. Running showOthersShare
    // again would disturb the full screen and the floating videos. A repeated end changes nothing.
    if (enabled == showsOthersShare()) {
        m_sharingDeviceId = enabled ? deviceId : m_sharingDeviceId;
        return;
    }
    m_sharingDeviceId = enabled ? deviceId : QString();
    showOthersShare(enabled);
}

bool ConferenceMainWgt::isInUse() const
{
    return hasKeys(window()) || hasKeys(m_video) || hasKeys(m_panel);
}

/// Whoever works in another window keeps that in front, and his keys: the videos float once he comes back.
void ConferenceMainWgt::showOthersShare(bool isShown)
{
    changeLayout([isShown](WqConfLayout& layout) { layout.contentSharing = isShown; });
    // Asked before anything moves, because the steps below can shift the keyboard focus.
    const bool isInFront = isInUse();
    const bool wasFullScreen = m_isFullScreen;
    if (isShown && !isInFront) {
        QApplication::alert(window());
    } else if (isShown ? !m_isFullScreen && !m_isTitleBarPressed : m_isFullScreen != m_isFullScreenAfterShare) {
        // A share that begins goes to full screen, unless the window is there already or its title
        // bar is being held. One that ends toggles only if the state differs from before the
        // share: whoever was windowed and has left full screen himself stays as he is.
        emit meetings()->sig_onConfRenderDoubleClick(isInFront);
    }
    m_isFullScreenAfterShare = wasFullScreen;

    m_videoPage->layout()->removeWidget(m_video);
    m_video->setDisplayType(isShown ? ConfRenderWgt::FloatingDisplay : ConfRenderWgt::EmbeddedDisplay);
    m_pictures->setCurrentWidget(isShown ? m_share : m_videoPage);
    if (isShown) {
        // With room for 1280 x 560 and a bar of 60, the videos get 320 x 500. The size is set
        // before placeFloatingVideos, so that the place is chosen for the final one.
        m_video->resize(FLOATING_VIDEO.boundedTo(screenRoom() - QSize(0, m_bar->height())));
        placeFloatingVideos();
    } else {
        m_videoPage->layout()->addWidget(m_video);
    }
    m_video->setVisible(!isShown || isInFront);
    for (QPushButton* button : {m_bar->share, m_bar->view, m_bar->viewMenu}) {
        button->setDisabled(isShown);
    }
}

// ---- Layouts ----

void ConferenceMainWgt::slot_layoutmode_clicked()
{
    // One click swaps the two automatic layouts. A custom mode or the server's goes to the menu,
    // which turns down the latter with a tip.
    const int mode = currentLayout().layoutMode;
    if (mode == LayoutMode::GalleryAuto) {
        changeLayoutMode(LayoutMode::SpeakerAuto);
    } else if (mode == LayoutMode::SpeakerAuto) {
        changeLayoutMode(LayoutMode::GalleryAuto);
    } else {
        slot_layoutmodemenu_clicked();
    }
}

void ConferenceMainWgt::slot_layoutmodemenu_clicked()
{
    if (isSetByServer(currentLayout())) {
        tip(tr("The server has already set the layout, can not change it by local"));
        return;
    }
    WqPopUpMenu* menu = WqPopUpMenu::forOnce(m_bar);
    menu->addAction(tr("Gallery Auto"), this, [this] { changeLayoutMode(LayoutMode::GalleryAuto); });
    menu->addAction(tr("Speaker Auto"), this, [this] { changeLayoutMode(LayoutMode::SpeakerAuto); });
    menu->addAction(tr("Custom Mode"), this, &Window::showLayoutPicker);
    // The menu opens upwards: with a height of 90 its top lies 100 above the button's, which
    // leaves a gap of 10. sizeHint() is used because a menu not yet shown has no final size.
    menu->popup(m_bar->view->mapToGlobal({0, -menu->sizeHint().height() - 10}));
}

void ConferenceMainWgt::showLayoutPicker()
{
    auto* picker = new ConfSelectLayoutWgt;
    m_layoutPicker = picker;
    connect(picker, &ConfSelectLayoutWgt::sig_selectLayoutType, this, &Window::changeLayoutMode);
    WqDialogManager::Instance()->createDialog(picker, tr("Select Layout"), true);
}

/// The server's layout holds also against a menu that was open when it came.
void ConferenceMainWgt::changeLayoutMode(int mode)
{
    // The lambda holds mode by reference. If the server has set the layout, a request for
    // GalleryAuto turns into Server here, and the bar below shows what was stored instead of what
    // was asked.
    changeLayout([&mode](WqConfLayout& layout) {
        mode = isSetByServer(layout) ? LayoutMode::Server : mode;
        layout.layoutMode = mode;
    });
    m_bar->showLayout(mode);
    m_video->reqDoLayout();
}

void ConferenceMainWgt::on_userCountCbb_currentTextChanged(const QString& text)
{
    // toInt() gives 0 for a text that isn't a number.
    changeLayout([count = text.toInt()](WqConfLayout& layout) { layout.userCount = count; });
    m_video->reqDoLayout();
}

void ConferenceMainWgt::slot_onUpdateConfLayout(const WqConfLayout& layoutInfo)
{
    changeLayout([&layoutInfo](WqConfLayout& layout) {
        // Puts the new layout in and hands back the old one, from which the three values that
        // belong to this window are restored. Without that, an update during a share would reset
        // contentSharing.
        const WqConfLayout former = std::exchange(layout, layoutInfo);
        layout.userCount = former.userCount;
        layout.autoSortByActive = former.autoSortByActive;
        layout.contentSharing = former.contentSharing;
    });
    // GalleryAuto holds only if the server leaves the choice open, as it does after withdrawing
    // its layout; otherwise changeLayoutMode replaces it with Server.
    changeLayoutMode(LayoutMode::GalleryAuto);
}
