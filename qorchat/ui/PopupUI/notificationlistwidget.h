#pragma once

#include <QWidget>

/// A page that a NotificationListView fills.
class NotificationListWidget : public QWidget
{
    Q_OBJECT

public:
    explicit NotificationListWidget(QWidget* parent = nullptr);
};
