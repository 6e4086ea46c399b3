/*
 * Translates a conference between the service's JSON and a locked record, and derives titles,
 * dates and invite modes from it. Two tables describe the plain members for both directions;
 * parse() and write() add by hand what needs a condition, a fallback or a list. Calls to the
 * session and to other records happen before the lock is taken or on a snapshot, so that the
 * conference's own lock is never held meanwhile. A series can be turned into a single conference
 * by sending it through its own JSON.
 */
#include "dataDef/wqconference.h"

#include "dataDef/participant.h"
#include "dataDef/session.h"
#include "tools/jsonreader.h"

#include <algorithm>
#include <QDebug>

namespace {

using F = WqConferenceFields;

// 86,400,000 ms. A start below it is a time of day and not a moment: 34,200,000 stands for 09:30.
constexpr qint64 dayLength = 24 * 60 * 60 * 1000;

// The plain members. Some that are marked ReadOnly are sent all the same: write() adds startTime,
// roomTitle and deviceIds itself, under conditions of its own. "recordStatus" stands here twice
// because one member fills two fields. Ids, duration, people and local rooms aren't in the table;
// parse() and write() handle them.
constexpr JsonMember<F> members[] = {
    {"roomId", &F::roomId, JsonUse::Filled},
    {"muteAll", &F::muteAll},
    {"allowUnmute", &F::allowUnmute},
    {"groupId", &F::associateGroupId, JsonUse::Filled},
    {"passcode", &F::passCode},
    {"title", &F::title, JsonUse::Filled},
    {"roomTitle", &F::roomTitle, JsonUse::ReadOnly},
    {"ownerId", &F::ownerId, JsonUse::Filled},
    {"inviteMode", &F::inviteMode, JsonUse::Filled},
    {"layout", &F::layout, JsonUse::Filled},
    {"startTime", &F::startTime, JsonUse::ReadOnly},
    {"endTime", &F::endTime, JsonUse::ReadOnly},
    {"currentTimeMillis", &F::queryTime, JsonUse::ReadOnly},
    {"participantLimit", &F::participantLimit, JsonUse::Filled},
    {"avHostAddr", &F::avHostAddr, JsonUse::ReadOnly},
    {"externalDialNumber", &F::externalDialNumber},
    {"status", &F::status, JsonUse::ReadOnly},
    {"recordStatus", &F::recordStatus, JsonUse::ReadOnly},
    {"ownerAvatarUrl", &F::ownerAvatarUrl, JsonUse::ReadOnly},
    {"ownerUserName", &F::ownerUserName, JsonUse::ReadOnly},
    {"ownerNickName", &F::ownerNickName, JsonUse::ReadOnly},
    {"ownerType", &F::ownerType, JsonUse::ReadOnly},
    {"ownerExternalUserId", &F::ownerExternalUserId, JsonUse::ReadOnly},
    {"conferenceDialNumber", &F::conferenceDialNumber},
    {"usePmi", &F::usePmi},
    {"force", &F::force},
    {"callType", &F::callType},
    {"immediate", &F::immediate},
    {"recordStatus", &F::isRecord, JsonUse::ReadOnly},
    {"locked", &F::isLocked, JsonUse::ReadOnly},
    {"templateName", &F::templateName},
    {"waitingRoom", &F::waitingRoom},
    {"joinBeforeHost", &F::joinBeforeHost},
    {"watermark", &F::watermark},
    {"enableInterpretation", &F::enableInterpretation},
    {"enableStream", &F::enableStream},
    {"streamUrl", &F::streamUrl},
    {"streamKey", &F::streamKey},
    {"pageUrl", &F::pageUrl},
    {"enableWebinar", &F::enableWebinar},
    {"deviceIds", &F::deviceIds, JsonUse::ReadOnly},
    {"screens", &F::screens},
    {"hostVideoWhenEntering", &F::hostVideoWhenEntering, JsonUse::WriteOnly},
    {"participantVideoWhenEntering", &F::participantVideoWhenEntering, JsonUse::WriteOnly},
    {"mute", &F::mute, JsonUse::WriteOnly},
    {"videoMute", &F::videoMute, JsonUse::WriteOnly},
    {"connection", &F::connection, JsonUse::WriteOnly},
};

/// What belongs to a series.
constexpr JsonMember<F> recurrenceMembers[] = {
    {"parentId", &F::parentId, JsonUse::Filled},
    {"cron", &F::cron, JsonUse::Filled},
    {"recurrenceStartTime", &F::recurrenceStartTime, JsonUse::Filled},
    {"recurrenceEndTime", &F::recurrenceEndTime, JsonUse::Filled},
    {"nextFireTime", &F::nextFireTime, JsonUse::ReadOnly},
};

WqPerson readParticipant(const JsonReader& json)
{
    WqPerson person;
    // The roles go first: readIdentity asks for the picture at the avatar address that they bring.
    Participant::readRoles(json, person);
    Participant::readIdentity(json, person);
    person.setRegUserType(json.text("regUserType"));
    person.setIsHandUp(json.flag("meetingRoomDevice"));
    person.setAudioMute(json.flag("mute"));
    person.setVideoMute(json.flag("videoMute"));
    person.setConnection(json.flag("connection"));
    return person;
}

WqPerson readEndpoint(const JsonReader& json)
{
    WqPerson person = readParticipant(json);
    person.setEndpointType(json.text("endpointType"));
    person.setModel(json.text("model"));
    return person;
}

QJsonObject writeParticipant(const WqPerson& person)
{
    QJsonObject json{
        {"externalId", person.getExternalId()}, {"isLecturer", person.getIsLecturer()},
        {"isOperator", person.getIsOperator()}, {"isHost", person.getIsHost()},
        {"isCoHost", person.getIsCohost()}, // The service reads it so, and writes "isCohost".
    };
    // Both kinds of user go out as "USER". A person of another type than these and "ENDPOINT" is
    // sent with external id and roles only. Names aren't written at all, which recurrConfToGeneral
    // has to make up for.
    const QString type = person.getType();
    if (type == "USER" || type == "enterprise_user") {
        json.insert("userId", person.getId());
        json.insert("type", "USER");
    } else if (type == "ENDPOINT") {
        json.insert("deviceId", person.getId());
        json.insert("serialNumber", person.getEmail());
        json.insert("meetingRoomDevice", true);
        json.insert("type", "ENDPOINT");
    }
    return json;
}

WqLocalConfRoom readLocalRoom(const JsonReader& json)
{
    WqLocalConfRoom room;
    room.setId(json.text("localRoomId"));
    // The title serves as the name too; only the title is written back.
    room.setName(json.text("title"));
    room.setTitle(json.text("title"));
    return room;
}

QJsonObject writeLocalRoom(const WqLocalConfRoom& room)
{
    return {{"localRoomId", room.getId()}, {"title", room.getTitle()}};
}

template<class List, class Function>
QJsonArray writeEach(const List& records, Function write)
{
    QJsonArray array;
    for (const auto& record : records) {
        array.append(write(record));
    }
    return array;
}

QString roomTitle(const F& fields, bool isForOthers = false)
{
    // A title from the service goes before one made from the owner's names.
    return !fields.roomTitle.isEmpty()
               ? fields.roomTitle
               : Session::roomTitle(fields.ownerId, fields.ownerNickName, fields.ownerUserName, isForOthers);
}

// Builds the JSON from a copy of the fields, so it needs no lock and may ask the session. Whole
// sends the members below even when they are empty; Update leaves those out.
QJsonObject write(const F& fields, const char* idName, JsonForm form)
{
    QJsonObject json;
    writeMembers(json, members, fields, form);
    // An update carries the series' members whatever the conference type is; a whole conference
    // has them only as a series. Without them there is no "parentId", on which recurrConfToGeneral
    // relies.
    if (fields.confType == F::RECURRING || form == JsonForm::Update) {
        writeMembers(json, recurrenceMembers, fields, form);
    }
    if (fields.confType == F::RECURRING && form == JsonForm::Whole) {
        json.insert("type", QString::number(fields.confType));
    }
    if (!fields.deviceIds.isEmpty()) {
        json.insert("deviceIds", QJsonArray::fromStringList(fields.deviceIds));
    }
    // Local rooms and notification are written in both forms, so an update without local rooms
    // sends an empty list. The notification pair is mail, then message, the order in which parse()
    // reads it.
    json.insert("localRooms", writeEach(fields.localRooms, writeLocalRoom));
    json.insert("enableNotification", QJsonArray{int(fields.notifyType.mail), int(fields.notifyType.message)});

    // With a duration of 0, Whole writes "duration": 0 and Update writes nothing.
    const auto insertIf = [&json, form](bool isSet, const char* name, const QJsonValue& value) {
        if (isSet || form == JsonForm::Whole) {
            json.insert(QLatin1String(name), value);
        }
    };
    const QString title = roomTitle(fields, true);
    const QJsonArray participants = writeEach(fields.participants, writeParticipant);
    insertIf(!fields.id.isEmpty(), idName, fields.id);
    insertIf(!fields.externalConferenceId.isEmpty(), "externalConferenceId", fields.externalConferenceId);
    // Zero counts as set, unlike for the duration: in a series it is a start at midnight.
    insertIf(fields.startTime >= 0, "startTime", fields.startTime);
    insertIf(fields.duration > 0, "duration", fields.duration);
    insertIf(!title.isEmpty(), "roomTitle", title);
    insertIf(!participants.isEmpty(), "participants", participants);
    return json;
}

QStringList inviteModes()
{
    // The position is the InviteMode number, so the order must stay: guests 0, owner 1,
    // participants 2.
    return {QObject::tr("allow guest dial-in"), QObject::tr("owner invite"), QObject::tr("participant invite")};
}

const char* idName(const QString& type)
{
    return type == "conftemplate" ? "templateid" : "conferenceId";
}

/// Reads the first of the members that is there; without any, the text stays.
void readFirst(const JsonReader& json, std::initializer_list<const char*> names, QString& text)
{
    // Presence decides, not content: an empty "confId" wins over a filled "conferenceId".
    for (const char* name : names) {
        if (json.has(name)) {
            text = json.text(name);
            return;
        }
    }
}

} // namespace

QDateTime momentOf(double msecsSinceEpoch)
{
    return QDateTime::fromMSecsSinceEpoch(JsonReader::whole(msecsSinceEpoch));
}

WqConference::WqConference()
{
    // Set through entry(), since the type belongs to the base's fields. parse() doesn't touch it,
    // so it holds for conferences read from JSON as well.
    entry().type = "conf";
}

WqConference::WqConference(const QJsonObject& json)
    : WqConference()
{
    parse(json);
}

void WqConference::parse(const QJsonObject& object)
{
    const JsonReader json(object);
    // Everything that reaches beyond this record is done before the lock: reading people asks the
    // session for paths and starts fetching pictures. Under the lock only finished values are
    // stored.
    const auto localRooms = json.list("localRooms", readLocalRoom);
    const auto participants = json.list("participants", readParticipant);
    const auto endpoints = json.list("endpoints", readEndpoint);
    const QString avatar = json.text("ownerType") == "ENDPOINT" ? ":/Icon/QrcFile/Icon/icon-equipment.png"
                                                                : Session::avatarPath(json.text("ownerId"));
    const QJsonArray notification = json.array("enableNotification");
    // Too short a list is only logged; the notification settings then stay as they were.
    if (notification.size() < 2) {
        qWarning() << "enableNotification count <2 enableNotification is" << notification;
    }

    // From here on the fields are used directly. The mutex isn't recursive, so a getter or setter
    // of this conference would block forever.
    const auto hold = this->hold();
    readFirst(json, {"confId", "templateId", "conferenceId"}, m_fields.id);
    readFirst(json, {"externalConfId", "externalConferenceId"}, m_fields.externalConferenceId);
    readMembers(json, members, m_fields);
    for (QString* name : {&m_fields.ownerNickName, &m_fields.ownerUserName}) {
        *name = asName(*name);
    }
    m_fields.duration = json.integer("duration");
    // Read apart from the table and in any case, so that JSON without a parent clears an old one.
    // The conference type and the series' members are touched only when there is a parent.
    m_fields.parentId = json.text("parentId");
    if (!m_fields.parentId.isEmpty()) {
        m_fields.confType = json.text("type").toInt() == Fields::RECURRING ? Fields::RECURRING : Fields::GENERAL;
        readMembers(json, recurrenceMembers, m_fields);
    }
    m_fields.localRooms = localRooms;
    m_fields.participants = participants;
    m_fields.endpoints = endpoints;
    if (notification.size() >= 2) {
        m_fields.notifyType = {notification.at(0).toInt() != 0, notification.at(1).toInt() != 0};
    }
    // The path belongs to the base's fields, which the same lock guards.
    entry().localPath = avatar;
}

QJsonObject WqConference::toJson() const
{
    // The "::" is needed because the record's own write() hides the function above. Only
    // snapshot() takes the lock for the fields; the JSON is built after it is released.
    return ::write(snapshot(), idName(getType()), JsonForm::Whole);
}

QJsonObject WqConference::toUpdate() const
{
    return ::write(snapshot(), idName(getType()), JsonForm::Update);
}

// Changes this conference itself and returns a copy of the result. One that isn't part of a series
// stays as it is, and the answer is an empty conference.
WqConference WqConference::recurrConfToGeneral()
{
    if (!isRecurrConf()) {
        return {};
    }
    // The work is done on a local copy that no other thread knows, so its fields need no lock
    // until the result is assigned back.
    WqConference general(*this);
    Fields& fields = general.m_fields;
    // The service gives an occurrence's own start; a series made here has the time of day.
    if (fields.startTime < dayLength) {
        // The time of day is joined with the date on which the series begins: 34,200,000 and a
        // series from a Monday on give that Monday, 09:30 local time. A negative start counts as
        // midnight.
        const QTime time =
            QTime::fromMSecsSinceStartOfDay(int(std::max<qint64>(0, JsonReader::whole(fields.startTime))));
        fields.startTime = QDateTime(momentOf(fields.recurrenceStartTime).date(), time).toMSecsSinceEpoch();
    }
    const Fields none;
    // This has to come before toJson(): as a general conference it writes no "parentId", parse()
    // then clears the parent, and isRecurrConf() becomes false.
    fields.confType = Fields::GENERAL;
    fields.cron = none.cron;
    fields.recurrenceStartTime = none.recurrenceStartTime;
    fields.recurrenceEndTime = none.recurrenceEndTime;
    fields.nextFireTime = none.nextFireTime;
    // Reading its own JSON leaves nothing of the series behind, but it would take the participants' names as well.
    const auto participants = fields.participants;
    general.parse(general.toJson());
    fields.participants = participants;
    *this = general;
    return general;
}

void WqConference::clearAllData()
{
    // One lock for the whole exchange, so that a reader sees either the old fields or the cleared
    // ones.
    const auto hold = this->hold();
    // What isn't copied below falls back to its default, the id and the title among it; a new
    // field that should survive has to be added to the list. The base's fields, such as the type,
    // aren't touched.
    Fields cleared;
    cleared.ownerAvatarUrl = m_fields.ownerAvatarUrl;
    cleared.ownerUserName = m_fields.ownerUserName;
    cleared.ownerNickName = m_fields.ownerNickName;
    cleared.ownerType = m_fields.ownerType;
    cleared.ownerExternalUserId = m_fields.ownerExternalUserId;
    cleared.conferenceDialNumber = m_fields.conferenceDialNumber;
    cleared.isCrossDays = m_fields.isCrossDays;
    cleared.queryTime = m_fields.queryTime;
    cleared.muteAll = m_fields.muteAll;
    cleared.allowUnmute = m_fields.allowUnmute;
    cleared.recordStatus = m_fields.recordStatus;
    cleared.confLayout = m_fields.confLayout;
    cleared.screens = m_fields.screens;
    cleared.roomTitle = m_fields.roomTitle;
    cleared.isRecord = m_fields.isRecord;
    cleared.isLocked = m_fields.isLocked;
    cleared.notifyType = m_fields.notifyType;
    m_fields = cleared;
}

QString WqConference::getRoomTitle() const
{
    // parse() stores the service's title as it comes, so it is limited here, when it is shown.
    return asName(roomTitle(snapshot()));
}

QString WqConference::getOwnerDisplayName() const
{
    // Both names are looked at under one lock, so that they belong to the same state.
    const auto hold = this->hold();
    return !m_fields.ownerNickName.isEmpty() ? m_fields.ownerNickName : m_fields.ownerUserName;
}

QString WqConference::getInviteModeStr() const
{
    // The mode is used as a position: "1" gives "owner invite". An empty mode or one that is no
    // number counts as 0, guests allowed; a number outside the list gives an empty text.
    return inviteModes().value(getInviteMode().toInt());
}

void WqConference::setInviteModeByStr(const QString& name)
{
    // Compares with the translated texts, so the name has to be in the language in use. An unknown
    // one leaves the mode as it is.
    const int mode = inviteModes().indexOf(name);
    if (mode < 0) {
        qCritical() << "[ERROR]"
                    << "conference invite mode is not correct! invite mode is" << name;
        return;
    }
    setInviteMode(QString::number(mode));
}

qint64 WqConference::getConfStartTimeByorder() const
{
    // The order text is "START_ID": "90000000_c7" gives 90000000. Without exactly two parts, or
    // with a start that is no number, the answer is 0.
    const QStringList parts = getOrder().split('_');
    return parts.size() == 2 ? parts.first().toLongLong() : 0;
}

qint64 WqConference::getStartDate() const
{
    // The beginning of the local day, which moves with the computer's time zone.
    return momentOf(getStartTime()).date().startOfDay().toMSecsSinceEpoch();
}

qint64 WqConference::getStartTimeMsecsSinceStartOfDay() const
{
    // The time on the clock, 34,200,000 for 09:30, in the form in which a series made here keeps
    // its start. On a day when the clocks change it isn't the time that has passed since midnight.
    return momentOf(getStartTime()).time().msecsSinceStartOfDay();
}

bool WqConference::isRecurrConf() const
{
    // The parent decides, not the conference type: an occurrence counts even when its type is
    // general.
    return !getParentId().isEmpty();
}

QList<QSharedPointer<WqPerson>> WqConference::getParticipantsPtr() const
{
    // The people come from a list that was copied out, so changing them doesn't change the
    // conference. The same holds for the endpoints below.
    return sharedCopies(getParticipants());
}

QList<QSharedPointer<WqPerson>> WqConference::getEndpointsPtr() const
{
    return sharedCopies(getEndpoints());
}
