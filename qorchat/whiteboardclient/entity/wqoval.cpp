/*
 * Fits an ellipse into the rectangle that the base class provides.
 */
#include "whiteboardclient/entity/wqoval.h"

WqOval::WqOval()
    : WqRectangle(FigureType::Oval)
{
}

QPainterPath WqOval::outline() const
{
    QPainterPath path;
    path.addEllipse(rect());
    return path;
}
