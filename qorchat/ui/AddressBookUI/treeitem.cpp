/*
 * Keeps the rows below each tree item sorted by a text key that is made from their records. Adding
 * and moving both end in file(), which puts a row in its place, and lookups by key rely on that
 * order for a binary search. The key is stored, so changing a record leaves its row where it is
 * until changedChiledKey runs. An item owns its child items, while the records are shared
 * pointers; where a classification's record lists members, adding and removing rows updates it
 * too.
 */
#include "ui/AddressBookUI/treeitem.h"

#include "dataDef/wqclassification.h"
#include "dataDef/wqperson.h"
#include "dataDef/wqreqfriend.h"
#include "tools/pinyin.h"

#include <algorithm>
#include <utility>

namespace {

/// What a classification's record adds to its order.
constexpr int ORDER_BASE = 100000;
// Makes the orders equally long, so that they compare as text like numbers: 5 and 12 become
// 9000000000000005 and 9000000000000012, where the bare "12" would stand before "5". This holds
// for orders below 10^15.
constexpr quint64 COLLEAGUE_ORDER_BASE = 9000000000000000;

/// Whether the record of the row above lists a record of this type.
bool isMember(const QString& type)
{
    return !isHeading(type) && type != ItemType::Colleague;
}

} // namespace

bool isHeading(const QString& type)
{
    return type == ItemType::Root || type == ItemType::Classification || type == ItemType::Department;
}

WqAddressBookPtr TreeSection::record(const QString& name) const
{
    const auto section = WqClassificationPtr::create();
    section->setName(name);
    section->setId(id);
    section->setOrder(QString::number(order));
    section->setSetId("0");
    section->setType(ItemType::Root);
    return section;
}

bool isDefaultClassification(const WqAddressBookPtr& record)
{
    // The text "100001". Both type and order must match, since a section of type Root may have the
    // same order.
    static const QString first = QString::number(ORDER_BASE + 1);
    return record && record->getType() == ItemType::Classification && record->getOrder() == first;
}

TreeItem::TreeItem(WqAddressBookPtr data, TreeItem* parent)
    : itemData(std::move(data))
    , parentItem(parent)
{
}

// The parent isn't told, so a listed item has to be taken out of its parent before it is deleted.
TreeItem::~TreeItem()
{
    qDeleteAll(childItems);
}

// Sections use the order alone, which lets childByOrder find them by an exact key. Most other keys
// end in the id, so that rows with equal names or orders stay apart; siblings with equal keys
// would replace each other in file(). The "00" puts departments before colleagues, whose keys
// start with the large padded number.
QString TreeItem::makeSortKey() const
{
    const QString type = getType();
    if (type == ItemType::Root) {
        return getOrder();
    }
    if (type == ItemType::Classification) {
        return getOrder() + getId();
    }
    if (type == ItemType::Department) {
        return "00" + getOrder() + getId();
    }
    if (type == ItemType::Request) {
        return getId();
    }
    const QString pinyin = getPinyin();
    // The blank lets "Ann" stand before "Anna", whatever their ids are.
    const QString byName = (pinyin.isEmpty() ? getChinese2Pinyin(getRemarkName()) : pinyin) + ' ' + getId();
    const QString order = getOrder();
    if (type == ItemType::User || type == ItemType::Group) {
        // Some answers give a name as the order, and the cache gives none: only a number counts.
        bool isNumber = false;
        // With the pinyin "bob" and the id 7, the order "12" gives "12bob 7", while the order
        // "Bob" or an empty one gives "bob 7". A number that merely repeats the name is left out
        // too.
        order.toLongLong(&isNumber);
        return isNumber && order != getName() ? order + byName : byName;
    }
    return order + byName;
}

// Needs childItems sorted by the stored keys, which is why it compares sortKey and not the
// records' present values. When all keys are smaller it returns the number of children, for which
// child() gives null.
int TreeItem::rowOfKey(const QString& key) const
{
    const auto before = [](const TreeItem* item, const QString& other) { return item->sortKey < other; };
    return static_cast<int>(std::lower_bound(childItems.begin(), childItems.end(), key, before) - childItems.begin());
}

void TreeItem::file(TreeItem* item)
{
    // A key beyond the last one is appended without a search, the usual case when a sorted batch
    // is filed.
    const bool isLast = childItems.isEmpty() || childItems.last()->sortKey < item->sortKey;
    const int row = isLast ? childItems.size() : rowOfKey(item->sortKey);
    if (row < childItems.size() && childItems.at(row)->sortKey == item->sortKey) {
        // The new item takes the slot before the old one is destroyed with all its children.
        // Pointers to the old item are invalid from here on.
        delete std::exchange(childItems[row], item);
    } else {
        childItems.insert(row, item);
    }
}

void TreeItem::appendChildItems(QVector<TreeItem*> children)
{
    // Null unless this item's record is a classification; then only the tree changes.
    const auto folder = itemData.dynamicCast<WqClassification>();
    for (TreeItem* child : std::as_const(children)) {
        if (folder && isMember(child->getType())) {
            folder->addChild(child->itemData);
        }
        child->parentItem = this;
        child->sortKey = child->makeSortKey();
    }
    // In this order none moves the rows that came before it.
    std::stable_sort(children.begin(), children.end(),
                     [](const TreeItem* one, const TreeItem* other) { return one->sortKey < other->sortKey; });
    for (TreeItem* child : std::as_const(children)) {
        file(child);
    }
}

// The child keeps its parent pointer and its sort key, so childNumber() gives -1 for it until it
// is filed again.
void TreeItem::removeChileItem(TreeItem* child)
{
    childItems.removeOne(child);
    if (const auto folder = itemData.dynamicCast<WqClassification>()) {
        folder->removeChildByKey(child->getId());
    }
}

void TreeItem::changedChiledKey(TreeItem* child)
{
    // Taken out under the old key first, as a changed key inside the list would break the order
    // that rowOfKey needs. A child that isn't listed is left alone; a sibling that already has the
    // new key is destroyed by file().
    if (childItems.removeOne(child)) {
        child->sortKey = child->makeSortKey();
        file(child);
    }
}

void TreeItem::clearAll()
{
    qDeleteAll(takeChildren());
}

QVector<TreeItem*> TreeItem::takeChildren()
{
    return std::exchange(childItems, {});
}

int TreeItem::childNumber() const
{
    if (!parentItem) {
        return 0;
    }
    const int row = parentItem->rowOfKey(sortKey);
    return parentItem->child(row) == this ? row : -1;
}

TreeItem* TreeItem::childByOrder(int number) const
{
    // The number 2 becomes "100002", the key of a section whose record returns that order. A row
    // with a merely larger key is not accepted.
    const QString key = QString::number(ORDER_BASE + number);
    TreeItem* const found = child(rowOfKey(key));
    return found && found->sortKey == key ? found : nullptr;
}

TreeItem* TreeItem::childById(const QString& id) const
{
    // Ids aren't sorted, so this is a linear search. It starts at the end: if two children share
    // an id, the later row is found.
    const auto found =
        std::find_if(childItems.rbegin(), childItems.rend(), [&](const TreeItem* item) { return item->getId() == id; });
    return found == childItems.rend() ? nullptr : *found;
}

TreeItem* TreeItem::findDepartmentItem(const QString& departmentId) const
{
    for (TreeItem* item : childItems) {
        if (item->getType() != ItemType::Department) {
            // Stopping here relies on the sort keys, which place departments ahead of colleagues.
            break; // The people follow.
        }
        if (TreeItem* found = item->getId() == departmentId ? item : item->findDepartmentItem(departmentId)) {
            return found;
        }
    }
    return nullptr;
}

QString TreeItem::text(QString (WqAddressBook::*getter)() const) const
{
    return itemData ? (*itemData.*getter)() : QString();
}

// The sort key isn't renewed here: after a new name or pinyin isInPlace() may be false, and the
// parent's changedChiledKey has to move the row.
void TreeItem::setText(void (WqAddressBook::*setter)(const QString&), const QString& value)
{
    if (itemData) {
        (*itemData.*setter)(value);
    }
}

QString TreeItem::getOrder() const
{
    const QString order = text(&WqAddressBook::getOrder);
    return getType() == ItemType::Colleague
               ? QString::number(static_cast<quint64>(order.toLongLong()) + COLLEAGUE_ORDER_BASE)
               : order;
}

QString TreeItem::getRemarkName() const
{
    const auto person = getType() == ItemType::User ? itemData.dynamicCast<WqPerson>() : nullptr;
    return person ? person->getDisplayName() : getName();
}

QString TreeItem::getStatus() const
{
    const auto request = itemData.dynamicCast<WqReqFriend>();
    return request ? request->getStatus() : QString();
}

QString TreeItem::getApplicationId() const
{
    const auto request = itemData.dynamicCast<WqReqFriend>();
    return request ? request->getApplicationId() : QString();
}

void TreeItem::setStatus(const QString& status)
{
    if (const auto request = itemData.dynamicCast<WqReqFriend>()) {
        request->setStatus(status);
    }
}

void TreeItem::setRemarkName(const QString& name)
{
    if (const auto person = itemData.dynamicCast<WqPerson>(); person && !person->getRemarkName().isEmpty()) {
        person->setRemarkName(name);
    }
}

void TreeItem::setChildItemsChecked(bool checked)
{
    if (getType() != ItemType::Classification) {
        return;
    }
    isChecked = checked;
    for (TreeItem* item : std::as_const(childItems)) {
        // Children that the user may not change keep the tick they have.
        if (item->canEdit) {
            item->isChecked = checked;
        }
    }
}
