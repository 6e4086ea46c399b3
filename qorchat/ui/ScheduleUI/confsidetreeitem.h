#pragma once

#include "dataDef/wqaddressbook.h"

#include <memory>
#include <vector>

/// A row of a conference tree. It shares its record, and owns the rows below it, which stand in the order of their
/// records' order texts.
class ConfSideTreeItem
{
public:
    /// With rows for the record's children, and for theirs.
    explicit ConfSideTreeItem(WqAddressBookPtr data);

    WqAddressBookPtr getItemData() const { return itemData; }
    ConfSideTreeItem* parent() const { return parentItem; }
    /// Null where there is none.
    ConfSideTreeItem* child(int row) const;
    int childCount() const { return int(childItems.size()); }
    /// Its row under its parent.
    int childNumber() const;

    /// In the place of a child with the same order text.
    void appendChildItem(std::unique_ptr<ConfSideTreeItem> child);
    std::unique_ptr<ConfSideTreeItem> removeChileItem(const ConfSideTreeItem* child);
    void clearAll() { childItems.clear(); }

private:
    int rowFor(const QString& order) const;

    const WqAddressBookPtr itemData;
    const QString m_order;
    ConfSideTreeItem* parentItem = nullptr;
    std::vector<std::unique_ptr<ConfSideTreeItem>> childItems;
};
