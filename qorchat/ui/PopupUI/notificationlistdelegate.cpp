/*
 * Draws a list entry as usual and, while m_showsMark is set, a white disc with an X in its upper
 * right corner. Releasing the left button on that spot emits sigItemDelete with the entry's id;
 * the model is left to the receiver. Painting and hit testing both take the place from markIn(),
 * so they can't drift apart.
 */
#include "ui/PopupUI/notificationlistdelegate.h"

#include <QMouseEvent>
#include <QPainter>

namespace {

QRect markIn(const QRect& entry)
{
    // right() is the last pixel inside: an entry from 0 with a width of 300 has 299, so the mark
    // covers 273 to 288.
    return {entry.right() - 26, entry.top() + 10, 16, 16};
}

} // namespace

void NotificationListDelegate::paint(QPainter* painter, const QStyleOptionViewItem& option,
                                     const QModelIndex& index) const
{
    // The entry goes first, as its background would otherwise cover the mark.
    QStyledItemDelegate::paint(painter, option, index);
    if (!m_showsMark) {
        return;
    }
    QFont font = option.font;
    font.setPixelSize(14);
    font.setBold(true);
    painter->save();
    painter->setRenderHint(QPainter::Antialiasing);
    painter->setPen(Qt::white);
    painter->setBrush(Qt::white);
    painter->drawEllipse(markIn(option.rect));
    painter->setFont(font);
    painter->setPen(QColor("#7F7F7F"));
    painter->drawText(markIn(option.rect).translated(3, 0), Qt::AlignLeft | Qt::AlignVCenter, "X");
    painter->restore();
}

bool NotificationListDelegate::editorEvent(QEvent* event, QAbstractItemModel* model, const QStyleOptionViewItem& option,
                                           const QModelIndex& index)
{
    const auto* release = event->type() == QEvent::MouseButtonRelease ? static_cast<QMouseEvent*>(event) : nullptr;
    if (!release || release->button() != Qt::LeftButton) {
        return QStyledItemDelegate::editorEvent(event, model, option, index);
    }
    if (markIn(option.rect).contains(release->pos())) {
        emit sigItemDelete(index.data(Role_Id).toString());
    }
    // The release counts as not handled here, even on the mark, so the view goes on with it.
    return false;
}
