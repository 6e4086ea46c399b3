#pragma once

#include "dataDef/wqperson.h"

#include <optional>

struct WqGroupFields
{
    QString owner;
    QString creator;
    QString announcement;
    QString createTime;     ///< Display text.
    QString invitationType; ///< Who may invite: "owner" or "all".
    QString realName;       ///< The full name that the shown one comes from.
    quint64 updateTime = 0;
    QList<QSharedPointer<WqPerson>> members; ///< In the order of joining; never a null pointer.
    bool changed = true;                     ///< Details and members must be fetched again before they are shown.
    bool toDeleted = false;                  ///< The user has left the group.
    bool isChecked = false;
    std::optional<bool> isEncrypted; ///< Unknown until the service has told the group's details.
};

/// A chat group; its id is that of its room.
class WqGroup : public Record<WqAddressBook, WqGroupFields>
{
public:
    WqGroup();

    /// Takes the place of a member with the same id.
    void addMember(const QSharedPointer<WqPerson>& person);
    bool haveMember(const QString& id) const;
    QSharedPointer<WqPerson> getByUserID(const QString& id) const;
    /// Removes this very object, not one with the same id.
    void removeMember(const QSharedPointer<WqPerson>& person);
    void removeMemberByID(const QString& id);
    RECORD_FIELD(members, getMembers, setMemberList)

    /// Stores the full name and shows it without its last part: "Sales_8f3k2" as "Sales".
    void setRealName(const QString& value);
    QString getRealName() const { return read(&Fields::realName); }

    RECORD_TEXT(announcement, getannouncement, setAnnouncement, asLongText)
    RECORD_FIELD(owner, getOwner, setOwner)
    RECORD_FIELD(creator, getCreator, setCreator)
    RECORD_FIELD(createTime, getCreateTime, setCreateTime)
    RECORD_FIELD(invitationType, getInvitationType, setInvitationType)
    RECORD_FIELD(updateTime, getUpdateTime, setUpdateTime)
    RECORD_FIELD(changed, getChanged, setChanged)
    RECORD_FIELD(toDeleted, getToDeleted, setToDeleted)
    RECORD_FIELD(isChecked, getIsChecked, setIsChecked)
    bool getIsEncrypted() const { return read(&Fields::isEncrypted).value_or(false); }
    bool isEncryptionKnown() const { return read(&Fields::isEncrypted).has_value(); }
    void setIsEncrypted(bool value) { write(&Fields::isEncrypted, std::optional(value)); }

    // Not used by the client itself.
    QSharedPointer<WqPerson> getByUserName(const QString& userName) const;
    QString userNameToID(const QString& userName) const;
    void removeMemberByName(const QString& userName);
    void clearMemeber();
};

using WqGroupPtr = QSharedPointer<WqGroup>;

Q_DECLARE_METATYPE(WqGroup)
Q_DECLARE_METATYPE(WqGroupPtr)
