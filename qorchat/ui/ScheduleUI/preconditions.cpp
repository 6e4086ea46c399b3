#include "ui/ScheduleUI/preconditions.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/CustomUI/wqmsgtip.h"

#include <QCoreApplication>

bool checkConnected()
{
    const bool isConnected = appContext()->getServerConnectedStatus();
    if (!isConnected) {
        WqMsgTip::instance()->addMsgTip(
            QCoreApplication::translate("CreateConferenceWgt", "Network Disconnected.Check and try again."));
    }
    return isConnected;
}

bool checkBookableRooms()
{
    constexpr int noticeMs = 5000;
    const bool hasRooms = !appContext()->getMyavalibleConfRoom().isEmpty();
    if (!hasRooms) {
        const QString text = QCoreApplication::translate(
            "CreateConferenceWgt", "No conference room available, please contact the administrator");
        WqDialogManager::Instance()->createMsgBox({}, text, {}, true, noticeMs);
    }
    return hasRooms;
}
