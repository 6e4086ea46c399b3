#pragma once

#include "dataDef/wqperson.h"

#include <mutex>
#include <QObject>

class WqGroupUserCacheDB;

/// Decides whether a group's members come from the cache or from the service. It lives on the GUI thread; its requests
/// may be made on any, and return at once. Members are announced through the hub.
class WqGroupCacheCtrl : public QObject
{
    Q_OBJECT

public:
    /// To be called first on the GUI thread. It lives until the process ends.
    static WqGroupCacheCtrl* instance();

    void createGroupCacheDB(const QString& path);
    void closeGroupCacheDB();

    /// Takes the time at which the service last changed the group's members, and sees to it that the group has them.
    void getGroupUpdateTime(const QString& groupId, quint64 updateTime);
    /// Stores the service's list with the time that it last reported for the group.
    void replaceGroupUsers(const QString& groupId, const wQUserPtrList& users);

    void deleteGroup(const QString& groupId);
    void selectGroupUser(const QString& groupId);
    void insertGroupUser(const QString& groupId, const wQUserPtrList& users);
    void deleteGroupUser(const QString& groupId, const QString& userId);
    void deleteAllGroupUsers(const QString& groupId);

    // Not used by the client itself.
    void insertGroup(const QString& groupId, quint64 updateTime);
    void updateGroup(const QString& groupId, quint64 updateTime);
    void updateGroupUser(const QString& groupId, const WqUserPointer& user);

signals:
    /// The members are to be asked of the service, whatever the group holds.
    void sig_membersOutdated(QString groupId);

private:
    WqGroupCacheCtrl();

    void slot_onSelectGroupUpdateTime(const QString& groupId, quint64 updateTime);
    void slot_onSelectGroupUser(const QString& groupId, const wQUserPtrList& userlist);
    quint64 reportedTime(const QString& groupId) const;

    WqGroupUserCacheDB* const m_groupCacheDB;
    mutable std::mutex m_mutex;                  ///< Guards the map.
    QMap<QString, quint64> m_groupUpdateTimeMap; ///< What the service last reported, by group.
};
