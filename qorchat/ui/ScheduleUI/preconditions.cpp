#include "ui/ScheduleUI/preconditions.h"

#include "business/sessionneeds.h"
#include "common/appsignals.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "dataDef/wqconferenceroom.h"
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
        const bool isKnown = SessionNeeds::state(Need::Rooms) == Qor::NeedState::Had;
        emit AppSignals::Instance()->sig_askMissing();
        const QString text = QCoreApplication::translate(
            "CreateConferenceWgt", isKnown
                                       ? "No conference room available, please contact the administrator"
                                       : "The conference rooms are still being loaded. Please try again in a moment.");
        WqDialogManager::Instance()->createMsgBox({}, text, {}, true, noticeMs);
    }
    return hasRooms;
}
