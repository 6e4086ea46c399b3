/*
 * Builds an arrow as a path relative to its start point, which origin() returns, so the shaft
 * begins at (0, 0) and the tip is the end minus the start. The item and drawCustomLine() share
 * headAt(); DrawCustomLine() sets its own small head along the x axis and lets the painter rotate
 * it.
 */
#include "whiteboardclient/entity/wqarrowsoild.h"

#include <QPainter>

#include <cmath>

namespace {

constexpr int HEAD_LENGTH = 20;
constexpr qreal HEAD_ANGLE = 0.3; ///< To either side, in radians.

/// The tip, both corners, and the tip again.
QPolygonF headAt(const QPointF& tip, const QPointF& direction)
{
    // Steps back from the tip, against the turned direction. For a tip at (100, 0) pointing right,
    // the corners are near (80.9, 5.9) and (80.9, -5.9).
    const auto corner = [&](qreal turn) {
        const qreal angle = std::atan2(direction.y(), direction.x()) + turn;
        return tip - HEAD_LENGTH * QPointF(std::cos(angle), std::sin(angle));
    };
    return QVector<QPointF>{tip, corner(-HEAD_ANGLE), corner(HEAD_ANGLE), tip};
}

void beginCustomLine(QPainter& painter)
{
    painter.resetTransform();
    painter.setPen(QPen(Qt::black, 2));
}

} // namespace

WqArrowSoild::WqArrowSoild()
    : Shapes(FigureType::ArrowSoild)
{
}

bool WqArrowSoild::isValid() const
{
    // The larger side of the frame counts, cut to a whole number: 20.9 becomes 20 and isn't
    // enough, 21 is.
    return static_cast<int>(qMax(frame().width(), frame().height())) > HEAD_LENGTH;
}

QPainterPath WqArrowSoild::outline() const
{
    const QPointF tip = m_end - m_start;
    QPainterPath path;
    path.lineTo(tip);
    if (isValid()) {
        path.addPolygon(headAt(tip, tip));
    }
    return path;
}

QPen WqArrowSoild::pen() const
{
    return {m_strokeColor, m_strokeWidth, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin};
}

void WqArrowSoild::setLineItem(const QPointF& from, const QPointF& to)
{
    setStartPoit(from);
    setEndPoint(to);
}

void WqArrowSoild::drawCustomLine(QPainter* painter, const QPoint& from, const QPoint& to)
{
    beginCustomLine(*painter);
    // Equal points have no direction, and atan2(0, 0) would give a head that points right.
    if (!from.isNull() && !to.isNull() && from != to) {
        painter->drawLine(from, to);
        painter->drawPolyline(headAt(to, to - from));
    }
}

void WqArrowSoild::DrawCustomLine(QPainter& painter, double angle, double length, const QString& label,
                                  const QColor& colour)
{
    beginCustomLine(painter);
    // Moved before it is rotated, so the arrow turns about (300, 300).
    painter.translate(300, 300);
    painter.rotate(angle);
    const int end = static_cast<int>(length);
    painter.drawLine(0, 0, end, 0);
    painter.drawPolyline(QPolygon(QVector<QPoint>{{end - 10, -5}, {end, 0}, {end - 10, 5}}));
    QFont font = painter.font();
    font.setPointSize(10);
    font.setWeight(QFont::Bold);
    painter.setFont(font);
    painter.setPen(colour);
    painter.drawText(end - 20, -10, label);
}
