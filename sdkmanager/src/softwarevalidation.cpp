#include "softwarevalidation.h"

#include "qorjson.h"
#include "qorlogger.h"
#include "sdkmanager.h"
#include "sdkresult.h"
#include "texthelpers.h"
#include "transsdk.h"

namespace QORCLOUD {

namespace {

constexpr char NO_UPDATE[] = " { \"type\": \"NONE\" } ";

} // namespace

nlohmann::json validationRequest(const std::string& dev_type, const std::string& dev_model, const std::string& app_ver,
                                 const std::string& app_package)
{
    return {{"deviceType", dev_type}, {"model", dev_model}, {"version", app_ver}, {"packageName", app_package}};
}

int postApiValidation(const std::string& server, const std::string& dev_type, const std::string& dev_model,
                      const std::string& app_ver, const std::string& app_package, std::string& update_info)
{
    QOR_DEBUG("postApiValidation enter, server={}, dev_type={}, dev_model={}, app_ver={} app_package={}", server,
              dev_type, dev_model, app_ver, app_package);
    const auto reply = TransSDK::HttpPost(
        processSuffixSlashProperly(server) + "/api/quivvel/directory/1.0/beforelogin/software/validation",
        Qor::Json::dump(validationRequest(dev_type, dev_model, app_ver, app_package)));
    if (reply.empty()) {
        QOR_ERROR("  postApiValidation: POST_VALIDATION_URL Failed!");
        return SDK_SERVICE_NOT_REACHABLE;
    }
    const auto answer = Qor::Json::parse(reply);
    if (answer.empty() && nlohmann::json::accept(reply)) {
        update_info = NO_UPDATE;
        return SDK_OK;
    }
    const auto& type = Qor::Json::member(answer, "type");
    if (!type.is_string()) {
        QOR_ERROR("  postApiValidation: POST_VALIDATION_URL , json ERROR! {} bytes", reply.size());
        return SDK_SERVICE_RESPONSE_ERROR;
    }
    if (type != "SUCCESS") {
        return SDK_PARAMETER_ERROR;
    }
    const auto& data = Qor::Json::member(answer, "data");
    update_info = data.empty() ? NO_UPDATE : Qor::Json::dump(data);
    return SDK_OK;
}

int UTILS::getAppUpdateInfo(const std::string& server, const std::string& dev_type, const std::string& dev_model,
                            const std::string& app_ver, const std::string& app_package, std::string& update_info)
{
    return postApiValidation(server, dev_type, dev_model, app_ver, app_package, update_info);
}

} // namespace QORCLOUD
