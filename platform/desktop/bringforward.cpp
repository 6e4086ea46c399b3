#include "bringforward.h"

#include <QWidget>
#include <QX11Info>
#include <X11/Xlib.h>

void bringForward(QWidget* window)
{
    if (QX11Info::isPlatformX11()) {
        // The user may have clicked elsewhere last: in the tray, or on a link. The desktop would take the request for
        // an old one, and leave the keys where they are.
        QX11Info::setAppTime(QX11Info::getTimestamp());
    }
    window->setWindowState(window->windowState() & ~Qt::WindowMinimized);
    window->show();
    window->raise();
    window->activateWindow();
}

bool hasKeys(const QWidget* window)
{
    if (!QX11Info::isPlatformX11()) {
        return window->isActiveWindow();
    }
    Window focused = 0;
    int successor = 0;
    XGetInputFocus(QX11Info::display(), &focused, &successor);
    return window->internalWinId() == focused;
}
