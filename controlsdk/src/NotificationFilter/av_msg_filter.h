#pragma once

#include <map>
#include <nlohmann/json.hpp>
#include <string>

class QorConfSDKPrivate;

/// Whether a participant id is the one that this platform's own clients give the engine.
bool isOwnClient(const std::string& participantId);

/// Turns the engine's notifications into events of the call, updates of the agent, messages to the server and
/// notifications of the library's own. Called inside the core's gate.
class AvNotificationFilter
{
public:
    explicit AvNotificationFilter(QorConfSDKPrivate& core);

    /// Returns whether the notification goes on to the application, with the data as it is then. One of an unknown type
    /// does; one that can't be read doesn't, nor one about a meeting that has been left.
    bool av_notification_filter(const std::string& group, const std::string& type, std::string& data);

private:
    using json = nlohmann::json;

    struct Notification
    {
        const std::string& group;
        const std::string& type;
        std::string& data;
        json members;

        // These throw for a member that is missing or has another type.
        std::string text(const char* name) const { return members.at(name).get<std::string>(); }
        bool flag(const char* name) const { return members.at(name).get<bool>(); }
        /// The engine's ids are unsigned 32-bit numbers in a text.
        std::int64_t userid() const { return std::stoll(text("userid")); }
    };
    using Handler = bool (AvNotificationFilter::*)(Notification&);
    using Handlers = std::map<std::string, Handler>;

    static const Handlers& engineHandlers();
    static const Handlers& meetingHandlers();

    // The engine and its devices
    bool avfilter_onSdkReady(Notification& notification);
    bool avfilter_onLogin(Notification& notification);
    bool avfilter_onIdentityExpired(Notification& notification);
    bool avfilter_onAuthIdentityExpired(Notification& notification);
    bool avfilter_onDeviceListChanged(Notification& notification);
    bool avfilter_onDefaultDeviceChanged(Notification& notification);
    bool tellAgentListeners(Notification& notification);
    bool drop(Notification&) { return false; }

    // The call
    bool avfilter_onCallConnected(Notification& notification);
    bool avfilter_onCallStatusChanged(Notification& notification);
    bool avfilter_onWaiting(Notification& notification);
    bool avfilter_onCallFailed(Notification& notification);
    bool avfilter_onCallEnd(Notification& notification);
    bool avfilter_onEndReason(Notification& notification);
    bool avfilter_onEndMeetingBtnClicked(Notification& notification);
    bool avfilter_onInviteBtnClicked(Notification& notification);
    bool pass(Notification&) { return true; }
    void enterAgent(const std::string& userid);
    void tellOfProJoin();
    void waitAs(const char* userid);

    // Who is there
    bool avfilter_onUserJoin(Notification& notification);
    bool avfilter_onUserLeft(Notification& notification);
    bool avfilter_onWatingRoomUser(Notification& notification);
    bool avfilter_onUserNameChanged(Notification& notification);
    bool avfilter_onH323DeviceJoin(Notification& notification);
    bool onH323CalloutStatusNotifyConfSdk(Notification& notification);
    void sendLegacyEvent(const char* kind, std::int64_t userid, json fields);

    // What they do
    bool avfilter_onUserAudioStatusChange(Notification& notification);
    bool avfilter_onUserVideoStatusChange(Notification& notification);
    bool avfilter_onHostChangeNotification(Notification& notification);
    bool avfilter_onCoHostChangeNotification(Notification& notification);
    bool avfilter_onHostRequest(Notification& notification);
    bool avfilter_onActiveSpeakerVideoUserChanged(Notification& notification);
    bool avfilter_onSharingStatus(Notification& notification);
    bool avfilter_onCloudRecordingStatus(Notification& notification);
    bool avfilter_onMeetingLockedStatus(Notification& notification);
    bool avfilter_onRecordPriviligeChanged(Notification& notification);
    void publish(const json& changes, bool toServer);
    void syncConference(const char* name, bool value);
    /// Empty for somebody whom the agent doesn't know.
    std::string deviceIdOf(const std::string& userid);

    QorConfSDKPrivate& m_core;
    bool m_isLoginFailing = false;
};
