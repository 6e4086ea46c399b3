#pragma once

#include "ui/MainUI/emptylist.h"

/// The side list of the contacts.
class AddressBookWidget : public EmptyList
{
    Q_OBJECT

public:
    explicit AddressBookWidget(QWidget* parent = nullptr);
};
