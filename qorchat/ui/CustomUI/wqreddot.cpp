/*
 * Paints a filled circle inside a fixed square, then lets the label draw over it.
 */
#include "ui/CustomUI/wqreddot.h"

#include <QPainter>

WqRedDot::WqRedDot(QWidget* parent)
    : QLabel(parent)
{
    setFixedSize(10, 10);
}

void WqRedDot::paintEvent(QPaintEvent* event)
{
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor(COLOR));
    painter.drawEllipse(1, 1, 8, 8);
    // Two painters can't be active on one widget, and the label opens its own next.
    painter.end();
    QLabel::paintEvent(event);
}
