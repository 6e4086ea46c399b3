/*
 * Tells from the conference library and the visit whether the user is taken, and shows the notice
 * about it.
 */
#include "ui/ConferenceUI/otherconference.h"

#include "bringforward.h"
#include "instance.h"
#include "logic/wqconfctrl.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/CustomUI/wqmsgbox.h"

bool OtherConference::isInOne()
{
    return WqConfCtrl::Instance()->getSdkIsRunning() || isVisitUnderWay();
}

void OtherConference::tellConflict()
{
    auto* box = WqDialogManager::Instance()->createMsgBox(
        QObject::tr("Conference Conflict"), QObject::tr("Conference with others in progress, please hang up first"), {},
        true);
    if (box) {
        bringForward(box->window()); // The visit's window may have the keys.
    }
}

bool OtherConference::isVisitInTheWay()
{
    // Asks about the visit alone: a meeting at home, which isInOne also counts, doesn't hold the
    // caller up.
    const bool isInTheWay = isVisitUnderWay();
    if (isInTheWay) {
        tellConflict();
    }
    return isInTheWay;
}
