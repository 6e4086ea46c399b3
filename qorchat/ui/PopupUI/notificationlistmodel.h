#pragma once

#include <QAbstractListModel>

struct ListItemData
{
    QString iconPath;
    QString text;
};

/// Entries of an icon and a text. Whoever adds one keeps it alive, and deletes it.
class NotificationListModel : public QAbstractListModel
{
    Q_OBJECT

public:
    using QAbstractListModel::QAbstractListModel;

    int rowCount(const QModelIndex& parent = {}) const override { return parent.isValid() ? 0 : m_items.size(); }
    QVariant data(const QModelIndex& index, int role) const override;

    void addItem(ListItemData* item);
    void deleteItem(int row);
    /// Null for a row that there isn't.
    ListItemData* getItem(int row) const { return m_items.value(row); }

private:
    QList<ListItemData*> m_items;
};
