#pragma once

#include "dataDef/wqperson.h"

#include <functional>

class QObject;

/// What the pages and the card of a person do with him. None of it needs the window that asked.
namespace ContactActions {

/// Whether the service can be reached. If not, a toast says so.
bool isConnected();
// Each calls back, while the listener lives, whenever a request about people, or one about groups, is refused or stays
// unanswered. The error doesn't say which one.
void onPeopleError(QObject* listener, const std::function<void()>& callBack);
void onGroupError(QObject* listener, const std::function<void()>& callBack);
/// Opens the conversation with a person or a group.
void chatWith(const WqAddressBookPtr& entry);
/// Sends the person's card to the contacts and groups that the user picks.
void recommend(const WqPerson& person);
/// Opens the contacts tree down to the person.
void revealDepartment(const WqPerson& person);
/// Starts an instant conference with a person or a device. While a meeting runs, a box tells of it instead, and the
/// result is false.
bool startConference(const WqPerson& partner);

} // namespace ContactActions
