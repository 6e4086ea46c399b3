/*
 * Lets a test read a conversation from both sides, as the client has stored it and as the service
 * holds it. The store answers by a signal, so stored asks and waits, and newest builds on it.
 * unread and waitForChat look at the client's state in memory, and served copies a room out of the
 * service.
 */
#pragma once

#include "chat.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "localservice.h"
#include "logic/wqmsgctrl.h"
#include "support/waiting.h"

#include <algorithm>
#include <optional>

inline constexpr char WITH_BEN[] = "u-annau-ben";

/// A conversation as the client's store holds it, oldest first.
inline QList<ChatMsgData> stored(const QString& sessionId = WITH_BEN)
{
    QObject ears;
    std::optional<QList<ChatMsgData>> page;
    const QString taskId = WqMsgCtrl::newTaskId();
    QObject::connect(WqMsgCtrl::Instance(), &WqMsgCtrl::sig_onGetDataList, &ears,
                     [&](const QList<ChatMsgData>& list, const ChatMsgQuery&, const QString& id) {
                         // Other requests are answered by the same signal; the task id picks out
                         // the answer to this one.
                         if (id == taskId) {
                             page = list;
                         }
                     });
    ChatMsgQuery query;
    query.sessionId = sessionId;
    emit WqMsgCtrl::Instance()->sig_getDataList(query, taskId);
    waitFor([&] { return page.has_value(); });
    // A wait that ran out gives an empty list. The page comes newest first, hence the reversal.
    QList<ChatMsgData> messages = page.value_or(QList<ChatMsgData>());
    std::reverse(messages.begin(), messages.end());
    return messages;
}

inline ChatMsgData newest(const QString& sessionId = WITH_BEN)
{
    const QList<ChatMsgData> messages = stored(sessionId);
    // In an empty conversation the index is -1, for which value() gives a default message.
    return messages.value(messages.size() - 1);
}

inline int unread(const QString& sessionId = WITH_BEN)
{
    // The context must know the room already.
    return appContext()->getRoomPtrByID(sessionId)->getUnReadCount();
}

/// Whether the first offline batch has been stored, and the seeded groups are known.
inline bool waitForChat()
{
    return waitFor([] { return WqMsgCtrl::Instance()->getLastMsgTime() > 0 && appContext()->haveGroup("g-redesign"); });
}

/// The room as the service holds it.
inline Chat::Room served(LocalService& service, const std::string& roomId = WITH_BEN)
{
    Chat::Room room;
    // Copied inside run, so that the caller can read it at leisure while the service goes on
    // changing its own.
    service.run([&](State& state) { room = *state.part<Chat>().room(state, roomId, "u-anna", "t-harbour"); });
    return room;
}
