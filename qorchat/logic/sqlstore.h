#pragma once

#include <functional>
#include <QObject>
#include <QSqlQuery>
#include <QStringList>
#include <QUuid>
#include <QVariant>

class QThread;

/// What travels with a request to a store and comes back with its result.
inline QString newTaskId()
{
    return QUuid::createUuid().toString();
}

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

protected:
    /// What becomes of a damaged file: a cache is made anew.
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
    /// All that the work writes, or nothing when it answers false.
    bool inTransaction(const std::function<bool()>& work);
    /// Whether every statement since the file was opened has succeeded.
    bool isSound() const { return m_isSound; }

private:
    QSqlDatabase database() const;
    static bool execute(QSqlQuery& query, const QVariantList& values);
    bool create(const QStringList& schema);
    bool isIntact();
    void logFailure(const QString& statement, const QSqlError& error);

    const QString m_connectionName;
    QThread* const m_thread;
    QString m_path;
    bool m_isSound = false;
    bool m_isDamaged = false;
};
