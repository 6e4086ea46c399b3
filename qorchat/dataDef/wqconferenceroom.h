#pragma once

#include "dataDef/wqperson.h"

struct WqConferenceRoomFields
{
    QString roomId;
    QString title;
    QString roomNumber; ///< The number under which participants join.
    QString ownerId;
    QString mode; ///< Of RoomMode.
    QString passcode;
    int createAt = -1;
    int participantLimit = -1;
    QString ownerAvatarUrl;
    QString ownerUserName;
    QString ownerNickName;
    bool free = true;
    QStringList userIds;
    QList<WqPerson> userInfos;
    bool usePmi = false; ///< The room's number is the owner's personal meeting id.
    bool editableUsePmi = true;
    QStringList authDepartmentIds; ///< Departments that may use the room.
    QString inviteMode;            ///< Of InviteMode, as in a conference.
    QString ownerExternalUserId;
    bool vip = false;
    bool joinBeforeHost = false;
    bool waitingRoom = false;
    bool closedCaption = false;
    bool breakoutRoom = false;
    bool watermark = false;
    bool allowInterpretation = false;
    bool chat = false;
    bool privateChat = false;
    bool fileTransfer = false;
    bool localRecording = false;
    bool cloudRecording = false;
    bool allowStream = false;
    bool allowWebinar = false;
    int webinarLimit = -1;
    bool available = true; ///< Free at the time that the user picked.
};

/// A standing meeting room of the service. The room's id is getRoomId(); the entry's own id stays empty.
class WqConferenceRoom : public Record<WqAddressBook, WqConferenceRoomFields>
{
public:
    WqConferenceRoom() = default;
    explicit WqConferenceRoom(const QJsonObject& json);

    void parse(const QJsonObject& json);
    /// Everything that the service takes, empty values included.
    QJsonObject toJson() const;
    /// The body of an update.
    QJsonObject toUpdate() const;

    /// A personal room is named after its owner, a shared one by its title.
    QString getDisplayName() const;

    RECORD_FIELD(roomId, getRoomId, setRoomId)
    /// Limited for the windows. An update sends it as it came.
    QString getTitle() const { return asName(read(&Fields::title)); }
    void setTitle(const QString& value) { write(&Fields::title, value); }
    RECORD_FIELD(roomNumber, getRoomNumber, setRoomNumber)
    RECORD_FIELD(ownerId, getOwnerId, setOwnerId)
    RECORD_FIELD(mode, getMode, setMode)
    RECORD_FIELD(passcode, getPasscode, setPasscode)
    RECORD_FIELD(createAt, getCreateAt, setCreateAt)
    RECORD_FIELD(participantLimit, getParticipantLimit, setParticipantLimit)
    RECORD_FIELD(ownerAvatarUrl, getOwnerAvatarUrl, setOwnerAvatarUrl)
    RECORD_FIELD(ownerUserName, getOwnerUserName, setOwnerUserName)
    RECORD_FIELD(ownerNickName, getOwnerNickName, setOwnerNickName)
    RECORD_FIELD(free, getFree, setFree)
    RECORD_FIELD(userIds, getUserIds, setUserIds)
    RECORD_FIELD(userInfos, getUserInfos, setUserInfos)
    RECORD_FIELD(usePmi, getUsePmi, setUsePmi)
    RECORD_FIELD(editableUsePmi, getEditableUsePmi, setEditableUsePmi)
    RECORD_FIELD(authDepartmentIds, getAuthDepartmentIds, setAuthDepartmentIds)
    RECORD_FIELD(inviteMode, getInviteMode, setInviteMode)
    RECORD_FIELD(ownerExternalUserId, getOwnerExternalUserId, setOwnerExternalUserId)
    RECORD_FIELD(vip, getVip, setVip)
    RECORD_FIELD(joinBeforeHost, getJoinBeforeHost, setJoinBeforeHost)
    RECORD_FIELD(waitingRoom, getWaitingRoom, setWaitingRoom)
    RECORD_FIELD(closedCaption, getClosedCaption, setClosedCaption)
    RECORD_FIELD(breakoutRoom, getBreakoutRoom, setBreakoutRoom)
    RECORD_FIELD(watermark, getWatermark, setWatermark)
    RECORD_FIELD(allowInterpretation, getAllowInterpretation, setAllowInterpretation)
    RECORD_FIELD(chat, getChat, setChat)
    RECORD_FIELD(privateChat, getPrivateChat, setPrivateChat)
    RECORD_FIELD(fileTransfer, getFileTransfer, setFileTransfer)
    RECORD_FIELD(localRecording, getLocalRecording, setLocalRecording)
    RECORD_FIELD(cloudRecording, getCloudRecording, setCloudRecording)
    RECORD_FIELD(allowStream, getAllowStream, setAllowStream)
    RECORD_FIELD(allowWebinar, getAllowWebinar, setAllowWebinar)
    RECORD_FIELD(webinarLimit, getWebinarLimit, setWebinarLimit)
    RECORD_FIELD(available, availble, setAvailble)

    // Not used by the client itself.
    /// Keeps the title, the owner's names, the invite mode and the departments.
    void clearAllData();
};

using WqConferenceRoomList = QList<WqConferenceRoom>;

Q_DECLARE_METATYPE(WqConferenceRoom)
