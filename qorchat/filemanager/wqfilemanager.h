#pragma once

#include <QObject>
#include <QString>

/// Tells what becomes of the files of chat messages, by message id. The business facade emits these signals, on several
/// threads, for the files that the messaging library carries; the manager starts no transfers of its own yet.
class WqFileManager : public QObject
{
    Q_OBJECT

public:
    static WqFileManager* Instance();
    explicit WqFileManager(QObject* parent = nullptr);

signals:
    void sig_downloadFinished(QString msgId, QString localPath);
    void sig_downloadProgress(QString msgId, qlonglong bytesReceive, qlonglong bytesTotal);
    void sig_downloadError(QString msgId, QString msgType, QString msg);
    void sig_downloadThumbnailPicFinished(QString msgId, QString localPath);
    void sig_downloadThumbNailPicError(QString msgId, QString msgType, QString msg);
    void sig_uploadFinished(QString msgId, QString url, QString filekey);
    void sig_uploadProgress(QString msgId, qlonglong bytesSend, qlonglong bytesTotal);
    void sig_uploadError(QString msgId, QString errorType, QString msg);
};
