/*
 * Turns mouse drags into shapes and clicks into text boxes. A press starts m_underWay, moves add
 * points to it, and the release puts it into m_items, which paintEvent draws oldest first. Texts
 * go another way: each is a child widget that becomes an item only when it loses the focus and is
 * not empty. So the steps that need m_items complete call finishText first.
 */
#include "ui/ScreenShotUI/drawlabel.h"

#include "ui/ScreenShotUI/drawtextedit.h"

#include <QMouseEvent>
#include <QPainter>

namespace {

constexpr qreal HEAD = 15;

/// A wedge from the tail to a triangle whose tip is the head.
void paintArrow(QPainter& painter, const QLineF& line)
{
    // The tip lies at the origin and the tail on the negative x axis. The rotation takes the
    // negated angle because QLineF counts counterclockwise and QPainter clockwise: an arrow
    // straight up has the angle 90 and is turned by -90.
    const QPointF shape[] = {
        {0, 0}, {-HEAD, HEAD / 2}, {-HEAD, HEAD / 6}, {-line.length(), 0}, {-HEAD, -HEAD / 6}, {-HEAD, -HEAD / 2}};
    // The fill must end with the arrow, or rectangles and ellipses painted after it would be
    // filled, too.
    painter.save();
    painter.translate(line.p2());
    painter.rotate(-line.angle());
    painter.setBrush(painter.pen().color());
    painter.drawPolygon(shape, std::size(shape), Qt::WindingFill);
    painter.restore();
}

} // namespace

DrawLabel::DrawLabel(QWidget* parent)
    : QWidget(parent)
{
    setObjectName("lbl_cut");
    setCursor(Qt::SizeAllCursor);
    // DrawTextEdit reads the size in pixels, which a font sized in points reports as -1.
    m_font.setPixelSize(32);
}

DrawLabel::~DrawLabel()
{
    for (const DrawTextEdit* box : findChildren<DrawTextEdit*>()) {
        box->disconnect(this); // It loses the focus while the base class deletes it.
    }
}

void DrawLabel::setDrawType(DrawType type)
{
    finishText();
    m_type = type;
    setCursor(type == NoTool ? Qt::SizeAllCursor : type == Text ? Qt::IBeamCursor : Qt::CrossCursor);
}

void DrawLabel::setPenColor(const QColor& colour)
{
    m_pen.setColor(colour);
    auto* const open = qobject_cast<DrawTextEdit*>(window()->focusWidget());
    if (open && open->toPlainText().isEmpty()) { // The text is still to come.
        open->setColour(colour);
    }
}

void DrawLabel::mousePressEvent(QMouseEvent* event)
{
    if (m_type == NoTool || event->button() != Qt::LeftButton) {
        event->ignore();
        return;
    }
    // Asked before finishText() makes the box read-only, since a click that ends the typing opens
    // no second text. A finished box can still hold the focus, hence the second check.
    const auto* open = qobject_cast<DrawTextEdit*>(window()->focusWidget());
    const bool endsTyping = open && !open->isReadOnly();
    finishText();
    if (m_type != Text) {
        m_underWay = DrawInfo{m_type, m_pen, QPolygon() << event->pos()};
    } else if (!endsTyping) {
        beginText(event->pos());
    }
}

void DrawLabel::mouseMoveEvent(QMouseEvent* event)
{
    event->setAccepted(m_type != NoTool);
    if (m_underWay) {
        m_underWay->points << event->pos();
        update();
    }
}

void DrawLabel::mouseReleaseEvent(QMouseEvent* event)
{
    // With a tool chosen, a right click stops here; without one it reaches the parent, which
    // closes the screenshot.
    event->setAccepted(m_type != NoTool);
    if (m_underWay && event->button() == Qt::LeftButton) {
        m_underWay->points << event->pos();
        m_items << *std::exchange(m_underWay, std::nullopt);
        changed();
    }
}

void DrawLabel::beginText(const QPoint& at)
{
    auto* const box = new DrawTextEdit(at, m_font, m_pen.color(), this);
    connect(box, &DrawTextEdit::editFinished, this, [this, box] { slot_onEditFinished(box); });
    box->show();
    box->setFocus();
}

void DrawLabel::finishText()
{
    window()->setFocus();
}

void DrawLabel::slot_onEditFinished(DrawTextEdit* box)
{
    const auto isItsItem = [box](const DrawInfo& item) { return item.box == box; };
    if (box->toPlainText().isEmpty()) {
        m_items.erase(std::remove_if(m_items.begin(), m_items.end(), isItsItem), m_items.end());
        dropBox(box);
    } else if (std::none_of(m_items.begin(), m_items.end(), isItsItem)) {
        // A text that was opened again is an item already and keeps its place in the order.
        m_items << DrawInfo{Text, {}, {}, box};
    }
    changed();
}

void DrawLabel::dropBox(DrawTextEdit* box)
{
    // Hiding a focused box takes its focus, which would call slot_onEditFinished() once more. That
    // slot may also be the caller, while the box is still emitting, so the deletion waits for the
    // event loop.
    box->disconnect(this);
    box->hide();
    box->deleteLater();
}

void DrawLabel::revokePaint()
{
    // A text still being typed becomes the newest item first, and so is the one taken back.
    finishText();
    if (m_items.isEmpty()) {
        return;
    }
    if (DrawTextEdit* box = m_items.takeLast().box) {
        dropBox(box);
    }
    changed();
}

void DrawLabel::clearPaint()
{
    setDrawType(NoTool);
    for (DrawTextEdit* box : findChildren<DrawTextEdit*>()) {
        dropBox(box);
    }
    m_items.clear();
    m_underWay.reset();
    m_ground = {};
    changed();
}

void DrawLabel::hideLastScreen()
{
    clearPaint();
    hide();
}

void DrawLabel::setCutPixmap(const QPixmap& picture)
{
    m_ground = picture;
    update();
}

void DrawLabel::changed()
{
    update();
    emit sig_drawInfoCountChange(m_items.size());
}

void DrawLabel::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.drawPixmap(0, 0, m_ground);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(0.5, 0.5); // Lines of an odd width stay sharp.
    // Texts are child widgets and lie above the shapes, even above newer ones.
    for (const DrawInfo& item : qAsConst(m_items)) {
        paintItem(painter, item);
    }
    if (m_underWay) {
        paintItem(painter, *m_underWay);
    }
}

void DrawLabel::paintItem(QPainter& painter, const DrawInfo& item)
{
    if (item.type == Text) {
        return;
    }
    const QLineF line(item.points.first(), item.points.last());
    painter.setPen(item.pen);
    if (item.type == Rectangle) {
        painter.drawRect(QRectF(line.p1(), line.p2()).normalized());
    } else if (item.type == Ellipse) {
        painter.drawEllipse(QRectF(line.p1(), line.p2()).normalized());
    } else if (item.type == Arrow) {
        paintArrow(painter, line);
    } else {
        // Lets a click without a drag leave a dot.
        painter.drawPoint(line.p1());
        painter.drawPolyline(item.points);
    }
}
