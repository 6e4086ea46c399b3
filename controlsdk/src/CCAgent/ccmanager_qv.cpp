/*
 * Carries out commands on the conference, its endpoints and the local devices. A typical method
 * checks the command's right with granted, picks the operation and passes it to the engine, or
 * sends a message to the core or the server. Commands on another endpoint go through withTarget,
 * which also finds the endpoint in the store. Results are the engine's own or one of the
 * interface's codes. Of the store, these methods change just the selected audio devices and the
 * volumes, after the engine has returned 0; the two switch guards are state of their own.
 */
#include "ccmanager_qv.h"

#include "avsdkwrapper_qv.h"
#include "confsdk_names.h"
#include "featuresetting.h"
#include "qorjson.h"
#include "qorlogger.h"

using namespace CC_AGENT;
using namespace Qor;
using namespace QORCLOUD;

namespace {

/// Each command with its bit: in a participant mask first, then in the conference mask. Others are never granted.
constexpr std::pair<int, int> cmd_mapping_perm[] = {
    {1, 0},     {2, 1},     {5, 2},     {7, 3},     {8, 4},     {9, 5},     {10, 6},    {11, 7},
    {12, 8},    {13, 9},    {14, 10},   {17, 14},   {1301, 15}, {1302, 16}, {1303, 17}, {1304, 18},
    {1305, 19}, {1309, 19}, {1306, 20}, {1310, 20}, {1307, 21}, {1308, 22}, {1401, 23}, {1402, 24},
    {1403, 25}, {1404, 26}, {1405, 27}, {1406, 28}, {1407, 28},

    {100, 0},   {101, 1},   {104, 2},   {105, 3},   {107, 4},   {108, 5},   {109, 6},   {110, 7},
    {200, 8},   {201, 9},   {202, 10},  {300, 11},  {400, 12},  {402, 13},  {403, 16},  {404, 14},
    {405, 15},  {500, 17},  {601, 18},  {701, 19},  {704, 20},  {901, 21}};

// Command 5 has bit 2, so a mask of 4 grants it: 4 >> 2 & 1 is 1. Command 104 has bit 2 as well,
// but in the conference mask, so the caller must pass the mask that belongs to the command. A
// command without an entry is refused whatever the mask.
bool granted(long long mask, Command command)
{
    for (const auto& [known, bit] : cmd_mapping_perm) {
        if (known == command && (mask >> bit & 1) != 0) {
            return true;
        }
    }
    QOR_ERROR("No permission to do this command: {}", int(command));
    return false;
}

// The caller chooses the result, since the methods answer an unknown command differently, from
// DONE to UNKNOWN_COMMAND.
int unknown(Command command, int result)
{
    QOR_ERROR("Unknown command: {}", int(command));
    return result;
}

/// Calls the engine at once, whichever route the wrapper gives the operation.
template<typename Operation, typename... Arguments>
int atOnce(ConfContext& context, Operation operation, const Arguments&... arguments)
{
    // Without a wrapper the answer is the one callEngine gives without an engine.
    const auto wrapper = context.engineWrapper();
    return wrapper ? wrapper->syncForward(operation, arguments...) : CCManagerInterface::UNKNOWN_COMMAND;
}

/// The same for the UI thread.
template<typename Operation, typename... Arguments>
int queued(ConfContext& context, Operation operation, const Arguments&... arguments)
{
    const auto wrapper = context.engineWrapper();
    return wrapper ? wrapper->asyncForward(operation, arguments...) : CCManagerInterface::UNKNOWN_COMMAND;
}

} // namespace

// The conference

int CCManagerQVImpl::setBoolConfOption(Command command, Id confId, bool value)
{
    if (!granted(getConfPermission(confId), command)) {
        return NO_RIGHT;
    }
    switch (command) {
    case CMD_LOCK:
        return callEngine(&AVSDK::lockMeeting, value);
    case CMD_WAITING_ROOM:
        return callEngine(&AVSDK::enableWaitingRoomWhenJoinMeeting, value);
    // Accepted without any call to the engine.
    case CMD_JOIN_BEFORE_HOST:
    case CMD_CHIME:
        return DONE;
    case CMD_MUTE_ALL:
        // The two operations take different parameters, so they can't share one conditional
        // pointer as the pairs below do.
        return value ? callEngine(&AVSDK::muteAudioAll, true) : callEngine(&AVSDK::unmuteAudioAll);
    case CMD_MUTE_ON_ENTRY:
        return callEngine(&AVSDK::muteAudioOnEntry, value);
    case CMD_RECORD:
        // Goes through the record method, which asks for the same right again and sends the
        // command.
        return setRecordStatusConfOption(command, confId, value ? RECORD_START : RECORD_STOP, {});
    default:
        return unknown(command, DONE);
    }
}

int CCManagerQVImpl::setAuthListConfOption(Command command, Id confId, const std::vector<Auth>& list)
{
    if (!granted(getConfPermission(confId), command)) {
        return NO_RIGHT;
    }
    // Branches off first because its list names endpoints, while the two commands below want a
    // role.
    if (command == CMD_ALLOW_RECORDING) {
        return allowRecording(list);
    }
    if (command != CMD_ALLOW_UNMUTE && command != CMD_ALLOW_VIDEO) {
        return unknown(command, NOT_SUPPORTED);
    }
    // The list serves as a switch: an empty one forbids, one that starts with a role allows. The
    // entries after the first are not looked at.
    if (!list.empty() && list.front().type != ROLE_AuthType) {
        QOR_ERROR("invalid auth type. command {} need ROLE_AuthType", int(command));
        return NO_ENGINE_CALL;
    }
    const auto allow =
        command == CMD_ALLOW_UNMUTE ? &AVSDK::AllowParticipantsToUnmuteSelf : &AVSDK::AllowParticipantsToStartVideo;
    return atOnce(m_context, allow, !list.empty());
}

int CCManagerQVImpl::allowRecording(const std::vector<Auth>& list)
{
    // Stays NOT_SUPPORTED unless an entry names an endpoint in the conference; otherwise the last
    // call's result is returned. For a role, a known endpoint and an absent one, in that order,
    // that is the result for the known endpoint.
    int result = NOT_SUPPORTED;
    for (const auto& entry : list) {
        if (const auto user = entry.type == EP_AuthType ? getAvUserid(entry.value) : std::string(); !user.empty()) {
            result = atOnce(m_context, &AVSDK::AllowLocalRecording, user);
        }
    }
    return result;
}

int CCManagerQVImpl::setRecordStatusConfOption(Command command, Id confId, RecordStatus status,
                                               const std::map<std::string, std::string>&)
{
    if (!granted(getConfPermission(confId), command)) {
        return NO_RIGHT;
    }
    // Any status but RECORD_START is sent as false. DONE means the command was handed over; no
    // answer is looked at.
    m_context.sendCommand(CONF::PRERECORD, Json::dump({{"confid", confId}, {"record", status == RECORD_START}}));
    return DONE;
}

int CCManagerQVImpl::setLiveStatusConfOption(Command, Id confId, LiveStatus live)
{
    // The right is that of CMD_LIVE_STREAM whatever command was passed.
    if (!granted(getConfPermission(confId), CMD_LIVE_STREAM)) {
        return NO_RIGHT;
    }
    return callEngine(&AVSDK::startLiveStreamWithSteamingURL, live.streamingUrl, live.streamingKey, live.broadcastUrl);
}

int CCManagerQVImpl::setBoolConfAction(Command command, Id confId, bool)
{
    // Commands other than CMD_END are answered before any right is asked, as nothing is done for
    // them.
    if (command != CMD_END) {
        return command == CMD_EXTEND || command == CMD_MAKE_HOST ? NOT_SUPPORTED : DONE;
    }
    if (!granted(getConfPermission(confId), command)) {
        return NO_RIGHT;
    }
    m_context.sendCommand(CONF::ENDCONF, "{}");
    return DONE;
}

// An endpoint

int CCManagerQVImpl::withTarget(Command command, Id epId, const std::function<int(const EPStatus&)>& action)
{
    // The right comes first, then the endpoint must be in the store. The action gets a copy and
    // runs without the store's mutex, so it may query the store. Callers name the endpoint by
    // epId, while most engine calls need the externalId found here.
    if (!granted(getEPPermission(epId), command)) {
        return NO_RIGHT;
    }
    const auto target = getEPStatusByEpId(epId);
    if (!target) {
        QOR_ERROR("user is not found. id:{}", epId);
        return NO_SUCH_ENDPOINT;
    }
    return action(*target);
}

int CCManagerQVImpl::setStringEPCCStatus(Command command, Id, Id epId, const std::string& value)
{
    return withTarget(command, epId, [&](const EPStatus& target) -> int {
        if (command == CMD_RENAME) {
            // Queued for the UI thread, unlike the calls that go through callEngine.
            return queued(m_context, &AVSDK::changeUserName, target.externalId, value, false);
        }
        return command == CMD_SET_AVATAR ? NOT_SUPPORTED : DONE;
    });
}

int CCManagerQVImpl::setRoleEPCCStatus(Command command, Id, Id epId, Role)
{
    // The command alone decides; the role passed in is not used.
    return withTarget(command, epId, [this, command](const EPStatus& target) {
        switch (command) {
        case CMD_MAKE_HOST:
            return callEngine(&AVSDK::setHost, target.externalId);
        case CMD_MAKE_COHOST:
            return callEngine(&AVSDK::setCohost, target.externalId);
        case CMD_REVOKE_ROLE:
            return revokeRole(target);
        case CMD_RECLAIM_HOST:
            // Takes no target, yet the endpoint passed in must still exist and the right be there.
            return callEngine(&AVSDK::reclaimHost);
        default:
            return unknown(command, NO_ENGINE_CALL);
        }
    });
}

int CCManagerQVImpl::revokeRole(const EPStatus& target)
{
    // A co-host loses the role through the engine. For a host the server gets a message instead,
    // which names this device and not the target. NO_ENGINE_CALL is returned after that message
    // and also for a plain participant, for whom nothing is sent.
    if (target.role == COHOST) {
        return callEngine(&AVSDK::unSetCohost, target.externalId);
    }
    if (target.role == HOST) {
        const auto own = initData();
        m_context.sendToServer(CONF::RECLAIMHOST,
                               Json::dump({{"confid", own.confId}, {"externalDeviceId", own.deviceId}}));
    }
    return NO_ENGINE_CALL;
}

int CCManagerQVImpl::setBoolEPCCAction(Command command, Id, Id epId, bool)
{
    return withTarget(command, epId, [this, command](const EPStatus& target) -> int {
        if (command != CMD_REMOVE) {
            return unknown(command, DONE);
        }
        // The conference is the running one from the store, not the one passed in, and
        // externalDeviceId carries the target's epId rather than its externalId.
        m_context.sendToServer(CONF::DISCONNECTPARTICIPANT,
                               Json::dump({{"confid", initData().confId}, {"externalDeviceId", target.epId}}));
        return DONE;
    });
}

int CCManagerQVImpl::setMoveToEPCCAction(Command command, Id, Id epId, const std::string& destination)
{
    return withTarget(command, epId, [&](const EPStatus& target) {
        // The destination is checked here because the choice below takes whatever isn't "waitroom"
        // for an admission. "lobby", for example, ends here and admits nobody.
        if (command != CMD_MOVE_TO || (destination != "waitroom" && destination != "conference")) {
            return unknown(command, NOT_SUPPORTED);
        }
        return queued(m_context, destination == "waitroom" ? &AVSDK::putInWaitingRoom : &AVSDK::admitToMeeting,
                      target.externalId);
    });
}

// The local participant

int CCManagerQVImpl::setBoolEPLocalStatus(Command command, Id, bool)
{
    if (!granted(localPermission(), command)) {
        return NO_RIGHT;
    }
    return command == CMD_RAISE_HAND ? queued(m_context, &AVSDK::RaiseHand) : NOT_SUPPORTED;
}

int CCManagerQVImpl::setLocalRecordStatus(Command command, Id, Id epId, RecordStatus status, const std::string& path)
{
    if (!granted(getEPPermission(epId), command)) {
        return NO_RIGHT;
    }
    // Any status but RECORD_START stops the recording; the path matters just for the start.
    return status == RECORD_START ? callEngine(&AVSDK::startLocalRecording, path)
                                  : callEngine(&AVSDK::stopLocalRecording);
}

int CCManagerQVImpl::setShareEPLocalStatus(Command command, Id, ShareType type, long long source)
{
    // Comes before the right is asked, so a running share can be ended even after the right to
    // share was withdrawn.
    if (type == SHARE_STOP) {
        return callEngine(&AVSDK::StopShare);
    }
    if (!granted(localPermission(), command)) {
        return NO_RIGHT;
    }
    if (type == SHARE_SCREEN) {
        // The source is read according to the type: a monitor's number that fits an int here, a
        // window handle carried as an integer below.
        return callEngine(&AVSDK::startMonitorShare, int(source));
    }
    if (type == SHARE_WINDOW) {
        return callEngine(&AVSDK::startAppShare, reinterpret_cast<void*>(source));
    }
    QOR_ERROR("Unknown share type: {}", int(type));
    return UNKNOWN_COMMAND;
}

// Sound and picture

int CCManagerQVImpl::setBoolEPAudioStatus(Command command, Id, Id epId, bool value)
{
    // Branches off before the check because the rules differ: switching off the own microphone
    // needs no right, and for others withTarget does the asking.
    if (command == CMD_MUTE_AUDIO) {
        return isLocal(epId) ? handleLocalAudio(value) : handleRemoteAudio(epId, value);
    }
    if (!granted(getEPPermission(epId), command)) {
        return NO_RIGHT;
    }
    switch (command) {
    case CMD_JOIN_AUDIO:
        return NOT_SUPPORTED;
    case CMD_AUTO_ADJUST_MIC:
        // From here on the endpoint has served for the right alone; the setting is made in the
        // local engine.
        return callEngine(&AVSDK::enableAutoAdjustMic, value);
    case CMD_AUTO_JOIN_AUDIO:
        return callEngine(&AVSDK::enableAutoJoinAudio, value);
    default:
        return unknown(command, NO_ENGINE_CALL);
    }
}

int CCManagerQVImpl::setBoolEPVideoStatus(Command command, Id, Id epId, bool value)
{
    // A missing right is answered with NOT_SUPPORTED here, where the audio method returns
    // NO_RIGHT.
    if (!granted(getEPPermission(epId), command)) {
        return NOT_SUPPORTED;
    }
    switch (command) {
    case CMD_MUTE_VIDEO:
        // The remote route asks for the right once more in withTarget, which it needs anyway to
        // find the externalId.
        return isLocal(epId) ? handleLocalVideo(value) : handleRemoteVideo(epId, value);
    case CMD_VIDEO_OPTION:
        // When there is no such interface, the case ends in UNKNOWN_COMMAND.
        if (const auto features = MeetingFeatureSettingInterface::of(m_context.engine())) {
            return features->setVideoOption(value);
        }
        return UNKNOWN_COMMAND;
    case CMD_HD_VIDEO:
        return callEngine(&AVSDK::enableHDVideo, value);
    case CMD_HARDWARE_ENCODE:
        return callEngine(&AVSDK::enableHardwareEncode, value);
    default:
        return unknown(command, UNKNOWN_COMMAND);
    }
}

int CCManagerQVImpl::handleRemoteAudio(Id epId, bool mute)
{
    return withTarget(CMD_MUTE_AUDIO, epId, [this, mute](const EPStatus& target) {
        // Muting takes one argument more than unmuting, so these are two calls; the video pair
        // below has matching parameters and needs one.
        return mute ? callEngine(&AVSDK::muteAudio, target.externalId, true)
                    : callEngine(&AVSDK::unmuteAudio, target.externalId);
    });
}

int CCManagerQVImpl::handleRemoteVideo(Id epId, bool mute)
{
    return withTarget(CMD_MUTE_VIDEO, epId, [this, mute](const EPStatus& target) {
        return callEngine(mute ? &AVSDK::stopAttendeeVideo : &AVSDK::startAttendeeVideo, target.externalId);
    });
}

// Lets one switch through and then closes for 500 ms. After a pass at 1000 ms, a call at 1300
// fails without extending the wait, and one at 1500 passes again. The steady clock keeps changes
// of the system time out of this.
bool CCManagerQVImpl::SwitchGuard::begin()
{
    const auto now = std::chrono::steady_clock::now();
    const std::lock_guard lock(m_mutex);
    if (now < m_closedUntil) {
        return false;
    }
    m_closedUntil = now + std::chrono::milliseconds(500);
    return true;
}

// Switching off needs no right and is never dropped: a switch that still waits for the UI thread may turn it on.
int CCManagerQVImpl::handleLocalAudio(bool mute)
{
    // Asked for both directions, so muting closes the guard too and an unmute within the next 500
    // ms is dropped with DONE.
    const bool settled = m_microphoneGuard.begin();
    if (!settled && !mute) {
        QOR_ERROR("you click button so quickly. so return directly.");
        return DONE;
    }
    // The engine's state counts just when the guard was open. After an unmute at 0 ms that is
    // still queued, a mute at 200 ms would find the engine muted and be skipped, and the
    // microphone would then go on.
    if (settled && callEngine(&AVSDK::isAudioMuted) == int(mute)) {
        QOR_ERROR("The microphone's status is the same with what you want to set. {}", mute);
        return DONE;
    }
    // Asked after the comparison, so unmuting a microphone that is already on returns DONE even
    // without the right.
    if (!mute && !granted(localPermission(), CMD_MUTE_AUDIO)) {
        return NO_RIGHT;
    }
    return callEngine(mute ? &AVSDK::muteAudioLocal : &AVSDK::unmuteAudioLocal);
}

int CCManagerQVImpl::handleLocalVideo(bool mute)
{
    const bool settled = m_cameraGuard.begin();
    if (!settled && !mute) {
        QOR_ERROR("you click button so quickly. so return directly.");
        return DONE;
    }
    // The engine reports the picture as on, the opposite of mute. Muting a camera that is off
    // compares 0 with int(!true), also 0, and ends here. The right was already asked by
    // setBoolEPVideoStatus.
    if (settled && callEngine(&AVSDK::isVideoOn) == int(!mute)) {
        QOR_ERROR("The camera's status is the same with what you want to set. {}", mute);
        return DONE;
    }
    return callEngine(mute ? &AVSDK::muteVideo : &AVSDK::unmuteVideo);
}

// The local devices

bool CCManagerQVImpl::hasLocalDevices(Id epId)
{
    // An empty id stands for this device.
    const bool local = epId.empty() || isLocal(epId);
    if (!local) {
        QOR_ERROR("you can only set local device status. targetId-{}", epId);
    }
    return local;
}

int CCManagerQVImpl::selectAudioDevice(bool microphone, std::string deviceId)
{
    // Both strings are this method's own, so whatever the engine writes into them doesn't reach
    // the caller, who still needs the device id for the store.
    std::string name = "none";
    return callEngine(microphone ? &AVSDK::selectMic : &AVSDK::selectSpeaker, deviceId, name);
}

int CCManagerQVImpl::setBoolEPAudioDeviceStatus(Command command, Id, Id epId, Id deviceId, bool)
{
    // An empty id has no endpoint to look up, so the local rights are used for it.
    if (!granted(epId.empty() ? localPermission() : getEPPermission(epId), command)) {
        return NO_RIGHT;
    }
    if (!hasLocalDevices(epId)) {
        return NOT_SUPPORTED;
    }
    if (command != CMD_SELECT_MIC && command != CMD_SELECT_SPEAKER) {
        return unknown(command, NO_ENGINE_CALL);
    }
    const bool microphone = command == CMD_SELECT_MIC;
    const int result = selectAudioDevice(microphone, deviceId);
    // The store follows just when the engine took the device, so it doesn't show a choice that
    // failed. The edit's report is dropped and no listener is told here.
    if (result == 0) {
        editLocal(
            [&](auto& local) { return microphone ? local.selectMicrophone(deviceId) : local.selectSpeaker(deviceId); });
    }
    return result;
}

int CCManagerQVImpl::switchBoolEPAudioDeviceStatus(Command command, Id, Id epId, Id deviceId, bool)
{
    // Unlike the select command above, switching asks for no right and leaves the store as it is.
    if (!hasLocalDevices(epId)) {
        return NOT_SUPPORTED;
    }
    if (command != CMD_SWITCH_MIC && command != CMD_SWITCH_SPEAKER) {
        return unknown(command, UNKNOWN_COMMAND);
    }
    return selectAudioDevice(command == CMD_SWITCH_MIC, deviceId);
}

int CCManagerQVImpl::setIntEPAudioDeviceStatus(Command command, Id, Id epId, Id, int value)
{
    if (!hasLocalDevices(epId)) {
        return NOT_SUPPORTED;
    }
    if (command != CMD_MIC_VOLUME && command != CMD_SPEAKER_VOLUME) {
        return unknown(command, UNKNOWN_COMMAND);
    }
    const bool microphone = command == CMD_MIC_VOLUME;
    // One variable serves both calls, so the store gets the value as the engine call leaves it.
    auto volume = float(value);
    const int result = callEngine(microphone ? &AVSDK::setMicVol : &AVSDK::setSpeakerVol, volume);
    if (result == 0) {
        editLocal(
            [&](auto& local) { return microphone ? local.setMicrophoneVol(volume) : local.setSpeakerVol(volume); });
    }
    return result;
}

// Shared by the select and the switch method; each passes the single command it accepts, and any
// other is logged and answered with UNKNOWN_COMMAND.
int CCManagerQVImpl::selectCamera(Command command, Command expected, Id epId, std::string deviceId)
{
    if (!hasLocalDevices(epId)) {
        return NOT_SUPPORTED;
    }
    return command == expected ? callEngine(&AVSDK::selectCamera, deviceId) : unknown(command, UNKNOWN_COMMAND);
}

int CCManagerQVImpl::setBoolEPVideoDeviceStatus(Command command, Id, Id epId, Id deviceId, bool)
{
    // The right is asked here because selectCamera doesn't ask for it.
    if (!granted(epId.empty() ? localPermission() : getEPPermission(epId), command)) {
        return NOT_SUPPORTED;
    }
    return selectCamera(command, CMD_SELECT_CAMERA, epId, deviceId);
}

int CCManagerQVImpl::switchBoolEPVideoDeviceStatus(Command command, Id, Id epId, Id deviceId, bool)
{
    // Goes straight on without asking for a right, as with switching audio devices.
    return selectCamera(command, CMD_SWITCH_CAMERA, epId, deviceId);
}
