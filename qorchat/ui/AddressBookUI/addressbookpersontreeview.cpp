// The tree's wiring, its loads and its clicks.

#include "ui/AddressBookUI/addressbookpersontreeview.h"

#include "common/navigation.h"
#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "logic/wqenterprisecachectrl.h"
#include "tools/pinyin.h"
#include "ui/AddressBookUI/treemodel.h"
#include "ui/AddressBookUI/treeviewitemdelegate.h"

#include <algorithm>
#include <QDrag>
#include <QMouseEvent>
#include <QPointer>
#include <utility>

using Hub = WqConnectManager;
using Tree = AddressBookPersonTreeView;

namespace {

constexpr int DIRECTORY_INDENTATION = 14;
constexpr int DRAG_SCROLL_MARGIN = 30;

/// A page gets a record of its own.
WqUserPointer personOf(const WqAddressBookPtr& record)
{
    if (const auto person = record.dynamicCast<WqPerson>()) {
        return WqUserPointer::create(*person);
    }
    // Any other kind of record passes on just these four fields; the rest keep the values of a new
    // user.
    const auto person = WqUserPointer::create();
    person->setId(record->getId());
    person->setName(record->getName());
    person->setLocalPath(record->getLocalPath());
    person->setType(record->getType());
    return person;
}

} // namespace

AddressBookPersonTreeView::AddressBookPersonTreeView(QWidget* parent)
    : AddressBookView(parent)
    , m_delegate(new TreeViewItemDelegate(this))
    , m_isEnterprise(appContext()->getIsEnterprise())
    , m_groupRenewal([this] { renewGroups(); })
{
    m_delegate->setView(this);
    setItemDelegate(m_delegate);
    setIndentation(m_isEnterprise ? DIRECTORY_INDENTATION : 0);
    setDragDropMode(DragDrop);
    setAutoScrollMargin(DRAG_SCROLL_MARGIN);
    // The sections must be there before anything is loaded, since openOnce looks them up by id.
    // takeFromContext comes last, when expanded is already connected, so the rows it opens also
    // reach slot_onExpand.
    addSections();
    connectRequests();
    connectLoads();
    connectClassifications();
    connectEntries();
    takeFromContext();
}

void AddressBookPersonTreeView::addSections()
{
    // The company and the devices have no section yet. slot_onGetCompanyInfo and
    // slot_onGetDeviceList insert theirs when there is something to show.
    WqAddressBookOutMap sections{{Section::Groups.id, Section::Groups.record(tr("Groups"))}};
    if (m_isEnterprise) {
        sections.insert(Section::Favorites.id, Section::Favorites.record(tr("Favorite Contacts")));
    } else {
        sections.insert(Section::NewFriends.id, Section::NewFriends.record(tr("New Friends")));
        sections.insert(Section::Friends.id, Section::Friends.record(tr("Friends")));
    }
    setData(sections);
}

void AddressBookPersonTreeView::setData(const WqAddressBookOutMap& sections)
{
    m_model->setupModelData(sections);
}

// Runs the same slots as the signals that come later, so a view made late is filled the same way.
// Empty maps are skipped: they would use up a section's one automatic opening in openOnce before
// its rows exist.
void AddressBookPersonTreeView::takeFromContext()
{
    const WqAppContext* const context = appContext();
    if (const WqAddressBookOutMap persons = context->getCacheClassification(); !persons.isEmpty()) {
        slot_onAddressAllUser(persons);
    }
    if (const WqAddressBookOutMap groups = context->getGroupCacheClassification(); !groups.isEmpty()) {
        slot_onAddressAllGroup(groups);
    }
    if (const QString company = context->getCompanyName(); m_isEnterprise && !company.isEmpty()) {
        slot_onGetCompanyInfo(company);
    }
    slot_onGetDeviceList(context->getDevices());
}

void AddressBookPersonTreeView::connectRequests()
{
    Hub* const hub = Hub::Instance();
    connect(m_delegate, &TreeViewItemDelegate::sig_itemRightBtnClicked, this, &Tree::slot_itemRightBtnClicked);
    connect(m_delegate, &TreeViewItemDelegate::sig_renameClassification, this, &Tree::slot_rename);
    connect(m_delegate, &TreeViewItemDelegate::sig_itemNewFriendReqClicked, hub, [hub] {
        emit hub->sig_ctrlJumpPage(Navigation::ContactsTab, Navigation::ContactList, Navigation::FriendRequestsPage);
    });
    // A drop only goes out as a request here. The row moves when the answer comes back through the
    // signals wired in connectClassifications.
    connect(m_model, &TreeModel::sig_personClassificationChanged, hub, &Hub::sig_addressClassfication_move);
    connect(m_model, &TreeModel::sig_classificationOrderChanged, hub, &Hub::sig_addressClassfication_order);
    connect(m_model, &TreeModel::sig_groupClassificationChanged, this, &Tree::slot_moveGroupTo);
    connect(m_model, &TreeModel::sig_groupClassificationOrderChanged, hub, &Hub::sig_groupsetChangeOrder);
    connect(this, &QTreeView::expanded, this, &Tree::slot_onExpand);
    connect(hub, &Hub::sig_setCurrentItem, this, &Tree::slot_onSetCurrentItem);
    connect(hub, &Hub::sig_showDepartment, this, &Tree::slot_onShowDepartment);
    // The second half of slot_onSetCurrentItem, whose request for details is answered here. The
    // details may be those of somebody else, hence the test of the id, and a path that is already
    // being walked is not replaced. A path 12/34 becomes the departments 12 and 34.
    connect(hub, &Hub::sig_onSearchUserInfoByID, this, [this](const WqPerson& person) {
        if (m_departmentPath.isEmpty() && person.getId() == m_departmentPersonId) {
            slot_onShowDepartment(person.getDepartmentPath().split('/'), person.getId());
        }
    });
}

void AddressBookPersonTreeView::connectLoads()
{
    const Hub* const hub = Hub::Instance();
    const WqEnterpriseCacheCtrl* const cache = WqEnterpriseCacheCtrl::instance();
    connect(cache, &WqEnterpriseCacheCtrl::sig_onGetAllPersonData, this, &Tree::slot_onAddressAllUser);
    connect(cache, &WqEnterpriseCacheCtrl::sig_onGetAllGroupData, this, &Tree::slot_onAddressAllGroup);
    connect(cache, &WqEnterpriseCacheCtrl::sig_onDepartmentListed, this, &Tree::slot_onGetDepartment);
    connect(hub, &Hub::sig_onDepartmentChanged, this, &Tree::slot_onDepartmentChanged);
    connect(hub, &Hub::sig_onGetCompanyInfo, this, &Tree::slot_onGetCompanyInfo);
    connect(hub, &Hub::sig_onGetDeviceList, this, &Tree::slot_onGetDeviceList);
    connect(hub, &Hub::sig_onAddressAllNewFriendReq, this, &Tree::slot_onAddressAllNewFriendReq);
    connect(hub, &Hub::sig_updateNewFriendRedPoint, this, &Tree::slot_onUpdateNewFirendReqRedPoint);
    // A new request lights the dot at once, without a look at the whole list.
    connect(hub, &Hub::sig_onOtherReq, this, [this] { slot_onUpdateNewFirendReqRedPoint(true); });
}

void AddressBookPersonTreeView::connectClassifications()
{
    // A leftover EditingState would keep getIsEditMode true, and startDrag would then refuse to
    // drag.
    connect(m_model, &TreeModel::layoutChanged, this, [this] {
        if (getIsEditMode() && !currentIndex().isValid()) { // The editor goes with its row, but leaves its state.
            setState(NoState);
        }
    });
    const Hub* const hub = Hub::Instance();
    // The answer brings the row, and its editor opens straight away over the provisional name.
    connect(hub, &Hub::sig_onAddressClassfication_add, this,
            [this](const WqAddressBookPtr& added) { startNaming(m_model->addClassification(added)); });
    connect(hub, &Hub::sig_onGroupsetAdd, this,
            [this](const WqAddressBookPtr& added) { startNaming(m_model->addGroupClassification(added)); });
    for (const auto renamed : {&Hub::sig_onAddressClassfication_updateName, &Hub::sig_onGroupsetRename}) {
        connect(hub, renamed, this, [this](const QString& id, const QString& name) {
            m_delegate->setName(m_model->findIndexes(id).value(0), name);
        });
    }
    connect(hub, &Hub::sig_onAddressClassfication_del, m_model, &TreeModel::removeClassification);
    connect(hub, &Hub::sig_onAddressClassfication_move, m_model, &TreeModel::moveChildItemTo);
    connect(hub, &Hub::sig_onAddressClassfication_order, m_model, &TreeModel::classificationOrderChanged);
    connect(hub, &Hub::sig_onGroupsetDel, m_model, &TreeModel::removeGroupClassification);
    connect(hub, &Hub::sig_onGroupMove, m_model, &TreeModel::moveGroupChildItemTo);
    connect(hub, &Hub::sig_onGroupsetChangeOrder, m_model, &TreeModel::groupClassificationOrderChanged);
}

void AddressBookPersonTreeView::connectEntries()
{
    const Hub* const hub = Hub::Instance();
    // Either signal adds a row only when the status is Agreed. A null record or another status
    // leaves the tree as it is.
    for (const auto answered : {&Hub::sig_onOtherAgree, &Hub::sig_onAnswerAddMe}) {
        connect(hub, answered, this, [this](const WqUserPointer& person) {
            if (person && person->getReqStatus() == RequestStatus::Agreed) {
                m_model->addData(person);
            }
        });
    }
    connect(hub, &Hub::sig_onAddFavorite, this, [this](const WqUserPointer& person) { m_model->addData(person); });
    for (const auto gone : {&Hub::sig_onDelFriends, &Hub::sig_onOtherDel, &Hub::sig_onDelFavorite}) {
        connect(hub, gone, m_model, &TreeModel::removePersonData);
    }
    connect(hub, &Hub::sig_onUpdateFavorite, m_model, &TreeModel::updatePerson);
    connect(hub, &Hub::sig_onSetFriendsNoteUpdatePY, m_model, &TreeModel::changePersonRemarkName);

    // A hidden view in the active window means that the user is busy on another page. The row is
    // added then, but not chosen.
    connect(hub, &Hub::sig_onGroupCreate, this, [this](const WqGroupPtr& group) {
        const QModelIndex added = m_model->addData(group);
        // It may come late: who is writing elsewhere in this window stays there.
        if (isVisible() || !isActiveWindow()) {
            choose(added);
        }
    });
    // Only the user's own coming or going concerns the tree; other members joining or leaving
    // change no row.
    connect(hub, &Hub::sig_onGroupInvited, this, [this](const QString& userId, const WqGroupPtr& group) {
        if (group && userId == appContext()->currentUserID()) {
            renewGroup(group->getId());
        }
    });
    connect(hub, &Hub::sig_onGroupKicked, this, [this](const QString& userId, const QString& groupId) {
        if (userId == appContext()->currentUserID()) {
            renewGroup(groupId);
        }
    });
    for (const auto gone : {&Hub::sig_onGroupDel, &Hub::sig_onGroupLeave}) {
        connect(hub, gone, this, &AddressBookPersonTreeView::renewGroup);
    }
    // Both signals for a new name need both steps. With the first alone, the model would keep the
    // pinyin of the old name.
    const auto rename = [this](const QString& id, const QString& name) {
        m_delegate->setName(m_model->findIndexes(id).value(0), name);
        m_model->changeGroupName(id, getChinese2Pinyin(name));
    };
    connect(hub, &Hub::sig_onGroupNameChanged, this, rename);
    connect(hub, &Hub::sig_onGroupChangeName, this, rename);
}

// Only notes the id. Many changes in a short time thus end in one pass of renewGroups, and an id
// reported twice counts once.
void AddressBookPersonTreeView::renewGroup(const QString& id)
{
    m_changedGroups.insert(id);
    m_groupRenewal.request();
}

void AddressBookPersonTreeView::renewGroups()
{
    // The context is asked now, not when the signal came. A group that was joined and left in
    // between is judged by its latest state.
    QMap<QString, WqGroupPtr> groups;
    // The set is emptied before the work starts, so an id noted meanwhile waits for the next
    // renewal instead of being lost.
    for (const QString& id : std::exchange(m_changedGroups, {})) {
        groups.insert(id, appContext()->getGroupByID(id));
    }
    m_model->renewGroups(groups);
}

void AddressBookPersonTreeView::slot_onAddressAllUser(const WqAddressBookOutMap& classifications)
{
    // In an enterprise the same load holds the favourites, and colleagues come through the
    // directory instead.
    if (m_isEnterprise) {
        m_model->setupFavoriteModelData(classifications);
    } else {
        m_model->setupPersonModelData(classifications);
        openOnce(Section::Friends);
    }
}

void AddressBookPersonTreeView::slot_onAddressAllGroup(const WqAddressBookOutMap& classifications)
{
    m_model->setupGroupModelData(classifications);
    openOnce(Section::Groups);
}

void AddressBookPersonTreeView::openOnce(const TreeSection& section)
{
    // Later loads don't reopen what the user has closed. Depth 1 opens the section and the
    // classifications right below it, which is why the callers fill the model first.
    if (!m_isEnterprise && !m_filledSections.contains(section.id)) {
        m_filledSections.insert(section.id);
        expandRecursively(m_model->findIndex(section.id), 1);
    }
}

void AddressBookPersonTreeView::slot_onAddressAllNewFriendReq(const WqAddressBookOutMap& requests)
{
    slot_onUpdateNewFirendReqRedPoint(
        std::any_of(requests.begin(), requests.end(), [](const WqAddressBookPtr& request) {
            // The temporary item serves only to read the status from a record of the base type.
            // One waiting request among many answered ones lights the dot; an empty map puts it
            // out.
            return TreeItem(request).getStatus() == RequestStatus::Waiting;
        }));
}

void AddressBookPersonTreeView::slot_onUpdateNewFirendReqRedPoint(bool flag)
{
    m_delegate->setIsDrawUnRead(flag);
    // The flag lives in the delegate and not in the model, so no row reports a change and the
    // repaint has to be asked for.
    viewport()->update();
}

void AddressBookPersonTreeView::slot_onGetCompanyInfo(const QString& name)
{
    // The company's name is the title of the directory's section. Its departments are asked for
    // when it is opened.
    m_model->insertModelData({{Section::Enterprise.id, Section::Enterprise.record(name)}});
}

void AddressBookPersonTreeView::slot_onGetDeviceList(const WqAddressBookOutMap& devices)
{
    // An empty list makes no section, but it still goes on to the model, so that devices from an
    // earlier list are not simply left standing.
    if (!devices.isEmpty()) {
        m_model->insertModelData({{Section::Devices.id, Section::Devices.record(tr("Conference Equipment"))}});
    }
    m_model->setupDevicesModelData(devices);
}

void AddressBookPersonTreeView::startNaming(const QModelIndex& index)
{
    // The index is invalid when the classification went while its menu was open. Making the row
    // current opens no page, since slot_itemLeftBtnClicked passes over classifications.
    if (index.isValid() && isVisible()) {
        setCurrentIndex(index);
        edit(index);
    }
}

void AddressBookPersonTreeView::slot_rename(const QString& id, const QString& name, const QModelIndex& index)
{
    // The id doesn't tell whether the classification holds groups or persons, and the two have
    // separate requests. The section above the row decides.
    if (m_model->findRootItem(index)->getId() == Section::Groups.id) {
        emit Hub::Instance()->sig_groupsetRename(id, name);
    } else {
        emit Hub::Instance()->sig_addressClassfication_updateName(id, name);
    }
}

// For each kind of entry the first signal shows the page with the record at hand, and the second
// asks for the details by id. Sections, classifications and departments match no case and open
// nothing.
void AddressBookPersonTreeView::slot_itemLeftBtnClicked(const QModelIndex& index)
{
    Hub* const hub = Hub::Instance();
    const WqAddressBookPtr record = m_model->getItem(index)->getItemData();
    const QString type = record->getType();
    if (type == ItemType::Group) {
        emit hub->sig_showGroupDetailInfo(record.dynamicCast<WqGroup>());
        emit hub->sig_groupDetail(record->getId());
    } else if (type == ItemType::Device) {
        emit hub->sig_showPersonDetailInfo(personOf(record));
        emit hub->sig_getDeviceDetails(record->getId());
    } else if (type == ItemType::User || type == ItemType::Colleague) {
        emit hub->sig_showPersonDetailInfo(personOf(record));
        emit hub->sig_userDetailIinfoByUid(record->getId());
    }
}

void AddressBookPersonTreeView::choose(const QModelIndex& index)
{
    if (index.isValid()) {
        const QModelIndex previous = currentIndex();
        setCurrentIndex(index);
        // Qt calls currentChanged only when the current row really changes. For the same row it is
        // called by hand, and the comparison needs the index from before setCurrentIndex.
        if (index == previous) {
            currentChanged(index, {});
        }
    }
}

void AddressBookPersonTreeView::slot_onSetCurrentItem(const QString& id)
{
    // A new target replaces the person who is still being revealed.
    stopRevealing();
    // An entry that has a row is simply chosen. A group or device without one is left alone, and
    // any other id is taken for a person of the directory whose department isn't loaded yet.
    if (const QModelIndex index = m_model->findIndexes(id).value(0); index.isValid()) {
        choose(index);
    } else if (!appContext()->haveGroup(id) && !appContext()->getDeviceByID(id)) {
        // His department isn't loaded. His details say which it is.
        if (const WqUserPointer known = appContext()->getPersonByID(id)) {
            emit Hub::Instance()->sig_showPersonDetailInfo(personOf(known));
        }
        // The listener in connectRequests waits for exactly this state: the id is set and the
        // path, emptied above, is still unknown. The id therefore has to be stored before the
        // request goes out.
        m_departmentPersonId = id;
        emit Hub::Instance()->sig_userDetailIinfoByUid(id);
    }
}

void AddressBookPersonTreeView::activate(const QModelIndex& index)
{
    m_delegate->click(index);
    slot_itemLeftBtnClicked(index);
}

void AddressBookPersonTreeView::currentChanged(const QModelIndex& current, const QModelIndex& previous)
{
    AddressBookView::currentChanged(current, previous);
    // mousePressEvent leaves no current row for a moment, and a click beside the rows leaves none
    // at all. Neither opens a page.
    if (!current.isValid()) {
        return;
    }
    if (current.parent().isValid()) { // The focus alone makes the first section current.
        // The user has moved on to an entry, so a department listing that comes later must not
        // pull the tree back to the person sought before.
        stopRevealing();
    }
    scrollTo(current);
    slot_itemLeftBtnClicked(current);
}

void AddressBookPersonTreeView::keyPressEvent(QKeyEvent* event)
{
    // Qt opens only what has rows already.
    const QModelIndex row = currentIndex();
    const QString type = m_model->getItem(row)->getType();
    // The company's row loads like a department, but it is known by its id and not by its type.
    const bool isDepartment = type == ItemType::Department || m_model->getItem(row)->getId() == Section::Enterprise.id;
    if (event->key() == Qt::Key_Right && isDepartment && !isExpanded(row)) {
        // Opening the row emits expanded, and slot_onExpand then asks for the listing.
        expand(row);
    } else {
        AddressBookView::keyPressEvent(event);
    }
}

void AddressBookPersonTreeView::mousePressEvent(QMouseEvent* event)
{
    const QModelIndex pressed = indexAt(event->pos());
    if (!pressed.isValid() || pressed == currentIndex()) { // Another page than the current row's may be open.
        // With no current row, the press handled below makes the same row current afresh, so
        // currentChanged runs and opens its page again.
        setCurrentIndex({});
    }
    AddressBookView::mousePressEvent(event);
}

void AddressBookPersonTreeView::startDrag(Qt::DropActions supportedActions)
{
    const QModelIndex dragged = currentIndex();
    // There is no drag while a name is being typed, nor for a row for which the model gives no
    // data.
    QMimeData* const data = getIsEditMode() ? nullptr : m_model->mimeData({dragged});
    if (!data) {
        return;
    }
    // The drag takes over the data, and Qt deletes the drag itself when it is done.
    auto* const drag = new QDrag(this);
    drag->setMimeData(data);
    drag->setPixmap(viewport()->grab(visualRect(dragged)));
    // Keeps the picture under the cursor at the point where the row was gripped: with the cursor
    // at (60, 110) and the row's corner at (0, 100) the hot spot is (60, 10). Picture and spot are
    // taken before the folding below, which can move or hide the row.
    drag->setHotSpot(viewport()->mapFromGlobal(QCursor::pos()) - visualRect(dragged).topLeft());

    // Closed, all classifications are within reach.
    QList<QPersistentModelIndex> folded;
    // Folds only the section of the dragged row and remembers just what was open, so closed
    // classifications stay closed afterwards. The indexes are persistent because rows can move or
    // go during the drag.
    for (TreeItem* item : m_model->findRootItem(dragged)->children()) {
        if (isExpanded(m_model->indexOf(item))) {
            folded.append(m_model->indexOf(item));
            collapse(folded.last());
        }
    }
    // exec runs an event loop of its own, in which answers arrive and the view itself may be
    // deleted. After that no member may be touched.
    const QPointer<Tree> alive(this);
    drag->exec(supportedActions, Qt::MoveAction);
    if (alive) {
        for (const QPersistentModelIndex& index : std::as_const(folded)) {
            // A classification that was deleted during the drag has left an invalid index, which
            // expand ignores.
            expand(index);
        }
    }
}
