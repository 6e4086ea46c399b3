/*
 * Keeps the main thread's picture of the meeting and turns changes in it into reports. The session
 * hands over a whole room state; onRoom puts it in place of the old one, and the compare methods
 * work out from the two what the delegates are to be told. Requests go the other way: what
 * concerns the local user becomes a change sent with set, what concerns others passes the checks
 * in control. The room is guarded by m_mutex, which is never held while a delegate is called,
 * since a delegate may ask for the room again.
 */
#include "sdkmeeting.h"

#include <algorithm>

using nlohmann::json;

namespace {

// IDs of those in people who aren't in from, in the order of people. With {5, 7} and {7, 9} this
// gives {5}; swapping the arguments gives {9}, so one function finds both who left and who joined.
std::vector<std::uint32_t> missing(const std::vector<MeetingSdkUserInfo>& people,
                                   const std::vector<MeetingSdkUserInfo>& from)
{
    std::vector<std::uint32_t> ids;
    for (const MeetingSdkUserInfo& user : people) {
        if (!MeetingState::find(from, user.userID)) {
            ids.push_back(user.userID);
        }
    }
    return ids;
}

} // namespace

SdkMeeting::SdkMeeting(MainQueue& queue, SdkSettings& settings, MeetingSdkMeetingUIController& uiController,
                       MeetingSdkMeetingConfiguration& configuration)
    : m_queue(queue)
    , m_settings(settings)
    , m_uiController(uiController)
    , m_configuration(configuration)
    , m_session(queue, *this)
{
}

// A copy, so the caller can read it without the lock while the next state replaces the member.
MeetingState SdkMeeting::room() const
{
    const std::lock_guard lock(m_mutex);
    return m_room;
}

void SdkMeeting::forget()
{
    const std::lock_guard lock(m_mutex);
    m_room = MeetingState();
}

// ---- Joining and leaving ----

MeetingSdkError SdkMeeting::joinMeeting(const MeetingSdkJoinMeetingElements& elements)
{
    // Set before the session is asked, so that the number is there when the first status is
    // reported. A refused join puts the old one back: in meeting 111, a join of 222 gives
    // MeetingSdkError_InMeeting and the number is 111 again.
    const std::int64_t before = m_number.exchange(elements.meetingNumber);
    const MeetingSdkError result = m_session.join({elements, m_settings.isMuteMicWhenJoinMeetingOn()});
    if (result != MeetingSdkError_Success) {
        m_number = before;
    }
    return result;
}

MeetingSdkError SdkMeeting::leaveMeetingWithCmd(MeetingSdkLeaveMeetingCmd cmd)
{
    return m_session.leave(cmd == MeetingSdkLeaveMeetingCmd_End);
}

MeetingSdkError SdkMeeting::leaveBreakoutRoom()
{
    return m_session.call("meeting.leaveBreakout");
}

// ---- Participants ----

std::optional<MeetingSdkUserInfo> SdkMeeting::getMyself() const
{
    const std::lock_guard lock(m_mutex);
    // The pointer goes into m_room and holds only under the lock, so a copy is what leaves here.
    const MeetingSdkUserInfo* user = m_room.find(m_room.self);
    return user ? std::make_optional(*user) : std::nullopt;
}

std::optional<MeetingSdkUserInfo> SdkMeeting::getUserByUserID(std::uint32_t userID) const
{
    const std::lock_guard lock(m_mutex);
    const MeetingSdkUserInfo* user = m_room.find(userID);
    return user ? std::make_optional(*user) : std::nullopt;
}

std::vector<std::uint32_t> SdkMeeting::getParticipantsList() const
{
    // Nobody is in the empty list, so everybody is missing from it.
    return missing(room().people, {});
}

MeetingSdkError SdkMeeting::actionMeetingWithCmd(MeetingSdkActionMeetingCmd cmd, std::uint32_t userID, bool)
{
    struct Action
    {
        json own; // for the local user
        const char* others;
    };
    // An empty own marks commands for the whole meeting, which go through control whatever the
    // user ID. The names in others are sent to the service as the action.
    static const std::map<MeetingSdkActionMeetingCmd, Action> ACTIONS = {
        {MeetingSdkActionMeetingCmd_MuteVideo, {{{"camera", false}}, "stopVideo"}},
        {MeetingSdkActionMeetingCmd_UnMuteVideo, {{{"camera", true}}, "askVideo"}},
        {MeetingSdkActionMeetingCmd_MuteAudio, {{{"microphone", "muted"}}, "mute"}},
        {MeetingSdkActionMeetingCmd_UnMuteAudio, {{{"microphone", "on"}}, "askUnmute"}},
        {MeetingSdkActionMeetingCmd_MuteAll, {{}, "muteAll"}},
        {MeetingSdkActionMeetingCmd_UnMuteAll, {{}, "unmuteAll"}},
    };
    const auto action = ACTIONS.find(cmd);
    if (action == ACTIONS.end()) {
        return MeetingSdkError_InvalidParameter;
    }
    // User 0 means the local user where there is an own change. If the local user is 3, MuteAudio
    // for 0 or 3 sets the microphone to muted, and for 7 it goes to control as mute; MuteAll with
    // 0 goes to control as well.
    const bool isOwn = !action->second.own.empty() && (userID == 0 || userID == room().self);
    return isOwn ? m_session.set(action->second.own) : control(action->second.others, userID);
}

MeetingSdkError SdkMeeting::control(const char* action, std::uint32_t userID, const std::string& name)
{
    const MeetingState room = this->room();
    const MeetingSdkUserInfo* self = room.find(room.self);
    if (!self) {
        return MeetingSdkError_NotInMeeting;
    }
    // 0 stands for nobody in particular, as with lock. The waiting room counts too, or admit could
    // find nobody.
    if (userID != 0 && !room.find(userID) && !MeetingState::find(room.waiting, userID)) {
        return MeetingSdkError_UnknownUser;
    }
    if (self->userRole != MeetingSdkUserRole_Host && self->userRole != MeetingSdkUserRole_CoHost) {
        return MeetingSdkError_NoPermission;
    }
    // The checks above use the last room known, so the session still answers
    // MeetingSdkError_NoConnection while it is returning to the meeting.
    return m_session.call("meeting.control", {{"action", action}, {"user", userID}, {"name", name}});
}

MeetingSdkError SdkMeeting::makeHost(std::uint32_t userID)
{
    return control("makeHost", userID);
}

MeetingSdkError SdkMeeting::assignCoHost(std::uint32_t userID)
{
    return control("makeCoHost", userID);
}

MeetingSdkError SdkMeeting::revokeCoHost(std::uint32_t userID)
{
    return control("dropCoHost", userID);
}

MeetingSdkError SdkMeeting::changeUserName(std::uint32_t userID, const std::string& newName)
{
    // One's own name needs no host's role, and set keeps it for a return to the meeting.
    return userID == room().self ? m_session.set({{"name", newName}}) : control("rename", userID, newName);
}

MeetingSdkError SdkMeeting::expelUser(std::uint32_t userID)
{
    return control("remove", userID);
}

MeetingSdkError SdkMeeting::admit(std::uint32_t userID)
{
    return control("admit", userID);
}

void SdkMeeting::setTalking(bool talking)
{
    m_session.set({{"talking", talking}});
}

MeetingSdkError SdkMeeting::startShare()
{
    // Success only means that the change was taken here; a refusal by the service arrives later in
    // onShareRefused.
    return m_session.set({{"sharing", true}});
}

MeetingSdkError SdkMeeting::stopShare()
{
    return m_session.set({{"sharing", false}});
}

MeetingSdkError SdkMeeting::calloutH323Device(const H323DeviceInfo& device)
{
    const char* kind = device.type == MeetingSdkH323DeviceType_H323 ? "H323" : "SIP";
    return m_session.callDevice({{"name", device.name}, {"address", device.ip}, {"kind", kind}});
}

// ---- What the session tells, on the main thread ----

void SdkMeeting::onAuthenticated()
{
    m_settings.open();
}

void SdkMeeting::onStatus(MeetingSdkMeetingStatus status, MeetingSdkMeetingError error, EndMeetingReason reason)
{
    {
        // The lock ends before the delegate is called: m_mutex isn't recursive, and a delegate
        // that calls getMyself would wait for itself.
        const std::lock_guard lock(m_mutex);
        const bool isOver = status == MeetingSdkMeetingStatus_Failed || status == MeetingSdkMeetingStatus_Ended;
        if (isOver) {
            // The people go with the meeting; only the status set below outlives it.
            m_room = MeetingState();
        }
        // Kept in the room so that compareStatus sees a change when, after Reconnecting, the next
        // state brings another status.
        m_room.status = status;
    }
    report(m_statusDelegate, &MeetingSdkMeetingServiceDelegate::onMeetingStatusChange, status, error, reason)();
}

void SdkMeeting::onRoom(const MeetingState& room)
{
    std::unique_lock lock(m_mutex);
    // Exchanged under the lock but compared without it, as old now belongs to this method alone.
    const MeetingState old = std::exchange(m_room, room);
    lock.unlock();
    Reports reports;
    // The reports are gathered in this order. When user 7 is let in from the waiting room,
    // onUserJoin comes before the audio status of 7, and onUserLeftWaitingRoom comes last.
    compareStatus(old, room, reports);
    comparePresence(old, room, reports);
    compareRoles(old, room, reports);
    compareMedia(old, room, reports);
    compareSharing(old, room, reports);
    compareWaitingRoom(old, room, reports);
    m_queue.postFirst(std::move(reports));
}

void SdkMeeting::compareStatus(const MeetingState& old, const MeetingState& now, Reports& reports) const
{
    const auto tell = [&](MeetingSdkMeetingStatus status) {
        reports.push_back(report(m_statusDelegate, &MeetingSdkMeetingServiceDelegate::onMeetingStatusChange, status,
                                 MeetingSdkMeetingError_Success, EndMeetingReason_None));
    };
    if (old.status != now.status) {
        tell(now.status);
    }
    // Moving between rooms is told as a passing status followed by the lasting one:
    // JoinBreakoutRoom, then the room's own status.
    if (old.inBreakout != now.inBreakout) {
        tell(now.inBreakout ? MeetingSdkMeetingStatus_JoinBreakoutRoom : MeetingSdkMeetingStatus_LeaveBreakoutRoom);
        tell(now.status); // He is there at once.
    }
    if (old.locked != now.locked) {
        reports.push_back(
            report(m_actionDelegate, &MeetingSdkMeetingActionControllerDelegate::onMeetingLockStatus, now.locked));
    }
    if (old.recording != now.recording) {
        reports.push_back(report(m_recordDelegate, &MeetingSdkMeetingRecordDelegate::onRecordStatus,
                                 now.recording ? MeetingSdkRecordingStatus_Start : MeetingSdkRecordingStatus_Stop));
    }
}

void SdkMeeting::comparePresence(const MeetingState& old, const MeetingState& now, Reports& reports) const
{
    // Those who left are told first: from {3, 5} to {3, 7} gives onUserLeft with {5} and then
    // onUserJoin with {7}.
    if (const auto left = missing(old.people, now.people); !left.empty()) {
        reports.push_back(report(m_actionDelegate, &MeetingSdkMeetingActionControllerDelegate::onUserLeft, left));
    }
    if (const auto joined = missing(now.people, old.people); !joined.empty()) {
        reports.push_back(report(m_actionDelegate, &MeetingSdkMeetingActionControllerDelegate::onUserJoin, joined));
    }
    for (const MeetingSdkUserInfo& user : now.people) {
        const MeetingSdkUserInfo* before = old.find(user.userID);
        // Newcomers have no earlier name to compare; onUserJoin has told of them.
        if (before && before->userName != user.userName) {
            reports.push_back(report(m_actionDelegate, &MeetingSdkMeetingActionControllerDelegate::onUserNameChanged,
                                     user.userID, user.userName));
        }
    }
}

void SdkMeeting::compareRoles(const MeetingState& old, const MeetingState& now, Reports& reports) const
{
    // Told only when there was a host before and there is one now. Entering a meeting therefore
    // tells nothing, while host 3 followed by host 7 tells 7.
    if (old.host() != 0 && now.host() != 0 && old.host() != now.host()) {
        reports.push_back(
            report(m_actionDelegate, &MeetingSdkMeetingActionControllerDelegate::onHostChange, now.host()));
    }
    // A co-host who has become host isn't co-host any more, and won't be when the host's role moves on.
    const auto isCoHost = [](const MeetingSdkUserInfo& user) { return user.userRole == MeetingSdkUserRole_CoHost; };
    for (const MeetingSdkUserInfo& user : now.people) {
        const MeetingSdkUserInfo* before = old.find(user.userID);
        // Gaining and losing the role give the same report with only the user's ID, so the
        // delegate has to look the user up to learn which it was.
        if (before && isCoHost(*before) != isCoHost(user)) {
            reports.push_back(
                report(m_actionDelegate, &MeetingSdkMeetingActionControllerDelegate::onCoHostChange, user.userID));
        }
    }
}

void SdkMeeting::compareMedia(const MeetingState& old, const MeetingState& now, Reports& reports) const
{
    // A participant joins without sound, and then the sound is connected; the picture comes with joining.
    std::vector<MeetingSdkUserAudioStatus> changes;
    for (const MeetingSdkUserInfo& user : now.people) {
        const MeetingSdkUserInfo* before = old.find(user.userID);
        // A newcomer is compared with no sound: one who arrives unmuted is reported here, one who
        // arrives without sound isn't.
        if (user.audioStatus != (before ? before->audioStatus : MeetingSdkAudioStatus_None)) {
            changes.push_back({user.userID, user.audioStatus});
        }
    }
    if (!changes.empty()) {
        reports.push_back(
            report(m_actionDelegate, &MeetingSdkMeetingActionControllerDelegate::onUserAudioStatusChange, changes));
    }
    for (const MeetingSdkUserInfo& user : now.people) {
        const MeetingSdkUserInfo* before = old.find(user.userID);
        if (before && before->videoStatus != user.videoStatus) {
            reports.push_back(report(m_actionDelegate, &MeetingSdkMeetingActionControllerDelegate::onVideoStatusChange,
                                     user.videoStatus, user.userID));
        }
    }
    // When nobody speaks the last speaker stands: with 5, 0, 7 in turn, only 5 and 7 are told.
    if (now.speaker != old.speaker && now.speaker != 0) {
        for (const auto method : {&MeetingSdkMeetingActionControllerDelegate::onActiveVideoUserChanged,
                                  &MeetingSdkMeetingActionControllerDelegate::onActiveSpeakerVideoUserChanged}) {
            reports.push_back(report(m_actionDelegate, method, now.speaker));
        }
    }
}

void SdkMeeting::compareSharing(const MeetingState& old, const MeetingState& now, Reports& reports) const
{
    if (old.sharing == now.sharing) {
        return;
    }
    const auto tell = [&](MeetingSdkShareStatus status, std::uint32_t userID) {
        reports.push_back(report(m_shareDelegate, &MeetingSdkASControllerDelegate::onSharingStatus, status, userID));
    };
    // A share that passes from 5 to 7 ends first and then begins: OtherEnd for 5, OtherBegin and
    // ViewOther for 7.
    if (old.sharing != 0) {
        // The old sharer is held against the old state's self, the new one below against the new
        // state's.
        tell(old.sharing == old.self ? MeetingSdkShareStatus_SelfEnd : MeetingSdkShareStatus_OtherEnd, old.sharing);
    }
    if (now.sharing == 0) {
        return;
    }
    if (now.sharing == now.self) {
        return tell(MeetingSdkShareStatus_SelfBegin, now.sharing);
    }
    tell(MeetingSdkShareStatus_OtherBegin, now.sharing);
    tell(MeetingSdkShareStatus_ViewOther, now.sharing);
}

void SdkMeeting::compareWaitingRoom(const MeetingState& old, const MeetingState& now, Reports& reports) const
{
    for (const std::uint32_t user : missing(old.waiting, now.waiting)) {
        reports.push_back(report(m_waitingRoomDelegate, &MeetingSdkWaitingRoomDelegate::onUserLeftWaitingRoom, user));
    }
    for (const std::uint32_t user : missing(now.waiting, old.waiting)) {
        reports.push_back(report(m_waitingRoomDelegate, &MeetingSdkWaitingRoomDelegate::onUserJoinWaitingRoom, user));
    }
}

void SdkMeeting::onAsked(const std::string& what)
{
    using Delegate = MeetingSdkMeetingActionControllerDelegate;
    // Called straight away, since the session has already posted this method to the queue.
    // Everything but camera counts as a request to unmute.
    report(m_actionDelegate, what == "camera" ? &Delegate::onHostAskStartVideo : &Delegate::onHostAskUnmute)();
}

void SdkMeeting::onShareRefused()
{
    // startShare has already answered with success, so the refusal is told as the end of the local
    // user's own share.
    report(m_shareDelegate, &MeetingSdkASControllerDelegate::onSharingStatus, MeetingSdkShareStatus_SelfEnd,
           room().self)();
}

void SdkMeeting::onCallout(MeetingSdkH323CalloutStatus status)
{
    report(m_h323Delegate, &MeetingSdkH323HelperDelegate::onCalloutStatusReceived, status)();
}

void SdkMeeting::onRegistrationNeeded()
{
    class Helper final : public MeetingSdkWebinarRegisterHelper
    {
    public:
        explicit Helper(SdkSession& session)
            : m_session(session)
        {
        }
        MeetingSdkWebinarRegisterType getWebinarRegisterType() const override
        {
            return MeetingSdkWebinarRegisterType_Email;
        }
        MeetingSdkError inputEmail(const std::string& email, const std::string& screenName) override
        {
            return m_session.registerForJoin(email, screenName);
        }

    private:
        SdkSession& m_session;
    };
    // Lives on the stack, so the delegate may use the helper only until its method returns.
    Helper helper(m_session);
    const auto delegate = m_webinarDelegate.get();
    // The join waits without a deadline for this answer. No delegate, or any result but success,
    // makes it fail; after success it is inputEmail that sends the join again.
    if (!delegate || delegate->onWebinarNeedRegisterResponse(&helper) != MeetingSdkError_Success) {
        m_session.giveUpJoin(MeetingSdkMeetingError_WebinarDeniedEmail);
    }
}

// ---- Delegates ----

void SdkMeeting::setDelegate(std::shared_ptr<MeetingSdkMeetingServiceDelegate> delegate)
{
    // The type of the pointer picks the slot. On SdkMeeting itself a bare nullptr would fit every
    // overload and not compile, so passing none takes a typed empty shared_ptr.
    m_statusDelegate.set(std::move(delegate));
}

void SdkMeeting::setDelegate(std::shared_ptr<MeetingSdkMeetingActionControllerDelegate> delegate)
{
    m_actionDelegate.set(std::move(delegate));
}

void SdkMeeting::setDelegate(std::shared_ptr<MeetingSdkASControllerDelegate> delegate)
{
    m_shareDelegate.set(std::move(delegate));
}

void SdkMeeting::setDelegate(std::shared_ptr<MeetingSdkMeetingRecordDelegate> delegate)
{
    m_recordDelegate.set(std::move(delegate));
}

void SdkMeeting::setDelegate(std::shared_ptr<MeetingSdkH323HelperDelegate> delegate)
{
    m_h323Delegate.set(std::move(delegate));
}

void SdkMeeting::setDelegate(std::shared_ptr<MeetingSdkWaitingRoomDelegate> delegate)
{
    m_waitingRoomDelegate.set(std::move(delegate));
}

void SdkMeeting::setDelegate(std::shared_ptr<MeetingSdkWebinarControllerDelegate> delegate)
{
    m_webinarDelegate.set(std::move(delegate));
}
