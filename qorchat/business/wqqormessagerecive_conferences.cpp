// What the service reports about conferences, templates and meeting rooms.

#include "business/conferencerecords.h"
#include "business/wqqormessagerecive.h"
#include "business/wqqoruiinterface.h"
#include "common/wqappcontext.h"
#include "confsdk_names.h"
#include "dataDef/conferencevalues.h"

#include <algorithm>

namespace {

using Facade = WqQorUIInterface;

/// One report, and whom to tell.
struct Event
{
    // References to the live facade and context, so a handler's changes take effect at once. An
    // Event is made for one report and shouldn't be kept beyond the call.
    Facade& facade;
    WqAppContext& context;
    JsonReader json;

    // Reads the JSON anew at each call and returns an independent conference, which a handler may
    // alter without touching the report.
    WqConference conference() const { return WqConference(json.toObject()); }
    // The caller chooses the parser, because the same JSON is read as a conference, endpoint or
    // participant change depending on the event.
    WqConfChange change(void (WqConfChange::*parse)(const QJsonObject&)) const
    {
        WqConfChange change;
        (change.*parse)(json.toObject());
        return change;
    }
};

// What storedTemplate() does with a template whose id isn't in the list. The caller's signal goes
// out either way.
enum class Unlisted { Add, Skip };

/// A conference that is listed already is shown as it is now.
WqConference refreshed(const Event& event)
{
    const WqConference conference = event.conference();
    // A conference that isn't listed comes back from getConfById() with an empty id. It is then
    // returned for the signal but not stored.
    if (!event.context.getConfById(conference.getId()).getId().isEmpty()) {
        event.context.putConf(conference);
    }
    return conference;
}

WqConference listed(const Event& event)
{
    const WqConference conference = event.conference();
    // Stores the conference whether it was listed before or not, unlike refreshed().
    event.context.putConf(conference);
    return conference;
}

WqConference unlisted(const Event& event)
{
    const WqConference conference = event.conference();
    // Removed before the caller sends its signal, so a slot that reads the list no longer finds
    // it.
    event.context.removeConf(conference);
    return conference;
}

/// One report stands for a whole series, whose other occurrences come with the next search.
void onScheduled(const Event& event)
{
    const WqConference conference = event.conference();
    // Planned conferences go in by their own call and not by putConf(), which listed() uses.
    event.context.putPlannedConf(conference);
    emit event.facade.sig_onConfSchedule(conference);
}

/// A call that somebody makes at once gets no row.
void onLaunched(const Event& event)
{
    // The argument is evaluated before the signal is sent, so the list is up to date when
    // listeners hear of it. An ADHOC call still updates a conference that is listed already.
    emit event.facade.sig_onConfLaunched(event.json.text("callType") == CallType::ADHOC ? refreshed(event)
                                                                                        : listed(event));
}

/// A call always rings: also a conference's owner, who has left it, is never pulled back in unasked.
void onCall(const Event& event)
{
    WqConference conference = event.conference();
    // Clears the flag whatever the report says. The plain "confmgr_invitation" ends in the same
    // signal but passes the flag on as it was read.
    conference.setImmediate(false);
    emit event.facade.sig_onConfStart(conference);
}

void onConferenceChange(const Event& event)
{
    WqConfChange change = event.change(&WqConfChange::parse);
    // Set after parse(), so these values from the top level of the report are the ones that count.
    change.setAllowUnmute(event.json.flag("allowUnmute"));
    change.setRecordStatus(event.json.flag("recordStatus"));
    // A push that doesn't tell leaves the lock as it is.
    change.setLockStatus(event.json.flag("locked", event.context.getCurConf().getIsLocked()));
    emit event.facade.sig_onConfmgrConferenceChange(change);
    // The two activation operations get a second signal with just the id, after the general one
    // that every change gets.
    if (change.getOperation() == "confmgr_conference_change_activation") {
        emit event.facade.sig_activateConf(change.getConfId());
    } else if (change.getOperation() == "confmgr_conference_change_deactivation") {
        emit event.facade.sig_deActivateConf(change.getConfId());
    }
}

void onLayout(const Event& event)
{
    WqConfLayout layout;
    // Only the "screen" part describes the layout. The conference's id stands beside it, not
    // inside.
    layout.parse(event.json.object("screen").toObject());
    emit event.facade.sig_onConfmgrLayoutChange(event.json.text("confId"), layout);
}

/// Who dials knows little more than the number. What he brought himself, such as the passcode, stays.
void complete(WqConference& current, const WqConference& joined)
{
    // Fields set without a condition are overwritten even by an empty value, and fields not named
    // here keep what they had. A new field of the conference must be added here if the joined one
    // should supply it.
    current.setId(joined.getId());
    current.setTitle(joined.getTitle());
    current.setStatus(joined.getStatus());
    current.setParentId(joined.getParentId());
    current.setOwnerId(joined.getOwnerId());
    current.setLocalPath(joined.getLocalPath());
    current.setOwnerAvatarUrl(joined.getOwnerAvatarUrl());
    current.setParticipantLimit(joined.getParticipantLimit());
    current.setExternalConferenceId(joined.getExternalConferenceId());
    current.setRoomId(joined.getRoomId());
    current.setStartTime(joined.getStartTime());
    current.setDuration(joined.getDuration());
    current.setConferenceDialNumber(joined.getConferenceDialNumber());
    current.setMuteAll(joined.getMuteAll());
    current.setEndpoints(joined.getEndpoints());
    current.setOwnerNickName(joined.getOwnerNickName());
    current.setOwnerUserName(joined.getOwnerUserName());
    current.setUsePmi(joined.getUsePmi());
    if (current.getPassCode().isEmpty()) { // Its owner comes in without it.
        current.setPassCode(joined.getPassCode());
    }
    // A report without an invite mode must not wipe out the one already known.
    if (!joined.getInviteMode().isEmpty()) {
        current.setInviteMode(joined.getInviteMode());
    }
    current.setIsLockd(joined.getIsLocked());
    current.setQueryTime(joined.getQueryTime());
}

void onEndpointChange(const Event& event)
{
    // The same report is read twice: here as a change of an endpoint, and further down as the
    // conference that was joined.
    const WqConfChange change = event.change(&WqConfChange::parseFromEndPoint);
    const WqPerson person = change.getPerson();
    const QString device = person.getExternalDeviceid();
    // The check for an empty device matters: while this computer has no device id of its own, a
    // report without one would otherwise look like the user's own joining.
    if (change.getOperation() == "confmgr_participant_join" && !device.isEmpty() &&
        device == event.context.myDeviceId.get()) {
        event.context.setJoinConfByGuest(person.getRegUserType() == "guest");
        // changeCurConf() hands over the current conference by reference to be filled in. The
        // joined one is captured by value, so the function doesn't depend on the event. This has
        // to come before the panel's signal, whose listeners may read the current conference.
        event.context.changeCurConf(
            [joined = event.conference()](WqConference& current) { complete(current, joined); });
        emit event.facade.sig_prepareMeetingPanel();
    }
    // Sent for every endpoint change, the user's own included, and after the current conference is
    // complete.
    emit event.facade.sig_onConfmgrEndpointChange(change);
}

void onCheckIn(const Event& event)
{
    // Without "signing" set, the check-in is over and its times aren't read.
    if (!event.json.flag("signing")) {
        emit event.facade.sig_onconferenceSignclose();
        return;
    }
    const qint64 begin = event.json.looseInteger64("signCreatedAt");
    const qint64 end = event.json.looseInteger64("signEndAt");
    // An end of 0 means that none is given and yields 0 seconds. Otherwise begin 1000 and end
    // 61000 give 60. Subtracting as double can't overflow as 64-bit integers could.
    const double seconds = end == 0 ? 0 : (double(end) - double(begin)) / 1000;
    // Clamping comes before the conversion, because turning a double outside the range of int into
    // one is undefined. Fractions are cut off, so 1.5 becomes 1.
    emit event.facade.sig_onconferenceSign(begin, int(std::clamp<double>(seconds, INT_MIN, INT_MAX)));
}

int indexOf(const WqConferenceList& templates, const QString& id)
{
    const auto found =
        std::find_if(templates.begin(), templates.end(), [&](const WqConference& one) { return one.getId() == id; });
    // -1 stands for "not found", so callers test for an index of at least 0. Should two entries
    // share an id, the first one counts.
    return found == templates.end() ? -1 : int(found - templates.begin());
}

WqConference storedTemplate(const Event& event, Unlisted unlisted)
{
    const WqConference confTemplate = templateOf(event.json);
    WqConferenceList templates = event.context.getConfTempList();
    if (const int index = indexOf(templates, confTemplate.getId()); index >= 0) {
        // Replaced in place, so the template keeps its position in the list.
        templates[index] = confTemplate;
    } else if (unlisted == Unlisted::Add) {
        templates.append(confTemplate);
    }
    // The list above is a copy, so it has to be put back for the change to take effect. With Skip
    // and an unlisted id it goes back unchanged.
    event.context.setConfTempList(templates);
    return confTemplate;
}

void onTemplateDeleted(const Event& event)
{
    // Only the id is needed from the report, and the signal carries it even if no such template
    // was listed.
    const QString id = event.conference().getId();
    WqConferenceList templates = event.context.getConfTempList();
    if (const int index = indexOf(templates, id); index >= 0) {
        templates.removeAt(index);
        event.context.setConfTempList(templates);
    }
    emit event.facade.sig_onConfTempDelNotify(id);
}

// Maps an event's name to a plain function, so the lambdas here can't capture anything and get all
// they need from the Event. Where a helper such as unlisted() is the signal's argument, the
// context has changed before listeners are told.
const QMap<QString, void (*)(const Event&)> CONFERENCE_EVENTS{
    {"confmgr_launch_failure",
     [](const Event& e) {
         emit e.facade.sig_onCommonResult(e.json.text("failReason"),
                                          WqQorMessageRecive::tr("Conference launch failed"));
     }},
    {"confmgr_launched", onLaunched},
    {"confmgr_invitation", [](const Event& e) { emit e.facade.sig_onConfStart(e.conference()); }},
    {QORCLOUD::CONFNOTIFY::RECV_INVITE, onCall},
    {"confmgr_terminate_mention",
     [](const Event& e) {
         emit e.facade.sig_onConfAboutToEnd(e.json.text("confId"), asName(e.json.text("title")),
                                            e.json.text("mentionId"));
     }},
    {"confmgr_scheduled_success", onScheduled},
    {"confmgr_conference_externalnotification",
     [](const Event& e) {
         emit e.facade.sig_onConference_externalnotification(e.json.text("confId"),
                                                             asLongText(e.json.text("description")));
     }},
    {"confmgr_deleted_success", [](const Event& e) { emit e.facade.sig_onConfDelNotify(unlisted(e)); }},
    {"confmgr_terminated_success", [](const Event& e) { emit e.facade.sig_onConfTerminate(unlisted(e)); }},
    {"confmgr_conference_extend", [](const Event& e) { emit e.facade.sig_onConfExtendNotify(refreshed(e)); }},
    {"confmgr_invitation_policy",
     [](const Event& e) { emit e.facade.sig_onConferenceInvitationPolicyChange(listed(e)); }},
    {"confmgr_conference_change", onConferenceChange},
    {"confmgr_conference_change_layout", onLayout},
    {"confmgr_conference_sign", onCheckIn},
    {"confmgr_conference_template_create",
     [](const Event& e) { emit e.facade.sig_onConfTempCreateNotify(storedTemplate(e, Unlisted::Add)); }},
    {"confmgr_conference_template_change",
     [](const Event& e) { emit e.facade.sig_onConfTempUpdateNotify(storedTemplate(e, Unlisted::Skip)); }},
    {"confmgr_conference_template_delete", onTemplateDeleted},
    {"confmgr_endpoint_change", onEndpointChange},
    {"confmgr_endpoint_request",
     [](const Event& e) { emit e.facade.sig_onConfmgrEndpointsRequst(e.change(&WqConfChange::parseFromEndPoint)); }},
    {"confmgr_participant_change",
     [](const Event& e) {
         // Participant changes and requests share one parser and differ only in the signal, as
         // endpoint events do.
         emit e.facade.sig_onConfmgrParticipantChange(e.change(&WqConfChange::parseFromParticipant));
     }},
    {"confmgr_participant_request",
     [](const Event& e) {
         emit e.facade.sig_onConfmgrParticipantRequest(e.change(&WqConfChange::parseFromParticipant));
     }},
    {"confmgr_meetingroom_auth_change",
     [](const Event& e) { emit e.facade.sig_onmeetingroomAuthChange(WqConferenceRoom(e.json.toObject())); }},
    {"confmgr_meetingroom_change", [](const Event& e) { emit e.facade.sig_onMeetingRoomChange(roomOf(e.json)); }},
};

} // namespace

void WqQorMessageRecive::onConf(const JsonReader& event)
{
    // A name without a row gives a null pointer, and the report is passed over silently.
    if (const auto handler = CONFERENCE_EVENTS.value(event.text("event"))) {
        // The braces build a temporary Event that lives until the handler returns.
        handler({*pWqQorUIInterface(), *wqcontext(), event});
    }
}
