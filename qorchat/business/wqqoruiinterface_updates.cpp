// Newer versions of the client.

#include "business/wqqoruiinterface.h"
#include "common/appsignals.h"
#include "common/wqappcontext.h"
#include "common/wqsysteminfo.h"
#include "filemanager/wqfilemanager.h"
#include "imsdk.h"
#include "instance.h"
#include "tools/jsonreader.h"

#include <QDebug>
#include <QJsonDocument>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QTimer>

using namespace QORCLOUD::IM::USER;

namespace {

// The four fields that describe this client. The check before sign-in sends just these to the
// server.
QJsonObject software(const QString& version)
{
    return {{"deviceType", "QCD"},
            {"model", WqSystemInfo::Instance()->getDeviceModel()},
            {"packageName", GetBundleIdentifier()},
            {"version", version}};
}

// Adds what the SDK needs besides: it gets six fields where the server gets four.
QJsonObject libraryRequest(const QString& platformVersion, const QString& version, const QString& updateDirPath)
{
    QJsonObject request = software(version);
    request.insert("platformVersion", platformVersion);
    request.insert("updateDirPath", updateDirPath);
    return request;
}

// Ends a check that brings no update, so that whoever waits for its outcome can go on.
void failCheck()
{
    emit AppSignals::Instance()->sig_noUpdateOrSkipUpdate();
}

// A package that can't be had is reported like a failed download, under the id of its request.
void failPackage(const QString& requestId)
{
    emit WqFileManager::Instance()->sig_downloadError(requestId, {}, {});
}

// Asked before a request is made, so that without the IM service it fails at once instead of
// waiting for a reply.
bool hasLibrary()
{
    return QORCLOUD::SDKManager::getInstance()->getIMService() != nullptr;
}

} // namespace

void WqQorUIInterface::slot_getUpdateInfo(const QString&, const QString& platformVersion, const QString& version,
                                          const QString& updateDirPath)
{
    if (!hasLibrary()) {
        failCheck();
        return;
    }
    send("IM", GETUPDATEINFO, libraryRequest(platformVersion, version, updateDirPath));
}

// Has two stages: the server is asked directly, and if it agrees, takeCheckBeforeLogin hands its
// answer to the SDK. The SDK's reply then ends in takeUpdateInfo, like that of a check after
// sign-in.
void WqQorUIInterface::slot_getUpdateInfoBeforelogin(const QString&, const QString& platformVersion,
                                                     const QString& version, const QString& updateDirPath)
{
    if (!hasLibrary() || !m_network) {
        failCheck();
        return;
    }
    QNetworkRequest question(QUrl(m_context->server() + "/api/quivvel/directory/1.0/beforelogin/software/validation"));
    question.setHeader(QNetworkRequest::ContentTypeHeader, "application/json");
    QNetworkReply* reply = m_network->post(question, QJsonDocument(software(version)).toJson(QJsonDocument::Compact));
    // The reply is the timer's context, so the timer is dropped with it and can't abort one that
    // has been deleted.
    QTimer::singleShot(std::chrono::seconds(m_config.updateCheckSeconds()), reply, [reply] {
        qCritical() << "request interface Timeout:" << GETUPDATEINFOBEFORELOGIN;
        reply->abort(); // Which finishes it.
    });
    // The SDK's request is built now and kept in the handler, because the arguments are gone when
    // the answer comes.
    connect(reply, &QNetworkReply::finished, this,
            [this, reply, request = libraryRequest(platformVersion, version, updateDirPath)] {
                reply->deleteLater();
                // An aborted reply is closed and gives empty text, so a timeout ends as a failed
                // check without a message from the server.
                takeCheckBeforeLogin(reply->isOpen() ? QString::fromUtf8(reply->readAll()) : QString(), request);
            });
}

void WqQorUIInterface::takeCheckBeforeLogin(const QString& answer, QJsonObject request)
{
    qDebug() << "checkUpdateBeforeLogin reply server result=" << answer.size() << "characters";
    const auto verdict = JsonReader::fromText(answer);
    // Both signs are needed: status 200 with another type still counts as a refusal.
    if (verdict.integer("status") == 200 && verdict.text("type") == "SUCCESS") {
        // The server's whole answer is put in as one text, not as a nested object.
        request.insert("result", answer);
        send("IM", GETUPDATEINFOBEFORELOGIN, request);
        return;
    }
    // With an empty answer there is no message to show, and the check just fails.
    if (!answer.isEmpty()) {
        emit sig_onCommonResult(GETUPDATEINFOBEFORELOGIN, verdict.text("msg"));
    }
    failCheck();
}

// The reply holds JSON within JSON: "result" is a text to be parsed, and "updateNecessityJ" in it
// is another. False, when the first can't be read, keeps the reply from sig_dealCommon.
bool WqQorUIInterface::takeUpdateInfo(const JsonReader& reply)
{
    const auto result = JsonReader::fromText(reply.text("result"));
    if (result.isEmpty()) {
        qCritical() << "result is invalid:" << reply.text("result");
        failCheck();
        return false;
    }
    const JsonReader offer = result.object("responseData");
    // Path and digest belong together and are replaced together. An offer without an address
    // leaves the former pair in the context.
    if (!offer.text("downloadAddress").isEmpty()) {
        m_context->setUpdatePackageFilePath(result.text("packagePath"));
        m_context->setUpdatePackageDigest(result.text("packageDigest"));
    }
    const auto verdict = JsonReader::fromText(result.text("updateNecessityJ"));
    emit sig_onGetUpdateInfo(verdict.text("necessity"), verdict.flag("pkgExist"), offer.text("latestVersion"));
    return true;
}

void WqQorUIInterface::slot_getUpdateMode(const QString& getUpdatePkgMsgID)
{
    if (!hasLibrary()) {
        failPackage(getUpdatePkgMsgID);
        return;
    }
    // Kept for takeUpdateMode, which reports a failure under this id. There is room for one, that
    // of the latest request.
    m_packageRequestId = getUpdatePkgMsgID;
    send("IM", GETUPDATERESOURCES, {{"updateMsgID", getUpdatePkgMsgID}});
}

bool WqQorUIInterface::takeUpdateMode(const JsonReader& reply)
{
    // A missing status reads as -1 and so counts as a failure. The reply is passed on in either
    // case.
    if (const int status = reply.integer("status", -1); status != 0) {
        qCritical() << "status is :" << status;
        QMetaObject::invokeMethod(this, [this] { failPackage(m_packageRequestId); });
        return true;
    }
    WqUpdateInfo info;
    info.mode = reply.text("mode").toUInt();
    QString* const addresses[] = {&info.mode0Url, &info.mode1Url, &info.mode2Url};
    // The mode picks the address to fill: 1 fills mode1Url and leaves the other two empty. Mode 3
    // or more fills none, and the signal still goes out. A mode that is no number reads as 0.
    if (info.mode < std::size(addresses)) {
        *addresses[info.mode] = reply.object("data").text("url");
    }
    emit sig_onGetUpdateMode(info);
    return true;
}
