/*
 * Offers groups and their records to a view as a tree with one column. A valid index carries a raw
 * pointer to its ConfSideTreeItem, and an invalid one stands for the hidden root; getItem()
 * resolves both, and the other methods build on it. Changes to the structure run inside a model
 * reset, since they destroy or shift items that indexes refer to. data() answers the roles common
 * to all kinds first, then leaves the rest to the valueOf() overload for the record's class.
 */
#include "ui/ScheduleUI/confsidetreemodel.h"

#include "ui/ScheduleUI/confrows.h"

#include <QMimeData>

namespace {

using Model = ConfSideTreeModel;

QVariant valueOf(const WqConference& conference, int role)
{
    switch (role) {
    case Model::Role_ConfStartTimeStr:
        return ConfRow::timesOf(conference);
    case Model::Role_ConfStartTimeByorder:
        return QString::number(conference.getConfStartTimeByorder());
    case Model::Role_ConfRoomNumber:
        // Templates are conferences by class and differ only in their type. They show their id
        // where a conference shows its dial number.
        return conference.getType() == ConfRow::TEMPLATE ? conference.getId() : conference.getConferenceDialNumber();
    case Model::Role_ConfRoomTitle:
        return conference.getRoomTitle();
    case Model::Role_IsRecurrConf:
        return conference.isRecurrConf();
    case Model::Role_ConfMode:
        return conference.getInviteMode();
    case Model::Role_ConfStatus:
        return conference.getStatus();
    case Model::Role_ParentId:
        return conference.getParentId();
    case Model::Role_OwnerId:
        return conference.getOwnerId();
    case Model::Role_UsrPmi:
        return conference.getUsePmi();
    case Model::Role_IsCrossDays:
        return conference.getIsCrossDays();
    default:
        return {};
    }
}

QVariant valueOf(const WqConferenceRoom& room, int role)
{
    switch (role) {
    case Model::Role_ConfRoomNumber:
        return room.getRoomNumber();
    case Model::Role_ConfRoomMode:
        return room.getMode();
    case Model::Role_Vip:
        return room.getVip();
    case Model::Role_Limit:
        return room.getParticipantLimit();
    default:
        return {};
    }
}

} // namespace

// The root needs a record, though it is never shown, because ConfSideTreeItem reads the order of
// its record at once.
ConfSideTreeModel::ConfSideTreeModel(QObject* parent)
    : QAbstractItemModel(parent)
    , rootItem(std::make_unique<ConfSideTreeItem>(WqClassificationPtr::create()))
{
}

void ConfSideTreeModel::setDataMap(const WqAddressBookOutMap& groups)
{
    beginResetModel();
    // Deletes the items that existing indexes point to, so it may only run after
    // beginResetModel().
    rootItem->clearAll();
    for (const WqAddressBookPtr& group : groups) {
        // Groups are sorted by their order text, whatever their place in the map, and of two with
        // the same text the later one stays. A group must not be null, as the item reads from it
        // at once.
        rootItem->appendChildItem(std::make_unique<ConfSideTreeItem>(group));
    }
    endResetModel();
}

void ConfSideTreeModel::insertClassification(const WqClassificationPtr& group)
{
    beginResetModel();
    // Takes the place of a group with the same order text, so a group can be refreshed by
    // inserting it again.
    rootItem->appendChildItem(std::make_unique<ConfSideTreeItem>(group));
    endResetModel();
}

// Looks only at the rows directly below the groups. The row is moved, but the child maps of the
// records stay as they are.
void ConfSideTreeModel::movePeronTo(const QString& id, const QString& classificationId)
{
    beginResetModel();
    std::unique_ptr<ConfSideTreeItem> moved;
    ConfSideTreeItem* target = nullptr;
    for (int groupRow = 0; groupRow < rootItem->childCount(); ++groupRow) {
        ConfSideTreeItem* group = rootItem->child(groupRow);
        target = group->getItemData()->getId() == classificationId ? group : target;
        for (int row = 0; row < group->childCount(); ++row) {
            if (group->child(row)->getItemData()->getId() == id) {
                moved = group->removeChileItem(group->child(row));
                // Taking the row out shifts those behind it, so this group is left at once. The
                // outer loop goes on, since the target may be a later group.
                break;
            }
        }
    }
    if (moved && target) {
        target->appendChildItem(std::move(moved));
    }
    endResetModel();
}

// Goes through the tree depth first and gives the first match, each row before those below it. An
// empty id accepts any record of the type, and an invalid index for the start searches the whole
// tree.
QModelIndex ConfSideTreeModel::find(const QString& type, const QString& id, const QModelIndex& below) const
{
    for (int row = 0; row < rowCount(below); ++row) {
        const QModelIndex candidate = index(row, 0, below);
        const WqAddressBookPtr record = getItem(candidate)->getItemData();
        if ((id.isEmpty() || record->getId() == id) && record->getType() == type) {
            return candidate;
        }
        if (const QModelIndex deeper = find(type, id, candidate); deeper.isValid()) {
            return deeper;
        }
    }
    return {};
}

ConfSideTreeItem* ConfSideTreeModel::getItem(const QModelIndex& index) const
{
    // The pointer is only good for an index of this model made since the last reset.
    return index.isValid() ? static_cast<ConfSideTreeItem*>(index.internalPointer()) : rootItem.get();
}

QModelIndex ConfSideTreeModel::index(int row, int column, const QModelIndex& parent) const
{
    // child() gives null for a row out of range, which becomes an invalid index here.
    ConfSideTreeItem* child = column == 0 ? getItem(parent)->child(row) : nullptr;
    return child ? createIndex(row, column, child) : QModelIndex();
}

QModelIndex ConfSideTreeModel::parent(const QModelIndex& index) const
{
    ConfSideTreeItem* above = getItem(index)->parent();
    // Groups hang below the root, which has no index of its own, so their parent is the invalid
    // index. For an invalid index the item is the root itself, and above is null.
    return above && above != rootItem.get() ? createIndex(above->childNumber(), 0, above) : QModelIndex();
}

int ConfSideTreeModel::rowCount(const QModelIndex& parent) const
{
    return getItem(parent)->childCount();
}

QVariant ConfSideTreeModel::data(const QModelIndex& index, int role) const
{
    if (!index.isValid()) {
        return {};
    }
    const WqAddressBookPtr record = getItem(index)->getItemData();
    switch (role) {
    case Qt::AccessibleTextRole:
    case Role_Name:
        return record->getName();
    case Role_Type:
        return record->getType();
    case Role_HeadUrl:
        return record->getLocalPath();
    case Role_Id:
        return record->getId();
    case Role_Order:
        return record->getOrder();
    default:
        break;
    }
    if (const auto* conference = dynamic_cast<const WqConference*>(record.data())) {
        return valueOf(*conference, role);
    }
    if (const auto* room = dynamic_cast<const WqConferenceRoom*>(record.data())) {
        return valueOf(*room, role);
    }
    // What is left are places and groups. The delegate shows this role of a place as its
    // department.
    return role == Role_ConfRoomNumber ? record->getDepartmentName() : QVariant();
}

bool ConfSideTreeModel::setData(const QModelIndex& index, const QVariant& value, int)
{
    if (!flags(index).testFlag(Qt::ItemIsEditable)) {
        return false;
    }
    // The record is shared, so its other holders see the new name too. The row keeps its place,
    // because rows are sorted by order text and not by name.
    getItem(index)->getItemData()->setName(value.toString());
    emit dataChanged(index, index);
    return true;
}

Qt::ItemFlags ConfSideTreeModel::flags(const QModelIndex& index) const
{
    if (!index.isValid()) {
        return Qt::NoItemFlags;
    }
    // setData() relies on this flag, so groups are the only rows that can be renamed.
    const bool isGroup = getItem(index)->getItemData()->getType() == ConfRow::GROUP;
    return Qt::ItemIsEnabled | Qt::ItemIsSelectable | (isGroup ? Qt::ItemIsEditable : Qt::NoItemFlags);
}

QVariant ConfSideTreeModel::headerData(int, Qt::Orientation orientation, int role) const
{
    return orientation == Qt::Horizontal && role == Qt::DisplayRole ? QVariant(0) : QVariant();
}

bool ConfSideTreeModel::setHeaderData(int section, Qt::Orientation orientation, const QVariant& value, int role)
{
    if (orientation != Qt::Horizontal || role != Qt::EditRole) {
        return false;
    }
    rootItem->getItemData()->setName(value.toString());
    emit headerDataChanged(orientation, section, section);
    return true;
}

QMimeData* ConfSideTreeModel::mimeData(const QModelIndexList& indexes) const
{
    auto* payload = new QMimeData;
    // Searched from the back: of several indexes only the last valid one is described, and without
    // one the payload stays empty.
    const auto last =
        std::find_if(indexes.rbegin(), indexes.rend(), [](const QModelIndex& index) { return index.isValid(); });
    if (last != indexes.rend()) {
        payload->setData(mimeTypes().first(), {});
        payload->setData("row", QByteArray::number(last->row()));
        payload->setData("column", QByteArray::number(last->column()));
        // The address of the item, written as a decimal number. It means something only within
        // this process, and only until the item is destroyed.
        payload->setData("ptr", QByteArray::number(qulonglong(last->internalId())));
        // Only rows at the top have no valid parent, and those are the groups.
        payload->setData("isGroup", last->parent().isValid() ? "persom" : "group");
    }
    return payload;
}
