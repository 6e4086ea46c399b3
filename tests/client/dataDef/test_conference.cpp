/*
 * Checks how conferences, rooms, devices, change events and screen layouts are read from the
 * service's JSON and what they send back. Most expected objects are a base with a few fields laid
 * over it and are compared whole, so one key too many or too few fails the test. Room titles,
 * company names and remarks come from the application context, which must already know Anna and
 * Ben. Several tests parse twice into one record, because what is kept from the first time matters
 * as much as what is read.
 */
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "dataDef/session.h"
#include "support/json.h"
#include "support/waiting.h"

#include "dataDef/wqconfchange.h"
#include "dataDef/wqconference.h"
#include "dataDef/wqconferencedevice.h"
#include "dataDef/wqconferenceroom.h"

#include <cstdlib>
#include <ctime>
#include <QCryptographicHash>
#include <QDateTime>
#include <QFile>

namespace {

constexpr char equipmentIcon[] = ":/Icon/QrcFile/Icon/icon-equipment.png";

/// What an update of a new conference sends.
const QJsonObject& newUpdate()
{
    static const QJsonObject update = json(R"({
        "passcode": "", "conferenceDialNumber": "", "externalDialNumber": "", "callType": "", "templateName": "",
        "streamUrl": "", "streamKey": "", "pageUrl": "", "inviteMode": "0", "layout": "auto", "localRooms": [],
        "screens": [], "enableNotification": [0, 0], "muteAll": false, "allowUnmute": false, "force": false,
        "waitingRoom": false, "watermark": false, "enableInterpretation": false, "enableStream": false,
        "enableWebinar": false, "mute": false, "videoMute": false, "connection": false, "hostVideoWhenEntering": true,
        "participantVideoWhenEntering": true, "usePmi": true, "immediate": true, "joinBeforeHost": true})");
    return update;
}

/// What else its creation sends.
const QJsonObject& newCreation()
{
    // Builds on the update, so a key added there is expected in a creation as well. Times and
    // limits that were not set go out as -1.
    static const QJsonObject creation =
        with(newUpdate(), json(R"({"conferenceId": "", "roomId": "", "externalConferenceId": "", "groupId": "",
            "startTime": -1, "duration": -1, "ownerId": "", "participantLimit": -1, "title": "", "roomTitle": "",
            "participants": []})"));
    return creation;
}

TEST(Conference, sendsExactlyWhatTheServiceTakes)
{
    WqConference conference;
    EXPECT_EQ(conference.toJson(), newCreation());
    EXPECT_EQ(conference.toUpdate(), newUpdate());

    WqPerson user;
    user.setId("u1");
    // This type goes out as USER, with the id under userId.
    user.setType("enterprise_user");
    user.setIsCohost(true);
    WqPerson device;
    device.setDevice("d1", "Room 3");
    // A device keeps its serial number in the email field, and it is sent as serialNumber.
    device.setEmail("SN1");
    // With an empty type the id is not sent at all: the third participant below has neither
    // userId, deviceId nor type.
    WqPerson other;
    other.setId("x");
    other.setType("");
    WqLocalConfRoom place;
    place.setId("l1");
    place.setName("Quay");
    // For a template the id is sent as templateid, and conferenceId disappears from the creation.
    conference.setType("conftemplate");
    conference.setId("t1");
    conference.setParticipants({user, device, other});
    conference.setLocalRooms({place});
    conference.setDeviceIDs({"d1"});
    // The pair is mail, then message, and goes out as the numbers 0 and 1.
    conference.setNotifyType({false, true});
    conference.setParentId("p1");
    conference.setRecurrenceStartTimeTime(5);
    const QJsonObject sent = json(R"({"templateid": "t1", "deviceIds": ["d1"], "enableNotification": [0, 1],
        "localRooms": [{"localRoomId": "l1", "title": "Quay"}], "participants": [
            {"userId": "u1", "type": "USER", "externalId": "", "isLecturer": false, "isOperator": false, "isHost": false,
             "isCoHost": true},
            {"deviceId": "d1", "type": "ENDPOINT", "serialNumber": "SN1", "meetingRoomDevice": true, "externalId": "",
             "isLecturer": false, "isOperator": false, "isHost": false, "isCoHost": false},
            {"externalId": "", "isLecturer": false, "isOperator": false, "isHost": false, "isCoHost": false}]})");
    QJsonObject creation = with(newCreation(), sent);
    creation.remove("conferenceId");
    EXPECT_EQ(conference.toJson(), creation);
    // While the conference is still a general one, its parent and recurrence start appear in the
    // update but not in the creation.
    EXPECT_EQ(conference.toUpdate(),
              with(with(newUpdate(), sent), json(R"({"parentId": "p1", "recurrenceStartTime": 5})")));

    // Once it is recurring, the creation carries the whole set of series fields, including those
    // never set: an empty cron and an end of -1.
    conference.setConfType(WqConference::CONF_TYPE::RECURRING);
    EXPECT_EQ(conference.toJson(), with(creation, json(R"({"type": "1", "cron": "", "parentId": "p1",
        "recurrenceStartTime": 5, "recurrenceEndTime": -1})")));
}

TEST(Conference, readsWhatTheServiceSends)
{
    // Several fields come in two spellings or in an unexpected form. With both ids present confId
    // wins over conferenceId, and the owner's id decides the picture path of the conference.
    const QJsonObject service = json(R"({"confId": "c1", "conferenceId": "c2", "externalConfId": "e1", "title": "Talk",
        "ownerId": "u-ben", "startTime": 1700000000000, "duration": 3600000, "participantLimit": 30, "locked": true,
        "recordStatus": true, "parentId": "p1", "type": "1", "cron": "0 0 9 * * ?", "recurrenceStartTime": "1699999999999",
        "nextFireTime": 1.6, "enableNotification": [1, 0], "deviceIds": ["d1", 5],
        "localRooms": [{"localRoomId": "l1", "title": "Quay"}],
        "participants": [{"userId": "u1", "name": "李四", "username": "lisi", "isCohost": true, "mute": true},
                         {"meetingRoomDevice": true, "deviceId": "d7", "deviceName": "Room 3", "userId": "u1"}],
        "endpoints": [{"userId": "u2", "endpointType": "PSTN", "model": "X"}]})");
    const WqConference conference(service);
    EXPECT_EQ(conference.getId(), "c1");
    EXPECT_EQ(conference.getExternalConferenceId(), "e1");
    EXPECT_EQ(conference.getLocalPath(), Session::avatarPath("u-ben"));
    EXPECT_EQ(conference.getDuration(), 3600000);
    EXPECT_TRUE(conference.getIsLocked());
    EXPECT_TRUE(conference.getIsRecord());
    EXPECT_EQ(conference.getConfType(), WqConference::CONF_TYPE::RECURRING);
    // A time sent as text is read as a number, and the fraction 1.6 below is rounded to 2.
    EXPECT_EQ(conference.getRecurrenceStartTimeTime(), 1699999999999);
    EXPECT_EQ(conference.getNextFireTime(), 2);
    EXPECT_TRUE(conference.getNotifyType().mail);
    EXPECT_FALSE(conference.getNotifyType().message);
    // The entry 5 is not text, so it becomes an empty string but keeps its place in the list.
    EXPECT_EQ(conference.getDeviceIDs(), QStringList({"d1", ""}));
    EXPECT_EQ(conference.getLocalRooms().first().getName(), "Quay");

    const WqPerson user = conference.getParticipants().at(0);
    EXPECT_EQ(user.getId(), "u1");
    EXPECT_EQ(user.getPinyin(), "lisi");
    EXPECT_TRUE(user.getIsCohost());
    EXPECT_TRUE(user.getAudioMute());
    // The second participant carries both a deviceId and a userId. As a meeting room device it
    // takes the device's id and name, and the equipment icon instead of a picture of its own.
    const WqPerson device = conference.getParticipants().at(1);
    EXPECT_EQ(device.getId(), "d7");
    EXPECT_EQ(device.getType(), "ENDPOINT");
    EXPECT_EQ(device.getName(), "Room 3");
    EXPECT_EQ(device.getLocalPath(), equipmentIcon);
    EXPECT_TRUE(device.getIsHandUp());
    EXPECT_EQ(conference.getEndpoints().first().getEndpointType(), "PSTN");
    // The picture file may arrive only after parsing has returned, so the test waits for it.
    EXPECT_TRUE(waitFor([] { return QFile::exists(Session::avatarPath("u1")); }));
}

TEST(Conference, staysUsableWhateverArrives)
{
    // The first record sets the values that the second one must either replace or leave alone.
    WqConference conference(json(R"({"confId": "c1", "parentId": "p1", "type": "1", "enableNotification": [0, 1]})"));
    // Almost every value here has the wrong type or is out of range. A limit of 99999999999 does
    // not fit 32 bits and a duration of 1.5 is no whole number, so both become 0 instead of being
    // cut off or rounded.
    conference.parse(json(R"({"startTime": 1e300, "duration": 1.5, "participantLimit": 99999999999, "title": 5,
        "type": 1, "recurrenceStartTime": 1e300, "enableNotification": [1], "participants": {"userId": "u1"},
        "localRooms": [null], "screens": "x", "usePmi": "true", "ownerType": "ENDPOINT"})"));
    EXPECT_EQ(conference.getId(), "c1"); // No id came.
    EXPECT_EQ(conference.getTitle(), "");
    EXPECT_EQ(conference.getDuration(), 0);
    EXPECT_EQ(conference.getParticipantLimit(), 0);
    EXPECT_FALSE(conference.getUsePmi());
    EXPECT_TRUE(conference.getParticipants().isEmpty());
    // The null entry still makes a room, an empty one, whereas the participants above were no
    // array and gave an empty list.
    EXPECT_EQ(conference.getLocalRooms().size(), 1);
    // One flag is not a full pair, so the earlier mail 0 and message 1 stay.
    EXPECT_TRUE(conference.getNotifyType().message);
    EXPECT_EQ(conference.getLocalPath(), equipmentIcon);
    EXPECT_EQ(conference.getConfType(), WqConference::CONF_TYPE::RECURRING); // No longer one of a series: kept.
    // With a start time of 1e300 no result is expected of these two calls; they only have to
    // return.
    conference.getStartDate();
    conference.getStartTimeMsecsSinceStartOfDay();

    // With a parentId the type is read again. The number 1 is not the text "1", so the conference
    // becomes a general one, and the start beyond the range becomes 0.
    conference.parse(json(R"({"parentId": "p1", "type": 1, "recurrenceStartTime": 1e300})"));
    EXPECT_EQ(conference.getConfType(), WqConference::CONF_TYPE::GENERAL);
    EXPECT_EQ(conference.getRecurrenceStartTimeTime(), 0);
}

TEST(Conference, clearsWhatTheNextOneMustNotInherit)
{
    WqConference conference(
        json(R"({"confId": "c1", "ownerNickName": "Ben", "conferenceDialNumber": "1234", "title": "T",
        "inviteMode": "2", "usePmi": false, "participants": [{}], "enableNotification": [1, 0]})"));
    conference.setType("conftemplate");
    conference.clearAllData();
    // The owner's name, dial number, notification choice and type outlive the clearing. Id, title,
    // invite mode, participants and times go back to those of a new conference.
    EXPECT_EQ(conference.getOwnerDisplayName(), "Ben");
    EXPECT_EQ(conference.getConferenceDialNumber(), "1234");
    EXPECT_TRUE(conference.getNotifyType().mail);
    EXPECT_EQ(conference.getType(), "conftemplate");
    EXPECT_EQ(conference.getId() + conference.getTitle(), "");
    EXPECT_EQ(conference.getInviteMode(), "0");
    EXPECT_TRUE(conference.getUsePmi());
    EXPECT_TRUE(conference.getParticipants().isEmpty());
    EXPECT_EQ(conference.getStartTime(), -1);
}

TEST(Conference, namesItsRoomAndItsInviteMode)
{
    // The rows follow the order in which a title is chosen: the room's own title, "My" for the
    // signed-in user, the name of a known person, the nickname, the user name, and finally
    // nothing. Ben is known, so his name wins over the nickname Benny.
    const char* const rooms[][2] = {
        {R"({"roomTitle": "Deck", "ownerId": "u-ben"})", "Deck"},
        {R"({"ownerId": "u-anna"})", "My ConfRoom"},
        {R"({"ownerId": "u-ben", "ownerNickName": "Benny"})", "Ben's ConfRoom"},
        {R"({"ownerId": "u9", "ownerNickName": "Li", "ownerUserName": "li01"})", "Li's ConfRoom"},
        {R"({"ownerId": "u9", "ownerUserName": "li01"})", "li01's ConfRoom"},
        {R"({"ownerId": "u9"})", ""},
    };
    for (const auto& [service, title] : rooms) {
        EXPECT_EQ(WqConference(json(service)).getRoomTitle(), title) << service;
    }
    // An empty mode counts as "0", while a number outside 0 to 2 has no name.
    const char* const modes[][2] = {{"0", "allow guest dial-in"},
                                    {"1", "owner invite"},
                                    {"2", "participant invite"},
                                    {"", "allow guest dial-in"},
                                    {"3", ""},
                                    {"-1", ""}};
    WqConference conference;
    for (const auto& [mode, name] : modes) {
        conference.setInviteMode(mode);
        EXPECT_EQ(conference.getInviteModeStr(), name);
    }
    conference.setInviteModeByStr("participant invite");
    // An unknown name changes nothing, so the mode set just before remains "2".
    conference.setInviteModeByStr("nobody");
    EXPECT_EQ(conference.getInviteMode(), "2");

    // The start time is taken only from a number and an id joined by exactly one underscore.
    // "1700_c1" gives 1700, while a second underscore, a missing number or a missing id gives 0.
    const std::pair<const char*, qint64> orders[] = {
        {"1700_c1", 1700}, {"1700", 0}, {"1700_c_1", 0}, {"_c1", 0}, {"x_c1", 0}};
    for (const auto& [order, start] : orders) {
        conference.setOrder(order);
        EXPECT_EQ(conference.getConfStartTimeByorder(), start) << order;
    }
}

TEST(Conference, sendsNoRemarkAboutItsRoomsOwner)
{
    const WqConference atBens(json(R"({"ownerId": "u-ben"})"));
    // The remark is added after the conference was read, yet the title shows it, so the title is
    // put together anew when asked for. What is sent keeps Ben's real name, because the remark is
    // private to the user.
    appContext()->updateRemarkName("u-ben", "Skipper");
    EXPECT_EQ(atBens.getRoomTitle(), "Skipper's ConfRoom");
    EXPECT_EQ(atBens.toJson()["roomTitle"].toString(), "Ben's ConfRoom");
    // The context is shared by the tests, and others expect "Ben's ConfRoom", so the remark has to
    // go again.
    appContext()->updateRemarkName("u-ben", {});
}

/// Runs in a clock zone of its own.
class ConferenceTimes : public testing::TestWithParam<const char*>
{
protected:
    void SetUp() override { setZone(GetParam()); }
    void TearDown() override { setZone(m_before); }

    // The text names no offset, so it is read as local time in the zone under test.
    static double at(const char* time) { return QDateTime::fromString(time, Qt::ISODate).toMSecsSinceEpoch(); }

private:
    static void setZone(const QByteArray& zone)
    {
        // An empty name removes the variable, which restores the state of a process started
        // without TZ.
        zone.isEmpty() ? qunsetenv("TZ") : qputenv("TZ", zone);
        // Makes the C library read the changed variable, so that later conversions use the new
        // zone.
        tzset();
    }

    // Filled when the fixture is constructed, before SetUp changes the zone.
    const QByteArray m_before = qgetenv("TZ");
};

TEST_P(ConferenceTimes, hold)
{
    WqConference conference;
    // The clocks change on the first day in Berlin, and at midnight of the second in São Paulo.
    for (const char* day : {"2024-03-31", "2017-10-15", "2024-07-01"}) {
        // The time of day is what the clock shows, not the time elapsed since the day began. 15:30
        // is 55,800,000 ms, but in Berlin on 2024-03-31 only 14.5 hours, or 52,200,000 ms, have
        // passed by then. In São Paulo on 2017-10-15 the day itself begins at 01:00.
        conference.setStartTime(at((day + std::string("T15:30:00")).c_str()));
        EXPECT_EQ(conference.getStartDate(), QDate::fromString(day, Qt::ISODate).startOfDay().toMSecsSinceEpoch())
            << day;
        EXPECT_EQ(conference.getStartTimeMsecsSinceStartOfDay(), (15 * 60 + 30) * 60000) << day;
    }

    const double day = at("2024-03-31T00:00:00");
    const double start = at("2024-03-31T15:30:00");
    // An occurrence may give its start as a time of day or as a full timestamp, and both must lead
    // to 15:30 on the day the series starts. Adding 55,800,000 ms to midnight would give 16:30 in
    // Berlin on this day.
    for (const double given : {double(15 * 60 + 30) * 60000, start}) {
        WqPerson device;
        device.setDevice("d1", "Room 3");
        device.setEmail("SN1");
        WqConference occurrence;
        occurrence.setParentId("p1");
        occurrence.setConfType(WqConference::CONF_TYPE::RECURRING);
        occurrence.setCron("0 30 15 * * ?");
        occurrence.setRecurrenceStartTimeTime(qint64(day));
        occurrence.setRecurrenceEndTime(qint64(day));
        occurrence.setStartTime(given);
        occurrence.setTitle("Talk");
        occurrence.setParticipants({device});
        const WqConference general = occurrence.recurrConfToGeneral();
        EXPECT_EQ(general.getStartTime(), start);
        EXPECT_EQ(general.getTitle(), "Talk");
        EXPECT_EQ(general.getParticipants().first().getEmail(), "SN1");
        EXPECT_FALSE(general.isRecurrConf());
        // An update sends a parentId even for a general conference, so the conversion has to drop
        // the series fields themselves and not just change the type.
        for (const char* name : {"parentId", "cron", "recurrenceStartTime", "recurrenceEndTime"}) {
            EXPECT_FALSE(general.toUpdate().contains(name)) << name;
        }
    }
    // A conference that does not recur yields an empty one, and the original stays as it was.
    conference.setTitle("One-off");
    EXPECT_EQ(conference.recurrConfToGeneral().getTitle(), "");
    EXPECT_EQ(conference.getTitle(), "One-off");
}

// Berlin and São Paulo each change their clocks on one of the tested days; Shanghai and UTC change
// on none and show the plain case.
INSTANTIATE_TEST_SUITE_P(Zones, ConferenceTimes,
                         testing::Values("Europe/Berlin", "America/Sao_Paulo", "Asia/Shanghai", "UTC"));

TEST(ConferenceRoom, sendsExactlyWhatTheServiceTakes)
{
    const QJsonObject update =
        json(R"({"passcode": "", "free": true, "usePmi": false, "editableUsePmi": true, "vip": false,
        "joinBeforeHost": false, "waitingRoom": false, "closedCaption": false, "breakoutRoom": false, "watermark": false,
        "allowInterpretation": false, "chat": false, "privateChat": false, "fileTransfer": false, "localRecording": false,
        "cloudRecording": false, "allowStream": false, "allowWebinar": false, "webinarLimit": -1})");
    // These fields are left out of an update while they are empty or -1, but a full record always
    // includes them.
    const QJsonObject filled = json(R"({"number": "", "title": "", "ownerId": "", "ownerExternalUserId": "",
        "inviteMode": "", "userIds": [], "userInfos": [], "authDepartmentIds": [], "participantLimit": -1})");
    EXPECT_EQ(WqConferenceRoom().toUpdate(), update);
    EXPECT_EQ(WqConferenceRoom().toJson(), with(update, filled));

    // With every field filled in, update and full record are the same. The room id and mode are
    // read but never sent back, so they are removed from the expectation.
    const QJsonObject service = with(
        update, json(R"({"roomId": "r1", "number": "1234", "title": "Deck", "ownerId": "u1", "ownerExternalUserId": "e",
            "inviteMode": "1", "userIds": ["u1"], "authDepartmentIds": ["d"], "participantLimit": 1, "mode": "2",
            "userInfos": [{"userId": "u1", "type": "USER", "avatarUrl": "a", "username": "b", "name": "c",
                           "dispUserName": "d", "phone_number": "e", "departmentId": "f", "departmentName": "g"}]})"));
    QJsonObject sent = service;
    sent.remove("roomId");
    sent.remove("mode");
    const WqConferenceRoom room(service);
    EXPECT_EQ(room.toUpdate(), sent);
    EXPECT_EQ(room.toJson(), sent);
    EXPECT_EQ(room.getRoomId(), "r1");
    EXPECT_EQ(room.getUserInfos().first().getLocalPath(), Session::avatarPath("u1"));
}

TEST(ConferenceRoom, readsAndClears)
{
    // A limit given as text reads as 0 and a flag given as text as false. The number among the
    // user ids becomes an empty string in its place.
    WqConferenceRoom room(
        json(R"({"participantLimit": "300", "createAt": 1700000000000, "free": "true", "userIds": [1, "a"],
        "title": "Deck", "inviteMode": "2"})"));
    EXPECT_EQ(room.getParticipantLimit(), 0);
    EXPECT_EQ(room.getCreateAt(), 0);
    EXPECT_FALSE(room.getFree());
    EXPECT_FALSE(room.getEditableUsePmi());
    EXPECT_TRUE(room.availble());
    EXPECT_EQ(room.getUserIds(), QStringList({"", "a"}));
    room.clearAllData();
    // Title and invite mode survive the clearing, seen here joined as "Deck2", while the limit
    // returns to -1.
    EXPECT_EQ(room.getTitle() + room.getInviteMode(), "Deck2");
    EXPECT_TRUE(room.getFree());
    EXPECT_FALSE(room.getEditableUsePmi());
    EXPECT_EQ(room.getParticipantLimit(), -1);

    // Mode "2" shows the room's own title even when the signed-in user owns it. Mode "1" names the
    // room after its owner, in the same order of choices as a conference.
    const char* const names[][2] = {{R"({"mode": "2", "title": "Deck", "ownerId": "u-anna"})", "Deck"},
                                    {R"({"mode": "1", "ownerId": "u-anna"})", "My ConfRoom"},
                                    {R"({"mode": "1", "ownerId": "u-ben"})", "Ben's ConfRoom"},
                                    {R"({"mode": "1", "ownerId": "u9", "ownerNickName": "Li"})", "Li's ConfRoom"},
                                    {R"({"mode": "1", "ownerId": "u9"})", ""}};
    for (const auto& [service, name] : names) {
        EXPECT_EQ(WqConferenceRoom(json(service)).getDisplayName(), name);
    }
}

TEST(ConferenceDevice, comesBackAsItWasSent)
{
    const QJsonObject service =
        json(R"({"deviceId": "d1", "deviceName": "Room 3", "description": "a", "serialNumber": "b",
        "model": "c", "protocolType": "d", "dialNumber": "e", "ipAddress": "f", "departmentId": "g", "userIds": ["u1"],
        "authDepartmentIds": [], "regUserId": "h", "regUserType": "i", "status": "j", "callMasterStatus": "k",
        "extension": "l", "softVersion": "m", "OSVersion": "n", "updatedAt": 1700000000000, "isSoftEndpoint": true})");
    WqConferenceDevice device(service);
    EXPECT_EQ(device.toJson(), service);
    EXPECT_EQ(device.getLocalPath(), equipmentIcon);
    // The time is accepted as text, so "17" gives 17, but a flag given as text counts as false.
    device.parse(json(R"({"updatedAt": "17", "isSoftEndpoint": "true"})"));
    EXPECT_EQ(device.updatedAt(), 17);
    EXPECT_FALSE(device.isSoftEndpoint());
    device.clear();
    EXPECT_EQ(device.toJson(), WqConferenceDevice().toJson());
    EXPECT_EQ(device.updatedAt(), -1);
}

TEST(LocalConfRoom, belongsToTheCompanyWithoutADepartment)
{
    // The department "/" stands for the company itself and is replaced by the company name from
    // the application context.
    WqLocalConfRoom room(json(R"({"localRoomId": "l1", "title": "Quay", "departmentName": "/", "deviceIds": [1, "d1"],
        "devices": [{"deviceId": "d1", "deviceName": "Room 3", "dialNumber": "1001", "serialNumber": "SN1",
                     "description": "front"}]})"));
    // A device inside a room is sent with only its id, type and name.
    EXPECT_EQ(room.toJson(), json(R"({"localRoomId": "l1", "title": "Quay", "description": "", "deviceIds": ["", "d1"],
        "departmentId": "", "departmentName": "Harbour Studio", "userIds": [], "authDepartmentIds": [],
        "devices": [{"deviceId": "d1", "type": "ENDPOINT", "name": "Room 3"}]})"));
    // The other details stay in the record, in fields named for something else: the dial number as
    // phone number, the serial number as email and the description as displayed user name.
    const WqPerson device = room.getDevices().first();
    EXPECT_EQ(QStringList({device.getPhoneNum(), device.getEmail(), device.getDispUserName()}),
              QStringList({"1001", "SN1", "front"}));

    // The pointers lead to copies, so renaming one leaves the room's own device unchanged.
    room.getDevicesPtr().first()->setName("changed");
    EXPECT_EQ(room.getDevices().first().getName(), "Room 3");
    room.clear();
    EXPECT_EQ(room.getDepartmentName(), "");
    EXPECT_EQ(room.getLocalPath(), ":/Icon/QrcFile/Icon/icon_confplace.svg");
}

TEST(ConfChange, takesTheOperationAndTheLock)
{
    // If action is present it decides, even with a value of the wrong type: the number 5 gives an
    // empty operation and does not fall back to "b".
    const char* const operations[][2] = {{R"({"action": "a", "operation": "b"})", "a"},
                                         {R"({"action": 5, "operation": "b"})", ""},
                                         {R"({"operation": "b"})", "b"}};
    for (const auto& [event, operation] : operations) {
        WqConfChange change;
        change.parse(json(event));
        EXPECT_EQ(change.getOperation(), operation);
        EXPECT_FALSE(change.getLockStatus());
    }
    WqConfChange change;
    // Both spellings of the participant key are present, and the capitalised one provides the id.
    change.parse(json(R"({"operation": "confmgr_conference_change_lock", "locked": true, "inviteMode": "1",
                          "Participant": {"userId": "u1"}, "participant": {"userId": "u2"}})"));
    EXPECT_TRUE(change.getLockStatus());
    EXPECT_EQ(change.getParticipantID(), "u1");
    // This way of reading takes the lower-case participant, so the person is now u2.
    change.parseFromParticipant(json(R"({"muteAll": true, "participant": {"userId": "u2", "isHost": true}})"));
    EXPECT_EQ(change.getPerson().getId(), "u2");
    EXPECT_TRUE(change.getPerson().getIsHost());
    EXPECT_TRUE(change.getMuteAll());
}

TEST(ConfChange, namesUsersGuestsAndDevices)
{
    // A system user is shown by name, with the picture found by id. A guest is shown by the
    // device's name, and the SHA-1 of the guest's own name is added to the id in the picture path,
    // so guests sharing one id but not a name get different pictures. A meeting room device uses
    // its deviceId and the equipment icon, even if it is registered as a system user.
    struct
    {
        const char* endpoint;
        const char* id;
        const char* type;
        const char* name;
        QString path;
    } const cases[] = {
        {R"({"userId": "u1", "name": "Visitor", "deviceName": "Tablet", "regUserType": "system-user"})", "u1", "USER",
         "Visitor", Session::avatarPath("u1")},
        {R"({"userId": "u1", "name": "Visitor", "deviceName": "Tablet", "regUserType": "guest"})", "u1", "USER",
         "Tablet", Session::avatarPath("u1" + QCryptographicHash::hash("Visitor", QCryptographicHash::Sha1).toHex())},
        {R"({"userId": "u1", "deviceId": "d7", "deviceName": "Room 3", "meetingRoomDevice": true,
             "regUserType": "system-user"})",
         "d7", "ENDPOINT", "Room 3", equipmentIcon},
    };
    for (const auto& [endpoint, id, type, name, path] : cases) {
        WqConfChange change;
        // The two flags are added to every case. A mute by the administrator counts as muted audio
        // but not as a local mute, and a microphone that is not mentioned counts as absent.
        change.parseFromEndPoint({{"endpoint", with(json(endpoint), json(R"({"adminMute": true, "camera": true})"))}});
        const WqPerson person = change.getPerson();
        EXPECT_EQ(person.getId(), id);
        EXPECT_EQ(person.getType(), type);
        EXPECT_EQ(person.getName(), name);
        EXPECT_EQ(person.getLocalPath(), path);
        EXPECT_TRUE(person.getAudioMute());
        EXPECT_FALSE(person.getLocalMuteAudio());
        EXPECT_TRUE(person.getHaveCamera());
        EXPECT_FALSE(person.getHaveMicphone());
    }
}

TEST(ConfLayout, readsWindowsAndNumbers)
{
    WqConfLayout layout;
    // Numbers are treated differently by field. The interval accepts "5000" as text and rounds
    // 4999.6 to 5000, while the width given as text becomes 0 and positions drop their fraction,
    // so 1.9 gives 1 and -1.9 gives -1. A negative loop start becomes 0, as the field is unsigned.
    layout.parse(json(R"({"screenId": "s1", "width": "1920", "grid": 4, "windowGroups": [
        {"windowGroupId": "g1", "type": "LOOP", "loopInterval": "5000", "loopStartTime": -3,
         "displayList": [{"type": "USER", "id": "u1", "name": "A|%1"}],
         "windows": [{"windowId": "w1", "location": {"top": 1.9, "left": -1.9, "order": 1, "right": 1e300}}]},
        {"windowGroupId": "g2", "loopInterval": 4999.6, "windows": [{"windowId": "w2", "location": {"order": 1}}, 5]}]})"));
    EXPECT_EQ(layout.width, 0);
    // Stops the test here on a wrong count, since the lines below take the first and last group.
    ASSERT_EQ(layout.windowGroups.size(), 2);
    const auto& group = layout.windowGroups.first();
    EXPECT_EQ(group.loopInterval, 5000);
    EXPECT_EQ(group.loopStartTime, 0u);
    // Type, id and name are joined as they are, so a bar or a "%1" inside a name must come through
    // untouched.
    EXPECT_EQ(group.displayKeys, QStringList("USER|u1|A|%1"));
    EXPECT_EQ(layout.windowGroups.last().loopInterval, 5000);
    const auto& window = group.windows.first();
    // The window takes its grid of 4 from the layout, as its own record has none.
    EXPECT_EQ((std::array{window.top, window.left, window.right, window.grid}), (std::array{1, -1, 0, 4}));
    // Windows are keyed by their order. Both w1 and w2 have order 1, so the later w2 replaces w1,
    // and the entry 5, which is no object, ends up under "0".
    EXPECT_EQ(layout.windowMap.keys(), QStringList({"0", "1"}));
    EXPECT_EQ(layout.windowMap.value("1").windowId, "w2");

    // Parsing an empty object keeps the groups but empties the window map. Starting afresh needs
    // init, which drops the groups and still leaves the layout mode alone.
    layout.layoutMode = 3;
    layout.parse({});
    EXPECT_EQ(layout.windowGroups.size(), 2);
    EXPECT_TRUE(layout.windowMap.isEmpty());
    layout.init();
    EXPECT_TRUE(layout.windowGroups.isEmpty());
    EXPECT_EQ(layout.layoutMode, 3);
}

} // namespace
