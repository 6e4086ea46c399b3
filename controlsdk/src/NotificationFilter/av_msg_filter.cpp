/*
 * Sorts each notification of the engine by its type into one of two tables, parses its JSON data
 * once and calls the member function that the table names. What that function returns is handed to
 * the caller and decides whether the application hears of it, with the data as the function has
 * left it. A type in the meeting table is turned away first while the state machine says that the
 * engine is still behind. The functions defined here deal with the engine's login and its devices.
 */
#include "av_msg_filter.h"

#include "conf_state.h"
#include "qorconfsdkprivate.h"
#include "qorjson.h"
#include "qvagent.h"

using namespace Qor;
using Filter = AvNotificationFilter;

namespace {

// Looks for a part of the name, with case, and tests "Cam" before "Mic"; whatever has neither
// counts as a speaker. So "onDefaultMicDeviceChanged" gives "microphone". The agent takes these
// words, and one of them becomes a key in the message of avfilter_onDeviceListChanged(), so they
// can't be reworded freely.
const char* deviceKindOf(const std::string& type)
{
    const auto names = [&](const char* part) { return type.find(part) != std::string::npos; };
    return names("Cam") ? "camera" : names("Mic") ? "microphone" : "speaker";
}

} // namespace

Filter::AvNotificationFilter(QorConfSDKPrivate& core)
    : m_core(core)
{
}

/// What counts whichever meeting the engine is in; the ends of meetings are sorted by the call's state machine.
const Filter::Handlers& Filter::engineHandlers()
{
    // The map is made at the first call and never destroyed, so a notification that comes while
    // the process is ending still finds it.
    static const auto& handlers = *new Handlers{
        {"onSdkReady", &Filter::avfilter_onSdkReady},
        {"onLogin", &Filter::avfilter_onLogin},
        {"onIdentityExpired", &Filter::avfilter_onIdentityExpired},
        {"onAuthIdentityExpired", &Filter::avfilter_onAuthIdentityExpired},
        {"onCallEnd", &Filter::avfilter_onCallEnd},
        {"onCallFailed", &Filter::avfilter_onCallFailed},
        {"onEndReason", &Filter::avfilter_onEndReason},
        {"onComputerCamDeviceChanged", &Filter::avfilter_onDeviceListChanged},
        {"onComputerMicDeviceChanged", &Filter::avfilter_onDeviceListChanged},
        {"onComputerSpeakerDeviceChanged", &Filter::avfilter_onDeviceListChanged},
        {"onDefaultCamDeviceChanged", &Filter::avfilter_onDefaultDeviceChanged},
        {"onDefaultMicDeviceChanged", &Filter::avfilter_onDefaultDeviceChanged},
        {"onDefaultSpeakerDeviceChanged", &Filter::avfilter_onDefaultDeviceChanged},
        {"OnMicSpkVolumnChanged", &Filter::tellAgentListeners},
    };
    return handlers;
}

/// What counts only for the meeting of the current call.
const Filter::Handlers& Filter::meetingHandlers()
{
    // The keys must match the engine's spelling to the letter, as in "onWatingRoomUserJoin". A
    // type listed here is dropped while the engine is behind; one that must get through even then
    // belongs in engineHandlers().
    static const auto& handlers = *new Handlers{
        {"onCallConnected", &Filter::avfilter_onCallConnected},
        {"onCallReconnecting", &Filter::pass},
        {"onCallStatusChanged", &Filter::avfilter_onCallStatusChanged},
        {"WaitingForHost", &Filter::avfilter_onWaiting},
        {"InWaitingRoom", &Filter::avfilter_onWaiting},
        {"onEndMeetingBtnClicked", &Filter::avfilter_onEndMeetingBtnClicked},
        {"onInviteBtnClicked", &Filter::avfilter_onInviteBtnClicked},
        {"onMeetinginfoButtonClick", &Filter::pass},
        {"onUserJoin", &Filter::avfilter_onUserJoin},
        {"onUserLeft", &Filter::avfilter_onUserLeft},
        {"onWatingRoomUserJoin", &Filter::avfilter_onWatingRoomUser},
        {"onWatingRoomUserLeft", &Filter::avfilter_onWatingRoomUser},
        {"onUserNameChanged", &Filter::avfilter_onUserNameChanged},
        {"onH323DeviceJoin", &Filter::avfilter_onH323DeviceJoin},
        {"onH323CalloutStatusNotifyConfSdk", &Filter::onH323CalloutStatusNotifyConfSdk},
        {"onUserAudioStatusChange", &Filter::avfilter_onUserAudioStatusChange},
        {"onUserVideoStatusChange", &Filter::avfilter_onUserVideoStatusChange},
        {"onHostChangeNotification", &Filter::avfilter_onHostChangeNotification},
        {"onCoHostChangeNotification", &Filter::avfilter_onCoHostChangeNotification},
        {"onHostRequestStartAudio", &Filter::avfilter_onHostRequest},
        {"onHostRequestStartVideo", &Filter::avfilter_onHostRequest},
        {"onActiveSpeakerVideoUserChanged", &Filter::avfilter_onActiveSpeakerVideoUserChanged},
        {"onActiveVideoUserChanged", &Filter::drop},
        {"onCloudRecordingStatus", &Filter::avfilter_onCloudRecordingStatus},
        {"onMeetingLocked", &Filter::avfilter_onMeetingLockedStatus},
        {"onSharingStatus", &Filter::avfilter_onSharingStatus},
        {"onRecordPriviligeChanged", &Filter::avfilter_onRecordPriviligeChanged},
    };
    return handlers;
}

bool Filter::av_notification_filter(const std::string& group, const std::string& type, std::string& data)
{
    // This table is asked first, so a type entered in both would be handled as one about the
    // meeting.
    const bool isAboutMeeting = meetingHandlers().count(type) != 0;
    const Handlers& handlers = isAboutMeeting ? meetingHandlers() : engineHandlers();
    const auto handler = handlers.find(type);
    // An unknown type leaves before the parsing, so its data needn't be JSON at all.
    if (handler == handlers.end()) {
        QOR_DEBUG("av_notification_filter : ignore - group={}, cmd={}", group, type);
        return true;
    }
    // Stands before the handler is called, so that news of a former meeting changes neither the
    // agent nor the state of the current one.
    if (isAboutMeeting && m_core.machine->isEngineBehind()) {
        QOR_DEBUG("av_notification_filter : {} is about a former meeting", type);
        return false;
    }
    try {
        // Only the parsed members are a copy; group, type and data refer to the caller's strings.
        // A change to the members reaches the application only if the handler dumps them back into
        // data.
        Notification notification{group, type, data, Json::parse(data)};
        // A handler may throw for a missing member or an unreadable id. What it did before that
        // stays done, so handlers do well to read their members first.
        return (this->*handler->second)(notification);
    } catch (const std::exception& error) {
        QOR_ERROR("json ERROR! confsdk:{}, json error={}, data={}", type, error.what(), Json::masked(data));
        return false;
    }
}

bool Filter::avfilter_onSdkReady(Notification& notification)
{
    // A failure goes on to the application and leaves the engine's readiness as it was; a success
    // is kept back and only marks the engine ready.
    if (const auto result = notification.members.at("result").get<std::int64_t>(); result != 0) {
        QOR_ERROR("avfilter_onSdkReady, ret={}", result);
        return true;
    }
    m_core.setEngineReady(true);
    return false;
}

/// Of a login that fails again and again, the application hears once.
bool Filter::avfilter_onLogin(Notification& notification)
{
    const bool isGood = notification.members.at("result").get<std::int64_t>() == 0;
    notification.members["errMsg"] = isGood ? "" : QORCLOUD::getErrMsgFromId("AVSDK_AVSERVER_LOGIN_FAILED");
    notification.data = Json::dump(notification.members);
    // The need is answered for every result, also for a repeated failure that the application
    // won't hear of.
    m_core.needs.onAnswer(CallNeed::EngineLogin, isGood);
    // The exchange has to stay on the left of the "||", because a success must also clear the
    // flag. Failure, failure, success, failure thus returns true, false, true, true.
    return !std::exchange(m_isLoginFailing, !isGood) || isGood;
}

/// The meeting service has refused the account when its connection came back.
bool Filter::avfilter_onIdentityExpired(Notification&)
{
    m_core.needs.renew(CallNeed::EngineLogin);
    return true;
}

bool Filter::avfilter_onAuthIdentityExpired(Notification&)
{
    m_core.setEngineReady(false); // so that initMediaService() authenticates it again
    return true;
}

/// The engine also reports a microphone whenever the user mutes himself, so that only the devices themselves tell
/// whether the first has come or the last has gone.
bool Filter::avfilter_onDeviceListChanged(Notification& notification)
{
    // Compares what the agent knows before and after it refreshes its devices, and posts a message
    // only when a list has turned from empty to filled or back.
    auto* agent = m_core.getQVAgent();
    if (!agent) {
        return false;
    }
    const std::string kind = deviceKindOf(notification.type);
    // Fetches the local endpoint anew at each call, since the two answers must come from before
    // and after the refresh.
    const auto exists = [&] {
        const auto local = m_core.getCCAgentService()->localEndpoint();
        return kind == "camera" ? !local.VideoStatus.cameras.empty() : !local.AudioStatus.microphones.empty();
    };
    const bool existed = exists();
    agent->localMediaDeviceChanged(kind);
    // Because the two answers differ, !existed is the present state. A first camera gives
    // "cameraDeviceChanged" with "camera" true, a second one gives nothing, and the loss of the
    // last gives false. Outside a conference nothing is posted.
    if (exists() != existed && !m_core._conf.confid.empty()) {
        const char* action = kind == "camera" ? "cameraDeviceChanged" : "micDeviceChanged";
        m_core.post_lsn_onNotify("CONF", QORCLOUD::CONFNOTIFY::HOSTREQUEST,
                                 Json::dump({{"action", action}, {kind, !existed}}));
    }
    return false;
}

bool Filter::avfilter_onDefaultDeviceChanged(Notification& notification)
{
    if (auto* agent = m_core.getQVAgent()) {
        agent->localDefaultDeviceChanged(deviceKindOf(notification.type), notification.text("deviceId"));
    }
    return false;
}

// Serves as a table entry and as a helper of other handlers. It passes the data as it is at that
// moment, so any rewriting has to come before. Its result is always true; a handler that wants to
// keep the notification from the application ignores it and returns false.
bool Filter::tellAgentListeners(Notification& notification)
{
    if (auto* agent = m_core.getCCAgentService()) {
        agent->passThroughNotification(notification.group, notification.type, notification.data);
    }
    return true;
}
