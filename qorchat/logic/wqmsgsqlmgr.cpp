// The message file, and what writes messages into it.

#include "logic/wqmsgsqlmgr.h"

#include "dataDef/chatkinds.h"
#include "logic/msgpaths.h"

#include <algorithm>

namespace {

const QString IS_SENDING = "isSuccess=" + QString::number(SendState::Sending);

const QStringList SCHEMA{
    "pragma journal_mode=WAL",
    "pragma synchronous=NORMAL",
    "pragma secure_delete=ON",
    "create table if not exists chatmsg(Id INTEGER PRIMARY KEY AUTOINCREMENT,SessionId VARCHAR(40),"
    "SessionType INTEGER,SenderId VARCHAR(40),SenderName TEXT,SenderHeadUrl TEXT,ReceiverId VARCHAR(40),"
    "MsgSeq INTEGER,MsgId VARCHAR(512) NOT NULL UNIQUE,MsgType INTEGER,MsgTime VARCHAR(40),MsgContent TEXT,"
    "UserData TEXT,FileUuid TEXT,FileName TEXT,FileSize TEXT,FilePreviewUrl TEXT,FileDownloadUrl TEXT,"
    "FileLocalPath TEXT,ReadStatus INTEGER DEFAULT (0),isSuccess INTEGER)",
    "CREATE INDEX if not exists SessionIdIndex ON chatmsg(SessionId)",
    "create index if not exists SessionTimeIndex on chatmsg(SessionId, MsgTime)",
    "create index if not exists SendingIndex on chatmsg(isSuccess) where " + IS_SENDING,
    "create index if not exists LocalPathIndex on chatmsg(FileLocalPath) where FileLocalPath<>''",
    "create table if not exists lastmsg(Id INTEGER PRIMARY KEY AUTOINCREMENT,SessionId VARCHAR(512) NOT NULL UNIQUE,"
    "UnReadCount INTEGER)",
    "create table if not exists unreadmsg(MsgId TEXT PRIMARY KEY,SessionId TEXT,MsgSeq INTEGER)",
    "create index if not exists UnreadIndex on unreadmsg(SessionId, MsgSeq)",
    "create table if not exists deletedmsg(MsgId TEXT PRIMARY KEY) without rowid",
    "create table if not exists burningmsg(MsgId TEXT PRIMARY KEY,SessionId TEXT,Due INTEGER)",
    "create table if not exists roommark(SessionId TEXT PRIMARY KEY,TakenSeq INTEGER)",
    "create table if not exists readmark(SessionId TEXT PRIMARY KEY,MsgTime INTEGER,MsgSeq INTEGER)",
};

} // namespace

WqMsgSqlMgr::WqMsgSqlMgr()
    : SqlStore("both")
{
    initConnections();
}

WqMsgSqlMgr::~WqMsgSqlMgr()
{
    stop();
}

void WqMsgSqlMgr::initConnections()
{
#define REQUEST(name) connect(this, &WqMsgSqlMgr::sig_##name, this, &WqMsgSqlMgr::slot_##name)
    REQUEST(createAndOpenTable);
    REQUEST(closeDb);
    REQUEST(addDataList);
    REQUEST(delDataByMsgId);
    REQUEST(delDataBySessionId);
    REQUEST(delAllData);
    REQUEST(updateData);
    REQUEST(updateWithdrawData);
    REQUEST(updateLocalPath);
    REQUEST(updateReadStatus);
    REQUEST(getDataList);
    REQUEST(getHistoryDataList);
    REQUEST(getPictureDataList);
    REQUEST(getSessionGroupList);
    REQUEST(getSessionLastMsgList);
    REQUEST(getAllLastMsg);
    REQUEST(takeDelivery);
    REQUEST(takeConfirmation);
    REQUEST(addBurning);
    REQUEST(addLastMsg);
    REQUEST(delLastMsg);
    REQUEST(updateLastMsg);
    REQUEST(updateLastMsgList);
    REQUEST(getLastMsg);
    REQUEST(getLastMsgList);
#undef REQUEST
}

void WqMsgSqlMgr::slot_createAndOpenTable(const QString& filepath)
{
    if (!open(filepath, SCHEMA, Damaged::Keep)) {
        return;
    }
    transferLastMsgTable();
    reviseMsgSendState();
    for (QSqlQuery row = run("select SessionId, MsgId, Due from burningmsg"); row.next();) {
        emit sig_onBurning({row.value(0).toString(), row.value(1).toString(), row.value(2).toLongLong()});
    }
}

/// The session list of an earlier layout of the file.
void WqMsgSqlMgr::transferLastMsgTable()
{
    if (!run("select 1 from sqlite_master where name='LastHistoryRecord'").next()) {
        return;
    }
    inTransaction([this] {
        return write("insert or ignore into lastmsg (SessionId, UnReadCount) "
                     "select msgItemKey, msgUnReadCount from LastHistoryRecord") &&
               write("drop table LastHistoryRecord");
    });
}

/// What was under way when the program ended has failed.
void WqMsgSqlMgr::reviseMsgSendState()
{
    // In the statement itself, else the index of these messages isn't used.
    for (ChatMsgData msg : select("where " + IS_SENDING)) {
        msg.setIsSuccess(SendState::Failed);
        putInSight(msg);
        updateData(msg);
    }
}

/// Below whatever others have written meanwhile.
void WqMsgSqlMgr::putInSight(ChatMsgData& failed)
{
    const qint64 newest = newestTime(failed.getSessionId());
    if (failed.getMsgTime().toLongLong() <= newest) {
        failed.setMsgTime(QString::number(newest + 1));
    }
}

void WqMsgSqlMgr::slot_closeDb()
{
    m_fileDeletion.waitForDone();
    close();
}

WqMsgSqlMgr::Inserted WqMsgSqlMgr::insert(const ChatMsgData& msg)
{
    if (msg.getUserData().contains("sMsgType")) {
        return Inserted::No;
    }
    const QSqlQuery query =
        run("insert or ignore into chatmsg (SessionId,SessionType,SenderId,SenderName,SenderHeadUrl,ReceiverId,MsgSeq,"
            "MsgId,MsgType,MsgTime,MsgContent,UserData,FileUuid,FileName,FileSize,FilePreviewUrl,FileDownloadUrl,"
            "FileLocalPath,ReadStatus,isSuccess) select ?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,? "
            "where not exists (select 1 from deletedmsg where MsgId=?)",
            {msg.getSessionId(),      msg.getSessionType(),     msg.getSenderId(),
             msg.getSenderName(),     msg.getSenderHeadUrl(),   msg.getReceiverId(),
             msg.getMsgSeq(),         msg.getMsgId(),           msg.getMsgType(),
             msg.getMsgTime(),        msg.getMsgContent(),      msg.getUserData(),
             msg.getFileUuid(),       msg.getFileName(),        QString::number(msg.getFileSize()),
             msg.getFilePreviewUrl(), msg.getFileDownloadUrl(), msg.getFileLocalPath(),
             msg.getReadStatus(),     msg.getIsSuccess(),       msg.getMsgId()});
    if (!query.isActive()) {
        return Inserted::Failed;
    }
    return query.numRowsAffected() > 0 ? Inserted::Yes : Inserted::No;
}

void WqMsgSqlMgr::slot_addDataList(const QString& sessionId, const QList<ChatMsgData>& chatmsgList,
                                   const QString& taskId)
{
    QList<ChatMsgData> added;
    const auto add = [&](const ChatMsgData& msg) {
        const Inserted inserted = insert(msg);
        if (inserted == Inserted::Yes) {
            added.append(msg);
        }
        return inserted != Inserted::Failed;
    };
    const bool isDone = !sessionId.isEmpty() && !chatmsgList.isEmpty() && inTransaction([&] {
        added.clear();
        return std::all_of(chatmsgList.begin(), chatmsgList.end(), add) &&
               (added.isEmpty() || ensureLastMsg(sessionId));
    });
    emit sig_onAddDataList(sessionId, isDone ? added : chatmsgList, taskId, isDone);
    if (isDone && !added.isEmpty()) {
        emit sig_onAddLastMsg(getLastMsg(sessionId), taskId, 1);
    }
}

bool WqMsgSqlMgr::deleteWhere(const QString& condition, const QVariantList& values)
{
    const QList<ChatMsgData> burnt =
        select("where " + condition + " and instr(UserData, ?)", values + QVariantList{BURN_MARK});
    const QString ids = "select MsgId from chatmsg where " + condition;
    const bool isDone = inTransaction([&] {
        return write("insert or ignore into deletedmsg " + ids, values) &&
               write("delete from unreadmsg where MsgId in (" + ids + ")", values) &&
               write("delete from burningmsg where " + condition, values) &&
               write("delete from chatmsg where " + condition, values);
    });
    if (isDone && !burnt.isEmpty()) {
        deleteBurntFiles(burnt);
        write("pragma wal_checkpoint(TRUNCATE)"); // The journal holds the text, too.
    }
    return isDone;
}

/// All other files are the user's own, whatever becomes of their messages.
void WqMsgSqlMgr::deleteBurntFiles(const QList<ChatMsgData>& messages)
{
    for (const ChatMsgData& msg : messages) {
        const auto isNamed = [&] {
            return run("select 1 from chatmsg where FileLocalPath<>'' and FileLocalPath=?", {msg.getFileLocalPath()})
                .next();
        };
        if (burnsAfterReading(msg) && !isNamed()) {
            m_fileDeletion.start([msg] { deleteUntouchedFiles(msg); });
        }
    }
}

void WqMsgSqlMgr::slot_delDataByMsgId(const QString& sessionId, const QString& msgId, const QString& taskId)
{
    const bool isDone = !sessionId.isEmpty() && !msgId.isEmpty() && deleteWhere("MsgId=?", {msgId});
    emit sig_onDelDataByMsgId(sessionId, msgId, taskId, isDone);
    if (isDone) {
        recount(sessionId);
        emit sig_onUpdateLastMsgD(getLastMsg(sessionId), {}, 1);
    }
}

void WqMsgSqlMgr::slot_delDataBySessionId(const QString& sessionId, const QString& taskId)
{
    emit sig_onDelDataBySessionId(sessionId, taskId, !sessionId.isEmpty() && deleteWhere("SessionId=?", {sessionId}));
    slot_delLastMsg(sessionId, taskId);
}

void WqMsgSqlMgr::slot_delAllData(const QString& taskId)
{
    emit sig_onDelAllData(taskId, deleteWhere("1", {}));
}

/// What the service has accepted stays as it is, whatever is reported of it later.
bool WqMsgSqlMgr::updateData(const ChatMsgData& msg)
{
    return write("update chatmsg set FilePreviewUrl=?, FileDownloadUrl=?, FileUuid=?, UserData=?, isSuccess=?, "
                 "MsgSeq=?, MsgTime=? where MsgId=? and isSuccess<>?",
                 {msg.getFilePreviewUrl(), msg.getFileDownloadUrl(), msg.getFileUuid(), msg.getUserData(),
                  msg.getIsSuccess(), msg.getMsgSeq(), msg.getMsgTime(), msg.getMsgId(), SendState::Sent});
}

bool WqMsgSqlMgr::updateWithdrawData(const ChatMsgData& msg)
{
    const ChatMsgData before = getChatMsg(msg.getMsgId());
    const bool isDone = write("update chatmsg set MsgType=?, MsgContent=?, UserData=?, FileLocalPath='', isSuccess=? "
                              "where MsgId=? and SessionId=?",
                              {msg.getMsgType(), msg.getMsgContent(), msg.getUserData(), SendState::Sent,
                               msg.getMsgId(), msg.getSessionId()});
    if (isDone) {
        deleteBurntFiles({before});
    }
    return isDone;
}

void WqMsgSqlMgr::answerUpdate(const QString& sessionId, const ChatMsgData& given, const QString& taskId, bool isDone)
{
    const ChatMsgData msg = isDone ? getChatMsg(given.getMsgId()) : given;
    const bool isThere = msg.getSessionId() == sessionId;
    emit sig_onUpdateData(sessionId, isThere ? msg : ChatMsgData(), taskId, isDone);
    if (isDone && isThere) {
        emit sig_onUpdateLastMsgD(getLastMsg(sessionId), taskId, 1);
    }
}

void WqMsgSqlMgr::slot_updateData(const QString& sessionId, const ChatMsgData& chatmsg, const QString& taskId)
{
    ChatMsgData msg = chatmsg;
    if (msg.getIsSuccess() == SendState::Failed) {
        putInSight(msg);
    }
    const bool isDone = inTransaction([&] {
        return updateData(msg) &&
               write("update chatmsg set FileLocalPath=? where MsgId=?", {msg.getFileLocalPath(), msg.getMsgId()});
    });
    answerUpdate(sessionId, chatmsg, taskId, isDone);
}

void WqMsgSqlMgr::slot_updateWithdrawData(const QString& sessionId, const ChatMsgData& chatmsg, const QString& taskId)
{
    answerUpdate(sessionId, chatmsg, taskId, updateWithdrawData(chatmsg));
}

void WqMsgSqlMgr::slot_updateLocalPath(const QString& sessionId, const ChatMsgData& chatmsg, const QString& taskId)
{
    const QString path = chatmsg.getFileLocalPath();
    const bool isDone = path.isEmpty() || write("update chatmsg set FileLocalPath=? where MsgId=? and MsgType<>?",
                                                {path, chatmsg.getMsgId(), MsgKind::Withdrawn});
    if (isDone) {
        deleteBurntFiles({chatmsg}); // The message may have gone while its file was on the way.
    }
    answerUpdate(sessionId, chatmsg, taskId, isDone);
}

void WqMsgSqlMgr::slot_updateReadStatus(const QString& sessionId, const QString& msgId, int nStatus,
                                        const QString& taskId)
{
    const bool isDone = write("update chatmsg set ReadStatus=? where MsgId=?", {nStatus, msgId});
    emit sig_onUpdateReadStatus(sessionId, msgId, nStatus, taskId, isDone);
}

void WqMsgSqlMgr::slot_addBurning(const BurningMsg& burning)
{
    write("insert or ignore into burningmsg values (?,?,?)", {burning.msgId, burning.sessionId, burning.due});
}
