#pragma once

#include "whiteboardclient/entity/shapes.h"

/// A line with a filled head at its end.
class WqArrowSoild : public Shapes
{
public:
    WqArrowSoild();

    /// It must be longer than its head.
    bool isValid() const override;

    // Not used by the client itself.
    void setLineItem(const QPointF& from, const QPointF& to);
    /// A black arrow with an open head, in the coordinates of the painter's device.
    static void drawCustomLine(QPainter* painter, const QPoint& from, const QPoint& to);
    /// Starts at (300, 300). The angle is in degrees, and the colour is the label's.
    static void DrawCustomLine(QPainter& painter, double angle, double length, const QString& label,
                               const QColor& colour);

protected:
    QPointF origin() const override { return m_start; }
    QPainterPath outline() const override;
    QPen pen() const override;
    QBrush brush() const override { return m_strokeColor; }
};
