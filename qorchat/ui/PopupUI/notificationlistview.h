#pragma once

#include "ui/PopupUI/notificationlistmodel.h"

#include <QListView>
#include <QPointer>

/// A grid of icons, whose context menu deletes an entry or moves it to another such list.
class NotificationListView : public QListView
{
    Q_OBJECT

public:
    explicit NotificationListView(QWidget* parent = nullptr);

    void addItem(ListItemData* item) { m_model->addItem(item); }
    /// The lists to which an entry can move, with their titles. The map stays the caller's.
    void setListMap(const QMap<NotificationListView*, QString>* lists) { m_lists = lists; }
    void cancelSelectStatus();

public slots:
    // These act on the current entry.
    void deleteItemSlot(bool bDelete = false);
    /// To the list of the action that calls it.
    void moveSlot(bool bMove = false);

protected:
    void contextMenuEvent(QContextMenuEvent* event) override;

private:
    void addTargets(QMenu* menu);

    NotificationListModel* m_model;
    const QMap<NotificationListView*, QString>* m_lists = nullptr;
    QMap<const QObject*, QPointer<NotificationListView>> m_targets; ///< By the actions of the last menu.
};
