/*
 * Draws each entry as a thumbnail clipped to a rounded tile, with a frame on top whose colour,
 * width and dash pattern tell its state. The shown canvas comes from setShown(), apart from the
 * view's own current index, so the view must repaint after changing it.
 */
#include "whiteboardclient/customwidget/canvasitemdelegate.h"

#include "ui/CustomUI/wqcustomstyle.h"
#include "whiteboardclient/customwidget/canvaslistmodel.h"

#include <QPainter>
#include <QPainterPath>

namespace {

constexpr qreal CORNER = 5;
constexpr QRgb FRAME = 0xFFD3D7DF;

} // namespace

void CanvasItemDelegate::paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const
{
    const QRect tile(option.rect.topLeft(), Canvas::THUMBNAIL_SIZE);
    const bool isShown = index == m_shown;
    const bool isPointedAt = option.state & (QStyle::State_MouseOver | QStyle::State_HasFocus);
    const bool adds = index.data(CanvasListModel::Role_CanvasType).toInt() == Canvas::CANVAS_ADD;
    // The inset is half the pen's width, so the stroke stays inside the tile: a pen of 2 is inset
    // by 1, a pen of 1 by 0.5.
    const qreal inset = isShown ? 1 : 0.5;
    QPainterPath frame;
    frame.addRoundedRect(QRectF(tile).adjusted(inset, inset, -inset, -inset), CORNER, CORNER);

    painter->save();
    painter->setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    painter->setClipPath(frame);
    painter->drawPixmap(tile, index.data(CanvasListModel::Role_CanvasThumbnail).value<QPixmap>());
    // Clipping must end before the stroke, or the outer half of the frame would be cut off.
    painter->setClipping(false);
    const QColor color = isShown || isPointedAt ? WqCustomStyle::instance()->getAccentColor() : QColor(FRAME);
    painter->strokePath(frame, QPen(color, 2 * inset, adds ? Qt::DashLine : Qt::SolidLine));
    painter->restore();
}

QSize CanvasItemDelegate::sizeHint(const QStyleOptionViewItem&, const QModelIndex&) const
{
    return Canvas::THUMBNAIL_SIZE;
}
