// Prints how long the message store takes with 100,000 messages in 200 conversations, half of them in one, and what a
// file of 100 MB costs the client.

#include "filemanager/wqfilemanager.h"
#include "logic/metatypes.h"
#include "logic/wqmsgsqlmgr.h"
#include "storedchat.h"
#include "support/figures.h"
#include "support/fulldisk.h"
#include "support/program.h"
#include "support/signedinclient.h"

#include <QElapsedTimer>
#include <QTimer>

namespace {

constexpr int MESSAGES = 100'000;
constexpr int BATCH = 1000;

// Even numbers go to "large", odd ones in turn to 199 others: 401 / 2 is 200, and 200 % 199 gives
// conversation "1". Numbers rise within a batch, so the last assignment leaves the newest sequence
// number of each room; for the batch from 0, "large" ends at 999, which is message 998.
MsgDelivery batchFrom(int first)
{
    MsgDelivery delivery;
    delivery.source = MsgDelivery::Offline;
    for (int number = first; number < first + BATCH; ++number) {
        ChatMsgData msg;
        msg.setSessionId(number % 2 == 0 ? "large" : QString::number(number / 2 % 199));
        msg.setMsgId(QString::number(number));
        msg.setSenderId("u-ben");
        msg.setMsgType(MsgKind::Text);
        msg.setMsgSeq(number + 1);
        msg.setIsSuccess(SendState::Sent);
        msg.setMsgTime(QString::number(1'700'000'000'000 + number));
        msg.setMsgContent(QStringLiteral("An ordinary line of a conversation, number %1 of many.").arg(number));
        delivery.messages.append(msg);
        delivery.rooms[msg.getSessionId()].newest = number + 1;
    }
    return delivery;
}

// The requests are signals to the store. Waiting before keeps earlier work out of the figure, and
// waiting after brings the request's own work into it.
void measure(const char* what, const std::function<void()>& request)
{
    SqlStore::waitForAll();
    QElapsedTimer timer;
    timer.start();
    request();
    SqlStore::waitForAll();
    figures() << what << ": " << timer.nsecsElapsed() / 1e6 << " ms\n";
}

TEST_F(NewUser, theStoreAnswersQuickly)
{
    registerMetaTypes();
    WqMsgSqlMgr store;
    emit store.sig_createAndOpenTable(home.filePath("TestMsg1.db"));
    // Stores 99 batches unmeasured. The hundredth is built before its measurement, so that making
    // the messages isn't counted.
    for (int first = 0; first < MESSAGES - BATCH; first += BATCH) {
        emit store.sig_takeDelivery(batchFrom(first));
    }
    const MsgDelivery last = batchFrom(MESSAGES - BATCH);
    measure("a batch of 1,000", [&] { emit store.sig_takeDelivery(last); });
    measure("opening", [&] { emit store.sig_createAndOpenTable(home.filePath("TestMsg1.db")); });
    ChatMsgQuery query;
    query.sessionId = "large";
    query.count = 20;
    measure("the newest page", [&] { emit store.sig_getDataList(query); });
    // Message 100 has an even number and so is in "large", with 49,949 newer ones after it, from
    // 102 to 99,998.
    query.msgId = "100";
    measure("a page 50,000 deep", [&] { emit store.sig_getDataList(query); });
    measure("the session list", [&] { emit store.sig_getLastMsgList(); });
    // The query is used again, and would otherwise still carry the position of the deep page.
    query.msgId.clear();
    query.searchText = "nowhere";
    measure("a search without a hit", [&] { emit store.sig_getHistoryDataList(query); });
    const FullDisk disk;
    // Message 0 is in "large" too, so there is something to delete.
    measure("the first write on a full disk", [&] { emit store.sig_delDataByMsgId("large", "0"); });
}

/// At full speed: waiting for a condition pauses between its looks.
template<class Signal>
void runUntil(Signal signal)
{
    // The loop is the receiver, so the connection ends with it. A minute without the signal also
    // ends the wait, and nothing tells the caller which it was: the checks after the call have to.
    QEventLoop loop;
    QObject::connect(WqFileManager::Instance(), signal, &loop, &QEventLoop::quit);
    QTimer::singleShot(std::chrono::minutes(1), &loop, &QEventLoop::quit);
    loop.exec();
}

// Linux gives the highest resident memory so far in kB: "VmHWM: 204800 kB" becomes 200. A peak
// doesn't fall, so the difference of two shows just what went beyond the earlier one.
qint64 peakMegabytes()
{
    QFile status("/proc/self/status");
    status.open(QIODevice::ReadOnly);
    return QString::fromUtf8(status.readAll()).section("VmHWM:", 1).simplified().section(' ', 0, 0).toLongLong() / 1024;
}

TEST_F(NewUser, aLargeFileIsNotHeldInMemory)
{
    // In a process of its own, because the peak is read for this process and must not include the
    // service's share.
    Program service;
    service.start(QCoreApplication::applicationDirPath() + "/localservice",
                  {"--port", "0", "--folder", home.filePath("service")});
    // The service prints its address and then its certificate file, each as the last word of a
    // line. They have to be read in this order, and the certificate set before the client
    // connects.
    const QString address = service.nextLine().section(' ', -1);
    qputenv("SSL_CERT_FILE", service.nextLine().section(' ', -1).toLocal8Bit());
    auto client = std::make_unique<WholeClient>(address);
    ASSERT_TRUE(client->signIn("anna@harbour.test") && waitForChat());
    QFile large(home.filePath("large.bin"));
    ASSERT_TRUE(large.open(QIODevice::WriteOnly));
    for (int megabyte = 0; megabyte < 100; ++megabyte) {
        // Each megabyte is filled with its own number, so that a piece lost or swapped shows in
        // the comparison.
        large.write(QByteArray(1 << 20, static_cast<char>(megabyte)));
    }
    large.close();

    const qint64 before = peakMegabytes();
    QElapsedTimer timer;
    timer.start();
    WqMsgCtrl::Instance()->sendFile(SessionType::Person, "u-ben", large.fileName());
    // What the caller is held for; the upload itself goes on in the loop below.
    figures() << "the call: " << timer.elapsed() << " ms\n";
    runUntil(&WqFileManager::sig_uploadFinished);
    ASSERT_TRUE(waitFor([] { return newest().getIsSuccess() == SendState::Sent; }));
    const QString copy = newest().getFileLocalPath();
    // With the copy gone, the content has to come from the service again, to the same place.
    QFile::remove(copy);
    WqMsgCtrl::Instance()->downloadMessage(newest());
    runUntil(&WqFileManager::sig_downloadFinished);
    figures() << "there and back: " << timer.elapsed() << " ms, " << peakMegabytes() - before << " MB more\n";
    EXPECT_EQ(QProcess::execute("cmp", {copy, large.fileName()}), 0);

    WqMsgCtrl::Instance()->sendFile(SessionType::Person, "u-ben", large.fileName());
    // The second message is in the store, so the client ends with its upload begun.
    ASSERT_TRUE(waitFor([] { return stored().size() == 2; }));
    timer.restart();
    client.reset();
    figures() << "ending during an upload: " << timer.elapsed() << " ms\n";
}

} // namespace
