#include "ui/MainUI/chatsessionwidget.h"

ChatSessionWidget::ChatSessionWidget(QWidget* parent)
    : EmptyList(":/Icon/QrcFile/Icon/empty_chats.svg", tr("Messages"), tr("Your chats will appear here."), parent)
{
}
