#pragma once

#include "ui/CustomUI/moveandresizewidget.h"

#include <QList>

#include <memory>

class ChatMsgData;
class QHotkey;
class RoundHeadLabel;
class WqRedDot;
class WqRedDotBtn;
class WqRoom;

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

    /// Asks for the conferences, rooms, templates and places of the user.
    void initAllData();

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
    void slot_obtainConfData();
    void showSideList(int nMainIndex);
    void showPage(int nChildIndex);
    void clearSearch();
    void takeStoredKeys();
    void connectPickerDialogs();
    void slot_showCreateGroupWgt();
    void showHeadPicture();
    void showHeadRedDot();
    void connectChat();
    void showUnreadCount();
    void showWarningText();

    std::unique_ptr<Ui::MainPanelWgt> ui;
    QList<WqRedDotBtn*> m_menuBtnList; ///< In the order of the tabs.
    RoundHeadLabel* m_headLabel = nullptr;
    WqRedDot* m_headRedDot = nullptr;
    QHotkey* m_screenShotHotkey = nullptr;
    QHotkey* m_showHideHotkey = nullptr;
    int m_unreadCount = 0; ///< Of all chats that aren't muted.
    bool m_firstConfPage = true;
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

private:
    MainPanelWgt* m_centerWgt;
};
