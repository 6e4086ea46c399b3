#include "requestinput.h"
#include "wqimsdkutils.h"

namespace {

/// The input without what is meant for this library alone.
nlohmann::json without(const RequestInput& in, std::initializer_list<const char*> names)
{
    auto rest = in.all();
    for (const char* name : names) {
        rest.erase(name);
    }
    return rest;
}

} // namespace

std::string WqIMSDKUtils::user_getEncryptAuthCode(const std::string& id, const std::string& data)
{
    RequestInput in(id, data);
    in.text("userid");
    return in.rest("get", "/api/quivvel/idpservice/1.0/oauth2/authorize/?client_id=" + in.segment("client_id") +
                              "&response_type=code");
}

std::string WqIMSDKUtils::getAppVersion(const std::string& id, const std::string& data)
{
    const RequestInput in(id, data);
    if (!in.all().is_object()) {
        return {};
    }
    return in.rest("post", "/api/quivvel/provision/1.0/software/validation",
                   without(in, {"platformVersion", "updateDirPath"}));
}

std::string WqIMSDKUtils::getProvision(const std::string& id, const std::string&)
{
    return quivvlCommonWrapper(id, "/api/quivvel/provision/1.0/settings/clients", "get", "");
}

std::string WqIMSDKUtils::getPrivacyurl(const std::string& id, const std::string&)
{
    return quivvlCommonWrapper(id, "/api/quivvel/directory/1.0/ops/privacy/url", "get", "");
}

std::string WqIMSDKUtils::getAdvancedOpts(const std::string& id, const std::string& data)
{
    RequestInput in(id, data);
    if (!in.all().is_object()) {
        return {};
    }
    std::string url = "/api/quivvel/provision/1.0/settings/meetingattr";
    if (in.all().contains("tid")) {
        url += "?x-tenantId=" + in.segment("tid");
        if (in.all().contains("uiMode")) {
            url += "&uiMode=" + in.segment("uiMode");
        }
    }
    return in.rest("get", url, without(in, {"optionsFile"}));
}
