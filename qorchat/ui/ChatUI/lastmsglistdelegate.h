#pragma once

#include <QAbstractItemDelegate>

class QAbstractItemView;

/// Paints a conversation's row: picture and badge, name and time, the last message or the draft, and its marks.
class LastMsgListDelegate : public QAbstractItemDelegate
{
    Q_OBJECT

public:
    explicit LastMsgListDelegate(QAbstractItemView* view);

    /// The second line as HTML, without its red prefix.
    static QString contentOf(const QModelIndex& index);
    static QString prefixOf(const QModelIndex& index);

    void paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const override;
    QSize sizeHint(const QStyleOptionViewItem& option, const QModelIndex& index) const override;
    // For a model whose rows can be edited.
    QWidget* createEditor(QWidget* parent, const QStyleOptionViewItem& option, const QModelIndex& index) const override;
    void setEditorData(QWidget* editor, const QModelIndex& index) const override;
    void setModelData(QWidget* editor, QAbstractItemModel* model, const QModelIndex& index) const override;
    void updateEditorGeometry(QWidget* editor, const QStyleOptionViewItem& option,
                              const QModelIndex& index) const override;

private:
    const QAbstractItemView* m_view;
};
