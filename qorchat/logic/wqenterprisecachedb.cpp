/*
 * Keeps department listings and the directories of persons and groups in SQL tables, and answers
 * from them. Requests come in as signals, which the constructor ties to a single prepared
 * statement or to a function; answers leave as signals as well. Persons and groups run through the
 * same functions, told apart by a Tables value that holds table names, the insert statement and
 * the converters. A full directory is written in one transaction together with its time, and later
 * changes alter rows and then advance that time. Reading depends on isSound(): after a failure,
 * times read as 0 and listings as outdated.
 */
#include "logic/wqenterprisecachedb.h"

#include "common/wqappcontext.h"
#include "common/wqconfigmgr.h"
#include "common/wqdatatmanager.h"

/// Where one directory is stored, and in what form.
struct WqEnterpriseCacheDB::Tables
{
    // Only a reference is held, so the kind must outlive every Tables made from it.
    const DirectoryKind& kind;
    // Put into the statement's text, because SQL can't bind the name of a table.
    QString entries;
    QString time;
    QString insert; ///< Takes the place of a row with the same id.
    // Must give the values in the order of the placeholders in the insert statement.
    QVariantList (*valuesOf)(const WqAddressBook& entry);
    // The text in the column Type that marks members. Classifications lie in the same table under
    // a type of their own, and readDirectory selects the two separately.
    const char* memberType;
    WqAddressBookPtr (*memberOf)(const QSqlQuery& row);
};

namespace {

// Marks the rows that are classifications. Storing the order, reading a directory and trusting its
// time all depend on this text.
constexpr char SET_TYPE[] = "classification";
constexpr char FAVORITES[] = "FavoriteCache";
constexpr char FRIENDS[] = "PersonCache";
// Holds because groupValues puts the id first and the name second, and personValues only appends
// to that.
constexpr int NAME_VALUE = 1; ///< Its place among the values of an entry.

constexpr char DELETE_ENTRY[] = "delete from %1 where Id=?";
constexpr char RENAME[] = "update %1 set Name=? where Id=?";
constexpr char REORDER[] = "update %1 set MyOrder=? where Id=?";
constexpr char MOVE_ONE[] = "update %1 set SetId=? where Id=?";
// Both placeholders stand for a set id: first the new one, then the one that is being left.
constexpr char MOVE_ALL[] = "update %1 set SetId=? where SetId=?";

// Stored files carry these texts.
QStringList schema()
{
    // The inserts list these columns in another order, so they name them, and memberOf reads by
    // name too.
    const QString personColumns =
        "(Id TEXT,Name TEXT,RemarkName TEXT,AvatarLocalPath TEXT,Type TEXT,SetId TEXT,MyOrder TEXT,Pinyin TEXT)";
    // listedEntryOf reads this table by position, so the order here matters: Id is 0, UpdateTime 6
    // and Pinyin 7. Each row carries the time of the listing it came with.
    const QString entryColumns = "(Id TEXT,Name TEXT,AvatarLocalPath TEXT,DepartmentId TEXT,Type TEXT,MyOrder TEXT,"
                                 "UpdateTime INTEGER,Pinyin TEXT)";
    const QString groupColumns = "(Id TEXT,Name TEXT,AvatarLocalPath TEXT,Type TEXT,SetId TEXT,MyOrder TEXT)";
    // Existing tables are left as they are, so a column added here wouldn't appear in a file that
    // already has the table. The unique indexes on Id are needed by the inserts: without them
    // REPLACE would add a second row, and ON CONFLICT(Id) would be an error.
    return {
        "CREATE table if not exists EnterpriseCache" + entryColumns,
        "CREATE INDEX if not exists DepartmentIdIndex ON EnterpriseCache(DepartmentId) ",
        "CREATE UNIQUE INDEX if not exists EnterpriseIdIndex ON EnterpriseCache(Id)",
        "CREATE table if not exists FavoriteCache" + personColumns,
        "CREATE UNIQUE INDEX if not exists FavoriteIdIndex ON FavoriteCache(Id)",
        "CREATE table if not exists PersonCache" + personColumns,
        "CREATE UNIQUE INDEX if not exists PersonIdIndex ON PersonCache(Id)",
        "CREATE table if not exists GroupCache" + groupColumns,
        "CREATE UNIQUE INDEX if not exists GroupIdIndex ON GroupCache(Id)",
        "CREATE table if not exists GroupUpdateTime(Id TEXT,UpdateTime INTEGER)",
        "CREATE table if not exists PersonUpdateTime(Id TEXT,UpdateTime INTEGER)",
    };
}

QString textOf(const QSqlQuery& row, int column)
{
    return row.value(column).toString();
}

// Only a classification has its order stored. A member's stays empty, since memberOf derives it
// from the name.
QVariantList groupValues(const WqAddressBook& entry)
{
    const QString order = entry.getType() == SET_TYPE ? entry.getOrder() : QString();
    return {entry.getId(), entry.getName(), entry.getLocalPath(), entry.getType(), entry.getSetId(), order};
}

// Appends two values to the six of a group, matching the eight placeholders of the insert in
// persons(). Classifications pass through here as well: the cast gives null for them, and their
// remark is empty.
QVariantList personValues(const WqAddressBook& entry)
{
    const auto* person = dynamic_cast<const WqPerson*>(&entry);
    return groupValues(entry) << (person ? person->getRemarkName() : QString()) << entry.getPinyin();
}

// Reads the columns that the tables of persons and groups have in common. They are asked for by
// name, as their positions differ.
template<class Member>
QSharedPointer<Member> memberOf(const QSqlQuery& row)
{
    const auto member = QSharedPointer<Member>::create();
    member->setId(row.value("Id").toString());
    member->setName(row.value("Name").toString());
    // Members are ordered by name; the column MyOrder has nothing for them.
    member->setOrder(member->getName());
    member->setLocalPath(row.value("AvatarLocalPath").toString());
    member->setSetId(row.value("SetId").toString());
    return member;
}

WqAddressBookPtr groupOf(const QSqlQuery& row)
{
    return memberOf<WqGroup>(row);
}

WqAddressBookPtr personOf(const QSqlQuery& row)
{
    const WqUserPointer person = memberOf<WqPerson>(row);
    person->setPinyin(row.value("Pinyin").toString());
    person->setRemarkName(row.value("RemarkName").toString());
    return person;
}

/// The columns are those of the table "EnterpriseCache". Colleagues become known to the context.
WqAddressBookPtr listedEntryOf(const QSqlQuery& row)
{
    // A row is either a department, which becomes a classification, or else a person.
    const bool isDepartment = textOf(row, 4) == DEPARTMENT_TYPE;
    const WqUserPointer person = isDepartment ? nullptr : WqUserPointer::create();
    // For a person, both pointers share one object, so what is set through the entry below is set
    // for the person as well.
    const WqAddressBookPtr entry = person ? WqAddressBookPtr(person) : WqAddressBookPtr(WqClassificationPtr::create());
    entry->setId(textOf(row, 0));
    entry->setName(textOf(row, 1));
    entry->setLocalPath(textOf(row, 2));
    entry->setDepartmentId(textOf(row, 3));
    entry->setType(textOf(row, 4));
    entry->setOrder(textOf(row, 5));
    entry->setPinyin(textOf(row, 7));
    // Done last, so that the context receives a person whose fields are filled in.
    if (person && appContext()) {
        appContext()->addColleague(person);
    }
    return entry;
}

} // namespace

// Made anew at each call, because the configuration decides which table holds the persons. Callers
// should ask again for each request and not keep the result.
WqEnterpriseCacheDB::Tables WqEnterpriseCacheDB::persons()
{
    const QString table = WqConfigMgr().getIsEnterprise() ? FAVORITES : FRIENDS;
    // The log knows nothing of remarks: a person who is added once more keeps his.
    const QString insert = "INSERT INTO " + table +
                           "(Id,Name,AvatarLocalPath,Type,SetId,MyOrder,RemarkName,Pinyin) values (?,?,?,?,?,?,?,?) "
                           "ON CONFLICT(Id) DO UPDATE SET Name=excluded.Name,SetId=excluded.SetId,"
                           "MyOrder=excluded.MyOrder";
    return {PERSON_DIRECTORY, table, "PersonUpdateTime", insert, personValues, "USER", personOf};
}

// REPLACE drops the old row entirely. Nothing is lost by that here, because the insert supplies
// all six columns of the table.
WqEnterpriseCacheDB::Tables WqEnterpriseCacheDB::groups()
{
    const QString insert = "REPLACE INTO GroupCache(Id,Name,AvatarLocalPath,Type,SetId,MyOrder) values (?,?,?,?,?,?)";
    return {GROUP_DIRECTORY, "GroupCache", "GroupUpdateTime", insert, groupValues, "group", groupOf};
}

// Every connection made here has this object as its receiver, so a request is handled in the
// thread the object belongs to, whichever thread emits it.
WqEnterpriseCacheDB::WqEnterpriseCacheDB()
    : SqlStore("EnterpriseCache")
{
    connect(this, &WqEnterpriseCacheDB::sig_createDB, this, &WqEnterpriseCacheDB::createDB);
    connect(this, &WqEnterpriseCacheDB::sig_closeDB, this, [this] { close(); });
    connect(this, &WqEnterpriseCacheDB::sig_getDepartmentData, this, &WqEnterpriseCacheDB::slot_getDepartmentData);
    connect(this, &WqEnterpriseCacheDB::sig_updateDepartmentData, this,
            &WqEnterpriseCacheDB::slot_updateDepartmentData);
    connectPersons();
    connectGroups();
}

// Called while the object is still whole: in the destructor of the base, the part that belongs to
// this class would already be gone.
WqEnterpriseCacheDB::~WqEnterpriseCacheDB()
{
    stop();
}

// Asks for the tables when the request arrives, not when it is connected, so a change of the
// configuration takes effect. The lambda keeps only the pointer to the statement, which must
// therefore be a literal or a constant.
template<class... Arguments>
void WqEnterpriseCacheDB::connectStatement(void (WqEnterpriseCacheDB::*request)(Arguments...), TablesOf tables,
                                           const char* statement)
{
    connect(this, request, this, [this, tables, statement](const Arguments&... values) {
        QVariantList bound{values...};
        // For a rename, {id, name, pinyin} becomes {name, pinyin, id}, which fits "set
        // Name=?,Pinyin=? where Id=?". A single argument stays where it is.
        bound.move(0, bound.size() - 1);
        write(QString(statement).arg(tables().entries), bound);
    });
}

// Ties each request about persons to its work. Persons and their classifications share a table, so
// both are added by the same function and deleted by the same statement.
void WqEnterpriseCacheDB::connectPersons()
{
    using DB = WqEnterpriseCacheDB;
    const auto store = [this](const WqAddressBookPtr& entry) { storeEntry(persons(), entry); };
    connect(this, &DB::sig_addPerson, this, store);
    connect(this, &DB::sig_addSet, this, store);
    connect(this, &DB::sig_getPersonUpdateTime, this, [this] { emit sig_onGetPersonUpdateTime(readTime(persons())); });
    connect(this, &DB::sig_updatePersonTime, this, [this](qint64 time) { advanceTime(persons(), time); });
    connect(this, &DB::sig_updatePersonData, this,
            [this](const WqAddressBookOutMap& sets, const QString& defaultSetId, qint64 time) {
                // The one time is true of one table only.
                write(QString("delete from ") + (persons().entries == FAVORITES ? FRIENDS : FAVORITES));
                // By now the other table is empty, so PersonUpdateTime, which the two share, can't
                // be taken for the time of its old rows.
                storeDirectory(persons(), sets, defaultSetId, time);
            });
    // The directory is read in a statement of its own, since reading it also fills in the default
    // set's id that the signal carries.
    connect(this, &DB::sig_getAllPersonData, this, [this] {
        QString defaultSetId;
        const WqAddressBookOutMap sets = readDirectory(persons(), defaultSetId);
        emit sig_onGetAllPersonData(sets, defaultSetId);
    });
    connectStatement(&DB::sig_delPerson, persons, DELETE_ENTRY);
    // The placeholders before the condition must follow the order of the signal's arguments after
    // the first.
    connectStatement(&DB::sig_updatePersonName, persons, "update %1 set Name=?,Pinyin=? where Id=?");
    connectStatement(&DB::sig_updatePersonRemarkName, persons, "update %1 set RemarkName=?,Pinyin=? where Id=?");
    connectStatement(&DB::sig_updateSetId, persons, MOVE_ONE);
    // Here the first argument is the set that is left, and it ends up in the condition; in the
    // request above it is the id of one person.
    connectStatement(&DB::sig_moveToDefaultSet, persons, MOVE_ALL);
    connectStatement(&DB::sig_delSet, persons, DELETE_ENTRY);
    connectStatement(&DB::sig_updateSetName, persons, RENAME);
    connectStatement(&DB::sig_updateSetOrder, persons, REORDER);
}

// Does for groups what connectPersons does for persons. They have a single table, so a new
// directory needs no other one emptied.
void WqEnterpriseCacheDB::connectGroups()
{
    using DB = WqEnterpriseCacheDB;
    const auto store = [this](const WqAddressBookPtr& entry) { storeEntry(groups(), entry); };
    connect(this, &DB::sig_addGroup, this, store);
    connect(this, &DB::sig_addGroupSet, this, store);
    connect(this, &DB::sig_getGroupUpdateTime, this, [this] { emit sig_onGetGroupUpdateTime(readTime(groups())); });
    connect(this, &DB::sig_updateGroupTime, this, [this](qint64 time) { advanceTime(groups(), time); });
    connect(this, &DB::sig_updateGroupData, this,
            [this](const WqAddressBookOutMap& sets, const QString& defaultSetId, qint64 time) {
                storeDirectory(groups(), sets, defaultSetId, time);
            });
    connect(this, &DB::sig_getAllGroupData, this, [this] {
        QString defaultSetId;
        const WqAddressBookOutMap sets = readDirectory(groups(), defaultSetId);
        emit sig_onGetAllGroupData(sets, defaultSetId);
    });
    connectStatement(&DB::sig_delGroup, groups, DELETE_ENTRY);
    connectStatement(&DB::sig_updateGroupName, groups, RENAME);
    connectStatement(&DB::sig_updateGroupSetId, groups, MOVE_ONE);
    connectStatement(&DB::sig_moveGroupToDefaultSet, groups, MOVE_ALL);
    connectStatement(&DB::sig_delGroupSet, groups, DELETE_ENTRY);
    connectStatement(&DB::sig_updateGroupSetName, groups, RENAME);
    connectStatement(&DB::sig_updateGroupSetOrder, groups, REORDER);
}

void WqEnterpriseCacheDB::createDB(const QString& path)
{
    open(path, schema(), Damaged::Replace);
}

// Rows count only if they carry exactly the time asked for: a listing stored with time 5 isn't
// found when 6 is wanted.
void WqEnterpriseCacheDB::slot_getDepartmentData(const QString& departmentId, qint64 updateTime)
{
    WqAddressBookOutMap entries;
    const QString select = "select * from EnterpriseCache where DepartmentId=? and UpdateTime=?";
    // Soundness is checked before each step, so a select that failed yields no entries.
    for (QSqlQuery row = run(select, {departmentId, updateTime}); isSound() && row.next();) {
        const WqAddressBookPtr entry = listedEntryOf(row);
        entries.insert(listingKey(*entry), entry);
    }
    // Never stored, stored with another time and failed to read all look alike here and get the
    // same answer. So does a department that has no entries.
    if (entries.isEmpty()) {
        emit sig_onDepartmentOutdated(departmentId, updateTime);
    } else {
        emit sig_onGetDepartmentData(departmentId, entries);
    }
}

// Replaces the listing of one department. The rows take the department and the time from the
// arguments, not from the entries.
void WqEnterpriseCacheDB::slot_updateDepartmentData(const WqAddressBookOutMap& dataMap, const QString& departmentId,
                                                    qint64 updateTime)
{
    QList<QVariantList> ids;
    QList<QVariantList> rows;
    for (const WqAddressBookPtr& entry : dataMap) {
        ids.append({entry->getId()});
        rows.append({entry->getId(), entry->getName(), entry->getLocalPath(), departmentId, entry->getType(),
                     entry->getOrder(), updateTime, entry->getPinyin()});
    }
    // An entry is stored once. The department that listed it before is whole no more, and goes.
    const QString dropOthers = "delete from EnterpriseCache where DepartmentId="
                               "(select DepartmentId from EnterpriseCache where Id=?)";
    // The department's own rows go first, so dropOthers can meet only other departments. If an
    // entry moves from A to B, storing B deletes all of A, and the next request for A is answered
    // as outdated. An id not yet stored gives null in the inner select, which matches nothing. The
    // first failure skips the remaining steps.
    inTransaction([&] {
        return write("delete from EnterpriseCache where DepartmentId=?", {departmentId}) && writeAll(dropOthers, ids) &&
               writeAll("REPLACE INTO EnterpriseCache(Id,Name,AvatarLocalPath,DepartmentId,Type,MyOrder,UpdateTime,"
                        "Pinyin) values (?,?,?,?,?,?,?,?)",
                        rows);
    });
}

/// A directory always has a classification: one without was never stored.
qint64 WqEnterpriseCacheDB::readTime(const Tables& tables)
{
    // The condition on the other table makes the time count only while a classification is stored
    // there. If there is no such row, or no time, the result is 0.
    QSqlQuery row = run("select UpdateTime from " + tables.time + " where exists (select 1 from " + tables.entries +
                            " where Type=?)",
                        {SET_TYPE});
    return isSound() && row.next() ? row.value(0).toLongLong() : 0;
}

// Deleting first leaves exactly one row, whether or not a time was stored before. Meant to run
// inside the transaction of storeDirectory.
bool WqEnterpriseCacheDB::storeTime(const Tables& tables, qint64 time)
{
    return write("delete from " + tables.time) &&
           write("INSERT INTO " + tables.time + " (UpdateTime) values (?)", {time});
}

/// What couldn't be stored is asked for again at the next sign-in.
void WqEnterpriseCacheDB::advanceTime(const Tables& tables, qint64 time)
{
    // This updates and never inserts: as long as no directory has been stored there is no row to
    // change, and the time goes on reading as 0.
    if (isSound()) {
        write("update " + tables.time + " set UpdateTime=?", {time});
    }
}

void WqEnterpriseCacheDB::storeEntry(const Tables& tables, const WqAddressBookPtr& entry)
{
    // Null arrives, for example, when a mirrored entry turned out to be no classification.
    if (entry) {
        write(tables.insert, tables.valuesOf(*entry));
    }
}

// Replaces all rows of a directory and its time. The rows are collected beforehand, each
// classification followed by its members.
void WqEnterpriseCacheDB::storeDirectory(const Tables& tables, const WqAddressBookOutMap& sets,
                                         const QString& defaultSetId, qint64 time)
{
    QList<QVariantList> rows;
    for (const WqAddressBookPtr& set : sets) {
        rows.append(tables.valuesOf(*set));
        if (set->getId() == defaultSetId) {
            // The table has no mark for the default set, so it is stored under a fixed name by
            // which readDirectory finds it again. This must happen before members are appended,
            // while the last row is still that of the set.
            rows.last()[NAME_VALUE] = tables.kind.defaultSetName;
        }
        const WqAddressBookOutMap members = set->getChildMap();
        for (const WqAddressBookPtr& member : members) {
            rows.append(tables.valuesOf(*member));
        }
    }
    // The time is written last, and only if the delete and all inserts succeeded.
    inTransaction([&] {
        return write("delete from " + tables.entries) && writeAll(tables.insert, rows) && storeTime(tables, time);
    });
}

// Rebuilds the tree that storeDirectory took apart. The id of the default set is handed back
// through the second argument, which has to be empty at the call.
WqAddressBookOutMap WqEnterpriseCacheDB::readDirectory(const Tables& tables, QString& defaultSetId)
{
    // The order is stored as text, so it is turned into a number: "100012" gives 12 and comes
    // after "3", whereas as text it would come before. The remainder removes the 100000 that
    // logged orders carry.
    const QString select =
        "select * from " + tables.entries + " where Type=? order by cast(MyOrder as integer) % 100000";
    WqAddressBookOutMap sets;
    for (QSqlQuery row = run(select, {SET_TYPE}); row.next();) {
        const WqClassificationPtr set = makeClassification(row.value("Id").toString(), row.value("Name").toString(),
                                                           row.value("MyOrder").toString());
        // The first of that name: a later one is the user's own.
        if (defaultSetId.isEmpty() && set->getName() == tables.kind.defaultSetName) {
            defaultSetId = set->getId();
            // Only the copy in memory gets the name to be shown; the stored one must stay, or the
            // set wouldn't be recognised at the next reading.
            set->setName(tables.kind.shownDefaultSetName());
        }
        sets.insert(set->getId(), set);
    }
    // Members can be filed only once all classifications and the default set are known, hence the
    // second pass.
    for (QSqlQuery row = run(select, {tables.memberType}); row.next();) {
        fileMember(sets, tables.memberOf(row), defaultSetId);
    }
    // After a failure, or without a default set, what was read so far is dropped and the caller
    // gets an empty map.
    return isSound() && !defaultSetId.isEmpty() ? inTheirOrder(sets) : WqAddressBookOutMap();
}
