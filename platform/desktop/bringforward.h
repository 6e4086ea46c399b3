#pragma once

class QWidget;
class QWindow;

/// Shows the window in front of all others, whether it was hidden, minimised or covered, and the keys go to it. One
/// that is open, and at most covered, can leave them where they are.
void bringForward(QWidget* window, bool takesKeys = true);

/// Alt+Tab passes by the window, where it would otherwise lead to one that takes no keys. Before it is shown.
void keepOutOfTaskbar(QWidget* window);

/// Whether the desktop sends the keys there. Qt may take no window for the active one after a busy sign has closed.
bool hasKeys(const QWidget* window);
/// Whether they go to a window that this one, which fills a screen, can't cover: on another screen.
bool areKeysBeside(const QWindow* fullScreen);

/// The window in which the user has the keys is about to be closed, by somebody else's doing.
void rememberKeys();
/// Whether that was a moment ago.
bool areKeysRemembered();
