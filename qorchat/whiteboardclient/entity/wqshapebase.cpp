/*
 * Reads places and colours out of a figure's record, and picks the cursor over a figure.
 */
#include "whiteboardclient/entity/wqshapebase.h"

#include "whiteboardclient/wqwhiteboardcontext.h"

#include <cmath>
#include <QIcon>

namespace {

constexpr double FARTHEST = 8000;

} // namespace

QPointF WqShapeBase::withinCanvas(const QPointF& point)
{
    // Limited first, then rounded: 12.5 becomes 13, and -9000.7 becomes -8000.
    const auto limited = [](double value) { return std::round(qBound(-FARTHEST, value, FARTHEST)); };
    return {limited(point.x()), limited(point.y())};
}

QPointF WqShapeBase::positionIn(const JsonReader& record)
{
    return withinCanvas({record.number("posx"), record.number("posy")});
}

QColor WqShapeBase::colorIn(const JsonReader& record, const char* name)
{
    // Read as 64 bits, since an opaque colour, from 0xFF000000 up, exceeds a signed 32-bit
    // integer.
    return QColor::fromRgba(static_cast<QRgb>(record.integer64(name)));
}

QCursor WqShapeBase::cursorOrEraser(Qt::CursorShape shape) const
{
    const bool isErasing = context && context->status() == WBSTATUS_ERASE;
    return isErasing ? QCursor(QIcon(":/img/Whiteboard_eraser.svg").pixmap(20)) : QCursor(shape);
}
