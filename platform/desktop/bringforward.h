#pragma once

class QWidget;

/// Shows the window in front of all others, whether it was hidden, minimised or covered, and the keys go to it.
void bringForward(QWidget* window);

/// Whether the desktop sends the keys there. Qt may take no window for the active one after a busy sign has closed.
bool hasKeys(const QWidget* window);
