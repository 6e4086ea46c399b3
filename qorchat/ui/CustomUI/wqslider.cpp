/*
 * Sets the value from the mouse position when the left button is pressed, dragged or released, and
 * then hands the event on to QSlider. A disabled slider keeps its value.
 */
#include "ui/CustomUI/wqslider.h"

#include <QMouseEvent>

WqSlider::WqSlider(QWidget* parent)
    : QSlider(parent)
{
    setFocusPolicy(Qt::NoFocus);
}

// With a range of 0 to 100 and a width of 200, x = 50 gives 25. A vertical slider counts down from
// the maximum, since y grows downwards. setValue limits positions outside the widget to the range.
void WqSlider::setValueFrom(const QMouseEvent* event)
{
    const double range = maximum() - minimum();
    const double value = orientation() == Qt::Horizontal ? minimum() + event->x() * range / width()
                                                         : maximum() - event->y() * range / height();
    setValue(static_cast<int>(value));
}

void WqSlider::mousePressEvent(QMouseEvent* event)
{
    if (event->button() == Qt::LeftButton && isEnabled()) {
        setValueFrom(event);
    }
    QSlider::mousePressEvent(event);
}

void WqSlider::mouseReleaseEvent(QMouseEvent* event)
{
    if (event->button() == Qt::LeftButton && isEnabled()) {
        setValueFrom(event);
    }
    QSlider::mouseReleaseEvent(event);
}

void WqSlider::mouseMoveEvent(QMouseEvent* event)
{
    if (event->buttons().testFlag(Qt::LeftButton) && isEnabled()) {
        setValueFrom(event);
    }
    QSlider::mouseMoveEvent(event);
}
