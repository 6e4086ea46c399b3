// The answers to what the user does in the running conference.

#include "business/wqqorconfprocess.h"
#include "business/wqqoruiinterface.h"
#include "confsdk_names.h"
#include "dataDef/participant.h"

namespace CONF = QORCLOUD::CONF;

namespace {

using Facade = WqQorUIInterface;
using Process = WqQorConfProcess;

// Turns one entry of the endpoint list into a person. An endpoint without a shown name, such as
// one that sends just "deviceName", appears under that device name.
WqPerson endpointOf(const JsonReader& json)
{
    WqPerson person;
    Participant::readState(json, person);
    Participant::readDevices(json, person);
    const QString shownName = json.text("dispUserName");
    person.setDispUserName(shownName.isEmpty() ? json.text("deviceName") : shownName);
    return person;
}

} // namespace

void WqQorConfProcess::takeControls()
{
    on(CONF::JOIN, &Process::handle_confControlJoin);
    // These three report refusals through the same signal as successes, so whoever waits for the
    // outcome hears of both.
    onEither(CONF::TERMINATE, &Process::handle_coinfControlTerminate);
    onEither(CONF::TURNASCONTROLLER, &Process::handle_confControlTurnAsController);
    onEither(CONF::ADDPARTICIPANT, &Process::handle_confControlAddParticipant);
    // The layout is read from the request, so the signal names what was asked for.
    on(CONF::LAYOUT, [this](const Answer& answer) {
        emit pWqQorUIInterface()->sig_onConfControllayout(answer.request.text("layout"));
    });

    // These tell whom they were about, and what he was switched to.
    const auto onSwitch = [this](const char* command, auto signal, const char* who, const char* state) {
        // The inner handler runs long after this method has returned, so it copies what it needs.
        // The pointers who and state must refer to lasting text, such as the literals below.
        on(command, [this, signal, who, state](const Answer& answer) {
            emit(pWqQorUIInterface()->*signal)(answer.request.text(who), answer.request.flag(state));
        });
    };
    // The first key says whom it concerns: a participant's "guid" for muting and raising a hand,
    // but the conference's "confid" for the permission to unmute.
    onSwitch(CONF::MUTEAUDIO, &Facade::sig_onConfControlmuteaudio, "guid", "mute");
    onSwitch(CONF::ADMINALLOWUNMUTE, &Facade::sig_onConfControlAdminAllowUnmute, "confid", "allow");
    onSwitch(CONF::HANDUP, &Facade::sig_onConfControlhandup, "guid", "ishandup");

    const auto shared = [this](const Answer& answer) {
        // Three results share one number: 1 when sharing was switched on, 0 when it was switched
        // off, and -1 when the request was refused.
        emit pWqQorUIInterface()->sig_onConfControlcontentshare(
            answer.request.text("externalDeviceId"), answer.succeeded() ? int(answer.request.flag("isOpen")) : -1);
    };
    on(CONF::CONTENTSHARE, shared, shared);

    // Their answers tell nothing that the client needs.
    for (const char* command : {CONF::ROLLING, CONF::PRERECORD}) {
        // These bypass on(), so a refusal brings no message, and neither endRequest() nor
        // sig_answered() follows.
        addDeal(command, [](const QJsonObject&) {});
    }
    // A refusal is the meeting window's to mend, not the user's.
    const auto nothing = [](const Answer&) {};
    // The empty refusal handler is needed, since leaving it out would show the error to the user.
    // The facade still gets sig_onConfRequestEnded() from on().
    on(CONF::SYNCDATA, nothing, nothing);
    // The news of a change comes to everybody; a refusal only with the answer.
    for (const char* command : {CONF::RECLAIMHOST, CONF::CHANGEINVITEMODE, CONF::AUTHORITY}) {
        // With no refusal handler given, a refusal goes to sendErrorOut().
        on(command, nothing);
    }
}

void WqQorConfProcess::handle_confControlJoin(const Answer& answer)
{
    emit pWqQorUIInterface()->sig_onConfControljoin(WqConference(answer.data().toObject()));
}

void WqQorConfProcess::handle_coinfControlTerminate(const Answer& answer)
{
    // The refusal's text isn't shown here; the receiver learns of the failure from "failed" alone.
    emit pWqQorUIInterface()->sig_onConfControlterminate(answer.succeeded() ? "ok" : "failed");
}

void WqQorConfProcess::handle_confControlTurnAsController(const Answer& answer)
{
    emit pWqQorUIInterface()->sig_onConfControlTurnAsController(outcomeOf(answer), {});
}

void WqQorConfProcess::handle_confControlAddParticipant(const Answer& answer)
{
    // A locked conference is handled before the general case. The early return keeps outcomeOf()
    // from telling the user a second time.
    if (answer.result.text("type") ==
        QORCLOUD::CONFNOTIFY::EXCPT_REASON_CONF_LOCKED) { // The general text is for who wants to join.
        pWqQorUIInterface()->tellRefusal("WqQorConfProcess",
                                         tr("The conference is locked. Nobody can join until it is unlocked."));
        emit pWqQorUIInterface()->sig_onConfControlAddParticipant("failed", {});
        return;
    }
    emit pWqQorUIInterface()->sig_onConfControlAddParticipant(outcomeOf(answer), {});
}

// This also shows the error when the answer is a refusal, so it should be called once for an
// answer.
QString WqQorConfProcess::outcomeOf(const Answer& answer) const
{
    if (answer.succeeded()) {
        return "ok";
    }
    sendErrorOut(answer);
    return "failed";
}

void WqQorConfProcess::takeAttendance()
{
    on(CONF::SIGNING, [this](const Answer& answer) {
        // Whom the signing concerned and how it turned out are read from the request's
        // "signResult", not from the answer.
        const JsonReader result = answer.request.object("signResult");
        emit pWqQorUIInterface()->sig_onconfSigning(result.text("externalDeviceId"), result.flag("result"));
    });
    // One handler serves both outcomes; a refusal is passed on as false, without an error text.
    const auto refusedJoin = [this](const Answer& answer) {
        emit pWqQorUIInterface()->sig_onRefuseJoin(answer.request.text("participantid"), answer.succeeded());
    };
    on(CONF::REFUSE, refusedJoin, refusedJoin);
    // A refusal is told to the user and then also passed on as false, so the window can restore
    // the participant's entry.
    const auto removed = [this](const Answer& answer) {
        if (!answer.succeeded()) {
            sendErrorOut(answer);
        }
        emit pWqQorUIInterface()->sig_onconfDisconnectparticipant(answer.request.text("externalDeviceId"),
                                                                  answer.succeeded());
    };
    on(CONF::DISCONNECTPARTICIPANT, removed, removed);
}

void WqQorConfProcess::takeExtension()
{
    const auto extended = [this](const Answer& answer) {
        // A room conflict is the one refusal that goes on to the signal, because the window can
        // name the conferences in the way. For other refusals the user sees the error, and
        // sig_onconfExtend() isn't emitted.
        if (!answer.succeeded() && answer.result.text("type") != "CONFERENCE_ROOM_CONFLICT") {
            sendErrorOut(answer);
            return;
        }
        // On a conflict, "reason" holds the conferences that occupy the room.
        const WqConferenceList inTheWay =
            answer.result.list("reason", [](const JsonReader& json) { return WqConference(json.toObject()); });
        emit pWqQorUIInterface()->sig_onconfExtend(answer.request.text("confid"), answer.request.integer("minutes"),
                                                   answer.succeeded(), inTheWay);
    };
    on(CONF::CONFEXTEND, extended, extended);
}

void WqQorConfProcess::takeEndpoints()
{
    on(CONF::ENDPOINTS, [this](const Answer& answer) {
        WqConfChange change;
        change.setConfId(answer.request.text("confid"));
        change.setMuteAll(answer.data().flag("muteAll"));
        change.setAllowUnmute(answer.data().flag("allowUnmute"));
        // If several endpoints share, the last one in the list is set last. If none does, the
        // change carries no person.
        for (const QJsonValue& endpoint : answer.data().array("endpoints")) { // The notice names who shares.
            if (endpoint["contentShare"].toBool()) {
                change.setPerson(endpointOf(endpoint.toObject()));
            }
        }
        // The whole list goes along with the change, and the tag lets the receiver tell which
        // request this answers.
        emit pWqQorUIInterface()->sig_onEndpoints(change, answer.data().list("endpoints", endpointOf), answer.tag);
    });
}

QJsonObject WqQorConfProcess::conf_externalnotification(const QString& idSuffix, const QString& payload)
{
    // The inner request is an ordinary "put" described as data. It is wrapped as the single
    // element of a list and named with the suffix, so the caller should choose one that tells its
    // requests apart.
    const QJsonObject request{
        {"type", "put"}, {"url", "/api/quivvel/confmgr/1.0/conference/externalnotification"}, {"payload", payload}};
    return commonToRocketJson("externalnotification_" + idSuffix, "quivvel", {request});
}
