#include "ui/LoginUI/tenantlookup.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "sdkmanager.h"
#include "sdkresult.h"

#include <QJsonDocument>

TenantAnswer lookUpTenants(const char* type, const QString& value)
{
    const std::string server = appContext()->server().toStdString();
    std::string tenants;
    std::string error;
    const int result =
        QORCLOUD::SDKManager::getInstance()->getTenantDetailInfo(server, type, value.toStdString(), tenants, error);
    TenantAnswer answer{result, QJsonDocument::fromJson(QByteArray::fromStdString(tenants)).array(),
                        QString::fromStdString(error)};
    if (answer.result == SDK_OK && answer.tenants.isEmpty()) {
        answer.result = SDK_JSON_FORMAT_ERROR;
    }
    return answer;
}
