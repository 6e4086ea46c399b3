#pragma once

#include "ui/AddressBookUI/treemodel.h"

#include <QStringList>

/// The rows below this one, by their ids or another role: "set(ann ben) cleo".
inline QString rowsBelow(const QAbstractItemModel& model, const QModelIndex& parent = {}, int role = TreeModel::Role_Id)
{
    QStringList rows;
    for (int row = 0; row < model.rowCount(parent); ++row) {
        const QModelIndex index = model.index(row, 0, parent);
        rows << index.data(role).toString() +
                    (model.hasChildren(index) ? '(' + rowsBelow(model, index, role) + ')' : QString());
    }
    return rows.join(' ');
}
