#pragma once

#include "dataDef/wqclassification.h"
#include "ui/ScheduleUI/confsidetreeitem.h"

#include <QAbstractItemModel>

/// Groups of conferences, rooms, templates or places as a tree. The rows show the groups as they were when they were
/// filed; each filing is one reset. It takes no drops.
class ConfSideTreeModel : public QAbstractItemModel
{
    Q_OBJECT

public:
    /// What a row's record doesn't have is empty.
    enum Role {
        Role_Name = Qt::UserRole + 1,
        Role_Type,
        Role_HeadUrl, ///< The picture's file.
        Role_Id,
        Role_Order,
        Role_ConfStartTimeStr,
        Role_ConfStartTimeByorder,
        Role_ConfRoomNumber, ///< Of a template its id, of a place its department.
        Role_ConfRoomTitle,
        Role_IsRecurrConf,
        Role_ConfRoomMode,
        Role_ConfMode, ///< The invite mode.
        Role_ConfStatus,
        Role_Vip,
        Role_ParentId,
        Role_OwnerId,
        Role_UsrPmi,
        Role_Limit,
        Role_IsCrossDays,
    };

    explicit ConfSideTreeModel(QObject* parent = nullptr);

    /// In the place of all groups.
    void setDataMap(const WqAddressBookOutMap& groups);
    /// In the place of the group with the same order text.
    void insertClassification(const WqClassificationPtr& group);

    /// The row of this kind and id. With an empty id, the first of the kind.
    QModelIndex find(const QString& type, const QString& id, const QModelIndex& below = {}) const;
    WqAddressBookPtr recordAt(const QModelIndex& index) const { return getItem(index)->getItemData(); }

    QModelIndex index(int row, int column, const QModelIndex& parent = {}) const override;
    QModelIndex parent(const QModelIndex& index) const override;
    int rowCount(const QModelIndex& parent = {}) const override;
    int columnCount(const QModelIndex& = {}) const override { return 1; }
    QVariant data(const QModelIndex& index, int role) const override;
    /// Renames a group.
    bool setData(const QModelIndex& index, const QVariant& value, int role) override;
    Qt::ItemFlags flags(const QModelIndex& index) const override;
    QVariant headerData(int section, Qt::Orientation orientation, int role) const override;
    /// Renames the root.
    bool setHeaderData(int section, Qt::Orientation orientation, const QVariant& value, int role) override;
    /// Tells where the last of the rows stands.
    QMimeData* mimeData(const QModelIndexList& indexes) const override;
    bool dropMimeData(const QMimeData*, Qt::DropAction, int, int, const QModelIndex&) override { return false; }

    // Not used by the client itself.
    void clearAll() { setDataMap({}); }
    /// Moves an entry of a top group into another one. Without that group its row goes.
    void movePeronTo(const QString& id, const QString& classificationId);

private:
    ConfSideTreeItem* getItem(const QModelIndex& index) const;

    const std::unique_ptr<ConfSideTreeItem> rootItem;
};
