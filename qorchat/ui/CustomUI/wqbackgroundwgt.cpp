/*
 * Fills a rounded rectangle with a skin colour that is looked up at each paint; the setters ask
 * for no repaint, so changes show at the next one.
 */
#include "ui/CustomUI/wqbackgroundwgt.h"

#include "ui/CustomUI/wqcustomstyle.h"

#include <QPainter>

WqBackgroundWgt::WqBackgroundWgt(QWidget* parent)
    : QWidget(parent)
{
}

void WqBackgroundWgt::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(
        skinColor(m_backgroundStyle == 1 ? &ColorStyle::palette_AlternateBase : &ColorStyle::palette_Base));
    painter.drawRoundedRect(rect(), m_radius, m_radius);
}
