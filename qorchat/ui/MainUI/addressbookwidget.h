#pragma once

#include "ui/MainUI/emptystate.h"

/// The side list of the contacts.
class AddressBookWidget : public EmptyState
{
    Q_OBJECT

public:
    explicit AddressBookWidget(QWidget* parent = nullptr);
};
