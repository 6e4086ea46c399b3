// The user's groups in their classifications.

#include "business/reply.h"
#include "business/wqqorchannelprocess.h"
#include "business/wqqoruiinterface.h"
#include "common/constants.h"
#include "common/wqappcontext.h"
#include "imsdk.h"

#include <QDateTime>

namespace GROUP = QORCLOUD::IM::GROUP;

void WqQorChannelProcess::expect(const QString& command, Take take)
{
    addDeal(command, [this, take](const QJsonObject& reply) { (this->*take)(reply); });
}

void WqQorChannelProcess::expectSetChange(const QString& command, Take take)
{
    addDeal(command, [this, take](const QJsonObject& envelope) {
        const Reply reply(envelope);
        if (!reply.succeeded()) {
            sendErrorOut(reply.result);
            return;
        }
        (this->*take)(reply);
        if (m_load.isWaiting()) { // It has the classifications as they were.
            pWqQorUIInterface()->slot_groupClassfication();
        }
    });
}

void WqQorChannelProcess::failLoad(const Reply& reply)
{
    sendErrorOut(reply.result);
    emit pWqQorUIInterface()->sig_onDirectoryFailed(GROUP_DIRECTORY.type);
}

void WqQorChannelProcess::set_list()
{
    expect(GROUP::SETLIST, &WqQorChannelProcess::handleReturn_setlist);
}

void WqQorChannelProcess::handleReturn_setlist(const Reply& reply)
{
    if (!reply.succeeded()) {
        failLoad(reply);
        return;
    }
    m_load.takeSets(reply.data());
    emit sig_onGetClassfication();
}

void WqQorChannelProcess::contactGroup_list()
{
    expect(GROUP::CONTACTLIST, &WqQorChannelProcess::handleReturn_contackGroupList);
}

WqGroupPtr WqQorChannelProcess::contactGroupOf(const JsonReader& json) const
{
    const JsonReader resource = json.object("resource");
    const QDateTime created = QDateTime::fromString(json.text("createdAt"), Qt::ISODateWithMs);
    const auto group = WqGroupPtr::create();
    group->setSetId(json.text("setId"));
    group->setPinyin(json.text("pinyin"));
    group->setCreateTime(created.toLocalTime().toString(DATE_FORMAT));
    group->setId(resource.text("id"));
    group->setName(resource.text("name"));
    group->setHeadUrl(resource.text("headUrl"));
    group->setOrder(group->getName());
    showPicture(*group, true);
    return group;
}

void WqQorChannelProcess::handleReturn_contackGroupList(const Reply& reply)
{
    if (!m_load.takeAnswer()) {
        return;
    }
    if (!reply.succeeded()) {
        failLoad(reply);
        return;
    }
    for (const QJsonValue& element : reply.data().array("list")) {
        m_load.addMember(contactGroupOf(element.toObject()));
    }
    const WqAddressBookOutMap tree = m_load.takeTree();
    wqcontext()->setGroupDirectory(tree, m_load.defaultSetId());
    if (const QStringList ids = wqcontext()->getAllGroup().keys(); !ids.isEmpty()) {
        pWqQorUIInterface()->slot_getroomByids(ids);
    }
    emit pWqQorUIInterface()->sig_onGroupFinished(tree);
}

void WqQorChannelProcess::set_add()
{
    expectSetChange(GROUP::SETADD, &WqQorChannelProcess::handleReturn_setAdd);
}

void WqQorChannelProcess::handleReturn_setAdd(const Reply& reply)
{
    const WqClassificationPtr set = classificationOf(reply.data());
    wqcontext()->updateGroupCacheClassification(set);
    emit pWqQorUIInterface()->sig_onGroupsetAdd(set);
}

void WqQorChannelProcess::set_del()
{
    expectSetChange(GROUP::SETDEL, &WqQorChannelProcess::handleReturn_setDel);
}

void WqQorChannelProcess::handleReturn_setDel(const Reply& reply)
{
    wqcontext()->delGroupCacheClassification(reply.data().text("_id"));
    emit pWqQorUIInterface()->sig_onGroupsetDel(reply.data().text("_id"));
}

void WqQorChannelProcess::set_reName()
{
    expectSetChange(GROUP::SETRENAME, &WqQorChannelProcess::handleReturn_setReName);
}

void WqQorChannelProcess::handleReturn_setReName(const Reply& reply)
{
    renameClassification(wqcontext()->getGroupCacheClassification(), reply.data());
    emit pWqQorUIInterface()->sig_onGroupsetRename(reply.data().text("_id"), reply.data().text("name"));
}

void WqQorChannelProcess::set_changeOrder()
{
    expectSetChange(GROUP::SETCHANGEORDER, &WqQorChannelProcess::handleReturn_changeOrder);
}

void WqQorChannelProcess::handleReturn_changeOrder(const Reply& reply)
{
    emit pWqQorUIInterface()->sig_onGroupsetChangeOrder(
        reorderClassifications(wqcontext()->getGroupCacheClassification(), reply.data()));
}

void WqQorChannelProcess::set_groupMove()
{
    expectSetChange(GROUP::SETMOVE, &WqQorChannelProcess::handleReturn_groupMove);
}

void WqQorChannelProcess::handleReturn_groupMove(const Reply& reply)
{
    const QString groupId = reply.data().object("resource").text("id");
    const QString setId = reply.data().text("setId");
    if (const WqGroupPtr group = wqcontext()->getGroupByID(groupId)) {
        group->setSetId(setId);
        wqcontext()->addGroup(group);
    }
    emit pWqQorUIInterface()->sig_onGroupMove(groupId, setId);
}
