/*
 * Outlines the widget in a mid grey at about a quarter of full opacity (63 of 255).
 */
#include "ui/CustomUI/wqshadowline.h"

#include <QPainter>

WqShadowLine::WqShadowLine(QWidget* parent)
    : QWidget(parent)
{
}

void WqShadowLine::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QColor(128, 128, 128, 63));
    painter.drawRect(0, 0, width(), height());
}
