/*
 * Holds the chosen entries and their ids in two lists that run in parallel, so each change must
 * touch both at the same row, between the begin and end calls. data() joins an entry with the
 * marks stored under its id.
 */
#include "ui/SelectPersonUI/selectedpersonlistmodel.h"

#include "dataDef/wqperson.h"
#include "tools/pinyin.h"
#include "ui/CommonUI/rowpictures.h"

void SelectedPersonListModel::insert(int row, const QList<WqAddressBookPtr>& entries)
{
    QList<WqAddressBookPtr> added = entries;
    // Nulls are dropped before the rows are counted: three entries with one null, inserted at row
    // 2, announce rows 2 to 3. Duplicates are let through; PersonPicker::add() asks beforehand.
    added.removeAll({});
    if (added.isEmpty()) {
        return;
    }
    beginInsertRows({}, row, row + added.size() - 1);
    for (const WqAddressBookPtr& entry : std::as_const(added)) {
        m_ids.insert(row, entry->getId());
        personList.insert(row++, entry);
    }
    endInsertRows();
}

void SelectedPersonListModel::delPerson(const QString& id)
{
    // Goes backwards, so that a removal doesn't shift rows still to be compared. Every row with
    // the id goes, whatever its case.
    for (int row = m_ids.size() - 1; row >= 0; --row) {
        if (m_ids.at(row).compare(id, Qt::CaseInsensitive) == 0) {
            beginRemoveRows({}, row, row);
            m_ids.removeAt(row);
            personList.removeAt(row);
            endRemoveRows();
        }
    }
}

void SelectedPersonListModel::clearPerson()
{
    beginResetModel();
    m_ids.clear();
    personList.clear();
    personRoleInfoMap.clear();
    endResetModel();
}

QVariant SelectedPersonListModel::data(const QModelIndex& index, int role) const
{
    // value() gives null for a row out of range, so m_ids.at() below is reached only with a valid
    // one.
    const WqAddressBookPtr entry = personList.value(index.row());
    if (!entry) {
        return {};
    }
    const QString& id = m_ids.at(index.row());
    const auto person = entry.dynamicCast<WqPerson>();
    const QString name = person && entry->getType() == "USER" ? person->getDisplayName() : entry->getName();
    switch (role) {
    case Qt::AccessibleTextRole:
    case Role_DisplayName:
        return name;
    case Qt::DecorationRole:
        return RowPictures::round(*entry, PICTURE_SIDE);
    case Role_LocalPath:
        return entry->getLocalPath();
    case Role_HideDeleteBtn:
        return notShowDeleteBtnMap.value(id);
    case Role_RoleInfo:
        return personRoleInfoMap.contains(id) ? int(personRoleInfoMap.value(id)) : -1;
    case Role_FilterKey:
        // The filter can thus hit the entry's name, the name shown, or the pinyin of either.
        return QStringList{entry->getName(), entry->getPinyin(), name, getSearchPinyin(name)}.join('|');
    case Role_Type:
        return entry->getType();
    case Role_RegUserType:
        return person ? person->getRegUserType() : QString();
    case Role_Id:
        return id;
    default:
        return {};
    }
}
