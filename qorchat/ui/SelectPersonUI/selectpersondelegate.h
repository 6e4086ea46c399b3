#pragma once

#include "dataDef/wqaddressbook.h"

#include <functional>
#include <QStyledItemDelegate>

class QTreeView;
class TreeItem;

/// Paints the rows of a TreeModel for picking, and turns clicks on them into check marks.
class SelectPersonDelegate : public QStyledItemDelegate
{
    Q_OBJECT

public:
    explicit SelectPersonDelegate(QObject* parent = nullptr);

    void setView(QTreeView* view) { m_view = view; }
    /// With a text the rows are set as search results.
    void setSearchText(const QString& text) { m_isSearching = !text.isEmpty(); }
    /// Off, there are no check marks, and a click on an entry is reported as such.
    void setIsSelectionMode(bool selects) { m_isSelectionMode = selects; }
    /// On, a department can't be checked as a whole.
    void setIsSingleSelected(bool single) { m_isSingleSelected = single; }
    /// While the test holds no further person is checked.
    void setLimitTest(std::function<bool()> isFull) { m_isFull = std::move(isFull); }

    /// What a click does beside a heading's check mark, and on it. For the keys of the view.
    void activate(const QModelIndex& index);
    void toggle(const QModelIndex& index);
    /// The rows in sight that are no headings.
    QModelIndexList entries() const;
    /// Invalid if there are several, or none.
    QModelIndex onlyEntry() const;
    /// As if its unchecked row had been clicked.
    void check(const WqAddressBookPtr& entry);

    void paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const override;
    QSize sizeHint(const QStyleOptionViewItem& option, const QModelIndex& index) const override;
    bool editorEvent(QEvent* event, QAbstractItemModel* model, const QStyleOptionViewItem& option,
                     const QModelIndex& index) override;
    bool helpEvent(QHelpEvent* event, QAbstractItemView* view, const QStyleOptionViewItem& option,
                   const QModelIndex& index) override;

signals:
    void sig_itemLeftBtnClicked(QModelIndex index);
    void sig_itemRightBtnClicked(QModelIndex index);
    /// A department or the company was opened or closed.
    void sig_departmenClicked(QModelIndex index);
    /// Once for every entry whose mark the user changed.
    void sig_itemCheckedChanged(bool isChecked, WqAddressBookPtr personInfo);

private:
    bool hasCheckMark(const TreeItem* item) const;
    void toggleEntry(TreeItem* item);
    void toggleMembers(TreeItem* heading);

    QTreeView* m_view = nullptr;
    std::function<bool()> m_isFull = [] { return false; };
    bool m_isSearching = false;
    bool m_isSelectionMode = true;
    bool m_isSingleSelected = false;
};
