#pragma once

#include "ui/MainUI/welcomepage.h"

/// The page of the person or group that is chosen in the contacts.
class PageAddressBook : public WelcomePage
{
    Q_OBJECT

public:
    using WelcomePage::WelcomePage;

    /// 10 is the welcome, 11 the friend requests, 12 a group and 13 a person. Only the welcome is there yet.
    void setCurPage(int) {}
};
