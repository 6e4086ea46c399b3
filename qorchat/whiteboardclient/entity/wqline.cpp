/*
 * Draws a straight line between both points, relative to the item's origin.
 */
#include "whiteboardclient/entity/wqline.h"

WqLine::WqLine()
    : Shapes(FigureType::Line)
{
}

QPainterPath WqLine::outline() const
{
    QPainterPath path(m_start - origin());
    path.lineTo(m_end - origin());
    return path;
}
