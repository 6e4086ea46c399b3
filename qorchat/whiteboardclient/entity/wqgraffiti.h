#pragma once

#include "whiteboardclient/entity/shapes.h"

/// A free-hand stroke. It ends where it would become too long to be painted quickly.
class WqGraffiti : public Shapes
{
public:
    WqGraffiti();

    void setStartPoit(const QPointF& point) override;
    /// Extends the stroke.
    void setEndPoint(const QPointF& point) override;
    /// Becomes this stroke, which is made of straight pieces.
    void setPath(const QPainterPath& path);
    bool isValid() const override { return m_points.size() > 1; }

protected:
    QPointF origin() const override { return m_points.boundingRect().topLeft(); }
    QPainterPath outline() const override;
    QPen pen() const override;
    QPolygonF points() const override { return m_points; }
    void setPoints(const QJsonArray& numbers) override;

private:
    void extend(const QPointF& point);

    QPolygonF m_points;
    qreal m_length = 0;
};
