/*
 * Lets people steer a running conference by request, and runs what goes by the clock or by calls
 * from elsewhere: the end of a conference, its check-ins and its screen layout. addControlRoutes
 * binds each path to a control function and the right it takes; serve finds the conference, checks
 * that right and only then calls the control. Controls change the conference held in the State,
 * mostly its plan, its endpoints or its running part, and many then tell the clients by an event.
 * Since the event is built from the conference, the change has to come first. Times are in
 * milliseconds and are compared with state.tick().
 */
#include "calls.h"
#include "devices.h"
#include "qorjson.h"
#include "router.h"

#include <algorithm>
#include <utility>

using nlohmann::json;
using Endpoint = Conference::Endpoint;
namespace Json = Qor::Json;

namespace {

// In milliseconds, 300000 in all, which watchEnd takes off the end.
constexpr std::int64_t REMINDER = 5 * 60 * 1000; ///< before the end
constexpr std::int64_t SHARE_BEGINS = 10 * 1000; ///< after it was allowed

Answer notAllowed()
{
    return Answer::failure("OPERATION_NOT_PERMIT", 403);
}

// The default 404 is for a device or participant that the request names but that can't be used;
// serve and takeResult pass 403 when the caller himself has no place in the conference or answers
// for a device that isn't his.
Answer notThere(int status = 404)
{
    return Answer::failure("OPERATOR_MUST_BE_PARTICIPANT", status);
}

// People

Answer addParticipants(State& state, const Request& request, Conference& conference)
{
    // With invite mode "1" only those who may control the conference add people; with other values
    // everyone whom serve lets through may.
    if (Json::text(conference.plan, "inviteMode") == "1" && !mayControl(state, conference, request.userId)) {
        return notAllowed();
    }
    if (conference.isFull()) {
        return Answer::failure("PARTICIPANT_OUT_LIMIT", 403);
    }
    const json& added = Json::array(request.body, "participants");
    const auto isKeptOut = [&conference](const json& participant) { // unlike equipment, which a client brings in
        const std::string id = Json::text(participant, "userId");
        return !id.empty() && id != conference.ownerId && !conference.isThere(id);
    };
    // One person who is kept out is enough to refuse the whole request, before anything is added.
    // The conference number has to be decimal text here, since std::stoll throws on anything else.
    if (isMeetingLocked(state, std::stoll(conference.number)) && std::any_of(added.begin(), added.end(), isKeptOut)) {
        return Answer::failure("CONFERENCE_JOIN_FAIL_LOCKED_STATUS", 403);
    }
    // Worked on as a copy, which goes back into the plan as a whole after the loop.
    json participants = Json::array(conference.plan, "participants");
    for (const json& participant : added) {
        // People are compared by user and equipment by device: {"userId": "u1"} is a duplicate of
        // another entry with "u1", whatever device either names. As the list grows within the
        // loop, an entry given twice in one request is added once. The owner is left out of the
        // list.
        const char* key = Json::text(participant, "userId").empty() ? "deviceId" : "userId";
        const auto isSame = [&](const json& other) { return Json::text(other, key) == Json::text(participant, key); };
        if (Json::text(participant, key) != conference.ownerId &&
            std::none_of(participants.begin(), participants.end(), isSame)) {
            participants.push_back(participant);
        }
    }
    conference.plan["participants"] = participants;
    // Gets the list as it was requested, not just the new entries, so somebody who was already in
    // the plan is passed on too.
    ring(state, conference, added);
    return Answer::success();
}

// Takes one device out of the conference. Clients are hung up by device id and equipment by its
// endpoint, through separate functions.
Answer disconnect(State& state, const Request& request, Conference& conference)
{
    const Endpoint* endpoint = conference.endpoint(request.parameter("device"));
    if (!endpoint) {
        return notThere();
    }
    if (endpoint->isClient()) {
        hangUp(state, conference, request.parameter("device"));
    } else {
        hangUpEquipment(state, conference, *endpoint);
    }
    return Answer::success();
}

// Sends the participant's whole form along with the operation, so call it after the endpoint or
// the meeting service has been changed.
void tellOfRole(State& state, const Conference& conference, const Endpoint& endpoint, const char* operation)
{
    tellConference(state, conference,
                   {{"event", "confmgr_participant_change"},
                    {"operation", operation},
                    {"participant", endpointForm(state, conference, endpoint)}});
}

/// Clients name the participant by the user or by the id in the meeting service.
Endpoint* participantOf(const Request& request, Conference& conference)
{
    const std::string name = request.parameter("participant");
    // Equipment is never matched. A user who is there with several clients is found by the first
    // of them, unless the id in the meeting service is given.
    const auto found =
        std::find_if(conference.endpoints.begin(), conference.endpoints.end(), [&](const auto& endpoint) {
            return endpoint.isClient() && (endpoint.userId == name || endpoint.meetingId == name);
        });
    // Points into the conference's own endpoints, so it mustn't be kept beyond a change of that
    // list.
    return found == conference.endpoints.end() ? nullptr : &*found;
}

Answer giveAuthority(State& state, const Request& request, Conference& conference)
{
    Endpoint* endpoint = participantOf(request, conference);
    if (!endpoint) {
        return notThere();
    }
    // Sets the right for this one endpoint; anything but "1" takes it away.
    endpoint->isOperator = request.queryText("authority") == "1";
    tellOfRole(state, conference, *endpoint, "confmgr_participant_update");
    return Answer::success();
}

/// The owner takes the host's role back, here and in the meeting service.
Answer reclaimHost(State& state, const Request& request, Conference& conference)
{
    const Endpoint* endpoint = conference.endpoint(request.parameter("device"));
    const auto person = endpoint ? personOf(state, conference, *endpoint) : std::nullopt;
    // There can only be a person where an endpoint was found, so the second test may follow the
    // pointer. The device has to be the owner's own, as serve has let nobody else through.
    if (!person || endpoint->userId != request.userId) {
        return notThere();
    }
    controlMeetingPerson(state, "makeHost", person->id);
    tellOfRole(state, conference, *endpoint, "confmgr_participant_update_host");
    return Answer::success();
}

/// An invitee says no; or somebody who is called, or already there, isn't wanted.
Answer refuse(State& state, const Request& request, Conference& conference)
{
    if (request.parameter("participant") == request.userId) {
        // The others hear of a refusal only if cancelCalls reports success, so saying no again
        // without a call doesn't repeat the news.
        if (cancelCalls(state, conference, request.userId)) {
            tellOfRefusal(state, conference, state.describe(state.people.at(request.userId)));
        }
        return Answer::success();
    }
    // The route asks for no more than an invitation, so that invitees can decline; the right to
    // turn away somebody else must therefore be checked here.
    if (!mayControl(state, conference, request.userId)) {
        return notAllowed();
    }
    // The person may be ringing, already there, or both on different devices, so both are dealt
    // with and neither is required.
    cancelCalls(state, conference, request.parameter("participant"));
    if (const Endpoint* endpoint = participantOf(request, conference)) {
        // A copy of the id, so that it outlives the endpoint should hangUp remove that.
        hangUp(state, conference, std::string(endpoint->deviceId));
    }
    return Answer::success();
}

Answer raiseHand(State& state, const Request& request, Conference& conference)
{
    Endpoint* endpoint = conference.endpoint(request.parameter("device"));
    if (!endpoint) {
        return notThere();
    }
    // Everybody moves his own hand; those who control the conference may also do it for others,
    // for example to lower a hand after the question.
    if (endpoint->userId != request.userId && !mayControl(state, conference, request.userId)) {
        return notAllowed();
    }
    endpoint->isHandUp = request.queryText("handup") == "1";
    tellOfEndpoint(state, conference, *endpoint,
                   endpoint->isHandUp ? "confmgr_endpoint_handup" : "confmgr_endpoint_handup_cancel",
                   "confmgr_endpoint_request");
    return Answer::success();
}

/// One at a time: who shares in the meeting service, or has just asked here.
Answer shareContent(State& state, const Request& request, Conference& conference)
{
    Endpoint* endpoint = conference.endpoint(request.parameter("device"));
    const bool begins = request.queryText("contentshare") == "1";
    if (!endpoint) {
        return notThere();
    }
    // Sharing can only begin on the caller's own device, even for those who control the
    // conference. They may, however, stop somebody else's.
    if (endpoint->userId != request.userId && (begins || !mayControl(state, conference, request.userId))) {
        return notAllowed();
    }
    // A device without a person in the meeting service gets an empty one, so the code below needs
    // no special case.
    const auto person = personOf(state, conference, *endpoint).value_or(MeetingPerson());
    if (!begins) {
        // Stopping gives up the reservation too, so that others needn't wait for it to run out;
        // the meeting service is only called if sharing has really begun there.
        endpoint->mayShareUntil = 0;
        if (person.isSharing) {
            setMeetingPerson(state, person.id, "sharing", false);
        }
        return Answer::success();
    }
    const auto people = meetingPeople(state, std::stoll(conference.number));
    const bool isTaken = std::any_of(people.begin(), people.end(),
                                     [&](const auto& other) { return other.isSharing && other.id != person.id; });
    // Another device that was allowed to share but may not have begun yet. Allowed at tick 50000,
    // it holds the place until 60000: at 59999 others are refused, at 60000 they are not. The
    // asking device is left out, so asking again renews its own time.
    const auto isAhead = [&](const Endpoint& other) {
        return &other != endpoint && state.tick() < other.mayShareUntil;
    };
    if (isTaken || std::any_of(conference.endpoints.begin(), conference.endpoints.end(), isAhead)) {
        return notAllowed();
    }
    // Bridges the gap until the meeting service shows the person as sharing; from then on isTaken
    // keeps the others out.
    endpoint->mayShareUntil = state.tick() + SHARE_BEGINS;
    return Answer::success();
}

Answer listEndpoints(State& state, const Request&, Conference& conference)
{
    return Answer::success({{"muteAll", Json::flag(conference.plan, "muteAll")},
                            {"allowUnmute", Json::flag(conference.plan, "allowUnmute")},
                            {"endpoints", endpointForms(state, conference)}});
}

Answer turnAsController(State& state, const Request& request, Conference& conference)
{
    // A client can only make itself the controller: the device in the path must be the one that
    // the session belongs to, and a request without a session is refused.
    if (!request.session || request.session->deviceId != request.parameter("device")) {
        return notAllowed();
    }
    // Set before callEquipment, which gets only the conference and has to find the new controller
    // in it.
    conference.running.controllerId = request.parameter("device");
    callEquipment(state, conference);
    return Answer::success();
}

// Options

Answer allowUnmute(State& state, const Request& request, Conference& conference)
{
    const bool isAllowed = request.queryText("allow") == "1";
    conference.plan["allowUnmute"] = isAllowed;
    tellOfChange(state, conference,
                 isAllowed ? "confmgr_conference_change_allow_unmute" : "confmgr_conference_change_not_allow_unmute");
    return Answer::success();
}

Answer changeInviteMode(State& state, const Request& request, Conference& conference)
{
    // Kept as text, because addParticipants compares it with "1".
    conference.plan["inviteMode"] = request.queryText("invitemode");
    tellOfChange(state, conference, "confmgr_conference_change_invite_mode",
                 {{"inviteMode", conference.plan["inviteMode"]}});
    return Answer::success();
}

/// Every client reports what it sees. The lock is the meeting service's, whatever a report says of it.
Answer synchronise(State& state, const Request& request, Conference& conference)
{
    // Acts only if the report has a boolean of that name and the plan differs from the value. Many
    // clients reporting the same thing thus cause one event, not one each.
    const auto change = [&](const char* name, bool value, const char* operation) {
        if (Json::member(request.body, name).is_boolean() && Json::flag(conference.plan, name) != value) {
            conference.plan[name] = value;
            tellOfChange(state, conference, operation, {{name, value}});
        }
    };
    // The report only prompts the comparison: if it says false while the meeting is locked, the
    // plan still becomes true.
    change("locked", isMeetingLocked(state, std::stoll(conference.number)), "confmgr_conference_change_lock");
    if (mayControl(state, conference, request.userId)) {
        // Unlike the lock, this value is taken from the report, hence only from those who control
        // the conference.
        change("recordStatus", Json::flag(request.body, "recordStatus"), "confmgr_conference_change_recordstatus");
    }
    return Answer::success();
}

/// What a client has no device for, so that the others see it.
Answer synchroniseDevice(State& state, const Request& request, Conference& conference)
{
    Endpoint* endpoint = conference.endpoint(request.parameter("device"));
    if (!endpoint || endpoint->userId != request.userId) {
        return notThere();
    }
    // The reference leads to the endpoint's own field. A name that the report lacks falls back to
    // the present value and so changes nothing; otherwise the two differ, and flipping the field
    // is the same as assigning it.
    const auto change = [&](const char* name, bool& exists, const char* operation) {
        if (exists != Json::flag(request.body, name, exists)) {
            exists = !exists;
            tellOfEndpoint(state, conference, *endpoint, operation);
        }
    };
    change("microphone", endpoint->hasMicrophone, "confmgr_endpoint_change_microphone");
    change("camera", endpoint->hasCamera, "confmgr_endpoint_change_camera");
    return Answer::success();
}

Answer record(State&, const Request&, Conference&)
{
    return Answer::failure("OPERATION_NOT_PERMIT", 403, "Nothing is recorded here.");
}

/// Reports on what the meeting service keeps anyway.
Answer takeNote(State&, const Request&, Conference&)
{
    // The checks in serve have been made by now, so a ping for a conference that is over gets an
    // error instead of this success.
    return Answer::success();
}

// Check-in and roll call

json checkInEvent(const Conference& conference)
{
    const Conference::Poll& checkIn = conference.running.checkIn;
    // The start also serves as the check-in's identity: clients put it into the path of their
    // answer, where takeCheckIn compares it. An end of 0 means that no end was set.
    return {{"event", "confmgr_conference_sign"},
            {"confId", conference.id},
            {"signing", checkIn.isOpen},
            {"signCreatedAt", checkIn.start},
            {"signEndAt", checkIn.end}};
}

// Without a screen object the event goes out with no "screen" at all. The conference's id is added
// to the event's copy, not to the stored screen.
json layoutEvent(const Conference& conference)
{
    json event = {{"event", "confmgr_conference_change_layout"}, {"confId", conference.id}};
    if (conference.running.screen.is_object()) {
        event["screen"] = conference.running.screen;
        event["screen"]["conferenceId"] = conference.id;
    }
    return event;
}

void tellThoseThere(State& state, const Conference& conference, const json& event,
                    const std::function<bool(const std::string& userId)>& isMeant = {})
{
    std::set<std::string> told;
    for (const Endpoint& endpoint : conference.endpoints) {
        // Each user is told once, even with several clients there. An empty isMeant means
        // everybody. The insertion has to stay last, since it marks the user as told.
        if (endpoint.isClient() && (!isMeant || isMeant(endpoint.userId)) && told.insert(endpoint.userId).second) {
            state.notify(endpoint.userId, conference.tenantId, "confmanager_event", event);
        }
    }
}

Answer controlCheckIn(State& state, const Request& request, Conference& conference)
{
    const json& config = Json::object(request.body, "signConfig");
    if (Json::flag(config, "signing")) {
        beginCheckIn(state, conference, Json::number(config, "duration"));
    } else {
        endCheckIn(state, conference);
    }
    // After a start these belong to the new check-in; after an end they are what was gathered,
    // since endCheckIn leaves them in place.
    return Answer::success({{"results", conference.running.checkIn.results}});
}

Answer controlRollCall(State& state, const Request& request, Conference& conference)
{
    Conference::Poll& rollCall = conference.running.rollCall;
    if (Json::flag(Json::object(request.body, "rollConfig"), "rolling")) {
        // Replaces the whole poll, so starting again drops earlier answers. No end is given, and
        // unlike a check-in no event is sent from here.
        rollCall = {true, state.tick()};
    } else {
        rollCall.isOpen = false;
    }
    return Answer::success({{"results", rollCall.results}});
}

/// Everybody answers for himself.
Answer takeResult(State& state, const Request& request, Conference& conference, Conference::Poll& poll)
{
    const Endpoint* endpoint = conference.endpoint(Json::text(request.body, "externalDeviceId"));
    if (!endpoint || endpoint->userId != request.userId) {
        return notThere(403);
    }
    // Answers count only while the poll runs, so one that comes after it was closed is refused.
    if (!poll.runsAt(state.tick())) {
        return notAllowed();
    }
    // Kept by device: a second answer from the same device replaces the first, while a user's
    // other devices have entries of their own.
    poll.results[endpoint->deviceId] = Json::flag(request.body, "result");
    return Answer::success();
}

Answer takeCheckIn(State& state, const Request& request, Conference& conference)
{
    Conference::Poll& checkIn = conference.running.checkIn;
    // An answer to an earlier check-in mustn't count for the present one. If the one begun at 5000
    // was followed by another at 9000, a result sent to ".../sign/5000/result" is refused.
    return request.parameter("start") == std::to_string(checkIn.start) ? takeResult(state, request, conference, checkIn)
                                                                       : notAllowed();
}

Answer takeRollCall(State& state, const Request& request, Conference& conference)
{
    return takeResult(state, request, conference, conference.running.rollCall);
}

// Who may ask

using Control = Answer (*)(State&, const Request&, Conference&);
// Not a scale to compare by size: serve tests for single values. Invited also admits those who
// haven't joined, Present needs no more than being there, Leading needs mayControl, and Owning
// needs the owner himself.
enum Right { Invited, Present, Leading, Owning };

Answer serve(State& state, const Request& request, const std::string& conferenceId, Control control, Right right)
{
    auto& all = state.part<Conferences>().all;
    const auto found = all.find(conferenceId);
    // A conference of another tenant, or one that is over, gets the same answer as an unknown id.
    if (found == all.end() || found->second.tenantId != request.tenantId || found->second.isOver) {
        return conferenceNotFound();
    }
    Conference& conference = found->second;
    const bool leads = mayControl(state, conference, request.userId);
    // Those who may control the conference pass without being there; others have to be there, or
    // be invited where that is enough.
    if (!leads && !conference.isThere(request.userId) && !(right == Invited && conference.isInvited(request.userId))) {
        return notThere(403);
    }
    if ((right == Leading && !leads) || (right == Owning && conference.ownerId != request.userId)) {
        return notAllowed();
    }
    return control(state, request, conference);
}

} // namespace

void remindOfEnd(State& state, const Conference& conference)
{
    // Built once, so that everyone who is told gets the same mentionId, while each reminder has a
    // new one.
    const json event = {{"event", "confmgr_terminate_mention"},
                        {"confId", conference.id},
                        {"title", Json::text(conference.plan, "title")},
                        {"mentionId", randomHex(12)}};
    tellThoseThere(state, conference, event, [&](const auto& userId) { return mayControl(state, conference, userId); });
}

// Has to be called again whenever the end moves, since the timers set here serve only the end that
// they were made for.
void watchEnd(State& state, const Conference& conference)
{
    const std::int64_t end = conference.end();
    if (end < state.tick()) {
        return;
    }
    // Timers aren't cancelled but check when they fire. If the end moves from 600000 to 900000,
    // those for 600000 find another end and do nothing. The same goes for a conference that is
    // gone or has nobody left in it.
    const auto ifStillRunningAt = [&](std::int64_t time, void (*act)(State&, Conference&)) {
        // With two minutes left the reminder would be due at 120000 - 300000 = -180000, which
        // becomes 0, so it comes at once.
        const std::chrono::milliseconds wait(std::max<std::int64_t>(0, time - state.tick()));
        // Holds the id and looks the conference up again, because a reference might no longer be
        // valid when the timer fires. The State is held by reference and must outlive the timer.
        state.later(wait, [&state, id = conference.id, end, act] {
            auto& all = state.part<Conferences>().all;
            const auto found = all.find(id);
            if (found != all.end() && found->second.end() == end && !found->second.endpoints.empty()) {
                act(state, found->second);
            }
        });
    };
    ifStillRunningAt(end - REMINDER, [](State& state, Conference& due) {
        // Notes the end that was reminded of and compares the one noted before. Several timers for
        // the same end thus remind once, and a moved end is reminded of anew.
        if (std::exchange(due.running.remindedEnd, due.end()) != due.end()) {
            remindOfEnd(state, due);
        }
    });
    ifStillRunningAt(end, [](State& state, Conference& due) { endConference(state, due, "CONFERENCE_TIME_UP"); });
}

void beginCheckIn(State& state, Conference& conference, std::int64_t seconds)
{
    constexpr std::int64_t DAY = 24 * 60 * 60;
    const std::int64_t now = state.tick();
    // Begun at tick 1000000 for 60 seconds, it ends at 1060000. More than a day is cut to a day
    // before the multiplication, which therefore can't overflow; 0 or less means no end. The new
    // poll replaces the old one along with its answers.
    conference.running.checkIn = {true, now, seconds > 0 ? now + 1000 * std::min(seconds, DAY) : 0};
    tellThoseThere(state, conference, checkInEvent(conference));
}

void endCheckIn(State& state, Conference& conference)
{
    // Only closes the poll; its start and its answers stay, and controlCheckIn returns the latter.
    conference.running.checkIn.isOpen = false;
    tellThoseThere(state, conference, checkInEvent(conference));
}

void pushLayout(State& state, Conference& conference, json screen)
{
    // Kept as well as sent, so that tellNewcomer can pass it to those who join later.
    conference.running.screen = std::move(screen);
    tellThoseThere(state, conference, layoutEvent(conference));
}

// Brings somebody who joins up to date with a running check-in and the present layout. The user
// must already be among the endpoints, since only those are reached.
void tellNewcomer(State& state, const Conference& conference, const std::string& userId)
{
    const auto isNewcomer = [&userId](const std::string& other) { return other == userId; };
    if (conference.running.checkIn.runsAt(state.tick())) {
        tellThoseThere(state, conference, checkInEvent(conference), isNewcomer);
    }
    if (conference.running.screen.is_object()) {
        tellThoseThere(state, conference, layoutEvent(conference), isNewcomer);
    }
}

void addControlRoutes(Router& router)
{
    const std::string conferences = "/api/quivvel/confmgr/{version}/conference";
    const std::string conference = conferences + "/{conference}";
    const std::string endpoint = conference + "/endpoint/{device}";
    // The names in braces are what the controls ask for with request.parameter, so the two have to
    // be changed together.
    const std::tuple<const char*, std::string, Control, Right> controls[] = {
        {"post", conference + "/participant", addParticipants, Present},
        {"put", conference + "/participant/{participant}/control/authority", giveAuthority, Owning},
        {"put", conference + "/participant/{participant}/deny", refuse, Invited},
        {"put", conference + "/control/allowunmute", allowUnmute, Leading},
        {"put", conference + "/control/invitemode", changeInviteMode, Leading},
        {"put", conference + "/control/record", record, Present},
        {"put", conference + "/control/sign", controlCheckIn, Leading},
        {"put", conference + "/control/sign/{start}/result", takeCheckIn, Present},
        {"put", conference + "/control/roll", controlRollCall, Leading},
        {"put", conference + "/control/roll/{start}/result", takeRollCall, Present},
        {"put", conference + "/syncdata", synchronise, Present},
        {"get", conference + "/controlpanel/", listEndpoints, Present},
        {"put", endpoint + "/control/authority", reclaimHost, Owning},
        {"put", endpoint + "/control/disconnect", disconnect, Leading},
        {"put", endpoint + "/handup", raiseHand, Present},
        {"get", endpoint + "/ping", takeNote, Present},
        {"put", endpoint + "/connection", takeNote, Present},
        {"put", endpoint + "/contentshare", shareContent, Present},
        {"put", endpoint + "/syncdata", synchroniseDevice, Present},
        {"put", endpoint + "/turnascontroller", turnAsController, Leading},
    };
    for (const auto& [verb, path, control, right] : controls) {
        // The control and its right are copied into the handler, because the table is gone once
        // this function returns.
        router.add(verb, path, [control = control, right = right](State& state, const Request& request) {
            return serve(state, request, request.parameter("conference"), control, right);
        });
    }
    // Here the conference is named in the body and not in the path, so this route can't go through
    // the table.
    router.add("put", conferences + "/control/synccontrolpanel", [](State& state, const Request& request) {
        return serve(state, request, Json::text(request.body, "conferenceId"), takeNote, Leading);
    });
}
