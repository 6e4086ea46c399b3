// The dialogs in which people are picked for a new group or conference.

#include "common/appsignals.h"
#include "common/requesttags.h"
#include "logic/wqconfctrl.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/MainUI/mainpanelwgt.h"
#include "ui/ScheduleUI/createconferencewgt.h"
#include "ui/SelectPersonUI/creategroupwgt.h"

void MainPanelWgt::connectPickerDialogs()
{
    const AppSignals* hub = AppSignals::Instance();
    connect(hub, &AppSignals::sig_showCreateGroupWgt, this, &MainPanelWgt::slot_showCreateGroupWgt);
    connect(hub, &AppSignals::sig_showCreateConferenceWgt, this,
            [] { CreateConferenceWgt::askForRooms(RequestTag::ROOMS_FOR_CREATE); });
    connect(WqConfCtrl::Instance(), &WqConfCtrl::sig_onConfRoomAvaliableForCreate, this,
            [](const WqConferenceRoomList& free) {
                CreateConferenceWgt::schedule(CreateConferenceWgt::NormalCreate, {}, free);
            });
}

void MainPanelWgt::slot_showCreateGroupWgt()
{
    auto* dialog = new CreateGroupWgt;
    dialog->setPersonData({});
    WqDialogManager::Instance()->createDialog(dialog, tr("Create New Group"), true);
}
