#pragma once

#include "dataDef/wqgroup.h"
#include "dataDef/wqperson.h"
#include "ui/AddressBookUI/treeitem.h"

#include <functional>
#include <memory>
#include <QAbstractItemModel>
#include <QHash>

class QTreeView;

/// The states of a friend request.
namespace RequestStatus {
inline const QString Waiting = "apply";
inline const QString Agreed = "agree";
inline const QString Refused = "refuse";
} // namespace RequestStatus

/// The rows of the contacts tree, the pickers, their search lists and the friend requests.
///
/// Only setupModelData resets the model. Every other change is one change of layout, after which a row with the same id
/// in the same section is the same row to the views: it stays open, chosen or in its editor, and no neighbour takes the
/// place of one that went. Ids are found in any letter case.
class TreeModel : public QAbstractItemModel
{
    Q_OBJECT

public:
    enum Role {
        Role_DisplayName = Qt::UserRole + 1,
        Role_Type,
        /// The picture's file, which is drawn when it is missing. Painting takes RowPictures instead.
        Role_HeadUrl,
        Role_Id,
        Role_Order,
        Role_DepartmentId,
    };

    explicit TreeModel(QObject* parent = nullptr);
    ~TreeModel() override;

    /// The view lays its rows out anew with each change, so that it never holds one that went.
    void setView(QTreeView* treeView) { view = treeView; }

    // Filling. An entry brings the records below it along; a default classification among them gives its place to its
    // members. What goes into a section replaces what stood there, and is dropped while the section is missing.
    void setupModelData(const WqAddressBookOutMap& map);
    /// Adds top-level rows. A section that is there already takes the new record and keeps its rows.
    void insertModelData(const WqAddressBookOutMap& map);
    /// Adds top-level rows, in the place of those with the same order and id.
    void appendModelData(const WqAddressBookOutMap& map);
    void setupPersonModelData(const WqAddressBookOutMap& classifications);
    void setupGroupModelData(const WqAddressBookOutMap& classifications);
    void setupFavoriteModelData(const WqAddressBookOutMap& classifications);
    void setupDevicesModelData(const WqAddressBookOutMap& devices);
    void setupNewFriendModelData(const WqAddressBookOutMap& requests);
    /// The listing of a department. Rows that stay keep their tick and the rows below them.
    void setupEnterpriseModelData(const WqAddressBookOutMap& map, bool includeSelf);
    /// Empties a department; "/" is the company.
    void clearDepartment(const QString& id);

    // Ticks.
    void setChecked(const QMap<QString, bool>& idToCanEdit);
    void setUnChecked(const QString& id);

    // Finding.
    /// The first row with the id. The empty id is the company's section.
    QModelIndex findIndex(const QString& id) const;
    /// Every row with the id, from top to bottom.
    QModelIndexList findIndexes(const QString& id) const;
    /// The invisible root for an invalid index.
    TreeItem* getItem(const QModelIndex& index) const;
    /// The top-level row that holds this one.
    TreeItem* findRootItem(const QModelIndex& index) const;
    QModelIndex indexOf(TreeItem* item) const;

    // Classifications. The maps' keys sort as the rows do.
    QModelIndex addClassification(const WqAddressBookPtr& classification);
    QModelIndex addGroupClassification(const WqAddressBookPtr& classification);
    /// The members go to the default classification.
    void removeClassification(const QString& classificationId);
    void removeGroupClassification(const QString& classificationId);
    /// An unknown classification is the default one.
    void moveChildItemTo(const QString& personId, const QString& classificationId);
    void moveGroupChildItemTo(const QString& groupId, const QString& classificationId);
    /// A classification that isn't named keeps its order.
    void classificationOrderChanged(const WqUserClassificationChange& orderById);
    void groupClassificationOrderChanged(const WqUserClassificationChange& orderById);

    // Single persons, groups and requests.
    /// In the place of an entry with the same id. Other types have no place.
    QModelIndex addData(const WqAddressBookPtr& entry);
    void removePersonData(const QString& personId);
    /// By id; null for a group that has gone.
    void renewGroups(const QMap<QString, WqGroupPtr>& records);
    void updatePerson(const WqUserPointer& person);
    /// The record has its new name already; the row moves to where this pinyin belongs.
    void changeGroupName(const QString& id, const QString& pinyin);
    void changePersonRemarkName(const QString& id, const QString& pinyin);
    void removeNewFriendData(const QString& applicationId);
    /// Only a request that waits takes the status.
    void setFriendReqStatus(const QString& id, const QString& status);
    int getNewFriendDataCount() const { return rootItem->childCount(); }
    bool hasUnProcessNewFriendReq() const;
    WqAddressBookOutMap getAllNewFriendReqData() const;

    QModelIndex index(int row, int column, const QModelIndex& parent = {}) const override;
    QModelIndex parent(const QModelIndex& index) const override;
    int rowCount(const QModelIndex& parent = {}) const override;
    int columnCount(const QModelIndex& = {}) const override { return 1; }
    QVariant data(const QModelIndex& index, int role) const override;
    /// The edit role renames the record.
    bool setData(const QModelIndex& index, const QVariant& value, int role = Qt::EditRole) override;
    Qt::ItemFlags flags(const QModelIndex& index) const override;
    QVariant headerData(int section, Qt::Orientation orientation, int role = Qt::DisplayRole) const override;
    bool setHeaderData(int section, Qt::Orientation orientation, const QVariant& value,
                       int role = Qt::EditRole) override;

    // Rows come and go with their records alone. What a view asks for, as after a drag, is taken and changes nothing.
    bool insertRows(int, int, const QModelIndex& = {}) override { return true; }
    bool insertColumns(int, int, const QModelIndex& = {}) override { return true; }
    bool removeRows(int, int, const QModelIndex& = {}) override { return true; }
    bool removeColumns(int, int, const QModelIndex& = {}) override { return true; }

    // A drop moves nothing: it emits one of the signals, and the rows follow the service's answer.
    Qt::DropActions supportedDropActions() const override { return Qt::MoveAction; }
    /// Null for a row that can't be dragged.
    QMimeData* mimeData(const QModelIndexList& indexes) const override;
    bool canDropMimeData(const QMimeData* data, Qt::DropAction action, int row, int column,
                         const QModelIndex& parent) const override;
    bool dropMimeData(const QMimeData* data, Qt::DropAction action, int row, int column,
                      const QModelIndex& parent) override;

    // Not used by the client itself.
    void resetEnterpriseAddressbook();
    /// Only for rows directly below a top-level row.
    void setCanNotEdit(const QString& id);
    /// Makes the first row with the id the view's current one.
    bool setCurrentItem(const QString& id);
    WqAddressBookOutMap getAllPersonClassification() const;
    /// All that stands directly below the groups' section.
    WqAddressBookOutMap getAllGroupClassification() const;
    /// The top-level rows.
    WqAddressBookOutMap getAllClassification() const;
    /// Only rows directly below a top-level row, with all that they hold.
    void removeData(const QString& id);

signals:
    /// Positions count from 1, which is the default classification's.
    void sig_classificationOrderChanged(QString classificationId, int position);
    void sig_groupClassificationOrderChanged(QString classificationId, int position);
    void sig_personClassificationChanged(QString personId, QString classificationId);
    void sig_groupClassificationChanged(QString groupId, QString classificationId);

private:
    /// Runs a change of the rows, and tells the views where theirs went.
    void rearrange(const std::function<void()>& change);
    void appendData(TreeItem* parent, const WqAddressBookPtr& entry);
    /// Appends the entries; a default classification gives its place to its members.
    void appendMembers(TreeItem* parent, const WqAddressBookOutMap& entries);
    void refill(const TreeSection& which, const std::function<void(TreeItem*)>& fill);
    TreeItem* section(const TreeSection& which) const { return rootItem->childByOrder(which.order); }
    /// The favourites where there are any, else the friends.
    TreeItem* personSection() const;
    TreeItem* department(const QString& id) const;
    QVector<TreeItem*> itemsWithId(const QString& id) const;
    void announce(TreeItem* item);

    QModelIndex addTo(TreeItem* section, const WqAddressBookPtr& entry, const QString& classificationId = {});
    void removeFrom(TreeItem* section, const QString& id);
    void moveWithin(TreeItem* section, const QString& id, const QString& classificationId);
    void reorder(TreeItem* section, const WqUserClassificationChange& orderById);
    void refile(TreeItem* section, const QString& id, const QString& pinyin);

    TreeItem* draggedItem(const QMimeData* data) const;
    /// What a drop there asks for; empty when it is refused.
    std::function<void(TreeModel&)> dropAt(const QMimeData* data, int row, const QModelIndex& parent) const;

    QTreeView* view = nullptr;
    std::unique_ptr<TreeItem> rootItem;
    QString title = "root";
    /// By the id in lower case, from top to bottom. Emptied by each change, and made anew when it is needed.
    mutable QHash<QString, QVector<TreeItem*>> itemsById;
};
