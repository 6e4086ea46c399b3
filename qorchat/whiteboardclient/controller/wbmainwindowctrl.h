#pragma once

#include "tools/jsonreader.h"
#include "whiteboardclient/entity/canvas.h"
#include "whiteboardclient/wqwhiteboardcontext.h"

#include <QHash>

class WqFileManager;

/// One open whiteboard as the service knows it: builds its requests, and turns answers and events into signals for the
/// window. Canvases change only when the service reports it, also at this user's wish. For the GUI thread.
class WBMainWindowCtrl : public QObject
{
    Q_OBJECT

public:
    /// The message is the card by which the whiteboard was opened.
    WBMainWindowCtrl(const QString& rid, const QString& wbid, const QString& msgId, QObject* parent = nullptr);

    QString roomId() const { return m_rid; }
    QString curCanvasID() const { return m_canvasId; }
    void setCurCanvasID(const QString& id) { m_canvasId = id; }

    /// Asks for the canvases. Until finishOpening(), any failure is sig_openFailed.
    void open();
    bool isOpening() const { return m_context.operationStatus() == WB_STATUS_OPENING; }
    void finishOpening() { m_context.setOperationStatus(WB_STATUS_IDLE); }

    /// For a whiteboard that was found empty. It is taken back if somebody else's comes before it.
    void createFirstCanvas();

public slots:
    void slot_canvasObtainList();
    void slot_canvasCreateNew();
    void slot_canvasSwitch(const QString& canvasID);
    void slot_canvasDelete(const QString& canvasID);
    void slot_recordClearAll();
    void slot_canvasGetHistory(const QString& canvasID);
    void slot_sendOperation(const QString& opID, const QJsonArray& payload);
    /// Adds the room to the payload's "params", and the current canvas to a record operation that names none.
    void slot_sendMQOperation(const QString& opID, QJsonObject payload);

    void slot_onOperationReturn(const QString& oprationID, const QString& msg);
    void slot_onWhiteboardNotify(const QJsonObject& info);
    void slot_onConnectionChanged(bool connected);

    // Files of the whiteboard's room. What becomes of them is logged.
    void slot_uploadFile(const QString& filepath);

    // Not used by the client itself.
    void slot_downloadFile(const QString& fileId, const QString& dirpath);

signals:
    void sig_sendCommand(const QString& cmd);

    void sig_resetCanvasList(const QList<QSharedPointer<Canvas>>& canvass);
    void sig_onCanvasAdd(const QSharedPointer<Canvas>& canvas);
    void sig_onCanvasDelete(const QString& id);
    void sig_canvasLocalSwitch(const QString& id);
    void sig_canvasSwitchPrevious();
    void sig_WhiteboardDemonstration();
    void sig_renderAllThumbnail();

    /// All the records that the canvas has.
    void sig_replayHistory(const QString& canvasID, const QJsonArray& objlist);
    void sig_recordWritten(const QString& canvasID, const QJsonObject& record);
    void sig_recordUpdateByID(const QString& canvasID, int globalId, const QJsonObject& figure);
    void sig_recordDeleteByID(const QString& canvasID, const QString& recordID);
    void sig_onRecordClearAll(const QString& canvasID);

    void sig_openFailed();
    void sig_historyFailed(const QString& canvasID);
    /// A text for the user.
    void sig_failed(const QString& text);
    /// The service won't have the figure with this local id.
    void sig_writeRefused(const QString& canvasID, qint64 localId);
    /// What the service hasn't confirmed may never have reached it. The canvases are being asked for again.
    void sig_outOfStep();
    /// After that: the service can be reached again.
    void sig_reconnected();

private:
    /// The history requests of one canvas that are under way.
    struct Reading
    {
        int requests = 0;
        QList<QJsonObject> events; ///< They may be newer than the answer, so they are applied again after it.
    };

    enum class FirstCanvas { NotAsked, Asked, Outrun };

    void sendCanvasOperation(const QString& opID, const QString& method, QJsonObject params);
    void onCanvasList(const JsonReader& result);
    void onHistory(const QString& canvasID, const JsonReader& result);
    void onRefusal(const QString& operation);

    void dispatch(const JsonReader& event);
    void onCanvasCreate(const JsonReader& event);
    /// Follows the canvases that come while the first is asked for.
    bool isSpareCanvas(const JsonReader& event);
    void onCanvasDelete(const JsonReader& event);
    void onCanvasSwitch(const JsonReader& event);
    void onCanvasClear(const JsonReader& event);
    void onWhiteboardRecordWrite(const JsonReader& event);
    void onWhiteboardRecordUpdate(const JsonReader& event);
    void onWhiteboardRecordDelete(const JsonReader& event);

    WqFileManager* newTransfer();

    const QString m_rid;
    const QString m_wbid;
    const QString m_msgId;
    QString m_canvasId;
    WqWhiteBoardContext m_context;
    FirstCanvas m_firstCanvas = FirstCanvas::NotAsked;
    QHash<QString, Reading> m_readings; ///< By canvas id.
    bool m_isRecovering = false;        ///< A failure was told, and the canvas list is under way.
};
