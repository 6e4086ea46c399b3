#pragma once

#include <memory>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QSaveFile>

/// Downloads one file at a time. The end is told without its outcome: the file stands at its place whole, or not at
/// all.
class WqFileDownloader : public QObject
{
    Q_OBJECT

public:
    explicit WqFileDownloader(QObject* parent = nullptr);
    ~WqFileDownloader() override;

    /// The folder must be there, and the name must be a plain one. Ignored while a download runs.
    void downloadFile(const QString& url, const QString& folder, const QString& fileName);

    // Not used by the client itself.
    /// Makes sure that the folder of a file is there.
    bool createPath(const QString& path);

signals:
    void signal_downloadFinished();
    /// The total is -1 while it isn't known.
    void downloadProgress(qint64 bytesReceived, qint64 bytesTotal);

public slots:
    // Not used by the client itself.
    void cancelDownload();

private:
    void httpReadyRead();
    void httpFinished();

    QNetworkAccessManager m_network;
    QNetworkReply* m_reply = nullptr;
    std::unique_ptr<QSaveFile> m_file;
};
