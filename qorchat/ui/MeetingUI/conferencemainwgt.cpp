#include "ui/MeetingUI/conferencemainwgt.h"

#include "common/appsignals.h"
#include "common/navigation.h"
#include "common/wqsysteminfo.h"
#include "logic/settingworkflow.h"
#include "logic/wqconfctrl.h"
#include "sdkmanager.h"

#include "ui/MeetingUI/confcontrolbar.h"
#include "ui/MeetingUI/confcontrolsidewgt.h"
#include "ui/MeetingUI/confdesktopsharewgt.h"
#include "ui/MeetingUI/confrenderwgt.h"
#include "ui/MeetingUI/meetingparts.h"

#include <QBoxLayout>
#include <QCoreApplication>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>
#include <QMenu>
#include <QScreen>
#include <QStackedWidget>

using namespace MeetingParts;

namespace {

constexpr int FLOATING_PANEL_HEIGHT = 612;
constexpr int VIDEO_GAP = 10;

template<class Layout>
void pack(QWidget* parent, std::initializer_list<QWidget*> parts)
{
    auto* layout = new Layout(parent);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(0);
    for (QWidget* part : parts) {
        layout->addWidget(part);
    }
}

/// Hides it, and lets it float above its parent's window or stand in its parent's layout again.
void setFloating(QWidget* part, bool floats, Qt::WindowFlags flags)
{
    QLayout* layout = part->parentWidget()->layout();
    layout->removeWidget(part);
    part->setWindowFlags(floats ? flags : Qt::Widget);
    part->hide();
    if (!floats) {
        layout->addWidget(part);
    }
}

} // namespace

ConferenceMainWgt::ConferenceMainWgt(QWidget* parent)
    : QWidget(parent)
    , m_pages(named<QStackedWidget>("stackedWidget"))
    , m_pictures(named<QStackedWidget>("wgtStackWgt"))
    , m_preview(label("previewTipLbl", tr("connecting...")))
    , m_videoPage(named<QWidget>("wgtMtgSdkPage"))
    , m_video(named<ConfRenderWgt>("wgtMtgSdk"))
    , m_share(named<ConfRenderWgt>("wgtShare"))
    , m_bar(new ConfControlBar)
    , m_panel(named<ConfControlSideWgt>("wgtConfControl"))
    , m_waitTitle(label("confTitleLbl"))
    , m_shareBar(std::make_unique<ConfDesktopShareWgt>())
    , m_callTimer(named<QTimer>("callTimer", this))
    , m_fullScreenTimer(named<QTimer>("fullScreenTimer", this))
    , m_standbyTimer(named<QTimer>("standbyTimer", this))
    , m_reportTimer(named<QTimer>("reportTimer", this))
{
    setObjectName("ConferenceMainWgt");
    setFocusPolicy(Qt::StrongFocus);
    createPages();
    createShareMenu();
    connectWindow();
    connectCall();
    connectOwnMedia();
    connectPicture();
    setInviteBtnStatus();
    m_bar->share->setVisible(QORCLOUD::SDKManager::getInstance()->getUICustomization(QORCLOUD::SHARE_BUTTON));
}

ConferenceMainWgt::~ConferenceMainWgt()
{
    delete m_layoutPicker;
    stopPreview();
}

void ConferenceMainWgt::createPages()
{
    m_preview->setAlignment(Qt::AlignCenter);
    m_preview->setMouseTracking(true);
    m_share->setRenderType(ConfRenderWgt::ShareRender);
    pack<QVBoxLayout>(m_videoPage, {m_video});
    m_pictures->addWidget(m_preview);
    m_pictures->addWidget(m_videoPage);
    m_pictures->addWidget(m_share);

    auto* meeting = named<QWidget>("wgtVideoPage");
    pack<QVBoxLayout>(meeting, {m_pictures, m_bar});
    m_pages->addWidget(meeting);
    m_pages->addWidget(createWaitPage());
    pack<QHBoxLayout>(this, {m_pages, m_panel});
    m_panel->setWindowTitle(tr("Conference Control"));
    m_panel->hide();
    m_video->setWindowTitle(" ");
    for (QWidget* floating : std::initializer_list<QWidget*>{m_video, m_bar, m_panel}) {
        // Some desktops show their panels above a full screen without focus.
        floating->setAttribute(Qt::WA_ShowWithoutActivating);
    }
}

QWidget* ConferenceMainWgt::createWaitPage()
{
    QLabel* icon = label("iconLbl");
    icon->setPixmap(meetingIcon("icon_waiting").pixmap(58));
    QLabel* words = label("waitTipLbl", tr("Just a moment, please. The moderator will invite you to join the meeting"));
    m_waitTitle->setProperty("role", "pageTitle");
    m_waitTitle->setWordWrap(true);

    auto* page = named<QWidget>("waitPage");
    QBoxLayout* column = Form::pageLayout(page, 24);
    column->addStretch();
    for (QLabel* line : {icon, words, m_waitTitle}) {
        line->setAlignment(Qt::AlignCenter);
        column->addWidget(line);
    }
    column->addStretch();
    return page;
}

void ConferenceMainWgt::createShareMenu()
{
    auto* menu = named<QMenu>("shareMenu", this);
    m_desktopShare = menu->addAction(tr("desktopShare"));
    m_desktopShare->setCheckable(true);
    menu->addAction(tr("whiteBoard"));
}

void ConferenceMainWgt::slot_shareWhiteboard_clicked()
{
    emit AppSignals::Instance()->sig_createOneWhiteboard("test title", currentConference().getAssociateGroupId());
}

/// A preview that was begun before the call must not keep the camera once its page goes.
void ConferenceMainWgt::stopPreview()
{
    if (!std::exchange(m_mayPreview, false)) {
        return;
    }
    SettingWorkflow devices;
    devices.setVideoPreviewParentWnd(nullptr, {});
    devices.cameraTest(false);
}

void ConferenceMainWgt::connectWindow()
{
    using Window = ConferenceMainWgt;
    auto* meetings = WqConfCtrl::Instance();
    connect(meetings, &WqConfCtrl::sig_onConfRenderDoubleClick, this, &Window::slot_onConfRenderDoubleClick);
    connect(meetings, &WqConfCtrl::sig_onConfRenderMouseMove, this, &Window::slot_onConfRenderMouseMove);
    connect(m_bar->participants, &QPushButton::clicked, this, &Window::slot_confMgr_clicked);
    connect(m_bar->invite, &QPushButton::clicked, meetings, &WqConfCtrl::sig_showInviteDlg);
    connect(m_bar->settings, &QPushButton::clicked, this,
            [] { emit AppSignals::Instance()->sig_showSetting(Navigation::EquipmentSettings); });
    connect(m_bar->terminate, &QPushButton::clicked, this, &Window::sig_closeWgt);
    connect(m_bar->hangup, &QPushButton::clicked, this, &Window::sig_closeWgt);

    m_fullScreenTimer->setSingleShot(true);
    m_fullScreenTimer->setInterval(std::chrono::seconds(3));
    connect(m_fullScreenTimer, &QTimer::timeout, m_bar, &QWidget::hide);
    for (QObject* watched : std::initializer_list<QObject*>{this, m_panel, m_bar, m_video, m_preview}) {
        watched->installEventFilter(this);
    }
}

bool ConferenceMainWgt::eventFilter(QObject* watched, QEvent* event)
{
    const QEvent::Type type = event->type();
    if (watched == this ? type == QEvent::Resize
                        : watched == m_panel && (type == QEvent::Show || type == QEvent::Hide)) {
        // Once everything has its new place.
        QMetaObject::invokeMethod(this, &ConferenceMainWgt::placeFloatingVideos, Qt::QueuedConnection);
    } else if (type == QEvent::WindowActivate && watched == this && m_video->isHidden()) {
        m_video->show(); // Somebody has begun to share while the user worked in another window.
        QMetaObject::invokeMethod(this, &ConferenceMainWgt::placeFloatingVideos, Qt::QueuedConnection);
    } else if (type == QEvent::Close && watched == m_panel) {
        m_bar->participants->setChecked(false);
    } else if (type == QEvent::WindowActivate && watched == m_panel && m_isFullScreen) {
        m_bar->hide(); // The desktop may have put it under the meeting, where no move of the mouse would show it.
    } else if (type == QEvent::Enter && watched == m_bar) {
        m_fullScreenTimer->stop();
    } else if (type == QEvent::KeyPress && m_isFullScreen && static_cast<QKeyEvent*>(event)->key() == Qt::Key_Escape) {
        emit WqConfCtrl::Instance()->sig_onConfRenderDoubleClick();
        return true;
    } else if ((type == QEvent::KeyPress || type == QEvent::KeyRelease) && (watched == this || watched == m_video)) {
        return m_isFullScreen && passOn(*static_cast<QKeyEvent*>(event));
    } else if (watched == m_preview) {
        watchPreview(*event);
    }
    return false;
}

/// In full screen the meeting has the desktop's focus whenever the bar is shown, and so gets the keys for it. Tab shows
/// it, too, unless the user waits, while Shift+Tab leads to what the picture itself has, such as "Let in". Text goes on
/// in the search for participants, which had the focus before.
bool ConferenceMainWgt::passOn(QKeyEvent& key)
{
    auto* search = qobject_cast<QLineEdit*>(m_panel->focusWidget());
    if (search && m_panel->isVisible() && key.type() == QEvent::KeyPress && !key.text().trimmed().isEmpty()) {
        m_panel->activateWindow();
        return QCoreApplication::sendEvent(search, &key);
    }
    // Its release may also be the end of a Shift+Tab or Alt+Tab.
    const bool callsForBar = key.key() == Qt::Key_Tab && key.type() == QEvent::KeyPress && !m_waitTitle->isVisible();
    if (m_bar->isHidden() && !callsForBar) {
        return false;
    }
    slot_onConfRenderMouseMove();
    QWidget* button = m_bar->focusWidget();
    QCoreApplication::sendEvent(button ? button : m_bar, &key);
    m_bar->update(); // Without activation, nothing else shows where the focus has gone.
    return true;
}

/// During somebody's share the videos float at the right, but neither above the participants nor above the buttons.
void ConferenceMainWgt::placeFloatingVideos()
{
    if (!m_video->isWindow()) {
        return;
    }
    QRect videos(QPoint(), m_video->frameGeometry().size());
    videos.moveTopLeft(WqSystemInfo::Instance()->getRightMiddlePos(videos.size()) - QPoint(VIDEO_GAP, 0));
    const auto placeOf = [](const QWidget* part) {
        return part->isVisible() ? QRect(part->mapToGlobal({}), part->size()) : QRect();
    };
    if (const QRect panel = placeOf(m_panel); panel.intersects(videos)) {
        videos.moveRight(panel.left() - VIDEO_GAP);
    }
    if (const QRect bar = placeOf(m_bar); bar.intersects(videos)) {
        videos.moveTop(qMax(bar.top() - VIDEO_GAP - videos.height(), screen()->availableGeometry().top()));
    }
    m_video->move(videos.topLeft());
}

/// The other pictures have an overlay that reports the mouse.
void ConferenceMainWgt::watchPreview(const QEvent& event)
{
    if (event.type() == QEvent::MouseButtonDblClick) {
        emit WqConfCtrl::Instance()->sig_onConfRenderDoubleClick();
    } else if (event.type() == QEvent::MouseMove) {
        emit WqConfCtrl::Instance()->sig_onConfRenderMouseMove();
    }
}

void ConferenceMainWgt::slot_showWaitRoom()
{
    m_waitTitle->setText(currentConference().getTitle());
    m_pages->setCurrentIndex(1);
    slot_confMgr_clicked(false);
}

void ConferenceMainWgt::slot_hideWaitRoom()
{
    m_waitTitle->clear();
    m_pages->setCurrentIndex(0);
}

void ConferenceMainWgt::slot_confMgr_clicked(bool checked)
{
    m_bar->participants->setChecked(checked);
    if (checked) {
        m_panel->clearSearch();
        m_panel->reqConfEndPoints(currentConference().getId());
    }
    if (checked && m_isFullScreen) {
        m_panel->resize(m_panel->width(), qMin(FLOATING_PANEL_HEIGHT, height() - 2 * m_bar->height() - 40));
        m_panel->move(mapToGlobal({width() - m_panel->width() - 20, (height() - m_panel->height()) / 2}));
    }
    m_panel->setVisible(checked);
    fitFrameToPanel();
}

/// A frame of normal size grows by the panel, so that the picture keeps its width as far as the screen allows.
void ConferenceMainWgt::fitFrameToPanel()
{
    QWidget* frame = parentWidget();
    const bool needsWidth = !m_panel->isHidden() && !m_panel->isWindow();
    if (!frame || frame->windowState() & ~Qt::WindowActive || needsWidth == m_isPanelWidthAdded) {
        return;
    }
    m_isPanelWidthAdded = needsWidth;
    const int change = needsWidth ? m_panel->width() : -m_panel->width();
    const QRect room = screen()->availableGeometry();
    const int borders = frame->frameGeometry().width() - frame->width();
    frame->resize(qMin(frame->width() + change, room.width() - borders), frame->height());
    if (const int beyond = frame->frameGeometry().right() - room.right(); needsWidth && beyond > 0) {
        frame->move(frame->x() - beyond, frame->y());
    }
}

void ConferenceMainWgt::slot_windowStateChange(Qt::WindowStates, Qt::WindowStates)
{
    // Once the frame has the size of its new state.
    QTimer::singleShot(0, this, &ConferenceMainWgt::fitFrameToPanel);
    m_video->reqDoLayout();
}

/// The frame changes its own state on the same signal.
void ConferenceMainWgt::slot_onConfRenderDoubleClick()
{
    slot_confMgr_clicked(false);
    m_isFullScreen = !m_isFullScreen;
    m_isFullScreenAfterShare = m_isFullScreen;
    m_fullScreenTimer->stop();
    setFloating(m_panel, m_isFullScreen, Qt::Tool);
    setFloating(m_bar, m_isFullScreen, Qt::Tool | Qt::FramelessWindowHint | Qt::WindowDoesNotAcceptFocus);
    m_bar->setHidden(m_isFullScreen);
    m_video->setIsFullScreen(m_isFullScreen);
    m_share->setIsFullScreen(m_isFullScreen);
    setFocus();
}

void ConferenceMainWgt::slot_onConfRenderMouseMove()
{
    if (!m_isFullScreen) {
        return;
    }
    m_fullScreenTimer->start();
    if (m_bar->isHidden()) {
        const QRect whole = screen()->geometry();
        m_bar->setGeometry(whole.left(), whole.bottom() + 1 - m_bar->height(), whole.width(), m_bar->height());
        if (m_panel->isActiveWindow()) { // Or some desktops show their panels above the bar.
            activateWindow();
        }
        m_bar->setFocus(); // Not its first button, where a stray key would open the microphone.
        m_bar->show();
    }
}
