#pragma once

#include "business/wqqorprocess.h"

#include <QObject>

class WqQuivvelProfile;

/// Which setting of the user's profile to save on the server.
enum WqQorConfigType { PROFILE_LANGUAGE = 0, PROFILE_AUTO_LOGIN = 1, PROFILE_MEETING_ASK_VOICE = 2 };

/// The business layer's settings, in "global.ini" and in what the server left in "plugins/EPconfig_server.ini".
class WqQorConfig : public QObject, public WqQorProcess
{
    Q_OBJECT

public:
    explicit WqQorConfig(QObject* parent = nullptr);

    QString sign() override { return "wqsetting"; }
    /// There is nothing to prepare.
    void init() {}

    void setDeviceModel(const QString& model);
    /// Always "WINDOWS", whatever was set.
    QString deviceModel() const { return "WINDOWS"; }
    /// The user's own, else the server's, else empty.
    QString micVolume() const;
    void setMicVolume(const QString& volume);

    // Not used by the client itself.
    QString loginToken() const;
    void setLoginToken(const QString& token);
    void clearToken();
    /// The server that the saved token belongs to.
    QString loginSever() const;
    void setLoginServer(const QString& server);
    /// Always empty: the sign-in asks WqConfigMgr.
    QString tokenForLogin() const { return {}; }
    void setDeviceType(const QString& type);
    /// The request that saves one setting of the profile. Its reply is told by the facade's sig_onProfileSet signals.
    QJsonObject saveToServer(WqQorConfigType type, const WqQuivvelProfile& profile);
};
