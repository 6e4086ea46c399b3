#pragma once

#include "dataDef/wqconference.h"
#include "dataDef/wqconferenceroom.h"
#include "tools/paced.h"
#include "ui/CustomUI/moveandresizewidget.h"

#include <QDeadlineTimer>
#include <QList>

#include <memory>

class ChatMsgData;
class IncomingCalls;
class NeedHint;
class QHotkey;
class RoundHeadLabel;
class WqRedDot;
class WqRedDotBtn;
class WqRoom;
class WqTitleBar;

namespace Ui {
class MainPanelWgt;
}

/// What a signed-in user works in: the navigation bar, one side list, and the page of what is chosen there.
class MainPanelWgt : public QWidget
{
    Q_OBJECT

public:
    explicit MainPanelWgt(QWidget* parent = nullptr);
    ~MainPanelWgt() override;

public slots:
    /// A Navigation::Tab, List and Page. Other numbers change nothing.
    void slot_ctrlJumpPage(int nTitleIndex, int nMainIndex, int nChildIndex);
    void slot_updateHotKey(const QString& key, const QString& value);
    void slot_onUpdateUnreadCount(int value);
    void slot_onRoomProfileChanged(const WqRoom& before, const WqRoom& now);

private slots:
    void slot_changeSkin();
    void slot_menuBtn_clicked();
    void slot_onSeachTextChanged(const QString& text);
    void slot_onAddBtnClicked();
    void slot_onHotkeyActivated();
    void slot_headLabelClicked();
    void slot_updateNetworkStatus();
    void slot_onMsgTip(const QString& curRid, const ChatMsgData& msg);

private:
    void initWidget();
    void initWidgetsStyle();
    void initConnections();
    void connectContacts();
    /// Takes over the tenant's logo, welcome picture and words.
    void initProvisionInfo();
    void showAddButton(int tab);
    void showSideList(int nMainIndex);
    void showPage(int nChildIndex);
    void clearSearch();
    void takeStoredKeys();
    void connectPickerDialogs();
    void slot_showCreateGroupWgt();
    void slot_showUploadLogWgt();
    void showHeadPicture();
    void showHeadRedDot();
    void connectChat();
    void showUnreadCount();

    // Conferences, their templates and rooms. To mark an entry of the list selects it with the next fill.
    void connectConferences();
    void slot_showJoinConferenceWgt();
    void slot_showJoinConferenceWgtByConfNumber(const QString& confNumber);
    void slot_createConference(int memberCount, int duration);
    void slot_inviteConferenceMember(const QStringList& member);
    void refreshConfList();
    void refreshAndMark(const QString& conferenceId);
    void reselect(const QString& conferenceId);
    void reselectIfShown(const QString& conferenceId);
    void showConference(const WqConference& conference);
    void slot_onConfStart(const WqConference& conference);
    void slot_onConfLaunched(const WqConference& conference);
    void slot_onConfSchedule(const WqConference& conference);
    void slot_onConfTerminate(const WqConference& conference);
    void slot_onConfDelNotify(const WqConference& conference);
    void slot_onConfUpdate(const WqConference& conference);
    void slot_addConf(const WqConference& conference);
    void slot_onConfSearchInMainPanel(qlonglong startTime, qlonglong endTime);
    void slot_onConfSearch(const WqConferenceList& list);
    void slot_onConfInfo(const WqConference& conference);
    void slot_onShortConfInfo(const WqConference& conference);
    void slot_onMeetingRoomChange(const WqConferenceRoom& room);

    std::unique_ptr<Ui::MainPanelWgt> ui;
    IncomingCalls* m_incomingCalls = nullptr;
    QDeadlineTimer m_booking; ///< Until then, an own conference that begins was booked on this computer.
    Paced m_listRenewal;
    QString m_changedSeries;           ///< Its first date, until the list is there: the chosen one may be gone.
    QList<WqRedDotBtn*> m_menuBtnList; ///< In the order of the tabs.
    NeedHint* m_needHint = nullptr;    ///< Above the side list.
    RoundHeadLabel* m_headLabel = nullptr;
    WqRedDot* m_headRedDot = nullptr;
    QHotkey* m_screenShotHotkey = nullptr;
    QHotkey* m_showHideHotkey = nullptr;
    int m_unreadCount = 0; ///< Of all chats that aren't muted.
};

/// The main window. Closing it hides it where a tray icon can bring it back, and quits elsewhere.
class MainPanelWgt_dtk : public MoveAndResizeWidget
{
    Q_OBJECT

public:
    explicit MainPanelWgt_dtk(QWidget* parent = nullptr);

    MainPanelWgt* getCenterWgt() const { return m_centerWgt; }

protected:
    void closeEvent(QCloseEvent* event) override;
    void changeEvent(QEvent* event) override;
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    void setCentralWidget(QWidget* content);

    MainPanelWgt* m_centerWgt;
    WqTitleBar* m_titleBar;
    const QObject* m_typedIn = nullptr; ///< another window, as long as the user does nothing else
    QDeadlineTimer m_sentenceEnd;
};
