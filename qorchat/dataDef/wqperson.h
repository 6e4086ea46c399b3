#pragma once

#include "dataDef/wqaddressbook.h"

#include <QJsonObject>
#include <QStringList>

struct WqPersonFields
{
    /// The account at the outside meeting service.
    struct ServerAvInfo
    {
        QString externalUserName;
        QString externalUserId; ///< Decimal text.
        QString externalCredential;
    };

    ServerAvInfo avinfo;
    QString status = "offline"; ///< Presence.
    bool active = true;
    QString name;         ///< A device's name.
    QString nameKey;      ///< What a search finds the name by: its pinyin.
    QString remarkKey;    ///< The same for the remark name.
    QString userName;     ///< Login name at the chat server.
    QString dispUserName; ///< A device's description.
    QString remarkName;   ///< What the signed-in user calls this person.
    QString phoneNum;     ///< A device's dial number.
    QString email;        ///< A device's serial number.
    bool isChecked = false;
    bool canEdit = true;   ///< Selection lists let the user remove the person.
    bool isHandUp = false; ///< In device and participant lists: this is a meeting-room device.
    bool isLecturer = false;
    bool isOperator = false;
    bool isHost = false;
    bool isCohost = false;
    bool audioMute = false;
    bool adminMuteAudio = false; ///< Muted by the host or an administrator.
    bool localMuteAudio = false; ///< Muted by the person.
    bool videoMute = false;
    bool haveCamera = true;
    bool haveMicphone = true;
    bool connection = false; ///< The endpoint is connected to the meeting.
    bool blocked = false;
    QString externalId; ///< The participant at the meeting service.
    QString externalGuid;
    QString externalDeviceid; ///< The person's connection at the meeting service.
    QString endpointType;
    QString model;
    QString regUserType; ///< For example "system-user" or "guest".
    bool reject = false;
    QString reqStatus;    ///< State of a friend request with this person.
    QString defaultSetId; ///< The classification under which the address book delivered the person.
    quint64 remainTime = 0;
    QString myOwnDialNumber;
    QStringList roles;
};

/// A user, friend, group member or conference participant; a meeting-room device as well, with the type "ENDPOINT".
class WqPerson : public Record<WqAddressBook, WqPersonFields>
{
public:
    using __SERVERAVINFO = WqPersonFields::ServerAvInfo;

    WqPerson();

    QString getName() const override { return read(&Fields::name); }
    /// Fills the pinyin too, unless a remark name or a pinyin is there.
    void setName(const QString& value) override;
    /// A remark name decides the pinyin.
    void setRemarkName(const QString& value);
    QString getRemarkName() const { return read(&Fields::remarkName); }
    /// The remark name, else the name, else the user name.
    QString getDisplayName() const;

    /// Makes this person a meeting-room device.
    void setDevice(const QString& id, const QString& name);

    /// The chat server's user object; false when it is empty.
    bool parse(const QJsonObject& json);
    /// The user object of a friend request.
    void parseFromReq(const QJsonObject& json);

    /// What the participant views hand each other when a person is dragged.
    QString toMimeDataJson() const;
    void fromMimeDataJson(const QString& text);

    /// Whether the text occurs in the person's names or their pinyin, in any case; an empty text matches nobody.
    bool searchPerson(const QString& text) const;

    RECORD_FIELD(avinfo, getAvinfo, setAvinfo)
    RECORD_FIELD(status, getStatus, setStatus)
    RECORD_FIELD(active, getActive, setActive)
    RECORD_TEXT(userName, getUserName, setUserName, asName)
    RECORD_TEXT(dispUserName, getDispUserName, setDispUserName, asName)
    RECORD_FIELD(phoneNum, getPhoneNum, setPhoneNum)
    RECORD_FIELD(email, getEmail, setEmail)
    RECORD_FIELD(isChecked, getIsChecked, setIsChecked)
    RECORD_FIELD(canEdit, getCanEdit, setCanEdit)
    RECORD_FIELD(isHandUp, getIsHandUp, setIsHandUp)
    RECORD_FIELD(isLecturer, getIsLecturer, setIsLecturer)
    RECORD_FIELD(isOperator, getIsOperator, setIsOperator)
    RECORD_FIELD(isHost, getIsHost, setIsHost)
    RECORD_FIELD(isCohost, getIsCohost, setIsCohost)
    RECORD_FIELD(audioMute, getAudioMute, setAudioMute)
    RECORD_FIELD(adminMuteAudio, getAdminMuteAudio, setAdminMuteAudio)
    RECORD_FIELD(localMuteAudio, getLocalMuteAudio, setLocalMuteAudio)
    RECORD_FIELD(videoMute, getVideoMute, setVideoMute)
    RECORD_FIELD(haveCamera, getHaveCamera, setHaveCamera)
    RECORD_FIELD(haveMicphone, getHaveMicphone, setHaveMicphone)
    RECORD_FIELD(connection, getConnection, setConnection)
    RECORD_FIELD(blocked, getBlocked, setBlocked)
    RECORD_FIELD(externalId, getExternalId, setExternalId)
    RECORD_FIELD(externalGuid, getExternalGuid, setExternalGuid)
    RECORD_FIELD(externalDeviceid, getExternalDeviceid, setExternalDeviceid)
    RECORD_FIELD(endpointType, getEndpointType, setEndpointType)
    RECORD_TEXT(model, getModel, setModel, asName)
    RECORD_FIELD(regUserType, getRegUserType, setRegUserType)
    RECORD_FIELD(reject, getReject, setReject)
    RECORD_FIELD(reqStatus, getReqStatus, setReqStatus)
    RECORD_FIELD(defaultSetId, getDefaultSetId, setDefaultSetId)
    RECORD_FIELD(remainTime, getRemainTime, setRemainTime)
    RECORD_FIELD(myOwnDialNumber, getMyOwnDialNumber, setMyOwnDialNumber)
    RECORD_FIELD(roles, getRoles, setRoles)

    // Not used by the client itself.
    /// A text that holds the user object as "user"; false when it isn't JSON.
    bool parseFromString(const QString& text);
    /// The user manager's whole reply. The result is always false.
    bool parseFromUserManager(const QString& text);
    /// The user manager's data object.
    bool parseinfoByID(const QJsonObject& json);

private:
    class Name;
    void store(const Name& name);
    void storeRemark(const Name& name);
};

using WqUserPointer = QSharedPointer<WqPerson>;
using WqUserList = QList<WqPerson>;
using wQUserPtrList = QList<WqUserPointer>;
using wqUserPtrList = wQUserPtrList;

/// Fresh copies, for views that hold persons by pointer.
QList<QSharedPointer<WqPerson>> sharedCopies(const QList<WqPerson>& persons);

Q_DECLARE_METATYPE(WqPerson)
Q_DECLARE_METATYPE(WqUserPointer)
