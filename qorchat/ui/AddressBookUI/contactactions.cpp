/*
 * Carries out what a user does with a person, a group or a device, by signals to the controllers
 * and by dialogs. Chats go through openChat(), for which chatWith() picks the session type.
 * startConference() has the longest path: it checks that nothing stands in the way, asks for the
 * user's own details and leaves a waiting object behind, whose answer leads to createP2pConf().
 * That one calls in the user's own room or has him choose another. There is one waiting object at
 * a time, shared by all callers.
 */
#include "ui/AddressBookUI/contactactions.h"

#include "common/navigation.h"
#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "dataDef/calltitle.h"
#include "dataDef/chatkinds.h"
#include "dataDef/conferencevalues.h"
#include "logic/newconference.h"
#include "logic/wqconfctrl.h"
#include "logic/wqmsgctrl.h"
#include "ui/AddressBookUI/pagepersoninfo.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/ConferenceUI/otherconference.h"
#include "ui/CustomUI/wqmsgbox.h"
#include "ui/ScheduleUI/preconditions.h"
#include "ui/SelectPersonUI/selectpersonwgt.h"

#include <QCoreApplication>

using Hub = WqConnectManager;

namespace {

constexpr int MAX_RECOMMENDATIONS = 9;

WqConference callInRoom(const WqConferenceRoom& room, const WqPerson& partner)
{
    // Works on a copy, so the partner's remark name is lost only in the call and not for the
    // caller.
    WqPerson called = partner;
    called.setRemarkName({}); // He reads the title, too.
    WqConference call = newConferenceIn(room, {*appContext()->getMySelfInfo(), called});
    call.setCallType(CallType::P2P);
    // callTitle() gets the call as it stands here, with its type set and the remark name removed,
    // so it has to come after both.
    call.setTitle(callTitle(call));
    call.setUsePmi(room.getUsePmi());
    call.setEnableInterpretation(room.getAllowInterpretation());
    return call;
}

void createP2pConf(const WqPerson& partner)
{
    WqAppContext* const context = appContext();
    if (const WqConferenceRoom own = context->getMyConfRoom(); !own.getRoomId().isEmpty()) {
        const WqConference call = callInRoom(own, partner);
        // Stored before the signal, so that the slots it runs already find the call in the
        // context.
        context->setAdhocConfByCreate(call);
        emit WqConfCtrl::Instance()->sig_confCreate(call);
        return;
    }
    // Takes away the indicator that startConference() has shown, before the window for choosing a
    // room comes up. The branch above leaves it on.
    emit Hub::Instance()->sig_hideLoadingIndicator();
    if (checkBookableRooms()) { // He chooses one of the others' rooms.
        // Both values are in place before the signal that shows the window.
        context->setCreateConf_now(true);
        context->setCreateP2pConf_person(partner);
        emit Hub::Instance()->sig_showCreateConferenceWgt();
    }
}

} // namespace

bool ContactActions::isConnected()
{
    return checkConnected();
}

void ContactActions::chatWith(const WqAddressBookPtr& entry)
{
    if (!entry || entry->getId().isEmpty()) {
        return;
    }
    // What is no WqGroup counts as a person here, devices included.
    openChat(entry, entry.dynamicCast<WqGroup>() ? SessionType::Group : SessionType::Person);
}

void ContactActions::openChat(const WqAddressBookPtr& entry, int sessionType)
{
    // The chat is set first and the page opened after it. Unlike chatWith(), this method doesn't
    // check the entry.
    emit WqMsgCtrl::Instance()->sig_setCurChatInfo(entry, sessionType);
    emit Hub::Instance()->sig_ctrlJumpPage(Navigation::MessagesTab, Navigation::SessionList,
                                           sessionType == SessionType::Group ? Navigation::GroupChatPage
                                                                             : Navigation::PersonChatPage);
}

void ContactActions::recommend(const WqPerson& person)
{
    auto* const picker = new SelectPersonWgt;
    picker->setPersonData({}, true);
    picker->setIsSearchGroup(true);
    picker->setCheckLimit(MAX_RECOMMENDATIONS);
    // The card is a copy made now, because the reference to the person may be gone when the user
    // accepts. All recipients get this same copy.
    QObject::connect(picker, &SelectPersonWgt::sig_Accept,
                     [card = WqUserPointer::create(person)](const QStringList& ids) {
                         for (const QString& id : ids) {
                             // The picker returns bare ids, so the kind is looked up for each:
                             // with two contacts and a group picked, two cards go to persons and
                             // one to a group.
                             WqMsgCtrl::Instance()->sendPersonCard(
                                 appContext()->haveGroup(id) ? SessionType::Group : SessionType::Person, id, card);
                         }
                     });
    WqDialogManager::Instance()->createDialog(picker, PagePersonInfo::tr("Recommend him/her to"), true);
}

void ContactActions::revealDepartment(const WqPerson& person)
{
    emit Hub::Instance()->sig_ctrlJumpPage(Navigation::ContactsTab, Navigation::ContactList,
                                           Navigation::LastContactPage);
    // A path "1/4/9" is sent as the list 1, 4, 9. An empty path gives a list with one empty
    // string, not an empty list.
    emit Hub::Instance()->sig_showDepartment(person.getDepartmentPath().split('/'), person.getId());
}

bool ContactActions::startConference(const WqPerson& partner)
{
    WqConfCtrl* const conferences = WqConfCtrl::Instance();
    if (conferences->getSdkIsRunning()) {
        // There may be no box to connect to; the result is false either way.
        if (const WqMsgBox* box = WqDialogManager::Instance()->createMsgBox(
                PagePersonInfo::tr("Conference Conflict"),
                QObject::tr("Conference with others in progress, please hang up first"), {})) {
            QObject::connect(box, &WqMsgBox::sig_Accept, conferences, &WqConfCtrl::sig_activeConfWindow);
        }
        return false;
    }
    if (!isConnected() || OtherConference::isVisitInTheWay()) {
        return false;
    }

    // The user's own details are renewed first. Whoever waits for them knows the partner, and ends with their answer
    // or its refusal: no later answer can start a call.
    static QPointer<QObject> waiting;
    // Ends an earlier attempt that is still waiting. If the user calls A and then B before an
    // answer arrives, only B is called.
    delete waiting;
    waiting = new QObject(qApp);
    Hub* const hub = Hub::Instance();
    QObject::connect(hub, &Hub::sig_onSearchUserInfoByID, waiting, [partner](const WqPerson& person) {
        // The signal brings the details of other people as well, so only an answer about the user
        // himself counts.
        if (person.getId() == appContext()->currentUserID()) {
            // Deleted before the call is created, which cuts both connections: a second answer
            // finds nobody waiting.
            delete waiting;
            createP2pConf(partner);
        }
    });
    QObject::connect(hub, &Hub::sig_onUserInfoRefused, waiting, [hub](const QString& userId) {
        if (userId == appContext()->currentUserID()) {
            delete waiting;
            emit hub->sig_hideLoadingIndicator();
        }
    });
    emit hub->sig_showLoadingIndicator();
    // Sent after both connections exist, so that even an immediate answer is heard.
    emit hub->sig_userDetailIinfoByUid(appContext()->currentUserID());
    // True means that the details were asked for, not that a conference has begun.
    return true;
}
