#pragma once

#include <QKeySequence>
#include <QObject>

#include <memory>

class QWidget;
struct MoveAndResizeImpPrivate;

/// Lets the mouse move and resize windows that have no frame, and tells when such a window gets the key that hides it.
/// Create it with the window as its parent.
class MoveAndResizeImp : public QObject
{
    Q_OBJECT

public:
    explicit MoveAndResizeImp(QObject* parent = nullptr);
    ~MoveAndResizeImp() override;

    void setWidgetMovable(bool movable);
    bool widgetMovable() const;
    void setWidgetResizable(bool resizable);
    bool widgetResizable() const;

    bool eventFilter(QObject* object, QEvent* event) override;

    // Not used by the client itself.
    void activateOn(QWidget* window);
    void removeFrom(QWidget* window);
    void setRubberBandOnMove(bool enable);
    bool rubberBandOnMove() const;
    void setRubberBandOnResize(bool enable);
    bool rubberBandOnResisze() const;
    /// One width for all windows, which only ever grows.
    void setBorderWidth(uint width);
    uint borderWidth() const;
    /// The strip by which the parent window is dragged.
    void setTitleHeight(uint height);
    uint titleHeight() const;
    /// The key that hides a window, such as "Ctrl+I".
    void setKeySequence(const QString& text);

signals:
    void sig_hideWindow();

private slots:
    void slot_onSetKeySequence(const QString& sc);

private:
    void updateRubberBands();

    std::unique_ptr<MoveAndResizeImpPrivate> d;
    QKeySequence m_hideWindowKey;
};
