#include "ui/MainUI/welcomepage.h"

#include "ui/CustomUI/wqcustomstyle.h"

WelcomePage::WelcomePage(QWidget* parent)
    : EmptyState(parent)
{
    connect(WqCustomStyle::instance(), &WqCustomStyle::sig_onOEMInfoChange, this, &WelcomePage::slot_onOEMInfoChange);
    slot_onOEMInfoChange();
}

void WelcomePage::slot_onOEMInfoChange()
{
    setPicture(WqCustomStyle::instance()->getAppWelcomePic(), 150);
    setTitle(WqCustomStyle::instance()->getAppWelcomeWords());
}
