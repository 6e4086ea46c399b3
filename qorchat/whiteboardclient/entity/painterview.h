#pragma once

#include <QGraphicsView>

class PainterScene;

/// Shows one canvas from its top left corner. A picture that is dropped on it becomes its background, on this
/// computer alone.
class PainterView : public QGraphicsView
{
    Q_OBJECT

public:
    explicit PainterView(PainterScene* scene, QWidget* parent = nullptr);

    PainterScene* painterScene() const { return m_scene; }

protected:
    void resizeEvent(QResizeEvent* event) override;
    void dragEnterEvent(QDragEnterEvent* event) override;
    void dragMoveEvent(QDragMoveEvent* event) override;
    void dragLeaveEvent(QDragLeaveEvent*) override {}
    void dropEvent(QDropEvent* event) override;

private:
    PainterScene* const m_scene;
};
