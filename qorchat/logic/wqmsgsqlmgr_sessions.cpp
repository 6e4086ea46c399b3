// The session list: a row for each conversation, with its unread count. Its last message is read when it is asked for.

#include "logic/wqmsgsqlmgr.h"

#include <algorithm>

// Makes sure that there is a row to update. One that exists already is no error and keeps its
// count.
bool WqMsgSqlMgr::ensureLastMsg(const QString& sessionId)
{
    return !sessionId.isEmpty() &&
           write("insert or ignore into lastmsg (SessionId, UnReadCount) values (?, 0)", {sessionId});
}

// The row is made first, because an update of a missing row changes nothing. Each step runs only
// if the one before it succeeded, and the transaction holds them together.
bool WqMsgSqlMgr::updateLastMsg(const LastMsgData& data)
{
    return inTransaction([&] {
        return ensureLastMsg(data.sessionId) &&
               write("update lastmsg set UnReadCount=? where SessionId=?", {data.unReadCount, data.sessionId}) &&
               (data.unReadCount != 0 || write("delete from unreadmsg where SessionId=?", {data.sessionId}));
    });
}

bool WqMsgSqlMgr::delLastMsg(const QString& sessionId)
{
    // An empty id is refused before a transaction begins. The messages themselves stay in chatmsg.
    return !sessionId.isEmpty() && inTransaction([&] {
        return write("delete from lastmsg where SessionId=?", {sessionId}) &&
               write("delete from unreadmsg where SessionId=?", {sessionId});
    });
}

// Replaces the stored count by the number of unreadmsg rows. The id is bound twice, once for the
// inner query and once for the row; a conversation without a row in lastmsg isn't given one.
bool WqMsgSqlMgr::recount(const QString& sessionId)
{
    return write("update lastmsg set UnReadCount=(select count(*) from unreadmsg where SessionId=?) where SessionId=?",
                 {sessionId, sessionId});
}

/// Without a session id, the newest of all messages that the service has numbered.
ChatMsgData WqMsgSqlMgr::getLastMsg(const LastMsgData& data)
{
    const QString newest = " order by MsgTime desc, Id desc limit 1";
    ChatMsgData msg = data.sessionId.isEmpty() ? select("where MsgSeq <> 0" + newest).value(0)
                                               : select("where SessionId=?" + newest, {data.sessionId}).value(0);
    // A conversation without messages yields a default message, so the id is set here for the
    // answer to name its conversation still. The count is the one handed in, not read from the
    // table.
    msg.setSessionId(data.sessionId);
    msg.setLastMsgUnreadCount(data.unReadCount);
    return msg;
}

ChatMsgData WqMsgSqlMgr::getLastMsg(const QString& sessionId)
{
    // This overload looks the count up; without a row it is 0.
    QSqlQuery row = run("select UnReadCount from lastmsg where SessionId=?", {sessionId});
    return getLastMsg(LastMsgData{sessionId, row.next() ? row.value(0).toInt() : 0});
}

void WqMsgSqlMgr::slot_addLastMsg(const LastMsgData& data, const QString& taskId)
{
    // The answer carries the count that was asked for even if the write failed, so isDone has to
    // tell the two apart.
    const bool isDone = updateLastMsg(data);
    emit sig_onAddLastMsg(getLastMsg(data), taskId, isDone);
}

void WqMsgSqlMgr::slot_delLastMsg(const QString& sessionId, const QString& taskId)
{
    emit sig_onDelLastMsg(sessionId, taskId, delLastMsg(sessionId));
}

void WqMsgSqlMgr::slot_updateLastMsg(const LastMsgData& data, const QString& taskId)
{
    emit sig_onUpdateLastMsgS(data, taskId, updateLastMsg(data));
}

void WqMsgSqlMgr::slot_updateLastMsgList(const QList<LastMsgData>& dataList, const QString& taskId)
{
    QList<QVariantList> rows;
    for (const LastMsgData& data : dataList) {
        // The values follow the question marks: count first, then id.
        rows.append({data.unReadCount, data.sessionId});
    }
    // An empty list counts as not done. Unlike updateLastMsg, this neither creates rows nor
    // touches unreadmsg.
    const bool isDone = !rows.isEmpty() && inTransaction([&] {
        return writeAll("update lastmsg set UnReadCount=? where SessionId=?", rows);
    });
    emit sig_onUpdateLastMsgList(dataList, taskId, isDone);
}

void WqMsgSqlMgr::slot_getLastMsg(const LastMsgData& data, const QString& taskId)
{
    if (!data.sessionId.isEmpty()) {
        // The given count matters only for a new row, where -1 becomes 0. An existing row keeps
        // its own, and the answer below reads the stored count, not the given one.
        write("insert or ignore into lastmsg (SessionId, UnReadCount) values (?, ?)",
              {data.sessionId, std::max(0, data.unReadCount)});
    }
    emit sig_onGetLastMsg(getLastMsg(data.sessionId), taskId, 1);
}

void WqMsgSqlMgr::slot_getLastMsgList(const QString& taskId)
{
    QList<ChatMsgData> messages;
    for (QSqlQuery row = run("select SessionId, UnReadCount from lastmsg"); row.next();) {
        // The count comes from the row at hand, which spares a second look into lastmsg; the
        // message takes one query for each conversation.
        messages.append(getLastMsg(LastMsgData{row.value(0).toString(), row.value(1).toInt()}));
    }
    emit sig_onGetLastMsgList(messages, taskId);
}

void WqMsgSqlMgr::slot_getSessionLastMsgList(const QStringList& sessionIdList, const QString& taskId)
{
    QList<ChatMsgData> messages;
    for (const QString& sessionId : sessionIdList) {
        // One message for each id, in the order of the ids, even where a conversation has none.
        // The unread counts aren't looked up here.
        messages.append(getLastMsg(LastMsgData{sessionId}));
    }
    emit sig_onGetSessionLastMsgList(messages, sessionIdList, taskId);
}

void WqMsgSqlMgr::slot_getAllLastMsg(const QString& taskId)
{
    emit sig_onGetAllLastMsg(getLastMsg(LastMsgData()), taskId);
}
