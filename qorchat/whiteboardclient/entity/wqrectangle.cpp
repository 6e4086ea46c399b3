/*
 * Outlines the frame as a rectangle at the item's own origin.
 */
#include "whiteboardclient/entity/wqrectangle.h"

namespace {

constexpr float NO_OUTLINE = 0.1F; ///< Up to this stroke width.

} // namespace

WqRectangle::WqRectangle(const QString& type)
    : Shapes(type)
{
}

QPainterPath WqRectangle::outline() const
{
    QPainterPath path;
    path.addRect(rect());
    return path;
}

QPen WqRectangle::pen() const
{
    // NoPen is needed, since a QPen of width 0 still draws a line of one pixel.
    return m_strokeWidth > NO_OUTLINE ? Shapes::pen() : QPen(Qt::NoPen);
}

QBrush WqRectangle::brush() const
{
    return m_fillColor.alpha() == 0 ? QBrush() : QBrush(m_fillColor);
}
