/*
 * Takes the system's frame off a main window at its construction.
 */
#include "ui/CustomUI/wqmainwindow.h"

WqMainWindow::WqMainWindow(QWidget* parent)
    : QMainWindow(parent)
{
    setWindowFlags(Qt::FramelessWindowHint);
}
