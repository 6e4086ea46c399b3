/*
 * Finds entries for a text and shows them as rows that can be checked. It searches the candidates
 * from setData() if there are any, else the directory through DirectorySearch in enterprise mode,
 * else all known users. Only the directory answers later, by signal; m_isSearching is set until it
 * has answered or failed. Each result goes through showRows(), which puts the marks back on the
 * new rows.
 */
#include "ui/SelectPersonUI/searchpersonlistview.h"

#include "common/wqappcontext.h"
#include "common/wqconfigmgr.h"
#include "common/wqdatatmanager.h"
#include "ui/AddressBookUI/addressbooksearchlistview.h"
#include "ui/AddressBookUI/directorysearch.h"
#include "ui/AddressBookUI/treemodel.h"
#include "ui/SelectPersonUI/selectpersondelegate.h"

#include <algorithm>

namespace {

bool matches(const WqAddressBookPtr& entry, const QString& text)
{
    // Persons decide for themselves what matches. For other entries the name counts, so "team"
    // finds "Sales Team"; the test for empty text is needed because every string contains the
    // empty one.
    const auto person = entry.dynamicCast<WqPerson>();
    return person ? person->searchPerson(text)
                  : !text.isEmpty() && entry->getName().contains(text, Qt::CaseInsensitive);
}

template<class Map>
WqAddressBookOutMap hitsAmong(const Map& entries, const QString& text)
{
    WqAddressBookOutMap hits;
    for (const auto& entry : entries) {
        if (entry && matches(entry, text)) {
            // Keyed by id, so an entry that is met twice gives one hit.
            hits.insert(entry->getId(), entry);
        }
    }
    return hits;
}

void addHeading(WqAddressBookOutMap& rows, int order, const QString& name, const WqAddressBookOutMap& hits)
{
    if (hits.isEmpty()) {
        return;
    }
    const auto heading = WqClassificationPtr::create();
    // The number is id, order and key in one, so no two headings may share it.
    heading->setId(QString::number(order));
    heading->setOrder(QString::number(order));
    heading->setName(name);
    heading->setType(ItemType::Classification);
    for (const WqAddressBookPtr& hit : hits) {
        heading->addChild(hit);
    }
    rows.insert(heading->getId(), heading);
}

} // namespace

SearchPersonListView::SearchPersonListView(QWidget* parent)
    : CheckableTreeView(parent)
    , m_colleagues(new DirectorySearch(this))
{
    setObjectName("searchListView");
    setIndentation(0);
    connect(m_colleagues, &DirectorySearch::sig_found, this, [this](const WqAddressBookOutMap& found) {
        m_isSearching = false;
        setEmptyText(tr("No results"));
        showRows(hitsUnderHeadings(found));
        // Return was pressed before the answer came. The check waits for showRows(), since it
        // looks for the hit among the rows.
        if (m_colleagues->wasHurried()) {
            checkOnlyHit();
        }
    });
    // Here the rows and the field stay as they are: a single person found is checked directly,
    // unless that has been done already.
    connect(m_colleagues, &DirectorySearch::sig_foundLate, this, [this](const WqAddressBookOutMap& found) {
        if (found.size() == 1 && !isChecked(found.first()->getId())) {
            m_delegate->check(found.first());
        }
    });
    // The rows aren't rebuilt, so hits among devices and groups stay in sight.
    connect(m_colleagues, &DirectorySearch::sig_failed, this, [this] {
        m_isSearching = false;
        setEmptyText(AddressBookSearchListView::tr("The search failed"));
    });
}

void SearchPersonListView::setData(const WqAddressBookOutMap& folders)
{
    for (const WqAddressBookPtr& folder : folders) {
        if (!m_candidates) {
            // One folder is enough to restrict the search, even if it has no entries. Later calls
            // add to the candidates and take none away.
            m_candidates.emplace();
        }
        if (folder->getType() != ItemType::Classification && folder->getType() != ItemType::Root) {
            m_candidates->insert(folder->getId(), folder);
        }
        for (const WqAddressBookPtr& entry : folder->getChildMap()) {
            m_candidates->insert(entry->getId(), entry);
        }
    }
}

void SearchPersonListView::seachTextChanged(const QString& text)
{
    // Kept because hitsUnderHeadings() needs it again when the directory answers.
    m_searchText = text;
    m_delegate->setSearchText(text);
    setEmptyText(tr("No results"));
    if (m_candidates) {
        showRows(hitsAmong(*m_candidates, text));
    } else if (appContext()->configMgr()->getIsEnterprise()) {
        m_isSearching = true;
        setEmptyText(AddressBookSearchListView::tr("Searching..."));
        // Devices and groups are at hand and shown at once; the contacts join them with the
        // answer. All this precedes start(), so that it can't overwrite an answer, however soon
        // that comes.
        showRows(hitsUnderHeadings({}));
        m_colleagues->start(text);
    } else {
        showRows(hitsUnderHeadings(hitsAmong(appContext()->allUserMap(), text)));
    }
}

void SearchPersonListView::checkOnlyHit()
{
    if (m_colleagues->hurry()) {
        return; // It goes on when the answer is there.
    }
    const QModelIndex hit = m_delegate->onlyEntry();
    if (!hit.isValid()) {
        return;
    }
    if (!m_model->getItem(hit)->getIsChecked()) {
        m_delegate->activate(hit);
    }
    // Read again, because the check may have been undone at once, as PersonPicker does when its
    // admission function refuses. The signal is then left out, and the text stays in the field.
    if (m_model->getItem(hit)->getIsChecked()) {
        emit sig_onlyHitChecked();
    }
}

bool SearchPersonListView::offersSomebody() const
{
    const auto isFree = [this](const QModelIndex& hit) { return !m_model->getItem(hit)->getIsChecked(); };
    const QModelIndexList hits = m_delegate->entries();
    // An unanswered search counts as an offer, since it may still bring somebody.
    return isVisible() && (m_isSearching || std::any_of(hits.begin(), hits.end(), isFree));
}

WqAddressBookOutMap SearchPersonListView::hitsUnderHeadings(const WqAddressBookOutMap& persons) const
{
    WqAddressBookOutMap rows;
    addHeading(rows, 0, tr("Contacts"), persons);
    if (m_isDeviceSearch) {
        addHeading(rows, 1, tr("Devices"), hitsAmong(appContext()->getDevices(), m_searchText));
    }
    if (m_isGroupSearch) {
        addHeading(rows, 2, tr("Groups"), hitsAmong(appContext()->getAllGroup(), m_searchText));
    }
    return rows;
}

void SearchPersonListView::showRows(const WqAddressBookOutMap& rows)
{
    m_model->setupModelData(rows);
    restoreMarks();
    // Opens the headings, so that the hits below them can be seen.
    expandToDepth(0);
}
