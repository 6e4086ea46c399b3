/*
 * Lets clients find conferences by list, day, id or number, share them and keep templates for
 * them. The handlers narrow down what the caller may have, mostly through ofCaller(),
 * namedConference() or ownTemplate(), and answer with what conferenceForm() makes of it. That form
 * is the stored plan overlaid with values worked out at the moment of asking, such as status,
 * names and endpoints. The same form goes out in events through announceConference() and
 * tellConference(). Conferences, templates, rooms and places all live in the Conferences part of
 * the state.
 */
#include "conferences.h"

#include "calls.h"
#include "devices.h"
#include "meetings.h"
#include "qorjson.h"
#include "qorurl.h"
#include "router.h"

#include <algorithm>
#include <iterator>

using nlohmann::json;
namespace Json = Qor::Json;

namespace {

constexpr char PATH[] = "/api/quivvel/confmgr/{version}/conference";

/// "0" to come, "1" running, "2" over.
std::string status(State& state, const Conference& conference)
{
    // With somebody in it a conference is running however late it gets, unless isOver is set. With
    // nobody there it counts as over once its end has passed, even if it was never ended.
    if (conference.isOver || (conference.endpoints.empty() && conference.end() < state.tick())) {
        return "2";
    }
    return conference.endpoints.empty() ? "0" : "1";
}

// Finding

std::vector<const Conference*> ofCaller(State& state, const Request& request)
{
    std::vector<const Conference*> found;
    for (const auto& [id, conference] : state.part<Conferences>().all) {
        if (conference.tenantId == request.tenantId && conference.isInvited(request.userId)) {
            found.push_back(&conference);
        }
    }
    std::sort(found.begin(), found.end(), [](const auto* a, const auto* b) { return a->start() < b->start(); });
    return found;
}

/// "history" and "future" choose what is over and what isn't; without them the times count.
Answer search(State& state, const Request& request)
{
    const bool isByAge = request.query.count("history") != 0 || request.query.count("future") != 0;
    // An absent parameter counts as "false", so "history=true" alone leaves out what is to come.
    // With both set to "true" everything is listed, the earliest first.
    const auto isWanted = [&](const char* name) { return request.queryText(name, "false") != "false"; };
    const std::int64_t from = request.queryNumber("starttime");
    const std::int64_t until = request.queryNumber("endtime", INT64_MAX);
    std::vector<const Conference*> found;
    for (const Conference* conference : ofCaller(state, request)) {
        const bool isPast = status(state, *conference) == "2";
        // Without either parameter a conference counts when it touches the window at all: one from
        // 9 to 11 is found for a window from 10 to 12.
        if (isByAge ? isWanted(isPast ? "history" : "future")
                    : conference->end() >= from && conference->start() <= until) {
            found.push_back(conference);
        }
    }
    if (isByAge && !isWanted("future")) {
        std::reverse(found.begin(), found.end()); // the latest first
    }
    json list = json::array();
    // Negative numbers become 0 before the cast, which would otherwise turn them into huge ones.
    const auto offset = static_cast<std::size_t>(std::max<std::int64_t>(0, request.queryNumber("offset")));
    const auto count = static_cast<std::size_t>(std::max<std::int64_t>(0, request.queryNumber("count", 100)));
    for (std::size_t i = offset; i < found.size() && list.size() < count; ++i) {
        list.push_back(conferenceForm(state, *found[i]));
    }
    // "total" counts all that was found, not just this page, so a client can tell whether to ask
    // for more.
    return Answer::success({{"total", found.size()}, {"list", list}});
}

/// By day: the key is the day's midnight.
Answer calendar(State& state, const Request& request)
{
    json days = json::object();
    for (const Conference* conference : ofCaller(state, request)) {
        // Goes by the start alone, unlike search(): a conference that began before "starttime" is
        // left out even if it reaches into the window.
        if (conference->start() >= request.queryNumber("starttime") &&
            conference->start() <= request.queryNumber("endtime", INT64_MAX)) {
            // The zone is that of the caller's device, so one conference can fall on different
            // days for two callers.
            const std::int64_t day = localMidnight(conference->start(), timeZoneOf(request));
            days[std::to_string(day)].push_back(conferenceForm(state, *conference));
        }
    }
    return Answer::success(days);
}

Answer show(State& state, const Request& request)
{
    const Conference* conference = namedConference(state, request);
    return conference ? Answer::success(conferenceForm(state, *conference)) : conferenceNotFound();
}

/// Who knows the number may see what it stands for, but not the passcode.
Answer showByNumber(State& state, const Request& request)
{
    // called() looks at the tenant but not at the caller, so the form is cut down below for
    // whoever isn't invited.
    const Conference* conference =
        state.part<Conferences>().called(state, request.tenantId, request.parameter("number"));
    if (!conference) {
        return conferenceNotFound();
    }
    json form = conferenceForm(state, *conference);
    if (!conference->isInvited(request.userId)) {
        form["passcode"] = "";
        form.erase("endpoints");
    }
    return Answer::success(form);
}

Answer lookUpInvitation(State& state, const Request& request)
{
    const Conference* conference =
        state.part<Conferences>().called(state, request.tenantId, request.queryText("dialnumber"));
    if (!conference) {
        return conferenceNotFound();
    }
    const std::string passcode = Json::text(conference->plan, "passcode");
    // Who is invited needs no passcode here; anybody else in the tenant has to give the one in the
    // plan.
    if (passcode != request.queryText("passcode") && !conference->isInvited(request.userId)) {
        return Answer::failure("CONFERENCE_JOIN_FAIL_INVALID_PASSCODE", 403);
    }
    return Answer::success(conferenceForm(state, *conference));
}

// Sharing

Answer shareConference(State& state, const Request& request)
{
    const Conference* conference = namedConference(state, request);
    if (!conference) {
        return conferenceNotFound();
    }
    // The time is written in the zone of the one who shares it, not of those who will read the
    // text.
    return Answer::success(invitationText(state, request.tenantId, Json::text(conference->plan, "title"),
                                          localTime(conference->start(), timeZoneOf(request)), conference->number,
                                          Json::text(conference->plan, "passcode"), request.queryText("l")));
}

/// A join link opened in a browser: it hands over to the client.
Answer joinPage(State&, const Request& request)
{
    // The value comes from the request and ends up in an HTML attribute, so it is encoded before
    // it goes in.
    const std::string link = "qorcloud://join?p=" + Qor::Url::encode(request.queryText("p"));
    return Answer::page("Join the conference", "<p><a href=\"" + link + "\">Open it in Qorcloud</a></p>");
}

// Templates

json templateForm(State& state, const Conference& model)
{
    // A template is a Conference in a map of its own, so the same form serves it; "templateId"
    // takes the place of "confId" and "conferenceId".
    json form = conferenceForm(state, model);
    form["templateId"] = model.id;
    form.erase("confId");
    form.erase("conferenceId");
    return form;
}

void tellOwner(State& state, const Conference& model, const char* event)
{
    json form = templateForm(state, model);
    form["event"] = event;
    state.notify(model.ownerId, model.tenantId, "confmanager_event", form);
}

Conference* ownTemplate(State& state, const Request& request)
{
    auto& templates = state.part<Conferences>().templates;
    const auto found = templates.find(request.parameter("template"));
    // Somebody else's template gives the same null as an unknown id, so the handlers answer both
    // with the same 404.
    return found != templates.end() && found->second.ownerId == request.userId ? &found->second : nullptr;
}

Answer createTemplate(State& state, const Request& request)
{
    // conferenceForm() writes keys into a copy of the plan, which throws for a list or a plain
    // value, so only an object is stored.
    if (!request.body.is_object()) {
        return Answer::failure("BAD_REQUEST");
    }
    const std::string id = randomHex(12);
    Conference& model = state.part<Conferences>().templates[id];
    model.id = id;
    model.tenantId = request.tenantId;
    model.ownerId = request.userId;
    model.plan = request.body;
    tellOwner(state, model, "confmgr_conference_template_create");
    return Answer::success(id);
}

Answer updateTemplate(State& state, const Request& request)
{
    Conference* model = ownTemplate(state, request);
    if (!model) {
        return conferenceNotFound();
    }
    if (request.body.is_object()) {
        // Merges the top level only: {"title": "B"} changes the title and keeps the rest, but a
        // "participants" list in the body replaces the old one whole. A body that isn't an object
        // changes nothing.
        model->plan.update(request.body);
    }
    tellOwner(state, *model, "confmgr_conference_template_change");
    return Answer::success(templateForm(state, *model));
}

Answer deleteTemplate(State& state, const Request& request)
{
    const Conference* model = ownTemplate(state, request);
    if (!model) {
        return conferenceNotFound();
    }
    // Comes before the erase, as the event is built from the model, which the erase destroys.
    tellOwner(state, *model, "confmgr_conference_template_delete");
    state.part<Conferences>().templates.erase(request.parameter("template"));
    return Answer::success({{"templateid", request.parameter("template")}});
}

Answer showTemplate(State& state, const Request& request)
{
    const Conference* model = ownTemplate(state, request);
    return model ? Answer::success(templateForm(state, *model)) : conferenceNotFound();
}

Answer listTemplates(State& state, const Request& request)
{
    json list = json::array();
    for (const auto& [id, model] : state.part<Conferences>().templates) {
        if (model.ownerId == request.userId && model.tenantId == request.tenantId) {
            list.push_back(templateForm(state, model));
        }
    }
    return Answer::success(list);
}

// How the clients read a conference

json participantForm(State& state, const json& given)
{
    // Names are looked up on each call, so a rename shows without a change to the plan. For a
    // device or person that isn't known, the entry stays as it was given.
    json form = given;
    const auto& devices = state.part<Devices>().all;
    const auto device = devices.find(Json::text(given, "deviceId"));
    if (device != devices.end()) {
        form["deviceName"] = device->second.name;
    }
    const auto person = state.people.find(Json::text(given, "userId"));
    if (person != state.people.end()) {
        form.update(state.describe(person->second));
    }
    return form;
}

} // namespace

std::string Conference::seriesId() const
{
    return Json::text(plan, "parentId");
}

std::int64_t Conference::start() const
{
    return Json::number(plan, "startTime");
}

// "duration" has to be in the unit of "startTime", which is that of State::tick(), as the sum is
// compared with it.
std::int64_t Conference::end() const
{
    return start() + Json::number(plan, "duration");
}

bool Conference::isInvited(const std::string& userId) const
{
    const json& participants = Json::array(plan, "participants");
    return userId == ownerId || std::any_of(participants.begin(), participants.end(), [&](const json& participant) {
               return Json::text(participant, "userId") == userId;
           });
}

bool Conference::isThere(const std::string& userId) const
{
    // An empty id matches nobody; otherwise it would match an endpoint that has no user.
    return !userId.empty() && std::any_of(endpoints.begin(), endpoints.end(),
                                          [&](const auto& endpoint) { return endpoint.userId == userId; });
}

bool Conference::isFull() const
{
    // A limit of 0 or less means none. With a limit of 3 the third endpoint makes it full, and one
    // user on two devices takes two places.
    const std::int64_t limit = Json::number(plan, "participantLimit");
    return limit > 0 && std::int64_t(endpoints.size()) >= limit;
}

// Somebody being there is enough, whatever the planned time; "immediate" covers the moment before
// the first one joins.
bool Conference::isForNow() const
{
    return !endpoints.empty() || Json::flag(plan, "immediate");
}

// The result points into the endpoints, so it must not be kept while they are added to or removed.
Conference::Endpoint* Conference::endpoint(const std::string& deviceId)
{
    const auto found = std::find_if(endpoints.begin(), endpoints.end(),
                                    [&](const auto& endpoint) { return endpoint.deviceId == deviceId; });
    return found == endpoints.end() ? nullptr : &*found;
}

Conference* Conferences::called(State& state, const std::string& tenantId, const std::string& number)
{
    Conference* best = nullptr;
    // Several conferences can have the same number, and the lowest rank wins. Tuples compare from
    // the left, and false is less than true: first comes one with somebody in it, then one that
    // isn't past, then the earliest start. If all are empty, tomorrow's beats yesterday's although
    // it starts later.
    const auto rank = [&](const Conference& conference) {
        const bool isPast = conference.endpoints.empty() && conference.end() < state.tick();
        return std::tuple(conference.endpoints.empty(), isPast, conference.start());
    };
    for (auto& [id, conference] : all) {
        if (conference.tenantId == tenantId && conference.number == number && !conference.isOver &&
            (!best || rank(conference) < rank(*best))) {
            best = &conference;
        }
    }
    return best;
}

// Finds what stands in the way in a room at the given times. changedId names a conference or
// series that is being changed, whose own entries never count as being in the way. With isForNow
// set, only others that have somebody in them or are immediate are looked at.
std::vector<Conference*> Conferences::holding(const std::string& roomId, const std::vector<Span>& times,
                                              const std::string& changedId, bool isForNow)
{
    std::vector<Conference*> others;
    std::vector<Span> ownTimes;
    for (auto& [id, conference] : all) {
        if (roomId.empty() || conference.isOver || Json::text(conference.plan, "roomId") != roomId) {
            continue;
        }
        if (!changedId.empty() && (id == changedId || conference.seriesId() == changedId)) {
            ownTimes.push_back({conference.start(), conference.end()});
        } else if (conference.isForNow() || !isForNow) {
            others.push_back(&conference);
        }
    }
    // This needs a second pass, because all of the own times must be known first, and the map is
    // in the order of ids.
    std::vector<Conference*> found;
    std::copy_if(others.begin(), others.end(), std::back_inserter(found), [&](const Conference* other) {
        const auto meets = [held = Span{other->start(), other->end()}](const Span& time) {
            return time.overlaps(held);
        };
        // An overlap that the present times have already isn't reported. Stretching 10:00-11:00 to
        // 10:00-12:00 reports another conference at 11:30-12:30, but not one at 10:30-11:30, which
        // the present time meets too.
        return std::any_of(times.begin(), times.end(), meets) && std::none_of(ownTimes.begin(), ownTimes.end(), meets);
    });
    return found;
}

void openNumber(State& state, const Conference& conference)
{
    MeetingPlan plan;
    // The number must start with digits, or std::stoll throws.
    plan.number = std::stoll(conference.number);
    plan.passcode = Json::text(conference.plan, "passcode");
    plan.ownerId = conference.ownerId;
    // The plan says it the other way round: without "joinBeforeHost" nobody has to wait for the
    // host.
    plan.waitsForHost = !Json::flag(conference.plan, "joinBeforeHost", true);
    plan.hasWaitingRoom = Json::flag(conference.plan, "waitingRoom");
    plan.limit = Json::number(conference.plan, "participantLimit");
    planMeeting(state, plan);
}

Answer conferenceNotFound()
{
    return Answer::failure("CONFERENCE_JOIN_FAIL_NOT_FOUND", 404);
}

std::string timeZoneOf(const Request& request)
{
    // A request without a session gives an empty zone, which callers pass on as it is.
    return request.session ? Json::text(request.session->device, "timeZone") : std::string();
}

Conference* namedConference(State& state, const Request& request)
{
    auto& all = state.part<Conferences>().all;
    const auto found = all.find(request.parameter("conference"));
    if (found == all.end() || found->second.tenantId != request.tenantId) {
        return nullptr;
    }
    Conference& conference = found->second;
    // mayEnd() lets in a host who is neither invited nor there any more. Anybody else gets the
    // same null as for an unknown id.
    return conference.isThere(request.userId) || conference.isInvited(request.userId) ||
                   mayEnd(state, conference, request.userId)
               ? &conference
               : nullptr;
}

json conferenceForm(State& state, const Conference& conference)
{
    const Person& owner = state.people.at(conference.ownerId);
    // Starts from the plan and writes over it, so a key in the plan can't stand in for a value
    // worked out here, such as "ownerId" or "status". The owner must be among the people, or at()
    // above throws.
    json form = conference.plan;
    form["confId"] = conference.id;
    form["conferenceId"] = conference.id;
    form["externalConfId"] = conference.id;
    form["externalConferenceId"] = conference.id;
    form["conferenceDialNumber"] = conference.number;
    form["externalDialNumber"] = conference.number;
    form["ownerId"] = owner.id;
    form["ownerUserName"] = owner.account;
    form["ownerNickName"] = owner.name;
    form["ownerAvatarUrl"] = state.pictureUrl(owner);
    form["ownerType"] = "USER";
    form["status"] = status(state, conference);
    form["endTime"] = conference.end();
    form["currentTimeMillis"] = state.tick();
    form["participants"] = json::array();
    for (const json& participant : Json::array(conference.plan, "participants")) {
        form["participants"].push_back(participantForm(state, participant));
    }
    form["immediate"] = Json::flag(conference.plan, "immediate");
    const Conferences& conferences = state.part<Conferences>();
    const auto room = conferences.rooms.find(Json::text(conference.plan, "roomId"));
    form["roomTitle"] = room == conferences.rooms.end() ? "" : Json::text(room->second.settings, "title");
    form["localRooms"] = json::array();
    for (const json& given : Json::array(conference.plan, "localRooms")) {
        const auto place = conferences.places.find(Json::text(given, "localRoomId"));
        // A place that is unknown or belongs to another tenant is left out without an error.
        if (place != conferences.places.end() && place->second.tenantId == conference.tenantId) {
            form["localRooms"].push_back({{"localRoomId", place->first}, {"title", place->second.title}});
        }
    }
    form["endpoints"] = endpointForms(state, conference);
    // Once it is over, the list shows who has been there, one entry for each device, in place of
    // who is there.
    if (form["status"] == "2") {
        form["endpoints"] = json::array();
        for (const auto& [deviceId, visitor] : conference.visitors) {
            form["endpoints"].push_back(visitor);
        }
    }
    if (!conference.seriesId().empty()) {
        form["nextFireTime"] = conference.start();
    }
    return form;
}

void tellConference(State& state, const Conference& conference, json event)
{
    // A set, so that somebody who is the owner, invited and there on two devices is notified once.
    std::set<std::string> users = {conference.ownerId};
    for (const json& participant : Json::array(conference.plan, "participants")) {
        users.insert(Json::text(participant, "userId"));
    }
    for (const auto& endpoint : conference.endpoints) {
        users.insert(endpoint.userId);
    }
    event["confId"] = conference.id;
    for (const std::string& user : users) {
        state.notify(user, conference.tenantId, "confmanager_event", event);
    }
}

void announceConference(State& state, const Conference& conference, const char* event)
{
    // One form goes to everybody, so it can't hold anything that depends on who receives it.
    json form = conferenceForm(state, conference);
    form["event"] = event;
    tellConference(state, conference, form);
}

json invitationText(State& state, const std::string& tenantId, const std::string& title, const std::string& time,
                    const std::string& number, const std::string& passcode, const std::string& language)
{
    const std::string inner = "g=" + state.address + "&tid=" + tenantId + "&d=" + number + "&pw=" + passcode;
    // Base64 can contain "+", "/" and "=", which have a meaning of their own in a query, so it is
    // encoded. joinPage() hands the whole of "p" on to the client as one value.
    const std::string link = state.address + "/join?p=" + Qor::Url::encode(toBase64(inner));
    const bool isChinese = language == "zh_cn";
    std::string content = (isChinese ? "会议主题：" : "Topic: ") + title + "\n";
    if (!time.empty()) {
        content += (isChinese ? "会议时间：" : "Time: ") + time + "\n";
    }
    content += (isChinese ? "会议号：" : "Number: ") + number + "\n";
    if (!passcode.empty()) {
        content += (isChinese ? "密码：" : "Passcode: ") + passcode + "\n";
    }
    return {{"content", content + link}, {"link", link}};
}

void addConferenceRoutes(Router& router, State& state)
{
    const std::string conferences = PATH;
    const std::string templates = conferences + "/template";
    // "search" also fits the pattern "{template}", as "calendar" fits "{conference}" further down.
    // The fixed names are added first, so that they win if the router takes the first match.
    router.add("get", templates + "/search", listTemplates);
    router.add("get", templates + "/{template}", showTemplate);
    router.add("put", templates + "/{template}", updateTemplate);
    router.add("delete", templates + "/{template}", deleteTemplate);
    router.add("post", templates, createTemplate);

    router.add("get", conferences + "/search", search);
    router.add("get", conferences + "/calendar", calendar);
    router.add("get", conferences + "/invitation", lookUpInvitation);
    router.add("get", conferences + "/dialnumber/{number}", showByNumber);
    router.add("get", conferences + "/{conference}", show);
    router.add("get", conferences + "/{conference}/short", show);
    router.add("get", conferences + "/{conference}/sharedlink", shareConference);
    router.addOpen("get", "/join", joinPage);

    addPlanningRoutes(router);
    addMeetingRoomRoutes(router);
    addCallRoutes(router, state);
}
