#pragma once

/// Nobody is in two conferences at once: he would be heard in one that he doesn't see.
namespace OtherConference {

/// Whether the user is in a conference, at home or on a visit to another service. From any thread.
bool isInOne();
/// Says that he has to hang up first.
void tellConflict();
/// Whether a visit to another service keeps the user from the conferences at home, of which he is then told.
bool isVisitInTheWay();

} // namespace OtherConference
