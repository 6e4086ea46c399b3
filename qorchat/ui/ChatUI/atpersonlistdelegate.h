#pragma once

#include <QAbstractItemDelegate>

/// Paints a row of the mention picker: picture and name.
class AtPersonListDelegate : public QAbstractItemDelegate
{
    Q_OBJECT

public:
    static constexpr int ROW_HEIGHT = 36;

    using QAbstractItemDelegate::QAbstractItemDelegate;

    void paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const override;
    QSize sizeHint(const QStyleOptionViewItem& option, const QModelIndex& index) const override;
};
