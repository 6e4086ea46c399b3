/*
 * Keeps to one About dialog: pAboutWgt turns null once the widget is deleted, so the next call
 * makes another.
 */
#include "bringforward.h"
#include "qorchat/workmananger.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/SettingUI/aboutwgt.h"

void WorkMananger::slot_showAbout()
{
    if (pAboutWgt) {
        bringForward(pAboutWgt->window());
        return;
    }
    pAboutWgt = new AboutWgt;
    WqDialogManager::Instance()->createDialog(pAboutWgt, tr("About"), true);
}
