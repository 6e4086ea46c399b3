#pragma once

#include <QStyledItemDelegate>

/// Paints a canvas as its thumbnail. The one that the window shows has a frame in the theme colour.
class CanvasItemDelegate : public QStyledItemDelegate
{
    Q_OBJECT

public:
    using QStyledItemDelegate::QStyledItemDelegate;

    void setShown(const QModelIndex& index) { m_shown = index; }

    void paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const override;
    QSize sizeHint(const QStyleOptionViewItem& option, const QModelIndex& index) const override;

private:
    QPersistentModelIndex m_shown;
};
