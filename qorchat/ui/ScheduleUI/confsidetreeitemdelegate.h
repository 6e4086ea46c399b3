#pragma once

#include <QStyledItemDelegate>
#include <QVariantAnimation>

class QTreeView;

/// Paints the rows of a conference tree, and tells what was clicked in them.
class ConfSideTreeItemDelegate : public QStyledItemDelegate
{
    Q_OBJECT

public:
    explicit ConfSideTreeItemDelegate(QTreeView* view);

    // What the row at the end of a paged list shows.
    void setShowLoadingIcon(bool show);
    bool getShowLoadingIcon() const { return m_spinner.state() == QAbstractAnimation::Running; }
    void setShowBottomTip(bool show);
    bool getShowBottomTip() const { return m_showsBottomTip; }
    /// The current row keeps its buttons while its menu is open.
    void setMenuIsShowed(bool shown) { m_isMenuShown = shown; }

    void paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const override;
    QSize sizeHint(const QStyleOptionViewItem& option, const QModelIndex& index) const override;
    bool editorEvent(QEvent* event, QAbstractItemModel* model, const QStyleOptionViewItem& option,
                     const QModelIndex& index) override;
    bool helpEvent(QHelpEvent* event, QAbstractItemView* view, const QStyleOptionViewItem& option,
                   const QModelIndex& index) override;

signals:
    void sig_groupClicked(QModelIndex index);
    /// A conference's upper button: "Join", or "Details" once it is over.
    void sig_itemJoinBtnClicked(QModelIndex index);
    /// Its lower one, for the menu.
    void sig_itemRightBtnClicked(QModelIndex index);

private:
    enum Button { NoButton, UpperButton, LowerButton };
    class Row;

    static Button buttonAt(const QPoint& point, const QRect& area, const QModelIndex& index);
    void paintGroup(Row& row) const;
    void paintListEnd(Row& row) const;
    void paintConference(Row& row) const;
    /// Gives their width.
    int paintButtons(Row& row) const;
    static void paintRoom(Row& row);

    QTreeView* const m_view;
    QVariantAnimation m_spinner;
    Button m_hovered = NoButton;
    bool m_showsBottomTip = false;
    bool m_isMenuShown = false;
};
