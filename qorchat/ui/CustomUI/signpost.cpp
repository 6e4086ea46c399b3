#include "ui/CustomUI/signpost.h"

#include <chrono>
#include <netinet/in.h>
#include <QCoreApplication>
#include <QDebug>
#include <QFile>
#include <QTcpSocket>
#include <QTimer>
#include <QUuid>
#include <unistd.h>

namespace {

/// A browser may still have to start, and to ask for a profile.
constexpr std::chrono::seconds VISIT_LIMIT(60);

/// As the kernel's list of connections writes it.
QByteArray endpoint(quint16 port)
{
    return QString::asprintf("%08X:%04X", htonl(INADDR_LOOPBACK), port).toLatin1();
}

/// The kernel knows whose program has made a connection.
bool isOfThisUser(const QTcpSocket& visitor)
{
    enum Column { Local = 1, Remote, State, User = 7 };
    const QByteArray from = endpoint(visitor.peerPort());
    const QByteArray to = endpoint(visitor.localPort());
    QFile connections("/proc/net/tcp");
    if (!connections.open(QIODevice::ReadOnly)) {
        return false;
    }
    for (const QByteArray& line : connections.readAll().split('\n')) {
        const QList<QByteArray> columns = line.simplified().split(' ');
        // One that its owner has closed belongs to nobody, and is listed as root's.
        if (columns.value(Local) == from && columns.value(Remote) == to && columns.value(State) == "01") {
            return columns.value(User).toUInt() == getuid();
        }
    }
    return false;
}

} // namespace

Signpost::Signpost(const QUrl& target)
    : QTcpServer(qApp)
    , m_target(target.toEncoded())
    , m_path('/' + QUuid::createUuid().toByteArray(QUuid::Id128))
{
    connect(this, &QTcpServer::newConnection, this, [this] {
        while (QTcpSocket* visitor = nextPendingConnection()) {
            receive(visitor);
        }
    });
    QTimer::singleShot(VISIT_LIMIT, this, [this] {
        if (!m_isVisited) {
            emit sig_notVisited();
        }
        deleteLater();
    });
    listen(QHostAddress::LocalHost);
}

QUrl Signpost::address() const
{
    return isListening() ? QUrl(QString("http://127.0.0.1:%1").arg(serverPort()) + m_path) : QUrl();
}

void Signpost::receive(QTcpSocket* visitor)
{
    connect(visitor, &QTcpSocket::disconnected, visitor, &QObject::deleteLater);
    connect(visitor, &QTcpSocket::readyRead, this, [this, visitor] { answer(visitor); });
}

void Signpost::answer(QTcpSocket* visitor)
{
    constexpr int MOST = 65'536;
    const QByteArray request = visitor->peek(MOST);
    const bool isWhole = request.contains("\r\n\r\n");
    if (!isWhole && request.startsWith('G') && request.size() < MOST) {
        return;
    }
    // A browser that tries TLS first comes back without it.
    if (!isWhole || !request.startsWith("GET " + m_path + ' ') || !isOfThisUser(*visitor)) {
        qWarning() << "somebody else has come for the user's page";
        visitor->abort();
        return;
    }
    m_isVisited = true; // And may be again: some desktops look at a page before they choose the browser for it.
    visitor->write("HTTP/1.1 303 See Other\r\nLocation: " + m_target +
                   "\r\nCache-Control: no-store\r\nReferrer-Policy: no-referrer\r\nContent-Length: 0\r\n"
                   "Connection: close\r\n\r\n");
    visitor->disconnectFromHost();
}
