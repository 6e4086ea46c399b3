// Requests whose service side is still to be built. Each moves to a source of its own concern from here.

#include "business/wqqoruiinterface.h"

#include <QDebug>

namespace {

void later(const char* slot)
{
    qDebug() << "not available yet:" << slot;
}

} // namespace

// Chat.
void WqQorUIInterface::slot_withdrawMessage(const QString&, const QString&)
{
    later(__func__);
}
void WqQorUIInterface::slot_confirmMessage(qlonglong, qlonglong, const QString&)
{
    later(__func__);
}
void WqQorUIInterface::slot_getRoomList()
{
    later(__func__);
}
void WqQorUIInterface::slot_getOfflineMessage(qlonglong)
{
    later(__func__);
}
void WqQorUIInterface::slot_getOfflineNotice()
{
    later(__func__);
}
void WqQorUIInterface::slot_setRoomProfile(const QString&, const QString&, bool)
{
    later(__func__);
}
void WqQorUIInterface::slot_getRoomInfo(const QString&)
{
    later(__func__);
}
void WqQorUIInterface::slot_loadMissedMessage(const QString&, qlonglong, qlonglong)
{
    later(__func__);
}
void WqQorUIInterface::slot_clickedPerson(const QString&)
{
    later(__func__);
}
