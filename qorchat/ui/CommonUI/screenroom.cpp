#include "ui/CommonUI/screenroom.h"

#include <QCursor>
#include <QGuiApplication>
#include <QScreen>
#include <QScrollArea>
#include <QStyle>
#include <QVBoxLayout>

namespace {

const QSize FRAME(16, 48); // with the title; desktops differ

/// Moves all that the window shows into an area that scrolls.
void letScroll(QWidget* window)
{
    QWidget* const focused = window->focusWidget(); // A new parent takes the focus from it.
    auto* content = new QWidget;
    content->setLayout(window->layout()); // That takes the widgets along.
    auto* area = new QScrollArea;
    area->setFrameStyle(QFrame::NoFrame);
    area->setWidgetResizable(true);
    area->setWidget(content);
    auto* column = new QVBoxLayout(window);
    column->setContentsMargins({});
    column->addWidget(area);
    if (focused) {
        focused->setFocus();
    }
}

} // namespace

QSize screenRoom()
{
    const QScreen* screen = QGuiApplication::screenAt(QCursor::pos());
    return (screen ? screen : QGuiApplication::primaryScreen())->availableSize() - FRAME;
}

void fixWithinScreen(QWidget* window)
{
    QSize size = window->size().boundedTo(screenRoom());
    const QSize least = window->layout() ? window->layout()->totalMinimumSize().boundedTo(window->size()) : size;
    if (least.boundedTo(size) != least) {
        letScroll(window);
        const int bar = window->style()->pixelMetric(QStyle::PM_ScrollBarExtent);
        size = (size + QSize(bar, 0)).boundedTo(screenRoom());
    }
    window->setFixedSize(size);
}
