// The open conversation: opening and leaving it, its draft, and its title.

#include "business/sessionneeds.h"
#include "common/navigation.h"
#include "common/wqappcontext.h"
#include "common/wqconfigmgr.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "logic/wqadbkctrl.h"
#include "logic/wqenterprisecachectrl.h"
#include "logic/wqmsgctrl.h"
#include "ui/ChatUI/atpersonlistwgt.h"
#include "ui/ChatUI/chatsideinfowgt.h"
#include "ui/ChatUI/pagechatmsg.h"
#include "ui_pagechatmsg.h"

#include <QTextDocumentFragment>

namespace {

/// Until then, nobody knows whether a group or friend is lost. What is stored here is read after the service's word.
bool isThere(Need list)
{
    const auto* lists = WqEnterpriseCacheCtrl::instance();
    // Both conditions must hold before showTitle may call a group or friend lost. With only one of
    // them, an entry that simply hasn't been loaded yet would be labelled as gone.
    return SessionNeeds::state(list) == Qor::NeedState::Had &&
           (list == Need::Groups ? lists->hasGroups() : lists->hasPersons());
}

} // namespace

void PageChatMsg::followDirectory()
{
    using Hub = WqConnectManager;
    const Hub* hub = Hub::Instance();
    // The fold expression makes one connection for each signal in the pack. showTitle takes no
    // arguments, so signals with any parameters fit.
    const auto renewTitleAt = [this](auto* sender, auto... changes) {
        (connect(sender, changes, this, &PageChatMsg::showTitle), ...);
    };
    renewTitleAt(hub, &Hub::sig_onSearchUserInfoByID, &Hub::sig_onSetFriendsNote, &Hub::sig_onDelFriends,
                 &Hub::sig_onOtherDel, &Hub::sig_onGroupDetail, &Hub::sig_onGroupGetUserofRooms,
                 &Hub::sig_onGroupChangeName, &Hub::sig_onGroupNameChanged, &Hub::sig_onGroupKicked,
                 &Hub::sig_onGroupKickUser, &Hub::sig_onGourpOtherQuit, &Hub::sig_onGroupLeave, &Hub::sig_onGroupDel,
                 &Hub::sig_onGroupChangeEncrypted);
    renewTitleAt(WqAdbkCtrl::Instance(), &WqAdbkCtrl::sig_entriesChanged);
    // The title says "no longer a member" or "no longer a friend" only once isThere agrees, and
    // that depends on the state of these two lists. So the title is worked out again whenever one
    // of them changes state.
    connect(hub, &Hub::sig_needChanged, this, [this](Need list) {
        if (list == Need::Groups || list == Need::Contacts) {
            showTitle();
        }
    });
    // LastChatPage counts only while a conversation is open; the other two chat pages count in any
    // case.
    connect(hub, &Hub::sig_ctrlJumpPage, this, [this](int, int, int page) {
        const bool isChosen = page == Navigation::PersonChatPage || page == Navigation::GroupChatPage ||
                              (page == Navigation::LastChatPage && !m_sessionId.isEmpty());
        if (isChosen && ui->chatTextEdit->isVisibleTo(this)) { // Not while messages are checked.
            ui->chatTextEdit->setFocus();
        }
    });
    const auto* lists = WqEnterpriseCacheCtrl::instance();
    renewTitleAt(lists, &WqEnterpriseCacheCtrl::sig_onGetAllPersonData, &WqEnterpriseCacheCtrl::sig_onGetAllGroupData);
    // The conversation may have been open before.
    connect(lists, &WqEnterpriseCacheCtrl::sig_onGetAllGroupData, this, &PageChatMsg::askForGroup);
    // Only the open group is asked about again. Another one gets its turn when slot_setCurChatInfo
    // opens it.
    connect(hub, &Hub::sig_onGroupChanged, this, [this](const QString& groupId) {
        if (groupId == m_sessionId) {
            askForGroup();
        }
    });
    connect(hub, &Hub::sig_onSearchUserInfoByID, ui->chatMsgQmlWgt, &MessageView::updatePersonInfo);
    // The signal is used for its id alone, so the person is looked up first. Somebody the
    // directory doesn't know leaves the messages as they are.
    connect(hub, &Hub::sig_onSetFriendsNote, this, [this](const QString& userId) {
        if (const WqUserPointer person = appContext()->getPersonByID(userId)) {
            ui->chatMsgQmlWgt->updatePersonInfo(*person);
        }
    });
}

void PageChatMsg::slot_setCurChatInfo(const WqAddressBookPtr& info, int nType)
{
    const ChatPeer peer = info ? ChatPeer{info->getId(), nType} : ChatPeer();
    m_givenName = info ? info->getName() : QString();
    // For the conversation that is already open, only the given name and the title are renewed;
    // editor, draft and focus stay untouched. Otherwise the order matters: keepDraft files the
    // text under the old m_sessionId, so it must run before the id changes, and restoreDraft looks
    // under the new one, so it must run after.
    if (peer.sessionId() != m_sessionId) {
        keepDraft();
        m_peer = peer;
        m_sessionId = peer.sessionId();
        // A closed conversation has an empty id and no room to look up, so its unread count is
        // simply 0.
        const int unread = m_sessionId.isEmpty() ? 0 : appContext()->getRoomPtrByID(m_sessionId)->getUnReadCount();
        ui->chatMsgQmlWgt->setCurInfo(m_sessionId, unread);
        restoreDraft();
        ui->chatDetailBtn->setChecked(false);
        m_sideInfo->setChatSideInfo(peer);
        askForGroup();
        if (info) { // Only the user opens another conversation.
            ui->chatTextEdit->setFocus();
        }
    }
    showTitle();
}

void PageChatMsg::askForGroup()
{
    // Nothing is asked without a connection or for a group that the directory doesn't hold.
    // followDirectory calls this again when the group list arrives, so a conversation opened too
    // early catches up.
    if (m_peer.type == SessionType::Group && appContext()->haveGroup(m_peer.id) &&
        appContext()->getServerConnectedStatus()) {
        emit WqConnectManager::Instance()->sig_groupDetail(m_peer.id);
        emit WqConnectManager::Instance()->sig_groupGetUserofRooms(m_peer.id);
    }
}

void PageChatMsg::keepDraft()
{
    QGuiApplication::inputMethod()->commit(); // A word that is being composed belongs to this conversation, too.
    if (!m_sessionId.isEmpty() && !ui->chatTextEdit->isEmpty()) {
        // The clone has no parent and belongs to the map alone. Listeners of the signal get a
        // plain pointer that they must not delete, and that is valid only as long as the map's
        // entry.
        m_drafts[m_sessionId].reset(ui->chatTextEdit->document()->clone());
        emit WqMsgCtrl::Instance()->sig_saveDraftDoc(m_sessionId, m_drafts[m_sessionId].get());
    }
    // Clearing comes after the clone, or the draft would be lost. discardUnused then finds an
    // empty editor, so only the stored drafts still count.
    ui->chatTextEdit->clear();
    discardUnused();
}

void PageChatMsg::restoreDraft()
{
    // Taking the entry out of the map means a draft lives either there or in the editor, not in
    // both. An editor that is later left empty therefore leaves no old draft behind.
    if (const auto draft = m_drafts.extract(m_sessionId)) {
        ui->chatTextEdit->textCursor().insertFragment(QTextDocumentFragment(draft.mapped().get()));
        // Restoring isn't typing, so the list of people stays closed even if the draft ends in an
        // unfinished "@".
        m_atPersonList->hide();
        // Null says that there is no stored draft any more. The extracted node keeps the old
        // document alive until this block ends, so a receiver called directly isn't left with a
        // dangling pointer in between.
        emit WqMsgCtrl::Instance()->sig_saveDraftDoc(m_sessionId, nullptr);
    }
}

void PageChatMsg::discardUnused()
{
    QList<const QTextDocument*> drafts;
    for (const auto& draft : m_drafts) {
        drafts << draft.second.get();
    }
    ui->chatTextEdit->discardUnused(drafts);
}

void PageChatMsg::showTitle()
{
    const WqAddressBookPtr entry = m_peer.entry();
    // The entry is used for its name only while a conversation is open.
    const QString name = m_sessionId.isEmpty() ? tr("Null Info") : entry->getName();
    const WqGroupPtr group = appContext()->getGroupByID(m_peer.id);
    const bool isMember = group && !group->getToDeleted();
    QString state;
    if (isMember) {
        const int members = group->getMembers().size();
        // Twelve members give "(12)". An empty member list gives no number at all, rather than
        // "(0)".
        state = members > 0 ? QString("(%1)").arg(members) : QString();
    } else if (m_peer.type == SessionType::Group) {
        // A room that was never a group is the service's own.
        const bool isLost = isThere(Need::Groups) && entry->getType() == WqGroup().getType();
        // While the group list is still awaited, isLost is false and the state stays blank.
        state = isLost ? tr("(no longer a member)") : QString();
    } else if (!m_sessionId.isEmpty() && !WqConfigMgr().getIsEnterprise() && isThere(Need::Contacts) &&
               !appContext()->getPersonByID(m_peer.id)) {
        state = tr("(no longer a friend)");
    }
    // The directory's name goes first. The name given on opening steps in only when that is empty.
    ui->chatTitleLbl->setFullText(name.isEmpty() ? m_givenName : name);
    ui->chatStateLbl->setText(state);
    // A group or friend that is lost has no details.
    ui->chatDetailBtn->setVisible(m_peer.type == SessionType::Group ? isMember : state.isEmpty());
    ui->chatEncryptIcon->setVisible(isEncrypted());
    ui->chatMsgQmlWgt->setEncrypted(isEncrypted());
    showBottomArea();
}

bool PageChatMsg::isEncrypted() const
{
    // Without a group this is false, so a chat with one person is never treated as encrypted here.
    // The answer is read afresh at each call, as the group can change while it is open.
    const WqGroupPtr group = appContext()->getGroupByID(m_peer.id);
    return group && group->getIsEncrypted();
}

void PageChatMsg::slot_bottmStackedWidgetSelect(int index)
{
    // Index 1 is the checking of messages; any other index goes back to writing.
    m_isMultiSelecting = index == 1;
    showBottomArea();
    if (isVisible()) { // Else the user is writing elsewhere.
        (m_isMultiSelecting ? static_cast<QWidget*>(ui->multiSelectOperWgt) : ui->chatTextEdit)->setFocus();
    }
}

void PageChatMsg::showBottomArea()
{
    // An encrypted conversation can't be written in from here, so the label takes the place of the
    // tools, the editor and the button. Hiding the editor matters elsewhere, too: keyPressEvent
    // and the page jump in followDirectory check that it is visible before they give it the focus.
    for (QWidget* part : QList<QWidget*>{ui->writingTools, ui->chatTextEdit, ui->sendMsgBtn}) {
        part->setHidden(isEncrypted());
    }
    ui->encryptedLbl->setVisible(isEncrypted());
    ui->chatBottomStackWgt->setCurrentWidget(m_isMultiSelecting ? ui->multiSelectOperWgt : ui->inputMsgPage);
}
