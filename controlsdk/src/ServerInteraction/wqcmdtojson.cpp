#include "wqcmdtojson.h"

#include "confsdk_names.h"
#include "qorjson.h"
#include "qorlogger.h"
#include "qorurl.h"
#include "wqconfsignaltojson.h"

#include <map>

using namespace Qor;
using namespace QORCLOUD::CONF;
using nlohmann::json;
using std::string;

namespace CtrlSDKUtils {

namespace {

struct Call
{
    const char* verb;
    string url;
    string body = "null";
};

/// Reads a command's data. What is asked for must be there and have its type, or the reader throws.
class Input
{
public:
    Input(const string& data, const Identity& identity)
        : data(data)
        , me(identity)
        , m_members(Json::parse(data))
    {
    }

    bool has(const char* name) const { return m_members.is_object() && m_members.contains(name); }
    const json& value(const char* name) const { return m_members.at(name); }
    string text(const char* name) const { return value(name).get<string>(); }
    bool flag(const char* name) const { return value(name).get<bool>(); }

    // For a path or a query
    string id(const char* name) const { return Url::encode(text(name)); }
    string optionalId(const char* name) const { return has(name) ? id(name) : string(); }
    string bit(const char* name) const { return flag(name) ? "1" : "0"; }
    string number(const char* name) const { return std::to_string(Json::number(checkedNumber(name), name)); }
    /// The application has encoded it already, so its percent signs stay.
    string encoded(const char* name) const
    {
        string result;
        for (const char letter : text(name)) {
            result += letter == '%' || letter == '.' ? string(1, letter) : Url::encode(string(1, letter));
        }
        return result;
    }
    /// "&key=value", or nothing when the member is missing.
    string option(const char* key, const char* name, string (Input::*read)(const char*) const) const
    {
        return has(name) ? string("&") + key + "=" + (this->*read)(name) : string();
    }

    // The beginnings of URLs, with the version that holds unless the data names one
    string confmgr(const char* version) const { return service("confmgr", version); }
    string devicemgr(const char* version) const { return service("devicemgr", version); }
    string conference(const char* version, const char* name = "confid") const
    {
        return confmgr(version) + "/conference/" + id(name);
    }
    string endpoint(const char* version, const char* device, const char* conferenceName = "confid") const
    {
        return conference(version, conferenceName) + "/endpoint/" + id(device);
    }
    string participant() const { return conference("1.0") + "/participant/" + id("participantid"); }
    string room() const { return confmgr("1.0") + "/meetingroom/" + id("roomid"); }
    string templates() const { return confmgr("2.0") + "/conference/template"; }
    string ownDevice() const { return "/api/quivvel/devicemgr/1.0/device/" + Url::encode(me.deviceid); }
    string ownId() const { return Url::encode(me.isMeetingRoomDevice ? me.deviceid : me.userid); }

    /// A body of these members as they are.
    string copyOf(std::initializer_list<const char*> names) const
    {
        json body;
        for (const char* name : names) {
            body[name] = value(name);
        }
        return Json::dump(body);
    }

    const string& data;
    const Identity& me;

private:
    string service(const char* name, const char* version) const
    {
        return string("/api/quivvel/") + name + "/" + (has("version") ? id("version") : version);
    }

    const json& checkedNumber(const char* name) const
    {
        if (!value(name).is_number()) {
            throw std::invalid_argument(string(name) + " is no number");
        }
        return m_members;
    }

    const json m_members;
};

using In = const Input&;

string bodyOf(const char* name, const json& value)
{
    return Json::dump({{name, value}});
}

Call conf_search(In in)
{
    string url = "/api/quivvel/confmgr/2.0/conference/search?";
    const bool isFixed = in.has("platform") && in.text("platform") == "qr500";
    for (const char* span : {"history", "future"}) {
        if (isFixed) {
            url += string("&") + span + "=10";
        } else if (in.has(span) && in.value(span).is_string()) {
            url += in.option(span, span, &Input::id);
        }
    }
    url += in.option("starttime", "startTime", &Input::number) + in.option("endtime", "endTime", &Input::number) +
           in.option("count", "count", &Input::number) + in.option("offset", "offset", &Input::number);
    return {"get", url + "&participantid=" + in.ownId(), "{}"};
}

Call conf_info(In in)
{
    return {"get", in.conference("1.0") + (in.has("starttime") ? "?starttime=" + in.number("starttime") : "")};
}

Call conf_extend(In in)
{
    return {"put",
            in.conference("2.0") + "/control/extend?minutes=" + in.number("minutes") +
                "&refMentionId=" + in.id("refMentionId"),
            bodyOf("deletedConferences", in.has("deletedConferences") ? in.value("deletedConferences") : json())};
}

Call app_update_info(In in)
{
    if (in.data.empty()) {
        throw std::invalid_argument("no data");
    }
    return {"post", "/api/quivvel/provision/1.0/software/validation", in.data};
}

Call room_search(In in)
{
    const string key = in.me.isMeetingRoomDevice ? "deviceid=" : "userid=";
    return {"get", "/api/quivvel/confmgr/2.0/meetingroom/search?" + key + in.ownId(), "{}"};
}

Call room_available(In in)
{
    string url = in.confmgr("2.0") + "/meetingroom/available";
    if (in.has("starttime") && in.has("endtime")) {
        url += "?starttime=" + in.number("starttime") + "&endtime=" + in.number("endtime") +
               in.option("distinguish", "distinguish", &Input::bit) +
               in.option("excludeconferenceid", "excludeconferenceid", &Input::id) +
               in.option("cron", "cron", &Input::encoded) +
               in.option("recurrencestarttime", "recurrencestarttime", &Input::number) +
               in.option("recurrenceendtime", "recurrenceendtime", &Input::number);
    }
    return {"get", url};
}

/// The server takes one value at a time: the first of these members that is there, under the name beside it.
string oneFlagOf(In in, std::initializer_list<std::pair<const char*, const char*>> members)
{
    for (const auto& [name, key] : members) {
        if (in.has(name)) {
            return bodyOf(key, in.flag(name));
        }
    }
    return "null";
}

Call conf_syncdata(In in)
{
    const auto kind = in.text("synctype");
    if (kind == "device") {
        return {"put", in.endpoint("2.0", "externaldeviceid", "conferenceid") + "/syncdata",
                oneFlagOf(in, {{"isCohost", "isOperator"}, {"microphone", "microphone"}, {"camera", "camera"}})};
    }
    if (kind != "conference") {
        throw std::invalid_argument("unknown synctype");
    }
    return {"put", in.conference("2.0", "conferenceid") + "/syncdata",
            oneFlagOf(in, {{"isLock", "locked"}, {"recordStatus", "recordStatus"}})};
}

using Builders = std::map<string, Call (*)(In)>;

// clang-format off
#define CALL(...) [](In in) { return Call{__VA_ARGS__}; }

const Builders& builders()
{
    static const auto& all = *new Builders{
        // Conferences
        {PING, CALL("get", in.endpoint("1.0", "externaldeviceid", "conferenceid") + "/ping", "")},
        {SEARCH, conf_search},
        {INFO, conf_info},
        {SHORTINFO, CALL("get", in.conference("2.0") + "/short")},
        {CONFINFO_BY_DIALNUM, CALL("get", "/api/quivvel/confmgr/2.0/conference/dialnumber/" + in.id("dialnum"))},
        {CREATE, CALL("post", in.confmgr("2.0") + "/conference", in.has("payload") ? in.text("payload") : in.data)},
        {UPDATE, CALL("put", in.confmgr("1.0") + "/conference/" + in.optionalId("confid"), in.text("payload"))},
        {CONFDELETE, CALL("delete", in.conference("1.0"))},
        {CONFEXTEND, conf_extend},
        {SHAREDLINK, CALL("get", in.conference("2.0", "conferenceid") + "/sharedlink?l=" + in.id("lang"))},
        {CALENDARPREVIEW, CALL("get", in.confmgr("2.0") + "/conference/calendar?&starttime=" + in.number("startTime") +
                               "&endtime=" + in.number("endTime") + "&participantid=" + in.id("participantID"))},
        {JOIN, CALL("get", in.confmgr("1.0") + "/conference/invitation?dialnumber=" + in.id("dialnumber") +
                    "&passcode=" + in.id("passcode"))},
        {GET_APP_INFO, app_update_info},

        // Rooms and templates
        {ROOMSEARCH, room_search},
        {ROOMAVAILABLE, room_available},
        {ROOMSHAREDLINK, CALL("get", in.confmgr("2.0") + "/meetingroom/sharedlink?l=" + in.id("lang") +
                              "&roomid=" + in.id("roomid"))},
        {ROOMOWNER, CALL("get", in.confmgr("1.0") + "/meetingroom/?ownerid=" + in.id("userid"))},
        {ROOMINFO, CALL("get", in.room())},
        {ROOMUPDATE, CALL("put", in.room(), in.text("payload"))},
        {ROOMCREATE, CALL("put", in.confmgr("1.0") + "/meetingroom/", in.text("payload"))},
        {ROOMDELETE, CALL("delete", in.room())},
        {LOCALROOMDETAIL, CALL("get", in.devicemgr("1.0") + "/localroom/" + in.id("localRoomId"))},
        {LOCALROOMSEARCH, CALL("get", in.devicemgr("1.0") + "/localroom/search")},
        {TEMPLATEDETAIL, CALL("get", in.templates() + "/" + in.id("confid"))},
        {TEMPLATEUPDATE, CALL("put", in.templates() + "/" + in.optionalId("templateid"), in.text("payload"))},
        {TEMPLATECREATE, CALL("post", in.templates(), in.text("payload"))},
        {TEMPLATEDELETE, CALL("delete", in.templates() + "/" + in.id("templateid"))},
        {TEMPLATESEARCH, CALL("get", in.templates() + "/search?userid=" + in.id("userid"))},

        // A running conference
        {TERMINATE, CALL("put", in.conference("2.0") + "/control/terminate")},
        {ADDPARTICIPANT, CALL("post", in.conference("2.0") + "/participant",
                              in.copyOf({"enableNotification", "participants"}))},
        {ADMINALLOWUNMUTE, CALL("put", in.conference("1.0") + "/control/allowunmute?allow=" + in.bit("allow"))},
        {MUTEALL, CALL("put", in.conference("2.0") + "/control/muteall?mute=" + in.bit("mute"))},
        {SIGNCONTROL, CALL("put", in.conference("2.0") + "/control/sign", in.copyOf({"signConfig"}))},
        {SIGNING, CALL("put", in.conference("2.0") + "/control/sign/" + in.number("starttime") + "/result",
                       Json::dump(in.value("signResult")))},
        {ROLLCONTROL, CALL("put", in.conference("2.0") + "/control/roll", in.copyOf({"rollConfig"}))},
        {ROLLING, CALL("put", in.conference("2.0") + "/control/roll/" + in.number("starttime") + "/result",
                       Json::dump(in.value("rollResult")))},
        {PRERECORD, CALL("put", in.conference("2.0") + "/control/record?record=" +
                         (in.flag("record") ? "true" : "false"))},
        {CHANGEINVITEMODE, CALL("put", in.conference("2.0", "conferenceid") + "/control/invitemode?invitemode=" +
                                in.number("invitemode"))},
        {LAYOUT, CALL("put", in.conference("1.0") + "/control/layout?layout=" + in.id("layout"))},
        {ENDPOINTS, CALL("get", in.conference("2.0") + "/controlpanel/")},
        {SYNCDATA, conf_syncdata},
        {SYNCCONTROLPANEL, CALL("put", "/api/quivvel/confmgr/2.0/conference/control/synccontrolpanel", in.data)},

        // Somebody in it
        {AUTHORITY, CALL("put", in.participant() + "/control/authority?authority=" + in.bit("authority"))},
        {REFUSE, CALL("put", in.participant() + "/deny")},
        {MUTEAUDIO, CALL("put", in.endpoint("2.0", "guid") + "/control/mute?mute=" + in.bit("mute"))},
        {MUTEAUDIOLOCAL, CALL("put", in.endpoint("2.0", "externaldeviceid") + "/status/mute/?mute=" + in.bit("mute"))},
        {HANDUP, CALL("put", in.endpoint("2.0", "guid") + "/handup?handup=" + in.bit("ishandup"))},
        {RECLAIMHOST, CALL("put", in.endpoint("2.0", "externalDeviceId") +
                           "/control/authority?authority=true&host=true")},
        {DISCONNECTPARTICIPANT, CALL("put", in.endpoint("2.0", "externalDeviceId") + "/control/disconnect")},
        {CONTENTSHARE, CALL("put", in.endpoint("2.0", "externalDeviceId") + "/contentshare?contentshare=" +
                            in.bit("isOpen"))},
        {CONNECTIONSTATUS, CALL("put", in.endpoint("1.0", "externaldeviceid") + "/connection?status=" +
                                in.id("status"))},
        {TURNASCONTROLLER, CALL("put", in.endpoint("2.0", "externaldeviceid", "conferenceid") + "/turnascontroller")},

        // Devices
        {LEGACYS, CALL("get", in.devicemgr("1.0") + "/device/legacy/type?devicetype=" + in.id("type"))},
        {DeviceMetadata, CALL("get", in.devicemgr("1.0") + "/device/metadata")},
        {DeviceDetails, CALL("get", in.devicemgr("1.0") + "/device/" + in.id("deviceId"))},
        {DeviceSearch, CALL("get", in.devicemgr("1.0") + "/device/search")},
        {DeviceList, CALL("post", in.devicemgr("1.0") + "/device", in.data)},
        {UPDATEDEVICENAME, CALL("put", in.devicemgr("1.0") + "/device/" + in.id("deviceid") + "/name",
                                bodyOf("deviceName", in.text("devicename")))},
        {UPDATEGUESTNAME, CALL("put", "/api/quivvel/devicemgr/1.0/device/" + in.id("deviceid") + "/guestname",
                               bodyOf("deviceName", in.text("name")))},
        {DEVICEMGR_EXTENSION, CALL("put", in.ownDevice() + "/extension", bodyOf("extension", in.text("extension")))},
        {GET_ZAK, CALL("post", in.ownDevice() + "/zak", in.data)},
    };
    return all;
}

#undef CALL
// clang-format on

} // namespace

bool WqCmdToJson::isRequest(const string& type)
{
    return builders().count(type) != 0 && type != ROOMCREATE && type != LAYOUT;
}

string WqCmdToJson::build(const string& type, const string& data, const Identity& identity)
{
    try {
        const Call call = builders().at(type)(Input(data, identity));
        return quivvlCommonWrapper(type, call.url, call.verb, call.body);
    } catch (const std::exception& error) {
        QOR_ERROR("{}: Error, data format error, {}, data={}", type, error.what(), Json::masked(data));
        return {};
    }
}

string WqCmdToJson::quivvlCommonWrapper(const string& id, const string& url, const string& verb, const string& payload)
{
    return WqConfSignalToJson::rabbitmqWrapper(id, {{"type", verb}, {"url", url}, {"payload", payload}});
}

} // namespace CtrlSDKUtils
