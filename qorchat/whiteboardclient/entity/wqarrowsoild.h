#pragma once

#include "whiteboardclient/entity/shapes.h"

/// A line with a filled head at its end.
class WqArrowSoild : public Shapes
{
public:
    WqArrowSoild();

    /// It must be longer than its head.
    bool isValid() const override;
    QPainterPath shape() const override { return QGraphicsItem::shape(); }

protected:
    QPointF origin() const override { return m_start; }
    QPainterPath outline() const override;
    QPen pen() const override;
    QBrush brush() const override { return m_strokeColor; }
};
