/*
 * Keeps the recently dialled conferences in an SQLite file, with one table for each account and
 * one for guests. Each operation makes a Table, which takes the process-wide lock, opens the one
 * named connection, replaces a damaged file, creates the account's table if needed, and closes the
 * connection when it goes. The lock isn't recursive, so a method must let its own Table go before
 * it calls another method that makes one. Age is judged by id alone: the larger the id, the newer
 * the row.
 */
#include "logic/wqconfrecordctrl.h"

#include "common/constants.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/sqlstore.h"
#include "tools/jsonreader.h"

#include <algorithm>
#include <mutex>
#include <QDebug>
#include <QDir>
#include <QSqlDatabase>
#include <QSqlError>
#include <QSqlQuery>
#include <QStandardPaths>

namespace {

constexpr char CONNECTION[] = "DataBase_sql_connect";
constexpr char FILE_NAME[] = "qor_conf_dial_record.db";
constexpr int KEPT = 5;
// Row 1 gets the order 9999999 and row 2 gets 9999998. Up to id 9000000 the result has seven
// digits, so it sorts the same as text and as a number.
constexpr int ORDER_OF_ROW_ZERO = 10000000; ///< Newer rows sort first.

// Doubles the quotes inside, so that a"b becomes "a""b" and stays one name. SQL can't bind a table
// name as a value, and a name with a tenant contains a slash, which is legal only in quotes.
QString identifier(QString name)
{
    return '"' + name.replace('"', "\"\"") + '"';
}

/// One account's table, open for the length of one operation. A connection serves only the thread that made it.
class Table
{
public:
    explicit Table(const QString& name)
        : m_turn(mutex())
        , m_quotedName(identifier(name))
    {
        const QDir folder(QStandardPaths::writableLocation(QStandardPaths::CacheLocation) + '/' + COMPLETER_FOLDER);
        folder.mkpath(".");
        const QString path = folder.filePath(FILE_NAME);
        bool isOpen = open(path);
        // SQLite opens a file without checking its content, so damage shows only in the check. The
        // connection has to go before the file is removed, or it would hold on to the old one;
        // opening the path again then makes an empty file.
        if (isOpen && isDamaged()) {
            QSqlDatabase::removeDatabase(CONNECTION);
            isOpen = QFile::remove(path) && open(path);
        }
        if (!isOpen) {
            // Each statement then fails in run(), which logs it and returns an inactive query.
            return;
        }
        // A table that exists keeps its own columns and constraints. AUTOINCREMENT doesn't reuse
        // the ids of deleted rows, so a new row has the largest id.
        run("CREATE TABLE IF NOT EXISTS %1 (id INTEGER PRIMARY KEY AUTOINCREMENT, confId TEXT, confTitle TEXT, "
            "confNum TEXT UNIQUE, ownerId TEXT, status TEXT, startTime TEXT, duration REAL, avatar TEXT, type "
            "INTEGER)");
    }
    // Members are destroyed after this body, so the connection closes while the lock is still
    // held.
    ~Table() { QSqlDatabase::removeDatabase(CONNECTION); }

    /// "%1" in the statement is the table. The query is active if it succeeded, and must not outlive the table.
    QSqlQuery run(QString statement, const QVariantList& values = {}) const
    {
        QSqlQuery query(QSqlDatabase::database(CONNECTION, false));
        if (query.prepare(statement.replace("%1", m_quotedName))) {
            for (const QVariant& value : values) {
                query.addBindValue(value);
            }
            query.exec();
        }
        if (!query.isActive()) {
            qWarning() << "dial records:" << query.lastError().text();
        }
        return query;
    }

    /// Another table of the file.
    bool drop(const QString& name) const
    {
        return QSqlQuery(QSqlDatabase::database(CONNECTION, false)).exec("DROP TABLE " + identifier(name));
    }

private:
    static bool open(const QString& path)
    {
        QSqlDatabase database = QSqlDatabase::addDatabase("QSQLITE", CONNECTION);
        database.setDatabaseName(path);
        if (!database.open()) {
            qCritical() << "Record connect database error:" << database.lastError().text();
        }
        return database.isOpen();
    }

    bool isDamaged() const
    {
        QSqlQuery check = run("PRAGMA quick_check(1)");
        // A sound file gives the single row "ok". Without a row the statement itself has failed,
        // and its error decides whether that means damage.
        return check.next() ? check.value(0) != "ok" : meansDamage(check.lastError());
    }

    static std::mutex& mutex()
    {
        static std::mutex one;
        return one;
    }

    const std::lock_guard<std::mutex> m_turn;
    const QString m_quotedName;
};

WqConfRecordCtrl::ConfDialRecord recordOf(const QSqlQuery& row)
{
    WqConference conference;
    conference.setId(row.value("confId").toString());
    conference.setOrder(QString::number(ORDER_OF_ROW_ZERO - row.value("id").toLongLong()));
    conference.setTitle(row.value("confTitle").toString());
    conference.setConferenceDialNumber(row.value("confNum").toString());
    conference.setOwnerId(row.value("ownerId").toString());
    conference.setStatus(row.value("status").toString());
    // The column holds a whole number as text; text that isn't one gives 0.
    conference.setStartTime(double(row.value("startTime").toLongLong()));
    conference.setDuration(row.value("duration").toDouble());
    conference.setLocalPath(row.value("avatar").toString());
    return {conference.getId(), row.value("type").toInt(), conference};
}

} // namespace

WqConfRecordCtrl::WqConfRecordCtrl()
{
    const WqAppContext* context = appContext();
    const bool isGuest = context->token().isEmpty() || context->getGuestLogin();
    const QString tenant = context->currentTenantID();
    // User 42 of tenant t7 gets user_42/t7, and without a tenant user_42. removeOldTable() spares
    // tables by these prefixes, so both have to change together.
    m_table = isGuest ? "guest" : "user_" + context->currentUserID() + (tenant.isEmpty() ? "" : '/' + tenant);
}

bool WqConfRecordCtrl::appendConf(const WqConference& conf) const
{
    const QString insert =
        "INSERT OR REPLACE INTO %1 (confId, confTitle, confNum, ownerId, status, startTime, duration, avatar, type) "
        "VALUES (?, ?, ?, ?, ?, ?, ?, ?, 0)";
    const QVariantList values{
        conf.getId(),       conf.getTitle(),    conf.getConferenceDialNumber(),
        conf.getOwnerId(),  conf.getStatus(),   QString::number(JsonReader::whole(conf.getStartTime())),
        conf.getDuration(), conf.getLocalPath()};
    // The temporary query and Table end with this statement, which frees the lock for keepCount().
    // A number that is there already loses its old row and gets a new id. SQLite doesn't count the
    // replaced row, so the result is 1 either way, and -1 after a failure.
    const bool isAdded = Table(m_table).run(insert, values).numRowsAffected() == 1;
    return isAdded && keepCount(KEPT);
}

bool WqConfRecordCtrl::keepCount(unsigned keep) const
{
    const Table table(m_table);
    // With the ids 3, 5, 6, 8, 9 and 11 and keep at 5, only row 3 goes. Having nothing to delete
    // is a success too, and a keep of 0 empties the table.
    return table.run("DELETE FROM %1 WHERE id NOT IN (SELECT id FROM %1 ORDER BY id DESC LIMIT ?)", {keep}).isActive();
}

bool WqConfRecordCtrl::removeOldTable() const
{
    const Table table(m_table);
    QStringList foreign;
    // GLOB takes the underscore literally, where LIKE would let it match any character. The names
    // are gathered first because SQLite refuses to drop a table while a SELECT is still running on
    // the connection.
    for (QSqlQuery row = table.run("SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT GLOB 'sqlite_*' "
                                   "AND name NOT GLOB 'guest*' AND name NOT GLOB 'user_*'");
         row.next();) {
        foreign.append(row.value(0).toString());
    }
    // Stops at the first table that can't be dropped; the next reading tries again.
    return std::all_of(foreign.cbegin(), foreign.cend(), [&table](const QString& name) { return table.drop(name); });
}

bool WqConfRecordCtrl::duplicateRemoval() const
{
    const Table table(m_table);
    // This matters for tables without the UNIQUE constraint, and for NULL numbers, which UNIQUE
    // admits repeatedly but GROUP BY puts together.
    return table.run("DELETE FROM %1 WHERE id NOT IN (SELECT max(id) FROM %1 GROUP BY confTitle, confNum)").isActive();
}

QList<WqConfRecordCtrl::ConfDialRecord> WqConfRecordCtrl::readConfRecord() const
{
    // Both take the lock themselves, so they have to come before the Table below. If the tidying
    // fails, the rows are read all the same.
    removeOldTable();
    duplicateRemoval();
    const Table table(m_table);
    QList<ConfDialRecord> records;
    for (QSqlQuery row = table.run("SELECT * FROM %1 ORDER BY id DESC LIMIT ?", {KEPT}); row.next();) {
        records.append(recordOf(row));
    }
    return records;
}

bool WqConfRecordCtrl::clearData() const
{
    const Table table(m_table);
    // The sequence row holds the highest id given out; without it, ids start at 1 again. The
    // table's name is a bound value here, so it goes unquoted.
    return table.run("DELETE FROM %1").isActive() &&
           table.run("DELETE FROM sqlite_sequence WHERE name = ?", {m_table}).isActive();
}
