#pragma once

#include <QObject>

/// Tells the hub of every click inside the client, when the left button is released. Installed on the application.
class MyCocoaEventFilter : public QObject
{
    Q_OBJECT

public:
    explicit MyCocoaEventFilter(QObject* parent = nullptr);
    bool eventFilter(QObject* watched, QEvent* event) override;
};
