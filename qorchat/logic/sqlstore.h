#pragma once

#include <functional>
#include <QBasicTimer>
#include <QObject>
#include <QSqlQuery>
#include <QStringList>
#include <QUuid>
#include <QVariant>

class QSqlError;
class QThread;

/// What travels with a request to a store and comes back with its result.
inline QString newTaskId()
{
    return QUuid::createUuid().toString();
}

/// Whether the file is no whole database, rather than locked or without room.
bool meansDamage(const QSqlError& error);

/// One SQLite file and the thread that works on it. A store is made on the GUI thread and moves to its own, so that
/// its slots, reached through signals, run there in the order of the requests. The thread ends with the application
/// object, once all that was asked for is done.
class SqlStore : public QObject
{
    Q_OBJECT

public:
    /// The destructor of a store calls stop() first.
    ~SqlStore() override;

    /// Waits until every store has done what was asked of it so far.
    static void waitForAll();
    /// Does what was asked for, closes the file and ends the thread.
    void stop();

signals:
    // Of a store that keeps what it holds.
    /// The file can't be written, and the store works in memory. Once for each opening.
    void sig_onStoreFailed();
    /// The file was damaged. It has this path now, and an empty one is in its place.
    void sig_onStoreReplaced(QString keptAs);

protected:
    /// A cache is made anew from a damaged file, and fails while its file can't be written. What is nowhere else is
    /// kept: the damaged file under another name, and what can't be written in memory, until it can be.
    enum class Damaged { Keep, Replace };

    explicit SqlStore(const QString& connectionName);

    // For the store's thread.
    /// Opens or makes the file, in the place of an earlier one, and runs the schema's statements.
    bool open(const QString& path, const QStringList& schema, Damaged damaged);
    /// The next statement opens the file again.
    void close();
    /// The query is active if it succeeded; a failure is logged.
    QSqlQuery run(const QString& statement, const QVariantList& values = {});
    bool write(const QString& statement, const QVariantList& values = {});
    /// The statement once for each row of values, until one fails.
    bool writeAll(const QString& statement, const QList<QVariantList>& rows);
    /// All that the work writes, or nothing when it answers false. Work that fails with the file is done once more.
    bool inTransaction(const std::function<bool()>& work);
    /// After the last row: whether reading has failed before it, and is worth another try.
    bool readsAgain(QSqlQuery& rows);
    /// Whether every statement since the file was opened has succeeded.
    bool isSound() const { return m_isSound; }
    /// Whether what was written lies in the file.
    bool isInFile() const { return !m_isInMemory; }

private:
    struct Change
    {
        QString statement;
        QVariantList values;
    };

    QString connectionName() const;
    QSqlDatabase database() const;
    bool create(const QString& path);
    bool isIntact();
    QSqlQuery attempt(const QString& statement, const QVariantList& values = {});
    static bool execute(QSqlQuery& query, const QVariantList& values);
    void noteChange(const QSqlQuery& query, const QVariantList& values);
    void logFailure(const QString& statement, const QSqlError& error);

    // sqlstore_recovery.cpp: what is done after a failure.
    bool canRecover() const;
    bool recover();
    bool beginAnew();
    bool workInMemory();
    void copyFile();
    void returnToFile();
    bool repeatChanges();
    void timerEvent(QTimerEvent* event) override;

    const QString m_connectionName;
    QThread* const m_thread;
    QString m_path;
    QStringList m_schema;
    Damaged m_damaged = Damaged::Replace;
    bool m_isSound = false;
    bool m_isDamaged = false;
    bool m_isInTransaction = false;

    bool m_isInMemory = false;
    bool m_tellsFailure = false;
    QList<Change> m_changes; ///< made in memory
    QBasicTimer m_retry;
};
