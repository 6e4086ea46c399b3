#pragma once

#include "filemanager/storagetask.h"

#include <optional>
#include <QFile>

/// Downloads one chat file or thumbnail, once it is told to start. It grows beside its target, and gets its name only
/// when it is whole. A file that stands there and is no part of it stays: the new one gets a name beside it. The end is
/// never told from inside the call that asks for it or starts it.
class WqDownloadFile : public StorageTask
{
    Q_OBJECT

public:
    explicit WqDownloadFile(QNetworkAccessManager* network, QObject* parent = nullptr);
    ~WqDownloadFile() override;

    void downloadFile(const QString& fileId, const QString& localPath, const QString& msgId);
    void downloadThumbnailPic(const QString& fileId, const QString& localPath, const QString& msgId);
    void start();
    /// Instead: the same file is here already, and is copied if it can be. What changes in one doesn't in the other.
    void takeFrom(const QString& path);

    QString fileId() const { return m_fileId; }
    /// A larger file fails. Without a limit, any size is welcome.
    void setLimit(std::optional<qint64> bytes) { m_limit = bytes; }

    QString roomid() const { return m_roomId; }
    void setRoomid(const QString& roomId) { m_roomId = roomId; }
    /// Nothing here can decrypt: with a key the download fails before a byte travels.
    QString deFileKey() const { return m_fileKey; }
    void setDeFileKey(const QString& key) { m_fileKey = key; }

    // Not used by the client itself.
    /// Ends the download with an error.
    void stopDownload();

signals:
    void sig_downloadFinished(QString msgId, QString localPath);
    /// The total of a thumbnail is 0.
    void sig_downloadProgress(QString msgId, qlonglong bytesReceive, qlonglong bytesTotal);
    void sig_downloadError(QString msgId, QString msgType, QString msg);

private:
    void prepare(const QString& fileId, const QString& localPath, const QString& msgId, bool isThumbnail);
    void searchFile();
    void startDownload(const QNetworkRequest& stream);
    void writeWhatCame(QNetworkReply& reply);
    void finish(QNetworkReply& reply);
    /// Gives what has come its own name.
    void place();
    void succeed();
    bool isTooLarge(qint64 bytes) const { return m_limit && bytes > *m_limit; }
    void fail(const Error& error) override;
    void failLater(const Error& error);
    void discard();

    QString m_fileId;
    bool m_isThumbnail = false;
    std::optional<qint64> m_limit;
    QString m_msgId;
    QString m_localPath;
    QString m_roomId;
    QString m_fileKey;
    qint64 m_size = 0; ///< as the file's record states it
    QFile m_partial;
    bool m_isRunning = false;
};
