#pragma once

#include <array>
#include <bitset>
#include <cstdint>
#include <map>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <vector>

/// The agent's picture of a conference, as plain values. Times are milliseconds since 1970.
/// What is marked "carried" belongs to whoever fills a whole record: the agent copies it and never looks at it.
namespace CC_AGENT {

enum Role : int { NO_ROLE = -1, HOST = 0, COHOST = 1, PARTICIPANT = 2, UNSET = 3 };
/// Whom a set of the local user's rights is about.
enum EPPermissionsApplyTo : int { APPLY_LOCAL = 0, APPLY_HOST = 1, APPLY_COHOST = 2, APPLY_PARTICIPANT = 3 };
enum AuthType : int { ROLE_AuthType = 0, EP_AuthType = 1 };
enum RecordStatus : int { RECORD_START = 0, RECORD_STOP = 1 };
enum ShareType : int { SHARE_SCREEN = 0, SHARE_WINDOW = 1, SHARE_STOP = 2 };
enum ChatType : int {};

/// The commands that do something here. The table of rights knows further numbers.
enum Command : int {
    NO_COMMAND = 0,
    // About an endpoint
    CMD_RENAME = 1,
    CMD_SET_AVATAR = 2,
    CMD_MAKE_HOST = 8,
    CMD_MAKE_COHOST = 9,
    CMD_REVOKE_ROLE = 10,
    CMD_RECLAIM_HOST = 11,
    CMD_REMOVE = 12,
    CMD_MOVE_TO = 13,
    CMD_RAISE_HAND = 14,
    CMD_JOIN_AUDIO = 1301,
    CMD_MUTE_AUDIO = 1302,
    CMD_AUTO_ADJUST_MIC = 1303,
    CMD_AUTO_JOIN_AUDIO = 1304,
    CMD_SELECT_MIC = 1305,
    CMD_SELECT_SPEAKER = 1306,
    CMD_MIC_VOLUME = 1307,
    CMD_SPEAKER_VOLUME = 1308,
    CMD_SWITCH_MIC = 1309,
    CMD_SWITCH_SPEAKER = 1310,
    CMD_MUTE_VIDEO = 1402,
    CMD_VIDEO_OPTION = 1403,
    CMD_HD_VIDEO = 1404,
    CMD_HARDWARE_ENCODE = 1405,
    CMD_SELECT_CAMERA = 1406,
    CMD_SWITCH_CAMERA = 1407,
    // About the conference
    CMD_LOCK = 100,
    CMD_WAITING_ROOM = 101,
    CMD_JOIN_BEFORE_HOST = 104,
    CMD_EXTEND = 107,
    CMD_END = 110,
    CMD_MUTE_ALL = 400,
    CMD_MUTE_ON_ENTRY = 402,
    CMD_ALLOW_UNMUTE = 403,
    CMD_CHIME = 404,
    CMD_ALLOW_VIDEO = 500,
    CMD_ALLOW_RECORDING = 701,
    CMD_RECORD = 704,
    CMD_LIVE_STREAM = 901
};

/// The bits of EPStatus::changeMask.
enum Change { CHANGED_IDS = 0, CHANGED_AUDIO = 1, CHANGED_VIDEO = 2, CHANGED_ROLE = 3, CHANGED_NAME = 4 };

struct Microphone
{
    std::string name;
    bool selected = false;
    std::string id;
    int volume = 0;
};
using Speaker = Microphone;

struct Camera
{
    std::string name;
    bool selected = false;
    std::string id;
};

/// Carried.
struct NetworkStatus
{
    std::string label;
    std::array<int, 3> counts{};
    std::array<float, 3> rates{};
};

/// Devices are known of the local endpoint alone.
struct AudioStatus
{
    std::vector<Microphone> microphones;
    std::vector<Speaker> speakers;
    bool muted = true;
    // Carried
    NetworkStatus network1;
    NetworkStatus network2;
    std::bitset<3> extraFlags;
};

struct VideoStatus
{
    std::vector<Camera> cameras;
    bool muted = false;
    // Carried
    NetworkStatus network1;
    NetworkStatus network2;
    std::bitset<4> extraFlags;
};

struct ShareStatus
{
    bool sharing = false;
    // Carried
    NetworkStatus network1;
    NetworkStatus network2;
    ShareType shareType = SHARE_SCREEN;
    std::int64_t shareHandle = 0;
};

// A conference's layout; carried. No platform here lets the agent set one.

struct LayoutDisplayObject
{
    std::string id;
    std::string name;
    int type = 0;
    std::array<std::string, 2> extraTexts;
    std::map<std::string, std::string> attributes;
};

struct Window
{
    std::string windowId;
    int order = 0;
    int top = 0;
    int bottom = 0;
    int left = 0;
    int right = 0;
};

struct WindowGroup
{
    std::string windowGroupId;
    std::array<int, 5> extraValues{};
    std::vector<Window> windows;
    std::vector<LayoutDisplayObject> displayList;
};

struct Screen
{
    std::string screenId;
    std::string conferenceId;
    std::string layout;
    int width = 0;
    int height = 0;
    int grid = 0;
    std::vector<WindowGroup> windowGroups;
    std::vector<LayoutDisplayObject> applyTo;
    std::bitset<2> extraFlags;
};

/// A participant or a room device.
struct EPStatus
{
    std::string confId;
    std::string epId; ///< the server's device id; the engine's id until that is known
    std::int64_t joinTime = 0;
    std::string externalId; ///< the engine's user id, the server's "externalGuid"
    std::string userId;     ///< the account, which several endpoints may share
    std::string deviceName;
    std::string displayName;
    std::string avatar;
    CC_AGENT::AudioStatus AudioStatus;
    CC_AGENT::VideoStatus VideoStatus;
    CC_AGENT::ShareStatus ShareStatus;
    Role role = UNSET;
    bool connected = false;
    bool handUp = false;
    RecordStatus recordStatus = RECORD_START;
    std::int64_t activeTime = 0; ///< when it last became the active speaker
    std::bitset<32> changeMask;  ///< on reported copies: what changed; all bits for a new endpoint
    // Carried
    CC_AGENT::Screen Screen;
    std::map<std::string, std::string> attributes;
    std::array<std::string, 2> extraTexts;
    std::int64_t extraTime = 0;
    int extraValue = 0;
    std::bitset<3> extraFlags;
};

struct Auth
{
    AuthType type = ROLE_AuthType;
    std::string value; ///< "HOST", "COHOST" or "PARTICIPANT", or an endpoint id
};

struct ConfShareStatus
{
    bool sharing = false;
    bool shareOption = false;              ///< of the engine's feature settings
    std::vector<std::string> sharingEpIds; ///< in the order in which they began
};

/// Of a roll call; carried.
struct RollStatus
{
    bool running = false;
    std::int64_t startTime = 0;
    std::string extraText;
};

/// Carried.
struct CheckinStatus
{
    bool running = false;
    std::int64_t startTime = 0;
    std::int64_t endTime = 0;
};

struct ConfOptions
{
    std::string confId;
    bool locked = false;
    bool waitingRoomOnEntry = false;
    bool joinBeforeHost = false;
    std::vector<Auth> renameAuthList;
    CC_AGENT::ConfShareStatus ConfShareStatus;
    bool muteOnEntry = false;
    // Carried
    CC_AGENT::Screen Screen;
    CC_AGENT::RollStatus RollStatus;
    CC_AGENT::CheckinStatus CheckinStatus;
    std::array<std::vector<Auth>, 6> authLists;
    std::array<int, 3> optionValues{};
    std::bitset<7> optionFlags;
};

struct LiveStatus
{
    std::string streamingKey;
    std::string streamingUrl;
    std::string broadcastUrl;
};

struct ConfPermissions
{
    std::string confId;
    std::bitset<22> flags;
};

struct EPPermissions
{
    enum Flag { RENAME = 0, SHARE = 2, LOCAL_RECORDING = 11, UNMUTE_AUDIO = 16, UNMUTE_VIDEO = 24 };

    EPPermissionsApplyTo applyTo = APPLY_LOCAL;
    std::bitset<29> flags;
};

/// What the local user may do. A flag grants the commands that the table of rights maps to its bit.
struct Permissions
{
    explicit Permissions(const std::string& confId = {}) { conference.confId = confId; }

    ConfPermissions conference;
    std::array<EPPermissions, 4> participant{
        {{APPLY_LOCAL, {}}, {APPLY_HOST, {}}, {APPLY_COHOST, {}}, {APPLY_PARTICIPANT, {}}}};
};

struct AgentInitData
{
    std::string confId;
    std::string tenantId;
    std::string userId;
    std::string serialNumber;
    std::string deviceId;
    std::string token; ///< never logged
    bool isMeetingRoomDevice = false;
};

inline bool isAudioMute(const EPStatus& endpoint)
{
    return endpoint.AudioStatus.muted;
}

inline bool isVideoMute(const EPStatus& endpoint)
{
    return endpoint.VideoStatus.muted;
}

/// The text for an SDK result number.
std::string getErrorString(int code);

/// Reads one of the server's endpoint objects.
void from_json(const nlohmann::json& object, EPStatus& endpoint);

/// The first with this id in the engine; when there is none, one is appended.
EPStatus& findEpByAvUseridInCCEpList(std::vector<EPStatus>& endpoints, const std::string& avUserId);

} // namespace CC_AGENT
