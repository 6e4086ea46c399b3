#pragma once

#include "ui/MainUI/emptystate.h"

/// The side list of the chats.
class ChatSessionWidget : public EmptyState
{
    Q_OBJECT

public:
    explicit ChatSessionWidget(QWidget* parent = nullptr);
};
