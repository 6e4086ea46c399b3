#pragma once

#include "dataDef/wqperson.h"
#include "logic/sqlstore.h"

/// Stores the members of each group, and when the service last changed them. WqGroupCacheCtrl is its front.
class WqGroupUserCacheDB : public SqlStore
{
    Q_OBJECT

public:
    WqGroupUserCacheDB();
    ~WqGroupUserCacheDB() override;

    // For the store's thread.
    /// 0 for a group without a time.
    quint64 getGroupUpdateTime(const QString& groupId);

    // Not used by the client itself.
    /// An empty person for one who isn't stored.
    WqUserPointer selectUserOfGroup(const QString& groupId, const QString& userId);

signals:
    void sig_createDB(QString path);
    void sig_closeDB();

    void sig_insertGroupUser(QString groupId, wQUserPtrList userList);
    /// The whole list and its time, or nothing of them.
    void sig_replaceGroupUsers(QString groupId, wQUserPtrList userList, qulonglong updateTime);
    void sig_updateGroupUser(QString groupId, WqUserPointer user);
    /// In every group.
    void sig_updateUser(WqUserPointer user);
    void sig_deleteGroupUser(QString groupId, QString userId);
    void sig_deleteAllGroupUser(QString groupId);
    void sig_selectGroupUser(QString groupId);
    void sig_onSelectGroupUser(QString groupId, wQUserPtrList userlist);

    void sig_insertGroup(QString groupId, qulonglong updateTime);
    /// A group without a time stays without one.
    void sig_updateGroup(QString groupId, qulonglong updateTime);
    void sig_deleteGroup(QString groupId);
    void sig_selectGroupUpdateTime(QString groupId);
    /// 0 for a group without a time, and for all once a statement has failed.
    void sig_onSelectGroupUpdateTime(QString groupId, qulonglong updateTime);

private:
    void slot_createDB(const QString& path);
    void slot_closeDB();
    void slot_insertGroupUser(const QString& groupId, const wQUserPtrList& userList);
    void slot_replaceGroupUsers(const QString& groupId, const wQUserPtrList& userList, qulonglong updateTime);
    void slot_updateGroupUser(const QString& groupId, const WqUserPointer& user);
    void slot_updateUser(const WqUserPointer& user);
    void slot_deleteGroupUser(const QString& groupId, const QString& userId);
    bool slot_deleteAllGroupUser(const QString& groupId);
    void slot_selectGroupUser(const QString& groupId);
    bool slot_insertGroup(const QString& groupId, qulonglong updateTime);
    void slot_updateGroup(const QString& groupId, qulonglong updateTime);
    bool slot_deleteGroup(const QString& groupId);
    void slot_selectGroupUpdateTime(const QString& groupId);

    bool insertUsers(const QString& groupId, const wQUserPtrList& userList);
};
