/*
 * Fills a device record from JSON and writes it back out. One member table serves both directions,
 * so parse and toJson use the same keys, while the id, the name and the icon path belong to the
 * address book entry and are handled by hand beside the table.
 */
#include "dataDef/wqconferencedevice.h"

#include "tools/jsonreader.h"

namespace {

// A new field needs a line here to be both read and written. deviceId and deviceName are absent
// because they are kept in the entry, not in these fields.
constexpr JsonMember<WqConferenceDeviceFields> members[] = {
    {"description", &WqConferenceDeviceFields::description},
    {"serialNumber", &WqConferenceDeviceFields::serialNumber},
    {"model", &WqConferenceDeviceFields::model},
    {"protocolType", &WqConferenceDeviceFields::protocolType},
    {"dialNumber", &WqConferenceDeviceFields::dialNumber},
    {"ipAddress", &WqConferenceDeviceFields::ipAddress},
    {"departmentId", &WqConferenceDeviceFields::departmentId},
    {"userIds", &WqConferenceDeviceFields::userIds},
    {"authDepartmentIds", &WqConferenceDeviceFields::authDepartmentIds},
    {"regUserId", &WqConferenceDeviceFields::regUserId},
    {"regUserType", &WqConferenceDeviceFields::regUserType},
    {"status", &WqConferenceDeviceFields::status},
    {"callMasterStatus", &WqConferenceDeviceFields::callMasterStatus},
    {"extension", &WqConferenceDeviceFields::extension},
    {"softVersion", &WqConferenceDeviceFields::softVersion},
    {"OSVersion", &WqConferenceDeviceFields::OSVersion},
    {"updatedAt", &WqConferenceDeviceFields::updatedAt},
    {"isSoftEndpoint", &WqConferenceDeviceFields::isSoftEndpoint},
};

} // namespace

WqConferenceDevice::WqConferenceDevice(const QJsonObject& json)
{
    parse(json);
}

void WqConferenceDevice::parse(const QJsonObject& object)
{
    const JsonReader json(object);
    // Kept to the end of the scope, so that entry and fields change under one hold.
    const auto hold = this->hold();
    entry().id = json.text("deviceId");
    // Stored as asName returns it, so toJson writes that form and not the received text.
    entry().name = asName(json.text("deviceName"));
    entry().localPath = ":/Icon/QrcFile/Icon/icon-equipment.png";
    readMembers(json, members, m_fields);
}

QJsonObject WqConferenceDevice::toJson() const
{
    QJsonObject json{{"deviceId", getId()}, {"deviceName", getName()}};
    writeMembers(json, members, snapshot(), JsonForm::Whole);
    return json;
}

void WqConferenceDevice::clear()
{
    // The icon path is not reset here; parse sets the same one each time.
    const auto hold = this->hold();
    entry().id.clear();
    entry().name.clear();
    entry().type.clear();
    m_fields = {};
}
