#pragma once

#include "ui/CustomUI/movewidget.h"

class QLabel;
class QProgressBar;

/// A modal window that follows one download of the file manager, and closes when that is complete. It deletes itself.
/// Nothing in the client opens it.
class WqDownloadDialog : public MoveWidget
{
    Q_OBJECT

public:
    explicit WqDownloadDialog(QWidget* parent = nullptr);

    void setBanner(const QPixmap& picture);
    void setTipText(const QString& text);
    /// The message id of the download to follow.
    void setGetUpdatePkgMsgID(const QString& msgId) { m_msgId = msgId; }
    QString getUpdatePkgMsgID() const { return m_msgId; }

    // One bar for several downloads, whose progress the caller tells by slot_setProgress.
    void setDownloadCount(int count);
    int downloadCount() const { return m_downloadCount; }
    void downloadFinishOne() { ++m_finishedCount; }

public slots:
    void slot_setProgress(qlonglong bytesRead, qlonglong totalBytes);
    void slot_downloadProgress(const QString& msgId, qlonglong bytesSend, qlonglong bytesTotal);
    void slot_downloadFinished(const QString& msgId, const QString& localPath = {});
    void slot_downloadError(const QString& msgId, const QString& msgType, const QString& msg);

signals:
    // One of these at most, and once.
    void sig_downloadFinished();
    void sig_cancelDownload();

private slots:
    void slot_cancelDownload();

private:
    void iniUI();

    QLabel* bannerLbl;
    QProgressBar* progressBar;
    QLabel* tipLbl;
    int m_downloadCount = 1;
    int m_finishedCount = 0;
    QString m_msgId;
    bool m_isOver = false;
};
