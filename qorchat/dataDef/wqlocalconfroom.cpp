/*
 * Reads a bookable place from JSON and writes it back, with one member table serving both
 * directions. parse collects everything in a local Fields and only then takes the hold and stores
 * it; toJson works from a snapshot of the fields. The place has two names: the full title for the
 * service and the shortened entry name for display, each set from the same JSON member.
 */
#include "dataDef/wqlocalconfroom.h"

#include "dataDef/participant.h"
#include "dataDef/session.h"
#include "tools/jsonreader.h"

namespace {

// The title is only read through this table. toJson writes it itself, because getTitle may have to
// fall back to the name.
constexpr JsonMember<WqLocalConfRoomFields> members[] = {
    {"title", &WqLocalConfRoomFields::title, JsonUse::ReadOnly},
    {"description", &WqLocalConfRoomFields::description},
    {"deviceIds", &WqLocalConfRoomFields::deviceIds},
    {"departmentId", &WqLocalConfRoomFields::departmentId},
    {"departmentName", &WqLocalConfRoomFields::departmentName},
    {"userIds", &WqLocalConfRoomFields::userIds},
    {"authDepartmentIds", &WqLocalConfRoomFields::authDepartmentIds},
};

const char roomIcon[] = ":/Icon/QrcFile/Icon/icon_confplace.svg";

QString departmentOrCompany(const QString& name)
{
    // "" and "/" become the company's name, while "Sales" stays "Sales".
    return name.isEmpty() || name == "/" ? Session::companyName() : name;
}

} // namespace

WqLocalConfRoom::WqLocalConfRoom()
{
    entry().localPath = roomIcon;
}

WqLocalConfRoom::WqLocalConfRoom(const QJsonObject& json)
{
    parse(json);
}

void WqLocalConfRoom::parse(const QJsonObject& object)
{
    const JsonReader json(object);
    // Starts from defaults and later replaces m_fields as a whole, so nothing from an earlier
    // parse survives.
    Fields fields;
    readMembers(json, members, fields);
    fields.departmentName = departmentOrCompany(fields.departmentName);
    fields.devices = json.list("devices", Participant::roomDevice);

    const auto hold = this->hold();
    entry().id = json.text("localRoomId");
    entry().name = asName(fields.title);
    entry().localPath = roomIcon;
    m_fields = fields;
}

QJsonObject WqLocalConfRoom::toJson() const
{
    const Fields fields = snapshot();
    QJsonArray devices;
    for (const WqPerson& device : fields.devices) {
        // Only these three members of a device are written; the others that parse may have read
        // are dropped.
        devices.append(
            QJsonObject{{"deviceId", device.getId()}, {"type", device.getType()}, {"name", device.getName()}});
    }
    QJsonObject json{{"localRoomId", getId()}, {"title", getTitle()}, {"devices", devices}};
    writeMembers(json, members, fields, JsonForm::Whole);
    return json;
}

void WqLocalConfRoom::clear()
{
    // The icon path isn't cleared, so the emptied room still has its picture.
    const auto hold = this->hold();
    entry().id.clear();
    entry().name.clear();
    m_fields = {};
}

QString WqLocalConfRoom::getTitle() const
{
    // The title is empty when only the entry's name was set: with the name "Room 4" and no title,
    // the service gets "Room 4".
    const QString title = read(&Fields::title);
    return title.isEmpty() ? getName() : title;
}

void WqLocalConfRoom::setDepartmentName(const QString& value)
{
    write(&Fields::departmentName, departmentOrCompany(value));
}

QList<QSharedPointer<WqPerson>> WqLocalConfRoom::getDevicesPtr() const
{
    return sharedCopies(getDevices());
}
