#include "ccrecords.h"

#include "qorjson.h"
#include "transsdk.h"

#include <algorithm>

using namespace Qor;

namespace CC_AGENT {

std::string getErrorString(int code)
{
    return QORCLOUD::getErrMsgFromId(code);
}

void from_json(const nlohmann::json& object, EPStatus& endpoint)
{
    endpoint.confId.clear();
    endpoint.epId = Json::text(object, "deviceId");
    endpoint.userId = Json::text(object, "userId");
    endpoint.externalId = Json::text(object, "externalGuid");
    endpoint.displayName = Json::text(object, "name");
    endpoint.avatar = Json::text(object, "avatar");
    endpoint.ShareStatus.sharing = Json::flag(object, "contentShare");
    endpoint.role = Json::flag(object, "isHost") ? HOST : Json::flag(object, "isCohost") ? COHOST : PARTICIPANT;
    endpoint.connected = Json::flag(object, "connection", true);
    endpoint.handUp = Json::flag(object, "handUp");
}

EPStatus& findEpByAvUseridInCCEpList(std::vector<EPStatus>& endpoints, const std::string& avUserId)
{
    const auto found = std::find_if(endpoints.begin(), endpoints.end(),
                                    [&avUserId](const EPStatus& each) { return each.externalId == avUserId; });
    if (found != endpoints.end()) {
        return *found;
    }
    EPStatus added;
    added.epId = added.externalId = avUserId;
    return endpoints.emplace_back(std::move(added));
}

} // namespace CC_AGENT
