/*
 * An ellipse that takes validity, pen and brush from its base.
 */
#pragma once

#include "whiteboardclient/entity/wqrectangle.h"

class WqOval : public WqRectangle
{
public:
    WqOval();

protected:
    QPainterPath outline() const override;
};
