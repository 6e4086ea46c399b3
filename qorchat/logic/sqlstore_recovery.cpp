// What a store does after a failure, so that nothing which is nowhere else is lost or hidden.

#include "logic/sqlstore.h"

#include <algorithm>
#include <QDateTime>
#include <QFile>
#include <QSqlDatabase>
#include <QSqlError>

namespace {

constexpr int RETRY_MS = 5000;

} // namespace

bool SqlStore::canRecover() const
{
    return m_damaged == Damaged::Keep && !m_isSound && !m_isInMemory && !m_isInTransaction;
}

bool SqlStore::recover()
{
    const bool isReplaced = m_isDamaged && beginAnew();
    return isReplaced || (m_damaged == Damaged::Keep && workInMemory());
}

bool SqlStore::readsAgain(QSqlQuery& rows)
{
    if (!rows.lastError().isValid()) {
        return false;
    }
    logFailure(rows.lastQuery(), rows.lastError());
    rows = QSqlQuery(); // It would hold the file.
    return canRecover() && recover();
}

/// With an empty file in the place of the damaged one.
bool SqlStore::beginAnew()
{
    QSqlDatabase::removeDatabase(m_connectionName);
    if (m_damaged == Damaged::Replace) {
        QFile::remove(m_path);
        return create(m_path);
    }
    const QString keptAs = m_path + ".damaged-" + QDateTime::currentDateTime().toString("yyyyMMdd-hhmmsszzz");
    for (const char* part : {"-wal", "-shm", ""}) {
        QFile::rename(m_path + part, keptAs + part);
    }
    emit sig_onStoreReplaced(keptAs);
    return create(m_path);
}

bool SqlStore::workInMemory()
{
    QSqlDatabase::removeDatabase(m_connectionName);
    m_isInMemory = true;
    const bool isOpen = create(":memory:");
    m_retry.start(RETRY_MS, this);
    copyFile();
    if (std::exchange(m_tellsFailure, false)) {
        emit sig_onStoreFailed();
    }
    return isOpen;
}

/// What can still be read of the file.
void SqlStore::copyFile()
{
    attempt("pragma locking_mode=exclusive"); // Else reading makes another file, for which there may be no room.
    attempt("attach ? as file", {m_path});
    QStringList tables;
    for (QSqlQuery table =
             attempt("select name from file.sqlite_master where type='table' and name not like 'sqlite_%' "
                     "and name in (select name from main.sqlite_master)");
         table.next();) {
        tables.append(table.value(0).toString());
    }
    for (const QString& table : qAsConst(tables)) {
        attempt("insert into main." + table + " select * from file." + table);
    }
    attempt("detach file");
    m_isSound = true;
}

void SqlStore::timerEvent(QTimerEvent*)
{
    returnToFile();
}

/// If it can be written again.
void SqlStore::returnToFile()
{
    if (!m_isInMemory) {
        return;
    }
    const QString memory = connectionName();
    m_isInMemory = false;
    const bool isOpen = create(m_path) || (m_isDamaged && beginAnew());
    if (isOpen && repeatChanges()) {
        QSqlDatabase::removeDatabase(memory);
        m_changes.clear();
        m_retry.stop();
        return;
    }
    QSqlDatabase::removeDatabase(m_connectionName);
    m_isInMemory = m_isSound = true;
}

bool SqlStore::repeatChanges()
{
    const auto repeat = [this](const Change& change) { return attempt(change.statement, change.values).isActive(); };
    return attempt("BEGIN").isActive() && std::all_of(m_changes.cbegin(), m_changes.cend(), repeat) &&
           attempt("COMMIT").isActive();
}
