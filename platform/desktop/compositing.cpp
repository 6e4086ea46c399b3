/*
 * Asks for a compositing manager on X11, elsewhere assumes one.
 */
#include "compositing.h"

#include <QX11Info>

bool isDesktopCompositing()
{
    return !QX11Info::isPlatformX11() || QX11Info::isCompositingManagerRunning();
}
