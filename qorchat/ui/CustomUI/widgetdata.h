#pragma once

#include "ui/CustomUI/cursorposcalculator.h"

#include <memory>
#include <QRubberBand>
#include <unordered_map>

class QHoverEvent;
class QMouseEvent;
class WidgetData;

/// What MoveAndResizeImp shares with the records of its windows.
struct MoveAndResizeImpPrivate
{
    std::unordered_map<QObject*, std::unique_ptr<WidgetData>> windows;
    bool widgetMovable = true;
    bool widgetResizable = true;
    bool rubberBandOnResize = false;
    bool rubberBandOnMove = false;
};

/// One window that the mouse can move and resize, from its registration to its end.
class WidgetData
{
public:
    WidgetData(const MoveAndResizeImpPrivate* owner, QWidget* window);
    ~WidgetData();

    QWidget* widget() const { return m_window; }
    void handleWidgetEvent(QEvent* event);
    void updateRubberBandStatus();

    /// Gives the window back as it was.
    void restoreWindow();

    // Not used by the client itself.
    int titleHeight() const { return m_movePos.titleHeight; }
    void setTitleHeight(int height) { m_movePos.titleHeight = height; }

private:
    void updateCursorShape(const QPoint& globalPos);
    void resizeWidget(const QPoint& globalPos);
    void moveWidget(const QPoint& globalPos);
    void handleMousePressEvent(const QMouseEvent* event);
    void handleMouseReleaseEvent(const QMouseEvent* event);
    void handleMouseMoveEvent(const QMouseEvent* event);
    void handleLeaveEvent();
    void handleHoverMoveEvent(const QHoverEvent* event);

    CursorPosCalculator m_movePos;
    const MoveAndResizeImpPrivate* m_owner;
    std::unique_ptr<QRubberBand> m_rubberBand;
    QWidget* m_window;
    QPoint m_dragOffset;
    CursorPosCalculator m_pressedPos;
    bool m_leftPressed = false;
    bool m_cursorChanged = false;
    bool m_titlePressed = false;
    Qt::WindowFlags m_savedFlags;
};
