/*
 * Turns conferences, rooms, templates and places into the entries of sorted trees, and derives the
 * titles, times and status names that their rows show. An entry is a copy of its data with a type,
 * mostly a picture, and an order, which is a text. Since addChildByOrder places an entry by that
 * text, the order has to be set before the entry is added. Numbers in it are padded to equal
 * length, so that comparing texts gives the same result as comparing numbers.
 */
#include "ui/ScheduleUI/confrows.h"

#include "common/userslocale.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "dataDef/calltitle.h"
#include "dataDef/conferencevalues.h"
#include "tools/jsonreader.h"

#include <QDateTime>
#include <QLocale>

namespace {

using namespace ConfRow;
using namespace ConfStatus;

/// The greatest time of thirteen digits, in the year 2286.
constexpr qint64 LAST_MOMENT = 9'999'999'999'999;

/// Sorts as a text.
QString orderOf(double milliseconds, Direction direction)
{
    // The limits keep the number within thirteen digits and one below LAST_MOMENT, which is left
    // to lastRow. Counting down from the limit turns the order round: 1000 gives "0000000001000"
    // with the earliest first and "9999999998998" with the latest first.
    const qint64 moment = qBound<qint64>(0, JsonReader::whole(milliseconds), LAST_MOMENT - 1);
    return QString::number(direction == EarliestFirst ? moment : LAST_MOMENT - 1 - moment).rightJustified(13, '0');
}

QString orderInDay(const WqConference& conference)
{
    // The underscore comes before the tilde in the character table, so running conferences lead,
    // then those at check-in, then the other unfinished ones under "1_", and finished ones close
    // the day. The id at the end tells apart conferences that start at the same moment.
    static const QHash<QString, QString> prefixes{{RUNNING, "0_"}, {CHECK_IN, "0~"}, {FINISHED, "2_"}};
    const QString status = conference.getStatus();
    return prefixes.value(status, "1_") +
           orderOf(conference.getStartTime(), status == FINISHED ? LatestFirst : EarliestFirst) + '_' +
           conference.getId();
}

QString dayLabel(const QDate& day, const QLocale& locale)
{
    // The word is fixed when the row is made, so after midnight the tree has to be built again for
    // it to be right.
    if (day == QDate::currentDate()) {
        return QObject::tr("today");
    }
    return locale.toString(day,
                           locale.language() == QLocale::Chinese ? QString("yyyy年M月d日 ddd") : "dd MMM yyyy ddd");
}

void takeOwnersPicture(WqAddressBook& entry, const QString& ownerId)
{
    const WqUserPointer owner = appContext()->getPersonByID(ownerId);
    // Without a known owner or picture the entry keeps the path it has.
    if (owner && !owner->getLocalPath().isEmpty()) {
        entry.setLocalPath(owner->getLocalPath());
    }
}

} // namespace

QString ConfRow::titleOf(const WqConference& conference)
{
    return conference.getRoomId().isEmpty() ? callTitle(conference) : conference.getTitle();
}

double ConfRow::endOf(const WqConference& conference)
{
    // An end of zero counts as not given: a start of 1000 and a duration of 500 then end at 1500.
    return conference.getEndTime() > 0 ? conference.getEndTime() : conference.getStartTime() + conference.getDuration();
}

QString ConfRow::timesOf(const WqConference& conference)
{
    return momentOf(conference.getStartTime()).toString("hh:mm") + '-' + momentOf(endOf(conference)).toString("hh:mm");
}

bool ConfRow::endsOnAnotherDay(const WqConference& conference)
{
    // Compares dates and not lengths: 23:30 to 00:15 counts, and so does an end at exactly
    // midnight.
    return momentOf(endOf(conference)).date() > momentOf(conference.getStartTime()).date();
}

QString ConfRow::statusName(const QString& status)
{
    // The table holds the untranslated names, so each call translates into the language in use at
    // that time.
    static const QHash<QString, const char*> names{
        {FUTURE, QT_TRANSLATE_NOOP("QObject", "Future")},
        {RUNNING, QT_TRANSLATE_NOOP("QObject", "In Progress")},
        {FINISHED, QT_TRANSLATE_NOOP("QObject", "Finished")},
        {CHECK_IN, QT_TRANSLATE_NOOP("QObject", "Check in")},
    };
    return names.contains(status) ? QObject::tr(names.value(status)) : QString();
}

WqClassificationPtr ConfRow::group(const QString& id, const QString& name)
{
    const auto group = WqClassificationPtr::create();
    group->setId(id);
    group->setSetId(id);
    // Just a first value: lastRow, byDay and others replace it where the id doesn't give the
    // wanted order.
    group->setOrder(id);
    group->setName(name);
    group->setType(GROUP);
    return group;
}

WqClassificationPtr ConfRow::lastRow(const QString& id, const QString& name)
{
    const WqClassificationPtr row = group(id, name);
    row->setOrder(QString::number(LAST_MOMENT));
    return row;
}

ConfRow::Conference ConfRow::entryOf(const WqConference& conference)
{
    const auto entry = Conference::create(conference);
    entry->setType(CONFERENCE);
    entry->setName(titleOf(conference));
    entry->setIsCrossDays(endsOnAnotherDay(conference));
    entry->setOrder(orderInDay(conference));
    if (conference.getOwnerType() == "ENDPOINT") {
        entry->setLocalPath(":/Icon/QrcFile/Icon/icon-equipment.png");
    }
    // Comes after the equipment icon, so an owner's own picture takes its place.
    takeOwnersPicture(*entry, conference.getOwnerId());
    return entry;
}

WqClassificationPtr ConfRow::byStart(const WqConferenceList& conferences)
{
    const WqClassificationPtr root = group(CONFERENCES);
    for (const WqConference& conference : conferences) {
        const Conference entry = entryOf(conference);
        // Replaces the order that entryOf has set, so the status plays no part here.
        entry->setOrder(orderOf(conference.getStartTime(), EarliestFirst) + '_' + conference.getId());
        root->addChildByOrder(entry);
    }
    return root;
}

WqClassificationPtr ConfRow::byDay(const QList<Conference>& entries, Direction days)
{
    const WqClassificationPtr root = group(CONFERENCES);
    const QLocale locale = usersLocale();
    QHash<QDate, WqClassificationPtr> groups;
    for (const Conference& entry : entries) {
        const QDate date = momentOf(entry->getStartTime()).date();
        // Null when a date comes up for the first time; the group is then made and kept for the
        // later entries of that day. The direction applies to the days alone, while the order
        // within a day stays that of orderInDay.
        WqClassificationPtr& day = groups[date];
        if (!day) {
            day = group(QString::number(entry->getStartDate()), dayLabel(date, locale));
            day->setOrder(orderOf(double(entry->getStartDate()), days));
            root->addChildByOrder(day);
        }
        day->addChildByOrder(entry);
    }
    return root;
}

WqClassificationPtr ConfRow::byDay(const WqConferenceList& conferences, Direction days)
{
    QList<Conference> entries;
    for (const WqConference& conference : conferences) {
        entries.append(entryOf(conference));
    }
    return byDay(entries, days);
}

// Works on its own copy, so the caller's room keeps its id and name.
WqConferenceRoom ConfRow::entryOf(WqConferenceRoom room)
{
    room.setId(room.getRoomId());
    room.setType(ROOM);
    room.setName(room.getDisplayName());
    if (room.getMode() == RoomMode::SHARED) {
        room.setLocalPath(":/Icon/QrcFile/Icon/icon_shareconfroom_normal.svg");
    } else {
        takeOwnersPicture(room, room.getOwnerId());
    }
    return room;
}

WqClassificationPtr ConfRow::roomGroup(const WqConferenceRoomList& rooms)
{
    const WqClassificationPtr all = group(ROOMS, QObject::tr("ConfRooms"));
    for (int position = 0; position < rooms.size(); ++position) {
        const auto entry = QSharedPointer<WqConferenceRoom>::create(entryOf(rooms[position]));
        // Keeps the sequence of the given list. Padding matters here too: as bare texts, position
        // 10 would come before 2.
        entry->setOrder(orderOf(position, EarliestFirst));
        all->addChildByOrder(entry);
    }
    return all;
}

WqClassificationPtr ConfRow::templateGroup(const WqConferenceList& templates)
{
    const WqClassificationPtr all = group(TEMPLATES, QObject::tr("Template"));
    for (const WqConference& confTemplate : templates) {
        const auto entry = Conference::create(confTemplate);
        entry->setType(TEMPLATE);
        // Uses the template's own name and not titleOf, which would give that of the conference.
        entry->setName(confTemplate.getTemplateName());
        entry->setLocalPath(":/Icon/QrcFile/Icon/icon_conftemplate.svg");
        entry->setOrder(confTemplate.getId());
        all->addChildByOrder(entry);
    }
    return all;
}

WqClassificationPtr ConfRow::placeGroup(const WqLocalConfRoomList& places)
{
    const WqClassificationPtr all = group(PLACES, QObject::tr("Venue"));
    for (const WqLocalConfRoom& place : places) {
        const auto entry = QSharedPointer<WqLocalConfRoom>::create(place);
        entry->setType(PLACE);
        entry->setOrder(place.getId());
        all->addChildByOrder(entry);
    }
    return all;
}
