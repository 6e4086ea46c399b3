/*
 * Changes Qt's "windows" style at a few points and leaves the rest of the drawing to it. The
 * colours of a ColorStyle go into the application's palette in polish(QPalette&), and the button
 * drawing later reads them from the palette in its style option. For hovering, polish(QWidget*)
 * sets an attribute that makes Qt repaint a widget when the pointer enters or leaves, and
 * drawButtonPanel then finds the state in the option. roundRectPath gives the shape for filling,
 * clipping and outlining alike.
 */
#include "ui/CustomUI/wqproxystyle.h"

#include "ui/CustomUI/wqcustomstyle.h"

#include <QComboBox>
#include <QPainter>
#include <QPushButton>
#include <QStyledItemDelegate>
#include <QStyleFactory>
#include <QStyleOptionButton>

namespace {

// Shared by polish and unpolish, so that both touch the same widgets. A null widget gives false.
bool reactsToHovering(const QWidget* widget)
{
    return qobject_cast<const QPushButton*>(widget) || qobject_cast<const QComboBox*>(widget);
}

// A checked button counts as down even when nobody holds it.
bool isDown(const QStyleOption* option)
{
    return option->state & (QStyle::State_Sunken | QStyle::State_On);
}

// The pen's width by the button's shorter side: 30 pixels give 5. The pen is centred on the
// outline and clipped to it, so only the inner half is seen.
int bevelWidth(int size)
{
    return size < 20 ? 3 : size < 40 ? 5 : 7;
}

/// A rounded panel with a light upper and a dark lower edge; pressed, the other way round.
void drawButtonPanel(const QStyleOption* option, QPainter* painter)
{
    const QRect rect = option->rect;
    const int size = qMin(rect.width(), rect.height());
    // Has to equal the radius in roundRectPath, as the two edges meet at the rounded ends.
    const int radius = size / 2;
    const QPainterPath outline = WqProxyStyle::roundRectPath(rect);
    const bool hovered = option->state & QStyle::State_MouseOver;
    const bool down = isDown(option);

    const auto* button = qstyleoption_cast<const QStyleOptionButton*>(option);
    QBrush brush = option->palette.button();
    bool darker = false;
    if (button && button->features & QStyleOptionButton::Flat) {
        brush = option->palette.window();
        darker = down;
    } else if (down) {
        brush = option->palette.mid();
        // A button held down shows the mid tone alone; one that is checked but not held is
        // darkened as well, which tells the two apart.
        darker = !(option->state & QStyle::State_Sunken);
    }

    painter->save();
    painter->setRenderHint(QPainter::Antialiasing);
    painter->fillPath(outline, brush);
    if (darker) {
        painter->fillPath(outline, QColor(0, 0, 0, 63));
    }

    const auto pen = [&](const QColor& color) {
        return QPen(color, bevelWidth(size), Qt::SolidLine, Qt::SquareCap, Qt::BevelJoin);
    };
    // Under the pointer the light edge grows stronger and the dark one weaker, so the whole rim
    // looks brighter.
    QPen top = pen(QColor(255, 255, 255, hovered ? 191 : 127));
    QPen bottom = pen(QColor(0, 0, 0, hovered ? 63 : 127));
    if (down) {
        std::swap(top, bottom);
    }

    // In a right-to-left layout the points are mirrored, and the light comes from the upper right.
    int x1 = rect.x(), x2 = x1 + radius, x4 = x1 + rect.width(), x3 = x4 - radius;
    if (option->direction == Qt::RightToLeft) {
        std::swap(x1, x4);
        std::swap(x2, x3);
    }
    const int y1 = rect.y(), y2 = y1 + rect.height();
    // The upper left part of the panel, cut along a slanting line. For 100 by 30 pixels at the
    // origin the radius is 15, and the points are (0,0), (100,0), (85,15), (15,15) and (0,30).
    QPolygon half = QVector<QPoint>{QPoint(x1, y1), QPoint(x4, y1), QPoint(x3, y1 + radius), QPoint(x2, y2 - radius),
                                    QPoint(x1, y2)};
    for (const QPen& edge : {top, bottom}) {
        QPainterPath corner;
        corner.addPolygon(half);
        // This replaces the clip of the round before, and the next line narrows it to one half.
        // Without the replacement the second edge would be confined to what both halves share.
        painter->setClipPath(outline);
        painter->setClipPath(corner, Qt::IntersectClip);
        painter->setPen(edge);
        painter->drawPath(outline);
        // Moving the first point to the opposite corner, (100,30) in the example, turns the
        // polygon into the lower right part; the other four points serve both.
        half[0] = QPoint(x4, y2);
    }

    // The thin outline comes last and unclipped, so that it lies whole over both edges.
    painter->setPen(option->palette.windowText().color());
    painter->setClipping(false);
    painter->drawPath(outline);
    painter->restore();
}

} // namespace

WqProxyStyle::WqProxyStyle(ColorStyle colours)
    : QProxyStyle(QStyleFactory::create("windows"))
    , colorStyle(std::move(colours))
{
}

void WqProxyStyle::polish(QWidget* widget)
{
    if (reactsToHovering(widget)) {
        widget->setAttribute(Qt::WA_Hover, true);
    }
    // Only this delegate lets the skin shape the entries of a drop-down list.
    auto* comboBox = qobject_cast<QComboBox*>(widget);
    if (comboBox && comboBox->itemDelegate()->inherits("QComboBoxDelegate")) {
        // The combo box is the delegate's parent and deletes it. A delegate of another class, set
        // by the program itself, is left in place by the check above.
        comboBox->setItemDelegate(new QStyledItemDelegate(comboBox));
    }
}

void WqProxyStyle::unpolish(QWidget* widget)
{
    if (reactsToHovering(widget)) {
        widget->setAttribute(Qt::WA_Hover, false);
    }
}

void WqProxyStyle::polish(QPalette& palette)
{
    // Pointers to members, so the table is built once and serves any ColorStyle.
    static const QVector<QPair<QPalette::ColorRole, QString ColorStyle::*>> ROLES{
        {QPalette::Base, &ColorStyle::palette_Base},
        {QPalette::AlternateBase, &ColorStyle::palette_AlternateBase},
        {QPalette::Window, &ColorStyle::palette_Window},
        {QPalette::WindowText, &ColorStyle::palette_WindowText},
        {QPalette::ToolTipBase, &ColorStyle::palette_ToolTipBase},
        {QPalette::ToolTipText, &ColorStyle::palette_ToolTipText},
        {QPalette::Button, &ColorStyle::palette_Button},
        {QPalette::ButtonText, &ColorStyle::palette_ButtonText},
        {QPalette::Link, &ColorStyle::palette_Link},
        {QPalette::LinkVisited, &ColorStyle::palette_LinkVisted},
        {QPalette::Highlight, &ColorStyle::palette_Highlight},
        {QPalette::HighlightedText, &ColorStyle::palette_HighlightedText},
        {QPalette::Text, &ColorStyle::palette_Text},
        {QPalette::BrightText, &ColorStyle::palette_BrightText},
        {QPalette::PlaceholderText, &ColorStyle::palette_PlaceholderText},
        {QPalette::Light, &ColorStyle::palette_Light},
        {QPalette::Midlight, &ColorStyle::palette_MidLight},
        {QPalette::Dark, &ColorStyle::palette_Dark},
        {QPalette::Mid, &ColorStyle::palette_Mid},
        {QPalette::Shadow, &ColorStyle::palette_Shadow},
    };
    // Qt derives a full palette from this one colour; the loop then overwrites the roles in the
    // table. setBrush without a group sets all groups, so these roles look the same in disabled
    // and inactive widgets.
    palette = QPalette(WqCustomStyle::rgbaToColor(colorStyle.palette_Base));
    for (const auto& [role, field] : ROLES) {
        palette.setBrush(role, WqCustomStyle::rgbaToColor(colorStyle.*field));
    }
}

void WqProxyStyle::drawPrimitive(PrimitiveElement element, const QStyleOption* option, QPainter* painter,
                                 const QWidget* widget) const
{
    if (element == PE_PanelButtonCommand) {
        drawButtonPanel(option, painter);
    } else {
        QProxyStyle::drawPrimitive(element, option, painter, widget);
    }
}

void WqProxyStyle::drawControl(ControlElement element, const QStyleOption* option, QPainter* painter,
                               const QWidget* widget) const
{
    if (element != CE_PushButtonLabel) {
        QProxyStyle::drawControl(element, option, painter, widget);
        return;
    }
    // The option is const, so the text colour is changed in a copy. A disabled button keeps its
    // own colour even when it is checked.
    QStyleOptionButton label;
    if (const auto* button = qstyleoption_cast<const QStyleOptionButton*>(option)) {
        label = *button;
        if (label.palette.currentColorGroup() != QPalette::Disabled && isDown(&label)) {
            label.palette.setBrush(QPalette::ButtonText, label.palette.brightText());
        }
    }
    QProxyStyle::drawControl(element, &label, painter, widget);
}

int WqProxyStyle::pixelMetric(PixelMetric metric, const QStyleOption* option, const QWidget* widget) const
{
    switch (metric) {
    case PM_ComboBoxFrameWidth:
        return 8;
    case PM_ScrollBarExtent:
        // Relative to the base style: 16 pixels there become 20 here.
        return QProxyStyle::pixelMetric(metric, option, widget) + 4;
    default:
        return QProxyStyle::pixelMetric(metric, option, widget);
    }
}

int WqProxyStyle::styleHint(StyleHint hint, const QStyleOption* option, const QWidget* widget,
                            QStyleHintReturn* returned) const
{
    switch (hint) {
    case SH_EtchDisabledText: // Its second, shifted copy of a text blurs Chinese characters.
    case SH_DitherDisabledText:
        return 0;
    default:
        return QProxyStyle::styleHint(hint, option, widget, returned);
    }
}

// Runs counterclockwise from the right edge, just below the upper right corner. arcTo counts its
// angles from three o'clock, also counterclockwise, so each quarter starts 90 degrees after the
// last and the lines join them. The arcs' squares measure twice the radius.
QPainterPath WqProxyStyle::roundRectPath(const QRect& rect)
{
    const int left = rect.left(), top = rect.top(), right = rect.right(), bottom = rect.bottom();
    const int radius = qMin(rect.width(), rect.height()) / 2;
    const int size = 2 * radius;
    QPainterPath path;
    path.moveTo(right, top + radius);
    path.arcTo(right - size, top, size, size, 0, 90);
    path.lineTo(left + radius, top);
    path.arcTo(left, top, size, size, 90, 90);
    path.lineTo(left, bottom - radius);
    path.arcTo(left, bottom - size, size, size, 180, 90);
    path.lineTo(left + radius, bottom);
    path.arcTo(right - size, bottom - size, size, size, 270, 90);
    path.closeSubpath();
    return path;
}

void WqProxyStyle::setTexture(QPalette& palette, QPalette::ColorRole role, const QPixmap& pixmap)
{
    // Group by group, as each may have a colour of its own; setting the role at once would give
    // them all the same one.
    for (const QPalette::ColorGroup group : {QPalette::Active, QPalette::Disabled, QPalette::Inactive}) {
        palette.setBrush(group, role, QBrush(palette.color(group, role), pixmap));
    }
}
