/*
 * Joins one front object to the message store and the address book store, and does no work on the
 * data itself. The constructor creates both stores and makes every connection, so the paths are
 * complete before Instance hands the object out. A request passes from a signal here to the
 * store's signal of the same name, and the result takes the same way back. Opening and closing go
 * through connectLife, which picks the store by its type.
 */
#include "logic/wqsqlmgr.h"

#include "logic/wqadbksqlmgr.h"
#include "logic/wqmsgsqlmgr.h"

WqSqlMgr* WqSqlMgr::Instance()
{
    // The object belongs to the thread that makes this first call, and results from other threads
    // are delivered there.
    static auto* const instance = new WqSqlMgr;
    return instance;
}

WqSqlMgr::WqSqlMgr()
    : m_messages(new WqMsgSqlMgr)
    , m_addressBook(new WqAdbkSqlMgr)
{
    connectMessages();
    connectAddressBook();
}

void WqSqlMgr::connectMessages()
{
    connectLife(MessageStore, m_messages);
// Pastes the name into a signal of both classes, so the two need the same name and fitting
// arguments: REQUEST(getDataList) joins sig_getDataList to sig_getDataList.
#define REQUEST(name) connect(this, &WqSqlMgr::sig_##name, m_messages, &WqMsgSqlMgr::sig_##name, Qt::DirectConnection)
// With no connection type given, Qt queues a result that is emitted on another thread than this
// object's. The argument types therefore have to be known to Qt's meta-type system.
#define RESULT(name) connect(m_messages, &WqMsgSqlMgr::sig_##name, this, &WqSqlMgr::sig_##name)
    REQUEST(addDataList);
    RESULT(onAddDataList);
    REQUEST(delDataByMsgId);
    RESULT(onDelDataByMsgId);
    REQUEST(delDataBySessionId);
    RESULT(onDelDataBySessionId);
    REQUEST(delAllData);
    RESULT(onDelAllData);
    // Three requests share the one result below; the task id tells which of them it answers.
    REQUEST(updateData);
    REQUEST(updateWithdrawData);
    REQUEST(updateLocalPath);
    RESULT(onUpdateData);
    REQUEST(updateReadStatus);
    RESULT(onUpdateReadStatus);
    REQUEST(getDataList);
    RESULT(onGetDataList);
    REQUEST(getHistoryDataList);
    RESULT(onGetHistoryDataList);
    REQUEST(getPictureDataList);
    RESULT(onGetPictureDataList);
    REQUEST(getSessionGroupList);
    RESULT(onGetSessionGroupList);
    REQUEST(getSessionLastMsgList);
    RESULT(onGetSessionLastMsgList);
    REQUEST(getAllLastMsg);
    RESULT(onGetAllLastMsg);
    REQUEST(takeDelivery);
    RESULT(onTakeDelivery);
    REQUEST(takeConfirmation);
    REQUEST(addBurning);
    RESULT(onBurning);
    RESULT(onStoreFailed);
    RESULT(onStoreReplaced);
    REQUEST(addLastMsg);
    RESULT(onAddLastMsg);
    REQUEST(delLastMsg);
    RESULT(onDelLastMsg);
    REQUEST(updateLastMsg);
    RESULT(onUpdateLastMsgS);
    REQUEST(updateLastMsgList);
    RESULT(onUpdateLastMsgList);
    REQUEST(getLastMsg);
    RESULT(onGetLastMsg);
    REQUEST(getLastMsgList);
    RESULT(onGetLastMsgList);
    RESULT(onUpdateLastMsgD);
#undef RESULT
#undef REQUEST
}

void WqSqlMgr::connectAddressBook()
{
    connectLife(AddressBookStore, m_addressBook);
    // The store queues its own requests. Relayed directly, they keep their order with opening and closing.
#define RELAY(request, result)                                                                                         \
    connect(this, &WqSqlMgr::sig_##request, m_addressBook, &WqAdbkSqlMgr::sig_##request, Qt::DirectConnection);        \
    connect(m_addressBook, &WqAdbkSqlMgr::sig_##result, this, &WqSqlMgr::sig_##result)
    // Each line names a request and the result that answers it; a new request needs both signals
    // in both classes.
    RELAY(addAdbkInfo, onAddAdbkInfo);
    RELAY(delAdbkInfo, onDelAdbkInfo);
    RELAY(updateAdbkInfo, onUpdateAdbkInfo);
    RELAY(getAdbkInfo, onGetAdbkInfo);
    RELAY(setAdbkList, onSetAdbkList);
    RELAY(getAdbkList, onGetAdbkList);
#undef RELAY
}
