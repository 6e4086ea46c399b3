/*
 * Paints the letters PMI on a filled box of fixed size.
 */
#include "ui/CustomUI/wqpmilabel.h"

#include "ui/CustomUI/wqcustomstyle.h"

#include <QPainter>

WqPmiLabel::WqPmiLabel(QWidget* parent)
    : QLabel(parent)
{
    setFixedSize(21, 12);
}

void WqPmiLabel::paintEvent(QPaintEvent* event)
{
    QPainter painter(this);
    painter.fillRect(rect(), skinColor(&ColorStyle::palette_Link));
    painter.setPen(skinColor(&ColorStyle::palette_Base));
    painter.setFont(WqCustomStyle::getFont(FontSize9));
    painter.drawText(rect(), Qt::AlignCenter, "PMI");
    // QLabel opens a painter of its own on this widget, and two may not be active at once.
    painter.end();
    QLabel::paintEvent(event);
}
