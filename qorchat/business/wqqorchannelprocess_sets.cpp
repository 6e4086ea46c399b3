// The user's groups in their classifications.

#include "business/reply.h"
#include "business/wqqorchannelprocess.h"
#include "business/wqqoruiinterface.h"
#include "common/constants.h"
#include "common/wqappcontext.h"
#include "imsdk.h"

#include <QDateTime>

namespace GROUP = QORCLOUD::IM::GROUP;

// The entries are matched by position, so their order must follow the fields of
// DirectoryProcess::Wiring. They bind the shared directory code to the groups: how the context
// reads, updates and deletes a set, how one group changes its set, and which facade signals tell
// of it.
const DirectoryProcess::Wiring WqQorChannelProcess::WIRING{
    GROUP_DIRECTORY,
    "WqQorChannelProcess",
    false,
    &WqAppContext::getGroupCacheClassification,
    &WqAppContext::updateGroupCacheClassification,
    [](WqAppContext& context, const QString& setId) { context.delGroupCacheClassification(setId); },
    [](WqAppContext& context, const QString& id, const QString& setId) {
        // An id that the context has no group for is skipped. A group that is found gets its new
        // set id and goes back through addGroup().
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

void WqQorChannelProcess::expectSets()
{
    using Process = WqQorChannelProcess;
    // The two reads are registered with expect(), the five changes to a set or to a group's place
    // with expectSetChange().
    expect(GROUP::SETLIST, &Process::handleReturn_setlist);
    expect(GROUP::CONTACTLIST, &Process::handleReturn_contackGroupList);
    expectSetChange(GROUP::SETADD, &Process::handleReturn_setAdd);
    expectSetChange(GROUP::SETDEL, &Process::handleReturn_setDel);
    expectSetChange(GROUP::SETRENAME, &Process::handleReturn_setReName);
    expectSetChange(GROUP::SETCHANGEORDER, &Process::handleReturn_changeOrder);
    expectSetChange(GROUP::SETMOVE, &Process::handleReturn_move);
}

void WqQorChannelProcess::handleReturn_setlist(const Reply& reply)
{
    if (takeSets(reply)) {
        emit sig_onGetClassfication();
    }
}

// An entry has two levels: the set, the pinyin and the creation time are its own, while the id,
// the name and the picture are in its nested "resource".
WqGroupPtr WqQorChannelProcess::contactGroupOf(const JsonReader& json) const
{
    const JsonReader resource = json.object("resource");
    // The time is shifted to the local zone before it is formatted: 08:30 UTC becomes 16:30 at
    // UTC+8. A text that doesn't parse gives an invalid date, and so an empty creation time.
    const QDateTime created = QDateTime::fromString(json.text("createdAt"), Qt::ISODateWithMs);
    const auto group = WqGroupPtr::create();
    group->setSetId(json.text("setId"));
    group->setPinyin(json.text("pinyin"));
    group->setCreateTime(created.toLocalTime().toString(DATE_FORMAT));
    group->setId(resource.text("id"));
    group->setName(resource.text("name"));
    group->setHeadUrl(resource.text("headUrl"));
    // This has to follow setName(), because the order is read back from the name.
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
    // The context gets the tree before sig_onGroupFinished() goes out, so a slot that runs at once
    // and asks the context finds the same tree.
    wqcontext()->setGroupDirectory(tree, defaultSetId());
    // The details are asked for the groups that the context holds now, and not at all when it has
    // none.
    if (const QStringList ids = wqcontext()->getAllGroup().keys(); !ids.isEmpty()) {
        pWqQorUIInterface()->slot_getroomByids(ids);
    }
    emit pWqQorUIInterface()->sig_onGroupFinished(tree);
}
