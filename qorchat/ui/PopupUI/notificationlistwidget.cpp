/*
 * Sets up a bare page, 318 by 494 at first, whose content is one NotificationListView.
 */
#include "ui/PopupUI/notificationlistwidget.h"

#include "ui/CommonUI/form.h"
#include "ui/PopupUI/notificationlistview.h"

NotificationListWidget::NotificationListWidget(QWidget* parent)
    : QWidget(parent)
{
    setObjectName("NotificationListWidget");
    setWindowTitle("Form");
    resize(318, 494);
    Form::fill(this, {Form::named<NotificationListView>("widget")}, 0);
}
