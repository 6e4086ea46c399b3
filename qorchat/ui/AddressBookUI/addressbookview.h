#pragma once

#include "dataDef/wqaddressbook.h"

#include <QTreeView>

class TreeModel;
class WqPopUpMenu;

/// What the contacts tree, its search list and the friend requests share: a model of their own, the keys, and a word
/// for being empty.
class AddressBookView : public QTreeView
{
    Q_OBJECT

public:
    TreeModel* treeModel() const { return m_model; }
    /// What the view says while it has no rows.
    QString emptyText() const { return m_emptyText; }

protected:
    explicit AddressBookView(QWidget* parent);

    void setEmptyText(const QString& text);
    /// At the pointer, or at the row when the pointer is elsewhere. A menu without entries is dropped.
    bool popUp(WqPopUpMenu* menu, const QModelIndex& index);

    /// Return was pressed on the row.
    virtual void activate(const QModelIndex& index) = 0;
    virtual void slot_itemRightBtnClicked(const QModelIndex& index) = 0;

    void keyPressEvent(QKeyEvent* event) override;
    void contextMenuEvent(QContextMenuEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    /// The rows draw their own arrows.
    void drawBranches(QPainter*, const QRect&, const QModelIndex&) const override {}

    TreeModel* const m_model;

private:
    QString m_emptyText;
};
