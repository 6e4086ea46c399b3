#pragma once

#include <QObject>

// The login window leaves this tag in the context's request map when it waits for the check.
constexpr char CHECK_BEFORE_LOGIN[] = "update_getsoftwareinfo_beforelogin";
constexpr unsigned int LOGIN_WAITS = 20;

/// Asks whether there is a newer version of the client. It can't offer or install one yet. For the GUI thread.
class UpgradeCtrl : public QObject
{
    Q_OBJECT

public:
    explicit UpgradeCtrl(QObject* parent = nullptr);

    /// With tipAfterCheck the user also hears that there is nothing new.
    void checkForUpdates(bool tipAfterCheck, bool manualTrigger);

public slots:
    void slot_onGetUpdateInfo(const QString& updateNecessity, bool pkgExist, const QString& latestVersion);

private:
    bool m_tipAfterCheck = false;
};
