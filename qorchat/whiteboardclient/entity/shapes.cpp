/*
 * Turns the points of a drawn figure into a path, and derives painting, hit testing and mouse
 * handling from it. New points lead to reshape(), which takes the outline and its bounds anew and
 * moves the item; painting then only reads them. serialize() and restore() are the two ends of the
 * record, with the points as a flat list of numbers. A change of size must be announced to the
 * scene first and drop the cached hit shape.
 */
#include "whiteboardclient/entity/shapes.h"

#include "whiteboardclient/entity/wqarrow.h"
#include "whiteboardclient/entity/wqarrowsoild.h"
#include "whiteboardclient/entity/wqgraffiti.h"
#include "whiteboardclient/entity/wqline.h"
#include "whiteboardclient/entity/wqoval.h"
#include "whiteboardclient/entity/wqtriangle.h"
#include "whiteboardclient/wqwhiteboardcontext.h"

#include <QGraphicsSceneMouseEvent>
#include <QPainter>

namespace {

constexpr double WIDEST_STROKE = 64;
constexpr double RIM = 0.8; ///< Of the radius.

template<class Shape>
Shapes* make()
{
    return new Shape;
}

} // namespace

Shapes* Shapes::create(const QString& type)
{
    static const QHash<QString, Shapes* (*)()> makers{
        {FigureType::Line, make<WqLine>},         {FigureType::Rectangle, make<WqRectangle>},
        {FigureType::Oval, make<WqOval>},         {FigureType::Triangle, make<WqTriangle>},
        {FigureType::Graffiti, make<WqGraffiti>}, {FigureType::ArrowSoild, make<WqArrowSoild>},
        {FigureType::Arrow, make<WqArrow>},
    };
    // value() gives null for a type without a maker.
    const auto maker = makers.value(type);
    return maker ? maker() : nullptr;
}

Shapes::Shapes(const QString& type)
{
    figureType = type;
    setData(TYPE_KEY, type);
    setAcceptHoverEvents(true);
}

void Shapes::setStartPoit(const QPointF& point)
{
    m_start = point;
    m_end = point;
    reshape();
}

void Shapes::setEndPoint(const QPointF& point)
{
    m_end = point;
    reshape();
}

void Shapes::reshape()
{
    // Must come before the bounds change, or the scene's index could keep the old rectangle.
    prepareGeometryChange();
    m_outline = outline();
    m_bounds = m_outline.controlPointRect();
    m_hitShape = {};
    setPos(origin());
}

void Shapes::setStrokeWidth(float width)
{
    prepareGeometryChange();
    m_strokeWidth = width;
    m_hitShape = {};
}

void Shapes::setStrokeColor(const QColor& color)
{
    m_strokeColor = color;
    update();
}

void Shapes::setFillColor(const QColor& color)
{
    m_fillColor = color;
    update();
}

void Shapes::serialize(QJsonObject& record) const
{
    QJsonArray numbers;
    for (const QPointF& point : points()) {
        numbers << point.x() << point.y();
    }
    QJsonObject data{{"color", numberOf(m_strokeColor)}, {"line_width", m_strokeWidth}, {"points", numbers}};
    if (figureType != FigureType::Graffiti) {
        data.insert("fill_color", numberOf(m_fillColor));
    }
    record.insert("type", figureType);
    record.insert("data", data);
}

void Shapes::restore(const JsonReader& record)
{
    const JsonReader data = record.object("data");
    setPoints(data.array("points"));
    // A width outside the range is brought to its nearest end: 200 becomes 64, -3 becomes 0.
    setStrokeWidth(static_cast<float>(qBound(0.0, data.number("line_width"), WIDEST_STROKE)));
    setStrokeColor(colorIn(data, "color"));
    setFillColor(colorIn(data, "fill_color"));
    if (record.has("posx") && record.has("posy")) {
        // After setPoints, whose reshape() puts the item at its origin and would undo the place of
        // a figure that was moved.
        setPos(positionIn(record));
    }
}

void Shapes::setPoints(const QJsonArray& numbers)
{
    // Set directly, so that the outline is made only once, by setEndPoint.
    m_start = pointAt(numbers, 0);
    setEndPoint(pointAt(numbers, 1));
}

QPointF Shapes::pointAt(const QJsonArray& numbers, int index)
{
    // The list is flat: of [1, 2, 3, 4], index 1 is the point (3, 4). A missing number reads as 0.
    return withinCanvas({numbers.at(2 * index).toDouble(), numbers.at(2 * index + 1).toDouble()});
}

QRectF Shapes::boundingRect() const
{
    const qreal margin = m_strokeWidth + HIT_WIDTH / 2;
    return m_bounds.adjusted(-margin, -margin, margin, margin);
}

QPainterPath Shapes::shape() const
{
    if (m_hitShape.isEmpty()) {
        QPainterPathStroker stroker;
        stroker.setWidth(qMax(HIT_WIDTH, m_strokeWidth));
        m_hitShape = stroker.createStroke(m_outline);
    }
    return m_hitShape;
}

QPen Shapes::pen() const
{
    return {m_strokeColor, m_strokeWidth};
}

void Shapes::draw(QPainter* painter, bool) const
{
    painter->setPen(pen());
    painter->setBrush(brush());
    painter->drawPath(m_outline);
}

void Shapes::paint(QPainter* painter, const QStyleOptionGraphicsItem*, QWidget* view)
{
    painter->setRenderHint(QPainter::Antialiasing);
    // view is null when the scene is rendered into an image, which draw() takes as not on the
    // screen.
    draw(painter, view);
    if (isSelected() && view) { // Not in a thumbnail, which would keep the frame.
        painter->setPen(QPen(Qt::gray, 0, Qt::DashLine));
        painter->setBrush(Qt::NoBrush);
        painter->drawRect(boundingRect().adjusted(1, 1, -1, -1));
    }
}

void Shapes::hoverEnterEvent(QGraphicsSceneHoverEvent*)
{
    setCursor(cursorOrEraser(context && context->status() == WBSTATUS_MOVE ? Qt::SizeAllCursor : Qt::ArrowCursor));
}

void Shapes::hoverLeaveEvent(QGraphicsSceneHoverEvent*)
{
    setCursor(Qt::ArrowCursor);
}

void Shapes::mousePressEvent(QGraphicsSceneMouseEvent* event)
{
    if (event->button() != Qt::LeftButton) {
        event->ignore();
    } else if (event->modifiers() == Qt::ShiftModifier) {
        setSelected(true);
    } else if (event->modifiers() == Qt::AltModifier) {
        const qreal radius = boundingRect().width() / 2;
        const QPointF centre = sceneBoundingRect().topLeft() + QPointF(radius, radius);
        // With a width of 100 the radius is 50, so a press more than 40 from the centre counts.
        m_isScaling = QLineF(centre, event->scenePos()).length() > RIM * radius;
    } else {
        QGraphicsItem::mousePressEvent(event);
        // The base handler may ignore the press. Accepting it afterwards keeps the item the
        // mouse's receiver, so the release comes here too.
        event->accept();
    }
}

void Shapes::mouseReleaseEvent(QGraphicsSceneMouseEvent* event)
{
    // The base handler never saw the press that set m_isScaling, so it isn't given this release
    // either.
    if (event->modifiers() == Qt::AltModifier && m_isScaling) {
        m_isScaling = false;
    } else {
        QGraphicsItem::mouseReleaseEvent(event);
    }
    setSelected(true);
}
