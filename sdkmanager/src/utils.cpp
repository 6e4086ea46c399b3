#include "qorlogger.h"
#include "sdkmanager.h"
#include "transsdk.h"

// The transport's look-ups and error texts for applications that know this library alone.
namespace QORCLOUD {

int UTILS::getTenantInfo(const std::string& server, const std::string& type, const std::string& data,
                         std::string& tenantId, std::string& clientAddress, std::string& errMsg)
{
    QOR_DEBUG("{}() enter, server={}, type={}", __func__, server, type); // After a slip the data is a password.
    return TransSDK::getTenantInfo(server, type, data, tenantId, clientAddress, errMsg);
}

int UTILS::getTenantDetailInfo(const std::string& server, const std::string& type, const std::string& data,
                               std::string& detail, std::string& errMsg)
{
    QOR_DEBUG("{}() enter, server={}, type={}", __func__, server, type); // After a slip the data is a password.
    return TransSDK::getTenantDetailInfo(server, type, data, detail, errMsg);
}

int UTILS::setErrMsgLanguage(const std::string& lang)
{
    return QORCLOUD::setErrMsgLanguage(lang);
}

std::string UTILS::getErrMsgFromId(const std::string& code)
{
    return QORCLOUD::getErrMsgFromId(code);
}

std::string UTILS::getErrMsgFromId(int code)
{
    return QORCLOUD::getErrMsgFromId(code);
}

} // namespace QORCLOUD
