/*
 * Paints one picture, centred, over a rounded background while the pointer is on it, and reports
 * its index and path when a press is followed by a release.
 */
#include "ui/EmojiUI/emojisinglewgt.h"

#include "ui/CustomUI/wqcustomstyle.h"

#include <QPainter>

#include <utility>

namespace {

constexpr int PICTURE_EDGE = 24;

} // namespace

EmojiSingleWgt::EmojiSingleWgt(int index, QWidget* parent)
    : QWidget(parent)
    , m_curIndex(index)
{
    setFixedSize(37, 28);
    // Makes Qt repaint at entering and leaving. Without it the background would lag behind
    // underMouse().
    setAttribute(Qt::WA_Hover);
    setCursor(Qt::PointingHandCursor);
}

void EmojiSingleWgt::SetPixMap(const QString& path)
{
    m_pixPath = path;
    update();
}

void EmojiSingleWgt::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    if (underMouse()) {
        painter.setPen(Qt::NoPen);
        painter.setBrush(WqCustomStyle::instance()->getAccentSoft());
        painter.drawRoundedRect(rect(), 5, 5);
    }
    QRect place(0, 0, PICTURE_EDGE, PICTURE_EDGE);
    place.moveCenter(rect().center());
    painter.drawPixmap(place, QPixmap(m_pixPath));
}

void EmojiSingleWgt::mousePressEvent(QMouseEvent*)
{
    m_pressed = true;
}

void EmojiSingleWgt::mouseReleaseEvent(QMouseEvent*)
{
    // The flag is read and reset in one step, so a release without a press on this cell sends
    // nothing.
    if (std::exchange(m_pressed, false)) {
        emit signal_SendSelPix(m_curIndex, m_pixPath);
    }
}
