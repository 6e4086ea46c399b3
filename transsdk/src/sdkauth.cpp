#include "sdkauth.h"

#include "digest.h"
#include "httprequest.h"
#include "qorjson.h"
#include "qorlogger.h"
#include "sdkresult.h"
#include "serviceurl.h"
#include "transsettings.h"

#include <ctime>

namespace Transport {

int proveSdkKey(const std::string& server, const std::string& key, const std::string& secret)
{
    const auto time = std::time(nullptr);
    const auto nonce = Digest::random(16);
    const auto signature = Digest::hmacSha256(secret, key + "\n" + std::to_string(time) + "\n" + nonce);
    const nlohmann::json proof{{"key", key}, {"time", time}, {"nonce", nonce}, {"signature", signature}};
    const auto reply = httpPost(serviceUrl(server, "api/quivvelpub/authmgr/1.0/sdk/auth"), Qor::Json::dump(proof),
                                BlockingCall(transSettings().requestLimit));
    const auto type = Qor::Json::text(Qor::Json::parse(reply.body), "type");
    if (reply.isGood() && type == "SUCCESS") {
        return SDK_OK;
    }
    QOR_ERROR("the service doesn't accept the SDK key: {}", type.empty() ? "no usable answer" : type);
    return type.empty() ? SDK_SERVICE_NOT_REACHABLE : SDK_AUTH_FAILED;
}

} // namespace Transport
