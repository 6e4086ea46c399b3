#pragma once

#include <functional>
#include <QString>

class QObject;

/// Whether the desktop can only show a file of this kind. Opening any other one could run it: launchers, scripts,
/// programs, and whatever else a desktop has a handler for.
bool isOnlyShown(const QString& path);
/// Gives the desktop a path or an address to open. The owner, as long as he lives, hears once whether a program has
/// taken it.
void handToDesktop(const QString& what, QObject* owner, const std::function<void(bool isTaken)>& onEnd);
/// Opens a file that somebody else may have chosen. One that could run is left to the user, who gets its folder; the
/// result is false then. The owner, as long as he lives, hears of it when no program opens the file.
bool openWithDesktop(const QString& path, QObject* owner, const std::function<void()>& onFailure);
