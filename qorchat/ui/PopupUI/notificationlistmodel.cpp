/*
 * Feeds a Qt view from a list of pointers to entries, and frames each insertion and removal with
 * the calls by which attached views keep their rows in step.
 */
#include "ui/PopupUI/notificationlistmodel.h"

#include <QIcon>

QVariant NotificationListModel::data(const QModelIndex& index, int role) const
{
    const ListItemData* item = getItem(index.row());
    if (item && role == Qt::DisplayRole) {
        return item->text;
    }
    return item && role == Qt::DecorationRole ? QIcon(item->iconPath) : QVariant();
}

void NotificationListModel::addItem(ListItemData* item)
{
    if (item) {
        beginInsertRows({}, m_items.size(), m_items.size());
        m_items.append(item);
        endInsertRows();
    }
}

void NotificationListModel::deleteItem(int row)
{
    // getItem() gives null for a row out of range, -1 included, so such a call changes nothing.
    if (getItem(row)) {
        beginRemoveRows({}, row, row);
        m_items.removeAt(row);
        endRemoveRows();
    }
}
