/*
 * Paints one cell of the calendar page from the state that its setters hold, and reports presses
 * and hovering back to the calendar. Painting goes from back to front: range band, conference dot,
 * select shape, hover shape, number. While the pointer is over the cell, painting also emits
 * sig_iAmHovering, whose receiver may set values on this very cell. That comes to rest because the
 * one-value setters ask for a repaint only when a value differs.
 */
#include "ui/CalendarUI/lunarcalendaritem.h"

#include "ui/CalendarUI/lunarcalendarinfo.h"
#include "ui/CustomUI/wqcustomstyle.h"

#include <QPainter>

namespace {

/// Of the circle; the band of a range is as high as that.
constexpr int RADIUS = 9;
constexpr int DOT = 3;

void drawCentred(QPainter* painter, const QRect& area, const QString& text, const QFont& font, const QColor& color)
{
    painter->save();
    painter->setFont(font);
    painter->setPen(color);
    painter->drawText(area, Qt::AlignCenter, text);
    painter->restore();
}

} // namespace

LunarCalendarItem::LunarCalendarItem(QWidget* parent)
    : LunarCalendarLook(parent)
{
}

// Stores the three values before a single repaint. Nothing is compared, so this asks for a repaint
// even when the values are the same.
void LunarCalendarItem::setDate(const QDate& date, const QString& lunar, DayType dayType)
{
    m_date = date;
    m_lunar = lunar;
    m_dayType = dayType;
    update();
}

// The day type goes along so that the calendar can turn the page for a day of a neighbouring
// month.
void LunarCalendarItem::mousePressEvent(QMouseEvent*)
{
    update();
    emit clicked(m_date, m_dayType);
}

void LunarCalendarItem::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::TextAntialiasing);
    if (m_selectPos != SelectPos_none) {
        drawSelectedBg(&painter);
    }
    if (m_isMarked) {
        drawMark(&painter);
    }
    if (m_select) {
        drawBgCurrent(&painter, getSelectBgColor());
    }
    // Follows the select shape, so on a day that is both selected and pointed at the hover colour
    // lies on top.
    if (m_hover) {
        drawBgCurrent(&painter, getHoverBgColor());
        emit sig_iAmHovering(this);
    }
    drawDay(&painter);
}

// The band meets the circle at the middle of the cell: in one 36 wide, the start fills x from 18
// to 36, the end from 0 to 18, a middle day the full width.
void LunarCalendarItem::drawSelectedBg(QPainter* painter) const
{
    QColor color = skinColor(&ColorStyle::palette_Highlight);
    color.setAlpha(25);
    const int left = m_selectPos == SelectPos_start ? width() / 2 : 0;
    const int right = m_selectPos == SelectPos_end ? width() / 2 : width();
    painter->fillRect(left, (height() - 2 * RADIUS) / 2, right - left, 2 * RADIUS, color);
}

void LunarCalendarItem::drawMark(QPainter* painter) const
{
    const QColor color = skinColor(&ColorStyle::palette_Highlight);
    painter->save();
    painter->setPen(color);
    painter->setBrush(color);
    painter->drawEllipse((width() - DOT) / 2, height() - DOT, DOT, DOT);
    painter->restore();
}

// The triangle type fills the cell first and then puts a corner of a third of the shorter side
// over it. An image keeps its proportions and is centred; one that can't be loaded draws nothing.
void LunarCalendarItem::drawBgCurrent(QPainter* painter, const QColor& color) const
{
    painter->save();
    painter->setPen(Qt::NoPen);
    painter->setBrush(color);
    switch (getSelectType()) {
    case SelectType_Rect:
        painter->drawRect(rect());
        break;
    case SelectType_Circle:
        painter->drawEllipse(QPoint(width() / 2, height() / 2), RADIUS, RADIUS);
        break;
    case SelectType_Triangle: {
        const int side = qMin(width(), height()) / 3;
        painter->drawRect(rect());
        painter->setBrush(getSuperColor());
        painter->drawPolygon(QPolygon({{1, 1}, {side, 1}, {1, side}}));
        break;
    }
    case SelectType_Image:
        if (const QImage whole(getBgImage()); !whole.isNull()) {
            const QImage image = whole.scaled(size(), Qt::KeepAspectRatio, Qt::SmoothTransformation);
            painter->drawImage((width() - image.width()) / 2, (height() - image.height()) / 2, image);
        }
        break;
    }
    painter->restore();
}

// The month is tested first, so a day of a neighbouring month keeps its own colour even when it is
// selected or pointed at.
QColor LunarCalendarItem::dayColor() const
{
    if (!isOfShownMonth()) {
        return getOtherTextColor();
    }
    if (m_select || m_hover) {
        return skinColor(&ColorStyle::palette_HighlightedText);
    }
    return m_dayType == DayType_WeekEnd ? getWeekColor() : skinColor(&ColorStyle::palette_Text);
}

void LunarCalendarItem::drawDay(QPainter* painter) const
{
    drawCentred(painter, rect(), QString::number(m_date.day()), WqCustomStyle::getFont(FontSize12), dayColor());
}

void LunarCalendarItem::drawBg(QPainter* painter) const
{
    painter->fillRect(rect(), getCurrentBgColor());
}

// Here selection and hovering come before the month, and selection wins over hovering.
QColor LunarCalendarItem::lunarTextColor() const
{
    if (m_select || m_hover) {
        return m_select ? getSelectTextColor() : getHoverTextColor();
    }
    if (!isOfShownMonth()) {
        return getOtherLunarColor();
    }
    return LunarCalendarInfo::isDayName(m_lunar) ? getCurrentLunarColor() : getLunarColor();
}

void LunarCalendarItem::drawLunar(QPainter* painter) const
{
    if (getShowLunar()) {
        QFont font;
        // A fifth of the shorter side, 5 pixels for a cell of 36 by 25. Qt needs a pixel size
        // above 0, hence the floor of 1.
        font.setPixelSize(qMax(1, qMin(width(), height()) / 5));
        drawCentred(painter, {0, height() / 2, width(), height() / 2}, m_lunar, font, lunarTextColor());
    }
}
