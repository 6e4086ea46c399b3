#pragma once

#include <QStyledItemDelegate>

/// Gives each entry of a list a close mark in its upper right corner.
class NotificationListDelegate : public QStyledItemDelegate
{
    Q_OBJECT

public:
    static constexpr int Role_Id = Qt::UserRole + 3;

    using QStyledItemDelegate::QStyledItemDelegate;

    /// Whether the mark is drawn. Its place takes clicks either way.
    void enableDelBtn(bool enable) { m_showsMark = enable; }

    void paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const override;

signals:
    void sigItemDelete(QString id);

protected:
    bool editorEvent(QEvent* event, QAbstractItemModel* model, const QStyleOptionViewItem& option,
                     const QModelIndex& index) override;

private:
    bool m_showsMark = false;
};
