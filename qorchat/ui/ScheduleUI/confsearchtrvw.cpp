/*
 * Filters the records that the application context already holds by a text, and hands the hits to
 * the side tree as groups. seachTextChanged() stores the text and the page it is for, and
 * refreshSearchResult() works from these two alone, so it can be called again whenever the records
 * have changed. The wordsOf() overloads decide which texts of a record can match.
 */
#include "ui/ScheduleUI/confsearchtrvw.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "ui/ScheduleUI/confrows.h"

#include <algorithm>

namespace {

template<class Owned>
QStringList ownerNames(const Owned& record)
{
    // A person the context doesn't know leaves an empty string here, which no search text is found
    // in.
    const WqUserPointer owner = appContext()->getPersonByID(record.getOwnerId());
    return {owner ? owner->getRemarkName() : QString(), record.getOwnerNickName(), record.getOwnerUserName()};
}

QStringList wordsOf(const WqConference& conference)
{
    return ownerNames(conference) << conference.getTitle() << conference.getTemplateName()
                                  << conference.getConferenceDialNumber();
}

QStringList wordsOf(const WqConferenceRoom& room)
{
    return ownerNames(room) << room.getTitle() << room.getRoomNumber();
}

QStringList wordsOf(const WqLocalConfRoom& place)
{
    return {place.getName()};
}

template<class Entry>
QList<Entry> matching(const QList<Entry>& records, const QString& text)
{
    QList<Entry> hits;
    // One text that contains the search text is enough, in any case: "ANN" finds a room titled
    // "Planning". An empty search text would match all of them, so the caller deals with it first.
    std::copy_if(records.begin(), records.end(), std::back_inserter(hits),
                 [&](const Entry& record) { return !wordsOf(record).filter(text, Qt::CaseInsensitive).isEmpty(); });
    return hits;
}

} // namespace

ConfSearchTrvw::ConfSearchTrvw(QWidget* parent)
    : ConfSideTrvw(parent)
{
    setEmptyTipString(tr("No results"));
}

void ConfSearchTrvw::seachTextChanged(const QString& text, bool isConfListPage)
{
    unfoldGroups(); // Else they would hide what this text finds.
    lastSearchText = text;
    lastSearchConfPage = isConfListPage;
    refreshSearchResult();
}

void ConfSearchTrvw::refreshSearchResult()
{
    const WqAppContext* context = appContext();
    if (lastSearchText.isEmpty()) {
        setGroups({});
    } else if (lastSearchConfPage) {
        const WqConferenceList hits = matching(context->getWqconfList(), lastSearchText);
        insertConfs(ConfRow::byDay(hits, ConfRow::EarliestFirst));
        setOpenEmptyTip(hits.isEmpty());
    } else {
        WqConferenceRoomList rooms = matching(context->getMyavalibleConfRoom(), lastSearchText);
        // The user's own rooms go to the front. The stable form keeps the order within both parts,
        // and roomGroup() keeps the order of the list.
        std::stable_partition(rooms.begin(), rooms.end(),
                              [me = context->currentUserID()](const auto& room) { return room.getOwnerId() == me; });
        setGroups({ConfRow::roomGroup(rooms),
                   ConfRow::templateGroup(matching(context->getConfTempList(), lastSearchText)),
                   ConfRow::placeGroup(matching(context->getLocalConfRoomList(), lastSearchText))});
        setOpenEmptyTip(false);
    }
}
