#pragma once

#include "whiteboardclient/entity/shapes.h"

/// A rectangle, and the base of what is drawn into one.
class WqRectangle : public Shapes
{
public:
    explicit WqRectangle(const QString& type = FigureType::Rectangle);

    bool isValid() const override { return frame().width() >= 1 && frame().height() >= 1; }

protected:
    QPainterPath outline() const override;
    QPen pen() const override;
    QBrush brush() const override;

    /// The frame as the item sees it.
    QRectF rect() const { return {QPointF(), frame().size()}; }
};
