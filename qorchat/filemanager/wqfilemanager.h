#pragma once

#include <optional>
#include <QHash>
#include <QMap>
#include <QObject>
#include <QString>

class QNetworkAccessManager;
class WqDownloadFile;
class WqUploadFile;

/// Runs the transfers of chat files and tells what becomes of them, by message id. Each start ends with exactly one
/// signal; a start for an id whose transfer of that kind still runs is ignored. A few uploads run at a time for
/// each room, the oldest first, and a few downloads in all, the newest first; a file that several messages name is
/// fetched once. Transfers are started on the manager's own thread. The business facade emits these signals too, on its
/// threads, for files that the messaging library carries.
class WqFileManager : public QObject
{
    Q_OBJECT

public:
    /// The type of the error for a file that would have to be encrypted or decrypted.
    static constexpr char ENCRYPTED[] = "ENCRYPTED";
    /// The type of the error for a file that is larger than its limit.
    static constexpr char TOO_LARGE[] = "TOO_LARGE";

    /// To be called first on the GUI thread.
    static WqFileManager* Instance();
    explicit WqFileManager(QObject* parent = nullptr);

    /// An urgent one doesn't wait for others.
    void uploadFile(const QString& filePath, const QString& roomId, const QString& msgId, bool encrypted,
                    bool isUrgent = false);
    /// What nobody has asked for has a limit, in bytes. It falls when the same file is asked for without one.
    void downloadFile(const QString& fileId, const QString& localPath, const QString& msgId, const QString& roomId,
                      const QString& fileKey, std::optional<qint64> limit = {});
    void downloadThumbnailPic(const QString& fileId, const QString& localPath, const QString& msgId);
    void stopUpload(const QString& msgId);

    // Not used by the client itself.
    void stopDownload(const QString& msgId);

signals:
    void sig_downloadFinished(QString msgId, QString localPath);
    void sig_downloadProgress(QString msgId, qlonglong bytesReceive, qlonglong bytesTotal);
    void sig_downloadError(QString msgId, QString msgType, QString msg);
    void sig_downloadThumbnailPicFinished(QString msgId, QString localPath);
    void sig_downloadThumbNailPicError(QString msgId, QString msgType, QString msg);
    void sig_uploadFinished(QString msgId, QString url, QString filekey);
    void sig_uploadProgress(QString msgId, qlonglong bytesSend, qlonglong bytesTotal);
    void sig_uploadError(QString msgId, QString errorType, QString msg);

private:
    struct Downloads
    {
        const int mostAtATime;
        QMap<QString, WqDownloadFile*> tasks; ///< by message; each of them waits or runs
        QList<WqDownloadFile*> waiting;
        QList<WqDownloadFile*> running;
        QHash<QString, QString> stored; ///< where a file lies, by user and file
    };

    /// A task that leaves the register with its end, before anybody hears of it.
    WqDownloadFile* addDownload(Downloads& downloads, const QString& msgId);
    void startWaiting(Downloads& downloads);
    void startUploadsLater();
    /// Out of the register.
    WqUploadFile* takeUpload(const QString& msgId);
    void slot_uploadFinished(const QString& msgId, const QString& url);
    void slot_uploadError(const QString& msgId, const QString& errorType, const QString& msg);
    /// Without a signal.
    void dropAll();

    QNetworkAccessManager* m_network;
    // Together as many as the network connects to one host.
    Downloads m_downloads{4, {}, {}, {}, {}};
    Downloads m_thumbnails{2, {}, {}, {}, {}};

    static constexpr int MOST_UPLOADS = 4;  ///< at a time, for one room
    QMap<QString, WqUploadFile*> m_uploads; ///< by message; each of them waits or runs
    QList<WqUploadFile*> m_waitingUploads;
};
