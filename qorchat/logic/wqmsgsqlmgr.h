#pragma once

#include "dataDef/chatmsgquery.h"
#include "dataDef/lastmsgdata.h"
#include "dataDef/msgdelivery.h"
#include "logic/sqlstore.h"

#include <optional>
#include <QSet>
#include <QThreadPool>

/// Stores the chat messages and the session list. WqSqlMgr is its front, and tells what the signals mean.
///
/// Beside the messages it keeps, and writes in one transaction with them: which of them are unread, which the user has
/// deleted, when opened ones burn, and for each room the number up to which all was taken from the service, and the
/// one up to which it was read, until the service has confirmed that.
class WqMsgSqlMgr : public SqlStore
{
    Q_OBJECT

public:
    WqMsgSqlMgr();
    ~WqMsgSqlMgr() override;

    // Not used by the client itself.
    /// -1 when the file can't be read. For the store's thread.
    int getCountBySessionId(const QString& sessionId);

signals:
    void sig_createAndOpenTable(QString fileName);
    void sig_closeDb();

    // Messages.
    void sig_addDataList(QString sessionId, QList<ChatMsgData> chatmsgList, QString taskId = {});
    void sig_onAddDataList(QString sessionId, QList<ChatMsgData> chatmsgList, QString taskId, int retCode);
    void sig_delDataByMsgId(QString sessionId, QString msgId, QString taskId = {});
    void sig_onDelDataByMsgId(QString sessionId, QString msgId, QString taskId, int retCode);
    void sig_delDataBySessionId(QString sessionId, QString taskId = {});
    void sig_onDelDataBySessionId(QString sessionId, QString taskId, int retCode);
    void sig_delAllData(QString taskId = {});
    void sig_onDelAllData(QString taskId, int retCode);
    void sig_updateData(QString sessionId, ChatMsgData chatmsg, QString taskId = {});
    void sig_updateWithdrawData(QString sessionId, ChatMsgData chatmsg, QString taskId = {});
    void sig_updateLocalPath(QString sessionId, ChatMsgData chatmsg, QString taskId = {});
    void sig_onUpdateData(QString sessionId, ChatMsgData chatmsg, QString taskId, int retCode);
    void sig_updateReadStatus(QString sessionId, QString msgId, int nStatus, QString taskId = {});
    void sig_onUpdateReadStatus(QString sessionId, QString msgId, int nStatus, QString taskId, int retCode);
    void sig_getDataList(ChatMsgQuery query, QString taskId = {});
    void sig_onGetDataList(QList<ChatMsgData> dataList, ChatMsgQuery query, QString taskId);
    void sig_getHistoryDataList(ChatMsgQuery query, QString taskId = {});
    void sig_onGetHistoryDataList(QList<ChatMsgData> dataList, ChatMsgQuery query, QString taskId);
    void sig_getPictureDataList(ChatMsgQuery query, QString taskId = {});
    void sig_onGetPictureDataList(QList<ChatMsgData> dataList, ChatMsgQuery query, QString taskId);
    void sig_getSessionGroupList(QString taskId = {});
    void sig_onGetSessionGroupList(QStringList strList, QString taskId);
    void sig_getSessionLastMsgList(QStringList sessionIdList, QString taskId = {});
    void sig_onGetSessionLastMsgList(QList<ChatMsgData> dataList, QStringList sessionIdList, QString taskId);
    void sig_getAllLastMsg(QString taskId = {});
    void sig_onGetAllLastMsg(ChatMsgData data, QString taskId);
    void sig_takeDelivery(MsgDelivery delivery);
    void sig_onTakeDelivery(MsgDelivery delivery, MsgIntake intake);
    void sig_takeConfirmation(QString sessionId, qlonglong number);
    void sig_addBurning(BurningMsg burning);
    void sig_onBurning(BurningMsg burning);

    // The session list.
    void sig_addLastMsg(LastMsgData data, QString taskId = {});
    void sig_onAddLastMsg(ChatMsgData data, QString taskId, int retCode);
    void sig_delLastMsg(QString sessionId, QString taskId = {});
    void sig_onDelLastMsg(QString sessionId, QString taskId, int retCode);
    void sig_updateLastMsg(LastMsgData data, QString taskId = {});
    void sig_onUpdateLastMsgS(LastMsgData data, QString taskId, int retCode);
    void sig_updateLastMsgList(QList<LastMsgData> dataList, QString taskId = {});
    void sig_onUpdateLastMsgList(QList<LastMsgData> dataList, QString taskId, int retCode);
    void sig_getLastMsg(LastMsgData data, QString taskId = {});
    void sig_onGetLastMsg(ChatMsgData data, QString taskId, int retCode);
    void sig_getLastMsgList(QString taskId = {});
    void sig_onGetLastMsgList(QList<ChatMsgData> dataList, QString taskId);
    void sig_onUpdateLastMsgD(ChatMsgData data, QString taskId, int retCode);

private:
    /// What one delivery has done so far.
    struct Taking;

    void initConnections();

    // The requests.
    void slot_createAndOpenTable(const QString& filepath);
    void slot_closeDb();
    void slot_addDataList(const QString& sessionId, const QList<ChatMsgData>& chatmsgList, const QString& taskId);
    void slot_delDataByMsgId(const QString& sessionId, const QString& msgId, const QString& taskId);
    void slot_delDataBySessionId(const QString& sessionId, const QString& taskId);
    void slot_delAllData(const QString& taskId);
    void slot_updateData(const QString& sessionId, const ChatMsgData& chatmsg, const QString& taskId);
    void slot_updateWithdrawData(const QString& sessionId, const ChatMsgData& chatmsg, const QString& taskId);
    void slot_updateLocalPath(const QString& sessionId, const ChatMsgData& chatmsg, const QString& taskId);
    void slot_updateReadStatus(const QString& sessionId, const QString& msgId, int nStatus, const QString& taskId);
    void slot_getDataList(const ChatMsgQuery& query, const QString& taskId);
    void slot_getHistoryDataList(const ChatMsgQuery& query, const QString& taskId);
    void slot_getPictureDataList(const ChatMsgQuery& query, const QString& taskId);
    void slot_getSessionGroupList(const QString& taskId);
    void slot_getSessionLastMsgList(const QStringList& sessionIdList, const QString& taskId);
    void slot_getAllLastMsg(const QString& taskId);
    void slot_takeDelivery(const MsgDelivery& delivery);
    void slot_takeConfirmation(const QString& sessionId, qlonglong number);
    void slot_addBurning(const BurningMsg& burning);
    void slot_addLastMsg(const LastMsgData& data, const QString& taskId);
    void slot_delLastMsg(const QString& sessionId, const QString& taskId);
    void slot_updateLastMsg(const LastMsgData& data, const QString& taskId);
    void slot_updateLastMsgList(const QList<LastMsgData>& dataList, const QString& taskId);
    void slot_getLastMsg(const LastMsgData& data, const QString& taskId);
    void slot_getLastMsgList(const QString& taskId);

    // Opening.
    void transferLastMsgTable();
    void reviseMsgSendState();
    void putInSight(ChatMsgData& failed);

    // Writing messages.
    enum class Inserted { Yes, No, Failed };
    /// No for an id that is stored or was deleted, and for a message that isn't to be kept.
    Inserted insert(const ChatMsgData& msg);
    /// Deletes the messages that the condition selects, for good.
    bool deleteWhere(const QString& condition, const QVariantList& values);
    /// The files of those that burn, as long as nobody has changed them and no stored message names them.
    void deleteBurntFiles(const QList<ChatMsgData>& messages);
    bool updateData(const ChatMsgData& msg);
    bool updateWithdrawData(const ChatMsgData& msg);
    void answerUpdate(const QString& sessionId, const ChatMsgData& given, const QString& taskId, bool isDone);

    // Reading messages.
    QList<ChatMsgData> select(const QString& rest, const QVariantList& values = {});
    /// One page of those messages of the query's conversation that the conditions select.
    QList<ChatMsgData> page(const ChatMsgQuery& query, QString conditions, QVariantList values);
    QList<ChatMsgData> getHistoryDataList(const ChatMsgQuery& query);
    /// Empty when it isn't stored.
    ChatMsgData getChatMsg(const QString& msgId);

    // The session list.
    /// Makes the row if there is none.
    bool updateLastMsg(const LastMsgData& data);
    bool ensureLastMsg(const QString& sessionId);
    bool delLastMsg(const QString& sessionId);
    /// Sets the conversation's count from its unread messages.
    bool recount(const QString& sessionId);
    ChatMsgData getLastMsg(const LastMsgData& data);
    /// With the stored count.
    ChatMsgData getLastMsg(const QString& sessionId);

    // Deliveries.
    bool takeMessage(const ChatMsgData& msg, Taking& taking);
    bool takeKnownMessage(const ChatMsgData& msg, Taking& taking);
    bool placeFailed(Taking& taking);
    bool keepFailedLast(const QString& sessionId, qint64 since, Taking& taking);
    /// Of the messages that have left.
    qint64 newestTime(const QString& sessionId);
    bool takeReadNumbers(Taking& taking);
    bool oweConfirmation(Taking& taking);
    bool recallConfirmations(Taking& taking);
    bool fallBackMarks(const MsgDelivery& delivery);
    bool moveMarks(Taking& taking);
    std::optional<qint64> markOf(const QString& sessionId);
    bool setMark(const QString& sessionId, qint64 number);

    QThreadPool m_fileDeletion; ///< A large file takes its time, for which no message waits.
};
