#pragma once

#include "dataDef/wqaddressbook.h"

#include <QVariant>
#include <QVector>

/// What a row of an address-book tree is: the type of its record.
namespace ItemType {
inline const QString Root = "root";
inline const QString Classification = "classification";
inline const QString Department = "enterprise_classification";
inline const QString Colleague = "enterprise_user";
inline const QString User = "USER";
inline const QString Group = "group";
inline const QString Device = "ENDPOINT";
inline const QString Request = "newFriend";
} // namespace ItemType

/// Whether rows of this type have others below them.
bool isHeading(const QString& type);

/// A top-level row. The order is its place among the others, and what the model finds it by.
struct TreeSection
{
    const char* id;
    int order;

    /// The record of the row, still without children.
    WqAddressBookPtr record(const QString& name) const;
};

namespace Section {
constexpr TreeSection NewFriends{"NEWFRIENDITEM", 0};
constexpr TreeSection Groups{"MYGROUPITEM", 1};
constexpr TreeSection Friends{"MYFRIENDSITEM", 2};
constexpr TreeSection Favorites{"FAVORITE", 3};
constexpr TreeSection Devices{"DEVICES", 4};
constexpr TreeSection Enterprise{"ENTERPRISE", 5};
} // namespace Section

/// The classification that takes whoever has no other. It stands first, and can't be renamed, moved or deleted.
bool isDefaultClassification(const WqAddressBookPtr& record);

/// A row of an address-book tree: a record, the rows below it in the order of their sort keys, and a picker's tick.
/// Without a record every text is empty. For the GUI thread.
class TreeItem
{
public:
    /// The parent doesn't list the item until it is appended there.
    explicit TreeItem(WqAddressBookPtr data, TreeItem* parent = nullptr);
    ~TreeItem();
    Q_DISABLE_COPY(TreeItem)

    /// Takes the child over; one with the same sort key is destroyed. The record of a person, group, device or request
    /// also enters this item's record.
    void appendChildItem(TreeItem* child) { appendChildItems({child}); }
    void appendChildItems(QVector<TreeItem*> children);
    /// The caller takes the child over; its record leaves this item's record.
    void removeChileItem(TreeItem* child);
    /// Moves a child to where its record belongs now.
    void changedChiledKey(TreeItem* child);
    /// Whether the item stands where its record belongs now.
    bool isInPlace() const { return sortKey == makeSortKey(); }
    /// Destroys the children; the records stay as they are.
    void clearAll();
    /// Hands all children over to the caller; the records stay as they are.
    QVector<TreeItem*> takeChildren();

    const QVector<TreeItem*>& children() const { return childItems; }
    TreeItem* child(int row) const { return childItems.value(row); }
    int childCount() const { return childItems.size(); }
    /// The row under the parent: 0 without a parent, -1 when the parent doesn't list it.
    int childNumber() const;
    /// The section with this order.
    TreeItem* childByOrder(int number) const;
    TreeItem* childById(const QString& id) const;
    /// Depth first, among the departments below this item.
    TreeItem* findDepartmentItem(const QString& departmentId) const;
    TreeItem* parent() const { return parentItem; }
    void setParent(TreeItem* parent) { parentItem = parent; }

    WqAddressBookPtr getItemData() const { return itemData; }
    /// Only while no parent lists the item.
    void setItemData(const WqAddressBookPtr& data) { itemData = data; }
    QString getId() const { return text(&WqAddressBook::getId); }
    QString getName() const { return text(&WqAddressBook::getName); }
    QString getType() const { return text(&WqAddressBook::getType); }
    QString getPinyin() const { return text(&WqAddressBook::getPinyin); }
    QString getDepartmentId() const { return text(&WqAddressBook::getDepartmentId); }
    QString getClassificationId() const { return text(&WqAddressBook::getSetId); }
    /// The picture's file.
    QString getHeadUrl() const { return text(&WqAddressBook::getLocalPath); }
    /// A colleague's number comes padded, so that it sorts as a text.
    QString getOrder() const;
    /// The name that the row shows.
    QString getRemarkName() const;
    // Of a friend request; empty for other rows.
    QString getStatus() const;
    QString getApplicationId() const;
    QString getVerifyInfo() const { return text(&WqAddressBook::getRequestDetail); }

    void setName(const QString& name) { setText(&WqAddressBook::setName, name); }
    void setPinyin(const QString& pinyin) { setText(&WqAddressBook::setPinyin, pinyin); }
    void setClassificationId(const QString& id) { setText(&WqAddressBook::setSetId, id); }
    void setStatus(const QString& status);
    /// Only replaces a remark that the person has.
    void setRemarkName(const QString& name);

    bool getIsChecked() const { return isChecked; }
    void setIsChecked(bool checked) { isChecked = checked; }
    /// Whether the user may change the tick.
    bool getCanEdit() const { return canEdit; }
    void setCanEdit(bool can) { canEdit = can; }
    /// A department that directly holds people has a tick for all of them.
    bool getIsShowCheckBtn() const { return isShowCheckBtn; }
    void setIsShowCheckBtn(bool show) { isShowCheckBtn = show; }

    // Not used by the client itself.
    /// Ticks a classification and those of its own children that may be changed.
    void setChildItemsChecked(bool checked);

private:
    QString text(QString (WqAddressBook::*getter)() const) const;
    void setText(void (WqAddressBook::*setter)(const QString&), const QString& value);
    QString makeSortKey() const;
    /// The first row whose key isn't smaller.
    int rowOfKey(const QString& key) const;
    void file(TreeItem* child);

    QVector<TreeItem*> childItems;
    WqAddressBookPtr itemData;
    TreeItem* parentItem;
    QString sortKey; ///< As it was when the item was filed.
    bool isChecked = false;
    bool canEdit = true;
    bool isShowCheckBtn = false;
};
