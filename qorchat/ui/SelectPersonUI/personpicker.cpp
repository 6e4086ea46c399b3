/*
 * Offers people for picking in a tree and in a list of search hits, and ties both to one list of
 * those chosen. A check in either view runs through check(), which may drop the earlier choice and
 * ask the admission function, and then add(). An uncheck, or a click on a tile of the chosen, runs
 * through remove(). Both update tree, hits and list together, so setSelectedList() has to come
 * before the first of them. What is on offer comes from offerContacts(), which runs again when a
 * need has been met, or from offer().
 */
#include "ui/SelectPersonUI/personpicker.h"

#include "common/appsignals.h"
#include "common/wqappcontext.h"
#include "common/wqconfigmgr.h"
#include "common/wqdatatmanager.h"
#include "ui/AddressBookUI/treeitem.h"
#include "ui/CustomUI/needhint.h"
#include "ui/CustomUI/wqinputlineedit.h"
#include "ui/SelectPersonUI/searchpersonlistview.h"
#include "ui/SelectPersonUI/selectedpersonlistview.h"
#include "ui/SelectPersonUI/selectpersontreeview.h"

#include <QKeyEvent>
#include <QStackedWidget>
#include <QVBoxLayout>

namespace {

/// The friends' folders, and before them those of the groups. Empty ones are left out.
WqAddressBookOutMap personalFolders(bool withGroups)
{
    WqAddressBookOutMap folders;
    const auto take = [&folders](const WqAddressBookOutMap& classifications, const QString& prefix) {
        for (const WqAddressBookPtr& classification : classifications) {
            // The prefix goes onto a copy, because the cached folder would otherwise gain one more
            // "0" with every call.
            const auto copy = WqClassificationPtr::create(*classification.staticCast<WqClassification>());
            copy->setOrder(prefix + copy->getOrder());
            if (!copy->getChildMap().isEmpty()) {
                // The id in the key keeps folders of equal order apart. A group folder with order
                // "3" and id "g" gets the key "03g", a friends' folder with order "3" and id "f"
                // the key "3f".
                folders.insert(copy->getOrder() + copy->getId(), copy);
            }
        }
    };
    if (withGroups) {
        take(appContext()->getGroupCacheClassification(), "0");
    }
    take(appContext()->getCacheClassification(), {});
    return folders;
}

} // namespace

PersonPicker::PersonPicker(QWidget* parent)
    : WqBackgroundWgt(parent)
    , m_search(new WqInputLineEdit(this))
    , m_tree(new SelectPersonTreeView)
    , m_hits(new SearchPersonListView)
    , m_hint(new NeedHint)
{
    setObjectName("leftWgt");
    setFixedWidth(300);
    setRadius(8);
    auto* const search = m_search;
    search->setObjectName("searchLineEdit");
    search->setFixedHeight(36);
    search->setClearButtonEnabled(true);
    search->setPlaceholderText(tr("Search"));
    search->setAccessibleName(search->placeholderText());
    m_tree->setAccessibleName(SearchPersonListView::tr("Contacts"));
    m_hits->setAccessibleName(search->placeholderText());
    auto* pages = new QStackedWidget(this);
    // Page 0 is the tree and page 1 the hits; the slot for textChanged below relies on this order.
    // The stack also becomes the parent of both views, which were made without one.
    pages->addWidget(m_tree);
    pages->addWidget(m_hits);

    auto* searchRow = new QHBoxLayout;
    searchRow->setContentsMargins(16, 0, 16, 0);
    searchRow->addWidget(search);
    auto* column = new QVBoxLayout(this);
    column->setContentsMargins(0, 16, 0, 8);
    column->setSpacing(8);
    column->addLayout(searchRow);
    column->addWidget(m_hint);
    column->addWidget(pages);

    connect(search, &QLineEdit::textChanged, this, [this, pages](const QString& text) {
        pages->setCurrentIndex(text.isEmpty() ? 0 : 1);
        m_hits->seachTextChanged(text);
    });
    // Data that arrives later is offered by running offerContacts() again with the same extra.
    // Until that has been called once, m_extra is empty and nothing happens here, so folders from
    // offer() alone are left in place.
    connect(AppSignals::Instance(), &AppSignals::sig_needChanged, this, [this](Need need) {
        if (m_extra && SessionNeeds::state(need) == Qor::NeedState::Had) {
            offerContacts(*m_extra);
        }
    });
    connect(search, &QLineEdit::returnPressed, search, &QLineEdit::selectAll); // The next name may follow at once.
    // Slots run in the order of their connection: first the text is selected, then the only hit is
    // checked, and on success the field is cleared. Without such a hit the text stays selected,
    // and typing replaces it.
    connect(search, &QLineEdit::returnPressed, m_hits, &SearchPersonListView::checkOnlyHit);
    connect(m_hits, &SearchPersonListView::sig_onlyHitChecked, search, &QLineEdit::clear);
    for (CheckableTreeView* view : std::initializer_list<CheckableTreeView*>{m_tree, m_hits}) {
        connect(view, &CheckableTreeView::sig_checkedPerson, this, &PersonPicker::check);
        connect(view, &CheckableTreeView::sig_unCheckedPerson, this, &PersonPicker::remove);
        connect(view, &CheckableTreeView::sig_typed, this, &PersonPicker::beginSearch);
    }
}

/// Return picks people here, and doesn't go on to confirm the window without them. Escape ends a search before it ends
/// the window.
void PersonPicker::keyPressEvent(QKeyEvent* event)
{
    // A key that isn't handed to the base class stays accepted and doesn't travel on to the
    // window. That holds for Return and Enter, and for Escape as long as there is text to clear.
    if (event->key() == Qt::Key_Escape && !m_search->text().isEmpty()) {
        m_search->clear();
    } else if (event->key() != Qt::Key_Return && event->key() != Qt::Key_Enter) {
        WqBackgroundWgt::keyPressEvent(event);
    }
}

void PersonPicker::beginSearch(const QString& text)
{
    // setText() leaves the cursor at the end, so what is typed next is appended: "A" from here and
    // "nna" from the keyboard make "Anna". It also emits textChanged, which brings up the hits.
    m_search->setFocus();
    m_search->setText(text);
}

void PersonPicker::setSelectedList(SelectedPersonListView* list)
{
    m_list = list;
    connect(list, &SelectedPersonListView::sig_unCheckedPerson, this, &PersonPicker::remove);
}

void PersonPicker::setCheckLimit(int limit)
{
    m_tree->setCheckLimit(limit);
    m_hits->setCheckLimit(limit);
}

void PersonPicker::setIsSingleSelected(bool single)
{
    m_isSingleSelected = single;
    // The hits need no such setting, since check() takes the earlier choice out of both views.
    m_tree->setIsSingleSelected(single);
}

void PersonPicker::offerContacts(Extra extra)
{
    // Kept for the repeat when a need has been met.
    m_extra = extra;
    m_hint->setNeeds({Need::Contacts, Need::Groups, Need::Company, Need::Devices});
    m_hits->setIsDeviceSearch(extra == WithDevices);
    if (!appContext()->configMgr()->getIsEnterprise()) {
        const WqAddressBookOutMap folders = personalFolders(extra == WithGroups);
        m_tree->setData(folders);
        // With devices the hits get no entries of their own. A search then goes through all known
        // users and adds the devices under their heading, which it doesn't do once setData() has
        // named the candidates.
        if (extra != WithDevices) {
            // An empty map would change nothing in setData() and leave the search open to all
            // users. A folder without entries restricts it to nobody.
            m_hits->setData(folders.isEmpty() ? folderOf({}, {}) : folders);
        }
        return;
    }
    m_tree->setEnterpriseData(extra == WithGroups);
    if (extra == WithDevices && !appContext()->getDevices().isEmpty()) {
        m_tree->setDeviceListData();
    }
}

void PersonPicker::offer(const WqAddressBookOutMap& folders)
{
    m_tree->setData(folders);
    m_hits->setData(folders.isEmpty() ? folderOf({}, {}) : folders);
}

WqAddressBookOutMap PersonPicker::folderOf(const QString& name, const QList<WqAddressBookPtr>& entries)
{
    const auto folder = WqClassificationPtr::create();
    folder->setId("1");
    folder->setOrder("1");
    folder->setName(name);
    folder->setType(ItemType::Classification);
    for (const WqAddressBookPtr& entry : entries) {
        // Null entries are skipped. The result holds the folder even when no entry is left, and
        // offer() and offerContacts() count on that.
        if (entry) {
            folder->addChild(entry);
        }
    }
    return {{folder->getId(), folder}};
}

void PersonPicker::check(const WqAddressBookPtr& entry)
{
    if (m_isSingleSelected) {
        // getPersonInfoList() returns a copy, so remove() can shorten the list during the loop.
        for (const WqAddressBookPtr& chosen : m_list->getPersonInfoList()) {
            remove(chosen);
        }
    }
    // Without an admission function everybody is admitted. A refused entry already carries its
    // mark in the view, and remove() takes it off again.
    if (m_admits && !m_admits(entry)) {
        remove(entry);
        return;
    }
    add(entry);
    emit sig_checkedPerson(entry);
}

void PersonPicker::add(const WqAddressBookPtr& entry, bool fixed)
{
    const QString id = entry->getId();
    // The list keeps this by id, so it can be set before the tile exists. For an entry that is
    // already listed, a further call changes only whether it is fixed.
    m_list->setNotShowDeleteBtn(id, fixed);
    setCheckedPerson({id}, !fixed);
    if (!m_list->contains(id)) {
        m_list->addPerson(entry);
    }
}

// Works by what the views and the list hold for this entry, so it may also be called for one that
// was never listed, as check() does after a refusal.
void PersonPicker::remove(const WqAddressBookPtr& entry)
{
    m_tree->slot_unCheckedPerson(entry);
    m_hits->slot_unCheckedPerson(entry);
    m_list->delPerson(entry);
}

void PersonPicker::setCheckedPerson(const QStringList& ids, bool canEdit)
{
    m_tree->setCheckedPerson(ids, canEdit);
    m_hits->setCheckedPerson(ids, canEdit);
}
