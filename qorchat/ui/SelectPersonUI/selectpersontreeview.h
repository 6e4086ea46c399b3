#pragma once

#include "ui/SelectPersonUI/checkabletreeview.h"

/// The picker's tree: groups, favourites, devices and the directory, of which a department is loaded when it opens.
class SelectPersonTreeView : public CheckableTreeView
{
    Q_OBJECT

public:
    explicit SelectPersonTreeView(QWidget* parent = nullptr);

    /// The favourites and the company, and before them the user's groups if wanted.
    void setEnterpriseData(bool withGroups);
    /// Adds the devices to what setEnterpriseData has built.
    void setDeviceListData();
    /// Shows these entries and their children alone, all open.
    void setData(const WqAddressBookOutMap& entries);
    void insertData(const WqAddressBookOutMap& entries);

private slots:
    void slot_departmentClicked(const QModelIndex& index);
    void slot_onGetDepartment(const QString& id, bool isLoaded, const WqAddressBookOutMap& dataMap);
    void slot_onDepartmentChanged();

private:
    void reload(const QModelIndex& department);
};
