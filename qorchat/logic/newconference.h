#pragma once

#include "dataDef/wqconference.h"

class WqConferenceRoom;

// The conferences that start without the form: each is the user's own, starts at once, and is planned for an hour.

/// With the room's settings.
WqConference newConferenceIn(const WqConferenceRoom& room, const WqUserList& participants);
/// In his own room, where he is the operator. The title is his name with this ending.
WqConference newConferenceInOwnRoom(const QString& titleEnding, const WqUserList& others = {});
