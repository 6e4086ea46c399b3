#pragma once

#include <QStyledItemDelegate>

class AddressBookPersonTreeView;
class QTreeView;

/// Paints the rows of the contacts tree and of the friend requests, turns clicks on them into signals, and gives a
/// classification its name editor.
class TreeViewItemDelegate : public QStyledItemDelegate
{
    Q_OBJECT

public:
    using QStyledItemDelegate::QStyledItemDelegate;

    void setView(QTreeView* treeView) { view = treeView; }
    /// Renames the row's record.
    void setName(const QModelIndex& index, const QString& name);
    /// The red dot on "New Friends".
    void setIsDrawUnRead(bool draw) { isDrawUnRead = draw; }
    bool getIsDrawUnRead() const { return isDrawUnRead; }
    /// The button of the current request that has the keyboard: "agree", "refuse", or none.
    void setFocusedAnswer(const QString& answer) { focusedAnswer = answer; }
    QString getFocusedAnswer() const { return focusedAnswer; }
    /// What a left click does beside the row's buttons.
    void click(const QModelIndex& index);

    // Where a row has its buttons.
    static QRect agreeButton(const QRect& row);
    static QRect refuseButton(const QRect& row);
    static QRect menuButton(const QRect& row);

    void paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const override;
    QSize sizeHint(const QStyleOptionViewItem& option, const QModelIndex& index) const override;
    bool editorEvent(QEvent* event, QAbstractItemModel* model, const QStyleOptionViewItem& option,
                     const QModelIndex& index) override;
    bool helpEvent(QHelpEvent* event, QAbstractItemView* itemView, const QStyleOptionViewItem& option,
                   const QModelIndex& index) override;

    QWidget* createEditor(QWidget* parent, const QStyleOptionViewItem& option, const QModelIndex& index) const override;
    void setEditorData(QWidget* editor, const QModelIndex& index) const override;
    /// Only asks for the new name: the row keeps its old one until the service agrees.
    void setModelData(QWidget* editor, QAbstractItemModel* model, const QModelIndex& index) const override;
    void updateEditorGeometry(QWidget* editor, const QStyleOptionViewItem& option,
                              const QModelIndex& index) const override;
    /// A window that comes to the front, such as a call's, ends no name in its midst.
    bool eventFilter(QObject* editor, QEvent* event) override;

signals:
    void sig_itemLeftBtnClicked(QModelIndex index);
    void sig_itemNewFriendReqClicked();
    /// Also for a left click on the row's menu button.
    void sig_itemRightBtnClicked(QModelIndex index);
    /// The message is "agree" or "refuse".
    void sig_itemApplyAddFriend(QString id, QString msg);
    void sig_renameClassification(QString id, QString name, QModelIndex index) const;

private:
    /// Null in the list of requests.
    const AddressBookPersonTreeView* tree() const;
    void paintHeading(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const;
    void paintNewFriends(QPainter* painter, const QRect& row, const QString& name) const;

    QTreeView* view = nullptr;
    QString focusedAnswer;
    bool isDrawUnRead = false;
};
