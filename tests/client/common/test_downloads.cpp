/*
 * Runs the downloader and the HTTP client against a small local TCP server that replies with raw
 * bytes, so that redirects, cut-off bodies and plain rubbish can be played exactly. A test lays
 * answers down by path, starts a request and checks the files, signals, received bytes or log
 * lines that follow. Server and test share one thread, so a test has to keep handling events while
 * it waits; client calls that block go to another thread through answerOf.
 */
#include "common/wqfiledownloader.h"
#include "common/wqhttpclient.h"
#include "support/session.h"

#include <gmock/gmock.h>
#include <memory>
#include <QSignalSpy>
#include <QtConcurrentRun>
#include <QTcpServer>
#include <QTcpSocket>

namespace {

using testing::EndsWith;
using testing::HasSubstr;
using testing::Not;

/// Answers each path with the very bytes laid down for it; a path without any stays without an answer.
class Server : public QTcpServer
{
public:
    Server()
    {
        listen(QHostAddress::LocalHost);
        connect(this, &QTcpServer::newConnection, this, [this] {
            QTcpSocket* const socket = nextPendingConnection();
            // One buffer for each connection, kept by the lambda, since a request may come in
            // several pieces.
            const auto request = std::make_shared<QByteArray>();
            connect(socket, &QTcpSocket::readyRead, this, [this, socket, request] {
                *request += socket->readAll();
                const QByteArray path = request->split(' ').value(1);
                if (isWhole(*request)) {
                    // Noted even when the path has no answer, so a test can see that a request
                    // arrived and is left hanging.
                    received = *request;
                    if (answers.contains(path)) {
                        socket->write(answers.value(path));
                        // Closes after the pending bytes are sent. For a reply that promised more,
                        // this is where the body breaks off.
                        socket->disconnectFromHost();
                    }
                }
            });
        });
    }

    QString url(const QString& path) const { return QString("http://127.0.0.1:%1%2").arg(serverPort()).arg(path); }

    QMap<QByteArray, QByteArray> answers;
    QByteArray received; ///< the last request

private:
    static bool isWhole(const QByteArray& request)
    {
        // With "Content-Length: 12" and the blank line at 100, a request is whole at 100 + 4 + 12
        // = 116 bytes. The 16 is the length of the header's name with colon and space. Without
        // that header the body counts as 0, so a GET is whole at its blank line.
        const int head = request.indexOf("\r\n\r\n");
        const int length = request.indexOf("Content-Length: ");
        const int body = length < 0 ? 0 : request.mid(length + 16, 10).split('\r').first().toInt();
        return head >= 0 && request.size() >= head + 4 + body;
    }
};

class Downloads : public testing::Test
{
protected:
    void start(const QString& url, const QString& name = "file") { downloader.downloadFile(url, folder.path(), name); }
    // Hidden files count too, so a leftover temporary file is noticed.
    QStringList files() const { return QDir(folder.path()).entryList(QDir::Files | QDir::Hidden); }

    Server server;
    QTemporaryDir folder;
    WqFileDownloader downloader;
    QSignalSpy finished{&downloader, &WqFileDownloader::signal_downloadFinished};
};

TEST_F(Downloads, leaveAWholeFileOrNone)
{
    const struct
    {
        const char* path;
        QByteArray answer;
        const char* content; ///< null when there must be no file
    } examples[] = {
        {"/good", "HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\nnew!", "new!"},
        {"/missing", "HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\nsite", nullptr},
        {"/moved", "HTTP/1.1 302 Found\r\nLocation: /good\r\nContent-Length: 4\r\n\r\nhere", "new!"},
        {"/nowhere", "HTTP/1.1 302 Found\r\nContent-Length: 4\r\n\r\nhere", nullptr},
        {"/again", "HTTP/1.1 302 Found\r\nLocation: /again\r\nContent-Length: 0\r\n\r\n", nullptr},
        {"/inside", "HTTP/1.1 302 Found\r\nLocation: file:///etc/hostname\r\nContent-Length: 0\r\n\r\n", nullptr},
        {"/broken", "HTTP/1.1 200 OK\r\nContent-Length: 400\r\n\r\nnew!", nullptr},
        {"/rubbish", "rubbish", nullptr},
    };
    for (const auto& example : examples) {
        server.answers[example.path] = example.answer;
    }
    for (const auto& example : examples) {
        // An old file stands in the way each time: success must replace it and failure must remove
        // it, so no stale content passes for a download.
        writeFile(folder.filePath("file"), "old content");
        start(server.url(example.path));
        EXPECT_TRUE(waitFor([&] { return !finished.isEmpty(); })) << example.path;
        // One signal for each start, even when redirects lead through several requests or round in
        // a circle.
        EXPECT_EQ(finished.size(), 1) << example.path;
        finished.clear();
        if (example.content) {
            EXPECT_EQ(readFile(folder.filePath("file")), example.content) << example.path;
        } else {
            EXPECT_EQ(files(), QStringList()) << example.path;
        }
    }
}

TEST_F(Downloads, goNowhereElse)
{
    server.answers["/good"] = "HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\nnew!";
    // These names are empty or could lead out of the folder. They must be refused before a request
    // is sent, as the empty server.received below shows.
    for (const char* name : {"../file", "..", "a/b", "a\\b", ""}) {
        start(server.url("/good"), name);
        EXPECT_TRUE(finished.isEmpty()); // Whoever starts it waits only then.
        EXPECT_TRUE(waitFor([&] { return !finished.isEmpty(); })) << name;
        finished.clear();
    }
    start("file:///etc/hostname");
    EXPECT_TRUE(waitFor([&] { return !finished.isEmpty(); }));
    downloader.downloadFile(server.url("/good"), folder.filePath("missing"), "file");
    // The refused file URL left its signal in the spy; the missing folder adds the second.
    EXPECT_TRUE(waitFor([&] { return finished.size() == 2; }));
    EXPECT_EQ(server.received, "");
    EXPECT_EQ(files(), QStringList());
}

TEST_F(Downloads, canBeCancelled)
{
    downloader.cancelDownload();
    start(server.url("/silent"));
    EXPECT_TRUE(waitFor([&] { return !server.received.isEmpty(); }));
    start(server.url("/other"), "other"); // One at a time.
    EXPECT_TRUE(finished.isEmpty());
    // The placeholder shows whether the slot ran. It runs inside cancelDownload, so the files must
    // be gone before the signal goes out, not just some time after.
    QStringList filesAtTheEnd{"none yet"};
    QObject::connect(&downloader, &WqFileDownloader::signal_downloadFinished, [&] { filesAtTheEnd = files(); });
    downloader.cancelDownload();
    EXPECT_EQ(filesAtTheEnd, QStringList());
    EXPECT_EQ(finished.size(), 1);

    server.answers["/good"] = "HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\nnew!";
    start(server.url("/good"));
    EXPECT_TRUE(waitFor([&] { return finished.size() == 2; }));
}

/// Keeps what is logged.
class Requests : public testing::Test
{
protected:
    Requests()
    {
        // Static, as a message handler is a plain function pointer and can capture nothing. It
        // outlives a test and so has to be emptied.
        logged.clear();
        qInstallMessageHandler(
            [](QtMsgType, const QMessageLogContext&, const QString& line) { logged += line + '\n'; });
    }
    ~Requests() override { qInstallMessageHandler(nullptr); }

    static inline QString logged;
    Server server;
};

/// The server works on this thread.
template<class Request>
QString answerOf(const Request& request)
{
    // The request blocks its thread until the reply is there. On this thread it would keep the
    // server from replying, so it goes to the pool while events are handled here.
    const QFuture<QString> answer = QtConcurrent::run(request);
    waitFor([&] { return answer.isFinished(); });
    return answer.result();
}

TEST_F(Requests, runNothingElseInsideTheirCaller)
{
    server.answers["/"] = "HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n";
    EXPECT_EQ(answerOf([&] {
                  QString order;
                  QObject caller;
                  // Waits in the queue of the calling thread. A client that handled all events
                  // while waiting would run it and give "reply returned"; instead it is dropped
                  // together with caller.
                  QMetaObject::invokeMethod(&caller, [&] { order += "reply "; }, Qt::QueuedConnection);
                  WqHttpClient::getByUID(server.url("/"), "", "");
                  return order + "returned";
              }),
              "returned");
}

TEST_F(Requests, bringTheBody)
{
    server.answers["/users?name=anna"] = "HTTP/1.1 200 OK\r\nContent-Length: 13\r\n\r\n{\r\n\"a\":\n\"b\"\n}";
    const QString url = server.url("/users?name=anna");
    // Line feeds are taken out of the reply and carriage returns stay, so the 13 bytes come back
    // as 10.
    EXPECT_EQ(answerOf([&] { return WqHttpClient::getByUID(url, "", ""); }), "{\r\"a\":\"b\"}");
    EXPECT_THAT(server.received.toStdString(), Not(HasSubstr("X-")));
    EXPECT_EQ(answerOf([&] { return WqHttpClient::postByUID(url, "{\"secret\":1}", "u-anna", "t-anna"); }),
              "{\r\"a\":\"b\"}");
    EXPECT_THAT(server.received.toStdString(), HasSubstr("X-Auth-Token: t-anna\r\n"));
    EXPECT_THAT(server.received.toStdString(), EndsWith("\r\n\r\n{\"secret\":1}"));
    EXPECT_THAT(logged.toStdString(), HasSubstr("/users"));
    // The path is logged, but not the query, the posted body or the reply. "anna" is also part of
    // the user id and the token.
    for (const char* text : {"anna", "secret", "\"b\""}) {
        EXPECT_FALSE(logged.contains(text)) << text;
    }
}

TEST_F(Requests, uploadAPicture)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("picture");
    EXPECT_EQ(answerOf([&] { return WqHttpClient::postFileByQt(server.url("/avatar"), path, "u-anna", "t-anna"); }),
              "");
    EXPECT_EQ(server.received, "");

    writeFile(path, "\x89PNG");
    server.answers["/avatar"] = "HTTP/1.1 500 Oh\r\nContent-Length: 5\r\n\r\n{\n}\n\n";
    // An error status still brings its body back, here with line feeds kept, and is logged as
    // failed.
    EXPECT_EQ(answerOf([&] { return WqHttpClient::postFileByQt(server.url("/avatar"), path, "u-anna", "t-anna"); }),
              "{\n}\n\n");
    EXPECT_TRUE(logged.contains("failed:"));
    EXPECT_THAT(server.received.toStdString(), HasSubstr("multipart/form-data;boundary=----14342adejjfasdkf34234\r\n"));
    // In the body each boundary gets two dashes in front, which makes six, and the last one two
    // more behind, as multipart requires.
    EXPECT_THAT(server.received.toStdString(),
                EndsWith("\r\n\r\n------14342adejjfasdkf34234\r\n"
                         "Content-Disposition: form-data; name=\"image\"; filename=\"me.png\"\r\n"
                         "Content-Type:  image/png\r\n\r\n\x89PNG\r\n------14342adejjfasdkf34234--\r\n"));
    EXPECT_EQ(answerOf([&] { return WqHttpClient::postFileByQtHttpMultiPart(server.url("/avatar"), path, "", ""); }),
              "{\n}\n\n");
    EXPECT_THAT(server.received.toStdString(), HasSubstr("name=\"file\"; filename=\"avatar.png\"\r\n"));
}

} // namespace
