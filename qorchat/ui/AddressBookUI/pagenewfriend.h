#pragma once

#include <QWidget>

/// The page of the friend requests.
class PageNewFriend : public QWidget
{
    Q_OBJECT

public:
    explicit PageNewFriend(QWidget* parent = nullptr);
};
