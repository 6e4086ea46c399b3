#pragma once

#include "dataDef/wqaddressbook.h"
#include "logic/sqlstore.h"

#include <QObject>

class WqAdbkSqlMgr;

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

    WqAdbkSqlMgr* const m_addressBook;
};
