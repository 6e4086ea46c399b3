#include "business/wqqorchannelprocess.h"

#include "business/reply.h"
#include "business/wqqoruiinterface.h"
#include "common/wqappcontext.h"
#include "imsdk.h"
#include "logic/wqgroupcachectrl.h"

namespace GROUP = QORCLOUD::IM::GROUP;

namespace {

constexpr char SAVE_SETTINGS[] = "saveRoomSettings";

} // namespace

WqQorChannelProcess::WqQorChannelProcess(QObject* parent)
    : QObject(parent)
    , DirectoryProcess(WIRING)
{
    expectChanges();
    expectDetails();
    expectSets();
}

void WqQorChannelProcess::expectChanges()
{
    using Process = WqQorChannelProcess;
    expectMethod(GROUP::CREATEPRIVATE, "createPrivateGroup", Proof::None, &Process::takeCreated);
    expectMethod(GROUP::LEAVE, "leaveRoom", Proof::None, &Process::takeLeft);
    expectMethod(GROUP::GROUPDELETE, "eraseRoom", Proof::Data, &Process::takeDeleted);
    expectMethod(GROUP::CHANGENAME, SAVE_SETTINGS, Proof::DataResult, &Process::takeName);
    expectMethod(GROUP::GROUPENCRYPTED, SAVE_SETTINGS, Proof::DataResult, &Process::takeEncrypted);
    expectMethod(GROUP::UPDTATEANNONCE, SAVE_SETTINGS, Proof::DataResult, &Process::takeAnnouncement);
    expectMethod(GROUP::INVITEOTHER, "addUsersToRoom", Proof::None, &Process::takeInvited);
    expectMethod(GROUP::KICKPERSONS, "removeUsersFromRoom", Proof::None, &Process::takeKicked);
    expectMethod(GROUP::QUIVVELSETENROLLMENTTYPE, "quivvelSetEnrollmentType", Proof::DataResult,
                 &Process::takeEnrollmentType);
    expectMethod(GROUP::CHANGEOWNER, "quivvelRoomTransfer", Proof::Data, &Process::takeNewOwner);
}

void WqQorChannelProcess::expectMethod(const QString& command, const char* method, Proof proof, Take take)
{
    addDeal(command, [this, command, method, proof, take](const QJsonObject& envelope) {
        const Reply reply(envelope);
        const bool isProven =
            proof == Proof::None || (proof == Proof::Data ? reply.result.flag("data") : reply.data().flag("result"));
        if (reply.succeeded() && isProven) {
            (this->*take)(reply);
            endRequest(reply.tag(), true, reply.result);
            return;
        }
        if (command == GROUP::LEAVE) {
            markRoomToDelete(reply.request.text("groupid"), false);
        }
        const bool isDetail = QStringList{GROUP::GETDETAILS, GROUP::GETUSEROFROOM}.contains(command);
        const bool isRepeated = isDetail && askAgainLater(reply.request.text("groupid"));
        // The user may have lost the group while the client was looking after it.
        if (!isRepeated && (!reply.request.flag("internal") || groupOf(reply))) {
            sendRocketErrorOut(method, reply.result);
        }
        endRequest(reply.tag(), false, reply.result);
    });
}

WqGroupPtr WqQorChannelProcess::groupOf(const Reply& reply) const
{
    return wqcontext()->getGroupByID(reply.request.text("groupid"));
}

void WqQorChannelProcess::markRoomToDelete(const QString& groupId, bool toDelete)
{
    if (const WqGroupPtr group = wqcontext()->getGroupByID(groupId)) {
        group->setToDeleted(toDelete);
    }
}

QJsonObject WqQorChannelProcess::createChannel(const QString& name, const QStringList& members)
{
    return commonToRocketJson("createChannel_" + name, "createChannel",
                              {name, QJsonArray::fromStringList(members), false});
}

QJsonObject WqQorChannelProcess::updateChannelInfo(const QString& roomId, const QString& setting, const QString& value)
{
    return commonToRocketJson(SAVE_SETTINGS + ('_' + roomId), SAVE_SETTINGS, {roomId, setting, value});
}

void WqQorChannelProcess::takeCreated(const Reply& reply)
{
    const JsonReader data = reply.data();
    const QString id = data.text("rid");
    const WqGroupPtr known = wqcontext()->getGroupByID(id);
    const WqGroupPtr group = known ? known : WqGroupPtr::create();
    group->setId(id);
    group->setName(data.text("name"));
    group->setOrder(group->getName());
    group->setSetId(reply.request.text("setid"));
    group->setHeadUrl(data.text("headUrl"));
    takeRoom(*group, data, {wqcontext()->currentUserID()});
    group->setIsEncrypted(data.flag("encrypted", reply.request.flag("encrypted")));
    showPicture(*group, true);
    wqcontext()->addGroup(group);
    WqGroupCacheCtrl::instance()->getGroupUpdateTime(id, data.looseInteger64("updatedUserAt"));

    auto* facade = pWqQorUIInterface();
    facade->slot_getRoomInfo(id);
    emit facade->sig_onGroupCreate(group);
    if (const QStringList missing = data.texts("noUsers"); !missing.isEmpty()) {
        emit facade->sig_onGroupOKNoUsers(id, missing);
    }
}

void WqQorChannelProcess::takeLeft(const Reply& reply)
{
    forgetGroup(reply.request.text("groupid"));
    emit pWqQorUIInterface()->sig_onGroupLeave(reply.request.text("groupid"));
}

void WqQorChannelProcess::takeDeleted(const Reply& reply)
{
    forgetGroup(reply.request.text("groupid"));
    emit pWqQorUIInterface()->sig_onGroupDel(reply.request.text("groupid"));
}

void WqQorChannelProcess::takeName(const Reply& reply)
{
    renameGroup(reply.request.text("groupid"), reply.request.text("name"));
    emit pWqQorUIInterface()->sig_onGroupChangeName(reply.request.text("groupid"), reply.request.text("name"));
}

void WqQorChannelProcess::takeEncrypted(const Reply& reply)
{
    const bool encrypted = reply.request.flag("encrypted");
    if (const WqGroupPtr group = groupOf(reply)) {
        group->setIsEncrypted(encrypted);
    }
    emit pWqQorUIInterface()->sig_onGroupChangeEncrypted(reply.request.text("groupid"), encrypted);
}

/// The service tells every member, and so the user as well.
void WqQorChannelProcess::takeAnnouncement(const Reply& reply)
{
    wqcontext()->updateGroupAannouncement(reply.data().text("rid"), reply.request.text("roomAnnouncement"));
}

/// Those whom the context doesn't know come with the list that the service's report of the change makes us fetch.
void WqQorChannelProcess::takeInvited(const Reply& reply)
{
    const QString groupId = reply.request.text("groupid");
    if (const QStringList missing = reply.data().texts("noUsers"); !missing.isEmpty()) {
        emit pWqQorUIInterface()->sig_onGroupOKNoUsers(groupId, missing);
        return;
    }
    const QStringList invited = reply.request.texts("members");
    if (const WqGroupPtr group = groupOf(reply)) {
        group->setChanged(true);
        wQUserPtrList persons;
        for (const QString& id : invited) {
            persons.append(wqcontext()->getPersonByID(id));
            group->addMember(persons.last());
        }
        WqGroupCacheCtrl::instance()->insertGroupUser(groupId, persons);
    }
    emit pWqQorUIInterface()->sig_onGroupInviteUser(groupId, invited);
}

/// The members go with the service's report of the change.
void WqQorChannelProcess::takeKicked(const Reply& reply)
{
    const QString groupId = reply.request.text("groupid");
    if (const QStringList missing = reply.data().texts("noUsers"); !missing.isEmpty()) {
        emit pWqQorUIInterface()->sig_onGroupKickUserFailed(groupId, missing);
    }
    emit pWqQorUIInterface()->sig_onGroupKickUserSucess(groupId);
}

void WqQorChannelProcess::takeEnrollmentType(const Reply& reply)
{
    const QString type = reply.request.text("type");
    if (const WqGroupPtr group = groupOf(reply)) {
        group->setInvitationType(type);
    }
    emit pWqQorUIInterface()->sig_onGroupQuivvelSetEnrollmentType(reply.request.text("groupid"), type);
}

void WqQorChannelProcess::takeNewOwner(const Reply& reply)
{
    const QString owner = reply.request.text("newOwner");
    if (const WqGroupPtr group = groupOf(reply)) {
        group->setOwner(owner);
    }
    emit pWqQorUIInterface()->sig_onGroupChangeOwner(reply.request.text("groupid"), owner);
}
