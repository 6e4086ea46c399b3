#include "filemanager/storagetask.h"

#include "common/wqappcontext.h"
#include "common/wqconfigmgr.h"
#include "common/wqdatatmanager.h"

#include <QDebug>

namespace {

int silenceLimitMs = 30'000;

} // namespace

StorageTask::StorageTask(QObject* parent, QNetworkAccessManager* network)
    : QObject(parent)
    , m_network(network ? *network : *new QNetworkAccessManager(this))
{
}

StorageTask::~StorageTask()
{
    abort();
}

void StorageTask::setSilenceLimit(int milliseconds)
{
    silenceLimitMs = milliseconds;
}

QNetworkRequest StorageTask::request(const char* path, const QString& id)
{
    const WqAppContext* context = appContext();
    if (!context) {
        return QNetworkRequest();
    }
    // Dots alone would lead up, encoded or not.
    const QString segment = id == "." || id == ".." ? "_" : QString::fromLatin1(QUrl::toPercentEncoding(id));
    const WqConfigMgr configuration;
    QString server = configuration.getClientServer().isEmpty() ? context->server() : configuration.getClientServer();
    if (!server.contains("://")) {
        server.prepend("https://");
    }
    QNetworkRequest request(QUrl(server + "/api/quivvel/storemgr/1.0/file/" + QString(path).arg(segment)));
    request.setRawHeader("X-User-Id", context->currentUserID().toUtf8());
    request.setRawHeader("X-Auth-Token", context->token().toUtf8());
    request.setRawHeader("X-TenantId", configuration.getTenantId().toUtf8());
    request.setTransferTimeout(silenceLimitMs);
    request.setAttribute(QNetworkRequest::RedirectPolicyAttribute, QNetworkRequest::SameOriginRedirectPolicy);
    return request;
}

QNetworkRequest StorageTask::jsonRequest(const char* path, const QString& id)
{
    QNetworkRequest json = request(path, id);
    json.setRawHeader("Content-Type", "application/json;charset=utf-8");
    return json;
}

bool StorageTask::hasSucceeded(const QNetworkReply& reply)
{
    return reply.error() == QNetworkReply::NoError &&
           reply.attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt() / 100 == 2;
}

StorageTask::Error StorageTask::errorIn(const QByteArray& body, const Error& fallback)
{
    const JsonReader error = JsonReader::fromText(QString::fromUtf8(body)).object("msg");
    return error.isText("errorType") ? Error{error.text("errorType"), error.text("message")} : fallback;
}

void StorageTask::follow(QNetworkReply* reply, const std::function<void(QNetworkReply&)>& step)
{
    m_reply = reply;
    connect(reply, &QNetworkReply::finished, this, [this, reply, step] {
        m_reply = nullptr;
        reply->deleteLater();
        if (!hasSucceeded(*reply)) {
            qDebug() << "a transfer's request has failed:" << reply->url().path() << reply->error();
        }
        step(*reply);
    });
}

void StorageTask::followAnswer(QNetworkReply* reply, const Error& fallback,
                               const std::function<void(const JsonReader&)>& step)
{
    follow(reply, [this, fallback, step](QNetworkReply& ended) {
        const QByteArray body = ended.isOpen() ? ended.readAll() : QByteArray();
        const JsonReader answer = JsonReader::fromText(QString::fromUtf8(body));
        if (hasSucceeded(ended) && answer.text("type") == "SUCCESS") {
            step(answer.object("data"));
        } else {
            fail(errorIn(body, fallback));
        }
    });
}

void StorageTask::abort()
{
    if (QNetworkReply* reply = std::exchange(m_reply, nullptr)) {
        reply->disconnect(this);
        reply->abort();
        reply->deleteLater();
    }
}
