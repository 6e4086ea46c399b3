#pragma once

#include <QObject>
#include <QStringList>

/// What differs between the branded editions: "wqwl.ini" beside the program, which the client never writes. A value
/// that is missing there has its default; one that holds ";" must stand in quotes. Create one where it is needed.
class WqWhiteLabelConfig : public QObject
{
    Q_OBJECT

public:
    explicit WqWhiteLabelConfig(QObject* parent = nullptr);

    // The first run takes these over into the configuration.
    /// "PUBLIC", "PUBLICJC" or "ENTERPRISE".
    QString serviceMode() const;
    QString serverAddr() const;

    /// Where a cloud's users sign in unless they have a server configured. "qorcloudjc" is the specialised cloud, any
    /// other deploy mode the public one.
    QString cloudServer(const QString& deployMode) const;

    /// The service modes on offer, separated by ";".
    QString serviceList() const;
    bool serviceModeEditable() const;

    /// The deployment's own. Without them, only the local service lets the client in.
    QString sdkKey() const;
    QString sdkSecret() const;

    // An address, "NA" for no link, or "PROVISION" for the service's own.
    QString slaUrl() const;
    QString privacyUrl() const;
    QString helpUrl() const;

    /// "ACCOUNT", "SSO" or "NA"; anything else offers both ways.
    QString loginModeList() const;
    bool guestJoinMeeting() const;
    bool userRegistrationLink() const;
    /// The URL scheme on which single sign-on comes back.
    QString schema() const;
    /// The key under which remembered passwords and tokens are encrypted.
    QString passwordKey() const;

    QString themeColor() const;
    QString themeHoverColor() const;

    // Not used by the client itself.
    QStringList appMode() const;

private:
    QString text(const char* key, const char* fallback) const;
    QString publicServer() const;
    QString specializedServer() const;
    QString windowsDeviceModel() const;

    QString m_path;
};
