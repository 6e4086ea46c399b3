#pragma once

#include "logic/confcontrollistmodel.h"

#include <QListView>
#include <QSortFilterProxyModel>

class ConfControlDelegate;

/// The participants as a list: the meeting's own, or one whose rows the user puts in order.
class ConfControlListView : public QListView
{
    Q_OBJECT

public:
    explicit ConfControlListView(QWidget* parent = nullptr);
    ~ConfControlListView() override;

    /// With false this becomes the list in which the conference controller looks people up.
    void setDragDropEnable(bool enable);
    void setPersonRoleInfo(const QString& id, int roleInfo) { m_model->setPersonRoleInfo(id, roleInfo); }
    void updatePersonFlag(const QString& id, int role, bool flag) { m_model->updatePersonFlag(id, role, flag); }
    void updatePersonMuteAllFlag(bool flag) { m_model->updatePersonMuteAllFlag(flag); }
    void updateData() { m_model->updateData(); }

public slots:
    void addPerson(const WqUserPointer& personInfo) { addPersons(wqUserPtrList{personInfo}); }
    void addPersons(const QList<WqUserPointer>& personList);
    void addPersons(const WqUserList& endpoints) { addPersons(sharedCopies(endpoints)); }
    void updatePersonRoleInfo(const WqUserPointer& personInfo);
    void delPerson(const WqUserPointer& personInfo);
    void clearPerson();
    void sortPerson() { m_model->sortPerson(); }
    void slot_reqSetTop(const QString& externalDeviceid) { m_model->setTopPerson(externalDeviceid); }
    /// Shows those whose name or its pinyin holds the text, in any case.
    void filterPerson(const QString& key) { m_proxy->setFilterFixedString(key); }
    QList<WqUserPointer> getPersonList() const { return m_model->getPersonList(); }
    WqUserPointer getMyConfInfo() const { return m_model->getMyConfInfo(); }

    // Not used by the client itself.
    void updatePerson(const WqUserPointer& personInfo);

signals:
    /// Whatever the filter shows.
    void sig_countChanged(int curCount);
    void sig_updateMyState(int nRole, int nFlag);
    void sig_reqContentShare(bool bFlag);
    void sig_reqHandUp(QString id, bool bFlag);
    void sig_reqOperator(QString id, bool bFlag);
    void sig_reqLocalMute(bool bFlag);
    void sig_reqAdminMute(QString id, bool bFlag);
    void sig_reqSetHost(QString id, bool bFlag);
    void sig_reqSetCoHost(QString id, bool bFlag);
    void sig_reqAudioMute(QString id, bool bFlag);
    void sig_reqVideoMute(QString id, bool bFlag);
    void sig_reqKick(QString id, bool bFlag);

protected:
    void keyPressEvent(QKeyEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void startDrag(Qt::DropActions) override;
    void dragMoveEvent(QDragMoveEvent* event) override;
    void dropEvent(QDropEvent* event) override;

private:
    void drag(const QPersistentModelIndex& row);

    ConfControlListModel* const m_model;
    ConfControlDelegate* const m_delegate;
    QSortFilterProxyModel* const m_proxy;
    bool m_isDragging = false;
};

/// Orders participants by their role information, the highest first, and then by name.
class ConfControlSortFilter : public QSortFilterProxyModel
{
    Q_OBJECT

public:
    using QSortFilterProxyModel::QSortFilterProxyModel;

protected:
    bool lessThan(const QModelIndex& left, const QModelIndex& right) const override;
};
