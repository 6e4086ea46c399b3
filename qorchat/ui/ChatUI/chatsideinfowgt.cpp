// What the panel shows, and the events that it follows.

#include "ui/ChatUI/chatsideinfowgt.h"

#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "logic/wqenterprisecachectrl.h"
#include "logic/wqmsgctrl.h"
#include "ui/AddressBookUI/groupactions.h"
#include "ui/AddressBookUI/groupmemberlist.h"
#include "ui/AddressBookUI/pageparts.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/CustomUI/elidedlabel.h"
#include "ui/CustomUI/wqinputlineedit.h"
#include "ui/SelectPersonUI/creategroupwgt.h"

#include <QApplication>
#include <QComboBox>
#include <QFormLayout>
#include <QKeyEvent>
#include <QLineEdit>
#include <QStackedLayout>
#include <QToolButton>

using Hub = WqConnectManager;

// The order of the two pages is a rule: refresh() shows the person page by index 0 and the group
// page by index 1. Both are built before any news is followed, because refresh() uses their
// widgets, and m_actions exists before them, because their buttons are connected to it.
ChatSideInfoWgt::ChatSideInfoWgt(QWidget* parent)
    : QFrame(parent)
    , m_renewal([this] { refresh(m_peer.id); })
    , m_actions(new GroupActions(this))
    , m_pages(new QStackedLayout(this))
{
    setObjectName("ChatSideInfoWgt");
    setFixedWidth(300);
    setFocusPolicy(Qt::ClickFocus);
    setAttribute(Qt::WA_NoMousePropagation);
    m_pages->addWidget(makePersonPage());
    m_pages->addWidget(makeGroupPage());
    followGroup();
    followMembership();
}

ChatSideInfoWgt::~ChatSideInfoWgt()
{
    // By then this class's own members are gone, and slot_onEditingGroupNameFinished() would still
    // work with them.
    m_nameEditor->disconnect(this); // It loses the focus while the base class deletes it.
}

void ChatSideInfoWgt::followGroup()
{
    Hub* const hub = Hub::Instance();
    // Connects signals straight to refresh(), which takes their first argument as the id and
    // ignores any that isn't the current peer's. A signal whose first argument is something else
    // doesn't belong in this list.
    const auto refreshAt = [this](auto* sender, auto... changes) {
        (connect(sender, changes, this, &ChatSideInfoWgt::refresh), ...);
    };
    refreshAt(hub, &Hub::sig_onGroupNameChanged, &Hub::sig_onGroupChangeName, &Hub::sig_onGroupPublicNotify,
              &Hub::sig_onGroupInviteWay, &Hub::sig_onGroupChangeEncrypted, &Hub::sig_onGroupChangeOwner,
              &Hub::sig_onGroupInviteUser, &Hub::sig_onGroupKickUser, &Hub::sig_onGroupKickUserSucess);
    // For news after which the current peer is renewed whatever the signal carries. The id is read
    // from m_peer when m_renewal runs, so a conversation changed in between is no problem.
    const auto refreshAlwaysAt = [this](auto* sender, auto... changes) {
        (connect(sender, changes, this, [this] { m_renewal.request(); }), ...);
    };
    refreshAlwaysAt(hub, &Hub::sig_onGroupDetail, &Hub::sig_onGroupGetUserofRooms, &Hub::sig_onGourpOtherQuit,
                    &Hub::sig_onGroupInvited, &Hub::sig_onGroupKicked, &Hub::sig_onSetFriendsNote);
    refreshAlwaysAt(WqEnterpriseCacheCtrl::instance(), &WqEnterpriseCacheCtrl::sig_onGetAllGroupData);
    // The text and m_isRenaming stay as they are, so a name that wasn't taken can be corrected in
    // place.
    connect(m_actions, &GroupActions::sig_notRenamed, this, [this] { m_nameEditor->setReadOnly(false); });
}

void ChatSideInfoWgt::followMembership()
{
    const Hub* const hub = Hub::Instance();
    for (const auto ended :
         {&Hub::sig_onGroupDel, &Hub::sig_onGroupLeave, &Hub::sig_onDelFriends, &Hub::sig_onOtherDel}) {
        connect(hub, ended, this, &ChatSideInfoWgt::leave);
    }
    // The user comes first in this signal, so it can't go straight to leave(). When somebody else
    // is removed, the conversation stays open and followGroup() renews the members.
    connect(hub, &Hub::sig_onGroupKicked, this, [this](const QString& userId, const QString& groupId) {
        if (userId == appContext()->currentUserID()) {
            leave(groupId);
        }
    });
    connect(hub, &Hub::sig_onOtherAgree, this, [this](const WqUserPointer& person) {
        if (person && person->getId() == m_peer.id) {
            emit WqMsgCtrl::Instance()->sig_setCurChatInfo(person, SessionType::Person);
        }
    });
}

void ChatSideInfoWgt::leave(const QString& id)
{
    // Without a conversation m_peer.id is empty, and an empty id from a signal would otherwise
    // match it.
    if (!id.isEmpty() && id == m_peer.id) {
        emit WqMsgCtrl::Instance()->sig_setCurChatInfo({}, SessionType::NoSession);
    }
}

void ChatSideInfoWgt::setChatSideInfo(const ChatPeer& peer)
{
    // Before m_peer changes: ending the renaming first keeps a half-typed name from being sent for
    // the next group.
    setRenaming(false);
    m_peer = peer;
    m_members->scrollToTop();
    refresh(peer.id);
}

void ChatSideInfoWgt::refresh(const QString& id)
{
    if (id != m_peer.id) {
        return;
    }
    const bool isGroup = m_peer.type == SessionType::Group;
    // Has to precede setGroupInfo(), which reads the group from m_actions. For a person the group
    // is taken away, so that no action can still reach the previous one.
    m_actions->setGroup(isGroup ? appContext()->getGroupByID(id) : nullptr);
    m_pages->setCurrentIndex(isGroup ? 1 : 0);
    if (isGroup) {
        setGroupInfo();
    } else {
        m_people->clearPerson();
        m_people->addPersons(m_peer.people());
    }
}

void ChatSideInfoWgt::setGroupInfo()
{
    const bool isMember = !m_actions->group().isNull();
    // An empty group stands in when the context doesn't know this one, which clears the labels
    // instead of leaving those of the previous group.
    const WqGroup group = isMember ? *m_actions->group() : WqGroup();
    const bool isOwner = m_actions->isOwner();
    // News may arrive while the user types. The editor stays open, with its text untouched, as
    // long as the user is the owner and the new name hasn't arrived; otherwise it closes here.
    setRenaming(m_isRenaming && isOwner && !m_actions->isRenamed(m_nameEditor));
    m_name->setFullText(group.getName());
    m_notice->setFullText(group.getannouncement());
    m_editNotice->setIcon(QIcon(isOwner ? PageParts::EDIT_ICON : ":/DStyle/QrcFile/DStyle/go-next_12px.svg"));
    m_createTime->setFullText(group.getCreateTime());
    showChoices();

    // Filled before the buttons are set, since they depend on the count. An owner who is alone can
    // neither remove anybody nor transfer the group, but can still dismiss it; other members can
    // only quit.
    m_members->showMembers(group);
    m_addMember->setVisible(isOwner || (isMember && !m_actions->isInviteByOwner()));
    m_removeMember->setVisible(isOwner);
    m_removeMember->setEnabled(m_members->count() > 1);
    m_transfer->setVisible(isOwner && m_members->count() > 1);
    m_dismiss->setVisible(isOwner);
    m_quit->setVisible(isMember && !isOwner);
    emit sig_countChanged(m_peer.id, m_members->count());
}

void ChatSideInfoWgt::showChoices()
{
    const bool isEncrypted = m_actions->group() && m_actions->group()->getIsEncrypted();
    // The index follows the order of the items in makeDetails(): 0 is "Owner Invite" and
    // "Encrypted", 1 the opposite.
    PageParts::showChoice(m_inviteWay, m_inviteWayText, m_actions->isInviteByOwner() ? 0 : 1, m_actions->isOwner());
    PageParts::showChoice(m_encrypted, m_encryptedText, isEncrypted ? 0 : 1, m_actions->isOwner());
    // Whatever the enterprise offers, the owner of an encrypted group can switch that off.
    QWidget* const encryption = m_encrypted->parentWidget();
    // The caption is a widget of its own in the form, so it has to be hidden together with the
    // field or it would stay behind alone.
    for (QWidget* part : {encryption, m_details->labelForField(encryption)}) {
        part->setVisible(appContext()->getIMEncrypt() || isEncrypted);
    }
}

void ChatSideInfoWgt::takeKeys()
{
    // On the person page the search isn't visible, and the panel itself takes the focus, so that
    // Escape still reaches keyPressEvent().
    QWidget* const first = m_search->isVisible() ? m_search : static_cast<QWidget*>(this);
    first->setFocus();
}

void ChatSideInfoWgt::setIsShow(bool show)
{
    if (show) {
        m_detailToggle->setChecked(false);
        m_search->clear();
        refresh(m_peer.id);
        // On the whole application, because clicks beside the panel go to other widgets. It is
        // removed with the panel, so that a hidden one reports no clicks.
        qApp->installEventFilter(this);
    } else {
        qApp->removeEventFilter(this);
    }
}

bool ChatSideInfoWgt::eventFilter(QObject* watched, QEvent* event)
{
    // A click into a dialog or a list that the panel has opened leaves it where it is.
    if (event->type() == QEvent::MouseButtonRelease && watched->isWidgetType()) {
        const auto* clicked = static_cast<QWidget*>(watched);
        const QPoint at = mapFromGlobal(static_cast<QMouseEvent*>(event)->globalPos());
        // Dialogs and popup lists are windows of their own, so the first test leaves them out.
        // isAncestorOf() is false for the panel itself, which is why the position is tested too.
        if (clicked->window() == window() && !isAncestorOf(clicked) && !rect().contains(at)) {
            emit sig_foucsOut();
        }
    }
    return false;
}

void ChatSideInfoWgt::keyPressEvent(QKeyEvent* event)
{
    // Escape works in two steps: the first ends a renaming, the next one asks for the panel to be
    // closed.
    if (event->key() != Qt::Key_Escape) {
        QFrame::keyPressEvent(event);
    } else if (m_isRenaming) {
        setRenaming(false);
    } else {
        emit sig_foucsOut();
    }
}

void ChatSideInfoWgt::setRenaming(bool renaming)
{
    // First: an editor that is hidden reports the end of the editing.
    const bool begins = !std::exchange(m_isRenaming, renaming) && renaming;
    // m_isRenaming already has its new value here, so when hiding the editor makes it report the
    // end of editing, slot_onEditingGroupNameFinished() does nothing.
    m_name->setVisible(!renaming);
    m_rename->setVisible(!renaming && m_actions->isOwner());
    m_nameEditor->setVisible(renaming);
    // Only the change from false to true fills the editor. A repeated true, as from
    // setGroupInfo(), would otherwise overwrite what the user is typing. The group is dereferenced
    // here, so callers pass true only for an owner.
    if (begins) {
        m_nameEditor->setReadOnly(false);
        m_nameEditor->setText(m_actions->group()->getName());
        m_nameEditor->setFocus(Qt::TabFocusReason); // With all of it selected.
    }
}

void ChatSideInfoWgt::slot_onEditingGroupNameFinished()
{
    // Reached by Return and by leaving the editor. After a rename() that returns true the editor
    // stays open until setGroupInfo() finds the group renamed; after false it closes at once.
    if (m_isRenaming && !m_actions->rename(m_nameEditor)) {
        setRenaming(false);
    }
}

void ChatSideInfoWgt::slot_showCreateGroupWgt()
{
    auto* const dialog = new CreateGroupWgt;
    dialog->setPersonData({});
    // The other person of this conversation is already chosen when the dialog opens.
    dialog->setCheckedPerson({m_peer.id});
    WqDialogManager::Instance()->createDialog(dialog, tr("Create New Group"), true);
}
