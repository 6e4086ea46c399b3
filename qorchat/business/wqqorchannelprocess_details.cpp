// A group's details and members.

#include "business/reply.h"
#include "business/wqqorchannelprocess.h"
#include "business/wqqoruiinterface.h"
#include "common/constants.h"
#include "common/wqappcontext.h"
#include "imsdk.h"
#include "logic/wqgroupcachectrl.h"

#include <chrono>
#include <QDateTime>
#include <QDebug>
#include <QFile>
#include <QTimer>

namespace GROUP = QORCLOUD::IM::GROUP;

namespace {

constexpr std::chrono::seconds PAUSE_BETWEEN_DETAILS(10);
// After refusals.
constexpr std::chrono::seconds FIRST_PAUSE(2);
constexpr int MOST_TRIES = 6; ///< in about two minutes

} // namespace

void WqQorChannelProcess::takeRoom(WqGroup& group, const JsonReader& room, const QStringList& ownerIds)
{
    const QString invitation = room.text("invitationType");
    group.setAnnouncement(room.text("announcement"));
    group.setCreateTime(QDateTime::fromMSecsSinceEpoch(room.integer64("ts")).toString(DATE_FORMAT));
    group.setInvitationType(invitation.isEmpty() ? "owner" : invitation);
    group.setCreator(room.object("u").text("_id"));
    if (!ownerIds.isEmpty()) {
        group.setOwner(ownerIds.first());
    }
    // Other threads take the rest for known as soon as this is.
    group.setIsEncrypted(room.flag("encrypted"));
}

void WqQorChannelProcess::takeRooms(const Reply& reply)
{
    for (const QJsonValue& element : reply.result.array("data")) {
        const JsonReader room(element.toObject());
        if (const WqGroupPtr group = wqcontext()->getGroupByID(room.text("_id"))) {
            takeRoom(*group, room, room.texts("ownerId"));
        }
    }
}

bool WqQorChannelProcess::canGetDetail(const QString& groupId) const
{
    const WqGroupPtr group = wqcontext()->getGroupByID(groupId);
    return group && !group->getToDeleted();
}

bool WqQorChannelProcess::mayAskDetails(const QString& groupId)
{
    const WqGroupPtr group = wqcontext()->getGroupByID(groupId);
    Asked& asked = m_askedDetails[groupId];
    if (asked.record == group && !asked.pause.hasExpired()) {
        return false;
    }
    asked.record = group;
    asked.pause = QDeadlineTimer(PAUSE_BETWEEN_DETAILS);
    return true;
}

bool WqQorChannelProcess::askAgainLater(const QString& groupId)
{
    const WqGroupPtr group = wqcontext()->getGroupByID(groupId);
    if (!group) {
        return false;
    }
    group->setChanged(true);
    Asked& asked = m_askedDetails[groupId];
    asked.pause = QDeadlineTimer(); // Whoever opens the group asks at once.
    if (asked.isWaiting) {
        return true;
    }
    const int earlier = asked.refusals++;
    if (earlier == MOST_TRIES) {
        asked.refusals = 0; // It may be gone. Whoever opens it asks anew, and hears of the refusal.
        return true;
    }
    asked.isWaiting = true;
    QTimer::singleShot(FIRST_PAUSE * (1 << earlier), this, [this, groupId] {
        m_askedDetails[groupId].isWaiting = false;
        if (canGetDetail(groupId)) {
            pWqQorUIInterface()->slot_groupDetail(groupId);
        }
    });
    return earlier > 0;
}

void WqQorChannelProcess::markAllChanged()
{
    m_askedDetails.clear();
    for (const WqGroupPtr& group : wqcontext()->getAllGroup()) {
        group->setChanged(true);
    }
}

void WqQorChannelProcess::expectDetails()
{
    using Process = WqQorChannelProcess;
    expectMethod(GROUP::GETDETAILS, "getRoomById", Proof::None, &Process::handleReturn_groupGetDetails);
    expectMethod(GROUP::GETOWNER, "getRoomRoles", Proof::None, &Process::takeRoles);
    expectMethod(GROUP::GETUSEROFROOM, "getUsersOfRoom", Proof::None, &Process::handleRturn_getUserofRoom);
}

void WqQorChannelProcess::handleReturn_groupGetDetails(const Reply& reply)
{
    const JsonReader room = reply.data().object("room");
    const WqGroupPtr group = wqcontext()->getGroupByID(room.text("_id"));
    if (!group) {
        qDebug() << " nota cotian group";
        return;
    }
    takeRoom(*group, room, reply.data().texts("ownerId"));
    group->setHeadUrl(room.text("headUrl"));
    showPicture(*group, true);
    WqGroupCacheCtrl::instance()->getGroupUpdateTime(group->getId(), room.looseInteger64("updatedUserAt"));
    emit pWqQorUIInterface()->sig_onGroupDetail(group);
}

void WqQorChannelProcess::takeRoles(const Reply& reply)
{
    const WqGroupPtr group = groupOf(reply);
    if (!group) {
        return;
    }
    for (const QJsonValue& element : reply.result.array("data")) {
        const JsonReader holder(element.toObject());
        if (holder.texts("roles").contains("owner")) {
            group->setOwner(holder.object("u").text("_id"));
            emit pWqQorUIInterface()->sig_onGroupDetail(group);
        }
    }
}

WqUserPointer WqQorChannelProcess::memberOf(const JsonReader& json) const
{
    const auto member = WqUserPointer::create();
    member->setId(json.text("_id"));
    member->setUserName(json.text("username"));
    member->setName(json.text("name"));
    member->setHeadUrl(json.text("avatarUrl"));
    member->setLocalPath(wqcontext()->remoteUserAvatar(member->getId()));
    if (const WqUserPointer known = wqcontext()->getPersonByID(member->getId())) {
        member->setRemarkName(known->getRemarkName());
    }
    if (!QFile::exists(member->getLocalPath())) {
        showPicture(*member, true);
    }
    return member;
}

void WqQorChannelProcess::handleRturn_getUserofRoom(const Reply& reply)
{
    const QString groupId = reply.request.text("groupid");
    wQUserPtrList members;
    if (const WqGroupPtr group = groupOf(reply)) {
        members = reply.data().list("list", [this](const JsonReader& json) { return memberOf(json); });
        group->setMemberList(members);
        group->setChanged(false);
        m_askedDetails[groupId].refusals = 0;
        WqGroupCacheCtrl::instance()->replaceGroupUsers(groupId, members);
    }
    emit pWqQorUIInterface()->sig_onGroupGetUserofRooms(members, groupId);
}
