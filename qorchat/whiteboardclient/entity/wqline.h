/*
 * A straight line, valid as soon as its two ends differ.
 */
#pragma once

#include "whiteboardclient/entity/shapes.h"

class WqLine : public Shapes
{
public:
    WqLine();

    bool isValid() const override { return m_start != m_end; }

protected:
    QPainterPath outline() const override;
};
