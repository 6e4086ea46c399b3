#pragma once

#include "ui/MainUI/welcomepage.h"

/// The page of the person or group that is chosen in the contacts.
class PageAddressBook : public WelcomePage
{
    Q_OBJECT

public:
    using WelcomePage::WelcomePage;
};
