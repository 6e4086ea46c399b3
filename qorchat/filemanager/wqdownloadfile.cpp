#include "filemanager/wqdownloadfile.h"

#include "filemanager/wqfilemanager.h"

#include <cstdio>
#include <QDir>

namespace {

constexpr char UNKNOWN[] = "UNKNOWN";
constexpr char FAILED[] = "download failed";
/// The network waits when the disk is slower.
constexpr qint64 BUFFER_SIZE = 1 << 20;

} // namespace

WqDownloadFile::WqDownloadFile(QObject* parent)
    : StorageTask(parent)
{
}

WqDownloadFile::~WqDownloadFile()
{
    discard();
}

bool WqDownloadFile::begin(const QString& fileId, const QString& localPath, const QString& msgId)
{
    m_msgId = msgId;
    m_localPath = localPath;
    m_isRunning = true;
    if (!m_fileKey.isEmpty() || fileId.isEmpty()) {
        failLater({m_fileKey.isEmpty() ? UNKNOWN : WqFileManager::ENCRYPTED, FAILED});
        return false;
    }
    return true;
}

void WqDownloadFile::downloadFile(const QString& fileId, const QString& localPath, const QString& msgId)
{
    if (begin(fileId, localPath, msgId)) {
        searchFile(fileId);
    }
}

void WqDownloadFile::searchFile(const QString& fileId)
{
    followAnswer(m_network.get(jsonRequest("search/%1", fileId)), {"SEARCH_ERROR", "search error"},
                 [this](const JsonReader& record) {
                     m_size = record.looseInteger64("size");
                     startDownload(request("download/stream/%1", record.text("id")));
                 });
}

void WqDownloadFile::downloadThumbnailPic(const QString& fileId, const QString& localPath, const QString& msgId)
{
    if (begin(fileId, localPath, msgId)) {
        startDownload(request("download/thumbnail/%1", fileId));
    }
}

void WqDownloadFile::startDownload(const QNetworkRequest& stream)
{
    QDir().mkpath(QFileInfo(m_localPath).absolutePath());
    m_partial.setFileName(m_localPath + ".tmp");
    if (!m_partial.open(QIODevice::WriteOnly)) {
        failLater({UNKNOWN, FAILED});
        return;
    }
    QNetworkReply* reply = m_network.get(stream);
    reply->setReadBufferSize(BUFFER_SIZE);
    connect(reply, &QNetworkReply::readyRead, this, [this, reply] { writeWhatCame(*reply); });
    connect(reply, &QNetworkReply::downloadProgress, this,
            [this](qint64 received) { emit sig_downloadProgress(m_msgId, received, m_size); });
    follow(reply, [this](QNetworkReply& ended) { finish(ended); });
}

/// The body of a refusal stays in the reply.
void WqDownloadFile::writeWhatCame(QNetworkReply& reply)
{
    if (!hasSucceeded(reply)) {
        return;
    }
    const QByteArray bytes = reply.readAll();
    if (m_partial.write(bytes) != bytes.size()) {
        fail({UNKNOWN, FAILED});
    }
}

void WqDownloadFile::finish(QNetworkReply& reply)
{
    if (!hasSucceeded(reply)) {
        fail(errorIn(reply.isOpen() ? reply.readAll() : QByteArray(), {UNKNOWN, FAILED}));
        return;
    }
    writeWhatCame(reply);
    const bool isWhole = m_isRunning && m_partial.flush() && (m_size == 0 || m_partial.size() == m_size);
    if (!isWhole ||
        std::rename(QFile::encodeName(m_partial.fileName()).constData(), QFile::encodeName(m_localPath).constData())) {
        fail({UNKNOWN, FAILED});
        return;
    }
    m_partial.close();
    m_isRunning = false;
    emit sig_downloadFinished(m_msgId, m_localPath);
}

void WqDownloadFile::stopDownload()
{
    fail({UNKNOWN, FAILED});
}

void WqDownloadFile::fail(const Error& error)
{
    if (std::exchange(m_isRunning, false)) {
        discard();
        emit sig_downloadError(m_msgId, error.type, error.text);
    }
}

void WqDownloadFile::failLater(const Error& error)
{
    QMetaObject::invokeMethod(
        this, [this, error] { fail(error); }, Qt::QueuedConnection);
}

void WqDownloadFile::discard()
{
    abort();
    if (m_partial.isOpen()) {
        m_partial.remove();
    }
}
