#pragma once

#include <QSize>

class QWidget;

/// What a window can fill of the screen with the mouse, inside the frame that the desktop gives it.
QSize screenRoom();

/// Fixes the window at its size, or at the screen's. What then finds no room in it scrolls.
void fixWithinScreen(QWidget* window);
