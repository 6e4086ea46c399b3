#pragma once

#include <QJsonArray>
#include <QString>

/// Which tenants an account, a domain or a conference belongs to.
struct TenantAnswer
{
    int result = 0; ///< An SDK result.
    QJsonArray tenants;
    QString error;
};

/// Asks the service, and waits for its answer: for a background thread. The type is "ACCOUNT", "DOMAINNAME" or
/// "DIALNUMBER". A good answer holds at least one tenant.
TenantAnswer lookUpTenants(const char* type, const QString& value);
