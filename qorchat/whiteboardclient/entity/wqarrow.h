#pragma once

#include "whiteboardclient/entity/shapes.h"

/// Two points, b apart, across the line from p1 to p2 at the distance a from p1. The left or upper one is first.
QLineF getVerticalLine(const QPointF& p1, const QPointF& p2, double a, double b);
/// Where the line y = kx + m meets the circle of radius r around (-c, -d), the left point first. Without such points
/// the coordinates are not numbers.
QLineF getEllipseAndLineNodes(double k, double m, double c, double d, double r);

/// The outline of a wedge with a head. Its record is written, but no scene rebuilds it.
class WqArrow : public Shapes
{
public:
    WqArrow();

    /// Until the first move the arrow points down and to the right.
    void setStartPoit(const QPointF& point) override;
    void serialize(QJsonObject& record) const override;

protected:
    QPointF origin() const override { return m_start; }
    QPainterPath outline() const override;
};
