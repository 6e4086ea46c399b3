#pragma once

#include "dataDef/wqclassification.h"
#include "dataDef/wqconference.h"
#include "dataDef/wqconferenceroom.h"

/// The records that the conference trees show. Each entry is a copy, with the kind, name and picture of its row.
namespace ConfRow {

// The kinds.
constexpr char GROUP[] = "classification";
constexpr char CONFERENCE[] = "conf";
constexpr char ROOM[] = "confroom";
constexpr char TEMPLATE[] = "conftemplate";
constexpr char PLACE[] = "localconfroom";

// The ids of groups.
constexpr char ROOMS[] = "0";
constexpr char TEMPLATES[] = "1";
constexpr char PLACES[] = "2";
constexpr char CONFERENCES[] = "4";
/// The last row of a list that is fetched page by page.
constexpr char LOADING[] = "loading";
/// The last row of the history.
constexpr char MORE[] = "more";

/// How many conferences are asked for at once.
constexpr unsigned int PAGE_SIZE = 15;

using Conference = QSharedPointer<WqConference>;
enum Direction { EarliestFirst, LatestFirst };

/// A call between two people has no room, and is named after them.
QString titleOf(const WqConference& conference);
double endOf(const WqConference& conference);
/// "09:00-10:30"
QString timesOf(const WqConference& conference);
bool endsOnAnotherDay(const WqConference& conference);
/// Empty for a status that has no name.
QString statusName(const QString& status);

/// Its order is its id.
WqClassificationPtr group(const QString& id, const QString& name = {});
/// A group that stands below all days.
WqClassificationPtr lastRow(const QString& id, const QString& name);
Conference entryOf(const WqConference& conference);

// Each gives a nameless group, whose own row can't be seen.
/// The earliest first.
WqClassificationPtr byStart(const WqConferenceList& conferences);
/// In a day, those that run come first, then those to come, then those that are over, the latest first.
WqClassificationPtr byDay(const QList<Conference>& entries, Direction days);
WqClassificationPtr byDay(const WqConferenceList& conferences, Direction days);

WqConferenceRoom entryOf(WqConferenceRoom room);
/// In the order of the list.
WqClassificationPtr roomGroup(const WqConferenceRoomList& rooms);
WqClassificationPtr templateGroup(const WqConferenceList& templates);
WqClassificationPtr placeGroup(const WqLocalConfRoomList& places);

} // namespace ConfRow
