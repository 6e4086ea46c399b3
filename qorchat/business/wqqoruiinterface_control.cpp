// Requests that steer the running conference.

#include "business/wqqoruiinterface.h"
#include "common/wqappcontext.h"
#include "confsdk.h"

#include <QDateTime>
#include <QDebug>
#include <QJsonArray>

namespace CONF = QORCLOUD::CONF;

namespace {

// Carries the user's commands for a conference to the conference library. Most slots pass a
// request constant and a JSON object to askConference; ending or leaving the meeting calls the
// media service directly, and slot_endpoints goes through askWithTag. The helpers in front build
// what needs more than a plain pair: invitees, attendance results and the pointer to the media
// service. Conference ids come from the caller, but slot_endpoints can fall back to the current
// conference. Key spellings differ between requests, such as confid and conferenceid, so they
// can't be copied from one to another.
QJsonObject inviteeOf(const WqPerson& person)
{
    if (person.getType() == "ENDPOINT") {
        // For a device, getIsHandUp tells whether it is a meeting-room device, because
        // deal_getDeviceList stores isMeetingRoomDevice through setIsHandUp. It doesn't mean a
        // raised hand here.
        return {{"deviceId", person.getId()},
                {"deviceName", person.getName()},
                {"meetingRoomDevice", person.getIsHandUp()},
                {"type", "ENDPOINT"}};
    }
    // Whatever type isn't exactly "ENDPOINT" is sent as a user, an empty type included.
    return {{"userId", person.getId()},
            {"externalId", person.getExternalId()},
            {"isLecturer", person.getIsLecturer()},
            {"isOperator", person.getIsOperator()},
            {"type", "USER"}};
}

QJsonObject attendance(const QString& externalDeviceId, const char* action, bool present)
{
    // Signing and the roll call share these three fields; actionType tells them apart, and result
    // says whether the person was present.
    return {{"externalDeviceId", externalDeviceId}, {"actionType", action}, {"result", present}};
}

QORCLOUD::AVSDK* mediaService()
{
    auto* conference = QORCLOUD::SDKManager::getInstance()->getConfService();
    // Gives null when there is no conference service, so callers must test the pointer before
    // using it.
    return conference ? conference->getMediaService() : nullptr;
}

} // namespace

void WqQorUIInterface::slot_ConfControljoin(const WqConference& confinfo)
{
    askConference(CONF::JOIN,
                  {{"dialnumber", confinfo.getConferenceDialNumber()}, {"passcode", confinfo.getPassCode()}});
}

void WqQorUIInterface::slot_ConfControlterminate(const QString& confid)
{
    askConference(CONF::TERMINATE, {{"confid", confid}, {"version", "2.0"}});
}

void WqQorUIInterface::slot_ConfControlTurnAsController(const QString& confid, const QString& extDevID)
{
    askConference(CONF::TURNASCONTROLLER, {{"conferenceid", confid}, {"externaldeviceid", extDevID}});
}

void WqQorUIInterface::slot_ConfControlAddParticipant(const QString& confid, const WqUserList& userList,
                                                      WqConference::NotifyType nofity)
{
    // An empty userList still leads to a request, with an empty array of participants.
    QJsonArray invitees;
    for (const WqPerson& person : userList) {
        invitees.append(inviteeOf(person));
    }
    // The two notification switches go by position, mail first and message second, so their order
    // must stay. Mail on and message off gives [1, 0].
    askConference(CONF::ADDPARTICIPANT, {{"confid", confid},
                                         {"participants", invitees},
                                         {"enableNotification", QJsonArray{int(nofity.mail), int(nofity.message)}}});
}

void WqQorUIInterface::slot_ConfControllayout(const QString& confid, const QString& layout)
{
    askConference(CONF::LAYOUT, {{"confid", confid}, {"layout", layout}});
}

void WqQorUIInterface::slot_ConfControlmuteaudio(const QString& confid, const QString& guid, bool mute)
{
    askConference(CONF::MUTEAUDIO, {{"confid", confid}, {"guid", guid}, {"mute", mute}});
}

void WqQorUIInterface::slot_ConfControlmutevideo(const QString& confid, const QString& guid, bool mute)
{
    askConference(CONF::MUTEVIDEO, {{"confid", confid}, {"guid", guid}, {"mute", mute}});
}

void WqQorUIInterface::slot_ConfControlMuteaudio_local(const QString& confid, const QString& guid, bool mute)
{
    // The guid argument goes out as externaldeviceid here, while slot_ConfControlmuteaudio sends
    // it under guid.
    askConference(CONF::MUTEAUDIOLOCAL, {{"confid", confid}, {"externaldeviceid", guid}, {"mute", mute}});
}

void WqQorUIInterface::slot_confControlAdminAllowUnmute(const QString& confid, bool allow)
{
    askConference(CONF::ADMINALLOWUNMUTE, {{"confid", confid}, {"allow", allow}});
}

void WqQorUIInterface::slot_ConfControlmuteAll(const QString& confid, bool mute, bool bAllowUnmuteByself)
{
    askConference(CONF::MUTEALL, {{"confid", confid}, {"mute", mute}, {"allowUnmute", bAllowUnmuteByself}});
}

void WqQorUIInterface::slot_ConfControlauthority(const QString& confid, const QString& guid, bool authority)
{
    askConference(CONF::AUTHORITY, {{"confid", confid}, {"participantid", guid}, {"authority", authority}});
}

void WqQorUIInterface::slot_confControlMakeHost(const QString& confid, const QString& externalDeviceId)
{
    askConference(CONF::MAKEHOST, {{"confid", confid}, {"externalDeviceId", externalDeviceId}});
}

void WqQorUIInterface::slot_confControlReclaimhost(const QString& confid, const QString& externalDeviceId)
{
    askConference(CONF::RECLAIMHOST, {{"confid", confid}, {"externalDeviceId", externalDeviceId}, {"ishost", true}});
}

void WqQorUIInterface::slot_confControlMakeCohost(const QString& confid, const QString& externalDeviceId, bool bCohost)
{
    askConference(CONF::MAKECOHOST, {{"confid", confid}, {"externalDeviceId", externalDeviceId}, {"bCohost", bCohost}});
}

void WqQorUIInterface::slot_ConfControlhandup(const QString& confid, const QString& guid, bool isHandup)
{
    askConference(CONF::HANDUP, {{"confid", confid}, {"guid", guid}, {"ishandup", isHandup}});
}

void WqQorUIInterface::slot_confControllockmeeting(const QString& confid, bool bLock)
{
    askConference(CONF::LOCKMEETING, {{"confid", confid}, {"lock", bLock}});
}

void WqQorUIInterface::slot_confControlendmeeting()
{
    // Without a media service the call does nothing, and no signal tells the caller so.
    if (auto* media = mediaService()) {
        media->endMeeting();
    }
}

void WqQorUIInterface::slot_confControlleavemeeting()
{
    // Like slot_confControlendmeeting, this bypasses askConference and takes no conference id, so
    // the caller can't choose a conference here.
    if (auto* media = mediaService()) {
        media->leave();
    }
}

void WqQorUIInterface::slot_ConfControlcontentshare(const QString& confid, const QString& externalDeviceId, bool isOpen)
{
    askConference(CONF::CONTENTSHARE, {{"confid", confid}, {"externalDeviceId", externalDeviceId}, {"isOpen", isOpen}});
}

void WqQorUIInterface::slot_endpoints(const QString& confid, unsigned int purpose)
{
    // An empty confid stands for the current conference of the context. The purpose is handed on
    // as the tag of the request.
    askWithTag(CONF::ENDPOINTS, {{"confid", confid.isEmpty() ? m_context->getCurConf().getId() : confid}}, purpose);
}

void WqQorUIInterface::slot_refuseJoin(const QString& confid, const QString& partyid)
{
    askConference(CONF::REFUSE, {{"confid", confid}, {"participantid", partyid}});
}

void WqQorUIInterface::slot_changeInviteMode(const QString& confid, const QString& inviteMode)
{
    bool isNumber = false;
    // toInt needs a whole number that fits an int: "2" gives 2, while "", "open" or a number that
    // is too large leaves isNumber false, and then nothing is sent.
    const int mode = inviteMode.toInt(&isNumber);
    if (!isNumber) { // Read as 0, it would open the meeting to guests.
        qWarning() << "no such invite mode:" << inviteMode;
        return;
    }
    askConference(CONF::CHANGEINVITEMODE, {{"conferenceid", confid}, {"invitemode", mode}});
}

void WqQorUIInterface::slot_confSigning(const QString& confid, const QString& externalDeviceId, qlonglong signTime)
{
    // The time of signing comes from the caller, unlike in slot_confRolling, which reads the clock
    // itself. Signing has no negative form, so its result is fixed to true.
    askConference(
        CONF::SIGNING,
        {{"confid", confid}, {"starttime", signTime}, {"signResult", attendance(externalDeviceId, "SIGN", true)}});
}

void WqQorUIInterface::slot_confRolling(const QString& confid, const QString& externalDeviceId, bool bRolled)
{
    // The start time is the local clock in whole seconds since 1970 UTC, taken while the request
    // is built. An absent person is reported too, with a result of false.
    askConference(CONF::ROLLING, {{"confid", confid},
                                  {"starttime", QDateTime::currentSecsSinceEpoch()},
                                  {"rollResult", attendance(externalDeviceId, "ROLL", bRolled)}});
}

void WqQorUIInterface::slot_confDisconnectparticipant(const QString& confid, const QString& externalDeviceId)
{
    askConference(CONF::DISCONNECTPARTICIPANT, {{"confid", confid}, {"externalDeviceId", externalDeviceId}});
}

void WqQorUIInterface::slot_confExtend(const QString& confid, int minutes, const QStringList& confidList)
{
    // The mention id isn't an argument: it is whatever the context holds at the time of the call.
    // An empty confidList is sent as an empty array, so the key is present either way.
    askConference(CONF::CONFEXTEND, {{"confid", confid},
                                     {"minutes", minutes},
                                     {"refMentionId", m_context->getMentionId()},
                                     {"deletedConferences", QJsonArray::fromStringList(confidList)}});
}

void WqQorUIInterface::slot_confPrerecord(const QString& confid, bool bRecord)
{
    askConference(CONF::PRERECORD, {{"confid", confid}, {"record", bRecord}});
}
