/*
 * Checks which addresses reach the desktop's browser, and in what form. A fake browser registers
 * itself as Qt's URL handler for four schemes and notes what it is handed, so tests can compare
 * the whole list. The console test then plays the browser over a raw socket and reads the redirect
 * that a local page gives. The help test plays the server: it answers the menu's request by hand
 * and waits until the network reply is gone before it looks at the list.
 */
#include "common/wqconfigmgr.h"
#include "support/widgets.h"
#include "ui/CustomUI/weblink.h"
#include "ui/CustomUI/wqmenu.h"

#include <gmock/gmock.h>
#include <QDesktopServices>
#include <QNetworkReply>
#include <QTcpServer>
#include <QTcpSocket>
#include <QUrl>
#include <unistd.h>

namespace {

/// Stands in for the user's browser.
class Browser : public QObject
{
    Q_OBJECT

public:
    Browser()
    {
        // Qt calls the handler by the name given here, so open has to stay a slot. A scheme
        // missing from this list would go to the real desktop.
        for (const char* scheme : {"http", "https", "ftp", "file"}) {
            QDesktopServices::setUrlHandler(scheme, this, "open");
        }
    }
    ~Browser() override
    {
        // Handlers are registered for the whole process, so they are taken back before the object
        // they point to is gone.
        for (const char* scheme : {"http", "https", "ftp", "file"}) {
            QDesktopServices::unsetUrlHandler(scheme);
        }
    }
    QStringList opened;

public slots:
    // The encoded form keeps a space as %20 and an escaped plus as %2B, so the tests can see how
    // an address was escaped.
    void open(const QUrl& url) { opened << url.toEncoded(); }
};

class Links : public InSession
{
protected:
    Browser browser;
};

TEST_F(Links, onlyWebPagesOpen)
{
    for (const char* address :
         {"file:///etc/passwd", "javascript:alert(1)", "ssh://host", "example.com", "", "https:"}) {
        EXPECT_FALSE(WebLink::open(address)) << address;
    }
    EXPECT_TRUE(WebLink::open("http://example.com/a b"));
    EXPECT_TRUE(WebLink::open("HTTPS://example.com/?q=%2B"));
    // Comparing the whole list also shows that no refused address got through.
    EXPECT_EQ(browser.opened, (QStringList{"http://example.com/a%20b", "https://example.com/?q=%2B"}));
}

TEST_F(Links, ftpOpensOnlyFromAText)
{
    EXPECT_FALSE(WebLink::open("ftp://example.com/a"));
    // Only the first may pass: the second is ftp without a host, the third a file although it
    // names a host.
    for (const char* address : {"ftp://example.com/b", "ftp:///etc/passwd", "file://localhost/etc/passwd"}) {
        WebLink::openFromText(address);
    }
    EXPECT_EQ(browser.opened, QStringList{"ftp://example.com/b"});
}

/// What the server answers to a program of this account, or of another one.
QByteArray answerOf(const QUrl& address, uid_t account = getuid())
{
    QTcpSocket socket;
    socket.connectToHost(address.host(), quint16(address.port()));
    if (!socket.waitForConnected()) {
        return {};
    }
    // The owner of the socket is changed before the request is written, so one process can speak
    // as another account. A group of -1 leaves the group alone.
    EXPECT_EQ(fchown(int(socket.socketDescriptor()), account, gid_t(-1)), 0);
    socket.write("GET " + address.path().toLatin1() + " HTTP/1.1\r\nHost: a\r\n\r\n");
    // The answer is complete once the other side has closed, so a server that kept the connection
    // open would fail here.
    EXPECT_TRUE(waitFor([&] { return socket.state() == QAbstractSocket::UnconnectedState; }));
    return socket.readAll();
}

TEST_F(Links, consoleAddressesCarryAnyTokenWholeToTheUsersBrowserAlone)
{
    const char path[] = "/myconsole?key=%1&t=%2&target=/user/info";
    for (const char* server : {"https://t.example.com", "t.example.com", "http://t.example.com"}) {
        WqConfigMgr().setClientServer(server);
        // The key holds characters that would break a query, and must arrive escaped: % as %25, +
        // as %2B, & as %26. Its own %2B begins like the marker %2, so the second value must not be
        // filled into the first.
        WebLink::openConsole(path, "a%2b+c&d=e#f", "t 1");
    }
    ASSERT_EQ(browser.opened.size(), 2) << "and a token never travels without TLS";
    for (const QString& opened : qAsConst(browser.opened)) {
        const QUrl page(opened);
        EXPECT_TRUE(page.toString().startsWith("http://127.0.0.1:")) << "what every account can read";
        EXPECT_EQ(answerOf(page.resolved(QUrl("/"))), "");
        if (getuid() == 0) { // Nobody else can give a connection away.
            EXPECT_EQ(answerOf(page, 65534), "");
        }
        for (const char* visitor : {"a desktop that looks for the right program", "the browser"}) {
            EXPECT_THAT(
                answerOf(page).toStdString(),
                testing::HasSubstr("\r\nLocation: https://t.example.com/myconsole?key=a%252b%2Bc%26d%3De%23f&t=t%201"
                                   "&target=/user/info\r\n"))
                << visitor;
        }
    }
}

TEST_F(Links, theHelpPageOpensAfterTheMenuIsGone)
{
    const struct
    {
        const char* status;
        const char* body;
        const char* opens;
    } answers[] = {
        {"200 OK", R"({"type":"success","data":{"helpUrl":"https://help/1"}})", nullptr},
        {"200 OK", R"({"type":"SUCCESS","data":{"helpUrl":"file:///etc/passwd"}})", nullptr},
        {"200 OK", "not JSON", nullptr},
        {"500 Oops", R"({"type":"SUCCESS","data":{"helpUrl":"https://help/2"}})", nullptr},
        {"200 OK", R"({"type":"SUCCESS","data":{"helpUrl":"https://help/3"}})", "https://help/3"},
    };
    QTcpServer server;
    ASSERT_TRUE(server.listen(QHostAddress::LocalHost));
    context.setServer(QString("http://127.0.0.1:%1").arg(server.serverPort()));
    for (const auto& answer : answers) {
        browser.opened.clear();
        // The temporary menu is destroyed at the end of this statement, before the server below
        // has even read the request.
        WqMenu().getHelpUrl();
        ASSERT_TRUE(waitFor([&] { return server.hasPendingConnections(); }));
        const std::unique_ptr<QTcpSocket> client(server.nextPendingConnection());
        QByteArray request;
        // The request may come in pieces, so they are gathered until the blank line that ends a
        // GET.
        ASSERT_TRUE(waitFor([&] { return (request += client->readAll()).endsWith("\r\n\r\n"); }));
        EXPECT_TRUE(request.startsWith("GET /api/quivvel/directory/1.0/ops/privacy/url HTTP")) << request.toStdString();
        client->write(QByteArray("HTTP/1.1 ") + answer.status + "\r\nConnection: close\r\nContent-Length: " +
                      QByteArray::number(qstrlen(answer.body)) + "\r\n\r\n" + answer.body);
        // The connection ends on another thread, maybe before the answer is dealt with. The request goes after that.
        ASSERT_TRUE(waitFor([] {
            QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
            return qApp->findChildren<QNetworkReply*>().isEmpty();
        }));
        EXPECT_EQ(browser.opened, answer.opens ? QStringList(answer.opens) : QStringList()) << answer.body;
    }
}

} // namespace

#include "test_links.moc"
