// What the scene tells the service, and what it makes of the reports.

#include "whiteboardclient/entity/painterscene.h"
#include "whiteboardclient/entity/wqtextitem.h"
#include "whiteboardclient/entity/wqwbconnection.h"
#include "whiteboardclient/wqwhiteboardtools.h"

#include <QGraphicsItem>

using namespace WqWhiteboardTools;

// Outgoing

void PainterScene::send(const QString& type, const QString& method, QJsonObject params)
{
    params.insert("wid", m_canvasId);
    emit sig_sendOperation(type, {{"method", method}, {"params", params}});
}

void PainterScene::slot_sendOp_recordWrite(const QJsonObject& paramsObj)
{
    send(WhiteboardOperation::RecordWrite, "whiteboardRecordWrite", paramsObj);
}

void PainterScene::slot_sendOp_recordUpdate(const QJsonObject& paramsObj)
{
    send(WhiteboardOperation::RecordUpdate, "whiteboardRecordUpdate", paramsObj);
}

void PainterScene::sendRecordDelete(const QString& recordID)
{
    send(WhiteboardOperation::RecordDelete, "whiteboardRecordDelete", {{"_id", recordID}});
}

// Sends the figure as a new one. With a channel that is all. With the service a copy of the record
// joins m_writes, because the figure has no record id until confirmWrite finds the same content in
// a report.
void PainterScene::sendWrite(Figure& figure)
{
    figure.base->serialize(figure.record);
    figure.record.insert("localId", figure.base->localId);
    makeRoomFor(figure);
    if (m_conn) {
        m_conn->addFigure(figure.record);
        return;
    }
    for (Write& write : m_writes) { // A former one may have reached the service.
        // If the service confirms the older write, isChanged makes confirmWrite send the figure's
        // present state after it.
        write.isChanged = write.isChanged || (write.localId == figure.base->localId && write.record != figure.record);
    }
    m_writes << Write{figure.base->localId, figure.record, false};
    slot_sendOp_recordWrite({{"data", figure.record}});
}

/// The whole record, with the figure's present place and text.
void PainterScene::sendChange(qint64 localId, Change change)
{
    Figure* changed = figure(localId);
    if (!changed) {
        return;
    }
    // remove() stands first, so the mark goes in either case: a text without a record is written
    // as new, one with a record is updated below.
    if (m_unsharedTexts.remove(localId) && changed->base->getRecordID().isEmpty()) {
        sendWrite(*changed);
        return;
    }
    makeRoomFor(*changed);
    // A copy: the figure's own record stays what was last written or told, which revertUnconfirmed
    // goes back to and a text is compared with.
    QJsonObject data = changed->record;
    if (changed->base->figureType == FigureType::Text) {
        changed->base->serialize(data);
    }
    data.insert("posx", changed->item->x());
    data.insert("posy", changed->item->y());
    data.insert("localId", localId);
    data.insert("globalId", changed->base->globalId);
    if (m_conn && change == Change::Text) { // A channel's move carries no text to its receivers.
        m_conn->addFigure(data);
    } else if (m_conn) {
        m_conn->moveFigure(changed->base->globalId, data);
    }
    const QString recordID = changed->base->getRecordID();
    if (!recordID.isEmpty()) {
        slot_sendOp_recordUpdate({{"_id", recordID}, {"localId", localId}, {"data", data}});
    }
    // Without a record id there is nothing to update yet. The marked write makes confirmWrite call
    // this again once the id is known.
    for (Write& write : m_writes) {
        write.isChanged = write.isChanged || write.localId == localId;
    }
}

// The id must be one that the scene knows. If the figure's write is still waiting, no deletion is
// sent here: confirmWrite sends it when the record comes and finds no figure.
void PainterScene::erase(qint64 localId)
{
    const WqShapeBase* erased = figure(localId)->base;
    if (m_conn) {
        m_conn->deleteFigure(send_delete(erased->globalId, erased->figureType));
    }
    const QString recordID = erased->getRecordID();
    removeFigure(localId);
    if (!recordID.isEmpty()) {
        sendRecordDelete(recordID);
    }
}

// Tells whether the figure is a text with typing still to be shared, and marks it for
// sendTextsAgain if so. Callers then spare it from being reverted or taken back. An unknown id
// gives false.
bool PainterScene::keepText(qint64 localId)
{
    const Figure* kept = figure(localId);
    const auto* text = kept ? dynamic_cast<WqTextItem*>(kept->item) : nullptr;
    if (!text) {
        return false;
    }
    const bool isNew = text->getRecordID().isEmpty();
    const bool isTyped = isNew ? text->isEditing() || text->getFirstChanged() : text->isNewerThan(kept->record);
    if (isTyped) {
        m_unsharedTexts << localId;
    }
    return isTyped;
}

void PainterScene::sendTextsAgain()
{
    // values() gives a copy, needed because sendChange removes ids from the set during the loop.
    for (const qint64 localId : m_unsharedTexts.values()) {
        sendChange(localId, Change::Text);
    }
}

bool PainterScene::hasWaitingChanges() const
{
    const auto waits = [this](const Write& write) {
        // A write whose figure is gone still counts, as its record has to be deleted when it
        // comes. One whose figure already has a record id doesn't.
        const auto written = m_figures.find(write.localId);
        return written == m_figures.end() || written->second.base->getRecordID().isEmpty();
    };
    return !m_unsharedTexts.isEmpty() || std::any_of(m_writes.begin(), m_writes.end(), waits);
}

// Incoming

void PainterScene::setHistory(const QJsonArray& records)
{
    // Starts with all known records; take() strikes out each one that the history tells, so what
    // is left has been deleted. For an unknown id take() gives 0, so no figure may have the local
    // id 0.
    QHash<QString, qint64> gone = m_byRecordId;
    for (const QJsonValue& value : records) {
        const JsonReader record(value.toObject());
        if (record.text("wid", m_canvasId) != m_canvasId) {
            continue;
        }
        Figure* known = figure(gone.take(record.text("_id")));
        if (!known) {
            replayHistory(record.toObject());
        } else if (const QJsonObject data = record.object("data").toObject(); data != known->record) {
            showRecord(*known, data);
        }
    }
    for (const qint64 localId : qAsConst(gone)) {
        takeDeletion(localId);
    }
    // Comes after the replay, which may have confirmed writes that revertUnconfirmed put down as
    // lost. Only a figure still without a record id is written again; otherwise its old writes are
    // dropped.
    for (const qint64 localId : std::exchange(m_lost, {})) {
        Figure* lost = figure(localId);
        if (lost && lost->base->getRecordID().isEmpty()) {
            m_unsharedTexts.remove(localId);
            sendWrite(*lost);
        } else {
            forgetWrites(localId);
        }
    }
    if (std::exchange(m_sendsTexts, false)) {
        sendTextsAgain();
    }
    fitToFigures();
}

void PainterScene::replayHistory(const QJsonObject& json)
{
    const JsonReader record(json);
    // Own writes are tried first: otherwise the figure that the user drew would stand beside a
    // second one built from its record. A record that is already shown is passed over.
    if (!confirmWrite(record) && !m_byRecordId.contains(record.text("_id"))) {
        onFigureAdded(record.text("_id"), record.integer("globalId"), record.object("data").toObject());
    }
}

/// The user's id alone doesn't tell: the record may come from another of their devices.
bool PainterScene::confirmWrite(const JsonReader& record)
{
    const QString recordID = record.text("_id");
    if (m_writes.isEmpty() || recordID.isEmpty() || record.text("userId") != m_userId) {
        return false;
    }
    QJsonObject data = record.object("data").toObject();
    // Whole objects are compared, so a globalId in the report has to go first.
    data.remove("globalId");
    data.insert("localId", JsonReader(data).looseInteger64("localId")); // Some services answer with a text.
    const auto found =
        std::find_if(m_writes.begin(), m_writes.end(), [&data](const Write& write) { return write.record == data; });
    if (found == m_writes.end()) {
        return false;
    }
    // Say figure 5 was written twice with the same content, giving records A and B. A takes the
    // first write. Told again, A finds the second write but already belongs to 5, so that write is
    // left for B. B then takes it and is deleted below, since 5 has its record.
    if (m_byRecordId.value(recordID) == found->localId) { // Told again. This write has a record of its own.
        return true;
    }
    // An earlier write of the same figure would have been told before.
    const Write write = *found;
    const auto isOfSameFigure = [&write](const Write& other) { return other.localId == write.localId; };
    // Drops the found write and the figure's earlier ones, but no later ones: of writes for 5, 6,
    // 5, 5 with the third found, 6 and the last 5 stay.
    m_writes.erase(std::remove_if(m_writes.begin(), found + 1, isOfSameFigure), found + 1);
    removeFigure(m_byRecordId.value(recordID)); // A history may have brought it first.

    Figure* written = figure(write.localId);
    if (!written || !written->base->getRecordID().isEmpty()) { // Erased meanwhile, or stored twice.
        sendRecordDelete(recordID);
        return true;
    }
    identify(*written, recordID, record.integer("globalId"));
    written->record = record.object("data").toObject();
    if (write.isChanged) {
        sendChange(write.localId);
    }
    return true;
}

void PainterScene::forgetWrites(qint64 localId)
{
    const auto isOfFigure = [localId](const Write& write) { return write.localId == localId; };
    m_writes.erase(std::remove_if(m_writes.begin(), m_writes.end(), isOfFigure), m_writes.end());
}

// Enters the figure in the tables by which reports find it. Over a channel the record id is empty
// and only the global id counts. That id also sets the stacking, so a larger one lies on top.
void PainterScene::identify(Figure& figure, const QString& recordID, int globalId)
{
    figure.base->setRecordID(recordID);
    figure.base->globalId = globalId;
    figure.item->setZValue(globalId);
    m_byGlobalId.insert(globalId, figure.base->localId);
    if (!recordID.isEmpty()) {
        m_byRecordId.insert(recordID, figure.base->localId);
    }
}

void PainterScene::onFigureAdded(const QString& recordID, int globalId, const QJsonObject& figure)
{
    const QString type = figure.value("type").toString();
    if (Figure* added = type == FigureType::Arrow ? nullptr : addFigure(type)) {
        identify(*added, recordID, globalId);
        showRecord(*added, figure);
    }
}

/// A figure that the user is dragging stays under the pointer.
void PainterScene::showRecord(Figure& figure, const QJsonObject& record)
{
    const QPointF before = figure.item->pos();
    auto* text = dynamic_cast<WqTextItem*>(figure.item);
    // Asked before the record is replaced, since the user's text has to be compared with the old
    // one.
    const bool hasOwn = text && !figure.record.isEmpty() && text->isNewerThan(figure.record);
    const QString own = text ? text->getMsg() : QString();
    figure.record = record;
    if (record.value("type") != figure.base->figureType) {
        const QString recordID = figure.base->getRecordID();
        const int globalId = figure.base->globalId;
        // A copy, because record may refer to figure.record, as it does in revertUnconfirmed, and
        // the figure is removed next.
        const QJsonObject other = record;
        removeFigure(figure.base->localId);
        onFigureAdded(recordID, globalId, other);
        return;
    }
    figure.base->restore(record);
    const auto held = m_held.find(figure.base->localId);
    // Say the held place is (10, 10), the figure was dragged to (40, 25) and the record says (0,
    // 0). The held place becomes (0, 0), and as (10, 10) isn't (40, 25), the figure goes back to
    // (40, 25). If it hasn't been dragged yet, it takes the record's place.
    if (held != m_held.end() && std::exchange(*held, figure.item->pos()) != before) {
        figure.item->setPos(before);
    }
    if (hasOwn) {
        keepWords(*text, own, figure.record);
    }
    makeRoomFor(figure);
}

void PainterScene::keepWords(WqTextItem& text, const QString& own, const QJsonObject& record)
{
    text.write(own);
    if (text.getMsg() != own) { // Also if the record says the same: the user's own text may still be on its way.
        sendChange(text.localId, Change::Text);
    } else if (!text.isNewerThan(record)) {
        m_unsharedTexts.remove(text.localId);
    }
}

/// What the update doesn't name stays as it is.
void PainterScene::slot_recordUpdateByID(int globalId, const QJsonObject& changes)
{
    Figure* updated = figure(globaoIDToLocal(globalId));
    if (!updated) {
        return;
    }
    QJsonObject record = updated->record;
    for (auto change = changes.begin(); change != changes.end(); ++change) {
        // A key is replaced as a whole: an inner object such as "data" isn't merged with the
        // former one.
        record.insert(change.key(), change.value());
    }
    showRecord(*updated, record);
}

void PainterScene::slot_recordDeleteByID(const QString& recordID)
{
    takeDeletion(m_byRecordId.value(recordID));
}

/// Nobody else has what the user is typing: that text stays, and is written anew when he has finished it.
void PainterScene::takeDeletion(qint64 localId)
{
    Figure* deleted = figure(localId);
    auto* text = deleted ? dynamic_cast<WqTextItem*>(deleted->item) : nullptr;
    if (!text || !text->isBeingChanged()) {
        removeFigure(localId);
        forgetWrites(localId); // Its record may be told again, and isn't to be deleted then.
        return;
    }
    // The tables go by the ids, so they are cleared while the text still has them.
    m_byRecordId.remove(text->getRecordID());
    m_byGlobalId.remove(text->globalId);
    text->setRecordID({});
    text->globalId = -1;
    text->forgetFormer();
    deleted->record = {};
    m_unsharedTexts << localId;
}

void PainterScene::onFigureCleared()
{
    // Only figures with a record are cleared; one whose write is still waiting stays. values() is
    // a copy, as takeDeletion changes the table.
    for (const qint64 localId : m_byRecordId.values()) {
        takeDeletion(localId);
    }
    fitToFigures();
}

// Goes back to what the service has confirmed, and sends nothing itself. Figures with waiting
// writes go into m_lost, about which setHistory decides; confirmed ones are shown by their record
// again, which undoes moves not yet told.
void PainterScene::revertUnconfirmed()
{
    for (const Write& write : qAsConst(m_writes)) { // Its record may come all the same.
        if (!keepText(write.localId)) {
            m_lost.insert(write.localId);
        }
    }
    for (const qint64 localId : m_byRecordId.values()) {
        if (!keepText(localId)) {
            Figure& confirmed = m_figures.at(localId);
            showRecord(confirmed, confirmed.record);
        }
    }
}

void PainterScene::takeBack(qint64 localId)
{
    if (keepText(localId)) {
        return;
    }
    forgetWrites(localId);
    const Figure* refused = figure(localId);
    // A figure that has a record stays; only its writes are forgotten.
    if (refused && refused->base->getRecordID().isEmpty()) {
        removeFigure(localId);
    }
}

// A channel

void PainterScene::setConn(WqWBConnection* conn)
{
    // From here on sendWrite goes through the channel and notes no writes to be confirmed. Another
    // call would add further connections beside the former ones.
    m_conn = conn;
    connect(conn, &WqWBConnection::sig_figureAdded, this,
            [this](int globalId, const QJsonObject& figure) { onFigureAdded({}, globalId, figure); });
    connect(conn, &WqWBConnection::sig_figureMoved, this, &PainterScene::onFigureMoved);
    connect(conn, &WqWBConnection::sig_figureDeleted, this, &PainterScene::onFigureDeleted);
    connect(conn, &WqWBConnection::sig_figureCleared, this, &PainterScene::clearAll);
}

QJsonObject PainterScene::send_delete(qint64 id, const QString& type)
{
    return {{"itemid", id}, {"type", type}};
}

QJsonObject PainterScene::send_moved(qint64 id, const QPointF& pos)
{
    return {{"itemid", id}, {"posx", pos.x()}, {"posy", pos.y()}};
}

void PainterScene::onFigureMoved(int globalId, const QJsonObject& figure)
{
    // A coordinate that the channel leaves out is undefined, and Qt doesn't insert an undefined
    // value, so the record keeps its former one.
    slot_recordUpdateByID(globalId, {{"posx", figure.value("posx")}, {"posy", figure.value("posy")}});
}

void PainterScene::onTextChanged(int globalId, const QString& msg)
{
    slot_recordUpdateByID(globalId, {{"msg", msg}});
}

void PainterScene::onFigureDeleted(int globalId)
{
    removeFigure(globaoIDToLocal(globalId));
}

void PainterScene::slot_onNotify(const QString& msg)
{
    for (const QJsonValue& value : JsonReader(stringToJson(msg)).object("fields").array("args")) {
        const JsonReader entry(value.toObject());
        if (entry.text("userId") == m_userId) {
            // One entry of the user's own ends the reading of the whole message.
            return;
        }
        const QString type = entry.text("type");
        const int globalId = entry.integer("globalId");
        const JsonReader data = entry.object("data");
        if (type == "write") {
            onFigureAdded({}, globalId, data.toObject());
        } else if (type == "move") {
            onFigureMoved(globalId, data.toObject());
        } else if (type == "Textchanged") {
            onTextChanged(globalId, data.text("msg"));
        } else if (type == "delete") {
            onFigureDeleted(globalId);
        } else if (type == "clear") {
            clearAll();
        }
    }
}
