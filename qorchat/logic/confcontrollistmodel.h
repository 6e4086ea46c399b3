#pragma once

#include "dataDef/wqperson.h"

#include <QAbstractListModel>

/// A participant's part in the meeting.
namespace MeetingRole {

enum : int { Unknown = -1, Host = 1, Cohost = 2, Attendee = 3 };
/// Added for whoever owns the conference.
constexpr int OWNER = 10;

int infoOf(const WqPerson& person);

inline int of(int roleInfo)
{
    return roleInfo % OWNER;
}

inline bool leads(int role)
{
    return role == Host || role == Cohost;
}

} // namespace MeetingRole

QStringList deviceIdsOf(const wqUserPtrList& persons);

/// Who is in the running meeting, one row for each device. The records are shared with whoever hands them in.
class ConfControlListModel : public QAbstractListModel
{
    Q_OBJECT

public:
    enum Role : int {
        Role_Id = Qt::UserRole + 1,
        Role_Name,
        Role_RoleInfo, ///< See MeetingRole.
        Role_Avatar,
        Role_EndpointType,
        Role_RegUserType,
        Role_HandUp,
        Role_Host,
        Role_Cohost,
        Role_AdminMuteAudio,
        Role_LocalMuteAudio,
        Role_AudioMute,
        Role_VideoMute,
        Role_HaveMicphone,
        Role_HaveCamera,
        Role_ExternalDeviceid,
        Role_SearchKey,
        Role_MyRoleInfo, ///< That of this device, in every row.
        Role_Person
    };

    using QAbstractListModel::QAbstractListModel;

    /// Replaces the record of a device that is there already.
    void addPerson(const WqUserPointer& person);
    void updatePerson(const WqUserPointer& person);
    void delPerson(const QString& externalDeviceid);
    /// The role is one from Role_HandUp to Role_HaveCamera.
    void updatePersonFlag(const QString& externalDeviceid, int role, bool flag);
    /// The id "Clear" with 0 forgets everybody's.
    void setPersonRoleInfo(const QString& externalDeviceid, int roleInfo);
    void updatePersonMuteAllFlag(bool flag);
    void setTopPerson(const QString& externalDeviceid);
    /// Into the order that was saved for the current conference.
    void sortPerson();
    void clearPerson();
    void updateData();

    // Null for somebody who isn't there.
    WqUserPointer getPersonByExternalDeviceid(const QString& externalDeviceid) const;
    WqUserPointer getPersonById(const QString& userId) const;
    /// The own row, else the own entry among those who were invited.
    WqUserPointer getMyConfInfo() const;
    wqUserPtrList getPersonList() const { return m_persons; }

    int rowCount(const QModelIndex& parent = {}) const override;
    QVariant data(const QModelIndex& index, int role) const override;
    Qt::ItemFlags flags(const QModelIndex& index) const override;

    // Moving rows by dragging them.
    void setDragDropEnable(bool enable) { m_isDraggable = enable; }
    QStringList mimeTypes() const override;
    QMimeData* mimeData(const QModelIndexList& indexes) const override;
    bool canDropMimeData(const QMimeData* data, Qt::DropAction, int, int, const QModelIndex&) const override;
    bool dropMimeData(const QMimeData* data, Qt::DropAction action, int row, int column,
                      const QModelIndex& parent) override;
    Qt::DropActions supportedDropActions() const override { return Qt::MoveAction; }
    bool removeRows(int row, int count, const QModelIndex& parent = {}) override;

signals:
    /// A value of this device's row is new: a Role, and 0, 1 or the role information.
    void sig_updateMyState(int nRole, int nFlag);
    void sig_onAddPerson(QSharedPointer<WqPerson> person);

private:
    int rowOf(const QString& externalDeviceid) const;
    int roleInfoOf(const QString& externalDeviceid) const;
    QString describe(const WqPerson& person) const;
    void insert(int row, const WqUserPointer& person);
    void reportIfMine(const WqPerson& person);

    wqUserPtrList m_persons;
    QMap<QString, int> m_roleInfos; ///< By device.
    bool m_isDraggable = false;
};
