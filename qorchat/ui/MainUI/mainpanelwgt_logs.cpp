#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/MainUI/mainpanelwgt.h"
#include "ui/SettingUI/uploadlogwgt.h"

void MainPanelWgt::slot_showUploadLogWgt()
{
    auto* dialog = new UploadLogWgt;
    dialog->setFixedSize(337, 389);
    WqDialogManager::Instance()->createDialog(dialog, tr("Upload Log"), true);
}
