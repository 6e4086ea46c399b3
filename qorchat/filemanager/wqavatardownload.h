#pragma once

#include <QByteArray>
#include <QObject>
#include <QString>

class QNetworkAccessManager;
class QNetworkReply;

/// Fetches one picture into a file. What is no picture, or too large for one, is refused; the file is replaced whole.
/// Ends with one of its signals, and deletes itself.
class WqAvatarDownload : public QObject
{
    Q_OBJECT

public:
    static constexpr int MAX_BYTES = 5 * 1024 * 1024;

    explicit WqAvatarDownload(QNetworkAccessManager* network);

    void download(const QString& userId, const QString& localPath, const QString& url);

signals:
    void sig_downloadAvatarFinished(QString userId, QString localPath);
    void sig_downloadAvatarError(QString userId, QString localPath);

private:
    void slot_readyRead();
    void slot_downFinished();

    QNetworkAccessManager* m_networkManager;
    QNetworkReply* m_reply = nullptr;
    QString m_userId;
    QString m_localPath;
    QByteArray m_picture;
};
