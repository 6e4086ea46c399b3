/*
 * Runs the address book of WqSqlMgr and the directory cache WqEnterpriseCacheDB on a real SQLite
 * file, including one that fails or is locked. Requests are emitted as signals and carried out in
 * order; finish() waits for them and then delivers the answers to lambdas bound to ears. A second,
 * direct connection to the same file creates the trouble.
 */
#include "logic/wqenterprisecachedb.h"
#include "logic/wqsqlmgr.h"
#include "support/session.h"

#include <QSqlDatabase>

namespace {

class Stores : public InSession
{
protected:
    // Waits before the members and the session of the base class are destroyed, since pending work
    // may still need them.
    ~Stores() override { SqlStore::waitForAll(); }

    /// Lets the stores work, and delivers their results.
    static void finish()
    {
        SqlStore::waitForAll();
        settle();
    }

    const QString file = home.filePath("store.db");
    QObject ears;
};

WqAddressBook entry(const QString& id, const QString& name)
{
    WqAddressBook entry;
    entry.setId(id);
    entry.setName(name);
    return entry;
}

} // namespace

TEST_F(Stores, theAddressBookAnswersEachRequestInTurn)
{
    auto* stores = WqSqlMgr::Instance();
    QStringList heard;
    // Joins task id and result code, so "new1" means that the task "new" succeeded and "again0"
    // that "again" was refused.
    const auto note = [&](const auto&, const QString& taskId, int code) { heard << taskId + QString::number(code); };
    QObject::connect(stores, &WqSqlMgr::sig_onAddAdbkInfo, &ears,
                     [&](const WqAddressBook& data, const QString& id, int code) { note(data, id, code); });
    QObject::connect(stores, &WqSqlMgr::sig_onDelAdbkInfo, &ears,
                     [&](const QString& data, const QString& id, int code) { note(data, id, code); });
    QObject::connect(stores, &WqSqlMgr::sig_onGetAdbkList, &ears, [&](const QList<WqAddressBook>& entries) {
        for (const WqAddressBook& found : entries) {
            heard << found.getId() + "=" + found.getName();
        }
    });
    // No file has been opened yet, so this request is answered with 0 instead of being kept for
    // later.
    emit stores->sig_addAdbkInfo(entry("a", "Early"), "closed");
    emit stores->sig_createAndOpenTable(WqSqlMgr::AddressBookStore, file);
    emit stores->sig_addAdbkInfo(entry("a", "Ann"), "new");
    emit stores->sig_addAdbkInfo(entry("a", "Twice"), "again");
    emit stores->sig_addAdbkInfo(entry("", "Nobody"), "empty");
    // Unlike adding, setting a list overwrites a known id: "a" changes from Ann to Anne.
    emit stores->sig_setAdbkList({entry("a", "Anne"), entry("b", "Bo"), entry("c", "Cy")});
    emit stores->sig_updateAdbkInfo(entry("b", "O'Bo"));
    emit stores->sig_closeDb(WqSqlMgr::AddressBookStore);
    // The store opens its file again by itself after closing, so this deletion succeeds.
    emit stores->sig_delAdbkInfo("c", "reopened");
    // The answer follows the order asked for, and the deleted c leaves an empty entry, noted as
    // "=".
    emit stores->sig_getAdbkList({"b", "c", "a"});
    finish();
    EXPECT_EQ(heard, QStringList({"closed0", "new1", "again0", "empty0", "reopened1", "b=O'Bo", "=", "a=Anne"}));
}

TEST_F(Stores, aDirectoryThatFailsHalfwayLeavesTheOldOneWithItsTime)
{
    WqEnterpriseCacheDB cache;
    qint64 time = -1;
    QStringList read;
    QObject::connect(&cache, &WqEnterpriseCacheDB::sig_onGetPersonUpdateTime, &ears, [&](qint64 at) { time = at; });
    QObject::connect(&cache, &WqEnterpriseCacheDB::sig_onGetAllPersonData, &ears, [&](const WqAddressBookOutMap& sets) {
        for (const WqAddressBookPtr& set : sets) {
            read << set->getId() << set->getChildMap().keys();
        }
    });
    const auto store = [&](const QString& member, qint64 at) {
        // Two classifications with one order are two all the same.
        const WqAddressBookOutMap sets{{"home", makeClassification("home", "Any", "1")},
                                       {"twin", makeClassification("twin", "Twin", "1")}};
        fileMember(sets, person(member, "twin"), "home");
        emit cache.sig_updatePersonData(inTheirOrder(sets), "home", at);
    };
    const auto timeNow = [&] {
        // The question queues behind all earlier requests, so its answer reflects them.
        emit cache.sig_getPersonUpdateTime();
        finish();
        return time;
    };
    emit cache.sig_createDB(file);
    store("old", 5);
    EXPECT_EQ(timeNow(), 5);
    {
        QSqlDatabase other = QSqlDatabase::addDatabase("QSQLITE", "other");
        other.setDatabaseName(file);
        ASSERT_TRUE(other.open());
        // Makes the insert of the person "new" fail after the update has begun, as a full disk
        // would.
        other.exec("create trigger full before insert on PersonCache when new.Id='new' "
                   "begin select raise(abort, 'disk full'); end");
    }
    QSqlDatabase::removeDatabase("other");
    store("new", 9);
    // The time must not be stored after a failed update, or the old directory would pass for a
    // current one. Until the file is opened again the answer is 0.
    emit cache.sig_updatePersonTime(11);
    EXPECT_EQ(timeNow(), 0);

    emit cache.sig_createDB(file);
    emit cache.sig_getAllPersonData();
    EXPECT_EQ(timeNow(), 5);
    // The new update was undone as a whole: "home" has no members and "twin" still has "old".
    EXPECT_EQ(read, QStringList({"home", "twin", "old"}));
    context.setIsEnterprise(true); // The favourites were never stored.
    EXPECT_EQ(timeNow(), 0);
}

TEST_F(Stores, aFileThatAnotherProgramHoldsIsWaitedForOnceAtTheEnd)
{
    auto* stores = WqSqlMgr::Instance();
    int refused = 0;
    QObject::connect(stores, &WqSqlMgr::sig_onAddAdbkInfo, &ears,
                     [&](const WqAddressBook&, const QString&, int code) { refused += code == 0; });
    emit stores->sig_createAndOpenTable(WqSqlMgr::AddressBookStore, file);
    finish();
    {
        QSqlDatabase other = QSqlDatabase::addDatabase("QSQLITE", "other");
        other.setDatabaseName(file);
        // Qt keeps the connection open under its name after this handle is gone, so the lock lasts
        // until removeDatabase below.
        ASSERT_TRUE(other.open() && other.exec("BEGIN EXCLUSIVE").isActive());
    }
    for (int number = 0; number < 1000; ++number) { // More than an hour, if each of them waits.
        emit stores->sig_addAdbkInfo(entry(QString::number(number), "Ben"), {});
    }
    finish();
    QSqlDatabase::removeDatabase("other");
    // With the lock gone this one succeeds, so the count stays at 1000.
    emit stores->sig_addAdbkInfo(entry("free", "Ben"), {});
    finish();
    EXPECT_EQ(refused, 1000);
}
