#pragma once

#include "ui/MainUI/emptystate.h"

/// The brand's welcome, where nothing is chosen yet.
class WelcomePage : public EmptyState
{
    Q_OBJECT

public:
    explicit WelcomePage(QWidget* parent = nullptr);

private slots:
    void slot_onOEMInfoChange();
};
