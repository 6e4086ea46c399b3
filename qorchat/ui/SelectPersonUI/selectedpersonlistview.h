#pragma once

#include "dataDef/wqperson.h"

#include <QListView>

class QSortFilterProxyModel;
class SelectedPersonDelegate;
class SelectedPersonListModel;

/// Persons, devices, groups or places as tiles that flow and wrap. It removes none by itself: it reports the click.
class SelectedPersonListView : public QListView
{
    Q_OBJECT

public:
    explicit SelectedPersonListView(QWidget* parent = nullptr);

    /// On, as at first, tiles have a delete mark.
    void setIsShowDeleteBtn(bool show);
    /// 190 x 36 at first. A width of 0 fills the row.
    void setItemFixedSize(const QSize& size);
    /// Such a tile has no delete mark and takes no click. The flag outlives the tile.
    void setNotShowDeleteBtn(const QString& id, bool hidden);
    /// Role 0 draws the owner's mark.
    void setPersonRoleInfo(const QString& id, int role);
    /// Shows only the tiles whose name or pinyin contains the text.
    void setFilterText(const QString& text);
    /// What the list says while it has no entries.
    void setEmptyText(const QString& text);
    /// Makes the list as high as its tiles are, two in a row, up to this many rows.
    void growWithEntries(int mostRows);

    // Whatever the filter hides.
    int count() const;
    bool contains(const QString& id) const;

    // Not used by the client itself.
    /// On, as at first, a tile has its ground only under the mouse.
    void setIsNeedHoverState(bool hover);

public slots:
    void addPerson(WqAddressBookPtr personInfo);
    void addPersons(QList<WqAddressBookPtr> personInfos);
    /// Every tile with its id.
    void delPerson(WqAddressBookPtr personInfo);
    void clearPerson();
    QStringList getPersonList() const;
    QList<WqAddressBookPtr> getPersonInfoList() const;

    // Not used by the client itself.
    /// As the first tile.
    void insertPerson(WqAddressBookPtr personInfo);

signals:
    /// A tile was clicked. The record has the tile's id, but is a person whatever the tile is.
    void sig_unCheckedPerson(WqUserPointer personInfo);
    void sig_countChanged(int curCount);

protected:
    void keyPressEvent(QKeyEvent* event) override;
    // The first click has taken a tile off, and moved the next one here.
    void mouseDoubleClickEvent(QMouseEvent*) override {}
    void paintEvent(QPaintEvent* event) override;

private:
    SelectedPersonListModel* const m_model;
    SelectedPersonDelegate* const m_delegate;
    QSortFilterProxyModel* const m_proxy;
    QString m_emptyText;
};
