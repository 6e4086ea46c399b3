/*
 * Sees to it that a session gets the data it stands on, such as provisioning, contacts and groups.
 * Qor::Needs decides what is due; addAll() tells it how to ask for each need and what must come
 * first, and a timer wakes it after a pause. Replies come in through onReply(), which finds the
 * need they belong to, judges them and passes the verdict on. publish() copies the states into
 * atomics, so that state() can be read from other threads, and signals those that changed.
 */
#include "business/sessionneeds.h"

#include "business/reply.h"
#include "business/wqqoruiinterface.h"
#include "common/signin.h"
#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "confsdk_names.h"
#include "imsdk.h"
#include "logic/wqconfctrl.h"
#include "logic/wqenterprisecachectrl.h"
#include "logic/wqmsgctrl.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <QCoreApplication>

namespace CONF = QORCLOUD::CONF;
namespace GROUP = QORCLOUD::IM::GROUP;
namespace USER = QORCLOUD::IM::USER;

using Qor::NeedState;

namespace {

constexpr int PROVISIONING_TRIES = 3;

// One place for each need, found by its number. Need::Company must stay the last of the
// enumeration: a need after it would have no place, and at() in state() would throw.
std::array<std::atomic<NeedState>, std::size_t(Need::Company) + 1> states{};

// The order counts, since ofClassifications() takes the lesser of two verdicts.
enum class Verdict { Refused, Partial, Had };

Verdict ofFrame(const QJsonObject& reply)
{
    return Reply(reply).succeeded() ? Verdict::Had : Verdict::Refused;
}

/// Their members are asked for next.
Verdict ofClassifications(const QJsonObject& reply)
{
    // A success (2) is lowered to Partial (1), while a refusal (0) stays one.
    return std::min(ofFrame(reply), Verdict::Partial);
}

/// The service's log of changes may say that all must be loaded again.
Verdict ofLog(const QJsonObject& reply)
{
    // The flag is looked at first: with it the log doesn't complete the need, and the full lists
    // are still to come.
    return Reply(reply).data().flag("full") ? Verdict::Partial : ofFrame(reply);
}

/// What the messaging library has made of a reply. It is empty when it can't be used.
Verdict ofTexts(const QJsonObject& reply)
{
    return reply.isEmpty() ? Verdict::Refused : Verdict::Had;
}

/// A reply that brings a need, or a part of it.
struct Source
{
    const char* command;
    Need need;
    Verdict (*verdict)(const QJsonObject& reply) = ofFrame;
    /// For a command that others use as well.
    bool (*isMeant)(const JsonReader& request) = [](const JsonReader&) { return true; };
};

// A need may have several sources. For the contacts, the list of sets is a part and the list of
// users completes them. Where a command stands here twice, isMeant must tell the requests apart,
// because the first match is taken. The main frame and the chat rooms are missing, as their
// answers come through onMainFrame() and through signals.
const Source SOURCES[] = {
    {USER::GETPROVISION, Need::Provisioning, ofTexts},
    {USER::GETADVOPTION, Need::ConferenceOptions, ofTexts},
    {CONF::ROOMSEARCH, Need::Rooms},
    {CONF::SEARCH, Need::Conferences, ofFrame,
     [](const JsonReader& request) { return request.text("future") == "true" && request.integer("offset") == 0; }},
    {CONF::TEMPLATESEARCH, Need::Templates},
    {CONF::LOCALROOMSEARCH, Need::Places},
    {USER::GETADDMELIST, Need::FriendRequests},
    {USER::DETAILINFO, Need::OwnDetails, ofFrame, [](const JsonReader& request) { return request.flag("myself"); }},
    {USER::ROLEINFO, Need::OwnRoles, ofFrame,
     [](const JsonReader& request) { return request.text("userid") == appContext()->currentUserID(); }},
    {USER::GETOPERATIONDATA, Need::Contacts, ofLog,
     [](const JsonReader& request) { return request.text("type") == PERSON_DIRECTORY.type; }},
    {USER::SETLIST, Need::Contacts, ofClassifications},
    {USER::USERLIST, Need::Contacts},
    {USER::GETOPERATIONDATA, Need::Groups, ofLog,
     [](const JsonReader& request) { return request.text("type") == GROUP_DIRECTORY.type; }},
    {GROUP::SETLIST, Need::Groups, ofClassifications},
    {GROUP::CONTACTLIST, Need::Groups},
    {GROUP::GETROOMBYIDS, Need::GroupDetails},
    {CONF::DeviceSearch, Need::Devices},
    {USER::COMMPNYINFO, Need::Company},
};

/// Null when the session doesn't stand on what was asked for.
const Source* sourceOf(const QString& command, const QString& reply)
{
    const auto found = std::find_if(std::begin(SOURCES), std::end(SOURCES), [&](const Source& source) {
        // The reply is parsed only if the command fits, which spares the work for the other
        // entries.
        return command == source.command && source.isMeant(Reply(WqJsonConvert::stringToObject(reply)).request);
    });
    return found == std::end(SOURCES) ? nullptr : found;
}

// Requests that the GUI thread makes.

/// The page knows how far the user has scrolled.
void askConferences()
{
    const PeriodWithTimestamp range = appContext()->getConfSearchRange();
    emit WqConfCtrl::Instance()->sig_onConfSearchInMainPanel(range.start, range.end, appContext()->currentUserID());
}

/// In an enterprise, the departments that are open are listed again as well. Whoever hears of that has the favourites
/// looked after, too.
void askContacts()
{
    // This runs on the GUI thread, so it reads the published state and not m_needs.
    if (appContext()->getIsEnterprise() && SessionNeeds::state(Need::Contacts) == NeedState::Had) {
        emit WqConnectManager::Instance()->sig_onDepartmentChanged();
    } else {
        WqEnterpriseCacheCtrl::instance()->getPersonData();
    }
}

void askGroups()
{
    WqEnterpriseCacheCtrl::instance()->getGroupData();
}

void askChatRooms()
{
    emit WqMsgCtrl::Instance()->sig_getRoomList();
}

} // namespace

Qor::Needs<Need>::Pauses SessionNeeds::pauses;

// The pause is rounded up to whole milliseconds: 1.2 becomes 2, so the timer doesn't fire before
// the need is due. Starting a running timer again replaces its earlier pause.
SessionNeeds::SessionNeeds(WqQorUIInterface& facade)
    : QObject(&facade)
    , m_facade(facade)
    , m_timer(this)
    , m_needs([this](auto pause) { m_timer.start(std::chrono::ceil<std::chrono::milliseconds>(pause)); })
{
    // Set before the needs are added and before begin() can ask for them.
    m_needs.pauses = pauses;
    addAll();
    m_timer.setSingleShot(true);
    connect(&m_timer, &QTimer::timeout, this, [this] {
        m_needs.askDue();
        publish();
    });
    connect(WqConnectManager::Instance(), &WqConnectManager::sig_askMissing, this, [this] {
        for (std::size_t i = 0; i < states.size(); ++i) {
            m_needs.want(Need(i));
        }
        publish();
    });
    // Its reply tells only of a failure: the list comes as an event.
    connect(&facade, &WqQorUIInterface::sig_onGetRoomList, this, [this] { answer(Need::ChatRooms, true); });
    // Other refused chat commands have no need behind them here, so just the room list counts.
    connect(&facade, &WqQorUIInterface::sig_onChatRefused, this, [this](const QString& command) {
        if (command == QORCLOUD::IM::CHAT::GETROOMLIST) {
            answer(Need::ChatRooms, false);
        }
    });
}

// The helpers below wrap the ways to ask: a slot of the facade, a slot that takes the user's id, a
// function for the GUI thread, and a request that depends on what the tenant offers.
void SessionNeeds::addAll()
{
    using Facade = WqQorUIInterface;
    const auto ask = [this](void (Facade::*slot)()) { return [this, slot] { (m_facade.*slot)(); }; };
    const auto askForSelf = [this](void (Facade::*slot)(const QString& userId)) {
        // The id is read when the request is made, not when it is registered, so after another
        // sign-in it is that of the new user.
        return [this, slot] { (m_facade.*slot)(appContext()->currentUserID()); };
    };
    const auto askGui = [](void (*request)()) {
        return [request] {
            // qApp lives in the GUI thread, so from another thread the call is queued there and
            // runs later. That is why the context is looked at once more.
            QMetaObject::invokeMethod(qApp, [request] {
                if (appContext()) { // Else the client has ended meanwhile.
                    request();
                }
            });
        };
    };
    // What the tenant doesn't offer is had at once.
    const auto askIf = [this](bool (WqAppContext::*isOffered)() const, Need need, const Request& request) {
        return [=] { (appContext()->*isOffered)() ? request() : m_needs.onAnswer(need, true); };
    };

    add(Need::Provisioning, ask(&Facade::slot_getProvision), {});
    add(Need::ConferenceOptions, [this] { askConferenceOptions(); }, {});
    // Nothing is requested here: the need waits for the provisioning, and onMainFrame() gives its
    // answer.
    add(Need::MainFrame, [] {}, {Need::Provisioning});
    m_needs.keep(Need::Provisioning);
    m_needs.keep(Need::MainFrame);

    add(Need::Rooms, askForSelf(&Facade::slot_confRoomSearch));
    add(Need::Conferences, askGui(askConferences));
    add(Need::Templates, askForSelf(&Facade::slot_confTemplateSearch));
    add(Need::Places, ask(&Facade::slot_localConfRoomSearch));
    add(Need::FriendRequests, ask(&Facade::slot_getAddMeList));
    add(Need::OwnDetails, ask(&Facade::slot_mySelfDetailInfo));
    add(Need::OwnRoles, askForSelf(&Facade::slot_userRoleByUid), {Need::OwnDetails});
    add(Need::Contacts, askGui(askContacts));
    add(Need::Groups, askGui(askGroups));
    // Must wait for the groups, since the request takes their ids from the context. Asked too
    // early, it would find none and count as had.
    add(Need::GroupDetails, [this] { askGroupDetails(); }, {Need::Groups});
    add(Need::ChatRooms, askIf(&WqAppContext::getEnableIM, Need::ChatRooms, askGui(askChatRooms)));
    add(Need::Devices, askIf(&WqAppContext::getIsEnterprise, Need::Devices, ask(&Facade::slot_getDeviceList)));
    add(Need::Company, askIf(&WqAppContext::getIsEnterprise, Need::Company, ask(&Facade::slot_getCompanyInfo)));
}

void SessionNeeds::add(Need need, const Request& request, const std::vector<Need>& after)
{
    const auto ask = [this, need, request] {
        // A need that others ask for first is passed over once. Erasing it gives 1, so no request
        // goes out; the next time it gives 0, and the request is made. Thus a first answer that
        // fails can still be made up for.
        if (m_askedByOthers.erase(need) == 0) {
            request();
        }
    };
    m_needs.add(need, ask, after);
}

void SessionNeeds::askConferenceOptions()
{
    if (SignIn::isGuest()) {
        m_needs.onAnswer(Need::ConferenceOptions, true);
    } else {
        emit WqConnectManager::Instance()->sig_getConfAdvanceOptions(appContext()->isCustomerization ? "customerization"
                                                                                                     : "standard");
    }
}

void SessionNeeds::askGroupDetails()
{
    const QStringList ids = appContext()->getAllGroup().keys();
    // Without groups there is nothing to ask for, and the need is had at once.
    ids.isEmpty() ? m_needs.onAnswer(Need::GroupDetails, true) : m_facade.slot_getroomByids(ids);
}

void SessionNeeds::begin(bool isNewSession)
{
    // If the same session goes on, what it has is kept. A new one starts from nothing, and the
    // first requests for the three needs below are left to others.
    if (isNewSession) {
        m_needs.forget();
        m_askedByOthers = {Need::Provisioning, Need::OwnRoles, Need::GroupDetails};
    }
    m_needs.begin();
    publish();
}

void SessionNeeds::pause()
{
    m_needs.pause();
    publish();
}

void SessionNeeds::onMainFrame()
{
    answer(Need::MainFrame, true);
}

void SessionNeeds::answer(Need need, bool isGood)
{
    m_needs.onAnswer(need, isGood);
    publish();
}

bool SessionNeeds::isRepeated(const QString& command, const QString& reply) const
{
    const Source* source = sourceOf(command, reply);
    return source && m_needs.isRepeated(source->need);
}

void SessionNeeds::onReply(const QString& command, const QString& reply)
{
    const Source* source = sourceOf(command, reply);
    if (!source) {
        return;
    }
    const Verdict verdict = source->verdict(WqJsonConvert::stringToObject(reply));
    // A part neither fulfils the need nor counts as a failure; the reply that completes it is
    // still awaited.
    if (verdict == Verdict::Partial) {
        m_needs.onPart(source->need);
        return;
    }
    answer(source->need, verdict == Verdict::Had);
    // Checked after answer(), so that the failure just reported is counted: the third one gives
    // up. The pause comes before the signal, so listeners find the asking stopped.
    if (source->need == Need::Provisioning && m_needs.failures(source->need) >= PROVISIONING_TRIES) {
        pause();
        emit sig_givenUp();
    }
}

NeedState SessionNeeds::state(Need need)
{
    // This is the copy from the last publish(), and may lag behind m_needs for a moment.
    return states.at(std::size_t(need));
}

void SessionNeeds::publish()
{
    for (std::size_t i = 0; i < states.size(); ++i) {
        const auto need = Need(i);
        // The exchange stores the new state and gives back the old one in a single step, so a
        // change is signalled once and an unchanged state not at all. The signals go out during
        // the loop: a listener called directly may still read the old state of a later need.
        if (const NeedState now = m_needs.state(need); states[i].exchange(now) != now) {
            emit WqConnectManager::Instance()->sig_needChanged(need);
        }
    }
}
