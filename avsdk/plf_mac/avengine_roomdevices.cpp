#include "avengine_meetingsdk_macos.h"
#include "qorlogger.h"
#include "sdkaccess.h"

namespace QORCLOUD {

int AVEngine_MeetingSdk_Macos::callH323device(const std::string& deviceName, const std::string& deviceIp,
                                              const std::string& deviceType, const std::string& cmdId)
{
    const std::string who = deviceName.empty() ? deviceIp : deviceName;
    notifyLater("MeetingH323HelperListener", "onH323CalloutStatusNotify",
                {{"status", (isEnglish() ? "Calling " : "正在呼叫 ") + who}});
    auto* helper = ask(Sdk::meetingService(), &MeetingSdkMeetingService::getH323Helper);
    if (!helper)
        return -1;
    const auto type = deviceType == "H323" ? MeetingSdkH323DeviceType_H323 : MeetingSdkH323DeviceType_SIP;
    _calls.begin(); // before the first report about it
    const int result = helper->calloutH323Device({deviceName, deviceIp, type});
    if (result != 0)
        _calls.drop();
    QOR_DEBUG("callH323device name={}, address={}, type={}, cmdId={}: {}", deviceName, deviceIp, deviceType, cmdId,
              result);
    return result;
}

int AVEngine_MeetingSdk_Macos::cancelCallH323device()
{
    return _calls.cancel() ? 0 : -1;
}

int AVEngine_MeetingSdk_Macos::hangupH323device(const std::string& userid, const std::string& cmdId)
{
    const auto device = Sdk::userId(userid);
    auto* controller = Sdk::actionController();
    if (!device || !controller)
        return -1;
    const int result = controller->expelUser(*device);
    if (result == 0)
        notifyLater("MeetingParticipantsCtrl", "onH323DeviceLeave", {{"cmdId", cmdId}, {"userid", *device}});
    return result;
}

} // namespace QORCLOUD
