#pragma once

#include "dataDef/wqconfchange.h"
#include "dataDef/wqconference.h"

#include <memory>
#include <QElapsedTimer>
#include <QPointer>
#include <QTimer>
#include <QWidget>

class ConfControlBar;
class ConfControlSideWgt;
class ConfDesktopShareWgt;
class ConfRenderWgt;
class QAction;
class QLabel;
class QStackedWidget;

/// The client's own window for one call: the picture, the bar of buttons under it and the panel of participants. None
/// of its menus and dialogs has an event loop of its own, so that it can be deleted whenever the call ends.
class ConferenceMainWgt : public QWidget
{
    Q_OBJECT

public:
    explicit ConferenceMainWgt(QWidget* parent = nullptr);
    ~ConferenceMainWgt() override;

    /// 0 once the call is on its way.
    int join_conference(const WqConference& conference);
    /// By the user's own choice.
    bool hasLeft() const { return !m_bNeedHangUp || m_hasEnded; }
    /// Whether the keys go there.
    bool isInUse() const;
    void setIsPressedTitleBar(bool isPressed) { m_isTitleBarPressed = isPressed; }
    /// Keep the display awake, and let it rest again.
    void InhibitStandby();
    void UnInhibitStandby() { m_standbyTimer->stop(); }

public slots:
    /// Leaves, once.
    void slot_hangup();
    /// Ends the conference for everybody.
    void slot_terminate();
    /// Empties the current conference, unless that is another one by now.
    void onCallEnd();
    /// Leaves, and has the application quit when the call has ended.
    void onAppQuit();
    void slot_windowStateChange(Qt::WindowStates oldState, Qt::WindowStates curState);
    void slot_showWaitRoom();
    void slot_hideWaitRoom();

    // Not used by the client itself.
    void slot_onConferenceInvitationPolicyChange(const WqConference& info);
    /// Asks for a whiteboard in the conference's chat group.
    void slot_shareWhiteboard_clicked();

signals:
    void sig_updateTime(QString time);
    void sig_updateTitle(QString number);
    /// A MeetingRole.
    void sig_updateMyRoleInfo(int role);
    void sig_closeWgt();

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    // Pages, panel and full screen: conferencemainwgt.cpp.
    void createPages();
    QWidget* createWaitPage();
    void createShareMenu();
    void connectWindow();
    void stopPreview();
    void watchPreview(const QEvent& event);
    bool passOn(QKeyEvent& key);
    void slot_confMgr_clicked(bool checked);
    void fitFrameToPanel();
    void placeFloatingVideos();
    void slot_onConfRenderDoubleClick();
    void slot_onConfRenderMouseMove();

    // The course of the call: conferencemainwgt_call.cpp.
    void connectCall();
    void slot_onCallConnected();
    void slot_onMyselfJoinConfSuccess();
    void enterMeeting();
    void applyStartSetting();
    void reportMissingDevices();
    void catchUp();
    void slot_onEndpoints(const WqConfChange& confchange);
    void slot_onConfInfo(const WqConference& info);
    void slot_onSdkError(int error);
    void setInviteBtnStatus();
    void slot_startTiming();
    void slot_updateTime();

    // Microphone, camera, recording, sharing and layout: conferencemainwgt_media.cpp.
    void connectOwnMedia();
    void connectPicture();
    void showOwnMedia();
    void slot_micphone_clicked();
    void slot_camera_clicked();
    void slot_speaker_clicked(bool checked);
    void slot_volume_valueChanged(int nValue);
    void slot_onConfSyncdata(const QString& deviceType, bool bExist);
    void reportDevices();
    void slot_record_clicked();
    void slot_confControlRecord(bool bRecord);
    void slot_updateRecordBtnIcon();
    void slot_shareDesktop_clicked();
    void slot_onReqContentShare(int nRet);
    void slot_onConfContentChange(bool enabled, const QString& deviceId);
    void showSharing(bool isSharing);
    void beginOwnShare();
    void endOwnShare();
    void showOthersShare(bool isShown);
    bool isSharing() const;
    bool showsOthersShare() const { return !m_sharingDeviceId.isEmpty() && !isSharing(); }
    void slot_layoutmode_clicked();
    void slot_layoutmodemenu_clicked();
    void showLayoutPicker();
    void changeLayoutMode(int mode);
    void on_userCountCbb_currentTextChanged(const QString& text);
    void slot_onUpdateConfLayout(const WqConfLayout& layoutInfo);

    QStackedWidget* const m_pages;    ///< The meeting, or the wait for it.
    QStackedWidget* const m_pictures; ///< The wait for the first list, the videos, or a share.
    QLabel* const m_preview;
    QWidget* const m_videoPage;
    ConfRenderWgt* const m_video;
    ConfRenderWgt* const m_share;
    ConfControlBar* const m_bar;
    ConfControlSideWgt* const m_panel;
    QLabel* const m_waitTitle;
    const std::unique_ptr<ConfDesktopShareWgt> m_shareBar; ///< Without a parent: it stays while the frame is minimised.
    QPointer<QWidget> m_layoutPicker;
    QAction* m_desktopShare = nullptr; ///< In the share menu, which no button opens.

    QTimer* const m_callTimer;
    QTimer* const m_fullScreenTimer; ///< Hides the bar when the mouse rests.
    QTimer* const m_standbyTimer;    ///< Keeps the display awake.
    QTimer* const m_reportTimer;     ///< Repeats a refused report of the devices.
    QElapsedTimer m_sinceListed;     ///< Since the service has told its time, maybe long before the user could enter.
    qint64 m_start = 0;              ///< Of the conference, counted as the time since this computer's start.

    QString m_conferenceId;
    bool m_mayPreview = false;  ///< From the join until the first picture.
    bool m_isConnected = false; ///< As the engine says.
    bool m_isListed = false;    ///< As the conference server says.
    bool m_hasEntered = false;  ///< Both have said so.
    bool m_bNeedHangUp = true;
    bool m_hasEnded = false;
    bool m_isQuitting = false;

    struct OwnMedia
    {
        bool hasMicrophone = true;
        bool hasCamera = true;
        bool isMutedByHost = false;
        bool isMutedLocally = false;
        bool isVideoOff = false;

        bool isMuted() const { return isMutedByHost || isMutedLocally; }
    } m_own;

    QString m_sharingDeviceId;
    bool m_isAskingToShare = false;
    bool m_holdsRightToShare = false; ///< Until the service has heard of the share's end.
    bool m_hasMissedShares = false;   ///< The next list tells who shares.

    bool m_isFullScreen = false;
    bool m_isFullScreenAfterShare = false;
    bool m_isTitleBarPressed = false;
    bool m_isPanelWidthAdded = false;
};
