#include "logic/wqconfctrl.h"

WqConfCtrl* WqConfCtrl::Instance()
{
    // Never destroyed: the business and library threads emit on it until the process ends.
    static auto* const instance = new WqConfCtrl;
    return instance;
}

WqConfCtrl::WqConfCtrl(QObject* parent)
    : QObject(parent)
{
}
