#pragma once

#include "dataDef/wqperson.h"

/// What the pages and the card of a person do with him. None of it needs the window that asked.
namespace ContactActions {

/// Whether the service can be reached. If not, a toast says so.
bool isConnected();
/// Opens the conversation with a person or a group.
void chatWith(const WqAddressBookPtr& entry);
void openChat(const WqAddressBookPtr& entry, int sessionType);
/// Sends the person's card to the contacts and groups that the user picks.
void recommend(const WqPerson& person);
/// Opens the contacts tree down to the person.
void revealDepartment(const WqPerson& person);
/// Starts an instant conference with a person or a device. While a meeting runs, a box tells of it instead, and the
/// result is false.
bool startConference(const WqPerson& partner);

} // namespace ContactActions
