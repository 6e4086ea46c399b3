#pragma once

#include <QStyledItemDelegate>

/// Draws the histories that open under a field: rows such as "name&number", and the last one, "Clear history".
class WqCompleterDeleagte : public QStyledItemDelegate
{
    Q_OBJECT

public:
    explicit WqCompleterDeleagte(QObject* parent = nullptr);

    void paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const override;
    QSize sizeHint(const QStyleOptionViewItem& option, const QModelIndex& index) const override;
    bool editorEvent(QEvent* event, QAbstractItemModel* model, const QStyleOptionViewItem& option,
                     const QModelIndex& index) override;

signals:
    void sig_clearHistory();
};
