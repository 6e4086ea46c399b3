#pragma once

#include "tools/sharedvalue.h"

#include <QObject>
#include <QVariant>

/// The client's persistent configuration: "global.ini" and "wq-qorchat.conf" in the user's configuration folder.
/// Nothing is cached here: create one wherever a setting is needed; a value written through one is seen by all at once.
/// Every operation may be called from any thread.
class WqConfigMgr : public QObject
{
    Q_OBJECT

public:
    /// Writes the defaults that are missing.
    explicit WqConfigMgr(QObject* parent = nullptr);

    void writeDefault();
    /// What to tell the user when "global.ini" can't be read or written; else empty.
    static QString trouble();

    /// 0 English, 1 simplified Chinese, 2 traditional Chinese.
    static int systemLang();
    QString getAppLang() const;
    void setAppLang(const QString& language);

    // Starting.
    bool autoLogin() const;
    void setAutoLogin(bool enable);
    bool autoTest() const;
    void setAutoTest(bool enable);
    bool firstTimeRun() const;
    void setFirstTimeRun(bool first);
    /// How long the login window waits for the update check.
    int updateCheckSeconds() const;
    QString loglevel() const;
    void setLoglevel(const QString& level);

    // The service.
    /// "qorcloud", "qorcloudjc" or "enterprise".
    QString getDeployMode() const;
    void setDeployMode(const QString& mode);
    QString server() const;
    void setServer(const QString& address);
    /// Without the slash at its end.
    QString getEnterpriseServer() const;
    void setEnterpriseServer(const QString& address);
    /// Where one signs in under the deploy mode: at the enterprise's server, or at the cloud's.
    QString deploymentServer() const;
    /// The address of the tenant's own services.
    QString getClientServer() const;
    void setClientServer(const QString& address);
    QString getTenantId() const;
    void setTenantId(const QString& id);

    // Signing in.
    /// "password", "saml" or "guest".
    QString getLoginMode() const;
    void setLoginMode(const QString& mode);
    bool getRememberPwd() const;
    void setRememberPwd(bool remember);
    /// The remembered password as AESTool encrypted it under WqWhiteLabelConfig::passwordKey().
    QString getPassword() const;
    void setPassword(const QString& encrypted);
    /// Kept encrypted; callers give and get the plain token. One that has been replaced or taken back is never given
    /// again, even if the disk can't be written.
    QString getToken() const;
    void setToken(const QString& token);
    /// For a process that this one starts, and that follows it.
    static void tellNextProcess();
    QString getlastUserAccount() const;
    void setLastUserAccount(const QString& account);
    QString getGuestName() const;
    void setGuestName(const QString& name);

    // The user who signed in last.
    QString lastLogin() const;
    void setLastLogin(const QString& userName);
    /// An empty id leaves the last one.
    void setLastLoingUid(const QString& id);
    QString getMyName() const;
    void setMyName(const QString& name);
    QString getMyAvatorLocalPath() const;
    void setMyAvatorLocalPath(const QString& path);

    // What the tenant offers: the application context knows.
    bool haveChat() const;
    bool haveAV() const;
    bool getIsEnterprise() const;
    void setIsEnterprise(bool enterprise);

    // Other switches.
    bool notifyMute();
    bool haveWhiteBoard() const;
    void setHaveWhiteBoard(bool have);
    void setHaveChat(bool have);
    void setHaveAV(bool have);

    // Not used by the client itself.
    void setLastLoginMode(const QString& mode);
    QString lastUserName() const;
    QString lastToken() const;
    QString lastLoginUid() const;
    bool getIsGetObjectOn() const;
    void setIsGetObjectOn(bool on);
    /// Where lastLogin() looks.
    QString confFile() const;
    void setConfFile(const QString& path);

private:
    SharedValue<QString> m_confFile;
};
