/*
 * Holds shared canvases in one sorted list and offers their type, id and thumbnail to views
 * through its own roles.
 */
#pragma once

#include "whiteboardclient/entity/canvas.h"

#include <QAbstractListModel>

/// Canvases in the order of their time stamps.
class CanvasListModel : public QAbstractListModel
{
    Q_OBJECT

public:
    enum Role { Role_CanvasType = Qt::UserRole + 2, Role_CanvasId, Role_CanvasThumbnail };

    using QAbstractListModel::QAbstractListModel;

    void addCanvas(const QSharedPointer<Canvas>& canvas);
    void removeCanvas(int row);
    void clear();
    void setThumbnail(int row, const QPixmap& thumbnail);
    /// Null outside the list.
    QSharedPointer<Canvas> getCanvas(int row) const { return m_canvases.value(row); }
    // The list is a copy, but its canvases are shared and include the add entry. Changing one
    // directly sends no dataChanged, unlike setThumbnail().
    QList<QSharedPointer<Canvas>> getCanvasList() const { return m_canvases; }

    int rowCount(const QModelIndex& parent = {}) const override;
    QVariant data(const QModelIndex& index, int role) const override;

private:
    QList<QSharedPointer<Canvas>> m_canvases;
};
