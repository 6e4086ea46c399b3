#include "filemanager/wqavatardownload.h"

#include "filemanager/picturefile.h"

#include <QBuffer>
#include <QDebug>
#include <QImageReader>
#include <QNetworkAccessManager>
#include <QNetworkReply>

namespace {

constexpr int STALLED_AFTER_MS = 30'000;
constexpr int MAX_REDIRECTS = 5;
constexpr int MAX_SIDE = 4096;

bool isPicture(QByteArray data)
{
    QBuffer buffer(&data);
    QImageReader reader(&buffer);
    const QSize size = reader.size();
    return reader.canRead() && size.width() <= MAX_SIDE && size.height() <= MAX_SIDE;
}

} // namespace

WqAvatarDownload::WqAvatarDownload(QNetworkAccessManager* network)
    : QObject(network)
    , m_networkManager(network)
{
}

void WqAvatarDownload::download(const QString& userId, const QString& localPath, const QString& url)
{
    m_userId = userId;
    m_localPath = localPath;
    QNetworkRequest request((QUrl(url)));
    request.setTransferTimeout(STALLED_AFTER_MS);
    request.setMaximumRedirectsAllowed(MAX_REDIRECTS);
    request.setAttribute(QNetworkRequest::RedirectPolicyAttribute, QNetworkRequest::NoLessSafeRedirectPolicy);
    m_reply = m_networkManager->get(request);
    m_reply->setParent(this);
    connect(m_reply, &QNetworkReply::readyRead, this, &WqAvatarDownload::slot_readyRead);
    connect(m_reply, &QNetworkReply::finished, this, &WqAvatarDownload::slot_downFinished);
}

void WqAvatarDownload::slot_readyRead()
{
    m_picture += m_reply->readAll();
    if (m_picture.size() > MAX_BYTES) {
        m_reply->abort();
    }
}

void WqAvatarDownload::slot_downFinished()
{
    deleteLater();
    const int status = m_reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
    const bool answered = m_reply->error() == QNetworkReply::NoError && status / 100 == 2;
    if (answered && isPicture(m_picture) && writePictureFile(m_localPath, m_picture)) {
        emit sig_downloadAvatarFinished(m_userId, m_localPath);
        return;
    }
    qDebug() << "no avatar for" << m_userId << status << m_reply->error() << m_picture.size() << "bytes";
    emit sig_downloadAvatarError(m_userId, m_localPath);
}
