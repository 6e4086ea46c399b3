#pragma once

#include "mainqueue.h"
#include "meetingstate.h"
#include "servicelink.h"

#include <map>
#include <optional>

/// What the session tells, in reports on the main thread.
class SessionListener
{
public:
    virtual void onAuthenticated() = 0;
    virtual void onStatus(MeetingSdkMeetingStatus status, MeetingSdkMeetingError error, EndMeetingReason reason) = 0;
    virtual void onRoom(const MeetingState& room) = 0;
    virtual void onAsked(const std::string& what) = 0;
    virtual void onShareRefused() = 0;
    virtual void onCallout(MeetingSdkH323CalloutStatus status) = 0;
    /// The join waits for register() or giveUpJoin().
    virtual void onRegistrationNeeded() = 0;

protected:
    ~SessionListener() = default;
};

/// Signs in to the meeting service, joins, and comes back after the connection broke. It knows what is wanted, and says
/// it all again on each new connection: token, account, and the meeting with the seat in it.
class SdkSession final : public MeetingSdkAuthService, private ServiceLink::Listener
{
public:
    SdkSession(MainQueue& queue, SessionListener& listener);

    MeetingSdkError setDomain(const std::string& domain);

    void setDelegate(std::shared_ptr<MeetingSdkAuthDelegate> delegate) override;
    MeetingSdkError sdkAuth(const MeetingSdkAuthContext& context) override;
    MeetingSdkError login(const std::string& user, const std::string& password, bool rememberMe) override;
    MeetingSdkError logout() override;

    struct Entry
    {
        MeetingSdkJoinMeetingElements elements;
        bool mutesMicrophone = false;
    };
    MeetingSdkError join(const Entry& entry);
    MeetingSdkError registerForJoin(const std::string& email, const std::string& screenName);
    void giveUpJoin(MeetingSdkMeetingError error);
    MeetingSdkError leave(bool end);

    /// Own things, with the members of "meeting.set". Said again after a broken connection.
    MeetingSdkError set(const nlohmann::json& changes);
    /// Any other method that needs a meeting.
    MeetingSdkError call(const std::string& method, const nlohmann::json& parameter = nlohmann::json::object());
    /// With the parameter of "meeting.call". Each call has one end, also when the connection or the meeting ends first.
    MeetingSdkError callDevice(nlohmann::json parameter);
    /// The call that began last, of those under way.
    MeetingSdkError cancelCall();

    void stop();

private:
    using Clock = std::chrono::steady_clock;
    enum class Stage { Out, Joining, In, Returning };

    /// One step under the lock. What it posted and wanted takes effect after it.
    class Step;

    void onLinkOpened() override;
    void onLinkFrame(const nlohmann::json& frame) override;
    void onLinkClosed() override;
    bool onLinkTick() override;

    // Within a step.
    void sayEverything();
    void sayFarewell();
    /// The tag comes back in the answer's id, and tells answers to something that is no longer wanted.
    void send(const std::string& method, const nlohmann::json& parameter, const std::string& tag = {});
    void sendAuth();
    void sendLogin();
    void sendJoin();
    void sendChanges(const nlohmann::json& changes);
    void sendCancel(const std::string& call);
    void onResult(const std::string& method, const std::string& tag, const nlohmann::json& result);
    void onJoinResult(const std::string& type, MeetingSdkMeetingError error);
    void onEvent(const std::string& name, const nlohmann::json& event);
    void onCall(const std::string& id, MeetingSdkH323CalloutStatus status);
    void endCalls(MeetingSdkH323CalloutStatus status);
    MeetingSdkError whyNotInMeeting() const;
    void endAuth(MeetingSdkAuthError result);
    void endLogin(MeetingSdkLoginStatus status, const std::string& why);
    void failJoin(MeetingSdkMeetingError error);
    void end(EndMeetingReason reason);
    void postStatus(MeetingSdkMeetingStatus status, MeetingSdkMeetingError error = MeetingSdkMeetingError_Success,
                    EndMeetingReason reason = EndMeetingReason_None);

    MainQueue& m_queue;
    SessionListener& m_listener;
    DelegateSlot<MeetingSdkAuthDelegate> m_delegate;

    std::mutex m_mutex; ///< guards what follows
    bool m_hasAddress = false;
    bool m_isReady = false;
    std::string m_token;
    std::string m_user;
    std::string m_password;
    std::optional<Clock::time_point> m_authUntil;  ///< set while sdkAuth() waits for its outcome
    std::optional<Clock::time_point> m_loginUntil; ///< the same for login()
    Stage m_stage = Stage::Out;
    Clock::time_point m_stageUntil;
    nlohmann::json m_join;          ///< the parameter of "meeting.join", kept up to date
    nlohmann::json m_sharingChange; ///< the last one made while returning, for "meeting.set" once back
    std::uint64_t m_version = 0;
    std::vector<std::string> m_calls;       ///< to room devices, as they began
    std::set<std::string> m_cancelledCalls; ///< that the service may not know to be cancelled
    nlohmann::json m_farewell;              ///< the parameter of a "meeting.leave" that is still to be said
    Clock::time_point m_farewellUntil;

    ServiceLink m_link; ///< last, so that its thread ends first
};
