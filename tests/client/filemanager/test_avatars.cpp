/*
 * Runs the avatar manager against a small web server in the same process, whose paths stand for
 * good pictures, redirects and traps. A request goes to getAvatar, the manager writes a file to
 * the path it was given and sends sig_onDownloadAvatar, and the test waits for that signal before
 * it reads the file. Server and tests share one thread, so the server answers only while a wait
 * lets the event loop run. At the end a user look-up goes to the same kind of server.
 */
#include "support/session.h"

#include "business/wqqorconfig.h"
#include "common/appsignals.h"
#include "filemanager/wqavatardownload.h"
#include "filemanager/wqavatarmanager.h"

#include <QBuffer>
#include <QImage>
#include <QtConcurrentRun>
#include <QTcpServer>
#include <QTcpSocket>

namespace {

const QColor COLOR_OF_A(65, 115, 145);

QByteArray png(const QColor& color, const QSize& size = {10, 10})
{
    QImage image(size, QImage::Format_RGB32);
    image.fill(color);
    QByteArray data;
    QBuffer buffer(&data);
    image.save(&buffer, "png");
    return data;
}

/// Each scan goes over the whole picture again.
QByteArray jpegWithScans(int count)
{
    QByteArray data;
    QBuffer buffer(&data);
    QImage::fromData(png(Qt::red)).save(&buffer, "jpg", 100);
    // The scan runs from its marker to the two bytes that end the file. The copies go in before
    // it, so 1000 scans are 999 copies and the original.
    const int start = data.indexOf("\xff\xda");
    const QByteArray scan = data.mid(start, data.size() - start - 2);
    return data.insert(start, scan.repeated(count - 1));
}

/// A web server with a few pictures and traps.
class PictureServer
{
public:
    PictureServer()
    {
        // Without a port the system picks a free one, which address() puts into the URL.
        m_server.listen(QHostAddress::LocalHost);
        QObject::connect(&m_server, &QTcpServer::newConnection, [this] {
            QTcpSocket* const socket = m_server.nextPendingConnection();
            QObject::connect(socket, &QTcpSocket::readyRead, [this, socket] { read(socket); });
            QObject::connect(socket, &QTcpSocket::disconnected, socket, &QObject::deleteLater);
        });
    }

    QString address(const QString& path) const
    {
        return QString("http://127.0.0.1:%1/%2").arg(m_server.serverPort()).arg(path);
    }

    /// Answers what was held back, and nothing is held back any more.
    void release()
    {
        m_hold = false;
        for (const auto& [socket, path] : m_held) {
            answer(socket, path);
        }
        m_held.clear();
    }
    void hold() { m_hold = true; }

    QStringList asked;

private:
    void read(QTcpSocket* socket)
    {
        // A request may arrive in pieces. Peeking leaves the bytes in place, so the next readyRead
        // sees them all together.
        if (!socket->peek(10'000).contains("\r\n\r\n")) {
            return;
        }
        // "GET /red HTTP/1.1" gives /red and then red.
        const QString path = socket->readLine().split(' ').value(1).mid(1);
        socket->readAll();
        asked.append(path);
        m_hold ? m_held.append({socket, path}) : answer(socket, path);
    }

    void answer(QTcpSocket* socket, const QString& path)
    {
        // Some traps carry a picture so that a wrong turn shows: moved and the 404 answer have a
        // blue body which must not be saved, and large starts with a valid red picture before it
        // passes the limit.
        const QMap<QString, QPair<QByteArray, QByteArray>> answers{
            {"red", {"200 OK", png(Qt::red)}},
            {"blue", {"200 OK", png(Qt::blue)}},
            {"moved", {"301 Moved\r\nLocation: /red", png(Qt::blue)}},
            {"round", {"302 Found\r\nLocation: /round", ""}},
            {"file", {"302 Found\r\nLocation: file:///etc/hostname", ""}},
            {"large", {"200 OK", png(Qt::red) + QByteArray(WqAvatarDownload::MAX_BYTES, 'x')}},
            {"wide", {"200 OK", png(Qt::red, {20'000, 1})}},
            {"page", {"200 OK", "<html>Sign in first</html>"}},
            {"scans", {"200 OK", jpegWithScans(1000)}},
            {"tall", {"200 OK", png(Qt::red, {100, 4000})}},
            {"drawing",
             {"200 OK", R"(<?xml version="1.0"?><svg xmlns="http://www.w3.org/2000/svg" width="9" height="9">)"
                        R"(<rect width="9" height="9" fill="red"/></svg>)"}},
        };
        const auto [head, body] = answers.value(path, {"404 Not Found", png(Qt::blue)});
        socket->write("HTTP/1.1 " + head + "\r\nConnection: close\r\nContent-Length: " +
                      QByteArray::number(body.size()) + "\r\n\r\n" + body);
        socket->disconnectFromHost();
    }

    QTcpServer m_server;
    bool m_hold = false;
    QList<QPair<QTcpSocket*, QString>> m_held;
};

class Avatars : public InSession
{
protected:
    Avatars()
    {
        QObject::connect(AppSignals::Instance(), &AppSignals::sig_onDownloadAvatar, &context,
                         [this](const QString& userId) { ready.append(userId); });
    }

    /// The colour of the user's picture once the manager has told of it.
    QColor fetched(const QString& userId, const QString& url)
    {
        // An older signal for the same user would otherwise end the wait before the new picture is
        // there.
        ready.clear();
        avatars->getAvatar(userId, url, "A", context.remoteUserAvatar(userId), true);
        EXPECT_TRUE(waitFor([&] { return ready.contains(userId); })) << url.toStdString();
        return colorOf(userId);
    }

    // The corner shows the background of a drawn avatar, away from the letter.
    QColor colorOf(const QString& userId) const { return QImage(context.remoteUserAvatar(userId)).pixelColor(0, 0); }

    PictureServer server;
    WqAvatarManager* avatars = WqAvatarManager::Instance();
    QStringList ready;
};

TEST_F(Avatars, drawTheFirstCharacter)
{
    const struct
    {
        const char* name;
        QColor color;
    } cases[] = {
        {"A", COLOR_OF_A},           {"  A ", COLOR_OF_A},       {"李四", QColor(0, 50, 80)},
        {"𠮷田", QColor(0, 50, 80)}, {"é", QColor(232, 27, 57)}, // A negative sum counts from the other end.
    };
    const QString path = home.filePath("new folder/name.png");
    for (const auto& [name, color] : cases) {
        EXPECT_TRUE(WqAvatarManager::nameToPng(name, path));
        const QImage picture(path);
        EXPECT_EQ(picture.size(), QSize(58, 62));
        EXPECT_EQ(picture.pixelColor(0, 0), color) << name;
        // A picture of nothing but the background would pass the checks so far, so it is compared
        // with one.
        QImage blank = picture;
        blank.fill(color);
        EXPECT_NE(picture, blank) << name;
        QFile::remove(path);
    }
    // A name of blanks has no first character: that is no failure, but no file is written.
    EXPECT_TRUE(WqAvatarManager::nameToPng("  ", path));
    EXPECT_FALSE(QFile::exists(path));
}

TEST_F(Avatars, areDownloadedOrDrawn)
{
    const struct
    {
        QString url;
        QColor color;
    } cases[] = {
        {server.address("red"), Qt::red},
        {server.address("moved"), Qt::red},
        {server.address("round"), COLOR_OF_A},
        {server.address("file"), COLOR_OF_A},
        {server.address("missing"), COLOR_OF_A},
        {server.address("large"), COLOR_OF_A},
        {server.address("wide"), COLOR_OF_A},
        {server.address("page"), COLOR_OF_A},
        {server.address("drawing"), COLOR_OF_A}, // It could take a minute to draw.
        {server.address("scans"), COLOR_OF_A},   // So could this one.
        {"file://" + home.filePath("mine.png"), COLOR_OF_A},
        {"http://", COLOR_OF_A},
        {"", COLOR_OF_A},
    };
    writeFile(home.filePath("mine.png"), png(Qt::red));
    int user = 0;
    for (const auto& [url, color] : cases) {
        // Each address gets a new user, because a failed download would leave a former picture in
        // place.
        EXPECT_EQ(fetched(QString("u%1").arg(++user), url), color) << url.toStdString();
    }
    const QDir images(context.remoteUserImagesPath());
    EXPECT_EQ(images.entryList(QDir::Files | QDir::Hidden).size(), user); // Nothing half done stays.
}

TEST_F(Avatars, stayWhenTheServerFails)
{
    EXPECT_EQ(fetched("u1", server.address("red")), Qt::red);
    EXPECT_EQ(fetched("u1", server.address("missing")), Qt::red);
    EXPECT_EQ(fetched("u1", server.address("blue")), Qt::blue);
}

TEST_F(Avatars, areMadeSmallBeforeAWindowReadsThem)
{
    EXPECT_EQ(fetched("u1", server.address("tall")), Qt::red);
    EXPECT_EQ(QImage(context.remoteUserAvatar("u1")).height(), 512);
}

TEST_F(Avatars, areDownloadedOnceForEachUser)
{
    // Has to come before the first request, which then stays open while the others pile up behind
    // it.
    server.hold();
    const auto ask = [&](const QString& userId, const QString& url) {
        avatars->getAvatar(userId, server.address(url), "A", context.remoteUserAvatar(userId), true);
    };
    ask("u1", "red");
    ASSERT_TRUE(waitFor([&] { return server.asked.size() == 1; }));
    // These twenty are all overtaken by blue, the last address given for u1 while red is loading,
    // so missing is not asked for even once.
    for (int time = 0; time < 20; ++time) {
        ask("u1", "missing");
    }
    ask("u1", "blue");
    // Another user doesn't wait for the first.
    ask("u2", "red");
    ASSERT_TRUE(waitFor([&] { return server.asked.size() == 2; }));
    // While it loads, nothing is drawn in its place.
    avatars->getAvatar("u1", "", "A", context.remoteUserAvatar("u1"), false);
    server.release();
    // Red for u1 and u2, then blue for u1, which is asked for once red is done.
    ASSERT_TRUE(waitFor([&] { return ready.size() == 3; }));
    EXPECT_EQ(server.asked, QStringList({"red", "red", "blue"}));
    EXPECT_EQ(colorOf("u1"), Qt::blue);
}

TEST_F(Avatars, areDrawnOnlyWhereMissing)
{
    writeFile(context.remoteUserAvatar("u1"), png(Qt::red));
    writeFile(context.remoteUserAvatar("u2"), "no picture");
    // With false at the end the address isn't used. A readable file stays without a signal, an
    // unreadable or missing one is drawn, and an empty user id is passed over.
    for (const char* userId : {"u1", "u2", "u3", ""}) {
        avatars->getAvatar(userId, server.address("blue"), "A", context.remoteUserAvatar(userId), false);
    }
    ASSERT_TRUE(waitFor([&] { return ready.contains("u3"); }));
    EXPECT_EQ(ready, QStringList({"u2", "u3"}));
    EXPECT_EQ(colorOf("u1"), Qt::red);
    EXPECT_EQ(colorOf("u2"), COLOR_OF_A);
    EXPECT_EQ(server.asked, QStringList());
}

TEST_F(InSession, looksUpAUserWhateverTheName)
{
    PictureServer server;
    context.setServer(server.address(""));
    WqQorConfig process;
    process.setPWqAppContext(&context);
    // The look-up runs on another thread, because this one has to serve the request meanwhile.
    const QFuture<QString> answer = QtConcurrent::run([&] { return process.userDetailByUserName("C#/../anna?"); });
    waitFor([&] { return answer.isFinished(); });
    // A bare # would start a fragment, ? a query, and the slashes would lead to another path, so
    // all of them are escaped: C#/ becomes C%23%2F.
    EXPECT_EQ(server.asked, QStringList("api/quivvel/usermanager/1.0/user/C%23%2F..%2Fanna%3F"));
}

} // namespace
