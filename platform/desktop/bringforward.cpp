#include "bringforward.h"

#include <memory>
#include <QDeadlineTimer>
#include <QWidget>
#include <QWindow>
#include <QX11Info>
#include <X11/Xatom.h>
#include <X11/Xlib.h>

namespace {

constexpr int MOMENT_MS = 2500; ///< The reason for a meeting's end may come two seconds after it.
QDeadlineTimer remembered(0);

/// Whichever program's, as the desktop tells.
Window activeWindow(Display* display)
{
    Atom type = None;
    int format = 0;
    unsigned long count = 0;
    unsigned long rest = 0;
    unsigned char* data = nullptr;
    XGetWindowProperty(display, DefaultRootWindow(display), XInternAtom(display, "_NET_ACTIVE_WINDOW", False), 0, 1,
                       False, XA_WINDOW, &type, &format, &count, &rest, &data);
    const std::unique_ptr<unsigned char, decltype(&XFree)> owned(data, &XFree);
    return count == 1 ? *reinterpret_cast<const Window*>(data) : None;
}

} // namespace

void bringForward(QWidget* window, bool takesKeys)
{
    if (!takesKeys && window->isVisible() && !window->isMinimized()) {
        window->raise();
        return;
    }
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

void keepOutOfTaskbar(QWidget* window)
{
    if (QX11Info::isPlatformX11()) {
        Display* const display = QX11Info::display();
        const Atom state = XInternAtom(display, "_NET_WM_STATE", False);
        const Atom skip = XInternAtom(display, "_NET_WM_STATE_SKIP_TASKBAR", False);
        XChangeProperty(display, window->winId(), state, XA_ATOM, 32, PropModeAppend,
                        reinterpret_cast<const unsigned char*>(&skip), 1);
        // Qt offers to take the keys all the same, and some desktops then send them there when another window closes.
        // GNOME doesn't, but without the offer a click on this one would take them away for good.
        if (XInternAtom(display, "_MUTTER_SENTINEL", True) == None) {
            Atom close = XInternAtom(display, "WM_DELETE_WINDOW", False);
            XSetWMProtocols(display, window->winId(), &close, 1);
        }
    }
}

bool hasKeys(const QWidget* window)
{
    if (!QX11Info::isPlatformX11()) {
        return window->isActiveWindow();
    }
    Window focused = 0;
    int successor = 0;
    XGetInputFocus(QX11Info::display(), &focused, &successor);
    return focused && window->internalWinId() == focused; // Some desktops name none beside a window of Wayland's.
}

bool areKeysBeside(const QWindow* fullScreen)
{
    if (!QX11Info::isPlatformX11()) {
        return false;
    }
    Display* const display = QX11Info::display();
    const Window active = activeWindow(display);
    XWindowAttributes theirs{};
    XWindowAttributes ours{};
    int x = 0;
    int y = 0;
    Window child = None;
    return active != None && XGetWindowAttributes(display, active, &theirs) &&
           XGetWindowAttributes(display, fullScreen->winId(), &ours) &&
           XTranslateCoordinates(display, active, fullScreen->winId(), theirs.width / 2, theirs.height / 2, &x, &y,
                                 &child) &&
           !QRect(0, 0, ours.width, ours.height).contains(x, y);
}

void rememberKeys()
{
    remembered.setRemainingTime(MOMENT_MS);
}

bool areKeysRemembered()
{
    return !remembered.hasExpired();
}
