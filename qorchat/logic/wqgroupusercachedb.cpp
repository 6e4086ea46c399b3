/*
 * Keeps two SQL tables, one of group members and one of each group's update time. Requests come in
 * as signals that the constructor ties to slots of the same object, so those slots run on the
 * thread it lives in. The selecting slots answer with a signal of their own. Neither table forbids
 * duplicates, so adding deletes the old rows first, and replacing a member list also writes the
 * time in the same transaction.
 */
#include "logic/wqgroupusercachedb.h"

namespace {

constexpr char UPDATE_USER[] = "update groupUserCache set Name=?, AvatarLocalPath=?, AvatarUrl=? where UserId=?";
// userOf() reads the columns by these positions. The text ends in its condition so that callers
// can append an order or a further condition.
const QString SELECT_USERS = "select UserId,Name,AvatarLocalPath,AvatarUrl from groupUserCache where GroupId=?";

WqUserPointer userOf(const QSqlQuery& row)
{
    const auto user = WqUserPointer::create();
    user->setId(row.value(0).toString());
    user->setName(row.value(1).toString());
    user->setLocalPath(row.value(2).toString());
    user->setHeadUrl(row.value(3).toString());
    return user;
}

QVariantList valuesOf(const WqPerson& user)
{
    // In the order of the placeholders of UPDATE_USER, with the id last for its condition. A group
    // id can then be appended as the fifth value, for a narrower update or for the insert in
    // insertUsers().
    return {user.getName(), user.getLocalPath(), user.getHeadUrl(), user.getId()};
}

} // namespace

WqGroupUserCacheDB::WqGroupUserCacheDB()
    : SqlStore("groupUserCache")
{
#define REQUEST(name) connect(this, &WqGroupUserCacheDB::sig_##name, this, &WqGroupUserCacheDB::slot_##name)
    REQUEST(createDB);
    REQUEST(closeDB);
    REQUEST(insertGroupUser);
    REQUEST(replaceGroupUsers);
    REQUEST(updateGroupUser);
    REQUEST(updateUser);
    REQUEST(deleteGroupUser);
    REQUEST(deleteAllGroupUser);
    REQUEST(selectGroupUser);
    REQUEST(insertGroup);
    REQUEST(updateGroup);
    REQUEST(deleteGroup);
    REQUEST(selectGroupUpdateTime);
#undef REQUEST
}

WqGroupUserCacheDB::~WqGroupUserCacheDB()
{
    stop();
}

// The odd type of UpdateTime still gives an integer column, as SQLite goes by the letters INT in
// it.
void WqGroupUserCacheDB::slot_createDB(const QString& path)
{
    // Stored files carry these spellings.
    open(path,
         {"CREATE table if not exists groupTabel(Id INTEGER PRIMARY KEY AUTOINCREMENT,GroupId TEXT,UpdateTime "
          "INTERGER) ",
          "CREATE table if not exists groupUserCache(Id INTEGER PRIMARY KEY AUTOINCREMENT,GroupId TEXT,UserId TEXT,"
          "Name TEXT,AvatarLocalPath TEXT,GroupNickName TEXT,AvatarUrl TEXT)",
          "CREATE INDEX if not exists GroupUserIndex ON groupUserCache(GroupId,UserId) ",
          "CREATE INDEX if not exists GroupIdIndex ON groupUserCache(GroupId) "},
         Damaged::Replace);
}

void WqGroupUserCacheDB::slot_closeDB()
{
    close();
}

/// A member who is there already is stored once.
bool WqGroupUserCacheDB::insertUsers(const QString& groupId, const wQUserPtrList& userList)
{
    QList<QVariantList> keys;
    QList<QVariantList> rows;
    for (const WqUserPointer& user : userList) {
        if (user) {
            keys.append({user->getId(), groupId});
            // Five values for five placeholders; the nickname is written as empty, also for a
            // member who had one. The new row gets a higher Id, so a member stored again moves to
            // the end of slot_selectGroupUser()'s list.
            rows.append(valuesOf(*user) << groupId);
        }
    }
    return writeAll("delete from groupUserCache where UserId=? and GroupId=?", keys) &&
           writeAll("INSERT INTO groupUserCache(Name,AvatarLocalPath,AvatarUrl,UserId,GroupId,GroupNickName) "
                    "values (?,?,?,?,?,'')",
                    rows);
}

void WqGroupUserCacheDB::slot_insertGroupUser(const QString& groupId, const wQUserPtrList& userList)
{
    inTransaction([&] { return insertUsers(groupId, userList); });
}

void WqGroupUserCacheDB::slot_replaceGroupUsers(const QString& groupId, const wQUserPtrList& userList,
                                                qulonglong updateTime)
{
    inTransaction([&] {
        // The old members go first, so that those missing from the new list don't stay. The first
        // failure skips the rest and makes the result false, so the new time isn't kept beside an
        // old list.
        return slot_deleteAllGroupUser(groupId) && insertUsers(groupId, userList) &&
               slot_insertGroup(groupId, updateTime);
    });
}

void WqGroupUserCacheDB::slot_updateGroupUser(const QString& groupId, const WqUserPointer& user)
{
    if (user) {
        write(UPDATE_USER + QString(" and GroupId=?"), valuesOf(*user) << groupId);
    }
}

void WqGroupUserCacheDB::slot_updateUser(const WqUserPointer& user)
{
    if (user) {
        write(UPDATE_USER, valuesOf(*user));
    }
}

void WqGroupUserCacheDB::slot_deleteGroupUser(const QString& groupId, const QString& userId)
{
    write("delete from groupUserCache where UserId=? and GroupId=?", {userId, groupId});
}

bool WqGroupUserCacheDB::slot_deleteAllGroupUser(const QString& groupId)
{
    return write("delete from groupUserCache where GroupId=?", {groupId});
}

void WqGroupUserCacheDB::slot_selectGroupUser(const QString& groupId)
{
    wQUserPtrList users;
    for (QSqlQuery row = run(SELECT_USERS + " order by Id", {groupId}); row.next();) {
        users.append(userOf(row));
    }
    // Sent for an unknown group too, with an empty list.
    emit sig_onSelectGroupUser(groupId, users);
}

WqUserPointer WqGroupUserCacheDB::selectUserOfGroup(const QString& groupId, const QString& userId)
{
    // The group id comes first here, unlike in the deletes by user and group, because SELECT_USERS
    // already holds its placeholder.
    QSqlQuery row = run(SELECT_USERS + " and UserId=?", {groupId, userId});
    return row.next() ? userOf(row) : WqUserPointer::create();
}

bool WqGroupUserCacheDB::slot_insertGroup(const QString& groupId, qulonglong updateTime)
{
    return slot_deleteGroup(groupId) &&
           write("INSERT INTO groupTabel (GroupId,UpdateTime) values (?,?)", {groupId, updateTime});
}

void WqGroupUserCacheDB::slot_updateGroup(const QString& groupId, qulonglong updateTime)
{
    write("update groupTabel set UpdateTime=? where GroupId=?", {updateTime, groupId});
}

bool WqGroupUserCacheDB::slot_deleteGroup(const QString& groupId)
{
    return write("delete from groupTabel where GroupId=?", {groupId});
}

quint64 WqGroupUserCacheDB::getGroupUpdateTime(const QString& groupId)
{
    QSqlQuery row = run("select UpdateTime from groupTabel where GroupId=?", {groupId});
    return row.next() ? row.value(0).toULongLong() : 0;
}

void WqGroupUserCacheDB::slot_selectGroupUpdateTime(const QString& groupId)
{
    // The check stands here and not in getGroupUpdateTime(), which still gives the stored time
    // after a failure.
    emit sig_onSelectGroupUpdateTime(groupId, isSound() ? getGroupUpdateTime(groupId) : 0);
}
