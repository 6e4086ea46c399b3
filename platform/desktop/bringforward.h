#pragma once

class QWidget;

/// Shows the window in front of all others, whether it was hidden, minimised or covered, and the keys go to it.
void bringForward(QWidget* window);
