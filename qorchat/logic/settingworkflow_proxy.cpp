/*
 * Keeps the proxy's settings. Type, host, port and user go to the settings file, the password to
 * the keyring. A password that the keyring refuses stays in memory, shared by all SettingWorkflow
 * objects. Reading asks the memory first, then the keyring, then the file.
 */
#include "credentialstore.h"
#include "logic/settingworkflow.h"
#include "tools/sharedvalue.h"

#include <optional>

namespace {

const char GROUP[] = "Proxy";
const char KEYRING_ENTRY[] = "proxy";

/// A password that the keyring didn't take. A background thread may ask for it while the process ends.
auto& unkeptPassword = *new SharedValue<std::optional<QString>>;

} // namespace

void SettingWorkflow::setProxyType(const QString& type)
{
    setSettingValue(GROUP, "Type", type);
}

QString SettingWorkflow::getProxyType()
{
    return getSettingValue(GROUP, "Type", "None").toString();
}

void SettingWorkflow::setProxyHostName(const QString& host)
{
    setSettingValue(GROUP, "HostName", host);
}

QString SettingWorkflow::getProxyHostName()
{
    return getSettingValue(GROUP, "HostName", "").toString();
}

void SettingWorkflow::setProxyPort(int port)
{
    setSettingValue(GROUP, "Port", port);
}

int SettingWorkflow::getProxyPort()
{
    return getSettingValue(GROUP, "Port", 0).toInt();
}

void SettingWorkflow::setProxyUser(const QString& user)
{
    setSettingValue(GROUP, "User", user);
}

QString SettingWorkflow::getProxyUser()
{
    return getSettingValue(GROUP, "User", "").toString();
}

void SettingWorkflow::setProxyPassword(const QString& password)
{
    const bool isKept = CredentialStore::write(KEYRING_ENTRY, password);
    // A success has to clear the memory, because getProxyPassword() looks there first and would go
    // on returning the older password.
    unkeptPassword = isKept ? std::nullopt : std::optional(password);
    // A refused password leaves the file's copy alone, but an emptied one is removed from there
    // too.
    if (isKept || password.isEmpty()) {
        setSettingValue(GROUP, "Password", "");
    }
}

QString SettingWorkflow::getProxyPassword()
{
    // An empty text held here is an answer as well: a password the user has cleared doesn't come
    // back from the keyring.
    if (const auto password = unkeptPassword.get()) {
        return *password;
    }
    if (const QString password = CredentialStore::read(KEYRING_ENTRY); !password.isEmpty()) {
        return password;
    }
    // Earlier versions kept it in the file.
    const QString password = getSettingValue(GROUP, "Password", "").toString();
    // Moves it to the keyring. If that fails, the file keeps it and the memory answers from now
    // on.
    if (!password.isEmpty()) {
        setProxyPassword(password);
    }
    return password;
}
