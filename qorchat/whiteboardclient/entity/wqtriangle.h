#pragma once

#include "whiteboardclient/entity/wqrectangle.h"

/// Stands on the lower edge of its rectangle.
class WqTriangle : public WqRectangle
{
public:
    WqTriangle();

protected:
    QPainterPath outline() const override;
};
