/*
 * Fills the picker's tree and keeps its directory up to date. setEnterpriseData adds the company
 * without rows below it; opening a department that has none makes slot_departmentClicked ask
 * WqEnterpriseCacheCtrl, and the listing comes back to slot_onGetDepartment. When the directory
 * changes, reload asks again for what is open and empties what is closed. Wherever rows are put
 * into the model, restoreMarks has to follow.
 */
#include "ui/SelectPersonUI/selectpersontreeview.h"

#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "logic/wqenterprisecachectrl.h"
#include "ui/AddressBookUI/treemodel.h"
#include "ui/SelectPersonUI/selectpersondelegate.h"

namespace {

constexpr TreeSection MY_GROUPS{"group", 1};

// The section's record must be a WqClassification, since the static cast checks nothing. Without
// entries the section has no children.
WqAddressBookPtr sectionWith(const TreeSection& section, const QString& name, const WqAddressBookOutMap& entries)
{
    const auto record = section.record(name).staticCast<WqClassification>();
    for (const WqAddressBookPtr& entry : entries) {
        record->addChild(entry);
    }
    return record;
}

// The company's row carries the id of its section, while the directory's top level is asked for as
// "/".
QString departmentIdOf(const QModelIndex& index)
{
    const QString id = index.data(TreeModel::Role_Id).toString();
    return id == Section::Enterprise.id ? QStringLiteral("/") : id;
}

} // namespace

SelectPersonTreeView::SelectPersonTreeView(QWidget* parent)
    : CheckableTreeView(parent)
{
    setObjectName("selectTreeView");
    setIndentation(14);
    setEmptyText(tr("There is nobody to choose"));
    connect(m_delegate, &SelectPersonDelegate::sig_departmenClicked, this,
            &SelectPersonTreeView::slot_departmentClicked);
    connect(WqEnterpriseCacheCtrl::instance(), &WqEnterpriseCacheCtrl::sig_onDepartmentListed, this,
            &SelectPersonTreeView::slot_onGetDepartment);
    // Queued, so that the cache has heard of it first.
    connect(WqConnectManager::Instance(), &WqConnectManager::sig_onDepartmentChanged, this,
            &SelectPersonTreeView::slot_onDepartmentChanged, Qt::QueuedConnection);
}

void SelectPersonTreeView::setEnterpriseData(bool withGroups)
{
    const WqAppContext* context = appContext();
    WqAddressBookOutMap sections{
        {"3", sectionWith(Section::Favorites, tr("Favorite Contacts"), context->getCacheClassification())},
        {"5", Section::Enterprise.record(context->getCompanyName())},
    };
    if (withGroups) {
        sections.insert("1", sectionWith(MY_GROUPS, tr("My Group"), context->getGroupCacheClassification()));
    }
    m_model->setupModelData(sections);
    restoreMarks();
}

void SelectPersonTreeView::setDeviceListData()
{
    insertData({{"4", sectionWith(Section::Devices, tr("Conference Equipment"), appContext()->getDevices())}});
}

void SelectPersonTreeView::setData(const WqAddressBookOutMap& entries)
{
    m_model->setupModelData(entries);
    restoreMarks();
    expandAll();
}

void SelectPersonTreeView::insertData(const WqAddressBookOutMap& entries)
{
    m_model->insertModelData(entries);
    restoreMarks();
}

void SelectPersonTreeView::slot_departmentClicked(const QModelIndex& index)
{
    // Closing emits the same signal, hence the first test. A department that has rows is not asked
    // for again.
    if (isExpanded(index) && m_model->rowCount(index) == 0) {
        emit WqEnterpriseCacheCtrl::instance()->sig_getDepartment(departmentIdOf(index));
    }
}

void SelectPersonTreeView::slot_onGetDepartment(const QString& id, bool isLoaded, const WqAddressBookOutMap& dataMap)
{
    if (!isLoaded) {
        // What was listed before stays. Without that the department closes, and opening it asks again.
        if (const QModelIndex row = m_model->findIndex(id == "/" ? QString() : id); !m_model->hasChildren(row)) {
            collapse(row);
        }
        return;
    }
    // A loaded but empty listing says that the department has nothing in it now, so the rows from
    // before have to go.
    if (dataMap.isEmpty()) {
        m_model->clearDepartment(id);
    } else {
        m_model->setupEnterpriseModelData(dataMap, false);
        restoreMarks();
    }
}

void SelectPersonTreeView::slot_onDepartmentChanged()
{
    const QModelIndex company = m_model->findIndex(Section::Enterprise.id);
    if (company.isValid()) {
        reload(company);
    }
}

/// What is open stays in sight until its new listing comes; what is closed is loaded when it opens.
void SelectPersonTreeView::reload(const QModelIndex& department)
{
    const QString id = departmentIdOf(department);
    // Emptied, a closed department has a row count of 0, which is what makes
    // slot_departmentClicked ask for it when it opens.
    if (!isExpanded(department)) {
        if (m_model->rowCount(department) > 0) {
            m_model->clearDepartment(id);
        }
        return;
    }
    // In an open company with A open and B closed but loaded, A is asked for, B is emptied, and
    // the company is asked for last. Its listing may replace the rows of this walk, so that
    // request has to stay behind the loop.
    for (TreeItem* item : m_model->getItem(department)->children()) {
        if (item->getType() == ItemType::Department) {
            reload(m_model->indexOf(item));
        }
    }
    emit WqEnterpriseCacheCtrl::instance()->sig_getDepartment(id);
}
