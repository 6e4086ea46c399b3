#pragma once

#include "tools/paced.h"
#include "ui/ChatUI/chatpeer.h"

#include <QFrame>

class ElidedLabel;
class GroupActions;
class GroupMemberList;
class QAbstractButton;
class QComboBox;
class QFormLayout;
class QLineEdit;
class QStackedLayout;
class QToolButton;
class SelectedPersonListView;
class WqInputLineEdit;

/// The panel beside a conversation: the two people and the way to a group with them, or a group's details, members and
/// management. It shows what the context holds, never a change that was only asked for, and closes the conversation
/// when the user is no longer part of it.
class ChatSideInfoWgt : public QFrame
{
    Q_OBJECT

public:
    explicit ChatSideInfoWgt(QWidget* parent = nullptr);
    ~ChatSideInfoWgt() override;

    void setChatSideInfo(const ChatPeer& peer);
    /// A panel that comes into sight has its details closed and an empty search.
    void setIsShow(bool show);
    /// In a group, what is typed next is a member's name.
    void takeKeys();

    bool eventFilter(QObject* watched, QEvent* event) override;

signals:
    /// A click beside the shown panel, or Escape in it.
    void sig_foucsOut();
    void sig_countChanged(QString id, int nCount);

protected:
    void keyPressEvent(QKeyEvent* event) override;

private:
    QWidget* makePersonPage();
    QWidget* makeGroupPage();
    QWidget* makeDetails();
    QLayout* makeMemberTools();
    QLayout* makeGroupButtons();
    void followGroup();
    void followMembership();

    void refresh(const QString& id);
    void leave(const QString& id);
    void setGroupInfo();
    void showChoices();
    void setRenaming(bool renaming);
    void slot_onEditingGroupNameFinished();
    void slot_showCreateGroupWgt();

    ChatPeer m_peer;
    Paced m_renewal; ///< After news of any group or person.
    bool m_isRenaming = false;
    GroupActions* const m_actions;
    QStackedLayout* const m_pages;
    SelectedPersonListView* m_people = nullptr;
    QToolButton* m_detailToggle = nullptr;
    QFormLayout* m_details = nullptr;
    ElidedLabel* m_name = nullptr;
    WqInputLineEdit* m_nameEditor = nullptr;
    QAbstractButton* m_rename = nullptr;
    ElidedLabel* m_notice = nullptr;
    QAbstractButton* m_editNotice = nullptr;
    ElidedLabel* m_createTime = nullptr;
    QComboBox* m_inviteWay = nullptr;
    ElidedLabel* m_inviteWayText = nullptr;
    QComboBox* m_encrypted = nullptr;
    ElidedLabel* m_encryptedText = nullptr;
    QLineEdit* m_search = nullptr;
    QAbstractButton* m_addMember = nullptr;
    QAbstractButton* m_removeMember = nullptr;
    GroupMemberList* m_members = nullptr;
    QAbstractButton* m_quit = nullptr;
    QAbstractButton* m_dismiss = nullptr;
    QAbstractButton* m_transfer = nullptr;
};
