// The user's groups in their classifications.

#include "business/reply.h"
#include "business/wqqorchannelprocess.h"
#include "business/wqqoruiinterface.h"
#include "common/constants.h"
#include "common/wqappcontext.h"
#include "imsdk.h"

#include <QDateTime>

namespace GROUP = QORCLOUD::IM::GROUP;

const DirectoryProcess::Wiring WqQorChannelProcess::WIRING{
    GROUP_DIRECTORY,
    "WqQorChannelProcess",
    false,
    &WqAppContext::getGroupCacheClassification,
    &WqAppContext::updateGroupCacheClassification,
    [](WqAppContext& context, const QString& setId) { context.delGroupCacheClassification(setId); },
    [](WqAppContext& context, const QString& id, const QString& setId) {
        if (const WqGroupPtr group = context.getGroupByID(id)) {
            group->setSetId(setId);
            context.addGroup(group);
        }
    },
    &WqQorUIInterface::slot_groupClassfication,
    &WqQorUIInterface::sig_onGroupsetAdd,
    &WqQorUIInterface::sig_onGroupsetRename,
    &WqQorUIInterface::sig_onGroupsetDel,
    &WqQorUIInterface::sig_onGroupsetChangeOrder,
    &WqQorUIInterface::sig_onGroupMove,
};

void WqQorChannelProcess::set_list()
{
    expect(GROUP::SETLIST, &WqQorChannelProcess::handleReturn_setlist);
}

void WqQorChannelProcess::handleReturn_setlist(const Reply& reply)
{
    if (takeSets(reply)) {
        emit sig_onGetClassfication();
    }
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
    if (takeMembers(reply, [this](const JsonReader& json) { return contactGroupOf(json); })) {
        groupBookListOut();
    }
}

void WqQorChannelProcess::groupBookListOut()
{
    const WqAddressBookOutMap tree = takeTree();
    wqcontext()->setGroupDirectory(tree, defaultSetId());
    if (const QStringList ids = wqcontext()->getAllGroup().keys(); !ids.isEmpty()) {
        pWqQorUIInterface()->slot_getroomByids(ids);
    }
    emit pWqQorUIInterface()->sig_onGroupFinished(tree);
}

void WqQorChannelProcess::set_add()
{
    expectSetChange(GROUP::SETADD, &WqQorChannelProcess::handleReturn_setAdd);
}

void WqQorChannelProcess::set_del()
{
    expectSetChange(GROUP::SETDEL, &WqQorChannelProcess::handleReturn_setDel);
}

void WqQorChannelProcess::set_reName()
{
    expectSetChange(GROUP::SETRENAME, &WqQorChannelProcess::handleReturn_setReName);
}

void WqQorChannelProcess::set_changeOrder()
{
    expectSetChange(GROUP::SETCHANGEORDER, &WqQorChannelProcess::handleReturn_changeOrder);
}

void WqQorChannelProcess::set_groupMove()
{
    expectSetChange(GROUP::SETMOVE, &WqQorChannelProcess::handleReturn_move);
}
