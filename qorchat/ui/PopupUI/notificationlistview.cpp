/*
 * Lays entries out as a wrapping grid of icons and builds a new context menu at each request. The
 * request makes its entry the current one, and the menu's slots, which run later, find it again
 * through currentIndex(). m_targets links the menu's actions to the lists they stand for.
 */
#include "ui/PopupUI/notificationlistview.h"

#include <QContextMenuEvent>
#include <QMenu>

NotificationListView::NotificationListView(QWidget* parent)
    : QListView(parent)
    , m_model(new NotificationListModel(this))
{
    setModel(m_model);
    setViewMode(IconMode);
    setFlow(LeftToRight);
    setResizeMode(Adjust);
    setWrapping(true);
    setTextElideMode(Qt::ElideRight);
}

void NotificationListView::cancelSelectStatus()
{
    selectionModel()->select(currentIndex(), QItemSelectionModel::Deselect);
}

void NotificationListView::contextMenuEvent(QContextMenuEvent* event)
{
    const QModelIndex entry = indexAt(event->pos());
    if (!entry.isValid()) {
        return;
    }
    setCurrentIndex(entry);
    auto* menu = new QMenu(this);
    menu->setAttribute(Qt::WA_DeleteOnClose);
    connect(menu->addAction(tr("Delete")), &QAction::triggered, this, &NotificationListView::deleteItemSlot);
    // The map is keyed by address, so actions of an earlier menu mustn't stay in it.
    m_targets.clear();
    if (m_lists && !m_lists->isEmpty()) {
        addTargets(menu->addMenu(tr("Move contacts to")));
    }
    menu->popup(event->globalPos());
}

void NotificationListView::addTargets(QMenu* menu)
{
    for (auto list = m_lists->begin(); list != m_lists->end(); ++list) {
        if (list.key() != this) {
            const QAction* action = menu->addAction(list.value());
            m_targets.insert(action, list.key());
            connect(action, &QAction::triggered, this, &NotificationListView::moveSlot);
        }
    }
}

void NotificationListView::deleteItemSlot(bool)
{
    m_model->deleteItem(currentIndex().row());
}

void NotificationListView::moveSlot(bool)
{
    // Null if the list was deleted while the menu was open, or if the sender is no action of that
    // menu. The entry then stays here.
    if (NotificationListView* target = m_targets.value(sender())) {
        // The pointer has to be read before the row goes. The entry itself is neither copied nor
        // deleted.
        target->addItem(m_model->getItem(currentIndex().row()));
        deleteItemSlot();
    }
    m_targets.clear();
}
