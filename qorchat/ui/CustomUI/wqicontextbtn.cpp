#include "ui/CustomUI/wqicontextbtn.h"

#include "ui/CustomUI/wqcustomstyle.h"

#include <QPainter>

WqIconTextBtn::WqIconTextBtn(QWidget* parent)
    : QPushButton(parent)
{
    setCursor(Qt::PointingHandCursor);
    WqCustomStyle::setFont(this, FontSize10);
    connect(WqCustomStyle::instance(), SIGNAL(sig_changeSkin()), this, SLOT(slot_changeSkin()));
}

void WqIconTextBtn::slot_changeSkin()
{
    // Nothing here comes from the skin.
}

void WqIconTextBtn::enterEvent(QEvent* event)
{
    m_hovered = true;
    QPushButton::enterEvent(event);
}

void WqIconTextBtn::leaveEvent(QEvent* event)
{
    m_hovered = false;
    QPushButton::leaveEvent(event);
}

void WqIconTextBtn::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    const auto drawShade = [&] {
        painter.setPen(Qt::NoPen);
        painter.setBrush(QColor(0, 0, 0, 50));
        painter.drawRoundedRect(0, 0, width() - 1, height() - 1, 5, 5);
    };
    if (m_hovered) {
        drawShade();
    }
    const int iconSize = width() - 12;
    icon().paint(&painter, 6, -4, iconSize, iconSize, Qt::AlignCenter, QIcon::Normal, QIcon::Off);
    painter.setPen(Qt::white);
    painter.drawText(QRect(1, height() - 21, width() - 2, 20), Qt::AlignCenter, toolTip());
    if (!isEnabled()) {
        drawShade();
    }
}
