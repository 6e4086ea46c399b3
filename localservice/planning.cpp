// Booking, changing and deleting conferences and series.

#include "calls.h"
#include "qorjson.h"
#include "router.h"

#include <algorithm>
#include <optional>
#include <utility>

using nlohmann::json;
namespace Json = Qor::Json;

namespace {

constexpr std::int64_t MINUTE = 60 * 1000;
constexpr char SCHEDULED[] = "confmgr_scheduled_success";
constexpr char DELETED[] = "confmgr_deleted_success";
constexpr const char* SERIES_MEMBERS[] = {"type",    "parentId", "cron", "recurrenceStartTime", "recurrenceEndTime",
                                          "timeZone"};

Answer notAllowed()
{
    return Answer::failure("OPERATION_NOT_PERMIT", 403);
}

// Plans

std::string newNumber(State& state, const Conference& conference)
{
    // The search starts from a hash of the conference's id and steps on past numbers in use. The
    // remainder keeps it between 2000000 and 2999999 behind the tenant's prefix: after 2999999
    // comes 2000000 again.
    const auto& all = state.part<Conferences>().all;
    for (std::uint64_t digits = std::stoull(sha256Hex(conference.id).substr(0, 12), nullptr, 16);; ++digits) {
        const std::string number =
            state.tenants.at(conference.tenantId).prefix + std::to_string(2000000 + digits % 1000000);
        if (std::none_of(all.begin(), all.end(), [&](const auto& entry) { return entry.second.number == number; })) {
            return number;
        }
    }
}

/// The number that the plan shares with its room or its owner, if any.
std::string sharedNumber(State& state, const json& plan, const std::string& ownerId)
{
    // A room that exists goes before the owner's own meeting number. An empty result means that
    // nothing is shared, and setPlan() then asks newNumber() for a number.
    const auto& rooms = state.part<Conferences>().rooms;
    const auto room = rooms.find(Json::text(plan, "roomId"));
    if (!Json::flag(plan, "usePmi", room != rooms.end())) {
        return {};
    }
    return room != rooms.end() ? room->second.number : std::to_string(state.people.at(ownerId).meetingNumber);
}

/// The number stays while it fits the plan, and while anybody is there.
void setPlan(State& state, Conference& conference, json plan)
{
    const std::string shared = sharedNumber(state, plan, conference.ownerId);
    // This compares against the plan that the conference still has, so the new one may only be
    // stored at the end. The id, tenant and owner must be set before, since both sources of a
    // number read them.
    if (conference.number.empty() ||
        (conference.endpoints.empty() && shared != sharedNumber(state, conference.plan, conference.ownerId))) {
        conference.number = shared.empty() ? newNumber(state, conference) : shared;
    }
    json participants = Json::array(plan, "participants");
    // The owner is always among the participants: if the plan leaves him out, he goes in at the
    // front as an operator.
    if (std::none_of(participants.begin(), participants.end(),
                     [&](const json& person) { return Json::text(person, "userId") == conference.ownerId; })) {
        participants.insert(participants.begin(),
                            json{{"type", "USER"}, {"userId", conference.ownerId}, {"isOperator", true}});
    }
    plan["participants"] = participants;
    conference.plan = std::move(plan);
}

void eraseSeriesMembers(json& plan)
{
    for (const char* name : SERIES_MEMBERS) {
        plan.erase(name);
    }
}

/// The plan with a client's wishes. Only a series takes those that concern a series.
json changed(json plan, json wishes, bool isSeries)
{
    // Neither may enter a stored plan from outside: takeRoom() reads "force" from the request
    // itself, and makeOccurrences() sets "parentId".
    wishes.erase("force");
    wishes.erase("parentId");
    if (!isSeries) {
        eraseSeriesMembers(wishes);
    }
    // Members that the wishes name replace those of the plan, and the others stay, so a client may
    // send only what it changes.
    plan.update(wishes);
    // Without a positive length a conference would end when it starts or earlier, so it gets an
    // hour, which is 3600000 milliseconds.
    if (Json::number(plan, "duration") <= 0) {
        plan["duration"] = 60 * MINUTE;
    }
    return plan;
}

Span timeOf(const json& plan)
{
    return {Json::number(plan, "startTime"), Json::number(plan, "startTime") + Json::number(plan, "duration")};
}

// Starts

void inviteOwner(State& state, const Conference& conference, const char* callType = nullptr)
{
    json event = conferenceForm(state, conference);
    event["event"] = "confmgr_invitation";
    event["immediate"] = true;
    if (callType) {
        event["callType"] = callType;
    }
    state.notify(conference.ownerId, conference.tenantId, "confmanager_event", event);
}

void inviteOwnerAtStart(State& state, const Conference& planned)
{
    const std::chrono::milliseconds wait(planned.start() - state.tick());
    if (wait.count() <= 0) {
        return;
    }
    // The callback holds the id rather than a reference, because the conference may be erased or
    // replaced while it waits. It also remembers the start, so that a callback for a time that has
    // since been changed does nothing.
    state.later(wait, [&state, id = planned.id, start = planned.start()] {
        auto& all = state.part<Conferences>().all;
        const auto found = all.find(id);
        if (found == all.end() || found->second.start() != start) {
            return;
        }
        Conference& conference = found->second;
        // Several callbacks can wait for one start: a conference moved from ten to eleven and back
        // to ten has two for ten. The first one records the start, and the second finds it
        // recorded and stays silent. It is recorded even if the owner is there already and needs
        // no invitation.
        if (std::exchange(conference.announcedStart, start) != start && !conference.isOver &&
            !conference.isThere(conference.ownerId)) {
            inviteOwner(state, conference, "SCHEDULE");
        }
    });
}

// Rooms

Answer refuseConflict(State& state, const std::vector<Conference*>& others, const char* type)
{
    // The body lists the conferences in the way, so that the client can show them or ask again
    // with "force".
    Answer answer = Answer::failure(type, 409);
    answer.body["reason"] = json::array();
    for (const Conference* other : others) {
        answer.body["reason"].push_back(conferenceForm(state, *other));
    }
    return answer;
}

/// What ends before its time stays planned: who is too early, or has called his room's number and found this one, ends
/// it to go again. To call it off, its owner deletes it.
void endRunning(State& state, Conference& conference)
{
    if (conference.start() <= state.tick()) {
        endConference(state, conference, "HOST_END");
        return;
    }
    // Its start is still to come, so it is closed for those who are in it now, but counts as not
    // over and has its number opened again.
    closeConference(state, conference, "HOST_END");
    conference.isOver = false;
    closeRoom(state, conference);
    openNumber(state, conference);
}

/// Makes sure of the plan's room for these times, or gives the refusal.
std::optional<Answer> takeRoom(State& state, const Request& request, const json& plan, const std::vector<Span>& times,
                               const std::string& ownId, bool isForNow = false)
{
    // An empty result means that the caller may go on. By then the conferences in the way have
    // been ended, so this belongs before the caller's own changes, but after the plan has its
    // final times.
    auto& conferences = state.part<Conferences>();
    const std::string roomId = Json::text(plan, "roomId");
    if (roomId.empty()) {
        return std::nullopt;
    }
    const auto room = conferences.rooms.find(roomId);
    // A room that the user may not use gets the same answer as one that doesn't exist.
    if (room == conferences.rooms.end() || !room->second.isOpenTo(request.tenantId, request.userId)) {
        return Answer::failure("ROOM_NOT_FOUND", 404);
    }
    const std::vector<Conference*> others = conferences.holding(roomId, times, ownId, isForNow);
    // This holds at once if nothing is in the way. Otherwise the request must say "force", and the
    // user must own the room or every one of the conflicting conferences. A single one that fails
    // the test refuses the whole request before anything has been ended.
    const bool mayEndThem = std::all_of(others.begin(), others.end(), [&](const Conference* other) {
        return Json::flag(request.body, "force") &&
               (other->ownerId == request.userId || room->second.ownerId == request.userId);
    });
    if (!mayEndThem) {
        const bool isRunning =
            std::any_of(others.begin(), others.end(), [](const Conference* other) { return other->isForNow(); });
        return refuseConflict(state, others, isRunning ? "CONFERENCE_ADHOC_CONFLICT" : "CONFERENCE_ROOM_CONFLICT");
    }
    // A conference for now needs the room only for the moment, so what is planned for later and
    // merely has people in it early stays planned. A booking for a later time ends the others for
    // good.
    for (Conference* other : others) {
        if (isForNow) {
            endRunning(state, *other);
        } else {
            endConference(state, *other, "HOST_END");
        }
    }
    return std::nullopt;
}

/// Whoever calls a shared number means what was planned under it, and a conference for now beside that gets its own.
void leaveNumberToOthers(State& state, json& plan, const std::string& ownerId, const std::string& ownId)
{
    // Turning "usePmi" off makes sharedNumber() give nothing, so that setPlan() picks a fresh
    // number. Another conference counts if people are in it or its time overlaps, which is why the
    // plan must have its start time already. `ownId` keeps a conference that is being changed from
    // standing in its own way.
    const std::string shared = sharedNumber(state, plan, ownerId);
    const auto& all = state.part<Conferences>().all;
    if (std::any_of(all.begin(), all.end(), [&](const auto& entry) {
            const Conference& other = entry.second;
            return other.number == shared && other.id != ownId && !other.isOver &&
                   (!other.endpoints.empty() || timeOf(plan).overlaps({other.start(), other.end()}));
        })) {
        plan["usePmi"] = false;
    }
}

// Series

/// By the clock of whoever wishes it.
json seriesPlan(const json& plan, const Request& request)
{
    // The time zone is set after the merge, so that the one of the request replaces whatever the
    // body or the old plan says.
    json wished = changed(plan, request.body, true);
    wished["timeZone"] = timeZoneOf(request);
    return wished;
}

// One id for each local day, such as "ab12-20300115" for a series "ab12". Working out the same day
// again gives the same id even if the time of day has changed, and comingTimes() relies on that to
// recognise occurrences that were dropped or have begun.
std::string occurrenceId(const Series& series, const json& plan, const Span& time)
{
    return series.id + "-" + localDay(time.start, Json::text(plan, "timeZone"));
}

// Reaching the start isn't enough: planned from ten to eleven and still empty at half past ten, it
// hasn't begun and can be replaced. It counts as begun once somebody is in it, it is over or its
// end has passed.
bool hasBegun(State& state, const Conference& conference)
{
    return conference.isOver || !conference.endpoints.empty() || conference.end() < state.tick();
}

// The pointers lead into the map and stay valid while other entries come and go, but not once
// their own entry is erased.
std::vector<Conference*> occurrencesOf(State& state, const Series& series)
{
    std::vector<Conference*> found;
    for (auto& [id, conference] : state.part<Conferences>().all) {
        if (conference.seriesId() == series.id) {
            found.push_back(&conference);
        }
    }
    return found;
}

void makeOccurrences(State& state, const Series& series)
{
    for (const Span& time : comingTimes(state, series, series.plan)) {
        // Copies the conference part of the series, so that each occurrence has its number, owner
        // and participants. An entry of the same id is overwritten, which can't hit one that has
        // begun, since comingTimes() leaves those out.
        Conference occurrence = series;
        occurrence.id = occurrenceId(series, series.plan, time);
        occurrence.plan.update({{"parentId", series.id}, {"startTime", time.start}, {"immediate", false}});
        state.part<Conferences>().all[occurrence.id] = occurrence;
    }
    openNumber(state, series);
}

/// Those that haven't begun; without any, the series stands for them.
std::vector<Conference> comingOf(State& state, const Series& series)
{
    // These are copies, so they can still be announced after the entries have been erased. The ids
    // of a series differ only in the day, written as year, month and day, so the order of the map
    // is also the order of time.
    std::vector<Conference> coming;
    for (const Conference* occurrence : occurrencesOf(state, series)) {
        if (!hasBegun(state, *occurrence)) {
            coming.push_back(*occurrence);
        }
    }
    // The result is never empty, and announceSeries() depends on that when it takes the first.
    if (coming.empty()) {
        coming.push_back(series);
        coming.back().plan["parentId"] = series.id;
    }
    return coming;
}

/// Gives what it has erased.
std::vector<Conference> eraseComing(State& state, const Series& series)
{
    // Occurrences that have begun stay in the map. If the series stands for its occurrences, its
    // own id is looked up among the conferences, and erasing an id that isn't there does nothing.
    std::vector<Conference> coming = comingOf(state, series);
    for (const Conference& occurrence : coming) {
        state.part<Conferences>().all.erase(occurrence.id);
    }
    return coming;
}

/// Everybody but the invitees of `others` hears of the first that he is invited to, which stands for the whole series.
void tellOfSeries(State& state, const std::vector<Conference>& occurrences, const char* event,
                  const Conference& others = {})
{
    std::set<std::string> told;
    for (const Conference& occurrence : occurrences) {
        json form = conferenceForm(state, occurrence);
        form["event"] = event;
        for (const json& participant : Json::array(occurrence.plan, "participants")) {
            const std::string user = Json::text(participant, "userId");
            // The insertion succeeds once for each user, so somebody invited to ten occurrences
            // gets one message, with the form of the earliest.
            if (!others.isInvited(user) && told.insert(user).second) {
                state.notify(user, occurrence.tenantId, "confmanager_event", form);
            }
        }
    }
}

/// Tells of it, and gives its next occurrence.
Conference announceSeries(State& state, const Series& series)
{
    const std::vector<Conference> coming = comingOf(state, series);
    for (const Conference& occurrence : coming) {
        inviteOwnerAtStart(state, occurrence);
    }
    tellOfSeries(state, coming, SCHEDULED);
    return coming.front();
}

std::optional<Answer> takeRoomForSeries(State& state, const Request& request, const Series& series, const json& plan)
{
    // The plan is passed beside the series because updateSeries() checks a plan that the series
    // doesn't have yet. A new series comes in empty here, with no dropped days.
    const std::vector<Span> times = comingTimes(state, series, plan);
    if (times.empty()) {
        return Answer::failure("BAD_REQUEST", 400, "No day of the series is still to come.");
    }
    return takeRoom(state, request, plan, times, series.id);
}

Answer createSeries(State& state, const Request& request)
{
    // The room is settled first, so a refused request leaves no series behind.
    const json plan = seriesPlan(json::object(), request);
    if (const auto refusal = takeRoomForSeries(state, request, {}, plan)) {
        return *refusal;
    }
    const Series& series = planSeries(state, request.tenantId, request.userId, plan);
    announceSeries(state, series);
    return Answer::success(series.id);
}

Answer updateSeries(State& state, const Request& request, Series& series)
{
    const json plan = seriesPlan(series.plan, request);
    if (const auto refusal = takeRoomForSeries(state, request, series, plan)) {
        return *refusal;
    }
    // The order matters: the old occurrences are taken out as copies while they still show the old
    // plan, then the series changes and makes new ones. Those no longer invited hear of the
    // deletion, and the invitees of the new plan get only the announcement that follows.
    // Occurrences that have begun keep their old plan.
    const std::vector<Conference> before = eraseComing(state, series);
    setPlan(state, series, plan);
    makeOccurrences(state, series);
    tellOfSeries(state, before, DELETED, series);
    return Answer::success(conferenceForm(state, announceSeries(state, series)));
}

void eraseSeries(State& state, const Series& series)
{
    tellOfSeries(state, eraseComing(state, series), DELETED);
    // The key is copied because series.id lives in the entry that is being erased. The reference
    // is dead afterwards, so callers must not touch the series again.
    state.part<Conferences>().series.erase(std::string(series.id));
}

Answer cancelSeries(State& state, const Request& request, Series& series)
{
    eraseSeries(state, series);
    return Answer::success({{"conferenceid", request.parameter("conference")}});
}

Answer terminateSeries(State& state, const Request&, Series& series)
{
    // What hasn't begun is erased, and its copies are marked as over before they are sent to the
    // invitees. The occurrences still in the map after that have begun, and of these only the ones
    // with people in them need ending.
    std::vector<Conference> ended = eraseComing(state, series);
    for (Conference& occurrence : ended) {
        occurrence.isOver = true;
    }
    tellOfSeries(state, ended, "confmgr_terminated_success");
    for (Conference* occurrence : occurrencesOf(state, series)) {
        if (!occurrence->endpoints.empty()) {
            endConference(state, *occurrence, "HOST_END");
        }
    }
    state.part<Conferences>().series.erase(std::string(series.id));
    return Answer::success();
}

// Remembers the day as dropped, or the next change of the series would make the occurrence again.
// Nothing happens for a conference that belongs to no series.
void dropFromSeries(State& state, const Conference& conference)
{
    auto& series = state.part<Conferences>().series;
    if (const auto found = series.find(conference.seriesId()); found != series.end()) {
        found->second.dropped.insert(conference.id);
    }
}

// Single conferences

void eraseConference(State& state, Conference& conference)
{
    // Telling people and dropping the day both need the conference, so the entry goes last. Its
    // key is copied because the id lives in that entry, and the reference is dead afterwards.
    announceConference(state, conference, DELETED);
    if (!conference.isOver) {
        closeConference(state, conference, "HOST_END");
    }
    dropFromSeries(state, conference);
    state.part<Conferences>().all.erase(std::string(conference.id));
}

void announceBooking(State& state, const Conference& conference, bool startsNow)
{
    announceConference(state, conference, SCHEDULED);
    if (startsNow) {
        inviteOwner(state, conference);
    } else {
        inviteOwnerAtStart(state, conference);
    }
}

Answer create(State& state, const Request& request)
{
    if (!request.body.is_object()) {
        return Answer::failure("BAD_REQUEST");
    }
    if (Json::text(request.body, "type") == "1") {
        return createSeries(state, request);
    }
    json plan = changed(json::object(), request.body, false);
    // A missing start time, like the flag, means now. The current time is then written into the
    // plan, because the checks for the room and for the number both read the time from there.
    const bool startsNow = Json::number(plan, "startTime") <= 0 || Json::flag(plan, "immediate");
    if (startsNow) {
        plan.update({{"startTime", state.tick()}, {"immediate", true}});
    }
    if (const auto refusal = takeRoom(state, request, plan, {timeOf(plan)}, {}, startsNow)) {
        return *refusal;
    }
    if (startsNow) {
        leaveNumberToOthers(state, plan, request.userId, {});
    }
    const Conference& conference = planConference(state, request.tenantId, request.userId, plan);
    announceBooking(state, conference, startsNow);
    return Answer::success(conference.id);
}

// An invitee may change nothing but the participants, and not even those if the invite mode is
// "1".
bool mayAddParticipants(const Request& request, const Conference& conference)
{
    return Json::text(conference.plan, "inviteMode") != "1" && request.body.contains("participants");
}

/// Of an invitee's wishes only the new participants count.
void addParticipants(const Request& request, Conference& conference)
{
    json& participants = conference.plan["participants"];
    for (const json& added : Json::array(request.body, "participants")) {
        // The same person with another device counts as a new participant. Since the list grows
        // during the loop, an entry that the request names twice is also added once.
        const bool isKnown = std::any_of(participants.begin(), participants.end(), [&](const json& known) {
            return Json::text(known, "userId") == Json::text(added, "userId") &&
                   Json::text(known, "deviceId") == Json::text(added, "deviceId");
        });
        if (!isKnown && added.is_object()) {
            participants.push_back(added);
            // Whatever the request claims, nobody becomes an operator through an invitee.
            participants.back()["isOperator"] = false;
        }
    }
}

Answer updateAsInvitee(State& state, const Request& request, Conference& conference)
{
    if (!mayAddParticipants(request, conference)) {
        return notAllowed();
    }
    // Announced on both sides of the change, so that the deletion goes out with the old
    // participants and the booking with the new ones.
    announceConference(state, conference, DELETED);
    addParticipants(request, conference);
    announceConference(state, conference, SCHEDULED);
    return Answer::success(conferenceForm(state, conference));
}

Answer updateSeriesAsInvitee(State& state, const Request& request, Series& series)
{
    if (!series.isInvited(request.userId) || !mayAddParticipants(request, series)) {
        return notAllowed();
    }
    addParticipants(request, series);
    // Existing occurrences have their own copies of the plan and must be changed one by one; the
    // series itself is changed for those still to be made.
    for (Conference* occurrence : occurrencesOf(state, series)) {
        addParticipants(request, *occurrence);
    }
    return Answer::success(conferenceForm(state, announceSeries(state, series)));
}

Answer update(State& state, const Request& request, Conference& conference)
{
    if (conference.isOver) {
        return conferenceNotFound();
    }
    if (conference.ownerId != request.userId) {
        return updateAsInvitee(state, request, conference);
    }
    json plan = changed(conference.plan, request.body, false);
    // Unlike create(), this doesn't look at "immediate": the merged plan still has that flag if
    // the conference was once started at once, and any later change would then move its start to
    // now.
    const bool startsNow = Json::number(plan, "startTime") <= 0;
    if (startsNow) {
        plan.update({{"startTime", state.tick()}, {"immediate", true}});
    }
    const Span time = timeOf(plan);
    if (const auto refusal = takeRoom(state, request, plan, {time}, conference.id, startsNow)) {
        return *refusal;
    }
    if (startsNow) {
        leaveNumberToOthers(state, plan, conference.ownerId, conference.id);
    }
    // From here on nothing can be refused. The deletion is announced first, while the conference
    // still has its old plan.
    announceConference(state, conference, DELETED);
    // An occurrence with a time of its own leaves its series. Its day is dropped so that the
    // series won't make it again, and without "parentId" later changes to the series pass it by.
    // This must come before setPlan(), as the link to the series is in the old plan.
    if (time.start != conference.start() || time.end != conference.end()) {
        dropFromSeries(state, conference);
        eraseSeriesMembers(plan);
    }
    setPlan(state, conference, plan);
    openNumber(state, conference);
    announceBooking(state, conference, startsNow);
    return Answer::success(conferenceForm(state, conference));
}

Answer cancel(State& state, const Request& request, Conference& conference)
{
    if (conference.ownerId != request.userId) {
        return notAllowed();
    }
    eraseConference(state, conference);
    // The answer takes the id from the request, because the conference no longer exists.
    return Answer::success({{"conferenceid", request.parameter("conference")}});
}

Answer terminate(State& state, const Request& request, Conference& conference)
{
    // The host's own goodbye, which comes first, may have ended it already.
    if (conference.isOver && conference.formerHosts.count(request.userId) == 0) {
        return conferenceNotFound();
    }
    if (!mayEnd(state, conference, request.userId)) {
        return notAllowed();
    }
    // If that goodbye ended the conference before its planned start, this sets it back to planned.
    endRunning(state, conference);
    return Answer::success();
}

Answer extend(State& state, const Request& request, Conference& conference)
{
    if (conference.isOver) {
        return conferenceNotFound();
    }
    const std::string mentionId = request.queryText("refMentionId");
    if (conference.running.answeredMentions.count(mentionId) != 0) { // Several people are asked the same.
        return Answer::success();
    }
    // The minutes are added to the present end, so extensions add up: an hour extended by 15
    // minutes lasts 4500000 milliseconds.
    const Span time = {conference.start(), conference.end() + request.queryNumber("minutes") * MINUTE};
    const std::vector<Conference*> others =
        state.part<Conferences>().holding(Json::text(conference.plan, "roomId"), {time}, conference.id);
    const json& givenUp = Json::array(request.body, "deletedConferences");
    // What is in the way must go completely or not at all: the owner of this conference has to
    // name every one of them as given up, and one missing id refuses the request before anything
    // is erased. With nothing in the way this holds at once.
    const bool isFree = std::all_of(others.begin(), others.end(), [&](const Conference* other) {
        return conference.ownerId == request.userId && std::count(givenUp.begin(), givenUp.end(), other->id) != 0;
    });
    if (!isFree) {
        return refuseConflict(state, others, "CONFERENCE_ROOM_CONFLICT");
    }
    for (Conference* other : others) {
        eraseConference(state, *other);
    }
    conference.plan["duration"] = time.end - time.start;
    // A second answer to the same question then succeeds without adding time again. Requests
    // without a mention aren't remembered, so each of them extends.
    if (!mentionId.empty()) {
        conference.running.answeredMentions.insert(mentionId);
    }
    watchEnd(state, conference);
    announceConference(state, conference, "confmgr_conference_extend");
    return Answer::success();
}

Answer refuseOthers(State&, const Request&, Series&)
{
    return notAllowed();
}

/// For the conference that the path names, or for the series; the last is for those who don't own that.
Router::Route onNamed(Answer (*single)(State&, const Request&, Conference&),
                      Answer (*whole)(State&, const Request&, Series&) = nullptr,
                      Answer (*wholeForOthers)(State&, const Request&, Series&) = refuseOthers)
{
    return [single, whole, wholeForOthers](State& state, const Request& request) {
        // Single conferences, occurrences included, are looked up first, and a series only if none
        // is found.
        if (Conference* conference = namedConference(state, request)) {
            return single(state, request, *conference);
        }
        auto& series = state.part<Conferences>().series;
        const auto found = series.find(request.parameter("conference"));
        // A series of another tenant gets the same answer as an unknown one, and so does a request
        // that has no handler for series.
        if (!whole || found == series.end() || found->second.tenantId != request.tenantId) {
            return conferenceNotFound();
        }
        // Ownership of a series is decided here, so the handlers for a whole series don't check it
        // themselves. Those for single conferences do.
        return (found->second.ownerId == request.userId ? whole : wholeForOthers)(state, request, found->second);
    };
}

template<class Planned>
Planned& addTo(std::map<std::string, Planned>& list, const std::string& tenantId, const std::string& ownerId,
               const std::string& id)
{
    // Without an id a random one is made. With the id of an existing entry that entry is used
    // again and keeps its other members, such as its number. Identity and owner are filled in here
    // because setPlan() needs them.
    const std::string newId = id.empty() ? randomHex(12) : id;
    Planned& planned = list[newId];
    planned.id = newId;
    planned.tenantId = tenantId;
    planned.ownerId = ownerId;
    return planned;
}

} // namespace

// Neither checks the room nor tells anybody: create() does the one before and the other after.
Conference& planConference(State& state, const std::string& tenantId, const std::string& ownerId, json plan,
                           const std::string& id)
{
    Conference& conference = addTo(state.part<Conferences>().all, tenantId, ownerId, id);
    setPlan(state, conference, std::move(plan));
    openNumber(state, conference);
    return conference;
}

// The plan must be set before the occurrences are made, since they copy it and the number from the
// series.
Series& planSeries(State& state, const std::string& tenantId, const std::string& ownerId, json plan,
                   const std::string& id)
{
    Series& series = addTo(state.part<Conferences>().series, tenantId, ownerId, id);
    setPlan(state, series, std::move(plan));
    makeOccurrences(state, series);
    return series;
}

std::vector<Span> comingTimes(State& state, const Series& series, const json& plan)
{
    const auto& all = state.part<Conferences>().all;
    std::vector<Span> coming;
    for (const Span& time : occurrenceTimes({Json::text(plan, "cron"), Json::number(plan, "recurrenceStartTime"),
                                             Json::number(plan, "recurrenceEndTime"), Json::number(plan, "startTime"),
                                             Json::number(plan, "duration"), Json::text(plan, "timeZone")})) {
        const std::string id = occurrenceId(series, plan, time);
        const auto known = all.find(id);
        // An occurrence under way with nobody in it still counts as coming, but one with people in
        // it doesn't, so that makeOccurrences() won't overwrite it. Dropped days stay out for
        // good.
        if (time.end > state.tick() && series.dropped.count(id) == 0 &&
            (known == all.end() || !hasBegun(state, known->second))) {
            coming.push_back(time);
        }
    }
    return coming;
}

void clearBookings(State& state, const std::string& roomId, const std::string& userId)
{
    const auto eraseFrom = [&](auto& list, const auto& erase) {
        for (auto next = list.begin(); next != list.end();) {
            // Steps on before erasing, because erasing an entry of a map invalidates only the
            // iterators to that entry.
            auto& booked = (next++)->second;
            if (booked.ownerId == userId && Json::text(booked.plan, "roomId") == roomId) {
                erase(booked);
            }
        }
    };
    // The series go first and take their coming occurrences with them, so invitees get one message
    // for a whole series. The second pass would otherwise announce each occurrence by itself.
    // Conferences that have begun stay.
    eraseFrom(state.part<Conferences>().series, [&](const Series& series) { eraseSeries(state, series); });
    eraseFrom(state.part<Conferences>().all, [&](Conference& conference) {
        if (!hasBegun(state, conference)) {
            eraseConference(state, conference);
        }
    });
}

void addPlanningRoutes(Router& router)
{
    const std::string conferences = "/api/quivvel/confmgr/{version}/conference";
    const std::string conference = conferences + "/{conference}";
    router.add("post", conferences, create);
    router.add("put", conference, [](State& state, const Request& request) {
        // The body is checked here for all three handlers, as merging it into a plan throws if it
        // isn't an object.
        return request.body.is_object() ? onNamed(update, updateSeries, updateSeriesAsInvitee)(state, request)
                                        : Answer::failure("BAD_REQUEST");
    });
    router.add("delete", conference, onNamed(cancel, cancelSeries));
    router.add("put", conference + "/control/terminate", onNamed(terminate, terminateSeries));
    // Only a single conference can be extended; the id of a series is answered as not found.
    router.add("put", conference + "/control/extend", onNamed(extend));
}
