// The panel's share in the chat: the unread total, and the notice of a new message.

#include "common/appsignals.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/wqmsgctrl.h"
#include "maccontrol.h"
#include "tools/plaintext.h"
#include "ui/ChatUI/chatpeer.h"
#include "ui/CustomUI/wqnotifywgt.h"
#include "ui/MainUI/mainpanelwgt.h"
#include "ui_mainpanelwgt.h"

#include <QApplication>

void MainPanelWgt::connectChat()
{
    const WqMsgCtrl* messages = WqMsgCtrl::Instance();
    connect(messages, &WqMsgCtrl::sig_updateUnreadCount, this, &MainPanelWgt::slot_onUpdateUnreadCount);
    connect(messages, &WqMsgCtrl::sig_onRoomProfileChanged, this, &MainPanelWgt::slot_onRoomProfileChanged);
    connect(messages, &WqMsgCtrl::sig_onMsgTip, this, &MainPanelWgt::slot_onMsgTip);
}

// Stays silent for the conversation with the id curRid, even if the message mentions the user. A
// muted conversation is silent too, unless the message mentions him.
void MainPanelWgt::slot_onMsgTip(const QString& curRid, const ChatMsgData& msg)
{
    const bool mentionsMe = msg.getMsgType() == MsgKind::Mention && WqMsgCtrl::mentionsMe(msg.getUserData());
    const bool isMuted = appContext()->getRoomPtrByID(msg.getSessionId())->getMute();
    if (msg.getSessionId() == curRid || (isMuted && !mentionsMe)) {
        return;
    }
    QApplication::alert(this);

    const WqAddressBookPtr conversation = ChatPeer::of(msg.getSessionId()).entry();
    const QString sender = senderNameOf(msg.getSenderId(), msg.getSenderName());
    WqNotifyInfo notice;
    notice.notifyType = NotifyType_Message;
    notice.headPath = conversation->getLocalPath();
    // A conversation without a name takes the sender's name as its title.
    notice.title = conversation->getName().isEmpty() ? sender : conversation->getName();
    notice.text = isolated(summaryOf(msg.getMsgType(), msg.getMsgContent()));
    // The sender is put before the text only if the title doesn't name him already. In a group
    // "Team", "Hi" from Ann reads "Ann: Hi"; under the title "Ann" it stays "Hi".
    if (notice.title != sender && !tellsItsSender(msg.getMsgType())) {
        notice.text.prepend(isolated(sender) + ": ");
    }
    WqNotifyWgt::instance()->showBottomTip(notice);
}

// Replaces the running total, so this full count also corrects whatever the differences below have
// added up to.
void MainPanelWgt::slot_onUpdateUnreadCount(int value)
{
    m_unreadCount = value;
    showUnreadCount();
}

void MainPanelWgt::slot_onRoomProfileChanged(const WqRoom& before, const WqRoom& now)
{
    const auto counted = [](const WqRoom& room) { return room.getMute() ? 0 : room.getUnReadCount(); };
    // Adds just the difference that one room makes, with a muted room counting as 0. If a room
    // with 5 unread messages is muted, a total of 12 becomes 12 + (0 - 5) = 7.
    m_unreadCount += counted(now) - counted(before);
    showUnreadCount();
}

void MainPanelWgt::showUnreadCount()
{
    ui->reddotBtn_Msg->setRedDotCount(m_unreadCount);
    emit AppSignals::Instance()->sig_setTrayIconFlicker(m_unreadCount > 0);
    // At zero the dock gets an empty text, which shows no number, instead of a "0".
    MacControl::setDockTitle(m_unreadCount > 0 ? QString::number(m_unreadCount) : QString());
}
