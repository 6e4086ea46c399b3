// Friends, their requests, and the user's contacts in their classifications.

#include "business/reply.h"
#include "business/wqqoruiinterface.h"
#include "business/wqqoruserlistprocess.h"
#include "common/wqappcontext.h"
#include "imsdk.h"
#include "tools/pinyin.h"

namespace USER = QORCLOUD::IM::USER;

// The one place that ties the friend commands to their handlers. Handlers bound with expectGood
// read the reply without checking it, as a refusal never reaches them.
void WqQorUserListProcess::expectFriends()
{
    using Process = WqQorUserListProcess;
    // Plain expect, since this handler must see a refusal too: it has to name the person refused
    // and end the request as failed.
    expect(USER::ADDFRIENDS, &Process::handleReturn_addFriends);
    expectGood(USER::GETADDMELIST, &Process::handleReturn_addMeList);
    expectGood(USER::ANSWERADDME, &Process::handleReturn_answerAddMe);
    expectGood(USER::DELFRIENDS, &Process::handleReturn_delFriends);
    expectGood(USER::DELREQUEST, &Process::handleReturn_delRequest);
    expectGood(USER::SETFRIENDSNOTE, &Process::handleReturn_friendNote);
}

/// The person becomes a contact only when he agrees.
void WqQorUserListProcess::handleReturn_addFriends(const Reply& reply)
{
    if (!reply.succeeded()) {
        sendErrorOut(reply.result);
        // The id is taken from the request, which names the person whatever the refusal contains.
        emit pWqQorUIInterface()->sig_onAddFriendsRefused(reply.request.text("receiveUserId"));
        endRequest(reply.tag(), false, reply.result);
        return;
    }
    const WqUserPointer person = partnerOf(reply.data(), "receiveUserId");
    // partnerOf() leaves the classification unset, so each caller that needs one sets it
    // afterwards.
    person->setSetId(reply.data().text("setId"));
    emit pWqQorUIInterface()->sig_onAddFriends(person);
    endRequest(reply.tag(), true, reply.result);
}

// The name of the id field picks the side: "receiveUserId" if this user asked, "applyUserId" if
// the other one did. The remaining fields are read alike for both.
WqUserPointer WqQorUserListProcess::partnerOf(const JsonReader& request, const char* idName) const
{
    const auto person = WqUserPointer::create();
    person->setId(request.text(idName));
    person->setReqStatus(request.text("status"));
    person->setName(request.text("name"));
    person->setUserName(request.text("username"));
    person->setHeadUrl(request.text("headUrl"));
    showPicture(*person, false);
    return person;
}

// Builds two views of the same requests: a list in the order of the reply for the context, and a
// map by the applicant's user id for the signal.
void WqQorUserListProcess::handleReturn_addMeList(const Reply& reply)
{
    QList<WqReqFriend> requests;
    WqAddressBookOutMap byApplicant;
    for (const QJsonValue& element : reply.data().array("list")) {
        const JsonReader json(element.toObject());
        const JsonReader applicant = json.object("applyHumanResourceId");
        // Without an applicant there would be no id to file the request under, and nobody to show.
        if (applicant.isEmpty()) {
            continue;
        }
        const auto request = WqReqFriendPtr::create();
        request->setStatus(json.text("status"));
        request->setRequestDetail(json.text("requestDetail"));
        request->setApplicationId(json.text("_id"));
        request->setId(applicant.text("userId"));
        request->setName(applicant.text("name"));
        request->setHeadUrl(applicant.text("headUrl"));
        showPicture(*request, false);
        // The list gets a copy and the map the object itself, so every field has to be set before
        // this line.
        requests.append(*request);
        byApplicant.insert(request->getId(), request);
    }
    wqcontext()->setAddMelist(requests);
    emit pWqQorUIInterface()->sig_onReqFriends(byApplicant);
}

void WqQorUserListProcess::handleReturn_answerAddMe(const Reply& reply)
{
    const WqUserPointer person = partnerOf(reply.data(), "applyUserId");
    // The user's own answer, as it was sent, replaces the status that partnerOf() took from the
    // reply.
    person->setReqStatus(reply.request.text("status"));
    // Looked up before addPerson(), which would otherwise make the new object the one that is
    // found. Somebody who is a contact already keeps his classification; anybody else gets the
    // default one.
    const WqUserPointer known = wqcontext()->getPersonByID(person->getId()); // If both have asked.
    person->setSetId(known ? known->getSetId() : wqcontext()->getAddressDefaultClassfication());
    person->setOrder(person->getName());
    // With any other answer nobody is added, but the room is still asked for and the signal still
    // sent, so listeners have to look at the status.
    if (person->getReqStatus() == "agree") {
        wqcontext()->addPerson(person);
    }
    pWqQorUIInterface()->slot_getRoomInfo(directRoomWith(person->getId()));
    emit pWqQorUIInterface()->sig_onAnswerAddMe(person);
}

void WqQorUserListProcess::handleReturn_delFriends(const Reply& reply)
{
    // The context changes first, so that a slot called directly by the signal sees the list
    // without the person.
    wqcontext()->delPerson(reply.data().text("userId"));
    emit pWqQorUIInterface()->sig_onDelPerson(reply.data().text("userId"));
}

void WqQorUserListProcess::handleReturn_delRequest(const Reply& reply)
{
    // This is the id of the request, the same "_id" that handleReturn_addMeList() stores as the
    // application id, and not that of a user.
    emit pWqQorUIInterface()->sig_onDelRequest(reply.data().text("_id"));
}

void WqQorUserListProcess::handleReturn_friendNote(const Reply& reply)
{
    // The id and the remark are in the inner object, the pinyin beside it, as in the entries that
    // contactOf() reads.
    const JsonReader resource = reply.data().object("resource");
    takeRemark(resource.text("id"), resource.text("remarkName"), reply.data().text("pinyin"));
}

// Serves both the reply to the user's own change and the differences found by tellChanges(). The
// pinyin is passed by value because it may be replaced here before the signals carry it on.
void WqQorUserListProcess::takeRemark(const QString& id, const QString& remark, QString pinyin)
{
    wqcontext()->updateRemarkName(id, remark);
    if (const WqUserPointer person = wqcontext()->getPersonByID(id)) {
        // A pinyin that came with the data wins; only an empty one is worked out from the display
        // name. The remark is stored before that, so the name is read after the change. For an
        // unknown person an empty pinyin stays empty.
        pinyin = pinyin.isEmpty() ? getChinese2Pinyin(person->getDisplayName()) : pinyin;
        person->setPinyin(pinyin);
    }
    // Groups are searched whether or not the person is a contact, since a member can have a remark
    // without being found by the lookup above.
    for (const WqGroupPtr& group : wqcontext()->getAllGroup()) {
        if (const WqUserPointer member = group->getByUserID(id)) {
            member->setRemarkName(remark);
        }
    }
    auto* facade = pWqQorUIInterface();
    emit facade->sig_onSetFriendsNote(id, remark);
    emit facade->sig_onSetFriendsNoteUpdatePY(id, pinyin);
    emit facade->sig_onUpdateFriendsNote(id, remark, pinyin);
}

// Tells the shared directory code which context functions and facade signals stand for people. The
// values are matched by position, so their order must follow the members of Wiring.
const DirectoryProcess::Wiring WqQorUserListProcess::WIRING{
    PERSON_DIRECTORY,
    "WqQorUserListProcess",
    true,
    &WqAppContext::getCacheClassification,
    &WqAppContext::updateClassification,
    [](WqAppContext& context, const QString& setId) { context.delClassification(setId); },
    [](WqAppContext& context, const QString& id, const QString& setId) { context.movePerson(id, setId); },
    &WqQorUIInterface::slot_addressClassfication,
    &WqQorUIInterface::sig_onAddressClassfication_add,
    &WqQorUIInterface::sig_onAddressClassfication_updateName,
    &WqQorUIInterface::sig_onAddressClassfication_del,
    &WqQorUIInterface::sig_onAddressClassfication_order,
    &WqQorUIInterface::sig_onAddressClassfication_move,
};

void WqQorUserListProcess::expectContacts()
{
    using Process = WqQorUserListProcess;
    // Both listings use plain expect: takeSets() and takeMembers() get the reply unchecked, and
    // their result decides whether anything follows. The handlers for changed sets below are
    // inherited from DirectoryProcess.
    expect(USER::SETLIST, &Process::handleReturn_addressSetList);
    expect(USER::USERLIST, &Process::handleReturn_addressBookList);
    expectSetChange(USER::SEt_ADD, &Process::handleReturn_setAdd);
    expectSetChange(USER::SET_RENAME, &Process::handleReturn_setReName);
    expectSetChange(USER::SET_DEL, &Process::handleReturn_setDel);
    expectSetChange(USER::SET_ORDER, &Process::handleReturn_changeOrder);
    expectSetChange(USER::SET_MOVE, &Process::handleReturn_move);
}

void WqQorUserListProcess::handleReturn_addressSetList(const Reply& reply)
{
    if (takeSets(reply)) {
        emit sig_onGetClassfication();
    }
}

// Makes a new object for each entry and never changes a known contact. tellChanges() relies on
// this when it compares old objects with new ones.
WqUserPointer WqQorUserListProcess::contactOf(const JsonReader& json) const
{
    const JsonReader resource = json.object("resource");
    const auto person = WqUserPointer::create();
    person->setSetId(json.text("setId"));
    person->setDefaultSetId(json.text("setId"));
    person->setPinyin(json.text("pinyin"));
    person->setName(resource.text("name"));
    person->setUserName(resource.text("username"));
    person->setRemarkName(resource.text("remarkName"));
    person->setId(resource.text("id"));
    person->setHeadUrl(resource.text("headUrl"));
    // The order is the name itself, so the name has to be set before.
    person->setOrder(person->getName());
    showPicture(*person, false);
    return person;
}

void WqQorUserListProcess::handleReturn_addressBookList(const Reply& reply)
{
    // contactOf() is handed over to turn the entries into persons; the book goes out only once
    // takeMembers() returns true.
    if (takeMembers(reply, [this](const JsonReader& json) { return contactOf(json); })) {
        addressBookOut();
    }
}

void WqQorUserListProcess::addressBookOut()
{
    // Taken before setPersonDirectory() replaces the directory. Taken later, it would hold the new
    // contacts, and no difference would be found.
    const QMap<QString, WqUserPointer> before = wqcontext()->allUserMap();
    const WqAddressBookOutMap tree = takeTree();
    wqcontext()->setPersonDirectory(tree, defaultSetId());
    emit pWqQorUIInterface()->sig_onAddressAllUser(tree);
    // Comes last, so that listeners have the whole new tree before they hear of single changes.
    tellChanges(before);
}

/// Made on another computer, or by the other side, while this client heard nothing.
void WqQorUserListProcess::tellChanges(const QMap<QString, WqUserPointer>& before)
{
    // Say a and b were known, and the new book has only b, with another remark: a is reported as
    // deleted, and b goes through takeRemark(). New contacts aren't reported here, as the tree
    // already brought them.
    for (const WqUserPointer& known : before) {
        const WqUserPointer now = wqcontext()->getPersonByID(known->getId());
        if (!now) {
            wqcontext()->delPerson(known->getId());
            emit pWqQorUIInterface()->sig_onOtherDel(known->getId());
        } else if (now->getRemarkName() != known->getRemarkName()) {
            takeRemark(now->getId(), now->getRemarkName(), now->getPinyin());
        }
    }
}
