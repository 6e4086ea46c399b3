#pragma once

#include "dataDef/chatmsgquery.h"
#include "dataDef/lastmsgdata.h"
#include "dataDef/msgdelivery.h"
#include "dataDef/wqaddressbook.h"
#include "logic/sqlstore.h"

#include <QObject>

class WqAdbkSqlMgr;
class WqMsgSqlMgr;

/// The front of the local stores of messages and of the address book. It lives on the GUI thread: a request emitted
/// here is done on the store's thread, and its result comes back as a signal of this object.
///
/// The task id is the requester's own, and comes back with each result. The return code of a write is 1 when it
/// succeeded, else 0; reads and list saves always answer 1.
class WqSqlMgr : public QObject
{
    Q_OBJECT

public:
    /// What is opened or closed.
    enum Store { MessageStore = 0, AddressBookStore = 1 };

    /// To be called first on the GUI thread. It lives until the process ends.
    static WqSqlMgr* Instance();

signals:
    void sig_createAndOpenTable(int nType, QString fileName);
    void sig_closeDb(int nType);

    // Messages.
    void sig_addDataList(QString sessionId, QList<ChatMsgData> chatmsgList, QString taskId = newTaskId());
    /// With the messages that were new; after a failure, with all.
    void sig_onAddDataList(QString sessionId, QList<ChatMsgData> chatmsgList, QString taskId, int retCode);
    void sig_delDataByMsgId(QString sessionId, QString msgId, QString taskId = newTaskId());
    void sig_onDelDataByMsgId(QString sessionId, QString msgId, QString taskId, int retCode);
    void sig_delDataBySessionId(QString sessionId, QString taskId = newTaskId());
    void sig_onDelDataBySessionId(QString sessionId, QString taskId, int retCode);
    void sig_delAllData(QString taskId = newTaskId());
    void sig_onDelAllData(QString taskId, int retCode);
    void sig_updateData(QString sessionId, ChatMsgData chatmsg, QString taskId = newTaskId());
    void sig_updateWithdrawData(QString sessionId, ChatMsgData chatmsg, QString taskId = newTaskId());
    void sig_updateLocalPath(QString sessionId, ChatMsgData chatmsg, QString taskId = newTaskId());
    /// For all three: the message as it is stored, empty when it isn't; after a failure, the one given.
    void sig_onUpdateData(QString sessionId, ChatMsgData chatmsg, QString taskId, int retCode);
    void sig_updateReadStatus(QString sessionId, QString msgId, int nStatus, QString taskId = newTaskId());
    void sig_onUpdateReadStatus(QString sessionId, QString msgId, int nStatus, QString taskId, int retCode);
    void sig_getDataList(ChatMsgQuery query, QString taskId = newTaskId());
    void sig_onGetDataList(QList<ChatMsgData> dataList, ChatMsgQuery query, QString taskId);
    void sig_getHistoryDataList(ChatMsgQuery query, QString taskId = newTaskId());
    void sig_onGetHistoryDataList(QList<ChatMsgData> dataList, ChatMsgQuery query, QString taskId);
    void sig_getPictureDataList(ChatMsgQuery query, QString taskId = newTaskId());
    void sig_onGetPictureDataList(QList<ChatMsgData> dataList, ChatMsgQuery query, QString taskId);
    void sig_getSessionGroupList(QString taskId = newTaskId());
    void sig_onGetSessionGroupList(QStringList strList, QString taskId);
    void sig_getSessionLastMsgList(QStringList sessionIdList, QString taskId = newTaskId());
    void sig_onGetSessionLastMsgList(QList<ChatMsgData> dataList, QStringList sessionIdList, QString taskId);
    void sig_getAllLastMsg(QString taskId = newTaskId());
    void sig_onGetAllLastMsg(ChatMsgData data, QString taskId);
    void sig_takeDelivery(MsgDelivery delivery);
    void sig_onTakeDelivery(MsgDelivery delivery, MsgIntake intake);
    /// The service knows that the room is read up to this number.
    void sig_takeConfirmation(QString sessionId, qlonglong number);
    void sig_addBurning(BurningMsg burning);
    /// For each one that is stored, when the file is opened.
    void sig_onBurning(BurningMsg burning);
    /// The message file can't be written: what comes is kept in memory until it can be. Once for each opening.
    void sig_onStoreFailed();
    /// The message file was damaged. It has this path now, and the store begins anew.
    void sig_onStoreReplaced(QString keptAs);

    // The session list.
    void sig_addLastMsg(LastMsgData data, QString taskId = newTaskId());
    void sig_onAddLastMsg(ChatMsgData data, QString taskId, int retCode);
    void sig_delLastMsg(QString sessionId, QString taskId = newTaskId());
    void sig_onDelLastMsg(QString sessionId, QString taskId, int retCode);
    void sig_updateLastMsg(LastMsgData data, QString taskId = newTaskId());
    void sig_onUpdateLastMsgS(LastMsgData data, QString taskId, int retCode);
    void sig_updateLastMsgList(QList<LastMsgData> dataList, QString taskId = newTaskId());
    void sig_onUpdateLastMsgList(QList<LastMsgData> dataList, QString taskId, int retCode);
    void sig_getLastMsg(LastMsgData data, QString taskId = newTaskId());
    void sig_onGetLastMsg(ChatMsgData data, QString taskId, int retCode);
    void sig_getLastMsgList(QString taskId = newTaskId());
    void sig_onGetLastMsgList(QList<ChatMsgData> dataList, QString taskId);
    /// Unasked: a conversation's newest message and unread count, after one of its messages came, changed or went.
    void sig_onUpdateLastMsgD(ChatMsgData data, QString taskId, int retCode);

    // The address book.
    void sig_addAdbkInfo(WqAddressBook data, QString taskId = newTaskId());
    void sig_onAddAdbkInfo(WqAddressBook data, QString taskId, int retCode);
    void sig_delAdbkInfo(QString id, QString taskId = newTaskId());
    void sig_onDelAdbkInfo(QString id, QString taskId, int retCode);
    void sig_updateAdbkInfo(WqAddressBook data, QString taskId = newTaskId());
    void sig_onUpdateAdbkInfo(WqAddressBook data, QString taskId, int retCode);
    void sig_getAdbkInfo(QString id, QString taskId = newTaskId());
    void sig_onGetAdbkInfo(WqAddressBook data, QString taskId, int retCode);
    void sig_setAdbkList(QList<WqAddressBook> dataList, QString taskId = newTaskId());
    void sig_onSetAdbkList(QList<WqAddressBook> dataList, QString taskId, int retCode);
    /// One entry for each id; every entry for an empty list.
    void sig_getAdbkList(QList<QString> idList, QString taskId = newTaskId());
    void sig_onGetAdbkList(QList<WqAddressBook> dataList, QString taskId, int retCode);

private:
    WqSqlMgr();

    void connectMessages();
    void connectAddressBook();
    /// Hands the store those requests to open and to close that name it.
    template<class Target>
    void connectLife(Store type, Target* store)
    {
        connect(this, &WqSqlMgr::sig_createAndOpenTable, this, [type, store](int nType, const QString& fileName) {
            if (nType == type) {
                emit store->sig_createAndOpenTable(fileName);
            }
        });
        connect(this, &WqSqlMgr::sig_closeDb, this, [type, store](int nType) {
            if (nType == type) {
                emit store->sig_closeDb();
            }
        });
    }

    WqMsgSqlMgr* const m_messages;
    WqAdbkSqlMgr* const m_addressBook;
};
