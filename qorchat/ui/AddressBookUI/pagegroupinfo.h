#pragma once

#include "dataDef/wqgroup.h"

#include <QWidget>

class ElidedLabel;
class GroupActions;
class GroupMemberList;
class QComboBox;
class QLabel;
class QLineEdit;
class QPushButton;
class WqInputLineEdit;

/// The page of a chat group. It shows the group's record, which the business layer keeps current, anew with each event;
/// what the user is typing, has searched for or has scrolled to stays.
class PageGroupInfo : public QWidget
{
    Q_OBJECT

public:
    explicit PageGroupInfo(QWidget* parent = nullptr);

    /// Null empties the page.
    void setGroupInfo(const WqGroupPtr& group);

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    QWidget* makeNameRow();
    QWidget* makeNoticeRow();
    QWidget* makeOptionsRow();
    QWidget* makeOptions();
    QLayout* makeMemberBar();
    QWidget* makeMemberList();
    QLayout* makeButtons();
    void connectChanges();
    void connectResults();

    /// Only if the group is the one shown.
    void refresh(const QString& groupId);
    void showGroup();
    void showOptions();
    void showMembers();
    void setRenaming(bool renaming);
    void slot_onEditingGroupNameFinished();
    /// The user has the group no more.
    void dropGroup(const QString& groupId);
    void toast(const QString& groupId, const QString& text);
    void slot_onGroupKickUserFailed(const QString& groupId, const QStringList& userIds);
    void slot_onGroupOKNoUsers(const QString& groupId, const QStringList& userIds);

    GroupActions* const m_actions;
    QPushButton* m_quit = nullptr;
    QPushButton* m_dismiss = nullptr;
    QPushButton* m_transfer = nullptr;
    ElidedLabel* m_name = nullptr;
    WqInputLineEdit* m_nameEditor = nullptr;
    QPushButton* m_rename = nullptr;
    ElidedLabel* m_notice = nullptr;
    QPushButton* m_editNotice = nullptr;
    QWidget* m_options = nullptr;
    ElidedLabel* m_createTime = nullptr;
    QComboBox* m_inviteWay = nullptr;
    ElidedLabel* m_inviteWayText = nullptr;
    QWidget* m_encryptedRow = nullptr;
    QComboBox* m_encrypted = nullptr;
    ElidedLabel* m_encryptedText = nullptr;
    QLabel* m_memberCount = nullptr;
    QLineEdit* m_memberSearch = nullptr;
    QPushButton* m_addMember = nullptr;
    QPushButton* m_removeMember = nullptr;
    GroupMemberList* m_members = nullptr;
    bool m_isRenaming = false;
};
