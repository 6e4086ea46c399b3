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
    const WqCustomStyle* brand = WqCustomStyle::instance();
    const QString name = brand->getAppDisplayName();
    const QString words = brand->getAppWelcomeWords();
    // The tenant's own words stand as they are.
    const bool isOwn = words != QString("Welcome to Use %1!").arg(name);
    setPicture(brand->getAppWelcomePic(), 150);
    setTitle(isOwn ? words : tr("Welcome to %1").arg(name));
}
