/*
 * Probes the deployment server and then, one at a time, the addresses listed for it. diagnose
 * sends a request and passes the result to the given step: onServerProbed fetches the list in the
 * background, on_getDiagnoseUrl names its entries, and probeNext and onEntryProbed alternate until
 * none is left. Names are emitted before their results and in the same order, so a listener can
 * pair them by position. sig_finished comes last, also after a failure of the server.
 */
#include "ui/SettingUI/diagnosis.h"

#include "common/wqconfigmgr.h"
#include "sdkmanager.h"
#include "tools/background.h"
#include "tools/jsonreader.h"

#include <QCoreApplication>
#include <QDebug>
#include <QJsonDocument>
#include <QNetworkReply>
#include <QTimer>

namespace {

const int SIMPLIFIED_CHINESE = 1;

QString withScheme(const QString& address)
{
    // Without a scheme, QUrl would take the "host" of "host:8443" for one.
    return address.contains("://") ? address : "https://" + address;
}

QString serverName()
{
    return QCoreApplication::translate("SettingWgt", "Deployment Server");
}

QByteArray listOf(const QString& server)
{
    std::string list;
    QORCLOUD::UTILS::getDiagnosticInfo(server.toStdString(), list, {});
    return QByteArray::fromStdString(list);
}

} // namespace

Diagnosis::Diagnosis(const QString& server, QObject* parent)
    : QObject(parent)
    , m_network(this)
    , m_server(withScheme(server))
{
    // Once its maker listens.
    QTimer::singleShot(0, this, [this] {
        emit sig_named(serverName());
        diagnose(m_server, &Diagnosis::onServerProbed);
    });
}

void Diagnosis::diagnose(const QString& url, void (Diagnosis::*next)(bool))
{
    QUrl address(withScheme(url));
    qDebug() << "url =" << address.toString(QUrl::RemoveUserInfo | QUrl::RemoveQuery);
    if (address.scheme() != "https" && address.scheme() != "http") {
        address.clear(); // It fails: no file of this computer is a server.
    }
    QNetworkReply* reply = m_network.get(QNetworkRequest(address));
    auto* limit = new QTimer(reply);
    limit->setObjectName("probeLimit");
    connect(limit, &QTimer::timeout, reply, &QNetworkReply::abort);
    // This limits the whole request, not a pause in it. abort makes the reply finish with an
    // error, so the probe counts as failed.
    limit->start(PROBE_LIMIT);
    connect(reply, &QNetworkReply::readyRead, reply, [reply] { reply->readAll(); });
    connect(
        reply, &QNetworkReply::finished, this,
        [this, reply, next] {
            qDebug() << "diagnose result==" << reply->error();
            reply->deleteLater();
            (this->*next)(reply->error() == QNetworkReply::NoError);
        },
        Qt::QueuedConnection);
}

void Diagnosis::onServerProbed(bool passed)
{
    emit sig_probed(passed);
    if (!passed) {
        emit sig_finished();
        return;
    }
    // The task gets its own copy of the server and so needs nothing of this object while it runs.
    inBackground(
        this, [server = m_server] { return listOf(server); },
        [this](const QByteArray& list) { on_getDiagnoseUrl(list); });
}

void Diagnosis::on_getDiagnoseUrl(const QByteArray& list)
{
    const QJsonDocument document = QJsonDocument::fromJson(list);
    // A text that mentions "diagnose" but is no JSON counts as a failed probe. Other unreadable
    // text leads to sig_finished alone.
    if (document.isNull() && list.toLower().contains("diagnose")) {
        emit sig_named(serverName());
        emit sig_probed(false);
    }
    const char* const name = WqConfigMgr::systemLang() == SIMPLIFIED_CHINESE ? "name_cn" : "name";
    for (const QJsonValue& element : JsonReader(document.object()).array("diagnose")) {
        const JsonReader entry(element.toObject());
        // The address is the key: listed twice, it is probed once, under the later name.
        m_diagnoseUrls.insert(entry.text("value"), entry.text(name));
    }
    for (const QString& shown : qAsConst(m_diagnoseUrls)) {
        emit sig_named(shown);
    }
    probeNext();
}

void Diagnosis::onEntryProbed(bool passed)
{
    emit sig_probed(passed);
    probeNext();
}

void Diagnosis::probeNext()
{
    if (m_diagnoseUrls.isEmpty()) {
        emit sig_finished();
        return;
    }
    // A copy, since remove destroys the key that firstKey refers to.
    const QString url = m_diagnoseUrls.firstKey();
    m_diagnoseUrls.remove(url);
    diagnose(url, &Diagnosis::onEntryProbed);
}
