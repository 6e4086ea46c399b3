// The tool row. A tool that asks something acts on the conversation that was open when it was pressed.

#include "common/appsignals.h"
#include "common/wqappcontext.h"
#include "common/wqconfigmgr.h"
#include "common/wqdatatmanager.h"
#include "logic/wqmsgctrl.h"
#include "ui/AddressBookUI/contactactions.h"
#include "ui/AddressBookUI/groupactions.h"
#include "ui/ChatUI/pagechatmsg.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/CustomUI/wqfiledialog.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/EmojiUI/emojiselectwgt.h"
#include "ui/SelectPersonUI/selectpersonwgt.h"
#include "ui_pagechatmsg.h"

namespace {

// The tip in on_openFileBtn_clicked names the number 10 in its translated text, so both have to
// change together.
constexpr int MOST_FILES = 10;

} // namespace

void PageChatMsg::on_emojiBtn_clicked()
{
    ChatTextEdit* const editor = ui->chatTextEdit;
    // The picker is made at the first click and kept, so its signal is connected just once and a
    // sticker isn't inserted twice.
    if (!m_emojiPicker) {
        m_emojiPicker = new EmojiSelectWgt(this);
        connect(m_emojiPicker, &EmojiSelectWgt::signal_Sendselectexp, this, [this, editor](const QString& path) {
            QGuiApplication::inputMethod()->commit(); // The word that is being composed stands before the sticker.
            editor->insertSourceImage(path, true);
            m_emojiPicker->hide();
        });
    }
    editor->setFocus();
    m_emojiPicker->SetCurIndex();
    // The picker stands 8 pixels above the button but not above the page's top. With the button at
    // 500 and a picker 300 high, y is 192; with the button at 250 it would be -58 and becomes 0.
    m_emojiPicker->move(8, qMax(0, ui->emojiBtn->mapTo(this, {}).y() - m_emojiPicker->height() - 8));
    m_emojiPicker->show();
    m_emojiPicker->raise();
}

void PageChatMsg::on_openFileBtn_clicked()
{
    // The dialog runs its own event loop, in which another conversation may be opened. The copy
    // keeps the files from going there.
    const ChatPeer receiver = m_peer;
    const QStringList files = WqFileDialog::getOpenFileNames(this, tr("Select File"), {}, {});
    // Too many files means that none is sent: ten go out, eleven only bring the tip.
    if (files.size() > MOST_FILES) {
        WqMsgTip::instance()->addMsgTip(tr("The maximum number of files uploaded is 10!"));
        return;
    }
    for (const QString& file : files) {
        WqMsgCtrl::Instance()->sendFile(receiver.type, receiver.id, file);
    }
}

void PageChatMsg::on_openWhiteBoard_clicked()
{
    emit AppSignals::Instance()->sig_createOneWhiteboard("wb title test", m_sessionId);
}

void PageChatMsg::slot_prepareSendWhiteboardCard(const QString& wbid, const QString& rid)
{
    // The receiver comes from the id that arrives with the whiteboard, not from m_peer, because
    // another conversation may be open by then.
    const ChatPeer receiver = ChatPeer::of(rid);
    WqMsgCtrl::Instance()->sendWhiteboardCard(receiver.type, receiver.id, wbid);
}

void PageChatMsg::on_shareCardBtn_clicked()
{
    auto* picker = new SelectPersonWgt;
    picker->setPersonData({}, false);
    picker->setIsSingleSelected(true);
    // The receiver is captured by value, as the choice is made later.
    connect(picker, &SelectPersonWgt::sig_Accept, this, [receiver = m_peer](const QStringList& ids) {
        for (const QString& id : ids) {
            WqMsgCtrl::Instance()->sendPersonCard(receiver.type, receiver.id, appContext()->getPersonByID(id));
        }
    });
    WqDialogManager::Instance()->createDialog(picker, tr("Select Contacts"), true);
}

void PageChatMsg::on_videoBtn_clicked()
{
    if (m_peer.type == SessionType::Group) {
        m_groupActions->setGroup(appContext()->getGroupByID(m_peer.id));
        m_groupActions->scheduleConference();
    } else if (const WqUserPointer known = appContext()->getPersonByID(m_peer.id)) {
        ContactActions::startConference(*known);
    } else if (WqConfigMgr().getIsEnterprise()) { // A colleague whom the directory hasn't loaded.
        WqPerson colleague;
        colleague.setId(m_peer.id);
        colleague.setName(ui->chatTitleLbl->text());
        ContactActions::startConference(colleague);
    }
}
