/*
 * Keeps the canvases sorted by placing each one as it is added, and tells attached views of each
 * change. Row lookups go through getCanvas(), so a row outside the list, such as -1, changes
 * nothing and yields no data.
 */
#include "whiteboardclient/customwidget/canvaslistmodel.h"

void CanvasListModel::addCanvas(const QSharedPointer<Canvas>& canvas)
{
    // A canvas goes before the first later entry, and after those with an equal stamp. With stamps
    // 10, 20, 20 and then the add entry, a new 20 lands in row 3, still before the add entry.
    const auto isLater = [&canvas](const auto& other) {
        return other->type() == Canvas::CANVAS_ADD || other->timeStamp() > canvas->timeStamp();
    };
    const int row = int(std::find_if(m_canvases.cbegin(), m_canvases.cend(), isLater) - m_canvases.cbegin());
    beginInsertRows({}, row, row);
    m_canvases.insert(row, canvas);
    endInsertRows();
}

void CanvasListModel::removeCanvas(int row)
{
    if (getCanvas(row)) {
        beginRemoveRows({}, row, row);
        m_canvases.removeAt(row);
        endRemoveRows();
    }
}

void CanvasListModel::clear()
{
    beginResetModel();
    m_canvases.clear();
    endResetModel();
}

void CanvasListModel::setThumbnail(int row, const QPixmap& thumbnail)
{
    if (const auto canvas = getCanvas(row)) {
        canvas->setThumbnail(thumbnail);
        emit dataChanged(index(row), index(row), {Role_CanvasThumbnail});
    }
}

int CanvasListModel::rowCount(const QModelIndex& parent) const
{
    return parent.isValid() ? 0 : m_canvases.size();
}

QVariant CanvasListModel::data(const QModelIndex& index, int role) const
{
    const auto canvas = getCanvas(index.row());
    if (!canvas) {
        return {};
    }
    switch (role) {
    case Role_CanvasType:
        return int(canvas->type());
    case Role_CanvasId:
        return canvas->id();
    case Role_CanvasThumbnail:
        return canvas->thumbnail();
    case Qt::AccessibleTextRole:
        // The number is the position counted from one, so it changes when an earlier canvas is
        // removed.
        return canvas->type() == Canvas::CANVAS_ADD ? tr("Add a canvas") : tr("Canvas %1").arg(index.row() + 1);
    default:
        return {};
    }
}
