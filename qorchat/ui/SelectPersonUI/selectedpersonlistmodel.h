#pragma once

#include "dataDef/wqaddressbook.h"

#include <QAbstractListModel>

/// The entries of a SelectedPersonListView, and what is marked on their tiles. The marks are kept by id, also while no
/// entry has it.
class SelectedPersonListModel : public QAbstractListModel
{
    Q_OBJECT

public:
    enum Role {
        Role_DisplayName = Qt::UserRole + 1,
        Role_LocalPath,
        Role_HideDeleteBtn,
        Role_RoleInfo, ///< 0 for the owner, 1 for another role, -1 without one.
        Role_FilterKey,
        Role_Type,
        Role_RegUserType,
        Role_Id,
    };
    /// Of the round picture in Qt::DecorationRole.
    static constexpr int PICTURE_SIDE = 24;

    using QAbstractListModel::QAbstractListModel;

    void insert(int row, const QList<WqAddressBookPtr>& entries);
    void delPerson(const QString& id);
    /// The roles go too.
    void clearPerson();
    void setNotShowDeleteBtn(const QString& id, bool hidden) { notShowDeleteBtnMap.insert(id, hidden); }
    void setPersonRoleInfo(const QString& id, int role) { personRoleInfoMap.insert(id, role != 0); }

    const QList<WqAddressBookPtr>& getPersonInfoList() const { return personList; }
    QStringList getPersonList() const { return m_ids; }

    int rowCount(const QModelIndex& parent = {}) const override { return parent.isValid() ? 0 : personList.size(); }
    QVariant data(const QModelIndex& index, int role) const override;

private:
    QList<WqAddressBookPtr> personList;
    QStringList m_ids; ///< Row by row.
    QMap<QString, bool> notShowDeleteBtnMap;
    QMap<QString, bool> personRoleInfoMap;
};
