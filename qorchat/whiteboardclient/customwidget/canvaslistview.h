#pragma once

#include "whiteboardclient/customwidget/canvaslistmodel.h"

#include <QListView>

class CanvasItemDelegate;

/// The canvases of a whiteboard as thumbnails, and last the entry that adds one. It only asks for changes: whoever
/// hears it carries them out.
class CanvasListView : public QListView
{
    Q_OBJECT

public:
    explicit CanvasListView(QWidget* parent = nullptr);

    void addCanvas(const QSharedPointer<Canvas>& canvas) { m_model->addCanvas(canvas); }
    void removeCanvas(int row) { m_model->removeCanvas(row); }
    /// Leaves only the entry that adds one.
    void clear();
    void setThumbnail(int row, const QPixmap& thumbnail) { m_model->setThumbnail(row, thumbnail); }
    /// With the entry that adds one.
    QList<QSharedPointer<Canvas>> getCanvasList() const { return m_model->getCanvasList(); }
    int count() const { return m_model->rowCount(); }
    /// -1 for an id that isn't listed.
    int getRowById(const QString& id) const;
    /// Marks the canvas that is shown.
    void setCurrentRow(int row);

public slots:
    void slot_showMenu(const QModelIndex& index, const QPoint& at);

signals:
    void sig_createOneNewCanvas();
    void sig_canvasDelete(const QString& canvasId);
    void sig_canvasSwitch(const QString& canvasId);

protected:
    void keyPressEvent(QKeyEvent* event) override;
    void contextMenuEvent(QContextMenuEvent* event) override;

private:
    void addCanvasAddButton();
    void choose(const QModelIndex& index);

    CanvasListModel* m_model;
    CanvasItemDelegate* m_delegate;
};
