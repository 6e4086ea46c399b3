#pragma once

#include "ui/MainUI/emptystate.h"

/// The side list of the conferences.
class ConferenceListWidget : public EmptyState
{
    Q_OBJECT

public:
    explicit ConferenceListWidget(QWidget* parent = nullptr);
};
