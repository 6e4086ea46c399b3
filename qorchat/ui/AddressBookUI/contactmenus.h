#pragma once

#include <QObject>
#include <QString>

class QMenu;

/// The entries of a person's menu, for the tree and the search list. They act on the id, whatever becomes of the row.
namespace ContactMenus {

/// Deleting him, after a question that ends with the asker, and moving him.
void addForFriend(QMenu* menu, const QString& id, QObject* asker);
/// Adding him to the favourites; for a favourite, deleting and moving him.
void addForColleague(QMenu* menu, const QString& id);

} // namespace ContactMenus
