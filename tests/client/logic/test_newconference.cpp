/*
 * Checks that newConferenceIn takes over the room's watermark except in invite mode "0".
 */
#include "dataDef/wqconferenceroom.h"
#include "logic/newconference.h"
#include "support/session.h"

namespace {

using NewConference = InSession;

TEST_F(NewConference, hasTheRoomsWatermarkButNoneWithGuests)
{
    WqConferenceRoom room;
    room.setWatermark(true);
    for (const auto& [mode, isMarked] : {std::pair("0", false), std::pair("1", true), std::pair("2", true)}) {
        room.setInviteMode(mode);
        EXPECT_EQ(newConferenceIn(room, {}).getWatermark(), isMarked) << mode;
    }
    // The room keeps mode "2" from the loop, so only its own setting decides here.
    room.setWatermark(false);
    EXPECT_FALSE(newConferenceIn(room, {}).getWatermark());
}

} // namespace
