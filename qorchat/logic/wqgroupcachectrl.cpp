/*
 * Compares the time the service reports for a group's members with the stored one, then loads them
 * from the store or signals that they are outdated. getGroupUpdateTime notes the reported time and
 * asks for the stored one; the answer may lead to a second request, for the members, whose answer
 * fills the group. The reported times are shared between threads under a mutex. The remaining
 * methods only pass requests on.
 */
#include "logic/wqgroupcachectrl.h"

#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "logic/wqgroupusercachedb.h"

namespace {

/// Null too while the program ends.
WqGroupPtr groupOf(const QString& id)
{
    return appContext() ? appContext()->getGroupByID(id) : nullptr;
}

} // namespace

// The static is initialised once even if threads race for it. A QObject belongs to the thread that
// creates it, so the first caller decides where the slots run.
WqGroupCacheCtrl* WqGroupCacheCtrl::instance()
{
    static auto* const instance = new WqGroupCacheCtrl;
    return instance;
}

WqGroupCacheCtrl::WqGroupCacheCtrl()
    : m_groupCacheDB(new WqGroupUserCacheDB)
{
    connect(m_groupCacheDB, &WqGroupUserCacheDB::sig_onSelectGroupUpdateTime, this,
            &WqGroupCacheCtrl::slot_onSelectGroupUpdateTime);
    connect(m_groupCacheDB, &WqGroupUserCacheDB::sig_onSelectGroupUser, this,
            &WqGroupCacheCtrl::slot_onSelectGroupUser);
    // Passed on in the emitting thread, without a detour through this object's.
    connect(WqConnectManager::Instance(), &WqConnectManager::sig_onUpdateFavorite, m_groupCacheDB,
            &WqGroupUserCacheDB::sig_updateUser, Qt::DirectConnection);
}

void WqGroupCacheCtrl::createGroupCacheDB(const QString& path)
{
    {
        // Times noted for the previous database must not be compared with those in the new one.
        // The block frees the lock before the signal is emitted.
        const std::lock_guard<std::mutex> lock(m_mutex);
        m_groupUpdateTimeMap.clear();
    }
    emit m_groupCacheDB->sig_createDB(path);
}

void WqGroupCacheCtrl::closeGroupCacheDB()
{
    emit m_groupCacheDB->sig_closeDB();
}

void WqGroupCacheCtrl::getGroupUpdateTime(const QString& groupId, quint64 updateTime)
{
    {
        // Noted before the request goes out, because the answer is compared with it. The lock is
        // released first: the mutex isn't recursive, and reportedTime takes it again.
        const std::lock_guard<std::mutex> lock(m_mutex);
        m_groupUpdateTimeMap.insert(groupId, updateTime);
    }
    emit m_groupCacheDB->sig_selectGroupUpdateTime(groupId);
}

// Gives 0 for a group about which nothing was reported.
quint64 WqGroupCacheCtrl::reportedTime(const QString& groupId) const
{
    const std::lock_guard<std::mutex> lock(m_mutex);
    return m_groupUpdateTimeMap.value(groupId);
}

void WqGroupCacheCtrl::slot_onSelectGroupUpdateTime(const QString& groupId, quint64 updateTime)
{
    const WqGroupPtr group = groupOf(groupId);
    if (!group) {
        return;
    }
    // A stored 0 counts as no time, even if the reported one is 0 too. With 40 stored and 50
    // reported the members are outdated; with 50 and 50 the cache is used, unless the group
    // already has its members.
    if (updateTime == 0 || updateTime != reportedTime(groupId)) {
        emit sig_membersOutdated(groupId);
    } else if (group->getMembers().isEmpty()) {
        selectGroupUser(groupId);
    } else {
        group->setChanged(false);
    }
}

void WqGroupCacheCtrl::slot_onSelectGroupUser(const QString& groupId, const wQUserPtrList& userlist)
{
    const WqGroupPtr group = groupOf(groupId);
    if (!group || !group->getMembers().isEmpty()) { // The service was faster.
        return;
    }
    // The time matched but no members are stored, so the service has to supply them after all.
    if (userlist.isEmpty()) {
        emit sig_membersOutdated(groupId);
        return;
    }
    for (const WqUserPointer& member : userlist) {
        // Remarks come from the persons the context knows; a member unknown there stays as he was
        // read.
        if (const WqUserPointer known = appContext()->getPersonByID(member->getId())) {
            member->setRemarkName(known->getRemarkName());
        }
    }
    // The group is filled before the hub announces it, so that receivers find the members in
    // place.
    group->setMemberList(userlist);
    group->setChanged(false);
    emit WqConnectManager::Instance()->sig_onGroupGetUserofRooms(userlist, groupId);
}

void WqGroupCacheCtrl::replaceGroupUsers(const QString& groupId, const wQUserPtrList& users)
{
    // The reported time is stored along with the list, so the next comparison matches until the
    // service reports another one.
    emit m_groupCacheDB->sig_replaceGroupUsers(groupId, users, reportedTime(groupId));
}

void WqGroupCacheCtrl::insertGroup(const QString& groupId, quint64 updateTime)
{
    emit m_groupCacheDB->sig_insertGroup(groupId, updateTime);
}

void WqGroupCacheCtrl::updateGroup(const QString& groupId, quint64 updateTime)
{
    emit m_groupCacheDB->sig_updateGroup(groupId, updateTime);
}

void WqGroupCacheCtrl::deleteGroup(const QString& groupId)
{
    emit m_groupCacheDB->sig_deleteGroup(groupId);
}

void WqGroupCacheCtrl::selectGroupUser(const QString& groupId)
{
    emit m_groupCacheDB->sig_selectGroupUser(groupId);
}

void WqGroupCacheCtrl::insertGroupUser(const QString& groupId, const wQUserPtrList& users)
{
    emit m_groupCacheDB->sig_insertGroupUser(groupId, users);
}

void WqGroupCacheCtrl::updateGroupUser(const QString& groupId, const WqUserPointer& user)
{
    emit m_groupCacheDB->sig_updateGroupUser(groupId, user);
}

void WqGroupCacheCtrl::deleteGroupUser(const QString& groupId, const QString& userId)
{
    emit m_groupCacheDB->sig_deleteGroupUser(groupId, userId);
}

void WqGroupCacheCtrl::deleteAllGroupUsers(const QString& groupId)
{
    emit m_groupCacheDB->sig_deleteAllGroupUser(groupId);
}
