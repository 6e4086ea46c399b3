/*
 * Declares the delegate for the tiles of the chosen. The view writes its public settings directly,
 * and they are read afresh at each paint, size request or activation.
 */
#pragma once

#include "dataDef/wqperson.h"

#include <QAbstractItemDelegate>
#include <QIcon>

/// Paints the tiles of a SelectedPersonListView, and reports a click on one.
class SelectedPersonDelegate : public QAbstractItemDelegate
{
    Q_OBJECT

public:
    using QAbstractItemDelegate::QAbstractItemDelegate;

    // If false, no tile has a delete mark, and activate() no longer heeds Role_HideDeleteBtn.
    bool isShowDeleteBtn = true;
    // If false, each tile has its ground all the time.
    bool isNeedHoverState = true;
    QSize itemFixedSize{190, 36};

    /// What a click does.
    void activate(const QModelIndex& index);

    void paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const override;
    QSize sizeHint(const QStyleOptionViewItem& option, const QModelIndex& index) const override;
    bool editorEvent(QEvent* event, QAbstractItemModel* model, const QStyleOptionViewItem& option,
                     const QModelIndex& index) override;
    bool helpEvent(QHelpEvent* event, QAbstractItemView* view, const QStyleOptionViewItem& option,
                   const QModelIndex& index) override;

signals:
    // The entry is still in the list when this is emitted.
    void sig_unCheckedPerson(WqUserPointer personInfo);

private:
    const QIcon m_deleteMark{":/DStyle/QrcFile/DStyle/fork_indicator_24px.svg"};
    const QIcon m_ownerMark{":/Icon/QrcFile/Icon/icon_basic_standard.svg"};
};
