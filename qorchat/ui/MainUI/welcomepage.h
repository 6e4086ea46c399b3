#pragma once

#include "ui/MainUI/emptystate.h"

/// The brand's welcome, while nothing is chosen.
class WelcomePage : public EmptyState
{
    Q_OBJECT

public:
    explicit WelcomePage(QWidget* parent = nullptr);

    /// A sentence in which a button's picture stands for a word.
    void setButtonHint(const QString& before, const QString& picture, const QString& after);

private slots:
    void slot_onOEMInfoChange();
};
