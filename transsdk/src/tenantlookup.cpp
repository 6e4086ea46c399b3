#include "httprequest.h"
#include "qorjson.h"
#include "qorlogger.h"
#include "sdkresult.h"
#include "serviceurl.h"
#include "transsdk.h"
#include "transsettings.h"

using namespace Transport;
using nlohmann::json;
namespace Json = Qor::Json;

namespace QORCLOUD {

namespace {

/// The member of the request for a type of look-up; null for another type.
const char* memberFor(const std::string& type)
{
    static constexpr const char* MEMBERS[][2] = {
        {"ACCOUNT", "account"},       {"BINDCODE", "bindNumber"},       {"DIALNUMBER", "dialNumber"},
        {"DOMAINNAME", "domainName"}, {"TENANTPREFIX", "tenantPrefix"}, {"TENANTID", "tenantId"},
    };
    for (const auto& [name, member] : MEMBERS) {
        if (type == name) {
            return member;
        }
    }
    return nullptr;
}

/// Asks the service and takes the tenants from its reply.
int lookUpTenants(const std::string& server, const std::string& type, const std::string& value, json& tenants,
                  std::string& errMsg)
{
    const auto fail = [&errMsg](SdkResult result) {
        errMsg = getErrMsgFromId(result);
        return result;
    };
    errMsg.clear();
    if (server.empty()) {
        QOR_ERROR("  Error, server == null");
        return fail(SDK_PARAMETER_ERROR);
    }
    const char* member = memberFor(type);
    if (!member) {
        errMsg = "Parameter error: invalid type";
        return SDK_PARAMETER_ERROR;
    }
    const auto reply = httpPost(serviceUrl(server, "api/quivvel/directory/1.0/tenantlogin"),
                                Json::dump({{member, value}}), BlockingCall(transSettings().requestLimit));
    const auto answer = Json::parse(reply.body);
    const auto outcome = Json::text(answer, "type");
    if (reply.body.empty() || (!reply.isGood() && outcome.empty())) {
        return fail(SDK_SERVICE_NOT_REACHABLE);
    }
    if (!reply.isGood() || outcome != "SUCCESS") {
        errMsg = getErrMsgFromId(outcome);
        return SDK_ERROR_FROM_SERVER;
    }
    tenants = Json::member(answer, "data");
    const auto& first = tenants.is_array() && !tenants.empty() ? tenants[0] : json();
    if (!Json::member(first, "tenantId").is_string() || !Json::member(first, "clientAddress").is_string()) {
        return fail(SDK_JSON_FORMAT_ERROR);
    }
    return SDK_OK;
}

} // namespace

int TransSDK::getTenantInfo(const std::string& server, const std::string& type, const std::string& data,
                            std::string& tenantId, std::string& clientAddress, std::string& errMsg)
{
    json tenants;
    const int result = lookUpTenants(server, type, data, tenants, errMsg);
    if (result != SDK_OK) {
        return result;
    }
    tenantId = Json::text(tenants[0], "tenantId");
    clientAddress = Json::text(tenants[0], "clientAddress");
    return SDK_OK;
}

int TransSDK::getTenantDetailInfo(const std::string& server, const std::string& type, const std::string& data,
                                  std::string& detail, std::string& errMsg)
{
    json tenants;
    const int result = lookUpTenants(server, type, data, tenants, errMsg);
    if (result == SDK_OK) {
        detail = Json::dump(tenants);
    }
    return result;
}

} // namespace QORCLOUD
