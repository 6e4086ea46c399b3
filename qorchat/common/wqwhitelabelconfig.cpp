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

// What a file may hold, and what holds without it.

#define TEXT(getter, key, fallback)                                                                                    \
    QString WqWhiteLabelConfig::getter() const                                                                         \
    {                                                                                                                  \
        return text(key, fallback);                                                                                    \
    }
#define SWITCH(getter, key)                                                                                            \
    bool WqWhiteLabelConfig::getter() const                                                                            \
    {                                                                                                                  \
        return SettingsFile(m_path).value(key, true).toBool();                                                         \
    }

TEXT(serviceMode, "/app/serviceMode", "PUBLIC")
TEXT(serverAddr, "/app/serverAddr", "")
TEXT(publicServer, "/app/publicServer", QOR_DEFAULT_SERVER)
TEXT(specializedServer, "/app/specializedServer", QOR_SPECIALIZED_SERVER)
TEXT(serviceList, "/app/serviceList", "PUBLIC;ENTERPRISE")
SWITCH(serviceModeEditable, "/app/serviceModeEditable")
TEXT(sdkKey, "/app/sdkKey", "demo-key")
TEXT(sdkSecret, "/app/sdkSecret", "demo-secret")
TEXT(slaUrl, "/app/slaUrl", "PROVISION")
TEXT(privacyUrl, "/app/privacyUrl", "PROVISION")
TEXT(helpUrl, "/app/helpUrl", "PROVISION")
TEXT(loginModeList, "/app/loginModeList", "ACCOUNT;SSO")
SWITCH(guestJoinMeeting, "/app/guestJoinMeeting")
SWITCH(userRegistrationLink, "/app/userRegistrationLink")
TEXT(schema, "/app/schema", "qorcloud")
TEXT(passwordKey, "/app/passwordKey", "Lbfollr61084594")
TEXT(themeColor, "/app/themeColor", "#8A2DCF")
TEXT(themeHoverColor, "/app/themeHoverColor", "#8A2DCF")
TEXT(windowsDeviceModel, "/app/windowsDeviceModel", "WINDOWS;WINDOWS_CP")

QString WqWhiteLabelConfig::cloudServer(const QString& deployMode) const
{
    return deployMode == "qorcloudjc" ? specializedServer() : publicServer();
}

QStringList WqWhiteLabelConfig::appMode() const
{
    return windowsDeviceModel().split(';');
}
