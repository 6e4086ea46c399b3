#include "ui/CustomUI/desktopscale.h"

#include "ui/CommonUI/screenroom.h"

#include <QApplication>
#include <QBackingStore>
#include <QLayout>
#include <QScreen>
#include <QWidget>
#include <QWindow>

namespace {

/// What was as large as the screen is too large for it in a larger scale.
void shrinkToScreen(QWidget* window)
{
    QWidgetList parts = window->findChildren<QWidget*>(QString(), Qt::FindDirectChildrenOnly);
    parts << window;
    for (QWidget* part : parts) {
        part->setMinimumSize(part->minimumSize().boundedTo(screenRoom()));
    }
    if (window->layout()) {
        window->layout()->activate();
    }
    if (!window->isMaximized() && !window->isFullScreen()) {
        const QSize size = window->size().boundedTo(screenRoom());
        const QSize spare = screenRoom() - size;
        const QPoint last = window->screen()->availableGeometry().topLeft() + QPoint(spare.width(), spare.height());
        window->move(qMin(window->x(), last.x()), qMin(window->y(), last.y()));
        window->windowHandle()->resize(size + QSize(0, 1)); // The desktop doesn't hear of the same size.
    }
}

void followScale()
{
    for (QWidget* window : QApplication::topLevelWidgets()) {
        if (QBackingStore* ground = window->backingStore()) { // Also one that waits in the tray.
            shrinkToScreen(window);
            ground->resize(window->size());
            window->update();
        }
    }
}

void follow(const QScreen* screen)
{
    QObject::connect(screen, &QScreen::logicalDotsPerInchChanged, qApp, &followScale, Qt::QueuedConnection);
}

} // namespace

void followDesktopScale()
{
    for (const QScreen* screen : QGuiApplication::screens()) {
        follow(screen);
    }
    QObject::connect(qApp, &QGuiApplication::screenAdded, qApp, &follow);
}
