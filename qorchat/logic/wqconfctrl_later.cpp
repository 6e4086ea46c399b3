// What still needs windows or services that aren't built.

#include "logic/wqconfctrl.h"

#include <QDebug>

int WqConfCtrl::start_conference(const WqConference&, const QString&)
{
    qDebug() << "not available yet:" << __func__;
    return 0;
}

void WqConfCtrl::slot_checkBellRing(const WqConference&)
{
    qDebug() << "not available yet:" << __func__;
}

void WqConfCtrl::slot_sharingConfInfo(const QString&, ShareType)
{
    qDebug() << "not available yet:" << __func__;
}
