#pragma once

#include "dataDef/wqconference.h"
#include "ui/MainUI/welcomepage.h"

/// The page of the conference, room, template or place that is chosen in the conference list.
class PageConference : public WelcomePage
{
    Q_OBJECT

public:
    using WelcomePage::WelcomePage;

    void slot_setConfData(const WqConference&) {}
};
