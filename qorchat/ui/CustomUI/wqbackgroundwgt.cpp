#include "ui/CustomUI/wqbackgroundwgt.h"

#include "ui/CustomUI/wqcustomstyle.h"

#include <QPainter>

WqBackgroundWgt::WqBackgroundWgt(QWidget* parent)
    : QWidget(parent)
{
}

void WqBackgroundWgt::paintEvent(QPaintEvent*)
{
    const ColorStyle colours = WqCustomStyle::instance()->getColorStyle();
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(
        WqCustomStyle::rgbaToColor(m_backgroundStyle == 1 ? colours.palette_AlternateBase : colours.palette_Base));
    painter.drawRoundedRect(rect(), m_radius, m_radius);
}
