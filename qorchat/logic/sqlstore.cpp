/*
 * Runs a store's SQL on the store's own thread and ends that thread in an orderly way. Statements
 * pass through attempt(), which waits for a locked file, while logFailure() sets the flags by
 * which canRecover() and recover() decide what follows. After a recovery, run() and
 * inTransaction() repeat their work in the new place. While a store works in memory, its
 * successful changes gather in m_changes, to be repeated on the file later.
 */
#include "logic/sqlstore.h"

#include <algorithm>
#include <atomic>
#include <QCoreApplication>
#include <QDebug>
#include <QDir>
#include <QFileInfo>
#include <QSqlDatabase>
#include <QSqlError>
#include <QThread>

namespace {

/// The stores whose threads run. For the GUI thread.
QList<SqlStore*>& runningStores()
{
    // Never deleted, so a store that is destroyed late can still look itself up here.
    static auto* const stores = new QList<SqlStore*>;
    return *stores;
}

void stopAll()
{
    // stop() takes the store off the list, so first() is another one each time and the loop ends.
    while (!runningStores().isEmpty()) {
        runningStores().first()->stop();
    }
}

/// So often, and for five seconds each time, a file is waited for that another program holds: half a minute.
constexpr int MOST_LOCKED = 6;

/// The GUI thread stands still until the stores have finished.
std::atomic<bool> isAwaited{false};

int codeOf(const QSqlError& error)
{
    // SQLite's extended codes carry the primary one in their lowest byte: 261 & 0xFF is 5, so a
    // special kind of "busy" is recognised too.
    return error.nativeErrorCode().toInt() & 0xFF;
}

bool meansLocked(const QSqlError& error)
{
    constexpr int busy = 5;
    return codeOf(error) == busy;
}

} // namespace

bool meansDamage(const QSqlError& error)
{
    constexpr int corrupt = 11;
    constexpr int noDatabase = 26;
    const int code = codeOf(error);
    return code == corrupt || code == noDatabase;
}

SqlStore::SqlStore(const QString& connectionName)
    : m_connectionName(connectionName)
    , m_thread(new QThread)
{
    if (runningStores().isEmpty()) {
        // Qt notes its own clean-up at the first use. Two threads at once would note it twice, and it then never ends.
        QSqlDatabase::drivers();
        qAddPostRoutine(stopAll);
    }
    runningStores().append(this);
    m_thread->setObjectName(connectionName);
    moveToThread(m_thread);
    m_thread->start();
}

SqlStore::~SqlStore()
{
    stop();
    delete m_thread;
}

void SqlStore::waitForAll()
{
    isAwaited = true;
    for (SqlStore* store : qAsConst(runningStores())) {
        // The empty call queues behind the earlier requests, so its return means they are done.
        // From a store's own thread it would block forever.
        QMetaObject::invokeMethod(store, [] {}, Qt::BlockingQueuedConnection);
    }
    isAwaited = false;
}

void SqlStore::stop()
{
    // A second call, such as the destructor's after stopAll(), ends here.
    if (!runningStores().removeOne(this)) {
        return;
    }
    isAwaited = true;
    // Runs on the store's thread after the requests already queued. The connection and the timer
    // belong to that thread, and only from there can the object be moved back to the caller's.
    QMetaObject::invokeMethod(this, [this, home = QThread::currentThread()] {
        returnToFile();
        m_retry.stop();
        QSqlDatabase::removeDatabase(connectionName());
        m_path.clear();
        moveToThread(home);
        QThread::currentThread()->quit();
    });
    m_thread->wait();
    isAwaited = false;
}

bool SqlStore::open(const QString& path, const QStringList& schema, Damaged damaged)
{
    // Needs the old m_path, so it comes before the new one is set. The connection is removed
    // before m_isInMemory changes, because connectionName() depends on that flag.
    returnToFile();
    m_retry.stop();
    QSqlDatabase::removeDatabase(connectionName());
    m_isInMemory = false;
    m_changes.clear();

    QDir().mkpath(QFileInfo(path).path());
    m_path = path;
    m_schema = schema;
    m_damaged = damaged;
    m_tellsFailure = true;
    return (create(path) && isIntact()) || recover();
}

// The schema runs at each opening, so its statements must put up with tables that exist. The flags
// start afresh and tell of this file alone.
bool SqlStore::create(const QString& path)
{
    QSqlDatabase::removeDatabase(connectionName());
    QSqlDatabase::addDatabase("QSQLITE", connectionName()).setDatabaseName(path);
    m_isSound = true;
    m_isDamaged = false;
    return std::all_of(m_schema.cbegin(), m_schema.cend(),
                       [this](const QString& statement) { return attempt(statement).isActive(); });
}

bool SqlStore::isIntact()
{
    QSqlQuery check = attempt("PRAGMA quick_check(1)");
    // A sound file gives the single row "ok". A check that can't even run has cleared m_isSound
    // through logFailure().
    m_isDamaged = m_isDamaged || (check.next() && check.value(0) != "ok");
    return m_isSound && !m_isDamaged;
}

void SqlStore::close()
{
    returnToFile();
    // A database in memory is gone once its connection closes, so that one stays open.
    if (!m_isInMemory) {
        QSqlDatabase::database(m_connectionName, false).close();
    }
}

QString SqlStore::connectionName() const
{
    // Two names, because returnToFile() opens the file while the memory's database still exists.
    return m_isInMemory ? m_connectionName + " in memory" : m_connectionName;
}

void SqlStore::noteChange(const QSqlQuery& query, const QVariantList& values)
{
    if (m_isInMemory && query.isActive() && !query.isSelect()) {
        m_changes.append({query.lastQuery(), values});
    }
}

QSqlDatabase SqlStore::database() const
{
    return QSqlDatabase::database(connectionName());
}

QSqlQuery SqlStore::run(const QString& statement, const QVariantList& values)
{
    // In memory canRecover() is false, which ends the repetition. It is false within a transaction
    // as well, where inTransaction() repeats the whole work.
    if (QSqlQuery query = attempt(statement, values); query.isActive() || !canRecover()) {
        noteChange(query, values);
        return query;
    }
    recover();
    return run(statement, values);
}

QSqlQuery SqlStore::attempt(const QString& statement, const QVariantList& values)
{
    for (int locked = 1;; ++locked) {
        QSqlQuery query(database());
        query.setForwardOnly(true);
        if (query.prepare(statement) && execute(query, values)) {
            return query;
        }
        // A running timer means that the store is in memory and merely tries the file again.
        // Waiting there would hold up the requests.
        const bool isWorthAWait = locked < MOST_LOCKED && !isAwaited && !m_retry.isActive();
        if (!isWorthAWait || !meansLocked(query.lastError())) {
            logFailure(statement, query.lastError());
            return query;
        }
    }
}

bool SqlStore::write(const QString& statement, const QVariantList& values)
{
    return run(statement, values).isActive();
}

// Neither waits anew for a locked file nor recovers. Rows stored before a failing one stay, unless
// inTransaction() surrounds the call.
bool SqlStore::writeAll(const QString& statement, const QList<QVariantList>& rows)
{
    QSqlQuery query(database());
    const auto store = [&](const QVariantList& values) {
        const bool isDone = execute(query, values);
        noteChange(query, values);
        return isDone;
    };
    if (query.prepare(statement) && std::all_of(rows.begin(), rows.end(), store)) {
        return true;
    }
    logFailure(statement, query.lastError());
    return false;
}

bool SqlStore::execute(QSqlQuery& query, const QVariantList& values)
{
    for (int position = 0; position < values.size(); ++position) {
        // A text that was never set is an empty one, not NULL.
        const QVariant& value = values.at(position);
        query.bindValue(position, value.type() == QVariant::String && value.isNull() ? QVariant("") : value);
    }
    return query.exec();
}

bool SqlStore::inTransaction(const std::function<bool()>& work)
{
    const int changesBefore = m_changes.size();
    m_isInTransaction = true;
    const bool isDone = attempt("BEGIN").isActive() && work() && attempt("COMMIT").isActive();
    m_isInTransaction = false;
    if (!isDone) {
        database().rollback();
        // Drops only what this work has noted: with 3 changes before and 2 added, the first 3
        // remain.
        m_changes.erase(m_changes.begin() + changesBefore, m_changes.end());
    }
    // The work may run a second time from its start, so it mustn't rely on what the first run left
    // behind. Work that answers false while all statements succeeded isn't repeated.
    return isDone || (canRecover() && recover() && inTransaction(work));
}

void SqlStore::logFailure(const QString& statement, const QSqlError& error)
{
    m_isSound = false;
    m_isDamaged = m_isDamaged || meansDamage(error);
    qWarning() << m_connectionName << statement << error.text();
    if (isAwaited && meansLocked(error)) {
        // Another program holds the file. The rest is still tried, but doesn't wait five seconds a statement.
        database().exec("PRAGMA busy_timeout = 0");
    }
}
