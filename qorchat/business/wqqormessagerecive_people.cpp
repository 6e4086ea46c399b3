// What others do to the user's friendships and groups.

#include "business/wqqormessagerecive.h"
#include "business/wqqoruiinterface.h"
#include "common/wqappcontext.h"
#include "logic/directorytree.h"
#include "logic/wqgroupcachectrl.h"
#include "tools/jsonreader.h"

// Drops a request whose applyUser has no id, because the picture's path and its fetching both go
// by that id. requestDetail and applicationId stand beside applyUser in the event, so
// parseFromReq() doesn't see them and they are set by hand.
void WqQorMessageRecive::onRequest(const JsonReader& event)
{
    const auto request = WqReqFriendPtr::create();
    request->parseFromReq(event.object("applyUser").toObject());
    if (request->getId().isEmpty()) {
        return;
    }
    request->setRequestDetail(event.text("requestDetail"));
    request->setApplicationId(event.text("applicationId"));
    showPicture(*request, false);
    emit pWqQorUIInterface()->sig_onOtherReq(request);
}

// The person is complete and in the context before sig_onOtherAgree() goes out. That signal also
// makes the contacts' process renew its load, as connected in the facade's constructor.
void WqQorMessageRecive::onAgree(const JsonReader& event)
{
    const auto person = WqUserPointer::create();
    person->parseFromReq(event.object("receiveUser").toObject());
    if (person->getId().isEmpty()) {
        return;
    }
    showPicture(*person, false);
    person->setReqStatus("agree");
    person->setOrder(person->getName());
    wqcontext()->addPerson(person);
    // The event doesn't have to name the room: its id follows from the two user ids.
    pWqQorUIInterface()->slot_getRoomInfo(directRoomWith(person->getId()));
    emit pWqQorUIInterface()->sig_onOtherAgree(person);
}

void WqQorMessageRecive::onDel(const JsonReader& event)
{
    const QString id = event.object("delUser").text("_id");
    wqcontext()->delPerson(id);
    // Goes out after the context has dropped the person, so it carries the bare id and not a
    // record.
    emit pWqQorUIInterface()->sig_onOtherDel(id);
}

/// The user has done it on another computer.
void WqQorMessageRecive::onAddressbook_change_me(const JsonReader& event)
{
    // Nothing in the event is applied directly; the lists are asked for anew. Each type other than
    // the group directory's counts as contacts, and then the friend requests are asked for too.
    if (event.text("type") == GROUP_DIRECTORY.type) {
        pWqQorUIInterface()->slot_groupClassfication();
    } else {
        pWqQorUIInterface()->slot_addressClassfication();
        pWqQorUIInterface()->slot_getAddMeList();
    }
}

/// A group's picture shows its members.
void WqQorMessageRecive::takeGroupPicture(const JsonReader& event)
{
    if (const WqGroupPtr group = wqcontext()->getGroupByID(event.text("groupId"))) {
        group->setHeadUrl(event.text("headUrl"));
        // The local path depends on the group's id alone, so the old picture lies under the same
        // path and would stay if it weren't fetched again.
        showPicture(*group, true);
    }
}

// Handles other members' leaving. The picture is renewed once, then each user goes out of the
// context and the cache before the signal that names him.
void WqQorMessageRecive::onAddressbook_delgroup(const JsonReader& event)
{
    const QString groupId = event.text("groupId");
    takeGroupPicture(event);
    for (const QString& userId : event.texts("userIds")) {
        wqcontext()->delUserFromGroup(groupId, userId);
        WqGroupCacheCtrl::instance()->deleteGroupUser(groupId, userId);
        // The user comes first here and the group second, the reverse of the two calls above. Both
        // are strings, so the compiler wouldn't notice a swap.
        emit pWqQorUIInterface()->sig_onGourpOtherQuit(userId, groupId);
    }
}

/// The event doesn't name who came.
void WqQorMessageRecive::onAddressbook_addgroup(const JsonReader& event)
{
    const QString groupId = event.text("groupId");
    auto* facade = pWqQorUIInterface();
    takeGroupPicture(event);
    // With nobody named, members can't be patched one by one as in onAddressbook_delgroup(); the
    // list and the owner are requested instead.
    emit facade->sig_onGroupOtherJoined(groupId);
    facade->slot_groupGetUserofRoomsfromSearver(groupId);
    facade->slot_groupOwner(groupId);
}

void WqQorMessageRecive::onAddressbook_addgroup_me(const JsonReader& event)
{
    const QString id = event.text("groupId");
    if (id.isEmpty()) {
        return;
    }
    const auto group = WqGroupPtr::create();
    group->setId(id);
    group->setName(event.text("name"));
    group->setHeadUrl(event.text("headUrl"));
    group->setSetId(event.text("setId"));
    showPicture(*group, true);
    // Later events find a group through getGroupByID(), so it has to be in the context before
    // anything is asked or told about it.
    wqcontext()->addGroup(group);

    auto* facade = pWqQorUIInterface();
    facade->slot_groupGetUserofRooms(id);
    facade->slot_getRoomInfo(id);
    facade->slot_groupDetail(id);
    emit facade->sig_onGroupInvited(wqcontext()->currentUserID(), group);
}

void WqQorMessageRecive::onAddressbook_delgroup_me(const JsonReader& event)
{
    const QString id = event.text("groupId");
    // Runs before the signal, which also makes the groups' process renew its load.
    forgetGroup(id);
    emit pWqQorUIInterface()->sig_onGroupKicked(wqcontext()->currentUserID(), id);
}

void WqQorMessageRecive::onGroupAnnouncementChanged(const JsonReader& event)
{
    wqcontext()->updateGroupAannouncement(event.text("roomId"), event.text("announcement"));
    emit pWqQorUIInterface()->sig_onGroupPublicNotify(event.text("roomId"), event.text("announcement"));
}

void WqQorMessageRecive::onGroupInvitationModeChanged(const JsonReader& event)
{
    if (const WqGroupPtr group = wqcontext()->getGroupByID(event.text("roomId"))) {
        group->setInvitationType(event.text("invitation"));
    }
    // Sent even if the context doesn't hold the group; only the setter above depends on that.
    emit pWqQorUIInterface()->sig_onGroupQuivvelSetEnrollmentType(event.text("roomId"), event.text("invitation"));
}

void WqQorMessageRecive::onGroupNameChanged(const JsonReader& event)
{
    const QString name = asName(event.text("name"));
    const WqGroupPtr group = wqcontext()->getGroupByID(event.text("roomId"));
    // Unlike the neighbouring handlers, this one stays silent for an unknown group, and also for a
    // name the group already has, which spares a needless picture fetch.
    if (group && group->getName() != name) {
        renameGroup(group->getId(), name);
        emit pWqQorUIInterface()->sig_onGroupNameChanged(group->getId(), name);
    }
}

void WqQorMessageRecive::onGroupOwnerChanged(const JsonReader& event)
{
    if (const WqGroupPtr group = wqcontext()->getGroupByID(event.text("roomId"))) {
        // The new owner's id stands under "for".
        group->setOwner(event.text("for"));
    }
    emit pWqQorUIInterface()->sig_onGroupChangeOwner(event.text("roomId"), event.text("for"));
}

void WqQorMessageRecive::onGroupEncryptedChanged(const JsonReader& event)
{
    if (const WqGroupPtr group = wqcontext()->getGroupByID(event.text("roomId"))) {
        group->setIsEncrypted(event.flag("encrypted"));
    }
    emit pWqQorUIInterface()->sig_onGroupChangeEncrypted(event.text("roomId"), event.flag("encrypted"));
}

void WqQorMessageRecive::fromServer_roomChanged(const JsonReader& room)
{
    const WqGroupPtr group = wqcontext()->getGroupByID(room.text("_id"));
    if (!group) {
        return;
    }
    // An empty announcement leaves the old one in place, so this path can't clear it.
    if (const QString announcement = room.text("announcement"); !announcement.isEmpty()) {
        group->setAnnouncement(announcement);
    }
    group->setChanged(true);
    // A group marked for deletion still gets its changed flag, but no signal.
    if (!group->getToDeleted()) {
        emit pWqQorUIInterface()->sig_onGroupChanged(group->getId());
    }
}
