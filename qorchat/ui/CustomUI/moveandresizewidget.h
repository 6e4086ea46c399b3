#pragma once

#include <QWidget>

#include <memory>

class MoveAndResizeImp;

/// The base of the client's main frames.
class MoveAndResizeWidget : public QWidget
{
    Q_OBJECT

public:
    explicit MoveAndResizeWidget(QWidget* parent = nullptr);
    ~MoveAndResizeWidget() override;

    // Not used by the client itself.
    void setMovableHeight(int height);
    int getMovableHeight() const { return m_movableHeight; }
    void setResizableBorderWidth(int width);
    int getResizableBorderWidth() const { return m_borderWidth; }
    void enableMovableRubberBand(bool enable);
    bool isEnableMovableRubberBand() const { return m_movableRubberBand; }
    void enableResizableRubberBand(bool enable);
    bool isEnableResizableRubberBand() const { return m_resizableRubberBand; }

public slots:
    void showMinimized();

signals:
    // Not emitted by the client itself.
    void sig_hideWindow();

protected:
    /// For a window without a frame, which it moves and resizes. Null where the desktop does that.
    std::unique_ptr<MoveAndResizeImp> m_engine;

private slots:
    void slot_onOEMInfoChange();

    // Not used by the client itself.
    void slot_onHideWindow();

private:
    int m_movableHeight = 50;
    int m_borderWidth = 5;
    bool m_movableRubberBand = false;
    bool m_resizableRubberBand = false;
};
