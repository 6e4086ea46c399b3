#pragma once

#include "dataDef/wqaddressbook.h"

/// The person or group at the other end of a conversation.
struct ChatPeer
{
    /// Told by the session id, so it is known also for somebody whom the directory hasn't loaded.
    static ChatPeer of(const QString& sessionId);

    QString sessionId() const;
    /// A fresh entry with the name to show and the picture's path. Both are empty until somebody unknown was fetched.
    WqAddressBookPtr entry() const;
    /// The other person and the user, or the members of the group, as far as they are known.
    QList<WqAddressBookPtr> people() const;

    QString id;
    int type = -1; ///< A SessionType.
};

/// The name under which the user or the group knows a message's sender, else the one that came with the message.
QString senderNameOf(const QString& senderId, const QString& nameInMessage, const QString& groupId = {});
/// Whether the text is a sentence about the sender, such as "Anna left the group": he isn't named before it.
bool tellsItsSender(int msgType);
/// A message in one line of plain text. What stands for a picture, a file or a card is translated.
QString summaryOf(int msgType, const QString& content);
/// "You withdraw a message", as plain text.
QString withdrawalNotice(const QString& senderId, const QString& nameInMessage);
