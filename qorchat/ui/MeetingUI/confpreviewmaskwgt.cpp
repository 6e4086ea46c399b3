/*
 * Draws a subtitle and the current time on a see-through label. The timer and setSubtitle both go
 * through slot_updateTime, which rebuilds the label's text; paintEvent then draws that text itself
 * instead of leaving it to QLabel.
 */
#include "ui/MeetingUI/confpreviewmaskwgt.h"

#include "ui/CustomUI/wqcustomstyle.h"

#include <QDateTime>
#include <QPainter>
#include <QTimer>

ConfPreviewMaskWgt::ConfPreviewMaskWgt(QWidget* parent)
    : QLabel(parent, Qt::FramelessWindowHint | Qt::WindowStaysOnTopHint)
{
    setAttribute(Qt::WA_TransparentForMouseEvents);
    setAttribute(Qt::WA_TranslucentBackground);
    setTextFormat(Qt::PlainText);
    setSubtitle(tr("Conf_Preview_Mask_Wgt"));
    auto* clock = new QTimer(this);
    connect(clock, &QTimer::timeout, this, &ConfPreviewMaskWgt::slot_updateTime);
    clock->start(std::chrono::seconds(1));
}

void ConfPreviewMaskWgt::setSubtitle(const QString& subtitle)
{
    m_subtitle = subtitle;
    slot_updateTime();
}

void ConfPreviewMaskWgt::slot_updateTime()
{
    setText(m_subtitle + "  \r\n  " + QDateTime::currentDateTime().toString("yyyy-MM-dd hh:mm:ss.zzz"));
}

void ConfPreviewMaskWgt::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.fillRect(rect(), QColor(255, 255, 0, 50));
    painter.setFont(WqCustomStyle::getFont(FontSize30));
    painter.setPen(Qt::red);
    // TextSingleLine turns the line break in the text into a space, so that subtitle and time
    // share one line.
    painter.drawText(rect(), Qt::AlignCenter | Qt::TextSingleLine, text());
}
