/*
 * Builds the JSON frames that carry call signals to the server's queue, and recognises such a
 * frame later by its id. commonSend() forms the id from the method and the queue's name, and
 * methodOf() undoes this, so the two must keep the same pattern.
 */
#include "wqconfsignaltojson.h"

#include "confsdk_names.h"
#include "qorjson.h"

#include <algorithm>
#include <array>

using namespace Qor;
using nlohmann::json;

namespace {

constexpr char QUEUE[] = "MQ_CALLMASTER";

} // namespace

bool WqConfSignalToJson::isSignal(const std::string& method)
{
    using namespace QORCLOUD::CONFSIGNAL::METHOD;
    static constexpr std::array METHODS{REGISTER, UNREGISTER, INVITE, CONNECTING, ACCEPTED, ACK,
                                        UPDATE,   RINGING,    BYE,    OK,         OPERROR};
    return std::find(METHODS.begin(), METHODS.end(), method) != METHODS.end();
}

std::string WqConfSignalToJson::commonSend(const std::string& method, const std::string& signal)
{
    const auto payload = Json::parse(signal);
    // A signal whose text is the JSON literal null ends here too.
    if (payload.is_null()) {
        return {};
    }
    const auto id = method + '_' + QUEUE;
    return rabbitmqWrapper(id, {{"id", id}, {"type", QUEUE}, {"payload", payload}});
}

std::string WqConfSignalToJson::methodOf(const std::string& id)
{
    // The cut is at the first underscore because the queue's name has one itself.
    const auto method = id.substr(0, id.find('_'));
    return id == method + '_' + QUEUE ? method : std::string();
}

std::string WqConfSignalToJson::rabbitmqWrapper(const std::string& id, const json& carrier)
{
    return Json::dump({{"msg", "method"}, {"method", "quivvel"}, {"id", id}, {"params", json::array({carrier})}});
}
