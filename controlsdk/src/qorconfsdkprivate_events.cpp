/*
 * Takes in the events that the server sends, brings the library's records and the call's state up
 * to date, and tells the application. onCtrlNotify() chooses a handler by the family in the
 * event's name and gives it the first argument, already known to be an object, along with the
 * untouched text for passing on. The handlers share `_conf` and `_myInfo`: the device id that
 * registerDevice() stores is what onParticipantJoin() later recognises the own join by. Where a
 * handler both changes a record and posts news of it, the change comes first.
 */
#include "qorconfsdkprivate.h"

#include "conf_state.h"
#include "h323callout.h"
#include "portalreporter.h"
#include "qorjson.h"
#include "qvagent.h"
#include "wqqorlogic_interface.h"

#include <map>
#include <set>

using namespace Qor;
using namespace QORCLOUD;

namespace {

/// The second of the parts between slashes; empty when there is none.
std::string familyOf(const std::string& type)
{
    // "0/trans_server_autonomy" gives "trans_server_autonomy". A name without a slash gives an
    // empty family, for which onCtrlNotify() has no handler, so the event is skipped.
    const auto parts = ControlSDKTools::split(type, '/');
    return parts.size() > 1 ? parts[1] : std::string();
}

// Absent and null both give an empty string, but a number or an object throws, since
// get<std::string>() converts nothing.
std::string optionalText(const nlohmann::json& event, const char* name)
{
    const auto& value = Json::member(event, name);
    return value.is_null() ? std::string() : value.get<std::string>();
}

/// Throws at the first member that is missing or has another type; what was read before stays.
void readRegistration(const nlohmann::json& event, _st_MyUserInfo& info)
{
    // The order decides what a broken registration leaves behind: if "mediaPlatform" is missing,
    // the ids and names are already stored, while the engine's account is still the former one.
    event.at("deviceId").get_to(info.device_id);
    event.at("serialNumber").get_to(info.serial_number);
    event.at("dialNumber").get_to(info.my_dial_num);
    event.at("deviceType").get_to(info.device_type);
    info.device_name = optionalText(event, "deviceName");
    info.register_user_id = optionalText(event, "regUserId");
    info.register_user_name = optionalText(event, "regUserName");
    event.at("isMeetingRoomDevice").get_to(info.is_meeting_room_device);

    const auto platform = event.at("mediaPlatform").get<std::string>();
    QOR_DEBUG("--mediaPlatform : {}---", platform);
    // The two platforms send the engine's account under different member names, and both end in
    // the same two fields. For "QC", and for a platform that isn't known, the fields keep what
    // they held; only the latter is logged as an error.
    if (platform == "QV") {
        info.av_user = optionalText(event, "qvUserName");
        info.av_pwd = optionalText(event, "qvPassword");
    } else if (platform == "JC") {
        info.av_user = optionalText(event, "avUserName");
        info.av_pwd = optionalText(event, "avPassword");
    } else if (platform != "QC") {
        QOR_LOG(critical, "ERROR! Unknown AV Engine, please developer to add corresponding processing.");
    }
}

} // namespace

void QorConfSDKPrivate::onCtrlNotify(const std::string& type, const std::string& data)
{
    using Handler = void (QorConfSDKPrivate::*)(const std::string&, const std::string&, const nlohmann::json&);
    // Allocated once and never destroyed, so that an event arriving while the process is ending
    // and static objects are being torn down still finds the table.
    static const auto& families = *new std::map<std::string, Handler>{
        {CONFEVENT::CONFMANAGER, &QorConfSDKPrivate::confmanager_event},
        {CONFEVENT::CALLMASTER, &QorConfSDKPrivate::callmaster_event},
        {"callmaster_ctrl_cmd", &QorConfSDKPrivate::callmaster_ctrl_cmd},
        {CONFEVENT::DEVICEMGR, &QorConfSDKPrivate::confevent_devicemgr_processor},
        {"trans_server_autonomy", &QorConfSDKPrivate::trans_server_autonomy},
    };
    const auto family = families.find(familyOf(type));
    if (family == families.end()) {
        QOR_INFO("confsdk onCtrlNotify: SKIP type={}", type);
        return;
    }
    const auto arguments = Json::parse(data);
    // Checked here for all families, so the handlers may read members of the event without testing
    // its type. Further elements of the array are not looked at, but they remain in `data`.
    if (!arguments.is_array() || arguments.empty() || !arguments[0].is_object()) {
        QOR_ERROR("json error, the args from server is null, skipped!!");
        return;
    }
    QOR_DEBUG("confsdk onCtrlNotify: recv type={}, data {}", type, Json::masked(arguments));
    (this->*family->second)(type, data, arguments[0]);
}

void QorConfSDKPrivate::confmanager_event(const std::string& type, const std::string& data, const nlohmann::json& event)
{
    static const auto& commands = *new std::set<std::string>{
        "ctrl_cmd_mute",      "ctrl_cmd_mute_all",    "ctrl_cmd_block_video",    "ctrl_cmd_lock_meeting",
        "ctrl_cmd_make_host", "ctrl_cmd_make_cohost", "ctrl_cmd_record_meeting", "ctrl_cmd_start_sync_control_panel"};
    const auto name = Json::text(event, "event");
    const bool isAboutEndpoint = name == "confmgr_endpoint_change";
    const bool isLayout = name == "confmgr_conference_change_layout";
    // The tiles are updated whether or not the application hears of the change; the branches below
    // decide only about the telling.
    if (isLayout) {
        layout.do_server_layout_logic(data, _conf.confid);
    }
    // An event named in the set ends with the logic: it gets the whole text, and nothing is posted
    // from here.
    if (commands.count(name) != 0) {
        m_logic->onCtrlNotify(CONFEVENT::CONFMANAGER, data);
    } else if (isAboutEndpoint && Json::text(event, "operation") == "confmgr_participant_join") {
        onParticipantJoin(type, data, event);
    } else if (hasCustomUi() || (!isAboutEndpoint && !isLayout)) { // the engine's window shows those by itself
        post_lsn_onNotify("CONF", type, data);
    }
}

/// Who is invited hears of the joins in a conference also while he is in another, or in none.
void QorConfSDKPrivate::onParticipantJoin(const std::string& type, const std::string& data, const nlohmann::json& event)
{
    const auto& endpoint = Json::member(event, "endpoint");
    if (!endpoint.is_object()) {
        QOR_ERROR("confsdk onCtrlNotify: confmgr_participant_join, but endpoint is null");
        return;
    }
    // An event without "confId" counts as one of the current conference, because the default is
    // the id in the record.
    const bool isOwn = Json::text(endpoint, "deviceId") == _myInfo.device_id;
    const auto confid = Json::text(event, "confId", _conf.confid);
    // A call that was dialled by number has no id until the own join brings it. This has to come
    // before the comparison below: with an empty record and "A" in the event, `_conf.confid`
    // becomes "A" here and the join then passes as one of this conference. Otherwise it would be
    // taken for a foreign one, and neither layout nor host would be dealt with.
    if (isOwn && machine->isRunning() && _conf.confid.empty()) {
        onJoinMsgMyOwn(event);
    }
    if (!machine->isRunning() || confid != _conf.confid) {
        return post_lsn_onNotify("CONF", type, data);
    }
    layout.refreshLayout(true);
    // Done at each join in the own conference, not just the own one, since the host role may have
    // come to this device in the meantime.
    if (checkIsHost()) {
        turnAsController();
    }
    if (confid.find("ext_qv_") != std::string::npos) {
        QOR_INFO("enter a qv pro meeting.");
        if (isOwn) {
            // The whole event is kept, because the own join may not be posted now and has to be
            // told later.
            _conf.pro_join = event;
        }
        if (_cc_manager) {
            _cc_manager->setQVProMeeting(true);
        }
        // Text that is missing or isn't a number reads as 0 and so counts as waiting: "", "abc"
        // and "0" return here, "15" goes on.
        if (std::strtoll(Json::text(endpoint, "externalGuid").c_str(), nullptr, 10) <= 0) {
            return; // he still waits; the own join is told once the engine is in the meeting
        }
    }
    post_lsn_onNotify("CONF", type, data);
    // The agent exists only for "QV", and the reporter hears of joins only together with it. Those
    // who still wait were sorted out above and reach neither.
    if (m_qvAgent) {
        m_qvAgent->qorcloudPJoin(endpoint);
        reporter->onServerJoin(endpoint);
    }
}

void QorConfSDKPrivate::onJoinMsgMyOwn(const nlohmann::json& event)
{
    _conf.confid = Json::text(event, "conferenceId", Json::text(event, "confId"));
    // checkIsHost() is false without an engine, so it also guards the call to engine() below; keep
    // it first in the condition.
    if (checkIsHost() && Json::text(event, "waitingRoom") == "enable") {
        engine()->enableWaitingRoomWhenJoinMeeting(true);
    }
}

void QorConfSDKPrivate::callmaster_event(const std::string&, const std::string&, const nlohmann::json& event)
{
    machine->on_recv_callsignal(event);
}

void QorConfSDKPrivate::callmaster_ctrl_cmd(const std::string&, const std::string&, const nlohmann::json& event)
{
    const auto name = Json::text(event, "event");
    if (name == "ctrl_cmd_call_out_h323") {
        // The dial string and the command's id are required, and at() throws without them; device
        // name and protocol may be missing and are then empty.
        const auto& device = event.at("h323Device");
        callout->callH323device({optionalText(device, "deviceName"), device.at("dialString").get<std::string>(),
                                 optionalText(device, "protocolType"), event.at("cmdId").get<std::string>()});
    } else if (name == "ctrl_cmd_hang_up_h323" && engine()) {
        engine()->hangupH323device(event.at("sdkUserId").get<std::string>(), event.at("cmdId").get<std::string>());
    }
}

void QorConfSDKPrivate::trans_server_autonomy(const std::string&, const std::string& data, const nlohmann::json& event)
{
    if (Json::text(event, "event") != "trans_autonomic_action") {
        return;
    }
    const auto action = Json::text(event, "action");
    auto news = data;
    if (action == "BE_LOGOUT") {
        news = Json::dump({{"action", action}});
    } else if (action == "sso_login") {
        // The outcome is carried by the token alone: unless the signal is "SUCCESS" the
        // application gets {"action":"sso_login","token":""}, even if the event had a token.
        const bool good = Json::text(event, "signal") == "SUCCESS";
        news = Json::dump({{"action", action}, {"token", good ? Json::text(event, "token") : std::string()}});
    } else {
        // An action that isn't known is still passed on, with the server's text unchanged.
        QOR_WARN("Warning: unknown event: {}", Json::masked(data));
    }
    post_lsn_onNotify("CONF", "trans_server_autonomy", news);
}

void QorConfSDKPrivate::confevent_devicemgr_processor(const std::string&, const std::string& data,
                                                      const nlohmann::json& event)
{
    const auto name = Json::text(event, "event");
    if (name == "device_register") {
        registerDevice(data, event);
    } else if (name == "devicemgr_device_change_device_name") {
        const auto id = Json::text(event, "deviceId");
        // Only the own name is kept in the record; news about another device is logged and not
        // posted.
        if (id == _myInfo.device_id) {
            _myInfo.device_name = optionalText(event, "deviceName");
            post_lsn_onNotify("CONF", CONFNOTIFY::DEVICE_NAME_CHANGED,
                              Json::dump({{"deviceId", id}, {"deviceName", _myInfo.device_name}}));
        } else {
            QOR_ERROR("Error: recv msg devicemgr_device_change_device_name, but the dev_id is different from mine.!");
        }
    } else {
        // The type is built anew with "0/" in front, so the application sees the same name
        // whatever prefix the event came with.
        post_lsn_onNotify("CONF", std::string("0/") + CONFEVENT::DEVICEMGR, data);
    }
}

void QorConfSDKPrivate::registerDevice(const std::string& data, const nlohmann::json& event)
{
    auto& info = _myInfo;
    try {
        // A registration that can't be read in full doesn't stop here: the steps below run with
        // the members read so far and the former values of the rest.
        readRegistration(event, info);
    } catch (const std::exception& error) {
        QOR_ERROR("json ERROR! confsdk:{}, json error={}, data={}", "confevent_devicemgr_processor", error.what(),
                  Json::masked(data));
    }
    updateIdentity();
    post_lsn_onNotify("CONF", CONFNOTIFY::DEVICE_NAME_CHANGED,
                      Json::dump({{"deviceId", info.device_id}, {"deviceName", info.device_name}}));
    post_lsn_onNotify("CONF", CONFNOTIFY::REGINFO, Json::dump({{"deviceid", info.device_id}}));
    // Comes after the record is filled, because the engine's login is one of these needs and
    // _av_login() reads the account that the registration has brought.
    needs.begin();
}
