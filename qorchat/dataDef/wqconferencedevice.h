/*
 * Describes a conference device as an address book entry with further fields of its own. Building
 * one from JSON goes through parse, which fills the entry and the fields together; toJson joins
 * both again in one object, and clear takes the fields back to their defaults.
 */
#pragma once

#include "dataDef/wqaddressbook.h"

#include <QJsonObject>
#include <QStringList>

// The initial values here are also what clear restores, since it assigns a fresh set.
struct WqConferenceDeviceFields
{
    QString description;
    QString serialNumber;
    QString model;
    QString protocolType;
    QString dialNumber;
    QString ipAddress;
    QString departmentId;
    QStringList userIds;
    QStringList authDepartmentIds; ///< Departments that may use the device.
    QString regUserId;             ///< The user to whom the device is registered.
    QString regUserType;
    QString status;
    QString callMasterStatus;
    QString extension;
    QString softVersion;
    QString OSVersion;
    // Is -1 as long as no time has been read or set.
    qint64 updatedAt = -1;
    bool isSoftEndpoint = false;
};

/// A conference device as the device manager describes it; its id and name are the entry's. Nothing in the client uses
/// it.
class WqConferenceDevice : public Record<WqAddressBook, WqConferenceDeviceFields>
{
public:
    // Leaves the icon path alone; parse is what sets it.
    WqConferenceDevice() = default;
    explicit WqConferenceDevice(const QJsonObject& json);

    void parse(const QJsonObject& json);
    QJsonObject toJson() const;
    void clear();

    // Written out instead of using RECORD_FIELD because the setter overrides a virtual one: a call
    // through the base class also ends up in this record's own field, the one that toJson writes.
    void setDepartmentId(const QString& value) override { write(&Fields::departmentId, value); }
    QString departmentId() const { return read(&Fields::departmentId); }

    // The arguments are the field, its getter and its setter; the getters here bear the plain
    // field name.
    RECORD_FIELD(description, description, setDescription)
    RECORD_FIELD(serialNumber, serialNumber, setSerialNumber)
    RECORD_FIELD(model, model, setModel)
    RECORD_FIELD(protocolType, protocolType, setProtocolType)
    RECORD_FIELD(dialNumber, dialNumber, setDialNumber)
    RECORD_FIELD(ipAddress, ipAddress, setIpAddress)
    RECORD_FIELD(userIds, userIds, setUserIds)
    RECORD_FIELD(authDepartmentIds, authDepartmentIds, setAuthDepartmentIds)
    RECORD_FIELD(regUserId, regUserId, setRegUserId)
    RECORD_FIELD(regUserType, regUserType, setRegUserType)
    RECORD_FIELD(status, status, setStatus)
    RECORD_FIELD(callMasterStatus, callMasterStatus, setCallMasterStatus)
    RECORD_FIELD(extension, extension, setExtension)
    RECORD_FIELD(softVersion, softVersion, setSoftVersion)
    RECORD_FIELD(OSVersion, OSVersion, setOSVersion)
    RECORD_FIELD(updatedAt, updatedAt, setUpdatedAt)
    RECORD_FIELD(isSoftEndpoint, isSoftEndpoint, setIsSoftEndpoint)
};
