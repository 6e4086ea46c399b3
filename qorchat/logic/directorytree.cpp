/*
 * Builds classifications, files directory members into them, and makes the text keys under which a
 * map holds classifications and a department's entries.
 */
#include "logic/directorytree.h"

#include <QCoreApplication>

QString DirectoryKind::shownDefaultSetName() const
{
    return QCoreApplication::translate("WqEnterpriseCacheDB", defaultSetName);
}

WqClassificationPtr makeClassification(const QString& id, const QString& name, const QString& order)
{
    const auto set = WqClassificationPtr::create();
    set->setId(id);
    set->setName(name);
    set->setOrder(order);
    return set;
}

WqAddressBookOutMap inTheirOrder(const WqAddressBookOutMap& sets)
{
    WqAddressBookOutMap tree;
    for (const WqAddressBookPtr& set : sets) {
        // The id keeps two classifications with the same order text under separate keys; otherwise
        // insert would replace the first.
        tree.insert(set->getOrder() + set->getId(), set);
    }
    return tree;
}

void fileMember(const WqAddressBookOutMap& sets, const WqAddressBookPtr& member, const QString& defaultSetId)
{
    // If the default is missing too, the pointer is null, the cast fails and the member is filed
    // nowhere.
    const WqAddressBookPtr home = sets.value(member->getSetId(), sets.value(defaultSetId));
    if (const auto set = qSharedPointerDynamicCast<WqClassification>(home)) {
        member->setSetId(set->getId());
        set->addChild(member);
    }
}

QString listingKey(const WqAddressBook& entry)
{
    // "department" sorts before "user", whatever the pinyin; the id separates persons whose pinyin
    // is equal.
    return (entry.getType() == DEPARTMENT_TYPE ? QString("department") : "user" + entry.getPinyin()) + entry.getId();
}
