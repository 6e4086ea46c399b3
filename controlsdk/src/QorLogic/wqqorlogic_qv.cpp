#include "wqqorlogic_qv.h"

#include "confsdk_names.h"
#include "qorjson.h"
#include "qorlogger.h"
#include "qvagent.h"

#include <stdexcept>

using namespace Qor;
using namespace QORCLOUD;
using nlohmann::json;

namespace {

constexpr char OPERATOR[] = "123";

/// One command of the application. What it lacks is thrown.
struct Request
{
    bool flag(const char* name) const { return data.at(name).get<bool>(); }

    /// The engine's id of the device that the member names.
    std::string user(const char* name) const
    {
        const auto deviceId = data.at(name).get<std::string>();
        auto id = agent ? agent->getAvUserid(deviceId) : std::string();
        if (id.empty()) {
            throw std::out_of_range("the endpoint " + deviceId + " has no AV user id");
        }
        return id;
    }

    AVSDK& engine;
    CCManagerInternal* agent;
    json data;
};

int muteLocally(const Request& request)
{
    if (request.flag("mute")) {
        return request.engine.muteAudioLocal();
    }
    if (!request.engine.canUnMuteBySelf()) {
        QOR_WARN("unmute audio local ret= can not unmute byself");
        return -1;
    }
    return request.engine.unmuteAudioLocal();
}

constexpr std::pair<const char*, int (*)(const Request&)> ENGINE_COMMANDS[] = {
    {CONF::MUTEAUDIOLOCAL, muteLocally},
    {CONF::MUTEAUDIO,
     [](const Request& r) {
         return r.flag("mute") ? r.engine.muteAudio(r.user("guid"), false) : r.engine.unmuteAudio(r.user("guid"));
     }},
    {CONF::MUTEALL,
     [](const Request& r) {
         const bool allowUnmute = r.flag("allowUnmute");
         return r.flag("mute") ? r.engine.muteAudioAll(allowUnmute) : r.engine.unmuteAudioAll();
     }},
    {CONF::MUTEVIDEO,
     [](const Request& r) {
         const auto user = r.user("guid");
         return r.flag("mute") ? r.engine.stopAttendeeVideo(user) : r.engine.startAttendeeVideo(user);
     }},
    {CONF::MAKEHOST, [](const Request& r) { return r.engine.setHost(r.user("externalDeviceId")); }},
    {CONF::MAKECOHOST,
     [](const Request& r) {
         const auto user = r.user("externalDeviceId");
         return r.flag("bCohost") ? r.engine.setCohost(user) : r.engine.unSetCohost(user);
     }},
    {CONF::LOCKMEETING, [](const Request& r) { return r.engine.lockMeeting(r.flag("lock")); }},
};

/// What the application is asked to do for a command of the server; nothing for an unknown one. Throws at a member
/// that is missing or of another type.
std::optional<std::vector<json>> actionsOf(const std::string& event, const json& command)
{
    const auto flag = [&command](const char* name) { return command.at(name).get<bool>(); };
    const auto device = [&command] { return command.at("deviceId").get<std::string>(); };
    std::vector<json> actions;
    if (event == "ctrl_cmd_mute") {
        actions.push_back({{"action", "muteAttendeeAudio"}, {"deviceId", device()}, {"mute", flag("mute")}});
    } else if (event == "ctrl_cmd_mute_all") {
        actions.push_back({{"action", "muteAttendeeAudioAll"},
                           {"mute", flag("mute")},
                           {"allowUnmuteBySelf", flag("allowUnmuteBySelf")}});
    } else if (event == "ctrl_cmd_block_video") {
        const bool block = flag("blockVideo");
        for (const auto& id : command.at("deviceIds").get_ref<const json::array_t&>()) {
            actions.push_back({{"action", "blockAttendeeVideo"}, {"deviceId", id}, {"isBlock", block}});
        }
    } else if (event == "ctrl_cmd_lock_meeting") {
        actions.push_back({{"action", "lockMeeting"}, {"lock", flag("lock")}});
    } else if (event == "ctrl_cmd_make_host") {
        actions.push_back({{"action", "makeHost"}, {"deviceId", device()}, {"isHost", true}});
    } else if (event == "ctrl_cmd_make_cohost") {
        actions.push_back({{"action", "makeCohost"}, {"deviceId", device()}, {"isCoHost", flag("coHost")}});
    } else if (event == "ctrl_cmd_record_meeting") {
        actions.push_back({{"action", "confRecord"}, {"record", flag("record")}});
    } else {
        return {};
    }
    return actions;
}

} // namespace

int findAvUseridInJsonEp(const json& endpoints, const std::string& avUserId, std::string& deviceId)
{
    for (std::size_t index = 0; endpoints.is_array() && index < endpoints.size(); ++index) {
        if (Json::member(endpoints[index], "externalGuid") == avUserId) {
            deviceId = Json::text(endpoints[index], "externalDeviceId");
            return int(index);
        }
    }
    return -1;
}

void WqQorLogic_QV::sendCommand(const std::string& type, const std::string& data)
{
    const auto engine = m_confptr->engine();
    if (!engine) {
        QOR_WARN("WqQorLogic_QV::sendCommand: there is no engine, {} is dropped", type);
        return;
    }
    for (const auto& [name, carryOut] : ENGINE_COMMANDS) {
        if (type != name) {
            continue;
        }
        try {
            const int result = carryOut({*engine, m_confptr->getCCAgentService(), Json::parse(data)});
            QOR_DEBUG("WqQorLogic_QV::sendCommand: type={}, ret={}", type, result);
        } catch (const std::exception& error) {
            QOR_WARN("{} data error: {}", type, error.what());
        }
    }
}

void WqQorLogic_QV::onCtrlCommand(const std::string& type, const std::string& data)
{
    if (type == CONF::ENDPOINTS) {
        onRespConfControlendpoints(type, data);
    }
}

void WqQorLogic_QV::onRespConfControlendpoints(const std::string& type, const std::string& data)
{
    const auto reply = Json::parse(data);
    const auto& result = Json::object(reply, "result");
    if (Json::text(result, "type") != "SUCCESS") {
        QOR_WARN("confControl: get endpoints failed, data={}", Json::masked(reply));
    } else if (const auto agent = m_confptr->getQVAgent()) {
        agent->qorcloudEPListResponse(Json::array(Json::object(result, "data"), "endpoints"));
    }
    // Also a failure: the window waits for its list.
    if (m_confptr->hasCustomUi()) {
        m_confptr->replyToApplication(type, data);
    }
}

void WqQorLogic_QV::onCtrlNotify(const std::string& type, const std::string& data)
{
    if (type != CONFEVENT::CONFMANAGER) {
        return;
    }
    const std::lock_guard lock(m_mutex);
    if (!m_queue) {
        m_queue = std::make_shared<WqMessageQueue>();
        m_thread = std::thread([this, queue = m_queue] { confControlThread(*queue); });
    }
    m_queue->SendMsg(data);
}

void WqQorLogic_QV::endFun()
{
    std::unique_lock lock(m_mutex);
    const auto queue = std::exchange(m_queue, nullptr);
    auto thread = std::move(m_thread);
    lock.unlock();
    if (!queue) {
        return;
    }
    queue->close();
    if (thread.get_id() == std::this_thread::get_id()) { // a listener stops the library
        thread.detach();
    } else {
        thread.join();
    }
}

void WqQorLogic_QV::confControlThread(WqMessageQueue& queue)
{
    for (std::string message; queue.RecvMsg(message);) {
        m_confptr->runInGate([this, &message] {
            try {
                handleControlCommand(Json::parse(message).at(0));
            } catch (const json::exception& error) {
                QOR_ERROR("json ERROR! confsdk:{}, json error={}, data={}", "confControlThread", error.what(),
                          Json::masked(message));
            }
        });
    }
}

void WqQorLogic_QV::handleControlCommand(const json& command)
{
    const auto event = command.at("event").get<std::string>();
    const auto cmdId = command.at("cmdId").get<std::string>();
    if (event == "ctrl_cmd_start_sync_control_panel") {
        sendControlCommandResp(cmdId, OPERATOR, m_confptr->syncControlPanel(command.at("syncing").get<bool>()));
    } else if (const auto actions = actionsOf(event, command)) {
        for (const auto& action : *actions) {
            m_confptr->notifyApplication(CONFNOTIFY::HOSTREQUEST, Json::dump(action));
        }
        sendControlCommandResp(cmdId, OPERATOR, nullptr);
    }
}
