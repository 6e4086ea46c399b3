#pragma once

#include "dataDef/wqconfchange.h"
#include "dataDef/wqconflayout.h"

#include <functional>
#include <QPointer>
#include <QWidget>

class ConfControlListView;
class QLabel;
class QLineEdit;
class QMenu;
class QPushButton;
class QStackedWidget;
class WqMsgBox;

/// The meeting window's panel of participants. It keeps the list in step with the conference, carries out what the user
/// asks for there, and tells the window about the own row.
class ConfControlSideWgt : public QWidget
{
    Q_OBJECT

public:
    explicit ConfControlSideWgt(QWidget* parent = nullptr);
    ~ConfControlSideWgt() override;

    QSize sizeHint() const override;

    /// Asks for the whole list anew.
    void reqConfEndPoints(const QString& confId);
    void reqContentShare(bool open);
    void reqLocalMute(bool mute);
    // The own microphone and camera; 0 is good.
    int reqAudioMute(bool mute);
    int reqVideoMute(bool mute);
    void clearSearch();

signals:
    // The own row.
    void sig_onUpdateAdminMute(bool bFlag);
    void sig_onUpdateLocalMute(bool bFlag);
    void sig_onUpdateAudioMute(bool bFlag);
    void sig_onUpdateVideoMute(bool bFlag);
    void sig_onUpdateAudioEnable(bool bFlag);
    void sig_onUpdateVideoEnable(bool bFlag);
    /// A MeetingRole.
    void sig_onUpdateMyRoleInfo(int nRole);
    /// Also while this device waits to be let in.
    void sig_onMyselfJoinConfSuccess();

    // The conference.
    void sig_onUpdateRecordStatus(bool bFlag);
    void sig_onUpdateMicphoneBtnState();
    /// 1: the share may begin, 0: it has ended, -1: refused.
    void sig_onReqContentShare(int nRet);
    void sig_onUpdateConfLayout(WqConfLayout layoutInfo);
    void sig_onConfMemberSortChange();
    void sig_onConfMemberInCountChange();

private:
    // The two pages: confcontrolsidewgt.cpp.
    QWidget* createControlPage();
    QWidget* createSortPage();
    void connectButtons();
    void slot_countChanged(int nCount);
    void slot_updateMyState(int nRole, int nFlag);
    QWidget* createIndicators();
    void slot_updateMuteAllBtnState();
    void showHand(bool isRaised);
    void askToMuteAll();
    void slot_hostRequestStartAudio();
    void slot_hostRequestStartVideo();
    void askForConsent(QPointer<WqMsgBox>& box, const QString& title, const QString& text,
                       const std::function<void()>& switchOn);

    // What the conference reports: confcontrolsidewgt_events.cpp.
    void connectConference();
    void slot_onEndpoints(const WqConfChange& confchange, const WqUserList& endpoints);
    void slot_onConfmgrEndpointChange(const WqConfChange& changeinfo);
    void slot_onconfmgrConferenceChange(const WqConfChange& changeinfo);
    void slot_onConfmgrLayoutChange(const QString& confId, const WqConfLayout& layoutInfo);
    void takeFlags(const WqConfChange& changeinfo);
    void takeJoinOrLeave(const WqPerson& person, bool joins);

    // The menu and the order: confcontrolsidewgt_menu.cpp.
    void showMenu();
    void addHostEntries(QMenu* menu, const WqPerson& me);
    void beginSorting();
    void endSorting();
    void saveOrder(const QStringList& deviceIds);
    void sortBySpeaker(const QString& deviceId);

    QStackedWidget* const m_pages;
    ConfControlListView* const m_list;
    ConfControlListView* const m_sortList;
    QLabel* const m_count;
    QLineEdit* const m_search;
    QPushButton* const m_menuButton;
    QPushButton* const m_hand;
    QPushButton* const m_muteAllSign;
    QWidget* const m_hostBar;

    /// What was reported since the list was last asked for, by device and role. The list comes from the conference
    /// server and most reports from the meeting service, so a list can be older than a report that came before it.
    QMap<QString, QMap<int, bool>> m_reported;

    // They go with the panel.
    QPointer<QWidget> m_muteAllQuestion;
    QPointer<WqMsgBox> m_audioQuestion;
    QPointer<WqMsgBox> m_videoQuestion;
};
