// Writing: mentions, and from the editor's document to messages.

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/wqmsgctrl.h"
#include "ui/ChatUI/atpersonlistwgt.h"
#include "ui/ChatUI/chattext.h"
#include "ui/ChatUI/pagechatmsg.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/CustomUI/wqpopupmenu.h"
#include "ui_pagechatmsg.h"

#include <QRegularExpression>
#include <QTextBlock>

namespace {

// The id that a mention of the whole group carries in place of an account.
constexpr char EVERYBODY[] = "0";

/// One message out of the editor.
struct Outgoing
{
    QString text;
    QString atAccounts;
    QString path;   ///< Of a picture or file; then there is no text.
    int length = 0; ///< In the document.
};

QList<Outgoing> messagesIn(const QTextDocument& document)
{
    QList<Outgoing> messages;
    for (const ChatText::Piece& piece : ChatText::piecesOf(document)) {
        // A new message begins at the first piece, at each attachment and after each attachment;
        // text and mentions in between run together. "Hi", a mention of 17, a picture and "ok"
        // make three messages, and all three carry "17|".
        if (messages.isEmpty() || piece.isAttachment() || !messages.last().path.isEmpty()) {
            const QString mentioned = messages.isEmpty() ? QString() : messages.last().atAccounts;
            messages << Outgoing{{}, mentioned, {}, 0}; // What follows a picture is meant for the same people.
        }
        Outgoing& message = messages.last();
        message.text += piece.text;
        message.path = piece.path;
        // Whatever isn't text takes one character in the document, however long it reads. "Hi "
        // with a mention is 4 long. ProcessMsg removes by these lengths, so they have to match the
        // document exactly.
        message.length += piece.kind == ChatText::Piece::Text ? piece.text.size() : 1;
        if (piece.kind == ChatText::Piece::Mention) {
            message.atAccounts += piece.account + '|';
        }
    }
    return messages;
}

bool send(const ChatPeer& peer, const Outgoing& message)
{
    WqMsgCtrl* const messages = WqMsgCtrl::Instance();
    if (!message.path.isEmpty()) {
        return messages->sendFile(peer.type, peer.id, message.path);
    }
    // Blank text, such as a line break between two pictures, counts as taken without being sent.
    // If it failed, everything after it would be stuck in the editor.
    return message.text.trimmed().isEmpty() || messages->sendText(peer.type, peer.id, message.text, message.atAccounts);
}

} // namespace

void PageChatMsg::on_sendMsgBtn_clicked()
{
    if (m_sessionId.isEmpty()) {
        return;
    }
    // The word being composed must be in the document before it is checked for blanks and cut into
    // messages.
    QGuiApplication::inputMethod()->commit();
    if (ui->chatTextEdit->toPlainText().simplified().isEmpty()) {
        WqMsgTip::instance()->addMsgTip(tr("Can not send blank message"));
    } else {
        ProcessMsg();
    }
    ui->chatTextEdit->setFocus();
}

void PageChatMsg::ProcessMsg()
{
    QTextDocument* const document = ui->chatTextEdit->document();
    QTextCursor taken(document);
    for (const Outgoing& message : messagesIn(*document)) {
        // Stopping at the first failure keeps the order, since later messages must not overtake
        // this one.
        if (!send(m_peer, message)) {
            break;
        }
        // The anchor stays at 0 while the position grows. If messages of 5 and 1 characters are
        // taken and the third fails, the first 6 characters are removed and the rest stays.
        taken.setPosition(taken.position() + message.length, QTextCursor::KeepAnchor);
    }
    taken.removeSelectedText();
    // Undo would bring back what was already sent. Clearing it before discardUnused also means
    // that no undo step still refers to what was removed.
    document->clearUndoRedoStacks();
    discardUnused();
}

void PageChatMsg::insertAndFocus(const QString& text)
{
    ui->chatTextEdit->insertText(text);
    m_atPersonList->hide();
    ui->chatTextEdit->setFocus();
}

int PageChatMsg::mentionStart() const
{
    // The match runs from an "@", plain or full-width, up to the cursor, with no space, further
    // "@" or embedded object in between. "hello @an" gives 6, while "hello @an b" gives none.
    static const QRegularExpression mention("[@\\x{FF20}][^@\\x{FF20}\\x{FFFC}\\s]*$");
    const QTextCursor cursor = ui->chatTextEdit->textCursor();
    const int start = cursor.block().text().left(cursor.positionInBlock()).indexOf(mention);
    // The match counts from the start of its paragraph, so the paragraph's position is added. With
    // a selection there is no mention being typed.
    return start < 0 || cursor.hasSelection() ? -1 : cursor.block().position() + start;
}

wqUserPtrList PageChatMsg::mentionCandidates() const
{
    const WqGroupPtr group = appContext()->getGroupByID(m_peer.id);
    if (!group) {
        return {};
    }
    const QString me = appContext()->currentUserID();
    wqUserPtrList candidates;
    // Only the group's owner is offered everybody.
    if (group->getOwner() == me) {
        const auto everybody = WqUserPointer::create();
        everybody->setId(EVERYBODY);
        everybody->setName(tr("All people"));
        everybody->setPinyin("suoyouren");
        candidates << everybody;
    }
    for (const WqUserPointer& member : group->getMembers()) {
        if (member->getId() != me) {
            // The directory's entry is preferred; the group's own record serves for members it
            // doesn't know.
            const WqUserPointer known = appContext()->getPersonByID(member->getId());
            candidates << (known ? known : member);
        }
    }
    return candidates;
}

void PageChatMsg::slot_textChanged()
{
    const int start = m_peer.type == SessionType::Group ? mentionStart() : -1;
    if (start < 0) {
        m_atPersonList->hide();
        return;
    }
    const ChatTextEdit* editor = ui->chatTextEdit;
    QTextCursor cursor = editor->textCursor();
    m_atPersonList->setModel(mentionCandidates(), {});
    // The filter is what stands between the "@" and the cursor: "an" for "@an".
    m_atPersonList->dataFilter(ChatText::textOf(*editor->document(), start + 1, cursor.position()));
    m_atPersonList->show();
    m_atPersonList->raise();
    m_atPersonList->recalculateHeight();

    // This cursor is a copy, so the one in the editor stays where the user types.
    cursor.setPosition(start);
    const QPoint at = editor->viewport()->mapTo(this, editor->cursorRect(cursor).topLeft());
    // The list ends 4 pixels above the line and inside the right edge: at 500 on a page 600 wide,
    // a list of 200 moves to 400. Its height must be recalculated before this, as the position
    // depends on it.
    m_atPersonList->move(qMin(at.x(), width() - m_atPersonList->width()), at.y() - m_atPersonList->height() - 4);
}

void PageChatMsg::slot_atItemClicked(const QString& name, const QString& account)
{
    m_atPersonList->hide();
    // The start is looked up again, because the cursor may have moved since the list was shown.
    const int start = mentionStart();
    if (start < 0) {
        return;
    }
    QTextCursor typed = ui->chatTextEdit->textCursor();
    // Selecting from the cursor back to the "@" lets the mention take the place of what was typed.
    typed.setPosition(start, QTextCursor::KeepAnchor);
    ui->chatTextEdit->setTextCursor(typed);
    ui->chatTextEdit->insertMention(name, account);
    ui->chatTextEdit->setFocus();
}

void PageChatMsg::slot_doSendSomeone(const QString& sAccount, const QString& name)
{
    if (m_peer.type != SessionType::Group || sAccount == appContext()->currentUserID() || name.isEmpty() ||
        isEncrypted()) {
        return;
    }
    // The others read the person's own name, not the user's remark.
    const WqUserPointer person = appContext()->getPersonInGroup(sAccount, m_sessionId);
    const QString ownName = person && !person->getName().isEmpty() ? person->getName() : name;
    auto* menu = WqPopUpMenu::forOnce(this);
    // A single "&" in a menu marks a shortcut letter, so it is doubled: "R&D" is passed as "R&&D"
    // and reads "R&D". The session is compared because the conversation can change while the menu
    // is open.
    menu->addAction(QString('@' + name).replace('&', "&&"), this, [this, ownName, sAccount, session = m_sessionId] {
        if (session == m_sessionId) {
            ui->chatTextEdit->insertMention(ownName, sAccount);
            ui->chatTextEdit->setFocus();
        }
    });
    menu->popup(QCursor::pos());
}
