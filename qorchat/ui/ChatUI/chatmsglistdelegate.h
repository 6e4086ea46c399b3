#pragma once

#include <QStyledItemDelegate>

/// Draws the rows of a ChatMsgListModel in a list of widgets: head, name and a bubble with the plain text, the user's
/// own on the right. Nothing in the client uses it.
class ChatMsgListDelegate : public QStyledItemDelegate
{
    Q_OBJECT

public:
    /// The parts of somebody else's row; negated, those of an own one.
    enum Part { WholeRow = 0, Head, Tail, Name, Bubble };

    using QStyledItemDelegate::QStyledItemDelegate;

    /// Null for an unknown kind.
    static QRect calculateRect(const QStyleOptionViewItem& option, int kind);

    void paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const override;
    QSize sizeHint(const QStyleOptionViewItem& option, const QModelIndex& index) const override;
    QWidget* createEditor(QWidget* parent, const QStyleOptionViewItem& option, const QModelIndex& index) const override;
    void setEditorData(QWidget* editor, const QModelIndex& index) const override;
    void setModelData(QWidget* editor, QAbstractItemModel* model, const QModelIndex& index) const override;
    void updateEditorGeometry(QWidget* editor, const QStyleOptionViewItem& option,
                              const QModelIndex& index) const override;
    bool editorEvent(QEvent* event, QAbstractItemModel* model, const QStyleOptionViewItem& option,
                     const QModelIndex& index) override;
};
