#pragma once

#include "dataDef/wqclassification.h"

#include <QSet>
#include <QTreeView>

class ConfSideTreeItemDelegate;
class ConfSideTreeModel;

/// A tree of conferences, or of rooms, templates and places. Choosing a row asks for its details, and so does another
/// click on it. A refill keeps the chosen row, the folded groups and the scroll position.
class ConfSideTrvw : public QTreeView
{
    Q_OBJECT

public:
    /// A row, by what outlives a refill.
    struct Key
    {
        QString kind;
        QString id;
    };

    explicit ConfSideTrvw(QWidget* parent = nullptr);

    void setGroups(const QList<WqClassificationPtr>& groups);
    /// In the place of the group with its id.
    void insertClassification(const WqClassificationPtr& group);
    /// A nameless group of conferences or days, in the place of everything.
    void insertConfs(const WqClassificationPtr& conferences) { setGroups({conferences}); }

    /// Names the row that the next toSelectId chooses, unless the user chooses one before.
    void setToSelectId(const QString& kind, const QString& id) { m_toSelect = {kind, id}; }
    /// Asks for the details of the named row, else of the chosen one, else of the first. False without any.
    bool toSelectId();
    /// Empty while there is none.
    Key chosen() const { return m_chosen; }

    void setShowLoadingIcon(bool show);
    bool isLoading() const;
    void setShowBottomTip(bool show);
    /// Whether the tree says, with a picture, that it is empty.
    void setOpenEmptyTip(bool open);
    void setEmptyTipString(const QString& text) { m_emptyTip = text; }

    // Not used by the client itself.
    /// Unfolds the top group of this name, also for the refills to come.
    void expandClassification(const QString& name);

signals:
    /// Before the details are asked for. While there is no connection they aren't.
    void sig_chosen(QString id, QString name);
    void sig_confRoominfo(QString confroomid);
    void sig_reachedBottom();

protected:
    void enterEvent(QEvent* event) override;
    void leaveEvent(QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void currentChanged(const QModelIndex& current, const QModelIndex& previous) override;

    /// From the next refill on.
    void unfoldGroups() { m_foldedGroups.clear(); }

private slots:
    void slot_itemLeftBtnClicked(const QModelIndex& index);
    void slot_itemRightBtnClicked(const QModelIndex& index);

private:
    void refill(const std::function<void()>& change);
    QModelIndex rowOf(const Key& key) const;
    void toggleGroup(const QModelIndex& index);
    void onScrolled(int position);

    ConfSideTreeModel* const m_model;
    ConfSideTreeItemDelegate* const m_delegate;
    Key m_chosen;
    Key m_toSelect;
    QSet<QString> m_foldedGroups;
    QString m_emptyTip;
    bool m_showsEmptyTip = false;
    bool m_isRefilling = false;
};
