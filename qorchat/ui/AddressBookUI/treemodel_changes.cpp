// Classifications, persons, groups and requests come, go, move and change their names.

#include "tools/pinyin.h"
#include "ui/AddressBookUI/treemodel.h"

#include <algorithm>

namespace {

// Changes single rows of the tree: classifications, persons, groups and friend requests are added,
// removed, moved, reordered and renamed. The public methods mostly just choose a section and pass
// it to addTo, removeFrom, moveWithin, reorder or refile, which do nothing when it is null. Those
// find rows with rowsIn, take them out with detach and choose a new parent with folderIn. All of
// this happens inside rearrange, so that the views' indexes follow the rows and the id cache is
// emptied. Changes that move no row, such as a request's status, are only announced.
bool isClassification(const TreeItem* item)
{
    return item->getType() == ItemType::Classification;
}

/// The rows with this id in a section, and in its classifications.
QVector<TreeItem*> rowsIn(const TreeItem* section, const QString& id)
{
    QVector<TreeItem*> found;
    for (TreeItem* item : section->children()) {
        if (item->getId() == id) {
            found.append(item);
        } else {
            // Searched only when the row itself doesn't match, so no row found lies below another.
            // Callers can therefore delete them one after another. Ids are compared exactly,
            // unlike in itemsWithId.
            found += rowsIn(item, id);
        }
    }
    return found;
}

/// The classification with this id, else the default one, else the section, which stands for a default without a row.
TreeItem* folderIn(TreeItem* section, const QString& classificationId)
{
    TreeItem* fallback = section;
    for (TreeItem* item : section->children()) {
        if (isClassification(item) && item->getId() == classificationId) {
            return item;
        }
        // The first default classification stays the fallback. The loop goes on, as a later row
        // may still match the id itself.
        if (fallback == section && isDefaultClassification(item->getItemData())) {
            fallback = item;
        }
    }
    return fallback;
}

/// The records of the parent's own rows, or of those that pass the test.
WqAddressBookOutMap recordsIn(const TreeItem* parent, bool (*isWanted)(const TreeItem*) = nullptr)
{
    WqAddressBookOutMap records;
    for (const TreeItem* item : parent ? parent->children() : QVector<TreeItem*>()) {
        if (!isWanted || isWanted(item)) {
            // Order comes first in the key and the id keeps equal orders apart: order "2" and id
            // "a7" give "2a7", beside "2b1" for another record.
            records.insert(item->getOrder() + item->getId(), item->getItemData());
        }
    }
    return records;
}

// Hands the row over to the caller. Ignoring the result deletes the row, which several callers do
// on purpose.
std::unique_ptr<TreeItem> detach(TreeItem* item)
{
    item->parent()->removeChileItem(item);
    return std::unique_ptr<TreeItem>(item);
}

} // namespace

// Changes to persons go to this one section. While there are favourites, the friends' section
// isn't touched by them.
TreeItem* TreeModel::personSection() const
{
    TreeItem* const favorites = section(Section::Favorites);
    return favorites ? favorites : section(Section::Friends);
}

QModelIndex TreeModel::addTo(TreeItem* section, const WqAddressBookPtr& entry, const QString& classificationId)
{
    if (!section || !entry) {
        return {};
    }
    const QString id = entry->getId();
    rearrange([&] {
        // Clears the id out of the whole section, not just the target folder, so a person who
        // changed classification isn't listed twice. A former row leaves with the rows below it;
        // the entry's own child map supplies the new ones.
        for (TreeItem* former : rowsIn(section, id)) {
            detach(former);
        }
        // Only a person is put into a classification. Classifications, groups and requests go
        // directly below the section.
        appendData(entry->getType() == ItemType::User ? folderIn(section, classificationId) : section, entry);
    });
    // Looked up after the change, since the row number depends on where the parent put the new
    // row.
    return indexOf(rowsIn(section, id).value(0));
}

void TreeModel::removeFrom(TreeItem* section, const QString& id)
{
    if (!section) {
        return;
    }
    rearrange([&] {
        for (TreeItem* item : rowsIn(section, id)) {
            // takeChildren empties the row before the unique_ptr deletes it, so the members
            // outlive it. A row without members is simply deleted.
            for (TreeItem* member : detach(item)->takeChildren()) {
                // Chosen after the row is out, so it can't be the removed row. If that was the
                // only default classification, its members go directly below the section.
                folderIn(section, {})->appendChildItem(member);
            }
        }
    });
}

void TreeModel::moveWithin(TreeItem* section, const QString& id, const QString& classificationId)
{
    if (!section) {
        return;
    }
    rearrange([&] {
        std::unique_ptr<TreeItem> moved;
        for (TreeItem* item : rowsIn(section, id)) {
            // Each assignment deletes the row held before, so duplicates shrink to one. With rows
            // in A and B and a move to C, the one from A is deleted and the one from B goes to C.
            moved = detach(item);
        }
        if (moved) {
            // An empty id sends the row to the default classification but leaves the record's own
            // classification id alone.
            if (!classificationId.isEmpty()) {
                moved->setClassificationId(classificationId);
            }
            // release gives the row back to the tree; without it the unique_ptr would delete a row
            // that the tree still shows.
            folderIn(section, classificationId)->appendChildItem(moved.release());
        }
    });
}

void TreeModel::reorder(TreeItem* section, const WqUserClassificationChange& orderById)
{
    if (!section) {
        return;
    }
    rearrange([&] {
        // All rows are taken out before any order changes, then appended one by one, so each is
        // placed by its new order. Rows that aren't classifications go through this unchanged.
        for (TreeItem* item : section->takeChildren()) {
            if (isClassification(item) && orderById.contains(item->getId())) {
                item->getItemData()->setOrder(orderById.value(item->getId()));
            }
            section->appendChildItem(item);
        }
    });
}

void TreeModel::refile(TreeItem* section, const QString& id, const QString& pinyin)
{
    if (!section) {
        return;
    }
    rearrange([&] {
        for (TreeItem* item : rowsIn(section, id)) {
            // Without a given pinyin it is derived from the name shown, so that name must be set
            // before this runs.
            item->setPinyin(pinyin.isEmpty() ? getChinese2Pinyin(item->getRemarkName()) : pinyin);
            // The parent has to be told after the key has changed, as setting the pinyin alone
            // leaves the row where it was.
            item->parent()->changedChiledKey(item);
        }
    });
}

QModelIndex TreeModel::addClassification(const WqAddressBookPtr& classification)
{
    return addTo(personSection(), classification);
}

QModelIndex TreeModel::addGroupClassification(const WqAddressBookPtr& classification)
{
    return addTo(section(Section::Groups), classification);
}

void TreeModel::removeClassification(const QString& classificationId)
{
    removeFrom(personSection(), classificationId);
}

void TreeModel::removeGroupClassification(const QString& classificationId)
{
    removeFrom(section(Section::Groups), classificationId);
}

void TreeModel::moveChildItemTo(const QString& personId, const QString& classificationId)
{
    moveWithin(personSection(), personId, classificationId);
}

void TreeModel::moveGroupChildItemTo(const QString& groupId, const QString& classificationId)
{
    moveWithin(section(Section::Groups), groupId, classificationId);
}

void TreeModel::classificationOrderChanged(const WqUserClassificationChange& orderById)
{
    reorder(personSection(), orderById);
}

void TreeModel::groupClassificationOrderChanged(const WqUserClassificationChange& orderById)
{
    reorder(section(Section::Groups), orderById);
}

WqAddressBookOutMap TreeModel::getAllPersonClassification() const
{
    return recordsIn(personSection(), isClassification);
}

WqAddressBookOutMap TreeModel::getAllGroupClassification() const
{
    return recordsIn(section(Section::Groups));
}

WqAddressBookOutMap TreeModel::getAllClassification() const
{
    return recordsIn(rootItem.get());
}

// The type decides the section: a person goes to the classification his record names, a group
// below the groups and a request below the root. A null entry has an empty type here and ends with
// an invalid index.
QModelIndex TreeModel::addData(const WqAddressBookPtr& entry)
{
    const QString type = entry ? entry->getType() : QString();
    if (type == ItemType::User) {
        return addTo(personSection(), entry, entry->getSetId());
    }
    if (type == ItemType::Group) {
        return addTo(section(Section::Groups), entry);
    }
    return type == ItemType::Request ? addTo(rootItem.get(), entry) : QModelIndex();
}

void TreeModel::removeData(const QString& id)
{
    rearrange([&] {
        for (const TreeItem* top : rootItem->children()) {
            // Looks one level below each top-level row and may delete one row under each of them.
            // The root's own list, which the loop walks, doesn't change.
            if (TreeItem* const item = top->childById(id)) {
                detach(item);
            }
        }
    });
}

void TreeModel::removePersonData(const QString& personId)
{
    removeFrom(personSection(), personId);
}

void TreeModel::renewGroups(const QMap<QString, WqGroupPtr>& records)
{
    TreeItem* const groups = section(Section::Groups);
    if (!groups) {
        return;
    }
    // One rearrange covers all records, so the views lay out once however many groups are renewed.
    rearrange([&] {
        for (auto record = records.begin(); record != records.end(); ++record) {
            for (TreeItem* former : rowsIn(groups, record.key())) {
                detach(former);
            }
            // For a null record this adds nothing, and the removal above is all that happens.
            appendData(groups, *record);
        }
    });
}

void TreeModel::updatePerson(const WqUserPointer& person)
{
    // Searches the whole tree, so friends, favourites and other sections are updated alike. A null
    // person gives no rows, and then nothing below has any effect.
    const QVector<TreeItem*> items = person ? itemsWithId(person->getId()) : QVector<TreeItem*>();
    for (TreeItem* item : items) {
        item->setName(person->getName());
        if (item->getRemarkName() == item->getName()) { // A remark goes on deciding the place.
            item->setPinyin(person->getPinyin());
        }
        announce(item);
    }
    // Every click on a person brings his details, and they seldom move him.
    if (!std::all_of(items.begin(), items.end(), std::mem_fn(&TreeItem::isInPlace))) {
        // The pointers gathered above stay valid, because rows are only moved here and none is
        // deleted. One row out of place is enough to have all of them filed again.
        rearrange([&] {
            for (TreeItem* item : items) {
                item->parent()->changedChiledKey(item);
            }
        });
    }
}

void TreeModel::changeGroupName(const QString& id, const QString& pinyin)
{
    refile(section(Section::Groups), id, pinyin);
}

void TreeModel::changePersonRemarkName(const QString& id, const QString& pinyin)
{
    refile(personSection(), id, pinyin);
}

void TreeModel::removeNewFriendData(const QString& applicationId)
{
    for (const TreeItem* item : rootItem->children()) {
        if (item->getType() == ItemType::Request && item->getApplicationId() == applicationId) {
            removeFrom(rootItem.get(), item->getId());
            // Must leave at once: the removal has changed the list this loop walks and deleted the
            // item.
            return;
        }
    }
}

// The first answer stands: once a request is agreed, a later "refuse" changes nothing. An unknown
// id is ignored.
void TreeModel::setFriendReqStatus(const QString& id, const QString& status)
{
    TreeItem* const item = rootItem->childById(id);
    if (item && item->getStatus() == RequestStatus::Waiting) {
        item->setStatus(status);
        announce(item);
    }
}

bool TreeModel::hasUnProcessNewFriendReq() const
{
    const QVector<TreeItem*>& items = rootItem->children();
    return std::any_of(items.begin(), items.end(),
                       [](const TreeItem* item) { return item->getStatus() == RequestStatus::Waiting; });
}

WqAddressBookOutMap TreeModel::getAllNewFriendReqData() const
{
    WqAddressBookOutMap requests;
    for (const TreeItem* item : rootItem->children()) {
        // Keyed by the id alone, not by order and id as in recordsIn, so a caller can look a
        // request up directly.
        requests.insert(item->getId(), item->getItemData());
    }
    return requests;
}
