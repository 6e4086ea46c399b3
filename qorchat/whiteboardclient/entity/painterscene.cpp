// The figures, and what the mouse does with them.

#include "whiteboardclient/entity/painterscene.h"

#include "whiteboardclient/entity/shapes.h"
#include "whiteboardclient/entity/wqtextitem.h"

#include <QDebug>
#include <QGraphicsSceneMouseEvent>
#include <QPainter>
#include <QTextCursor>

namespace {

/// Above every figure that has a global id.
constexpr qreal TOPMOST = 1e10;
/// A text may be far wider than any place that a figure can have.
constexpr QRectF LARGEST_SCENE(-10000, -10000, 40000, 40000);

} // namespace

PainterScene::PainterScene(QObject* parent)
    : QGraphicsScene(parent)
{
    // Typing can end without a mouse release, when the focus goes elsewhere.
    connect(this, &QGraphicsScene::focusItemChanged, this, &PainterScene::sig_inputEnded);
}

PainterScene::~PainterScene()
{
    // A text that loses the focus would still report to the scene.
    m_figures.clear();
    // The base class would delete the items as well, but only after the members of this class are
    // gone.
    clear();
}

PainterScene::Figure* PainterScene::addFigure(const QString& type)
{
    const qint64 localId = ++m_lastLocalId;
    Figure added;
    if (type == FigureType::Text) {
        auto* text = new WqTextItem;
        connect(text, &WqTextItem::sig_textChanged, this, [this, localId] { sendChange(localId, Change::Text); });
        added = {text, text, {}};
    } else if (Shapes* shape = Shapes::create(type)) {
        shape->setItemid(localId);
        added = {shape, shape, {}};
    } else {
        qDebug() << "unknow figure type";
        return nullptr;
    }
    added.base->context = &m_context;
    added.base->localId = localId;
    added.item->setZValue(TOPMOST);
    // setMoving() changes the flag of the figures that exist at that time, so a later one has to
    // take up the mode here.
    added.item->setFlag(QGraphicsItem::ItemIsSelectable, m_isMoving);
    addItem(added.item);
    // A std::map doesn't move its entries, so the pointer stays good until this figure itself is
    // removed.
    return &(m_figures[localId] = added);
}

void PainterScene::removeFigure(qint64 localId)
{
    // Taken out of the table first: whatever the removal below sets off no longer finds this id.
    // The extracted node keeps the Figure alive until the method returns.
    const auto entry = m_figures.extract(localId);
    if (!entry) {
        return;
    }
    const Figure& removed = entry.mapped();
    m_byRecordId.remove(removed.base->getRecordID());
    m_byGlobalId.remove(removed.base->globalId);
    m_unsharedTexts.remove(localId);
    // This hands the item back from the scene to the caller, who then has to delete it.
    removeItem(removed.item);
    delete removed.item;
    emit sig_renderCurThumbnail();
}

PainterScene::Figure* PainterScene::figure(qint64 localId)
{
    const auto found = m_figures.find(localId);
    return found == m_figures.end() ? nullptr : &found->second;
}

WqShapeBase* PainterScene::figureAt(const QPointF& point) const
{
    // items() lists the topmost first, so value(0) is the figure on top, or null over an empty
    // place. The point (10, 20) covers 10 to 11 across and 20 to 21 down.
    return dynamic_cast<WqShapeBase*>(items(QRectF(point, QSizeF(1, 1))).value(0));
}

void PainterScene::clearAll()
{
    // begin() is fetched anew each time, since removeFigure() erases the entry and emits a signal
    // while the loop runs.
    while (!m_figures.empty()) {
        removeFigure(m_figures.begin()->first);
    }
    m_writes.clear();
    fitToFigures();
}

// Tools

void PainterScene::setToolType(const QString& tool)
{
    // Before the tool changes, so that what was begun with the old tool ends under it.
    finishInput();
    m_tool = tool;
    // The mode stays the same, but the status depends on the tool as well and is worked out anew.
    setMoving(m_isMoving);
}

void PainterScene::setMoving(bool moving)
{
    m_context.setStatus(moving ? WBSTATUS_MOVE : m_tool == FigureType::Erase ? WBSTATUS_ERASE : WBSTATUS_DRAW);
    if (moving == m_isMoving) {
        return;
    }
    finishInput();
    clearSelection();
    m_isMoving = moving;
    for (const auto& entry : m_figures) {
        entry.second.item->setFlag(QGraphicsItem::ItemIsSelectable, moving);
    }
}

// The mouse

/// The strokes of a character cross each other, and a wall begins at the end of another one.
bool PainterScene::canWriteOver(const WqShapeBase* hit) const
{
    const auto* text = dynamic_cast<const WqTextItem*>(hit);
    // False over an empty place, where nothing has to be bypassed. With the line tool, a shape or
    // a resting text gives true, while a text being edited gives false and gets the press itself.
    return hit && !m_isMoving && !(text && (m_tool == FigureType::Text || text->isEditing()));
}

void PainterScene::mousePressEvent(QGraphicsSceneMouseEvent* event)
{
    const bool isLeft = event->button() == Qt::LeftButton;
    if (isLeft && m_context.status() == WBSTATUS_ERASE) {
        // Before the lookup, so that the pointer to the hit isn't held while the text ends its
        // editing.
        finishTyping();
        if (const WqShapeBase* hit = figureAt(event->scenePos())) {
            erase(hit->localId);
        }
        return;
    }
    if (isLeft && canWriteOver(figureAt(event->scenePos()))) {
        finishTyping();
        // Marks the press as taken by no item. The test of isAccepted() below then begins a
        // figure, just as over an empty place.
        event->ignore();
    } else {
        QGraphicsScene::mousePressEvent(event);
    }
    if (!isLeft) {
        return;
    }
    // A gesture whose release never came would otherwise be lost when the next one overwrites
    // m_begun.
    endGesture();
    if (event->isAccepted()) {
        holdSelection(event->scenePos());
    } else if (!m_isMoving) {
        beginFigure(WqShapeBase::withinCanvas(event->scenePos()));
        event->accept();
    }
}

/// Except on a text, the second of two quick presses is a press like any other.
void PainterScene::mouseDoubleClickEvent(QGraphicsSceneMouseEvent* event)
{
    auto* text = dynamic_cast<WqTextItem*>(figureAt(event->scenePos()));
    if (!text || m_context.status() == WBSTATUS_ERASE) {
        mousePressEvent(event);
    } else if (!text->textCursor().hasSelection()) { // Else the first press has made it: typing replaces what it says.
        sendEvent(text, event); // Qt would make a press of it if another figure had been pressed last.
    }
}

void PainterScene::mouseMoveEvent(QGraphicsSceneMouseEvent* event)
{
    // A text that was just begun ignores the move. If a report has deleted the begun figure, the
    // lookup gives null and the move is handled as if none had been begun.
    if (const Figure* begun = figure(m_begun)) {
        if (auto* shape = dynamic_cast<Shapes*>(begun->item)) {
            shape->setEndPoint(WqShapeBase::withinCanvas(event->scenePos()));
        }
    } else if (m_held.isEmpty()) {
        QGraphicsScene::mouseMoveEvent(event);
    } else if (event->modifiers() != Qt::AltModifier) {
        // While Alt alone is held, m_dragPoint stays where it was, so the figures catch up
        // afterwards: held from x = 10 to 50, then moved to 52 without Alt, they step by 42.
        dragTo(event->scenePos());
    }
}

void PainterScene::mouseReleaseEvent(QGraphicsSceneMouseEvent* event)
{
    // Qt lets go of its mouse grabber first. The signal comes last, when isInGesture() is already
    // false.
    QGraphicsScene::mouseReleaseEvent(event);
    if (event->button() == Qt::LeftButton) {
        endGesture();
        emit sig_inputEnded();
    }
}

void PainterScene::beginFigure(const QPointF& point)
{
    const Figure* begun = addFigure(m_tool);
    if (!begun) {
        return;
    }
    // The id is kept, not the pointer, which would dangle if the figure were deleted before the
    // release.
    m_begun = begun->base->localId;
    if (auto* shape = dynamic_cast<Shapes*>(begun->item)) {
        shape->setStrokeWidth(static_cast<float>(m_penWidth));
        shape->setStrokeColor(m_color);
        shape->setStartPoit(point);
    } else if (auto* text = dynamic_cast<WqTextItem*>(begun->item)) {
        text->setStartPos(point);
        text->setPos(point);
        text->setColor(m_color);
        text->setFontsize(m_fontSize);
        text->beginEdit(true);
    }
}

/// A text can be dragged with its own tool as well, unless it is being edited.
void PainterScene::holdSelection(const QPointF& point)
{
    m_dragPoint = point;
    // Outside move mode figures aren't selectable, so a text dragged with its own tool is found as
    // the mouse grabber. The grabber may be null, which the casts turn into null, or already
    // selected, which inserts the same key and place twice.
    const QList<QGraphicsItem*> pressed = selectedItems() << mouseGrabberItem();
    for (QGraphicsItem* item : pressed) {
        const auto* held = dynamic_cast<WqShapeBase*>(item);
        const auto* text = dynamic_cast<WqTextItem*>(item);
        if (held && (text ? !text->isEditing() : m_isMoving)) {
            m_held.insert(held->localId, item->pos());
        }
    }
}

/// Qt's own dragging would misplace the next figure once one has been deleted under the pointer.
void PainterScene::dragTo(const QPointF& point)
{
    // The step since the last move, not since the press: from (10, 10) to (13, 8) it is (3, -2).
    const QPointF step = point - std::exchange(m_dragPoint, point);
    for (auto held = m_held.keyBegin(); held != m_held.keyEnd(); ++held) {
        if (const Figure* dragged = figure(*held)) {
            dragged->item->setPos(WqShapeBase::withinCanvas(dragged->item->pos() + step));
        }
    }
}

void PainterScene::endGesture()
{
    // m_begun is cleared before anything is sent or removed, so a call that comes back here
    // doesn't end the same figure twice. A shape that isn't valid is dropped without being sent.
    if (Figure* begun = figure(std::exchange(m_begun, 0))) {
        auto* shape = dynamic_cast<Shapes*>(begun->item);
        if (shape && !shape->isValid()) {
            removeFigure(shape->localId);
        } else {
            sendWrite(*begun);
            if (shape) {
                shape->finish();
            }
        }
    }
    // The places are those at the press, so a figure that was dragged away and back again sends
    // nothing. One that was deleted meanwhile is skipped.
    const auto held = std::exchange(m_held, {});
    for (auto place = held.begin(); place != held.end(); ++place) {
        const Figure* dragged = figure(place.key());
        if (dragged && dragged->item->pos() != place.value()) {
            sendChange(place.key());
        }
    }
    sendTextsAgain();
}

WqTextItem* PainterScene::editedText() const
{
    for (const auto& entry : m_figures) {
        auto* text = dynamic_cast<WqTextItem*>(entry.second.item);
        if (text && text->isEditing()) {
            return text;
        }
    }
    return nullptr;
}

void PainterScene::finishTyping()
{
    if (WqTextItem* text = editedText()) {
        text->editTextFinish();
    }
}

void PainterScene::finishInput()
{
    // An item that kept the grab would still get the moves of a press that has been ended here.
    if (QGraphicsItem* grabber = mouseGrabberItem()) {
        grabber->ungrabMouse();
    }
    finishTyping(); // First: the end of a gesture sends a text as it is.
    endGesture();
}

// Size and pictures

void PainterScene::setViewSize(const QSize& size)
{
    m_viewSize = size;
    // With a view of 800 by 600 and a figure that reaches to x = 950.5, the scene becomes 951
    // wide: the view and the figures are united, cut to the limit and rounded outwards.
    const QRectF whole = (QRectF(QPointF(), size) | m_extent) & LARGEST_SCENE;
    setSceneRect(whole.toAlignedRect());
}

void PainterScene::makeRoomFor(const Figure& figure)
{
    // This only lets the extent grow, which is cheap for one figure. Shrinking takes
    // fitToFigures(), which measures all items.
    m_extent |= figure.item->sceneBoundingRect();
    setViewSize(m_viewSize);
    emit sig_renderCurThumbnail();
}

void PainterScene::fitToFigures()
{
    m_extent = itemsBoundingRect();
    setViewSize(m_viewSize);
    emit sig_renderCurThumbnail();
}

void PainterScene::setBgImage(const QImage& image)
{
    m_bgImage = image;
    update();
}

void PainterScene::drawBackground(QPainter* painter, const QRectF& rect)
{
    // Smooth edges would stay as lines where only a part is painted anew.
    const bool isSmooth = painter->testRenderHint(QPainter::Antialiasing);
    painter->setRenderHint(QPainter::Antialiasing, false);
    painter->fillRect(rect, QColor(GROUND));
    // The same painter goes on to draw the figures, so it gets its setting back.
    painter->setRenderHint(QPainter::Antialiasing, isSmooth);
    QGraphicsScene::drawBackground(painter, rect);
    if (m_bgImage.isNull()) {
        return;
    }
    // A wide picture is fitted to the scene's width, any other to its height, and centred across.
    // In a scene of 1000 by 600, one of 500 by 200 becomes 1000 by 400, and one of 300 by 400
    // becomes 450 by 600 at x = 275.
    const bool isWide = m_bgImage.width() > m_bgImage.height();
    const QSizeF size =
        QSizeF(m_bgImage.size()) * (isWide ? width() / m_bgImage.width() : height() / m_bgImage.height());
    painter->drawImage(QRectF(QPointF(qMax(0.0, (width() - size.width()) / 2), 0), size), m_bgImage);
}

bool PainterScene::isWaiting() const
{
    return std::any_of(m_figures.begin(), m_figures.end(), [](const auto& entry) {
        const auto* shape = dynamic_cast<const Shapes*>(entry.second.item);
        return shape && shape->isWaiting();
    });
}

QImage PainterScene::picture(const QSize& size)
{
    QImage image(size, QImage::Format_RGB32);
    image.fill(GROUND);
    QPainter painter(&image);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    // render() keeps the proportions, so the fill above shows wherever the scene doesn't reach:
    // 1000 by 600 in a picture of 175 by 107 takes 175 by 105 and leaves two rows.
    render(&painter);
    return image;
}
