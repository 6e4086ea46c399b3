#include "avengine_meetingsdk_macos.h"
#include "qorlogger.h"
#include "sdkaccess.h"

namespace QORCLOUD {

namespace {

constexpr char CALLS[] = "MeetingH323HelperListener";

MeetingSdkH323Helper* calls()
{
    return ask(Sdk::meetingService(), &MeetingSdkMeetingService::getH323Helper);
}

} // namespace

int AVEngine_MeetingSdk_Macos::callH323device(const std::string& deviceName, const std::string& deviceIp,
                                              const std::string& deviceType, const std::string& cmdId)
{
    const std::string who = deviceName.empty() ? deviceIp : deviceName;
    notifyLater(CALLS, "onH323CalloutStatusNotify", {{"status", (isEnglish() ? "Calling " : "正在呼叫 ") + who}});
    const auto type = deviceType == "H323" ? MeetingSdkH323DeviceType_H323 : MeetingSdkH323DeviceType_SIP;
    auto* helper = calls();
    const int result = helper ? helper->calloutH323Device({deviceName, deviceIp, type}) : -1;
    if (result != 0) { // the caller may be another thread's queue, which drops the result
        notifyLater(CALLS, "onH323CalloutStatusNotifyConfSdk", {{"status", "H323Callout_Failed"}});
    }
    QOR_DEBUG("callH323device name={}, address={}, type={}, cmdId={}: {}", deviceName, deviceIp, deviceType, cmdId,
              result);
    return result;
}

int AVEngine_MeetingSdk_Macos::cancelCallH323device()
{
    auto* helper = calls();
    const int result = helper ? helper->cancelCallout() : -1;
    QOR_DEBUG("cancelCallH323device: {}", result);
    return result;
}

int AVEngine_MeetingSdk_Macos::hangupH323device(const std::string& userid, const std::string& cmdId)
{
    const auto device = Sdk::userId(userid);
    auto* controller = Sdk::actionController();
    if (!device || !controller) {
        return -1;
    }
    const int result = controller->expelUser(*device);
    if (result == 0) {
        notifyLater("MeetingParticipantsCtrl", "onH323DeviceLeave", {{"cmdId", cmdId}, {"userid", *device}});
    }
    return result;
}

} // namespace QORCLOUD
