/*
 * Holds the conversation with the meeting service: signing in, joining, staying and leaving.
 * Public methods note under m_mutex what is wanted, send it if the connection is ready and ask for
 * a link where one is needed. Answers and events arrive through the link's callbacks, change the
 * same state and reach the listener by way of the queue. As token, user, join and farewell are
 * kept, sayEverything can tell them again on a new connection. A meeting goes from Out through
 * Joining to In; when the connection breaks it is Returning, and then In again or Out.
 */
#include "sdksession.h"

#include "qorjson.h"
#include "qorlogger.h"

#include <random>

using namespace std::chrono_literals;
using nlohmann::json;
namespace Json = Qor::Json;

namespace {

// Deadline for both the token and the login, checked by onLinkTick.
constexpr auto SIGN_IN_TIME = 10s;
constexpr auto JOIN_TIME = 15s;
// How long a return is tried after a break before the meeting counts as ended.
constexpr auto RETURN_TIME = 90s;
constexpr auto FAREWELL_TIME = 30s;
constexpr char SHARE[] = "share"; ///< tag of a change that begins one

/// For a seat or a call. Whoever knows that of a seat gets the place in the meeting.
std::string newId()
{
    std::random_device random;
    std::string id;
    for (int i = 0; i < 4; ++i) {
        id += fmt::format("{:08x}", random());
    }
    return id;
}

/// A meeting that can't be returned to has ended meanwhile, one way or another.
EndMeetingReason whyNoReturn(MeetingSdkMeetingError error)
{
    switch (error) {
    case MeetingSdkMeetingError_RemovedByHost:
        return EndMeetingReason_KickByHost;
    case MeetingSdkMeetingError_MeetingOver:
        return EndMeetingReason_EndByHost;
    default:
        return EndMeetingReason_NetworkBroken;
    }
}

} // namespace

// One locked step in the session. What it wants of the link and the queue waits until the lock is
// gone, since the link's callbacks take the same mutex. Return values are worked out before the
// destructor runs, so they are still guarded.
class SdkSession::Step
{
public:
    explicit Step(SdkSession& session)
        : m_session(session)
        , m_lock(session.m_mutex)
    {
    }

    ~Step()
    {
        // Unlocked by hand, because members are destroyed only after this body, and the calls
        // below must find the mutex free.
        m_lock.unlock();
        if (m_needsLink) {
            m_session.m_link.want();
        }
        m_session.m_queue.wake();
    }

    void needLink() { m_needsLink = true; }

private:
    SdkSession& m_session;
    std::unique_lock<std::mutex> m_lock;
    bool m_needsLink = false;
};

SdkSession::SdkSession(MainQueue& queue, SessionListener& listener)
    : m_queue(queue)
    , m_listener(listener)
    , m_link(*this)
{
}

MeetingSdkError SdkSession::setDomain(const std::string& domain)
{
    const auto address = ServiceLink::Address::parse(domain);
    m_link.setAddress(address);
    const std::lock_guard lock(m_mutex);
    m_hasAddress = !address.host.empty();
    return m_hasAddress ? MeetingSdkError_Success : MeetingSdkError_InvalidParameter;
}

void SdkSession::setDelegate(std::shared_ptr<MeetingSdkAuthDelegate> delegate)
{
    m_delegate.set(std::move(delegate));
}

// ---- Signing in ----

MeetingSdkError SdkSession::sdkAuth(const MeetingSdkAuthContext& context)
{
    Step step(*this);
    if (!m_hasAddress) {
        return MeetingSdkError_InvalidParameter;
    }
    m_token = context.jwtToken;
    m_authUntil = Clock::now() + SIGN_IN_TIME;
    // Goes out now only on a ready connection; otherwise sayEverything sends it from m_token once
    // there is one.
    sendAuth();
    step.needLink();
    return MeetingSdkError_Success;
}

MeetingSdkError SdkSession::login(const std::string& user, const std::string& password, bool)
{
    Step step(*this);
    if (m_token.empty()) {
        return MeetingSdkError_NotAuthenticated;
    }
    if (user.empty()) {
        return MeetingSdkError_InvalidParameter;
    }
    if (user == m_user && password == m_password) {
        // While a login is still under way, its answer will serve for this call too, so nothing is
        // posted.
        if (!m_loginUntil) { // he is in
            m_queue.post(report(m_delegate, &MeetingSdkAuthDelegate::onMeetingSdkLogin, MeetingSdkLoginStatus_Success,
                                std::string()));
        }
        return MeetingSdkError_Success;
    }
    // Another user, or the same one with another password, takes the place of the old one, whose
    // logout is told first.
    if (!m_user.empty()) {
        m_queue.post(report(m_delegate, &MeetingSdkAuthDelegate::onMeetingSdkLogout));
    }
    m_user = user;
    m_password = password;
    m_loginUntil = Clock::now() + SIGN_IN_TIME;
    sendLogin();
    step.needLink();
    return MeetingSdkError_Success;
}

MeetingSdkError SdkSession::logout()
{
    Step step(*this);
    if (m_user.empty()) {
        return MeetingSdkError_Success;
    }
    // With the user gone, onResult ignores a late answer to the login, and the next connection
    // won't log in again. The token stays.
    m_user.clear();
    m_password.clear();
    m_loginUntil.reset();
    send("meeting.logout", json::object());
    m_queue.post(report(m_delegate, &MeetingSdkAuthDelegate::onMeetingSdkLogout));
    return MeetingSdkError_Success;
}

void SdkSession::endAuth(MeetingSdkAuthError result)
{
    // A deadline shows that the program waits for an answer. Without one this is a repeat after a
    // reconnection: success is silent, and a refusal means that the sign-in has expired.
    const bool wasAsked = m_authUntil.has_value();
    m_authUntil.reset();
    if (result != MeetingSdkAuthError_Success) {
        m_token.clear();
    }
    if (wasAsked) {
        if (result == MeetingSdkAuthError_Success) {
            // Posted ahead of the delegate's report, so that the settings are opened before the
            // program hears of success.
            m_queue.post([this] { m_listener.onAuthenticated(); });
        }
        m_queue.post(report(m_delegate, &MeetingSdkAuthDelegate::onMeetingSdkAuthReturn, result));
    } else if (result != MeetingSdkAuthError_Success) {
        m_queue.post(report(m_delegate, &MeetingSdkAuthDelegate::onMeetingSdkAuthIdentityExpired));
    }
}

void SdkSession::endLogin(MeetingSdkLoginStatus status, const std::string& why)
{
    // Same rule as in endAuth. On failure user and password go, or each new connection would try
    // them again.
    const bool wasAsked = m_loginUntil.has_value();
    m_loginUntil.reset();
    if (status != MeetingSdkLoginStatus_Success) {
        m_user.clear();
        m_password.clear();
    }
    if (wasAsked) {
        m_queue.post(report(m_delegate, &MeetingSdkAuthDelegate::onMeetingSdkLogin, status, why));
    } else if (status != MeetingSdkLoginStatus_Success) {
        m_queue.post(report(m_delegate, &MeetingSdkAuthDelegate::onMeetingSdkIdentityExpired));
    }
}

// ---- The meeting ----

MeetingSdkError SdkSession::join(const Entry& entry)
{
    const MeetingSdkJoinMeetingElements& elements = entry.elements;
    Step step(*this);
    if (m_token.empty()) {
        return MeetingSdkError_NotAuthenticated;
    }
    if (elements.meetingNumber <= 0) {
        return MeetingSdkError_InvalidParameter;
    }
    if (m_stage != Stage::Out) {
        return MeetingSdkError_InMeeting;
    }
    const char* microphone = elements.isNoAudio ? "none" : entry.mutesMicrophone ? "muted" : "on";
    // Kept for as long as the meeting lasts, as a return sends this request again with the same
    // seat.
    m_join = {{"number", elements.meetingNumber},
              {"passcode", elements.password},
              {"name", elements.displayName},
              {"participantId", elements.participantId},
              {"guest", elements.userType != MeetingSdkUserType_Login},
              {"zak", elements.zak},
              {"microphone", microphone},
              {"camera", !elements.isNoVideo},
              {"seat", newId()}};
    m_stage = Stage::Joining;
    m_stageUntil = Clock::now() + JOIN_TIME;
    postStatus(MeetingSdkMeetingStatus_Connecting);
    sendJoin();
    step.needLink();
    return MeetingSdkError_Success;
}

MeetingSdkError SdkSession::registerForJoin(const std::string& email, const std::string& screenName)
{
    Step step(*this);
    if (m_stage != Stage::Joining) {
        return MeetingSdkError_NotInMeeting;
    }
    m_join["email"] = email;
    m_join["name"] = screenName;
    // onJoinResult had lifted the deadline while the program was asked; it starts again here.
    m_stageUntil = Clock::now() + JOIN_TIME;
    sendJoin();
    step.needLink();
    return MeetingSdkError_Success;
}

void SdkSession::giveUpJoin(MeetingSdkMeetingError error)
{
    const Step step(*this);
    // After a leave the stage is Out, and a late refusal to register must not report a second end.
    if (m_stage == Stage::Joining) {
        failJoin(error);
    }
}

MeetingSdkError SdkSession::leave(bool end)
{
    Step step(*this);
    if (m_stage == Stage::Out) {
        return MeetingSdkError_NotInMeeting;
    }
    // Built before end, which empties m_join and the seat with it.
    m_farewell = {{"seat", m_join["seat"]}, {"end", end}};
    m_farewellUntil = Clock::now() + FAREWELL_TIME;
    this->end(EndMeetingReason_None);
    sayFarewell();
    if (!m_farewell.is_null()) {
        step.needLink();
    }
    return MeetingSdkError_Success;
}

MeetingSdkError SdkSession::set(const json& changes)
{
    const Step step(*this);
    if (m_stage == Stage::Out) {
        return MeetingSdkError_NotInMeeting;
    }
    // These are part of the join, so a return asks for them as last set. If the camera is switched
    // off while the connection is down, send drops the change itself, but the next join carries
    // camera false.
    for (const char* kept : {"microphone", "camera", "name"}) {
        if (changes.contains(kept)) {
            m_join[kept] = changes[kept];
        }
    }
    // Sharing isn't part of the join, so it waits for the state that ends the return. Only the
    // latest change is kept.
    if (m_stage == Stage::Returning && changes.contains("sharing")) {
        m_sharingChange = changes;
    } else {
        sendChanges(changes);
    }
    return MeetingSdkError_Success;
}

// Needs the lock held. Joining counts as not in the meeting here, unlike in set.
MeetingSdkError SdkSession::whyNotInMeeting() const
{
    return m_stage == Stage::In          ? MeetingSdkError_Success
           : m_stage == Stage::Returning ? MeetingSdkError_NoConnection
                                         : MeetingSdkError_NotInMeeting;
}

MeetingSdkError SdkSession::call(const std::string& method, const json& parameter)
{
    const Step step(*this);
    const MeetingSdkError error = whyNotInMeeting();
    if (error == MeetingSdkError_Success) {
        send(method, parameter);
    }
    return error;
}

// ---- Calls to room devices ----

MeetingSdkError SdkSession::callDevice(json parameter)
{
    const Step step(*this);
    const MeetingSdkError error = whyNotInMeeting();
    if (error != MeetingSdkError_Success) {
        return error;
    }
    // The ID goes out as parameter and as tag: events name the call by the first, a refusal finds
    // it by the second.
    m_calls.push_back(newId());
    parameter["call"] = m_calls.back();
    send("meeting.call", parameter, m_calls.back());
    return MeetingSdkError_Success;
}

/// It ends here and now, whatever the service still tells of it. A device that takes the call meanwhile isn't shown.
MeetingSdkError SdkSession::cancelCall()
{
    const Step step(*this);
    if (m_calls.empty()) {
        return MeetingSdkError_Failed;
    }
    const std::string id = m_calls.back();
    // Remembered until the service answers the cancelling, so that a new connection repeats it.
    m_cancelledCalls.insert(id);
    sendCancel(id);
    onCall(id, MeetingSdkH323CalloutStatus_Failed);
    return MeetingSdkError_Success;
}

void SdkSession::onCall(const std::string& id, MeetingSdkH323CalloutStatus status)
{
    const auto call = std::find(m_calls.begin(), m_calls.end(), id);
    // The call has ended before, so a late event or refusal tells nothing more.
    if (call == m_calls.end()) {
        return;
    }
    // Ringing is the only status after which a call goes on.
    if (status != MeetingSdkH323CalloutStatus_Ring) {
        m_calls.erase(call);
    }
    m_queue.post([this, status] { m_listener.onCallout(status); });
}

void SdkSession::endCalls(MeetingSdkH323CalloutStatus status)
{
    while (!m_calls.empty()) {
        // The copy outlives the entry that onCall erases. The status must not be Ring, or the list
        // would never get empty.
        onCall(std::string(m_calls.front()), status);
    }
}

// ---- The end of a meeting ----

void SdkSession::failJoin(MeetingSdkMeetingError error)
{
    m_stage = Stage::Out;
    m_join = nullptr;
    postStatus(MeetingSdkMeetingStatus_Failed, error);
}

void SdkSession::end(EndMeetingReason reason)
{
    endCalls(MeetingSdkH323CalloutStatus_Failed);
    m_cancelledCalls.clear();
    m_sharingChange = nullptr;
    m_stage = Stage::Out;
    m_join = nullptr;
    postStatus(MeetingSdkMeetingStatus_Disconnecting);
    postStatus(MeetingSdkMeetingStatus_Ended, MeetingSdkMeetingError_Success, reason);
}

void SdkSession::postStatus(MeetingSdkMeetingStatus status, MeetingSdkMeetingError error, EndMeetingReason reason)
{
    m_queue.post([this, status, error, reason] { m_listener.onStatus(status, error, reason); });
}

void SdkSession::stop()
{
    // Comes before the link stops, while the farewell can still go out. Neither call may be made
    // under the lock: leave takes it itself, and so do the link's callbacks.
    leave(false);
    m_link.stop();
    const std::lock_guard lock(m_mutex);
    m_isReady = false;
    m_token.clear();
    m_user.clear();
    m_password.clear();
    m_authUntil.reset();
    m_loginUntil.reset();
    m_farewell = nullptr;
}

// ---- Speaking with the service ----

void SdkSession::send(const std::string& method, const json& parameter, const std::string& tag)
{
    // Nothing is queued here. What matters later is kept in members and told by sayEverything; the
    // rest is lost.
    if (!m_isReady) {
        return;
    }
    // The id comes back in the answer and is taken apart by onLinkFrame: the start of a share goes
    // as meeting.set/share, an authentication as meeting.auth/ with nothing behind the slash.
    m_link.send(
        {{"msg", "method"}, {"id", method + '/' + tag}, {"method", method}, {"params", json::array({parameter})}});
}

void SdkSession::sendAuth()
{
    send("meeting.auth", {{"token", m_token}});
}

void SdkSession::sendLogin()
{
    send("meeting.login", {{"user", m_user}, {"password", m_password}}, m_user);
}

void SdkSession::sendJoin()
{
    // Each join starts the count again, so the first state after a return is taken if its version
    // is above 0, even when it is lower than the last one before the break.
    m_version = 0;
    send("meeting.join", m_join, Json::text(m_join, "seat"));
}

void SdkSession::sendChanges(const json& changes)
{
    // Only the start of a share is tagged, as it is the one change whose refusal the listener
    // hears of.
    send("meeting.set", changes, Json::flag(changes, "sharing") ? SHARE : "");
}

void SdkSession::sendCancel(const std::string& call)
{
    send("meeting.cancelCall", {{"call", call}}, call);
}

/// On the next connection when there is none now; after a while the service has seen it by itself.
void SdkSession::sayFarewell()
{
    if (!m_isReady || m_farewell.is_null()) {
        return;
    }
    send("meeting.leave", m_farewell);
    m_farewell = nullptr;
}

void SdkSession::sayEverything()
{
    // The order counts: the token goes before the login, and an old seat is left before a new one
    // is asked for. After leaving and joining again without a connection, the service hears both
    // in turn.
    if (!m_token.empty()) {
        sendAuth();
    }
    if (!m_user.empty()) {
        sendLogin();
    }
    sayFarewell();
    if (m_stage != Stage::Out) {
        sendJoin();
    }
    for (const std::string& call : m_cancelledCalls) {
        sendCancel(call);
    }
}

void SdkSession::onLinkOpened()
{
    const Step step(*this);
    // Goes past send, which would hold it back: m_isReady is set only by the answer connected.
    m_link.send({{"msg", "connect"}, {"version", "1"}, {"support", {"1"}}});
}

void SdkSession::onLinkClosed()
{
    Step step(*this);
    m_isReady = false;
    // A join under way keeps its stage and its deadline and is sent again with the next
    // connection.
    if (m_stage != Stage::In) {
        return;
    }
    m_stage = Stage::Returning;
    m_stageUntil = Clock::now() + RETURN_TIME;
    endCalls(MeetingSdkH323CalloutStatus_Unknown);
    postStatus(MeetingSdkMeetingStatus_Reconnecting);
    step.needLink();
}

/// Gives up what has waited for too long.
bool SdkSession::onLinkTick()
{
    const Step step(*this);
    const auto now = Clock::now();
    if (m_authUntil && now >= *m_authUntil) {
        endAuth(MeetingSdkAuthError_NoConnection);
    }
    if (m_loginUntil && now >= *m_loginUntil) {
        endLogin(MeetingSdkLoginStatus_Failed, "no connection");
    }
    if (m_stage == Stage::Joining && now >= m_stageUntil) {
        failJoin(MeetingSdkMeetingError_Network);
    }
    if (m_stage == Stage::Returning && now >= m_stageUntil) {
        end(EndMeetingReason_NetworkBroken);
    }
    if (now >= m_farewellUntil) {
        m_farewell = nullptr;
    }
    // True while something waits for an answer or has yet to be sent; a running meeting alone
    // doesn't count.
    return m_authUntil || m_loginUntil || !m_farewell.is_null() || m_stage == Stage::Joining ||
           m_stage == Stage::Returning;
}

void SdkSession::onLinkFrame(const json& frame)
{
    const std::string kind = Json::text(frame, "msg");
    const Step step(*this);
    if (kind == "connected") {
        m_isReady = true;
        sayEverything();
    } else if (kind == "result") {
        const std::string id = Json::text(frame, "id");
        // The first slash divides, so a tag may hold slashes of its own. Without one, the whole id
        // is the method and the tag is empty; min keeps substr within the string.
        const auto slash = std::min(id.find('/'), id.size());
        onResult(id.substr(0, slash), id.substr(std::min(slash + 1, id.size())), frame);
    } else if (kind == "changed" && Json::text(frame, "collection") == "meeting") {
        const json& fields = Json::object(frame, "fields");
        const json& arguments = Json::array(fields, "args");
        if (!arguments.empty()) {
            onEvent(Json::text(fields, "eventName"), arguments[0]);
        }
    }
}

void SdkSession::onResult(const std::string& method, const std::string& tag, const json& result)
{
    const std::string type = Json::text(result, "type");
    const bool isGood = type == "SUCCESS";
    if (!isGood) {
        QOR_WARN("The meeting service answers {} with {}", method, type);
    }
    if (method == "meeting.auth") {
        // After a timeout the token is gone, and an answer that comes late is ignored.
        if (!m_token.empty()) {
            endAuth(isGood ? MeetingSdkAuthError_Success : MeetingSdkAuthError_TokenRefused);
        }
    } else if (method == "meeting.login") {
        // An answer for an earlier user is ignored: after logins as a and then b, only
        // meeting.login/b counts.
        if (!m_user.empty() && tag == m_user) {
            endLogin(isGood ? MeetingSdkLoginStatus_Success : MeetingSdkLoginStatus_Failed, isGood ? "" : type);
        }
    } else if (method == "meeting.join" && m_stage != Stage::Out && tag == Json::text(m_join, "seat")) {
        onJoinResult(type, static_cast<MeetingSdkMeetingError>(Json::number(Json::object(result, "data"), "error")));
    } else if (method == "meeting.set" && tag == SHARE && !isGood && m_stage != Stage::Out) {
        m_queue.post([this] { m_listener.onShareRefused(); });
    } else if (method == "meeting.call" && !isGood) {
        onCall(tag, MeetingSdkH323CalloutStatus_Failed);
    } else if (method == "meeting.cancelCall") {
        // Good or bad, the service has answered, so there is nothing left to repeat.
        m_cancelledCalls.erase(tag);
    }
}

void SdkSession::onJoinResult(const std::string& type, MeetingSdkMeetingError error)
{
    if (type == "SUCCESS") {
        return; // the meeting's state follows
    }
    if (type == "REGISTRATION_NEEDED" && m_stage == Stage::Joining) {
        m_stageUntil = Clock::time_point::max(); // the program may ask its user
        m_queue.post([this] { m_listener.onRegistrationNeeded(); });
        return;
    }
    // A refusal that names no error must still be told as one.
    if (error == MeetingSdkMeetingError_Success) {
        error = MeetingSdkMeetingError_Session;
    }
    if (m_stage == Stage::Joining) {
        failJoin(error);
    } else {
        // On a return the program was already in the meeting, so it hears of an end and not of a
        // failed join.
        end(whyNoReturn(error));
    }
}

void SdkSession::onEvent(const std::string& name, const json& event)
{
    if (m_stage == Stage::Out || Json::text(event, "seat") != Json::text(m_join, "seat")) {
        return; // of a meeting that was left
    }
    if (name == "ended") {
        return end(static_cast<EndMeetingReason>(Json::number(event, "reason")));
    }
    if (name == "asked") {
        return m_queue.post([this, what = Json::text(event, "what")] { m_listener.onAsked(what); });
    }
    if (name == "call") {
        return onCall(Json::text(event, "call"),
                      static_cast<MeetingSdkH323CalloutStatus>(Json::number(event, "status")));
    }
    if (name != "state") {
        return;
    }
    const MeetingState room = MeetingState::parse(event, m_cancelledCalls);
    // Versions must rise: after 4 and 6, a late 5 is dropped.
    if (room.version <= m_version) {
        return;
    }
    m_version = room.version;
    // It is a state, not the answer to the join, that turns Joining or Returning into In.
    m_stage = Stage::In;
    if (const MeetingSdkUserInfo* self = room.find(room.self)) {
        // While no sound is connected, the microphone stays in the join as it was asked for.
        if (self->audioStatus != MeetingSdkAudioStatus_None) {
            m_join["microphone"] = self->isAudioMuted() ? "muted" : "on";
        }
        m_join["camera"] = self->isVideoOn();
        m_join["name"] = self->userName;
    }
    if (!m_sharingChange.is_null()) {
        // Emptied as it is sent, so that later states don't send the change again.
        sendChanges(std::exchange(m_sharingChange, nullptr));
    }
    m_queue.post([this, room] { m_listener.onRoom(room); });
}
