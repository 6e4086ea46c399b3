#include "mtgsdkmeetingstatusmgr.h"

#include "qorlogger.h"
#include "sdkaccess.h"

namespace QORCLOUD {

namespace {

constexpr char GROUP[] = "MeetingServiceEvent";

constexpr const char* STATUS_NAMES[] = {
    "MEETING_STATUS_IDLE",
    "MEETING_STATUS_CONNECTING",
    "MEETING_STATUS_WAITINGFORHOST",
    "MEETING_STATUS_INMEETING",
    "MEETING_STATUS_DISCONNECTING",
    "MEETING_STATUS_RECONNECTING",
    "MEETING_STATUS_FAILED",
    "MEETING_STATUS_ENDED",
    "MEETING_STATUS_AUDIOREADY",
    "MEETING_STATUS_OTHERMEETINGINPROGRESS",
    "MEETING_STATUS_IN_WAITING_ROOM",
    "MEETING_STATUS_WAITEXTERNALSESSIONKEY",
    "MEETING_STATUS_WEBINAR_PROMOTE",
    "MEETING_STATUS_WEBINAR_DEPROMOTE",
    "MEETING_STATUS_JOIN_BREAKOUT_ROOM",
    "MEETING_STATUS_LEAVE_BREAKOUT_ROOM",
};

constexpr const char* END_REASONS[] = {
    "EndMeetingReason_None",
    "EndMeetingReason_KickByHost",
    "EndMeetingReason_EndByHost",
    "EndMeetingReason_JBHTimeOut",
    "EndMeetingReason_NoAttendee",
    "EndMeetingReason_HostStartAnotherMeeting",
    "EndMeetingReason_FreeMeetingTimeOut",
    "EndMeetingReason_NetworkBroken",
};

/// While these hold, the local user is in the meeting and sees it.
bool isInside(MeetingSdkMeetingStatus status)
{
    return status == MeetingSdkMeetingStatus_InMeeting || status == MeetingSdkMeetingStatus_AudioReady ||
           status == MeetingSdkMeetingStatus_JoinBreakoutRoom || status == MeetingSdkMeetingStatus_LeaveBreakoutRoom;
}

/// The audio panel stands in the middle of the screen with the program's first window.
MeetingSdkRect audioPanelFrame()
{
    constexpr double WIDTH = 577;
    constexpr double HEIGHT = 341;
    const auto screens = ask(MeetingSdk::sharedSDK(), &MeetingSdk::getScreens);
    if (screens.empty()) {
        return {};
    }
    const MeetingSdkRect& screen = screens.front().frame;
    return {screen.x + (screen.width - WIDTH) / 2, screen.y + (screen.height - HEIGHT) / 2, WIDTH, HEIGHT};
}

} // namespace

void MtgSdkMeetingStatusMgr::onMeetingStatusChange(MeetingSdkMeetingStatus status, MeetingSdkMeetingError error,
                                                   EndMeetingReason reason)
{
    const char* name = nameOf(status, STATUS_NAMES);
    QOR_DEBUG("Meeting status {} ({}), error={}, end reason={}", name ? name : "unknown", static_cast<int>(status),
              static_cast<int>(error), static_cast<int>(reason));
    withEngine([status](Engine& engine) { changeEngine(engine, status); });

    switch (status) {
    case MeetingSdkMeetingStatus_WaitingForHost:
        notify(GROUP, "onCallStatusChanged", {{"result", 0}, {"status", name}});
        return notify(GROUP, "WaitingForHost", {{"status", "WaitingForHost"}});
    case MeetingSdkMeetingStatus_InWaitingRoom:
        notify(GROUP, "onCallStatusChanged", {{"result", 0}, {"status", name}});
        return notify(GROUP, "InWaitingRoom", {{"status", "InWaitingRoom"}});
    case MeetingSdkMeetingStatus_InMeeting:
        return onEntered();
    case MeetingSdkMeetingStatus_Disconnecting:
        return notify(GROUP, "onCallEnd", {{"result", error}});
    case MeetingSdkMeetingStatus_Reconnecting:
        return notify(GROUP, "onCallReconnecting", {{"result", error}});
    case MeetingSdkMeetingStatus_Failed:
        return notify(GROUP, "onCallFailed", {{"reason", getReasonFromErrCode(error)}, {"result", error}});
    case MeetingSdkMeetingStatus_Ended: {
        const char* why = nameOf(reason, END_REASONS);
        return notify(GROUP, "onEndReason", {{"reason", why ? why : "EndMeetingReason_Unkonwn"}});
    }
    case MeetingSdkMeetingStatus_JoinBreakoutRoom:
        return notify(GROUP, "onBreakoutRoomStatusChanged", {{"is_join", true}});
    case MeetingSdkMeetingStatus_LeaveBreakoutRoom:
        return notify(GROUP, "onBreakoutRoomStatusChanged", {{"is_join", false}});
    default:
        return;
    }
}

void MtgSdkMeetingStatusMgr::changeEngine(Engine& engine, MeetingSdkMeetingStatus status)
{
    if (!isInside(status)) {
        engine.removeMeetinginfoButton();
    }
    switch (status) {
    case MeetingSdkMeetingStatus_Connecting:
        engine.setInBreakoutRoom(false);
        return prepareWindow(engine);
    case MeetingSdkMeetingStatus_InMeeting:
        return engine.addMeetinginfoButton();
    case MeetingSdkMeetingStatus_JoinBreakoutRoom:
    case MeetingSdkMeetingStatus_LeaveBreakoutRoom:
        return engine.setInBreakoutRoom(status == MeetingSdkMeetingStatus_JoinBreakoutRoom);
    case MeetingSdkMeetingStatus_WaitingForHost:
    case MeetingSdkMeetingStatus_InWaitingRoom:
    case MeetingSdkMeetingStatus_Failed:
    case MeetingSdkMeetingStatus_Ended:
        return engine.setMyUserID(0);
    default:
        return;
    }
}

/// What the program does itself, the window leaves to it.
void MtgSdkMeetingStatusMgr::prepareWindow(const Engine& engine)
{
    auto* configuration = ask(Sdk::meetingService(), &MeetingSdkMeetingService::getMeetingConfiguration);
    if (!configuration) {
        return;
    }
    configuration->setHideMeetingInfoButtonOnVideo(true);
    configuration->setDisableToolbarLeaveButtonClickOriginAction(true);
    configuration->setDisableToolbarInviteButtonClickOriginAction(true);
    configuration->setDisableCustomLiveStreamAction(true);
    configuration->setHideRegisterWebinarInfoWindow(true);
    configuration->hideSDKButtons(!engine.isShown(CustomUI_ShareButton), MeetingSdkButtonType_Share);
    configuration->hideSDKButtons(!engine.isShown(CustomUI_ChatButton), MeetingSdkButtonType_Chat);
    configuration->hideSDKButtons(!engine.isShown(CustomUI_InviteButton), MeetingSdkButtonType_Invite);
    configuration->setHideTelephoneInAudiowWindow(!engine.isShown(CustomUI_MeetingPanel));
}

void MtgSdkMeetingStatusMgr::onEntered()
{
    if (const auto myself = Sdk::myself()) {
        QOR_DEBUG("MEETING_STATUS_INMEETING info by in meeting callback myuserid={}", myself->getUserID());
        withEngine([&myself](Engine& engine) { engine.setMyUserID(myself->getUserID()); });
        notify(GROUP, "onCallConnected",
               {{"is_host", myself->isHost()}, {"result", 0}, {"userid", std::to_string(myself->getUserID())}});
    }
    withEngine([](Engine& engine) {
        if (!engine.isAutoJoinAudioEnabled()) {
            ask(Sdk::uiController(), &MeetingSdkMeetingUIController::showMeetingComponent,
                MeetingSdkMeetingComponent_Audio, nullptr, true, true, audioPanelFrame());
        }
    });
}

std::string MtgSdkMeetingStatusMgr::getReasonFromErrCode(MeetingSdkMeetingError code)
{
    static const std::map<int, const char*> REASONS = {
        {0, "MEETING_SUCCESS"},
        {1, "MEETING_FAIL_NETWORK_ERR"},
        {2, "MEETING_FAIL_RECONNECT_ERR"},
        {3, "MEETING_FAIL_MMR_ERR"},
        {4, "MEETING_FAIL_PASSWORD_ERR"},
        {5, "MEETING_FAIL_SESSION_ERR"},
        {6, "MEETING_FAIL_MEETING_OVER"},
        {7, "MEETING_FAIL_MEETING_NOT_START"},
        {8, "MEETING_FAIL_MEETING_NOT_EXIST"},
        {9, "MEETING_FAIL_MEETING_USER_FULL"},
        {10, "MEETING_FAIL_CLIENT_INCOMPATIBLE"},
        {11, "MEETING_FAIL_NO_MMR"},
        {12, "MEETING_FAIL_CONFLOCKED"},
        {13, "MEETING_FAIL_MEETING_RESTRICTED"},
        {14, "MEETING_FAIL_MEETING_RESTRICTED_JBH"},
        {15, "MEETING_FAIL_CANNOT_EMIT_WEBREQUEST"},
        {16, "MEETING_FAIL_CANNOT_START_TOKENEXPIRE"},
        {17, "SESSION_VIDEO_ERR"},
        {18, "SESSION_AUDIO_AUTOSTARTERR"},
        {19, "MEETING_FAIL_REGISTERWEBINAR_FULL"},
        {20, "MEETING_FAIL_REGISTERWEBINAR_HOSTREGISTER"},
        {21, "MEETING_FAIL_REGISTERWEBINAR_PANELISTREGISTER"},
        {22, "MEETING_FAIL_REGISTERWEBINAR_DENIED_EMAIL"},
        {23, "MEETING_FAIL_ENFORCE_LOGIN"},
        {24, "CONF_FAIL_ZC_CERTIFICATE_CHANGED"},
        {27, "CONF_FAIL_VANITY_NOT_EXIST"},
        {28, "CONF_FAIL_JOIN_WEBINAR_WITHSAMEEMAIL"},
        {29, "CONF_FAIL_DISALLOW_HOST_MEETING"},
        {50, "MEETING_FAIL_WRITE_CONFIG_FILE"},
        {60, "MEETING_FAIL_FORBID_TO_JOIN_INTERNAL_MEETING"},
        {61, "CONF_FAIL_REMOVED_BY_HOST"},
    };
    const auto found = REASONS.find(code);
    return found == REASONS.end() ? "MEETING_FAIL_UNKNOWN" : found->second;
}

} // namespace QORCLOUD
