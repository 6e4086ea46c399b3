/*
 * Builds the rows for a record and its nested children, and keeps siblings sorted by their order
 * texts. A row doesn't store its number but finds it by a binary search for its order text, so no
 * two siblings may have the same one.
 */
#include "ui/ScheduleUI/confsidetreeitem.h"

#include <algorithm>

ConfSideTreeItem::ConfSideTreeItem(WqAddressBookPtr data)
    : itemData(std::move(data))
    , m_order(itemData->getOrder())
{
    const WqAddressBookOutMap children = itemData->getChildMap();
    for (const WqAddressBookPtr& record : children) {
        if (record) {
            appendChildItem(std::make_unique<ConfSideTreeItem>(record));
        }
    }
}

ConfSideTreeItem* ConfSideTreeItem::child(int row) const
{
    return row >= 0 && row < childCount() ? childItems[size_t(row)].get() : nullptr;
}

int ConfSideTreeItem::childNumber() const
{
    return parentItem ? parentItem->rowFor(m_order) : 0;
}

int ConfSideTreeItem::rowFor(const QString& order) const
{
    // Texts are compared, not numbers: "10" stands before "9".
    const auto isBefore = [&order](const auto& child) { return child->m_order < order; };
    return int(std::partition_point(childItems.begin(), childItems.end(), isBefore) - childItems.begin());
}

void ConfSideTreeItem::appendChildItem(std::unique_ptr<ConfSideTreeItem> child)
{
    child->parentItem = this;
    const auto place = childItems.begin() + rowFor(child->m_order);
    // The former child is destroyed together with the rows below it.
    if (place != childItems.end() && (*place)->m_order == child->m_order) {
        *place = std::move(child);
    } else {
        childItems.insert(place, std::move(child));
    }
}

std::unique_ptr<ConfSideTreeItem> ConfSideTreeItem::removeChileItem(const ConfSideTreeItem* child)
{
    if (child->parentItem != this) {
        return nullptr;
    }
    // The place has to be found while parentItem is still set, because childNumber() asks the
    // parent and gives 0 without one.
    const auto place = childItems.begin() + child->childNumber();
    std::unique_ptr<ConfSideTreeItem> taken = std::move(*place);
    childItems.erase(place);
    taken->parentItem = nullptr;
    return taken;
}
