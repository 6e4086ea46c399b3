/*
 * Calls the delegates directly with the codes that the SDK would report, and compares the engine's
 * notifications with the expected text. tell() builds a delegate on the shared link, calls one
 * method and returns what the engine's callback has put into told meanwhile. No service and no
 * deliveries take part, so a notification counts only if it is told before the method returns. An
 * empty expectation means that the code must stay silent.
 */
#include "mtgsdkauthhelper.h"
#include "mtgsdkhelperlisteners.h"
#include "mtgsdkmeetingactionlistener.h"
#include "mtgsdkmeetingstatusmgr.h"
#include "mtgsdkmeetinguilistener.h"
#include "mtgsdksettinglisteners.h"

#include <gmock/gmock.h>
#include <spdlog/spdlog.h>

using namespace QORCLOUD;
using testing::ElementsAre;
using testing::ElementsAreArray;

namespace {

using Texts = std::vector<std::string>;
using Link = std::shared_ptr<Reachable<AVEngine_MeetingSdk_Macos>>;

/// The engine alone; what its delegates are told is what the meeting service would report.
class Events : public testing::Test
{
protected:
    // A logger without sinks keeps the engine's messages out of the test output.
    Events() { AVSDK_Factory::setQorLogger(std::make_shared<spdlog::logger>("silent")); }

    template<class Delegate, class Method, class... Arguments>
    Texts tell(Method method, Arguments... arguments)
    {
        // The delegate lives for this one call, while link and engine stay for the whole test.
        // What a test sets in the engine therefore still holds at the next tell, as
        // clicksInTheWindow needs.
        Delegate delegate(link);
        (delegate.*method)(arguments...);
        // Hands over the list and leaves an empty one, so that each call returns only its own
        // notifications.
        return std::exchange(told, {});
    }

    Texts status(int code, int error = 0, int reason = 0)
    {
        // The casts let a test pass numbers such as 77 or 99 and see how the engine treats codes
        // that it gives no name of their own.
        return tell<MtgSdkMeetingStatusMgr>(
            &MtgSdkMeetingStatusMgr::onMeetingStatusChange, static_cast<MeetingSdkMeetingStatus>(code),
            static_cast<MeetingSdkMeetingError>(error), static_cast<EndMeetingReason>(reason));
    }

    // The order of these three members matters: the engine's callback writes into told, and link
    // points to engine. Built from top to bottom and destroyed from bottom to top, each finds what
    // it relies on.
    Texts told;
    AVEngine_MeetingSdk_Macos engine{
        [this](const std::string& group, const std::string& type, const std::string& data) {
            // Group, type and data are joined by single spaces. When the data is empty, the space
            // after the type remains, and the expected text has to end with it.
            told.push_back(group + ' ' + type + ' ' + data);
        }};
    // Delegates share this holder instead of a bare pointer to the engine, so clearing it once
    // cuts all of them off.
    const Link link = std::make_shared<Reachable<AVEngine_MeetingSdk_Macos>>(&engine);
};

TEST_F(Events, signIn)
{
    using Delegate = MtgSdkAuthHelper;
    // The code of the sign-in goes out unchanged as the result: 5 gives {"result":5}.
    const auto auth = [this](int code) {
        return tell<Delegate>(&Delegate::onMeetingSdkAuthReturn, static_cast<MeetingSdkAuthError>(code));
    };
    const auto login = [this](int status) {
        // The reason "why" is passed along, but it appears in none of the expected notifications.
        return tell<Delegate>(&Delegate::onMeetingSdkLogin, static_cast<MeetingSdkLoginStatus>(status), "why");
    };
    EXPECT_THAT(auth(0), ElementsAre(R"(AuthServiceEvent onSdkReady {"result":0})"));
    EXPECT_THAT(auth(5), ElementsAre(R"(AuthServiceEvent onSdkReady {"result":5})"));
    // Login statuses are translated, not passed on: 1 becomes result 0, 2 becomes result -1, and 0
    // and 3 tell nothing.
    EXPECT_THAT(login(0), ElementsAre());
    EXPECT_THAT(login(1), ElementsAre(R"(AuthServiceEvent onLogin {"result":0})"));
    EXPECT_THAT(login(2), ElementsAre(R"(AuthServiceEvent onLogin {"result":-1})"));
    EXPECT_THAT(login(3), ElementsAre());
    EXPECT_THAT(tell<Delegate>(&Delegate::onMeetingSdkLogout),
                ElementsAre(R"(AuthServiceEvent onLogout {"result":0})"));
    EXPECT_THAT(tell<Delegate>(&Delegate::onMeetingSdkAuthIdentityExpired),
                ElementsAre(R"(AuthServiceEvent onAuthIdentityExpired {"result":0})"));
    EXPECT_THAT(tell<Delegate>(&Delegate::onMeetingSdkIdentityExpired),
                ElementsAre(R"(AuthServiceEvent onIdentityExpired {"result":0})"));
}

TEST_F(Events, meetingStatus)
{
    // Each row feeds its three numbers to status() and lists the notifications in the order in
    // which they must come. Statuses 2 and 10 give two, one general and one of their own. For
    // status 6 the error is told both as a name and as a number: 26 and -1 share the name
    // MEETING_FAIL_UNKNOWN, and only the result tells them apart.
    const struct
    {
        int status, error, reason;
        Texts notifications; // without the group
    } CASES[] = {
        {0, 0, 0, {}},
        {1, 0, 0, {}},
        {2,
         0,
         0,
         {R"(onCallStatusChanged {"result":0,"status":"MEETING_STATUS_WAITINGFORHOST"})",
          R"(WaitingForHost {"status":"WaitingForHost"})"}},
        {4, 0, 0, {R"(onCallEnd {"result":0})"}},
        {5, 2, 0, {R"(onCallReconnecting {"result":2})"}},
        {6, 4, 0, {R"(onCallFailed {"reason":"MEETING_FAIL_PASSWORD_ERR","result":4})"}},
        {6, 24, 0, {R"(onCallFailed {"reason":"CONF_FAIL_ZC_CERTIFICATE_CHANGED","result":24})"}},
        {6, 26, 0, {R"(onCallFailed {"reason":"MEETING_FAIL_UNKNOWN","result":26})"}},
        {6, 61, 0, {R"(onCallFailed {"reason":"CONF_FAIL_REMOVED_BY_HOST","result":61})"}},
        {6, -1, 0, {R"(onCallFailed {"reason":"MEETING_FAIL_UNKNOWN","result":-1})"}},
        {7, 0, 0, {R"(onEndReason {"reason":"EndMeetingReason_None"})"}},
        {7, 0, 2, {R"(onEndReason {"reason":"EndMeetingReason_EndByHost"})"}},
        {7, 0, 99, {R"(onEndReason {"reason":"EndMeetingReason_Unkonwn"})"}},
        {8, 0, 0, {}},
        {10,
         0,
         0,
         {R"(onCallStatusChanged {"result":0,"status":"MEETING_STATUS_IN_WAITING_ROOM"})",
          R"(InWaitingRoom {"status":"InWaitingRoom"})"}},
        {14, 0, 0, {R"(onBreakoutRoomStatusChanged {"is_join":true})"}},
        {15, 0, 0, {R"(onBreakoutRoomStatusChanged {"is_join":false})"}},
        {77, 0, 0, {}},
    };
    // The first field is bound as code, because the name status would hide the fixture's method
    // that is called below.
    for (const auto& [code, error, reason, notifications] : CASES) {
        Texts expected;
        for (const std::string& notification : notifications) {
            // All rows belong to one group, so it is added here: the row for status 4 becomes
            // MeetingServiceEvent onCallEnd {"result":0}.
            expected.push_back("MeetingServiceEvent " + notification);
        }
        EXPECT_THAT(status(code, error, reason), ElementsAreArray(expected)) << "status " << code;
    }
}

TEST_F(Events, participants)
{
    using Delegate = MtgSdkMeetingActionListener;
    // The largest 32-bit value shows a wrong conversion at once: through a signed int it would be
    // printed as -1.
    constexpr std::uint32_t USER = 4294967295; // ids are unsigned

    // Nobody of these is in a meeting, so the service knows none of them.
    EXPECT_THAT(tell<Delegate>(&Delegate::onUserJoin, std::vector<std::uint32_t>{USER}), ElementsAre());
    // Two people who leave give two notifications, in the order of the list. The audio changes
    // below differ: a whole list becomes one notification.
    EXPECT_THAT(tell<Delegate>(&Delegate::onUserLeft, std::vector<std::uint32_t>{102, USER}),
                ElementsAre(R"(MeetingParticipantsCtrl onUserLeft {"userid":"102"})",
                            R"(MeetingParticipantsCtrl onUserLeft {"userid":"4294967295"})"));

    std::vector<MeetingSdkUserAudioStatus> changes;
    for (int status = 0; status <= 7; ++status) {
        // The user id carries the status, so each entry of the expected list can be traced to its
        // code: user 103 has status 3 and must be Audio_Muted. Statuses 1, 3 and 5 count as muted,
        // 2, 4 and 6 as unmuted, 0 and 7 as none.
        changes.push_back({static_cast<std::uint32_t>(100 + status), static_cast<MeetingSdkAudioStatus>(status)});
    }
    EXPECT_THAT(
        tell<Delegate>(&Delegate::onUserAudioStatusChange, changes),
        ElementsAre(R"(MeetingAudioCtrlListener onUserAudioStatusChange {"change_list":[)"
                    R"({"audio_status":"Audio_None","userid":"100"},{"audio_status":"Audio_Muted","userid":"101"},)"
                    R"({"audio_status":"Audio_UnMuted","userid":"102"},{"audio_status":"Audio_Muted","userid":"103"},)"
                    R"({"audio_status":"Audio_UnMuted","userid":"104"},{"audio_status":"Audio_Muted","userid":"105"},)"
                    R"({"audio_status":"Audio_UnMuted","userid":"106"},{"audio_status":"Audio_None","userid":"107"}],)"
                    R"("result":0})"));
    // An empty list gives no notification at all, rather than one with an empty change_list.
    EXPECT_THAT(tell<Delegate>(&Delegate::onUserAudioStatusChange, std::vector<MeetingSdkUserAudioStatus>()),
                ElementsAre());

    // Code 3 has no name, yet it is not silent: the notification goes out with "muted":"".
    const std::pair<int, const char*> VIDEO[] = {
        {0, "Video_Mute"}, {1, "Video_UnMute"}, {2, "Video_Mute_ByHost"}, {3, ""}};
    for (const auto& [code, name] : VIDEO) {
        EXPECT_THAT(tell<Delegate>(&Delegate::onVideoStatusChange, static_cast<MeetingSdkVideoStatus>(code), 102),
                    ElementsAre(std::string(R"(MeetingVideoCtrlEvent onUserVideoStatusChange {"muted":")") + name +
                                R"(","result":0,"userid":"102"})"));
    }

    EXPECT_THAT(tell<Delegate>(&Delegate::onHostChange, 102),
                ElementsAre(R"(MeetingParticipantsCtrlListener onHostChangeNotification )"
                            R"({"new_host_userid":"102","result":0})"));
    // User 102 is in no meeting here, so is_cohost comes out false. The case with true needs a
    // real participant and is tested in test_meeting.cpp.
    EXPECT_THAT(tell<Delegate>(&Delegate::onCoHostChange, 102),
                ElementsAre(R"(MeetingParticipantsCtrlListener onCoHostChangeNotification )"
                            R"({"is_cohost":false,"result":0,"userid":"102"})"));
    EXPECT_THAT(tell<Delegate>(&Delegate::onActiveVideoUserChanged, 102),
                ElementsAre(R"(MeetingVideoCtrlEvent onActiveVideoUserChanged {"result":0,"userid":"102"})"));
    EXPECT_THAT(tell<Delegate>(&Delegate::onActiveSpeakerVideoUserChanged, 102),
                ElementsAre(R"(MeetingVideoCtrlEvent onActiveSpeakerVideoUserChanged {"result":0,"userid":"102"})"));
    // These two requests carry no data, so the expected text ends with the space that the callback
    // puts after the type.
    EXPECT_THAT(tell<Delegate>(&Delegate::onHostAskUnmute),
                ElementsAre("MeetingAudioCtrlListener onHostRequestStartAudio "));
    EXPECT_THAT(tell<Delegate>(&Delegate::onHostAskStartVideo),
                ElementsAre("MeetingVideoCtrlEvent onHostRequestStartVideo "));
}

TEST_F(Events, sharingRecordingAndCalls)
{
    const auto share = [this](int code) {
        return tell<MtgSdkASControllerListener>(&MtgSdkASControllerListener::onSharingStatus,
                                                static_cast<MeetingSdkShareStatus>(code), 102);
    };
    EXPECT_THAT(share(1), ElementsAre(R"(MeetingShareCtrlListener onSharingStatus )"
                                      R"({"result":0,"status":"Sharing_Self_Send_Begin","userid":"102"})"));
    EXPECT_THAT(share(7), ElementsAre(R"(MeetingShareCtrlListener onSharingStatus )"
                                      R"({"result":0,"status":"Sharing_Resume","userid":"102"})"));
    // A share status that the engine does not pass on is dropped whole, not told with an empty
    // status.
    EXPECT_THAT(share(10), ElementsAre());

    const auto record = [this](int code) {
        return tell<MtgSdkMeetingRecordListener>(&MtgSdkMeetingRecordListener::onRecordStatus,
                                                 static_cast<MeetingSdkRecordingStatus>(code));
    };
    // Only 1 and 2 are told, as the beginning and the end of a cloud recording; 0 stays silent.
    EXPECT_THAT(record(0), ElementsAre());
    EXPECT_THAT(record(1), ElementsAre(R"(MeetingRecordCtrlListener onCloudRecordingStatus )"
                                       R"({"is_cloud_record":true,"result":0})"));
    EXPECT_THAT(record(2), ElementsAre(R"(MeetingRecordCtrlListener onCloudRecordingStatus )"
                                       R"({"is_cloud_record":false,"result":0})"));

    using Calls = MtgSdkH323HelperListener;
    const auto pairing = [this](int code) {
        // The meeting number is signed and goes out as text, so -12 must arrive as "-12".
        return tell<Calls>(&Calls::onPairCodeResult, static_cast<MeetingSdkH323PairingResult>(code), -12);
    };
    EXPECT_THAT(pairing(1), ElementsAre(R"(MeetingH323HelperListener onParingH323Result )"
                                        R"({"meetingnum":"-12","result":"配对码匹配成功"})"));
    EXPECT_THAT(pairing(6), ElementsAre());
}

TEST_F(Events, devices)
{
    const auto camera = [this](int status) {
        return tell<MtgSdkSettingVideoListener>(&MtgSdkSettingVideoListener::onCameraStatusChanged,
                                                static_cast<MeetingSdkDeviceStatus>(status));
    };
    using Audio = MtgSdkSettingAudioDeviceListener;
    const auto microphone = [this](int status) {
        return tell<Audio>(&Audio::onMicDeviceStatusChanged, static_cast<MeetingSdkDeviceStatus>(status));
    };
    // For the camera and the microphone alike, 1 means present and 3 means gone, while 2 tells
    // nothing.
    EXPECT_THAT(camera(1), ElementsAre(R"(VideoSettingListener onComputerCamDeviceChanged {"camera":true})"));
    EXPECT_THAT(camera(3), ElementsAre(R"(VideoSettingListener onComputerCamDeviceChanged {"camera":false})"));
    EXPECT_THAT(camera(2), ElementsAre());
    // The microphone is reported in the same group as the camera, VideoSettingListener; only the
    // type and the key differ.
    EXPECT_THAT(microphone(1), ElementsAre(R"(VideoSettingListener onComputerMicDeviceChanged {"microphone":true})"));
    EXPECT_THAT(microphone(3), ElementsAre(R"(VideoSettingListener onComputerMicDeviceChanged {"microphone":false})"));
    // Both methods have the same signature, so one list can hold them, and both must lead to the
    // same notification.
    for (const auto method : {&Audio::onSelectedMicDeviceChanged, &Audio::onSelectedSpeakerDeviceChanged}) {
        EXPECT_THAT(tell<Audio>(method),
                    ElementsAre(R"(TestAudioDeviceHelperEvent OnSelectedAudioDeviceIsChanged {"result":0})"));
    }
}

TEST_F(Events, clicksInTheWindow)
{
    using Delegate = MtgSdkMeetingUiListener;
    EXPECT_THAT(tell<Delegate>(&Delegate::onToolbarInviteButtonClick),
                ElementsAre(R"(MeetingUIControllerEvent onInviteBtnClicked {"onInviteBtnClicked":true})"));
    // The same click is told either way. Its value follows this switch, which is on until somebody
    // turns it off.
    engine.showInviteButtom(false);
    EXPECT_THAT(tell<Delegate>(&Delegate::onToolbarInviteButtonClick),
                ElementsAre(R"(MeetingUIControllerEvent onInviteBtnClicked {"onInviteBtnClicked":false})"));
    EXPECT_THAT(tell<Delegate>(&Delegate::onCustomLiveButtonClicked),
                ElementsAre(R"(MeetingUIControllerEvent onCustomLiveStreamMenuClicked )"
                            R"({"onCustomLiveStreamMenuClicked":"onCustomLiveStreamMenuClicked"})"));

    // Who still waits for the host can leave, too.
    EXPECT_THAT(tell<Delegate>(&Delegate::onClickLeaveMeeting, 0),
                ElementsAre(R"(MeetingUIControllerEvent onEndMeetingBtnClicked {"userrole":"attendee"})"));
}

TEST_F(Events, nothingReachesAnEngineThatHasStopped)
{
    // The engine itself lives on; only the way to it is cut. Status 4 and the invite button each
    // give a notification in the tests above, so the empty lists below show that the delegates
    // respect the cleared link.
    link->set(nullptr);
    EXPECT_THAT(status(4), ElementsAre());
    EXPECT_THAT(tell<MtgSdkMeetingUiListener>(&MtgSdkMeetingUiListener::onToolbarInviteButtonClick), ElementsAre());
}

} // namespace
