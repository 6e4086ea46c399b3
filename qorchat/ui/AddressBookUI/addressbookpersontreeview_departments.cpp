// Departments are loaded as they open, and opened one by one to reveal a person.

#include "business/sessionneeds.h"
#include "logic/wqenterprisecachectrl.h"
#include "ui/AddressBookUI/addressbookpersontreeview.h"
#include "ui/AddressBookUI/treemodel.h"

namespace {

const QString COMPANY = "/";

/// Empty for a row that is no department.
QString departmentOf(const QModelIndex& index)
{
    const QString id = index.data(TreeModel::Role_Id).toString();
    if (id == Section::Enterprise.id) {
        return COMPANY;
    }
    return index.data(TreeModel::Role_Type) == ItemType::Department ? id : QString();
}

QModelIndex rowOf(const TreeModel* model, const QString& department)
{
    return model->findIndex(department == COMPANY ? QString() : department);
}

} // namespace

bool AddressBookPersonTreeView::isLoading(const QModelIndex& index) const
{
    const QString id = index.data(TreeModel::Role_Id).toString();
    const bool isGroups = id == Section::Groups.id;
    const bool isPersons = id == Section::Favorites.id || id == Section::Friends.id;
    // A row that is no department gives an empty id, which is never in the set, as the callers of
    // requestDepartment pass none. Sections wait for the session's needs instead.
    return m_askedDepartments.contains(departmentOf(index)) ||
           (isGroups && SessionNeeds::state(Need::Groups) != Qor::NeedState::Had) ||
           (isPersons && SessionNeeds::state(Need::Contacts) != Qor::NeedState::Had);
}

void AddressBookPersonTreeView::requestDepartment(const QString& id)
{
    // Prevents a second request while the first is under way. slot_onGetDepartment takes the id
    // out again.
    if (!m_askedDepartments.contains(id)) {
        m_askedDepartments.insert(id);
        emit WqEnterpriseCacheCtrl::instance()->sig_getDepartment(id);
    }
}

void AddressBookPersonTreeView::slot_onExpand(const QModelIndex& index)
{
    // Rows that are there aren't loaded again. An empty department has none, so each opening asks
    // anew.
    if (const QString id = departmentOf(index); !id.isEmpty() && !m_model->hasChildren(index)) {
        requestDepartment(id);
    }
}

QModelIndexList AddressBookPersonTreeView::departmentRows() const
{
    QModelIndexList rows = m_model->findIndexes(Section::Enterprise.id);
    // The list grows while it is walked, level by level: a company with A and B, and C below A,
    // gives company, A, B, C.
    for (int next = 0; next < rows.size(); ++next) {
        const QModelIndex parent = rows.at(next);
        // Stops at the first row that is no department, so departments have to stand before
        // persons in the model.
        for (int row = 0; !departmentOf(m_model->index(row, 0, parent)).isEmpty(); ++row) {
            rows.append(m_model->index(row, 0, parent));
        }
    }
    return rows;
}

void AddressBookPersonTreeView::slot_onGetDepartment(const QString& id, bool ok, const WqAddressBookOutMap& listing)
{
    // A listing that wasn't asked for here is still taken when the department already shows rows,
    // which it then renews.
    if (!m_askedDepartments.remove(id) && !m_model->hasChildren(rowOf(m_model, id))) {
        return; // A picker has asked.
    }
    if (!ok) {
        // What was listed before stays. Without that the department closes, and opening it asks again.
        if (const QModelIndex row = rowOf(m_model, id); !m_model->hasChildren(row)) {
            collapse(row);
        }
        if (m_departmentPath.value(0) == id) {
            stopRevealing();
        }
        return;
    }
    if (listing.isEmpty()) {
        // Without this note the loop below and walkOn, which ask for open departments without
        // rows, would request an empty one again after every answer.
        m_emptyDepartments.insert(id);
        m_model->clearDepartment(id);
    } else {
        m_emptyDepartments.remove(id);
        m_model->setupEnterpriseModelData(listing, true);
    }
    // An open department that has moved comes without its rows.
    for (const QModelIndex& row : departmentRows()) {
        if (isExpanded(row) && !m_emptyDepartments.contains(departmentOf(row))) {
            slot_onExpand(row);
        }
    }
    // This listing may be the one a reveal was waiting for.
    walkOn();
}

void AddressBookPersonTreeView::slot_onDepartmentChanged()
{
    // What is open stays in sight until its new listing comes; the rest is loaded when it is opened.
    QStringList open;
    QStringList closed;
    // Ids are gathered before anything is cleared, because clearing changes the rows and the
    // indexes would no longer hold.
    for (const QModelIndex& row : departmentRows()) {
        if (isExpanded(row)) {
            open.append(departmentOf(row));
        } else if (m_model->hasChildren(row)) {
            closed.append(departmentOf(row));
        }
    }
    for (const QString& id : std::as_const(closed)) {
        m_model->clearDepartment(id);
    }
    // Otherwise requestDepartment would skip a department whose older request is still under way.
    m_askedDepartments.clear();
    m_emptyDepartments.clear();
    for (const QString& id : std::as_const(open)) {
        // An open department inside a closed one has lost its row to the clearing above, so it
        // isn't asked for.
        if (rowOf(m_model, id).isValid()) {
            requestDepartment(id);
        }
    }
}

void AddressBookPersonTreeView::slot_onShowDepartment(const QStringList& path, const QString& personId)
{
    m_departmentPersonId = personId;
    m_departmentPath = QStringList(COMPANY) + path;
    // Splitting /12/34 leaves an empty first entry; without it the path is /, 12, 34. An empty
    // path leaves the company alone.
    m_departmentPath.removeAll({});
    walkOn();
}

void AddressBookPersonTreeView::stopRevealing()
{
    m_departmentPersonId.clear();
    m_departmentPath.clear();
}

void AddressBookPersonTreeView::walkOn()
{
    if (m_departmentPath.isEmpty()) {
        return;
    }
    QModelIndex department;
    // Each department is dropped from the path once its rows are there. One that has no row or is
    // known to be empty ends the walk early.
    for (; !m_departmentPath.isEmpty(); m_departmentPath.removeFirst()) {
        department = rowOf(m_model, m_departmentPath.first());
        if (!department.isValid() || m_emptyDepartments.contains(m_departmentPath.first())) {
            break;
        }
        expand(department);
        if (!m_model->hasChildren(department)) {
            // The path still begins with this department, so the walk resumes here when
            // slot_onGetDepartment calls again. The request is needed for a row that was open
            // already, as expand emits nothing then; otherwise the set stops the duplicate.
            requestDepartment(m_departmentPath.first());
            return;
        }
    }
    // Copied because stopRevealing clears it.
    const QString personId = m_departmentPersonId;
    stopRevealing();
    const TreeItem* const item = department.isValid() ? m_model->getItem(department) : nullptr;
    const QModelIndex person = m_model->indexOf(item ? item->childById(personId) : nullptr);
    // If the person isn't listed, the department where the walk ended is shown instead.
    scrollTo(person.isValid() ? person : department, PositionAtCenter);
    // A user who has gone elsewhere meanwhile isn't fetched back to the person's page.
    if (person.isValid() && isVisible()) {
        choose(person);
    }
}
