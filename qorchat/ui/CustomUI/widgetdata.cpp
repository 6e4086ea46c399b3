/*
 * Turns the mouse events of one window into moving, resizing and cursor changes. Two calculators
 * hold the pointer's place against the frame: m_movePos follows the pointer and chooses the
 * cursor, while m_pressedPos is fixed at the press and decides what the drag does until the
 * release. A drag acts on the window itself or, if the owner's options say so, on a rubber band
 * whose geometry the window takes at the release. The options are read from the owner at each
 * event, but the band is made or dropped only in updateRubberBandStatus(), which must therefore
 * run after a change to them.
 */
#include "ui/CustomUI/widgetdata.h"

#include <algorithm>
#include <QHoverEvent>
#include <QMouseEvent>

WidgetData::WidgetData(const MoveAndResizeImpPrivate* owner, QWidget* window)
    : m_owner(owner)
    , m_window(window)
    , m_savedFlags(window->windowFlags())
{
    // Without tracking, moves would be reported only while a button is held, and the cursor
    // couldn't change over an edge.
    window->setMouseTracking(true);
    window->setAttribute(Qt::WA_Hover, true);
    updateRubberBandStatus();
}

WidgetData::~WidgetData() = default;

void WidgetData::restoreWindow()
{
    m_window->setMouseTracking(false);
    // Changing the flags of a shown window makes Qt hide it, so it may have to be shown again.
    m_window->setWindowFlags(m_savedFlags);
    m_window->setAttribute(Qt::WA_Hover, false);
}

// Keeps the rule that a band exists whenever either option is on. The press, move and resize code
// uses the band on the strength of the option alone, without a test for null.
void WidgetData::updateRubberBandStatus()
{
    if (!m_owner->rubberBandOnMove && !m_owner->rubberBandOnResize) {
        m_rubberBand.reset();
    } else if (!m_rubberBand) {
        m_rubberBand = std::make_unique<QRubberBand>(QRubberBand::Rectangle);
    }
}

void WidgetData::handleWidgetEvent(QEvent* event)
{
    switch (event->type()) {
    case QEvent::MouseButtonPress:
        handleMousePressEvent(static_cast<QMouseEvent*>(event));
        break;
    case QEvent::MouseButtonRelease:
        handleMouseReleaseEvent(static_cast<QMouseEvent*>(event));
        break;
    case QEvent::MouseMove:
        handleMouseMoveEvent(static_cast<QMouseEvent*>(event));
        break;
    case QEvent::Leave:
        handleLeaveEvent();
        break;
    case QEvent::HoverMove:
        handleHoverMoveEvent(static_cast<QHoverEvent*>(event));
        break;
    default:
        break;
    }
}

void WidgetData::handleMousePressEvent(const QMouseEvent* event)
{
    const bool fillsScreen = m_window->isFullScreen() || m_window->isMaximized();
    if (event->button() != Qt::LeftButton || (fillsScreen && !m_owner->widgetMovable)) {
        return;
    }
    m_leftPressed = true;
    // The title height is kept in m_movePos, where setTitleHeight() puts it, not in m_pressedPos.
    // With a height of 30, rows 0 to 29 of the window count as the title.
    m_titlePressed = event->localPos().toPoint().y() < m_movePos.titleHeight;

    const QRect frame = m_window->frameGeometry();
    m_pressedPos.recalculate(event->globalPos(), frame);
    // Where the window was grabbed. Pressed at (130, 210) with the frame at (100, 200), the offset
    // is (30, 10); a move to (180, 260) then puts the window at (150, 250).
    m_dragOffset = event->globalPos() - frame.topLeft();

    // An edge starts a resize and any other place a move, and each has its own option for the
    // band.
    if (m_pressedPos.onEdges ? m_owner->rubberBandOnResize : m_owner->rubberBandOnMove) {
        m_rubberBand->setGeometry(frame);
        m_rubberBand->show();
    }
}

void WidgetData::handleMouseReleaseEvent(const QMouseEvent* event)
{
    if (event->button() != Qt::LeftButton) {
        return;
    }
    m_leftPressed = m_titlePressed = false;
    m_pressedPos.reset();
    // The band is visible only if the press has shown it; without one the window already has its
    // final geometry.
    if (m_rubberBand && m_rubberBand->isVisible()) {
        m_rubberBand->hide();
        m_window->setGeometry(m_rubberBand->geometry());
    }
}

void WidgetData::handleMouseMoveEvent(const QMouseEvent* event)
{
    if (!m_leftPressed) {
        if (m_owner->widgetResizable) {
            updateCursorShape(event->globalPos());
        }
    } else if (m_owner->widgetResizable && m_pressedPos.onEdges) {
        resizeWidget(event->globalPos());
    } else if (m_owner->widgetMovable && m_titlePressed) {
        moveWidget(event->globalPos());
    }
}

void WidgetData::handleLeaveEvent()
{
    // During a drag the pointer may run ahead of the window and leave it; the cursor has to stay
    // as it is until the drag ends.
    if (!m_leftPressed) {
        m_window->unsetCursor();
    }
}

void WidgetData::handleHoverMoveEvent(const QHoverEvent* event)
{
    if (m_owner->widgetResizable) {
        // Hover positions are relative to the window, while the edges are worked out from the
        // frame in screen coordinates.
        updateCursorShape(m_window->mapToGlobal(event->pos()));
    }
}

void WidgetData::updateCursorShape(const QPoint& globalPos)
{
    if (m_window->isFullScreen() || m_window->isMaximized()) {
        if (m_cursorChanged) {
            m_window->unsetCursor();
        }
        return;
    }
    m_movePos.recalculate(globalPos, m_window->frameGeometry());
    if (!m_movePos.onEdges) {
        // Takes back only a cursor that was set here, so that one from elsewhere isn't dropped at
        // each move of the mouse.
        if (m_cursorChanged) {
            m_window->unsetCursor();
            m_cursorChanged = false;
        }
        return;
    }
    Qt::CursorShape shape = Qt::SizeVerCursor;
    // The corners are asked before the sides, so a place that counts as both gets the diagonal
    // arrow. What is left at the end is the top or bottom edge, for which the vertical arrow is
    // already set.
    if (m_movePos.onTopLeftEdge || m_movePos.onBottomRightEdge) {
        shape = Qt::SizeFDiagCursor;
    } else if (m_movePos.onTopRightEdge || m_movePos.onBottomLeftEdge) {
        shape = Qt::SizeBDiagCursor;
    } else if (m_movePos.onLeftEdge || m_movePos.onRightEdge) {
        shape = Qt::SizeHorCursor;
    }
    m_window->setCursor(shape);
    m_cursorChanged = true;
}

void WidgetData::moveWidget(const QPoint& globalPos)
{
    QWidget* moved = m_owner->rubberBandOnMove ? m_rubberBand.get() : m_window;
    moved->move(globalPos - m_dragOffset);
}

void WidgetData::resizeWidget(const QPoint& globalPos)
{
    QWidget* resized = m_owner->rubberBandOnResize ? m_rubberBand.get() : m_window;
    const QRect before = resized->frameGeometry();
    // Which sides follow the pointer. The first edge that matches decides, so that a tiny window isn't pulled apart.
    const struct
    {
        bool pressed;
        bool left, right, top, bottom;
    } sides[] = {
        {m_pressedPos.onTopLeftEdge, true, false, true, false},
        {m_pressedPos.onBottomLeftEdge, true, false, false, true},
        {m_pressedPos.onTopRightEdge, false, true, true, false},
        {m_pressedPos.onBottomRightEdge, false, true, false, true},
        {m_pressedPos.onLeftEdge, true, false, false, false},
        {m_pressedPos.onRightEdge, false, true, false, false},
        {m_pressedPos.onTopEdge, false, false, true, false},
        {true, false, false, false, true},
    };
    // The last row is always true, so the search can't fail and its result can be dereferenced; it
    // stands for the bottom edge.
    const auto& moved =
        *std::find_if(std::begin(sides), std::end(sides), [](const auto& side) { return side.pressed; });

    // Sides that don't follow the pointer keep their place. With left 100 and right 499, the left
    // edge dragged to 150 leaves a width of 350, since QRect counts both ends.
    const QRect after(
        QPoint(moved.left ? globalPos.x() : before.left(), moved.top ? globalPos.y() : before.top()),
        QPoint(moved.right ? globalPos.x() : before.right(), moved.bottom ? globalPos.y() : before.bottom()));
    // The pointer has crossed the opposite side, as with a left edge at 510 and a right one at
    // 499; this step is dropped and the last good size stays.
    if (after.right() < after.left() || after.bottom() < after.top()) {
        return;
    }
    // A side that would make the window too small stays where it was.
    QRect allowed = after;
    // The limit is the window's, even when the band is resized. With a minimum of 300, a left edge
    // at 250 would leave 499 - 250 + 1 = 250, so both sides go back to 100 and 499. Width and
    // height are judged apart: a corner drag can still change the other one.
    if (after.width() < m_window->minimumWidth()) {
        allowed.setLeft(before.left());
        allowed.setRight(before.right());
    }
    if (after.height() < m_window->minimumHeight()) {
        allowed.setTop(before.top());
        allowed.setBottom(before.bottom());
    }
    resized->setGeometry(allowed);
}
