// What the tenant offers, and the service's addresses.

#include "business/reply.h"
#include "business/wqqoruiinterface.h"
#include "common/requesttags.h"
#include "common/wqappcontext.h"
#include "imsdk.h"
#include "provisioning/advancedoptionsworker.h"
#include "provisioning/wqprovision.h"
#include "tools/jsonreader.h"
#include "tools/wqjsontool.h"

#include <QCoreApplication>
#include <QDebug>
#include <QJsonDocument>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QPointer>

namespace {

/// Logs why a reply can't be used, but none of its values: provisioning holds secrets.
void logUnusable(const JsonReader& reply, const char* wrongResult)
{
    // The order matters: an empty reply is named as such before its missing result could be. The
    // caller's own reason is used only if a result is there but has the wrong form.
    const char* reason = reply.isEmpty()       ? "data is invalid:"
                         : reply.has("result") ? wrongResult
                                               : "cannnot find result in dataJson:";
    qCritical() << "[ERROR]" << reason << reply.toObject().keys();
}

} // namespace

/// The manager does so by itself after each sign-in.
void WqQorUIInterface::slot_getProvision()
{
    sendText("IM", QORCLOUD::IM::USER::GETPROVISION, {});
}

// True passes the reply on to the listeners of sig_dealCommon, false ends it in onIMCommond, which
// then tells the session's needs. A refused reply leaves the context's former values in place.
bool WqQorUIInterface::takeProvisioning(const JsonReader& reply)
{
    // The raw value tells a list from anything else: [] passes and gives a tenant without
    // documents, an object is refused, and so is a filled list from which no valid provision can
    // be built.
    const QJsonValue result = reply.toObject().value("result");
    const WqProvision provision(reply.texts("result"));
    // A tenant may have no documents; a refusal is no list.
    if (!result.isArray() || (!result.toArray().isEmpty() && !provision.isValid())) {
        logUnusable(reply, result.isArray() ? "no provision document can be read:" : "resultjson is not a array:");
        return false;
    }
    const auto has = [&provision](const char* key) { return provision.getValue(key).toBool(); };
    m_context->setIsEnterprise(has("general.enableEntBook"));
    m_context->setIMEncrypt(has("IM.enableIMEncrypt"));
    m_context->setEnableIM(has("IM.enableIM"));
    m_context->setEnableAV(has("conference.enableConference"));
    m_context->setProvision(provision);
    // Comes after all the setters, so that whoever hears it reads the new values from the context.
    emit sig_onProvisioninfoOK();
    qDebug() << "the provisioning is taken";
    return true;
}

// The options file beside the program is read anew at each call and sent as text, together with
// the tenant and the kind of interface.
void WqQorUIInterface::slot_getConfAdvanceOptions(const QString& serverUItype)
{
    const QString options =
        WqJsonTool::Instance()->file2JsonStr(QCoreApplication::applicationDirPath() + "/conf_advance_options.json");
    send("IM", QORCLOUD::IM::USER::GETADVOPTION,
         {{"optionsFile", options}, {"tid", m_config.getTenantId()}, {"uiMode", serverUItype}});
}

// The text is checked before a worker parses it, so a bad reply changes nothing in the context.
bool WqQorUIInterface::takeAdvancedOptions(const JsonReader& reply)
{
    const QString text = reply.text("result");
    // The document is null for empty or broken text, while {} passes as an empty set of options.
    if (QJsonDocument::fromJson(text.toUtf8()).isNull()) {
        logUnusable(reply, reply.isText("result") ? "the options are no JSON:" : "resultjson is not a string:");
        return false;
    }
    // The provisioning, which comes at the same time, changes the rest of the option set on the context's thread. From
    // here, one change could undo the other.
    const auto map = AdvancedOptionsWorker(text.toStdString()).getOptsMap();
    // Reads the context's current worker, replaces its map and stores it again, all in one step on
    // the context's thread. The context is captured by its own pointer, so the options are stored
    // even if the facade has gone by then; just the signal is left out. On another thread this
    // runs after the method has returned.
    QMetaObject::invokeMethod(m_context, [facade = QPointer<WqQorUIInterface>(this), context = m_context, map] {
        AdvancedOptionsWorker options = context->getOptWorker();
        options.setOptsMap(map);
        context->setOptWorker(options);
        if (facade) {
            qDebug() << "sig_onAdvanceOptionsOk!";
            emit facade->sig_onAdvanceOptionsOk();
        }
    });
    return true;
}

void WqQorUIInterface::slot_getPrivacyurl(unsigned int tag)
{
    QString server = m_context->server();
    // A server given with or without its last slash leads to the same address, with one slash
    // before "api".
    if (!server.endsWith('/')) {
        server += '/';
    }
    QNetworkReply* reply = m_network->get(QNetworkRequest(QUrl(server + "api/quivvel/directory/1.0/ops/privacy/url")));
    // The tag travels with the request, because the answer itself doesn't tell who asked.
    connect(reply, &QNetworkReply::finished, this, [this, reply, tag] { takePrivacyAnswer(reply, tag); });
}

void WqQorUIInterface::takePrivacyAnswer(QNetworkReply* reply, unsigned int tag)
{
    // Stands first so that the early returns release the reply too. The deletion waits for the
    // event loop, so the reply can still be read below.
    reply->deleteLater();
    if (reply->error() != QNetworkReply::NoError) {
        qCritical() << "network reply error" << reply->error();
        return;
    }
    const auto answer = JsonReader::fromText(QString::fromUtf8(reply->readAll()));
    if (answer.text("type") != "SUCCESS") {
        qCritical() << (answer.isEmpty() ? "json parse error" : "no privacy address:") << answer.text("type");
        return;
    }
    using Signal = void (WqQorUIInterface::*)(QJsonObject);
    static const QMap<unsigned int, Signal> askers{
        {RequestTag::NONE, &WqQorUIInterface::sig_onGetPrivacyurl},
        {RequestTag::PRIVACY_FOR_HISTORY, &WqQorUIInterface::sig_onGetPrivacyurlForReport1},
        {RequestTag::PRIVACY_FOR_PANEL, &WqQorUIInterface::sig_onGetPrivacyurlForReport2},
    };
    // A tag missing from the table gives a null pointer, and the answer is dropped without a
    // signal.
    if (const Signal signal = askers.value(tag)) {
        emit(this->*signal)(answer.object("data").toObject());
    }
}

// The SDK's way to the privacy address: it is stored in the context, while the web request above
// hands its answer to the asker by signal. False in both cases, so the reply isn't passed on as
// sig_dealCommon, but the session's needs learn that it came.
bool WqQorUIInterface::takePrivacyAddress(const JsonReader& reply)
{
    const Reply answer(reply.toObject());
    if (answer.succeeded()) {
        m_context->setPrivacyUrl(answer.data().text("privacyUrl"));
    } else {
        qCritical() << "no privacy address:" << answer.result.text("type");
    }
    return false;
}
