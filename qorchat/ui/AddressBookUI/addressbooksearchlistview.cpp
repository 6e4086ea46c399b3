/*
 * Shows the hits for a search text in two steps: entries held locally at once, and an enterprise's
 * people when DirectorySearch reports them. seachTextChanged() sets up the rows and
 * addColleagues() adds to them later; both build their headings with addHits(). Return on a single
 * hit goes through openOnlyHit(), which puts the opening off while an answer is outstanding and
 * lets addColleagues() finish it. A click and Return on a row both end in
 * slot_itemLeftBtnClicked().
 */
#include "ui/AddressBookUI/addressbooksearchlistview.h"

#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "ui/AddressBookUI/contactmenus.h"
#include "ui/AddressBookUI/directorysearch.h"
#include "ui/AddressBookUI/treemodel.h"
#include "ui/CustomUI/wqpopupmenu.h"
#include "ui/SelectPersonUI/selectpersondelegate.h"

#include <QApplication>
#include <QTimer>

namespace {

// The value becomes the heading's id, order and map key in addHits(): Contacts is "0", Devices
// "1", Groups "2". Reordering these names changes all of that.
enum Heading { Contacts, Devices, Groups };

/// Adds the heading with the entries that pass the test, unless there are none.
template<class Entries, class Test>
void addHits(WqAddressBookOutMap& headings, Heading which, const QString& name, const Entries& entries, Test isHit)
{
    const QString id = QString::number(which);
    const auto heading = WqClassificationPtr::create();
    heading->setName(name);
    heading->setId(id);
    heading->setOrder(id);
    heading->setSetId(id);
    for (const auto& entry : entries) {
        // Null entries are sorted out here, so a test may dereference what it gets, as the one for
        // groups does.
        if (entry && isHit(entry)) {
            heading->addChild(entry);
        }
    }
    // A heading without hits would still count as a row, and the view would then not show its text
    // for being empty.
    if (!heading->getChildMap().isEmpty()) {
        headings.insert(id, heading);
    }
}

} // namespace

AddressBookSearchListView::AddressBookSearchListView(QWidget* parent)
    : AddressBookView(parent)
    , m_delegate(new SelectPersonDelegate(this))
    , m_colleagues(new DirectorySearch(this))
{
    m_delegate->setView(this);
    m_delegate->setIsSelectionMode(false);
    setItemDelegate(m_delegate);

    using List = AddressBookSearchListView;
    connect(m_delegate, &SelectPersonDelegate::sig_itemLeftBtnClicked, this, &List::slot_itemLeftBtnClicked);
    connect(m_delegate, &SelectPersonDelegate::sig_itemRightBtnClicked, this, &List::slot_itemRightBtnClicked);
    connect(m_delegate, &SelectPersonDelegate::sig_itemCheckedChanged, this, &List::slot_checkedPerson);
    connect(m_colleagues, &DirectorySearch::sig_found, this, &List::addColleagues);
    // Devices and groups found locally stay in the list; the message is seen only if there are
    // none.
    connect(m_colleagues, &DirectorySearch::sig_failed, this, [this] { setEmptyText(tr("The search failed")); });
}

void AddressBookSearchListView::seachTextChanged(const QString& text)
{
    const WqAppContext* const context = appContext();
    const bool asksService = context->getIsEnterprise() && !text.isEmpty();
    m_delegate->setSearchText(text);
    // "Searching..." stands until addColleagues() or a failure replaces it.
    setEmptyText(asksService ? tr("Searching...") : tr("Nothing found"));
    // An empty text stops a pending pause and makes DirectorySearch forget the text before, so its
    // answer no longer reaches addColleagues().
    m_colleagues->start(asksService ? text : QString());

    // Captures the text by reference, which works because addHits() runs the test before this
    // method returns. An entry that is no WqPerson fails the cast and is left out.
    const auto isPerson = [&text](const WqAddressBookPtr& entry) {
        const auto person = entry.dynamicCast<WqPerson>();
        return person && person->searchPerson(text);
    };
    WqAddressBookOutMap headings;
    // In an enterprise this heading comes from addColleagues() instead; adding it here too would
    // give two headings with the id "0".
    if (!context->getIsEnterprise()) {
        addHits(headings, Contacts, tr("Contacts"), context->allUserMap(), isPerson);
    }
    addHits(headings, Devices, tr("Devices"), context->getDevices(), isPerson);
    addHits(headings, Groups, tr("Groups"), context->getAllGroup(), [&text](const WqGroupPtr& group) {
        // Every string contains the empty one, so without the first check an empty text would list
        // all groups that aren't deleted.
        return !text.isEmpty() && !group->getToDeleted() && group->getName().contains(text, Qt::CaseInsensitive);
    });
    m_model->setupModelData(headings);
    openHeadings();
}

void AddressBookSearchListView::addColleagues(const WqAddressBookOutMap& found)
{
    WqAddressBookOutMap headings;
    // The service has already matched these people, so the test lets all of them through.
    addHits(headings, Contacts, tr("Contacts"), found, [](const WqAddressBookPtr&) { return true; });
    setEmptyText(tr("Nothing found"));
    m_model->appendModelData(headings);
    openHeadings();
    // Return was pressed before the answer came. DirectorySearch clears its text before it reports
    // the people, so hurry() in openOnlyHit() now returns false and the hit is opened instead of
    // waited for again.
    if (m_colleagues->wasHurried() && QApplication::focusWidget() == m_searchBox) {
        openOnlyHit();
    }
}

void AddressBookSearchListView::openOnlyHit()
{
    // Kept for addColleagues(), which only compares the address and never dereferences it.
    m_searchBox = QApplication::focusWidget();
    if (m_colleagues->hurry()) {
        return; // It goes on when the answer is there.
    }
    const QModelIndex hit = m_delegate->onlyEntry();
    if (hit.isValid()) {
        activate(hit);
    }
}

void AddressBookSearchListView::slot_checkedPerson(bool isChecked, const WqAddressBookPtr& personInfo)
{
    if (isChecked) {
        emit sig_checkedPerson(personInfo);
    } else {
        emit sig_unCheckedPerson(personInfo);
    }
}

void AddressBookSearchListView::slot_unCheckedPerson(const WqAddressBookPtr& personInfo)
{
    m_model->setUnChecked(personInfo->getId());
}

void AddressBookSearchListView::openHeadings()
{
    // rowCount() without a parent counts the top level only, which is the headings. A QTreeView
    // shows new rows collapsed, so this has to follow each change of the model.
    for (int row = 0; row < m_model->rowCount(); ++row) {
        expand(m_model->index(row, 0));
    }
}

void AddressBookSearchListView::activate(const QModelIndex& index)
{
    slot_itemLeftBtnClicked(index);
}

void AddressBookSearchListView::slot_itemLeftBtnClicked(const QModelIndex& index)
{
    // Opening a page ends the search, and the row with it.
    const WqAddressBookPtr hit = m_model->getItem(index)->getItemData();
    if (!hit || hit->getType() == ItemType::Classification) {
        return;
    }
    if (hit->getType() == ItemType::Colleague) { // The tree may have no row for him.
        emit WqConnectManager::Instance()->sig_showPersonDetailInfo(hit.dynamicCast<WqPerson>());
    }
    // The shared pointer taken above keeps the entry alive, even if the signal before has already
    // removed its row.
    emit WqConnectManager::Instance()->sig_setCurrentItem(hit->getId());
}

void AddressBookSearchListView::slot_itemRightBtnClicked(const QModelIndex& index)
{
    const TreeItem* const hit = m_model->getItem(index);
    if (hit->getType() != ItemType::Colleague) {
        if (appContext()->getIsEnterprise()) { // Later: the row goes with the search.
            QTimer::singleShot(0, WqConnectManager::Instance(), &WqConnectManager::sig_clearSeachText);
        }
        return;
    }
    WqPopUpMenu* const menu = WqPopUpMenu::forOnce(this);
    // Gets the id and not the row, because the row may be gone when an entry is chosen.
    ContactMenus::addForColleague(menu, hit->getId());
    // The tree comes back, and shows what was done.
    connect(menu, &QMenu::aboutToHide, WqConnectManager::Instance(), &WqConnectManager::sig_clearSeachText,
            Qt::QueuedConnection);
    // If he is no favourite and there is no classification to offer, the menu is empty: popUp()
    // deletes it unshown, and the search stays as it is.
    popUp(menu, index);
}
