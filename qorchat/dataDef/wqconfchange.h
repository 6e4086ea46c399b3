#pragma once

#include "dataDef/wqperson.h"

/// What the service says has changed in a running conference: an option, a participant or an endpoint.
class WqConfChange
{
public:
    /// An option of the conference ("confmgr_conference_change").
    void parse(const QJsonObject& json);
    /// A participant ("confmgr_participant_change", "confmgr_participant_request").
    void parseFromParticipant(const QJsonObject& json);
    /// A connection in the meeting ("confmgr_endpoint_change", "confmgr_endpoint_request").
    void parseFromEndPoint(const QJsonObject& json);

    QString getEvent() const { return m_event; }
    void setEvent(const QString& value) { m_event = value; }
    QString getConfId() const { return m_confId; }
    void setConfId(const QString& value) { m_confId = value; }
    QString getExternalConfId() const { return m_externalConfId; }
    void setExternalConfId(const QString& value) { m_externalConfId = value; }
    QString getParticipantID() const { return m_participantID; }
    void setParticipantID(const QString& value) { m_participantID = value; }
    /// What changed, for example "confmgr_endpoint_audio_mute".
    QString getOperation() const { return m_operation; }
    void setOperation(const QString& value) { m_operation = value; }
    bool getMuteAll() const { return m_muteAll; }
    void setMuteAll(bool value) { m_muteAll = value; }
    bool getAllowUnmute() const { return m_allowUnmute; }
    void setAllowUnmute(bool value) { m_allowUnmute = value; }
    bool getRecordStatus() const { return m_recordStatus; }
    void setRecordStatus(bool value) { m_recordStatus = value; }
    bool getLockStatus() const { return m_lockStatus; }
    void setLockStatus(bool value) { m_lockStatus = value; }
    /// Whom the change is about.
    WqPerson getPerson() const { return m_person; }
    void setPerson(const WqPerson& value) { m_person = value; }
    void setpersonAvatar(const QString& localPath) { m_person.setLocalPath(localPath); }
    QString getInviteMode() const { return m_inviteMode; }
    void setInviteMode(const QString& value) { m_inviteMode = value; }

private:
    QString m_event;
    QString m_confId;
    QString m_externalConfId;
    QString m_participantID;
    QString m_operation;
    bool m_muteAll = false;
    bool m_allowUnmute = false;
    bool m_recordStatus = false;
    bool m_lockStatus = false;
    WqPerson m_person;
    QString m_inviteMode;
};

Q_DECLARE_METATYPE(WqConfChange)
