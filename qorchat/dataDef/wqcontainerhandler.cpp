/*
 * Tells whether a list holds a conference or room by comparing ids alone. The overloads that take
 * an object pass its id on to those that take a string, so differences in other fields don't
 * matter.
 */
#include "dataDef/wqcontainerhandler.h"

#include <algorithm>

WqContainerHandler::WqContainerHandler(QObject* parent)
    : QObject(parent)
{
}

WqContainerHandler* WqContainerHandler::Instance()
{
    // Created at the first call and never deleted, so no static destructor can take it away from a
    // running thread.
    static auto& handler = *new WqContainerHandler; // Threads may use it to the very end.
    return &handler;
}

bool WqContainerHandler::contains(const QList<WqConference>& conferences, const WqConference& conference)
{
    return contains(conferences, conference.getId());
}

bool WqContainerHandler::contains(const QList<WqConference>& conferences, const QString& id)
{
    // An empty list gives false.
    return std::any_of(conferences.begin(), conferences.end(),
                       [&](const WqConference& conference) { return conference.getId() == id; });
}

bool WqContainerHandler::contains(const QList<WqConferenceRoom>& rooms, const WqConferenceRoom& room)
{
    return contains(rooms, room.getRoomId());
}

bool WqContainerHandler::contains(const QList<WqConferenceRoom>& rooms, const QString& id)
{
    return std::any_of(rooms.begin(), rooms.end(),
                       [&](const WqConferenceRoom& room) { return room.getRoomId() == id; });
}
