#include "filemanager/wqdownloadfile.h"

#include "filemanager/wqfilemanager.h"
#include "tools/background.h"
#include "tools/savefile.h"

#include <cstdio>
#include <QDir>

namespace {

constexpr char UNKNOWN[] = "UNKNOWN";
constexpr char FAILED[] = "download failed";
/// The network waits when the disk is slower.
constexpr qint64 BUFFER_SIZE = 1 << 20;

} // namespace

WqDownloadFile::WqDownloadFile(QNetworkAccessManager* network, QObject* parent)
    : StorageTask(parent, network)
{
}

WqDownloadFile::~WqDownloadFile()
{
    discard();
}

void WqDownloadFile::downloadFile(const QString& fileId, const QString& localPath, const QString& msgId)
{
    prepare(fileId, localPath, msgId, false);
}

void WqDownloadFile::downloadThumbnailPic(const QString& fileId, const QString& localPath, const QString& msgId)
{
    prepare(fileId, localPath, msgId, true);
}

void WqDownloadFile::prepare(const QString& fileId, const QString& localPath, const QString& msgId, bool isThumbnail)
{
    m_fileId = fileId;
    m_isThumbnail = isThumbnail;
    m_msgId = msgId;
    m_localPath = localPath;
    m_isRunning = true;
}

void WqDownloadFile::start()
{
    if (!m_fileKey.isEmpty() || m_fileId.isEmpty()) {
        failLater({m_fileKey.isEmpty() ? UNKNOWN : WqFileManager::ENCRYPTED, FAILED});
    } else if (m_isThumbnail) {
        startDownload(request("download/thumbnail/%1", m_fileId));
    } else {
        searchFile();
    }
}

void WqDownloadFile::takeFrom(const QString& path)
{
    if (!m_fileKey.isEmpty() || QFile::exists(m_localPath) || isTooLarge(QFileInfo(path).size())) {
        start();
        return;
    }
    QDir().mkpath(QFileInfo(m_localPath).absolutePath());
    inBackground(
        this, [path, target = m_localPath] { return copyWhole(path, target); },
        [this](bool isCopied) { isCopied || !m_isRunning ? succeed() : start(); });
}

void WqDownloadFile::searchFile()
{
    followAnswer(m_network.get(jsonRequest("search/%1", m_fileId)), {"SEARCH_ERROR", "search error"},
                 [this](const JsonReader& record) {
                     m_size = record.looseInteger64("size");
                     if (isTooLarge(m_size)) {
                         fail({WqFileManager::TOO_LARGE, FAILED});
                     } else {
                         startDownload(request("download/stream/%1", record.text("id")));
                     }
                 });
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
    if (isTooLarge(m_partial.pos() + bytes.size())) {
        fail({WqFileManager::TOO_LARGE, FAILED});
    } else if (m_partial.write(bytes) != bytes.size()) {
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
    if (!isWhole) {
        fail({UNKNOWN, FAILED});
    } else if (m_isThumbnail || !QFile::exists(m_localPath)) {
        place();
    } else {
        inBackground(
            this, [path = m_partial.fileName(), there = m_localPath] { return isBeginningOf(there, path); },
            [this](bool losesNothing) {
                // What stands there may be the user's own work by now, or half of what has come.
                m_localPath = losesNothing ? m_localPath : freePath(m_localPath);
                place();
            });
    }
}

void WqDownloadFile::place()
{
    if (!m_isRunning) {
        return;
    }
    if (std::rename(QFile::encodeName(m_partial.fileName()).constData(), QFile::encodeName(m_localPath).constData())) {
        fail({UNKNOWN, FAILED});
        return;
    }
    m_partial.close();
    succeed();
}

void WqDownloadFile::succeed()
{
    if (std::exchange(m_isRunning, false)) {
        markUntouched(m_localPath);
        emit sig_downloadFinished(m_msgId, m_localPath);
    }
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
    QMetaObject::invokeMethod(this, [this, error] { fail(error); }, Qt::QueuedConnection);
}

void WqDownloadFile::discard()
{
    abort();
    if (m_partial.isOpen()) {
        m_partial.remove();
    }
}
