/*
 * Builds an arrow's outline from two points, with a helper that finds the ends of a line across
 * its direction.
 */
#include "whiteboardclient/entity/wqarrow.h"

#include <cmath>

namespace {

constexpr qreal HEAD_SIZE = 16;
constexpr QPointF FIRST_REACH(100, 100);

} // namespace

QLineF getVerticalLine(const QPointF& p1, const QPointF& p2, double a, double b)
{
    // Equal points give no direction and would divide by zero, so upwards is assumed.
    const QPointF along = p1 == p2 ? QPointF(0, -1) : (p2 - p1) / QLineF(p1, p2).length();
    QPointF across(-along.y(), along.x());
    if (across.x() < 0 || (qFuzzyIsNull(across.x()) && across.y() < 0)) {
        across = -across;
    }
    const QPointF middle = p1 + a * along;
    return {middle - b / 2 * across, middle + b / 2 * across};
}

QLineF getEllipseAndLineNodes(double k, double m, double c, double d, double r)
{
    const double square = 1 + k * k;
    // Follows from putting y = kx + m into the circle's equation. With k, m, c and d at 0 and r =
    // 5 the points are (-5, 0) and (5, 0).
    const double middle = -(c + k * (m + d)) / square;
    const double half = std::sqrt(middle * middle - (c * c + (m + d) * (m + d) - r * r) / square);
    const auto onLine = [k, m](double x) { return QPointF(x, k * x + m); };
    return {onLine(middle - half), onLine(middle + half)};
}

WqArrow::WqArrow()
    : Shapes(FigureType::Arrow)
{
}

void WqArrow::setStartPoit(const QPointF& point)
{
    m_start = point;
    setEndPoint(point + FIRST_REACH);
}

void WqArrow::serialize(QJsonObject& record) const
{
    Shapes::serialize(record);
    record.insert("type", "arrow");
}

QPainterPath WqArrow::outline() const
{
    QPainterPath path;
    const QPointF tip = m_end - m_start;
    if (!tip.isNull()) {
        // The height of a head with three equal sides of 16, about 13.9. For a tip at (100, 0) its
        // base runs from (86.1, -8) to (86.1, 8), and the shaft is 8 wide there.
        const qreal height = HEAD_SIZE * std::sqrt(3.0) / 2;
        const QLineF shaft = getVerticalLine(tip, {}, height, HEAD_SIZE / 2);
        const QLineF head = getVerticalLine(tip, {}, height, HEAD_SIZE);
        path.addPolygon(QVector<QPointF>{{}, shaft.p1(), head.p1(), tip, head.p2(), shaft.p2(), {}});
    }
    return path;
}
