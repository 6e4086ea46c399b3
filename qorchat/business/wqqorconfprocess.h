#pragma once

#include "business/wqqorprocess.h"
#include "dataDef/wqconference.h"
#include "dataDef/wqconferenceroom.h"

#include <QObject>

/// Conferences, their templates, and meeting rooms.
///
/// An operation with the name of a request prepares its reply; the facade sends the request itself afterwards.
class WqQorConfProcess : public QObject, public WqQorProcess
{
    Q_OBJECT

public:
    explicit WqQorConfProcess(QObject* parent = nullptr);

    QString sign() override { return "wqqorconf"; }

    // Scheduled conferences.
    void conf_ping(const QString& conferenceId, const QString& externalDeviceId);
    void conf_search(qint64 startTime, qint64 endTime, const QString& participantId);
    void conf_info(const QString& conferenceId);
    void conf_shortinfo(const QString& conferenceId);
    void conf_update(const WqConference& conference);
    void conf_create(const WqConference& conference);
    void conf_del(const QString& conferenceId);

    // Meeting rooms.
    void room_search(const QString& userId);
    void room_avaliable();
    void room_myown();
    void room_info(const QString& roomId);
    void room_update(const WqConferenceRoom& room);
    void room_del(const QString& roomId);

    // Templates.
    void confTemplateDetail(const QString& templateId);
    void confTemplateUpdate(const WqConference& conference);
    void confTemplateCreate(const WqConference& conference);
    void confTemplateDelete(const QString& templateId);
    void confTemplateSearch(const QString& userId);

    // The running conference.
    void confControl_join(const WqConference& conference);
    void confControl_terminate(const QString& conferenceId);
    void confControl_TurnAsController();
    void confControl_AddParticipant(const QString& conferenceId, const WqUserList& persons);
    void confControl_layout(const QString& conferenceId, const QString& layout);
    void confControl_muteaudio(const QString& conferenceId, const QString& guid, bool mute);
    void confControl_adminallowunmute(const QString& conferenceId, bool allow);
    void confControl_handup(const QString& conferenceId, const QString& guid, bool handUp);
    void confControl_signing(const QString& conferenceId, const QString& externalDeviceId, bool signedIn);
    void confControl_rolling(const QString& conferenceId, const QString& externalDeviceId, bool present);
    void confControl_disconnectparticipant(const QString& conferenceId, const QString& externalDeviceId);
    void confControl_confExtend(const QString& conferenceId, int minutes, const QStringList& deletedConferenceIds);
    void confControl_contentshare(const QString& conferenceId, const QString& externalDeviceId, bool open);
    void confControl_endpoints(const QString& conferenceId);
    void confControl_refuse(const QString& conferenceId, const QString& participantId);
    void confPrerecord(const QString& conferenceId);
    void confSyncdata(const QString& kind, bool on);
};
