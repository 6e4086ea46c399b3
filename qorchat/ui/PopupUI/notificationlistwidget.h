#pragma once

#include <QWidget>

/// A page that a NotificationListView fills. Nothing in the client opens it.
class NotificationListWidget : public QWidget
{
    Q_OBJECT

public:
    explicit NotificationListWidget(QWidget* parent = nullptr);
};
