/*
 * Draws a picture from a percentage, a number of quarter turns and an offset.
 * getCurrentTransferRect() makes one rectangle of them, which painting, moving and fits() share. A
 * percentage of 0 means fitted, and is worked out anew from the widget's size each time.
 */
#include "ui/ImageViewerUI/imagelabel.h"

#include <QPainter>

namespace {

constexpr QSize SCREEN_MARGIN(172, 72);
constexpr qreal STRIP = 1.2;

} // namespace

ImageLabel::ImageLabel(QWidget* parent)
    : QWidget(parent)
{
    setObjectName("labImage");
}

QSize ImageLabel::getAdjustPicSize(const QSize& picture, const QSize& screen)
{
    const QSize most = screen - SCREEN_MARGIN;
    // On a screen of 1920 x 1080 there is room for 1748 x 1008. A picture of 3000 x 500 is wider
    // than 2097.6 and keeps its size; one of 2000 x 500 is scaled to 1748 x 437.
    const bool isWideStrip = picture.width() > STRIP * most.width() && picture.height() < most.height();
    const bool isTallStrip = picture.height() > STRIP * most.height() && picture.width() < most.width();
    const bool staysAsItIs = isWideStrip || isTallStrip || picture.boundedTo(most) == picture;
    return staysAsItIs ? picture : picture.scaled(most, Qt::KeepAspectRatio).expandedTo({1, 1});
}

void ImageLabel::setCenterImage(const QImage& picture, const QSize& size)
{
    m_picture = picture;
    m_size = size;
    SetImageRotate(0);
}

void ImageLabel::setPixels(const QImage& picture)
{
    m_picture = picture;
    update();
}

int ImageLabel::getCurrentK() const
{
    // The size is empty while no picture is set, and must not become a divisor. The result is at
    // least 1, because moveImage() divides by the scale.
    const QSize whole = turnedSize().expandedTo({1, 1});
    return qBound(1, qMin(width() * 100 / whole.width(), height() * 100 / whole.height()), 100);
}

void ImageLabel::setCurrentTransferRect(int percent)
{
    m_percent = percent;
    moveImage({});
}

QRectF ImageLabel::getCurrentTransferRect() const
{
    QRectF shown({}, QSizeF(turnedSize()) * scale());
    // A picture 1000 wide on a surface of 600 may move 200 to either side; a narrower one stays
    // centred.
    const qreal slackX = qMax(0.0, shown.width() - width()) / 2;
    const qreal slackY = qMax(0.0, shown.height() - height()) / 2;
    const QPointF offset = m_offset * scale();
    shown.moveCenter(QRectF(rect()).center() +
                     QPointF(qBound(-slackX, offset.x(), slackX), qBound(-slackY, offset.y(), slackY)));
    return shown;
}

bool ImageLabel::fits() const
{
    const QRectF shown = getCurrentTransferRect();
    return shown.width() <= width() && shown.height() <= height();
}

void ImageLabel::moveImage(const QPoint& by)
{
    m_offset += QPointF(by) / scale();
    // Stores the offset as it was limited. Otherwise a drag past the edge would add up, and would
    // have to be undone before the picture moved back.
    m_offset = (getCurrentTransferRect().center() - QRectF(rect()).center()) / scale();
    update();
}

void ImageLabel::SetImageRotate(int quarters)
{
    m_quarters = quarters % 4;
    setCurrentTransferRect(0);
}

void ImageLabel::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    painter.translate(getCurrentTransferRect().center().toPoint());
    painter.rotate(90 * m_quarters);
    // The unturned size, since the painter is already rotated.
    const QSize shown = m_size * scale();
    painter.drawImage(QRect({-shown.width() / 2, -shown.height() / 2}, shown), m_picture);
}
