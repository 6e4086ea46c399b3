#pragma once

#include <QMainWindow>

/// A main window without a frame. Nothing in the client uses it.
class WqMainWindow : public QMainWindow
{
    Q_OBJECT

public:
    explicit WqMainWindow(QWidget* parent = nullptr);
};
