/*
 * Converts a meeting room between the service's JSON and the record, and works out the name to
 * show for it. Simple values pass through one member table in both directions; the users of the
 * room are nested objects and have their own pair of functions. Creating and updating share one
 * writer that differs only by the form it is given. Both work on a snapshot, so the record is not
 * held while JSON is built.
 */
#include "dataDef/wqconferenceroom.h"

#include "dataDef/conferencevalues.h"
#include "dataDef/session.h"
#include "tools/jsonreader.h"

namespace {

using F = WqConferenceRoomFields;

// The key can differ from the field, as with number and roomNumber. Two fields are missing on
// purpose: userInfos, which needs readUser and writeUser, and available, which is neither read
// from JSON nor written to it, so parse leaves it as it was.
constexpr JsonMember<F> members[] = {
    {"roomId", &F::roomId, JsonUse::ReadOnly},
    {"title", &F::title, JsonUse::Filled},
    {"number", &F::roomNumber, JsonUse::Filled},
    {"ownerId", &F::ownerId, JsonUse::Filled},
    {"createAt", &F::createAt, JsonUse::ReadOnly},
    {"mode", &F::mode, JsonUse::ReadOnly},
    {"passcode", &F::passcode},
    {"participantLimit", &F::participantLimit, JsonUse::Filled},
    {"free", &F::free},
    {"usePmi", &F::usePmi},
    {"editableUsePmi", &F::editableUsePmi},
    {"ownerAvatarUrl", &F::ownerAvatarUrl, JsonUse::ReadOnly},
    {"ownerUserName", &F::ownerUserName, JsonUse::ReadOnly},
    {"ownerNickName", &F::ownerNickName, JsonUse::ReadOnly},
    {"inviteMode", &F::inviteMode, JsonUse::Filled},
    {"ownerExternalUserId", &F::ownerExternalUserId, JsonUse::Filled},
    {"vip", &F::vip},
    {"joinBeforeHost", &F::joinBeforeHost},
    {"waitingRoom", &F::waitingRoom},
    {"closedCaption", &F::closedCaption},
    {"breakoutRoom", &F::breakoutRoom},
    {"watermark", &F::watermark},
    {"allowInterpretation", &F::allowInterpretation},
    {"chat", &F::chat},
    {"privateChat", &F::privateChat},
    {"fileTransfer", &F::fileTransfer},
    {"localRecording", &F::localRecording},
    {"cloudRecording", &F::cloudRecording},
    {"allowStream", &F::allowStream},
    {"allowWebinar", &F::allowWebinar},
    {"webinarLimit", &F::webinarLimit},
    {"userIds", &F::userIds, JsonUse::Filled},
    {"authDepartmentIds", &F::authDepartmentIds, JsonUse::Filled},
};

WqPerson readUser(const JsonReader& json)
{
    WqPerson user;
    user.setId(json.text("userId"));
    user.setHeadUrl(json.text("avatarUrl"));
    user.setUserName(json.text("username"));
    user.setName(json.text("name"));
    user.setDispUserName(json.text("dispUserName"));
    user.setPhoneNum(json.text("phone_number"));
    user.setDepartmentId(json.text("departmentId"));
    user.setDepartmentName(json.text("departmentName"));
    // Needs the id, so it must come after setId.
    user.setLocalPath(Session::avatarPath(user.getId()));
    return user;
}

QJsonObject writeUser(const WqPerson& user)
{
    QJsonObject json{
        {"avatarUrl", user.getHeadUrl()},
        {"username", user.getUserName()},
        {"name", user.getName()},
        {"dispUserName", user.getDispUserName()},
        {"phone_number", user.getPhoneNum()},
        {"departmentId", user.getDepartmentId()},
        {"departmentName", user.getDepartmentName()},
    };
    // Both types go out as USER: an enterprise_user with id 7 yields userId 7 and type USER. A
    // person of another type is written without userId and type.
    if (user.getType() == "USER" || user.getType() == "enterprise_user") {
        json.insert("userId", user.getId());
        json.insert("type", "USER");
    }
    return json;
}

QJsonObject write(const F& fields, JsonForm form)
{
    QJsonObject json;
    writeMembers(json, members, fields, form);
    QJsonArray users;
    for (const WqPerson& user : fields.userInfos) {
        users.append(writeUser(user));
    }
    // With no users, the whole form carries an empty array, while an update has no userInfos key
    // at all.
    if (form == JsonForm::Whole || !users.isEmpty()) {
        json.insert("userInfos", users);
    }
    return json;
}

} // namespace

WqConferenceRoom::WqConferenceRoom(const QJsonObject& json)
{
    parse(json);
}

void WqConferenceRoom::parse(const QJsonObject& object)
{
    const JsonReader json(object);
    // Built before the hold is taken, so that the calls into Session made by readUser happen
    // outside it.
    const auto users = json.list("userInfos", readUser);
    const auto hold = this->hold();
    readMembers(json, members, m_fields);
    m_fields.userInfos = users;
}

QJsonObject WqConferenceRoom::toJson() const
{
    // The leading :: is required: inside the class, a plain write would find the record's member
    // of that name, which sets a field.
    return ::write(snapshot(), JsonForm::Whole);
}

QJsonObject WqConferenceRoom::toUpdate() const
{
    return ::write(snapshot(), JsonForm::Update);
}

void WqConferenceRoom::clearAllData()
{
    const auto hold = this->hold();
    // Starts from the defaults and copies back what stays, so a field added later is cleared
    // unless it gets a line here. The owner's id goes, although names, avatar and external id
    // stay.
    Fields cleared;
    // Differs from the default, which is true.
    cleared.editableUsePmi = false;
    cleared.title = m_fields.title;
    cleared.ownerAvatarUrl = m_fields.ownerAvatarUrl;
    cleared.ownerUserName = m_fields.ownerUserName;
    cleared.ownerNickName = m_fields.ownerNickName;
    cleared.authDepartmentIds = m_fields.authDepartmentIds;
    cleared.inviteMode = m_fields.inviteMode;
    cleared.ownerExternalUserId = m_fields.ownerExternalUserId;
    cleared.available = m_fields.available;
    m_fields = cleared;
}

QString WqConferenceRoom::getDisplayName() const
{
    // One copy, so that mode, owner and names belong to the same state of the room.
    const Fields room = snapshot();
    // A mode that is unknown or not yet set also counts as shared and shows the title.
    if (room.mode != RoomMode::PERSONAL) {
        return asName(room.title);
    }
    // The title of a personal room is ignored, whoever looks at it.
    return room.ownerId == Session::currentUserID()
               ? QObject::tr("My ConfRoom")
               : Session::roomTitle(room.ownerId, room.ownerNickName, room.ownerUserName);
}
