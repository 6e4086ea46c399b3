#pragma once

#include "controlbutton.h"
#include "meetingnotices.h"
#include "ownmedia.h"
#include "peoplegrid.h"

#include <QLabel>
#include <QPushButton>
#include <QToolButton>

/// The meeting as its participant sees it. It shows what the SDK knows and asks it for everything that a click wants;
/// where the program has taken a click over, it only tells the program.
class MeetingWindow : public QWidget
{
    Q_OBJECT
public:
    MeetingWindow(MeetingSdk& sdk, const Look::Style& style, Media& media);

    /// Reads the SDK's state again.
    void refresh();

    const Look::Style& look() const { return m_style; }
    Camera& camera() { return m_media.camera; }

protected:
    /// Closing the window means leaving; it goes once the meeting has ended.
    void closeEvent(QCloseEvent* event) override;

private:
    QWidget* makeHead();
    QWidget* makeBar();
    ControlButton* addControl(QLayout* bar, void (MeetingWindow::*onClick)());

    void showHead(const MeetingSdkWindowState& state, const std::vector<MeetingSdkUserInfo>& people);
    void showBar(const MeetingSdkWindowState& state);
    QString waitingText(MeetingSdkMeetingStatus status) const;

    void onMicrophoneClicked();
    void onCameraClicked();
    void onShareClicked();
    void onInviteClicked();
    void onLeaveClicked();
    void leave(MeetingSdkLeaveMeetingCmd how);
    void showInformation(const QWidget& button);
    void say(const QString& hint);

    MeetingSdkMeetingService& meeting() const { return *m_sdk.getMeetingService(); }
    MeetingSdkMeetingActionController& actions() const { return *meeting().getMeetingActionController(); }
    MeetingSdkWindowService& service() const { return *m_sdk.getWindowService(); }

    MeetingSdk& m_sdk;
    const Look::Style& m_style;
    std::optional<MeetingSdkUserInfo> m_self;

    QToolButton* m_information = nullptr;
    QLabel* m_title = nullptr;
    QLabel* m_subtitle = nullptr;
    QLabel* m_recording = nullptr;
    MeetingNotices* m_notices = nullptr;
    PeopleGrid* m_people = nullptr;
    QLabel* m_message = nullptr;
    QLabel* m_hint = nullptr;
    ControlButton* m_microphoneButton = nullptr;
    ControlButton* m_cameraButton = nullptr;
    ControlButton* m_shareButton = nullptr;
    ControlButton* m_inviteButton = nullptr;
    QPushButton* m_leaveButton = nullptr;

    OwnMedia m_media;
};
