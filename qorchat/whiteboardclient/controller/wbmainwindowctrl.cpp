/*
 * Requests leave through slot_sendOperation() as one command signal, with the whiteboard's id in
 * the operation id, and answers return to slot_onOperationReturn(), which uses that id to ignore
 * those of other whiteboards. Service events take a separate path through
 * slot_onWhiteboardNotify() and dispatch(), and these, not the answers, announce added, switched
 * or deleted canvases. Two pieces of state tie the paths together: record events are kept while a
 * history is being read, and a failure starts a single reload of the canvas list. The current
 * canvas id must be set before a record operation that names no canvas, or a clear, is sent.
 */
#include "whiteboardclient/controller/wbmainwindowctrl.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "filemanager/wqfilemanager.h"
#include "whiteboardclient/wqwhiteboardtools.h"

#include <QDebug>
#include <QUrlQuery>

using namespace WqWhiteboardTools;
namespace Operation = WhiteboardOperation;

namespace {

constexpr int HTTP_OK = 200;

/// A whiteboard's id comes from somebody's card: it must not lead to another path.
QString encoded(const QString& id)
{
    // The dot is encoded too, which percent-encoding normally leaves alone. An id of "../x"
    // becomes "%2E%2E%2Fx" and stays a single path segment.
    return QString::fromLatin1(QUrl::toPercentEncoding(id, {}, "."));
}

bool isRecordOperation(const QString& operation)
{
    return operation == Operation::RecordWrite || operation == Operation::RecordUpdate ||
           operation == Operation::RecordDelete;
}

/// The canvas whose history the request asked for.
QString askedCanvas(const JsonReader& request)
{
    const QUrl url(request.array("params").at(0).toObject().value("url").toString());
    // The history answer is matched to its canvas by the URL of the echoed request. Full decoding
    // undoes encoded(), so the result equals the id under which the reading was counted.
    return QUrlQuery(url).queryItemValue("wid", QUrl::FullyDecoded);
}

/// The parameters of the operation that the request asked for.
JsonReader askedOperation(const JsonReader& request)
{
    // The payload is JSON text inside JSON, as slot_sendMQOperation() packs it, so it has to be
    // parsed a second time.
    const QString payload = request.array("params").at(0).toObject().value("payload").toString();
    return JsonReader(stringToJson(payload)).object("params");
}

QSharedPointer<Canvas> canvasOf(const JsonReader& json)
{
    auto canvas = QSharedPointer<Canvas>::create();
    canvas->setId(json.text("_id"));
    canvas->setTimeStamp(json.looseInteger64("createdAt"));
    canvas->setSw(json.flag("sw"));
    return canvas;
}

/// Else it may be carried out all the same, or once it is sent again.
bool isRefusal(const QString& error)
{
    // After these two errors the outcome is unknown, so a written figure must not be reported as
    // refused.
    return error != "SDK_SERVICE_NOT_REACHABLE" && error != "SDK_NETWORK_TIMEOUT";
}

} // namespace

WBMainWindowCtrl::WBMainWindowCtrl(const QString& rid, const QString& wbid, const QString& msgId, QObject* parent)
    : QObject(parent)
    , m_rid(rid)
    , m_wbid(wbid)
    , m_msgId(msgId)
{
}

// Requests

void WBMainWindowCtrl::open()
{
    // The status has to be set before the request, since onCanvasList() and onRefusal() use it to
    // choose between sig_openFailed and an ordinary failure message.
    m_context.setOperationStatus(WB_STATUS_OPENING);
    slot_canvasObtainList();
}

void WBMainWindowCtrl::slot_canvasObtainList()
{
    const QString path = QString("room/%1/group/%2").arg(encoded(m_rid), encoded(m_wbid));
    slot_sendOperation(Operation::PageList, {restCall("get", path, {{"rid", m_rid}, {"groupId", m_wbid}})});
}

void WBMainWindowCtrl::slot_canvasGetHistory(const QString& canvasID)
{
    // Counted before the request goes out, so that record events arriving from here on are kept
    // for the answer.
    ++m_readings[canvasID].requests;
    const QString path = "record/history?wid=" + encoded(canvasID) + "&rid=" + encoded(m_rid);
    slot_sendOperation(Operation::History, {restCall("get", path, {})});
}

void WBMainWindowCtrl::slot_canvasCreateNew()
{
    sendCanvasOperation(Operation::PageCreate, "whiteboardCreate", {});
}

void WBMainWindowCtrl::createFirstCanvas()
{
    // Set before sending, so that isSpareCanvas() already follows the canvases that arrive while
    // this request is under way.
    m_firstCanvas = FirstCanvas::Asked;
    slot_canvasCreateNew();
}

void WBMainWindowCtrl::slot_canvasSwitch(const QString& canvasID)
{
    sendCanvasOperation(Operation::PageSwitch, "whiteboardSwitch", {{"_id", canvasID}, {"sw", true}});
}

void WBMainWindowCtrl::slot_canvasDelete(const QString& canvasID)
{
    sendCanvasOperation(Operation::PageDelete, "whiteboardDelete", {{"_id", canvasID}});
}

void WBMainWindowCtrl::slot_recordClearAll()
{
    slot_sendMQOperation(Operation::PageClear,
                         {{"method", "whiteboardRecordClear"}, {"params", QJsonObject{{"wid", m_canvasId}}}});
}

void WBMainWindowCtrl::sendCanvasOperation(const QString& opID, const QString& method, QJsonObject params)
{
    params.insert("groupId", m_wbid);
    slot_sendMQOperation(opID, {{"method", method}, {"params", params}});
}

void WBMainWindowCtrl::slot_sendMQOperation(const QString& opID, QJsonObject payload)
{
    // This is a copy, so it must be put back into the payload once it is completed.
    QJsonObject params = payload.value("params").toObject();
    params.insert("rid", m_rid);
    if (isRecordOperation(opID) && !params.contains("wid")) {
        params.insert("wid", m_canvasId);
    }
    payload.insert("params", params);
    slot_sendOperation(opID, {QJsonObject{{"type", "MQ_WHITEBOARD"}, {"payload", jsonToString(payload)}}});
}

void WBMainWindowCtrl::slot_sendOperation(const QString& opID, const QJsonArray& payload)
{
    // The suffix lets slot_onOperationReturn() recognise the answers that belong to this
    // whiteboard.
    emit sig_sendCommand(methodCall(opID + '_' + m_wbid, payload));
}

// Answers

void WBMainWindowCtrl::slot_onOperationReturn(const QString& oprationID, const QString& msg)
{
    // The operation is what stands before the first underscore, so operation names must not
    // contain one. The whiteboard's id may: with the id "a_b", "X_a_b" yields "X" and still
    // matches as a whole.
    const QString operation = oprationID.section('_', 0, 0);
    if (oprationID != operation + '_' + m_wbid) {
        return;
    }
    const JsonReader answer(stringToJson(msg));
    // The list and history answers carry their result as JSON text with an HTTP status. The other
    // operations return an object whose type is "SUCCESS" or an error name.
    if (operation == Operation::PageList) {
        onCanvasList(stringToJson(answer.text("result")));
    } else if (operation == Operation::History) {
        onHistory(askedCanvas(stringToJson(answer.text("reqdata"))), stringToJson(answer.text("result")));
    } else if (const QString type = answer.object("result").text("type"); type != "SUCCESS") {
        qWarning() << operation << "failed:" << type;
        // The refused figure is named before onRefusal() reports the general failure and asks for
        // the list again.
        if (operation == Operation::RecordWrite && isRefusal(type)) {
            const JsonReader write = askedOperation(stringToJson(answer.text("reqdata")));
            emit sig_writeRefused(write.text("wid"), write.object("data").looseInteger64("localId"));
        }
        onRefusal(operation);
    }
}

void WBMainWindowCtrl::onCanvasList(const JsonReader& result)
{
    // Any answer to a list request ends the recovery, so the next failure is told again. The old
    // value is kept to avoid a second message when the reload itself fails.
    const bool isTold = std::exchange(m_isRecovering, false);
    m_firstCanvas = FirstCanvas::NotAsked; // Its event may have been lost.
    if (result.integer("status") == HTTP_OK) {
        // A good answer doesn't end the opening. Failures count as failed openings until
        // finishOpening() is called.
        emit sig_resetCanvasList(result.list("data", canvasOf));
        return;
    }
    qCritical() << "[ERROR] obtain canvas list failed";
    if (isOpening()) {
        emit sig_openFailed();
    } else if (!isTold) {
        emit sig_failed(tr("The canvases could not be loaded."));
    }
}

void WBMainWindowCtrl::onHistory(const QString& canvasID, const JsonReader& result)
{
    // Taking an unknown canvas gives an empty reading whose count falls to -1, so nothing is put
    // back. With two requests under way the count falls to 1, and the events stay for the second
    // answer as well.
    Reading reading = m_readings.take(canvasID);
    if (--reading.requests > 0) {
        m_readings.insert(canvasID, reading);
    }
    // The kept events need no replay here, since each was already dispatched when it arrived.
    if (result.integer("status") != HTTP_OK) {
        emit sig_historyFailed(canvasID);
        return;
    }
    emit sig_replayHistory(canvasID, result.array("data"));
    // These events were dispatched once before, so receivers of the record signals must cope with
    // getting the same one twice. Replaying them restores changes that the history may not yet
    // contain.
    for (const QJsonObject& event : qAsConst(reading.events)) {
        dispatch(event);
    }
}

void WBMainWindowCtrl::onRefusal(const QString& operation)
{
    // Record operations have no entry and get the general text below. The macro only marks the
    // texts for translation, and tr() looks them up when one is shown.
    static const QHash<QString, const char*> canvasFailures{
        {Operation::PageCreate, QT_TR_NOOP("The canvas could not be added.")},
        {Operation::PageSwitch, QT_TR_NOOP("The canvas could not be shown.")},
        {Operation::PageDelete, QT_TR_NOOP("The canvas could not be deleted.")},
        {Operation::PageClear, QT_TR_NOOP("The canvas could not be cleared.")},
    };
    // A failed opening is reported as such, with no recovery and no message of its own.
    if (isOpening()) {
        emit sig_openFailed();
        return;
    }
    if (isRecordOperation(operation)) {
        emit sig_outOfStep();
    }
    // What timed out may have been done all the same.
    if (!std::exchange(m_isRecovering, true)) {
        // Only the first of several failures gets here until a list answer arrives, so ten refused
        // records give one message and one reload.
        emit sig_failed(tr(canvasFailures.value(operation, QT_TR_NOOP("Your change could not be shared."))));
        slot_canvasObtainList();
    }
}

void WBMainWindowCtrl::slot_onConnectionChanged(bool connected)
{
    if (connected) { // The events of the meantime are lost.
        // Receivers hear that they are out of step before they hear that the service is back, and
        // both before the list is asked for.
        emit sig_outOfStep();
        emit sig_reconnected();
        slot_canvasObtainList();
    }
}

// Events

void WBMainWindowCtrl::slot_onWhiteboardNotify(const QJsonObject& info)
{
    const JsonReader event(info);
    // An event that lacks either id is taken as meant for this whiteboard. Only a differing id
    // excludes it.
    if (event.text("groupId", m_wbid) != m_wbid || event.text("rid", m_rid) != m_rid) {
        return;
    }
    qDebug() << "whiteboard event" << event.text("event").left(40) << "with" << info.size() << "members";
    const auto reading = m_readings.find(event.text("wid"));
    if (reading != m_readings.end() && event.text("event").startsWith("whiteboard-record-")) {
        // The event is kept for onHistory() and still dispatched at once, so the display doesn't
        // wait for the history.
        reading->events << info;
    }
    dispatch(event);
}

void WBMainWindowCtrl::dispatch(const JsonReader& event)
{
    using Handler = void (WBMainWindowCtrl::*)(const JsonReader&);
    static const QHash<QString, Handler> handlers{
        {"whiteboard-create", &WBMainWindowCtrl::onCanvasCreate},
        {"whiteboard-delete", &WBMainWindowCtrl::onCanvasDelete},
        {"whiteboard-switch", &WBMainWindowCtrl::onCanvasSwitch},
        {"whiteboard-record-clear", &WBMainWindowCtrl::onCanvasClear},
        {"whiteboard-record-write", &WBMainWindowCtrl::onWhiteboardRecordWrite},
        {"whiteboard-record-update", &WBMainWindowCtrl::onWhiteboardRecordUpdate},
        {"whiteboard-record-delete", &WBMainWindowCtrl::onWhiteboardRecordDelete},
    };
    // An event name that isn't in the table yields a null handler and is ignored.
    if (const Handler handler = handlers.value(event.text("event"))) {
        (this->*handler)(event);
    }
}

void WBMainWindowCtrl::onCanvasCreate(const JsonReader& event)
{
    const auto canvas = canvasOf(event);
    // The time stamp decides a canvas's place in the list, so one without a positive stamp is not
    // announced.
    if (canvas->timeStamp() < 1) {
        qDebug() << "[ERROR]"
                 << "createdAt is invaild:" << canvas->timeStamp();
        return;
    }
    if (isSpareCanvas(event)) {
        // The spare canvas is deleted at the service and never announced to the window.
        slot_canvasDelete(canvas->id());
    } else {
        emit sig_onCanvasAdd(canvas);
    }
}

bool WBMainWindowCtrl::isSpareCanvas(const JsonReader& event)
{
    if (m_firstCanvas == FirstCanvas::NotAsked) {
        return false;
    }
    const bool isOwn = event.text("userId") == appContext()->currentUserID();
    // If another user's canvas comes first, Asked becomes Outrun and that canvas is kept. This
    // user's own canvas then finds Outrun, so it is spare, and the state returns to NotAsked. If
    // the own canvas comes first, it finds Asked and stays.
    const FirstCanvas before = std::exchange(m_firstCanvas, isOwn ? FirstCanvas::NotAsked : FirstCanvas::Outrun);
    return isOwn && before == FirstCanvas::Outrun;
}

void WBMainWindowCtrl::onCanvasDelete(const JsonReader& event)
{
    emit sig_onCanvasDelete(event.text("_id"));
}

void WBMainWindowCtrl::onCanvasSwitch(const JsonReader& event)
{
    emit sig_canvasLocalSwitch(event.text("_id"));
}

void WBMainWindowCtrl::onCanvasClear(const JsonReader& event)
{
    emit sig_onRecordClearAll(event.text("_id"));
}

void WBMainWindowCtrl::onWhiteboardRecordWrite(const JsonReader& event)
{
    emit sig_recordWritten(event.text("wid"), event.toObject());
}

void WBMainWindowCtrl::onWhiteboardRecordUpdate(const JsonReader& event)
{
    const JsonReader figure = event.object("data");
    // An update that names no canvas is applied to the current one.
    emit sig_recordUpdateByID(event.text("wid", m_canvasId), figure.integer("globalId"), figure.toObject());
}

void WBMainWindowCtrl::onWhiteboardRecordDelete(const JsonReader& event)
{
    emit sig_recordDeleteByID(event.text("wid", m_canvasId), event.text("_id"));
}

// Files

void WBMainWindowCtrl::slot_uploadFile(const QString& filepath)
{
    newTransfer()->uploadFile(filepath, m_rid, m_msgId, true);
}

void WBMainWindowCtrl::slot_downloadFile(const QString& fileId, const QString& dirpath)
{
    newTransfer()->downloadFile(fileId, dirpath, m_msgId, m_rid, {});
}

/// All transfers bear the card's id, and one manager runs only one of an id.
WqFileManager* WBMainWindowCtrl::newTransfer()
{
    // The controller is the parent, so a transfer still running is destroyed along with it.
    auto* manager = new WqFileManager(this);
    const auto finish = [manager](const QString& msgId) {
        qDebug() << "whiteboard transfer finished" << msgId;
        // Deletion is deferred because this runs inside a signal of the manager itself.
        manager->deleteLater();
    };
    const auto fail = [manager](const QString& msgId, const QString& errorType) {
        qDebug() << "whiteboard transfer failed" << msgId << errorType;
        manager->deleteLater();
    };
    const auto proceed = [](const QString& msgId, qlonglong done, qlonglong total) {
        qDebug() << "whiteboard transfer" << msgId << done << "of" << total;
    };
    connect(manager, &WqFileManager::sig_uploadFinished, this, finish);
    connect(manager, &WqFileManager::sig_downloadFinished, this, finish);
    connect(manager, &WqFileManager::sig_uploadError, this, fail);
    connect(manager, &WqFileManager::sig_downloadError, this, fail);
    connect(manager, &WqFileManager::sig_uploadProgress, this, proceed);
    connect(manager, &WqFileManager::sig_downloadProgress, this, proceed);
    return manager;
}
