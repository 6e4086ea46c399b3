/*
 * Hands addresses to the system's browser after a check of scheme and host, and fetches the
 * service's own page addresses. Each address to be opened goes through pageAt(), which turns an
 * unsuitable one into an empty URL, so its callers need only test for that. Console pages take a
 * detour: the browser gets the address of a Signpost made for the page, not the page's own with
 * its values. A request returns at once and has a network manager of its own, which is deleted
 * after the answer.
 */
#include "ui/CustomUI/weblink.h"

#include "common/wqappcontext.h"
#include "common/wqconfigmgr.h"
#include "common/wqdatatmanager.h"
#include "ui/CustomUI/signpost.h"
#include "ui/CustomUI/wqmsgtip.h"

#include <QCoreApplication>
#include <QDebug>
#include <QDesktopServices>
#include <QJsonDocument>
#include <QJsonObject>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QUrl>

namespace {

const int TIMEOUT_MS = 30'000;

QString serverAddress()
{
    QString address = WqConfigMgr().getClientServer();
    if (address.isEmpty()) {
        address = appContext()->server();
    }
    return address.contains("://") ? address : "https://" + address;
}

QString encoded(const QString& value)
{
    // Keeps a value from breaking the query: "a&b" becomes "a%26b".
    return QString::fromLatin1(QUrl::toPercentEncoding(value));
}

QJsonObject pagesIn(QNetworkReply* reply)
{
    const QByteArray body = reply->readAll();
    qDebug() << "PrivacyUrl result==" << body.size() << "bytes";
    const QJsonObject answer = QJsonDocument::fromJson(body).object();
    // A body that isn't JSON parses to an empty object, whose type is no "SUCCESS" either, so it
    // ends as an empty answer too.
    return answer["type"].toString() == "SUCCESS" ? answer["data"].toObject() : QJsonObject();
}

/// Empty for anything else than a page under one of these schemes.
QUrl pageAt(const QString& address, const QStringList& schemes)
{
    const QUrl url(address.trimmed(), QUrl::TolerantMode);
    if (!schemes.contains(url.scheme()) || url.host().isEmpty()) {
        qWarning() << "Not a web page, so not opened:" << url.scheme();
        return {};
    }
    return url;
}

bool openIfAmong(const QStringList& schemes, const QString& address)
{
    const QUrl page = pageAt(address, schemes);
    return !page.isEmpty() && QDesktopServices::openUrl(page);
}

void tellThatNoPageOpens()
{
    WqMsgTip::instance()->addMsgTip(QCoreApplication::translate("WqMenu", "The page can't be opened."));
}

} // namespace

bool WebLink::open(const QString& address)
{
    return openIfAmong({"https", "http"}, address);
}

bool WebLink::openFromText(const QString& address)
{
    return openIfAmong({"https", "http", "ftp"}, address);
}

void WebLink::openConsole(const QString& path, const QString& first, const QString& second)
{
    // Both values go into one arg() call, which replaces in a single pass. In a chain of two
    // calls, a "/" in the first value, encoded as "%2F", would be taken for the marker %2.
    const QUrl page = pageAt(serverAddress() + path.arg(encoded(first), encoded(second)), {"https"});
    if (page.isEmpty()) {
        tellThatNoPageOpens();
        return;
    }
    auto* signpost = new Signpost(page);
    // Connected before the browser is started, so that no signal is missed.
    QObject::connect(signpost, &Signpost::sig_notVisited, signpost, tellThatNoPageOpens);
    if (!open(signpost->address().toString())) {
        delete signpost;
        tellThatNoPageOpens();
    }
}

void WebLink::askForPages(QObject* asker, const std::function<void(bool isReached, const QJsonObject& pages)>& onAnswer)
{
    const QUrl address(appContext()->server() + "/api/quivvel/directory/1.0/ops/privacy/url");
    qDebug() << "PrivacyUrl req==" << address.toString(QUrl::RemoveUserInfo);
    // As a child of the asker, the manager dies with it. It is also the context of the connection
    // below, so onAnswer isn't called for an asker that is gone.
    auto* network = new QNetworkAccessManager(asker);
    QNetworkRequest request(address);
    // A stalled transfer is aborted after 30 seconds and finishes with an error, so the asker
    // still gets its answer, with false.
    request.setTransferTimeout(TIMEOUT_MS);
    QNetworkReply* reply = network->get(request);
    QObject::connect(reply, &QNetworkReply::finished, network, [network, reply, onAnswer] {
        // The deletion waits for the event loop, so the reply can still be read below.
        network->deleteLater(); // And the reply with it.
        if (reply->error() == QNetworkReply::NoError) {
            onAnswer(true, pagesIn(reply));
        } else {
            qWarning() << "PrivacyUrl failed" << reply->error();
            onAnswer(false, {});
        }
    });
}

void WebLink::openHelpPage()
{
    // The application is the asker, so the answer comes even if the menu has closed by then.
    askForPages(qApp, [](bool isReached, const QJsonObject& pages) {
        if (!isReached) {
            WqMsgTip::instance()->addMsgTip(QCoreApplication::translate("WqMenu", "get help url error!"));
        } else if (pages.contains("helpUrl")) {
            open(pages["helpUrl"].toString());
        }
    });
}
