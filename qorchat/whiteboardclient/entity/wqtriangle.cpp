/*
 * Runs from the lower left corner to the lower right, then to the middle of the upper edge.
 */
#include "whiteboardclient/entity/wqtriangle.h"

WqTriangle::WqTriangle()
    : WqRectangle(FigureType::Triangle)
{
}

QPainterPath WqTriangle::outline() const
{
    QPainterPath path(rect().bottomLeft());
    path.lineTo(rect().bottomRight());
    path.lineTo(rect().center().x(), 0);
    path.closeSubpath();
    return path;
}
