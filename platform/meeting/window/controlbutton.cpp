/*
 * Paints a button in layers: a background when it is hovered, pressed or focused, then the icon,
 * the accent filling it up to the level, and the name. The setters store what changed and ask for
 * a repaint.
 */
#include "controlbutton.h"

#include <QKeyEvent>

namespace {

constexpr int HEIGHT = 7 * Look::GRID;
constexpr int ICON = 20;

} // namespace

ControlButton::ControlButton(const Look::Style& style, QWidget* parent)
    : QAbstractButton(parent)
    , m_style(style)
{
    setFocusPolicy(Qt::TabFocus); // After a click, the next blank would take it back.
    setCursor(Qt::PointingHandCursor);
}

void ControlButton::show(const QString& icon, const QString& name, bool isWarning)
{
    if (m_icon == icon && text() == name && m_isWarning == isWarning) {
        return;
    }
    m_icon = icon;
    m_isWarning = isWarning;
    setText(name);
    setAccessibleName(name);
    // The width depends on the name, so the layout has to ask for sizeHint() again.
    updateGeometry();
    update();
}

void ControlButton::setLevel(double level)
{
    // Compared with the level last painted, so small steps add up: from 0.50, 0.51 is skipped and
    // 0.53 is painted.
    if (qAbs(level - m_level) < 0.02) {
        return;
    }
    m_level = level;
    update();
}

QSize ControlButton::sizeHint() const
{
    // The font of a style sheet applies only after polishing; measured earlier, the name might not
    // fit.
    ensurePolished();
    const int width = fontMetrics().horizontalAdvance(text()) + 3 * Look::GRID;
    return {qMax(width, 11 * Look::GRID), HEIGHT};
}

void ControlButton::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter) {
        click();
    } else {
        QAbstractButton::keyPressEvent(event);
    }
}

void ControlButton::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    if (underMouse() || isDown() || hasFocus()) {
        painter.setPen(hasFocus() ? QPen(m_style.accent, 2) : QPen(Qt::NoPen));
        painter.setBrush(isDown() ? m_style.line : underMouse() ? m_style.hover : m_style.surface);
        // Moved in by 1, as half of the 2 wide pen lies outside the rectangle.
        painter.drawRoundedRect(QRectF(rect()).adjusted(1, 1, -1, -1), Look::RADIUS, Look::RADIUS);
    }
    const QRectF icon((width() - ICON) / 2.0, Look::GRID, ICON, ICON);
    Look::drawIcon(painter, m_icon, icon, m_isWarning ? Look::WARNING : m_style.text);
    if (m_level > 0) {
        painter.save();
        // At level 0.25 the clip starts 15 of 20 pixels down, so the lowest 5 show the filled
        // icon.
        painter.setClipRect(icon.adjusted(0, ICON * (1 - m_level), 0, 0));
        Look::drawIcon(painter, m_icon + "-fill", icon, m_style.accent);
        painter.restore();
    }
    painter.setPen(m_style.text);
    painter.drawText(QRectF(0, icon.bottom(), width(), height() - icon.bottom()), Qt::AlignCenter, text());
}
