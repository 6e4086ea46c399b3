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
    const ColorStyle colours = WqCustomStyle::instance()->getColorStyle();
    QPainter painter(this);
    painter.fillRect(rect(), WqCustomStyle::rgbaToColor(colours.palette_Link));
    painter.setPen(WqCustomStyle::rgbaToColor(colours.palette_Base));
    painter.setFont(WqCustomStyle::getFont(FontSize9));
    painter.drawText(rect(), Qt::AlignCenter, "PMI");
    painter.end();
    QLabel::paintEvent(event);
}
