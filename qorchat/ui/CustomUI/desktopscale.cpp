#include "ui/CustomUI/desktopscale.h"

#include <QApplication>
#include <QScreen>
#include <QWidget>
#include <QWindow>

namespace {

void resizeWindows()
{
    for (const QWidget* window : QApplication::topLevelWidgets()) {
        if (window->isVisible() && window->windowHandle()) {
            const QSize other = window->size() + QSize(0, 1); // In the same one nothing would be drawn.
            window->windowHandle()->resize(other.boundedTo(window->screen()->availableSize()));
        }
    }
}

void follow(const QScreen* screen)
{
    QObject::connect(screen, &QScreen::logicalDotsPerInchChanged, qApp, &resizeWindows, Qt::QueuedConnection);
}

} // namespace

void followDesktopScale()
{
    for (const QScreen* screen : QGuiApplication::screens()) {
        follow(screen);
    }
    QObject::connect(qApp, &QGuiApplication::screenAdded, qApp, &follow);
}
