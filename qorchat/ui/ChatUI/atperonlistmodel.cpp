/*
 * Holds all persons beside a second list with those that matched, and serves rows from the second
 * alone. Each filter starts again from the full list, so a shorter text brings persons back.
 */
#include "ui/ChatUI/atperonlistmodel.h"

#include "ui/CommonUI/rowpictures.h"

void AtPeronListModel::setPersons(const wqUserPtrList& persons, const QMap<QString, QString>& names)
{
    beginResetModel();
    allPersons = persons;
    nameMap = names;
    shownPersons.clear();
    endResetModel();
}

void AtPeronListModel::dataFilter(const QString& text)
{
    beginResetModel();
    shownPersons.clear();
    for (const WqUserPointer& person : qAsConst(allPersons)) {
        // An empty text is contained in any name, so it lets every person through that isn't null.
        if (person && (person->getDisplayName().contains(text, Qt::CaseInsensitive) || person->searchPerson(text))) {
            shownPersons << person;
        }
    }
    endResetModel();
}

int AtPeronListModel::rowCount(const QModelIndex&) const
{
    return shownPersons.size();
}

QVariant AtPeronListModel::data(const QModelIndex& index, int role) const
{
    // value() gives a null pointer for a row outside the list.
    const WqUserPointer person = shownPersons.value(index.row());
    if (!person) {
        return {};
    }
    switch (role) {
    case Qt::AccessibleTextRole:
        return person->getDisplayName();
    case IdRole:
        return person->getId();
    case DisplayTextRole:
        // Without an entry in the map this falls back to the display name, NameRole to getName().
        return nameMap.value(person->getId(), person->getDisplayName());
    case NameRole:
        return nameMap.value(person->getId(), person->getName());
    case HeadPathRole:
        return person->getLocalPath();
    case PictureRole:
        return RowPictures::round(*person, AVATAR_EDGE);
    default:
        return {};
    }
}
