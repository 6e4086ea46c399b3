#pragma once

#include "dataDef/wqconference.h"
#include "ui/CustomUI/movewidget.h"

class PersonPicker;
class QButtonGroup;
class QCheckBox;
class QLabel;
class QStackedWidget;
class SelectedPersonListView;
class WqPublicBtn;

/// Invites into the running conference: contacts and devices, a telephone, or a room system. ConfMemberInviteCtrl fills
/// and shows it; it is deleted when it closes.
class ConfMemberInvite : public MoveWidget
{
    Q_OBJECT

public:
    enum TabType { AllTabs = 0, WithoutCall = 2, RoomOnly = 3 };

    explicit ConfMemberInvite(QWidget* parent = nullptr);

    // Which tabs there are; to be called in this order.
    void enablePeopleInvite(bool enable);
    void setTabType(TabType type);
    TabType getTabType() const { return m_tabType; }

    /// They are sent again, ahead of the new ones.
    void setParticipants(const WqUserList& participants) { m_participants = participants; }
    /// The folders to choose from; without any, all contacts and devices.
    void setPersonData(const WqAddressBookOutMap& folders);
    /// Checked for good.
    void setCheckedPerson(const QStringList& ids);
    /// Those who take part already: they count, and can't be removed.
    void initSelectedPersons(const WqUserList& persons);

    /// Whether one more fits into the conference.
    static bool hasRoom(int count, const WqConference& conference);
    static void showErrorTip(const QString& text);

    // Not used by the client itself.
    void setIsSingleSelected(bool single);
    WqUserList getSelectedPersons() const;

signals:
    /// The dialog waits for the service's answer.
    void sig_Accept(WqUserList persons, WqConference::NotifyType notify);
    void sig_close();

protected:
    void closeEvent(QCloseEvent* event) override;

private:
    enum Tab { ContactsTab, CallTab, RoomTab };

    QWidget* makeTabBar();
    QWidget* makeContactsPage();
    void activate(Tab tab);
    void shapeTabs();

    bool admits();
    WqUserList newInvitees() const;
    void showSelection();
    void sendInvitation();
    void slot_onConfControlAddParticipant(const QString& status);

    const QSize m_fullSize;
    QButtonGroup* const m_tabs;
    QStackedWidget* const m_pages;
    PersonPicker* const m_picker;
    SelectedPersonListView* const m_selected;
    QCheckBox* const m_notify;
    QLabel* const m_count;
    WqPublicBtn* const m_ok;

    TabType m_tabType = AllTabs;
    WqUserList m_participants;
    QStringList m_presentIds;
    bool m_isSomebodyMissing = false; ///< Of those invited before, whom the invitation calls again.
    bool m_isSent = false;
};
