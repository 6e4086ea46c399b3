#pragma once

#include "dataDef/wqperson.h"

struct WqLocalConfRoomFields
{
    QString title; ///< The name at its full length.
    QString description;
    QStringList deviceIds;
    QString departmentId;
    QString departmentName;
    QStringList userIds;
    QStringList authDepartmentIds; ///< Departments that may use the room.
    QList<WqPerson> devices;       ///< Persons of type "ENDPOINT".
};

/// A place with devices that can be booked for a conference. Its id and name are those of the place.
class WqLocalConfRoom : public Record<WqAddressBook, WqLocalConfRoomFields>
{
public:
    WqLocalConfRoom();
    explicit WqLocalConfRoom(const QJsonObject& json);

    void parse(const QJsonObject& json);
    /// Devices go out by id, type and name alone.
    QJsonObject toJson() const;
    void clear();

    void setDepartmentId(const QString& value) override { write(&Fields::departmentId, value); }
    QString getDepartmentId() const override { return read(&Fields::departmentId); }
    /// An empty name and "/" stand for the company, and are stored as its name.
    void setDepartmentName(const QString& value) override;
    QString getDepartmentName() const override { return read(&Fields::departmentName); }

    /// For the service. Windows show the name, which is limited.
    QString getTitle() const;
    void setTitle(const QString& value) { write(&Fields::title, value); }
    RECORD_FIELD(description, getDescription, setDescription)
    RECORD_FIELD(deviceIds, getDeviceIds, setDeviceIds)
    RECORD_FIELD(userIds, getUserIds, setUserIds)
    RECORD_FIELD(authDepartmentIds, getAuthDepartmentIds, setAuthDepartmentIds)
    RECORD_FIELD(devices, getDevices, setDevices)
    /// Fresh copies.
    QList<QSharedPointer<WqPerson>> getDevicesPtr() const;
};

using WqLocalConfRoomList = QList<WqLocalConfRoom>;

Q_DECLARE_METATYPE(WqLocalConfRoom)
