#pragma once

#include "whiteboardclient/entity/wqshapebase.h"
#include "whiteboardclient/wqwhiteboardcontext.h"

#include <QGraphicsScene>

#include <map>
#include <set>

class WqTextItem;
class WqWBConnection;

/// The figures of one canvas: it turns the mouse into figures and operations, and applies what the service reports.
///
/// The user's own changes show at once. The service reports all changes, these too, in one order, and each report is
/// applied: so all scenes of a canvas end alike. A change to a figure waits until its record is reported.
class PainterScene : public QGraphicsScene
{
    Q_OBJECT

public:
    static constexpr QRgb GROUND = 0xFFF8F8F8;
    static constexpr char DEFAULT_WHITEBOARD_ID[] = "000000000000000000000000";

    explicit PainterScene(QObject* parent = nullptr);
    ~PainterScene() override;

    QString curCanvasID() const { return m_canvasId; }
    void setCurCanvasID(const QString& id) { m_canvasId = id; }
    QString getCurrentUserID() const { return m_userId; }
    void setCurrentUserID(const QString& id) { m_userId = id; }
    QString cureentRoomid() const { return m_roomId; }
    void setCurrentRoomid(const QString& id) { m_roomId = id; }
    /// True until the first history has come.
    bool getBloadingHistory() const { return m_isLoadingHistory; }
    void setBloadingHistory(bool on) { m_isLoadingHistory = on; }

    // Tool and pen, for the figures begun from now on.
    QString toolType() const { return m_tool; }
    void setToolType(const QString& tool);
    int getCurrentPenWidth() const { return m_penWidth; }
    void setCurrentPenWidth(int width) { m_penWidth = width; }
    QColor getCurrentColor() const { return m_color; }
    void setCurrentColor(const QColor& color) { m_color = color; }
    void setCurrentFontSize(int size) { m_fontSize = size; }
    /// In move mode the mouse drags figures, and makes none.
    void openMoveModel() { setMoving(true); }
    void closeMoveModel() { setMoving(false); }

    /// Whether the mouse is drawing or dragging.
    bool isInGesture() const { return m_begun != 0 || !m_held.isEmpty(); }
    /// Whether the user is drawing, dragging or typing.
    bool isInUse() const { return isInGesture() || editedText(); }
    /// Ends what is being drawn, dragged or typed, and shares it.
    void finishInput();
    /// Whether there are figures that the service hasn't confirmed. They, or what became of them, may have to be sent.
    bool hasWaitingChanges() const;

    /// The scene is at least as large as this, and grows to hold all figures.
    void setViewSize(const QSize& size);
    /// Fitted to the scene, behind the figures.
    void setBgImage(const QImage& image);
    /// Whether long strokes are still being drawn for the screen. A picture would have to wait for them.
    bool isWaiting() const;
    /// The whole scene, fitted into a picture of this size.
    QImage picture(const QSize& size);

    /// Removes every figure, here alone.
    void clearAll();
    /// What a channel is told of the figure with this global id.
    static QJsonObject send_delete(qint64 id, const QString& type);

    // Not used by the client itself.
    void switchWhiteboard() { m_canvasId = DEFAULT_WHITEBOARD_ID; }
    void localClearAll() { clearAll(); }
    /// Changes then travel over this channel.
    void setConn(WqWBConnection* conn);
    static QJsonObject send_moved(qint64 id, const QPointF& pos);

public slots:
    // What the service reports.
    /// All the records of the canvas. What the user is just doing stays.
    void setHistory(const QJsonArray& records);
    /// One record. It may be known already, or confirm a figure that was drawn here.
    void replayHistory(const QJsonObject& record);
    void slot_recordUpdateByID(int globalId, const QJsonObject& figure);
    void slot_recordDeleteByID(const QString& recordID);
    /// The canvas was cleared. A figure that isn't confirmed stays: the service gets it after the clearing.
    void onFigureCleared();
    /// What the service hasn't confirmed may never have reached it. New figures stay, and go out again if the next
    /// history lacks them. Texts stay, too, and go out again when the user next does something here. The rest is taken
    /// back.
    void revertUnconfirmed();
    /// Those that stayed go out again with the next history, which may bring what others wrote into them.
    void sendTextsWithHistory() { m_sendsTexts = true; }
    /// Takes back a new figure that the service has refused. A text that was typed stays, as above.
    void takeBack(qint64 localId);

    // What a channel reports.
    void onFigureAdded(const QString& recordID, int globalId, const QJsonObject& figure);
    void onFigureMoved(int globalId, const QJsonObject& figure);
    void onFigureDeleted(int globalId);

    // Not used by the client itself.
    void onTextChanged(int globalId, const QString& msg);
    /// A batch of such changes, up to the first of the user's own.
    void slot_onNotify(const QString& msg);

signals:
    /// The type is a WhiteboardOperation, the message its "method" and "params".
    void sig_sendOperation(const QString& type, const QJsonObject& message);
    /// The figures have changed, by whomever.
    void sig_renderCurThumbnail();
    /// The user may have finished what he was drawing, dragging or typing.
    void sig_inputEnded();

protected:
    void mousePressEvent(QGraphicsSceneMouseEvent* event) override;
    void mouseDoubleClickEvent(QGraphicsSceneMouseEvent* event) override;
    void mouseMoveEvent(QGraphicsSceneMouseEvent* event) override;
    void mouseReleaseEvent(QGraphicsSceneMouseEvent* event) override;
    void drawBackground(QPainter* painter, const QRectF& rect) override;

private:
    /// One object in its two roles.
    struct Figure
    {
        QGraphicsItem* item = nullptr;
        WqShapeBase* base = nullptr;
        QJsonObject record; ///< As the service last reported it, or else as it was written.
    };

    /// A record that was sent and isn't confirmed, and what has become of its figure since.
    struct Write
    {
        qint64 localId = 0;
        QJsonObject record;
        bool isChanged = false;
    };

    // The table of figures.
    /// Adds an empty figure of this type, on top. Null for an unknown type.
    Figure* addFigure(const QString& type);
    void removeFigure(qint64 localId);
    Figure* figure(qint64 localId);
    /// 0, which no figure has, for an unknown one.
    qint64 globaoIDToLocal(int globalId) const { return m_byGlobalId.value(globalId); }
    WqShapeBase* figureAt(const QPointF& point) const;
    void setMoving(bool moving);
    /// To be called when a figure has got its place.
    void makeRoomFor(const Figure& figure);
    void fitToFigures();

    // The mouse.
    bool canWriteOver(const WqShapeBase* hit) const;
    void beginFigure(const QPointF& point);
    void holdSelection(const QPointF& point);
    void dragTo(const QPointF& point);
    void endGesture();
    /// Null while the user isn't typing.
    WqTextItem* editedText() const;
    void finishTyping();

    // Sharing.
    void sendWrite(Figure& figure);
    enum class Change { Place, Text };
    void sendChange(qint64 localId, Change change = Change::Place);
    void erase(qint64 localId);
    /// Whether the figure is a text that was typed and that the service lacks. It is marked for sending.
    bool keepText(qint64 localId);
    void sendTextsAgain();
    void forgetWrites(qint64 localId);
    void slot_sendOp_recordWrite(const QJsonObject& paramsObj);
    void slot_sendOp_recordUpdate(const QJsonObject& paramsObj);
    void sendRecordDelete(const QString& recordID);
    void send(const QString& type, const QString& method, QJsonObject params);
    /// Whether the record is that of a figure which was drawn here and waited for it.
    bool confirmWrite(const JsonReader& record);
    void identify(Figure& figure, const QString& recordID, int globalId);
    void showRecord(Figure& figure, const QJsonObject& record);
    /// Puts the user's own text, which the service hasn't reported yet, back into the one that the record has changed.
    void keepWords(WqTextItem& text, const QString& own, const QJsonObject& record);
    void takeDeletion(qint64 localId);

    QString m_canvasId;
    QString m_userId;
    QString m_roomId;
    bool m_isLoadingHistory = true;
    WqWBConnection* m_conn = nullptr;
    WqWhiteBoardContext m_context;

    QString m_tool = FigureType::Line;
    int m_penWidth = 1;
    int m_fontSize = 12;
    QColor m_color = Qt::black;
    bool m_isMoving = false;

    // Figures are named by their local ids, since a report may delete one at any time.
    std::map<qint64, Figure> m_figures;
    QHash<QString, qint64> m_byRecordId;
    QHash<int, qint64> m_byGlobalId;
    qint64 m_lastLocalId = 10000;
    QList<Write> m_writes;         ///< Of a figure that was sent again there are several.
    std::set<qint64> m_lost;       ///< The figures whose record may not have reached the service, in their order.
    QSet<qint64> m_unsharedTexts;  ///< Those that the service didn't take.
    bool m_sendsTexts = false;     ///< With the next history.
    qint64 m_begun = 0;            ///< The figure that this press has made; 0 without one.
    QHash<qint64, QPointF> m_held; ///< The figures that this press may drag, and where the others see them.
    QPointF m_dragPoint;

    QSize m_viewSize;
    QRectF m_extent; ///< Holds all figures.
    QImage m_bgImage;
};
