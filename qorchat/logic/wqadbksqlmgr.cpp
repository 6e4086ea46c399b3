/*
 * Serves address book requests from one table with a row for each id. A request signal runs the
 * slot of the same name, which works through SqlStore's helpers; those that read or change entries
 * then emit a result with the request's task id, so that the asker can match it. The column order
 * ties the code together: valuesOf() follows the write statements and entryOf() the table's
 * definition, so a new column concerns them all.
 */
#include "logic/wqadbksqlmgr.h"

namespace {

// The verb is put in front by the caller: INSERT fails on a stored id, while REPLACE overwrites
// its row.
constexpr char COLUMNS[] = " INTO addressbook (Type, Name, Pinyin, HeadUrl, AvatarLocalPath, Id) VALUES (?,?,?,?,?,?)";

// The id comes last, because the UPDATE statement needs it there for its WHERE.
QVariantList valuesOf(const WqAddressBook& entry)
{
    return {entry.getType(),    entry.getName(),      entry.getPinyin(),
            entry.getHeadUrl(), entry.getLocalPath(), entry.getId()};
}

// Reads by position, in the order of CREATE TABLE: Id is 0 here, though it is last in valuesOf().
// The query must already stand on a row.
WqAddressBook entryOf(const QSqlQuery& row)
{
    WqAddressBook entry;
    entry.setId(row.value(0).toString());
    entry.setType(row.value(1).toString());
    entry.setName(row.value(2).toString());
    entry.setPinyin(row.value(3).toString());
    entry.setHeadUrl(row.value(4).toString());
    entry.setLocalPath(row.value(5).toString());
    return entry;
}

} // namespace

WqAdbkSqlMgr::WqAdbkSqlMgr()
    : SqlStore("default")
{
#define REQUEST(name) connect(this, &WqAdbkSqlMgr::sig_##name, this, &WqAdbkSqlMgr::slot_##name)
    REQUEST(createAndOpenTable);
    REQUEST(closeDb);
    REQUEST(addAdbkInfo);
    REQUEST(delAdbkInfo);
    REQUEST(updateAdbkInfo);
    REQUEST(getAdbkInfo);
    REQUEST(setAdbkList);
    REQUEST(getAdbkList);
#undef REQUEST
}

WqAdbkSqlMgr::~WqAdbkSqlMgr()
{
    // When SqlStore's destructor runs, this class's part of the object is gone, so stop() is
    // called while it still stands.
    stop();
}

void WqAdbkSqlMgr::slot_createAndOpenTable(const QString& filepath)
{
    // An existing table keeps its rows and also its columns, so a change to this text alone
    // doesn't reach files that already have one.
    open(filepath,
         {"CREATE TABLE IF NOT EXISTS addressbook (Id TEXT PRIMARY KEY, Type TEXT, Name TEXT, Pinyin TEXT, "
          "HeadUrl TEXT, AvatarLocalPath TEXT)"},
         Damaged::Replace);
}

void WqAdbkSqlMgr::slot_closeDb()
{
    close();
}

void WqAdbkSqlMgr::slot_addAdbkInfo(const WqAddressBook& data, const QString& taskId)
{
    // An empty id skips the write and gives the code 0.
    emit sig_onAddAdbkInfo(data, taskId, !data.getId().isEmpty() && write(QString("INSERT") + COLUMNS, valuesOf(data)));
}

void WqAdbkSqlMgr::slot_delAdbkInfo(const QString& id, const QString& taskId)
{
    emit sig_onDelAdbkInfo(id, taskId, !id.isEmpty() && write("DELETE FROM addressbook WHERE Id=?", {id}));
}

void WqAdbkSqlMgr::slot_updateAdbkInfo(const WqAddressBook& data, const QString& taskId)
{
    const QString update = "UPDATE addressbook SET Type=?, Name=?, Pinyin=?, HeadUrl=?, AvatarLocalPath=? WHERE Id=?";
    emit sig_onUpdateAdbkInfo(data, taskId, !data.getId().isEmpty() && write(update, valuesOf(data)));
}

void WqAdbkSqlMgr::slot_getAdbkInfo(const QString& id, const QString& taskId)
{
    // The code is 1 even when nothing was found; the asker has to look at the record's id.
    emit sig_onGetAdbkInfo(getAdbkInfo(id), taskId, 1);
}

void WqAdbkSqlMgr::slot_setAdbkList(const QList<WqAddressBook>& dataList, const QString& taskId)
{
    QList<QVariantList> rows;
    for (const WqAddressBook& entry : dataList) {
        if (!entry.getId().isEmpty()) {
            rows.append(valuesOf(entry));
        }
    }
    // REPLACE swaps the whole row, so a field that is empty in the new entry is empty in the table
    // afterwards.
    inTransaction([&] { return writeAll(QString("REPLACE") + COLUMNS, rows); });
    emit sig_onSetAdbkList(dataList, taskId, 1);
}

void WqAdbkSqlMgr::slot_getAdbkList(const QList<QString>& idList, const QString& taskId)
{
    QList<WqAddressBook> entries;
    for (const QString& id : idList) {
        entries.append(getAdbkInfo(id));
    }
    // No ids means the whole table. Two ids give two entries in the same order, with an empty one
    // for an id that isn't stored.
    emit sig_onGetAdbkList(idList.isEmpty() ? getAllAdbkInfo() : entries, taskId, 1);
}

WqAddressBook WqAdbkSqlMgr::getAdbkInfo(const QString& id)
{
    QSqlQuery row = run("SELECT * FROM addressbook WHERE Id=?", {id});
    return row.next() ? entryOf(row) : WqAddressBook();
}

QList<WqAddressBook> WqAdbkSqlMgr::getAllAdbkInfo()
{
    QList<WqAddressBook> entries;
    // A query starts before its first row, so next() in the condition both advances and ends the
    // loop.
    for (QSqlQuery row = run("SELECT * FROM addressbook"); row.next();) {
        entries.append(entryOf(row));
    }
    return entries;
}
