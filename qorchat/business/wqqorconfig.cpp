/*
 * Reads and writes the client's settings and builds the request that saves one setting of the
 * user's profile on the server. The sign-in token goes through WqConfigMgr, while the other values
 * are read from global.ini and written there by one local helper. A profile setting takes a longer
 * path: saveToServer() registers a handler for the reply and returns the request for the caller to
 * send. When the reply comes, the handler tells the facade how it went.
 */
#include "business/wqqorconfig.h"

#include "business/wqqoruiinterface.h"
#include "common/settingsfile.h"
#include "common/wqappcontext.h"
#include "common/wqconfigmgr.h"
#include "dataDef/wqquivvelprofile.h"

#include <QDir>

namespace {

const char MIC_VOLUME[] = "/videoconf/micVolume";

SettingsFile global()
{
    return SettingsFile(SettingsFile::pathOf("global.ini"));
}

void write(const char* key, const QString& value)
{
    const WqConfigMgr defaults; // A new file gets them first.
    global().write(key, value);
}

} // namespace

WqQorConfig::WqQorConfig(QObject* parent)
    : QObject(parent)
{
}

QString WqQorConfig::loginToken() const
{
    return WqConfigMgr().getToken();
}

void WqQorConfig::setLoginToken(const QString& token)
{
    WqConfigMgr().setToken(token);
}

void WqQorConfig::clearToken()
{
    // The token is cleared by saving an empty one, so loginToken() has no separate state for
    // "cleared".
    setLoginToken("");
}

QString WqQorConfig::loginSever() const
{
    return global().text("/login/tokenserver");
}

void WqQorConfig::setLoginServer(const QString& server)
{
    write("/login/tokenserver", server);
}

void WqQorConfig::setDeviceType(const QString& type)
{
    write(DEVICE_TYPE_KEY, type);
}

void WqQorConfig::setDeviceModel(const QString& model)
{
    write(DEVICE_MODEL_KEY, model);
}

QString WqQorConfig::micVolume() const
{
    const SettingsFile ofServer(SettingsFile::pathOf(QDir::toNativeSeparators("plugins/EPconfig_server.ini")));
    // The server's value is the default for a missing key. With "40" from the server and nothing
    // in global.ini the result is "40"; once setMicVolume("70") has written the key, it is "70".
    return global().value(MIC_VOLUME, ofServer.text(MIC_VOLUME)).toString();
}

void WqQorConfig::setMicVolume(const QString& volume)
{
    write(MIC_VOLUME, volume);
}

QJsonObject WqQorConfig::saveToServer(WqQorConfigType type, const WqQuivvelProfile& profile)
{
    // The values are copied out here because the handler below runs when the reply comes, and the
    // referenced profile may be gone or changed by then.
    const QString language = profile.getLang();
    const bool autoLogin = profile.getAutoLogin();
    const bool askVoice = profile.getMeetingAskVoice();
    QJsonObject payload;
    // The payload carries the one chosen setting, so saving the language doesn't touch the others.
    switch (type) {
    case PROFILE_LANGUAGE:
        payload.insert("lang", language);
        break;
    case PROFILE_AUTO_LOGIN:
        payload.insert("autoLogin", autoLogin);
        break;
    case PROFILE_MEETING_ASK_VOICE:
        payload.insert("meetingAskVoice", askVoice);
        break;
    }

    const QString name = "profilesaveToServer_";
    addDeal(name, [=](const QJsonObject& reply) {
        // A reply without a numeric "status" gives 0 here and so counts as failed.
        const bool ok = reply.value("status").toInt() == 200;
        WqQorUIInterface* const facade = pWqQorUIInterface();
        // The signal carries the value that was asked for, even when saving it failed, so the
        // receiver must look at ok first.
        switch (type) {
        case PROFILE_LANGUAGE:
            emit facade->sig_onProfileSetLang(ok, language);
            break;
        case PROFILE_AUTO_LOGIN:
            emit facade->sig_onProfileSetAutoLog(ok, autoLogin);
            break;
        case PROFILE_MEETING_ASK_VOICE:
            emit facade->sig_onProfileSetMeetingAskVoice(ok, askVoice);
            break;
        }
    });
    const QString userId = wqcontext()->currentUserID();
    // The user id is one segment of the path, so it is percent-encoded: "a/b" becomes "a%2Fb" and
    // can't split the path.
    const QString url =
        QString("/api/quivvel/usermanager/1.0/user/%1/profile").arg(QString(QUrl::toPercentEncoding(userId)));
    // The id of the request is the name given to addDeal() with the user id after it, so both must
    // keep starting with the same text.
    return commonJson(name + userId, url, "put", payload);
}
