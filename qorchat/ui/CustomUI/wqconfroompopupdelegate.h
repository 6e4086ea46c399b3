#pragma once

#include <QStyledItemDelegate>
#include <QVariant>

/// Draws the open list of a room box, and keeps what isn't a free room from being chosen.
class WqConfRoomPopupDelegate : public QStyledItemDelegate
{
    Q_OBJECT

public:
    WqConfRoomPopupDelegate();

    void setPaintNumber(bool paint) { m_paintNumber = paint; }

    void paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const override;
    QSize sizeHint(const QStyleOptionViewItem& option, const QModelIndex& index) const override;
    bool editorEvent(QEvent* event, QAbstractItemModel* model, const QStyleOptionViewItem& option,
                     const QModelIndex& index) override;

signals:
    /// A header was pressed. Connected to the box's slot of this name, it keeps the list open.
    void sig_sendClickedItemData(QVariant data);
    void sig_showAllPublicConfRoom();

private:
    bool m_paintNumber = true;
};
