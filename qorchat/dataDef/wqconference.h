#pragma once

#include "dataDef/conferencevalues.h"
#include "dataDef/wqconflayout.h"
#include "dataDef/wqlocalconfroom.h"
#include "dataDef/wqperson.h"

#include <QDateTime>
#include <QJsonArray>
#include <QVector>

/// Times are milliseconds: since the epoch, or a length.
struct WqConferenceFields
{
    enum CONF_TYPE { GENERAL = 0, RECURRING = 1 };

    /// How those who are invited hear of it.
    struct NotifyType
    {
        bool mail = false;
        bool message = false;
    };

    QString id; ///< Conference id, or template id in a template.
    QString roomId;
    QString title;
    QString externalConferenceId;
    QString associateGroupId; ///< The chat group of the conference.
    QString passCode;
    QString ownerId;
    QString inviteMode = InviteMode::OPEN_TO_GUESTS;
    QString layout = "auto";
    QString externalDialNumber;
    QString avHostAddr;
    QString status; ///< Of ConfStatus.
    QString ownerAvatarUrl;
    QString ownerUserName;
    QString ownerNickName;
    QString ownerType; ///< "ENDPOINT" when the owner is a device.
    QString ownerExternalUserId;
    QString conferenceDialNumber; ///< The number under which people join.
    bool usePmi = true;           ///< Held in the owner's personal room.
    bool immediate = true;        ///< Starts at once.
    bool isCrossDays = false;
    QString callType; ///< Of CallType.
    QList<WqPerson> participants;
    QList<WqPerson> endpoints;
    QStringList deviceIds;
    double startTime = -1; ///< 0 starts at once; in a series made here, the time of day to add to the first day.
    double duration = -1;
    double endTime = -1;
    double queryTime = -1; ///< The service's clock when it answered.
    int participantLimit = -1;
    bool mute = false;
    bool connection = false;
    bool videoMute = false;
    bool muteAll = false;
    bool allowUnmute = false;
    bool recordStatus = false;
    bool hostVideoWhenEntering = true;
    bool participantVideoWhenEntering = true;
    QList<WqLocalConfRoom> localRooms;
    WqConfLayout confLayout;
    QJsonArray screens;
    QString roomTitle;
    bool isRecord = false;
    bool isLocked = false;
    bool force = false; ///< Create it although it collides with another one.
    CONF_TYPE confType = GENERAL;
    QString cron = "";
    qint64 nextFireTime = -1;
    QString parentId = "";           ///< The series of which this is an occurrence.
    qint64 recurrenceStartTime = -1; ///< First day of the series, at its start.
    qint64 recurrenceEndTime = -1;   ///< Last day of the series, at its end.
    QVector<qint64> excludeStartTimes;
    bool waitingRoom = false;
    bool joinBeforeHost = true;
    bool watermark = false;
    bool enableInterpretation = false;
    bool enableStream = false;
    QString streamUrl;
    QString streamKey;
    QString pageUrl;
    bool enableWebinar = false;
    QString templateName;
    NotifyType notifyType;
};

/// A conference that is scheduled, running or over, an occurrence of a series, or a template.
class WqConference : public Record<WqAddressBook, WqConferenceFields>
{
public:
    using CONF_TYPE = WqConferenceFields::CONF_TYPE;
    using NotifyType = WqConferenceFields::NotifyType;

    WqConference();
    explicit WqConference(const QJsonObject& json);

    void parse(const QJsonObject& json);
    /// What creates or starts a conference or a template.
    QJsonObject toJson() const;
    /// What changes one.
    QJsonObject toUpdate() const;
    /// Turns an occurrence of a series into a conference of its own, and returns it; nothing for any other conference.
    WqConference recurrConfToGeneral();

    QString getId() const override { return read(&Fields::id); }
    void setId(const QString& value) override { write(&Fields::id, value); }

    /// The room's title, else one made from the owner's name.
    QString getRoomTitle() const;
    /// The nick name, else the user name.
    QString getOwnerDisplayName() const;
    /// The translated name of the invite mode; empty for an unknown one.
    QString getInviteModeStr() const;
    /// The start that the conference lists put into the order text, else 0.
    qint64 getConfStartTimeByorder() const;
    /// When the day of the start begins here.
    qint64 getStartDate() const;
    qint64 getStartTimeMsecsSinceStartOfDay() const;
    /// Whether this is an occurrence of a series.
    bool isRecurrConf() const;
    /// Fresh copies.
    QList<QSharedPointer<WqPerson>> getParticipantsPtr() const;

    RECORD_FIELD(roomId, getRoomId, setRoomId)
    /// Limited for the windows. An update sends it as it came.
    QString getTitle() const { return asName(read(&Fields::title)); }
    void setTitle(const QString& value) { write(&Fields::title, value); }
    RECORD_FIELD(externalConferenceId, getExternalConferenceId, setExternalConferenceId)
    RECORD_FIELD(associateGroupId, getAssociateGroupId, setAssociateGroupId)
    RECORD_FIELD(passCode, getPassCode, setPassCode)
    RECORD_FIELD(ownerId, getOwnerId, setOwnerId)
    RECORD_FIELD(inviteMode, getInviteMode, setInviteMode)
    RECORD_FIELD(layout, getLayout, setLayout)
    RECORD_FIELD(externalDialNumber, getExternalDialNumber, setExternalDialNumber)
    RECORD_FIELD(avHostAddr, getAvHostAddr, setAvHostAddr)
    RECORD_FIELD(status, getStatus, setStatus)
    RECORD_FIELD(ownerAvatarUrl, getOwnerAvatarUrl, setOwnerAvatarUrl)
    RECORD_FIELD(ownerUserName, getOwnerUserName, setOwnerUserName)
    RECORD_FIELD(ownerNickName, getOwnerNickName, setOwnerNickName)
    RECORD_FIELD(ownerType, getOwnerType, setOwnerType)
    RECORD_FIELD(ownerExternalUserId, getOwnerExternalUserId, setOwnerExternalUserId)
    RECORD_FIELD(conferenceDialNumber, getConferenceDialNumber, setConferenceDialNumber)
    RECORD_FIELD(usePmi, getUsePmi, setUsePmi)
    RECORD_FIELD(immediate, getImmediate, setImmediate)
    RECORD_FIELD(isCrossDays, getIsCrossDays, setIsCrossDays)
    RECORD_FIELD(callType, getCallType, setCallType)
    RECORD_FIELD(participants, getParticipants, setParticipants)
    RECORD_FIELD(endpoints, getEndpoints, setEndpoints)
    RECORD_FIELD(deviceIds, getDeviceIDs, setDeviceIDs)
    RECORD_FIELD(startTime, getStartTime, setStartTime)
    RECORD_FIELD(duration, getDuration, setDuration)
    RECORD_FIELD(endTime, getEndTime, setEndTime)
    RECORD_FIELD(queryTime, getQueryTime, setQueryTime)
    RECORD_FIELD(participantLimit, getParticipantLimit, setParticipantLimit)
    RECORD_FIELD(mute, getMute, setMute)
    RECORD_FIELD(connection, getConnection, setConnection)
    RECORD_FIELD(videoMute, getVideoMute, setVideoMute)
    RECORD_FIELD(muteAll, getMuteAll, setMuteAll)
    RECORD_FIELD(allowUnmute, getAllowUnmute, setAllowUnmute)
    RECORD_FIELD(recordStatus, getRecordStatus, setRecordStatus)
    RECORD_FIELD(localRooms, getLocalRooms, setLocalRooms)
    RECORD_FIELD(confLayout, getConfLayout, setConfLayout)
    RECORD_FIELD(screens, getScreens, setScreens)
    void setRoomTitle(const QString& value) { write(&Fields::roomTitle, value); }
    RECORD_FIELD(isRecord, getIsRecord, setIsRecord)
    RECORD_FIELD(isLocked, getIsLocked, setIsLockd)
    RECORD_FIELD(force, getForce, setForce)
    RECORD_FIELD(confType, getConfType, setConfType)
    RECORD_FIELD(cron, getCron, setCron)
    RECORD_FIELD(nextFireTime, getNextFireTime, setNextFireTime)
    RECORD_FIELD(parentId, getParentId, setParentId)
    RECORD_FIELD(recurrenceStartTime, getRecurrenceStartTimeTime, setRecurrenceStartTimeTime)
    RECORD_FIELD(recurrenceEndTime, getRecurrenceEndTime, setRecurrenceEndTime)
    RECORD_FIELD(excludeStartTimes, getExcludeStartTimes, setExcludeStartTimes)
    RECORD_FIELD(waitingRoom, getWaitingRoom, setWaitingRoom)
    RECORD_FIELD(joinBeforeHost, getJoinBeforeHost, setJoinBeforeHost)
    RECORD_FIELD(watermark, getWatermark, setWatermark)
    RECORD_FIELD(enableInterpretation, getEnableInterpretation, setEnableInterpretation)
    RECORD_FIELD(enableStream, getEnableStream, setEnableStream)
    RECORD_FIELD(streamUrl, getStreamUrl, setStreamUrl)
    RECORD_FIELD(streamKey, getStreamKey, setStreamKey)
    RECORD_FIELD(pageUrl, getPageUrl, setPageUrl)
    RECORD_FIELD(enableWebinar, getEnableWebinar, setEnableWebinar)
    RECORD_FIELD(templateName, getTemplateName, setTemplateName)
    RECORD_FIELD(notifyType, getNotifyType, setNotifyType)

    // Not used by the client itself.
    /// Empties the record for reuse; the owner's names, the dial number and the notification choice stay.
    void clearAllData();
    void setInviteModeByStr(const QString& name);
    QList<QSharedPointer<WqPerson>> getEndpointsPtr() const;
};

using WqConferenceList = QList<WqConference>;

/// A conference's time, as the clock here shows it.
QDateTime momentOf(double msecsSinceEpoch);

Q_DECLARE_METATYPE(WqConference)
Q_DECLARE_METATYPE(WqConference::NotifyType)
