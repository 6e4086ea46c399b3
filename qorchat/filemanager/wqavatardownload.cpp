#include "filemanager/wqavatardownload.h"

#include "filemanager/picturefile.h"
#include "tools/limits.h"

#include <climits>
#include <QBuffer>
#include <QDebug>
#include <QNetworkAccessManager>
#include <QNetworkReply>

namespace {

constexpr int STALLED_AFTER_MS = 30'000;
constexpr int MAX_REDIRECTS = 5;
/// No window shows one larger.
constexpr int LARGEST_SHOWN = 512;

/// The portrait as it is kept: a large one is made small here, so that no window has to. Null for what can't be one.
QByteArray portraitFrom(const QByteArray& data)
{
    PictureReader reader(data);
    const int side = reader.isHarmless() ? qMax(reader.size().width(), reader.size().height()) : INT_MAX;
    if (side > Limits::PORTRAIT_SIDE) {
        return {};
    }
    if (side <= LARGEST_SHOWN) {
        return data;
    }
    reader.shrinkTo({LARGEST_SHOWN, LARGEST_SHOWN});
    QByteArray small;
    QBuffer target(&small);
    reader.read().save(&target, "png");
    return small;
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
    const QByteArray portrait = answered ? portraitFrom(m_picture) : QByteArray();
    if (!portrait.isEmpty() && writePictureFile(m_localPath, portrait)) {
        emit sig_downloadAvatarFinished(m_userId, m_localPath);
        return;
    }
    qDebug() << "no avatar for" << m_userId << status << m_reply->error() << m_picture.size() << "bytes";
    emit sig_downloadAvatarError(m_userId, m_localPath);
}
