// Requests about scheduled conferences, templates, meeting rooms and places.

#include "business/wqqorconfprocess.h"
#include "business/wqqoruiinterface.h"
#include "common/wqappcontext.h"
#include "confsdk_names.h"
#include "dataDef/conferencevalues.h"
#include "sdkresult.h"

#include <QUrl>

namespace CONF = QORCLOUD::CONF;

namespace {

QJsonObject versioned(QJsonObject request)
{
    request.insert("version", "2.0");
    return request;
}

/// A record travels as text inside its request.
QString payloadOf(const QJsonObject& record)
{
    return WqJsonConvert::QJsonToString(record);
}

const char* invitationLanguage()
{
    return WqConfigMgr::systemLang() != 0 ? "zh_cn" : "en";
}

QJsonObject freeRoomRequest(qlonglong startTime, qlonglong endTime, bool distinguish, const QString& excluded)
{
    return versioned({{"starttime", startTime},
                      {"endtime", endTime},
                      {"distinguish", distinguish},
                      {"excludeconferenceid", excluded}});
}

} // namespace

void WqQorUIInterface::askConference(const char* command, const QJsonObject& request)
{
    askConferenceText(command, WqJsonConvert::QJsonToString(request));
}

void WqQorUIInterface::askConferenceText(const char* command, const QString& request)
{
    if (QORCLOUD::SDKManager::getInstance()->sendCommand("CONF", command, request.toStdString()) != SDK_OK) {
        const QJsonObject refusal{{"reqdata", request}, {"result", QJsonObject{{"type", "SDK_UNINITIALIZED"}}}};
        emit sig_dealCommon(command, WqJsonConvert::QJsonToString(refusal));
    }
}

void WqQorUIInterface::askWithTag(const char* command, const QJsonObject& request, unsigned int tag)
{
    QMetaObject::invokeMethod(this, [this, command, tag, text = WqJsonConvert::QJsonToString(request)] {
        m_conferences->expect(command, text, tag);
        askConferenceText(command, text);
    });
}

void WqQorUIInterface::slot_confPing(const QString& conferenceid, const QString& externaldeviceid)
{
    askConference(CONF::PING, {{"conferenceid", conferenceid}, {"externaldeviceid", externaldeviceid}});
}

void WqQorUIInterface::slot_confSearch(qlonglong startTime, qlonglong endTime, uint count, uint offset,
                                       const QString& participantID, unsigned int tag)
{
    askWithTag(CONF::SEARCH,
               versioned({{"startTime", startTime},
                          {"endTime", endTime},
                          {"participantID", participantID},
                          {"count", qint64(count)},
                          {"offset", qint64(offset)}}),
               tag);
}

void WqQorUIInterface::slot_confSearchWithLimit(qlonglong, qlonglong, uint count, uint offset, bool future,
                                                bool history, unsigned int tag)
{
    askWithTag(CONF::SEARCH,
               versioned({{"future", future ? "true" : "false"},
                          {"history", history ? "true" : "false"},
                          {"participantID", m_context->currentUserID()},
                          {"count", qint64(count)},
                          {"offset", qint64(offset)}}),
               tag);
}

void WqQorUIInterface::slot_confCalendarPreview(qlonglong startTime, qlonglong endTime, const QString& participantID)
{
    askConference(CONF::CALENDARPREVIEW,
                  versioned({{"startTime", startTime}, {"endTime", endTime}, {"participantID", participantID}}));
}

void WqQorUIInterface::slot_confInfo(const QString& confid, const QString&, unsigned int tag)
{
    askWithTag(CONF::INFO, versioned({{"confid", confid}}), tag);
}

void WqQorUIInterface::slot_shortConfInfo(const QString& confid, const QString&, unsigned int tag)
{
    askWithTag(CONF::SHORTINFO, versioned({{"confid", confid}}), tag);
}

void WqQorUIInterface::slot_confUpdate(const WqConference& confinfo, unsigned int tag)
{
    askWithTag(CONF::UPDATE, versioned({{"confid", confinfo.getId()}, {"payload", payloadOf(confinfo.toUpdate())}}),
               tag);
}

void WqQorUIInterface::slot_confCreate(const WqConference& confc, unsigned int tag)
{
    const QJsonObject request = versioned({{"payload", payloadOf(confc.toJson())}});
    if (!m_conferences->beginCreation(request, tag)) {
        return;
    }
    askWithTag(CONF::CREATE, request, tag);
    if (confc.getCallType() == CallType::ADHOC && confc.getForce()) {
        m_context->setAdhocConfByCreate({}); // The user isn't asked a second time.
    }
}

void WqQorUIInterface::slot_confDel(const QString& confID)
{
    askConference(CONF::CONFDELETE, versioned({{"confid", confID}}));
}

void WqQorUIInterface::slot_sharingConfInfo(const QString& confId, unsigned int tag)
{
    askWithTag(CONF::SHAREDLINK, {{"conferenceid", confId}, {"lang", invitationLanguage()}}, tag);
}

void WqQorUIInterface::slot_confTemplateDetail(const QString& confTemplateID)
{
    askConference(CONF::TEMPLATEDETAIL, {{"confid", confTemplateID}});
}

void WqQorUIInterface::slot_confTemplateUpdate(const WqConference& confTemplate, unsigned int tag)
{
    askWithTag(CONF::TEMPLATEUPDATE,
               {{"templateid", confTemplate.getId()}, {"payload", payloadOf(confTemplate.toUpdate())}}, tag);
}

void WqQorUIInterface::slot_confTemplateCreate(const WqConference& confTemplate)
{
    askConference(CONF::TEMPLATECREATE, {{"payload", payloadOf(confTemplate.toJson())}});
}

void WqQorUIInterface::slot_confTemplateDelete(const QString& confTemplateID)
{
    askConference(CONF::TEMPLATEDELETE, {{"templateid", confTemplateID}});
}

void WqQorUIInterface::slot_confTemplateSearch(const QString& userID)
{
    askConference(CONF::TEMPLATESEARCH, {{"userid", userID}});
}

void WqQorUIInterface::slot_confRoomSearch(const QString& userid)
{
    askConference(CONF::ROOMSEARCH, versioned({{"userid", userid}}));
}

void WqQorUIInterface::slot_confRoomAvaliable(qlonglong startTime, qlonglong endTime, bool distinguish,
                                              const QString& excludeconferenceid, unsigned int tag)
{
    askWithTag(CONF::ROOMAVAILABLE, freeRoomRequest(startTime, endTime, distinguish, excludeconferenceid), tag);
}

void WqQorUIInterface::slot_confRoomAvaliableRecurr(qlonglong startTime, qlonglong endTime,
                                                    qlonglong m_recurrenceStartTime, qlonglong m_recurrenceEndTime,
                                                    const QString& cron, bool distinguish,
                                                    const QString& excludeconferenceid, unsigned int tag)
{
    QJsonObject request = freeRoomRequest(startTime, endTime, distinguish, excludeconferenceid);
    request.insert("recurrencestarttime", m_recurrenceStartTime);
    request.insert("recurrenceendtime", m_recurrenceEndTime);
    request.insert("cron", QString::fromLatin1(QUrl::toPercentEncoding(cron)));
    askWithTag(CONF::ROOMAVAILABLE, request, tag);
}

void WqQorUIInterface::slot_confRoominfo(const QString& roomid)
{
    askConference(CONF::ROOMINFO, versioned({{"roomid", roomid}}));
}

void WqQorUIInterface::slot_confRoomupdate(const WqConferenceRoom& roomInfo)
{
    askConference(CONF::ROOMUPDATE, {{"roomid", roomInfo.getRoomId()}, {"payload", payloadOf(roomInfo.toUpdate())}});
}

// The service makes rooms itself, and a passcode changes with its room.
void WqQorUIInterface::slot_confRoomcreate(const WqConferenceRoom&) {}
void WqQorUIInterface::slot_confRoomChangePassWord(const QString&, const QString&) {}

void WqQorUIInterface::slot_confRoomdel(const QString& roomid)
{
    askConference(CONF::ROOMDELETE, {{"roomid", roomid}});
}

void WqQorUIInterface::slot_myConfRoom()
{
    askConference(CONF::ROOMOWNER, {{"userid", m_context->currentUserID()}});
}

void WqQorUIInterface::slot_updateDevicename(const QString& deviceId, const QString& deviceName)
{
    askConference(CONF::UPDATEDEVICENAME, {{"deviceid", deviceId}, {"devicename", deviceName}});
}

void WqQorUIInterface::slot_localConfRoomDetail(const QString& localRoomId)
{
    askConference(CONF::LOCALROOMDETAIL, {{"localRoomId", localRoomId}});
}

void WqQorUIInterface::slot_localConfRoomSearch()
{
    askConferenceText(CONF::LOCALROOMSEARCH, "null");
}

void WqQorUIInterface::slot_sharingConfRoomInfo(const QString& confroomId, unsigned int tag)
{
    askWithTag(CONF::ROOMSHAREDLINK, {{"roomid", confroomId}, {"lang", invitationLanguage()}}, tag);
}
