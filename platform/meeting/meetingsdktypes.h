/*
 * Carries the meeting data as plain numbers and strings between the service, its window and the
 * program. The enums have int as their fixed underlying type, so a value without an enumerator can
 * still be held and passed on, and a switch over one needs a default branch. They convert to int
 * silently, so mixing up two of them may draw no more than a warning. The records own their data,
 * start from defaults and do no checking or locking; participants are filled in by
 * MeetingState::parse() and then read through the getters.
 */
#pragma once

#include <cstdint>
#include <string>

// The codes and records of the meeting service (meetingsdk.h).

/// What a call answers. Codes from outside are passed on as they are, so a value needs no name here.
enum MeetingSdkError : int {
    // Zero means success, so a result used as a condition is true on failure.
    MeetingSdkError_Success = 0,
    MeetingSdkError_Failed = 1,
    MeetingSdkError_NotInMeeting = 2,
    MeetingSdkError_NoPermission = 3,
    MeetingSdkError_NotAuthenticated = 4,
    MeetingSdkError_InvalidParameter = 5,
    MeetingSdkError_UnknownUser = 6,
    MeetingSdkError_NoConnection = 7,
    MeetingSdkError_NoWindow = 8,
    MeetingSdkError_InMeeting = 9,
    MeetingSdkError_NoDevice = 10, ///< there is none like that, or it can't be opened
    MeetingSdkError_ServiceMissing = 23,
};

// Numbered apart from MeetingSdkError: 2 is NoConnection here but NotInMeeting there, so translate
// by name and not by a cast.
enum MeetingSdkAuthError : int {
    MeetingSdkAuthError_Success = 0,
    MeetingSdkAuthError_TokenRefused = 1,
    MeetingSdkAuthError_NoConnection = 2,
};

// Processing comes after both outcomes, so a test for "greater than Idle" does not tell that a
// login has finished.
enum MeetingSdkLoginStatus : int {
    MeetingSdkLoginStatus_Idle = 0,
    MeetingSdkLoginStatus_Success = 1,
    MeetingSdkLoginStatus_Failed = 2,
    MeetingSdkLoginStatus_Processing = 3,
};

// MeetingState::parse() yields 2, 3 and 10 alone, so a parsed state is never Idle, while a
// default-made one is.
enum MeetingSdkMeetingStatus : int {
    MeetingSdkMeetingStatus_Idle = 0,
    MeetingSdkMeetingStatus_Connecting = 1,
    MeetingSdkMeetingStatus_WaitingForHost = 2,
    MeetingSdkMeetingStatus_InMeeting = 3,
    MeetingSdkMeetingStatus_Disconnecting = 4,
    MeetingSdkMeetingStatus_Reconnecting = 5,
    MeetingSdkMeetingStatus_Failed = 6,
    MeetingSdkMeetingStatus_Ended = 7,
    MeetingSdkMeetingStatus_AudioReady = 8,
    MeetingSdkMeetingStatus_OtherMeetingInProgress = 9,
    MeetingSdkMeetingStatus_InWaitingRoom = 10,
    MeetingSdkMeetingStatus_WaitExternalSessionKey = 11,
    MeetingSdkMeetingStatus_WebinarPromote = 12,
    MeetingSdkMeetingStatus_WebinarDepromote = 13,
    MeetingSdkMeetingStatus_JoinBreakoutRoom = 14,
    MeetingSdkMeetingStatus_LeaveBreakoutRoom = 15,
};

/// Why a join failed. Those without a name here may come from the service all the same.
enum MeetingSdkMeetingError : int {
    MeetingSdkMeetingError_Success = 0,
    MeetingSdkMeetingError_Network = 1,
    MeetingSdkMeetingError_Reconnect = 2,
    // The values have gaps and must stay explicit: without its number this one would count on from
    // 2 and become 3.
    MeetingSdkMeetingError_Password = 4,
    MeetingSdkMeetingError_Session = 5,
    MeetingSdkMeetingError_MeetingOver = 6,
    MeetingSdkMeetingError_NotExist = 8,
    MeetingSdkMeetingError_UserFull = 9,
    MeetingSdkMeetingError_Locked = 12,
    MeetingSdkMeetingError_WebinarDeniedEmail = 22,
    MeetingSdkMeetingError_EnforceLogin = 23,
    MeetingSdkMeetingError_RemovedByHost = 61,
};

enum EndMeetingReason : int {
    EndMeetingReason_None = 0,
    EndMeetingReason_KickByHost = 1,
    EndMeetingReason_EndByHost = 2,
    EndMeetingReason_JBHTimeOut = 3,
    EndMeetingReason_NoAttendee = 4,
    EndMeetingReason_HostStartAnotherMeeting = 5,
    EndMeetingReason_FreeMeetingTimeOut = 6,
    EndMeetingReason_NetworkBroken = 7,
};

// Neither value is 0, so a zeroed variable names no user type and a field of this type needs an
// explicit default.
enum MeetingSdkUserType : int {
    MeetingSdkUserType_Login = 100,
    MeetingSdkUserType_WithoutLogin = 102,
};

// The parser gives Host, CoHost or Attendee and never None, because a role text that it doesn't
// know counts as Attendee.
enum MeetingSdkUserRole : int {
    MeetingSdkUserRole_None = 0,
    MeetingSdkUserRole_Host = 1,
    MeetingSdkUserRole_CoHost = 2,
    MeetingSdkUserRole_Attendee = 3,
};

// The parser accepts the numbers up to UnMutedAllByHost. A status added after it is read as None
// until the limit in meetingstate.cpp is raised too.
enum MeetingSdkAudioStatus : int {
    MeetingSdkAudioStatus_None = 0,
    MeetingSdkAudioStatus_Muted = 1,
    MeetingSdkAudioStatus_UnMuted = 2,
    MeetingSdkAudioStatus_MutedByHost = 3,
    MeetingSdkAudioStatus_UnMutedByHost = 4,
    MeetingSdkAudioStatus_MutedAllByHost = 5,
    MeetingSdkAudioStatus_UnMutedAllByHost = 6,
};

// MutedByHost is the parser's upper limit here, so a value added after it would be read as Off.
enum MeetingSdkVideoStatus : int {
    MeetingSdkVideoStatus_Off = 0,
    MeetingSdkVideoStatus_On = 1,
    MeetingSdkVideoStatus_MutedByHost = 2,
};

/// The user 0 is the local one for the video, and everyone for the two that end in "All".
enum MeetingSdkActionMeetingCmd : int {
    MeetingSdkActionMeetingCmd_MuteVideo = 0,
    MeetingSdkActionMeetingCmd_UnMuteVideo = 1,
    MeetingSdkActionMeetingCmd_MuteAudio = 2,
    MeetingSdkActionMeetingCmd_UnMuteAudio = 3,
    MeetingSdkActionMeetingCmd_MuteAll = 6,
    MeetingSdkActionMeetingCmd_UnMuteAll = 7,
};

enum MeetingSdkLeaveMeetingCmd : int {
    MeetingSdkLeaveMeetingCmd_Leave = 0,
    MeetingSdkLeaveMeetingCmd_End = 1,
};

enum MeetingSdkShareStatus : int {
    MeetingSdkShareStatus_None = 0,
    MeetingSdkShareStatus_SelfBegin = 1,
    MeetingSdkShareStatus_SelfEnd = 2,
    MeetingSdkShareStatus_OtherBegin = 3,
    MeetingSdkShareStatus_OtherEnd = 4,
    MeetingSdkShareStatus_ViewOther = 5,
    MeetingSdkShareStatus_Pause = 6,
    MeetingSdkShareStatus_Resume = 7,
};

enum MeetingSdkRecordingStatus : int {
    MeetingSdkRecordingStatus_None = 0,
    MeetingSdkRecordingStatus_Start = 1,
    MeetingSdkRecordingStatus_Stop = 2,
};

enum MeetingSdkH323DeviceType : int {
    MeetingSdkH323DeviceType_H323 = 1,
    MeetingSdkH323DeviceType_SIP = 2,
};

enum MeetingSdkH323CalloutStatus : int {
    MeetingSdkH323CalloutStatus_Success = 0,
    MeetingSdkH323CalloutStatus_Ring = 1,
    MeetingSdkH323CalloutStatus_Timeout = 2,
    MeetingSdkH323CalloutStatus_Failed = 3,
    MeetingSdkH323CalloutStatus_Unknown = 4,
    MeetingSdkH323CalloutStatus_Busy = 5,
    MeetingSdkH323CalloutStatus_Decline = 6,
};

// Zero is Unknown here but Success in MeetingSdkH323CalloutStatus, so a zeroed variable reads as a
// success there and not here.
enum MeetingSdkH323PairingResult : int {
    MeetingSdkH323PairingResult_Unknown = 0,
    MeetingSdkH323PairingResult_Success = 1,
    MeetingSdkH323PairingResult_MeetingNotExist = 2,
    MeetingSdkH323PairingResult_PairingcodeNotExist = 3,
    MeetingSdkH323PairingResult_NoPrivilege = 4,
    MeetingSdkH323PairingResult_PairingcodeError = 5,
};

// With None as the one enumerator, another status can be held only as a number cast to the type;
// the fixed underlying type makes that well defined.
enum PhoneStatus : int { PhoneStatus_None = 0 };
enum PhoneFailedReason : int { PhoneFailedReason_None = 0 };

enum MeetingSdkDeviceStatus : int {
    MeetingSdkDeviceStatus_Unknown = 0,
    MeetingSdkDeviceStatus_NewFound = 1,
    MeetingSdkDeviceStatus_Removed = 2,
    MeetingSdkDeviceStatus_NoDevice = 3,
};

/// The first two are also the device kinds of the audio settings.
enum MeetingSdkDeviceKind : int {
    MeetingSdkDeviceKind_Speaker = 0,
    MeetingSdkDeviceKind_Microphone = 1,
    MeetingSdkDeviceKind_Camera = 2,
};

enum MeetingSdkMeetingComponent : int {
    MeetingSdkMeetingComponent_Window = 0,
    MeetingSdkMeetingComponent_Audio = 1,
    MeetingSdkMeetingComponent_Settings = 7,
};

// Too sparse to index an array with: three buttons reach up to 21. Key a map by the value instead.
enum MeetingSdkButtonType : int {
    MeetingSdkButtonType_Invite = 0,
    MeetingSdkButtonType_Chat = 17,
    MeetingSdkButtonType_Share = 21,
};

enum MeetingSdkWebinarRegisterType : int {
    MeetingSdkWebinarRegisterType_None = 0,
    MeetingSdkWebinarRegisterType_URL = 1,
    MeetingSdkWebinarRegisterType_Email = 2,
};

struct MeetingSdkInitParams
{
    std::string teamIdentifier;
    bool needCustomizedUI = false;
    bool enableLog = false;
    std::string preferedLanguage; ///< "en", "zh-Hans" or empty; our own windows speak the program's language
};

struct MeetingSdkAuthContext
{
    std::string jwtToken;
};

struct MeetingSdkJoinMeetingElements
{
    MeetingSdkUserType userType = MeetingSdkUserType_WithoutLogin;
    std::string webinarToken;
    std::string participantId;
    // Needs the 64 bits: a ten-digit number such as 9000000000 is beyond the 4294967295 that 32
    // bits can hold.
    std::int64_t meetingNumber = 0;
    std::string displayName;
    std::string password;
    bool isDirectShare = false;
    std::uint32_t displayID = 0;
    std::string zak; ///< host token: whoever brings a valid one joins as the account that it was made for
    bool isNoAudio = false;
    bool isNoVideo = false;
    std::string vanityID;
};

/// A participant as known at the time of asking.
class MeetingSdkUserInfo
{
public:
    std::uint32_t getUserID() const { return userID; }
    // Returns a copy, so the text outlives the record, which may sit in a list that the next state
    // replaces.
    std::string getUserName() const { return userName; }
    /// In lower case, whatever case the participant joined with. Empty for phones and room devices.
    std::string getParticipantID() const { return participantID; }
    MeetingSdkUserRole getUserRole() const { return userRole; }
    MeetingSdkAudioStatus getAudioStatus() const { return audioStatus; }
    // The host alone; a co-host answers false. MeetingState::host() relies on this.
    bool isHost() const { return userRole == MeetingSdkUserRole_Host; }
    bool isMySelf() const { return mySelf; }
    // Off and MutedByHost both answer false, so this does not tell who switched the camera off.
    bool isVideoOn() const { return videoStatus == MeetingSdkVideoStatus_On; }
    // The muted states are 1, 3 and 5, so they have to be listed and can't be tested as a range.
    // None answers false as well: "not muted" does not mean that the participant has audio.
    bool isAudioMuted() const
    {
        return audioStatus == MeetingSdkAudioStatus_Muted || audioStatus == MeetingSdkAudioStatus_MutedByHost ||
               audioStatus == MeetingSdkAudioStatus_MutedAllByHost;
    }
    bool isPurePhoneUser() const { return purePhoneUser; }
    bool isH323User() const { return h323User; }
    bool isInterpreter() const { return interpreter; }
    bool isRaisingHand() const { return raisingHand; }
    bool isTalking() const { return talking; }

    // 0 is no participant. The parser drops entries with that id, so a record from a parsed state
    // has another one.
    std::uint32_t userID = 0;
    std::string userName;
    std::string participantID;
    // The default matches what the parser falls back to for an unknown role.
    MeetingSdkUserRole userRole = MeetingSdkUserRole_Attendee;
    MeetingSdkAudioStatus audioStatus = MeetingSdkAudioStatus_None;
    MeetingSdkVideoStatus videoStatus = MeetingSdkVideoStatus_Off;
    // Set by comparing the id with the state's own one. In the waiting list it is false
    // throughout, since that list is parsed without an own id.
    bool mySelf = false;
    bool purePhoneUser = false;
    bool h323User = false;
    bool interpreter = false;
    bool raisingHand = false;
    bool talking = false;
};

class MeetingSdkUserAudioStatus
{
public:
    std::uint32_t getUserID() const { return userID; }
    MeetingSdkAudioStatus getStatus() const { return status; }

    std::uint32_t userID = 0;
    MeetingSdkAudioStatus status = MeetingSdkAudioStatus_None;
};

class MeetingSdkDeviceInfo
{
public:
    std::string getDeviceID() const { return deviceID; }
    std::string getDeviceName() const { return deviceName; }
    bool isSelectedDevice() const { return selected; }

    // Identifies the device in MeetingSdkWindowService::selectDevice(); the name does not serve
    // for that.
    std::string deviceID;
    std::string deviceName;
    bool selected = false;
};

/// A room device to be called.
struct H323DeviceInfo
{
    std::string name;
    std::string ip;
    // The enum starts at 1, so the explicit default is needed: a zeroed field would be neither of
    // the two types.
    MeetingSdkH323DeviceType type = MeetingSdkH323DeviceType_H323;
};

/// Desktop coordinates grow to the right and downwards.
struct MeetingSdkPoint
{
    double x = 0;
    double y = 0;
};

// As y grows downwards, the lower edge is y plus height: y 100 and height 50 end at 150. A default
// rectangle is empty.
struct MeetingSdkRect
{
    double x = 0;
    double y = 0;
    double width = 0;
    double height = 0;
};

/// Where somebody is shown in a window of the program, in pixels of the screen.
struct MeetingSdkTile
{
    // Shares its value with "no user id" without a clash, because parsed participants never have
    // the id 0. A tile left at its defaults therefore means the active speaker and not an unset
    // participant.
    static constexpr std::uint32_t ACTIVE_SPEAKER = 0;

    std::uint32_t userID = ACTIVE_SPEAKER;
    MeetingSdkRect frame;
};

struct MeetingSdkScreen
{
    int number = 0;
    MeetingSdkRect frame;
};
