/*
 * Draws the whole button itself: a rounded ground for its state, the icon and below it the
 * caption. The caption is the tool tip, so the size hints measure that and not the button's text.
 */
#include "ui/CustomUI/wqicontextbtn.h"

#include "ui/CustomUI/wqcustomstyle.h"

#include <QPainter>

namespace {

constexpr QSize SMALLEST(84, 60);
constexpr int ICON = 22;
constexpr int CAPTION_HEIGHT = 20;
constexpr int GAP = 3;

} // namespace

WqIconTextBtn::WqIconTextBtn(QWidget* parent)
    : QPushButton(parent)
{
    setCursor(Qt::PointingHandCursor);
    // Repaints when the mouse enters or leaves, which the ground in paintEvent depends on.
    setAttribute(Qt::WA_Hover);
    setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);
    WqCustomStyle::setFont(this, FontSize12);
}

QSize WqIconTextBtn::sizeHint() const
{
    // A caption 90 wide asks for 102 x 60; a short one gets the 84 x 60 of SMALLEST.
    return SMALLEST.expandedTo({fontMetrics().horizontalAdvance(toolTip()) + 12, 0});
}

QSize WqIconTextBtn::minimumSizeHint() const
{
    return {fontMetrics().horizontalAdvance(toolTip()) + 4, SMALLEST.height()};
}

void WqIconTextBtn::paintEvent(QPaintEvent*)
{
    const WqCustomStyle* skin = WqCustomStyle::instance();
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setOpacity(isEnabled() ? 1 : 0.4);
    painter.setPen(hasFocus() ? skin->getAccentColor() : Qt::transparent);
    painter.setBrush(isChecked() || isDown()       ? skin->getAccentSoft()
                     : underMouse() && isEnabled() ? skinColor(&ColorStyle::delegateColor_hover)
                                                   : Qt::transparent);
    // The half pixels put the thin outline on whole pixels, which keeps it sharp.
    painter.drawRoundedRect(QRectF(rect()).adjusted(1.5, 0.5, -1.5, -0.5), 5, 5);

    // Centres icon, gap and caption as one block: at a height of 60 the icon starts at 8 and the
    // caption at 33.
    const int top = (height() - ICON - GAP - CAPTION_HEIGHT) / 2 + 1;
    icon().paint(&painter, (width() - ICON) / 2, top, ICON, ICON);
    painter.setPen(skinColor(&ColorStyle::palette_Text));
    painter.drawText(QRect(0, top + ICON + GAP, width(), CAPTION_HEIGHT), Qt::AlignCenter, toolTip());
}
