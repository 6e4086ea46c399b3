/*
 * Fetches a web file into a QSaveFile, so that the target's name is taken only on commit.
 * downloadFile() starts the request, httpReadyRead() writes the bytes as they arrive, and
 * httpFinished() commits or discards them. m_reply is set just while a download runs, and that is
 * how a second start is recognised. Success, failure and cancelling all lead to
 * signal_downloadFinished().
 */
#include "common/wqfiledownloader.h"

#include "tools/savefile.h"

#include <QAuthenticator>
#include <QDebug>
#include <QDir>
#include <QFileInfo>

namespace {

/// Without a byte.
constexpr int TIMEOUT_MS = 30'000;
constexpr int MAX_REDIRECTS = 10;

bool isPlainName(const QString& name)
{
    return !name.isEmpty() && name != "." && name != ".." && !name.contains('/') && !name.contains('\\');
}

// QNetworkAccessManager would also open other schemes, such as local files; those are refused
// here.
bool isWeb(const QUrl& url)
{
    return url.scheme() == "http" || url.scheme() == "https";
}

} // namespace

WqFileDownloader::WqFileDownloader(QObject* parent)
    : QObject(parent)
{
    connect(&m_network, &QNetworkAccessManager::authenticationRequired, this, [] { qDebug() << "need password!"; });
}

WqFileDownloader::~WqFileDownloader()
{
    // abort() emits finished(). Without the disconnect, httpFinished() would run and signal from
    // an object that is being destroyed.
    if (m_reply) {
        m_reply->disconnect(this);
        m_reply->abort();
    }
}

void WqFileDownloader::downloadFile(const QString& url, const QString& folder, const QString& fileName)
{
    if (m_reply) {
        qDebug() << "a download is running already";
        return;
    }
    const QUrl address(url, QUrl::TolerantMode);
    m_file = std::make_unique<QSaveFile>(folder + QDir::separator() + fileName);
    // open() stands last, so a refused name or address leaves nothing on the disk.
    if (!isPlainName(fileName) || !isWeb(address) || !m_file->open(QIODevice::WriteOnly)) {
        m_file.reset();
        qDebug() << "can't download to" << folder << fileName;
        // Later, as all ends: the caller may only begin to wait now.
        QMetaObject::invokeMethod(this, &WqFileDownloader::signal_downloadFinished, Qt::QueuedConnection);
        return;
    }
    QNetworkRequest request(address);
    request.setTransferTimeout(TIMEOUT_MS);
    request.setMaximumRedirectsAllowed(MAX_REDIRECTS);
    request.setAttribute(QNetworkRequest::RedirectPolicyAttribute, QNetworkRequest::NoLessSafeRedirectPolicy);
    m_reply = m_network.get(request);
    connect(m_reply, &QNetworkReply::readyRead, this, &WqFileDownloader::httpReadyRead);
    connect(m_reply, &QNetworkReply::finished, this, &WqFileDownloader::httpFinished);
    connect(m_reply, &QNetworkReply::downloadProgress, this, &WqFileDownloader::downloadProgress);
}

void WqFileDownloader::httpReadyRead()
{
    const QByteArray bytes = m_reply->readAll();
    if (m_file->write(bytes) != bytes.size()) {
        m_file->cancelWriting(); // That is found at the end.
    }
}

void WqFileDownloader::httpFinished()
{
    if (m_reply->isOpen()) {
        httpReadyRead();
    }
    const int status = m_reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
    // Both are needed: 200 / 100 and 206 / 100 give 2, 404 / 100 gives 4, and without any answer
    // the status is 0.
    const bool isWhole = m_reply->error() == QNetworkReply::NoError && status / 100 == 2;
    if (!isWhole || !commitWhole(*m_file)) {
        qDebug() << "no file from" << m_reply->url().host() << status << m_reply->error() << m_file->error();
        m_file->cancelWriting();
        QFile::remove(m_file->fileName()); // Callers take a file that stands there for a success.
    }
    // Cleared before the signal, so that a slot called directly can start the next download. The
    // reply is still emitting finished(), hence deleteLater().
    m_file.reset();
    m_reply->deleteLater();
    m_reply = nullptr;
    emit signal_downloadFinished();
}

void WqFileDownloader::cancelDownload()
{
    if (m_reply) {
        // Runs httpFinished() through finished(), which discards the file and tells the end.
        m_reply->abort();
    }
}

bool WqFileDownloader::createPath(const QString& path)
{
    return QDir().mkpath(QFileInfo(path).path());
}
