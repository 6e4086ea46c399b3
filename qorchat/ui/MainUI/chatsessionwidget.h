#pragma once

#include "ui/MainUI/emptylist.h"

/// The side list of the chats.
class ChatSessionWidget : public EmptyList
{
    Q_OBJECT

public:
    explicit ChatSessionWidget(QWidget* parent = nullptr);
};
