#include "settings.h"

#include "meetings.h"
#include "qorjson.h"
#include "qorurl.h"
#include "router.h"

#include <charconv>

using nlohmann::json;
namespace Json = Qor::Json;

namespace {

/// Shared with the clients, whose configuration holds the same key by default.
constexpr char SERVER_KEY[] = "q7vtr2wlpx4zmf8nyc1bgk5uhe3oa6ri";

std::string websocketAddress(const State& state)
{
    return "wss" + state.address.substr(state.address.find(':')) + "/websocket";
}

json publicAddresses(const State& state)
{
    return {{"websocket", websocketAddress(state)},
            {"helpUrl", state.address + "/pages/help"},
            {"reportUrl", state.address + "/pages/report"},
            {"privacyUrl", state.address + "/pages/privacy"},
            {"slaUrl", state.address + "/pages/terms"}};
}

json privacyInformation(State& state)
{
    const auto& settings = state.part<Settings>();
    return {{"websocket", websocketAddress(state)},
            {"qvaddr", state.address},
            {"jwt", meetingToken(state)},
            {"epLogBucket", settings.logBucket},
            {"epLogAccessId", settings.logAccessId},
            {"epLogAccessSecret", settings.logAccessSecret},
            {"epLogEndpoint", state.address.substr(state.address.find("//") + 2)}};
}

std::string diagnosis(State& state)
{
    json probes = json::array();
    for (const auto& [name, chineseName, address] : state.part<Settings>().diagnosis) {
        const bool isOwn = address.rfind('/', 0) == 0;
        probes.push_back(
            {{"name", name}, {"name_cn", chineseName}, {"value", isOwn ? state.address + address : address}});
    }
    return Json::dump({{"diagnose", probes}});
}

Answer encrypted(const std::string& text)
{
    return Answer::success(toBase64(encryptAes256Ecb(SERVER_KEY, text)));
}

// Software updates

/// "1.10.2" is newer than "1.9".
bool isOlder(const std::string& left, const std::string& right)
{
    const char* a = left.data();
    const char* b = right.data();
    const char* const endA = a + left.size();
    const char* const endB = b + right.size();
    while (a < endA || b < endB) {
        int numberA = 0;
        int numberB = 0;
        a = std::from_chars(a, endA, numberA).ptr;
        b = std::from_chars(b, endB, numberB).ptr;
        if (numberA != numberB) {
            return numberA < numberB;
        }
        a += a < endA;
        b += b < endB;
    }
    return false;
}

Answer checkSoftware(State& state, const json& software)
{
    const auto& update = state.part<Settings>().update;
    const std::string version = Json::text(software, "version");
    const bool isOffered = isOlder(version, update.version);
    // The file's digest stands before its name, so that clients can check what they have loaded.
    const std::string address =
        state.address + "/updates/" + md5Hex(update.content) + "-" + Qor::Url::encode(update.fileName);
    Answer answer = Answer::success({{"type", isOffered ? update.necessity : "match"},
                                     {"latestVersion", isOffered ? update.version : version},
                                     {"downloadAddress", isOffered ? address : ""}});
    answer.body["msg"] = "";
    return answer;
}

Answer updatePackage(State& state, const std::string& name)
{
    const auto& update = state.part<Settings>().update;
    if (update.version.empty() || name != md5Hex(update.content) + "-" + update.fileName) {
        return Answer::failure("NOT_FOUND", 404);
    }
    return Answer::file(update.content + (update.isDamaged ? "?" : ""), "application/octet-stream");
}

// Meeting options

json options(std::initializer_list<const char*> editable, std::initializer_list<const char*> fixed)
{
    json options = json::object();
    for (const char* name : editable) {
        options[name] = {{"editable", 1}};
    }
    for (const char* name : fixed) {
        options[name] = {{"editable", 0}};
    }
    return options;
}

/// For each media platform: which options a conference and a meeting room offer, and which of them users may change.
json meetingOptions()
{
    const json all = {{"conference", options({"joinBeforeHost", "waitingRoom", "watermark", "enableInterpretation"},
                                             {"enableStream", "enableWebinar"})},
                      {"meetingroom", options({"joinBeforeHost", "waitingRoom", "watermark", "chat", "fileTransfer",
                                               "breakoutRoom", "localRecording", "closedCaption"},
                                              {"cloudRecording", "enableStream", "allowInterpretation", "allowStream",
                                               "allowWebinar", "webinarLimit"})}};
    return {{"QV", {{"standard", all}, {"customerization", all}}}};
}

Answer clientSettings(State& state, const Request& request)
{
    json settings = state.tenants.at(request.tenantId).settings;
    settings["conference.qvHostAddress"] = state.address;
    settings["conference.qvSDKjwt"] = meetingToken(state);
    return Answer::success(std::move(settings));
}

/// The message encryption's code. Clients take it from "result", as a text.
Answer encryptionCode()
{
    Answer answer = Answer::success();
    answer.body["result"] = Json::dump({{"code", randomHex(12)}, {"config", "{}"}});
    return answer;
}

const std::map<std::string, std::pair<const char*, const char*>> PAGES = {
    {"help", {"Help", "<p>This is the local service. It answers one computer: yours.</p>"}},
    {"report", {"Meeting report", "<p>The local service keeps no reports.</p>"}},
    {"privacy", {"Privacy", "<p>Everything stays in the memory of this computer until the service ends.</p>"}},
    {"terms", {"Terms of service", "<p>For trying out and testing.</p>"}},
};

Answer showPage(const std::string& name)
{
    const auto found = PAGES.find(name);
    return found == PAGES.end() ? Answer::failure("NOT_FOUND", 404)
                                : Answer::page(found->second.first, found->second.second);
}

} // namespace

void addSettingsRoutes(Router& router, State&)
{
    router.addOpen("get", "/api/quivvel/directory/1.0/ops/privacy/url",
                   [](State& state, const Request&) { return Answer::success(publicAddresses(state)); });
    router.addOpen("get", "/api/quivvel/directory/2.0/ops/privacy/url",
                   [](State& state, const Request&) { return encrypted(Json::dump(privacyInformation(state))); });
    router.addOpen("get", "/api/quivvel/directory/2.0/ops/diagonse",
                   [](State& state, const Request&) { return encrypted(diagnosis(state)); });
    const auto check = [](State& state, const Request& request) { return checkSoftware(state, request.body); };
    router.addOpen("post", "/api/quivvel/directory/1.0/beforelogin/software/validation", check);
    router.add("post", "/api/quivvel/provision/1.0/software/validation", check);
    router.addOpen("get", "/updates/{name}", [](State& state, const Request& request) {
        return updatePackage(state, request.parameter("name"));
    });
    router.add("get", "/api/quivvel/provision/1.0/settings/clients", clientSettings);
    router.add("get", "/api/quivvel/provision/1.0/settings/meetingattr",
               [](State&, const Request&) { return Answer::success(meetingOptions()); });
    router.add("get", "/api/quivvel/idpservice/1.0/oauth2/authorize/",
               [](State&, const Request&) { return encryptionCode(); });
    router.addOpen("get", "/pages/{name}",
                   [](State&, const Request& request) { return showPage(request.parameter("name")); });
}
