#pragma once

#include "filemanager/storagetask.h"

/// Uploads one file into a chat room: announced, streamed as one part, completed.
class WqUploadFile : public StorageTask
{
    Q_OBJECT

public:
    WqUploadFile(const QString& filePath, const QString& roomId, const QString& msgId, QObject* parent);

    const QString& roomId() const { return m_roomId; }
    void setUrgent(bool isUrgent) { m_isUrgent = isUrgent; }
    bool isUrgent() const { return m_isUrgent; }
    void start();
    /// Ends the upload with an error, and tells the service. One of the two stop signals follows.
    void stopUpload();
    bool isStopping() const { return m_stage == Stage::Stopping; }
    /// Nothing here can encrypt: with this flag the upload fails before a byte travels.
    bool encryped() const { return m_isEncrypted; }
    void setEncryped(bool encrypted) { m_isEncrypted = encrypted; }
    QString gfilekey() const { return m_fileKey; }
    void setGfilekey(const QString& key) { m_fileKey = key; }

signals:
    void sig_uploadFinished(QString msgId, QString url);
    /// Counts the whole request, with its part headers.
    void sig_uploadProgress(QString msgId, qlonglong bytesSend, qlonglong bytesTotal);
    void sig_uploadError(QString msgId, QString msgType, QString msg);
    void sig_stopUploadError(QString msgId, QString msgType, QString msg);
    void sig_onStopUpload(QString msgId);

private:
    enum class Stage { Running, Stopping, Ended };

    void startUpload(qint64 size);
    void complete(const QString& url);
    void fail(const Error& error) override;

    const QString m_filePath;
    const QString m_roomId;
    const QString m_msgId;
    QString m_fileId;
    QString m_fileKey;
    bool m_isEncrypted = false;
    Stage m_stage = Stage::Running;
    bool m_isUrgent = false;
};
