#include "ui/MainUI/chatsessionwidget.h"

ChatSessionWidget::ChatSessionWidget(QWidget* parent)
    : EmptyState(parent)
{
    setPicture(":/Icon/QrcFile/Icon/empty_chats.svg", 48);
    setTitle(tr("Messages"));
    setHint(tr("Your chats will appear here."));
}
