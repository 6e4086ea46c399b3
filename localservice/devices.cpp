/*
 * Keeps a device record for each session that signs in and answers the routes that list, show and
 * change devices. The sign-in listener finds or creates the record in the Devices part of State,
 * writes its id into the session and sends the client its registration event. Route handlers find
 * a record by the id in the path, and those that change it or hand out a token also require that
 * it is the caller's own. Events to a device go to the sessions that carry its id, so registration
 * has to come first.
 */
#include "devices.h"

#include "meetings.h"
#include "qorjson.h"
#include "router.h"

using nlohmann::json;
namespace Json = Qor::Json;

namespace {

constexpr char FAMILY[] = "devicemgr_event";

/// Two accounts on one computer are two devices.
std::string deviceId(const Session& session)
{
    // Hashing the serial number, user and tenant gives the same id at each sign-in with the same
    // three, which is how keepDevice finds the old record again. Twenty hex digits are kept.
    return "dev-" +
           sha256Hex(Json::text(session.device, "serialNumber") + " " + session.userId + " " + session.tenantId)
               .substr(0, 20);
}

// Finds or creates the session's device. The id and dial number are set once; what the client
// reports is overwritten at each sign-in, while the extension and description are left as they
// were.
Device& keepDevice(State& state, Session& session)
{
    auto& devices = state.part<Devices>();
    const std::string id = deviceId(session);
    // This has to be asked before operator[] below, which creates a missing record.
    const bool isNew = devices.all.count(id) == 0;
    Device& device = devices.all[id];
    if (isNew) {
        device.id = id;
        // The new record is already in the map while freeNumber searches it, but its dial number
        // is still empty and so cannot count as taken.
        device.dialNumber = devices.freeNumber(state, session.tenantId, id);
        device.name = state.people.at(session.userId).name;
    }
    session.deviceId = id;
    device.tenantId = session.tenantId;
    device.userId = session.userId;
    device.metadata = session.device;
    device.serialNumber = Json::text(session.device, "serialNumber");
    device.type = Json::text(session.device, "deviceType");
    device.model = Json::text(session.device, "model");
    // The present name is the fallback: a new device starts with its user's name, and a known one
    // keeps what renameDevice gave it unless the client reports a name of its own.
    device.name = Json::text(session.device, "deviceName", device.name);
    return device;
}

/// Tells the device who it is, and how it gets into the meeting service; guests go there without an account.
void registerDevice(State& state, Session& session)
{
    const Device& device = keepDevice(state, session);
    const Person& person = state.people.at(session.userId);
    // No meeting account is looked up for a guest; the event then carries the fields of a default
    // MeetingAccount.
    const MeetingAccount account = person.isGuest ? MeetingAccount() : meetingAccount(state, person.id);
    const json event = {
        {"event", "device_register"},      {"deviceId", device.id},      {"serialNumber", device.serialNumber},
        {"dialNumber", device.dialNumber}, {"deviceType", device.type},  {"deviceName", device.name},
        {"regUserId", person.id},          {"regUserName", person.name}, {"isMeetingRoomDevice", device.isRoomDevice},
        {"mediaPlatform", "QV"},           {"qvUserName", account.user}, {"qvPassword", toBase64(account.password)}};
    state.send(session.peer, "stream-quivvel-notify-device", device.id + "/" + FAMILY, json::array({event}));
}

/// The device that the path names: equipment of the tenant, or the caller's own.
Device* namedDevice(State& state, const Request& request)
{
    auto& all = state.part<Devices>().all;
    const auto found = all.find(request.parameter("device"));
    // A device of another tenant gives null just like an unknown id. The pointer leads into the
    // map and stays valid until that entry is erased.
    return found != all.end() && found->second.tenantId == request.tenantId ? &found->second : nullptr;
}

// Somebody else's device gives null too, so the callers answer it with the same 404 as an unknown
// id.
Device* ownDevice(State& state, const Request& request)
{
    Device* device = namedDevice(state, request);
    return device && device->userId == request.userId ? device : nullptr;
}

Answer notFound()
{
    return Answer::failure("DEVICE_NOT_FOUND", 404);
}

Answer listEquipment(State& state, const Request& request)
{
    json list = json::array();
    for (const auto& [id, device] : state.part<Devices>().all) {
        if (device.isRoomDevice && device.tenantId == request.tenantId) {
            list.push_back(deviceForm(device));
        }
    }
    return Answer::success(list);
}

Answer showDevice(State& state, const Request& request)
{
    const Device* device = namedDevice(state, request);
    return device ? Answer::success(deviceForm(*device)) : notFound();
}

/// The body is a list of ids.
Answer showDevices(State& state, const Request& request)
{
    const auto& all = state.part<Devices>().all;
    json found = json::array();
    json missing = json::array();
    // A body that is not an array counts as an empty list, and the answer is a success with two
    // empty lists. The conditional makes a temporary json, which the loop keeps alive.
    for (const json& id : request.body.is_array() ? request.body : json::array()) {
        // An id that is no string ends up in the failed list unchanged, as does one that belongs
        // to another tenant.
        const auto device = id.is_string() ? all.find(id.get<std::string>()) : all.end();
        if (device != all.end() && device->second.tenantId == request.tenantId) {
            found.push_back(deviceForm(device->second));
        } else {
            missing.push_back(id);
        }
    }
    return Answer::success({{"successList", found}, {"failedList", missing}});
}

// Serves both the name and the guestname route. The device is checked first, so an unknown one
// gives 404 even if the name is empty as well.
Answer renameDevice(State& state, const Request& request)
{
    Device* device = ownDevice(state, request);
    const std::string name = Json::text(request.body, "deviceName");
    if (!device) {
        return notFound();
    }
    if (name.empty()) {
        return Answer::failure("BAD_REQUEST");
    }
    device->name = name;
    // For a guest the person is renamed along with the device, so the next registration event
    // shows the new name as regUserName. A person with an account keeps theirs.
    if (Person& person = state.people.at(device->userId); person.isGuest) { // who may give another one each time
        person.name = name;
    }
    tellDevice(state, device->id, FAMILY,
               {{"event", "devicemgr_device_change_device_name"}, {"deviceId", device->id}, {"deviceName", name}});
    return Answer::success({{"deviceId", device->id}, {"deviceName", name}});
}

Answer setExtension(State& state, const Request& request)
{
    Device* device = ownDevice(state, request);
    if (!device) {
        return notFound();
    }
    // Unlike a name, an empty extension is accepted and clears the old one.
    device->extension = Json::text(request.body, "extension");
    return Answer::success({{"deviceId", device->id}, {"extension", device->extension}});
}

/// A token that lets its bearer join meetings as this device's user.
Answer hostToken(State& state, const Request& request)
{
    const Device* device = ownDevice(state, request);
    return device ? Answer::success({{"zak", meetingHostToken(state, device->userId)}}) : notFound();
}

} // namespace

std::string Devices::freeNumber(const State& state, const std::string& tenantId, const std::string& id) const
{
    // Twelve hex digits are 48 bits, which fit into the 64 of the integer.
    std::uint64_t digits = std::stoull(sha256Hex(id).substr(0, 12), nullptr, 16);
    while (true) {
        // The remainder gives seven digits from 9000000 to 9999999: a hash value ending in 234567
        // becomes 9234567 behind the prefix. If that is taken, the next higher is tried, and
        // 9999999 is followed by 9000000. As the outcome depends on the numbers in use, keepDevice
        // asks just once per record and stores it.
        const std::string number = state.tenants.at(tenantId).prefix + std::to_string(9000000 + digits % 1000000);
        bool isTaken = false;
        for (const auto& [other, device] : all) {
            isTaken = isTaken || device.dialNumber == number;
        }
        if (!isTaken) {
            return number;
        }
        ++digits;
    }
}

void tellDevice(State& state, const std::string& deviceId, const char* family, const json& event)
{
    for (const auto& [peer, session] : state.sessions) {
        // Several connections may carry the same device id, and each with a signed-in user gets
        // the event. If there are none, nothing is sent or kept for later.
        if (session.deviceId == deviceId && !session.userId.empty()) {
            state.send(peer, "stream-quivvel-notify-device", deviceId + "/" + family, json::array({event}));
        }
    }
}

// The form in which clients see a device. The tenant and the client's metadata are not part of it.
json deviceForm(const Device& device)
{
    return {{"deviceId", device.id},
            {"deviceName", device.name},
            {"description", device.description},
            {"dialNumber", device.dialNumber},
            {"serialNumber", device.serialNumber},
            {"model", device.model},
            {"deviceType", device.type},
            {"departmentId", device.departmentId},
            {"extension", device.extension},
            {"regUserId", device.userId},
            {"isMeetingRoomDevice", device.isRoomDevice},
            {"isSoftEndpoint", !device.isRoomDevice}};
}

void addDeviceRoutes(Router& router, State& state)
{
    // The listener is stored in the same State that it refers to, so the reference lives as long
    // as it does.
    state.onSignedIn.push_back([&state](Session& session) { registerDevice(state, session); });

    const std::string devices = "/api/quivvel/devicemgr/{version}/device";
    router.add("get", devices + "/search", listEquipment);
    router.add("post", devices, showDevices);
    router.add("put", devices + "/{device}/name", renameDevice);
    router.add("put", devices + "/{device}/guestname", renameDevice);
    router.add("put", devices + "/{device}/extension", setExtension);
    router.add("post", devices + "/{device}/zak", hostToken);
    // A path ending in "/search" fits this pattern as well; its own route is added further up.
    router.add("get", devices + "/{device}", showDevice);
}
