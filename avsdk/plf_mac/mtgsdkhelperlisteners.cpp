#include "mtgsdkhelperlisteners.h"

#include "qorlogger.h"

namespace QORCLOUD {

namespace {

constexpr char H323[] = "MeetingH323HelperListener";

constexpr const char* SHARE_NAMES[] = {
    "Sharing_Status_None",     "Sharing_Self_Send_Begin",    "Sharing_Self_Send_End", "Sharing_Other_Share_Begin",
    "Sharing_Other_Share_End", "Sharing_View_Other_Sharing", "Sharing_Pause",         "Sharing_Resume",
};

constexpr const char* CALLOUT_NAMES[] = {
    "H323Callout_Success", "H323Callout_Ring", "H323Callout_Timeout", "H323Callout_Failed",
    "H323Callout_Unknown", "H323Callout_Busy", "H323Callout_Decline",
};

constexpr const char* PAIRING_NAMES[] = {
    "H323Paring_Unknown",           "H323Paring_Success",
    "H323Paring_Meeting_Not_Exist", "H323Paring_Paringcode_Not_Exist",
    "H323Paring_No_Privilege",      "H323Paring_Paringcode_Error",
};

/// The libraries have no catalogues: what a user reads of them stands in the code, in each language.
constexpr const char* PAIRING_TEXTS[] = {
    "未知错误", "配对码匹配成功", "会议不存在", "配对码不存在", "没有配对权限", "配对码错误",
};

} // namespace

void MtgSdkASControllerListener::onSharingStatus(MeetingSdkShareStatus status, std::uint32_t userID)
{
    if (const char* name = nameOf(status, SHARE_NAMES)) {
        notify("MeetingShareCtrlListener", "onSharingStatus",
               {{"result", 0}, {"status", name}, {"userid", std::to_string(userID)}});
    }
}

void MtgSdkMeetingRecordListener::onRecordStatus(MeetingSdkRecordingStatus status)
{
    if (status == MeetingSdkRecordingStatus_Start || status == MeetingSdkRecordingStatus_Stop) {
        notify("MeetingRecordCtrlListener", "onCloudRecordingStatus",
               {{"is_cloud_record", status == MeetingSdkRecordingStatus_Start}, {"result", 0}});
    }
}

void MtgSdkH323HelperListener::onCalloutStatusReceived(MeetingSdkH323CalloutStatus status)
{
    const char* name = nameOf(status, CALLOUT_NAMES);
    notify(H323, "onH323CalloutStatusNotifyConfSdk", {{"status", name ? name : "H323Callout_Unknown"}});
}

void MtgSdkH323HelperListener::onPairCodeResult(MeetingSdkH323PairingResult result, std::int64_t meetingNumber)
{
    withEngine([&](const Engine& engine) {
        const char* text = engine.isEnglish() ? nameOf(result, PAIRING_NAMES) : nameOf(result, PAIRING_TEXTS);
        if (text) {
            notify(H323, "onParingH323Result", {{"meetingnum", std::to_string(meetingNumber)}, {"result", text}});
        }
    });
}

void MtgSdkPhoneHelperListener::onInviteCalloutUserStatus(PhoneStatus status, PhoneFailedReason reason)
{
    QOR_DEBUG("onInviteCalloutUserStatus phoneStatus={} failedReason={}", static_cast<int>(status),
              static_cast<int>(reason));
}

void MtgSdkPhoneHelperListener::onCallMeStatus(PhoneStatus status, PhoneFailedReason reason)
{
    QOR_DEBUG("onCallMeStatus phoneStatus={} failedReason={}", static_cast<int>(status), static_cast<int>(reason));
}

} // namespace QORCLOUD
