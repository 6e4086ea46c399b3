/*
 * Fills in conferences from the start values that startingNow() sets for both kinds, then adds
 * either the settings of a given room or the user's own title and room. The application context
 * must exist before either function is called.
 */
#include "logic/newconference.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "dataDef/conferencevalues.h"
#include "dataDef/wqconferenceroom.h"

namespace {

constexpr int HOUR_MS = 60 * 60 * 1000;

WqConference startingNow(const WqUserList& participants)
{
    WqConference conference;
    conference.setOwnerId(appContext()->currentUserID());
    conference.setStartTime(0);
    conference.setDuration(HOUR_MS);
    conference.setParticipants(participants);
    return conference;
}

} // namespace

WqConference newConferenceIn(const WqConferenceRoom& room, const WqUserList& participants)
{
    WqConference conference = startingNow(participants);
    conference.setRoomId(room.getRoomId());
    conference.setPassCode(room.getPasscode());
    conference.setInviteMode(room.getInviteMode());
    conference.setParticipantLimit(room.getParticipantLimit());
    // With the flag set, these three keep the values of a newly made WqConference.
    if (!appContext()->isCustomerization) {
        conference.setWaitingRoom(room.getWaitingRoom());
        conference.setJoinBeforeHost(room.getJoinBeforeHost());
        conference.setWatermark(room.getWatermark() && InviteMode::allowsWatermark(room.getInviteMode()));
    }
    return conference;
}

WqConference newConferenceInOwnRoom(const QString& titleEnding, const WqUserList& others)
{
    // A copy, so that the operator mark stays out of the shared record of the user.
    WqPerson me = *appContext()->getMySelfInfo();
    me.setIsOperator(true);
    WqConference conference = startingNow(others + WqUserList{me});
    conference.setTitle(me.getName() + titleEnding);
    // The last room with this owner wins; if none has him as owner, the room id is left unset.
    for (const WqConferenceRoom& room : appContext()->getMyavalibleConfRoom()) {
        if (room.getOwnerId() == conference.getOwnerId()) {
            conference.setRoomId(room.getRoomId());
        }
    }
    return conference;
}
