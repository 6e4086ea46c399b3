/*
 * Keeps the client's settings on disk and answers a few questions from the running session. Most
 * getters and setters go through global(), which builds a SettingsFile for the call, so this class
 * holds no values of its own that could grow stale. Tokens take a longer path: setToken()
 * encrypts, notes the digest of the former token and hands over to setSecret(), and getToken()
 * refuses a stored token whose digest is noted. tellNextProcess() has to run before the next
 * process is started, which reads that note from its environment.
 */
#include "common/wqconfigmgr.h"

#include "common/settingsfile.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "common/wqwhitelabelconfig.h"
#include "tools/aes/aestool.h"

#include <QCryptographicHash>
#include <QDebug>
#include <QFile>
#include <QLocale>

namespace {

QString globalPath()
{
    return SettingsFile::pathOf("global.ini");
}

SettingsFile global()
{
    return SettingsFile(globalPath());
}

// Any Chinese locale gives 1, whatever the country, and every other language 0. /app/lang holds
// the same numbers as text.
int languageOfSystem()
{
    return QLocale::system().language() == QLocale::Chinese ? 1 : 0;
}

/// The token or the password, encrypted.
void setSecret(const QString& name, const QString& value)
{
    const QString key = "/login/" + name;
    if (value == global().text(key) || global().write(key, value)) {
        return;
    }
    // On a full disk the settings stay as they were. The former secret is blanked in its place: that takes no room.
    QFile file(globalPath());
    // ReadWrite doesn't truncate the file and ExistingOnly doesn't create a missing one, so the
    // other lines keep their places.
    if (file.open(QIODevice::ReadWrite | QIODevice::ExistingOnly)) {
        // The added line break gives the last line an end to be found, even if the file has none
        // there.
        const QByteArray settings = file.readAll() + '\n';
        // With "[login]", a line break and "token=abc", the break is at 7, so line is 8, and nine
        // blanks cover name and value up to the next break at 17. A name that isn't found gives -1
        // + 1 = 0, which the check below refuses.
        const int line = settings.indexOf('\n' + name.toUtf8() + '=') + 1;
        if (line > 0 && file.seek(line)) {
            file.write(QByteArray(settings.indexOf('\n', line) - line, ' '));
        }
    }
}

// The 64 hexadecimal digits contain no zero byte, so they fit into an environment variable, and
// they can't equal the empty array that means no token has ended.
QByteArray digest(const QString& secret)
{
    return QCryptographicHash::hash(secret.toUtf8(), QCryptographicHash::Sha256).toHex();
}

/// On a read-only disk, a token that has ended can't be taken back at all. This process knows it by its digest, and
/// tells the next one.
constexpr char ENDED_TOKEN[] = "QOR_ENDED_TOKEN";
// Allocated and not deleted, so that it can still be used while other static objects are destroyed
// at exit.
SharedValue<QByteArray>& endedToken = *new SharedValue<QByteArray>(qgetenv(ENDED_TOKEN));

/// One of the switches that the session holds; false while there is none.
bool ofSession(bool (WqAppContext::*getter)() const)
{
    // The getter locks the context's mutex, so the caller mustn't hold it.
    const WqAppContext* context = appContext();
    return context && (context->*getter)();
}

} // namespace

WqConfigMgr::WqConfigMgr(QObject* parent)
    : QObject(parent)
    , m_confFile(globalPath())
{
    writeDefault();
}

void WqConfigMgr::writeDefault()
{
    // This runs at each construction, hence Keep: the user's own choices must survive the next
    // start.
    global().write({{"/app/lang", QString::number(languageOfSystem())},
                    {"/app/autoLogin", false},
                    {"/app/autoTest", false},
                    {"/app/haveWhiteBoard", true}},
                   SettingsFile::Present::Keep);
}

int WqConfigMgr::systemLang()
{
    // A file without the key counts as "1"; the system's language decides only while there is no
    // file.
    return global().exists() ? global().value("/app/lang", "1").toInt() : languageOfSystem();
}

// The values that are stored as they are.

#define VALUE(Type, Argument, getter, setter, key, convert)                                                            \
    Type WqConfigMgr::getter() const                                                                                   \
    {                                                                                                                  \
        return global().value(key).convert();                                                                          \
    }                                                                                                                  \
    void WqConfigMgr::setter(Argument value)                                                                           \
    {                                                                                                                  \
        global().write(key, value);                                                                                    \
    }
#define TEXT(getter, setter, key) VALUE(QString, const QString&, getter, setter, key, toString)
#define SWITCH(getter, setter, key) VALUE(bool, bool, getter, setter, key, toBool)

TEXT(getAppLang, setAppLang, "/app/lang")
SWITCH(autoLogin, setAutoLogin, "/app/autoLogin")
SWITCH(autoTest, setAutoTest, "/app/autoTest")
TEXT(loglevel, setLoglevel, "/app/loglevel")
TEXT(getDeployMode, setDeployMode, "/app/deployMode")
TEXT(server, setServer, "/app/server")
TEXT(getClientServer, setClientServer, "/login/clientServer")
TEXT(getTenantId, setTenantId, "/login/tenantId")
TEXT(getLoginMode, setLoginMode, "/login/loginMode")
SWITCH(getRememberPwd, setRememberPwd, "/app/rememberPwd")
TEXT(getlastUserAccount, setLastUserAccount, "/login/lastUserAccount")
TEXT(getGuestName, setGuestName, "/app/guestName")
TEXT(getMyName, setMyName, "/myinfo/name")
TEXT(getMyAvatorLocalPath, setMyAvatorLocalPath, "/myinfo/avatorPath")
SWITCH(haveWhiteBoard, setHaveWhiteBoard, "/app/haveWhiteBoard")
SWITCH(getIsGetObjectOn, setIsGetObjectOn, "/app/isGetObjectOn")

bool WqConfigMgr::firstTimeRun() const
{
    return global().value("/app/firsttimerun", true).toBool();
}

void WqConfigMgr::setFirstTimeRun(bool first)
{
    qDebug() << "Set_First_Time_Run =" << first;
    global().write("/app/firsttimerun", first);
}

int WqConfigMgr::updateCheckSeconds() const
{
    // Zero, a negative number or text that isn't a number gives the usual 3; a stored 10 stays 10.
    const int usual = 3;
    const int set = global().value("/app/updateCheckSeconds").toInt();
    return set > 0 ? set : usual;
}

QString WqConfigMgr::getEnterpriseServer() const
{
    // Only one slash is taken off: "host/" becomes "host", but "host//" becomes "host/".
    QString address = global().text("/app/enterpriseServer");
    if (address.endsWith('/')) {
        address.chop(1);
    }
    return address;
}

void WqConfigMgr::setEnterpriseServer(const QString& address)
{
    global().write("/app/enterpriseServer", address);
}

void WqConfigMgr::setLastLoginMode(const QString& mode)
{
    global().write("/app/lastLoginMode", mode);
}

QString WqConfigMgr::getPassword() const
{
    // Still encrypted, unlike the result of getToken().
    return global().text("/login/password");
}

void WqConfigMgr::setPassword(const QString& encrypted)
{
    setSecret("password", encrypted);
}

QString WqConfigMgr::getToken() const
{
    const QString stored = global().text("/login/token");
    const bool isGood = !stored.isEmpty() && digest(stored) != endedToken.get();
    return isGood ? AESTool::AesDecrypt(stored, WqWhiteLabelConfig().passwordKey()) : QString();
}

void WqConfigMgr::setToken(const QString& token)
{
    // Read before setSecret() replaces it. If the disk refuses the new token, the file still holds
    // the former one, and its noted digest makes getToken() return an empty string.
    const QString former = global().text("/login/token");
    const QString stored = token.isEmpty() ? "" : AESTool::AesEncrypt(token, WqWhiteLabelConfig().passwordKey());
    if (!former.isEmpty()) {
        endedToken = digest(former);
    }
    // Setting a token again that was noted as ended has to lift the note, or getToken() would go
    // on refusing it.
    if (endedToken.get() == digest(stored)) {
        endedToken = QByteArray(); // It is good after all.
    }
    setSecret("token", stored);
}

void WqConfigMgr::tellNextProcess()
{
    qputenv(ENDED_TOKEN, endedToken.get());
}

QString WqConfigMgr::trouble()
{
    return global().trouble();
}

QString WqConfigMgr::lastLogin() const
{
    // Follows setConfFile(), while lastUserName() reads the same key from the global file.
    return SettingsFile(m_confFile).text("/myinfo/username");
}

void WqConfigMgr::setLastLogin(const QString& userName)
{
    SettingsFile(m_confFile).write("/myinfo/username", userName);
}

QString WqConfigMgr::lastUserName() const
{
    return global().text("/myinfo/username");
}

QString WqConfigMgr::lastToken() const
{
    return getToken();
}

QString WqConfigMgr::lastLoginUid() const
{
    return global().text("/myinfo/userid");
}

void WqConfigMgr::setLastLoingUid(const QString& id)
{
    // An empty id leaves the last known one in place.
    if (!id.isEmpty()) {
        global().write("/myinfo/userid", id);
    }
}

bool WqConfigMgr::haveChat() const
{
    return ofSession(&WqAppContext::getEnableIM);
}

void WqConfigMgr::setHaveChat(bool have)
{
    global().write("/app/havechat", have);
}

bool WqConfigMgr::haveAV() const
{
    return ofSession(&WqAppContext::getEnableAV);
}

void WqConfigMgr::setHaveAV(bool have)
{
    global().write("/app/haveAV", have);
}

bool WqConfigMgr::getIsEnterprise() const
{
    return ofSession(&WqAppContext::getIsEnterprise);
}

void WqConfigMgr::setIsEnterprise(bool enterprise)
{
    if (WqAppContext* context = appContext()) {
        context->setIsEnterprise(enterprise);
    }
}

bool WqConfigMgr::notifyMute()
{
    const SettingsFile program(SettingsFile::pathOf("wq-qorchat.conf"));
    const QString key = "/base.notify_setting.notify/value";
    // Writing false first creates the file with the key in it.
    if (!program.exists()) {
        program.write(key, false);
    }
    return program.value(key).toBool();
}

QString WqConfigMgr::confFile() const
{
    return m_confFile;
}

void WqConfigMgr::setConfFile(const QString& path)
{
    m_confFile = path;
}

QString WqConfigMgr::deploymentServer() const
{
    const QString mode = getDeployMode();
    // Any other mode uses the enterprise address, even an empty one. The cloud modes and an empty
    // mode prefer /app/server and fall back to the white label's address for that mode.
    if (!mode.isEmpty() && mode != "qorcloud" && mode != "qorcloudjc") {
        return getEnterpriseServer();
    }
    const QString configured = server();
    return configured.isEmpty() ? WqWhiteLabelConfig().cloudServer(mode) : configured;
}
