// Requests about chat groups and their classifications.

#include "business/reply.h"
#include "business/wqqorchannelprocess.h"
#include "business/wqqoruiinterface.h"
#include "common/requesttags.h"
#include "common/wqappcontext.h"
#include "imsdk.h"

#include <QJsonDocument>

namespace GROUP = QORCLOUD::IM::GROUP;

// Sends chat-group requests to the "IM" service and answers some questions from what is already
// held locally. Most slots just pack their arguments; slot_groupDetail and
// slot_groupGetUserofRooms first look the group up in m_context and emit their signal at once when
// the data there will do. m_groups has a say in whether details may be asked for, takes the
// fetched rooms and is told which group is being left. Where a slot has a tag, it travels inside
// the request under RequestTag::KEY.
void WqQorUIInterface::slot_groupClassfication()
{
    send("IM", GROUP::SETLIST, {{"myid", m_context->currentUserID()}});
}

void WqQorUIInterface::slot_GroupList()
{
    send("IM", GROUP::CONTACTLIST, {{"myid", m_context->currentUserID()}, {DirectoryProcess::LOAD, m_groups->load()}});
}

void WqQorUIInterface::slot_getroomByids(const QStringList& groupIdlist)
{
    // The ids form one array inside an outer one, so a and b give [["a","b"]]. Without the inner
    // array each id would become an element of its own in the outer list.
    QJsonArray parameters;
    parameters.append(QJsonArray::fromStringList(groupIdlist));
    sendText("IM", GROUP::GETROOMBYIDS, QString(QJsonDocument(parameters).toJson(QJsonDocument::Compact)));
}

void WqQorUIInterface::deal_getRoomByids(const QString& data)
{
    m_groups->takeRooms(WqJsonConvert::stringToObject(data));
}

void WqQorUIInterface::slot_groupCreate(const QString& name, const QStringList& userlist, const QString& setID,
                                        const QString& invitationType, bool encrypted, unsigned int tag)
{
    send("IM", GROUP::CREATEPRIVATE,
         {{"name", name},
          {"setid", setID},
          {"memebers", QJsonArray::fromStringList(userlist)},
          {"invitationType", invitationType},
          {"encrypted", encrypted},
          {RequestTag::KEY, int(tag)}});
}

void WqQorUIInterface::slot_groupDel(const QString& groupID)
{
    send("IM", GROUP::GROUPDELETE, {{"groupid", groupID}});
}

/// Groups are private: nobody joins one by himself.
void WqQorUIInterface::slot_groupJoin(const QString&, const QString&) {}

void WqQorUIInterface::slot_groupLeave(const QString& channelid)
{
    // Marked before the request goes out, so the mark is already set when the answer arrives.
    m_groups->markRoomToDelete(channelid, true);
    send("IM", GROUP::LEAVE, {{"groupid", channelid}});
}

void WqQorUIInterface::slot_groupInviteUser(const QString& groupID, const QStringList& userlist, unsigned int tag)
{
    send("IM", GROUP::INVITEOTHER,
         {{"groupid", groupID}, {"members", QJsonArray::fromStringList(userlist)}, {RequestTag::KEY, int(tag)}});
}

void WqQorUIInterface::slot_groupKickUser(const QString& roomid, const QStringList& userlist, unsigned int tag)
{
    send("IM", GROUP::KICKPERSONS,
         {{"groupid", roomid}, {"members", QJsonArray::fromStringList(userlist)}, {RequestTag::KEY, int(tag)}});
}

void WqQorUIInterface::slot_groupChangeName(const QString& groupID, const QString& name, unsigned int tag)
{
    send("IM", GROUP::CHANGENAME, {{"groupid", groupID}, {"name", name}, {RequestTag::KEY, int(tag)}});
}

void WqQorUIInterface::slot_groupChangeEncrypted(const QString& groupID, bool value)
{
    send("IM", GROUP::GROUPENCRYPTED, {{"groupid", groupID}, {"encrypted", value}});
}

void WqQorUIInterface::slot_groupQuivvelSetEnrollmentType(const QString& groupID, const QString& type)
{
    send("IM", GROUP::QUIVVELSETENROLLMENTTYPE, {{"groupid", groupID}, {"type", type}});
}

void WqQorUIInterface::slot_groupPublicNotify(const QString& groupID, const QString& msg, unsigned int tag)
{
    send("IM", GROUP::UPDTATEANNONCE, {{"groupid", groupID}, {"roomAnnouncement", msg}, {RequestTag::KEY, int(tag)}});
}

void WqQorUIInterface::slot_groupChangeOwner(const QString& groupid, const QString&, const QString& newOwner,
                                             unsigned int tag)
{
    // The second argument is ignored: the request names the group and the new owner, not the
    // present one.
    send("IM", GROUP::CHANGEOWNER, {{"groupid", groupid}, {"newOwner", newOwner}, {RequestTag::KEY, int(tag)}});
}

void WqQorUIInterface::slot_groupDetail(const QString& groupID, unsigned int tag)
{
    const WqGroupPtr group = m_context->getGroupByID(groupID);
    // A group without an owner counts as incomplete even when it isn't marked as changed.
    const bool isComplete = group && !group->getChanged() && !group->getOwner().isEmpty();
    // A tagged call goes to the service even if the local group is complete. An untagged one asks
    // just for an unknown or incomplete group, and then only if mayAskDetails agrees. Keep the
    // order of the tests: mayAskDetails isn't called when a tag or a complete group has already
    // settled the matter.
    if (tag != RequestTag::NONE || (!isComplete && m_groups->mayAskDetails(groupID))) {
        send("IM", GROUP::GETDETAILS, {{"groupid", groupID}, {RequestTag::KEY, int(tag)}});
    } else if (group) {
        // Reached with a complete group, or with an incomplete one that may not be asked for; the
        // listener then gets what is held. For an unknown group that may not be asked for, there
        // is neither a request nor a signal.
        emit sig_onGroupDetail(group);
    }
}

void WqQorUIInterface::slot_groupOwner(const QString& groupId)
{
    send("IM", GROUP::GETOWNER, {{"groupid", groupId}, {"internal", true}});
}

void WqQorUIInterface::slot_groupGetUserofRooms(const QString& roomid)
{
    const WqGroupPtr group = m_context->getGroupByID(roomid);
    // An unknown group gets neither a request nor a signal, so the caller hears nothing.
    if (!group) {
        return;
    }
    // Members already held are given out without asking, so the list can be older than the
    // service's. An empty list counts as not yet loaded and leads to the request below.
    if (const wQUserPtrList members = group->getMembers(); !members.isEmpty()) {
        emit sig_onGroupGetUserofRooms(members, roomid);
        return;
    }
    send("IM", GROUP::GETUSEROFROOM, {{"groupid", roomid}});
}

void WqQorUIInterface::slot_groupGetUserofRoomsfromSearver(const QString& roomid)
{
    // Asks even when members are held locally or the group is unknown. The internal marker sets
    // this request apart from the one in slot_groupGetUserofRooms.
    send("IM", GROUP::GETUSEROFROOM, {{"groupid", roomid}, {"internal", true}});
}

void WqQorUIInterface::slot_groupsetAdd(const QString& name)
{
    send("IM", GROUP::SETADD, {{"myid", m_context->currentUserID()}, {"name", name}});
}

void WqQorUIInterface::slot_groupsetDel(const QString& setid)
{
    send("IM", GROUP::SETDEL, {{"myid", m_context->currentUserID()}, {"setid", setid}});
}

void WqQorUIInterface::slot_groupsetRename(const QString& setid, const QString& name)
{
    send("IM", GROUP::SETRENAME, {{"myid", m_context->currentUserID()}, {"setid", setid}, {"name", name}});
}

void WqQorUIInterface::slot_groupsetChangeOrder(const QString& setid, int order)
{
    send("IM", GROUP::SETCHANGEORDER, {{"myid", m_context->currentUserID()}, {"setid", setid}, {"order", order}});
}

void WqQorUIInterface::slot_groupSetMove(const QString& groupid, const QString& setID)
{
    send("IM", GROUP::SETMOVE, {{"myid", m_context->currentUserID()}, {"setid", setID}, {"groupid", groupid}});
}
