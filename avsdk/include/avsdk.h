#pragma once

#include "qorexport.h"
#include <cstdint>
#include <cstdio>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

namespace spdlog {
class logger;
}

namespace QORCLOUD {

/// One camera, microphone or speaker.
struct DeviceInfo
{
    std::string id;
    std::string name;
    bool selected = false;
};

/// One participant as the engine sees it. User ids are the decimal text of the engine's unsigned 32-bit ids.
struct _st_AttendeeStatus
{
    bool a_mute = false;
    bool v_mute = false;
    bool isHost = false;
    bool isCohost = false;
    bool reservedFlag = false;
    std::string userid;
    std::string name;
    std::int32_t reservedNumber1 = 0;
    std::int32_t reservedNumber2 = 0;
    bool reservedFlag1 = false;
    bool reservedFlag2 = false;
    bool reservedFlag3 = false;
    std::string participantId; ///< "tarvex" for people who use this platform's own clients
};

struct QorRECT
{
    QorRECT() = default;
    QorRECT(long l, long t, long r, long b)
        : left(l)
        , top(t)
        , right(r)
        , bottom(b)
    {
    }

    long left = 0;
    long top = 0;
    long right = 0;
    long bottom = 0;
};

/// One video tile of AVSDK::setLayout.
struct QorUserLayout
{
    std::string userid;
    std::string deviceid;
    std::string displayName;
    int type = 0;
    QorRECT rect;
    bool visible = false;
    int reservedNumber = 0;
    bool reservedFlag = false;
    std::string reservedText;
};

/// The elements of the meeting window that AVSDK::setCustomUIOption switches. The first five are given "visible", the
/// others "disabled" or "hidden".
enum CustomUIType {
    CustomUI_MeetingPanel = 0,
    CustomUI_InviteButton = 1,
    CustomUI_ShareButton = 2,
    CustomUI_RecordButton = 3,
    CustomUI_ChatButton = 4,
    CustomUI_DisableInviteSMS = 5,
    CustomUI_DisableInviteEmail = 6,
    CustomUI_DisableCopyURL = 7,
    CustomUI_HideRoomSystem = 8
};

/// What a video container shows.
enum ContainerType {
    Container_Participants = 0,
    Container_ActiveSpeaker = 1,
    Container_LocalVideo = 2,
    Container_SharedContent = 3
};

enum AVSDK_Language {
    AVSDK_Language_English = 0,
    AVSDK_Language_SimplifiedChinese = 1,
    AVSDK_Language_TraditionalChinese = 2
};

/// The interpreters of the running meeting; the two numbers are the languages between which one translates.
class MeetingInterpretationInterface
{
public:
    virtual std::vector<std::string> getInterpreterList() = 0;
    virtual int addInterpreter(const std::string& userid, int language1, int language2) = 0;
    virtual int removeInterpreter(const std::string& userid) = 0;
    virtual int modifyInterpreter(const std::string& userid, int language1, int language2) = 0;
    virtual int startInterpretation() = 0;
    virtual int stopInterpretation() = 0;

protected:
    ~MeetingInterpretationInterface() = default;
};

class MeetingUiControlInterface
{
public:
    /// Brings the meeting window to the front.
    virtual int backToConference() = 0;

protected:
    ~MeetingUiControlInterface() = default;
};

/// What an operation answers that an engine doesn't implement: it says so on standard output and gives 0, false, null
/// or an empty list, whatever the operation returns.
class AVSDK_NotImplemented
{
public:
    explicit AVSDK_NotImplemented(const char* operation = __builtin_FUNCTION(), const char* file = __builtin_FILE(),
                                  int line = __builtin_LINE())
    {
        std::printf("Error: %s NOT 1 implemented: %s , %d\n", operation, file, line);
    }
    template<typename Result>
    operator Result() const
    {
        return Result{};
    }
};

// The names of unused arguments are the documentation of the default bodies.
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wunused-parameter"

/// The audio/video engine. Any operation may be called from any thread at any time. Integer results are 0 for success.
/// What an engine lacks keeps the default body.
///
/// Order of use: AVSDK_Factory::setQorLogger and createInstance, setNotifier, init, login, then setZak and join for
/// each meeting, leave or endMeeting, and at the end logout and AVSDK_Factory::releaseInstance.
class AVSDK
{
public:
    class Listener
    {
    public:
        /// The event's family, its name and its data, compact JSON. Called on the main thread, in the events' order,
        /// and never from inside a call of the engine.
        virtual void onNotify(std::string group, std::string type, std::string data) = 0;
        virtual ~Listener() = default;
    };

    virtual ~AVSDK() = default;

    /// The listener isn't owned; null takes it away. Once this returns, the former listener isn't called any more,
    /// except for the notification that this call is made from.
    virtual void setNotifier(Listener* listener) { AVSDK_NotImplemented(); }
    virtual void setQorLogger(std::shared_ptr<spdlog::logger> logger) { AVSDK_NotImplemented(); }
    virtual int setLanginfo(AVSDK_Language language) { return AVSDK_NotImplemented(); }
    /// Authenticates the program with the meeting service, and the outcome comes as "onSdkReady". JSON with "domain",
    /// "jwtoken", "applang" (0 English, 1 Simplified and 2 Traditional Chinese) and, where webinars are joined that ask
    /// for a registration, "webinar_email".
    virtual int init(const std::string& initPara) { return AVSDK_NotImplemented(); }
    /// Leaves a running meeting and logs out. The engine stays ready for the next login or join.
    virtual int cleanup() { return AVSDK_NotImplemented(); }

    // Containers for a meeting window of the client's own
    virtual void setVideoContainerHandle(void* view, int index, ContainerType type) { AVSDK_NotImplemented(); }
    virtual void* getVideoContainerHandle(int index) { return AVSDK_NotImplemented(); }
    virtual void noticeVideoContainerVisible(bool visible, int index) { AVSDK_NotImplemented(); }
    virtual void setShareContainerHandle(void* view, int index) { AVSDK_NotImplemented(); }
    virtual void* getShareContainerHandle(int index) { return AVSDK_NotImplemented(); }
    virtual int shareContainerResize(QorRECT rect, int index) { return AVSDK_NotImplemented(); }
    /// The native window of this program, or null, in which the next camera preview is shown; an empty rectangle means
    /// all of it. Its end is the preview's, too.
    virtual int SetVideoPreviewParentWnd(void* window, QorRECT rect) { return AVSDK_NotImplemented(); }

    // Account and meeting
    /// An empty user name marks a guest. The outcome comes as "onLogin".
    virtual int login(const std::string& user, const std::string& password) { return AVSDK_NotImplemented(); }
    virtual int logout() { return AVSDK_NotImplemented(); }
    /// The outcome comes as "onCallConnected", "onCallFailed" or "onCallEnd", only when this returned 0.
    virtual int join(const std::string& number, const std::string& password, const std::string& displayName)
    {
        return AVSDK_NotImplemented();
    }
    virtual int leave() { return AVSDK_NotImplemented(); }
    virtual int endMeeting() { return AVSDK_NotImplemented(); }
    virtual int getMyUserID() { return AVSDK_NotImplemented(); }
    virtual bool checkIsHost() { return AVSDK_NotImplemented(); }

    // Participants
    virtual int changeUserName(const std::string& userid, const std::string& newName, bool saveUserName)
    {
        return AVSDK_NotImplemented();
    }
    virtual int setLayout(std::vector<QorUserLayout>& tiles, QorRECT* rect, int index)
    {
        return AVSDK_NotImplemented();
    }
    virtual int getAttendeeStatusByUserid(_st_AttendeeStatus& status, const std::string& userid)
    {
        return AVSDK_NotImplemented();
    }
    /// Keyed by user id.
    virtual int getAllAttendeeStatus(std::map<std::string, _st_AttendeeStatus>& attendees)
    {
        return AVSDK_NotImplemented();
    }
    virtual int AllowParticipantsToRename(bool allow) { return AVSDK_NotImplemented(); }
    virtual bool IsParticipantsRenameAllowed() { return AVSDK_NotImplemented(); }
    virtual int AllowParticipantsToUnmuteSelf(bool allow) { return AVSDK_NotImplemented(); }
    virtual bool IsParticipantsUnmuteSelfAllowed() { return AVSDK_NotImplemented(); }
    virtual bool IsParticipantsStartVideoAllowed() { return AVSDK_NotImplemented(); }
    virtual int AllowParticipantsToStartVideo(bool allow) { return AVSDK_NotImplemented(); }
    virtual int LowerAllHands() { return AVSDK_NotImplemented(); }
    virtual int LowerHand(unsigned int userid) { return AVSDK_NotImplemented(); }
    virtual int RaiseHand() { return AVSDK_NotImplemented(); }
    virtual int spotlightVideo(bool spotlight, unsigned int userid) { return AVSDK_NotImplemented(); }

    // Sound and picture
    virtual int muteAudioLocal() { return AVSDK_NotImplemented(); }
    virtual int unmuteAudioLocal() { return AVSDK_NotImplemented(); }
    virtual bool canUnMuteBySelf() { return AVSDK_NotImplemented(); }
    virtual bool isAudioMuted() { return AVSDK_NotImplemented(); }
    virtual bool isVideoOn() { return AVSDK_NotImplemented(); }
    virtual int muteVideo() { return AVSDK_NotImplemented(); }
    virtual int unmuteVideo() { return AVSDK_NotImplemented(); }
    virtual int muteAudioAll(bool flag) { return AVSDK_NotImplemented(); }
    virtual int unmuteAudioAll() { return AVSDK_NotImplemented(); }
    virtual bool setAllowUnmute(const std::string& userid, bool allow) { return AVSDK_NotImplemented(); }
    virtual int muteAudio(const std::string& userid, bool flag) { return AVSDK_NotImplemented(); }
    virtual int unmuteAudio(const std::string& userid) { return AVSDK_NotImplemented(); }
    virtual int muteAudioOnEntry(bool mute) { return AVSDK_NotImplemented(); }
    virtual bool isMuteAudioOnEntry() { return AVSDK_NotImplemented(); }
    virtual int startAttendeeVideo(const std::string& userid) { return AVSDK_NotImplemented(); }
    virtual int stopAttendeeVideo(const std::string& userid) { return AVSDK_NotImplemented(); }
    virtual int muteVideoOnEntry(bool mute) { return AVSDK_NotImplemented(); }
    virtual bool isMuteVideoOnEntry() { return AVSDK_NotImplemented(); }

    // Host rights and waiting room
    virtual int lockMeeting(bool lock) { return AVSDK_NotImplemented(); }
    virtual bool isMeetingLocked() { return AVSDK_NotImplemented(); }
    virtual int setHost(const std::string& userid) { return AVSDK_NotImplemented(); }
    virtual int reclaimHost() { return AVSDK_NotImplemented(); }
    virtual int setCohost(const std::string& userid) { return AVSDK_NotImplemented(); }
    virtual int unSetCohost(const std::string& userid) { return AVSDK_NotImplemented(); }
    virtual int enableWaitingRoomWhenJoinMeeting(bool enable) { return AVSDK_NotImplemented(); }
    virtual bool isWaitingRoomOnEntryFlagOn() { return AVSDK_NotImplemented(); }
    virtual int admitToMeeting(const std::string& userid) { return AVSDK_NotImplemented(); }
    virtual int putInWaitingRoom(const std::string& userid) { return AVSDK_NotImplemented(); }
    virtual int enableMuteAudioOnEntry(bool enable) { return AVSDK_NotImplemented(); }
    virtual int enablePlayChimeWhenEnterOrExit(bool enable) { return AVSDK_NotImplemented(); }

    // Devices
    virtual std::vector<DeviceInfo> getCameraList() { return AVSDK_NotImplemented(); }
    virtual int selectCamera(std::string& id) { return AVSDK_NotImplemented(); }
    virtual std::vector<DeviceInfo> getMicList() { return AVSDK_NotImplemented(); }
    virtual int selectMic(std::string& id, std::string& name) { return AVSDK_NotImplemented(); }
    virtual int setMicVol(float& volume) { return AVSDK_NotImplemented(); }
    virtual int getMicVol(float& volume) { return AVSDK_NotImplemented(); }
    virtual std::vector<DeviceInfo> getSpeakerList() { return AVSDK_NotImplemented(); }
    virtual int selectSpeaker(std::string& id, std::string& name) { return AVSDK_NotImplemented(); }
    virtual int setSpeakerVol(float& volume) { return AVSDK_NotImplemented(); }
    virtual int getSpeakerVol(float& volume) { return AVSDK_NotImplemented(); }

    // Trying devices out; an empty id means the selected one. While sound runs, its levels come as
    // "OnMicSpkVolumnChanged". Everything ends when a meeting begins.
    virtual int StartSettingVideoPreview(const std::string& cameraId) { return AVSDK_NotImplemented(); }
    virtual int StopSettingVideoPreview() { return AVSDK_NotImplemented(); }
    virtual int TestMicStartRecording(const std::string& micId) { return AVSDK_NotImplemented(); }
    virtual int TestMicStopTesting() { return AVSDK_NotImplemented(); }
    /// The last seconds of the recording, which may go on meanwhile.
    virtual int TestMicPlayRecording() { return AVSDK_NotImplemented(); }
    virtual int TestMicStopPlayingRecording() { return AVSDK_NotImplemented(); }
    virtual int TestSpeakerStartPlaying(const std::string& speakerId) { return AVSDK_NotImplemented(); }
    virtual int TestSpeakerStopPlaying() { return AVSDK_NotImplemented(); }

    // Sharing and recording
    virtual int startAppShare(void* window) { return AVSDK_NotImplemented(); }
    virtual int startMonitorShare(int screen) { return AVSDK_NotImplemented(); }
    virtual int StopShare() { return AVSDK_NotImplemented(); }
    virtual std::vector<std::string> GetViewableShareSourceList() { return AVSDK_NotImplemented(); }
    virtual bool CanStartShare() { return AVSDK_NotImplemented(); }
    virtual int AllowLocalRecording(const std::string& userid) { return AVSDK_NotImplemented(); }
    virtual bool CanStartLocalRecording(const std::string& userid) { return AVSDK_NotImplemented(); }
    virtual int setRecordingPath(const std::string& path) { return AVSDK_NotImplemented(); }
    virtual int startLocalRecording(const std::string& path) { return AVSDK_NotImplemented(); }
    virtual int stopLocalRecording() { return AVSDK_NotImplemented(); }
    virtual int startCloudRecording() { return AVSDK_NotImplemented(); }
    virtual int stopCloudRecording() { return AVSDK_NotImplemented(); }

    // Room devices and phones
    /// The call's progress comes as "onH323CalloutStatusNotifyConfSdk". Every call has one end: any status but
    /// "H323Callout_Ring". One that can't even begin has failed.
    virtual int callH323device(const std::string& deviceName, const std::string& deviceIp,
                               const std::string& deviceType, const std::string& cmdId)
    {
        return AVSDK_NotImplemented();
    }
    /// The call that began last, of those under way. It fails at once, and its device doesn't come.
    virtual int cancelCallH323device() { return AVSDK_NotImplemented(); }
    virtual int hangupH323device(const std::string& userid, const std::string& cmdId) { return AVSDK_NotImplemented(); }
    virtual int inviteUserbyPhone(const std::string& country, const std::string& number, const std::string& name)
    {
        return AVSDK_NotImplemented();
    }
    virtual int inviteUserByPairingCode(const std::string& code, const std::string& name)
    {
        return AVSDK_NotImplemented();
    }
    virtual int getCallInH323AddressInfo(std::vector<std::string>& addresses, std::string& meetingNumber)
    {
        return AVSDK_NotImplemented();
    }
    virtual bool isSupportPhoneFeature() { return AVSDK_NotImplemented(); }

    // Options
    virtual void* getMeetingFeatureSettingInterface() { return AVSDK_NotImplemented(); }
    virtual bool isAutoJoinAudioEnabled() { return AVSDK_NotImplemented(); }
    virtual int enableAutoJoinAudio(bool enable) { return AVSDK_NotImplemented(); }
    virtual bool isAutoAdjustMicEnabled() { return AVSDK_NotImplemented(); }
    virtual int enableAutoAdjustMic(bool enable) { return AVSDK_NotImplemented(); }
    virtual bool isHdVideoEnabled() { return AVSDK_NotImplemented(); }
    virtual int enableHDVideo(bool enable) { return AVSDK_NotImplemented(); }
    virtual bool isHardwareEncodeEnabled() { return AVSDK_NotImplemented(); }
    virtual int enableHardwareEncode(bool enable) { return AVSDK_NotImplemented(); }
    virtual bool IsJoinBeforeHostEnabled(bool& enabled) { return AVSDK_NotImplemented(); }
    virtual int EnableJoinBeforeHost(bool enable) { return AVSDK_NotImplemented(); }
    virtual bool setConfInfo(const std::string& info) { return AVSDK_NotImplemented(); }
    virtual void choseEncoder(int encoder) { AVSDK_NotImplemented(); }
    /// Opens the engine's settings window with its origin at the rectangle's left and top.
    virtual int showSettingDlg(const QorRECT& rect) { return AVSDK_NotImplemented(); }
    virtual int startLiveStreamWithSteamingURL(const std::string& streamUrl, const std::string& streamKey,
                                               const std::string& broadcastUrl)
    {
        return AVSDK_NotImplemented();
    }

    // Sub-interfaces: null where the engine has none; they live as long as the engine.
    virtual MeetingInterpretationInterface* getMeetingInterpretationInterface() { return AVSDK_NotImplemented(); }
    virtual MeetingUiControlInterface* getMeetingUiControlInterface() { return AVSDK_NotImplemented(); }
    virtual void* getMeetingExtendOptionInterface() { return AVSDK_NotImplemented(); }

    /// The host's key for the meetings joined or started from now on.
    virtual void setZak(const std::string& zak) { AVSDK_NotImplemented(); }
    virtual void setCustomUIOption(CustomUIType type, bool flag) {}
};

#pragma GCC diagnostic pop

/// Makes and ends the one engine of the process.
class QOR_EXPORT AVSDK_Factory
{
public:
    static void setQorLogger(std::shared_ptr<spdlog::logger> logger);
    /// The one engine, made by the first call. The name and the parameters don't change what is made; `init` takes the
    /// parameters.
    static AVSDK* createInstance(const std::string& sdkName, const std::string& initPara);
    /// Null before createInstance and after releaseInstance.
    static AVSDK* getInstance();
    /// Cleans the engine up and destroys it: nobody is notified any more once this returns. No other thread may be in a
    /// call of the engine by then. Always 0.
    static int releaseInstance();

private:
    static AVSDK* _sdk;
    static std::mutex _mutex;
};

} // namespace QORCLOUD
