#include "dataDef/calltitle.h"

#include "dataDef/wqconference.h"

#include <QObject>

QString callTitle(const WqConference& call)
{
    QString owner = call.getOwnerDisplayName();
    QString other;
    for (const WqPerson& person : call.getParticipants() + call.getEndpoints()) {
        (person.getId() == call.getOwnerId() ? owner : other) = person.getDisplayName();
    }
    return other.isEmpty() ? QObject::tr("%1's conference").arg(owner)
                           : QObject::tr("%1's conference with %2").arg(owner, other);
}
