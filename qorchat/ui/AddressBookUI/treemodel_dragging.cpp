// A person is dragged into a classification, or a classification to another place.

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "ui/AddressBookUI/treemodel.h"

#include <QMimeData>

namespace {

/// The position after the default classification's.
constexpr int FIRST_FREE_POSITION = 2;

/// Names a row of one model by its id, which outlives a reload during the drag.
QByteArray prefixOf(const TreeModel* model)
{
    // The address keeps a drag from one model's tree from matching rows of another. The slash ends
    // the number, so one address can't pass as the beginning of a longer one.
    return QByteArray::number(reinterpret_cast<quintptr>(model)) + '/';
}

bool isClassification(const TreeItem* item)
{
    return item->getType() == ItemType::Classification;
}

/// Where a classification stands once it is put before this row of its section.
int positionBefore(int row, const TreeItem* dragged)
{
    // With the default classification, A, B and C as children, C put before row 2 counts A alone
    // and gets 3. The dragged row is left out because it gives up its old place: A put before row
    // 3 counts only B and also gets 3.
    int position = FIRST_FREE_POSITION;
    for (const TreeItem* above : dragged->parent()->children().mid(0, row)) {
        if (above != dragged && isClassification(above) && !isDefaultClassification(above->getItemData())) {
            ++position;
        }
    }
    return position;
}

} // namespace

QMimeData* TreeModel::mimeData(const QModelIndexList& indexes) const
{
    // An empty list gives an invalid index, since value() answers a position out of range with a
    // default one.
    const QModelIndex dragged = indexes.value(indexes.size() - 1);
    const TreeItem* const item = getItem(dragged);
    // Without data the view starts no drag.
    if (!flags(dragged).testFlag(Qt::ItemIsDragEnabled) || isDefaultClassification(item->getItemData())) {
        return nullptr;
    }
    auto* const mime = new QMimeData;
    mime->setData(mimeTypes().first(), {});
    mime->setData("row", QByteArray::number(dragged.row()));
    mime->setData("column", QByteArray::number(dragged.column()));
    mime->setData("ptr", prefixOf(this) + item->getId().toUtf8());
    mime->setData("isGroup", isClassification(item) ? "group" : "person");
    mime->setData("rootParent", findRootItem(dragged)->getName().toUtf8());
    return mime;
}

TreeItem* TreeModel::draggedItem(const QMimeData* data) const
{
    // Finds the row anew in the present tree, so the result is null if it has gone since the drag
    // began or belongs to another model.
    const QByteArray prefix = prefixOf(this);
    const QByteArray name = data->data("ptr");
    if (!data->hasFormat(mimeTypes().first()) || !name.startsWith(prefix)) {
        return nullptr;
    }
    const QString id = QString::fromUtf8(name.mid(prefix.size()));
    for (TreeItem* item : itemsWithId(id)) {
        // Rows of several sections may share an id, so the section's name has to match too.
        if (item->getId() == id && findRootItem(indexOf(item))->getName().toUtf8() == data->data("rootParent")) {
            return item;
        }
    }
    return nullptr;
}

// Only decides: it changes nothing and returns the request to run, or an empty function if the
// drop isn't allowed. That lets one set of rules serve both the test during the drag and the drop
// itself.
std::function<void(TreeModel&)> TreeModel::dropAt(const QMimeData* data, int row, const QModelIndex& parent) const
{
    TreeItem* const dragged = data ? draggedItem(data) : nullptr;
    const TreeItem* const home = findRootItem(parent);
    // Nothing leaves its section.
    if (!dragged || !home || home != findRootItem(indexOf(dragged))) {
        return {};
    }
    const bool amongGroups = home == section(Section::Groups);
    const QString id = dragged->getId();
    const TreeItem* target = getItem(parent);
    // A person under the mouse stands for whatever holds that person.
    if (target->getType() == ItemType::User) {
        target = target->parent();
    }

    if (isClassification(dragged)) {
        // Dropped on or into another classification, it takes that one's place.
        const int place = target->childNumber();
        // If A, at row 1, is dropped on C, at row 3, it must go before row 4 to end up in C's
        // place, because its own row is vacated. Moving up needs no such step. A drop on the
        // section itself comes with row -1 and is refused below.
        const int before = target == home ? row : place + (place > dragged->childNumber() ? 1 : 0);
        if (before < 0 || (home->child(before) && isDefaultClassification(home->child(before)->getItemData()))) {
            return {};
        }
        const auto request =
            amongGroups ? &TreeModel::sig_groupClassificationOrderChanged : &TreeModel::sig_classificationOrderChanged;
        return [=, position = positionBefore(before, dragged)](TreeModel& model) { (model.*request)(id, position); };
    }

    if (!isClassification(target) && target != section(Section::Favorites)) {
        return {};
    }
    const auto request =
        amongGroups ? &TreeModel::sig_groupClassificationChanged : &TreeModel::sig_personClassificationChanged;
    // The Favorites section itself stands for the default classification.
    const QString setId = target == home ? appContext()->getAddressDefaultClassfication() : target->getId();
    return [=](TreeModel& model) { (model.*request)(id, setId); };
}

bool TreeModel::canDropMimeData(const QMimeData* data, Qt::DropAction, int row, int column,
                                const QModelIndex& parent) const
{
    // Qt passes column -1 for a drop right on a row, and 0 for one between rows.
    return column < 1 && dropAt(data, row, parent);
}

bool TreeModel::dropMimeData(const QMimeData* data, Qt::DropAction action, int row, int column,
                             const QModelIndex& parent)
{
    if (!canDropMimeData(data, action, row, column, parent)) {
        return false;
    }
    if (action != Qt::IgnoreAction) {
        // The test above has ensured that the function isn't empty; calling an empty one would
        // throw.
        dropAt(data, row, parent)(*this);
    }
    return true;
}
