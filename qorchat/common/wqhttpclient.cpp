/*
 * Builds a request, sends it and hands back the body as text. The public functions prepare the
 * request and a callable that starts it; answerTo() passes that to fetch() through waitAside(),
 * and fetch() turns Qt's asynchronous reply into a blocking call with an event loop of its own. No
 * state is kept between calls: each one has its own network manager. Failures are only logged, so
 * a caller sees them in the body or not at all.
 */
#include "common/wqhttpclient.h"

#include "common/waitaside.h"

#include <QDebug>
#include <QEventLoop>
#include <QFile>
#include <QHttpMultiPart>
#include <QNetworkAccessManager>
#include <QNetworkReply>

namespace {

constexpr int TIMEOUT_MS = 30'000;

// Used bare in the Content-Type header; in the body each delimiter line puts two more dashes
// before it, and the last one two behind it as well. All places must agree, or the server can't
// split the body.
const char BOUNDARY[] = "----14342adejjfasdkf34234";

// All sends the user id and token headers even when they are empty; Filled leaves out the empty
// ones.
enum class Headers { All, Filled };

QNetworkRequest requestFor(const QString& url, const QString& userId, const QString& token, Headers headers)
{
    QNetworkRequest request(QUrl(url, QUrl::TolerantMode));
    request.setTransferTimeout(TIMEOUT_MS);
    if (headers == Headers::All || !token.isEmpty()) {
        request.setRawHeader("X-Auth-Token", token.toUtf8());
    }
    if (headers == Headers::All || !userId.isEmpty()) {
        request.setRawHeader("X-User-Id", userId.toUtf8());
    }
    return request;
}

/// The body that the request brings. `send` starts the request.
template<class Send>
QString fetch(Send send)
{
    // Local, because a manager must be used on the thread that it was created on. It owns the
    // reply, which therefore goes with it on return; the body has been copied out by then.
    QNetworkAccessManager network;
    QNetworkReply* const reply = send(network);
    QEventLoop loop;
    QObject::connect(reply, &QNetworkReply::finished, &loop, &QEventLoop::quit);
    loop.exec(QEventLoop::ExcludeUserInputEvents);

    const QByteArray body = reply->isOpen() ? reply->readAll() : QByteArray(); // A time-out closes it.
    const int status = reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
    // Neither the query nor the body: both may hold what isn't for the log.
    qDebug() << "URL:" << reply->url().toString(QUrl::RemoveQuery | QUrl::RemoveUserInfo) << status << body.size()
             << "bytes";
    if (status / 100 != 2 || reply->error() != QNetworkReply::NoError) {
        qDebug() << "failed:" << reply->error();
    }
    return QString::fromUtf8(body);
}

template<class Send>
QString answerTo(Send send)
{
    QString body;
    // The work writes into a local variable and uses `send` by reference, so it must be over
    // before this function returns. If it brings nothing, the body stays empty.
    waitAside([&] { body = fetch(send); });
    return body;
}

QString sendJson(const QByteArray& verb, const QString& url, const QString& data, const QString& userId,
                 const QString& token)
{
    // Only GET leaves out empty headers; POST and PUT send both in any case. Line feeds are taken
    // out of the answer below, so "{\n}" comes back as "{}"; the two uploads return theirs
    // unchanged.
    QNetworkRequest request = requestFor(url, userId, token, verb == "GET" ? Headers::Filled : Headers::All);
    request.setHeader(QNetworkRequest::ContentTypeHeader, "application/json");
    return answerTo(
               [&](QNetworkAccessManager& network) { return network.sendCustomRequest(request, verb, data.toUtf8()); })
        .remove('\n');
}

} // namespace

QString WqHttpClient::getByUID(const QString& url, const QString& userId, const QString& token)
{
    return sendJson("GET", url, {}, userId, token);
}

QString WqHttpClient::postByUID(const QString& url, const QString& data, const QString& userId, const QString& token)
{
    return sendJson("POST", url, data, userId, token);
}

QString WqHttpClient::putByUID(const QString& url, const QString& data, const QString& userId, const QString& token)
{
    return sendJson("PUT", url, data, userId, token);
}

QString WqHttpClient::postFileByQt(const QString& url, const QString& filePath, const QString& userId,
                                   const QString& token)
{
    QFile file(filePath);
    if (!file.open(QIODevice::ReadOnly)) {
        qDebug() << "openfailed:" << file.errorString();
        return "";
    }
    const QByteArray line = QByteArray("--") + BOUNDARY;
    // The blank line after the part's headers and the line break before the closing delimiter
    // belong to the multipart format; neither counts as picture data.
    const QByteArray body = line +
                            "\r\nContent-Disposition: form-data; name=\"image\"; filename=\"me.png\"\r\n"
                            "Content-Type:  image/png\r\n\r\n" +
                            file.readAll() + "\r\n" + line + "--\r\n";
    QNetworkRequest request = requestFor(url, userId, token, Headers::All);
    request.setRawHeader("Content-Type", QByteArray("multipart/form-data;boundary=") + BOUNDARY);
    return answerTo([&](QNetworkAccessManager& network) { return network.post(request, body); });
}

QString WqHttpClient::postFileByQtHttpMultiPart(const QString& url, const QString& filePath, const QString& userId,
                                                const QString& token)
{
    QFile file(filePath);
    if (!file.open(QIODevice::ReadOnly)) {
        qDebug() << "openfailed:" << file.errorString();
        return "";
    }
    QHttpPart picture;
    picture.setHeader(QNetworkRequest::ContentTypeHeader, "image/png");
    picture.setHeader(QNetworkRequest::ContentDispositionHeader, "form-data; name=\"file\"; filename=\"avatar.png\"");
    picture.setBody(file.readAll());
    // No Content-Type is set here: post() takes it from the form, together with the boundary that
    // the form generates.
    const QNetworkRequest request = requestFor(url, userId, token, Headers::All);
    return answerTo([&](QNetworkAccessManager& network) {
        // Created inside the callable, since a parent and its child must live on the same thread.
        // The manager as parent keeps the form alive until the reply has finished.
        auto* form = new QHttpMultiPart(QHttpMultiPart::FormDataType, &network);
        form->append(picture);
        return network.post(request, form);
    });
}
