/*
 * Runs uploads and downloads against a local service and checks how they end. The fixture gathers
 * the ends in one list: a place when a transfer has finished, an error type when it has failed. A
 * test starts transfers, waits for the list to fill, then looks at the files on disk and at the
 * requests that the service received. Faults are ordered from the service before the request that
 * is to meet them. The last two tests turn to the downloader for web addresses, which answers by a
 * signal of its own or by a return value.
 */
#include "common/trustedauthorities.h"
#include "filemanager/storagetask.h"
#include "filemanager/wqfilemanager.h"
#include "filemanager/wqhttpdownloader.h"
#include "localservice.h"
#include "state.h"
#include "support/plainclient.h"
#include "support/session.h"

namespace {

constexpr char ROOM[] = "u-annau-ben";

class Transfers : public InSession
{
protected:
    Transfers()
    {
        trustAuthorityFile();
        // The plain client signs in just to get a token, which goes into the context by hand
        // together with the address; the file manager finds itself in a session without a sign-in
        // of its own.
        PlainClient anna(service);
        anna.login("anna@harbour.test", "t-harbour");
        context.setToken(QString::fromStdString(anna.token));
        context.setServer(QString::fromStdString(service.address()));
        const auto finished = [this](const QString&, const QString& place) { ends.append(place); };
        const auto failed = [this](const QString&, const QString& type) { ends.append(type); };
        QObject::connect(&files, &WqFileManager::sig_uploadFinished, finished);
        QObject::connect(&files, &WqFileManager::sig_downloadFinished, finished);
        QObject::connect(&files, &WqFileManager::sig_uploadError, failed);
        QObject::connect(&files, &WqFileManager::sig_downloadError, failed);
        writeFile(source, content);
    }

    // Takes the ends out of the list, so that the next call waits for a new one. Two that have
    // come by then are joined, as in "UNKNOWN and UNKNOWN", and fail a comparison with one. When
    // the wait runs out, the result is empty.
    QString end()
    {
        waitFor([this] { return !ends.isEmpty(); });
        return std::exchange(ends, {}).join(" and ");
    }
    QString upload(bool encrypted = false)
    {
        files.uploadFile(source, ROOM, "m", encrypted);
        // The id is what follows the last slash of the place. An error type has no slash and comes
        // through whole, so that tests can compare it as well.
        return end().section('/', -1);
    }
    QString download(const QString& id, const QString& key = {})
    {
        files.downloadFile(id, target, "m", ROOM, key);
        return end();
    }

    LocalService service;
    QStringList ends;
    WqFileManager files;
    // The length is given because a zero byte is among the six; 50,000 times six makes 300,000
    // bytes. Line ends, hyphens, zero and 0xff would show a transfer that treats the content as
    // text.
    const QByteArray content = QByteArray("\r\n--\0\xff", 6).repeated(50'000);
    const QString source = home.filePath("a \"quoted\"\nname.bin");
    // Neither folder exists yet: the download has to make them.
    const QString target = home.filePath("new/folder/copy.bin");
};

TEST_F(Transfers, carryAFileByteForByteAndKeepTheOldOneWhenTheyBreak)
{
    const QString id = upload();
    ASSERT_EQ(download(id), target);
    EXPECT_TRUE(readFile(target) == content);

    // From here on the target holds a whole copy. The failing downloads below must leave it as it
    // is and no ".tmp" beside it, which is checked once after the last of them.
    service.cutNext("/download/stream/");
    EXPECT_EQ(download(id), "UNKNOWN");
    service.answerNext("/download/stream/", {{"msg", {{"errorType", "GONE"}}}}, 404);
    EXPECT_EQ(download(id), "GONE");
    service.answerNext("/search/", {{"type", "success"}});
    EXPECT_EQ(download(id), "SEARCH_ERROR");
    // An id with a path in it must end like a file that is gone, not lead to another address of
    // the service.
    EXPECT_EQ(download("../finish/" + id), "FILE_EXPIRED");
    EXPECT_TRUE(readFile(target) == content);
    EXPECT_FALSE(QFile::exists(target + ".tmp"));

    // The first 1,000 bytes of the same content count as a download that broke off, and are
    // replaced. Other content is the user's, so the new copy goes beside it under a numbered name.
    writeFile(target, content.left(1000));
    EXPECT_EQ(download(id), target);
    EXPECT_TRUE(readFile(target) == content) << "It was half there.";
    writeFile(target, "the user's own work");
    const QString beside = home.filePath("new/folder/copy(1).bin");
    EXPECT_EQ(download(id), beside);
    EXPECT_TRUE(readFile(beside) == content);
    EXPECT_EQ(readFile(target), "the user's own work");
}

TEST_F(Transfers, endExactlyOnceHoweverTheyFail)
{
    EXPECT_EQ(upload(true), "ENCRYPTED");
    EXPECT_EQ(download("f-agenda", "key"), "ENCRYPTED");
    // Encrypted transfers are refused in both directions before a request goes out.
    EXPECT_TRUE(service.received("/storemgr/").empty());

    service.answerRubbishNext("/finish/", LocalService::Rubbish::NoJson);
    EXPECT_EQ(upload(), "UNKNOWN");

    // Without this, the request of the upload above would satisfy the wait below, and the stop
    // could come before the new upload is on its way.
    service.forgetReceived();
    service.ignoreNext("/file/upload/");
    files.uploadFile(source, ROOM, "m", false);
    ASSERT_TRUE(waitFor([&] { return !service.received("/file/upload/").empty(); }));
    files.stopUpload("m");
    EXPECT_EQ(end(), "UNKNOWN");
    EXPECT_TRUE(waitFor([&] { return !service.received("/shutdown/").empty(); }));

    // Shortened this late on purpose: the upload above had to be ended by stopUpload, and silence
    // ends with the same "UNKNOWN".
    StorageTask::setSilenceLimit(100);
    service.ignoreNext("/upload/ready");
    EXPECT_EQ(upload(), "UNKNOWN");
}

TEST_F(Transfers, ofManyFilesUploadAFewAtATime)
{
    constexpr int atATime = 4;
    constexpr int count = 300; // With a network for each, the process would run out of files.
    for (int at = 0; at < atATime; ++at) {
        // Holds the first four uploads long enough to count the requests while the others are
        // still queued.
        service.delayNext("/file/upload/", std::chrono::milliseconds(300));
    }
    for (int at = 0; at < count; ++at) {
        files.uploadFile(source, ROOM, QString::number(at), false);
    }
    files.stopUpload(QString::number(count - 1)); // It still waits.
    EXPECT_EQ(end(), "UNKNOWN");
    ASSERT_TRUE(waitFor([&] { return service.received("/file/upload/").size() == atATime; }));
    EXPECT_EQ(service.received("/upload/ready").size(), atATime);
    // 300 were asked for, and end() has already taken the stopped one out of the list, which
    // leaves 299.
    EXPECT_TRUE(waitFor([&] { return ends.size() == count - 1; }));
    EXPECT_FALSE(ends.contains("UNKNOWN"));
}

TEST_F(Transfers, ofOneFileForManyMessagesFetchItOnceAndShareNothing)
{
    const QString id = upload();
    service.forgetReceived();
    constexpr int count = 300; // With a network for each, the process would run out of files.
    for (int at = 0; at < count; ++at) {
        files.downloadFile(id, home.filePath("%1/copy").arg(at), QString::number(at), ROOM, {});
    }
    ASSERT_TRUE(waitFor([&] { return ends.size() == count; }));
    EXPECT_EQ(service.received("/download/stream/").size(), 1U);
    // Were the copies links to one file, this change would show in the neighbours 0 and 2.
    writeFile(home.filePath("1/copy"), "changed");
    EXPECT_TRUE(readFile(home.filePath("0/copy")) == content);
    EXPECT_TRUE(readFile(home.filePath("2/copy")) == content);

    // What somebody has changed is no copy any more.
    for (int at = 0; at < count; ++at) {
        QFile::remove(home.filePath("%1/copy").arg(at));
    }
    // Waiting for the 300 ends did not take them out; end() would return them at once.
    ends.clear();
    EXPECT_EQ(download(id), target);
    EXPECT_TRUE(readFile(target) == content);
}

TEST_F(Transfers, thatNobodyAskedForHaveALimit)
{
    const QString id = upload();
    // The limit is 299,999 bytes, one less than the file has.
    files.downloadFile(id, target, "m", ROOM, {}, content.size() - 1);
    EXPECT_EQ(end(), "TOO_LARGE");
    EXPECT_FALSE(QFile::exists(target));
    // Same file, place and message, first with the limit and then without: the second request
    // lifts the limit of the one under way, so that the first end to come is the target and not
    // "TOO_LARGE".
    files.downloadFile(id, target, "m", ROOM, {}, content.size() - 1);
    EXPECT_EQ(download(id), target); // The user has clicked meanwhile.
}

TEST_F(Transfers, fromTheWebReplaceAFileOnlyWithAWholeOne)
{
    QString picture;
    service.run([&](State& state) {
        state.people.at("u-anna").picture = "pixels";
        picture = QString::fromStdString(state.pictureUrl(state.people.at("u-anna")));
    });
    const QString absent = context.server() + "/absent";
    writeFile(home.filePath("web/kept"), "good");
    WqHttpDownloader downloader;
    QObject::connect(&downloader, &WqHttpDownloader::sig_downloadFinished,
                     [&](bool ok, const QString& name) { ends.append(name + (ok ? " came" : " failed")); });
    downloader.addFile(absent, home.filePath("web"), "kept", {});
    downloader.addFile("file://" + source, home.filePath("web"), "local", {});
    downloader.addFile(picture, home.filePath("web"), "first", {});
    // The same address as for "first": it is announced once, under the last name, but both files
    // are written. That is why four entries give three ends.
    downloader.addFile(picture, home.filePath("web"), "last", {});
    EXPECT_TRUE(downloader.startListDownLoad());
    EXPECT_FALSE(downloader.startListDownLoad());
    ASSERT_TRUE(waitFor([&] { return ends.size() == 3; }));
    EXPECT_EQ(end(), "kept failed and local failed and last came");
    EXPECT_EQ(readFile(home.filePath("web/first")), "pixels");

    EXPECT_FALSE(downloader.syncDownload(absent, home.filePath("web"), "kept", {}, true));
    // The last argument says whether to replace. With false, a file that is there already counts
    // as success and stays "good".
    EXPECT_TRUE(downloader.syncDownload(picture, home.filePath("web"), "kept", {}, false));
    EXPECT_EQ(readFile(home.filePath("web/kept")), "good");
    EXPECT_TRUE(downloader.syncDownloadDirect(picture, home.filePath("web"), "kept", {}, true));
    EXPECT_EQ(readFile(home.filePath("web/kept")), "pixels");
}

TEST_F(Transfers, thatAreWaitedForRunNothingOfTheCallersAndEndWithHisThread)
{
    // The request is never answered, so that the interruption is what ends the wait.
    service.ignoreNext("/silent");
    bool hasRun = false;
    bool isThere = true;
    const std::unique_ptr<QThread> caller(QThread::create([&, url = context.server() + "/silent"] {
        WqHttpDownloader downloader;
        // Queued for the caller's thread: it would run if the download waited in an ordinary event
        // loop there.
        QMetaObject::invokeMethod(&downloader, [&] { hasRun = true; }, Qt::QueuedConnection);
        isThere = downloader.syncDownloadDirect(url, home.filePath("web"), "file", {}, true);
    }));
    caller->start();
    EXPECT_TRUE(waitFor([&] { return !service.received("/silent").empty(); }));
    caller->requestInterruption();
    caller->wait();
    EXPECT_FALSE(hasRun);
    EXPECT_FALSE(isThere);
    EXPECT_TRUE(QDir(home.filePath("web")).isEmpty());
}

} // namespace
