/*
 * Tests a point against strips along a frame's four sides and derives the corners from them.
 */
#include "ui/CustomUI/cursorposcalculator.h"

int CursorPosCalculator::m_nBorderWidth = 5;

void CursorPosCalculator::reset()
{
    // The assignment puts every member back to its default, including titleHeight, so a height set
    // by the owner is carried across.
    const int height = titleHeight;
    *this = {};
    titleHeight = height;
}

void CursorPosCalculator::recalculate(const QPoint& globalPoint, const QRect& frameRect)
{
    // Both ends count. With a border of 5, a frame at x 100 and 400 wide has its left strip at 100
    // to 105 and its right one at 495 to 500.
    const auto near = [](int value, int from) { return from <= value && value <= from + m_nBorderWidth; };
    onLeftEdge = near(globalPoint.x(), frameRect.x());
    onRightEdge = near(globalPoint.x(), frameRect.x() + frameRect.width() - m_nBorderWidth);
    onTopEdge = near(globalPoint.y(), frameRect.y());
    onBottomEdge = near(globalPoint.y(), frameRect.y() + frameRect.height() - m_nBorderWidth);
    onTopLeftEdge = onTopEdge && onLeftEdge;
    onBottomLeftEdge = onBottomEdge && onLeftEdge;
    onTopRightEdge = onTopEdge && onRightEdge;
    onBottomRightEdge = onBottomEdge && onRightEdge;
    onEdges = onLeftEdge || onRightEdge || onTopEdge || onBottomEdge;
}
