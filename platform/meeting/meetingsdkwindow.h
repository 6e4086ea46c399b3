#pragma once

#include "meetingsdk.h"

#include <map>

// Between the SDK and its window; the engine needs none of it.

/// A window of the program in which the meeting is shown.
struct MeetingSdkContainer
{
    void* window = nullptr;
    bool isVisible = true;
    std::vector<MeetingSdkTile> tiles;
};

/// What the window shows beside the participants.
struct MeetingSdkWindowState
{
    MeetingSdkMeetingStatus status = MeetingSdkMeetingStatus_Idle;
    std::int64_t meetingNumber = 0;
    std::uint32_t sharingUser = 0; ///< 0 when nobody shares
    std::uint32_t speaker = 0;     ///< who spoke last
    bool recording = false;
    std::vector<MeetingSdkUserInfo> waitingRoom; ///< told to the host alone

    bool infoButtonHidden = false;
    bool leaveButtonReportsOnly = false;
    bool inviteButtonReportsOnly = false;
    bool inviteButtonHidden = false;
    bool shareButtonHidden = false;
    std::map<int, MeetingSdkContainer> videoContainers;
    std::map<int, MeetingSdkContainer> shareContainers;
};

/// What is tried out, each independent of the others.
struct MeetingSdkDeviceTest
{
    enum Kind { MicRecording, MicPlayback, SpeakerTone, CameraPreview };

    Kind kind = MicRecording;
    std::string deviceID;
    void* window = nullptr; ///< for the preview, with the frame
    MeetingSdkRect frame;
};

enum MeetingSdkWindowClick { MeetingSdkWindowClick_Invite, MeetingSdkWindowClick_Leave, MeetingSdkWindowClick_Share };

/// Implemented by the Qt part. All on the main thread but reportsWaiting().
class MeetingSdkFrontEnd
{
public:
    virtual ~MeetingSdkFrontEnd() = default;
    /// On any thread: the main thread is to call deliverReports() soon.
    virtual void reportsWaiting() = 0;
    /// After each report, and after each change of the window's options.
    virtual void stateChanged() = 0;
    virtual MeetingSdkError showComponent(MeetingSdkMeetingComponent component,
                                          std::shared_ptr<MeetingSdkWindow>* window, bool show, bool inPanel,
                                          const MeetingSdkRect& frame) = 0;
    virtual MeetingSdkError startTest(const MeetingSdkDeviceTest& test) = 0;
    virtual MeetingSdkError stopTest(MeetingSdkDeviceTest::Kind kind) = 0;
    /// All of them; what was recorded is forgotten.
    virtual void endTests() = 0;
    virtual std::vector<MeetingSdkScreen> screens() const = 0;
    virtual MeetingSdkPoint mouseLocation() const = 0;
};

class MeetingSdkWindowService
{
public:
    /// Null takes it away.
    virtual void setFrontEnd(std::shared_ptr<MeetingSdkFrontEnd> frontEnd) = 0;
    virtual MeetingSdkWindowState state() const = 0;
    /// Tells the program, through the delegate of the UI controller.
    virtual void clicked(MeetingSdkWindowClick button) = 0;
    virtual MeetingSdkError admit(std::uint32_t userID) = 0;
    /// Whether the own microphone hears somebody.
    virtual void setTalking(bool talking) = 0;
    /// The devices there are now; the SDK keeps the choice and reports what changed.
    virtual void setDevices(MeetingSdkDeviceKind kind, const std::vector<MeetingSdkDeviceInfo>& devices) = 0;
    virtual MeetingSdkError selectDevice(MeetingSdkDeviceKind kind, const std::string& deviceID) = 0;
    /// Of a microphone or loudspeaker that is tried out: 0 to 100.
    virtual void setTestLevel(MeetingSdkDeviceKind kind, unsigned level) = 0;

protected:
    ~MeetingSdkWindowService() = default;
};
