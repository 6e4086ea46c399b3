#pragma once

#include "dataDef/wqperson.h"

#include <QAbstractListModel>

/// The members that can be mentioned, narrowed by what was typed after the "@".
class AtPeronListModel : public QAbstractListModel
{
    Q_OBJECT

public:
    enum Role { IdRole = Qt::UserRole + 1, DisplayTextRole, NameRole, HeadPathRole, PictureRole };
    static constexpr int AVATAR_EDGE = 30;

    using QAbstractListModel::QAbstractListModel;

    /// The map gives, by id, names that stand in for the persons' own. No rows until the next filter.
    void setPersons(const wqUserPtrList& persons, const QMap<QString, QString>& names);
    void dataFilter(const QString& text);

    int rowCount(const QModelIndex& parent = {}) const override;
    QVariant data(const QModelIndex& index, int role) const override;

private:
    wqUserPtrList allPersons;
    wqUserPtrList shownPersons;
    QMap<QString, QString> nameMap;
};
