// How the page shows its group, and follows its events.

#include "ui/AddressBookUI/pagegroupinfo.h"

#include "common/navigation.h"
#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "logic/wqenterprisecachectrl.h"
#include "tools/plaintext.h"
#include "ui/AddressBookUI/groupactions.h"
#include "ui/AddressBookUI/groupmemberlist.h"
#include "ui/AddressBookUI/pageparts.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/CustomUI/elidedlabel.h"
#include "ui/CustomUI/wqinputlineedit.h"
#include "ui/CustomUI/wqmsgtip.h"

#include <QComboBox>
#include <QKeyEvent>
#include <QLineEdit>
#include <QPushButton>

using Hub = WqConnectManager;

// refresh() and dropGroup() ignore a group that isn't shown, so most of these signals can be
// connected without a test of their own.
void PageGroupInfo::connectChanges()
{
    Hub* const hub = Hub::Instance();
    // The list has one pointer type, so only signals with the same parameters can stand in it.
    for (const auto changed : {&Hub::sig_onGroupNameChanged, &Hub::sig_onGroupChangeName, &Hub::sig_onGroupPublicNotify,
                               &Hub::sig_onGroupInviteWay, &Hub::sig_onGroupChangeOwner, &Hub::sig_onGroupKickUser}) {
        connect(hub, changed, this, &PageGroupInfo::refresh);
    }
    connect(hub, &Hub::sig_onGroupChangeEncrypted, this, &PageGroupInfo::refresh);
    connect(hub, &Hub::sig_onGroupInviteUser, this, &PageGroupInfo::refresh);
    // Without a record the id is empty, and refresh() finds no shown group for it.
    connect(hub, &Hub::sig_onGroupDetail, this,
            [this](const WqGroupPtr& group) { refresh(group ? group->getId() : ""); });
    connect(hub, &Hub::sig_onGroupInvited, this,
            [this](const QString&, const WqGroupPtr& group) { refresh(group ? group->getId() : ""); });
    connect(hub, &Hub::sig_onGroupGetUserofRooms, this,
            [this](const wqUserPtrList&, const QString& id) { refresh(id); });
    connect(hub, &Hub::sig_onGourpOtherQuit, this, [this](const QString&, const QString& id) { refresh(id); });
    connect(hub, &Hub::sig_onGroupKicked, this, [this](const QString& userId, const QString& id) {
        if (userId == appContext()->currentUserID()) {
            dropGroup(id);
        } else if (m_actions->isShown(id)) {
            // Taken out before the refresh: if the app context has no record of the group,
            // refresh() draws this same one again, and the member must be gone from it.
            m_actions->group()->removeMemberByID(userId);
            refresh(id);
        }
    });
    connect(hub, &Hub::sig_onGroupChanged, this, [this, hub](const QString& id) {
        if (m_actions->isShown(id)) {
            // The signal brings only an id. The details are asked for, and sig_onGroupDetail above
            // redraws the page when they arrive.
            emit hub->sig_groupDetail(id);
        }
    });
    // These may change how a member is named, but not the group, so only the tiles are looked at
    // again.
    connect(hub, &Hub::sig_onSetFriendsNote, this, &PageGroupInfo::showMembers);
    connect(hub, &Hub::sig_onDelFriends, this, &PageGroupInfo::showMembers);
    connect(hub, &Hub::sig_onOtherDel, this, &PageGroupInfo::showMembers);
    // After a new load the group may have another record, or none.
    connect(WqEnterpriseCacheCtrl::instance(), &WqEnterpriseCacheCtrl::sig_onGetAllGroupData, this, [this, hub] {
        // There are three outcomes: a group that is gone is dropped, a different record leads to a
        // request for its details, and the same record needs nothing. With no group shown both
        // pointers are null and equal, so the second branch never reads a null one.
        const WqGroupPtr shown = m_actions->group();
        const WqGroupPtr loaded = shown ? appContext()->getGroupByID(shown->getId()) : nullptr;
        if (shown && !loaded) {
            dropGroup(shown->getId());
        } else if (loaded != shown) {
            emit hub->sig_groupDetail(shown->getId());
        }
    });
}

// Called after connectChanges(). Qt runs slots in the order of connection, so where a signal is
// connected in both, the page is redrawn before the toast appears.
void PageGroupInfo::connectResults()
{
    const Hub* const hub = Hub::Instance();
    connect(hub, &Hub::sig_onGroupDel, this, [this](const QString& id) {
        // The toast must come first: once dropGroup() has emptied the page, toast() would no
        // longer take the group for the shown one.
        toast(id, tr("delete group success! "));
        dropGroup(id);
    });
    connect(hub, &Hub::sig_onGroupLeave, this, [this](const QString& id) {
        // The report that the user is out may have come before the answer.
        if (!m_actions->group() || m_actions->isShown(id)) {
            WqMsgTip::instance()->addMsgTip(tr("leave group success! "));
        }
        dropGroup(id);
    });
    connect(hub, &Hub::sig_onGroupInviteUser, this,
            [this](const QString& id) { toast(id, tr("invite user success! ")); });
    const auto kicked = [this](const QString& id) { toast(id, tr("kick group user success! ")); };
    connect(hub, &Hub::sig_onGroupKickUser, this, kicked);
    connect(hub, &Hub::sig_onGroupKickUserSucess, this, kicked);
    connect(hub, &Hub::sig_onGroupPublicNotify, this, [this](const QString& id) {
        // The same signal redraws the page for members who merely read the notice. Only the owner
        // can have changed it, so only he is told of a success.
        if (m_actions->isOwner()) {
            toast(id, tr("modify group notice success!"));
        }
    });
    connect(hub, &Hub::sig_onGroupKickUserFailed, this, &PageGroupInfo::slot_onGroupKickUserFailed);
    connect(hub, &Hub::sig_onGroupOKNoUsers, this, &PageGroupInfo::slot_onGroupOKNoUsers);
    // A choice that was refused goes back, and a name can be sent again.
    connect(hub, &Hub::sig_onCommonResult, this, &PageGroupInfo::showOptions);
    // GroupActions::rename() made the editor read-only. The typed text stays in it, so the user
    // can correct it and send it again.
    connect(m_actions, &GroupActions::sig_notRenamed, this, [this] { m_nameEditor->setReadOnly(false); });
}

void PageGroupInfo::setGroupInfo(const WqGroupPtr& group)
{
    // Must be found out before setGroup(), which replaces the group to compare with. If group A is
    // shown and A comes again, the typed name, the search and the scroll position stay; B or null
    // resets all three.
    const bool isAnother = !group || !m_actions->isShown(group->getId());
    m_actions->setGroup(group);
    if (isAnother) {
        // Comes after setGroup(), because it decides by the new group whether the rename button is
        // shown.
        setRenaming(false);
        m_memberSearch->clear();
        m_members->scrollToTop();
    }
    showGroup();
}

void PageGroupInfo::refresh(const QString& groupId)
{
    if (m_actions->isShown(groupId)) {
        // The app context may hold a newer record under the same id. If it has none, the record on
        // the page is drawn again.
        const WqGroupPtr current = appContext()->getGroupByID(groupId);
        setGroupInfo(current ? current : m_actions->group());
    }
}

void PageGroupInfo::dropGroup(const QString& groupId)
{
    if (!m_actions->isShown(groupId)) {
        return;
    }
    // isHidden() asks about this page alone, which the stack hides when another is in front.
    // isVisible() would be false also when only a parent is hidden, and the contacts would then
    // stay on an empty group page.
    if (!isHidden()) { // Another page of the contacts stays.
        emit Hub::Instance()->sig_ctrlJumpPage(Navigation::Unchanged, Navigation::Unchanged, Navigation::NoContactPage);
    }
    setGroupInfo({});
}

void PageGroupInfo::showGroup()
{
    // Without a group a default record fills the labels, so the rest needs no test for null.
    const WqGroup group = m_actions->group() ? *m_actions->group() : WqGroup();
    const bool isOwner = m_actions->isOwner();
    // An owner alone counts as one member: there is nobody to hand the group to or to remove.
    const bool hasOthers = group.getMembers().size() > 1;
    // Other events leave the editor open while the user types. It closes when the sent name has
    // arrived, or when he is no longer the owner.
    if (!isOwner || m_actions->isRenamed(m_nameEditor)) {
        setRenaming(false);
    }
    m_quit->setVisible(!isOwner);
    m_dismiss->setVisible(isOwner);
    m_transfer->setVisible(isOwner && hasOthers);
    m_name->setFullText(group.getName());
    m_rename->setVisible(isOwner && !m_isRenaming);
    m_notice->setFullText(group.getannouncement());
    m_notice->setVisible(!m_notice->text().isEmpty());
    // For anyone but the owner the button only opens the notice, so it carries an arrow instead of
    // the edit icon.
    m_editNotice->setIcon(QIcon(isOwner ? PageParts::EDIT_ICON : ":/DStyle/QrcFile/DStyle/go-next_12px.svg"));
    m_createTime->setFullText(group.getCreateTime());
    m_addMember->setVisible(isOwner || !m_actions->isInviteByOwner());
    m_removeMember->setVisible(isOwner);
    m_removeMember->setEnabled(hasOthers);
    showOptions();
    showMembers();
}

// Sets both choices from the group's record, whatever the boxes show. That is how a choice that
// was refused or never sent is undone.
void PageGroupInfo::showOptions()
{
    const WqGroupPtr group = m_actions->group();
    PageParts::showChoice(m_inviteWay, m_inviteWayText, m_actions->isInviteByOwner() ? 0 : 1, m_actions->isOwner());
    PageParts::showChoice(m_encrypted, m_encryptedText, group && group->getIsEncrypted() ? 1 : 0, m_actions->isOwner());
    m_encryptedRow->setVisible(appContext()->getIMEncrypt());
}

void PageGroupInfo::showMembers()
{
    m_members->showMembers(m_actions->group() ? *m_actions->group() : WqGroup());
    const int count = m_members->count(); // The user is one of them: none means that they aren't known yet.
    m_memberCount->setText(count > 0 ? tr("Group Member (%1 peoples)").arg(count) : tr("Group Member"));
}

void PageGroupInfo::setRenaming(bool renaming)
{
    m_isRenaming = renaming; // First: an editor that is hidden reports the end of the editing.
    m_nameEditor->setVisible(renaming);
    // Only the rename button can pass true, and it is shown only to the owner, so there is a group
    // to read the name from.
    if (renaming) {
        m_nameEditor->setReadOnly(false);
        m_nameEditor->setText(m_actions->group()->getName());
        m_nameEditor->selectAll();
        m_nameEditor->setFocus();
    }
    m_name->setVisible(!renaming);
    m_rename->setVisible(!renaming && m_actions->isOwner());
}

void PageGroupInfo::slot_onEditingGroupNameFinished()
{
    // Both Return and leaving the editor come here. The flag stops the report that hiding causes:
    // after Escape it is false already, so the discarded name isn't sent. When rename() returns
    // true the editor stays open, until showGroup() finds the new name or a refusal unlocks it.
    if (m_isRenaming && !m_actions->rename(m_nameEditor)) {
        setRenaming(false);
    }
}

bool PageGroupInfo::eventFilter(QObject* watched, QEvent* event)
{
    // The filter is installed on the name editor only. Escape gives up the renaming, and true
    // keeps the key from going any further.
    if (event->type() == QEvent::KeyPress && static_cast<QKeyEvent*>(event)->key() == Qt::Key_Escape) {
        setRenaming(false);
        return true;
    }
    return QWidget::eventFilter(watched, event);
}

void PageGroupInfo::toast(const QString& groupId, const QString& text)
{
    if (m_actions->isShown(groupId)) {
        WqMsgTip::instance()->addMsgTip(text);
    }
}

void PageGroupInfo::slot_onGroupKickUserFailed(const QString& groupId, const QStringList& userIds)
{
    for (const QString& id : userIds) {
        // If the group isn't shown, every lookup gives null and nothing is said. An id that isn't
        // among its members is skipped for want of a name.
        if (const WqUserPointer member = m_actions->isShown(groupId) ? m_actions->group()->getByUserID(id) : nullptr) {
            toast(groupId, tr("kick ") + member->getDisplayName() + tr(" failed! "));
        }
    }
}

// Unlike the toasts this box isn't tied to the shown group: the group's id is ignored. A person
// the app context doesn't know is listed by his id.
void PageGroupInfo::slot_onGroupOKNoUsers(const QString&, const QStringList& userIds)
{
    QStringList names;
    for (const QString& id : userIds) {
        const WqUserPointer person = appContext()->getPersonByID(id);
        names.append(person ? person->getDisplayName() : id);
    }
    WqDialogManager::Instance()->createMsgBox(
        {}, asPlainText(tr("Following user invite to group fail:\n") + names.join(", ")), {}, true);
}
