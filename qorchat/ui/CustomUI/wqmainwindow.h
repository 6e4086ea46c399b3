#pragma once

#include <QMainWindow>

/// A main window without a frame.
class WqMainWindow : public QMainWindow
{
    Q_OBJECT

public:
    explicit WqMainWindow(QWidget* parent = nullptr);
};
