/*
 * Turns the application's commands into work for the call's state machine, the meeting logic or
 * the server channel, and sorts the server's replies on their way back. sendCommand() does its
 * work inside one gate event and picks the receiver by the command's type; what no branch claims
 * goes to the server. A start first settles any ringing call, then fills `_conf`, and only then
 * lets the machine run, which gets no arguments. In the other direction onCtrlCommand() keeps what
 * the library itself needs from a reply and passes on to the application what isn't consumed here.
 */
#include "conf_state.h"
#include "qorconfsdkprivate.h"
#include "qorjson.h"
#include "wqqorlogic_interface.h"

#include <algorithm>
#include <array>

using namespace Qor;
using namespace QORCLOUD;
using nlohmann::json;

namespace {

/// What the engine does in the meeting, and not the server.
bool isForPlatform(const std::string& type)
{
    static constexpr std::array COMMANDS{CONF::MUTEAUDIOLOCAL, CONF::MUTEAUDIO, CONF::MUTEVIDEO, CONF::MUTEALL,
                                         CONF::LOCKMEETING,    CONF::MAKEHOST,  CONF::MAKECOHOST};
    return std::find(COMMANDS.begin(), COMMANDS.end(), type) != COMMANDS.end();
}

// "conferenceId" wins as soon as it is present, even if its text is empty; "confId" is read only
// when the other key is absent.
std::string conferenceIdOf(const json& info)
{
    return Json::text(info, info.contains("conferenceId") ? "conferenceId" : "confId");
}

bool isSuccess(const json& reply)
{
    return Json::text(Json::object(reply, "result"), "type") == "SUCCESS";
}

// An empty value leaves the field alone, so what a ringing call has already put into the record
// survives a request that doesn't mention it.
void takeIfGiven(std::string& field, const std::string& value)
{
    if (!value.empty()) {
        field = value;
    }
}

} // namespace

// ---- Commands ----

void QorConfSDKPrivate::sendCommand(const std::string& type, const std::string& data)
{
    QOR_INFO("ConfSDK::sendCommand, type={}, data={}", type, Json::masked(data));
    const Gate::Event event(gate);
    // A command that comes after the stop is dropped without an answer; only the log line above
    // shows that it came.
    if (m_stopped) {
        return;
    }
    if (type == CONF::STARTCONF) {
        startConference(data);
    } else if (type == CONF::REJECTCONF) {
        machine->reject_conf();
    } else if (type == CONF::LEAVECONF || type == CONF::ENDCONF) {
        machine->leave_conf(type == CONF::LEAVECONF);
    } else if (isForPlatform(type)) {
        m_logic->sendCommand(type, data);
    } else {
        // Types unknown to this library end up here too, so a new server command needs no branch
        // of its own unless ids must be filled in.
        channel.sendCommand(type, withOwnIds(type, data));
    }
}

void QorConfSDKPrivate::startConference(const std::string& data)
{
    if (machine->isRunning()) {
        QOR_WARN("Warning: invalid op in current state!");
        return;
    }
    // Empty data is logged but doesn't end the start: a ringing call can be accepted without
    // naming it, and the record then keeps what that call brought along.
    const auto info = Json::parse(data);
    if (info.empty()) {
        QOR_ERROR("ConfSDK::sendCommand - STARTCONF, json data is null");
    }
    // A start for another conference while one rings turns the ringing one down first. With "A"
    // ringing, a request for "B" rejects "A" and tells the application of the cancellation before
    // "B" is entered; a request for "A" goes straight on.
    if (machine->get_state() == AVSTATE_PASSIVE_WAITING_UI_CONFIRM && !namesRingingCall(info)) {
        machine->reject_conf();
        post_lsn_onNotify("CONF", CONFNOTIFY::CANCELED, "{}");
    }
    parseConfinfo(info);
    // Uses the display name that parseConfinfo() has just settled, so it can't move above that
    // call.
    if (channel.isGuestLogined() && !_myInfo.is_meeting_room_device) {
        channel.sendOwnRequest(CONF::UPDATEGUESTNAME, {{"deviceid", _myInfo.device_id}, {"name", _conf.dispname}});
    }
    if (const auto& extension = Json::member(info, "extension"); extension.is_string()) {
        channel.sendOwnRequest(CONF::DEVICEMGR_EXTENSION, {{"extension", extension}});
    }
    // Comes last because the machine is handed nothing: number, ids and name have to be in `_conf`
    // by now.
    machine->start_conf();
}

/// Also true when the information names no conference at all.
bool QorConfSDKPrivate::namesRingingCall(const json& info) const
{
    // When both sides have an id, the ids alone decide and a differing dial number doesn't matter.
    // The number is compared only if one of the ids is missing.
    if (const auto id = conferenceIdOf(info); !id.empty() && !_conf.confid.empty()) {
        return id == _conf.confid;
    }
    const auto number = Json::text(info, "conferenceDialNumber");
    return number.empty() || number == _conf.dialnum;
}

/// The record is empty, or holds what the ringing call has said of itself.
void QorConfSDKPrivate::parseConfinfo(const json& info)
{
    takeIfGiven(_conf.dialnum, Json::text(info, "conferenceDialNumber"));
    takeIfGiven(_conf.ext_dialnum, Json::text(info, "externalDialNumber"));
    takeIfGiven(_conf.confid, conferenceIdOf(info));
    // Starts from the own name each time, so that a name given for an earlier call isn't carried
    // over when this request has none.
    _conf.dispname = getDispName();
    takeIfGiven(_conf.dispname, Json::text(info, "dispname"));
    takeIfGiven(_conf.passcode, Json::text(info, "passcode"));
    // Unlike the fields above, these two are overwritten whatever the request holds, and the
    // engine is given the new `zak` even when it is empty.
    _conf.force = Json::flag(info, "force");
    _conf.zak = Json::text(info, "zak");
    if (engine()) {
        engine()->setZak(_conf.zak);
    }
    QOR_INFO("parseConfinfo: dialnum={}, dispname={}", _conf.dialnum, getDispName());
}

/// Some requests are about the running conference or this device, whatever the application says.
std::string QorConfSDKPrivate::withOwnIds(const std::string& type, const std::string& data)
{
    if (type != CONF::ENDPOINTS && type != CONF::SYNCDATA && type != CONF::UPDATEDEVICENAME) {
        return data;
    }
    auto request = Json::parse(data);
    if (!request.is_object()) {
        return data;
    }
    if (type == CONF::UPDATEDEVICENAME) {
        request["deviceid"] = _myInfo.device_id;
    } else if (type == CONF::ENDPOINTS && request.contains("confid")) {
        // An empty id stands for the running conference, and all other members are dropped. With
        // "A" running, {"confid":"","x":1} becomes {"confid":"A"}. The copy is needed because
        // `request` is replaced on the next line.
        const json confid = request["confid"] == "" ? json(_conf.confid) : request["confid"];
        request = {{"confid", confid}};
    } else if (type == CONF::SYNCDATA) {
        checkSyncCommand(request);
    }
    return Json::dump(request);
}

void QorConfSDKPrivate::checkSyncCommand(json& request) const
{
    // Both ids are set or neither; outside a conference, or before the device has an id, the
    // application's own values stay.
    if (!_conf.confid.empty() && !_myInfo.device_id.empty()) {
        request["conferenceid"] = _conf.confid;
        request["externaldeviceid"] = _myInfo.device_id;
    }
}

// ---- Answers ----

void QorConfSDKPrivate::onCtrlCommand(const std::string& type, const std::string& data)
{
    QOR_DEBUG("onCtrlCommand type={}", type);
    if (type == "login_info") {
        onLoginInfo(Json::parse(data));
    } else if (type == CONF::PRERECORD) {
        onRecordingAllowed(Json::parse(data));
    } else if (type == CONF::ENDPOINTS && _sdkName != "QC") {
        m_logic->onCtrlCommand(type, data);
    } else if (type == CONF::CONFINFO_BY_DIALNUM) {
        machine->on_recv_confinfo(data);
    } else if (type != CONF::LEGACYS) {
        // The reply is both used and passed on. A reply without a name, as after a failure, leaves
        // the present one in place.
        if (type == CONF::UPDATEDEVICENAME) {
            const auto reply = Json::parse(data);
            _myInfo.device_name =
                Json::text(Json::object(Json::object(reply, "result"), "data"), "deviceName", _myInfo.device_name);
        }
        replyToApplication(type, data);
    }
}

void QorConfSDKPrivate::onLoginInfo(const json& login)
{
    // A login that names no user counts as the same user, and so doesn't end a call. For another
    // user the hang-up comes before the new ids are stored.
    const auto user = Json::text(login, "userid", _myInfo.user_id);
    if (user != _myInfo.user_id && machine->get_state() > AVSTATE_IDLE) { // the call is the former user's
        machine->hang_up();
    }
    _myInfo.user_id = user;
    _myInfo.tenant_id = Json::text(login, "tenantId", _myInfo.tenant_id);
    updateIdentity();
}

void QorConfSDKPrivate::onRecordingAllowed(const json& reply)
{
    if (!isSuccess(reply) || !engine()) {
        return;
    }
    // The reply doesn't say directly whether to start or stop: "reqdata" holds the original
    // request as JSON text inside the JSON, hence the second parse. With {"record":true} in it the
    // recording starts, with false it stops.
    const bool starts = Json::flag(Json::parse(Json::text(reply, "reqdata")), "record");
    starts ? engine()->startCloudRecording() : engine()->stopCloudRecording();
}
