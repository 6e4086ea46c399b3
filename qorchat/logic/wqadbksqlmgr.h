#pragma once

#include "dataDef/wqaddressbook.h"
#include "logic/sqlstore.h"

/// Stores name, kind and picture of every user and group that the client has heard of. WqSqlMgr is its front, and
/// tells what task ids and return codes mean.
class WqAdbkSqlMgr : public SqlStore
{
    Q_OBJECT

public:
    WqAdbkSqlMgr();
    ~WqAdbkSqlMgr() override;

    // Not used by the client itself.
    /// For the store's thread.
    bool getAdbkExist(const QString& id) { return !getAdbkInfo(id).getId().isEmpty(); }

signals:
    void sig_createAndOpenTable(QString fileName);
    void sig_closeDb();
    void sig_addAdbkInfo(WqAddressBook data, QString taskId = newTaskId());
    void sig_delAdbkInfo(QString id, QString taskId = newTaskId());
    void sig_updateAdbkInfo(WqAddressBook data, QString taskId = newTaskId());
    void sig_getAdbkInfo(QString id, QString taskId = newTaskId());
    void sig_setAdbkList(QList<WqAddressBook> dataList, QString taskId = newTaskId());
    void sig_getAdbkList(QList<QString> idList, QString taskId = newTaskId());

    void sig_onAddAdbkInfo(WqAddressBook data, QString taskId, int retCode);
    void sig_onDelAdbkInfo(QString id, QString taskId, int retCode);
    void sig_onUpdateAdbkInfo(WqAddressBook data, QString taskId, int retCode);
    void sig_onGetAdbkInfo(WqAddressBook data, QString taskId, int retCode);
    void sig_onSetAdbkList(QList<WqAddressBook> dataList, QString taskId, int retCode);
    void sig_onGetAdbkList(QList<WqAddressBook> dataList, QString taskId, int retCode);

private:
    void slot_createAndOpenTable(const QString& filepath);
    void slot_closeDb();
    void slot_addAdbkInfo(const WqAddressBook& data, const QString& taskId);
    void slot_delAdbkInfo(const QString& id, const QString& taskId);
    void slot_updateAdbkInfo(const WqAddressBook& data, const QString& taskId);
    void slot_getAdbkInfo(const QString& id, const QString& taskId);
    void slot_setAdbkList(const QList<WqAddressBook>& dataList, const QString& taskId);
    void slot_getAdbkList(const QList<QString>& idList, const QString& taskId);

    /// An empty record for an id that isn't stored.
    WqAddressBook getAdbkInfo(const QString& id);
    QList<WqAddressBook> getAllAdbkInfo();
};
