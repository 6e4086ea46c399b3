#include "common/wqwhitelabelconfig.h"

#include "common/settingsfile.h"

#include <QCoreApplication>

WqWhiteLabelConfig::WqWhiteLabelConfig(QObject* parent)
    : QObject(parent)
    , m_path(QCoreApplication::applicationDirPath() + "/wqwl.ini")
{
}

QString WqWhiteLabelConfig::text(const char* key, const char* fallback) const
{
    // The file is written by hand: the reader takes an unquoted comma for a list.
    return SettingsFile(m_path).value(key, fallback).toStringList().join(',');
}

bool WqWhiteLabelConfig::flag(const char* key) const
{
    return SettingsFile(m_path).value(key, true).toBool();
}

QString WqWhiteLabelConfig::serviceMode() const
{
    return text("/app/serviceMode", "PUBLIC");
}

QString WqWhiteLabelConfig::serverAddr() const
{
    return text("/app/serverAddr", "");
}

QString WqWhiteLabelConfig::cloudServer(const QString& deployMode) const
{
    return deployMode == "qorcloudjc" ? text("/app/specializedServer", QOR_SPECIALIZED_SERVER)
                                      : text("/app/publicServer", QOR_DEFAULT_SERVER);
}

QString WqWhiteLabelConfig::serviceList() const
{
    return text("/app/serviceList", "PUBLIC;ENTERPRISE");
}

bool WqWhiteLabelConfig::serviceModeEditable() const
{
    return flag("/app/serviceModeEditable");
}

QString WqWhiteLabelConfig::slaUrl() const
{
    return text("/app/slaUrl", "PROVISION");
}

QString WqWhiteLabelConfig::privacyUrl() const
{
    return text("/app/privacyUrl", "PROVISION");
}

QString WqWhiteLabelConfig::helpUrl() const
{
    return text("/app/helpUrl", "PROVISION");
}

QString WqWhiteLabelConfig::loginModeList() const
{
    return text("/app/loginModeList", "ACCOUNT;SSO");
}

bool WqWhiteLabelConfig::guestJoinMeeting() const
{
    return flag("/app/guestJoinMeeting");
}

bool WqWhiteLabelConfig::userRegistrationLink() const
{
    return flag("/app/userRegistrationLink");
}

QString WqWhiteLabelConfig::schema() const
{
    return text("/app/schema", "qorcloud");
}

QString WqWhiteLabelConfig::passwordKey() const
{
    return text("/app/passwordKey", "Lbfollr61084594");
}

QString WqWhiteLabelConfig::themeColor() const
{
    return text("/app/themeColor", "#8A2DCF");
}

QString WqWhiteLabelConfig::themeHoverColor() const
{
    return text("/app/themeHoverColor", "#8A2DCF");
}

QStringList WqWhiteLabelConfig::appMode() const
{
    return text("/app/windowsDeviceModel", "WINDOWS;WINDOWS_CP").split(';');
}
