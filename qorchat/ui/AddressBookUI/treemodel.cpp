// Filling, finding, ticking, and what the views read.

#include "ui/AddressBookUI/treemodel.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "common/wqimageconvertor.h"

#include <QFile>
#include <QTreeView>

namespace {

// Fills a tree of contact rows from record maps and answers what Qt's views ask about it. The
// fillers build TreeItems below one invisible root, mostly through appendData and appendMembers.
// Except for a full reset, they run inside rearrange, which notes where the views' persistent
// indexes point, lets the rows change and then points them at the matching rows. Lookups by id
// share the cache itemsById, which has to be emptied whenever rows come, go or move. Ticks and
// names change in place and are announced with dataChanged.
const QString COMPANY = "/";

/// What a row is known by while the items change.
struct Place
{
    // Copies the ids, because the item itself may be deleted before the comparison. It needs an
    // item with a parent, so never the invisible root.
    explicit Place(const TreeItem* item)
        : id(item->getId())
        , parentId(item->parent()->getId())
    {
        // Stops below the root, the one item without a parent. A top-level row doesn't enter the
        // loop and is its own section.
        while (item->parent()->parent()) {
            item = item->parent();
        }
        sectionId = item->getId();
    }

    /// The row under the same parent, else the one in the same section.
    TreeItem* among(const QVector<TreeItem*>& items) const
    {
        TreeItem* moved = nullptr;
        for (TreeItem* item : items) {
            const Place other(item);
            // Ids are compared exactly here, though the candidates were gathered in any letter
            // case. The section must agree too, so a person listed under both friends and
            // favourites isn't taken for the other row.
            if (other.id == id && other.sectionId == sectionId) {
                if (other.parentId == parentId) {
                    return item;
                }
                // Kept as second best while the search goes on. A person moved from one
                // classification to another is found this way: his parent differs, his section
                // doesn't.
                moved = item;
            }
        }
        return moved;
    }

    QString id;
    QString parentId;
    QString sectionId;
};

// Enters a row before the rows below it, which is what puts each list in order from top to bottom.
void collect(const TreeItem* parent, QHash<QString, QVector<TreeItem*>>& itemsById)
{
    for (TreeItem* item : parent->children()) {
        itemsById[item->getId().toLower()].append(item);
        collect(item, itemsById);
    }
}

// Reuses the rows whose ids are still listed, so that their ticks and children survive, and
// deletes the rest. It has to run inside rearrange, since persistent indexes and itemsById may
// still point at the deleted rows.
void replaceListing(TreeItem* department, const QVector<WqAddressBookPtr>& entries)
{
    QHash<QString, TreeItem*> former;
    for (TreeItem* item : department->takeChildren()) {
        // For a new id the hash yields null, and deleting null does nothing. If two rows share an
        // id, the earlier one is deleted and the later one kept.
        delete std::exchange(former[item->getId()], item);
    }
    department->setIsShowCheckBtn(false);
    QVector<TreeItem*> items;
    for (const WqAddressBookPtr& entry : entries) {
        // Taking the row out of the hash means that it is used once: an id listed twice gets a new
        // row the second time.
        TreeItem* item = former.take(entry->getId());
        if (!item) {
            item = new TreeItem(entry);
        }
        item->setItemData(entry);
        items.append(item);
        // One colleague is enough to bring the check button back. A listing of other types alone,
        // or an empty one, leaves it off.
        if (entry->getType() == ItemType::Colleague) {
            department->setIsShowCheckBtn(true);
        }
    }
    department->appendChildItems(items);
    // What is left here had no entry in the new listing. These rows were already out of the
    // department.
    qDeleteAll(former);
}

} // namespace

TreeModel::TreeModel(QObject* parent)
    : QAbstractItemModel(parent)
    , rootItem(std::make_unique<TreeItem>(nullptr))
{
}

TreeModel::~TreeModel() = default;

// The change may add, move and delete rows freely, but must not emit row signals of its own.
void TreeModel::rearrange(const std::function<void()>& change)
{
    // Signals for removed rows would make a neighbour current, and open its page.
    emit layoutAboutToBeChanged();
    // Read after the signal, because views and selection models make persistent indexes in answer
    // to it.
    const QModelIndexList before = persistentIndexList();
    std::vector<Place> places;
    for (const QModelIndex& held : before) {
        places.emplace_back(getItem(held));
    }
    change();
    // Emptied before the lookups below, which would otherwise get pointers to deleted rows. The
    // first of them builds the cache anew.
    itemsById.clear();
    QModelIndexList after;
    for (const Place& place : places) {
        // Each entry stands at the position of its counterpart in before, as
        // changePersistentIndexList pairs them. A row that went gives null, thus an invalid index,
        // which drops the persistent one.
        after.append(indexOf(place.among(itemsWithId(place.id))));
    }
    changePersistentIndexList(before, after);
    emit layoutChanged();
    if (view) {
        view->doItemsLayout();
    }
}

// Gives the entry a row of its own even when it is a default classification; only those further
// down are dissolved by appendMembers. A null entry adds nothing.
void TreeModel::appendData(TreeItem* parent, const WqAddressBookPtr& entry)
{
    if (entry) {
        auto* const item = new TreeItem(entry);
        parent->appendChildItem(item);
        appendMembers(item, entry->getChildMap());
    }
}

void TreeModel::appendMembers(TreeItem* parent, const WqAddressBookOutMap& entries)
{
    QVector<TreeItem*> items;
    for (const WqAddressBookPtr& entry : entries) {
        if (isDefaultClassification(entry)) {
            // Goes to the same parent, so the members stand one level higher than their record
            // does.
            appendMembers(parent, entry->getChildMap());
        } else if (entry) {
            items.append(new TreeItem(entry));
            appendMembers(items.last(), entry->getChildMap());
        }
    }
    if (!items.isEmpty()) {
        parent->appendChildItems(items);
    }
}

// The views forget what was open and chosen, as no persistent index outlives a reset.
void TreeModel::setupModelData(const WqAddressBookOutMap& map)
{
    beginResetModel();
    rootItem->clearAll();
    for (const WqAddressBookPtr& entry : map) {
        appendData(rootItem.get(), entry);
    }
    // Must come before endResetModel, whose signal may lead straight to a lookup by id.
    itemsById.clear();
    endResetModel();
}

void TreeModel::insertModelData(const WqAddressBookOutMap& map)
{
    rearrange([&] {
        for (const WqAddressBookPtr& entry : map) {
            TreeItem* const known =
                entry && entry->getType() == ItemType::Root ? rootItem->childById(entry->getId()) : nullptr;
            if (known) {
                // Taken out under the old record and put back under the new one. Removal doesn't
                // delete the row, and the rows below stay with it.
                rootItem->removeChileItem(known);
                known->setItemData(entry);
                rootItem->appendChildItem(known);
                appendMembers(known, entry->getChildMap());
            } else {
                appendData(rootItem.get(), entry);
            }
        }
    });
}

void TreeModel::appendModelData(const WqAddressBookOutMap& map)
{
    rearrange([&] {
        for (const WqAddressBookPtr& entry : map) {
            appendData(rootItem.get(), entry);
        }
    });
}

// Clears the section's row and, if its record is a WqClassification, that record too, before fill
// runs. The callback is called at once, so it may capture by reference.
void TreeModel::refill(const TreeSection& which, const std::function<void(TreeItem*)>& fill)
{
    if (TreeItem* const item = section(which)) {
        rearrange([&] {
            item->clearAll();
            if (const auto folder = item->getItemData().dynamicCast<WqClassification>()) {
                folder->clearAll();
            }
            fill(item);
        });
    }
}

void TreeModel::setupPersonModelData(const WqAddressBookOutMap& classifications)
{
    refill(Section::Friends, [&](TreeItem* friends) {
        for (const WqAddressBookPtr& classification : classifications) {
            appendData(friends, classification);
        }
    });
}

// The outer entries get no rows; what they hold is put directly below the section.
void TreeModel::setupGroupModelData(const WqAddressBookOutMap& classifications)
{
    refill(Section::Groups, [&](TreeItem* groups) {
        for (const WqAddressBookPtr& classification : classifications) {
            if (classification) {
                appendMembers(groups, classification->getChildMap());
            }
        }
    });
}

void TreeModel::setupFavoriteModelData(const WqAddressBookOutMap& classifications)
{
    refill(Section::Favorites, [&](TreeItem* favorites) { appendMembers(favorites, classifications); });
}

void TreeModel::setupDevicesModelData(const WqAddressBookOutMap& devices)
{
    refill(Section::Devices, [&](TreeItem* item) { appendMembers(item, devices); });
}

// Requests have no section and stand directly below the root, which is emptied first.
void TreeModel::setupNewFriendModelData(const WqAddressBookOutMap& requests)
{
    rearrange([&] {
        rootItem->clearAll();
        appendMembers(rootItem.get(), requests);
    });
}

// Null when the company's section is missing, or when no department below it has the id.
TreeItem* TreeModel::department(const QString& id) const
{
    TreeItem* const company = section(Section::Enterprise);
    return !company || id == COMPANY ? company : company->findDepartmentItem(id);
}

void TreeModel::setupEnterpriseModelData(const WqAddressBookOutMap& map, bool includeSelf)
{
    const QString self = includeSelf ? QString() : appContext()->currentUserID();
    QStringList departments; // As they come: one may be listed by an earlier one.
    QHash<QString, QVector<WqAddressBookPtr>> listings;
    for (const WqAddressBookPtr& entry : map) {
        if (!entry) {
            continue;
        }
        const QString id = entry->getDepartmentId();
        if (!listings.contains(id)) {
            departments.append(id);
        }
        // Made even if the entry is then left out. A department whose only entry is the user
        // himself thus gets an empty listing and is cleared, rather than keeping its old rows.
        QVector<WqAddressBookPtr>& listing = listings[id];
        if (entry->getId() != self || entry->getType() != ItemType::Colleague) {
            listing.append(entry);
        }
    }
    rearrange([&] {
        for (const QString& id : departments) {
            // Looked up only now, since replacing an earlier listing may have created this
            // department or deleted it.
            if (TreeItem* const item = department(id)) {
                replaceListing(item, listings.value(id));
            }
        }
    });
}

void TreeModel::resetEnterpriseAddressbook()
{
    clearDepartment(COMPANY);
}

void TreeModel::clearDepartment(const QString& id)
{
    if (TreeItem* const item = department(id)) {
        rearrange([item] { replaceListing(item, {}); });
    }
}

// Names no roles, so views read everything about the row again. It doesn't move the row.
void TreeModel::announce(TreeItem* item)
{
    const QModelIndex changed = indexOf(item);
    emit dataChanged(changed, changed);
}

// Only adds ticks: rows whose ids aren't in the map stay as they are. A false value means ticked
// and not editable. Every row with the id is changed, as a person may stand in several places.
void TreeModel::setChecked(const QMap<QString, bool>& idToCanEdit)
{
    for (auto tick = idToCanEdit.begin(); tick != idToCanEdit.end(); ++tick) {
        for (TreeItem* item : itemsWithId(tick.key())) {
            item->setIsChecked(true);
            item->setCanEdit(tick.value());
            announce(item);
        }
    }
}

void TreeModel::setUnChecked(const QString& id)
{
    for (TreeItem* item : itemsWithId(id)) {
        item->setIsChecked(false);
        announce(item);
    }
}

void TreeModel::setCanNotEdit(const QString& id)
{
    for (TreeItem* item : itemsWithId(id)) {
        if (item->parent()->parent() == rootItem.get()) {
            item->setCanEdit(false);
            announce(item);
        }
    }
}

QVector<TreeItem*> TreeModel::itemsWithId(const QString& id) const
{
    // Empty after each change, and also while the tree has no rows, when collecting costs nothing.
    if (itemsById.isEmpty()) {
        collect(rootItem.get(), itemsById);
    }
    return itemsById.value(id.toLower());
}

QModelIndexList TreeModel::findIndexes(const QString& id) const
{
    QModelIndexList found;
    for (TreeItem* item : itemsWithId(id)) {
        found.append(indexOf(item));
    }
    return found;
}

QModelIndex TreeModel::findIndex(const QString& id) const
{
    // For an unknown id value(0) gives null, and indexOf turns that into an invalid index.
    return indexOf(id.isEmpty() ? section(Section::Enterprise) : itemsWithId(id).value(0));
}

bool TreeModel::setCurrentItem(const QString& id)
{
    TreeItem* const item = itemsWithId(id).value(0);
    if (item && view) {
        view->setCurrentIndex(indexOf(item));
    }
    // Tells whether the row exists, even if no view is set.
    return item != nullptr;
}

// The index must be one of this model's, as its pointer is cast unchecked.
TreeItem* TreeModel::getItem(const QModelIndex& index) const
{
    return index.isValid() ? static_cast<TreeItem*>(index.internalPointer()) : rootItem.get();
}

// Null for an invalid index, unlike getItem, which gives the root. A top-level row is its own
// answer.
TreeItem* TreeModel::findRootItem(const QModelIndex& index) const
{
    TreeItem* item = index.isValid() ? getItem(index) : nullptr;
    while (item && item->parent() != rootItem.get()) {
        item = item->parent();
    }
    return item;
}

// The root has no index: Qt expects an invalid one as the parent of top-level rows.
QModelIndex TreeModel::indexOf(TreeItem* item) const
{
    return item && item != rootItem.get() ? createIndex(item->childNumber(), 0, item) : QModelIndex();
}

QModelIndex TreeModel::index(int row, int column, const QModelIndex& parent) const
{
    TreeItem* const item = column == 0 ? getItem(parent)->child(row) : nullptr;
    return item ? createIndex(row, column, item) : QModelIndex();
}

QModelIndex TreeModel::parent(const QModelIndex& index) const
{
    return indexOf(getItem(index)->parent());
}

int TreeModel::rowCount(const QModelIndex& parent) const
{
    return getItem(parent)->childCount();
}

QVariant TreeModel::data(const QModelIndex& index, int role) const
{
    if (!index.isValid()) {
        return {};
    }
    const TreeItem* const item = getItem(index);
    switch (role) {
    case Qt::AccessibleTextRole:
    case Role_DisplayName:
        return item->getRemarkName();
    case Role_Type:
        return item->getType();
    case Role_HeadUrl: {
        const QString path = item->getHeadUrl();
        if (!path.isEmpty() && !QFile::exists(path)) {
            // Reading this role may write a file. The path is returned whether or not the drawing
            // succeeded.
            WqImageConvertor::nameToPng(item->getRemarkName(), path);
        }
        return path;
    }
    case Role_Id:
        return item->getId();
    case Role_Order:
        return item->getOrder();
    case Role_DepartmentId:
        return item->getDepartmentId();
    // Qt::DisplayRole ends here as well; names are given under Role_DisplayName.
    default:
        return {};
    }
}

// Renames without rearranging, so the row keeps its place.
bool TreeModel::setData(const QModelIndex& index, const QVariant& value, int role)
{
    if (!index.isValid() || role != Qt::EditRole) {
        return false;
    }
    getItem(index)->setName(value.toString());
    emit dataChanged(index, index);
    return true;
}

// One title serves every section number.
QVariant TreeModel::headerData(int, Qt::Orientation orientation, int role) const
{
    return orientation == Qt::Horizontal && role == Qt::DisplayRole ? title : QVariant();
}

bool TreeModel::setHeaderData(int section, Qt::Orientation orientation, const QVariant& value, int role)
{
    if (orientation != Qt::Horizontal || role != Qt::EditRole) {
        return false;
    }
    title = value.toString();
    emit headerDataChanged(orientation, section, section);
    return true;
}

Qt::ItemFlags TreeModel::flags(const QModelIndex& index) const
{
    const Qt::ItemFlags plain = QAbstractItemModel::flags(index);
    const TreeItem* const item = getItem(index);
    const QString type = item->getType();
    if (type == ItemType::Classification) {
        return plain | Qt::ItemIsEditable | Qt::ItemIsDragEnabled | Qt::ItemIsDropEnabled;
    }
    // Of the top-level rows, only the one personSection picks takes drops.
    if (type == ItemType::Root && item == personSection()) {
        return plain | Qt::ItemIsDropEnabled; // Between its classifications.
    }
    return type == ItemType::User ? plain | Qt::ItemIsDragEnabled : plain;
}
