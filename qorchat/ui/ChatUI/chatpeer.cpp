/*
 * Finds who is behind a session id or a message, and words what lists and notices say about it.
 * ChatPeer::of() splits a session id into an id and a kind, from which sessionId() makes the
 * session id again and entry() and people() look up the records in the application context. The
 * free functions need no ChatPeer: they work on the fields of a single message.
 */
#include "ui/ChatUI/chatpeer.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/wqadbkctrl.h"
#include "logic/wqmsgctrl.h"
#include "tools/plaintext.h"

#include <QCoreApplication>

// A session id without a partner is a group's. One that does yield a partner still counts as a
// group if the context knows a group of that id.
ChatPeer ChatPeer::of(const QString& sessionId)
{
    const QString partner = partnerIn(sessionId, appContext()->currentUserID());
    const bool isGroup = partner.isEmpty() || appContext()->haveGroup(sessionId);
    return isGroup ? ChatPeer{sessionId, SessionType::Group} : ChatPeer{partner, SessionType::Person};
}

QString ChatPeer::sessionId() const
{
    QString result;
    WqMsgCtrl::getSessionId(id, type, result);
    return result;
}

// Looks among persons first, then groups, and leaves ids unknown to both to the address book.
WqAddressBookPtr ChatPeer::entry() const
{
    const WqUserPointer person = appContext()->getPersonByID(id);
    const WqAddressBookPtr known = person ? WqAddressBookPtr(person) : appContext()->getGroupByID(id);
    if (!known) {
        return WqAdbkCtrl::Instance()->getAddressBookByID(id);
    }
    // A new record with just these four fields, so changing it doesn't touch the shared one. For a
    // person the display name takes the place of the name.
    const auto result = WqAddressBookPtr::create();
    result->setId(id);
    result->setName(person ? person->getDisplayName() : known->getName());
    result->setLocalPath(known->getLocalPath());
    result->setHeadUrl(known->getHeadUrl());
    return result;
}

QList<WqAddressBookPtr> ChatPeer::people() const
{
    QList<WqAddressBookPtr> result;
    if (const WqGroupPtr group = appContext()->getGroupByID(id)) {
        for (const WqUserPointer& member : group->getMembers()) {
            const WqUserPointer known = appContext()->getPersonByID(member->getId());
            // The contact's own record is preferred to the one in the member list.
            result << (known ? known : member);
        }
    } else if (type == SessionType::Person) {
        WqUserPointer other = appContext()->getPersonByID(id);
        // A stranger gets a record made up from the id and the name that entry() finds, so the
        // conversation still lists both sides.
        if (!other) {
            other = WqUserPointer::create();
            other->setId(id);
            other->setName(entry()->getName());
        }
        result = {other, appContext()->getMySelfInfo()};
        // Drops null pointers, such as the user's own record when there is none. A group that
        // isn't found leaves the list empty.
        result.removeAll({});
    }
    return result;
}

// The name within the group wins; the one carried by the message serves only for senders the
// context doesn't know.
QString senderNameOf(const QString& senderId, const QString& nameInMessage, const QString& groupId)
{
    const WqUserPointer person = appContext()->getPersonInGroup(senderId, groupId);
    return person ? person->getDisplayName() : nameInMessage;
}

bool tellsItsSender(int msgType)
{
    return msgType == MsgKind::Notice || msgType == MsgKind::Withdrawn;
}

QString summaryOf(int msgType, const QString& content)
{
    constexpr int LONGEST = 300; // More than a row or a notice has room for.
    // The content of these says no more than this, in the sender's language.
    static const QMap<int, QString> kinds{{MsgKind::Picture, "[Picture]"},
                                          {MsgKind::File, "[File]"},
                                          {MsgKind::Card, "[Share Card]"},
                                          {MsgKind::Merged, "[chat record]"},
                                          {MsgKind::Encrypted, "[Encrypted Message]"}};
    // Cut before simplifying, so a very long message isn't processed as a whole.
    const QString text = content.left(LONGEST).simplified();
    // What a user typed is never translated: a text reading "[File]" stays as it is.
    if (msgType == MsgKind::Text || msgType == MsgKind::Mention) {
        return text;
    }
    // Content reading "[whiteboard]" is kept for any other kind. Otherwise a picture becomes
    // "[Picture]" whatever it contains, and a kind outside the table keeps its content, which
    // translate() returns unchanged if it has no translation.
    const QString kind = text == "[whiteboard]" ? text : kinds.value(msgType, text);
    return QCoreApplication::translate("MessageSummary", kind.toUtf8().constData());
}

// Returns plain text, which contentOf() escapes for HTML. No group is passed on to senderNameOf()
// here.
QString withdrawalNotice(const QString& senderId, const QString& nameInMessage)
{
    const bool isOwn = senderId == appContext()->currentUserID();
    return QCoreApplication::translate("ChatMsgListModel", "%1 withdraw a message")
        .arg(isOwn ? QCoreApplication::translate("ChatMsgListModel", "You")
                   : isolated(senderNameOf(senderId, nameInMessage)));
}
