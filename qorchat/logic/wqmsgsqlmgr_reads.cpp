// Pages of messages.

#include "dataDef/chatkinds.h"
#include "logic/wqmsgsqlmgr.h"

#include <algorithm>

namespace {

// 24 * 60 * 60 * 1000: the span that getHistoryDataList adds to dayStart.
constexpr qint64 DAY_MS = 86'400'000;

// Reads the columns by position, not by name: column 0 is skipped, and the setters take columns 1
// to 20 in the order they stand here. As select asks for "*", this order has to match that of the
// table's columns. A column put in between, or two setters swapped, would shift values into the
// wrong fields with no error.
ChatMsgData messageOf(const QSqlQuery& row)
{
    ChatMsgData msg;
    int column = 0;
    const auto next = [&] { return row.value(++column); };
    msg.setSessionId(next().toString());
    msg.setSessionType(next().toInt());
    msg.setSenderId(next().toString());
    msg.setSenderName(next().toString());
    msg.setSenderHeadUrl(next().toString());
    msg.setReceiverId(next().toString());
    msg.setMsgSeq(next().toLongLong());
    msg.setMsgId(next().toString());
    msg.setMsgType(next().toInt());
    msg.setMsgTime(next().toString());
    msg.setMsgContent(next().toString());
    msg.setUserData(next().toString());
    msg.setFileUuid(next().toString());
    msg.setFileName(next().toString());
    // The size goes through text to an unsigned 64-bit number; a text that is no number gives 0.
    msg.setFileSize(next().toString().toULongLong());
    msg.setFilePreviewUrl(next().toString());
    msg.setFileDownloadUrl(next().toString());
    msg.setFileLocalPath(next().toString());
    msg.setReadStatus(next().toInt());
    msg.setIsSuccess(next().toInt());
    return msg;
}

} // namespace

// The rest becomes part of the SQL as it stands, so what users type has to come through the
// values, which fill the question marks in order.
QList<ChatMsgData> WqMsgSqlMgr::select(const QString& rest, const QVariantList& values)
{
    QList<ChatMsgData> messages;
    QSqlQuery row = run("select * from chatmsg " + rest, values);
    while (row.next()) {
        messages.append(messageOf(row));
    }
    // When readsAgain says so, the rows gathered so far are dropped and the whole query is run
    // anew, so a list cut short isn't joined to a second one.
    return readsAgain(row) ? select(rest, values) : messages;
}

ChatMsgData WqMsgSqlMgr::getChatMsg(const QString& msgId)
{
    // Without a match the list is empty, and value(0) gives a default message instead of failing.
    return select("where MsgId=?", {msgId}).value(0);
}

int WqMsgSqlMgr::getCountBySessionId(const QString& sessionId)
{
    QSqlQuery count = run("select count(*) from chatmsg where SessionId=?", {sessionId});
    // A count gives a row even when nothing matches, so 0 means no messages, and -1 that the query
    // gave no answer.
    return count.next() ? count.value(0).toInt() : -1;
}

/// Pages are cut where they are sorted, by time: a message that was stored late stands among those of its time.
QList<ChatMsgData> WqMsgSqlMgr::page(const ChatMsgQuery& query, QString conditions, QVariantList values)
{
    // Without a session there is no anchor, order or limit: every message that meets the
    // conditions is returned. The "1" lets conditions that begin with " and " follow.
    if (query.sessionId.isEmpty()) {
        return select("where 1" + conditions, values);
    }
    bool goesForward = false;
    if (!query.msgId.isEmpty()) {
        QSqlQuery anchor = run("select MsgTime, Id from chatmsg where MsgId=?", {query.msgId});
        if (anchor.next()) {
            // Id decides between messages of the same time. With (100, 1), (100, 2) and (200, 3)
            // stored and the second as anchor, going back finds only the first, while going
            // forward finds the second and the third: the anchor itself is part of a forward page.
            conditions += query.direction < 0 ? " and (MsgTime, Id) < (?, ?)" : " and (MsgTime, Id) >= (?, ?)";
            values << anchor.value(0) << anchor.value(1);
            goesForward = query.direction > 0;
        } else if (query.direction < 0) {
            // Nothing can be older than an unknown anchor. In the other directions an unknown
            // anchor is passed over, and the newest page is returned.
            return {};
        }
    }
    // Values are bound by position. The session's question mark stands before those of the
    // conditions and the limit's after them, hence one goes to the front and the other to the end.
    values.prepend(query.sessionId);
    // A page holds up to one message more than the count: 20 asks for 21. The sum is made in 64
    // bits so that the largest int can't overflow, and -1 means no limit to SQLite.
    values.append(query.count < 0 ? -1 : qint64(query.count) + 1);
    const char* order = goesForward ? " order by MsgTime, Id" : " order by MsgTime desc, Id desc";
    QList<ChatMsgData> messages = select("where SessionId=?" + conditions + order + " limit ?", values);
    if (goesForward) {
        // A forward page is read oldest first, so that the limit keeps the messages next to the
        // anchor. Turned round, it is newest first like the other pages of a session.
        std::reverse(messages.begin(), messages.end());
    }
    return messages;
}

QList<ChatMsgData> WqMsgSqlMgr::getHistoryDataList(const ChatMsgQuery& query)
{
    // The order gives the numbers that arrive in queryType: 0 to 3. Each entry of the map below
    // needs exactly two kinds, to fill "MsgType in (?, ?)".
    enum QueryType { All, Texts, Files, Pictures };
    static const QMap<int, QVariantList> kinds{
        {Texts, {MsgKind::Text, MsgKind::Mention}},
        {Files, {MsgKind::File, MsgKind::OtherFile}},
        {Pictures, {MsgKind::Video, MsgKind::Picture}},
    };
    QString conditions;
    QVariantList values;
    // Adds a condition together with its values, so that question marks and values stay in step.
    const auto require = [&](const char* condition, const QVariantList& bound) {
        conditions += QStringLiteral(" and ") + condition;
        values += bound;
    };
    if (kinds.contains(query.queryType)) {
        require("MsgType in (?, ?)", kinds.value(query.queryType));
    } else if (query.queryType != All) {
        return {};
    }
    const bool listsFiles = query.queryType == Files || query.queryType == Pictures;
    if (!query.searchText.isEmpty()) {
        // LIKE refuses long texts.
        require(listsFiles ? "instr(lower(FileName), lower(?))" : "instr(lower(MsgContent), lower(?))",
                {query.searchText});
    }
    if (!listsFiles && !query.senderId.isEmpty()) {
        require("SenderId=?", {query.senderId});
    }
    // The day's end is excluded, so a message at midnight belongs to one day only. From 1000, the
    // range runs up to but not including 86401000. -1 stands for no day.
    if (!listsFiles && query.dayStart != -1) {
        require("MsgTime >= ? and MsgTime < ?",
                {QString::number(query.dayStart), QString::number(query.dayStart + DAY_MS)});
    }
    require("not instr(UserData, ?)", {BURN_MARK});
    return page(query, conditions, values);
}

void WqMsgSqlMgr::slot_getDataList(const ChatMsgQuery& query, const QString& taskId)
{
    // No conditions are added, so messages with the burn mark are included here, unlike in the
    // history.
    emit sig_onGetDataList(page(query, {}, {}), query, taskId);
}

void WqMsgSqlMgr::slot_getHistoryDataList(const ChatMsgQuery& query, const QString& taskId)
{
    emit sig_onGetHistoryDataList(getHistoryDataList(query), query, taskId);
}

/// Of the pictures that burn, only the one that the user has opened.
void WqMsgSqlMgr::slot_getPictureDataList(const ChatMsgQuery& query, const QString& taskId)
{
    // Here queryType is compared with MsgType itself, not read as one of the history's query
    // types. Count and direction play no part: all matches come, oldest first.
    emit sig_onGetPictureDataList(
        select("where SessionId=? and MsgType=? and (MsgId=? or not instr(UserData, ?)) order by MsgTime, Id",
               {query.sessionId, query.queryType, query.msgId, BURN_MARK}),
        query, taskId);
}

void WqMsgSqlMgr::slot_getSessionGroupList(const QString& taskId)
{
    QStringList ids;
    for (QSqlQuery row = run("select distinct SessionId from chatmsg"); row.next();) {
        ids.append(row.value(0).toString());
    }
    emit sig_onGetSessionGroupList(ids, taskId);
}
