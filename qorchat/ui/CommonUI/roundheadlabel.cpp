#include "ui/CommonUI/roundheadlabel.h"

#include "tools/wqimageconvertor.h"

#include <QEvent>
#include <QPainter>

RoundHeadLabel::RoundHeadLabel(QWidget* parent)
    : QLabel(parent)
{
    installEventFilter(this);
}

void RoundHeadLabel::setHeadImage(QPixmap picture)
{
    if (picture.isNull()) {
        return;
    }
    m_picture = width() == height() ? WqImageConvertor::PixmapToRound(picture, width() / 2) : picture;
    update();
}

bool RoundHeadLabel::eventFilter(QObject* object, QEvent* event)
{
    if (object == this && event->type() == QEvent::MouseButtonRelease) {
        emit clicked();
        return true;
    }
    return QLabel::eventFilter(object, event);
}

void RoundHeadLabel::paintEvent(QPaintEvent* event)
{
    QPainter painter(this);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    painter.drawPixmap(rect(), m_picture);
    painter.end();
    QLabel::paintEvent(event);
}
