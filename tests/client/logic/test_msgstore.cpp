/*
 * Drives WqMsgSqlMgr through its signals against a real SQLite file in the temporary home. The
 * store works in its own thread and handles requests in the order they are emitted, so a test can
 * emit several and wait once. Answers land in one shared list, which read() turns into a string of
 * one-letter ids, newest first. The expected strings therefore check content and order together.
 */
#include "dataDef/chatkinds.h"
#include "logic/metatypes.h"
#include "logic/wqmsgsqlmgr.h"
#include "support/fulldisk.h"
#include "support/session.h"

#include <QSqlDatabase>

namespace {

// Builds a message whose sender and time follow from its arguments: id "a" at minute 1 comes from
// "u-a", 60'000 ms after the fixed start. The text also serves as file name, so file searches have
// something to find.
ChatMsgData message(const QString& id, int minute, const QString& text = {}, int kind = MsgKind::Text)
{
    ChatMsgData msg;
    msg.setSessionId("room");
    msg.setMsgId(id);
    msg.setSenderId("u-" + id);
    msg.setMsgTime(QString::number(1'700'000'000'000 + minute * 60'000LL));
    msg.setMsgContent(text);
    msg.setFileName(text);
    msg.setMsgType(kind);
    return msg;
}

class MessageStore : public NewUser
{
protected:
    MessageStore()
    {
        // Queued signals carry their arguments by registered type name, so the types must be known
        // before the first signal crosses threads.
        registerMetaTypes();
        // With ears as context the lambdas run in the test's thread, so the fields they write need
        // no lock.
        const auto keep = [this](const QList<ChatMsgData>& list) { answer = list; };
        QObject::connect(&store, &WqMsgSqlMgr::sig_onGetHistoryDataList, &ears, keep);
        QObject::connect(&store, &WqMsgSqlMgr::sig_onGetLastMsgList, &ears, keep);
        QObject::connect(&store, &WqMsgSqlMgr::sig_onStoreFailed, &ears, [this] { ++failures; });
    }

    void finish()
    {
        // Waiting comes first: settle() can only deliver results that the stores have already
        // sent.
        SqlStore::waitForAll();
        settle();
    }

    QString read(ChatMsgQuery query)
    {
        // Overwrites the session of the query, so the cases below can leave it empty.
        query.sessionId = "room";
        emit store.sig_getHistoryDataList(query);
        finish();
        QString ids;
        for (const ChatMsgData& msg : answer) {
            ids += msg.getMsgId();
        }
        return ids;
    }

    const QString path = home.filePath("TestMsg1.db");
    QObject ears;
    QList<ChatMsgData> answer;
    int failures = 0;
    // Declared last and so destroyed first, while the fields its signals write to still exist.
    WqMsgSqlMgr store;
};

TEST_F(MessageStore, cutsPagesByTimeAndFiltersThem)
{
    ChatMsgData burning = message("x", 3, "100% secret");
    burning.setUserData(BURN_MARK);
    emit store.sig_createAndOpenTable(path);
    // Covers ties and duplicates: d and e share minute 4, and the later added e counts as newer.
    // The second "a" at minute 9 is ignored, otherwise it would stand between f and e.
    emit store.sig_addDataList("room",
                               {message("d", 4, "100% sure"), message("e", 4, "1000"), burning,
                                message("f", 2000, "plan.pdf", MsgKind::File), message("a", 1),
                                message("b", 2, "old.pdf", MsgKind::OtherFile), message("c", 3), message("a", 9)});
    // Each row gives the expected ids and then the query. The burning message x never appears, and
    // an unknown message id gives an empty page instead of the newest one. The search ignores
    // case, so "100% SURE" finds d. The long search text takes 51'000 bytes in UTF-8 and must come
    // back empty without a reported failure. The row with a point in time leaves out f, which lies
    // 2000 minutes, more than a day, after the start.
    const struct
    {
        const char* ids;
        ChatMsgQuery query;
    } cases[] = {
        {"fedcba", {}},
        {"fed", {"", "", "", "", 0, -1, 2, -1, false, {}}},
        {"dcb", {"", "", "e", "", 0, -1, 2, -1, false, {}}},
        {"dcb", {"", "", "b", "", 0, -1, 2, 1, false, {}}},
        {"fedc", {"", "", "c", "", 0, -1, -1, 0, false, {}}},
        {"", {"", "", "unknown", "", 0, -1, 2, -1, false, {}}},
        {"d", {"", "", "", "100% SURE", 0, -1, -1, -1, false, {}}},
        {"", {"", "", "", QString(17'000, QChar(0x5b57)), 0, -1, -1, -1, false, {}}},
        {"c", {"", "u-c", "", "", 1, -1, -1, -1, false, {}}},
        {"edcba", {"", "", "", "", 0, 1'700'000'000'000, -1, -1, false, {}}},
        {"b", {"", "", "f", "pdf", 2, -1, 5, -1, false, {}}},
        {"", {"", "", "", "", 5, -1, -1, -1, false, {}}},
    };
    for (const auto& [ids, query] : cases) {
        EXPECT_EQ(read(query), ids) << query.msgId.toStdString() << ' ' << query.searchText.toStdString();
    }
    int count = 0;
    // Runs in the store's thread and blocks until done, so count is set before it is compared. The
    // 7 are the six visible ids and x, without the repeated "a".
    QMetaObject::invokeMethod(&store, [&] { count = store.getCountBySessionId("room"); }, Qt::BlockingQueuedConnection);
    EXPECT_EQ(count, 7);
    EXPECT_EQ(failures, 0);
}

TEST_F(MessageStore, opensAnOlderFileAndFailsWhatWasUnderWay)
{
    {
        QSqlDatabase old = QSqlDatabase::addDatabase("QSQLITE", "old");
        old.setDatabaseName(path);
        ASSERT_TRUE(old.open());
        // The old table has only two columns and no unique key, so "room" can occur twice; the
        // first row's 7 is the one kept.
        QSqlQuery(old).exec("create table LastHistoryRecord(msgItemKey, msgUnReadCount)");
        QSqlQuery(old).exec("insert into LastHistoryRecord values ('room', 7), ('room', 8)");
    }
    // The block above has destroyed the last handle to the connection; Qt warns when a connection
    // is removed while still in use.
    QSqlDatabase::removeDatabase("old");
    ChatMsgData msg = message("a", 1, "stays");
    // Larger than 32 bits, to show that the sequence number isn't cut on its way through the file.
    msg.setMsgSeq(5'000'000'000);
    // Has the same message id in another session, so a withdrawal that looked only at the id would
    // hit the message in "room".
    ChatMsgData foreign = message("a", 1, "withdrawn", MsgKind::Withdrawn);
    foreign.setSessionId("other");
    emit store.sig_createAndOpenTable(path);
    emit store.sig_addDataList("room", {msg});
    emit store.sig_updateWithdrawData("other", foreign);
    // Opening again ends whatever was still being sent, which is why the state below is Failed.
    emit store.sig_createAndOpenTable(path);
    emit store.sig_getLastMsgList();
    finish();
    ASSERT_EQ(answer.size(), 1);
    EXPECT_EQ(answer[0].getLastMsgUnreadCount(), 7);
    EXPECT_EQ(answer[0].getMsgContent(), "stays");
    EXPECT_EQ(answer[0].getMsgSeq(), 5'000'000'000);
    EXPECT_EQ(answer[0].getIsSuccess(), SendState::Failed);
}

TEST_F(MessageStore, keepsADamagedFileUnderAnotherNameAndBeginsAnew)
{
    QString keptAs;
    QObject::connect(&store, &WqMsgSqlMgr::sig_onStoreReplaced, &ears, [&](const QString& path) { keptAs = path; });
    emit store.sig_createAndOpenTable(path);
    // The long text makes the file big enough that 50'000 bytes can be cut off its end and some
    // still remain.
    emit store.sig_addDataList("room", {message("a", 1, QString(100'000, 'x'))});
    emit store.sig_closeDb();
    finish();
    // One file is a database cut short, the other has no database header at all. In both cases the
    // damaged bytes must survive unchanged under the reported name, while the new store holds only
    // b.
    for (const QByteArray& content : {readFile(path).chopped(50'000), QByteArray(4096, 'x')}) {
        writeFile(path, content);
        emit store.sig_createAndOpenTable(path);
        emit store.sig_addDataList("room", {message("b", 1)});
        EXPECT_EQ(read({}), "b");
        EXPECT_EQ(readFile(keptAs), content);
        emit store.sig_closeDb();
        finish();
    }
    EXPECT_EQ(failures, 0);
}

TEST_F(MessageStore, worksInMemoryWhileItsFileCannotBeWritten)
{
    emit store.sig_createAndOpenTable(path);
    emit store.sig_addDataList("room", {message("a", 1), message("b", 2)});
    emit store.sig_closeDb();
    finish();
    {
        // While this object lives, the store can't write its file. Adding c and deleting a still
        // take effect for readers, and the trouble is reported once, not once per request.
        const FullDisk disk;
        emit store.sig_createAndOpenTable(path);
        emit store.sig_addDataList("room", {message("c", 3)});
        emit store.sig_delDataByMsgId("room", "a");
        EXPECT_EQ(read({}), "cb");
        EXPECT_EQ(failures, 1);
    }
    // The disk has room again, so the changes made in memory must be in the file after closing and
    // reopening.
    emit store.sig_closeDb();
    emit store.sig_createAndOpenTable(path);
    EXPECT_EQ(read({}), "cb");
    EXPECT_EQ(failures, 1);
}

TEST_F(MessageStore, placesAFailedMessageAboveWhatIsWrittenAfterIt)
{
    ChatMsgData failed = message("f", 60); // by a clock that is ahead
    failed.setIsSuccess(SendState::Failed);
    emit store.sig_createAndOpenTable(path);
    emit store.sig_addDataList("room", {message("a", 1), failed});
    MsgDelivery delivery;
    // Time alone would put f at minute 60 above b at minute 2; what arrives after the failure
    // still counts as newer.
    delivery.messages = {message("b", 2)};
    emit store.sig_takeDelivery(delivery);
    EXPECT_EQ(read({}), "bfa");
}

TEST_F(MessageStore, keepsAFailedMessageInSightBelowWhatWasMissed)
{
    const auto inState = [](int state, const char* id, qint64 second) {
        ChatMsgData msg = message(id, second);
        msg.setIsSuccess(state);
        return msg;
    };
    emit store.sig_createAndOpenTable(path);
    emit store.sig_addDataList("room", {inState(SendState::Sent, "a", 1), inState(SendState::Failed, "f", 2)});
    MsgDelivery delivery;
    // The source decides the order: missed messages were sent before the user came back, so the
    // failed one stays the newest even though c has a later time.
    delivery.source = MsgDelivery::Missed;
    delivery.rooms.insert("room", {});
    delivery.messages = {inState(SendState::Sent, "b", 3), inState(SendState::Sent, "c", 5)};
    emit store.sig_takeDelivery(delivery);
    EXPECT_EQ(read({}), "fcba");

    emit store.sig_addDataList("room", {inState(SendState::Sending, "s", 4)});
    // Failing moves s to the top, above c from minute 5 and above f, which failed earlier.
    emit store.sig_updateData("room", inState(SendState::Failed, "s", 4));
    EXPECT_EQ(read({}), "sfcba");

    emit store.sig_addDataList("room", {inState(SendState::Sending, "q", 4)});
    emit store.sig_createAndOpenTable(path); // The program had ended.
    EXPECT_EQ(read({}), "qsfcba");
}

} // namespace
