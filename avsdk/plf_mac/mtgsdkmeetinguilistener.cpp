#include "mtgsdkmeetinguilistener.h"

#include "qorlogger.h"
#include "sdkaccess.h"

namespace QORCLOUD {

namespace {

constexpr char GROUP[] = "MeetingUIControllerEvent";

/// Somebody who still waits to be let in counts as an attendee.
const char* ownRole()
{
    const auto myself = Sdk::myself();
    const auto role = myself ? myself->getUserRole() : MeetingSdkUserRole_Attendee;
    return role == MeetingSdkUserRole_Host ? "host" : role == MeetingSdkUserRole_CoHost ? "cohost" : "attendee";
}

} // namespace

void MtgSdkMeetingUiListener::onToolbarInviteButtonClick()
{
    withEngine([this](const Engine& engine) {
        notify(GROUP, "onInviteBtnClicked", {{"onInviteBtnClicked", engine.isShown(CustomUI_InviteButton)}});
    });
}

void MtgSdkMeetingUiListener::onClickLeaveMeeting(std::uint32_t)
{
    withEngine([this](Engine& engine) {
        if (!engine.isInBreakoutRoom()) {
            return notify(GROUP, "onEndMeetingBtnClicked", {{"userrole", ownRole()}});
        }
        if (auto* rooms = ask(Sdk::meetingService(), &MeetingSdkMeetingService::getBreakoutRoomsController)) {
            rooms->leaveBreakoutRoom();
            engine.setInBreakoutRoom(false);
        }
    });
}

void MtgSdkMeetingUiListener::onCustomLiveButtonClicked()
{
    constexpr char TYPE[] = "onCustomLiveStreamMenuClicked";
    notify(GROUP, TYPE, {{TYPE, TYPE}});
}

MeetingSdkError MtgSdkWebinarControllerListener::onWebinarNeedRegisterResponse(MeetingSdkWebinarRegisterHelper* helper)
{
    MeetingSdkError result = MeetingSdkError_ServiceMissing;
    withEngine([&](const Engine& engine) {
        const std::string email = engine.webinarEmail();
        if (helper && helper->getWebinarRegisterType() == MeetingSdkWebinarRegisterType_Email && !email.empty()) {
            result = helper->inputEmail(email, engine.displayName());
        }
    });
    QOR_DEBUG("Registration for a webinar: {}", static_cast<int>(result));
    return result;
}

} // namespace QORCLOUD
