/*
 * Holds what the whole client shares: the current server and its app code, the connection's state,
 * error texts, and the folders of the signed-in user. The constructor fills the list of servers
 * from a JSON file and chooses the default one; later calls to setServer() replace that choice.
 * Shared values are read and changed under the one mutex in Private, while questions about the
 * sign-in go to SignIn. The path methods build on each other and only put names together, without
 * creating a folder.
 */
#include "common/wqappcontext_p.h"

#include "common/safefilename.h"
#include "common/signin.h"
#include "tools/jsonreader.h"

#include <QDateTime>
#include <QDebug>
#include <QDir>
#include <QFile>
#include <QJsonDocument>
#include <QLocale>
#include <QStandardPaths>

namespace {

const QLatin1String HTTP("http://");
const QLatin1String HTTPS("https://");

QString joined(const QString& folder, const QString& name)
{
    return folder + QDir::separator() + name;
}

} // namespace

WqAppContext::Private::Private(const QString& storage)
    : storagePath(storage)
{
    // In milliseconds since the epoch, from the start of yesterday to the start of the day 180
    // days ahead. It is computed once, and doesn't move on by itself when the client runs past
    // midnight.
    const QDate today = QDate::currentDate();
    // Where clocks change at midnight, a day may start at another hour.
    searchRange = {today.addDays(-1).startOfDay().toMSecsSinceEpoch(),
                   today.addDays(180).startOfDay().toMSecsSinceEpoch()};
}

WqAppContext::WqAppContext(QObject*)
    : d(std::make_unique<Private>(QStandardPaths::writableLocation(QStandardPaths::AppConfigLocation)))
{
    loadConfig();
}

WqAppContext::~WqAppContext() = default;

// A file that can't be opened or parsed leaves both the app codes and the server unchanged, so
// after the constructor they are as Private has set them up.
void WqAppContext::loadConfig()
{
    QFile file(joined(d->storagePath, "plugins/whitelist.json"));
    if (!file.open(QIODevice::ReadOnly)) {
        qDebug() << "could't open projects json";
        return;
    }
    QJsonParseError error;
    const QJsonDocument document = QJsonDocument::fromJson(file.readAll(), &error);
    if (error.error != QJsonParseError::NoError) {
        qDebug() << "json error!";
        return;
    }
    const JsonReader list(document.object());
    QMap<QString, QString> codes;
    for (const QJsonValue& entry : list.array("serverlist")) {
        const JsonReader known(entry.toObject());
        // Each server is entered three times, since setServer() keeps the scheme it is given: an
        // entry "host" is found bare, with https and with http. An entry that ends in a slash
        // would never be found, because setServer() cuts that off.
        for (const QLatin1String scheme : {QLatin1String(""), HTTPS, HTTP}) {
            codes.insert(scheme + known.text("server"), known.text("appid"));
        }
    }
    {
        // The finished map goes in as a whole, so no reader sees half a list. The block ends the
        // lock before setServer(), which takes it itself.
        const Private::Lock lock(d->mutex);
        d->appCodes = codes;
    }
    setServer(list.text("default"));
}

QString WqAppContext::server() const
{
    const Private::Lock lock(d->mutex);
    return d->server;
}

// Brings an address into the form under which appCode() looks it up: "host/" becomes "host" with
// the https scheme in front and no slash at the end. An empty address or a bare scheme keeps the
// previous server.
void WqAppContext::setServer(const QString& address)
{
    if (address.isEmpty() || address == HTTP || address == HTTPS) {
        return;
    }
    QString server = address.startsWith(HTTP) || address.startsWith(HTTPS) ? address : HTTPS + address;
    if (server.endsWith('/')) {
        server.chop(1);
    }
    qDebug() << "current server is:" << server;
    const Private::Lock lock(d->mutex);
    d->server = server;
}

// Empty for a server that isn't in the list.
QString WqAppContext::appCode() const
{
    const Private::Lock lock(d->mutex);
    return d->appCodes.value(d->server);
}

bool WqAppContext::getServerConnectedStatus() const
{
    const Private::Lock lock(d->mutex);
    return d->serverConnected && d->networkConnected;
}

void WqAppContext::setServerConnectedStatus(bool connected)
{
    const Private::Lock lock(d->mutex);
    d->serverConnected = connected;
    if (!connected) {
        d->plannedConferences.clear(); // Nobody reports what becomes of them meanwhile.
    }
}

void WqAppContext::setNetworkConnectedStatus(bool connected)
{
    const Private::Lock lock(d->mutex);
    d->networkConnected = connected;
}

bool WqAppContext::userLogined() const
{
    return SignIn::isConnected();
}

bool WqAppContext::getGuestLogin() const
{
    return SignIn::isGuest();
}

// The object belongs to the context and ends with it; callers must not delete it.
WqConfigMgr* WqAppContext::configMgr() const
{
    return &d->config;
}

WqAppContext::OperationAfterGetUserinfo WqAppContext::getOperationAfterGetUserinfo()
{
    const Private::Lock lock(d->mutex);
    // Reading also resets it, in one step under the lock, so that an operation is handed out once
    // even if two threads ask.
    return std::exchange(d->operation, NO_OPERATION);
}

void WqAppContext::setOperationAfterGetUserinfo(const OperationAfterGetUserinfo& operation)
{
    const Private::Lock lock(d->mutex);
    d->operation = operation;
}

bool WqAppContext::getNotifyMute()
{
    return d->config.notifyMute();
}

bool WqAppContext::isAutoTest() const
{
    return d->config.autoTest();
}

QString WqAppContext::getSystemLanguageString() const
{
    const QLocale locale;
    if (locale.language() != QLocale::Chinese) {
        return "en";
    }
    // The script decides, not the country, so every locale in traditional characters gets "zh-TW",
    // Hong Kong's too.
    return locale.script() == QLocale::TraditionalHanScript ? "zh-TW" : "zh-CN";
}

void WqAppContext::appendErrorCode(const QString& code, const QString& text)
{
    const Private::Lock lock(d->mutex);
    d->errorTexts.insert(code, text);
}

QString WqAppContext::codeToString(const QString& code) const
{
    const Private::Lock lock(d->mutex);
    return d->errorTexts.value(code);
}

void WqAppContext::appendErrorInfo(const QString& key, const WqErrorInfo& info)
{
    const Private::Lock lock(d->mutex);
    d->errorInfos.insert(key, info);
}

WqErrorInfo WqAppContext::getErrorInfo(const QString& code) const
{
    // appendErrorInfo() takes its key as it is, so entries must already be stored in this form:
    // code "40" in language 1 is looked up as "40_1".
    const QString key = code + '_' + QString::number(WqConfigMgr::systemLang());
    const Private::Lock lock(d->mutex);
    return d->errorInfos.value(key);
}

QString WqAppContext::appStoragePath() const
{
    return d->storagePath;
}

// Follows the current user, so a path kept from before a change of user points into the other
// one's folder. An empty id gives the storage folder itself, with a separator at the end.
QString WqAppContext::myPath() const
{
    return joined(d->storagePath, safeFileName(currentUserID()));
}

QString WqAppContext::myTenantPath() const
{
    return joined(joined(myPath(), "tenants"), safeFileName(currentTenantID()));
}

QString WqAppContext::myAvatar() const
{
    return joined(myPath(), "myavatar.png");
}

QString WqAppContext::mySendFilePath() const
{
    return joined(myPath(), "fileSend");
}

QString WqAppContext::myRecvFilePath() const
{
    return joined(myPath(), "fileRecv");
}

QString WqAppContext::remoteStoragePath() const
{
    return joined(myPath(), "remote");
}

QString WqAppContext::remoteUserImagesPath() const
{
    return joined(remoteStoragePath(), "images");
}

QString WqAppContext::remoteUserAvatar(const QString& id) const
{
    return joined(remoteUserImagesPath(), onlyAvatarName(id));
}

// The ending is added after safeFileName(), so even an id that had to be replaced by its digest
// gives the same recognizable name each time.
QString WqAppContext::onlyAvatarName(const QString& id) const
{
    return safeFileName(id) + "_avatar";
}
