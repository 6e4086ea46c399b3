#pragma once

#include <QPoint>
#include <QRect>

/// On which edges of a window's frame a point lies.
class CursorPosCalculator
{
public:
    void reset();
    void recalculate(const QPoint& globalPoint, const QRect& frameRect);

    bool onEdges = false;
    bool onLeftEdge = false;
    bool onRightEdge = false;
    bool onTopEdge = false;
    bool onBottomEdge = false;
    bool onTopLeftEdge = false;
    bool onBottomLeftEdge = false;
    bool onTopRightEdge = false;
    bool onBottomRightEdge = false;
    /// The strip by which the window is dragged.
    int titleHeight = 30;

    /// How wide the edges are, for all windows.
    static int m_nBorderWidth;
};
