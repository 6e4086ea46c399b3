#pragma once

#include "dataDef/wqgroup.h"
#include "tools/paced.h"
#include "ui/AddressBookUI/addressbookview.h"

#include <QSet>

class QMenu;
class TreeViewItemDelegate;
struct TreeSection;

/// The contacts tree: groups and friends, or in an enterprise groups, favourites, devices and the directory. The row
/// that becomes current opens its page. Menus, editors and drops only send requests; the rows follow the answers.
class AddressBookPersonTreeView : public AddressBookView
{
    Q_OBJECT

public:
    explicit AddressBookPersonTreeView(QWidget* parent = nullptr);

    /// Replaces all rows.
    void setData(const WqAddressBookOutMap& sections);
    /// The row whose menu is open.
    QModelIndex getMenuPopUpIndex() const { return m_menuPopUpIndex; }
    /// Whether a classification's name is being typed.
    bool getIsEditMode() const { return state() == EditingState; }
    /// Whether the row is a department whose listing was asked for.
    bool isLoading(const QModelIndex& index) const;

protected:
    void activate(const QModelIndex& index) override;
    void slot_itemRightBtnClicked(const QModelIndex& index) override;
    void currentChanged(const QModelIndex& current, const QModelIndex& previous) override;
    void keyPressEvent(QKeyEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void startDrag(Qt::DropActions supportedActions) override;

private:
    void addSections();
    /// What has arrived before the view was made.
    void takeFromContext();
    void connectRequests();
    void connectLoads();
    void connectClassifications();
    void connectEntries();

    void slot_itemLeftBtnClicked(const QModelIndex& index);
    void slot_onSetCurrentItem(const QString& id);
    /// Makes the row current and opens its page, also when it is current already.
    void choose(const QModelIndex& index);
    void slot_rename(const QString& id, const QString& name, const QModelIndex& index);

    void slot_onAddressAllUser(const WqAddressBookOutMap& classifications);
    void slot_onAddressAllGroup(const WqAddressBookOutMap& classifications);
    void slot_onAddressAllNewFriendReq(const WqAddressBookOutMap& requests);
    void slot_onGetCompanyInfo(const QString& name);
    void slot_onGetDeviceList(const WqAddressBookOutMap& devices);
    void slot_onUpdateNewFirendReqRedPoint(bool flag);
    /// Outside an enterprise a section opens when it is first filled.
    void openOnce(const TreeSection& section);
    /// It has come or gone. Others can add the user to thousands, and dismiss them.
    void renewGroup(const QString& id);
    void renewGroups();
    /// The user names a new classification at once.
    void startNaming(const QModelIndex& index);

    // The directory, which comes one department at a time.
    void slot_onExpand(const QModelIndex& index);
    void slot_onGetDepartment(const QString& id, bool ok, const WqAddressBookOutMap& listing);
    void slot_onDepartmentChanged();
    void slot_onShowDepartment(const QStringList& path, const QString& personId);
    void requestDepartment(const QString& id);
    /// The company, and the departments below it that have a row.
    QModelIndexList departmentRows() const;
    /// Opens the path as far as it is loaded; at its end the person becomes current.
    void walkOn();
    void stopRevealing();

    void addSectionEntries(QMenu* menu, const QString& id);
    void addClassificationEntries(QMenu* menu, const QModelIndex& index);
    static void slot_addClassification(const QString& sectionId);
    void slot_moveGroupTo(const QString& groupId, const QString& classificationId);
    void slot_deleteClassification(const QString& id, bool ofGroups);

    TreeViewItemDelegate* const m_delegate;
    const bool m_isEnterprise;
    QPersistentModelIndex m_menuPopUpIndex;
    QSet<QString> m_changedGroups; ///< Those that have come or gone since the last renewal.
    Paced m_groupRenewal;
    QSet<QString> m_filledSections;
    QSet<QString> m_askedDepartments;
    QSet<QString> m_emptyDepartments;
    QString m_departmentPersonId; ///< Who is being revealed. Until his details bring it, there is no path.
    QStringList m_departmentPath; ///< The departments that are still to be opened for him.
};
