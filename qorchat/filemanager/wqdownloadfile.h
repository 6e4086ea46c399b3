#pragma once

#include "filemanager/storagetask.h"

#include <QFile>

/// Downloads one chat file or thumbnail. It grows beside its target, and replaces it only when it is whole. The end is
/// never told from inside the call that starts it.
class WqDownloadFile : public StorageTask
{
    Q_OBJECT

public:
    explicit WqDownloadFile(QObject* parent = nullptr);
    ~WqDownloadFile() override;

    void downloadFile(const QString& fileId, const QString& localPath, const QString& msgId);
    void downloadThumbnailPic(const QString& fileId, const QString& localPath, const QString& msgId);
    /// Ends the download with an error.
    void stopDownload();

    QString roomid() const { return m_roomId; }
    void setRoomid(const QString& roomId) { m_roomId = roomId; }
    /// Nothing here can decrypt: with a key the download fails before a byte travels.
    QString deFileKey() const { return m_fileKey; }
    void setDeFileKey(const QString& key) { m_fileKey = key; }

signals:
    void sig_downloadFinished(QString msgId, QString localPath);
    /// The total of a thumbnail is 0.
    void sig_downloadProgress(QString msgId, qlonglong bytesReceive, qlonglong bytesTotal);
    void sig_downloadError(QString msgId, QString msgType, QString msg);

private:
    /// False for a download that can't be made; its error follows.
    bool begin(const QString& fileId, const QString& localPath, const QString& msgId);
    void searchFile(const QString& fileId);
    void startDownload(const QNetworkRequest& stream);
    void writeWhatCame(QNetworkReply& reply);
    void finish(QNetworkReply& reply);
    void fail(const Error& error) override;
    void failLater(const Error& error);
    void discard();

    QString m_msgId;
    QString m_localPath;
    QString m_roomId;
    QString m_fileKey;
    qint64 m_size = 0; ///< as the file's record states it
    QFile m_partial;
    bool m_isRunning = false;
};
