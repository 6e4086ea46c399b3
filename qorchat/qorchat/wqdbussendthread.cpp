// How commands come, wait and are answered; and those about contacts.

#include "qorchat/wqdbussendthread.h"

#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "confsdk_names.h"
#include "imsdk.h"
#include "logic/wqconfctrl.h"
#include "qorchat/commandreplies.h"
#include "ui/CustomUI/answered.h"

#include <algorithm>
#include <QJsonDocument>
#include <QTimer>
#include <utility>

using namespace CommandReply;
namespace CONF = QORCLOUD::CONF;
namespace USER = QORCLOUD::IM::USER;

namespace {

using Self = WqDbusSendThread;
using Hub = WqConnectManager;

constexpr std::chrono::seconds SIGN_IN_POLL(1);
constexpr char INVALID_PASSCODE[] = "Invalid Passcode";
constexpr char ALREADY_FRIEND[] = "Is Your Friend";

// A row applies when the request is equal and the type of the result ends in typeEnding. Both
// count: CONFERENCE_JOIN_FAIL_NOT_FOUND stands here once for joining and once for deleting.
struct Refusal
{
    const char* request;
    const char* typeEnding;
    const char* word;
};

constexpr Refusal REFUSALS[] = {
    {CONF::JOIN, "CONFERENCE_JOIN_FAIL_NOT_FOUND", NOT_FOUND},
    {CONF::JOIN, "CONFERENCE_JOIN_FAIL_INVALID_PASSCODE", INVALID_PASSCODE},
    {CONF::CREATE, "confCreateTooMuch", "Conference Create Too Frequently"},
    {CONF::CREATE, "CONFERENCE_ROOM_CONFLICT", TIME_OVERLAP},
    {CONF::CONFDELETE, "CONFERENCE_JOIN_FAIL_NOT_FOUND", NOT_FOUND},
    {CONF::CONFDELETE, "INTERNAL_SERVER_ERROR", NOT_FOUND},
    {CONF::UPDATE, "", UPDATE_FAILED},
};

// The first row that fits gives the word, so rows of one request must go from the special to the
// general. A CONF::CREATE whose type ends in CONFERENCE_ROOM_CONFLICT gives TIME_OVERLAP; the same
// type on a CONF::JOIN fits no row and gives FAILED.
const char* wordFor(const QString& request, const QString& type)
{
    const auto* found = std::find_if(std::begin(REFUSALS), std::end(REFUSALS), [&](const Refusal& refusal) {
        return request == refusal.request && type.endsWith(refusal.typeEnding);
    });
    const bool isFromService = !type.startsWith("SDK_");
    return isFromService && found != std::end(REFUSALS) ? found->word : FAILED;
}

// The conferences in the way are looked for under "reason", and under "data" when that is empty.
// Only the first is listed; without an id there, the reply is the bare word.
QJsonObject overlapIn(const JsonReader& result)
{
    const QJsonArray inTheWay = result.array(result.array("reason").isEmpty() ? "data" : "reason");
    const WqConference first(inTheWay.at(0).toObject());
    return first.getId().isEmpty() ? ret(TIME_OVERLAP) : listing(TIME_OVERLAP, {first});
}

} // namespace

WqDbusSendThread::WqDbusSendThread()
{
    initConnections();
    m_thread.setObjectName("commands");
    // The connections deliver by queue, so their slots run on m_thread once its event loop does.
    // An object can only be pushed away by the thread it lives in, and only without a parent.
    moveToThread(&m_thread);
    m_thread.start();
}

// quit() lets the slot in progress end, and wait() holds the destructor until it has, so that no
// slot runs on members that are being destroyed. It must not run on m_thread, which can't wait for
// itself. Commands still open get no reply.
WqDbusSendThread::~WqDbusSendThread()
{
    m_thread.quit();
    m_thread.wait();
}

void WqDbusSendThread::initConnections()
{
    const auto fromHub = [this](auto signal, auto slot) {
        // Queued even for signals that are raised on this thread: a result that comes this way
        // can't interrupt a handler, but arrives after runTurns() has seen its Outcome::Sent.
        connect(Hub::Instance(), signal, this, slot, Qt::QueuedConnection);
    };
    fromHub(&Hub::sig_invoke, &Self::slot_invoke);
    fromHub(&Hub::sig_createConferenceT, &Self::slot_createConference);
    fromHub(&Hub::sig_inviteConferenceMemberT, &Self::slot_inviteConferenceMember);
    fromHub(&Hub::sig_onAddFriends, &Self::slot_onAddFriends);

    const auto fromController = [this](auto signal, auto slot) {
        connect(WqConfCtrl::Instance(), signal, this, slot, Qt::QueuedConnection);
    };
    fromController(&WqConfCtrl::sig_onConfSchedule, &Self::slot_onConfSchedule);
    fromController(&WqConfCtrl::sig_onConfStart, &Self::slot_onConfStart);
    fromController(&WqConfCtrl::sig_onConfUpdate, &Self::slot_onConfUpdate);
    fromController(&WqConfCtrl::sig_onConfDel, &Self::slot_onDeleteConference);
    fromController(&WqConfCtrl::sig_onConfSearch, &Self::slot_onSearchConference);
    fromController(&WqConfCtrl::sig_onConfControljoin, &Self::slot_onConfControljoin);
}

void WqDbusSendThread::slot_invoke(const QString& action, const QString& parameters)
{
    /// With the request that each may send.
    static const QHash<QString, std::pair<Handler, QString>> commands{
        {"Add Friends", {&Self::addFriends, USER::ADDFRIENDS}},
        {"Exit Conference", {&Self::exitConference, CONF::TERMINATE}},
        {"Get Emails", {&Self::getEmails, {}}},
        {"Invite Members", {&Self::inviteMembers, CONF::ADDPARTICIPANT}},
        {"Search Conference", {&Self::searchConference, CONF::SEARCH}},
        {"Join Conference", {&Self::joinConference, CONF::JOIN}},
        {"Join My Conference", {&Self::joinMyConference, CONF::JOIN}},
        {"Create Conference", {&Self::createConference, CONF::CREATE}},
        {"Update Conference", {&Self::updateConference, CONF::UPDATE}},
        {"Is Conference Host", {&Self::isConferenceHost, {}}},
        {"Delete Conference", {&Self::deleteConference, CONF::CONFDELETE}},
        {"Open Conference List", {&Self::openConferenceList, {}}},
    };
    if (!appContext()->userLogined()) {
        answer(action, ret("User Not Login"));
        return;
    }
    const auto known = commands.find(action);
    if (known == commands.end()) {
        return;
    }
    const QString request = known->second;
    // Commands with an empty request share one list too, but are answered at once and so hold
    // nobody up. The reference stays good while runTurns() changes the list, whereas command may
    // be gone after it.
    std::list<Command>& turns = actionMap[request];
    Command& command = turns.emplace_back();
    command.name = action;
    command.handler = known->first;
    command.parameters = parameters;
    command.serial = ++m_lastSerial;
    if (turns.size() == 1) {
        runTurns(request);
    }
    // The limit counts from arrival, not from the turn. With 30 seconds, a command that comes 10
    // seconds after a stuck one fails together with it, 20 seconds after its own arrival.
    if (!turns.empty()) {
        QTimer::singleShot(m_answerLimit.load(), this,
                           [this, request, serial = m_lastSerial] { expire(request, serial); });
    }
}

/// Until one of them has sent the request.
void WqDbusSendThread::runTurns(const QString& request)
{
    while (Command* command = pending(request)) {
        const Outcome outcome = (this->*command->handler)(*command);
        // A sent command stays in front, where pending() finds it when its result comes.
        if (outcome.kind == Outcome::Sent) {
            return;
        }
        if (outcome.kind == Outcome::Answered) {
            answer(command->name, outcome.reply);
        }
        // Only now, since the reply above still needs the command's name. A dropped command goes
        // the same way without a reply.
        actionMap[request].pop_front();
    }
}

WqDbusSendThread::Command* WqDbusSendThread::pending(const QString& request)
{
    const auto turns = actionMap.find(request);
    return turns == actionMap.end() || turns->second.empty() ? nullptr : &turns->second.front();
}

void WqDbusSendThread::finish(const QString& request, const QJsonObject& reply)
{
    if (const Command* command = pending(request)) {
        answer(command->name, reply);
        actionMap[request].pop_front();
        runTurns(request);
    }
}

/// Those behind it fail, too: they would take its late result for their own.
void WqDbusSendThread::expire(const QString& request, quint64 serial)
{
    // Serials rise from front to back, so a front no younger than this timer's command means that
    // the command still waits. If 4 and 5 are done and 6 is in front, the timer of 4 does nothing.
    if (const Command* first = pending(request); first && first->serial <= serial) {
        for (const Command& command : std::exchange(actionMap[request], {})) {
            answer(command.name, ret(FAILED));
        }
    }
}

void WqDbusSendThread::answer(const QString& command, const QJsonObject& reply)
{
    emit actionReturn(command, QString::fromUtf8(QJsonDocument(reply).toJson(QJsonDocument::Compact)));
}

/// The other successes come from the controller, and name their conference.
void WqDbusSendThread::slot_onConfAnswer(const QString& request, const QJsonObject& asked, const QJsonObject& result)
{
    const Command* command = pending(request);
    if (!command || (command->isOwnRequest && !command->isOwnRequest(asked))) {
        return;
    }
    if (const QString type = result.value("type").toString(); type != "SUCCESS") {
        slot_onCommonResult(request, type, result);
    } else if (request == CONF::CREATE) {
        // Not finished yet: finishCreation() also needs the notice that describes the conference.
        noteCreatedId(JsonReader(result).text("data"));
    } else if (request == CONF::ADDPARTICIPANT) {
        slot_onConfControlAddParticipant();
    } else if (request == CONF::TERMINATE) {
        finish(request, ret(OK));
    }
}

void WqDbusSendThread::slot_onCommonResult(const QString& request, const QString& type, const QJsonObject& result)
{
    const Command* command = pending(request);
    if (!command) {
        return;
    }
    const char* word = wordFor(request, type);
    // Compared by content, as equal literals needn't share an address. The dialog must be asked
    // for before finish(), which removes the command with its subject.
    if (qstrcmp(word, INVALID_PASSCODE) == 0) {
        emit Hub::Instance()->sig_showJoinConferenceWgtByConfNumber(command->subject);
    }
    finish(request, qstrcmp(word, TIME_OVERLAP) == 0 ? overlapIn(result) : ret(word));
}

// Relays.

void WqDbusSendThread::slot_createConference(int memberCount, int duration)
{
    relay([=] { emit Hub::Instance()->sig_createConference(memberCount, duration); });
}

void WqDbusSendThread::slot_inviteConferenceMember(const QStringList& list)
{
    relay([list] { emit Hub::Instance()->sig_inviteConferenceMember(list); });
}

void WqDbusSendThread::relay(const std::function<void()>& emitSignal)
{
    // Only the first relay starts releaseRelays(); later ones join the list that is already polled
    // for, so there is one timer and the order of arrival is kept.
    m_relays.append(emitSignal);
    if (m_relays.size() == 1) {
        releaseRelays();
    }
}

void WqDbusSendThread::releaseRelays()
{
    // The main panel comes a moment after the sign-in.
    if (!appContext()->userLogined() || !isAnswered(AppSignals::Instance(), &AppSignals::sig_inviteConferenceMember)) {
        QTimer::singleShot(SIGN_IN_POLL, this, &Self::releaseRelays);
        return;
    }
    // Emptied before the signals go out, so that a relay added meanwhile finds an empty list and
    // starts a release of its own.
    for (const auto& emitSignal : std::exchange(m_relays, {})) {
        emitSignal();
    }
}

// Contacts.

WqDbusSendThread::Outcome WqDbusSendThread::addFriends(Command& command)
{
    command.subject = command.json().text("userId");
    if (command.subject.isEmpty()) {
        return ret(NOT_FOUND);
    }
    if (appContext()->isMyFiends(command.subject)) {
        return ret(ALREADY_FRIEND);
    }
    // The first of two steps: the person is searched for, then slot_onSearchUserInfo() asks for
    // the friendship. The command keeps its turn through both.
    emit Hub::Instance()->sig_userSearchByPhone(command.subject);
    return Outcome::Sent;
}

void WqDbusSendThread::slot_onSearchUserInfo(const QString& keyword, bool isAnswered, const QString& foundId)
{
    Command* command = pending(USER::ADDFRIENDS);
    if (!command || command->isUserFound || command->subject != keyword) {
        return;
    }
    if (foundId != keyword) { // The service also finds people by a part of their name.
        finish(USER::ADDFRIENDS, ret(isAnswered ? NOT_FOUND : FAILED));
    } else if (appContext()->isMyFiends(foundId)) {
        // addFriends() has asked this already, so it holds only if the person has become a friend
        // during the search.
        finish(USER::ADDFRIENDS, ret(ALREADY_FRIEND));
    } else if (foundId == appContext()->currentUserID()) {
        finish(USER::ADDFRIENDS, ret("Is Yourself"));
    } else {
        // Lets slot_onAddFriends() and slot_onAddFriendsRefused() take results for this command,
        // and keeps a repeated search result from asking twice.
        command->isUserFound = true;
        emit Hub::Instance()->sig_addFriends(foundId, {}, {});
    }
}

void WqDbusSendThread::slot_onAddFriends(const WqUserPointer& person)
{
    const Command* command = pending(USER::ADDFRIENDS);
    const QString id = person->getId();
    if (command && command->isUserFound && (id.isEmpty() || id == command->subject)) {
        finish(USER::ADDFRIENDS, ret(id.isEmpty() ? "Exceed Friend Limit" : "Success"));
    }
}

void WqDbusSendThread::slot_onAddFriendsRefused(const QString& userId)
{
    if (const Command* command = pending(USER::ADDFRIENDS);
        command && command->isUserFound && command->subject == userId) {
        finish(USER::ADDFRIENDS, ret(FAILED));
    }
}

WqDbusSendThread::Outcome WqDbusSendThread::getEmails(Command& command)
{
    const PersonsByName directory;
    QJsonArray emails;
    for (const QString& name : command.json().texts("members")) {
        // Everybody of that name counts: if two persons share the first name asked for and nobody
        // bears the second, the reply has two emails.
        for (const WqUserPointer& person : directory.called(name)) {
            emails.append(person->getEmail());
        }
    }
    return ret(OK, {{"emails", emails}});
}
