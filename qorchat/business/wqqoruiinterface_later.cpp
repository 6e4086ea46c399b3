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

// Scheduled conferences.
void WqQorUIInterface::slot_confPing(const QString&, const QString&)
{
    later(__func__);
}
void WqQorUIInterface::slot_confSearch(qlonglong, qlonglong, uint, uint, const QString&)
{
    later(__func__);
}
void WqQorUIInterface::slot_confSearchWithLimit(qlonglong, qlonglong, uint, uint, bool, bool)
{
    later(__func__);
}
void WqQorUIInterface::slot_confCalendarPreview(qlonglong, qlonglong, const QString&)
{
    later(__func__);
}
void WqQorUIInterface::slot_confInfo(const QString&, const QString&)
{
    later(__func__);
}
void WqQorUIInterface::slot_shortConfInfo(const QString&)
{
    later(__func__);
}
void WqQorUIInterface::slot_confUpdate(const WqConference&)
{
    later(__func__);
}
void WqQorUIInterface::slot_confCreate(const WqConference&)
{
    later(__func__);
}
void WqQorUIInterface::slot_confDel(const QString&)
{
    later(__func__);
}
void WqQorUIInterface::slot_confSigning(const QString&, const QString&, qlonglong)
{
    later(__func__);
}
void WqQorUIInterface::slot_confRolling(const QString&, const QString&, bool)
{
    later(__func__);
}
void WqQorUIInterface::slot_confDisconnectparticipant(const QString&, const QString&)
{
    later(__func__);
}
void WqQorUIInterface::slot_confExtend(const QString&, int, const QStringList&)
{
    later(__func__);
}
void WqQorUIInterface::slot_sharingConfInfo(const QString&)
{
    later(__func__);
}
void WqQorUIInterface::slot_confTemplateDetail(const QString&)
{
    later(__func__);
}
void WqQorUIInterface::slot_confTemplateUpdate(const WqConference&)
{
    later(__func__);
}
void WqQorUIInterface::slot_confTemplateCreate(const WqConference&)
{
    later(__func__);
}
void WqQorUIInterface::slot_confTemplateDelete(const QString&)
{
    later(__func__);
}
void WqQorUIInterface::slot_confTemplateSearch(const QString&)
{
    later(__func__);
}
void WqQorUIInterface::slot_confPrerecord(const QString&, bool)
{
    later(__func__);
}

// Meeting rooms and local rooms.
void WqQorUIInterface::slot_confRoomSearch(const QString&)
{
    later(__func__);
}
void WqQorUIInterface::slot_confRoomAvaliable(qlonglong, qlonglong, bool, const QString&)
{
    later(__func__);
}
void WqQorUIInterface::slot_confRoomAvaliableRecurr(qlonglong, qlonglong, qlonglong, qlonglong, const QString&, bool,
                                                    const QString&)
{
    later(__func__);
}
void WqQorUIInterface::slot_confRoominfo(const QString&)
{
    later(__func__);
}
void WqQorUIInterface::slot_confRoomupdate(const WqConferenceRoom&)
{
    later(__func__);
}
void WqQorUIInterface::slot_confRoomcreate(const WqConferenceRoom&)
{
    later(__func__);
}
void WqQorUIInterface::slot_confRoomdel(const QString&)
{
    later(__func__);
}
void WqQorUIInterface::slot_confRoomChangePassWord(const QString&, const QString&)
{
    later(__func__);
}
void WqQorUIInterface::slot_myConfRoom()
{
    later(__func__);
}
void WqQorUIInterface::slot_updateDevicename(const QString&, const QString&)
{
    later(__func__);
}
void WqQorUIInterface::slot_localConfRoomDetail(const QString&)
{
    later(__func__);
}
void WqQorUIInterface::slot_localConfRoomSearch()
{
    later(__func__);
}
void WqQorUIInterface::slot_sharingConfRoomInfo(const QString&)
{
    later(__func__);
}

// The running conference.
void WqQorUIInterface::slot_ConfControljoin(const WqConference&)
{
    later(__func__);
}
void WqQorUIInterface::slot_ConfControlterminate(const QString&)
{
    later(__func__);
}
void WqQorUIInterface::slot_ConfControlTurnAsController(const QString&, const QString&)
{
    later(__func__);
}
void WqQorUIInterface::slot_ConfControlAddParticipant(const QString&, const WqUserList&, WqConference::NotifyType)
{
    later(__func__);
}
void WqQorUIInterface::slot_ConfControllayout(const QString&, const QString&)
{
    later(__func__);
}
void WqQorUIInterface::slot_ConfControlmuteaudio(const QString&, const QString&, bool)
{
    later(__func__);
}
void WqQorUIInterface::slot_ConfControlmutevideo(const QString&, const QString&, bool)
{
    later(__func__);
}
void WqQorUIInterface::slot_ConfControlMuteaudio_local(const QString&, const QString&, bool)
{
    later(__func__);
}
void WqQorUIInterface::slot_confControlAdminAllowUnmute(const QString&, bool)
{
    later(__func__);
}
void WqQorUIInterface::slot_ConfControlmuteAll(const QString&, bool, bool)
{
    later(__func__);
}
void WqQorUIInterface::slot_ConfControlauthority(const QString&, const QString&, bool)
{
    later(__func__);
}
void WqQorUIInterface::slot_confControlMakeHost(const QString&, const QString&)
{
    later(__func__);
}
void WqQorUIInterface::slot_confControlReclaimhost(const QString&, const QString&)
{
    later(__func__);
}
void WqQorUIInterface::slot_confControlMakeCohost(const QString&, const QString&, bool)
{
    later(__func__);
}
void WqQorUIInterface::slot_ConfControlhandup(const QString&, const QString&, bool)
{
    later(__func__);
}
void WqQorUIInterface::slot_confControllockmeeting(const QString&, bool)
{
    later(__func__);
}
void WqQorUIInterface::slot_confControlendmeeting()
{
    later(__func__);
}
void WqQorUIInterface::slot_confControlleavemeeting()
{
    later(__func__);
}
void WqQorUIInterface::slot_ConfControlcontentshare(const QString&, const QString&, bool)
{
    later(__func__);
}
void WqQorUIInterface::slot_endpoints(const QString&)
{
    later(__func__);
}
void WqQorUIInterface::slot_refuseJoin(const QString&, const QString&)
{
    later(__func__);
}
void WqQorUIInterface::slot_changeInviteMode(const QString&, const QString&)
{
    later(__func__);
}
