#pragma once

#include <QAbstractListModel>
#include <QListView>
#include <QSortFilterProxyModel>
#include <QStyledItemDelegate>

struct SettingMenuModelData
{
    QString itemId; ///< Its key, unique in a menu.
    QString itemIcon;
    QString itemName;   ///< As shown.
    int itemIndex = -1; ///< Its place: smaller ones come first.
};

class SettingMenuListModel : public QAbstractListModel
{
    Q_OBJECT

public:
    enum Role { Role_ItemId = Qt::UserRole + 1, Role_ItemIcon, Role_ItemName, Role_ItemIndex, Role_ItemCount };

    using QAbstractListModel::QAbstractListModel;

    int rowCount(const QModelIndex& parent = {}) const override;
    QVariant data(const QModelIndex& index, int role) const override;
    QHash<int, QByteArray> roleNames() const override;

    /// Replaces the item with the same key.
    void addData(const SettingMenuModelData& item);
    void updateData(const SettingMenuModelData& item);
    /// An empty record for an unknown key.
    SettingMenuModelData getData(const QString& id) const;
    QModelIndex getModelIndex(const QString& id) const;
    /// Shows the items whose key, or its pinyin, has the text in it.
    void dataFilter(const QString& text);

    // Not used by the client itself.
    void delData(const QString& id);
    void clearData();

private:
    QList<SettingMenuModelData> m_all;
    QList<SettingMenuModelData> m_shown;
    QString m_filter;
};

class SettingMenuSortFilter : public QSortFilterProxyModel
{
    Q_OBJECT

public:
    using QSortFilterProxyModel::QSortFilterProxyModel;

protected:
    bool lessThan(const QModelIndex& left, const QModelIndex& right) const override;
};

class SettingMenuListDelegate : public QStyledItemDelegate
{
    Q_OBJECT

public:
    using QStyledItemDelegate::QStyledItemDelegate;

    void paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const override;
    QSize sizeHint(const QStyleOptionViewItem& option, const QModelIndex& index) const override;
    bool editorEvent(QEvent* event, QAbstractItemModel* model, const QStyleOptionViewItem& option,
                     const QModelIndex& index) override;
    /// Shows no tool tip, which would be the item's key.
    bool helpEvent(QHelpEvent* event, QAbstractItemView* view, const QStyleOptionViewItem& option,
                   const QModelIndex& index) override;
    void changeCurItem(const QModelIndex& index);

private:
    enum RectType { Rect_Background, Rect_Icon, Rect_Text };
    static QRect calculateRect(const QStyleOptionViewItem& option, RectType type);

signals:
    void sig_changeCurItem(QString itemId);
    void sig_showItemMenu(QString itemId);
};

/// The menu of the settings window. Its items are told by their keys.
class SettingMenuListView : public QListView
{
    Q_OBJECT

public:
    explicit SettingMenuListView(QWidget* parent = nullptr);

    // The current item stays what it is, if it is still there.
    void addData(const SettingMenuModelData& item);
    SettingMenuModelData getData(const QString& id) const { return m_model->getData(id); }
    QString getCurItemId() const;
    /// With an unknown key no item is current.
    void setCurIndex(const QString& id);

    /// Typed letters would be compared with the keys, which nobody sees.
    void keyboardSearch(const QString&) override {}

    // Not used by the client itself.
    void updateData(const SettingMenuModelData& item);
    void delData(const QString& id);
    void clearData() { m_model->clearData(); }
    void seachTextChanged(const QString& text) { m_model->dataFilter(text); }

signals:
    void sig_changeCurItem(QString itemId);
    void sig_showItemMenu(QString itemId);

protected:
    void currentChanged(const QModelIndex& current, const QModelIndex& previous) override;
    void keyPressEvent(QKeyEvent* event) override;

private slots:
    void slot_changeCurItem(const QString& itemId) { emit sig_changeCurItem(itemId); }
    void slot_showItemMenu(const QString& itemId) { emit sig_showItemMenu(itemId); }

private:
    SettingMenuListDelegate* m_delegate;
    SettingMenuListModel* m_model;
    SettingMenuSortFilter* m_sorted;
    QString m_currentId; ///< The item that was announced last.
};
