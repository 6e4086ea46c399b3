// The commands that plan conferences, and those about the running meeting.

#include "common/appsignals.h"
#include "common/navigation.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "confsdk_names.h"
#include "dataDef/conferencevalues.h"
#include "dataDef/wqjsonconvert.h"
#include "logic/newconference.h"
#include "logic/wqconfctrl.h"
#include "qorchat/commandreplies.h"
#include "qorchat/wqdbussendthread.h"
#include "ui/ConferenceUI/otherconference.h"

#include <algorithm>
#include <QDebug>
#include <QJsonDocument>

using namespace CommandReply;
namespace CONF = QORCLOUD::CONF;

namespace {

// 29 members still pass and 30 don't. Only createConference() uses it; inviteMembers() goes by the
// limit of the running conference.
constexpr int MOST_MEMBERS = 29;
// The least that a refill asks for, and the most that a search command's reply lists.
constexpr uint SEARCH_SIZE = 15;
/// The year 2200, in milliseconds: later times and longer spans are mistakes.
constexpr qint64 LATEST = 7'258'118'400'000;
constexpr char NO_CONFERENCE[] = "No Conference";

WqConfCtrl* meetings()
{
    return WqConfCtrl::Instance();
}

bool isTime(qint64 milliseconds)
{
    return milliseconds > 0 && milliseconds < LATEST;
}

bool isMine(const WqConference& conference)
{
    return conference.getOwnerId() == appContext()->currentUserID();
}

auto requestWith(const char* member, const QString& text)
{
    return [=](const JsonReader& asked) { return asked.text(member) == text; };
}

auto invitationOf(const QString& conferenceId, const WqUserList& persons)
{
    QStringList ids;
    for (const WqPerson& person : persons) {
        ids.append(person.getId());
    }
    // The ids must agree in order, too: an invitation of a and b doesn't match one of b and a.
    return [=](const JsonReader& asked) {
        return asked.text("confid") == conferenceId &&
               ids == asked.list("participants", [](const JsonReader& invitee) { return invitee.text("userId"); });
    };
}

/// It starts at once at the time 0.
WqConference planOf(const QString& titleEnding, qint64 startTime, const WqUserList& members)
{
    const WqAppContext* context = appContext();
    WqUserList others;
    std::copy_if(members.begin(), members.end(), std::back_inserter(others),
                 [&](const WqPerson& member) { return member.getId() != context->getMySelfInfo()->getId(); });
    WqConference plan = newConferenceInOwnRoom(titleEnding, others);
    // A double holds whole numbers exactly up to 2^53, about 9.0e15, far above LATEST with its
    // 7.3e12. So noteNewConference() and slot_onConfUpdate() can compare times with == and !=.
    plan.setStartTime(double(startTime));
    plan.setImmediate(startTime == 0);
    plan.setParticipantLimit(context->getMyConfRoom().getParticipantLimit());
    return plan;
}

/// Who was asked for in vain, and who takes part beside the user.
QJsonArray usersOf(const WqConference& created, const QStringList& unknown, bool hasStarted)
{
    QJsonArray users = unknownEntries(unknown);
    for (const WqPerson& participant : created.getParticipants()) {
        const QString id = participant.getId();
        if (id == appContext()->currentUserID()) {
            continue;
        }
        // A started conference's participants are looked up among the known persons, and leave
        // just their id if unknown; those of a planned one come from the conference itself and get
        // a status.
        if (hasStarted) {
            const WqUserPointer known = appContext()->getPersonByID(id);
            users.append(known ? userEntry(id, known->getName(), known->getRemarkName()) : userEntry(id, {}, {}));
        } else {
            QJsonObject entry = participantEntry(participant);
            entry.insert("status", OK);
            users.append(entry);
        }
    }
    return users;
}

/// Its result refills the main list, which keeps as many rows as the user has scrolled through.
void refillList(qint64 startTime = 0, qint64 endTime = 0)
{
    // With 40 rows scrolled through it asks for 40, with 5 for SEARCH_SIZE, so 15.
    const uint count = qMax(SEARCH_SIZE, appContext()->confPageOffset());
    emit meetings()->sig_confSearchWithLimit(startTime, endTime, count, 0, true, false);
}

WqConferenceList conferencesInProgress()
{
    const WqConferenceList listed = appContext()->getWqconfList();
    WqConferenceList running;
    std::copy_if(listed.begin(), listed.end(), std::back_inserter(running),
                 [](const WqConference& conference) { return conference.getStatus() == ConfStatus::RUNNING; });
    return running;
}

/// Null when nothing speaks against joining.
const char* obstacleToJoining(const QString& conferenceId, const WqConferenceList& inProgress)
{
    // The order decides the word: a user who is in another conference hears that first, whatever
    // the number. At the end it only matters whether anything is in progress, not whether
    // conferenceId is part of it.
    if (OtherConference::isInOne()) {
        return IN_OTHER_CONFERENCE;
    }
    if (appContext()->getConfById(conferenceId).getStatus() == ConfStatus::FUTURE) {
        return NOT_STARTED;
    }
    return inProgress.isEmpty() ? NOT_FOUND : nullptr;
}

} // namespace

// Creating.

WqDbusSendThread::Outcome WqDbusSendThread::createConference(Command& command)
{
    const JsonReader json = command.json();
    // A number that is too large must not count as 0, which starts the conference at once.
    const qint64 startTime = json.looseInteger64("startTime", json.number("startTime") == 0 ? 0 : -1);
    const NamedMembers members(json.array("members"));
    // An ambiguous name ends the command before anything is created, with RETURN and the users in
    // the reply.
    if (!members.ambiguous.isEmpty()) {
        return ret(RETURN, {{"users", members.users(NamedMembers::NamesOnly)}});
    }
    // Only a single unknown member stops the command. With two unknown ones the conference is
    // created for the user alone, and both are named in the reply.
    if (members.count == 1 && members.found.isEmpty()) {
        return ret(NOT_FOUND);
    }
    if (members.count > MOST_MEMBERS) {
        return overLimit(MOST_MEMBERS, members.users(NamedMembers::NamesOnly));
    }
    // A conference for later may be planned during another; one that starts at once may not.
    if (startTime == 0 && OtherConference::isInOne()) {
        return ret(IN_OTHER_CONFERENCE);
    }
    if (startTime != 0 && !isTime(startTime)) {
        return ret(FAILED);
    }
    command.notJoinList = members.unknown;
    command.conference = planOf(tr("'s conference"), startTime, members.found);
    // Compares the whole plan as text, so the plan must be complete by now and go out unchanged.
    command.isOwnRequest = requestWith("payload", WqJsonConvert::QJsonToString(command.conference.toJson()));
    emit meetings()->sig_confCreate(command.conference);
    return Outcome::Sent;
}

void WqDbusSendThread::noteCreatedId(const QString& id)
{
    Command* command = pending(CONF::CREATE);
    if (!command) {
        return;
    }
    command->subject = id;
    // A planned conference whose notice hasn't come is looked for in the list: the refill leads to
    // slot_onSearchConference(), which passes each entry to noteNewConference(). For an immediate
    // one that is no use, as those entries count as not started.
    if (!command->conference.getImmediate() && !command->announced.contains(command->subject)) {
        refillList();
    }
    finishCreation();
}

void WqDbusSendThread::slot_onConfSchedule(const WqConference& info)
{
    noteNewConference(info, false);
    finishCreation();
}

void WqDbusSendThread::slot_onConfStart(const WqConference& info)
{
    noteNewConference(info, true);
    finishCreation();
}

/// Keeps a conference that may be the one which is being created.
void WqDbusSendThread::noteNewConference(const WqConference& conference, bool hasStarted)
{
    Command* command = pending(CONF::CREATE);
    // The new id may not be known yet, so several candidates can be kept. An immediate plan
    // carries 0 as its start time, which says nothing about the real start, so there only the
    // owner and the kind are compared.
    if (command && isMine(conference) && command->conference.getImmediate() == hasStarted &&
        (hasStarted || conference.getStartTime() == command->conference.getStartTime())) {
        command->announced.insert(conference.getId(), conference);
    }
}

/// Once the service has both named the new conference and described it.
void WqDbusSendThread::finishCreation()
{
    const Command* command = pending(CONF::CREATE);
    // The id and the notice may come in either order, and both lead here. Until noteCreatedId()
    // has set the subject, no notice is picked.
    if (!command || !command->announced.contains(command->subject)) {
        return;
    }
    const WqConference created = command->announced.value(command->subject);
    if (command->notJoinList.isEmpty()) {
        finish(CONF::CREATE, listing(OK, {created}));
        return;
    }
    // Some members were unknown, so the reply is RETURN with "users"; the conference itself is
    // listed only when it is planned for later.
    const bool hasStarted = command->conference.getImmediate();
    QJsonObject reply = hasStarted ? ret(RETURN) : listing(RETURN, {created});
    reply.insert("users", usersOf(created, command->notJoinList, hasStarted));
    finish(CONF::CREATE, reply);
}

// The list.

WqDbusSendThread::Outcome WqDbusSendThread::searchConference(Command& command)
{
    const JsonReader json = command.json();
    // No isOwnRequest here: the next list to arrive answers the command, even one that was asked
    // for on another occasion.
    refillList(json.looseInteger64("startTime"), json.looseInteger64("endTime"));
    return Outcome::Sent;
}

void WqDbusSendThread::slot_onSearchConference(const WqConferenceList& list)
{
    if (pending(CONF::SEARCH)) {
        finish(CONF::SEARCH, list.isEmpty() ? ret(NOT_FOUND) : listing(OK, list.mid(0, SEARCH_SIZE), true));
    }
    // Runs for each list, with or without a search command, since this may be the refill that
    // noteCreatedId() asked for.
    for (const WqConference& conference : list) {
        noteNewConference(conference, false);
    }
    finishCreation();
}

WqDbusSendThread::Outcome WqDbusSendThread::updateConference(Command& command)
{
    const JsonReader json = command.json();
    const qint64 startTime = json.looseInteger64("startTime");
    const qint64 duration = json.looseInteger64("duration");
    WqConference conference = appContext()->getConfById(json.text("conferenceId"));
    if (conference.getId().isEmpty()) {
        return ret(NOT_FOUND);
    }
    // A start or duration of 0 is refused as well as one from LATEST on, and so is a conference
    // that isn't still to come.
    if (!isTime(startTime) || !isTime(duration) || conference.getStatus() != ConfStatus::FUTURE) {
        return ret(UPDATE_FAILED);
    }
    conference.setStartTime(double(startTime));
    conference.setDuration(double(duration));
    if (const int limit = json.integer("participantLimit"); limit > 0) {
        conference.setParticipantLimit(limit);
    }
    command.conference = conference;
    command.isOwnRequest = requestWith("confid", conference.getId());
    emit meetings()->sig_confUpdate(conference);
    return Outcome::Sent;
}

void WqDbusSendThread::slot_onConfUpdate(const WqConference& confinfo)
{
    const Command* command = pending(CONF::UPDATE);
    if (!command || command->conference.getId() != confinfo.getId()) {
        return;
    }
    // From anybody but the owner the service takes new participants alone, and calls that a success.
    const WqConference& wanted = command->conference;
    if (confinfo.getStartTime() != wanted.getStartTime() || confinfo.getDuration() != wanted.getDuration() ||
        confinfo.getParticipantLimit() != wanted.getParticipantLimit()) {
        finish(CONF::UPDATE, ret(UPDATE_FAILED));
    } else {
        finish(CONF::UPDATE, confinfo.getStatus() == ConfStatus::FUTURE ? listing(OK, {confinfo}) : ret(OK));
    }
}

WqDbusSendThread::Outcome WqDbusSendThread::deleteConference(Command& command)
{
    command.subject = command.json().text("conferenceId");
    if (command.subject.isEmpty()) {
        return ret(NOT_FOUND);
    }
    command.isOwnRequest = requestWith("confid", command.subject);
    // Success comes back through slot_onDeleteConference(), a refusal through slot_onConfAnswer();
    // the subject serves the first and isOwnRequest the second.
    emit meetings()->sig_confDel(command.subject);
    return Outcome::Sent;
}

void WqDbusSendThread::slot_onDeleteConference(const QString& confId)
{
    if (const Command* command = pending(CONF::CONFDELETE); command && command->subject == confId) {
        finish(CONF::CONFDELETE, ret(OK));
    }
}

WqDbusSendThread::Outcome WqDbusSendThread::openConferenceList(Command&)
{
    using namespace Navigation;
    emit AppSignals::Instance()->sig_ctrlJumpPage(ConferencesTab, ConferenceList, LastConferencePage);
    emit AppSignals::Instance()->sig_showMainWgt(true);
    return ret(OK);
}

// The meeting.

WqDbusSendThread::Outcome WqDbusSendThread::joinConference(Command& command)
{
    const QString number = command.json().text("conferenceId");
    if (const char* obstacle = obstacleToJoining(number, conferencesInProgress())) {
        return ret(obstacle);
    }
    WqConference dialled;
    dialled.setConferenceDialNumber(number);
    return join(command, dialled);
}

WqDbusSendThread::Outcome WqDbusSendThread::joinMyConference(Command& command)
{
    const WqConferenceList inProgress = conferencesInProgress();
    if (const char* obstacle = obstacleToJoining(command.json().text("conferenceId"), inProgress)) {
        return ret(obstacle);
    }
    // obstacleToJoining() has ruled out an empty list, so there is one conference to join, or
    // several, which are listed for the caller to choose from.
    return inProgress.size() == 1 ? join(command, inProgress.first()) : listing(TIME_OVERLAP, inProgress);
}

WqDbusSendThread::Outcome WqDbusSendThread::join(Command& command, WqConference conference)
{
    // Kept for slot_onCommonResult(), which passes it to the join dialog after a wrong passcode.
    command.subject = conference.getConferenceDialNumber();
    conference.setExternalDialNumber(command.subject);
    conference.setPassCode(command.json().text("password"));
    // Set before the signal goes out, so that they hold by the time the join is handled.
    appContext()->setVideoDisplayName({});
    appContext()->setStartSetting({false, true, true});
    emit meetings()->sig_confControlJoin(conference);
    return Outcome::Sent;
}

// The signal doesn't say which conference was joined, so a join that the user makes meanwhile
// finishes the command, too.
void WqDbusSendThread::slot_onConfControljoin()
{
    finish(CONF::JOIN, ret(OK));
}

/// The owner ends it for everybody.
WqDbusSendThread::Outcome WqDbusSendThread::exitConference(Command& command)
{
    if (!meetings()->getSdkIsRunning()) {
        return ret(NO_CONFERENCE);
    }
    const WqConference current = appContext()->getCurConf();
    // Others only hang up, and are answered at once without waiting for a result. For the owner
    // the command stays open until the service has answered the termination.
    if (!isMine(current)) {
        emit meetings()->sig_hangup();
        return ret(OK);
    }
    appContext()->setToTerminateConfId(current.getId());
    command.isOwnRequest = requestWith("confid", current.getId());
    emit meetings()->sig_confControlterminate(current.getId());
    return Outcome::Sent;
}

WqDbusSendThread::Outcome WqDbusSendThread::isConferenceHost(Command&)
{
    if (!meetings()->getSdkIsRunning()) {
        return ret(NO_CONFERENCE);
    }
    return ret(isMine(appContext()->getCurConf()) ? "True" : "False");
}

WqDbusSendThread::Outcome WqDbusSendThread::inviteMembers(Command& command)
{
    if (!meetings()->getSdkIsRunning()) {
        return ret(NOT_STARTED);
    }
    // Checked on the raw text, because unreadable JSON must be told from an invitation without
    // members: the first gets no reply, the second goes on to the checks below.
    if (QJsonDocument::fromJson(command.parameters.toUtf8()).isNull()) {
        qDebug() << "An invitation's parameters can't be read.";
        return Outcome::Dropped;
    }
    const NamedMembers members(command.json().array("members"));
    const QJsonArray users = members.users(NamedMembers::WithIds);
    const WqConference current = appContext()->getCurConf();
    // A limit of 10 with 8 participants leaves 2, so three members are refused. Without a positive
    // limit the number isn't checked.
    const qint64 room = qint64(current.getParticipantLimit()) - current.getParticipants().size();
    if (current.getParticipantLimit() > 0 && members.count > room) {
        return overLimit(room, users);
    }
    // Prepared now, since slot_onConfControlAddParticipant() gets no data with the result and
    // sends this as it stands. So even a full success is answered with RETURN and the users.
    command.inviteResult = ret(RETURN, {{"users", users}});
    if (!members.ambiguous.isEmpty()) {
        return command.inviteResult;
    }
    if (members.found.isEmpty()) {
        return ret(NOT_FOUND);
    }
    command.isOwnRequest = invitationOf(current.getId(), members.found);
    emit meetings()->sig_confControlAddParticipant(current.getId(), members.found, {});
    return Outcome::Sent;
}

void WqDbusSendThread::slot_onConfControlAddParticipant()
{
    if (const Command* command = pending(CONF::ADDPARTICIPANT)) {
        finish(CONF::ADDPARTICIPANT, command->inviteResult);
    }
}
