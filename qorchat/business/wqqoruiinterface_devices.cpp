// The tenant's meeting-room devices, which the client lists as persons.

#include "business/reply.h"
#include "business/wqqoruiinterface.h"
#include "common/wqappcontext.h"
#include "confsdk_names.h"
#include "dataDef/participant.h"

#include <QJsonDocument>

namespace CONF = QORCLOUD::CONF;

// Asks the "CONF" service for meeting-room devices and turns the answers into persons. Each slot
// sends one request, and the deal_ method of the matching name takes the answer's text, reads it
// as a Reply and emits a signal. The full list is also stored in the context; a batch or a single
// device goes to the listeners alone.
void WqQorUIInterface::slot_getDeviceList()
{
    sendText("CONF", CONF::DeviceSearch, {});
}

void WqQorUIInterface::slot_getDeviceDetails(const QString& deviceId)
{
    send("CONF", CONF::DeviceDetails, {{"deviceId", deviceId}});
}

void WqQorUIInterface::slot_getDeviceBatch(const QStringList& deviceIDs)
{
    const QJsonDocument ids(QJsonArray::fromStringList(deviceIDs));
    // The request is a bare JSON array, not an object: the ids a and b become ["a","b"].
    sendText("CONF", CONF::DeviceList, QString(ids.toJson(QJsonDocument::Compact)));
}

void WqQorUIInterface::deal_getDeviceList(const QString& data)
{
    const Reply reply(WqJsonConvert::stringToObject(data));
    // A refusal leaves the devices stored earlier in the context as they were.
    if (!reply.succeeded()) {
        tellRefusal(reply.result.text("type"), reply.result.text("errMsg"));
        return;
    }
    WqAddressBookOutMap devices;
    for (const QJsonValue& element : reply.result.array("data")) {
        const JsonReader json(element.toObject());
        const WqUserPointer device = WqUserPointer::create(Participant::roomDevice(json));
        // The hand-up flag is reused to mark a meeting-room device; inviteeOf reads it back when
        // the device is invited.
        device->setIsHandUp(json.flag("isMeetingRoomDevice"));
        devices.insert(device->getId(), device);
    }
    // Stored before the signal, so a listener that looks into the context finds the new list.
    m_context->setDevices(devices);
    emit sig_onGetDeviceList(devices);
}

/// Whoever waits for the devices hears of a refusal as none.
void WqQorUIInterface::deal_getDeviceBatch(const QString& data)
{
    const Reply reply(WqJsonConvert::stringToObject(data));
    WqAddressBookOutMap devices;
    for (const WqPerson& device : reply.data().list("successList", Participant::roomDevice)) {
        devices.insert(device.getId(), WqUserPointer::create(device));
    }
    emit sig_onGetDeviceBatch(devices);
}

void WqQorUIInterface::deal_getDeviceDetails(const QString& data)
{
    const Reply reply(WqJsonConvert::stringToObject(data));
    // After a refusal the device is built from the request instead, so listeners still get an
    // answer; the error follows as a second signal.
    emit sig_onGetDeviceDetails(Participant::roomDevice(reply.succeeded() ? reply.data() : reply.request));
    if (!reply.succeeded()) {
        emit sig_onCommonResult(reply.result.text("type"), reply.result.text("errMsg"));
    }
}
