#pragma once

#include <QAbstractItemDelegate>
#include <QHash>
#include <QIcon>
#include <QPointer>

class QMenu;

/// Paints a participant's row and turns clicks on it into requests, each for the row's device.
class ConfControlDelegate : public QAbstractItemDelegate
{
    Q_OBJECT

public:
    enum ConfOperate {
        ConfOperate_SetHost = 10,
        ConfOperate_SetCoHost,
        ConfOperate_Kick,
        ConfOperate_HandDown,
        ConfOperate_Audio,
        ConfOperate_Video
    };
    enum Part {
        Part_Row = 0,
        Part_Avatar,
        Part_Badge,
        Part_Name,
        Part_Menu = 11,
        Part_Hand,
        Part_Audio, ///< While rows are sorted: to the top.
        Part_Video  ///< While rows are sorted: the handle.
    };

    using QAbstractItemDelegate::QAbstractItemDelegate;

    void setDragDropEnable(bool enable) { m_isSorting = enable; }
    QRect calculateRect(const QStyleOptionViewItem& option, int part) const;
    /// Whether the own role allows this for the row's participant.
    bool checkAuth(const QModelIndex& index, ConfOperate operation) const;
    /// Nothing opens where the own role allows none of its entries.
    void showMenu(const QModelIndex& index, QWidget* view, const QPoint& globalPosition);

    void paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const override;
    QSize sizeHint(const QStyleOptionViewItem& option, const QModelIndex&) const override;
    bool editorEvent(QEvent* event, QAbstractItemModel*, const QStyleOptionViewItem& option,
                     const QModelIndex& index) override;
    bool helpEvent(QHelpEvent* event, QAbstractItemView* view, const QStyleOptionViewItem& option,
                   const QModelIndex& index) override;

signals:
    void sig_reqOperator(QString id, bool bFlag);
    void sig_reqSetHost(QString id, bool bFlag);
    void sig_reqSetCoHost(QString id, bool bFlag);
    void sig_reqKick(QString id, bool bFlag);
    void sig_reqHandUp(QString id, bool bFlag);
    void sig_reqAudioMute(QString id, bool bFlag);
    void sig_reqVideoMute(QString id, bool bFlag);
    void sig_reqSetTop(QString id);

private:
    struct Button
    {
        Part part;
        QString icon;
        QString toolTip;
        bool isAllowed;
    };

    /// From left to right.
    QVector<Button> buttonsOf(const QModelIndex& index, bool isMarked) const;
    void click(Part part, const QModelIndex& index);
    void paintName(QPainter* painter, QRect place, const QModelIndex& index) const;
    void paintIcon(QPainter* painter, const QString& name, const QRect& place, int side) const;

    bool m_isSorting = false;
    QPointer<QMenu> m_menu;
    QString m_menuDeviceId;
    mutable QHash<QString, QIcon> m_icons;
};
